namespace Engine;

/// <summary>A compiled piece of markup, which can create its nodes any number of times.</summary>
public sealed class Template
{
    readonly TemplatePart root;

    /// <summary>Compiles markup after <see cref="Element.Expand"/>. Throws if it contains anything unknown.</summary>
    public Template(string name, Element markup)
    {
        Name = name;
        root = new TemplatePart(markup, hasBox: true, References);
        Pictures = [.. References.Where(reference => reference.What is "sprite" or "figure")
            .Select(reference => (reference.What == "sprite" ? typeof(Sprite) : typeof(FigureData), reference.Name)).Distinct()];
    }

    public string Name { get; }

    /// <summary>The sprites and figures that it shows, for preloading.</summary>
    public IReadOnlyList<(Type Type, string Name)> Pictures { get; }

    /// <summary>All names that it refers to, for the content builder to check.</summary>
    public List<Reference> References { get; } = [];

    /// <summary>A reference to something that must exist: its type, its name and the place that refers to it.</summary>
    public readonly record struct Reference(string What, string Name, Element.Attribute Place);

    /// <summary>Parses a template from a string, for tests and for small markup written in code.</summary>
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

    /// <summary>Creates its nodes under a parent. Components wake up once all nodes exist and are bound.</summary>
    public Node Create(Node? parent = null)
    {
        Node node = root.Create(parent);
        node.IsActive = root.IsActive;
        return node;
    }
}
