using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>Binds a field or property to the node at a relative path, or to a component of that node.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class NodeAttribute(string path) : Attribute
{
    public string Path => path;
}

/// <summary>Sets the members of an object that have a <see cref="NodeAttribute"/>.</summary>
public static class NodeBinder
{
    const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    static readonly ConcurrentDictionary<Type, Member[]> MembersOfType = new();

    /// <summary>Sets the members from the nodes below a root. Missing nodes are logged, and their members stay unset.</summary>
    public static void Bind(object target, Node root)
    {
        foreach (Member member in MembersOfType.GetOrAdd(target.GetType(), FindMembers))
        {
            Node? node = member.Path.Length == 0 ? root : root.Find(member.Path);
            object? value = node is null || member.Type == typeof(Node) ? node : node.Get(member.Type);
            if (value is null) Log.Error($"{target.GetType().Name} needs a {member.Type.Name} at '{member.Path}' below '{root.Path}'");
            else member.Set(target, value);
        }
    }

    /// <summary>The paths that a class expects below its node, with the type expected at each.</summary>
    public static IEnumerable<(string Path, Type Type)> Needs(Type type) =>
        MembersOfType.GetOrAdd(type, FindMembers).Select(member => (member.Path, member.Type));

    static Member[] FindMembers(Type type)
    {
        var members = new List<Member>();
        for (Type? own = type; own is not null && own != typeof(object); own = own.BaseType)
        {
            foreach (FieldInfo field in own.GetFields(Own))
                if (field.GetCustomAttribute<NodeAttribute>() is { } place) members.Add(new Member(place.Path, field.FieldType, field.SetValue));
            foreach (PropertyInfo property in own.GetProperties(Own))
                if (property.GetCustomAttribute<NodeAttribute>() is { } place)
                    members.Add(new Member(place.Path, property.PropertyType, PropertySetter.Of(property)));
        }
        return [.. members];
    }

    sealed record Member(string Path, Type Type, Action<object, object> Set);
}
