/*
 * Holds the documents to the repository: relative links must lead to existing paths, and names
 * that the developers' guide quotes or uses in its C# examples must occur in the sources. The
 * generated patterns cut links and names out of the text, and the two tests of names look them up
 * in one shared set of words.
 */
using System.Reflection;
using System.Text.RegularExpressions;

namespace ContentBuilder.Tests;

/// <summary>Checks that the files and classes named in the documents exist.</summary>
public sealed partial class DocumentTests
{
    static readonly string root = typeof(DocumentTests).Assembly.GetCustomAttribute<AssemblyMetadataAttribute>()!.Value!;

    /// <summary>
    /// Must stay below root: static fields are initialised in textual order, and Path.Combine
    /// throws on null. Whole words are kept, so NodeList alone doesn't vouch for Node.
    /// </summary>
    static readonly HashSet<string> words = [.. new[] { "src", "tests", "tools" }
        .SelectMany(folder => Directory.EnumerateFiles(Path.Combine(root, folder), "*.cs", SearchOption.AllDirectories))
        .SelectMany(file => Word().Matches(File.ReadAllText(file))).Select(word => word.Value)];

    static string Guide => File.ReadAllText(Path.Combine(root, "DEVELOPERS.md"));

    [Fact]
    public void Every_linked_file_exists()
    {
        foreach (string page in (string[])["README.md", "DEVELOPERS.md", "content/README.md", "docs/server.md"])
            Assert.All(Link().Matches(File.ReadAllText(Path.Combine(root, page))),
                link => Assert.True(Path.Exists(Path.Combine(root, Path.GetDirectoryName(page)!, link.Groups[1].Value)), $"{page}: {link.Value}"));
    }

    [Fact]
    public void Every_class_in_the_table_of_topics_exists()
    {
        // A missing heading gives -1, which Matches rejects with an exception, so renaming it
        // fails the test.
        MatchCollection named = Name().Matches(Guide, Guide.IndexOf("## Where to read more", StringComparison.Ordinal));
        Assert.NotEmpty(named);
        Assert.All(named.SelectMany(name => name.Groups[1].Value.Split('.')), name => Assert.Contains(name, words));
    }

    [Fact]
    public void Every_name_that_an_example_uses_exists()
    {
        // Comments go first, because capitalised words of their prose would count as names.
        string code = Comment().Replace(string.Concat(Example().Matches(Guide)), "");
        string[] used = [.. Word().Matches(code).Select(word => word.Value).Where(word => char.IsUpper(word[0]) && !NewInExample().IsMatch(word))];
        Assert.NotEmpty(used);
        Assert.All(used, name => Assert.Contains(name, words));
    }

    /// <summary>
    /// Stops at a closing bracket or #, so docs/a.md#ports yields docs/a.md.
    /// </summary>
    [GeneratedRegex(@"\]\((?!http|#)([^)#]+)")]
    private static partial Regex Link();

    [GeneratedRegex(@"\w+")]
    private static partial Regex Word();

    [GeneratedRegex("`([A-Z][A-Za-z_]+(?:\\.[A-Za-z]+)?)`")]
    private static partial Regex Name();

    [GeneratedRegex("```csharp.*?```", RegexOptions.Singleline)]
    private static partial Regex Example();

    [GeneratedRegex("//.*")]
    private static partial Regex Comment();

    /// <summary>Matches the names that the examples add to the game.</summary>
    [GeneratedRegex("Well|Wish|FlowerPot|BeeDays|BeeEntrance|BEE_DAYS|IsClaimed|Img_Coin|_well")]
    private static partial Regex NewInExample();
}
