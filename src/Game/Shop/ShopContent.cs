using System.Globalization;

namespace Hedgerow;

/// <summary>Shows rows of the shop's catalogue on pages.</summary>
public static class ShopContent
{
    public static string PriceText(this ShopInfo row) => $"$ {row.price.ToString("0.00", CultureInfo.InvariantCulture)}";

    /// <summary>Separates the coins of a row from its other awards.</summary>
    public static (Award? Coins, List<Award> Others) Parts(this ShopInfo row)
    {
        List<Award> awards = CommonHelper.ConvertAwards(row.awards);
        Award? coins = awards.Find(award => award.Id == ItemId.Gold);
        return (coins, awards.FindAll(award => award != coins));
    }

    /// <summary>Shows the picture of a row, scaled to the available space.</summary>
    public static void ShowLogo(this Image image, ShopInfo row)
    {
        image.Fit = ImageFit.Contain;
        SpriteLoader.instance.LoadSprite(image, row.logo);
    }

    /// <summary>Shows an amount of coins, or hides the label if there are none.</summary>
    public static void ShowCoins(this Label label, Award? coins)
    {
        label.Node.IsActive = coins is not null;
        if (coins is not null) label.SetShopGoldStr(coins);
    }
}
