using Engine;

namespace ContentBuilder;

/// <summary>
/// Assigns content to bundles. Read from bundles.txt:
/// <code>
/// builtin   art/launch data/builtin    # a bundle, then its folders or files of the content
/// common                               # contains everything that isn't listed
/// home      art/home templates/home
/// </code>
/// Order matters: a bundle may only use content of the bundles above it, so that no two bundles depend on each other.
/// </summary>
sealed class BundlePlan
{
    public const string Common = "common";

    readonly List<(string Place, string Bundle)> places = [];

    public BundlePlan(string file)
    {
        foreach (LineReader line in LineReader.Lines(File.ReadAllText(file), file))
        {
            string bundle = line.Word("the bundle's name");
            if (Bundles.Contains(bundle)) throw line.Error($"duplicate bundle '{bundle}'");
            Bundles.Add(bundle);
            while (!line.AtEnd) places.Add((line.Word(""), bundle));
        }
        if (!Bundles.Contains(Common)) throw new ContentException(file, 1, $"there must be a bundle '{Common}'");
    }

    /// <summary>All bundles. Each may use those before it.</summary>
    public List<string> Bundles { get; } = [];

    /// <summary>Returns the bundle of a piece of content such as "art/board". The longest matching path wins.</summary>
    public string Of(string name)
    {
        string bundle = Common;
        int longest = -1;
        foreach ((string place, string candidate) in places)
        {
            if (place.Length <= longest || !name.StartsWith(place, StringComparison.Ordinal)
                || (name.Length > place.Length && name[place.Length] != '/')) continue;
            (bundle, longest) = (candidate, place.Length);
        }
        return bundle;
    }

    /// <summary>Whether a bundle may use the content of another.</summary>
    public bool MayUse(string bundle, string other) => Bundles.IndexOf(other) <= Bundles.IndexOf(bundle);
}
