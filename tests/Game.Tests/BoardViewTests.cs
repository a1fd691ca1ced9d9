/*
 * Plays levels by hint and compares the state that the rules hold with the nodes that show it.
 * Each test makes moves on a LevelGame, lets it settle and calls AssertViewsMatch, which gathers
 * the expected blocks by id and checks them against the battle's views in both directions.
 * StandsInCell, HasView and IsPartOfBoard hold the exceptions to the rule of one view in its own
 * cell. The helpers read the static Rules and Battle, so they need a running game that has come to
 * rest.
 */
using System.Numerics;
using MatchThree;

namespace Hedgerow.Tests;

/// <summary>What the player sees is what the rules know: after every move each piece and obstacle has one view, at rest in its own cell.</summary>
public sealed class BoardViewTests
{
    const int Moves = 14;

    public static TheoryData<int> Levels => [.. Enumerable.Range(1, 40)];

    [Theory]
    [MemberData(nameof(Levels))]
    public void After_every_move_the_views_match_the_board(int level)
    {
        using var game = new LevelGame(level);
        AssertViewsMatch("at the start");
        // The loop ends early when the level is over, and the board of a finished level isn't
        // compared.
        for (int move = 1; move <= Moves && !game.IsOver; move++)
        {
            Assert.True(game.PlayHint());
            game.Settle();
            if (!game.IsOver) AssertViewsMatch($"after move {move}");
        }
        Assert.Empty(game.Errors);
    }

    /// <summary>Levels that no player gets: together they hold every obstacle, at every level of damage.</summary>
    [Theory]
    [InlineData("Covers")]
    [InlineData("Growing")]
    [InlineData("Large")]
    [InlineData("Machines")]
    [InlineData("Pieces")]
    [InlineData("Solid")]
    [InlineData("Specials")]
    [InlineData("Striking")]
    [InlineData("Wide")]
    public void So_do_those_of_every_obstacle_there_is(string level)
    {
        using var game = new LevelGame($"SoakLevels/{level}.level");
        int moves = 0;
        // PlayHint stands last because it makes the move: it must not run once the limit of 28 or
        // the end of the level is reached. Having no hint ends the loop here, where the test above
        // would fail.
        while (moves < Moves * 2 && !game.IsOver && game.PlayHint())
        {
            TapEverything();
            game.Settle();
            // The count rises inside the message, so a move that ends the level isn't counted. A
            // level that ends on its fifth move gives 4 and fails the check below.
            if (!game.IsOver) AssertViewsMatch($"after move {++moves}");
        }
        Assert.True(moves >= 5, $"{level} ended after {moves} moves");
        Assert.DoesNotContain(game.Errors, line => line.Contains("has no"));
    }

    [Theory]
    [InlineData(16, 0.3)]
    [InlineData(15, 1.2)]
    [InlineData(26, 1)]
    [InlineData(30, 0.5)]
    [InlineData(36, 0.7)]
    [InlineData(40, 0.4)]
    public void A_restart_in_the_middle_of_a_move_leaves_nothing_of_it(int level, double seconds)
    {
        using var game = new LevelGame(level);
        // All three attempts use the same game, so anything that one restart leaves behind is
        // still there for the next comparison.
        for (int attempt = 0; attempt < 3; attempt++)
        {
            Assert.True(game.PlayHint());
            // Stops part of the way through the move, without settling, so that the restart meets
            // pieces and effects still in motion.
            game.Run(seconds);
            MessageDispatcher.SendMessage(null, DispatcherName.RESTART_GAME, new List<string>());
            game.Settle();
            AssertViewsMatch($"after restart {attempt + 1}");
        }
        Assert.Empty(game.Errors);
    }

    static void TapEverything()
    {
        for (int column = 0; column < MatchDataPool.TotalNumColumns; column++)
            for (int row = 0; row < MatchDataPool.TotalNumRows; row++)
                foreach (ItemBase item in LevelGame.Rules.itemsAtColumnRow(column, row)?.getWholeItems() ?? []) LevelGame.Battle.ClickElement(item);
    }

    static void AssertViewsMatch(string when)
    {
        // Problems are collected and reported together, so one failure shows the whole state of
        // the board.
        var problems = new List<string>();
        // Keyed by id and filled by assignment, so an item that several cells report counts once
        // and doesn't throw.
        var expected = new Dictionary<ulong, BlockBase>();
        for (int column = 0; column < MatchDataPool.TotalNumColumns; column++)
        {
            for (int row = 0; row < MatchDataPool.TotalNumRows; row++)
            {
                if (LevelGame.Rules.piecesAtColumnRow(column, row) is { } pieces) expected[pieces.ObjUUID] = pieces;
                foreach (ItemBase item in LevelGame.Rules.itemsAtColumnRow(column, row)?.getWholeItems() ?? [])
                    if (HasView(item)) expected[item.ObjUUID] = item;
            }
        }
        foreach ((ulong id, BlockBase block) in expected)
        {
            Node? view = LevelGame.Battle.GetElementObject(id);
            // A missing or inactive view must be ruled out first, since the next branches read its
            // position and scale. Each block reports one problem at most.
            if (view is not { IsActiveInTree: true }) problems.Add($"{block} has no view");
            else if (StandsInCell(block) && Vector2.Distance(view.Position, BattleHelper.GetPos(block.Column, block.Row)) > 0.01f) problems.Add($"{block} is seen at {view.Position}");
            else if (block is Pieces && view.Scale != Vector2.One) problems.Add($"{block} is seen at size {view.Scale}");
        }
        // The opposite direction: a view whose block has left the board is found here, as the loop
        // above looks up expected ids alone.
        foreach ((ulong id, Node view) in LevelGame.Battle.ElementObjects)
            if (!expected.ContainsKey(id)) problems.Add($"'{view.Name}' ({view.Components[0].GetType().Name}) at {view.WorldPosition} shows nothing that is on the board");
        // Pooled nodes that aren't registered as views, such as effects, escape both loops above
        // and are checked by their ancestry.
        foreach (Node node in BattlePoolManager.instance.Spawned)
            if (!IsPartOfBoard(node)) problems.Add($"'{node.Name}' at {node.WorldPosition} was left behind");
        if (TouchManager.instance is not { EnableTouch: true } || !World.Current.Ui.IsOn) problems.Add("The player can't press anything");
        Assert.True(problems.Count == 0, $"{when}:\n{string.Join('\n', problems)}");
    }

    /// <summary>Large things, things at the edge of a cell, and boxes that hang on their pieces stand elsewhere.</summary>
    static bool StandsInCell(BlockBase block) => block is not ItemMultiLink
        && block is not ItemBase { ItemType: ItemType_Transmit or ItemType_CollectionHole or ItemType_Fence or ItemType_BearBottomIce or ItemType_Curtain or ItemType_IceBox };

    /// <summary>A view, something below one, a block of a surface, a link between candies, or the long trail of a letter.</summary>
    static bool IsPartOfBoard(Node node)
    {
        if (node.Get<Picture>() is not null || node.Get<BattlePieces>()?.PiecesSprite.Sprite?.Name == "Item_BlackCandy_0" || node.Name == "fx_envelope_trial") return true;
        // Starts with the node itself, so a view counts as part of the board as well as what hangs
        // below it.
        for (Node? above = node; above is not null; above = above.Parent)
            if (LevelGame.Battle.ElementObjects.Values.Contains(above)) return true;
        return false;
    }

    /// <summary>Surfaces are drawn on the corners of cells, large things once, and some not at all.</summary>
    static bool HasView(ItemBase item) => item switch
    {
        ItemMultiLink { RealityObject: not null } => false,
        ItemWhiteChoc => item.ItemLevel == 2,
        _ => item.ItemType is not (ItemType_Chocolate or ItemType_Jam or ItemType_Cat or ItemType_PiecesCreate or ItemType_RoadFinal
            or ItemType_DoubleBox or ItemType_MagicStone or ItemType_MagicBox or ItemType_RocketShell or ItemType_CollectionCreator or ItemType_Drill),
    };
}
