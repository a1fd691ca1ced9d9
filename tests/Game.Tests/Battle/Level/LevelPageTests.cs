/*
 * Drives whole levels through their pages, from the choice of helpers to the result, and compares
 * what the pages show with the rules and the player's data. Tests either play moves with PlayHint
 * and Settle, swap chosen pieces on a board written as text, or set the result with LevelGame.End.
 * Window, User and Goals read the current game through its singletons, so they are only valid
 * after a LevelGame or TestGame has been created. Page changes take time, so tests wait for a
 * window or battle status before they press the next button.
 */
using System.Numerics;

namespace Hedgerow.Tests;

/// <summary>The pages around a level, used as a player would.</summary>
public sealed class LevelPageTests
{
    /// <summary>
    /// Bounds the loops that play a level. A level that doesn't end then fails at a check instead
    /// of running forever.
    /// </summary>
    const int MaxMoves = 60;

    static WindowHandler Window => GameManager.instance.Window;

    static UserDataManager User => UserDataManager.instance;

    /// <summary>
    /// Looks the counters up again on each use, and needs an open battle page.
    /// </summary>
    static IEnumerable<Sol_Target_BattleMain> Goals => Window.GetWindow("Page_Battle")!.WindowObj!.GetAll<Sol_Target_BattleMain>();

    /// <summary>Levels whose goals are counted in different ways: pieces that fly, ice that doesn't, objects that fall out.
    /// In the last one, the hedgehog helps.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(6)]
    [InlineData(14)]
    [InlineData(18)]
    [InlineData(39)]
    public void The_counters_of_the_page_match_the_rules(int level)
    {
        using var game = new LevelGame(level);
        for (int move = 0; move < MaxMoves && !game.IsOver; move++)
        {
            // Compares only while the board is at rest, at the start and after Settle. During a
            // flight the page may lag behind the rules.
            BoardCheck.CountersMatch();
            Assert.True(game.PlayHint());
            game.Settle();
        }
        Assert.True(game.IsOver);
        Assert.Empty(game.Errors);
    }

    /// <summary>A few seconds after a turn, the page compares its counters with the rules. By then, the next letter may already be in flight.</summary>
    [Fact]
    public void A_counter_waits_for_pieces_that_are_still_flying()
    {
        using var game = new LevelGame("SoakLevels/Solid.level");
        LevelGame.Rules.useHammerItem(5, 6);
        // Lets the hit begin. Otherwise the next wait could end at once, as the rules may still be
        // waiting for a swap.
        game.Run(0.1);
        game.RunUntil(LevelGame.Rules.isWaitingForSwap);
        game.Run(3.1);
        // The second letter is hit 3.1 seconds after the board has come to rest. At 3.55 seconds
        // it is still flying, so the counter must stay at 4 although the rules have counted it; it
        // drops to 3 on arrival.
        LevelGame.Rules.useHammerItem(0, 2);
        game.Run(0.45);
        Assert.Equal(4, LettersLeft());
        game.Run(2);
        Assert.Equal(3, LettersLeft());

        static int LettersLeft() => Goals.Single(goal => goal.MissionType == MatchThree.MissionTypeEnum.Mission_Mail).Remain;
    }

    [Fact]
    public void Chocolate_from_gifts_counts_for_the_goal_at_once()
    {
        using var game = new LevelGame("""
            moves    20
            goals    all chocolate
            colours  A B C D E
            stars    4000 9000 14000
            gifts    10 chocolate

            board:
              D E B D E C
              E D A E D B
              D g B g D C
              B E D B D E
              D B k D B E

            g: A gift
            k: chocolate
            """);
        // Row 0 is the bottom row. The swap moves the A at (2, 3) down between the two gifts of
        // colour A, and the match opens both. With the one chocolate already on the board, 1 + 2 =
        // 3 remain.
        Assert.True(LevelGame.Rules.trySwapPieces(2, 3, 2, 2));
        game.Run(1);
        Assert.Equal(3, Goals.Single().Remain);
    }

    /// <summary>The first move clears the chocolate. The second one meets the other goal, and then the machine makes new chocolate.</summary>
    [Fact]
    public void Goals_stay_met_if_chocolate_grows_after_the_win()
    {
        using var game = new LevelGame("""
            moves    20
            goals    3 A, all chocolate
            colours  A B C D E
            stars    4000 9000 14000

            board:
              D E B D E A
              E D C E D A
              D C B D A C
              B E D B D E
              E D C B m D
              B C E C D B
              D B k D B E

            m: chocolate machine
            k: chocolate
            """);
        // Brings the C from (2, 2) down to (2, 1), between two others. The row of three lies
        // directly above the chocolate at (2, 0) and clears it. Columns 4 and 5 don't change,
        // which the next move relies on.
        Assert.True(LevelGame.Rules.trySwapPieces(2, 1, 2, 2));
        game.Settle();
        // Moves the A at (4, 4) to column 5, under the two A in rows 5 and 6, which meets the
        // second goal.
        Assert.True(LevelGame.Rules.trySwapPieces(4, 4, 5, 4));
        game.RunUntil(() => LevelGame.Battle.IsMissionComplete);
        // Walks over all 6 × 7 = 42 cells: cell 8, for example, is column 2, row 1. New chocolate
        // must really exist, or the next check would prove nothing.
        Assert.Contains(Enumerable.Range(0, 42), cell => LevelGame.Rules.isExistFixedElement(Ele_Chocolate, cell % 6, cell / 6, 1));
        Assert.All(Goals, goal => Assert.True(goal.Remain <= 0));
    }

    /// <summary>Chocolate in a gift counts for its goal, which has been met by then.</summary>
    [Fact]
    public void Input_stays_on_if_the_bonus_opens_gifts_with_chocolate()
    {
        using var game = new LevelGame("""
            moves    20
            goals    3 C, all chocolate
            colours  A B C D E
            stars    4000 9000 14000
            gifts    10 chocolate

            board:
              D g B D E g
              E D A E D B
              D g B g D C
              C C D C D E
              D g E D g E

            g: A gift
            """);
        // Makes C C C in row 1 and so meets the first goal. The board has no loose chocolate, so
        // the level is won while the gifts are still closed, and only the bonus opens them.
        Assert.True(LevelGame.Rules.trySwapPieces(2, 1, 3, 1));
        game.RunUntil(() => Window.ExistWindow(nameof(Page_BattleSuccess)));
        // A goal that is counted again after the win must not leave the input locked on the result
        // page.
        Assert.True(Window.IsInteractEnable());
    }

    [Fact]
    public void The_first_win_leads_straight_to_the_second_level()
    {
        using var game = new LevelGame(1);
        Finish(game, isWon: true);
        game.RunUntil(() => Window.ExistWindow("Page_BattleSuccess"));
        // The score on the page counts up, so it can be compared with the saved one only after a
        // while.
        game.Run(3);
        Assert.Equal(1, (int)User.UserData.MaxPassLevelId);
        Assert.Equal($"{User.GetLevelData(1)!.Score}", BoardCheck.TextOf(Window.GetWindow("Page_BattleSuccess")!.WindowObj!, "Txt_Score"));
        LevelGame.Click("Btn_Continue");
        game.RunUntil(() => BattleManager.instance is null);
        // The garden covers the page until the curtain has closed.
        Assert.True(GameManager.instance.Scene.Root!.Find("BackGroundParent/Background_Cover") is { IsActive: true, Alpha: 1 });
        game.RunUntil(() => BattleManager.instance is { CurrentLevelId: 2, BattleStatus: EBattleStatus.BattleStatus_Running });
        Assert.Empty(game.Errors);
    }

    /// <summary>Coin levels give no stars.</summary>
    [Theory]
    [InlineData(3)]
    [InlineData(0)]
    public void Rapid_clicks_still_show_the_complete_result_for_a_moment(int stars)
    {
        using var game = new LevelGame(2);
        LevelGame.End(stars: stars);
        game.RunUntil(() => Window.ExistWindow("Page_BattleSuccess"));
        Node page = Window.CurrentWindow!.WindowObj!;
        double seen = 0;
        string score = "";
        // Presses the button every 15 steps until the page stops taking input. The limit of 100
        // steps keeps a page that never closes from hanging the test.
        for (int step = 0; step < 100 && Window.IsInteractEnable(); step++)
        {
            if (step % 15 == 0) LevelGame.Click("Btn_Continue");
            game.Run(World.StepTime);
            string before = score;
            score = BoardCheck.TextOf(page, "Txt_Score");
            // The result is whole when the score is the same as one step before and the stars are
            // visible. With 0 stars the range is empty, so the score alone decides.
            bool isWhole = score == before && Enumerable.Range(1, stars).All(star => page.FindBelow($"Img_Star{star}")!.IsActiveInTree);
            // Measures the last unbroken stretch only: any change of the score sets it back to
            // zero.
            seen = isWhole ? seen + World.StepTime : 0;
        }
        Assert.InRange(seen, 0.3, 0.6);
        Assert.Empty(game.Errors);
    }

    /// <summary>The score still counts up when the last star has landed.</summary>
    [Fact]
    public void A_press_does_not_repeat_the_stars_that_have_landed()
    {
        using var game = new LevelGame(2);
        LevelGame.End();
        game.RunUntil(() => Window.ExistWindow("Page_BattleSuccess"));
        Playback stars = Window.CurrentWindow!.WindowObj!.FindBelow("Tran_Star")!.Get<MotionPlayer>()!.Playback;
        // Waits until the third star's animation is well under way, so that the press comes after
        // the earlier stars have landed.
        game.RunUntil(() => stars is { Current.Name: "Page_BattleSuccess_Tran_Star_Star3_Ani", Time: > 0.2f });
        LevelGame.Click("Btn_Continue");
        // The press may hurry the page, but must not send the animation back to an earlier star.
        Assert.Equal("Page_BattleSuccess_Tran_Star_Star3_Ani", stars.Current!.Name);
        game.RunUntil(() => BattleManager.instance is null);
        Assert.Empty(game.Errors);
    }

    /// <summary>The continue button is in the same place as a button of the home page. Only players who move the pointer want another button.</summary>
    [Theory]
    [InlineData(false, "Page_LevelDetail")]
    [InlineData(true, "Page_Email")]
    public void Rapid_clicks_lead_from_the_result_to_the_next_level(bool moves, string end)
    {
        using var game = new LevelGame(12);
        LevelGame.End();
        game.RunUntil(() => Window.ExistWindow("Page_BattleSuccess"));
        Vector2 place = Window.CurrentWindow!.WindowObj!.FindBelow("Btn_Continue")!.WorldPosition;
        // Clicks for at most 30 × 0.2 = 6 seconds. The loop ends early once the home page exists
        // but has lost the focus, which means that a click has opened another window above it.
        for (int click = 0; click < 30 && Window.GetUIBase<Page_City>() is not { IsFocusWindow: false }; click++)
        {
            // The pointer moves only when the home page is there and loading is over. Until then
            // the clicks stay where the continue button was.
            if (moves && !GameManager.instance.Scene.IsLoadingScene && Window.GetUIBase<Page_City>() is { } home)
                place = home.Node.FindBelow("Btn_Email")!.WorldPosition;
            game.Click(place);
            game.Run(0.2);
        }
        Assert.Equal(end, Window.CurrentWindow!.WindowName);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_level_that_can_not_be_opened_leads_home_and_costs_nothing()
    {
        using var game = new LevelGame(2);
        string prop = CommonHelper.PreLevelProps[0], gift = CommonHelper.PreLevelProps[1];
        int props = User.GetItemCount(prop), gifts = User.GetItemCount(gift), lives = User.GetEnergyCount();
        // Replaces the data of level 3 with JSON that breaks off, so that loading fails after the
        // helpers and the life have been handed over.
        BattleHelper.levelRuntimeDatas[BattleHelper.GetLevelIdStr(3)] = new LevelRuntimeData
        {
            LevelJsonStr = "{ \"column\": 40", ElementDatas = [], MissionDatas = [],
        };
        Enter(3);
        game.RunUntil(() => !GameManager.instance.Scene.IsLoadingScene);
        Assert.Equal((ESceneType.CityScene, "Page_City"), (GameManager.instance.Scene.CurrentSceneType, Window.CurrentWindow!.WindowName));
        // Neither the helper marked as paid nor the other one may be deducted, and no life may be
        // owed for a level that never began.
        Assert.Equal((props, gifts), (User.GetItemCount(prop), User.GetItemCount(gift)));
        Assert.Equal((lives, false), (User.GetEnergyCount(), MemoryHelper.GetBattleEnergyFlag()));
        Assert.Contains(game.Errors, error => error.Contains("invalid JSON"));

        // A failed attempt must not block the next one.
        Enter(2);
        game.RunUntil(() => BattleManager.instance is { CurrentLevelId: 2, BattleStatus: EBattleStatus.BattleStatus_Running });

        void Enter(int level) => SceneLoader.instance.ChangeScene2Battle([new EnterBattleData
        {
            LevelId = level, PreLevelProps = [prop, gift], PaidProps = [prop], CostsLife = true,
        }]);
    }

    [Theory]
    [InlineData(62, "helper_bar")]
    [InlineData(82, "helper_bar_home_6")]
    public void A_replayed_level_has_the_look_of_its_own_garden(int level, string bar)
    {
        using var game = new TestGame();
        game.GoHome(TestGame.Level(0));
        // The player's progress stays as it is and only the level number differs, so the bar has
        // to follow the level and not the garden the player has reached.
        SceneLoader.instance.ChangeScene2Battle([new EnterBattleData { LevelId = level }]);
        game.RunUntil(() => Window.ExistWindow("Page_Battle"));
        game.Run(0.5);
        Assert.Equal(bar, game.World.Root.FindBelow("Img_Bar")!.Get<Image>()!.Sprite!.Name);
    }

    /// <summary>Losing a level and giving it up both cost exactly one life, and the player can try again immediately,
    /// even in the last level.</summary>
    [Theory]
    [InlineData(false, 2)]
    [InlineData(true, 2)]
    [InlineData(false, 100)]
    [InlineData(true, 100)]
    public void A_level_that_is_not_won_costs_a_life_and_can_be_tried_again(bool givesUp, int passed)
    {
        using var game = new LevelGame(3);
        // With 2 levels passed, level 3 is the player's next one; with 100 it is a replay. The
        // value must be the same after the loss.
        User.UserData.MaxPassLevelId = passed;
        MemoryHelper.SetBattleEnergyFlag(true);
        // Remembers the moves of a fresh level, to compare them with those of the second attempt.
        int lives = User.GetEnergyCount(), moves = LevelGame.Rules.getRemainStep();
        if (givesUp)
        {
            Assert.True(game.PlayHint());
            // Pieces are still falling, but nothing may count any more.
            LevelGame.Click("Btn_Pause");
            LevelGame.Click("Btn_GiveUp");
            game.Run(0.2);
            // Btn_Cancel carries out the giving up. The five seconds after it let the falling
            // pieces come to rest, when a late result could charge a second life.
            LevelGame.Click("Btn_Cancel");
            game.Run(5);
        }
        else
        {
            Finish(game, isWon: false);
            LevelGame.Click("Btn_Close");
        }
        game.RunUntil(() => Window.ExistWindow("Page_LevelDetail"));
        // The debt is cleared together with the payment, which keeps the life from being taken
        // twice.
        Assert.Equal((lives - 1, false), (User.GetEnergyCount(), MemoryHelper.GetBattleEnergyFlag()));
        Assert.Equal(passed, (int)User.UserData.MaxPassLevelId);

        game.Run(1);
        LevelGame.Click("Btn_StartGame");
        game.RunUntil(() => BattleManager.instance.BattleStatus == EBattleStatus.BattleStatus_Running);
        // The new attempt starts with all moves and no score, and owes a life again.
        Assert.Equal((moves, 0, true), (LevelGame.Rules.getRemainStep(), LevelGame.Rules.getCurrentScore(), MemoryHelper.GetBattleEnergyFlag()));
        Assert.Equal(["Page_Battle"], new[] { "Page_Battle", "Page_BattlePause", "Page_GiveUpConfirm", "Page_LevelDetail" }.Where(Window.ExistWindow));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Enter_continues_a_paused_level()
    {
        using var game = new LevelGame(2);
        LevelGame.Click("Btn_Pause");
        game.Run(1);
        game.Hit(Key.Enter);
        game.Run(1);
        Assert.Equal(nameof(Page_Battle), Window.CurrentWindow!.WindowName);
    }

    /// <summary>Parts beside the frame, such as the win streak, must not stay until the page is gone.</summary>
    [Fact]
    public void Everything_on_the_pages_before_a_level_fades_with_them()
    {
        using var game = new TestGame();
        game.GoHome(passed: 20);
        game.Press("Btn_Level");
        PropInPlayTests.WinTwice();
        Assert.True(game.Part("Tran_ContinueVictory").IsActive);
        // The store opens above the level page, so it is the current window and has to be closed
        // first. The loop names the pages in that order.
        Window.ShowWindow(nameof(Page_EnergyStore), [false]);
        foreach (string name in (string[])[nameof(Page_EnergyStore), nameof(Page_LevelDetail)])
        {
            game.Run(1);
            UIWindow page = Window.CurrentWindow!;
            Assert.Equal(name, page.WindowName);
            page.TargetUIBase!.OnCloseBtnClick();
            // Starts at 1, so a page that disappears at once, without fading, fails the check
            // below. Afterwards it holds the strongest opacity of the labels and figures in the
            // last step before the page was gone.
            float last = 1;
            for (; Window.CurrentWindow == page; game.Run())
                last = page.WindowObj!.GetAll<Visual>().Where(static part => part is Label or Figure).Max(static part => OpacityOf(part.Node));
            Assert.InRange(last, 0, 0.5f);
        }

        // Multiplies the opacities up to the root: 0.5 inside a parent of 0.5 gives 0.25. An
        // inactive node on the way makes the result 0.
        static float OpacityOf(Node? node) =>
            node is null ? 1 : node.IsActive ? node.Alpha * (node.Pose?.Paint.Tint.A ?? 1) * OpacityOf(node.Parent) : 0;
    }

    [Theory]
    [InlineData(true, "You'll lose a life.")]
    [InlineData(false, "You won't lose a life.")]
    public void Giving_up_shows_whether_a_life_is_lost(bool owesLife, string words)
    {
        using var game = new LevelGame(1);
        MemoryHelper.SetBattleEnergyFlag(owesLife);
        int lives = User.GetEnergyCount();
        LevelGame.Click("Btn_Pause");
        LevelGame.Click("Btn_GiveUp");
        game.Run(0.2);
        Assert.Equal(words, BoardCheck.TextOf(Window.GetWindow("Page_GiveUpConfirm")!.WindowObj!, "Txt_LoseLife"));
        // Btn_Cancel confirms the giving up here, so the owed life is gone right after the click.
        LevelGame.Click("Btn_Cancel");
        Assert.Equal(owesLife ? lives - 1 : lives, User.GetEnergyCount());
    }

    [Theory]
    [InlineData("Prop_fly")]
    [InlineData("InfiniteProp_fly")]
    [InlineData("InfiniteProp_fly Prop_fly")]
    public void Goldfish_appear_once_before_the_goals_are_shown(string fish)
    {
        using var game = new LevelGame(18);
        // Leaves the level that LevelGame has opened and enters it again with the fish, since
        // helpers are handed over on entering.
        BattleManager.instance.QuitGame();
        SceneLoader.instance.ChangeScene2Battle([new EnterBattleData { LevelId = 18, PreLevelProps = [.. fish.Split(' ')] }], loadingTime: 0.1f);
        game.RunUntil(() => Window.ExistWindow(nameof(Page_BattleLevelStart)));
        // The last row passes both kinds of fish and still expects a single use.
        Assert.Equal(1, BattlePropUseControl.instance.PropUseCount);
    }

    [Fact]
    public void Chosen_helpers_are_deducted_and_placed_on_the_board()
    {
        using var game = new LevelGame(18);
        UIController.instance.ShowLevelDetail(18, isRetry: true, selectedProps: ["Prop_3", "Prop_1"]);
        int bombs = User.GetItemCount("Prop_3"), rainbows = User.GetItemCount("Prop_1"), fish = User.GetItemCount("Prop_fly");
        game.Run(1);
        // A double click must neither start the level twice nor deduct the helpers twice.
        game.DoubleClick("Btn_StartGame");
        game.RunUntil(() => BattleManager.instance.BattleStatus == EBattleStatus.BattleStatus_Running);
        game.Settle();
        Assert.Equal((bombs - 1, rainbows - 1, fish), (User.GetItemCount("Prop_3"), User.GetItemCount("Prop_1"), User.GetItemCount("Prop_fly")));
        // Prop_3 makes two special pieces and Prop_1 makes one. Prop_fly wasn't chosen, so its
        // count stays the same.
        Assert.Equal(3,
            BattleManager.instance.ElementObjects.Values.Count(view =>
                view.Get<BattlePieces>()?.Pieces is { EffectType: >= PiecesEffect_Vertical and <= PiecesEffect_Color }));
    }

    /// <summary>Players who press early see less of the plane, but get all helpers.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Chosen_helpers_are_placed_whether_the_plane_is_skipped_or_not(bool isSkipped)
    {
        using var game = new LevelGame(18);
        PropInPlayTests.WinTwice();
        UIController.instance.ShowLevelDetail(18, isRetry: true, selectedProps: ["Prop_3", "Prop_1"]);
        game.Run(1);
        game.DoubleClick("Btn_StartGame");
        // Waits until the helpers of the win streak have been used; a click before that would not
        // test the skipping.
        game.RunUntil(() => BattlePropUseControl.instance.HasUsedContinuousVictoryProp);
        game.Run(0.3);
        if (isSkipped) game.Click(new Vector2(0, 8));
        game.Settle();
        game.Run(4);
        // Three pieces come from the chosen helpers, as without a streak, and two more from the
        // two wins.
        Assert.Equal(5, PropInPlayTests.Specials());
        // The flame has left, and the player can move.
        Assert.False(Window.GetWindow("Page_Battle")!.WindowObj!.FindBelow("Tran_ContinousVictory")!.IsActive);
        Assert.True(TouchManager.instance!.EnableTouch);
    }

    /// <summary>The last helper is tried first. If there is no room for it, smaller ones may still fit.</summary>
    [Theory]
    [InlineData("Prop_3 Prop_1 Prop_3", 3, "Prop_3 Prop_1", "Prop_3")]
    [InlineData("Prop_2", 0, "Prop_2", "")]
    [InlineData("Prop_1 InfiniteProp_3", 1, "Prop_1", "InfiniteProp_3")]
    [InlineData("Prop_12 Prop_13", 0, "", "Prop_12 Prop_13")]
    public void Helpers_wait_until_enough_pieces_can_become_special(string props, int pieces, string taken, string waiting)
    {
        List<string> list = [.. props.Split(' ')];
        // With 3 pieces, the last Prop_3 takes two and Prop_1 the third, so the first Prop_3 has
        // to wait. With 1 piece, InfiniteProp_3 doesn't fit, but Prop_1 does. Prop_2 needs no
        // piece at all.
        Assert.Equal(taken, string.Join(' ', Page_Battle.GetPreLevelProps(list, pieces)));
        // The method removes what it takes from the list it is given, so the list afterwards holds
        // the helpers still waiting.
        Assert.Equal(waiting, string.Join(' ', list));
    }

    /// <summary>Plays to the end, starting shortly before the goals are reached or the moves run out.</summary>
    static void Finish(LevelGame game, bool isWon)
    {
        // Leaves exactly one move: with 20 left, it adds 1 - 20 = -19. A win gets no such shortcut
        // and is played with all moves, so it suits only levels that hints can win.
        if (!isWon) LevelGame.Rules.increaseStep(1 - LevelGame.Rules.getRemainStep());
        for (int move = 0; move < MaxMoves && !game.IsOver; move++)
        {
            Assert.True(game.PlayHint());
            game.Settle();
        }
    }
}
