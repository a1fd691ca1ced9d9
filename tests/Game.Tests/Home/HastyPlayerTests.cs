/*
 * Simulates players who press, click and close pages while the home page is still moving, loading
 * or announcing something. GoHome brings the game to the home page with a number of levels passed,
 * and its callback changes the data beforehand, for example to win the level whose announcements
 * are wanted. The tests then act at chosen moments and look at which page has the focus, which
 * pages the log says have opened, and whether bars and shade are back in place. Many of them
 * repeat this over a range of moments, since the result must not depend on timing.
 */
using System.Numerics;

namespace Hedgerow.Tests;

/// <summary>A player who returns to the home page and doesn't wait for its announcements.</summary>
public sealed class HastyPlayerTests : IDisposable
{
    readonly TestGame game = new();

    /// <summary>
    /// Looked up at each use, because some tests run several games and each has a home page of its
    /// own. It is usable only after GoHome.
    /// </summary>
    static Page_City Home => GameManager.instance.Window.GetUIBase<Page_City>()!;

    public void Dispose() => game.Dispose();

    [Fact]
    public void Tapping_before_the_level_button_has_appeared_does_not_open_the_chapters()
    {
        game.GoHome(passed: 11);
        // The pointer is placed once and then stays, so the early taps and the late one hit the
        // same spot. Just the late one may open the chapters, which shows that the spot itself
        // does react.
        game.Machine.MovePointer(game.World.Renderer.ToPixel(Find("Tran_BtnLevelPos").Parent!.WorldPosition));
        for (int tap = 0; tap < 3; tap++) game.Click(0.05);
        Assert.False(GameManager.instance.Window.ExistWindow("Page_Chapter"));
        game.Run(0.5);
        game.Click(0.5);
        Assert.True(GameManager.instance.Window.ExistWindow("Page_Chapter"));
    }

    /// <summary>Whenever and however often the player presses the level button, every announcement opens once, followed by the level.</summary>
    [Theory]
    [InlineData(15, "Page_NewChapterUnlock, Page_LevelDetail")]
    [InlineData(8, "Page_SystemUnlock, Page_LevelDetail")]
    [InlineData(7, "Page_LevelDetail")]
    [InlineData(0, "Page_AllLevelPassed, Page_LevelDetail")]
    public void A_press_on_the_level_button_always_counts_and_skips_nothing(int level, string pages)
    {
        // The result replaces the number of the test case. The case with 0 has to become the last
        // level, because it expects the page for having passed them all.
        level = TestGame.Level(level);
        // Tries the moments 0.15, 0.30 and so on up to 2.4, each in a fresh game, because an
        // announcement opens just once per player.
        for (double moment = 0.15; moment < 2.5; moment += 0.15)
        {
            using var game = new TestGame();
            game.GoHome(passed: level - 1, () =>
            {
                MemoryHelper.AddEnterBattleTimes();
                UserDataManager.instance.UpdateLevelData(level, 1000, 3, ELevelType.Normal);
            });
            // Lines logged before this point belong to the way home and are not counted.
            int before = game.Lines.Count;
            game.Run(moment);
            // Presses like an impatient player until a page opens. After 20 tries the check below
            // fails instead of the loop going on forever.
            for (int press = 0; press < 20 && Home.IsFocusWindow; press++) game.Press(Home.Node.FindBelow("Btn_Level")!, 0.1);
            Assert.False(Home.IsFocusWindow);
            // Each round leaves time for the next page to open and then closes it, so that a whole
            // chain of announcements can pass. Four rounds are more than the two pages expected at
            // most, so a page too many would be noticed.
            for (int time = 0; time < 4; time++)
            {
                game.Run(3);
                if (!Home.IsFocusWindow) GameManager.instance.Window.CurrentWindow!.TargetUIBase!.ReturnBack();
            }
            // Cuts the six characters of " opens" off, so "Page_LevelDetail opens" becomes
            // "Page_LevelDetail". The joined text checks the order and the number of pages at
            // once.
            string opened = string.Join(", ", game.Lines.Skip(before).Where(line => line.EndsWith(" opens")).Select(line => line[..^6]));
            // The page after the last level may open before the press reaches its button, and no other page follows it by itself.
            if (level < ChapterHelper.MaxLevelId || opened != nameof(Page_AllLevelPassed)) Assert.Equal(pages, opened);
            Assert.Equal(level < ChapterHelper.MaxLevelId ? $"Level {level + 1}" : "Play again!", Home.Node.FindBelow("Txt_LevelId")!.Get<Label>()!.Text);
            Assert.Empty(game.Errors);
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_click_or_key_for_a_message_does_not_open_the_level_behind_it(bool isKey)
    {
        game.GoHome(passed: 11);
        Permanent_Tips.instance.Show("common_notice", "common_ok");
        // Even while the message is still appearing.
        foreach (double moment in (double[])[0.05, 1])
        {
            game.Run(moment);
            if (isKey) game.Machine.Hit(Key.Enter);
            else game.Press(Home.Node.FindBelow("Btn_Level")!, 0);
        }
        game.Run(2);
        // It isn't enough that no page has opened: the press must not be remembered as a wish for
        // the next level either, or the level would open later.
        Assert.True(Home.IsFocusWindow && !Home.IsLevelAwaited);
    }

    /// <summary>The button becomes visible while the kite is still leaving.</summary>
    [Fact]
    public void A_press_counts_as_soon_as_the_level_button_shines_through_the_loading_screen()
    {
        game.GoHome(passed: 30);
        string lost = "";
        // Moments that fail are collected instead of stopping at the first, so the message shows
        // the whole span in which a press is lost.
        for (double moment = 0.13; moment < 0.5; moment += 0.04)
        {
            SceneLoader.instance.ChangeScene2City(loadingType: ELoadingType.Kite, loadingTime: Permanent_Loading_Kite.SweepTime);
            game.RunUntil(() => Permanent_Loading_Kite.instance.IsShow());
            // The moment is counted from here, when IsShow has turned false. Waiting for the kite
            // to show first is necessary, because the condition would otherwise be true before the
            // loading has begun.
            game.RunUntil(() => !Permanent_Loading_Kite.instance.IsShow());
            game.Run(moment);
            game.Press(Home.Node.FindBelow("Btn_Level")!, 1.5);
            if (!GameManager.instance.Window.ExistWindow("Page_LevelDetail")) lost += $" {moment:0.00}";
            else GameManager.instance.Window.CurrentWindow!.TargetUIBase!.ReturnBack();
            game.Run(1);
        }
        Assert.Equal("", lost);
    }

    [Fact]
    public void Coming_from_another_page_the_new_chapter_is_shown_first()
    {
        game.GoHome(passed: 14, () => UserDataManager.instance.UpdateLevelData(15, 1000, 3, ELevelType.Normal));
        GameManager.instance.Window.ShowWindow("Page_StarBox");
        // This button leads back to the home page and asks for the next level. The chapter that
        // winning level 15 has unlocked must still come first.
        game.Press("Btn_GotoLevel");
        game.RunUntil(() => !Home.IsFocusWindow, 5);
        Assert.Equal("Page_NewChapterUnlock", GameManager.instance.Window.CurrentWindow!.WindowName);
    }

    /// <summary>Clicks on the garden or on continue buttons, with different pauses in between.</summary>
    [Theory]
    [InlineData(8, 0.15, "Page_SystemUnlock, Page_LevelDetail")]
    [InlineData(8, 0.4, "Page_SystemUnlock, Page_LevelDetail")]
    [InlineData(15, 0.45, "Page_NewChapterUnlock, Page_LevelDetail")]
    [InlineData(21, 0.3, "Page_LevelDetail")]
    public void Rapid_clicks_open_nothing_else(int level, double gap, string pages)
    {
        game.GoHome(passed: level - 1, () => UserDataManager.instance.UpdateLevelData(level, 1000, 3, ELevelType.Normal));
        int before = game.Lines.Count;
        for (double left = 7; left > 0 && !GameManager.instance.Window.ExistWindow("Page_LevelDetail"); left -= gap)
        {
            // A continue button on the page in front is preferred. Without one the click goes to
            // the garden, even while another page covers it.
            Node place = GameManager.instance.Window.CurrentWindow!.WindowObj!.FindBelow("Btn_Continue") ?? Home.Node.FindBelow("Btn_MapBg")!;
            // The pause is shortened by two steps, the time allowed for the press itself, so that
            // clicks follow each other at about the given gap.
            game.Press(place, gap - 2 * World.StepTime);
        }
        Assert.Equal(pages, string.Join(", ", game.Lines.Skip(before).Where(line => line.EndsWith(" opens")).Select(line => line[..^6])));
        Assert.Empty(game.Errors);
    }

    [Theory]
    [InlineData(0.1)]
    [InlineData(0.2)]
    [InlineData(0.3)]
    public void Four_clicks_on_a_close_button_close_one_page_and_open_none(double gap)
    {
        game.GoHome(passed: 44);
        game.Press("Btn_Settings");
        Node cross = game.Part("Btn_Close");
        int before = game.Lines.Count;
        game.Press(cross, gap);
        // The pointer stays where the cross was, so these clicks fall on whatever lies there once
        // the page is closing or gone.
        for (int click = 0; click < 3; click++) game.Click(gap);
        game.Run(1);
        Assert.DoesNotContain(game.Lines.Skip(before), line => line.EndsWith(" opens"));
        Assert.True(Home.IsFocusWindow);
    }

    /// <summary>The feature doesn't remember that its page has been shown.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_closed_page_does_not_open_by_itself_again(bool opensByHand)
    {
        game.GoHome(passed: 11);
        int closed = 0;
        for (int time = 0; time < 3; time++)
        {
            // The same page is requested in three rounds. In the first it opens and is closed,
            // even if it was also opened by hand. In the others it must stay away, so the home
            // page has the focus and the callback has run once in total.
            Home.OpenInTurn(ECityActionId.ShowRate, "Page_Privacy", onClosed: () => closed++);
            if (opensByHand && time == 0) GameManager.instance.Window.ShowWindow("Page_Privacy");
            game.Run(1);
            Assert.Equal(time > 0, Home.IsFocusWindow);
            if (time == 0) GameManager.instance.Window.ReturnBack();
        }
        Assert.Equal(1, closed);
    }

    /// <summary>Pages of every kind open and close over the home page and over each other, faster than their animations.</summary>
    [Fact]
    public void The_home_page_is_complete_after_any_page_above_it_has_closed()
    {
        string[] pages = ["Page_Settings", "Page_Chapter", "Page_Privacy", "Page_Email", "Page_LevelDetail"];
        game.GoHome(passed: 44);
        for (int seed = 0; seed < 60; seed++)
        {
            // The same seed gives the same sequence of actions, so a failure can be repeated from
            // the number in its message.
            var chance = new Random(seed);
            for (int action = 0; action < 12; action++)
            {
                string page = pages[chance.Next(pages.Length)];
                // About half of the actions close the page in front. If that is the home page, the
                // action opens a page instead, so none is wasted.
                if (chance.Next(2) == 0 && GameManager.instance.Window.GetCurrentUIManager() is { } open && open != Home) open.OnCloseBtnClick();
                else if (page == "Page_LevelDetail") UIController.instance.ShowLevelDetail();
                else GameManager.instance.Window.ShowWindow(page);
                // Waits between 0 and 0.35, often too short for a page to finish its animation.
                game.Run(chance.Next(8) * 0.05);
            }
            // Closes whatever is left until the home page is in front, with time for each page to
            // go.
            while (GameManager.instance.Window.CurrentWindow!.TargetUIBase is { } top && top != Home)
            {
                top.OnCloseBtnClick();
                game.Run(0.5);
            }
            // Opening the settings proves that the home page takes input again. After they close,
            // the bar has to be back at its place, which is near 0, and the shade has to be gone.
            game.Press("Btn_Settings");
            Assert.True(GameManager.instance.Window.CurrentWindow.WindowName == "Page_Settings", $"the home page does not answer after {seed}");
            game.Press("Btn_Close");
            game.Run(0.5);
            Assert.True(Find("Tran_DownBtnBar").Pose!.Position.Y > -1 && !Permanent_Shade.instance.IsShow(), $"the home page is not whole after {seed}");
        }
        Assert.Empty(game.Errors);
    }

    /// <summary>Between two pages, the bars stay hidden and the shade stays dark. Only a new garden is shown without them.</summary>
    [Theory]
    [InlineData(7, false)]
    [InlineData(15, true)]
    public void The_home_page_does_not_reappear_between_two_pages(int level, bool hasNewGarden)
    {
        game.ComeHomeFrom(level);
        // Without a new garden, a second page is put in the queue by hand, so that there is a gap
        // between two pages to watch.
        if (!hasNewGarden) Home.OpenInTurn(ECityActionId.ShowVIPWindow, "Page_Privacy");
        game.RunUntil(() => !Home.IsFocusWindow);
        game.Run(2);
        GameManager.instance.Window.GetCurrentUIManager()!.OnCloseBtnClick();
        game.RunUntil(() => Home.IsFocusWindow);
        double bright = 0;
        Node bar = Find("Tran_DownBtnBar");
        // Steps through the gap one frame at a time. The bar has to stay well below its place
        // throughout, and the time without the shade is added up: more than 0.7 if there is a new
        // garden to see, otherwise not.
        while (Home.IsFocusWindow)
        {
            game.Run();
            Assert.True(bar.Pose!.Position.Y < -200);
            if (!Permanent_Shade.instance.IsShow()) bright += World.StepTime;
        }
        Assert.Equal(hasNewGarden, bright > 0.7);
        Assert.Equal("Page_LevelDetail", GameManager.instance.Window.CurrentWindow!.WindowName);
        game.Run(1);
        // Closing the last page ends the sequence, and only then may the bars return.
        GameManager.instance.Window.CurrentWindow.TargetUIBase!.ReturnBack();
        game.Run(1);
        Assert.True(bar.Pose!.Position.Y > -1 && !Permanent_Shade.instance.IsShow());
    }

    /// <summary>The home page comes back to show the button, unless the player has already pressed for the next level.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_unlocked_feature_shows_its_button_before_the_next_level(bool isHasty)
    {
        game.GoHome(passed: 7, () => UserDataManager.instance.UpdateLevelData(8, 1000, 3, ELevelType.Normal));
        game.RunUntil(() => GameManager.instance.Window.ExistWindow("Page_SystemUnlock"));
        game.Run(1.5);
        game.Machine.Hit(Key.Enter);
        // The icon grows when the feature has reached its button, which is the earliest moment at
        // which the home page shows it. A key pressed now asks for the next level.
        game.RunUntil(() => Find("Btn_Gold_Bottom").Find("Img_Icon")!.Scale.X > 1.1f);
        if (isHasty) game.Machine.Hit(Key.Enter);
        game.Run(0.2);
        // A hasty player gets the level page within 0.2, another one has to wait for it. After a
        // further 2.5 it is open in both cases.
        Assert.Equal(isHasty, GameManager.instance.Window.ExistWindow("Page_LevelDetail"));
        game.Run(2.5);
        Assert.True(GameManager.instance.Window.ExistWindow("Page_LevelDetail"));
        Assert.Empty(game.Errors);
    }

    /// <summary>A letter with an award is waiting in the mailbox. Players who look there decide themselves when to continue to the next level.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void New_features_can_be_reached_before_the_page_of_the_next_level_opens(bool looks)
    {
        game.GoHome(passed: 6, () =>
        {
            UserDataManager.instance.UpdateLevelData(7, 1000, 3, ELevelType.Normal);
            HttpWrapper.instance.AddClientAwardEmail(new ClientAwardEmail { From = "newbox_mail", Award = "Prop_5=1" });
        });
        game.Run(1.8);
        Assert.True(Home.IsFocusWindow);
        if (looks)
        {
            game.Press("Btn_Email");
            // Fails if the mailbox didn't open, because there is then no page to return from.
            GameManager.instance.Window.GetUIBase<Page_Email>()!.ReturnBack();
        }
        game.Run(3);
        // The level page opens by itself for a player who did nothing. A visit to the mailbox
        // cancels that, so the home page keeps the focus.
        Assert.Equal(looks, Home.IsFocusWindow);
        Assert.Empty(game.Errors);
    }

    /// <summary>After the settings have closed, the buttons are still moving back into place.</summary>
    [Theory]
    [InlineData("Btn_VIP")]
    [InlineData("Btn_Level")]
    public void A_moving_button_can_be_pressed_at_its_final_position(string name)
    {
        game.GoHome(passed: 44);
        game.Run(1);
        Node button = Find(name);
        // The place is noted while the button is at rest, since this is where players expect it
        // later.
        Vector2 place = game.World.Renderer.ToPixel(button.WorldPosition);
        game.Press("Btn_Settings");
        game.Part("Btn_Close").Get<MyButton>()!.Click();
        game.RunUntil(() => Home.IsFocusWindow);
        // Makes sure that the button is still more than 20 pixels away. Otherwise the click would
        // hit a button at rest and prove nothing.
        Assert.True(Vector2.Distance(place, game.World.Renderer.ToPixel(button.WorldPosition)) > 20);
        game.Machine.MovePointer(place);
        game.Click(0.1);
        Assert.False(Home.IsFocusWindow);
    }

    [Fact]
    public void A_message_leaves_the_home_page_as_it_is()
    {
        game.GoHome(passed: 11);
        game.Run(1);
        game.Press("Btn_Rank");
        Assert.True(Permanent_Tips.instance.IsShow());
        // A page would send the bar off the screen, but a message must leave it where it is.
        Assert.True(Find("Tran_DownBtnBar").Pose!.Position.Y > -1);
        // A click outside the message closes it.
        game.Machine.MovePointer(new Vector2(20, 400));
        game.Click(0.5);
        Assert.False(Permanent_Tips.instance.IsShow());
        Assert.True(Home.IsFocusWindow);
    }

    /// <summary>
    /// Searches the whole tree from its root, so it also finds nodes outside the home page. A name
    /// that doesn't exist makes the test fail where the result is used.
    /// </summary>
    Node Find(string name) => game.World.Root.FindBelow(name)!;
}
