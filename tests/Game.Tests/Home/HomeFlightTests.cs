/*
 * Checks the awards that fly to the counters of the home page: how an amount is split into coins,
 * when the counters change, and what happens if the player goes on, leaves or loses power
 * meanwhile. Fly books the awards in the user data first and then starts the flight, so the stored
 * balance is ahead of the visible counter while coins are in the air. A flight adds its name to
 * the list of calls when it ends, which shows whether its callback ran, how often and in which
 * order. AssertRest then confirms that the page has settled.
 */
using System.Numerics;

namespace Hedgerow.Tests;

public sealed class HomeFlightTests : IDisposable
{
    readonly TestGame game = new();
    readonly List<string> calls = [];

    static Page_City Home => GameManager.instance.Window.GetUIBase<Page_City>()!;

    public void Dispose() => game.Dispose();

    /// <summary>
    /// The shares differ by at most one and the larger ones come first: 23 gives three coins of 3
    /// and seven of 2, 9 + 14 = 23. An amount of 7 becomes seven coins of 1, but 4 travels as a
    /// single coin.
    /// </summary>
    [Theory]
    [InlineData(4, "4")]
    [InlineData(7, "1 1 1 1 1 1 1")]
    [InlineData(23, "3 3 3 2 2 2 2 2 2 2")]
    public void At_most_ten_coins_fly(int gold, string expected) => Assert.Equal(expected, string.Join(' ', Page_City.CoinsFor(gold)));

    /// <summary>Each flight ends separately, and the counter shows what has landed from both.</summary>
    [Fact]
    public void Flights_may_overlap()
    {
        game.GoHome(passed: 30);
        Fly("Gold=100", "first");
        // The user data already holds 2550 here; the counter waits for coins to land.
        Assert.Equal("2450", Gold);
        game.Run(0.5);
        Fly("Gold=50+Prop_5=1", "second");
        Assert.False(GameManager.instance.Window.IsInteractEnable());
        game.Run(1);
        // The bounds exclude 2450, where nothing has landed, and 2600, where both flights are
        // complete.
        Assert.InRange(int.Parse(Gold), 2451, 2599);
        game.Run(4);
        Assert.Equal(["first", "second"], calls);
        Assert.Equal("2600", Gold);
        AssertRest();
    }

    /// <summary>The level's page opens and accepts input at once, while coins land below it.</summary>
    [Fact]
    public void Pressing_for_the_next_level_does_not_wait_for_a_flight()
    {
        game.GoHome(passed: 30);
        Fly("Gold=100+InfiniteEnergy=1+Prop_5=1", "flight");
        game.Run(0.5);
        game.Press(Home.Node.FindBelow("Btn_Level")!, 0.3);
        Assert.Equal((nameof(Page_LevelDetail), true), (GameManager.instance.Window.CurrentWindow!.WindowName, GameManager.instance.Window.IsInteractEnable()));
        GameManager.instance.Window.CurrentWindow.TargetUIBase!.ReturnBack();
        game.Run(4);
        Assert.Equal(["flight"], calls);
        Assert.Equal("2550", Gold);
        AssertRest();
    }

    /// <summary>
    /// The cases cover many awards together, a single one, a name that is not parsed as an award,
    /// and an empty list. The callback has to run once even when there is nothing to fly.
    /// </summary>
    [Theory]
    [InlineData("Gold=100+InfiniteEnergy=1+Prop_5=1+Prop_1=1+Prop_3=1+Prop_7=1")]
    [InlineData("Prop_5=1")]
    [InlineData("Nothing=1")]
    [InlineData("")]
    public void Purchases_spread_out_and_fly_to_their_counters(string awards)
    {
        game.GoHome(passed: 30);
        Fly(awards, "bought", DispatcherName.SHOP_FLY_PROPS);
        game.Run(8);
        Assert.Equal(["bought"], calls);
        AssertRest();
    }

    [Fact]
    public void Awards_from_other_pages_fly_to_their_counters()
    {
        game.GoHome(passed: 30);
        // The heart shows no number then.
        UserDataManager.instance.SetInfiniteEnergyLeftTime(60);
        Node canvas = GameManager.instance.RootCanvas!.Node;
        // Taking the values from the enum means that a type added later is tested without a change
        // here.
        List<CityFlySingleData> things = [.. Enum.GetValues<ECityFlyType>().Select(type => new CityFlySingleData(new Node($"{type}", canvas), type))];
        MessageDispatcher.SendMessage(null, DispatcherName.FLY_GAMEOBJECT_INHOMEPAGE, new CityFlyDatas(things, () => calls.Add("things")));
        game.RunUntil(() => things.TrueForAll(static thing => thing.FlyGo.IsGone));
        // Checked as soon as the last thing has gone, because the flashes belong to the landing
        // and may be over after the next 3 seconds.
        Assert.All(Home.Node.GetAll<Particles>(), static flash => Assert.True(flash.Node.IsActiveInTree));
        game.Run(3);
        Assert.Equal(["things"], calls);
        AssertRest();
    }

    [Fact]
    public void A_life_flies_into_the_heart()
    {
        game.GoHome(passed: 30);
        Home.FlyEnergy(1, Vector2.Zero, () => calls.Add("life"));
        game.Run(1);
        Assert.Equal(["life"], calls);
        Assert.Empty(game.World.Root.GetAll<Sol_City_FlyItem>());
        AssertRest();
    }

    /// <summary>The page that gives unlimited lives closes while coins from another page are still flying.</summary>
    [Fact]
    public void Unlimited_lives_that_do_not_fly_count_down_after_another_flight()
    {
        game.GoHome(passed: 30);
        // Booked without a message and without a widget, so nothing tells the heart about the
        // unlimited lives until the flight of the coins ends.
        UserDataManager.instance.ChangePropCount(CommonHelper.ConvertAwards("InfiniteEnergy=1"), ERecordSundryType.None, isBroadcastMessage: false);
        GameManager.instance.Window.ShowWindow("Page_Privacy");
        Fly("Gold=100", "flight");
        GameManager.instance.Window.ReturnBack();
        game.Run(5);
        Assert.Equal(["flight"], calls);
        // The expected text is worked out from the time left at this moment, since the countdown
        // has been running during the flight.
        Assert.Equal(CountdownText.Of(UserDataManager.instance.GetInfiniteEnergyCountdown()), Home.Node.FindBelow("Txt_EnergeCountdown")!.Get<Label>()!.Text);
        AssertRest();
    }

    /// <summary>Players who leave the home page during a flight lose nothing, and nothing of it remains in the next scene.</summary>
    [Fact]
    public void A_flight_ends_with_the_home_page()
    {
        game.GoHome(passed: 30);
        Fly("Gold=100", "never");
        game.Run(0.4);
        SceneLoader.instance.ChangeScene2Battle([new EnterBattleData { LevelId = 31 }], loadingTime: 0.1f);
        // Waiting for the running battle makes sure that the home scene has been replaced before
        // its remains are looked for.
        game.RunUntil(() => BattleManager.instance is { BattleStatus: EBattleStatus.BattleStatus_Running });
        Assert.Empty(calls);
        Assert.Empty(game.World.Root.GetAll<AwardObjBase>());
        // The coins count although none finished its flight, because they were booked before it
        // began.
        Assert.Equal(2550, (int)UserDataManager.instance.UserData.Gold);
        Assert.Empty(game.Errors);
    }

    /// <summary>The game ends without any shutdown code, as in a power failure.</summary>
    [Fact]
    public void Flying_awards_are_already_saved_when_the_game_ends()
    {
        game.GoHome(passed: 30);
        Fly("Gold=100+Prop_5=2", "never");
        game.Run(0.4);
        // Only pending writes are completed here. The first game is not quit, so the next one has
        // to manage with what was stored during the flight.
        FileHelper.FlushWrites();
        using var next = new TestGame(game);
        next.GoHome();
        Assert.Equal((2550, 2), ((int)UserDataManager.instance.UserData.Gold, UserDataManager.instance.GetItemCount("Prop_5")));
        Assert.Equal("2550", Gold);
    }

    static string Gold => Home.Node.FindBelow("Txt_Gold")!.Get<Label>()!.Text;

    /// <summary>
    /// Books the awards, builds one widget for each under the root canvas and sends them off
    /// together. The message chooses the kind of flight, and the name is what the callback adds to
    /// the calls.
    /// </summary>
    void Fly(string text, string name, string message = DispatcherName.FLY_PROPS_INHOMEPAGE)
    {
        // The unknown name skips the parser, so that it reaches the flight as a real entry in the
        // list.
        List<Award> awards = text == "Nothing=1" ? [new Award("Nothing", 1)] : CommonHelper.ConvertAwards(text);
        // Booking is silent, which leaves it to the flight to update the counters.
        if (awards.Count > 0) UserDataManager.instance.ChangePropCount(awards, ERecordSundryType.None, isBroadcastMessage: false);
        var data = new GeneralAwardData { Awards = awards, HandleOnAllAniComplete = () => calls.Add(name) };
        foreach (Award award in awards)
        {
            Sol_Award_ShopBuy widget = Sol_Award_ShopBuy.Initialization(GameManager.instance.RootCanvas!.Node)!;
            widget.LoadData(award);
            widget.Node.Scale = Vector2.Zero;
            data.AwardObjList.Add(widget);
        }
        // Errors from the preparation, such as booking an unknown award, are dropped so that
        // AssertRest judges the flight alone.
        game.Errors.Clear();
        data.FlyHome(message);
    }

    /// <summary>
    /// A finished flight leaves input enabled, no animation marked as playing, no award widget
    /// anywhere in the tree and no logged error.
    /// </summary>
    void AssertRest()
    {
        Assert.True(GameManager.instance.Window.IsInteractEnable());
        Assert.False(Home.IsPlayingFlyAnimation);
        Assert.Empty(game.World.Root.GetAll<AwardObjBase>());
        Assert.Empty(game.Errors);
    }
}
