using System.Text;

namespace Engine;

/// <summary>What a bundle holds. Where one name stands for several things, the first kind is the one that is meant.</summary>
public enum AssetKind : byte { Template, Sprite, Data, Sound, Music, Texture, Motions, Figure, Particles, Manifest }

/// <summary>A file as it was written, like a table or a level.</summary>
public sealed class DataAsset(string name, byte[] bytes)
{
    string? text;

    public string Name => name;
    public byte[] Bytes => bytes;

    /// <summary>Its bytes read as UTF-8.</summary>
    public string Text => text ??= Encoding.UTF8.GetString(bytes);

    public override string ToString() => name;
}

/// <summary>Which class an asset of a kind has in the game.</summary>
public static class AssetKinds
{
    /// <summary>The kinds that a class stands for; none for classes that no bundle holds.</summary>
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
