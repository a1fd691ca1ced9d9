/*
 * Checks how a chameleon picks its next colour under two values of Cof_ChameleonType. The tests
 * call the colour change directly after the board has settled, without making swaps. With 1 it
 * switches between two colours, with 2 it takes a different one each time.
 */
namespace MatchThree.Tests;

public class ChameleonTests
{
    const string Board = """
        colours A B C D
        spawners none
        board:
        A B A A
        C D C B
        B A B k
        k: C chameleon
        """;

    /// <summary>
    /// Returns five colours: the one at the start and one after each of four turns. Every turn must
    /// report a change.
    /// </summary>
    static List<PiecesType> ColoursOverTurns(int type)
    {
        using TestBoard board = new(Board, () => Cof_ChameleonType = type);
        Pieces chameleon = board.Run().Level.piecesNumberCache.Values.Single(pieces => pieces.EffectType == PiecesEffect_Chameleon);

        List<PiecesType> colours = [chameleon.PiecesType];
        for (int turn = 0; turn < 4; turn++)
        {
            board.Director.consumeStep();
            Assert.True(board.Director.getMatchControl().picesChameleon());
            colours.Add(chameleon.PiecesType);
        }

        return colours;
    }

    [Fact]
    public void A_chameleon_alternates_between_two_colours()
    {
        List<PiecesType> colours = ColoursOverTurns(1);
        Assert.NotEqual(colours[0], colours[1]);
        Assert.Equal([colours[0], colours[1], colours[0], colours[1], colours[0]], colours);
    }

    [Fact]
    public void A_chameleon_takes_another_colour_that_makes_no_match()
    {
        List<PiecesType> colours = ColoursOverTurns(2);
        // Only neighbours in the list have to differ, so an earlier colour may return.
        for (int turn = 1; turn < colours.Count; turn++) Assert.NotEqual(colours[turn - 1], colours[turn]);

        using TestBoard board = new("colours A B C\nspawners none\nboard:\nC A B\nB C A\nA A k\nk: B chameleon", () => Cof_ChameleonType = 2);
        Assert.True(board.Run().Director.getMatchControl().picesChameleon());
        // B is its present colour and A would complete A A A in the bottom row, so C is the only
        // choice.
        board.Shows("C A B\nB C A\nA A C");
    }

    [Fact]
    public void A_chameleon_without_another_colour_keeps_its_own()
    {
        using TestBoard board = new("colours C D\nspawners none\nboard:\nA B D\nB * k\nk: C chameleon", () => Cof_ChameleonType = 1);
        // With D switched off, C is the only colour left. The call must report that nothing
        // changed.
        board.Level.normalPiecesTypeEnable[PiecesType_D] = false;
        Assert.False(board.Run().Director.getMatchControl().picesChameleon());
    }
}
