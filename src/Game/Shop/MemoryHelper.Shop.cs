namespace Hedgerow;

/// <summary>What the shop has given today.</summary>
public static partial class MemoryHelper
{
    public static void SetGoldAdsTimes(int times) => SetValue("GoldAdsTimes", times);
}
