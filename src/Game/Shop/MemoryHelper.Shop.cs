namespace Hedgerow;

/// <summary>The catalogue of the shop.</summary>
public static partial class MemoryHelper
{
    /// <summary>The last catalogue that the server sent.</summary>
    public static string GetShopInfo() => GetString("ShopInfo");

    public static void SetShopInfo(string value) => SetValue("ShopInfo", value);
}
