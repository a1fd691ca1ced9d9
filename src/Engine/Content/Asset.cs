using System.Text;

namespace Engine;

/// <summary>The kinds of assets in a bundle. If several assets share a name, an untyped lookup returns the kind that is listed first here.</summary>
public enum AssetKind : byte { Template, Sprite, Data, Sound, Music, Texture, Motions, Figure, Particles, Manifest }

/// <summary>A file stored unchanged, such as a table or a level.</summary>
public sealed class DataAsset(string name, byte[] bytes)
{
    string? text;

    public string Name => name;
    public byte[] Bytes => bytes;

    /// <summary>The bytes decoded as UTF-8.</summary>
    public string Text => text ??= Encoding.UTF8.GetString(bytes);

    public override string ToString() => name;
}

/// <summary>Maps asset classes to asset kinds.</summary>
public static class AssetKinds
{
    /// <summary>The asset kinds of a class. Empty for classes that aren't assets.</summary>
    public static AssetKind[] Of(Type type) =>
        type == typeof(Template) ? [AssetKind.Template]
        : type == typeof(Sprite) ? [AssetKind.Sprite]
        : type == typeof(Texture) ? [AssetKind.Texture]
        : type == typeof(DataAsset) ? [AssetKind.Data]
        : type == typeof(AudioClip) ? [AssetKind.Sound, AssetKind.Music]
        : type == typeof(MotionSet) ? [AssetKind.Motions]
        : type == typeof(FigureData) ? [AssetKind.Figure]
        : type == typeof(Effect) ? [AssetKind.Particles]
        : type == typeof(BundleManifest) ? [AssetKind.Manifest]
        : type == typeof(object) ? Enum.GetValues<AssetKind>()
        : [];
}
