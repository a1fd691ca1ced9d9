/*
 * Covers special pieces that a level places at the start and those that boosters create later.
 * Boosters turn plain pieces into special ones, either at random or at given cells, and the tests
 * compare the whole board with a drawing afterwards. Spawners are off in the booster tests, so no
 * new pieces can disturb that drawing.
 */
namespace MatchThree.Tests;

public class BoosterTests
{
    [Fact]
    public void A_level_places_its_special_pieces_at_random_on_every_initial_board()
    {
        for (ulong seed = 1; seed <= 20; seed++)
        {
            using TestBoard board = new("specials 2 bomb, 1 rainbow\ncolours A B C\n. . . . .\n. . . . .\n. . . . .", seed: seed);
            IEnumerable<PiecesEffectType> effects = board.Level.piecesNumberCache.Values.Select(pieces => pieces.EffectType);
            // Sorting the effects makes the result independent of where the pieces were placed.
            Assert.Equal([PiecesEffect_Bomb, PiecesEffect_Bomb, PiecesEffect_Color], effects.Where(effect => effect != PiecesEffect_None).Order());
        }
    }

    [Fact]
    public void A_booster_changes_only_plain_pieces_and_skips_excluded_cells()
    {
        using TestBoard board = new("spawners none\nboard:\nA v *\nC D A\nv: B, vine");
        board.Run();
        // A, C, D and A count. The B under the vine and the cell marked * do not.
        Assert.Equal(4, board.Director.getCouldChangeToEffectPiecesCount());
        // Nine fish are asked for, but with C and the right A excluded only two plain pieces
        // remain. The call still succeeds.
        Assert.True(board.Director.randomChangeToEffectPieces([(PiecesEffect_Fish, 9)], [new CoordinateInt(0, 0), new CoordinateInt(2, 0)]));
        board.Shows("~ B *\nC ~ A");

        Assert.True(board.Run().Director.fixedPosChangeToEffectPieces([(PiecesEffect_Vertical, 1)], [new CoordinateInt(2, 0)]));
        board.Shows("~ B *\nC ~ |");
    }

    /// <summary>The booster targets the lower left cell.</summary>
    [Theory]
    [InlineData("@", "", "v @\n@ |", true)]
    [InlineData("k", "k: D, ice brick", "v @\nD |", true)]
    [InlineData("@", "v: liquorice\nw: liquorice", "l @\n@ l", false)]
    public void A_booster_for_a_cell_without_a_plain_piece_finds_another_or_is_kept(string inCell, string legend, string expected, bool isUsed)
    {
        // Without a legend for w, the C there is the only plain piece the booster can switch to.
        // With liquorice in both places there is none.
        string others = legend.Contains("w:") ? "" : "v: B, vine\nw: C";
        using TestBoard board = new($"spawners none\nboard:\nv @\n{inCell} w\n{others}\n{legend}");
        List<(PiecesEffectType, int)> effects = [(PiecesEffect_Vertical, 1)];
        Assert.Equal(isUsed, board.Run().Director.fixedPosChangeToEffectPieces(effects, [new CoordinateInt(0, 0)]));
        board.Shows(expected.Replace('v', 'B'));
        // A used effect is taken out of the caller's list, and an unused one stays in it.
        Assert.Equal(isUsed ? 0 : 1, effects.Count);
    }
}
