using Engine;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.CSharp.Syntax;

namespace ContentBuilder;

/// <summary>Checks the names that code passes to the engine and the game:
/// assets, texts, sounds and motions, and the nodes that classes bind to.</summary>
sealed class SourceChecks(AssetIndex assets, TextContent texts, TemplateContent templates, Problems problems)
{
    const string Text = "text", Motion = "motion", Asset = "asset";

    /// <summary>Methods that take the name of an asset: the index of that argument, and the kind of asset.
    /// For methods with a type argument, see <see cref="KindOfType"/>.</summary>
    static readonly Dictionary<string, (int Argument, string Kind)> Calls = new()
    {
        ["Assets.Create"] = (0, nameof(AssetKind.Template)),
        ["LoadGameObject"] = (0, nameof(AssetKind.Template)),
        ["LoadEffect"] = (0, nameof(AssetKind.Template)),
        ["ShowWindow"] = (0, nameof(AssetKind.Template)),
        ["OpenWindow"] = (0, nameof(AssetKind.Template)),
        ["HasPage"] = (0, nameof(AssetKind.Template)),
        ["LoadSprite"] = (1, nameof(AssetKind.Sprite)),
        ["GetSprite"] = (0, nameof(AssetKind.Sprite)),
        ["PlayAudio"] = (0, nameof(AssetKind.Sound)),
        ["FadeAudio"] = (0, nameof(AssetKind.Sound)),
        ["Sound"] = (0, nameof(AssetKind.Sound)),
        ["LoadAssetListAsync"] = (0, Asset),
        ["ILoadAssetListAsync"] = (0, Asset),
        ["FindText"] = (0, Text),
        ["SetStr"] = (0, Text),
        ["GetLocalizeValue"] = (0, Text),
        ["Play"] = (0, Motion),
        ["PlayAnimation"] = (1, Motion),
        ["PlaySpine"] = (1, Motion),
        ["PlayGraphicSpine"] = (1, Motion),
    };

    static readonly Dictionary<string, AssetKind> KindOfType = new()
    {
        ["Sprite"] = AssetKind.Sprite,
        ["Template"] = AssetKind.Template,
        ["AudioClip"] = AssetKind.Sound,
        ["MotionSet"] = AssetKind.Motions,
        ["FigureData"] = AssetKind.Figure,
        ["Effect"] = AssetKind.Particles,
    };

    /// <summary>Values of string constants, by class and name.</summary>
    readonly Dictionary<(string Class, string Name), string> constants = [];

    /// <summary>The elements that fields are bound to, by class and field.</summary>
    readonly Dictionary<(string Class, string Name), Element> parts = [];

    /// <summary>Parses the code in a folder. This doesn't depend on the content, so both can be read in parallel.</summary>
    public static SyntaxNode[] Parse(string folder) =>
        [.. Directory.EnumerateFiles(folder, "*.cs", SearchOption.AllDirectories)
            .Where(file => !Path.GetRelativePath(folder, file).StartsWith("obj", StringComparison.Ordinal))
            .AsParallel().AsOrdered().Select(file => CSharpSyntaxTree.ParseText(File.ReadAllText(file), path: file).GetRoot())];

    public void Check(SyntaxNode[] files)
    {
        foreach (FieldDeclarationSyntax field in files.SelectMany(file => file.DescendantNodes().OfType<FieldDeclarationSyntax>())) Note(field);
        // Pages are opened by their class name.
        foreach (ClassDeclarationSyntax page in files.SelectMany(file => file.DescendantNodes().OfType<ClassDeclarationSyntax>()))
            if (page.Identifier.Text is var name && name.StartsWith("Page_", StringComparison.Ordinal) && !assets.Has(AssetKind.Template, name))
                ReportMissing("template", name, page, assets.Suggest(AssetKind.Template, name));
        // Entrances on the home page name the page that they open.
        foreach (PropertyDeclarationSyntax property in files.SelectMany(file => file.DescendantNodes().OfType<PropertyDeclarationSyntax>()))
            if (property is { Identifier.Text: "Page", ExpressionBody: { } page }) Check(nameof(AssetKind.Template), page.Expression, null);
        foreach (InvocationExpressionSyntax call in files.SelectMany(file => file.DescendantNodes().OfType<InvocationExpressionSyntax>())) Check(call);
    }

    /// <summary>Records a constant, or the element that a field is bound to. A class binds to the template with its own name.</summary>
    void Note(FieldDeclarationSyntax field)
    {
        foreach (VariableDeclaratorSyntax variable in field.Declaration.Variables)
            if (field.Modifiers.Any(SyntaxKind.ConstKeyword) && variable.Initializer?.Value is LiteralExpressionSyntax { Token.Value: string text })
                constants[(ClassOf(field), variable.Identifier.Text)] = text;
        if (!templates.Ready.TryGetValue(ClassOf(field), out Element? template)) return;
        AttributeSyntax? node = field.AttributeLists.SelectMany(list => list.Attributes).FirstOrDefault(attribute => attribute.Name.ToString() == "Node");
        if (node?.ArgumentList?.Arguments[0].Expression is not LiteralExpressionSyntax { Token.Value: string path } place) return;
        string type = field.Declaration.Type.ToString().TrimEnd('?');
        if (TemplateContent.Find(template, path) is not { } element) ReportMissing("node", $"{template.Name}/{path}", place);
        else if (type != "Node" && Elements.FindType(type) is { } component && !Elements.Of(element).Exists(component.IsAssignableFrom))
            ReportMissing(type, $"{template.Name}/{path}", place, $" (it is a {element.Kind})");
        else parts[(ClassOf(field), field.Declaration.Variables[0].Identifier.Text)] = element;
    }

    void Check(InvocationExpressionSyntax call)
    {
        (ExpressionSyntax? on, SimpleNameSyntax? name) = call.Expression switch
        {
            MemberAccessExpressionSyntax member => (member.Expression, member.Name),
            MemberBindingExpressionSyntax member => (null, member.Name),
            _ => ((ExpressionSyntax?)null, call.Expression as SimpleNameSyntax),
        };
        SeparatedSyntaxList<ArgumentSyntax> given = call.ArgumentList.Arguments;
        if (name is GenericNameSyntax { TypeArgumentList.Arguments: [var type] } && KindOfType.TryGetValue(type.ToString(), out AssetKind asked))
        {
            if (given.Count > 0) Check(asked.ToString(), given[0].Expression, null);
        }
        // A widget uses the template with the name of its class.
        else if (name is IdentifierNameSyntax { Identifier.Text: "Initialization" } && on is IdentifierNameSyntax { Identifier.Text: var widget })
        {
            if (!assets.Has(AssetKind.Template, widget)) ReportMissing("template", widget, call, assets.Suggest(AssetKind.Template, widget));
        }
        // All arguments of a message box are shown to the player.
        else if (name?.Identifier.Text == "Show" && on?.ToString() is "Permanent_Tips.instance" or "Permanent_FloatTips.instance")
        {
            foreach (ArgumentSyntax argument in given) Check(Text, argument.Expression, null);
        }
        else if ((Calls.TryGetValue($"{name}", out (int Argument, string Kind) wanted)
            || Calls.TryGetValue($"{on?.ToString().Split('.')[^1]}.{name}", out wanted)) && wanted.Argument < given.Count)
            Check(wanted.Kind, given[wanted.Argument].Expression, wanted.Argument > 0 ? given[0].Expression : on);
    }

    void Check(string kind, ExpressionSyntax given, ExpressionSyntax? on)
    {
        foreach (string name in Names(given).Where(name => name.Length > 0))
        {
            switch (kind)
            {
                case Text:
                    if (!texts.Words.Contains(name)) ReportMissing(kind, name, given);
                    break;
                case Motion: CheckMotion(name, given, on); break;
                case Asset:
                    if (!Enum.GetValues<AssetKind>().Any(any => assets.Has(any, name))) ReportMissing(kind, name, given);
                    break;
                default:
                    AssetKind asset = Enum.Parse<AssetKind>(kind);
                    if (!assets.Has(asset, name) && !(asset == AssetKind.Sound && assets.Has(AssetKind.Music, name)))
                        ReportMissing(kind.ToLowerInvariant(), name, given, assets.Suggest(asset, name));
                    break;
            }
        }
    }

    /// <summary>Checks the name of a motion. A part of a template can only play motions of its own set or figure.
    /// For other objects the set is only known at run time, so any existing motion is accepted.</summary>
    void CheckMotion(string name, ExpressionSyntax given, ExpressionSyntax? on)
    {
        // A class's own "Play" method may play anything.
        if (on is null) return;
        if (on is MemberAccessExpressionSyntax { Name.Identifier.Text: "Node" } node) on = node.Expression;
        string? set = on is IdentifierNameSyntax member
            && parts.TryGetValue((ClassOf(on), member.Identifier.Text), out Element? part) ? part["motions"] ?? part["figure"] : null;
        if (set is not null && texts.Motions.TryGetValue(set, out MotionSet? own)
            ? !own.Motions.ContainsKey(name)
            : !texts.Motions.Values.Any(any => any.Motions.ContainsKey(name)))
            ReportMissing(Motion, name, given, set is null ? "" : $" in '{set}'");
    }

    /// <summary>Returns the names that an expression may evaluate to. Names composed at run time can't be checked here.</summary>
    IEnumerable<string> Names(ExpressionSyntax from) => from switch
    {
        LiteralExpressionSyntax { Token.Value: string text } => [text],
        IdentifierNameSyntax name => Constant(ClassOf(name), name),
        MemberAccessExpressionSyntax { Expression: IdentifierNameSyntax owner } member => Constant(owner.Identifier.Text, member.Name),
        ParenthesizedExpressionSyntax inner => Names(inner.Expression),
        ConditionalExpressionSyntax choice => [.. Names(choice.WhenTrue), .. Names(choice.WhenFalse)],
        SwitchExpressionSyntax choice => choice.Arms.SelectMany(arm => Names(arm.Expression)),
        CollectionExpressionSyntax list => list.Elements.OfType<ExpressionElementSyntax>().SelectMany(element => Names(element.Expression)),
        _ => [],
    };

    string[] Constant(string owner, SimpleNameSyntax name) => constants.TryGetValue((owner, name.Identifier.Text), out string? text) ? [text] : [];

    static string ClassOf(SyntaxNode node) => node.FirstAncestorOrSelf<TypeDeclarationSyntax>()?.Identifier.Text ?? "";

    void ReportMissing(string kind, string name, SyntaxNode place, string hint = "") =>
        problems.ReportMissing(kind, name, place.SyntaxTree.FilePath, place.GetLocation().GetLineSpan().StartLinePosition.Line + 1, hint);
}
