namespace Hedgerow;

/// <summary>Shortcuts for showing texts and changing single properties of nodes.</summary>
public static partial class Extensions
{
    /// <summary>Shows the localised text of a key, and updates it when the language changes.</summary>
    public static void SetStr(this Label text, string key, params object?[] args)
    {
        if (GameManager.instance.Exists()) GameManager.instance.Localize.LoadLanguage(text, key, "", args);
    }

    /// <summary>Shows a text without localising it.</summary>
    public static void SetSimpleStr(this Label text, string value)
    {
        if (GameManager.instance.Exists()) GameManager.instance.Localize.LoadLanguage(text, "", value);
    }

    /// <summary>Shows the localised version of an image, and updates it when the language changes.</summary>
    public static void SetLocalizeImg(this Image image, string name) => GameManager.instance.Localize.SetImgByLanguage(image, name, setNativeSize: true);

    public static void DestroyAllChild(this Node node) => node.DestroyChildren();

    public static void SetLocalPositionX(this Node node, float value) => node.Position = node.Position with { X = value };

    public static void SetLocalPositionY(this Node node, float value) => node.Position = node.Position with { Y = value };

    public static void SetPositionX(this Node node, float value) => node.WorldPosition = node.WorldPosition with { X = value };

    public static void SetPositionY(this Node node, float value) => node.WorldPosition = node.WorldPosition with { Y = value };

    /// <summary>Sets the horizontal offset from the centre of the anchors.</summary>
    public static void SetAnchoredPositionX(this Box box, float value) => box.Offset = box.Offset with { X = value };

    public static void SetAnchoredPositionY(this Box box, float value) => box.Offset = box.Offset with { Y = value };

    public static void SetSizeDeltaX(this Box box, float value) => box.Extra = box.Extra with { X = value };

    public static void SetSizeDeltaY(this Box box, float value) => box.Extra = box.Extra with { Y = value };

    public static void SetAlpha(this Visual visual, float alpha) => visual.Color = visual.Color with { A = alpha };

    public static bool IsParentOf(this Node node, Node? target)
    {
        for (Node? above = target?.Parent; above is not null; above = above.Parent)
            if (above == node) return true;
        return false;
    }

    public static void ForEach<T>(this IEnumerable<T> items, Action<T> action)
    {
        foreach (T item in items) action(item);
    }
}
