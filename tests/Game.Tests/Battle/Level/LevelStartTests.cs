/*
 * Starts levels by three routes and checks that control returns to the player: a restart message,
 * a scene change with an award page on top, and the buttons of the home screen. A LevelGame hands
 * over a level that is already running, so the tests that use it send RESTART_GAME to see the
 * start again. They clear the list of guides first, because LevelGame fills it with the configured
 * ones on entry, and set up the win streak with PropInPlayTests.WinTwice.
 */
namespace Hedgerow.Tests;

/// <summary>Everything that may be shown before the first move: goldfish, goals or a tutorial, the camera's tour of a large board,
/// the plane of a win streak, and chosen helpers.</summary>
public sealed class LevelStartTests
{
    static readonly string[][] choices = [[], ["Prop_3"], ["Prop_1", "Prop_3", "Prop_fly"]];

    /// <summary>The first level has a tutorial, the second one a large board.</summary>
    [Theory]
    [InlineData(17)]
    [InlineData(93)]
    public void The_player_can_move_after_every_kind_of_start(int level)
    {
        using var game = new LevelGame(level);
        PropInPlayTests.WinTwice();
        // Pairs each list of helpers with no wins and with two, which makes six restarts of one
        // game, so a lock left behind by one start would show in the next.
        foreach ((string[] props, int wins) in choices.SelectMany(static props => new[] { (props, 0), (props, 2) }))
        {
            MemoryHelper.SetContinuousVictoryTimes(wins, checkTriggerCityEvent: false);
            UserDataManager.instance.UserData.Guide.Guides.Clear();
            MessageDispatcher.SendMessage(null, DispatcherName.RESTART_GAME, props.ToList());
            game.RunUntil(() => LevelGame.Battle.BattleStatus == EBattleStatus.BattleStatus_Running);
            game.FollowGuide();
            game.Settle();
            game.Run(2);
            Assert.True(TouchManager.instance!.EnableTouch && GameManager.instance.Window.IsInteractEnable(),
                $"no input with {wins} wins and {string.Join(", ", props)}");
            // Two wins must have used the props of the streak, and none must not. In both cases no
            // chosen helper may still be waiting.
            Assert.Equal((wins > 0, 0), (BattlePropUseControl.instance.HasUsedContinuousVictoryProp, LevelGame.Battle.BattleData.PreLevelProps.Count));
        }
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void The_press_that_closes_the_tutorial_does_not_hurry_the_plane()
    {
        using var game = new LevelGame(31);
        PropInPlayTests.WinTwice();
        UserDataManager.instance.UserData.Guide.Guides.Clear();
        MessageDispatcher.SendMessage(null, DispatcherName.RESTART_GAME, new List<string>());
        game.RunUntil(() => Permanent_Guide.instance.IsGuiding);
        game.Run(1);
        game.Click(Permanent_Guide.instance.Node.FindBelow("Btn_OK")!.WorldPosition);
        // Short enough that a plane nobody hurried is still in the air.
        game.Run(1.2);
        Assert.Single(World.Current.Root.GetAll<PlaneSprite>());
    }

    /// <summary>Without a tutorial, the level shows its goals.</summary>
    [Theory]
    [InlineData(17)]
    [InlineData(18)]
    public void A_level_starts_when_the_player_has_closed_an_award_that_appeared_while_it_was_loading(int level)
    {
        // A LevelGame returns only when the level runs, which is too late here, so the test drives
        // the loading itself.
        using var game = new TestGame();
        game.GoHome(passed: level - 1);
        UserDataManager.instance.UserData.Guide.Guides.Clear();
        SceneLoader.instance.ChangeScene2Battle([new EnterBattleData { LevelId = level }], loadingTime: 0.1f);
        Page_AwardGeneral.Show([new Award(ItemId.Gold, 20)]);
        game.RunUntil(() => BattleManager.instance?.BattleStatus == EBattleStatus.BattleStatus_LevelStart);
        game.Run(3);
        // Three seconds on, the award is still on top and no tutorial has begun below it: the
        // start waits for the page.
        Assert.Equal((nameof(Page_AwardGeneral), false), (GameManager.instance.Window.CurrentWindow!.WindowName, Permanent_Guide.instance.IsShow()));
        game.Press("Btn_Continue");
        game.RunUntil(() => BattleManager.instance!.BattleStatus == EBattleStatus.BattleStatus_Running);
        Assert.Equal(level == 17, Permanent_Guide.instance.IsShow());
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_helper_bought_before_a_level_can_be_taken_along()
    {
        using var game = new TestGame();
        game.GoHome(passed: 20);
        game.Press("Btn_Level");
        game.Press("Sol_Prop_LevelDetail");
        game.Press("Btn_Buy");
        // The second press on the helper must reach the level page, so the test waits until the
        // purchase has led back there.
        game.RunUntil(() => GameManager.instance.Window.CurrentWindow!.WindowName == nameof(Page_LevelDetail));
        game.Press("Sol_Prop_LevelDetail");
        game.Press("Btn_StartGame");
        game.RunUntil(() => BattleManager.instance?.BattleData is not null);
        Assert.Equal(CommonHelper.PreLevelProps.Take(1), BattleManager.instance.BattleData.PreLevelProps);
    }
}
