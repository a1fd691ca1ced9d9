/*
 * Sets off special pieces in a plain level and checks that the effects end, go back to their pools
 * and lie where they should. Fire prepares the pieces with Make and then taps or swaps them, and
 * AssertOnlyPiecesAreOut compares the spawned nodes with the views that the battle still knows.
 * That comparison makes sense only after game.Settle, as running effects are rightly out of the
 * pool. Other tests look at outlines, flight paths and the shaking camera.
 */
using System.Numerics;
using MatchThree;

namespace Hedgerow.Tests;

/// <summary>Checks that all effects in a level are returned to their pools.</summary>
public sealed class EffectTests
{
    const int PlainLevel = 5;

    /// <summary>
    /// A single effect is tapped, while a pair is swapped. PiecesEffect_None as the second means a
    /// swap with the piece that already lies there.
    /// </summary>
    [Theory]
    [InlineData(PiecesEffect_Vertical)]
    [InlineData(PiecesEffect_Bomb)]
    [InlineData(PiecesEffect_Fish)]
    [InlineData(PiecesEffect_Vertical, PiecesEffect_Horizontal)]
    [InlineData(PiecesEffect_Bomb, PiecesEffect_Vertical)]
    [InlineData(PiecesEffect_Bomb, PiecesEffect_Bomb)]
    [InlineData(PiecesEffect_Fish, PiecesEffect_Fish)]
    [InlineData(PiecesEffect_Fish, PiecesEffect_Bomb)]
    [InlineData(PiecesEffect_Color, PiecesEffect_None)]
    [InlineData(PiecesEffect_Color, PiecesEffect_Bomb)]
    [InlineData(PiecesEffect_Color, PiecesEffect_Fish)]
    [InlineData(PiecesEffect_Color, PiecesEffect_Color)]
    public void Special_pieces_leave_nothing_behind(PiecesEffectType one, PiecesEffectType? other = null)
    {
        using var game = new LevelGame(PlainLevel);
        // Messages from opening the level are dropped, so that only those caused by the effect
        // count.
        game.Errors.Clear();
        Fire(one, other);
        game.Settle();
        AssertOnlyPiecesAreOut();
        // Piece views come from a pool too, so a fish sprite left at an angle would show up on a
        // later piece.
        Assert.All(World.Current.Root.GetAll<BattlePieces>(), view => Assert.Equal(0, view.FishSprite.Node.Rotation));
        Assert.Empty(game.Errors);
    }

    /// <summary>
    /// The times cut the combination off at different stages, so different effects are under way
    /// when the restart comes.
    /// </summary>
    [Theory]
    [InlineData(0.2)]
    [InlineData(0.7)]
    [InlineData(1.2)]
    public void A_restart_stops_running_effects(double seconds)
    {
        using var game = new LevelGame(PlainLevel);
        game.Errors.Clear();
        Fire(PiecesEffect_Color, PiecesEffect_Fish);
        game.Run(seconds);
        // These three calls begin the level anew in the same game and must come in this order.
        LevelGame.Battle.RestartGame();
        LevelGame.Battle.StartGame();
        LevelGame.Battle.StartGameAfterLevelStart();
        game.Settle();
        AssertOnlyPiecesAreOut();
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Everything_that_the_pools_list_can_be_created()
    {
        using var game = new LevelGame(PlainLevel);
        // The name is the message of the assertion, so a failure tells which prefab could not be
        // created.
        foreach ((int id, string name) in BattlePoolHelper.BattlePrefabs) Assert.True(BattlePoolManager.instance.SpawnGameObject(id) is not null, name);
        Assert.Empty(game.Errors);
    }

    /// <summary>
    /// A null template means that the piece must have no outline at all, as for the colour effect.
    /// </summary>
    [Theory]
    [InlineData(PiecesEffect_None, "ani_pieces_outline")]
    [InlineData(PiecesEffect_Vertical, "fx_bg_HV")]
    [InlineData(PiecesEffect_Bomb, "fx_bg_zhadan")]
    [InlineData(PiecesEffect_Fish, "fx_bg_feiji")]
    [InlineData(PiecesEffect_Color, null)]
    public void An_outline_lies_on_its_piece(PiecesEffectType effect, string? template)
    {
        using var game = new LevelGame(PlainLevel);
        Make(4, 4, effect);
        Node? outline = BattleHelper.GetEffectPiecesOutline(LevelGame.Rules.piecesAtColumnRow(4, 4));
        // Covers the missing outline as well: null equals only null. The position is then checked
        // only if there is an outline.
        Assert.Equal(template, outline?.Name);
        if (outline is not null) Assert.Equal(BattleHelper.GetPos(4, 4), outline.WorldPosition);
        Assert.Empty(game.Errors);
    }

    /// <summary>A horizontal line piece is the rotated picture of a vertical one.</summary>
    [Theory]
    [InlineData(PiecesEffect_Vertical)]
    [InlineData(PiecesEffect_Horizontal)]
    [InlineData(PiecesEffect_Bomb)]
    public void The_outline_of_a_marked_piece_follows_its_picture(PiecesEffectType effect)
    {
        using var game = new LevelGame(PlainLevel);
        Make(4, 4, effect);
        BattlePieces view = BattleManager.ViewOf(LevelGame.Rules.piecesAtColumnRow(4, 4))!;
        view.ShowEfffectPiecesOutline();
        game.Run(0.3);
        // Comparing whole matrices covers rotation and scale as well as position, which matters
        // for the rotated horizontal piece.
        Assert.Equal(view.ShownSprite.Node.WorldMatrix, view.OutlineSprite.Node.WorldMatrix);
        view.ResetData();
        // After the reset, the outline must have no offset or rotation of its own, or the next
        // piece to use this view would inherit it.
        Assert.Equal(view.CommonObj.WorldMatrix, view.OutlineSprite.Node.WorldMatrix);
    }

    [Fact]
    public void A_matched_chameleon_shrinks_like_its_neighbours()
    {
        using var game = new LevelGame("""
            moves 20
            goals 90 E
            colours A B C D E
            stars 4000 9000 14000
            board:
              D E C A B
              E C D B E
              D B a E C
              A A B C D
            a: A chameleon
            """);
        // The views are taken before the swap, while the chameleon is still at column 2, row 1,
        // counted from the bottom.
        BattlePieces[] views = [.. Enumerable.Range(0, 2).Select(column => BattleManager.ViewOf(LevelGame.Rules.piecesAtColumnRow(column, 0))!),
            BattleManager.ViewOf(LevelGame.Rules.piecesAtColumnRow(2, 1))!];
        // Moves the chameleon down beside the two A of the bottom row, which completes the match.
        Assert.True(LevelGame.Rules.trySwapPieces(2, 1, 2, 0));
        // Stops at the moment when the first piece starts to shrink, so the other two must be
        // playing the same motion at that time and not later.
        game.RunUntil(() => MotionOf(views[0]) == "Ani_Pieces_Disappear");
        Assert.All(views, view => Assert.Equal("Ani_Pieces_Disappear", MotionOf(view)));

        static string? MotionOf(BattlePieces view) => view.CommonObj.Get<MotionPlayer>()!.Playback.Current?.Name;
    }

    /// <summary>During the bonus, a fish may even target the cell that it starts from.</summary>
    [Fact]
    public void Fish_have_a_path_to_every_cell_of_a_board()
    {
        using var game = new LevelGame(PlainLevel);
        // The arguments are distances, not cells. On a board of 9 by 9, they run from -8 to 8 in
        // both directions, and 0, 0 is the fish that targets its own cell.
        for (int columns = -8; columns <= 8; columns++)
            for (int rows = -8; rows <= 8; rows++) Assert.NotNull(FishMovingBase.GetMovingData(columns, rows));
    }

    [Fact]
    public void Rockets_have_a_path_to_every_cell_and_arrive_in_time()
    {
        using var game = new LevelGame(PlainLevel);
        // Unlike the fish, rockets look up their path by the target cell, so 81 cells cover the
        // board.
        for (int column = 0; column < 9; column++)
            for (int row = 0; row < 9; row++) Assert.NotNull(BezierRandomMatchPropBullet.GetMovingData(column, row));

        var rocket = BattlePoolManager.instance.SpawnParticle(EBattleParticleType.Effect_random_prop_bullet)!.Get<RandomMatchPropBullet>()!;
        rocket.BulletStartPosition = new Vector2(0, -8);
        rocket.Setup(0, 4, 4);
        bool hasArrived = false;
        // The flight is to take 0.8 seconds. The callback must not have come after 0.7, but must
        // have come after 0.9.
        rocket.ShootTarget(0.8f, _ => hasArrived = true);
        game.Run(0.7);
        Assert.False(hasArrived);
        game.Run(0.2);
        Assert.True(hasArrived);
        // The callback alone does not show that the rocket is drawn at its target, so the distance
        // is checked too.
        Assert.True(Vector2.Distance(rocket.TargetPosition, rocket.Node.WorldPosition) < 0.001f);
    }

    [Fact]
    public void The_board_shakes_with_an_explosion_and_returns_to_its_place()
    {
        using var game = new LevelGame(PlainLevel);
        // The shake moves the camera and not the pieces, so its position is what the test watches.
        Node view = World.Current.Camera.Node;
        Fire(PiecesEffect_Bomb, null);
        game.Run(0.1);
        // The shake starts with a delay: nothing moves after 0.1 seconds, but the camera is
        // displaced after 0.3.
        Assert.Equal(Vector2.Zero, view.Position);
        game.Run(0.2);
        Assert.NotEqual(Vector2.Zero, view.Position);
        game.Settle();
        // Gives the shake time to fade out, since the camera must be back at exactly zero.
        game.Run(1);
        Assert.Equal(Vector2.Zero, view.Position);
        // Empty cells are skipped. The small tolerance allows for rounding in the positions.
        for (int row = 0; row < MatchDataPool.TotalNumRows; row++)
            for (int column = 0; column < MatchDataPool.TotalNumColumns; column++)
                if (LevelGame.Rules.piecesAtColumnRow(column, row) is { } pieces)
                    Assert.True(Vector2.Distance(BattleHelper.GetPos(column, row), LevelGame.Battle.GetElementObject(pieces.ObjUUID)!.WorldPosition) < 0.001f);
    }

    /// <summary>Fires a special piece, or swaps two, in the middle of the board.</summary>
    static void Fire(PiecesEffectType one, PiecesEffectType? other)
    {
        (int column, int row) = (4, 4);
        // The effect must be in place before the tap or swap, and both cells need a piece, because
        // Make does not check for null.
        Make(column, row, one);
        if (other is null)
        {
            Assert.True(LevelGame.Rules.tryClickEffectPiecesMatch(column, row));
            return;
        }
        if (other != PiecesEffect_None) Make(column + 1, row, other.Value);
        Assert.True(LevelGame.Battle.TrySwapPieces(column, row, column + 1, row));
    }

    /// <summary>
    /// Changes the piece in the rules and then redraws it; without the second call, the view would
    /// still show the old picture.
    /// </summary>
    static void Make(int column, int row, PiecesEffectType effect)
    {
        Pieces pieces = LevelGame.Rules.piecesAtColumnRow(column, row)!;
        pieces.changePiecesEffect(effect);
        LevelGame.Battle.UpdatePiecesSprite(pieces);
    }

    static void AssertOnlyPiecesAreOut()
    {
        var views = LevelGame.Battle.ElementObjects.Values.ToHashSet();
        // Nodes are turned into text so that a failure lists the name and place of each one left
        // behind.
        Assert.Equal([], BattlePoolManager.instance.Spawned.Where(node => !views.Contains(node)).Select(node => $"{node.Name} at {node.WorldPosition}"));
    }
}
