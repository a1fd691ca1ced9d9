namespace Hedgerow;

/// <summary>Creates comparers from several criteria. Each criterion is only used if all before it are equal.</summary>
public static class Sort
{
    public static Comparer<T> By<T>(params Comparison<T>[] comparers) => Comparer<T>.Create((x, y) =>
    {
        foreach (Comparison<T> comparer in comparers)
            if (comparer(x, y) is not 0 and int order) return order;
        return 0;
    });
}
