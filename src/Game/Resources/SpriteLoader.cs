namespace Hedgerow;

/// <summary>Puts sprites by their names into images of pages and pictures of the world.</summary>
public sealed class SpriteLoader : SingletonBehaviour<SpriteLoader>
{
    /// <summary>Shows a sprite, or the default where there is none of its name. Without both the image is empty.</summary>
    public void LoadSprite(Image? image, string spriteName, bool setNativeSize = false, string defaultName = "")
    {
        if (image is null)
        {
            LogUtil.LogError("LoadSprite失败,Image不能为null,spriteName = " + spriteName);
            return;
        }
        Sprite? sprite = GetSprite(spriteName, image);
        if (sprite is null)
        {
            LogUtil.LogError($"LoadSprite失败,spriteName:{spriteName}无对应Sprite");
            if (defaultName.Length > 0 && (sprite = GetSprite(defaultName, image)) is null)
            {
                LogUtil.LogError($"LoadSprite失败,defaultName:{defaultName}无对应Sprite");
                return;
            }
        }
        image.Sprite = sprite;
        if (setNativeSize) image.TakeNativeSize();
    }

    /// <summary>The same for the image or the picture on a node.</summary>
    public void LoadSprite(Node? node, string spriteName, bool setNativeSize = false, string defaultName = "")
    {
        if (node is null) LogUtil.LogError("LoadSprite失败,img不能为null,spriteName = " + spriteName);
        else if (node.Get<Image>() is { } image) LoadSprite(image, spriteName, setNativeSize, defaultName);
        else if (node.Get<Picture>() is { } picture) LoadSprite(picture, spriteName);
        else LogUtil.LogError($"LoadSprite失败,{node.Name}既不是Image，也不是SpriteRenderer!");
    }

    public void LoadSprite(Picture? picture, string spriteName)
    {
        if (picture is null)
        {
            LogUtil.LogError("LoadSprite失败,SpriteRenderer不能为null,spriteName = " + spriteName);
            return;
        }
        picture.Sprite = GetSprite(spriteName, picture);
        if (picture.Sprite is null) LogUtil.LogError($"LoadSprite失败,spriteName:{spriteName} 无对应Sprite");
    }

    public Sprite? GetSprite(string spriteName, object? referenceObj = null, string groupName = "") =>
        ResourceManager.instance.LoadAsset<Sprite>(spriteName, referenceObj, groupName);
}
