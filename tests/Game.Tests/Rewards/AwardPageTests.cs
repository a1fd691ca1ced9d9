/*
 * Plays award pages from opening to landing on a running game. Begin goes to the city page,
 * credits the awards and counts the nodes; the test then opens a page whose callbacks write their
 * names into calls, Tap moves it on, and End lets the animations run out and compares the names,
 * the page, the gold label and the node count. Begin has to come before the page opens, because
 * its count is what End measures leftovers against. Tests about hidden pages, unlock levels, scene
 * changes and levels check their own outcome instead of calling End.
 */
using System.Collections;
using System.Numerics;

namespace Hedgerow.Tests;

/// <summary>All ways in which awards are shown and fly to their counters:
/// every callback runs once, input is enabled again, and nothing is left on the screen.</summary>
public sealed class AwardPageTests : IDisposable
{
    /// <summary>
    /// Ten is Three with seven more awards, among them one that lasts for a time instead of being
    /// counted.
    /// </summary>
    const string Three = "Gold=23+InfiniteEnergy=1+Prop_5=2", Ten = Three + "+Prop_1=1+Prop_3=1+Prop_fly=1+Prop_7=1+Prop_15=1+Prop_14=1+InfiniteProp_5=0.5";

    readonly TestGame game = new();
    readonly List<string> calls = [];

    static WindowHandler Window => GameManager.instance.Window;

    public void Dispose() => game.Dispose();

    /// <summary>
    /// The last two cases tap after about a third of a second instead of a full one, so the tap
    /// comes early in the page's animations. Unknown and empty awards must still run every
    /// callback, or whoever waits for one would hang.
    /// </summary>
    [Theory]
    [InlineData("Gold=4")]
    [InlineData("Prop_5=1")]
    [InlineData(Three)]
    [InlineData(Ten)]
    [InlineData("Nothing=1")]
    [InlineData("")]
    [InlineData("Prop_5=1", EGeneralAwardShowType.FlyIn)]
    [InlineData(Three, EGeneralAwardShowType.FlyIn)]
    [InlineData(Three, EGeneralAwardShowType.InPlace, false)]
    [InlineData("", EGeneralAwardShowType.InPlace, false)]
    [InlineData("Prop_5=1", EGeneralAwardShowType.FlyIn, true, 0.35)]
    [InlineData(Three, EGeneralAwardShowType.InPlace, true, 0.31)]
    public void Awards_fly_from_their_page_to_their_counters(string awards,
        EGeneralAwardShowType type = EGeneralAwardShowType.InPlace, bool fliesHome = true, double tap = 1)
    {
        int nodes = Begin(awards);
        Window.ShowWindow("Page_AwardGeneral", [new GeneralAwardData
        {
            Awards = Parse(awards),
            ShowType = type,
            IsFlyInPageCity = fliesHome,
            FlyInStartPos = new Vector2(2, 3),
            HandleOnAwardFlyInComplete = () => calls.Add("in"),
            HandleOnAwardStarFly = () => calls.Add("start"),
            HandleOnCityAwardFlyComplete = () => calls.Add("landed"),
            HandleOnAllAniComplete = () => calls.Add("end"),
            HandleOnCloseAction = () => calls.Add("closed"),
        }]);
        // Without the flight home, "start", "landed" and "end" must not be called at all, so only
        // "in" and "closed" are expected.
        Tap(tap);
        End(nodes, fliesHome ? "in start landed end closed" : "in closed");
    }

    [Theory]
    [InlineData("Gold=4")]
    [InlineData(Three)]
    [InlineData(Ten)]
    [InlineData("Nothing=1")]
    [InlineData("")]
    public void A_box_opens_and_its_awards_fly_to_their_counters(string awards)
    {
        int nodes = Begin(awards);
        Window.ShowWindow("Page_AwardBoxOpenNew", [new FreeGiftBoxOpenData
        {
            Awards = Parse(awards),
            BoxFlyStartPos = new Vector2(2, 3),
            HandleOnAwardStartFly = () => calls.Add("start"),
            HandleOnAwardFlyComplete = () => calls.Add("landed"),
            HandleOnAllAniComplete = () => calls.Add("end"),
        }]);
        // The second tap does nothing if the first has already led back to the city page.
        Tap(2);
        Tap(2.5);
        End(nodes, "start landed end");
    }

    [Theory]
    [InlineData("Gold=4")]
    [InlineData(Three)]
    [InlineData(Ten)]
    [InlineData("Nothing=1")]
    public void Awards_wait_to_be_claimed(string awards)
    {
        // Nothing is credited beforehand here, unlike in the tests above.
        int nodes = Begin("");
        UIController.instance.ShowAwardWindow(Parse(awards), () => calls.Add("closed"));
        Tap(1);
        End(nodes, "closed");
    }

    [Fact]
    public void Items_show_the_level_that_unlocks_them()
    {
        game.GoHome(passed: 10);
        Page_AwardGeneral.Show(Parse("InfiniteProp_fly=0.25+Gold=5+Prop_5=1+Prop_14=1"));
        game.Run(1);
        // Two of the four awards carry a visible level; labels that exist but are inactive don't
        // count. Sorting makes the result independent of the order of the nodes.
        Assert.Equal(["Lv. 17", "Lv. 20"], GameManager.instance.RootCanvas!.Node.GetAll<Label>()
            .Where(static label => label.Node is { Name: "Txt_UnlockLevel", IsActiveInTree: true }).Select(static label => label.Text).Order());
    }

    /// <summary>The text of those pages would show through the awards.</summary>
    [Fact]
    public void Pages_below_awards_are_hidden_until_the_last_award()
    {
        Begin("");
        Window.ShowWindow("Page_Settings");
        Node settings = Window.CurrentWindow!.WindowObj!;
        Window.ShowWindow("Page_Announcement", [new AnnounceInfo { id = "news", title = "", content = "" }]);
        Node news = Window.CurrentWindow!.WindowObj!;
        game.Run(1);
        // The second award opens from the callback of the first, so there is a moment between the
        // two in which the pages below could flash up.
        Page_AwardGeneral.Show(Parse("Gold=4"), onClosed: static () => Page_AwardGeneral.Show(Parse("Gold=5")));
        // After the first tap the second award is open and both pages must still have alpha 0;
        // after the second tap both are back at 1.
        foreach (var expected in ((float, float)[])[(0, 0), (1, 1)])
        {
            Tap(1);
            game.Run(0.5);
            Assert.Equal(expected, (settings.Alpha, news.Alpha));
        }
    }

    [Fact]
    public void An_accepted_invitation_does_not_reappear()
    {
        Begin("");
        new GeneralAwardData(Parse("Gold=4")).Show();
        Node invitation = Window.CurrentWindow!.WindowObj!.Find("SafePanel/Tran_Continue")!;
        while (!invitation.IsActive) game.Run(0);
        // Going back at the first moment the invitation is active catches it just as it appears. A
        // quarter of a second later its scale must still be zero, so nothing may have gone on
        // enlarging it.
        Window.GetCurrentUIManager()!.HandleSystemBack();
        game.Run(0.25);
        Assert.Equal(Vector2.Zero, invitation.Scale);
    }

    /// <summary>Two replies of the server may arrive at the same time.</summary>
    [Fact]
    public void Awards_that_arrive_together_are_shown_one_after_the_other()
    {
        int nodes = Begin(Three);
        foreach (string name in (string[])["first", "second"])
            new GeneralAwardData(Parse(Three)) { HandleOnAllAniComplete = () => calls.Add(name) }.Show();
        Tap(1);
        game.Run(5);
        // This is where the order is checked, since End ignores it. Five seconds without a tap
        // also show that the second page waits for a tap of its own.
        Assert.Equal(["first"], calls);
        Tap(1);
        End(nodes, "first second");
    }

    /// <summary>Awards of coins alone don't block input.</summary>
    [Fact]
    public void Coins_arrive_even_if_the_player_opens_another_page_over_them()
    {
        int nodes = Begin("Gold=500");
        new GeneralAwardData(Parse("Gold=500")) { IsBlockInteract = false, HandleOnAllAniComplete = () => calls.Add("end") }.Show();
        Tap(1);
        game.Run(0.5);
        // Makes sure that the coins are still in the air when the other page opens; otherwise the
        // test would prove nothing.
        Assert.True(Window.GetUIBase<Page_City>()!.IsPlayingFlyAnimation);
        game.Press("Btn_Chapter");
        game.Run(1);
        Assert.Equal(nameof(Page_Chapter), Window.CurrentWindow!.WindowName);
        // End expects the city page on top, so the chapter page has to be left first.
        Window.ReturnBack();
        End(nodes, "end");
    }

    /// <summary>The player must see an award that arrives while a level is loading, even if that level can't be opened.</summary>
    [Fact]
    public void An_award_waits_for_the_page_of_the_next_scene()
    {
        Begin("");
        SceneHandler scene = GameManager.instance.Scene;
        // The battle scene fails while opening its window, so the loader must take the fallback to
        // the city. The award is requested while this is still going on.
        scene.Run(scene.LoadSceneAsync(new SceneChange(ESceneType.BattleScene)
        {
            Window = Open(null),
            Fallback = new SceneChange(ESceneType.CityScene) { Window = Open(nameof(Page_City)) },
        }));
        Page_AwardGeneral.Show(Parse("Gold=4"));
        game.WaitForHome();
        game.Run(1);
        Assert.Equal(nameof(Page_AwardGeneral), Window.CurrentWindow!.WindowName);

        static IEnumerator Open(string? page)
        {
            // The iterator gives way once before it throws, so the failure happens inside the
            // running load and not when Open is called.
            yield return null;
            Window.ShowWindow(page ?? throw new InvalidOperationException("There is no page"));
        }
    }

    /// <summary>A level has no counters that awards could fly to.</summary>
    [Fact]
    public void Awards_in_a_level_disappear_without_a_flight()
    {
        game.GoHome(passed: 30);
        SceneLoader.instance.ChangeScene2Battle([new EnterBattleData { LevelId = 31 }], loadingTime: 0.1f);
        game.RunUntil(() => BattleManager.instance is { BattleStatus: EBattleStatus.BattleStatus_Running });
        new GeneralAwardData(Parse(Three)) { HandleOnAllAniComplete = () => calls.Add("end") }.Show();
        Tap(1);
        game.Run(1);
        Assert.Equal(["end"], calls);
        // Searches the whole world and not only the canvas, so an award object left anywhere is
        // found.
        Assert.Empty(game.World.Root.GetAll<AwardObjBase>());
    }

    [Theory]
    [InlineData("Page_AwardGeneral")]
    [InlineData("Page_AwardBoxOpenNew")]
    public void A_page_without_awards_closes_by_itself(string page)
    {
        // The page gets no data and nobody taps; it must be gone within the time that End waits.
        int nodes = Begin("");
        Window.ShowWindow(page);
        End(nodes, "");
    }

    /// <summary>
    /// Prepares the city page with level 30 passed and returns the number of nodes before a page
    /// opens. Awards are credited here without a message, because the tests expect the pages only
    /// to show them. The unknown award is left out of the credit.
    /// </summary>
    int Begin(string awards)
    {
        game.GoHome(passed: 30);
        game.Run(1);
        if (Parse(awards).Count > 0 && awards != "Nothing=1")
            UserDataManager.instance.ChangePropCount(awards, ERecordSundryType.None, isBroadcastMessage: false);
        return CountNodes();
    }

    /// <summary>Parses awards. "Nothing=1" is an unknown one, which a page may receive too.</summary>
    static List<Award> Parse(string awards) => awards == "Nothing=1" ? [new Award("Nothing", 1)] : CommonHelper.ConvertAwards(awards);

    /// <summary>Taps anywhere on the page, if it is still open.</summary>
    void Tap(double after)
    {
        // Time passes before the tap, not after it. On the city page the tap is dropped, since it
        // could press something there.
        game.Run(after);
        if (Window.CurrentWindow!.WindowName == nameof(Page_City)) return;
        game.Machine.MovePointer(game.World.Renderer.ToPixel(new Vector2(0, -9)));
        game.Click();
    }

    void End(int nodes, string expected)
    {
        game.Run(8);
        // Sorting by position in the expected text ignores the order of the calls but not their
        // number: a callback that ran twice or not at all changes the text, and an unexpected name
        // has position -1 and comes first.
        Assert.Equal(expected, string.Join(' ', calls.OrderBy(expected.IndexOf)));
        Assert.True(Window.IsInteractEnable());
        Assert.Equal(nameof(Page_City), Window.CurrentWindow!.WindowName);
        Assert.False(Window.GetUIBase<Page_City>()!.IsPlayingFlyAnimation);
        // The label must have caught up with the gold that Begin credited.
        Assert.Equal($"{UserDataManager.instance.UserData.Gold}", game.Part("Txt_Gold").Get<Label>()!.Text);
        Assert.Equal(nodes, CountNodes());
    }

    /// <summary>Counts all nodes on the screen. Pools are left out, because they fill up in the background.</summary>
    static int CountNodes() => GameManager.instance.RootCanvas!.Node.Children.Sum(node => node.Name == "PrefabPoolRoot" ? 0 : Count(node));

    /// <summary>
    /// Counts the node itself too, so a leaf is 1. Pools are skipped only directly below the
    /// canvas.
    /// </summary>
    static int Count(Node node) => 1 + node.Children.Sum(Count);
}
