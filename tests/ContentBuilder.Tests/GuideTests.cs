/*
 * Checks links and quoted class names in the documents against the files on disk. One test
 * resolves each link relative to the page it stands on; the other gathers the words of the C#
 * files under src and tests and looks up the names quoted from one heading of the guide onwards.
 */
using System.Reflection;
using System.Text.RegularExpressions;

namespace ContentBuilder.Tests;

/// <summary>The guide for developers leads to what is there.</summary>
public sealed partial class GuideTests
{
    static readonly string root = typeof(GuideTests).Assembly.GetCustomAttribute<AssemblyMetadataAttribute>()!.Value!;

    [Fact]
    public void Every_file_that_a_page_links_to_is_there()
    {
        foreach (string page in (string[])["README.md", "DEVELOPERS.md", "content/README.md", "docs/server.md"])
            Assert.All(Link().Matches(File.ReadAllText(Path.Combine(root, page))),
                link => Assert.True(Path.Exists(Path.Combine(root, Path.GetDirectoryName(page)!, link.Groups[1].Value)), $"{page}: {link.Value}"));
    }

    [Fact]
    public void Every_class_that_explains_something_still_has_its_name()
    {
        string guide = File.ReadAllText(Path.Combine(root, "DEVELOPERS.md"));
        HashSet<string> words = [.. new[] { "src", "tests" }
            .SelectMany(folder => Directory.EnumerateFiles(Path.Combine(root, folder), "*.cs", SearchOption.AllDirectories))
            .SelectMany(file => Word().Matches(File.ReadAllText(file))).Select(word => word.Value)];
        // Without the heading, IndexOf returns -1 and Matches throws, so the test can't pass by
        // searching nothing.
        MatchCollection named = Name().Matches(guide, guide.IndexOf("## Where more stands", StringComparison.Ordinal));
        Assert.NotEmpty(named);
        // A quoted World.Step is split, and World and Step must both be found, though not
        // together.
        Assert.All(named.SelectMany(name => name.Groups[1].Value.Split('.')), name => Assert.Contains(name, words));
    }

    [GeneratedRegex(@"\]\((?!http|#)([^)#]+)")]
    private static partial Regex Link();

    [GeneratedRegex(@"\w+")]
    private static partial Regex Word();

    [GeneratedRegex("`([A-Z][A-Za-z_]+(?:\\.[A-Za-z]+)?)`")]
    private static partial Regex Name();
}
