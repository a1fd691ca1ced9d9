namespace Hedgerow;

/// <summary>Loads sprites by name into images on pages and pictures in the world.</summary>
[AutoCreateAfterResourcesInit(Priority = 10)]
public sealed class SpriteLoader : SingletonBehaviour<SpriteLoader>
{
    /// <summary>Shows a sprite, or the default if there is no such sprite. Without a default name, the image is cleared then.</summary>
    public void LoadSprite(Image? image, string spriteName, bool setNativeSize = false, string defaultName = "")
    {
        if (image is null)
        {
            LogUtil.LogError($"There is no image to show the sprite '{spriteName}'");
            return;
        }
        Sprite? sprite = GetSprite(spriteName, image);
        if (sprite is null)
        {
            LogUtil.LogError($"There is no sprite '{spriteName}' for '{image.Node.Path}'");
            if (defaultName.Length > 0 && (sprite = GetSprite(defaultName, image)) is null)
            {
                LogUtil.LogError($"The default sprite '{defaultName}' is missing too");
                return;
            }
        }
        image.Sprite = sprite;
        if (setNativeSize) image.TakeNativeSize();
    }

    /// <summary>Same as above, for the image or picture on a node.</summary>
    public void LoadSprite(Node? node, string spriteName, bool setNativeSize = false, string defaultName = "")
    {
        if (node is null) LogUtil.LogError($"There is no node to show the sprite '{spriteName}'");
        else if (node.Get<Image>() is { } image) LoadSprite(image, spriteName, setNativeSize, defaultName);
        else if (node.Get<Picture>() is { } picture) LoadSprite(picture, spriteName);
        else LogUtil.LogError($"'{node.Path}' has neither an image nor a picture to show '{spriteName}'");
    }

    public void LoadSprite(Picture? picture, string spriteName)
    {
        if (picture is null)
        {
            LogUtil.LogError($"There is no picture to show the sprite '{spriteName}'");
            return;
        }
        picture.Sprite = GetSprite(spriteName, picture);
        if (picture.Sprite is null) LogUtil.LogError($"There is no sprite '{spriteName}' for '{picture.Node.Path}'");
    }

    /// <summary>Fills the letterbox around the game with a calm version of a background.</summary>
    public void ShowAround(string background)
    {
        if (GetSprite($"{background}_Calm") is { } calm) Node.World.Renderer.Letterbox.Show(calm);
    }

    public Sprite? GetSprite(string spriteName, object? referenceObj = null, string groupName = "") =>
        ResourceManager.instance.LoadAsset<Sprite>(spriteName, referenceObj, groupName);
}
