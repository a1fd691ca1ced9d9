namespace Hedgerow;

/// <summary>Puts sprites by their names into images of pages and pictures of the world.</summary>
public sealed class SpriteLoader : SingletonBehaviour<SpriteLoader>
{
    /// <summary>Shows a sprite, or the default where there is none of its name. Without both the image is empty.</summary>
    public void LoadSprite(Image? image, string spriteName, bool setNativeSize = false, string defaultName = "")
    {
        if (image is null)
        {
            LogUtil.LogError($"The sprite '{spriteName}' has no image to be shown in");
            return;
        }
        Sprite? sprite = GetSprite(spriteName, image);
        if (sprite is null)
        {
            LogUtil.LogError($"There is no sprite '{spriteName}' for '{image.Node.Path}'");
            if (defaultName.Length > 0 && (sprite = GetSprite(defaultName, image)) is null)
            {
                LogUtil.LogError($"Nor is there the default '{defaultName}'");
                return;
            }
        }
        image.Sprite = sprite;
        if (setNativeSize) image.TakeNativeSize();
    }

    /// <summary>The same for the image or the picture on a node.</summary>
    public void LoadSprite(Node? node, string spriteName, bool setNativeSize = false, string defaultName = "")
    {
        if (node is null) LogUtil.LogError($"The sprite '{spriteName}' has no node to be shown on");
        else if (node.Get<Image>() is { } image) LoadSprite(image, spriteName, setNativeSize, defaultName);
        else if (node.Get<Picture>() is { } picture) LoadSprite(picture, spriteName);
        else LogUtil.LogError($"'{node.Path}' has neither an image nor a picture that could show '{spriteName}'");
    }

    public void LoadSprite(Picture? picture, string spriteName)
    {
        if (picture is null)
        {
            LogUtil.LogError($"The sprite '{spriteName}' has no picture to be shown in");
            return;
        }
        picture.Sprite = GetSprite(spriteName, picture);
        if (picture.Sprite is null) LogUtil.LogError($"There is no sprite '{spriteName}' for '{picture.Node.Path}'");
    }

    /// <summary>Lets a background go on around the game, in a window of another shape.</summary>
    public void ShowAround(string background)
    {
        if (GetSprite($"{background}_Calm") is { } calm) Node.World.Renderer.Surround.Show(calm);
    }

    public Sprite? GetSprite(string spriteName, object? referenceObj = null, string groupName = "") =>
        ResourceManager.instance.LoadAsset<Sprite>(spriteName, referenceObj, groupName);
}
