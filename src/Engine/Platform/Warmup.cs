using System.Reflection;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>Compiles code before it is needed. Otherwise the first use of an effect would block its frame until the JIT has compiled all its methods.</summary>
public static class Warmup
{
    const BindingFlags Own = BindingFlags.DeclaredOnly | BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;

    static readonly HashSet<Type> known = [];
    static Thread? thread;

    /// <summary>Compiles all methods of some libraries on a background thread, once per run. The game doesn't wait for it when it exits.</summary>
    public static Thread Start(params Assembly[] libraries)
    {
        if (thread is not null) return thread;
        thread = new Thread(() => World.Guard(() => Compile(libraries), "Precompilation")) { Name = "Warm-up", IsBackground = true };
        thread.Start();
        return thread;
    }

    static void Compile(Assembly[] libraries)
    {
        foreach (Assembly library in libraries)
            foreach (Type type in library.GetTypes()) Compile(type);
    }

    static void Compile(Type type)
    {
        // The methods of delegates are implemented by the runtime.
        if (type.ContainsGenericParameters || type.IsInterface || type.IsSubclassOf(typeof(Delegate)) || !known.Add(type)) return;
        foreach (MethodBase method in type.GetMethods(Own).Concat<MethodBase>(type.GetConstructors(Own)))
        {
            // Native methods may belong to a library of another operating system.
            if (method.IsAbstract || method.ContainsGenericParameters || method.Attributes.HasFlag(MethodAttributes.PinvokeImpl)) continue;
            RuntimeHelpers.PrepareMethod(method.MethodHandle);
            if (method.GetMethodBody() is not { } body) continue;
            foreach (LocalVariableInfo local in body.LocalVariables) Follow(local.LocalType);
        }
        foreach (FieldInfo field in type.GetFields(Own)) Follow(field.FieldType);
        // Include the setters that markup uses.
        if (type.IsSubclassOf(typeof(Component)))
            foreach (PropertyInfo property in type.GetProperties(Own))
                if (property.SetMethod is { IsPublic: true, IsStatic: false }) Compile(PropertySetter.Of(property).Target!.GetType());
        if (type.BaseType is { } family) Follow(family);
    }

    /// <summary>Compiles generic types, whose code depends on their type arguments.</summary>
    static void Follow(Type type)
    {
        if (type.IsConstructedGenericType) Compile(type);
    }
}
