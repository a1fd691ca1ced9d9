using Engine;

namespace ContentBuilder;

/// <summary>
/// Says which bundle holds what. Read from bundles.txt:
/// <code>
/// builtin   art/launch data/builtin    # a bundle, then folders or files of the content
/// common                               # what nobody names is in common
/// home      art/home templates/home
/// </code>
/// The order counts: what a bundle holds may use what stands in those above it, so no two ever need each other.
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
            if (Bundles.Contains(bundle)) throw line.Error($"'{bundle}' stands here twice");
            Bundles.Add(bundle);
            while (!line.AtEnd) places.Add((line.Word(""), bundle));
        }
        if (!Bundles.Contains(Common)) throw new ContentException(file, 1, $"there must be a bundle '{Common}'");
    }

    /// <summary>All bundles; each may use those before it.</summary>
    public List<string> Bundles { get; } = [];

    /// <summary>The bundle of a piece of content like "art/board": the longest place that fits decides.</summary>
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

    /// <summary>Whether one bundle may use what another holds.</summary>
    public bool MayUse(string bundle, string other) => Bundles.IndexOf(other) <= Bundles.IndexOf(bundle);
}
