/*
 * Drives the home page through a simulated game: starts and restarts, the way home from a level,
 * new chapters, the queue of actions that open pages, and the buttons that slide, fade and receive
 * items. Tests usually set up progress through GoHome, whose callback changes the user data before
 * the page shows it, then let game time run and inspect texts, windows, nodes or logged lines.
 * Restarts build a second TestGame from the first, so that stored progress carries over. Home asks
 * the static GameManager, so after a restart it leads to the page of the new game.
 */
using System.Numerics;
namespace Hedgerow.Tests;

public sealed class HomeTests : IDisposable
{
    readonly TestGame game = new();

    static Page_City Home => GameManager.instance.Window.GetUIBase<Page_City>()!;

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_returning_player_starts_on_the_home_page_and_opens_the_next_level()
    {
        game.GoHome(passed: 11);
        Assert.Equal("Level 12", Text("Txt_LevelId"));
        Assert.Equal(("2450", "5", "Full"), (Text("Txt_Gold"), Text("Txt_Energy"), Text("Txt_EnergeMax")));

        game.Press("Btn_Level");
        Assert.True(GameManager.instance.Window.ExistWindow("Page_LevelDetail"));
        Assert.Empty(game.Errors);
    }

    /// <summary>
    /// The assertions run in the beforeHome callback, because the launch page has gone by the time
    /// GoHome returns.
    /// </summary>
    [Fact]
    public void The_launch_page_covers_the_home_page_until_that_is_ready() => game.GoHome(passed: 11, beforeHome: () =>
    {
        game.RunUntil(() => GameManager.instance.Window.ExistWindow(nameof(Page_City)));
        Page_Launch launch = ((MyGameInitializer)GameManager.instance.Initializer).LaunchBg!;
        // The canvas with the higher order is drawn in front, so the home page can finish its
        // setup unseen.
        Assert.True(launch.Node.Get<Canvas>()!.Order > GameManager.instance.Window.GetUIBase<Page_City>()!.SortingOrder);
    });

    [Fact]
    public void Buttons_of_locked_features_are_not_seen_when_the_launch_page_leaves()
    {
        game.GoHome(passed: 4);
        HomeEntrance[] locked = [.. Home.Node.GetAll<HomeEntrance>().Where(static entrance => !entrance.Node.IsActive)];
        // Assert.All accepts an empty list, so this line proves that there is something to check.
        Assert.NotEmpty(locked);
        // An inactive node can still be visible while it fades out. An alpha of 0 means that no
        // such fade is left to see.
        Assert.All(locked, static entrance => Assert.Equal(0, entrance.Node.InactiveAlpha));
    }

    [Fact]
    public void The_garden_stays_dark_between_a_popup_on_a_full_screen_page_and_the_next_level()
    {
        game.GoHome(passed: 11);
        WindowHandler window = GameManager.instance.Window;
        // Two pages are stacked, so that closing them uncovers more than one layer before the next
        // level opens.
        foreach (string page in (string[])[nameof(Page_Chapter), nameof(Page_Settings)])
        {
            window.ShowWindow(page);
            game.Run(1);
        }
        // Closes everything above the home page in one go and then continues to the next level
        // through GoOn.
        window.GetCurrentUIManager()!.ReturnBack(nameof(Page_City), UIController.instance.GoOn);
        game.RunUntil(() =>
        {
            // The shade is examined each time the condition is polled, so a brief flash of the
            // bright garden between the pages fails the test as well.
            Assert.InRange(Permanent_Shade.instance.Darkness, 0.5f, 1);
            return window.ExistWindow(nameof(Page_LevelDetail));
        });
    }

    [Fact]
    public void After_a_win_the_level_button_advances_and_the_next_level_opens()
    {
        game.ComeHomeFrom(level: 7);
        // The button first names the level just won and changes to the next one within a second.
        // The level page follows within another 0.8 seconds.
        Assert.Equal("Level 7", Text("Txt_LevelId"));
        game.Run(1);
        Assert.Equal("Level 8", Text("Txt_LevelId"));
        game.Run(0.8);
        Assert.True(GameManager.instance.Window.ExistWindow("Page_LevelDetail"));
        Assert.True(GameManager.instance.Window.IsInteractEnable());
    }

    [Fact]
    public void A_new_chapter_shows_its_card_then_its_garden_and_then_its_first_level()
    {
        // The first chapter has 15 levels, so passing level 15 after 14 others completes it and
        // unlocks the second garden.
        game.GoHome(passed: 14, () => UserDataManager.instance.UpdateLevelData(15, 1000, 3, ELevelType.Normal));
        Assert.NotNull(Find("Garden_home_1"));
        game.RunUntil(() => GameManager.instance.Window.ExistWindow("Page_NewChapterUnlock"), 5);
        // The card comes first: neither the new garden nor the next level may appear before the
        // player continues.
        Assert.Null(Find("Garden_home_2"));
        Assert.Equal("Apple Orchard", Text("Txt_ChapterDes_Unlock"));
        Assert.False(GameManager.instance.Window.ExistWindow("Page_LevelDetail"));

        // The page can't be closed while the garden still looks locked.
        Node dusk = Find("Tran_Lock")!;
        game.Press("Btn_Continue");
        game.RunUntil(() => !dusk.IsActive);
        // The scale is read at the moment the dusk disappears. A value of 1 shows that the page
        // has not begun to shrink away before the garden looks unlocked.
        Assert.Equal(1, GameManager.instance.Window.GetUIBase<Page_NewChapterUnlock>()!.Node.Scale.X);
        game.RunUntil(() => Find("Garden_home_2") is not null, 2);
        game.RunUntil(() => GameManager.instance.Window.ExistWindow("Page_LevelDetail"), 3);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void The_bar_and_the_hedgehog_change_together_with_the_garden()
    {
        game.GoHome(passed: 79, () => UserDataManager.instance.UpdateLevelData(80, 1000, 3, ELevelType.Normal));
        game.Run(0.1);
        // Level 80 is already recorded, yet the bar and the hedgehog keep their old look until the
        // player has continued and the new garden is there.
        Assert.Equal(("bottom_bar", null), Look());
        game.RunUntil(() => GameManager.instance.Window.ExistWindow("Page_NewChapterUnlock"), 5);
        game.Press("Btn_Continue");
        game.RunUntil(() => Find("Garden_home_6") is not null, 3);
        Assert.Equal(("bottom_bar_home_6", "home_6"), Look());

        (string, string?) Look() => (Find("Tran_DownBtnBar")!.Get<Image>()!.Sprite!.Name, Find("Btn_Hedgehog")!.Find("Figure")!.Get<Figure>()!.Skin);
    }

    [Fact]
    public void Quitting_before_a_new_chapter_is_open_keeps_the_old_garden_for_the_next_start()
    {
        game.GoHome(passed: 14, () => UserDataManager.instance.UpdateLevelData(15, 1000, 3, ELevelType.Normal));
        game.RunUntil(() => GameManager.instance.Window.ExistWindow("Page_NewChapterUnlock"), 5);
        // The level is stored but the card has not been answered, so the next start has to show
        // the old garden and the card again.
        game.Quit();
        using var next = new TestGame(game);
        GameManager.Boot(next.World);
        // The window handler does not exist early in the start, hence the null check and the
        // comparison with true.
        next.RunUntil(() => GameManager.instance.Window?.ExistWindow("Page_NewChapterUnlock") == true);
        Assert.NotNull(next.World.Root.FindBelow("Garden_home_1"));
        next.Press("Btn_Continue");
        next.RunUntil(() => next.World.Root.FindBelow("Garden_home_2") is not null, 2);
    }

    [Theory]
    [InlineData(4, true)]
    [InlineData(8, false)]
    public void Without_a_server_a_locked_shop_says_when_it_opens(int passed, bool isLocked)
    {
        // The shop opens at level 8. After 4 levels the tip names that level; after 8 the shop
        // counts as unlocked and the tip reports the missing connection instead.
        game.GoHome(passed);
        game.Press("Btn_Gold_Bottom");
        LocalizeHandler words = GameManager.instance.Localize;
        Assert.Equal(isLocked ? words.GetLocalizeValue("unlock_level", 8) : words.GetLocalizeValue("shop_disconnect_text"),
            Permanent_Tips.instance.Node.FindBelow("Txt_TipsContent")!.Get<Label>()!.Text);
    }

    [Theory]
    [InlineData(4, "4/15 locked locked locked locked locked")]
    [InlineData(30, "all all 0/15 locked locked locked")]
    [InlineData(0, "all all all all all all soon")]
    public void The_list_of_chapters_shows_the_progress(int passed, string cards)
    {
        // Passing 4 levels leaves the first chapter at 4/15, and 30 levels finish two chapters of
        // 15 and put the third at 0/15. TestGame.Level turns 0 into the end of the game, where all
        // six chapters are finished.
        game.GoHome(TestGame.Level(passed));
        game.Press("Btn_Chapter");
        game.Run(1);
        // A card without a configuration is the one that announces further chapters, so it is
        // tested first; it has no progress to read.
        Assert.Equal(cards, string.Join(' ', game.World.Root.GetAll<Sol_ChapterItem>().Select(card =>
            card.Config is null ? "soon" : card.IsUnlock ? Short(card.Node.FindBelow("Txt_Progress")!.Get<Label>()!.Text) : "locked")));
        Assert.Empty(game.Errors);

        // Equal numbers such as 15/15 become "all", which keeps the expected strings free of the
        // length of each chapter, while 4/15 stays as it is.
        static string Short(string progress) => progress.Split('/') is [var passed, var levels] && passed == levels ? "all" : progress;
    }

    [Fact]
    public void After_the_last_level_the_player_is_thanked_once_and_replays_the_latest_gardens()
    {
        int last = 0;
        game.GoHome(passed: 39, () =>
        {
            last = ChapterHelper.MaxLevelId;
            // Replaces the progress set by GoHome with one level short of the end, so the test
            // holds for any number of levels.
            UserDataManager.instance.UserData.MaxPassLevelId = last - 1;
            UserDataManager.instance.UpdateLevelData(last, 1000, 3, ELevelType.Normal);
        });
        // Past the end, the next level is an earlier one to replay. It is remembered here because
        // the page opened below must show the same one.
        int again = UserDataManager.instance.NextLevelId;
        game.RunUntil(() => GameManager.instance.Window.ExistWindow("Page_AllLevelPassed"), 5);
        game.Press("Btn_Continue");
        game.Run(5);
        // Five seconds without another page show that the replayed level does not open by itself
        // after the thanks.
        Assert.True(GameManager.instance.Window.GetUIBase<Page_City>()!.IsFocusWindow);
        // The level is closed without being won, so the second round has to offer the same level
        // again.
        for (int time = 0; time < 2; time++)
        {
            // The log already contains the first thanks, so only lines added from here on may be
            // searched.
            int before = game.Lines.Count;
            game.Press("Btn_Level");
            game.RunUntil(() => GameManager.instance.Window.ExistWindow("Page_LevelDetail"), 5);
            Assert.DoesNotContain("Page_AllLevelPassed opens", game.Lines.Skip(before));
            Assert.Equal($"Level {again}", game.Part("Txt_Title").Get<Label>()!.Text);
            game.Press("Btn_Close");
            Assert.Equal("Play again!", Text("Txt_LevelId"));
        }
    }

    [Theory]
    [InlineData(ELevelType.Normal)]
    [InlineData(ELevelType.Difficult)]
    public void After_the_last_level_the_button_still_announces_hard_levels(ELevelType type)
    {
        // Starts after the last level and raises LevelsAgain until the next level to replay has
        // the wanted type. The loop depends on such a level being among those that are replayed.
        game.GoHome(TestGame.Level(0), () =>
        {
            while (CommonHelper.GetLevelType(UserDataManager.instance.NextLevelId) != (int)type) UserDataManager.instance.UserData.LevelsAgain++;
        });
        // The label reads the same for both types, so the badge is the only sign of a hard level
        // here.
        Assert.Equal(("Play again!", type == ELevelType.Difficult), (Text("Txt_LevelId"), Find("Img_HardBtn").IsActive));
    }

    /// <summary>An update added levels after the player had won the last one.</summary>
    [Fact]
    public void There_are_no_thanks_for_the_last_level_if_an_update_added_more()
    {
        // The tag remains from the time when the player had won the last level. With level 40
        // available after 39, it must not lead to thanks.
        game.GoHome(passed: 39, () => MemoryHelper.SetAllLevelPassedTag(true));
        game.Run(3);
        Assert.False(GameManager.instance.Window.ExistWindow("Page_AllLevelPassed"));
        Assert.Equal("Level 40", Text("Txt_LevelId"));
    }

    /// <summary>The coins for a new account are in the mailbox, and players can create one as soon as they see the home page.</summary>
    [Fact]
    public void The_mailbox_is_open_from_the_first_visit()
    {
        game.GoHome(passed: 2);
        game.Press("Btn_Email");
        Assert.True(GameManager.instance.Window.ExistWindow("Page_Email"));
    }

    /// <summary>The chapters page serves as an example of a feature that is unlocked by a level.</summary>
    [Theory]
    [InlineData(1, "Page_Chapter", "Page_SystemUnlock opens, Page_Chapter opens")]
    [InlineData(1, "", "Page_SystemUnlock opens, Page_LevelDetail opens")]
    [InlineData(0, "", "Page_LevelDetail opens")]
    public void An_unlocked_feature_is_announced_once(int isShowPage, string window, string expected)
    {
        // This dictionary is shared configuration. The entry has to be removed in the finally
        // block, or other tests would meet an unlock at level 12 too.
        IDictionary<string, ConfigSystemUnlock> unlocks = ConfigUtil.ConfigSystemUnlockData.Source;
        unlocks["Page_Chapter"] = new ConfigSystemUnlock
        {
            Id = "Page_Chapter", UnlockLevelId = 12, IsShowPage = isShowPage, OpenWindow = window,
            SystemName = "chapter_title", UnlockTips = "chapter_title", Icon = "icon_chapters",
        };
        try
        {
            game.GoHome(passed: 11, () => UserDataManager.instance.UpdateLevelData(12, 1000, 3, ELevelType.Normal));
            int before = game.Lines.Count;
            game.Run(4);
            // The announcement page waits for the player. Without it, nothing has to be closed
            // before the next level opens.
            if (isShowPage == 1) game.Press("Btn_Continue");
            game.Run(3);
            // The announcement leads to the window of the feature if one is named, and otherwise
            // to the next level. Comparing the whole list also rules out a second announcement.
            Assert.Equal(expected, string.Join(", ", game.Lines.Skip(before).Where(line => line.EndsWith(" opens"))));
            // An empty tag means that no announcement is left over for the next visit.
            Assert.Equal("", MemoryHelper.GetSystemUnlockTag());
            Assert.Empty(game.Errors);
        }
        finally
        {
            unlocks.Remove("Page_Chapter");
        }
    }

    /// <summary>Actions as NAME:TYPE:PAUSE, and the time in seconds at which each starts.</summary>
    [Theory]
    [InlineData("OpenLevelDetailWindow ShowRate DoLevelBtnAnim", "DoLevelBtnAnim 0.2, ShowRate 0.4, OpenLevelDetailWindow 0.7")]
    [InlineData("ShowRate ShowRate", "ShowRate 0.2")]
    [InlineData("ShowStory ShowRate", "ShowRate 0.2")]
    [InlineData("ShowMedalActivityAni:AddScore:1 ShowRate:OpenWindow:1 ShowWheel:OpenWindow:1", "ShowMedalActivityAni 0.2, ShowWheel 1.4, ShowRate 1.6")]
    public void The_home_page_runs_its_actions_in_order(string actions, string expected)
    {
        // Actions start by rank and not in the order they were added, and a second one with the
        // same id is dropped. ShowStory never starts here. A pause counts for AddScore, where the
        // next action starts at 0.2 + 1 + 0.2 = 1.4, but not for OpenWindow, where the next one
        // follows after 0.2 at 1.6.
        game.GoHome(passed: 11);
        double start = game.World.RealTime;
        var begun = new List<string>();
        foreach (string action in actions.Split(' '))
        {
            string[] parts = action.Split(':');
            Home.AddCityAction(new CityActionData
            {
                CityActionId = Enum.Parse<ECityActionId>(parts[0]),
                CityActionType = parts.Length > 1 ? Enum.Parse<ECityActionType>(parts[1]) : ECityActionType.Normal,
                ActionTime = parts.Length > 2 ? float.Parse(parts[2]) : 0,
                CityAction = data =>
                {
                    begun.Add($"{data.CityActionId} {game.World.RealTime - start:0.0}");
                    // Each action completes at once, so the measured gaps come from the queue and
                    // not from the work of the actions.
                    Home.CompleteCityAction(data);
                },
            });
        }
        game.Run(3);
        Assert.Equal(expected, string.Join(", ", begun));
    }

    [Fact]
    public void There_is_at_most_one_invitation_per_visit_to_the_home_page()
    {
        game.GoHome(passed: 11);
        Home.OpenInTurn(ECityActionId.ShowNoAds, "Page_Chapter");
        Home.OpenInTurn(ECityActionId.ShowMedalActivityOpen, "Page_Settings");
        // This page is added last but is the one that opens. The other two are dropped and not
        // merely postponed, as the rounds below show.
        Home.OpenInTurn(ECityActionId.ShowNewChapterUnlockWindow, "Page_Privacy");
        int before = game.Lines.Count;
        // Three pages were requested, so three rounds of waiting and closing give each of them a
        // chance to appear.
        for (int i = 0; i < 3; i++)
        {
            game.Run(2);
            if (!Home.IsFocusWindow) GameManager.instance.Window.ReturnBack();
        }
        Assert.Equal(["Page_Privacy opens"], game.Lines.Skip(before).Where(line => line.EndsWith(" opens")));
    }

    /// <summary>A negative number of days corrects a clock that was ahead.</summary>
    [Theory]
    [InlineData(1, false)]
    [InlineData(2, false)]
    [InlineData(3, true)]
    [InlineData(-400, true)]
    public void An_offer_that_has_opened_by_itself_is_not_repeated_every_evening(int days, bool opens)
    {
        game.GoHome(passed: 11);
        Assert.True(IsOffered(game));
        // The player quits while the page is open.
        game.Quit();
        // The offer rests after it has opened: it stays away after 1 and 2 days and returns after
        // 3. With -400 days the stored time lies in the future, and the offer opens instead of
        // waiting for over a year until the clock catches up.
        game.Clock.Now += TimeSpan.FromDays(days);
        using var next = new TestGame(game);
        next.GoHome();
        next.Run(3);
        Assert.Equal(opens, IsOffered(next));

        // Requests the page and reports whether it opened within a second. It goes through Home,
        // so the given game must be the one that was started last.
        static bool IsOffered(TestGame game)
        {
            Home.OpenInTurn(ECityActionId.ShowWheel, "Page_Privacy");
            game.Run(1);
            return GameManager.instance.Window.ExistWindow("Page_Privacy");
        }
    }

    /// <summary>The second message is queued when the first one closes, before the next action has started.</summary>
    [Fact]
    public void Announcements_open_one_after_the_other()
    {
        game.GoHome(passed: 12);
        // Both messages use the same action id. The second is queued from the closing callback of
        // the first, so the first must have left the queue by then or the second would be dropped
        // as a duplicate.
        Tell("First", () => Tell("Second", null));
        foreach (string news in (string[])["First", "Second"])
        {
            game.Run(1);
            Assert.Equal(news, Text("Txt_Content"));
            GameManager.instance.Window.GetUIBase<Page_Announcement>()!.OnCloseBtnClick();
        }

        static void Tell(string words, Action? then) => Home.OpenInTurn(ECityActionId.ShowAnnounceEmail, nameof(Page_Announcement),
            onClosed: then, args: [new AnnounceInfo { id = words, title = words, content = words }]);
    }

    [Fact]
    public void A_cancelled_action_unblocks_the_player_and_the_next_action()
    {
        game.GoHome(passed: 11);
        bool hasBegun = false;
        // Input is blocked from the moment the action is queued, throughout its delay of one
        // second, and not only once it starts.
        Home.AddCityAction(ECityActionId.ShowMedalActivityOpen, ECityActionType.Normal,
            _ => Assert.Fail("It was dropped"), startDelay: 1, isBlockInteractOnStart: true);
        game.Run(0.5);
        Assert.False(GameManager.instance.Window.IsInteractEnable());
        // Removal comes halfway through the delay, so it has to stop the pending start and also
        // release the block that the action holds.
        Home.RemoveCityAction(ECityActionId.ShowMedalActivityOpen);
        Assert.True(GameManager.instance.Window.IsInteractEnable());
        // This one can start only if the cancelled action no longer occupies the queue.
        Home.AddCityAction(ECityActionId.ShowRate, ECityActionType.Normal, _ => hasBegun = true);
        game.Run(1);
        Assert.True(hasBegun);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_message_that_appears_before_a_blocking_action_can_be_answered()
    {
        game.GoHome(passed: 11);
        bool hasBegun = false;
        Home.AddCityAction(ECityActionId.ShowMedalActivityOpen, ECityActionType.Normal, _ => hasBegun = true, startDelay: 1, isBlockInteractOnStart: true);
        game.Run(0.5);
        // The message appears during the delay, while the action already blocks input. The block
        // has to give way, or the player could never press the button that the action waits for.
        Permanent_Tips.instance.Show("common_notice", "common_ok");
        game.Run(2);
        // The delay ended 1.5 seconds ago, so the open message is the only thing that holds the
        // action back.
        Assert.False(hasBegun);
        game.Press(Permanent_Tips.instance.Node.FindBelow("Btn_Center")!, 2);
        Assert.True(hasBegun);
    }

    [Fact]
    public void A_failing_action_delays_no_other()
    {
        game.GoHome(passed: 11);
        bool hasBegun = false;
        // The action throws and never reports its completion, so the queue has to move on without
        // that call.
        Home.AddCityAction(ECityActionId.ShowMedalActivityOpen, ECityActionType.Normal, _ => throw new InvalidOperationException("the page is broken"));
        Home.AddCityAction(ECityActionId.ShowRate, ECityActionType.Normal, _ => hasBegun = true);
        game.Run(2);
        Assert.True(hasBegun);
        // The failure is still logged, and just once, which shows that the action is not tried
        // again.
        Assert.Single(game.Errors);
    }

    [Fact]
    public void Nothing_opens_while_the_player_reads_a_message_or_another_page()
    {
        game.GoHome(passed: 11);
        bool hasBegun = false;
        // The action is held back first by a message and then by a page, with no time between them
        // in which it could slip through.
        Permanent_Tips.instance.Show("common_notice", "life_shop_full", null, "common_ok");
        Home.AddCityAction(ECityActionId.ShowRate, ECityActionType.Normal, data => hasBegun = true);
        game.Run(1);
        Assert.False(hasBegun);
        Permanent_Tips.instance.Close();
        GameManager.instance.Window.ShowWindow("Page_Privacy");
        game.Run(1);
        Assert.False(hasBegun);
        GameManager.instance.Window.ReturnBack();
        // A short wait is enough, because the action has been ready in the queue all along.
        game.Run(0.3);
        Assert.True(hasBegun);
    }

    [Fact]
    public void An_event_that_ends_while_its_items_are_doubled_does_not_block_the_player()
    {
        game.GoHome(passed: 11);
        UserDataManager.instance.SetInfiniteDoubleBuffLeftTime(60);
        HomeEntrance entrance = Home.Node.GetAll<HomeEntrance>().First(entrance => entrance.Node.IsActiveInTree);
        // The gain has a follow-up, which makes the page block input while the items drop. Take
        // accepts them, and Then reports the end at once.
        Home.AddGain(entrance, new CollectedEventItems
        {
            Action = ECityActionId.ShowMedalActivityAni, Count = 1, Sprite = "star_full", Take = static _ => true, Then = static done => done(),
        });
        game.RunUntil(() => game.World.Root.GetAll<Sol_DoubleBuff>().Any());
        // Hidden just after the doubling has become visible, so the items lose their target in the
        // middle of the animation. The block must be released all the same.
        entrance.Node.IsActive = false;
        game.Run(4);
        Assert.True(GameManager.instance.Window.IsInteractEnable());
    }

    [Fact]
    public void Items_of_an_event_whose_button_has_gone_are_not_shown()
    {
        game.GoHome(passed: 11);
        HomeEntrance entrance = Home.Node.GetAll<HomeEntrance>().First(entrance => entrance.Node.IsActiveInTree);
        bool isTaken = false;
        Home.AddGain(entrance, new CollectedEventItems
        {
            Action = ECityActionId.ShowMedalActivityAni, Count = 1, Sprite = "star_full", Take = _ => isTaken = true,
        });
        entrance.Node.IsActive = false;
        // The queue has to get rid of the gain by itself, although there is no button to drop the
        // items into.
        game.RunUntil(() => !Home.IsHaveAniAdd);
        // Take is what counts the items, so leaving it uncalled means that they were not marked as
        // shown.
        Assert.False(isTaken);
    }

    [Fact]
    public void A_button_with_news_that_has_gone_does_not_delay_the_next_level()
    {
        game.GoHome(passed: 11, () =>
        {
            UserDataManager.instance.UpdateLevelData(12, 1000, 3, ELevelType.Normal);
            HttpWrapper.instance.AddClientAwardEmail(new ClientAwardEmail { From = "newbox_mail", Award = "Prop_5=1" });
        });
        // Makes sure that the mail has queued a guide to its button; without it the rest of the
        // test would prove nothing.
        Assert.True(Home.ExistAction(ECityActionId.TriggerNewbieGuide));
        Find("Btn_Email")!.IsActive = false;
        // The same 1 + 0.8 seconds as after a win without any news, so the guide may not cost
        // extra time.
        game.Run(1.8);
        Assert.True(GameManager.instance.Window.ExistWindow("Page_LevelDetail"));
    }

    [Fact]
    public void Buttons_that_disappear_and_return_while_others_move_end_up_in_their_old_places()
    {
        game.GoHome(passed: 44);
        game.Run(1);
        Node bar = Find("Tran_RightBtnBar")!;
        Node[] buttons = [.. bar.Children];
        // Showing all the buttons first gives each one a settled place to compare with later.
        foreach (Node button in buttons) Home.Show(button, isShown: true);
        game.Run(0.5);
        Vector2[] places = [.. buttons.Select(static button => button.Position)];
        // No time passes between hiding and showing, so each button is called back while it and
        // its neighbours have only begun to move. Places must come from the final layout and not
        // from the positions of that moment.
        foreach (Node button in buttons) Home.Show(button, isShown: false);
        foreach (Node button in buttons) Home.Show(button, isShown: true);
        game.Run(0.5);
        Assert.Equal(places, buttons.Select(static button => button.Position));
    }

    [Fact]
    public void Buttons_stay_in_place_when_a_narrow_window_is_maximised()
    {
        game.Machine.WindowSize = new Vector2(420, 1000);
        game.GoHome(passed: 11);
        Node bar = Find("Tran_LeftBtnBar");
        Vector2 corner = bar.Box!.Offset;
        game.Machine.WindowSize = new Vector2(1920, 1080);
        game.Run();
        // Asks the page to lay out its buttons again for the new window size. The bar must not
        // take on an offset that was measured for the narrow window.
        MessageDispatcher.SendMessage(DispatcherName.UPDATE_CITY_HOME_BTNPOS);
        game.Run(1);
        // Only the vertical offset is compared, with a tolerance of 0.1 for rounding in the
        // layout.
        Assert.Equal(corner.Y, bar.Box.Offset.Y, 0.1f);
    }

    [Fact]
    public void A_button_that_disappears_after_a_delay_fades_out_without_a_gap()
    {
        game.GoHome(passed: 44);
        game.Run(1);
        Node button = Find("Tran_RightBtnBar")!.Children.First(static button => button.IsActive);
        // Even with a delay of 0 the call comes from the running tweens and not from the test, so
        // the fade begins in the middle of an update.
        Tween.Delay(button, 0, () => Home.Show(button, isShown: false));
        game.Run();
        // The button is already inactive but must still be nearly opaque. A value near 0 here
        // would be a visible gap before the fade.
        Assert.InRange(button.InactiveAlpha, 0.9f, 1);
        game.Run(0.5);
        Assert.Equal(0, button.InactiveAlpha);
    }

    [Fact]
    public void The_player_sees_where_items_drop_between_two_pages()
    {
        game.GoHome(passed: 11);
        game.Run(1);
        HomeEntrance entrance = Home.Node.GetAll<HomeEntrance>().First(entrance => entrance.Node.IsActiveInTree);
        Vector2 place = entrance.Node.WorldPosition;
        GameManager.instance.Window.ShowWindow("Page_Privacy");
        game.Run(1);
        // The buttons move aside while another page covers the home page, which is what makes
        // their return worth checking.
        Assert.True(Vector2.Distance(place, entrance.Node.WorldPosition) > 1);
        Home.AddGain(entrance, new CollectedEventItems
        {
            Action = ECityActionId.ShowMedalActivityAni, Count = 1, Sprite = "star_full", Take = static _ => true,
        });
        // The next page is already waiting when the first one closes, so the buttons could easily
        // stay away; the items must bring them back first.
        Home.OpenInTurn(ECityActionId.ShowNewChapterUnlockWindow, "Page_Settings");
        GameManager.instance.Window.ReturnBack();
        game.RunUntil(() => game.World.Root.FindBelow("Sol_Gain") is not null);
        game.Run(0.5);
        // Half a second after the items appear, the button they drop into is back in its place.
        Assert.True(Vector2.Distance(place, entrance.Node.WorldPosition) < 0.01f);
        game.RunUntil(() => GameManager.instance.Window.ExistWindow("Page_Settings"));
    }

    [Fact]
    public void The_buttons_stay_away_when_the_player_goes_on_to_a_level_while_items_drop()
    {
        game.GoHome(passed: 11);
        game.Run(1);
        HomeEntrance entrance = Home.Node.GetAll<HomeEntrance>().First(entrance => entrance.Node.IsActiveInTree);
        GameManager.instance.Window.ShowWindow("Page_Privacy");
        game.Run(1);
        Vector2 away = entrance.Node.WorldPosition;
        Home.AddGain(entrance, new CollectedEventItems
        {
            Action = ECityActionId.ShowMedalActivityAni, Count = 1, Sprite = "star_full", Take = static _ => true,
        });
        // Closes the page and goes on to the level straight away, so sliding the buttons in would
        // only be a distraction.
        GameManager.instance.Window.ReturnBack(1, Home.GoOn);
        game.RunUntil(() =>
        {
            // Compared exactly at each poll, so even the beginning of a movement fails.
            Assert.Equal(away, entrance.Node.WorldPosition);
            return GameManager.instance.Window.ExistWindow("Page_LevelDetail");
        });
    }

    [Theory]
    [InlineData(1, 0.8)]
    [InlineData(5, 1.6)]
    public void The_next_level_leaves_time_to_see_new_items_when_another_page_has_closed(int items, double time)
    {
        game.GoHome(passed: 11);
        GameManager.instance.Window.ShowWindow("Page_Settings");
        game.Run(1);
        Home.AddGain(Home.Node.GetAll<HomeEntrance>().First(entrance => entrance.Node.IsActiveInTree), new CollectedEventItems
        {
            Action = ECityActionId.ShowMedalActivityAni, Count = items, Sprite = "star_full", Take = static _ => true,
        });
        Home.OpenInTurn(ECityActionId.OpenLevelDetailWindow, "Page_LevelDetail");
        GameManager.instance.Window.ReturnBack();
        // The time is measured from the appearance of the items and not from the closing of the
        // page.
        game.RunUntil(() => game.World.Root.FindBelow("Sol_Gain") is not null);
        game.Run(time);
        // One item holds the level back for at least 0.8 seconds and five for 1.6, so each further
        // item adds 0.8 / 4 = 0.2. The wait below sets the upper limit, half a second later.
        Assert.False(GameManager.instance.Window.ExistWindow("Page_LevelDetail"));
        game.RunUntil(() => GameManager.instance.Window.ExistWindow("Page_LevelDetail"), 0.5);
    }

    /// <summary>Plain gains are counted quickly, but the home page waits for one with an award, and shows no invitations after it.</summary>
    [Theory]
    [InlineData(3, false, "+3", "counted 3, invitation, page")]
    [InlineData(36, false, "+36", "counted 36, invitation, page")]
    [InlineData(3, true, "+6", "counted 6, award, page")]
    public void Items_from_levels_drop_into_their_button_before_a_page_covers_it(int count, bool isDoubled, string shown, string order)
    {
        game.GoHome(passed: 11);
        if (isDoubled) UserDataManager.instance.SetInfiniteDoubleBuffLeftTime(60);
        var happened = new List<string>();
        Home.AddGain(Home.Node.GetAll<HomeEntrance>().First(entrance => entrance.Node.IsActiveInTree), new CollectedEventItems
        {
            Action = ECityActionId.ShowMedalActivityAni,
            Count = count,
            Sprite = "star_full",
            Take = twice =>
            {
                // Take is told whether the items count twice and has to do the doubling itself: 3
                // items become 6.
                happened.Add($"counted {(twice ? count * 2 : count)}");
                return true;
            },
            Then = isDoubled ? done =>
            {
                happened.Add("award");
                done();
            }
            : null,
        });
        // Queued together with the gain. After an award this invitation is dropped, while the page
        // below still opens.
        Follow(ECityActionId.ShowRate, "invitation");
        Follow(ECityActionId.ShowVIPWindow, "page");
        game.RunUntil(() => game.World.Root.FindBelow("Sol_Gain")?.Find("Txt_Count")!.Get<Label>()!.Text == shown);
        // Only the gain that ends with an award blocks input; the plain ones let the player carry
        // on.
        Assert.Equal(isDoubled, !GameManager.instance.Window.IsInteractEnable());
        game.RunUntil(() => game.World.Root.FindBelow("Sol_Gain") is null && happened.Contains("page"));
        Assert.Equal(order, string.Join(", ", happened));
        Assert.True(GameManager.instance.Window.IsInteractEnable());
        Assert.Empty(game.Errors);

        // Queues an action that records its name, with a remark if the items are still on the
        // screen. The remark changes the joined text, so the comparison of the order also catches
        // a page that covers the items.
        void Follow(ECityActionId action, string name) => Home.AddCityAction(action, ECityActionType.OpenWindow, data =>
        {
            happened.Add(game.World.Root.FindBelow("Sol_Gain") is null ? name : $"{name} too early");
            Home.CompleteCityAction(data);
        });
    }

    [Theory]
    [InlineData(90000, "1d 1h")]
    [InlineData(86400, "24:00:00")]
    [InlineData(3909, "01:05:09")]
    public void Unlimited_lives_show_a_countdown(long seconds, string expected)
    {
        game.GoHome(passed: 11);
        UserDataManager.instance.SetInfiniteEnergyLeftTime(seconds);
        // Days appear only above 24 hours: 90000 is 86400 + 3600 and gives 1d 1h, but exactly
        // 86400 still reads 24:00:00. 3909 is 3600 + 5 * 60 + 9.
        Assert.Equal(expected, Text("Txt_EnergeCountdown"));
        Assert.True(Find("Img_InfiniteEnergy").IsActive);

        // Ending the unlimited lives brings the number back at once, without any game time
        // passing.
        UserDataManager.instance.StopInfiniteEnergy();
        Assert.Equal("5", Text("Txt_Energy"));
        Assert.False(Find("Img_InfiniteEnergy").IsActive);
    }

    [Theory]
    [InlineData(true, true, "levels_image_six", "62:05")]
    [InlineData(false, true, "levels_image_three", "")]
    public void A_level_shows_how_many_times_it_counts(bool isDouble, bool isHard, string sprite, string time)
    {
        game.GoHome(passed: 11);
        UserDataManager.instance.SetInfiniteDoubleBuffLeftTime(3725);
        Sol_LevelTag tag = Sol_LevelTag.Initialization(Home.Node)!;
        tag.InitData(isDouble, isHard, isBonusLevel: false);
        // The double time is running already, but with no registered event there is nothing to
        // count, so the tag hides.
        Assert.False(tag.Node.IsActive, "no event runs that would count more");

        // One registered item stands for a running event. The list is static, so it is cleared
        // again before the assertions can end the test.
        CommonHelper.DoubleBuffItems.Add(() => ("icon_collect", 1));
        tag.InitData(isDouble, isHard, isBonusLevel: false);
        CommonHelper.DoubleBuffItems.Clear();
        Assert.True(tag.Node.IsActive);
        // A hard level counts three times and a doubled one twice that. The time appears only when
        // doubled, in minutes without hours: 3725 = 62 * 60 + 5.
        Assert.Equal((sprite, time), (Find("Img_Count").Get<Image>()!.Sprite!.Name, tag.Node.FindBelow("Txt_LeftTime")!.Get<Label>()!.Text));
    }

    [Fact]
    public void The_welcome_page_opens_once_and_again_when_the_game_uses_a_server()
    {
        // Removes the stored consent, so that this start is treated as the first one.
        Preferences.DeleteKey("AcceptPrivacyInfo");
        GameManager.Boot(game.World);
        game.RunUntil(() => GameManager.instance.Window?.ExistWindow("Page_Privacy") == true);
        game.Machine.Hit(Key.Escape);
        game.Run(1);
        // Escape must not get past the page: the game stays in the start scene until the player
        // accepts.
        Assert.Equal(ESceneType.Start, GameManager.instance.Scene.CurrentSceneType);

        game.Press("Btn_Accept");
        game.RunUntil(() => GameManager.instance.Scene.CurrentSceneType == ESceneType.BattleScene);
        game.Quit();
        using var next = new TestGame(game);
        GameManager.Boot(next.World);
        next.RunUntil(() => GameManager.instance.Scene?.CurrentSceneType == ESceneType.BattleScene);
        Assert.DoesNotContain("Page_Privacy opens", next.Lines);
        next.Quit();
        // The third start keeps the stored consent but switches the network on. Consent given for
        // play without a server does not cover this, so the page has to return.
        using var online = new TestGame(next);
        (GameConfig.Current.EnableNetwork, GameConfig.Current.RouterUrl) = (true, "http://127.0.0.1:1/get_router");
        GameManager.Boot(online.World);
        online.RunUntil(() => GameManager.instance.Window?.ExistWindow("Page_Privacy") == true);
    }

    /// <summary>
    /// Searches the whole tree and not just the home page. The result can be null in spite of the
    /// return type, and several tests rely on that to check that a garden is absent.
    /// </summary>
    Node Find(string name) => game.World.Root.FindBelow(name)!;

    string Text(string name) => game.Part(name).Get<Label>()!.Text;
}
