using System.Reflection;

namespace Engine;

/// <summary>
/// What an element of markup becomes. Most are named like the component that they add; a game makes its own known with <see cref="Use"/>.
/// </summary>
public static class Elements
{
    /// <summary>Elements that stand for something else than the one component of their name.</summary>
    static readonly Dictionary<string, string[]> Components = new()
    {
        ["Node"] = [],
        ["Page"] = [],
        ["Group"] = [],
        ["Panel"] = ["Image"],
        ["Button"] = ["Image", "Button"],
        ["Row"] = ["RowLayout"],
        ["Column"] = ["ColumnLayout"],
        ["Grid"] = ["GridLayout"],
    };

    static readonly List<Assembly> games = [];

    /// <summary>What a game adds, found by whoever asks first. Workers that read markup meanwhile go on with what there was.</summary>
    static Lazy<Dictionary<string, Type>> gameTypes = new([]);

    /// <summary>Makes all components of an assembly usable in markup, each by the name of its class.</summary>
    public static void Use(Assembly assembly)
    {
        if (games.Contains(assembly)) return;
        games.Add(assembly);
        Assembly[] all = [.. games];
        gameTypes = new(() => FindGameTypes(all));
    }

    /// <summary>The components that an element adds, in their order. Throws where it names one that nobody knows.</summary>
    public static List<Type> Of(Element element)
    {
        var types = new List<Type>();
        // What is added to an element lies behind it, like the picture of a text field.
        foreach (string extra in (element["with"] ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries))
            types.Add(FindType(extra) ?? throw element.Attributes["with"].Error($"there is no component '{extra}'"));
        string[] names = Components.GetValueOrDefault(element.Kind) ?? [element.Kind];
        // A button without a picture of its own shows what stands in it.
        if (element.Kind == "Button" && element["sprite"] is null) names = ["Button"];
        foreach (string name in names)
            types.Add(FindType(name)
                ?? throw element.Error($"<{element.Kind}> is no element: elements are {string.Join(", ", Components.Keys)} and every component by its name"));
        if (element["motions"] is not null) types.Add(typeof(MotionPlayer));
        return types;
    }

    /// <summary>A component class by its name.</summary>
    public static Type? FindType(string name)
    {
        Dictionary<string, Type> known = gameTypes.Value;
        if (typeof(Component).Assembly.GetType($"Engine.{name}") is not { } own || !IsComponent(own)) return known.GetValueOrDefault(name);
        return known.GetValueOrDefault(own.FullName!, own);
    }

    static Dictionary<string, Type> FindGameTypes(Assembly[] games)
    {
        Type[] types = [.. games.SelectMany(game => game.GetTypes()).Where(IsComponent)];
        var byName = types.DistinctBy(type => type.Name).ToDictionary(type => type.Name);
        foreach (Type type in types)
            if (type.GetCustomAttribute<InPlaceOfAttribute>() is { } place) byName[place.Type.FullName!] = type;
        return byName;
    }

    static bool IsComponent(Type type) => type.IsSubclassOf(typeof(Component)) && !type.IsAbstract;
}

/// <summary>Puts a component of the game into all markup that names the engine's.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class InPlaceOfAttribute(Type type) : Attribute
{
    public Type Type => type;
}
