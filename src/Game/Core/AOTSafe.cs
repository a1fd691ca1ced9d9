using System.Collections;

namespace Hedgerow;

/// <summary>Loops over collections whose type is only known at runtime.</summary>
public static class AOTSafe
{
    /// <summary>Calls an action for each item of a collection. Does nothing for null, and logs an error for anything that isn't a collection.</summary>
    public static void Foreach<T>(object? enumerable, Action<T?> action)
    {
        if (enumerable is IEnumerable items)
            foreach (object? item in items) action((T?)item);
        else if (enumerable is not null) Log.Error($"{enumerable.GetType().Name} is not a collection");
    }
}
