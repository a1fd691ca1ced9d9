/*
 * Compiles an element and its children into a tree of parts, then builds nodes from that tree. The
 * constructor does the slow and fallible work once: it finds the component types, turns attributes
 * into delegates and collects references in a list shared by the whole tree. Create repeats only
 * the cheap steps, in an order that matters: box and pose, components, plain settings, children,
 * settings that point to nodes, and finally the bound members. Nodes stay inactive meanwhile, and
 * whoever called Create activates them.
 */
using System.Reflection;

namespace Engine;

/// <summary>One element of a template, with its values parsed and its properties resolved.</summary>
sealed class TemplatePart
{
    /// <summary>Attributes whose name differs from the property that they set.</summary>
    static readonly (string Component, string Attribute, string Property)[] Renamed =
    [
        ("Label", "words", "Text"), ("Label", "letters", "Size"), ("TextInput", "words", "Text"),
        ("Figure", "figure", "Data"), ("Figure", "play", "AutoPlay"),
        ("Particles", "play", "AutoPlay"),
        ("MotionPlayer", "motions", "Set"), ("MotionPlayer", "play", "AutoPlay"),
    ];

    readonly string name;
    readonly Placement? placement;
    readonly Action<Node>[] pose;
    readonly Type[] components;
    /// <summary>
    /// In the order of the markup's attributes, which is also the order in which they are applied
    /// within each of the two passes of Create.
    /// </summary>
    readonly Setting[] settings;
    readonly TemplatePart[] children;

    public TemplatePart(Element markup, bool hasBox, List<Template.Reference> references)
    {
        name = markup.Name ?? markup.Kind;
        // The result is passed on to the children, so nothing below a Group or Picture gets a box
        // either.
        hasBox &= markup.Kind is not ("Group" or "Picture");
        IsActive = markup["active"] is not "false";
        placement = hasBox ? new Placement(markup) : null;
        components = [.. Elements.Of(markup)];

        var poses = new List<Action<Node>>();
        var found = new List<Setting>();
        foreach ((string attribute, Element.Attribute value) in markup.Attributes)
        {
            // Without a box, names such as pos aren't skipped and go on to the node settings and
            // components.
            if (attribute is "name" or "active" or "with" || (hasBox && Placement.Attributes.Contains(attribute))) continue;
            // Node settings come first, so they win over a component property of the same name.
            if (NodeSettings.Find(attribute, value) is { } posed) poses.Add(posed);
            else found.Add(Find(attribute, value, markup, references));
        }
        pose = [.. poses];
        settings = [.. found];
        // Must come before the check below, as Has searches the children. That check makes a wrong
        // path fail at compilation instead of at the creation of nodes. An empty path means the
        // node itself and needs no check.
        children = [.. markup.Children.Select(child => new TemplatePart(child, hasBox, references))];
        foreach (Setting setting in found)
            if (setting.Path is { } path && path.Length > 0 && !Has(path)) throw markup.Error($"'{name}' has no node at '{path}'");
    }

    /// <summary>
    /// Create doesn't apply this itself. The parent part or Template.Create does so afterwards,
    /// when the node is complete.
    /// </summary>
    public bool IsActive { get; }

    public Node Create(Node? parent)
    {
        var node = new Node(name, parent) { IsActive = false };
        placement?.Apply(node);
        foreach (Action<Node> set in pose) set(node);
        var made = new Component[components.Length];
        // Keeps the order of the component types, because a setting finds its component by index.
        // Each type needs a public constructor without parameters.
        for (int i = 0; i < made.Length; i++) made[i] = node.Add((Component)Activator.CreateInstance(components[i])!);
        foreach (Setting setting in settings)
            if (setting.Path is null) setting.Apply(node, made);
        // Comes after the plain settings, which give the image its sprite.
        if (placement is { TakesNativeSize: true }) node.Get<Image>()?.TakeNativeSize();
        foreach (TemplatePart child in children) child.Create(node).IsActive = child.IsActive;
        // The paths lead to children, which exist only now.
        foreach (Setting setting in settings)
            if (setting.Path is not null) setting.Apply(node, made);
        // Binding also searches below the node, so it has to wait for the children. They have
        // already been bound by their own Create.
        foreach (Component component in made) NodeBinder.Bind(component, node);
        return node;
    }

    /// <summary>
    /// Follows names downwards, one per step: for "panel/title" it finds the child "panel" and asks
    /// that for "title". If children share a name, only the first is searched.
    /// </summary>
    bool Has(string path)
    {
        int slash = path.IndexOf('/');
        TemplatePart? child = Array.Find(children, child => child.name == (slash < 0 ? path : path[..slash]));
        return child is not null && (slash < 0 || child.Has(path[(slash + 1)..]));
    }

    /// <summary>
    /// Asks the components in order, and the first that accepts the attribute gets it. A visual's
    /// paint counts as part of that component, so it comes before the properties of later
    /// components.
    /// </summary>
    Setting Find(string attribute, Element.Attribute value, Element markup, List<Template.Reference> references)
    {
        for (int i = 0; i < components.Length; i++)
        {
            Type type = components[i];
            // Without a matching row, Find returns an empty tuple whose Property is null, and the
            // name is capitalised instead: "words" on a Label becomes "Text", but "color" becomes
            // "Color".
            string property = Array.Find(Renamed, row => row.Component == type.Name && row.Attribute == attribute).Property
                ?? char.ToUpperInvariant(attribute[0]) + attribute[1..];
            if (type.GetProperty(property) is { SetMethod.IsPublic: true } member) return Read(i, member, attribute, value, markup, references);
            if (type.IsSubclassOf(typeof(Visual)) && PaintSettings.Find(attribute, value) is { } paint) return new Setting(i, null, paint, null);
        }
        throw value.Error($"<{markup.Kind}> has no attribute '{attribute}'");
    }

    /// <summary>
    /// Chooses by the type of the property whether the text is parsed now or looked up whenever a
    /// node is created. Names that must exist elsewhere are also added to the references.
    /// </summary>
    Setting Read(int component, PropertyInfo member, string attribute, Element.Attribute value, Element markup, List<Template.Reference> references)
    {
        // A nullable property is read as its underlying type, since a boxed int can be assigned to
        // an int? as well.
        Type type = Nullable.GetUnderlyingType(member.PropertyType) ?? member.PropertyType;
        string text = value.Value;
        // The text is passed on as the path, which delays the setting until the children exist.
        if (type == typeof(Node) || type.IsSubclassOf(typeof(Component)))
            return new Setting(component, member, node => Target(node, text, type), text);
        if (AssetKinds.Of(type) is [var kind, ..] && type != typeof(object))
        {
            references.Add(new Template.Reference(kind.ToString().ToLowerInvariant(), text, value));
            // Looked up at each creation, in the assets of the node's own world. A missing asset
            // is logged and the property set to null, so creation goes on.
            return new Setting(component, member, node => node.World.Assets.Find(type, text) ?? Missing(node, kind, text), null);
        }
        if (type == typeof(TextStyle))
        {
            references.Add(new Template.Reference("style", text, value));
            return new Setting(component, member, _ => TextStyles.Find(text), null);
        }
        if (type == typeof(string))
        {
            // Here the text is a key. Without an entry, the key itself is shown.
            if (attribute == "text")
            {
                references.Add(new Template.Reference("text", text, value));
                if (components[component] != typeof(Label)) return new Setting(component, member, node => node.World.Assets.FindText(text) ?? text, null);
                // ShowText does the work, so there is no member to set and the returned null is
                // ignored.
                return new Setting(component, null, node =>
                {
                    node.World.Assets.ShowText(node.Get<Label>()!, text);
                    return null;
                }, null);
            }
            // Only records the name; the value itself is still read below. With motions "hero" and
            // play "run", the reference is "hero/run".
            if (attribute == "sound") references.Add(new Template.Reference(attribute, text, value));
            else if (attribute == "play") references.Add(new Template.Reference("motion", $"{markup["motions"] ?? markup["figure"]}/{text}", value));
        }
        // Parsed once, so the nodes of this template share the same object.
        object read = MarkupValue.Read(type, text) ?? throw value.Error($"{attribute}: invalid value '{text}', expected {MarkupValue.Describe(type)}");
        return new Setting(component, member, _ => read, null);
    }

    /// <summary>
    /// Gives null if the node or its component isn't found, and the property is then set to that.
    /// </summary>
    static object? Target(Node node, string path, Type type)
    {
        Node? target = path.Length == 0 ? node : node.Find(path);
        return type == typeof(Node) ? target : target?.Get(type);
    }

    static object? Missing(Node node, AssetKind kind, string name)
    {
        Log.Error($"'{node.Path}' needs the {kind.ToString().ToLowerInvariant()} '{name}', which no open bundle contains");
        return null;
    }

    /// <summary>A value for a property of a component, or for its paint if there is no property. One with a path is set after the children exist.</summary>
    sealed record Setting(int Component, PropertyInfo? Member, Func<Node, object?> Value, string? Path)
    {
        readonly Action<object, object?>? set = Member is null ? null : PropertySetter.Of(Member);

        public void Apply(Node node, Component[] made)
        {
            // Runs even without a setter, because paint and label texts take effect inside this
            // call.
            object? value = Value(node);
            set?.Invoke(made[Component], value);
        }
    }
}
