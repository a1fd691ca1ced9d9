namespace Engine;

/// <summary>The list of all bundles with their dependencies. Each line contains the name of a bundle, followed by its direct dependencies.</summary>
public sealed class BundleManifest
{
    readonly Dictionary<string, string[]> direct = [];

    public BundleManifest(string text)
    {
        foreach (string line in text.Split('\n', StringSplitOptions.RemoveEmptyEntries))
        {
            string[] names = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            direct[names[0]] = names[1..];
        }
    }

    public IReadOnlyCollection<string> Bundles => direct.Keys;

    public string[] DirectDependencies(string bundle) => direct.GetValueOrDefault(bundle, []);

    /// <summary>The direct and indirect dependencies of a bundle.</summary>
    public string[] AllDependencies(string bundle)
    {
        var all = new List<string>();
        Add(bundle);
        return [.. all];

        void Add(string name)
        {
            foreach (string needed in DirectDependencies(name))
            {
                if (all.Contains(needed)) continue;
                all.Add(needed);
                Add(needed);
            }
        }
    }
}
