namespace Hedgerow;

/// <summary>What the shop has said.</summary>
public static partial class MemoryHelper
{
    /// <summary>The last list of what is sold.</summary>
    public static string GetShopInfo() => GetString("ShopInfo");

    public static void SetShopInfo(string value) => SetValue("ShopInfo", value);
}
