namespace Hedgerow;

/// <summary>The picture of an award that flies to the home page.</summary>
public sealed class Sol_City_FlyItem : Component, IWidget
{
    [Node("Img_Icon")] Image Img_Icon = null!;

    public void InitData(Award award)
    {
        if (ConfigUtil.FindItem(award.Id) is { } item) SpriteLoader.instance.LoadSprite(Img_Icon, item.Icon);
    }
}
