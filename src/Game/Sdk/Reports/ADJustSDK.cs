namespace Hedgerow;

/// <summary>Attribution: reports which advertisements bring players who stay.
/// No such service is connected, so events are only written to <see cref="EventFile"/>.
/// Their tokens are in the table <see cref="ConfigGameAnalytics"/>.</summary>
public sealed class ADJustSDK : SDKBase
{
    /// <summary>The service's own ID of this machine. Empty without a service, like the other IDs.</summary>
    public string ADID => "";

    /// <summary>The advertising ID of an Apple device.</summary>
    public string IDFA => "";

    /// <summary>The advertising ID of an Android device.</summary>
    public string GPSADID => "";

    /// <summary>Reports what an advertisement has earned.</summary>
    public static void TrackAdRevenue(string source, string payload) => EventFile.Write("ad_revenue", ("source", source), ("payload", payload));

    public override void OnAdsClosed(EAdsSundrys ads, bool success, string error)
    {
        if (!success) return;
        Record("AttributionFilm", ads.IsRewarded() ? "rewarded" : ads.IsInterstitial() ? "interstitial" : "none");
        Record("AttributionFilm", $"{(int)ads}");
    }

    public override void RecordLevelEnd(ERecordSundryType endType, LevelEndRecord level)
    {
        if (endType != ERecordSundryType.关卡结束类型_胜利) return;
        Record("AttributionLevelWon", $"{level.level_id}");
        Record("AttributionLevelWon");
    }

    public override void RecordLevelReborn(ERecordSundryType type, int level_id, int reborn_time, int cost_gold)
    {
        Record("AttributionContinue");
        if (type == ERecordSundryType.复活类型_金币复活) Record("AttributionContinue", "coins");
    }

    public override void RecordConsumeGold(ERecordSundryType type, int count, int remain, string itemId, int itemCount) => Record("AttributionCoinsSpent");

    public override void RecordConsumeProp(ERecordSundryType type, string propId, int remain, int count) => Record("AttributionPropSpent");

    public override void RecordFacebookLogin(bool isSuccess, string userId, string errorMsg)
    {
        if (IsFirstSignIn(isSuccess)) Record("AttributionFirstSignIn");
    }

    public override void RecordLaunchGame(long firstLaunchTime, long currentLaunchTime)
    {
        if (IsNextDay(firstLaunchTime, currentLaunchTime)) Record("AttributionNextDay");
        Record("AttributionLaunch");
    }

    protected override void Created()
    {
        if (ChannelSettings.Instance.GetCurrentChannel()?.Adjust.AppToken is { Length: > 0 })
            LogUtil.LogWarning("The channel has an app token for attribution, but this build contains no such service. Events are only written to events.txt.");
    }

    static void Record(string eventType, string args = "") => DoRecord(FindEventId(eventType, args));

    /// <summary>Reports an event by its token. An empty token is ignored.</summary>
    static void DoRecord(string token)
    {
        if (token.Length > 0) EventFile.Write(token);
    }
}
