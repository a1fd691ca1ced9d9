using System.Text.RegularExpressions;
using static Hedgerow.ERecordSundryType;

namespace Hedgerow.Tests;

/// <summary>A month of a player with two machines, whose game is killed at random moments, so that server replies get lost too.
/// HEDGEROW_MONTH sets the random seed, which is 1 by default.</summary>
public sealed partial class MonthTests : OfferTest
{
    const string Name = "Clover", Password = "twelve snails", Coins = "Gold", Level = "Level";
    const int Days = 30, LevelsEachDay = 3, KillsEachDay = 2, MaxSteps = 3000;

    /// <summary>The player changes machines every few days, and sometimes plays past midnight.</summary>
    const int DaysOnOneMachine = 3, Midnight = 5, FirstDayWithAll = 7;

    /// <summary>What the player should own according to the game's reports.</summary>
    readonly Dictionary<string, int> expected = [];

    /// <summary>How often each kind of award was given.</summary>
    readonly Dictionary<ERecordSundryType, int> given = [];

    readonly Random chance = new(int.TryParse(Environment.GetEnvironmentVariable("HEDGEROW_MONTH"), out int month) ? month : 1);
    TestGame? otherMachine;

    [Fact]
    public void A_player_whose_game_is_killed_at_random_moments_owns_everything_that_was_shown()
    {
        // The player confirmed the welcome page long ago.
        Preferences.Save();
        for (day = 1; day <= Days; day++)
        {
            for (int kills = KillsEachDay; !Live(kills > 0 ? chance.Next(1, MaxSteps) : int.MaxValue); kills--) game = new TestGame(game);
            game.Quit();
            if (day >= FirstDayWithAll && day % Midnight > 1)
            {
                // Gifts that were lost with the game arrive by letter: those for three films, and the one for friends of the garden.
                Assert.Equal($"day {day}: 1 card, 3 turns, 4 gifts, 1 box, 1 purchase",
                    $"day {day}: {Given(按钮点击_签到_领取奖励按钮)} card, {Given(来源_转盘奖励)} turns, "
                    + $"{Given(来源_免费礼物) + Given(来源_VIP_VIP奖励获取) + Given(来源_邮件下发)} gifts, {Given(来源_免费礼物_超值大礼)} box, {Given(来源_内购)} purchase");
            }
            given.Clear();
            game.Clock.Now = new(game.Clock.Now.UtcDateTime.Date.AddHours(day % Midnight == 0 ? 9 : 33), TimeSpan.Zero);
            if (day % DaysOnOneMachine == 0) ChangeMachine();
            else game = new TestGame(game);
        }
        // No page that opens by itself was skipped because the game was killed.
        Assert.All(["Page_SignIn", "Page_Wheel", "Page_FreeGift"], page => Assert.Contains(story, line => line.EndsWith($"opens {page}")));
    }

    int Given(ERecordSundryType type) => given.GetValueOrDefault(type);

    /// <summary>Plays until the end of the day. Returns false if the game was killed before that.</summary>
    bool Live(int steps)
    {
        game.Stepped = () =>
        {
            if (--steps == 0) throw new KilledException();
        };
        try
        {
            Begin();
            Compare();
            while (Player.MaxPassLevelId < day * LevelsEachDay) Win();
            if (day % Midnight == 0 && game.Clock.Now.Hour < 23)
                game.Clock.Now = new(game.Clock.Now.UtcDateTime.Date.AddDays(1).AddSeconds(-20), TimeSpan.Zero);
            if (day >= FirstDayWithAll - 1 && Given(来源_内购) == 0) Buy();
            TakeOffers();
            if (day % Midnight == 0) TakeOffers();
            TakeWhatWaits();
            expected[Level] = Player.MaxPassLevelId;
            game.Stepped = null;
            return true;
        }
        catch (KilledException)
        {
            game.Stepped = null;
            string? last = UserDataManager.instance.Exists() ? Archive() : null;
            if (last is not null) expected[Level] = Math.Max(expected[Level], Player.MaxPassLevelId);
            game.Kill();
            // Every change of the record was saved in the same step.
            if (last is not null) Assert.Equal(last, SeenRunning().Replace(File.ReadAllText(PathTool.UserDataPath), ""));
            return false;
        }
    }

    /// <summary>Buys some coins. A purchase confirmed before the game was killed is completed automatically.</summary>
    void Buy()
    {
        game.RunUntil(() =>
        {
            if (Page == nameof(Page_PracticePurchase)) game.Press(game.Part("Btn_Buy"), 1);
            else if (GoHome() && Player.OpenPurchases.Count == 0)
                HttpWrapper.instance.StartPay(来源_内购, HttpWrapper.instance.ShopInfos[0], Page_PurchaseScucess.Show);
            return Given(来源_内购) > 0;
        });
        game.RunUntil(() => HttpWrapper.instance.IsVip);
    }

    /// <summary>Collects awards whose replies were lost with the game, which are waiting in the mailbox.</summary>
    void TakeWhatWaits()
    {
        game.RunUntil(() => !GameManager.instance.Http.ExistRequest(new Proto_AwardSyncReq().ProtoId));
        foreach (AwardSyncRespData award in HttpWrapper.instance.NotGetSyncAwards.ToArray()) HttpWrapper.instance.TakeWaitingAward(award);
    }

    new void Begin()
    {
        if (!GameManager.instance.Exists()) GameManager.Boot(game.World);
        game.RunUntil(() => UserDataManager.instance.Exists());
        if (expected.Count == 0)
        {
            (expected[Coins], expected[Level]) = (Player.Gold, 0);
            foreach (Prop item in Player.PropData.Props.Values) expected[item.Id] = item.Count;
        }
        SDKManager.instance.SDKList.Add(new Node("Notebook").Add(new Notebook(this)));
        base.Begin();
    }

    void Compare()
    {
        Assert.Equal((day, expected[Level], expected[Coins]), (day, Player.MaxPassLevelId.Value, Player.Gold.Value));
        foreach (Prop item in Player.PropData.Props.Values.Where(static item => !UserDataManager.instance.IsInfiniteProp(item.Id)))
            Assert.Equal((day, item.Id, expected.GetValueOrDefault(item.Id)), (day, item.Id, item.Count.Value));
    }

    /// <summary>Continues on the other machine, which has its own garden when it is new.</summary>
    void ChangeMachine()
    {
        if (otherMachine is null)
        {
            game = new TestGame(game);
            base.Begin();
            game.SignIn(Name, Password, isNew: true);
            game.RunUntil(() => HttpWrapper.instance.IsLogin);
            game.Quit();
            otherMachine = game;
            game = new TestGame(clock: game.Clock);
            game.GoHome(passed: 3);
            game.RunUntil(() => HttpWrapper.instance.IsLogin);
            game.SignIn(Name, Password);
            game.PickGarden("Server");
            game.RunUntil(() => HttpWrapper.instance.IsLogin);
            game.Quit();
            game = new TestGame(game);
            return;
        }
        (game, otherMachine) = (new TestGame(otherMachine), game);
    }

    /// <summary>Plays the next level and wins it.</summary>
    void Win()
    {
        int level = Player.MaxUnlockLevelId;
        game.RunUntil(() =>
        {
            if (BattleManager.instance is { BattleStatus: EBattleStatus.BattleStatus_Running } battle && battle.CurrentLevelId == level) return true;
            GoOn();
            if (!Window.IsInteractEnable() || GameManager.instance.Scene.IsLoadingScene) return false;
            GuidedPlayer.Follow(game);
            if (Page is "Page_City" or "Page_LevelDetail") game.Press(game.Part(Page == "Page_City" ? "Btn_Level" : "Btn_StartGame"), 1);
            return false;
        }, 120);
        LevelGame.End();
        game.RunUntil(() => Page == "Page_BattleSuccess");
        game.Run(3);
        LevelGame.Click("Btn_Continue");
        game.RunUntil(() => Page != "Page_BattleSuccess" && !GameManager.instance.Scene.IsLoadingScene);
    }

    /// <summary>Returns the record, without the times at which timed items were last seen running.</summary>
    static string Archive()
    {
        string text = "";
        UserDataManager.instance.GetArchiveRealTime(archive => text = archive);
        return SeenRunning().Replace(text, "");
    }

    [GeneratedRegex("\"Infinite(Prop|Energy)Start(Time)?\":\\d+,?")]
    private static partial Regex SeenRunning();

    sealed class KilledException : Exception;

    /// <summary>Records what the game reports about coins and helpers.</summary>
    sealed class Notebook(MonthTests player) : SDKBase
    {
        public override void RecordGainGold(ERecordSundryType sourceType, int count, int remain) => Note(Coins, count);

        public override void RecordConsumeGold(ERecordSundryType type, int count, int remain, string itemId, int itemCount) => Note(Coins, -count);

        public override void RecordGainProp(ERecordSundryType type, string propId, int count, int remain) => Note(propId, count);

        public override void RecordConsumeProp(ERecordSundryType type, string propId, int remain, int count) => Note(propId, -count);

        public override void RecordPropChanged(ERecordSundryType type) => player.given[type] = player.given.GetValueOrDefault(type) + 1;

        void Note(string item, int count) => player.expected[item] = player.expected.GetValueOrDefault(item) + count;
    }
}
