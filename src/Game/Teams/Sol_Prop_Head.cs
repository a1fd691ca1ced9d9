using System.Numerics;

namespace Hedgerow;

/// <summary>A player's avatar in its frame.</summary>
public sealed class Sol_Prop_Head : Component, IWidget
{
    const string OwnFrame = "set_face_k_1";

    /// <summary>The golden frame is shown smaller, because its laurel extends far beyond the other frames.</summary>
    const float GoldenSize = 0.87f;

    [Node("Img_Icon")] Image Img_Icon = null!;
    [Node("Img_Frame")] Image Img_Frame = null!;

    /// <param name="id">The id of the avatar's item. If it is null or unknown, the default avatar is shown.</param>
    /// <param name="frame">The picture of the frame, or null for the plain one.</param>
    public void InitData(string? id, float localScale, string? frame)
    {
        Show(id, frame);
        Node.Scale = new Vector2(localScale);
    }

    /// <summary>Shows an avatar, in the golden frame for players with a season pass.</summary>
    /// <param name="isVipGolden">Whether VIPs get the golden frame here, too.</param>
    public void Show(string? id, int tag, string? frame = null, bool isVipGolden = false) =>
        Show(id, CommonHelper.GetUserHeadFrame(isVipGolden ? tag : CommonHelper.RemoveVipUserTag(tag), frame));

    /// <summary>Shows the player's own avatar, in a green frame unless it is golden. Changes are visible even before the server has received them.</summary>
    public void ShowOwn(bool isVipGolden = false) =>
        Show(UserDataManager.instance.GetUserHead(), TeamManager.instance.GetSelfTag(), OwnFrame, isVipGolden);

    public void Show(string? id, string? frame)
    {
        if (!ConfigUtil.ConfigItemData.TryGetValue(id ?? "", out ConfigItem? head)) head = ConfigUtil.ConfigItemData[UserDataManager.instance.GetDefaultHead()];
        SpriteLoader.instance.LoadSprite(Img_Icon, head.Icon);
        CommonHelper.LoadHeadFrame(Img_Frame, frame, setNativeSize: true);
        Img_Icon.Node.Scale = Img_Frame.Node.Scale = new Vector2(frame == CommonHelper.GoldenHeadFrame ? GoldenSize : 1);
    }
}
