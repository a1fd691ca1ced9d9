using System.Numerics;

namespace Hedgerow;

/// <summary>Somebody's head in its frame.</summary>
public sealed class Sol_Prop_Head : Component, IWidget
{
    const string GoldenFrame = "set_face_k_vip", OwnFrame = "set_face_k_1";

    /// <summary>The laurel reaches far beyond the other frames.</summary>
    const float GoldenSize = 0.87f;

    [Node("Img_Icon")] Image Img_Icon = null!;
    [Node("Img_Frame")] Image Img_Frame = null!;

    /// <param name="id">An item of the table; none, or one that this game does not know, shows the head that everybody begins with.</param>
    /// <param name="frame">The frame's picture; the plain one without it.</param>
    public void InitData(string? id, float localScale, string? frame)
    {
        Show(id, frame);
        Node.Scale = new Vector2(localScale);
    }

    /// <summary>Friends of the garden and those with a season pass wear gold.</summary>
    public void Show(string? id, int tag, string? frame = null) => Show(id, CommonHelper.IsVipUser(tag) || CommonHelper.IsPassUser(tag) ? GoldenFrame : frame);

    /// <summary>The player's own head, green unless it wears gold. The server may know of it later.</summary>
    public void ShowOwn() => Show(UserDataManager.instance.GetUserHead(), TeamManager.instance.GetSelfTag(), OwnFrame);

    public void Show(string? id, string? frame)
    {
        if (!ConfigUtil.ConfigItemData.TryGetValue(id ?? "", out ConfigItem? head)) head = ConfigUtil.ConfigItemData[UserDataManager.instance.GetDefaultHead()];
        SpriteLoader.instance.LoadSprite(Img_Icon, head.Icon);
        CommonHelper.LoadHeadFrame(Img_Frame, frame, setNativeSize: true);
        Img_Icon.Node.Scale = Img_Frame.Node.Scale = new Vector2(frame == GoldenFrame ? GoldenSize : 1);
    }
}
