namespace Hedgerow;

// Table rows for the conditions under which films are offered.

public sealed class ConfigAds
{
    public int Id, EventId, min_level, max_level, max_count, cd_level;
    public string award_video_get_gold = "";
    public int limit_gift_package;
    public string gift_package_content = "";
}
