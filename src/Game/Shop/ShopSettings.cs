using System.Globalization;

namespace Hedgerow;

/// <summary>The names of the shop's files that are included in the game.</summary>
public static class ShopSettings
{
    /// <summary>The catalogue. {0} is the name of a distribution channel that has its own, or empty for all others.</summary>
    public const string SHOP_INFO_FILE_FORMAT = "ShopInfo{0}.json";

    /// <summary>The order of the catalogue's rows.</summary>
    public const string SHOP_LOCAL_CONFIG_FILE = "ShopLocalConfig.json";

    /// <summary>Returns the name of the catalogue for this build's distribution channel.</summary>
    public static string GetLocalShopInfoFileName()
    {
        string own = NameFor(CommonHelper.GetChannel());
        return ResourceManager.instance.Exists(Path.GetFileNameWithoutExtension(own)) ? own : NameFor("");
    }

    static string NameFor(string channel) => string.Format(CultureInfo.InvariantCulture, SHOP_INFO_FILE_FORMAT, channel);
}
