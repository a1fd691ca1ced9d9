namespace Hedgerow;

/// <summary>Images of coins that can be won. Larger amounts have richer images.</summary>
public static class CoinImages
{
    /// <summary>Images by the minimum number of coins that they show, from a chest down to some loose coins.</summary>
    static readonly (int Least, string Sprite)[] Heaps = [(200, "coins_4"), (100, "coins_3"), (50, "coins_2"), (0, "coins_1")];

    public static string PictureOf(Award award, ConfigItem item) => award.Id == ItemId.Gold ? Heaps.First(heap => award.Count >= heap.Least).Sprite : item.Icon;
}
