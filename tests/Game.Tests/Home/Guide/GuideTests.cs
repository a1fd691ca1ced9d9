/*
 * Plays the guides that explain levels and helpers, and checks what the player can do during,
 * between and after their steps. StartLevel and Enter bring a TestGame into a level, GuidedPlayer
 * carries out steps as a player would, and the tests then read the current step, the nodes on the
 * screen and the user's data. Steps are recognized by the ids of their table rows, such as 1211
 * and 1212 in level 12. Tests about closing the game call Quit and build a second TestGame from
 * the first, so that saved progress counts. Time matters throughout, because input is handled
 * differently while a step appears or leaves.
 */
using System.Numerics;
using MatchThree;

namespace Hedgerow.Tests;

public sealed class GuideTests
{
    /// <summary>
    /// Evaluated at each use, so that a test which starts a second TestGame doesn't hold on to an
    /// object of the first.
    /// </summary>
    static Permanent_Guide Guide => Permanent_Guide.instance;

    static UserDataManager User => UserDataManager.instance;

    [Fact]
    public void Only_the_move_of_the_guide_is_accepted_until_the_player_skips_it()
    {
        using var game = new TestGame();
        StartLevel(game, 1);
        int moves = GameDirector.getInstance().getRemainStep();
        // This is not the swap that step 101 asks for. Neither it nor the Escape key may change
        // the step or cost a move.
        GuidedPlayer.Drag(game, new(0, 3), new(0, 4));
        game.Run(1);
        game.Machine.Hit(Key.Escape);
        game.Run(1);
        Assert.Equal((101, moves), (Guide.CurrentGuideConfig?.Id, GameDirector.getInstance().getRemainStep()));

        game.Press(Guide.Node.FindBelow("Btn_Skip")!, 0.5);
        Assert.False(Guide.IsGuiding || Guide.IsShow());
        Assert.True(PictureTool.HintedMove.Play());
        // Skipping step 101 also records the later step 102, so the rest of the guide doesn't come
        // back.
        Assert.Contains(102, User.UserData.Guide.Guides);
        Assert.Empty(game.Errors);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(3)]
    [InlineData(4)]
    [InlineData(5)]
    public void Every_piece_that_the_guide_highlights_for_a_swap_is_matched(int level)
    {
        using var game = new TestGame();
        StartLevel(game, level);
        List<CoordinateInt> swap = GuideCells.Of(Guide.CurrentGuideConfig!.SwapPos);
        // The pieces themselves are remembered, not their cells, because the cells may hold other
        // pieces after the match. The two swapped cells are left out: a plain match of three
        // leaves the two other pieces in the list.
        Pieces[] lit = [.. GuideCells.MatchedBy(swap[0], swap[1]).Where(cell => !swap.Exists(cell.equal)).Select(PieceAt)];
        GuidedPlayer.Drag(game, swap[0], swap[1]);
        game.Run(2);
        // Without this range, an empty list would pass the next check without proving anything.
        Assert.InRange(lit.Length, 2, 9);
        Assert.Empty(lit.Intersect(from column in Enumerable.Range(0, MatchDataPool.TotalNumColumns)
            from row in Enumerable.Range(0, MatchDataPool.TotalNumRows) select PieceAt(new(column, row))));

        static Pieces PieceAt(CoordinateInt cell) => GameDirector.getInstance().piecesAtColumnRow(cell.column, cell.row)!;
    }

    [Fact]
    public void An_introduction_can_not_be_tapped_away_before_it_is_readable()
    {
        using var game = new TestGame();
        StartLevel(game, 39);
        Node anywhere = Guide.Node.FindBelow("Img_Click")!;
        // StartLevel has already let 0.6 pass since the guide started. A press at that moment is
        // ignored, while the one after two more runs of 1 ends the introduction.
        game.Press(anywhere, 1);
        Assert.True(Guide.IsGuiding);
        game.Run(1);
        game.Press(anywhere, 0.5);
        Assert.False(Guide.IsGuiding);

        Guide.StartGuide(39, Permanent_Guide.InBattle);
        // The button obeys the same rule. The first click follows directly on StartGuide and
        // changes nothing, the second comes after Run(0.5) and ends the guide, so IsGuiding has to
        // equal isEarly both times.
        foreach (bool isEarly in (bool[])[true, false])
        {
            Guide.Node.FindBelow("Btn_OK")!.Get<MyButton>()!.Click();
            Assert.Equal(isEarly, Guide.IsGuiding);
            game.Run(0.5);
        }
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void The_gardener_leaves_without_delaying_the_first_move()
    {
        using var game = new TestGame();
        StartLevel(game, 41);
        foreach (int step in (int[])[4101, 4111])
        {
            Assert.Equal(step, Guide.CurrentGuideConfig?.Id);
            GuidedPlayer.Do(game, Guide.CurrentGuideConfig!);
            // There is a pause after the first step only. After step 4111 no time may pass, or the
            // gardener would be gone before the checks below and the move would no longer overlap
            // with her leaving.
            if (step == 4101) game.Run(0.6);
        }
        Assert.True(IsGardenerThere());
        Assert.True(PictureTool.HintedMove.Play());
        game.Run(0.5);
        Assert.Equal(14, GameDirector.getInstance().getRemainStep());
        Assert.False(IsGardenerThere());
        Assert.Empty(game.Errors);

        bool IsGardenerThere() => game.World.Root.FindBelow("GardenerSays") is { IsActiveInTree: true };
    }

    [Fact]
    public void The_darkness_neither_deepens_between_two_steps_nor_covers_the_explained_part_at_the_end()
    {
        using var game = new TestGame();
        StartLevel(game, 41);
        GuidedPlayer.Do(game, Guide.CurrentGuideConfig!);
        // The cut-out layer has to be off as soon as the step is done, before the next step brings
        // its own darkness.
        Assert.False(game.World.Root.FindBelow("ClippingNode")!.IsActive);
        game.Run(0.6);
        Node bar = GameManager.instance.Window.CurrentWindow!.TargetUIBase!.GetGameObject(Guide.CurrentGuideConfig!.SelectedGameObject)!;
        GuidedPlayer.Do(game, Guide.CurrentGuideConfig!);
        // The guide is already hidden here, but the bar still has a canvas that is sorted above
        // it, which keeps the bar clear of the darkness. A missing canvas makes the comparison
        // false. Shortly afterwards the canvas must be gone, so that the bar is drawn in its usual
        // order again.
        Assert.Equal((false, true), (Guide.IsShow(), bar.Get<Canvas>()?.Order > Guide.SortingOrder));
        game.Run(0.2);
        Assert.Null(bar.Get<Canvas>());
    }

    [Fact]
    public void After_reading_an_introduction_the_player_can_continue_with_a_move()
    {
        using var game = new TestGame();
        StartLevel(game, 39);
        // Touch on the board stays off while the introduction can't be dismissed yet, and is on
        // after another run of 1. From then on a move both counts and ends the guide.
        Assert.False(TouchManager.instance!.EnableTouch);
        game.Run(1);
        Assert.True(TouchManager.instance.EnableTouch);
        Assert.True(PictureTool.HintedMove.Play());
        game.RunUntil(() => !Guide.IsGuiding);
        Assert.Empty(game.Errors);
    }

    /// <summary>Neither a swap without a match nor a tap on a piece has lasting effects: all helpers can be used, and the next tap swaps nothing.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Any_input_on_the_board_after_reading_ends_the_introduction(bool swaps)
    {
        using var game = new LevelGame("""
            moves 9
            goals 9 A
            colours A B C D
            stars 4000 9000 14000
            board:
              B C D B C
              C D B C D
              D A A D A
              C B D C B
            """);
        // The guide of level 39 is started by hand on a small board of its own, where the result
        // of a swap is known.
        Guide.StartGuide(39, Permanent_Guide.InBattle);
        game.Run(2);
        // Exchanging these two neighbours lines up no three equal letters, so the swap is accepted
        // but the 9 moves remain. The other case taps one piece, which must not stay selected.
        if (swaps) Assert.True(LevelGame.Battle.TrySwapPieces(0, 0, 1, 0));
        else game.Click(BattleHelper.GetPos(0, 0));
        game.Run(1);
        Assert.False(Guide.IsGuiding || LevelGame.Battle.IsTagSelected);
        Assert.Equal(9, LevelGame.Rules.getRemainStep());
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void An_interrupted_guide_is_repeated_but_gives_its_gift_once()
    {
        using var game = new TestGame();
        StartLevel(game, 12);
        // Counted after the guide has started, so that the gift is included. The same number in
        // the second game shows that the repeated guide hasn't given another one.
        int bombs = User.GetItemCount("Prop_15");
        Assert.Equal(1211, Guide.CurrentGuideConfig?.Id);
        game.Run(1);
        game.Quit();

        // Built from the game that has quit, so it continues with that player's progress instead
        // of starting afresh.
        using var next = new TestGame(game);
        StartLevel(next, 12);
        Assert.Equal((1211, bombs), (Guide.CurrentGuideConfig?.Id, User.GetItemCount("Prop_15")));
        GuidedPlayer.Follow(next);
        // Following the guide to its end uses one helper, and a guide that has been finished is no
        // longer triggered.
        Assert.Equal(bombs - 1, User.GetItemCount("Prop_15"));
        Assert.False(Permanent_Guide.IsTriggerGuideByLevelId(12, Permanent_Guide.InBattle));
    }

    [Fact]
    public void A_guide_is_repeated_if_the_level_was_lost_before_its_end()
    {
        using var game = new TestGame();
        StartLevel(game, 1);
        LevelGame.End(isWon: false);
        // The order matters: the page of the lost level is closed first, then the level is started
        // again from the page that follows.
        foreach (string button in (string[])["Btn_Close", "Btn_StartGame"])
        {
            // A button can be visible before it takes input, so the wait also asks the user
            // interface whether it accepts the node.
            game.RunUntil(() => GameManager.instance.Window.CurrentWindow?.TargetUIBase?.Node.FindBelow(button) is { IsActiveInTree: true } node
                && node.World.Ui.Accepts!(node));
            Assert.False(Guide.IsShow());
            game.Press(button);
        }
        game.RunUntil(() => Guide.IsGuiding);
        Assert.Equal((101, false), (Guide.CurrentGuideConfig?.Id, Permanent_Shade.instance.IsShow()));
        GuidedPlayer.Follow(game);
    }

    [Fact]
    public void A_helper_used_up_before_the_game_closed_is_not_requested_again()
    {
        using var game = new TestGame();
        StartLevel(game, 12);
        game.Quit();

        using var next = new TestGame(game);
        GameManager.Boot(next.World);
        // Waiting for step 1211 in the loaded data shows that the interrupted guide was
        // remembered. The count may be set to zero only after that, since there is no user data to
        // change before it is loaded.
        next.RunUntil(() => User.Exists() && User.UserData.Guide.RealTimeGuides.Contains(1211));
        User.GetProp("Prop_15")!.Count = 0;
        Enter(next, 12);
        next.RunUntil(() => BattleManager.instance.BattleStatus == EBattleStatus.BattleStatus_Running);
        // Gives a guide the time to start by mistake. It would ask for a helper that the player no
        // longer has, and the level could not go on.
        next.Run(1);
        Assert.False(Guide.IsGuiding || Guide.IsShow());
        Assert.False(Permanent_Guide.IsTriggerGuideByLevelId(12, Permanent_Guide.InBattle));
        Assert.True(PictureTool.HintedMove.Play());
    }

    [Fact]
    public void Closing_the_game_while_the_gift_takes_effect_costs_no_helper_of_the_player()
    {
        using var game = new TestGame();
        StartLevel(game, 12);
        int bombs = User.GetItemCount("Prop_15");
        for (int step = 0; step < 2; step++)
        {
            GuidedPlayer.Do(game, Guide.CurrentGuideConfig!);
            game.Run(0.6);
        }
        // This is the moment when the helper has been taken but the guide hasn't ended. The guide
        // must already count as done here: if the game closed now and the guide were repeated, the
        // player would have to spend another helper.
        game.RunUntil(() => User.GetItemCount("Prop_15") < bombs);
        Assert.True(Guide.IsGuiding);
        Assert.False(Permanent_Guide.IsTriggerGuideByLevelId(12, Permanent_Guide.InBattle));
    }

    [Fact]
    public void A_tap_on_the_arrow_selects_the_helper_below_and_a_second_tap_does_not_cancel_it()
    {
        using var game = new TestGame();
        StartLevel(game, 12);
        Node bomb = GameManager.instance.Window.CurrentWindow!.TargetUIBase!.GetGameObject("Prop=Prop_15")!;
        game.Run(0.6);
        // The first press goes to the arrow and selects the helper, the second goes to the
        // helper's own button. In the middle of the guide that second press must not work as a
        // switch, so step 1212 and the selection both remain.
        foreach (Node place in (Node[])[Guide.Node.FindBelow("Btn_Arrow")!, bomb]) game.Press(place, 0.6);
        Assert.Equal((1212, true), (Guide.CurrentGuideConfig?.Id, BattlePropUseControl.instance.IsUsingProp));
        // The hand points at the first cell of the table's list.
        Assert.InRange(Vector2.Distance(BattleHelper.GetPos(4, 4), Guide.Node.FindBelow("Tran_Hand")!.WorldPosition), 0, 0.5f);
        GuidedPlayer.Follow(game);
        Assert.False(Guide.IsShow());
    }

    [Fact]
    public void The_guide_leaves_as_soon_as_the_player_uses_a_new_helper()
    {
        using var game = new TestGame();
        StartLevel(game, 12);
        for (int step = 0; step < 2; step++)
        {
            GuidedPlayer.Do(game, Guide.CurrentGuideConfig!);
            game.Run(0.6);
        }
        // Step 1212 is still the current one while the helper takes effect, so the test looks at
        // the hand and the cut-out layer to see that the guide has left the screen.
        Assert.Equal((1212, false, false),
            (Guide.CurrentGuideConfig?.Id, Guide.Node.FindBelow("Tran_Hand")!.IsActiveInTree, game.World.Root.FindBelow("ClippingNode")!.IsActive));
    }

    [Fact]
    public void The_screen_stays_dark_between_choosing_a_new_helper_and_its_target()
    {
        using var game = new TestGame();
        StartLevel(game, 12);
        game.Run(0.6);
        Node backdrop = Guide.Node.FindBelow("Img_Mask")!;
        // Checked at each step of the game from here on. Either the backdrop or the fully opaque
        // cut-out layer has to be there, so a single bright frame during the change from step 1211
        // to 1212 fails the test.
        game.Stepped = () => Assert.True(backdrop.IsActiveInTree || game.World.Root.FindBelow("ClippingNode") is { IsActiveInTree: true, Alpha: 1 });
        GuidedPlayer.Do(game, Guide.CurrentGuideConfig!);
        game.Run(0.6);
        Assert.Equal(1212, Guide.CurrentGuideConfig?.Id);
    }

    [Fact]
    public void A_step_of_an_unknown_type_is_skipped()
    {
        using var game = new TestGame();
        // StartLevel can't be used here: it waits for a guide to start, which doesn't happen in
        // this test, and it clears the errors that are counted below.
        Enter(game, 31);
        ConfigGuide step = ConfigUtil.ConfigGuideData[3101];
        string type = step.GuideType;
        step.GuideType = "BattleTarge";
        try
        {
            game.RunUntil(() => GameDirector.getInstance().isWaitingForSwap() && !Permanent_Guide.IsTriggerGuideByLevelId(31, Permanent_Guide.InBattle));
        }
        finally
        {
            // The table is reached through a static class and may outlive this game, so the type
            // is put back even if the wait fails. Other tests would otherwise read the changed
            // row.
            step.GuideType = type;
        }
        Assert.False(Guide.IsGuiding || Guide.IsShow());
        Assert.Contains("3101", Assert.Single(game.Errors));
        Assert.True(PictureTool.HintedMove.Play());
    }

    [Fact]
    public void A_level_can_not_be_paused_before_its_guide_or_between_two_steps()
    {
        using var game = new TestGame();
        Enter(game, 2);
        // PressPause returns false, so the wait goes on and tries the button again each time until
        // the guide has started. The call itself lets the time pass between two tries.
        game.RunUntil(() => Guide.IsGuiding || PressPause());
        GuidedPlayer.Drag(game, new(3, 3), new(3, 4));
        // Presses go on while step 201 is still current. The wait would also end if there were no
        // step at all, which is why the id 202 is checked afterwards.
        game.RunUntil(() => Guide.CurrentGuideConfig?.Id != 201 || PressPause());
        Assert.Equal((202, EBattleStatus.BattleStatus_Running), (Guide.CurrentGuideConfig?.Id, BattleManager.instance.BattleStatus));

        bool PressPause()
        {
            if (game.World.Root.FindBelow("Btn_Pause") is { IsActiveInTree: true } pause) game.Press(pause, 0.1);
            else game.Run(0.1);
            Assert.False(GameManager.instance.Window.ExistWindow("Page_BattlePause"));
            return false;
        }
    }

    [Fact]
    public void A_new_helper_can_be_tried_after_hurrying_and_again_after_leaving()
    {
        using var game = new TestGame();
        game.GoHome(passed: 7, beforeHome: () =>
        {
            // Forgets the guides that are done, so that the one for the helper of level 8 can
            // start although seven levels count as passed.
            User.UserData.Guide.Guides.Clear();
            User.AddProp(new Prop { Id = "Prop_1" });
        });
        OpenLevelPage(game);
        // Up to 30 quick presses try to start the level before the guide appears. The guide has to
        // win: step 821 is shown and the helper is still there.
        for (int i = 0; i < 30 && !Guide.IsGuiding; i++) game.Press(game.Part("Btn_StartGame"), 0.05);
        Assert.Equal((821, 1), (Guide.CurrentGuideConfig?.Id, User.GetItemCount("Prop_1")));
        game.Run(1);
        game.Quit();

        using var next = new TestGame(game);
        next.GoHome();
        OpenLevelPage(next);
        next.RunUntil(() => Guide.IsGuiding);
        // An award that arrives now has to wait.
        Page_AwardGeneral.Show([new("Gold", 20)]);
        next.Run(1);
        var helper = Guide.CurrentGuideConfig!.SelectedGameObject;
        Node button = GameManager.instance.Window.CurrentWindow!.TargetUIBase!.GetGameObject(helper)!;
        // The first press selects the helper and ends the guide. The second comes 0.1 later and
        // must not cancel the selection. Selecting alone uses nothing up, so the count stays at 1.
        for (int i = 0; i < 2; i++) next.Press(button, 0.1);
        Assert.Equal((1, false), (User.GetItemCount("Prop_1"), Guide.IsShow()));
        Assert.True(button.Get<Sol_Prop_LevelDetail>()!.Selected);
        // With the guide gone, the award that was held back may open.
        next.RunUntil(() => GameManager.instance.Window.GetUIBase<Page_AwardGeneral>() is not null);
    }

    [Fact]
    public void A_purchase_is_confirmed_after_the_guide_of_a_helper_that_was_just_unlocked()
    {
        using var game = new TestGame();
        game.GoHome(passed: 7, beforeHome: () =>
        {
            User.UserData.Guide.Guides.Clear();
            User.AddProp(new Prop { Id = "Prop_1" });
        });
        game.Run(0.5);
        game.Part("Btn_Level").Get<MyButton>()!.Click();
        game.RunUntil(() => GameManager.instance.Window.CurrentWindow?.WindowName == "Page_LevelDetail");
        // Requested while the level page is open and before its guide starts, so the confirmation
        // has to wait until the guide is over. The last lines then check that the level can still
        // be started.
        GameManager.instance.Window.ShowWindow(nameof(Page_PurchaseScucess), [new PurchaseScucessData([], false, false)]);
        game.RunUntil(() => Guide.IsGuiding);
        Node button = GameManager.instance.Window.CurrentWindow!.TargetUIBase!.GetGameObject(Guide.CurrentGuideConfig!.SelectedGameObject)!;
        game.Press(button, 0.1);
        // The dark backdrop is fading out.
        Assert.InRange(Guide.Node.Find("Tran_Main")!.InactiveAlpha, 0.01f, 0.99f);
        // Neither the unlock animation nor anything else replaces the frame of a selected helper.
        Node frame = button.FindBelow("Img_Frame")!;
        Assert.Equal(("prop_slot_chosen", null), (frame.Get<Image>()!.Sprite!.Name, frame.Pose?.Sprite));
        game.RunUntil(() => GameManager.instance.Window.CurrentWindow?.WindowName == nameof(Page_PurchaseScucess));
        game.Press("Btn_Continue");
        game.Press("Btn_StartGame");
        game.RunUntil(() => BattleManager.instance is not null);
    }

    /// <summary>A helper that was available for a time when it was unlocked isn't unlocked again when its time is over.</summary>
    [Theory]
    [InlineData(12, "Prop_15")]
    [InlineData(20, "Prop_14")]
    public void A_helper_is_unlocked_once_and_before_its_guide_starts(int level, string prop)
    {
        using var game = new TestGame();
        Enter(game, level);
        // The flag is set when the unlocking begins, so it serves as the starting point. After
        // another 0.6 the padlock is still visible and the guide hasn't started, and once the
        // guide does start the padlock has to be gone.
        game.RunUntil(() => User.GetProp(prop) is { IsPlayUnlockAnimation: true });
        Node padlock = GameManager.instance.Window.GetUIBase<Page_Battle>()!.GetGameObject($"Prop={prop}")!.Find("Tran_Lock")!;
        game.Run(0.6);
        Assert.Equal((true, false), (padlock.IsActive, Guide.IsGuiding));
        game.RunUntil(() => Guide.IsGuiding);
        Assert.False(padlock.IsActive);
        // Imitates a helper whose unlocking was recorded on its timed variant alone. The mark on
        // the variant has to be enough for the helper not to count as newly unlocked.
        User.GetProp(prop)!.IsPlayUnlockAnimation = false;
        User.AddProp(new Prop { Id = ItemId.Timed(prop), IsPlayUnlockAnimation = true });
        Assert.False(CommonHelper.IsPropFirstUnlockInTargetLevel(prop, level));
    }

    static void OpenLevelPage(TestGame game)
    {
        game.Press("Btn_Level");
        game.RunUntil(() => GameManager.instance.Window.CurrentWindow?.WindowName == "Page_LevelDetail");
    }

    /// <summary>
    /// Returns when the first step of the level's guide has been on the screen for 0.6. It waits
    /// for a guide, so it suits only levels that start one. Errors from loading are dropped, so
    /// that a test sees just its own.
    /// </summary>
    static void StartLevel(TestGame game, int level)
    {
        Enter(game, level);
        game.RunUntil(() => Guide.IsGuiding);
        game.Run(0.6);
        game.Errors.Clear();
    }

    /// <summary>
    /// Boots the game and returns as soon as the battle of the given level exists, which may be
    /// before the level runs or its guide starts. The scene has to be complete first, because the
    /// user data is changed next. A battle that booting may have opened is ended, and the level
    /// before is set as the last one passed, so that the given level counts as the next.
    /// </summary>
    static void Enter(TestGame game, int level)
    {
        GameManager.Boot(game.World);
        game.RunUntil(() => GameManager.instance.Scene is { IsLoadingScene: false, LoadingState: ESceneLoadingState.Complete });
        BattleManager.instance?.QuitGame();
        User.UserData.MaxPassLevelId = level - 1;
        SceneLoader.instance.ChangeScene2Battle([new EnterBattleData { LevelId = level }], loadingTime: 0.1f);
        game.RunUntil(() => BattleManager.instance is { } battle && battle.CurrentLevelId == level);
    }
}
