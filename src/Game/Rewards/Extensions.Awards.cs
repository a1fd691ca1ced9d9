using System.Globalization;

namespace Hedgerow;

/// <summary>Text formatting of awards.</summary>
public static partial class Extensions
{
    static readonly NumberFormatInfo Coins = new() { NumberGroupSeparator = " " };

    /// <summary>Returns the duration of an item with a time limit, whose count is in hours.
    /// Rounds it, because 2.1 hours as a float are slightly less than 126 minutes.</summary>
    public static int Seconds(this Award award) => (int)Math.Round((double)award.Count * TimeSpan.SecondsPerHour);

    /// <summary>Shows the amount of an item, such as "x3", or its duration.</summary>
    public static void SetPropStr(this Label text, Award award)
    {
        const string minutes = "common_min", hours = "common_energy_time";
        float count = award.Count;
        int allMinutes = award.Seconds() / 60;
        bool isEnergy = award.Id == ItemId.UnlimitedLives;
        if (!isEnergy)
        {
            if (!ConfigUtil.ConfigItemData.TryGetValue(award.Id, out ConfigItem? item)) return;
            if (item.IsInfiniteProp != 1)
            {
                text.SetSimpleStr("x" + AwardText.Count(count));
                return;
            }
        }
        if (count < 1) text.SetStr(minutes, allMinutes);
        else if (isEnergy || allMinutes % 60 == 0) text.SetStr(hours, count);
        else
        {
            LocalizeHandler words = GameManager.instance.Localize;
            text.SetSimpleStr($"{words.GetLocalizeValue(hours, (int)count)} {words.GetLocalizeValue(minutes, allMinutes % 60)}");
        }
    }

    /// <summary>Shows a number of coins with spaces between groups of three digits.</summary>
    public static void SetShopGoldStr(this Label text, Award award) => text.Text = ((long)award.Count).ToString("#,0", Coins);
}
