/*
 * Checks how items are counted during a level, credited after a win and shown as a loss when the
 * player leaves. Enter opens a level with one activity running, and optionally a season pass, both
 * built by Run. Tests then either play hints or report a collected match directly to the battle,
 * which makes the numbers predictable. The results are read from the battle, the user data and
 * TimedEvents, which are shared static instances, so each test begins with Enter.
 */
using System.Numerics;
using MatchThree;

namespace Hedgerow.Tests;

/// <summary>Items of a collection that players find in levels.</summary>
public sealed class CollectionTests
{
    const int PlainLevel = 5;

    static BattleManager Battle => LevelGame.Battle;

    [Theory]
    [InlineData(EActivityType.CollectionA)]
    [InlineData(EActivityType.CollectionB)]
    public void A_won_level_adds_the_items_found_in_it(EActivityType type)
    {
        using LevelGame game = Enter(type);
        // Plays to the end without a limit on moves; running out of hints fails the test.
        while (!game.IsOver)
        {
            Assert.True(game.PlayHint());
            game.Settle();
        }
        // Must be positive, or the comparison below could hold with nothing collected at all.
        int found = Battle.GetCollectItemCount(isGameOver: true);
        Assert.True(found > 0);
        Assert.Equal(found, UserDataManager.instance.GetCollectionCollectionAdd(type));
        Assert.Empty(game.Errors);
    }

    /// <summary>
    /// Seven pieces are reported and four moves remain. CollectionB counts 7 + 4 * 5 = 27, and
    /// three times that, 81, in a difficult level; with the wrong colour only the moves count, 20.
    /// CollectionA counts fish of no colour and one item a move: 7 + 4 = 11, or 4 for a bomb.
    /// Without a collection, the result is 0.
    /// </summary>
    [Theory]
    [InlineData(EActivityType.CollectionB, PiecesType_A, PiecesEffect_None, ELevelType.Normal, 27)]
    [InlineData(EActivityType.CollectionB, PiecesType_A, PiecesEffect_None, ELevelType.Difficult, 81)]
    [InlineData(EActivityType.CollectionB, PiecesType_B, PiecesEffect_Fish, ELevelType.Normal, 20)]
    [InlineData(EActivityType.CollectionA, PiecesType_None, PiecesEffect_Fish, ELevelType.Normal, 11)]
    [InlineData(EActivityType.CollectionA, PiecesType_A, PiecesEffect_Bomb, ELevelType.Normal, 4)]
    [InlineData(EActivityType.ContinueVictory, PiecesType_A, PiecesEffect_Fish, ELevelType.Normal, 0)]
    public void Collected_items_depend_on_pieces_and_moves(EActivityType type, PiecesType color, PiecesEffectType effect, ELevelType level, int count)
    {
        using LevelGame game = Enter(type);
        int before = Battle.GetCollectItemCount(isGameOver: false);
        Battle.CheckCollectActivityItemAnimation(color, effect, Vector2.Zero, 7);
        // Moves and difficulty are set after the pieces were reported, so they can affect only the
        // final count.
        Battle.RemainStep = 4;
        Battle.BattleData.LevelType = level;
        Assert.Equal((0, count), (before, Battle.GetCollectItemCount(isGameOver: true)));
    }

    /// <summary>A helper can win the level before the player makes another move.</summary>
    [Fact]
    public void Moves_added_since_the_last_move_count()
    {
        using LevelGame game = Enter(EActivityType.CollectionB);
        // Uses up the remaining moves, so that only those added below can count.
        LevelGame.Rules.increaseStep(-LevelGame.Rules.getRemainStep());
        Battle.Reborn(0, 5, changeRebornCount: true, changeAdsRebornCount: false, costGold: 0);
        // Each remaining move is worth five items: five moves give 25, and three more make it 40.
        // No swap is made in between, so the count must read the current number of moves.
        Assert.Equal(5 * 5, Battle.GetCollectItemCount(isGameOver: true));
        BattlePropUseControl.instance.AddStep(3, showEffect: false);
        Assert.Equal(8 * 5, Battle.GetCollectItemCount(isGameOver: true));
    }

    /// <summary>The first award requires five items, the next one ten more. If none is within reach, the one of the season pass is shown.</summary>
    [Theory]
    [InlineData(3, false, "Gold=50")]
    [InlineData(6, false, null)]
    [InlineData(9, false, "Gold=80")]
    [InlineData(15, false, null)]
    [InlineData(3, true, "Gold=50")]
    [InlineData(6, true, "Prop_1=1")]
    public void Leaving_a_level_shows_the_items_found_and_the_award_within_reach(int collected, bool hasSeason, string? award)
    {
        using LevelGame game = Enter(EActivityType.CollectionB, hasSeason);
        // The thresholds are 5 and 5 + 10 = 15, and the level adds 7. From 3 the player would
        // reach 10 and the first award, from 9 it would be 16 and the second. From 6 only 13 is
        // reached, and at 15 both awards are already passed.
        UserDataManager.instance.SetCollectionCollectionCount(collected, EActivityType.CollectionB);
        Assert.Empty(TimedEvents.instance.Stakes.Lost);
        Battle.CheckCollectActivityItemAnimation(PiecesType_A, PiecesEffect_None, Vector2.Zero, 7);
        // Read again after the pieces were reported, since the stakes were still empty before.
        LevelStakes stakes = TimedEvents.instance.Stakes;
        Assert.Equal((7, award), (stakes.Lost.Single().Count, stakes.Missed?.Prize.award));
    }

    /// <summary>The next collection may start at the same moment, or even earlier if the calendar contains both.</summary>
    [Theory]
    [InlineData(2, false, CollectionItemType.None)]
    [InlineData(2, true, CollectionItemType.Fish)]
    [InlineData(0, true, CollectionItemType.Fish)]
    public void The_end_of_a_collection_does_not_affect_the_running_level(int hours, bool isFollowed, CollectionItemType next)
    {
        using LevelGame game = Enter(EActivityType.CollectionB);
        // Kept because the same object is loaded again below, next to its successor.
        ActivityInfo ended = TimedEvents.instance.Running<Activity_CollectionB>()!;
        ((TestClock)Device.Clock).Now += TimeSpan.FromHours(hours);
        game.Run(3);
        // The successor is created after the clock has moved, so it still has an hour to run.
        if (isFollowed) TimedEvents.instance.LoadActivityList([ended, Run(EActivityType.CollectionA)], fromServer: true);
        // A plain piece of this colour counts for CollectionB only, so the 7 below shows that the
        // level kept its own collection.
        Battle.CheckCollectActivityItemAnimation(PiecesType_A, PiecesEffect_None, Vector2.Zero, 7);
        Assert.Equal(7, Battle.GetCollectItemCount(isGameOver: false));
        int found = Battle.GetCollectItemCount(isGameOver: true);
        TimedEvents.instance.LevelWon(Battle.BattleData);
        // The win is credited to the collection that the level began with, and nothing goes to its
        // successor.
        Assert.Equal((found, 0), (NewCount(EActivityType.CollectionB), NewCount(EActivityType.CollectionA)));
        Assert.Equal(next, TimedEvents.instance.CollectedItem);
        // A second round, started after the change, must leave the old total as it is.
        TimedEvents.instance.LevelStarted(Battle.BattleData);
        TimedEvents.instance.LevelWon(Battle.BattleData);
        Assert.Equal(found, NewCount(EActivityType.CollectionB));

        static int NewCount(EActivityType type) => UserDataManager.instance.GetCollectionCollectionAdd(type);
    }

    /// <summary>
    /// The caller owns the returned game and must dispose of it.
    /// </summary>
    static LevelGame Enter(EActivityType type, bool hasSeason = false)
    {
        var game = new LevelGame(PlainLevel);
        UserDataManager.instance.UserData.IsJoinedBattlePassActivity = hasSeason;
        TimedEvents.instance.LoadActivityList(hasSeason ? [Run(type), Run(EActivityType.BattlePass)] : [Run(type)], fromServer: true);
        // The level was already open before the activities were loaded. Starting it again, in this
        // order, lets it begin with them.
        Battle.RestartGame();
        Battle.StartGame();
        Battle.StartGameAfterLevelStart();
        game.Settle();
        return game;
    }

    /// <summary>
    /// Builds an activity that ends an hour from the current time of the test clock. Types without
    /// a case of their own become a ContinueVictory, which has no collection.
    /// </summary>
    static ActivityInfo Run(EActivityType type)
    {
        var stages = new ActivityCollectionAwardConfig
        {
            collection_targets = [new() { collection_count = 5, award = "Gold=50" }, new() { collection_count = 10, award = "Gold=80" }],
        };
        ActivityInfo info = type switch
        {
            EActivityType.CollectionA => new Activity_CollectionA { collection_config = stages },
            EActivityType.CollectionB => new Activity_CollectionB { collection_config = stages },
            EActivityType.BattlePass => new Activity_BattlePass
            {
                battlepass_config = new()
                {
                    battlepass_award_free = [new() { count = 1, award = "Prop_1=1" }], battlepass_award_battlepass = [new() { count = 1 }],
                },
            },
            _ => new Activity_ContinueVictory(),
        };
        (info.event_id, info.cycling, info.end_ts) = ((int)type, 1, Device.UnixTime + 3600);
        return info;
    }
}
