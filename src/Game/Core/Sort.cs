namespace Hedgerow;

/// <summary>Comparers made of several rules: each decides only where those before it find no difference.</summary>
public static class Sort
{
    public static Comparer<T> By<T>(params Comparison<T>[] comparers) => Comparer<T>.Create((x, y) =>
    {
        foreach (Comparison<T> comparer in comparers)
            if (comparer(x, y) is not 0 and int order) return order;
        return 0;
    });
}
