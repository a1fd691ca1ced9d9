namespace Hedgerow;

/// <summary>An item in the box for passed levels, with its amount.</summary>
public sealed class Sol_LevelBoxTipsItem : Component, IWidget
{
    [Node("Img_Icon")] Image Img_Icon = null!;
    [Node("Txt_Count")] Label Txt_Count = null!;

    /// <summary>Shows an award. Changes nothing if the item is unknown.</summary>
    public void UpdateData(Award award)
    {
        if (ConfigUtil.FindItem(award.Id) is not { } item) return;
        SpriteLoader.instance.LoadSprite(Img_Icon, item.Icon);
        Txt_Count.SetPropStr(award);
    }
}
