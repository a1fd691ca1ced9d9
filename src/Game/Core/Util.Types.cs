using System.Reflection;

namespace Hedgerow;

/// <summary>Finds classes and clears events at runtime. A search takes milliseconds, so store its result.</summary>
public static partial class Util
{
    /// <summary>All classes that derive from a class or implement an interface, in the order of their declaration; null without a target.</summary>
    /// <param name="module">The name of the assembly to search. Empty for that of the target.</param>
    public static List<Type>? GetChildClassList(Type? target, string module = "", bool isGeneric = false, bool isAbstract = false) => target is null ? null :
    [
        .. TypesOf(target, module).Where(type => type != target && target.IsAssignableFrom(type)
            && (isGeneric || !type.IsGenericType) && (isAbstract || !type.IsAbstract)),
    ];

    /// <summary>The full names of all classes that can be created as the target.</summary>
    public static List<string> GetChildClassNameList(Type target) => [.. GetChildClassList(target)!.Select(static type => type.FullName!)];

    /// <summary>All classes with an attribute, in the order of their declaration; null without an attribute.</summary>
    /// <param name="module">The name of the assembly to search. Empty for that of the attribute.</param>
    public static List<Type>? GetAttributeList(Type? attribute, string module = "") =>
        attribute is null ? null : [.. TypesOf(attribute, module).Where(type => type.IsDefined(attribute, inherit: false))];

    /// <summary>Removes all subscribers of an event. Does nothing if the object has no such event.</summary>
    public static void ClearEventAllMethods(object obj, string eventName)
    {
        for (Type? type = obj.GetType(); type is not null; type = type.BaseType)
            if (type.GetField(eventName, BindingFlags.Instance | BindingFlags.NonPublic) is { } handlers && handlers.FieldType.IsSubclassOf(typeof(Delegate)))
                handlers.SetValue(obj, null);
    }

    static Type[] TypesOf(Type type, string module) => (module.Length > 0 ? Assembly.Load(module) : type.Assembly).GetTypes();
}
