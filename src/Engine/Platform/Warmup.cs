using System.Reflection;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>Has the JIT compile code before it is needed: the first use of an effect would else stop its frame until all its methods are compiled.</summary>
public static class Warmup
{
    const BindingFlags Own = BindingFlags.DeclaredOnly | BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;

    static readonly HashSet<Type> known = [];
    static Thread? thread;

    /// <summary>Compiles all that some libraries hold, beside the game and once in a run. The end of the game does not wait for it.</summary>
    public static Thread Start(params Assembly[] libraries)
    {
        if (thread is not null) return thread;
        thread = new Thread(() => World.Guard(() => Compile(libraries), "Compiling ahead")) { Name = "Warm-up", IsBackground = true };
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
        // Delegates have methods that only the runtime can make.
        if (type.ContainsGenericParameters || type.IsInterface || type.IsSubclassOf(typeof(Delegate)) || !known.Add(type)) return;
        foreach (MethodBase method in type.GetMethods(Own).Concat<MethodBase>(type.GetConstructors(Own)))
        {
            // What lies in a library of another system is not there.
            if (method.IsAbstract || method.ContainsGenericParameters || method.Attributes.HasFlag(MethodAttributes.PinvokeImpl)) continue;
            RuntimeHelpers.PrepareMethod(method.MethodHandle);
            if (method.GetMethodBody() is not { } body) continue;
            foreach (LocalVariableInfo local in body.LocalVariables) Follow(local.LocalType);
        }
        foreach (FieldInfo field in type.GetFields(Own)) Follow(field.FieldType);
        // Markup sets them.
        if (type.IsSubclassOf(typeof(Component)))
            foreach (PropertyInfo property in type.GetProperties(Own))
                if (property.SetMethod is { IsPublic: true, IsStatic: false }) Compile(PropertySetter.Of(property).Target!.GetType());
        if (type.BaseType is { } family) Follow(family);
    }

    /// <summary>Generic classes are compiled for what they are used with.</summary>
    static void Follow(Type type)
    {
        if (type.IsConstructedGenericType) Compile(type);
    }
}
