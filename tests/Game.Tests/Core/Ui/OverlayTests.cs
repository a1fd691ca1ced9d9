/*
 * Opens messages, pages, loading screens and the busy indicator in a simulated game and checks
 * what is visible and which callbacks have run. xUnit creates a new instance for each test case,
 * so the game and the list of heard answers start fresh; the constructor prepares the test pages
 * and Dispose ends the game. A test makes its requests, lets time pass with game.Run so that
 * animations can finish, and answers messages through Click. Callbacks write to heard, whose order
 * and length show that an answer came once and in turn.
 */
namespace Hedgerow.Tests;

/// <summary>The overlay windows: whatever they wait for, the player must not get stuck.</summary>
public sealed class OverlayTests : IDisposable
{
    readonly TestGame game = new();
    readonly List<string> heard = [];

    public OverlayTests() => TestPage.Start(game);

    static Permanent_Tips Box => Permanent_Tips.instance;

    static WindowHandler Window => GameManager.instance.Window;

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_popup_is_hidden_while_a_message_is_above_it()
    {
        Window.ShowWindow(nameof(Page_Privacy));
        game.Run(1);
        // The node is kept from before the message opens, so both checks look at the same popup:
        // hidden at first, then visible again without being reopened.
        Node popup = Window.CurrentWindow!.WindowObj!;
        Box.Show("common_notice", "common_ok");
        game.Run(1);
        Assert.Equal(0, popup.Alpha);
        Click("Tran_Frame/Tran_OneBtn/Btn_Center");
        game.Run(1);
        Assert.Equal(1, popup.Alpha);
    }

    [Theory]
    [InlineData("center", "ok")]
    [InlineData("close", "ok")]
    [InlineData("back", "")]
    [InlineData("back at once", "")]
    [InlineData("scene", "")]
    public void A_message_closes_with_its_answer_and_enables_input_again(string end, string answer)
    {
        Box.Show("common_notice", "common_ok", () => heard.Add("ok"));
        // Input must be blocked as soon as Show returns, before a frame has run.
        Assert.False(Window.IsInteractEnable());
        // Skipping this second sends the back request while the message is still opening.
        if (end != "back at once") game.Run(1);
        switch (end)
        {
            case "center": Click("Tran_Frame/Tran_OneBtn/Btn_Center"); break;
            case "close": Click("Tran_Frame/Btn_Close"); break;
            case "scene": Box.Close(); break;
            default: GameManager.instance.Initializer.HandleSystemBack(); break;
        }
        game.Run(1);
        // Joining an empty list gives an empty string, so the same check covers ways of closing
        // without an answer. An answer given twice would read "ok ok" and fail.
        Assert.Equal(answer, string.Join(' ', heard));
        Assert.False(Box.IsShow());
        Assert.True(Window.IsInteractEnable());
    }

    [Fact]
    public void Messages_and_pages_open_and_close_while_the_game_is_paused()
    {
        Window.ShowWindow("Page_TestHome");
        Window.ShowWindow("Page_TestPopup");
        // The pause comes before the message opens, so its opening, its answer and the closing of
        // the popup must all advance while the game stands still.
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
    public void A_page_that_fails_to_open_or_close_affects_no_other_page()
    {
        Window.ShowWindow("Page_TestHome", onFinished: Fail);
        Window.ShowWindow("Page_TestA", onClosed: Fail);
        // No frame runs in this test. Closing Page_TestA calls its failing onClosed, yet the
        // onFinished of this request must still be called. The two errors are one from the home
        // page's callback and one from Page_TestA's.
        Window.ReturnBack(onFinished: () => heard.Add("back"));
        Assert.Equal(("back", 2), (heard.Single(), game.Errors.Count(error => error.Contains("The callback of"))));

        static void Fail() => throw new InvalidOperationException("the asker is gone");
    }

    [Fact]
    public void A_page_covered_while_opening_is_complete_when_it_is_visible_again()
    {
        Window.ShowWindow("Page_TestHome");
        Window.ShowWindow("Page_TestPopup");
        Window.ShowWindow("Page_TestA");
        game.Run(1);
        // Page_TestA covered the popup before a frame ran, so the popup must not have played its
        // opening yet. It does so once it is uncovered; the second cover and return must not
        // repeat it, hence exactly one "Popup.in" at the end.
        Assert.DoesNotContain("Popup.in", TestPage.Calls);
        Window.ReturnBack();
        game.Run(1);
        Window.ShowWindow("Page_TestA");
        Window.ReturnBack();
        game.Run(1);
        Assert.Single(TestPage.Calls, "Popup.in");
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_home_page_that_fails_to_open_is_retried_on_request(bool isBack)
    {
        // The required level of 1000 keeps the page locked, which makes the change of scene fail
        // to open it.
        ConfigUtil.ConfigSystemUnlockData.Source["Page_City"] = new() { Id = "Page_City", UnlockLevelId = 1000, LockTips = "common_notice" };
        SceneLoader.instance.ChangeScene2City(onComplete: () => heard.Add("there"), loadingType: ELoadingType.Kite, loadingTime: 0.5f, isPlaySound: true);
        Assert.Equal("sfx_level_loading_out", Assert.Single(GameManager.instance.Audio.GetPlayingAudio()).AudioName);
        game.Run(2);
        // Even though the page didn't open, the caller is told once and the loading screen goes
        // away. Otherwise the message offering the retry would be covered.
        Assert.Equal(["there"], heard);
        Assert.False(Permanent_Loading_Kite.instance.IsShow());
        Assert.True(Box.IsShow());
        // With the lock gone, leaving the message must open the page, whether by its button or by
        // going back.
        ConfigUtil.ConfigSystemUnlockData.Source.Remove("Page_City");
        if (isBack) GameManager.instance.Initializer.HandleSystemBack();
        else Click("Tran_Frame/Tran_OneBtn/Btn_Center");
        game.Run(2);
        Assert.True(Window.ExistWindow("Page_City"));
    }

    [Fact]
    public void A_question_stays_until_it_is_answered_and_a_notice_can_be_replaced()
    {
        // Without a callback this is only a notice, so the question after it takes its place at
        // once. The third message has to wait, because that question still needs an answer.
        Box.Show("common_notice", "common_cancel");
        Box.Show("common_notice", "common_ok", () => heard.Add("first"));
        Box.Show("common_notice", "common_ok", () => heard.Add("left"), () => heard.Add("right"));
        game.Run(1);
        Click("Tran_Frame/Tran_OneBtn/Btn_Center");
        // Going back doesn't undo the answer.
        GameManager.instance.Initializer.HandleSystemBack();
        game.Run(1);
        Click("Tran_Frame/Tran_TwoBtn/Btn_Right");
        game.Run(1);
        Assert.Equal(["first", "right"], heard);
        Assert.False(Box.IsShow());
    }

    [Fact]
    public void Only_the_latest_notice_waits_behind_questions_and_no_question_is_lost()
    {
        Box.Show("common_notice", "common_ok", () => heard.Add("first"));
        Box.Show("save_disk_full");
        Box.Show("common_notice", "common_ok", () => heard.Add("second"));
        // This replaces the waiting "save_disk_full", not the questions. Three messages are
        // therefore shown: the first question, the second question and this notice.
        Box.Show("save_works");
        for (int message = 0; message < 3; message++)
        {
            game.Run(1);
            // The text is recorded before the click, so each question's text precedes its answer.
            // Both questions show the text of "common_ok", the second argument of Show. The notice
            // adds no answer, which makes five entries in all.
            heard.Add(Box.Node.Find("Tran_Frame/Txt_TipsContent")!.Get<Label>()!.Text);
            Click("Tran_Frame/Btn_Close");
        }
        game.Run(1);
        string question = GameManager.instance.Localize.GetLocalizeValue("common_ok"), notice = GameManager.instance.Localize.GetLocalizeValue("save_works");
        Assert.Equal([question, "first", question, "second", notice], heard);
        Assert.False(Box.IsShow());
    }

    [Fact]
    public void A_message_opened_by_an_answer_stays_visible()
    {
        // The answer opens the next message while the first one is closing; the end of that
        // closing must not take the new message away.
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
    public void A_message_without_a_close_button_must_be_answered_and_pages_wait_behind_it()
    {
        Box.Show("common_notice", "common_ok");
        Box.ShowCloseBtn(false);
        // The request is kept while the message is open and carried out after the answer, without
        // being repeated.
        Window.ShowWindow("Page_TestA");
        game.Run(1);
        GameManager.instance.Initializer.HandleSystemBack();
        Assert.True(Box.IsShow());
        Assert.False(Window.ExistWindow("Page_TestA"));

        Click("Tran_Frame/Tran_OneBtn/Btn_Center");
        game.Run(1);
        Assert.True(Window.ExistWindow("Page_TestA"));
    }

    [Theory]
    [InlineData(40, 900)]
    [InlineData(400, 1060)]
    public void The_frame_grows_with_its_text(float text, float frame)
    {
        // A text height of 40 gives a frame of 900, and 400 gives 1060. The frame gains only 160
        // for 360 more of text, so it is not simply the text plus a fixed margin.
        Box.Show("common_notice", "common_ok");
        // Set the height directly, so that the result doesn't depend on the font.
        Label label = Box.Node.Find("Tran_Frame/Txt_TipsContent")!.Get<Label>()!;
        label.GrowsHigh = false;
        label.Node.Box!.Height = text;
        game.Run();
        Assert.Equal(new System.Numerics.Vector2(1056, frame), Box.Node.Find("Tran_Frame")!.Box!.Size);
    }

    [Theory]
    [InlineData("Permanent_BattleLoading")]
    [InlineData("Permanent_Loading_Kite")]
    [InlineData("Permanent_SliderLoading")]
    public void A_loading_screen_closes_at_its_end(string name)
    {
        // Finding the overlay by its node's name and using it through ISceneLoading lets one test
        // cover three classes.
        var overlay = (ISceneLoading)GameManager.instance.Initializer.PermanentWindows.Find(window => ((Component)window).Node.Name == name)!;
        overlay.HandleLoadingComplete += () => heard.Add("complete");
        overlay.Show(1.5f);
        game.Run(1);
        Assert.False(overlay.CheckIsLoadingComplete());
        // A second Show starts the minimum time again. One second later, two have passed since the
        // first Show, but only 1 of the new 1.5, so loading isn't complete; another 0.6 makes 1.6
        // and completes it.
        overlay.Show(1.5f);
        game.Run(1);
        Assert.False(overlay.CheckIsLoadingComplete());
        game.Run(0.6);
        Assert.True(overlay.CheckIsLoadingComplete());
        overlay.Close(() => heard.Add("closed"));
        game.Run(1);
        // Despite two calls of Show, completion is reported once, and before the closing.
        Assert.Equal(["complete", "closed"], heard);
        Assert.False(overlay.CheckIsLoadingComplete());
        Assert.False(((ISingletonWindow)overlay).IsShow());

        // Without a minimum time, it covers the screen at once, no matter how it was closed last time.
        overlay.Show();
        game.Run();
        // A picture without a pose has no tint of its own and counts as opaque.
        Assert.Equal(1, ((Component)overlay).Node.Find("Tran_Sky")!.Pose?.Paint.Tint.A ?? 1);
        overlay.Close();
        game.Run(1);

        // An overlay that is closed before its picture is loaded closes immediately.
        overlay.Show(1.5f);
        overlay.Close(() => heard.Add("early"));
        Assert.Equal("early", heard[^1]);
    }

    [Fact]
    public void The_busy_indicator_appears_late_and_disappears_in_time()
    {
        Permanent_CircleLoading busy = Permanent_CircleLoading.instance;
        Node wheel = busy.Node.Find("Tran_Content")!;
        busy.ShowDelay(1);
        game.Run(0.5);
        // During the delay the indicator already counts as shown, but its wheel is still inactive.
        Assert.True(busy.IsShow() && !wheel.IsActive);
        busy.Close();
        busy.ShowMaxTime(2);
        game.Run(1.5);
        Assert.True(busy.IsShow() && wheel.IsActive);
        // This starts the limit of 2 seconds again: after 1.5 more the indicator is still there, 3
        // seconds after the first call. Another 0.6 exceeds the limit, and it disappears without
        // Close.
        busy.ShowMaxTime(2);
        game.Run(1.5);
        Assert.True(busy.IsShow());
        game.Run(0.6);
        Assert.False(busy.IsShow());
    }

    /// <summary>
    /// Presses a button of the message box directly, with a path relative to the box's node. No
    /// pointer is involved, so this doesn't show that the button could be reached on the screen. A
    /// wrong path fails the test.
    /// </summary>
    void Click(string path) => Box.Node.Find(path)!.Get<MyButton>()!.Click();
}
