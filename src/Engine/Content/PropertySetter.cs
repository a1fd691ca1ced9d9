using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>Sets properties from markup by cached delegates. Plain reflection would compile a method at the second use of each property, during play.</summary>
static class PropertySetter
{
    static readonly MethodInfo maker = typeof(PropertySetter).GetMethod(nameof(Make), BindingFlags.Static | BindingFlags.NonPublic)!;
    static readonly ConcurrentDictionary<(Type Owner, string Name), Action<object, object?>> known = [];

    public static Action<object, object?> Of(PropertyInfo property) =>
        known.GetOrAdd((property.DeclaringType!, property.Name), static (key, property) => maker.MakeGenericMethod(key.Owner, property.PropertyType)
            .CreateDelegate<Func<MethodInfo, Action<object, object?>>>()(property.SetMethod!), property);

    static Action<object, object?> Make<TOwner, TValue>(MethodInfo method) where TOwner : class
    {
        var set = method.CreateDelegate<Action<TOwner, TValue>>();
        return (owner, value) => set((TOwner)owner, (TValue)value!);
    }
}
