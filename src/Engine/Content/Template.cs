namespace Engine;

/// <summary>A piece of markup made ready: creates its nodes as often as somebody asks.</summary>
public sealed class Template
{
    readonly TemplatePart root;

    /// <summary>Takes markup whose parts stand in their places already. Throws where it says something that nobody understands.</summary>
    public Template(string name, Element markup)
    {
        Name = name;
        root = new TemplatePart(markup, hasBox: true, Needs);
        Pictures = [.. Needs.Where(need => need.What is "sprite" or "figure")
            .Select(need => (need.What == "sprite" ? typeof(Sprite) : typeof(FigureData), need.Name)).Distinct()];
    }

    public string Name { get; }

    /// <summary>The sprites and figures that it shows, for loading them beforehand.</summary>
    public IReadOnlyList<(Type Type, string Name)> Pictures { get; }

    /// <summary>All names that it relies on, for the builder to check.</summary>
    public List<Need> Needs { get; } = [];

    /// <summary>Something that must exist: what it is, its name, and where it is named.</summary>
    public readonly record struct Need(string What, string Name, Element.Attribute Place);

    /// <summary>Reads one from markup, for tests and small things that code writes itself.</summary>
    public static Template Parse(string xml)
    {
        Element markup = Element.Parse(xml, "markup").Expand(_ => null);
        return new Template(markup.Name ?? markup.Kind, markup);
    }

    internal static Template Read(string name, byte[] data)
    {
        using var from = new BinaryReader(new MemoryStream(data));
        return new Template(name, Element.Read(from, name));
    }

    /// <summary>Creates its nodes under a parent. Components wake up when all of it stands and is bound.</summary>
    public Node Create(Node? parent = null)
    {
        Node node = root.Create(parent);
        node.IsActive = root.IsActive;
        return node;
    }
}
