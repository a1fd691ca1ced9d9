/*
 * Loads variants of the shipped tuning text and checks which faults are only reported and which
 * are refused with an InvalidDataException. Most tests replace one entry of the text and pass the
 * result to Apply, which overwrites values shared by the whole process. The last one checks the
 * effect of the shipped values on a falling piece.
 */
using Levels.Play;

namespace MatchThree.Tests;

public class TuningTests : IDisposable
{
    static readonly string Shipped = File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "MatchThreeConfig.yaml"));

    /// <summary>
    /// xUnit creates and disposes an instance for each test case, so the shipped values are back
    /// before the next case, even after a failure.
    /// </summary>
    public void Dispose() => ShippedTuning.Apply();

    [Fact]
    public void Applying_the_text_again_changes_nothing()
    {
        Apply(Shipped);
        Apply(Shipped);
        // If loading added to the collections instead of refilling them, the second pass would
        // leave 48 entries here.
        Assert.Equal(24, Cof_Match_Bomb_Range.Count);
        Assert.Equal([1, 2, 3, 4], Cof_StepToEffectWeight.Keys);
    }

    [Theory]
    [InlineData("2e-1", 0.2f, false)]
    [InlineData("0,2", 0f, true)]
    [InlineData("NaN", 0f, true)]
    [InlineData("1e999", 0f, true)]
    public void An_invalid_number_counts_as_zero_and_is_reported(string value, float expected, bool isNamed)
    {
        // A bad number does not stop the loading: the value becomes 0 and one warning names it
        // with its key. 2e-1 is a valid way to write 0.2 and must not be reported.
        List<string> warnings = [];
        MatchLog.Receiver = warnings.Add;
        Apply(Shipped.Replace("Time_SwapPieces: 0.2", $"Time_SwapPieces: {value}"));
        Assert.Equal(expected, Cof_SwapPiecesTime);
        Assert.Equal(isNamed ? 1 : 0, warnings.Count(warning => warning.Contains($"'{value}' of \"Time_SwapPieces\"")));
    }

    /// <summary>
    /// If the text to replace were missing from the shipped file, the unchanged text would load
    /// without an error and the case would fail. In the last case, 1 and 01 are the same goal
    /// number, so the second entry is a duplicate.
    /// </summary>
    [Theory]
    [InlineData("Time_SwapPieces:", "Time_Swap:", "the key \"Time_SwapPieces\" is missing")]
    [InlineData("Option_GameModel: 2", "Option_GameModel: 1", "the key \"Option_Model_A\" is missing")]
    [InlineData("ExcludePiecesType: []", "ExcludePiecesType: 3", "\"ExcludePiecesType\" is a scalar")]
    [InlineData("ExcludePiecesType: []", "ExcludePiecesType: [[3]]", "\"ExcludePiecesType\" is a sequence")]
    [InlineData("ExcludePiecesType: []", "ExcludePiecesType: &a [1]\nb: *a", "references like *a are not supported")]
    [InlineData("ExcludePiecesType: []", "ExcludePiecesType: [", "invalid YAML")]
    [InlineData("CompleteMissionDelayTimeInfo: {}", "CompleteMissionDelayTimeInfo: {1: 2, 01: 3}", "contains the goal 01 twice")]
    public void Required_values_must_exist(string from, string to, string complaint)
    {
        InvalidDataException error = Assert.Throws<InvalidDataException>(() => Apply(Shipped.Replace(from, to)));
        Assert.Contains(complaint, error.Message);
    }

    /// <summary>
    /// The brackets stay below the limit of 262144 characters, so that their depth is what gets
    /// refused; the spaces are not nested but exceed the length.
    /// </summary>
    [Theory]
    [InlineData('[', 200_000, "nested more than 10 deep")]
    [InlineData(' ', 300_000, "a tuning text has at most 262144")]
    public void A_text_that_would_overload_the_parser_is_rejected(char sign, int count, string complaint)
    {
        InvalidDataException error = Assert.Throws<InvalidDataException>(() => Apply("a: " + new string(sign, count)));
        Assert.Contains(complaint, error.Message);
    }

    [Fact]
    public void A_piece_falls_nine_cells_in_under_a_second()
    {
        using TestBoard board = new("""
            A
            _
            _
            _
            _
            _
            _
            _
            _
            _
            spawners none
            """);
        Pieces piece = board.PieceAt(0, 9);
        board.Run(1);
        // The state is checked along with the row, because the piece must have finished its fall
        // and not just reached row 0.
        Assert.Equal((0, DropState_None), (piece.Row, piece.DropState));
    }

    static void Apply(string text) => Cof_SetConfigData(new StringReader(text));
}
