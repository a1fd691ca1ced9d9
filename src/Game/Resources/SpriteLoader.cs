namespace Hedgerow;

/// <summary>Puts sprites by their names into images.</summary>
public sealed class SpriteLoader : SingletonBehaviour<SpriteLoader>
{
    public void LoadSprite(Image image, string spriteName, bool setNativeSize = false, string defaultName = "")
    {
        Sprite? sprite = Node.World.FindSprite(spriteName);
        if (sprite is null && defaultName.Length > 0) sprite = Node.World.FindSprite(defaultName);
        if (sprite is null) LogUtil.LogError($"LoadSprite失败,spriteName:{spriteName}无对应Sprite");
        image.Sprite = sprite;
        if (setNativeSize) image.TakeNativeSize();
    }
}
