/*
 * Plays thirty days with bad luck and keeps its own books beside the game. GoOn ends one game and
 * starts the next, then letters, cards, films and the friends' gift are taken, some of them over a
 * connection that loses answers. Every gift passes through Note, which refuses a second one of the
 * same kind and day and adds its gold to coins. In the end the player's gold must equal coins, so
 * a lost gift shows as well as a doubled one.
 */
using Hedgerow.Server;

namespace Hedgerow.Tests;

/// <summary>A month in which answers get lost, games are killed, midnight comes in between and the player changes machines.</summary>
public sealed class MonthTests : TwoMachinesTest
{
    const int Days = 30;

    /// <summary>What was taken of which day.</summary>
    readonly HashSet<(string Gift, long Day)> taken = [];

    /// <summary>
    /// The fixed seed gives the same kills and lost answers in each run, so a failure can be
    /// repeated.
    /// </summary>
    readonly Random chance = new(7);
    /// <summary>
    /// The gold the player should have, taken from the game once at the start and from then on only
    /// reckoned here.
    /// </summary>
    int coins;

    static HttpWrapper Http => HttpWrapper.instance;

    static ActivityInfo_OldInfo? Films => TimedEvents.instance.Running<ActivityInfo_OldInfo>(EActivityType.FreeGift);

    [Fact]
    public void Whoever_takes_all_gifts_of_thirty_days_has_each_of_them_once()
    {
        SignInOnNewMachine();
        Choose("Server");
        Player.MaxPassLevelId = 20;
        SaveOnServer();
        coins = Player.Gold;
        // Takes a function and not a clock, because game is replaced with every start and the
        // server must follow the present one.
        Clock.Source = new PlayersTime(() => game.Clock);
        try
        {
            DateTimeOffset start = game.Clock.Now.Date;
            for (int day = 1; day <= Days; day++)
            {
                GoOn(day, start.AddDays(day).AddHours(14));
                TakeLetters();
                // Every third day ends while the player looks at the cards, and those of the next wait at once.
                if (day % 3 == 0)
                {
                    // Turns the card of this day after midnight has passed. The card below is then
                    // that of the next day, and on the next round TurnCard finds nothing due and
                    // returns.
                    TurnCard(midnight: start.AddDays(day + 1));
                    SeeFilms();
                    game.RunUntil(() => Http.IsSignInDue, 310);
                }
                TurnCard();
                SeeFilms();
                TakeFriendsGift();
            }
            // One more start a minute later, so that films still unreported reach the server and
            // awards whose answers were lost can be taken.
            GoOn(Days + 1, game.Clock.Now.AddMinutes(1));
            game.RunUntil(() => Player.SeenFilms.Count == 0);
            TakeLetters();
            Assert.Equal(coins, Player.Gold.Value);
            // Day 30 is also a third day, so the card of day 31 has been turned as well.
            Assert.Equal(Days + 1, taken.Count(each => each.Gift == "card"));
        }
        finally
        {
            // The source is static and would otherwise stay for other tests, even after a failed
            // check.
            Clock.Source = new Evening();
        }
    }

    /// <summary>The last game was closed, killed in the middle, or left for the other machine. Another one begins.</summary>
    void GoOn(int day, DateTimeOffset time)
    {
        // Each fifth day changes the machine. On the others chance decides between killing the
        // game and closing it.
        bool isChange = day % 5 == 0, isKill = !isChange && chance.Next(2) == 0;
        if (isChange)
        {
            // The other machine knows only what the server has, so the films must be reported over
            // a working connection before the save goes up.
            GameManager.instance.Http.Transport = HttpTransport.Web;
            game.RunUntil(() => Player.SeenFilms.Count == 0);
            SaveOnServer();
            // A change of machines is expected to bring seven coins.
            coins += 7;
        }
        if (isKill) FileHelper.FinishWriting();
        else game.Quit();
        TestGame next = isChange ? otherMachine : game;
        // The machine left behind becomes the other one, so the two take turns. This must come
        // after next has been chosen.
        if (isChange) otherMachine = game;
        next.Clock.Now = time;
        game = new TestGame(next);
        GameManager.Boot(game.World);
        game.RunUntil(() => GameManager.instance.Scene is { IsLoadingScene: false, CurrentSceneType: ESceneType.CityScene });
        if (isChange) Accept();
        // Waits for the server's word on events, waiting awards and the subscription, so that the
        // gifts aren't judged by yesterday's state.
        game.RunUntil(() => Http.SignInTime > 0 && Array.TrueForAll(["get_valid_activity", "sync_award_payback", "subscription_info"],
            request => game.Lines.Contains($"{request} (Success) is answered with status 0")));
    }

    /// <summary>From here on the answers to some requests get lost, and perhaps the requests too.</summary>
    void TryLuck(string request, bool isHeard) => GameManager.instance.Http.Transport = chance.Next(3) > 0
        ? HttpTransport.Web
        : new LostAnswers(request, isHeard) { Answer = new HttpReply(EHttpRequestResult.TimeOut, []) };

    void TurnCard(DateTimeOffset? midnight = null)
    {
        if (!Http.IsSignInDue) return;
        // Read before midnight can pass, so that the card is noted for the day on which it was
        // shown.
        long day = Http.SignInTime;
        Sol_SignCard? card = null;
        game.RunUntil(() =>
        {
            // What has opened by itself makes room.
            Permanent_Tips.instance.Close();
            WindowHandler window = GameManager.instance.Window;
            if (Page == nameof(Page_City)) window.ShowWindow(nameof(Page_SignIn));
            else if (Page != nameof(Page_SignIn)) window.CurrentWindow?.TargetUIBase?.OnCloseBtnClick();
            card = window.GetUIBase<Page_SignIn>()?.Node.GetAll<Sol_SignCard>().FirstOrDefault(card => card.Award.Id == "Gold");
            return card is not null;
        });
        if (midnight is { } time)
        {
            // Two seconds before midnight, then ten seconds of play: the page stays open while the
            // day changes under it.
            game.Clock.Now = time.AddSeconds(-2);
            game.Run(10);
        }
        card!.Node.FindBelow("Btn_SignItem")!.Get<MyButton>()!.Click();
        Note("card", day, $"{card.Award}");
        // The page is closed without claiming anything, as turning the card has already given the
        // award.
        GameManager.instance.Window.GetUIBase<Page_SignIn>()!.OnCloseBtnClick();
        game.RunUntil(() => GameManager.instance.Window.GetUIBase<Page_SignIn>() is null);
    }

    void SeeFilms()
    {
        TryLuck("video_award", isHeard: chance.Next(2) == 0);
        while (HttpWrapper.HasCoinFilm)
        {
            ActivityInfo_OldInfo films = Films!;
            // The lowest number not yet noted for this day: after films 1 and 2 it is 3. If the
            // game offers more than the limit, First finds none and throws.
            int number = Enumerable.Range(1, films.limit_video_gold).First(number => !taken.Contains(($"film {number}", films.day)));
            Note($"film {number}", films.day, films.award_video_get_gold);
            // The film with this number brings the box in addition to its own coins.
            if (number == films.limit_gift_package) Note("box", films.day, films.gift_package_content);
            Http.RequestAdsAwardGet(Proto_AdsAwardReq.Gold, null);
            game.Run(1);
            Permanent_Tips.instance.Close();
        }
    }

    void TakeFriendsGift()
    {
        Http.HttpRequest(new Proto_ShopBuyReq { identifier = Http.ShopInfos[0].identifier, order = $"{game.Clock.Now}" }, _ => Http.RequestVipInfo());
        game.RunUntil(() => Http.IsVip);
        if (!Http.CanClaimedVipAward) return;
        Note("friend", game.Clock.Now.Date.Ticks, CommonHelper.ConvertAwardStr(Http.GetVipAwards()));
        TryLuck("subscription_info", isHeard: true);
        // An old message must be gone first, because a message on the screen ends the wait below.
        game.RunUntil(() =>
        {
            Permanent_Tips.instance.Close();
            return !Permanent_Tips.instance.IsShow();
        });
        int helpers = UserDataManager.instance.GetItemCount("Prop_1");
        Http.RequestCliameVipAward();
        // Either the helper arrives or a message tells of the failure. In that case the gift comes
        // later through TakeLetters, which is why it is noted already.
        game.RunUntil(() => UserDataManager.instance.GetItemCount("Prop_1") > helpers || Permanent_Tips.instance.IsShow());
        Permanent_Tips.instance.Close();
    }

    /// <summary>What an answer has not brought.</summary>
    void TakeLetters()
    {
        // Goes through a copy, since taking an award may change the list.
        foreach (AwardSyncRespData award in Http.NotGetSyncAwards.ToArray()) Http.TakeWaitingAward(award);
    }

    void Note(string gift, long day, string award)
    {
        Assert.True(taken.Add((gift, day)), $"There is a second {gift} of day {day}");
        // Only gold is reckoned. Other items in the award count for the check of doubles alone.
        coins += (int)CommonHelper.ConvertAwards(award).Where(each => each.Id == "Gold").Sum(each => each.Count);
    }

    /// <summary>The server's clock is right, as is the player's.</summary>
    sealed class PlayersTime(Func<TestClock> clock) : TimeProvider
    {
        public override DateTimeOffset GetUtcNow() => clock().Now;
    }
}
