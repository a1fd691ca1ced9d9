using System.Reflection;

namespace Engine;

/// <summary>
/// Maps markup elements to components. Most elements are named after the component that they add. A game registers its own with <see cref="Use"/>.
/// </summary>
public static class Elements
{
    /// <summary>Elements that add something other than the one component of the same name.</summary>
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

    /// <summary>The component types of the game, collected on first use. Worker threads that are reading markup meanwhile keep the previous set.</summary>
    static Lazy<Dictionary<string, Type>> gameTypes = new([]);

    /// <summary>Registers all components of an assembly for use in markup, by class name.</summary>
    public static void Use(Assembly assembly)
    {
        if (games.Contains(assembly)) return;
        games.Add(assembly);
        Assembly[] all = [.. games];
        gameTypes = new(() => FindGameTypes(all));
    }

    /// <summary>The components that an element adds, in order. Throws if one of them doesn't exist.</summary>
    public static List<Type> Of(Element element)
    {
        var types = new List<Type>();
        // Components from "with" are drawn behind the element's own, such as the background of a text field.
        foreach (string extra in (element["with"] ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries))
            types.Add(FindType(extra) ?? throw element.Attributes["with"].Error($"there is no component '{extra}'"));
        string[] names = Components.GetValueOrDefault(element.Kind) ?? [element.Kind];
        // A button without a sprite needs no image: it shows only its children.
        if (element.Kind == "Button" && element["sprite"] is null) names = ["Button"];
        foreach (string name in names)
            types.Add(FindType(name)
                ?? throw element.Error($"unknown element <{element.Kind}>: use {string.Join(", ", Components.Keys)} or the name of a component"));
        if (element["motions"] is not null) types.Add(typeof(MotionPlayer));
        return types;
    }

    /// <summary>Finds a component class by name.</summary>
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
            if (type.GetCustomAttribute<ReplacesComponentAttribute>() is { } place) byName[place.Type.FullName!] = type;
        return byName;
    }

    static bool IsComponent(Type type) => type.IsSubclassOf(typeof(Component)) && !type.IsAbstract;
}

/// <summary>Makes markup use this component of the game wherever it names the given engine component.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ReplacesComponentAttribute(Type type) : Attribute
{
    public Type Type => type;
}
