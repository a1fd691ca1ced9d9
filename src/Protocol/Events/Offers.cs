namespace Hedgerow;

/// <summary>The data of the free gifts, the limited-time pack and the newcomer's pack.</summary>
public sealed class ActivityInfo_OldInfo : ActivityInfo
{
    /// <summary>Seconds until the newcomer's pack expires; -1 before its countdown has started.</summary>
    public long purchase_left_time;

    /// <summary>The day that the films are counted for, in days since 1970.</summary>
    public long day;

    /// <summary>Films watched for coins, the daily limit for them, and films watched for lives.</summary>
    public int count_video_gold, limit_video_gold, count_video_energy;

    /// <summary>Seconds between two films for lives, and seconds until the daily counts are reset.</summary>
    public int cd_video_energy;
    public long time_to_next_reset;

    /// <summary>The number of films that earns the bonus box, whether the player has received the box, and its contents.</summary>
    public int limit_gift_package, gift_package_received;
    public string gift_package_content = "";

    /// <summary>The awards for one film.</summary>
    public string award_video_get_energy = "", award_video_get_gold = "";

    // The game doesn't use the following members. They are declared so that they aren't lost from the cached list.
    public List<ActivityAwardConfig> config = [];
    public List<ActivityDetailInfo> data_split_by_level = [];
    public List<string> buff = [];
    public List<List<string>> final_awards = [];
    public List<int>? levels;
    public List<string>? medals, normal_awards;
    public TaskInfo? info;
    public ActivityMedalRoom? room_info;
    public DessertActivityConfig? cooking_config;
    public DessertActivityData? player_data;
    public string? errlog;
    public float paid_free;
    public bool trigger_level_failed, trigger_three_star, trigger_level_win, trigger_quit_level;
    public long no_open_left_time, reach_level_ts, get_award_ts, get_award_left_time, allowed_claim_left_time;
    public int limit_quest, cd, level_down_cd, level_down_left_time, auto_close_dur, max_watch_count;
    public int cycle, star_count, announce_time, calculate_time, award_time, level_up, level_down, task_level = -1;
}

/// <summary>An award of an older event. Not used by the game.</summary>
public sealed class ActivityAwardConfig
{
    public string? id, award, str_id, awards;
    public int day, level;
}

/// <summary>The player's room in an older form of the medal cup. Not used by the game.</summary>
public sealed class ActivityMedalRoom
{
    public int score, level, cycling;
    public List<int> medals = [];
    public string? type;
    public bool final_awards, has_room;
}

/// <summary>How often films are offered to players in a range of levels.</summary>
public sealed class ActivityDetailInfo
{
    public int min_level, max_level;

    /// <summary>The interval between offers: 3 offers a film on the 1st, 4th, 7th, … occasion. 0 offers none.</summary>
    public int cd_level;
    public int max_count;

    /// <summary>The level results after which an ad may be shown automatically.</summary>
    public bool trigger_level_failed, trigger_three_star, trigger_level_win;

    /// <summary>Not used by the game.</summary>
    public bool trigger_quit_level;
    public int pause_cd_level, gameover_cd_level;
    public float extra_gold_rate;
}

/// <summary>A place in the game where films are offered.</summary>
public abstract class AdPlacement : ActivityInfo
{
    public List<ActivityDetailInfo> data_split_by_level = [];

    /// <summary>Players who have paid at least this amount see no films between levels. Ignored for films that players choose to watch.</summary>
    public float paid_free;

    /// <summary>Not used by the game.</summary>
    public float total_paid;
}

/// <summary>Films that pay for continuing a lost level, in place of coins.</summary>
public sealed class Activity_RebornAds : AdPlacement
{
    /// <summary>Whether players with enough coins are offered no film.</summary>
    public bool gold_enough_free;

    /// <summary>Not used by the game.</summary>
    public int auto_close_dur, max_watch_count;
}

public sealed class Activity_PreBattleAds : AdPlacement;

public sealed class Activity_InterstitialAds : AdPlacement;

/// <summary>Films for lives in the store. No server sends them yet.</summary>
public sealed class Activity_EnergyStoreAds : ActivityInfo
{
    public float paid_free, total_paid;
    public int energy_interval;
}

/// <summary>A newer form of the free gifts, which no server sends yet. <see cref="ActivityInfo_OldInfo"/> explains the members.</summary>
public sealed class Activity_FreeGift : ActivityInfo
{
    public int count_video_gold, limit_video_gold, count_video_energy, cd_video_energy;
    public int gift_package_received, limit_gift_package, energy_interval;
    public long time_to_next_reset;
    public string gift_package_content = "", award_video_get_energy = "", award_video_get_gold = "";
    public float paid_free, total_paid;
}

/// <summary>A pack that is offered to players who have run out of moves or lives. Earlier purchases decide which one they see.</summary>
public sealed class Activity_RebornGift : ActivityInfo
{
    /// <summary>The number of packs that the player has bought.</summary>
    public int cur_charge_level;
    public float discount;

    /// <summary>Not used by the game.</summary>
    public int cd, level_down_cd, level_down_left_time, energy_interval;
    public float paid_free;
}

/// <summary>The lucky wheel.</summary>
public sealed class Activity_Wheel : ActivityInfo
{
    /// <summary>The total that the player has paid, and the total from which on the wheel is no longer offered.</summary>
    public float total_paid, paid_free;

    /// <summary>One entry for each spin of a day. The last one is used for all further spins.</summary>
    public List<SpinConfig> spin_config = [];
    public int day_max_count;

    /// <summary>Awards without a weight are never drawn.</summary>
    public override string? FindWarning() =>
        spin_config.Exists(static spin => spin.award.Split('&').Length != spin.weight.Split('&').Length) ? "spin_config needs a weight for each award" : null;
}

/// <summary>The wheel for one spin: its awards, and their weights in the same order. Both lists are separated by "&amp;".</summary>
public sealed class SpinConfig
{
    public string award = "", weight = "";

    /// <summary>Not used by the game.</summary>
    public string count_range = "";
}

/// <summary>The order of the products in the shop.</summary>
public sealed class Activity_ShopSorting : ActivityInfo
{
    public ActivityShopSortingConfig config = new();
}

public sealed class ActivityShopSortingConfig
{
    /// <summary>Lists of product names. The key is the name of the list, such as "default".</summary>
    public Dictionary<string, List<string>> shop_list = [];
    public ActivityShopSortingConfig_FreeGift free_gift = new();

    /// <summary>Tags by product name.</summary>
    public Dictionary<string, string> tag = [];

    /// <summary>Products that contain coins only, and packs that contain more.</summary>
    public List<string> coin = [], gift = [];
}

public sealed class ActivityShopSortingConfig_FreeGift
{
    /// <summary>The free gift is placed after the first of these products that is shown.</summary>
    public List<string> disable_after = [];

    /// <summary>The same list for when a free gift is available. The game doesn't use it.</summary>
    public List<string> enable_after = [];
}
