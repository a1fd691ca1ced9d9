/*
 * Watches falling pieces step by step and compares the drawn positions with the state of the
 * rules. The tests start a fall with a hint or a chosen swap, then sample the views after each
 * step, either in a loop or in the condition passed to game.RunUntil, which also decides when to
 * stop. Views may run slightly ahead of the rules, and several tests pin down how far. Counters of
 * samples make sure that a test does not pass because nothing fell.
 */
using System.Numerics;
using MatchThree;

namespace Hedgerow.Tests;

/// <summary>
/// Rows count from the bottom, so a piece that falls straight down moves by -1 in rows, and the
/// last line of a board text is row 0.
/// </summary>
public sealed class FallTests
{
    /// <summary>The fraction by which a step may be shorter without being visible.</summary>
    const float Unseen = 0.02f;

    /// <summary>A board on which a swap near the lower edge makes whole columns fall.</summary>
    const string TallColumns = """
        moves 20
        goals 90 A
        colours A B C D E
        stars 4000 9000 14000
        board:
          D E C A B
          E A B C D
          l D A E C
          C B D A E
          D C E B A
          l A B D C
          B D C E B
          C E A D D
          A A C E D
        l: E, fly 1
        """;

    /// <summary>
    /// For each piece, the distance of a step is compared with the one before. After 0.10 and 0.12,
    /// a step of 0.05 counts as landing; a further 0.03 would then fail, as the piece would have
    /// slowed down in mid-air.
    /// </summary>
    [Fact]
    public void Falling_pieces_accelerate_and_never_stop_on_their_way()
    {
        using var game = new LevelGame(10);
        var before = new Dictionary<ulong, (Vector2 Place, float Step)>();
        // In the view, a column lands all at once. The rules take slightly longer.
        var landed = new HashSet<ulong>();
        int seen = 0;
        for (int move = 0; move < 5; move++)
        {
            Assert.True(game.PlayHint());
            for (int step = 0; step < 200; step++)
            {
                game.Run(0);
                foreach ((ulong id, Node view) in LevelGame.Battle.ElementObjects)
                {
                    // Whatever is not falling straight down is forgotten, so its next fall starts
                    // without an old step length.
                    if (view.Get<BattlePieces>()?.Pieces is not { DropState: DropState_Dropping, MoveDirection: { column: 0, row: -1 } })
                    {
                        before.Remove(id);
                        landed.Remove(id);
                        continue;
                    }
                    if (!before.TryGetValue(id, out var last))
                    {
                        // The first sighting has no earlier position, so the step is set to zero
                        // and nothing is checked yet.
                        before[id] = (view.Position, 0);
                        continue;
                    }
                    float way = last.Place.Y - view.Position.Y;
                    // Tested before the piece is marked below, because the last step of a fall may
                    // be cut short by the landing itself.
                    Assert.False(way > 0.01f && landed.Contains(id), $"{view.Name} slowed down on its way and goes on by {way} a step");
                    if (way < last.Step * (1 - Unseen)) landed.Add(id);
                    before[id] = (view.Position, way);
                    seen++;
                }
            }
            game.Settle();
        }
        // Guards against a run in which hardly any piece was seen falling.
        Assert.True(seen > 500);
    }

    [Fact]
    public void Pieces_disappear_into_a_portal_while_they_come_out_of_the_other()
    {
        using var game = new LevelGame("""
            moves 20
            goals 90 A
            colours A B C D E
            stars 4000 9000 14000
            board:
              D E C A B
              E A B C D
              B D A E C
              - - - - -
              B D C E B
              C E A D D
              A A C E D
            portal:
              . . . . .
              . . . . .
              a b c d e
              . . . . .
              A B C D E
              . . . . .
              . . . . .
            """);
        int seen = 0;
        // Completes three A in the bottom row, so columns 0 to 2 have to refill from above.
        Assert.True(LevelGame.Rules.trySwapPieces(2, 0, 2, 1));
        // The condition runs its checks as a side effect and ends the wait once the player could
        // move again.
        game.RunUntil(() =>
        {
            foreach (Pieces copy in LevelGame.Rules._level.transmitCopyList.OfType<Pieces>())
            {
                // The copy made for the passage must be drawn exactly where the rules put it,
                // without running ahead.
                Assert.Equal(new Vector2(copy.CurrentPos.x, copy.CurrentPos.y), ViewOf(copy).Position);
                seen++;
            }
            return LevelGame.Rules.isWaitingForSwap();
        });
        Assert.True(seen > 9);
    }

    /// <summary>On screen, some pieces land before the rules let them rest. They must not lean into another turn then.</summary>
    [Fact]
    public void Pieces_squash_when_they_land_at_an_angle()
    {
        // The four stones block their columns, so the cells below them are filled by pieces that
        // slide in from the columns between.
        using var game = new LevelGame("""
            moves 40
            goals 90 A
            colours A B C D E
            stars 4000 9000 14000
            board:
              . . . . . . .
              . . . . . . .
              . . . . . . .
              s . s . s . s
              . . . . . . .
              . . . . . . .
              . . . . . . .
              . . . . . . .
            s: hard stone 9
            """);
        // Holds pieces that have moved diagonally and not yet come to rest. They stay in it if the
        // fall goes on straight down.
        var sliding = new HashSet<BattlePieces>();
        int landed = 0;
        while (landed < 25 && game.PlayHint())
        {
            game.RunUntil(() =>
            {
                foreach (Node view in LevelGame.Battle.ElementObjects.Values)
                {
                    if (view.Get<BattlePieces>() is not { Pieces: { } pieces } look) continue;
                    // Remove returns true only once, so each landing is checked and counted a
                    // single time, in the step in which the rules let the piece rest.
                    if (pieces is { DropState: DropState_Dropping, MoveDirection: { column: not 0, row: not 0 } }) sliding.Add(look);
                    else if (pieces.DropState == DropState_None && sliding.Remove(look))
                    {
                        Assert.StartsWith("Ani_Pieces_Drop", look.CommonObj.Get<MotionPlayer>()!.Playback.Current!.Name);
                        landed++;
                    }
                }
                return LevelGame.Rules.isWaitingForSwap();
            });
        }
        Assert.Equal(25, landed);
    }

    [Fact]
    public void A_column_falls_without_gaps_and_keeps_its_ladybirds()
    {
        using var game = new LevelGame(TallColumns);
        // The pieces above the bottom one in the left column, from low to high. The match below
        // takes the piece in row 0, so each of them falls by one row.
        Pieces[] column = [.. Enumerable.Range(1, 8).Select(row => LevelGame.Rules.piecesAtColumnRow(0, row)!)];
        ItemFly[] flies = [.. LevelGame.Rules._level.getElementList(Ele_Fly)!.Cast<ItemFly>()];
        // Brings the A of row 1 down to complete three in the bottom row.
        Assert.True(LevelGame.Rules.trySwapPieces(2, 0, 2, 1));
        float widest = 0;
        game.RunUntil(() =>
        {
            // Pairs each piece with the one below it. Views 1.2 tiles apart give a gap of 0.2, and
            // touching ones give 0.
            foreach ((Pieces upper, Pieces lower) in column.Skip(1).Zip(column))
                widest = MathF.Max(widest, (ViewOf(upper).Position.Y - ViewOf(lower).Position.Y) / Cof_TileHeight - 1);
            // Checked from the moment when the lowest piece has reached row 0 in the rules.
            if (column[0].Row == 0) Assert.All(flies, fly => Assert.Equal(ViewOf(fly.AttachPieces!).Position, ViewOf(fly).Position));
            return column[^1] is { Row: 7, DropState: DropState_None };
        });
        // The pieces may start one after another, so a small gap is expected, but it must stay
        // within half a tile.
        Assert.InRange(widest, 0.05f, 0.5f);
    }

    [Fact]
    public void A_piece_drawn_ahead_of_the_rules_waits_if_they_hold_it_back()
    {
        using var game = new LevelGame(TallColumns);
        Pieces held = LevelGame.Rules.piecesAtColumnRow(0, 3)!;
        Node view = ViewOf(held);
        // Vector2 is a value type, so this keeps the starting place while the view moves on.
        Vector2 home = view.Position;
        Assert.True(LevelGame.Rules.trySwapPieces(2, 0, 2, 1));
        game.RunUntil(() => home.Y - view.Position.Y > 0.2f);
        // Proves that the view is ahead: it has already moved by more than 0.2 while the rules
        // still have the piece at rest.
        Assert.Equal(DropState_None, held.DropState);

        // Must be released again below, or the piece could not finish its fall.
        held.increaseDropLock(1);
        float lowest = view.Position.Y;
        for (int step = 0; step < 15; step++)
        {
            game.Run(0);
            // While held, the view may sink by at most one tile and must not jump back up, apart
            // from a tolerance of 0.01.
            Assert.InRange(view.Position.Y, home.Y - Cof_TileHeight, lowest + 0.01f);
            lowest = view.Position.Y;
        }
        held.decreaseDropLock(1);
        game.Settle();
        // After the release, rules and view must agree again, one row below the start.
        Assert.Equal(2, held.Row);
        Assert.Equal(BattleHelper.GetPos(0, 2), view.Position);
    }

    /// <summary>
    /// Expects a block that is on the board and has a view; for others, the null would surface only
    /// where the caller uses the result.
    /// </summary>
    static Node ViewOf(BlockBase block) => LevelGame.Battle.GetElementObject(block.ObjUUID)!;
}
