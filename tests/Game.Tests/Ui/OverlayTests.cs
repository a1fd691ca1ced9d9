/*
 * Checks the message box, the loading screens and the busy sign that lie over the pages, mainly
 * that they end, run their callbacks and give input back. Each test case gets its own TestGame,
 * which TestPage.Start brings to the point where the overlays exist and no message is open.
 * Callbacks write words into heard, and the tests compare these with what they expect. Game time
 * moves only through game.Run, so what is asserted without a Run in between must happen within the
 * call itself.
 */
namespace Hedgerow.Tests;

/// <summary>The windows over the pages: nothing that they wait for may leave the player stuck.</summary>
public sealed class OverlayTests : IDisposable
{
    /// <summary>
    /// Field initialisers run before the constructor body, so the game exists when TestPage.Start
    /// boots it.
    /// </summary>
    readonly TestGame game = new();
    readonly List<string> heard = [];

    public OverlayTests() => TestPage.Start(game);

    /// <summary>
    /// Looked up at each use, because the instance appears only during Start.
    /// </summary>
    static Permanent_Tips Box => Permanent_Tips.instance;

    static WindowHandler Window => GameManager.instance.Window;

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Both the button and the cross count as the answer, while the way back and a direct Close end
    /// the message without one. "back at once" skips the first second, so the message is left while
    /// it is still coming.
    /// </summary>
    [Theory]
    [InlineData("center", "ok")]
    [InlineData("close", "ok")]
    [InlineData("back", "")]
    [InlineData("back at once", "")]
    [InlineData("scene", "")]
    public void A_message_ends_with_its_answer_and_gives_input_back(string end, string answer)
    {
        Box.Show("common_notice", "common_ok", () => heard.Add("ok"));
        // Input is locked as soon as Show returns. The lock doesn't last as long as the message:
        // the next test finds input enabled after a second with its message still open.
        Assert.False(Window.IsInteractEnable());
        if (end != "back at once") game.Run(1);
        switch (end)
        {
            case "center": Click("Tran_Frame/Tran_OneBtn/Btn_Center"); break;
            case "close": Click("Tran_Frame/Btn_Close"); break;
            case "scene": Box.Close(); break;
            default: GameManager.instance.Initializer.HandleSystemBack(); break;
        }
        game.Run(1);
        Assert.Equal(answer, string.Join(' ', heard));
        Assert.False(Box.IsShow());
        Assert.True(Window.IsInteractEnable());
    }

    /// <summary>
    /// The game stays paused to the end, so coming, answering and leaving must not depend on time
    /// that a pause stops. Single also fails if the answer came twice.
    /// </summary>
    [Fact]
    public void Messages_and_pages_come_and_go_while_the_game_is_paused()
    {
        Window.ShowWindow("Page_TestHome");
        Window.ShowWindow("Page_TestPopup");
        GameManager.instance.PauseGame();
        Box.Show("common_notice", "common_ok", () => heard.Add("ok"));
        game.Run(1);
        Assert.True(Window.IsInteractEnable());
        Click("Tran_Frame/Tran_OneBtn/Btn_Center");
        game.Run(1);
        Assert.Equal((false, "ok"), (Box.IsShow(), heard.Single()));

        Window.GetCurrentUIManager()!.OnCloseBtnClick();
        game.Run(1);
        Assert.False(Window.ExistWindow("Page_TestPopup"));
    }

    [Fact]
    public void Who_fails_when_a_page_opens_or_closes_stops_no_other_page()
    {
        // One callback throws after opening and the other after closing, which makes the two
        // logged errors. "back" must still be heard, and without a Run, as all three calls finish
        // on their own.
        Window.ShowWindow("Page_TestHome", onFinished: Fail);
        Window.ShowWindow("Page_TestA", onClosed: Fail);
        Window.ReturnBack(onFinished: () => heard.Add("back"));
        Assert.Equal(("back", 2), (heard.Single(), game.Errors.Count(error => error.Contains("What follows"))));

        static void Fail() => throw new InvalidOperationException("the asker is gone");
    }

    [Fact]
    public void A_page_that_is_covered_as_it_comes_has_come_when_it_is_seen_again()
    {
        // No step passes between the three calls, so Page_TestA covers the popup before its
        // opening animation can end.
        Window.ShowWindow("Page_TestHome");
        Window.ShowWindow("Page_TestPopup");
        Window.ShowWindow("Page_TestA");
        game.Run(1);
        Assert.DoesNotContain("Popup.in", TestPage.Heard);
        Window.ReturnBack();
        game.Run(1);
        // The popup has come by now; covering and uncovering it once more must not report its
        // arrival a second time.
        Window.ShowWindow("Page_TestA");
        Window.ReturnBack();
        game.Run(1);
        Assert.Single(TestPage.Heard, "Popup.in");
    }

    [Fact]
    public void A_home_page_that_can_t_open_is_tried_again_when_the_player_asks()
    {
        // Level 1000 is out of reach for the new player of this test, so the home page stays
        // locked and the first try fails.
        ConfigUtil.ConfigSystemUnlockData["Page_City"] = new() { Id = "Page_City", UnlockLevelId = 1000, LockTips = "common_notice" };
        SceneLoader.instance.ChangeScene2City(onComplete: () => heard.Add("there"), loadingType: ELoadingType.Kite, loadingTime: 0.5f, isPlaySound: true);
        Assert.Equal("sfx_level_loading_out", Assert.Single(GameManager.instance.Audio.GetPlayingAudio()).AudioName);
        game.Run(2);
        // The change of scene still completes and its loading screen goes, so the player is left
        // with a message and not with a screen that never ends.
        Assert.Equal(["there"], heard);
        Assert.False(Permanent_Loading_Kite.instance.IsShow());
        Assert.True(Box.IsShow());
        // Lifts the lock before the button is pressed, so that the retry can succeed.
        ConfigUtil.ConfigSystemUnlockData.Remove("Page_City");
        Click("Tran_Frame/Tran_OneBtn/Btn_Center");
        game.Run(2);
        Assert.True(Window.ExistWindow("Page_City"));
    }

    [Fact]
    public void A_question_stays_until_it_is_answered_and_a_notice_makes_room()
    {
        // This notice has no callback, so the next message may take its place. The second has one
        // and must be answered before the third is shown, which is why the first click yields
        // "first".
        Box.Show("common_notice", "common_cancel");
        Box.Show("common_notice", "common_ok", () => heard.Add("first"));
        Box.Show("common_notice", "common_ok", () => heard.Add("left"), () => heard.Add("right"));
        game.Run(1);
        Click("Tran_Frame/Tran_OneBtn/Btn_Center");
        // The way back does not take back what was answered.
        GameManager.instance.Initializer.HandleSystemBack();
        game.Run(1);
        // Two callbacks bring up the frame with two buttons; pressing the right one must leave
        // "left" unheard.
        Click("Tran_Frame/Tran_TwoBtn/Btn_Right");
        game.Run(1);
        Assert.Equal(["first", "right"], heard);
        Assert.False(Box.IsShow());
    }

    [Fact]
    public void An_answer_that_is_another_message_stays_in_sight()
    {
        // The answer calls Show while the box is closing, and that closing must not take the new
        // message with it. The second message has no callback, so the next click ends it.
        Box.Show("common_notice", "common_ok", () => Box.Show("common_notice", "common_cancel"));
        game.Run(1);
        Click("Tran_Frame/Btn_Close");
        game.Run(1);
        Assert.True(Box.IsShow());
        Click("Tran_Frame/Btn_Close");
        game.Run(1);
        Assert.False(Box.IsShow());
    }

    [Fact]
    public void Without_its_cross_a_message_can_t_be_left_and_pages_wait_behind_it()
    {
        Box.Show("common_notice", "common_ok");
        Box.ShowCloseBtn(false);
        // Asked for while the message is open, the page is kept back and not dropped: it exists
        // only after the button is pressed.
        Window.ShowWindow("Page_TestA");
        game.Run(1);
        GameManager.instance.Initializer.HandleSystemBack();
        Assert.True(Box.IsShow());
        Assert.False(Window.ExistWindow("Page_TestA"));

        Click("Tran_Frame/Tran_OneBtn/Btn_Center");
        game.Run(1);
        Assert.True(Window.ExistWindow("Page_TestA"));
    }

    /// <summary>
    /// The second row has 660 more than its text. The same margin would give 700 for a text of 40,
    /// but 900 is expected, so the frame has a least height.
    /// </summary>
    [Theory]
    [InlineData(40, 900)]
    [InlineData(400, 1060)]
    public void The_frame_grows_with_its_text(float text, float frame)
    {
        Box.Show("common_notice", "common_ok");
        // Whatever the letters measure: the rule is about the text's height.
        Label label = Box.Node.Find("Tran_Frame/Txt_TipsContent")!.Get<Label>()!;
        // Keeps the label from setting its own height, so the value assigned next is still there
        // when the following step lays out the frame.
        label.GrowsHigh = false;
        label.Node.Box!.Height = text;
        game.Run();
        Assert.Equal(new System.Numerics.Vector2(1056, frame), Box.Node.Find("Tran_Frame")!.Box!.Size);
    }

    [Theory]
    [InlineData("Permanent_BattleLoading")]
    [InlineData("Permanent_Loading_Kite")]
    [InlineData("Permanent_SliderLoading")]
    public void A_loading_screen_knows_its_end_and_closes(string name)
    {
        var overlay = (ISceneLoading)GameManager.instance.Initializer.PermanentWindows.Find(window => ((Component)window).Node.Name == name)!;
        overlay.Show(1.5f);
        game.Run(1);
        Assert.False(overlay.CheckIsLoadingComplete());
        // A second Show starts the time afresh. One second later, two after the first Show, the
        // end isn't reached; another 0.6 makes 1.6, past the 1.5 asked for.
        overlay.Show(1.5f);
        game.Run(1);
        Assert.False(overlay.CheckIsLoadingComplete());
        game.Run(0.6);
        Assert.True(overlay.CheckIsLoadingComplete());
        overlay.Close(() => heard.Add("closed"));
        game.Run(1);
        Assert.Equal(["closed"], heard);
        Assert.False(overlay.CheckIsLoadingComplete());
        Assert.False(((ISingletonWindow)overlay).IsShow());

        // One that is closed before its picture has come closes at once.
        overlay.Show(1.5f);
        // No step has run since Show, and the callback must be heard before Close returns.
        overlay.Close(() => heard.Add("early"));
        Assert.Equal("early", heard[^1]);
    }

    [Fact]
    public void The_busy_sign_shows_its_wheel_late_and_goes_in_time()
    {
        Permanent_CircleLoading busy = Permanent_CircleLoading.instance;
        Node wheel = busy.Node.Find("Tran_Content")!;
        // Within the delay the sign already counts as shown, but its wheel is hidden: 0.5 of 1
        // second has passed.
        busy.ShowDelay(1);
        game.Run(0.5);
        Assert.True(busy.IsShow() && !wheel.IsActive);
        busy.Close();
        busy.ShowMaxTime(2);
        game.Run(1.5);
        Assert.True(busy.IsShow() && wheel.IsActive);
        // Asking again restarts the limit: 1.5 seconds later, 3 after the first request, the sign
        // is still there. At 2.1 it has gone without a Close.
        busy.ShowMaxTime(2);
        game.Run(1.5);
        Assert.True(busy.IsShow());
        game.Run(0.6);
        Assert.False(busy.IsShow());
    }

    /// <summary>
    /// Calls the button directly, without pointer or step, so callers run the game afterwards to
    /// let the box finish. The path starts at the box's own node, and a wrong one fails the test
    /// with a null reference.
    /// </summary>
    void Click(string path) => Box.Node.Find(path)!.Get<MyButton>()!.Click();
}
