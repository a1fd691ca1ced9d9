using System.Text.Json.Serialization;

namespace Hedgerow;

/// <summary>Free gifts for watching films. A watched film stays in the player's record until its gift has arrived, so that no gift is lost.</summary>
public sealed partial class HttpWrapper
{
    /// <summary>The server's data about the free gifts, or null if there are none.</summary>
    public static ActivityInfo_OldInfo? FreeAds => TimedEvents.instance.Running<ActivityInfo_OldInfo>(EActivityType.FreeGift);

    /// <summary>Whether the player has opened the free gifts since the game was started, or since the day began.</summary>
    public bool HasShownFreeGiftWindow { get; set; }

    /// <summary>Whether a film for coins is left today. Watched films whose gift hasn't arrived yet are taken into account.</summary>
    public static bool HasCoinFilm => FreeAds is { } gifts
        && gifts.count_video_gold + Player.SeenFilms.Count(film => film.Action == Proto_AdsAwardReq.Gold && film.Day == gifts.day) < gifts.limit_video_gold;

    public bool IsFreeGiftAdsEnable() => FreeAds is { } gifts && Player.MaxPassLevelId >= gifts.limit_level;

    /// <summary>Requests the gift for a watched film and grants it. If the server doesn't reply, the request is repeated later.</summary>
    /// <param name="action">The kind of gift, as named in <see cref="Proto_AdsAwardReq"/>.</param>
    /// <param name="onComplete">Called with the award and the contents of the bonus box as text. The box is empty unless this film has completed it.</param>
    /// <param name="day">The day on which the film was started, if it may have ended since.</param>
    public void RequestAdsAwardGet(string action, Action<string, string>? onComplete, long? day = null)
    {
        var film = new SeenFilm { Id = Guid.NewGuid().ToString("N"), Action = action, Day = day ?? FreeAds?.day ?? 0, OnComplete = onComplete };
        Player.SeenFilms.Add(film);
        UserDataManager.instance.SetUserDataDirty();
        Settle(film, isWaiting: true);
    }

    /// <summary>Repeats the requests for gifts that haven't arrived.</summary>
    void SettleFilms()
    {
        foreach (SeenFilm film in Player.SeenFilms.ToArray()) Settle(film, isWaiting: false);
    }

    void Settle(SeenFilm film, bool isWaiting) =>
        HttpRequest(new Proto_AdsAwardReq { action = film.Action, film = film.Id, day = film.Day, cur_level = Player.MaxPassLevelId }, reply =>
        {
            Action<string, string>? onComplete = film.OnComplete;
            if (isWaiting) film.OnComplete = null;
            if (reply.RequestResult != EHttpRequestResult.Success)
            {
                if (isWaiting && Player.SeenFilms.Contains(film)) Permanent_Tips.instance.Show("quest_net_fail", "freegift_later");
                return;
            }
            // Keep a film that the server doesn't accept: it may accept it after the next sign-in.
            if (reply.status == ProtoResponseBase.NotAllowed || Player.SeenFilms.RemoveAll(seen => seen.Id == film.Id) == 0) return;
            UserDataManager.instance.SetUserDataDirty();
            if (reply.status != 0)
            {
                // The gift has already been claimed on another device.
                if (isWaiting) Permanent_FloatTips.Say("freegift_done");
                RequestActivityList();
                return;
            }
            UpdateFreeAds(reply);
            string award = film.Action == Proto_AdsAwardReq.Energy ? reply.award_video_get_energy : reply.award_video_get_gold;
            string box = reply.gift_package_received == 1 ? reply.gift_package_content : "";
            List<Award> given = TakeAward(reply.ap_id, (award, ERecordSundryType.来源_免费礼物), (box, ERecordSundryType.来源_免费礼物_超值大礼));
            MessageDispatcher.SendMessage(DispatcherName.FREE_GIFT_COMPLETE);
            if (given.Count == 0) return;
            // If the player is doing something else by now, a late gift only changes the counters.
            bool isHome = GameManager.instance.Window.CurrentWindow?.WindowName is nameof(Page_City) or nameof(Page_FreeGift);
            if (onComplete is not null) onComplete(award, box);
            else if (!isWaiting && isHome) Page_AwardGeneral.Show(given);
        }, showLoading: isWaiting, alsoFailed: true);

    /// <summary>Adds the films whose gifts have arrived while a list of events was under way.</summary>
    static void KeepFilms(List<ActivityInfo> list)
    {
        if (FreeAds is not { } known || list.Find(entry => entry.event_id == known.event_id) is not ActivityInfo_OldInfo gifts
            || gifts.day != known.day) return;
        gifts.count_video_gold = Math.Max(gifts.count_video_gold, known.count_video_gold);
        gifts.count_video_energy = Math.Max(gifts.count_video_energy, known.count_video_energy);
    }

    static void UpdateFreeAds(Proto_AdsAwardResp now)
    {
        if (FreeAds is not { } gifts) return;
        // Ignore an outdated reply, which contains fewer films than a later one that has already arrived.
        if (now.day == gifts.day && now.count_video_gold + now.count_video_energy < gifts.count_video_gold + gifts.count_video_energy) return;
        (gifts.day, gifts.count_video_gold, gifts.count_video_energy, gifts.cd_video_energy, gifts.time_to_next_reset) =
            (now.day, now.count_video_gold, now.count_video_energy, now.cd_video_energy, now.time_to_next_reset);
        (gifts.gift_package_received, gifts.limit_gift_package, gifts.gift_package_content) =
            (now.gift_package_received, now.limit_gift_package, now.gift_package_content);
        (gifts.award_video_get_energy, gifts.award_video_get_gold) = (now.award_video_get_energy, now.award_video_get_gold);
        // Otherwise, the next start would offer a film that earns nothing.
        TimedEvents.instance.SaveActivity();
    }
}

/// <summary>A watched film whose gift hasn't arrived yet.</summary>
public sealed class SeenFilm : PendingDelivery
{
    /// <summary>The kind of gift, as named in <see cref="Proto_AdsAwardReq"/>.</summary>
    public string Action = "";

    /// <summary>The day that the film counts for, in days since 1970.</summary>
    public long Day;

    /// <summary>Shows the gift while the player is waiting for it. A repeated request may be answered before the first one.</summary>
    [JsonIgnore]
    public Action<string, string>? OnComplete;
}
