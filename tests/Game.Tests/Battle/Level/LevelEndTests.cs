/*
 * Checks what happens between the end of a level and the home page: lives, progress, stars, films,
 * awards and the bonus round. Most tests call LevelGame.End to report a result without playing;
 * the two about the bonus make a real winning move on a small board written as text. From there
 * they let the game's time run, press the buttons of the result pages, and read the player's data
 * and the open windows.
 */
using System.Numerics;

namespace Hedgerow.Tests;

public sealed class LevelEndTests
{
    /// <summary>
    /// Level 6 is the next level for this player, so a win raises the passed level from 5 to 6. A
    /// life is lost only if the level is lost and a life is owed; a win cancels the debt.
    /// </summary>
    [Theory]
    [InlineData(true, true, 0, 6)]
    [InlineData(true, false, 0, 6)]
    [InlineData(false, true, -1, 5)]
    [InlineData(false, false, 0, 5)]
    public void A_loss_costs_a_life_and_a_win_unlocks_the_next_level(bool isWon, bool owesLife, int lives, int passed)
    {
        using var game = new LevelGame(6);
        UserData player = UserDataManager.instance.UserData;
        int before = player.Energy;
        MemoryHelper.SetEnterBattleFlag();
        if (owesLife) MemoryHelper.SetBattleEnergyFlag(true);

        // The rules may report the end twice; only the first counts.
        for (int time = 0; time < 2; time++) LevelGame.End(isWon);
        game.Run(1);
        if (!isWon) LevelGame.Click("Btn_Close");

        Assert.Equal(before + lives, (int)player.Energy);
        Assert.Equal(passed, (int)player.MaxPassLevelId);
        Assert.False(MemoryHelper.GetBattleEnergyFlag());
        // The mark set by SetEnterBattleFlag survives a loss and is removed by a win.
        Assert.Equal(!isWon, MemoryHelper.HasEnterGameFlag());
        Assert.Equal(isWon ? "Page_BattleSuccess" : "Page_LevelDetail", GameManager.instance.Window.GetCurrentWindow()?.WindowName);
    }

    /// <summary>The home page waits until the player leaves the film, or until it has ended.</summary>
    [Theory]
    [InlineData(true, true)]
    [InlineData(false, false)]
    public void A_film_after_the_level_lies_above_the_way_home(bool isWon, bool leavesFilm)
    {
        using var game = new LevelGame(6);
        // The activity ends 9000 seconds from now and covers levels up to 99, with both wins and
        // losses as triggers, so that a film is due after this level whatever its result.
        TimedEvents.instance.LoadActivityList([new Activity_InterstitialAds
        {
            event_id = (int)EActivityType.InterstitialAds, end_ts = Device.UnixTime + 9000,
            data_split_by_level = [new() { max_level = 99, cd_level = 1, max_count = 9, trigger_level_win = true, trigger_level_failed = true }],
        }], fromServer: true);
        LevelGame.End(isWon);
        game.Run(1);
        // After a loss, the first close button leads to another page, whose own Btn_Close then
        // starts the way home.
        if (!isWon) LevelGame.Click("Btn_Close");
        game.Run(4);
        // A double click opens only one film.
        Vector2 button = GameManager.instance.Window.CurrentWindow!.TargetUIBase!.Node.FindBelow(isWon ? "Btn_Continue" : "Btn_Close")!.WorldPosition;
        for (int click = 0; click < 2; click++) game.Click(button);
        game.RunUntil(() => GameManager.instance.Window.ExistWindow(nameof(Page_City)));
        game.Run(2);
        // The home page exists already, but the scene counts as loading for as long as the film is
        // shown.
        Assert.True(InterstitialFilm.instance.IsShow() && GameManager.instance.Scene.IsLoadingScene);
        Assert.Equal(1, MemoryHelper.GetInterstitialAdsPlayTimes());

        // Both ways of ending the film must let the loading finish: Escape, or waiting for its
        // whole length.
        if (leavesFilm) game.Hit(Key.Escape);
        else game.Run(PuppetTheatre.Length);
        game.RunUntil(() => !GameManager.instance.Scene.IsLoadingScene);
        Assert.Null(InterstitialFilm.instance);
    }

    /// <summary>Leaving the level closes all pages.</summary>
    [Fact]
    public void An_award_that_appears_after_a_win_stays_until_the_player_closes_it()
    {
        using var game = new LevelGame(6);
        LevelGame.End();
        game.RunUntil(() => GameManager.instance.Window.GetCurrentUIManager() is Page_BattleSuccess);
        game.Run(0.5);
        LevelGame.Click("Btn_Continue");
        // The award opens just after the click on continue, when the way home has already been
        // requested. It must still be the current window three seconds later.
        Page_AwardGeneral.Show([new Award(ItemId.Gold, 20)]);
        game.Run(3);
        Assert.Equal(nameof(Page_AwardGeneral), GameManager.instance.Window.CurrentWindow!.WindowName);
        game.Hit(Key.Escape);
        game.Run(1);
        // The first click has not taken the player home, so the button has to be pressed again
        // after the award is closed.
        LevelGame.Click("Btn_Continue");
        game.Run(1);
        Assert.Equal(ESceneType.CityScene, GameManager.instance.Scene.CurrentSceneType);
    }

    /// <summary>The record keeps the stars of the first win.</summary>
    [Fact]
    public void A_replayed_level_shows_the_stars_of_the_latest_win()
    {
        using var game = new LevelGame(6);
        UserData player = UserDataManager.instance.UserData;
        // With the highest level passed, winning level 6 is a replay. Its record holds one star,
        // which the page must not show in place of the three just won.
        player.MaxPassLevelId = ChapterHelper.MaxLevelId;
        player.LevelDatas[6] = new LevelData { Id = 6, StarCount = 1 };
        LevelGame.End();
        game.Run(5);
        Node stars = GameManager.instance.Window.GetWindow("Page_BattleSuccess")!.WindowObj!.FindBelow("Tran_Star")!;
        Assert.All([1, 2, 3], number => Assert.True(stars.FindBelow($"Img_Star{number}")!.IsActiveInTree));
        Assert.Equal(1, player.LevelDatas[6].StarCount);
    }

    /// <summary>The last move wins. Special pieces on the board still fire, unless they are covered by ice, and players can skip that.</summary>
    [Theory]
    [InlineData('*', true)]
    [InlineData('v', false)]
    [InlineData('B', false)]
    public void The_bonus_can_be_skipped_without_a_move_left(char piece, bool canSkip)
    {
        using var game = new LevelGame($"""
            moves 1
            goals 3 A
            colours A B C D
            stars 4000 9000 14000
            board:
              B C D B C
              C D {piece} C D
              D B C D B
              A A C A B
            v: B bomb, ice brick 2
            """);
        // Row 0 is the bottom row. Swapping its C and A in columns 2 and 3 gives A A A, which
        // meets the goal with the only move. The piece under test lies two rows higher, at (2, 2),
        // and isn't part of the match.
        Assert.True(LevelGame.Battle.TrySwapPieces(2, 0, 3, 0));
        game.RunUntil(() => GameManager.instance.Window.GetWindow(nameof(Page_BattleMissionComplete)) is not null);
        // The page has to appear and close again first, because the skip button is checked after
        // it.
        game.RunUntil(() => GameManager.instance.Window.GetWindow(nameof(Page_BattleMissionComplete)) is null);
        Assert.Equal(canSkip, GameManager.instance.Window.GetWindow(nameof(Page_Battle))!.WindowObj!.FindBelow("Tran_SkipStep")!.IsActive);
    }

    /// <summary>The rules don't report what is hit after the skip, while the animation of an earlier hit may still be playing.</summary>
    [Fact]
    public void The_bonus_can_be_skipped_while_obstacles_are_hit()
    {
        using var game = new LevelGame("""
            moves 20
            goals 3 A
            colours A B C D
            stars 4000 9000 14000
            board:
              B C n B C
              C D * C D
              D B n D B
              A A C A B
            n: cat nest 2
            """);
        // The three A in the bottom row lie right below the nest at (2, 1), so the winning match
        // also hits an obstacle.
        Assert.True(LevelGame.Battle.TrySwapPieces(2, 0, 3, 0));
        game.RunUntil(() => BattlePoolManager.instance.Spawned.Any(view => view.Get<Figure>()?.Playback.Current?.Name == "2_1"));
        // The animation ends before the background covers the board.
        game.Run(0.25);
        LevelGame.Battle.SetIsSkipBalance();
        game.RunUntil(() => GameManager.instance.Window.ExistWindow(nameof(Page_BattleSuccess)));
        // Leaves time for callbacks of the interrupted animation, whose errors would otherwise be
        // missed.
        game.Run(1);
        Assert.Empty(game.Errors);
    }
}
