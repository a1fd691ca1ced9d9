namespace Hedgerow;

/// <summary>The picture of an award on its way to a place of the home page.</summary>
public sealed class Sol_City_FlyItem : Component, IWidget
{
    [Node("Img_Icon")] Image Img_Icon = null!;

    public void InitData(Award award)
    {
        if (ConfigUtil.ConfigItemData.TryGetValue(award.Id, out ConfigItem? config)) SpriteLoader.instance.LoadSprite(Img_Icon, config.Icon);
        else LogUtil.LogError($"There is no item '{award.Id}': add it to the table of items");
    }
}
