using System.Reflection;
using System.Runtime.CompilerServices;
using MatchThree;

namespace Hedgerow;

/// <summary>Compiles the game's methods on a thread of its own while the first pictures show. Otherwise the first bomb of a level would stop a frame.</summary>
public static class CodeWarmUp
{
    const BindingFlags Own = BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    static readonly Assembly[] assemblies = [typeof(World).Assembly, typeof(GameDirector).Assembly, typeof(GameManager).Assembly];

    public static void Start() => new Thread(Run) { IsBackground = true, Priority = ThreadPriority.BelowNormal, Name = "Code" }.Start();

    static void Run()
    {
        foreach (Type type in assemblies.SelectMany(assembly => assembly.GetTypes()).Where(type => !type.ContainsGenericParameters))
            foreach (MethodBase method in type.GetMembers(Own).OfType<MethodBase>().Where(method => !method.IsAbstract && !method.ContainsGenericParameters))
                Prepare(method);
    }

    static void Prepare(MethodBase method)
    {
        try
        {
            RuntimeHelpers.PrepareMethod(method.MethodHandle);
        }
        catch (Exception)
        {
            // A method that can't be prepared is compiled when it is called, like any other.
        }
    }
}
