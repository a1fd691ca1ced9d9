/*
 * Checks how WindowHandler stacks, hides, focuses and closes pages, and how it treats the shade,
 * waiting requests, automatic pages and blocked input. The constructor starts the game with the
 * test pages, which record each notification in the static list TestPage.Calls as "page.event"; a
 * test can act inside a notification through TestPage.Reaction. Tests open pages by name, let the
 * game run where animations or queues need time, and compare the calls and the text that Describe
 * makes of a page. Since the list keeps growing, tests clear it before the step that they want to
 * examine.
 */
namespace Hedgerow.Tests;

public sealed class WindowTests : IDisposable
{
    readonly TestGame game = new();

    /// <summary>
    /// The field above is initialized before this body runs, so the game exists when the test pages
    /// are started in it.
    /// </summary>
    public WindowTests() => TestPage.Start(game);

    static WindowHandler Window => GameManager.instance.Window;

    public void Dispose() => game.Dispose();

    /// <summary>Steps: the name of a page opens it, "-" and a number closes as many pages, "&lt;" and a name goes back to that page.</summary>
    /// <param name="hooks">The events that the pages received during the last step.</param>
    /// <param name="stack">All open pages with their orders: "-" is hidden, "*" has the focus.</param>
    /// <param name="shade">The order of the shade, or 0 if there is none.</param>
    [Theory]
    [InlineData("Home", "Home.in Home.load Home.init7", "Home950*", 0)]
    [InlineData("Home A", "Home.covered Home.lose A.in A.load A.init7", "Home950 A2050*", 0)]
    [InlineData("Home A B", "A.hide+focus A.lose A.covered A.lose B.in B.load B.init7", "Home950 A2050- B2100*", 0)]
    [InlineData("Home A B -1", "A.reshow+focus A.focus A.reshow B.release", "Home950 A2050*", 0)]
    [InlineData("Home A B -1 B", "A.hide+focus A.lose A.covered A.lose B.in B.load B.init7", "Home950 A2050- B2100*", 0)]
    [InlineData("Home A -1", "Home.uncovered Home.focus A.release", "Home950*", 0)]
    [InlineData("Home A Beside", "A.covered A.lose Beside.in Beside.load Beside.init7", "Home950 A2050 Beside2100*", 0)]
    [InlineData("Home A Beside Full", "A.hide Beside.hide+focus Beside.lose Beside.covered Beside.lose Full.in Full.load Full.init7",
        "Home950 A2050- Beside2100- Full1050*", 0)]
    [InlineData("Home A Beside Full -1", "A.reshow-focus A.reshow Beside.reshow+focus Beside.focus Beside.reshow Full.release", "Home950 A2050 Beside2100*", 0)]
    [InlineData("Home A B <Home", "Home.uncovered Home.focus B.release A.release", "Home950*", 0)]
    [InlineData("Home A B Alone", "B.release A.release Home.release Alone.in Alone.load Alone.init7", "Alone2050*", 0)]
    [InlineData("Home A B Home", "Home.uncovered Home.focus B.release A.release", "Home950*", 0)]
    [InlineData("Home -1", "", "Home950*", 0)]
    [InlineData("Home A B -5", "Home.uncovered Home.focus B.release A.release", "Home950*", 0)]
    [InlineData("Home Nested",
        "Home.covered Home.lose Nested.in Nested.load Nested.init7 Nested.hide+focus Nested.lose Nested.covered Nested.lose A.in A.load A.init",
        "Home950 Nested2050- A2100*", 0)]
    [InlineData("Home Shade", "Home.covered Home.lose Shade.in Shade.load Shade.init7", "Home950 Shade2050*", 2025)]
    [InlineData("Home Shade Popup", "Shade.hide+focus Shade.lose Shade.covered Shade.lose Popup.load Popup.init7", "Home950 Shade2050- Popup2100*", 2075)]
    [InlineData("Home Shade Popup -1", "Shade.reshow+focus Shade.focus Shade.reshow Popup.release", "Home950 Shade2050*", 2025)]
    [InlineData("Home Shade A", "Shade.hide+focus Shade.lose Shade.covered Shade.lose A.in A.load A.init7", "Home950 Shade2050- A2100*", 0)]
    [InlineData("Home Shade A -1", "Shade.reshow+focus Shade.focus Shade.reshow A.release", "Home950 Shade2050*", 2025)]
    [InlineData("Home Shade -1", "Home.uncovered Home.focus Shade.release", "Home950*", 0)]
    [InlineData("Home Missing", "", "Home950*", 0)]
    [InlineData("Home WithoutClass", "", "Home950*", 0)]
    public void Pages_open_and_close_in_order(string steps, string hooks, string stack, int shade)
    {
        var open = new List<string>();
        foreach (string step in steps.Split(' '))
        {
            // Clearing before each step leaves only the calls of the last one for the comparison:
            // "Home A -1" ends with Home.uncovered, Home.focus and A.release, without anything
            // from the opening of A.
            TestPage.Calls.Clear();
            // A number larger than the stack is allowed: "-5" closes everything down to the first
            // page, which always remains.
            if (step[0] == '-') Window.ReturnBack(int.Parse(step[1..]));
            else if (step[0] == '<') Window.ReturnBack("Page_Test" + step[1..]);
            else
            {
                // The argument 7 shows up in the hooks as "init7". The page that Nested opens
                // itself gets none, so its entry is just "init".
                Window.ShowWindow("Page_Test" + step, [7]);
                // Pages that fail to open are recorded as well, because Describe returns null for
                // them and OfType drops them later.
                open.Add(step);
            }
        }
        // Nested opens A while it is being initialized, so A never occurs as a step and is added
        // here to appear in the result.
        if (steps.Contains("Nested")) open.Add("A");
        Assert.Equal(hooks, string.Join(' ', TestPage.Calls));
        // The names are listed in the order of their first opening and not by their sorting order,
        // which is why Full1050 comes after Beside2100. Distinct is needed when a step names a
        // page again, as in "Home A B Home".
        Assert.Equal(stack, string.Join(' ', open.Distinct().Select(Describe).OfType<string>()));
        // The shade lies 25 below the page that needs it, such as 2025 for a page at 2050. It
        // vanishes when a page without a shade comes to the front.
        Assert.Equal(shade, Permanent_Shade.instance.IsShow() ? Permanent_Shade.instance.SortingOrder : 0);
        // Whatever happened, even a page that could not be opened, must not leave the input
        // blocked.
        Assert.True(Window.IsInteractEnable());
    }

    /// <summary>
    /// Gives, for example, "A2050-" for a hidden page and "A2050*" for one with the focus, or null
    /// if the page isn't open. It also checks that the canvas really uses the order that the
    /// handler has noted.
    /// </summary>
    static string? Describe(string name)
    {
        if (Window.GetWindow("Page_Test" + name) is not { } window) return null;
        Assert.Equal(window.SortingOrder, window.WindowObj!.Get<Canvas>()!.Order);
        return $"{name}{window.SortingOrder}{(window.WindowObj.IsActiveInTree ? "" : "-")}{(window.TargetUIBase!.IsFocusWindow ? "*" : "")}";
    }

    [Fact]
    public void A_popup_closes_with_its_animation_and_by_a_click_on_the_shade()
    {
        Window.ShowWindow("Page_TestHome");
        Window.ShowWindow("Page_TestPopup", onClosed: () => TestPage.Calls.Add("closed"));
        // Unlike the other pages, the popup reports "in" only after its opening animation, so time
        // must pass first.
        game.Run(1);
        Assert.Contains("Popup.in", TestPage.Calls);
        TestPage.Calls.Clear();

        Node shade = Permanent_Shade.instance.Node.Find("Img_Shade")!;
        shade.Get<MyButton>()!.Click();
        // A second click has no effect while the page is closing.
        game.Run(0.05);
        shade.Get<MyButton>()!.Click();
        // The page still exists during its closing animation, and the second click must neither
        // end that early nor close the page behind.
        Assert.True(Window.ExistWindow("Page_TestPopup"));
        game.Run(1);
        // The full comparison also proves that the page was released and its callback run only
        // once, despite the two clicks.
        Assert.Equal(["Home.uncovered", "Home.focus", "Popup.release", "closed"], TestPage.Calls);
        Assert.False(Permanent_Shade.instance.IsShow());
    }

    [Theory]
    [InlineData("A", "A2050*")]
    [InlineData("Beside", "Beside2050*")]
    [InlineData("Popup", "Popup2050*")]
    public void A_closing_page_is_removed_when_another_opens(string next, string stack)
    {
        Window.ShowWindow("Page_TestHome");
        Window.ShowWindow("Page_TestPopup", onClosed: () => TestPage.Calls.Add("closed"));
        game.Run(1);
        // The close button plays the closing animation, so the popup is still there 0.05 seconds
        // later when the next page is requested.
        Window.GetCurrentUIManager()!.OnCloseBtnClick();
        game.Run(0.05);
        Window.ShowWindow("Page_Test" + next);
        // Opening the next page ends the animation at once: the callback has already run here,
        // exactly once, before any further frame.
        Assert.Single(TestPage.Calls, "closed");
        game.Run(1);
        // The new page gets 2050, the place of the closed popup, and not 2100 above it. This also
        // holds if the same popup is opened again.
        Assert.Equal(stack, Describe(next));
        Window.ReturnBack();
        Assert.Equal("Home950*", Describe("Home"));
        Assert.False(Window.ExistWindow("Page_TestPopup"));
    }

    [Fact]
    public void A_covered_page_closes_only_itself()
    {
        foreach (string name in (string[])["Home", "A", "B", "Beside"]) Window.ShowWindow("Page_Test" + name);
        // Called on the page itself, ReturnBack removes just this page from the middle of the
        // stack. Beside keeps its order of 2150 and the focus, and A, which B had hidden, is
        // visible again.
        Window.GetWindow("Page_TestB")!.TargetUIBase!.ReturnBack();
        Assert.Equal("A2050 Beside2150*", $"{Describe("A")} {Describe("Beside")}");
        Window.ShowWindow("Page_TestB");
        // A is hidden below B at this moment. After B has closed too, Beside must get the focus
        // back although the page under it has gone.
        Window.GetWindow("Page_TestA")!.TargetUIBase!.ReturnBack();
        Window.ReturnBack();
        Assert.Equal("Home950 Beside2150*", $"{Describe("Home")} {Describe("Beside")}");
    }

    [Fact]
    public void The_only_page_can_not_be_closed_and_stays_visible()
    {
        Window.ShowWindow("Page_TestPopup");
        game.Run(1);
        // The system's back button must not start a closing animation that can't be completed,
        // hence the check below that the scale is still 1 a second later.
        GameManager.instance.Initializer.HandleSystemBack();
        game.Run(1);
        Assert.True(Window.ExistWindow("Page_TestPopup"));
        Assert.Equal(1, Window.GetWindow("Page_TestPopup")!.WindowObj!.Pose!.Scale.X);
        Assert.True(Permanent_Shade.instance.IsShow());
    }

    [Fact]
    public void A_missing_page_does_not_affect_the_visible_one()
    {
        Window.ShowWindow("Page_TestPopup");
        Window.ShowWindow("Page_TestWithoutClass");
        // The page in front must not lose the focus for one that then fails to open.
        Assert.True(Window.GetCurrentUIManager()!.IsFocusWindow);
        Assert.True(Window.IsInteractEnable());
    }

    [Fact]
    public void Requests_wait_for_their_scene_and_open_one_page_per_frame()
    {
        // This page asks for a scene that is not entered in the test. Neither it nor
        // Page_TestInLevels opens, but they must not hold up the requests behind them.
        Window.SwitchWindow(new UIWindow { WindowName = "Page_TestA", LoadScene = ESceneType.BattleScene });
        Window.ShowWindow("Page_TestInLevels");
        // An open message makes the following requests wait, so that there is a queue from which
        // Home can be removed.
        Permanent_Tips.instance.Show("common_notice", "common_ok");
        Window.ShowWindow("Page_TestB");
        Window.ShowWindow("Page_TestHome");
        Window.ShowWindow("Page_TestFull");
        Window.RemoveWillOpenWindow("Page_TestHome");
        game.Run(0.1);
        Assert.Empty(TestPage.Calls);

        Permanent_Tips.instance.Close();
        // A single frame opens B only; Full has to wait for the next one.
        game.Run();
        Assert.Equal((true, false), (Window.ExistWindow("Page_TestB"), Window.ExistWindow("Page_TestFull")));
        game.Run();
        Assert.True(Window.ExistWindow("Page_TestFull"));
        game.Run(0.1);
        Assert.DoesNotContain((string[])["Page_TestHome", "Page_TestA", "Page_TestInLevels"], Window.ExistWindow);
    }

    [Theory]
    [InlineData(7, 7, 1)]
    [InlineData(7, 8, 2)]
    public void A_page_requested_twice_behind_a_message_opens_once(int first, int second, int pages)
    {
        // Counts the callbacks and not the pages: equal arguments give one page that runs both
        // callbacks when it closes, while different arguments give two pages with one callback
        // each. The result is 2 in either case.
        int closed = 0;
        Window.ShowWindow("Page_TestHome");
        Permanent_Tips.instance.Show("common_notice", "common_ok");
        foreach (int value in (int[])[first, second]) Window.ShowWindow("Page_TestA", [value], onClosed: () => closed++);
        Permanent_Tips.instance.Close();
        game.Run(0.1);
        // Closes just as many pages as should exist. With one page too many, Home would not have
        // the focus afterwards.
        for (int i = 0; i < pages; i++) Window.ReturnBack();
        Assert.Equal((2, "Home950*"), (closed, Describe("Home")));
    }

    [Fact]
    public void A_waiting_page_requested_twice_opens_once()
    {
        Window.ShowWindow("Page_TestHome");
        Permanent_Tips.instance.Show("common_notice", "common_ok");
        foreach (int number in (int[])[1, 1, 2]) Window.ShowWindow("Page_TestA", [number], onClosed: () => TestPage.Calls.Add($"closed{number}"));
        Permanent_Tips.instance.Close();
        game.Run(0.1);
        TestPage.Calls.Clear();
        while (Window.CurrentWindow!.WindowName != "Page_TestHome") Window.ReturnBack();
        // The two requests with 1 share a page and the one with 2 has its own on top. So "closed2"
        // comes first, followed by both callbacks of the shared page.
        Assert.Equal("closed2 closed1 closed1", string.Join(' ', TestPage.Calls.Where(line => line.StartsWith("closed"))));
    }

    [Fact]
    public void A_page_that_lacks_its_buttons_closes()
    {
        Window.ShowWindow("Page_TestHome");
        Window.ShowWindow("Page_TestBroken", onClosed: () => TestPage.Calls.Add("closed"));
        // The failed page closes within ShowWindow itself, and its callback still runs, so a
        // caller that waits for it isn't stuck. The failure is reported once.
        Assert.Equal("closed", TestPage.Calls[^1]);
        Assert.Equal("Home950*", Describe("Home"));
        Assert.Single(game.Errors);
    }

    [Fact]
    public void A_page_that_fails_whenever_it_is_covered_or_uncovered_affects_no_other_page()
    {
        foreach (string name in (string[])["Home", "Unstable", "Beside", "Full"]) Window.ShowWindow("Page_Test" + name);
        // The orders and hidden pages are the same as for a page that doesn't fail: an error in
        // one page's notification must not interrupt those of the others.
        Assert.Equal("Home950 Unstable2050- Beside2100- Full1050*", $"{Describe("Home")} {Describe("Unstable")} {Describe("Beside")} {Describe("Full")}");
        Assert.True(Window.IsInteractEnable());
        Window.ReturnBack();
        Window.ReturnBack();
        Assert.Equal("Home950 Unstable2050*", $"{Describe("Home")} {Describe("Unstable")}");
        // Only Full and Beside have been closed by the two steps back; Unstable must not have been
        // released along with them.
        Assert.Equal(2, TestPage.Calls.Count(static line => line.EndsWith(".release")));
    }

    [Theory]
    [InlineData("Popup", "init")]
    [InlineData("Popup", "lose")]
    [InlineData("Popup", "hide+focus")]
    [InlineData("Popup", "reshow+focus")]
    [InlineData("Popup", "focus")]
    [InlineData("Shade", "in")]
    [InlineData("Shade", "reshow+focus")]
    public void A_page_may_close_itself_or_open_another_one_whenever_it_is_notified(string name, string when)
    {
        Window.ShowWindow("Page_TestHome");
        // The page reacts in three ways: null closes it, and the names open a page that hides it
        // or one that leaves it visible.
        foreach (string? next in (string?[])[null, "Page_TestFull", "Page_TestBeside"])
        {
            TestPage.Reaction = (page, what) =>
            {
                if (page.Node.Name != "Page_Test" + name || what != when) return;
                // Cleared before it acts, since closing or opening a page causes further
                // notifications that would otherwise start the reaction again.
                TestPage.Reaction = null;
                if (next is null) page.ReturnBack();
                else Window.ShowWindow(next);
            };
            Window.ShowWindow("Page_Test" + name);
            game.Run(1);
            // Covers the page, if it is still open, to cause "hide" and "lose"; closing the pages
            // one by one below causes "reshow" and "focus".
            Window.ShowWindow("Page_TestA");
            game.Run(1);
            while (Window.CurrentWindow!.WindowName != "Page_TestHome")
            {
                UIBase top = Window.GetCurrentUIManager()!;
                // Whichever page is on top after the reaction, it must be fully usable: visible,
                // focused, open to presses and not left halfway through closing.
                Assert.True(top is { IsFocusWindow: true, AcceptsPresses: true, IsClosing: false, Node.IsActiveInTree: true }, $"{top.Node.Name}, {next}");
                Assert.Equal(top.IsShowShade ? top.SortingOrder - 25 : 0, Permanent_Shade.instance.IsShow() ? Permanent_Shade.instance.SortingOrder : 0);
                top.ReturnBack();
                game.Run(1);
            }
            // Shows that the reaction did take place. Without this check, a notification that
            // never came would let the case pass unnoticed.
            Assert.Null(TestPage.Reaction);
            Assert.False(Permanent_Shade.instance.IsShow());
        }
        Assert.Empty(game.Errors);
    }

    [Theory]
    [InlineData("page", "Home950 A2050*")]
    [InlineData("message", "Home950* ")]
    public void A_page_opens_after_what_a_closing_page_opens(string next, string stack)
    {
        Window.ShowWindow("Page_TestHome");
        Window.ShowWindow("Page_TestPopup");
        game.Run(1);
        // The callback runs when the popup has closed. The request for A below ends the animation
        // early, so the callback's page or message comes before that request is handled.
        Window.GetCurrentUIManager()!.ReturnBack(onComplete: () =>
        {
            if (next == "page") Window.ShowWindow("Page_TestA");
            else Permanent_Tips.instance.Show("common_notice", "common_ok");
        });
        Window.ShowWindow("Page_TestA");
        // With a message, A has to wait and Describe gives null for it, which leaves the space at
        // the end of the expected text.
        Assert.Equal(stack, $"{Describe("Home")} {Describe("A")}");
        Assert.Equal(next == "page", Window.GetWindow("Page_TestA") is not null);
        Permanent_Tips.instance.Close();
        game.Run(0.1);
        // One step is enough in both cases. If the callback has already opened A, the later
        // request for it must not add a second one.
        Window.ReturnBack();
        Assert.Equal("Home950*", Describe("Home"));
    }

    [Fact]
    public void Automatic_pages_open_one_after_another_and_skip_those_that_are_refused()
    {
        // The unlock level of 1000 keeps this page locked, so that the handler refuses it.
        ConfigUtil.ConfigSystemUnlockData.Source["Page_TestLocked"] = new() { Id = "Page_TestLocked", UnlockLevelId = 1000, LockTips = "common_notice" };
        int complete = 0;
        Window.Subscribe(DispatcherName.AUTO_POPUP_WINDOW_ALL_COMPLETE, () => complete++);
        Window.ShowWindow("Page_TestHome");
        var window = (MyWindowHandler)Window;
        foreach (string name in (string[])["A", "Locked", "Missing", "Full", "Locked"])
            window.AddAutoPopupWindow(new UIWindow { WindowName = "Page_Test" + name });
        // Enabled only after the queue is full, so that the pages are taken from the complete
        // list.
        window.EnableAutoPopupWindow = true;
        foreach (string name in (string[])["A", "Full"])
        {
            game.Run(0.5);
            // A refused page may leave a message in front, and pages wait behind messages, so it
            // is closed to let the queue go on.
            Permanent_Tips.instance.Close();
            game.Run(0.5);
            // The completion must not be announced while one of the pages is still open.
            Assert.Equal(("Page_Test" + name, 0), (Window.CurrentWindow!.WindowName, complete));
            Window.ReturnBack();
        }
        game.Run(0.5);
        // The last entry is refused as well, yet the end of the queue is announced, and only once.
        Assert.Equal(1, complete);
    }

    [Fact]
    public void Input_is_enabled_after_the_last_block_ends()
    {
        Window.ShowWindow("Page_TestHome");
        Window.ShowWindow("Page_TestA");
        Window.CurrentWindow!.TargetUIBase!.BlockInteract(true);
        // A second block with another owner. Ending it must not lift the one that the page still
        // holds.
        IDisposable other = Window.Block(Window);
        other.Dispose();
        Assert.False(Window.IsInteractEnable());
        // The page never ends its block itself; closing it has to do so, or the input would stay
        // off for good.
        Window.ReturnBack(1);
        Assert.True(Window.IsInteractEnable());
    }

    /// <summary>The page behind may only continue when the player has closed what is in front.</summary>
    /// <param name="next">Hides the other page if both are popups.</param>
    [Theory]
    [InlineData("Home", "Popup")]
    [InlineData("A", "B")]
    public void A_page_never_blocks_a_message_or_page_in_front_of_it(string name, string next)
    {
        Window.ShowWindow("Page_TestHome");
        Window.ShowWindow("Page_Test" + name);
        UIBase page = Window.GetCurrentUIManager()!;
        // This block stays in force up to the end of the test, but it counts only while the page
        // is in front.
        page.BlockInteract(true);
        Assert.False(AcceptsInput());
        Window.ShowWindow("Page_Test" + next);
        Assert.True(AcceptsInput());
        // Closing the page in front brings the blocked page back, and its block applies again.
        Window.GetCurrentUIManager()!.OnCloseBtnClick();
        Assert.False(AcceptsInput());
        Permanent_Tips.instance.Show("common_notice", "common_ok");
        Assert.True(AcceptsInput());
        Permanent_Tips.instance.Close();
        Assert.False(AcceptsInput());
        // Blocking twice and releasing once is enough to accept input again, so a page's own block
        // is a switch and not a counter.
        page.BlockInteract(true);
        page.BlockInteract(false);
        Assert.True(AcceptsInput());

        bool AcceptsInput()
        {
            // Gives animations time to end, because they can influence the state, and then checks
            // that the handler and the user interface agree on it.
            game.Run(0.5);
            Assert.Equal(Window.IsInteractEnable(), game.World.Ui.IsOn);
            return game.World.Ui.IsOn;
        }
    }
}
