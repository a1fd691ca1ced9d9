namespace Hedgerow;

/// <summary>Coins that can be won: the more there are, the richer they look.</summary>
public static class CoinHeap
{
    /// <summary>The least that a picture shows, from the chest down to some loose coins.</summary>
    static readonly (int Least, string Sprite)[] Heaps = [(200, "coins_4"), (100, "coins_3"), (50, "coins_2"), (0, "coins_1")];

    public static string PictureOf(Award award, ConfigItem item) => award.Id == ItemId.Gold ? Heaps.First(heap => award.Count >= heap.Least).Sprite : item.Icon;
}
