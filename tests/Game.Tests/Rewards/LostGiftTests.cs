/*
 * Sends gift requests through a transport that withholds the reply of one chosen request, and
 * checks that the gift arrives exactly once in the end. The tests sign in first, then swap the
 * transport, send the request, and bring the gift in by a second request, the list of waiting
 * awards, a restart or the late reply. Coins, seen films and waiting awards are compared
 * afterwards, since a duplicate would show there.
 */
namespace Hedgerow.Tests;

/// <summary>Gifts from the real server whose replies never arrive.</summary>
public sealed class LostGiftTests : EventTest
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_gift_of_a_code_arrives_at_the_second_try_or_by_letter(bool triesAgain)
    {
        GoOnline("cdkey");
        int coins = User.UserData.Gold;
        HttpWrapper.instance.RequestExchangeCDKey("DAISY", null);
        game.RunUntil(Permanent_Tips.instance.IsShow);
        Permanent_Tips.instance.Close();
        // The award reaches the waiting list without a reply to the code, but must not be paid out
        // yet, as the unchanged coins below show.
        game.RunUntil(() => HttpWrapper.instance.NotGetSyncAwards.Count == 1);
        Assert.Equal(coins, User.UserData.Gold.Value);

        // Replies get through from here on, so one of the two ways of collecting the gift can
        // succeed.
        GameManager.instance.Http.Transport = HttpTransport.Web;
        if (triesAgain) HttpWrapper.instance.RequestExchangeCDKey("DAISY", null);
        else HttpWrapper.instance.TakeWaitingAward(HttpWrapper.instance.NotGetSyncAwards[0]);
        game.RunUntil(() => User.UserData.Gold > coins);
        coins = User.UserData.Gold;
        Assert.Empty(HttpWrapper.instance.NotGetSyncAwards);
        // Uses the code once more after the gift has arrived. This has to end in a message with
        // the same number of coins.
        HttpWrapper.instance.RequestExchangeCDKey("DAISY", null);
        game.RunUntil(Permanent_Tips.instance.IsShow);
        Assert.Equal(coins, User.UserData.Gold.Value);
    }

    /// <summary>Whether the server has received the request or not, and whether the game continues or ends.</summary>
    [Theory]
    [InlineData(true, false)]
    [InlineData(false, false)]
    [InlineData(true, true)]
    [InlineData(false, true)]
    public void A_watched_film_is_always_rewarded(bool reachesServer, bool ends)
    {
        GoOnline("video_award", reachesServer);
        int coins = User.UserData.Gold;
        HttpWrapper.instance.RequestAdsAwardGet(Proto_AdsAwardReq.Gold, null);
        game.RunUntil(Permanent_Tips.instance.IsShow);
        Permanent_Tips.instance.Close();
        if (ends) Restart();
        else GameManager.instance.Http.Transport = HttpTransport.Web;
        game.RunUntil(() => User.UserData.Gold > coins);
        // Leaves time for a second payment to turn up before the coins are compared.
        game.Run(20);
        // The expected amount comes from the running event rather than from a constant, so a
        // changed gift doesn't break the test.
        int gift = (int)CommonHelper.ConvertAwards(TimedEvents.instance.Running<ActivityInfo_OldInfo>(EActivityType.FreeGift)!.award_video_get_gold)[0].Count;
        Assert.Equal((coins + gift, 0, 0), (User.UserData.Gold.Value, User.UserData.SeenFilms.Count, HttpWrapper.instance.NotGetSyncAwards.Count));
    }

    [Fact]
    public void Hundreds_of_awards_are_confirmed_one_part_after_another()
    {
        GoOnline();
        // The identifiers are unique, so all 500 have to be confirmed before the stored list is
        // empty.
        for (int i = 0; i < 500; i++) MemoryHelper.AddSyncAwardId($"letter-{Guid.NewGuid():N}-{User.UserData.UserId}");
        HttpWrapper.instance.DoRequestAwardSync();
        game.RunUntil(() => MemoryHelper.GetSyncAwardIdList().Count == 0);
    }

    [Fact]
    public void A_late_list_of_events_does_not_offer_a_film_again()
    {
        GoOnline();
        // The count expected after one more film. The late list was requested before that film and
        // must not set the count back.
        int films = HttpWrapper.FreeAds!.count_video_gold + 1;
        LostReplies late = Hold("get_valid_activity", HttpWrapper.instance.RequestActivityList);
        HttpWrapper.instance.RequestAdsAwardGet(Proto_AdsAwardReq.Gold, null);
        game.RunUntil(() => HttpWrapper.FreeAds!.count_video_gold == films);
        // Kept to recognise the late list: once it is processed, FreeAds is another object, and
        // only then does the count say anything.
        ActivityInfo_OldInfo before = HttpWrapper.FreeAds;
        late.Arrive();
        game.RunUntil(() => HttpWrapper.FreeAds != before);
        Assert.Equal(films, HttpWrapper.FreeAds!.count_video_gold);
    }

    /// <summary>Whether the first request is answered later, or fails.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_gift_is_shown_once_even_if_a_repeated_request_is_answered_first(bool reachesServer)
    {
        GoOnline();
        int shown = 0;
        LostReplies late = Hold("video_award", () => HttpWrapper.instance.RequestAdsAwardGet(Proto_AdsAwardReq.Gold, (_, _) => shown++), reachesServer);
        // The film is settled while the first reply is still held back, so a repeated request must
        // have been answered.
        game.RunUntil(() => User.UserData.SeenFilms.Count == 0);
        late.Arrive();
        game.Run(1);
        Assert.Equal((1, false), (shown, Permanent_Tips.instance.IsShow()));
    }

    void GoOnline()
    {
        game.GoHome(passed: 20);
        game.RunUntil(() => HttpWrapper.instance.IsLogin);
        WaitForRest();
    }

    void GoOnline(string lost, bool reachesServer = true)
    {
        GoOnline();
        // The transport is replaced after signing in, so the sign-in itself isn't disturbed. The
        // lost request ends with a timeout.
        GameManager.instance.Http.Transport = new LostReplies(lost, reachesServer) { Answer = new HttpReply(EHttpRequestResult.TimeOut, []) };
    }
}
