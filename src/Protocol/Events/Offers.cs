namespace Hedgerow;

/// <summary>Free gifts, the pack of some days and the newcomer's pack.</summary>
public sealed class ActivityInfo_OldInfo : ActivityInfo
{
    /// <summary>Seconds until the newcomer's pack is gone; -1 before it has begun.</summary>
    public long purchase_left_time;

    /// <summary>The day whose films are counted here, since 1970.</summary>
    public long day;

    /// <summary>Films seen for coins, how many there are, and those seen for lives.</summary>
    public int count_video_gold, limit_video_gold, count_video_energy;

    /// <summary>Seconds between two films for lives, and until the day's films begin anew.</summary>
    public int cd_video_energy;
    public long time_to_next_reset;

    /// <summary>Films that the bonus box takes, whether it was given, and what is in it.</summary>
    public int limit_gift_package, gift_package_received;
    public string gift_package_content = "";

    /// <summary>What one film brings.</summary>
    public string award_video_get_energy = "", award_video_get_gold = "";
}

/// <summary>Where films are offered, by the player's level.</summary>
public sealed class ActivityDetailInfo
{
    public int min_level, max_level;

    /// <summary>An offer at every so many occasions, the first among them; none for 0.</summary>
    public int cd_level;
    public int max_count;

    /// <summary>After which ends of a level a film may come by itself.</summary>
    public bool trigger_level_failed, trigger_three_star, trigger_level_win;
}

/// <summary>A place for films.</summary>
public abstract class AdPlacement : ActivityInfo
{
    public List<ActivityDetailInfo> data_split_by_level = [];

    /// <summary>Who has paid as much sees none.</summary>
    public float paid_free;
}

/// <summary>Instead of coins, to go on with a lost level.</summary>
public sealed class Activity_RebornAds : AdPlacement
{
    /// <summary>Not offered to players who have the coins.</summary>
    public bool gold_enough_free;
}

public sealed class Activity_PreBattleAds : AdPlacement;

public sealed class Activity_InterstitialAds : AdPlacement;

/// <summary>A pack for players who come back, which grows with what they buy.</summary>
public sealed class Activity_RebornGift : ActivityInfo
{
    public int cur_charge_level;
    public float discount;
}

/// <summary>The lucky wheel.</summary>
public sealed class Activity_Wheel : ActivityInfo
{
    /// <summary>What the player has paid so far, and how much of it ends the offer.</summary>
    public float total_paid, paid_free;

    /// <summary>One for each turn of a day; the last serves for all further ones.</summary>
    public List<SpinConfig> spin_config = [];
    public int day_max_count;
}

/// <summary>The wheel of one turn: awards in their order, and how likely each is; both with "&amp;" between them.</summary>
public sealed class SpinConfig
{
    public string award = "", weight = "";
}

/// <summary>In which order the shop shows its rows.</summary>
public sealed class Activity_ShopSorting : ActivityInfo
{
    public ActivityShopSortingConfig config = new();
}

public sealed class ActivityShopSortingConfig
{
    /// <summary>Orders by name; "default" is one of them.</summary>
    public Dictionary<string, List<string>> shop_list = [];
    public ActivityShopSortingConfig_FreeGift free_gift = new();

    /// <summary>Tags by row.</summary>
    public Dictionary<string, string> tag = [];

    /// <summary>Rows that sell coins, and those that sell more.</summary>
    public List<string> coin = [], gift = [];
}

public sealed class ActivityShopSortingConfig_FreeGift
{
    /// <summary>The free gift stands behind the first of these rows that is shown.</summary>
    public List<string> disable_after = [];
}
