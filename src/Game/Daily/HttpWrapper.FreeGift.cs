namespace Hedgerow;

/// <summary>Free gifts for films. A film that was seen stands in the player's record until its gift is there: nobody watches for nothing.</summary>
public sealed partial class HttpWrapper
{
    /// <summary>What the server says of them; none while there are none.</summary>
    public static ActivityInfo_OldInfo? FreeAds => TimedEvents.instance.Running<ActivityInfo_OldInfo>(EActivityType.FreeGift);

    /// <summary>Whether the free gifts were looked at since the game started.</summary>
    public bool HasShownFreeGiftWindow { get; set; }

    /// <summary>Whether a film for coins is left today. Those whose gift has yet to come count, too.</summary>
    public static bool HasCoinFilm => FreeAds is { } gifts
        && gifts.count_video_gold + Player.SeenFilms.Count(film => film.Action == Proto_AdsAwardReq.Gold && film.Day == gifts.day) < gifts.limit_video_gold;

    public bool IsFreeGiftAdsEnable() => FreeAds is { } gifts && Player.MaxPassLevelId >= gifts.limit_level;

    /// <summary>Gives the player the free gift for a film that was seen. If there is no answer now, it comes with the first one.</summary>
    /// <param name="action">Which one, as <see cref="Proto_AdsAwardReq"/> names them.</param>
    /// <param name="onComplete">Gets the award as text.</param>
    /// <param name="day">The day on which the film began, where that may be another one by now.</param>
    public void RequestAdsAwardGet(string action, Action<string>? onComplete, long? day = null)
    {
        var film = new SeenFilm { Id = Guid.NewGuid().ToString("N"), Action = action, Day = day ?? FreeAds?.day ?? 0 };
        Player.SeenFilms.Add(film);
        UserDataManager.instance.SetUserDataDirty();
        Settle(film, isWaiting: true, onComplete);
    }

    /// <summary>Asks again for the gifts that have not come.</summary>
    void SettleFilms()
    {
        foreach (SeenFilm film in Player.SeenFilms.ToArray()) Settle(film, isWaiting: false);
    }

    void Settle(SeenFilm film, bool isWaiting, Action<string>? onComplete = null) =>
        HttpRequest(new Proto_AdsAwardReq { action = film.Action, film = film.Id, day = film.Day, cur_level = Player.MaxPassLevelId }, reply =>
        {
            if (reply.RequestResult != EHttpRequestResult.Success)
            {
                if (isWaiting) Permanent_Tips.instance.Show("quest_net_fail", "freegift_later");
                return;
            }
            // The next sign-in may be one that the server knows.
            if (reply.status == ProtoResponseBase.NotAllowed || Player.SeenFilms.RemoveAll(seen => seen.Id == film.Id) == 0) return;
            UserDataManager.instance.SetUserDataDirty();
            if (reply.status != 0)
            {
                // Another machine was faster.
                if (isWaiting) Permanent_FloatTips.Say("freegift_done");
                RequestActivityList();
                return;
            }
            UpdateFreeAds(reply);
            string award = film.Action == Proto_AdsAwardReq.Energy ? reply.award_video_get_energy : reply.award_video_get_gold;
            string box = reply.gift_package_received == 1 ? reply.gift_package_content : "";
            List<Award> given = TakeAward(reply.ap_id, (award, ERecordSundryType.来源_免费礼物), (box, ERecordSundryType.来源_免费礼物_超值大礼));
            MessageDispatcher.SendMessage(DispatcherName.FREE_GIFT_COMPLETE);
            // Who does something else by now sees a late gift on the counters only.
            bool isHome = GameManager.instance.Window.CurrentWindow?.WindowName is nameof(Page_City) or nameof(Page_FreeGift);
            if (isWaiting) onComplete?.Invoke(award);
            else if (isHome) Page_AwardGeneral.Show(given);
        }, showLoading: isWaiting, alsoFailed: true);

    static void UpdateFreeAds(Proto_AdsAwardResp now)
    {
        if (FreeAds is not { } gifts) return;
        // An answer that others have overtaken knows of fewer films.
        if (now.day == gifts.day && now.count_video_gold + now.count_video_energy < gifts.count_video_gold + gifts.count_video_energy) return;
        (gifts.day, gifts.count_video_gold, gifts.count_video_energy, gifts.cd_video_energy, gifts.time_to_next_reset) =
            (now.day, now.count_video_gold, now.count_video_energy, now.cd_video_energy, now.time_to_next_reset);
        (gifts.gift_package_received, gifts.limit_gift_package, gifts.gift_package_content) =
            (now.gift_package_received, now.limit_gift_package, now.gift_package_content);
        (gifts.award_video_get_energy, gifts.award_video_get_gold) = (now.award_video_get_energy, now.award_video_get_gold);
        // Else the next start would offer a film that brings nothing.
        TimedEvents.instance.Keep();
    }
}

/// <summary>A film whose gift has not come yet.</summary>
public sealed class SeenFilm : Owed
{
    /// <summary>What it is for, as <see cref="Proto_AdsAwardReq"/> names it.</summary>
    public string Action = "";

    /// <summary>The day among whose films it counts, since 1970.</summary>
    public long Day;
}
