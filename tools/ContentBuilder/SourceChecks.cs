using System.Text.RegularExpressions;
using Engine;

namespace ContentBuilder;

/// <summary>Checks the names that code gives to the engine: what it loads and plays, and the nodes that its classes bind to.</summary>
sealed partial class SourceChecks(Shelf shelf, TextContent texts, TemplateContent templates, Problems problems)
{
    /// <summary>Calls whose first text is the name of something authored.</summary>
    static readonly (Regex Call, AssetKind Kind)[] Calls =
    [
        (FindCall(@"(?:Find|Load|LoadAsync)<Sprite>"), AssetKind.Sprite),
        (FindCall(@"(?:Find|Load|LoadAsync)<Template>"), AssetKind.Template),
        (FindCall(@"(?:Find|Load|LoadAsync)<AudioClip>"), AssetKind.Sound),
        (FindCall(@"(?:Find|Load|LoadAsync)<MotionSet>"), AssetKind.Motions),
        (FindCall(@"(?:Find|Load|LoadAsync)<FigureData>"), AssetKind.Figure),
        (FindCall(@"(?:Find|Load|LoadAsync)<Effect>"), AssetKind.Particles),
        (FindCall(@"Assets\.Create"), AssetKind.Template),
    ];

    public void Read(string folder)
    {
        foreach (string file in Directory.EnumerateFiles(folder, "*.cs", SearchOption.AllDirectories))
        {
            if (file.Contains($"{Path.DirectorySeparatorChar}obj{Path.DirectorySeparatorChar}", StringComparison.Ordinal)) continue;
            string[] lines = File.ReadAllLines(file);
            Element? bound = null;
            for (int i = 0; i < lines.Length; i++)
            {
                // A class binds to the template of its own name.
                if (ClassLine().Match(lines[i]) is { Success: true } named) bound = templates.Ready.GetValueOrDefault(named.Groups[1].Value);
                if (bound is not null && NodeMember().Match(lines[i]) is { Success: true } member) CheckMember(bound, member, file, i + 1);
                foreach ((Regex call, AssetKind kind) in Calls)
                    foreach (Match match in call.Matches(lines[i]))
                        if (!shelf.Has(kind, match.Groups[1].Value) && !(kind == AssetKind.Sound && shelf.Has(AssetKind.Music, match.Groups[1].Value)))
                            problems.Miss(kind.ToString().ToLowerInvariant(), match.Groups[1].Value, file, i + 1, shelf.Near(kind, match.Groups[1].Value));
                foreach (Match match in TextCall().Matches(lines[i]))
                    if (!texts.Words.Contains(match.Groups[1].Value)) problems.Miss("text", match.Groups[1].Value, file, i + 1);
            }
        }
    }

    void CheckMember(Element template, Match member, string file, int line)
    {
        string path = member.Groups[1].Value, type = member.Groups[2].Value;
        if (TemplateContent.Find(template, path) is not { } element) problems.Miss("node", $"{template.Name}/{path}", file, line);
        else if (type != "Node" && Elements.FindType(type) is { } component && !Elements.Of(element).Exists(component.IsAssignableFrom))
            problems.Miss(type, $"{template.Name}/{path}", file, line, $" (it is a {element.Kind})");
    }

    static Regex FindCall(string call) => new($@"\b{call}\(""([^""{{}}]+)""", RegexOptions.Compiled);

    [GeneratedRegex(@"^\s*(?:[a-z]+ )*class (\w+)")]
    private static partial Regex ClassLine();

    [GeneratedRegex(@"\bFindText\(""([^""{}]+)""")]
    private static partial Regex TextCall();

    [GeneratedRegex(@"\[Node\(""([^""]*)""\)\]\s*(?:[a-z]+ )*([A-Z]\w*)")]
    private static partial Regex NodeMember();
}
