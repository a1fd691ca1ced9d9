using Levels.Play;

namespace MatchThree.Tests;

public class TuningTests : IDisposable
{
    static readonly string Shipped = File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "MatchThreeConfig.yaml"));

    public void Dispose() => ShippedTuning.Apply();

    [Fact]
    public void Applying_the_text_again_changes_nothing()
    {
        Apply(Shipped);
        Apply(Shipped);
        Assert.Equal(24, Cof_Match_Bomb_Range.Count);
        Assert.Equal([1, 2, 3, 4], Cof_StepToEffectWeight.Keys);
    }

    [Theory]
    [InlineData("Time_SwapPieces: 0.2", "Time_SwapPieces: 2e-1", 0.2f)]
    [InlineData("Time_SwapPieces: 0.2", "Time_SwapPieces: 0,2", 0f)]
    [InlineData("Time_SwapPieces: 0.2", "Time_SwapPieces: soon", 0f)]
    public void A_number_that_is_none_counts_as_zero(string from, string to, float expected)
    {
        Apply(Shipped.Replace(from, to));
        Assert.Equal(expected, Cof_SwapPiecesTime);
    }

    [Theory]
    [InlineData("Time_SwapPieces:", "Time_Swap:", "the key \"Time_SwapPieces\" is missing")]
    [InlineData("Option_GameModel: 2", "Option_GameModel: 1", "the key \"Option_Model_A\" is missing")]
    [InlineData("ExcludePiecesType: []", "ExcludePiecesType: 3", "\"ExcludePiecesType\" is a scalar")]
    public void What_the_rules_need_must_be_there(string from, string to, string complaint)
    {
        InvalidDataException error = Assert.Throws<InvalidDataException>(() => Apply(Shipped.Replace(from, to)));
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
        Assert.Equal((0, DropState_None), (piece.Row, piece.DropState));
    }

    static void Apply(string text) => Cof_SetConfigData(new StringReader(text));
}
