/*
 * Tests the scoring rules without playing a game. CommonScoreControl is given a level of one cell,
 * and the pieces and chains are built by hand, since their positions need not exist on the board.
 * A score is added to CurrentScore and also recorded in scoreRecordList with its cell, so the
 * tests read one or both.
 */
namespace MatchThree.Tests;

public class ScoreTests
{
    /// <summary>
    /// Three plain pieces score 30 with a bonus of 1 and 90 with a bonus of 3: the bonus multiplies
    /// the score.
    /// </summary>
    [Theory]
    [InlineData(1, 3, PiecesEffect_None, PiecesEffect_None, 30)]
    [InlineData(3, 3, PiecesEffect_None, PiecesEffect_None, 90)]
    [InlineData(1, 4, PiecesEffect_Vertical, PiecesEffect_None, 50)]
    [InlineData(2, 5, PiecesEffect_Color, PiecesEffect_Bomb, 370)]
    [InlineData(2, 4, PiecesEffect_Fish, PiecesEffect_Chameleon, 160)]
    public void The_score_of_a_match_depends_on_its_length_the_cascade_and_its_special_pieces(
        int matchBonus, int length, PiecesEffectType made, PiecesEffectType fired, int expected)
    {
        MatchDataPool level = TestBoard.Load("A");
        MatchChain chain = new();
        for (int i = 0; i < length; i++) chain.addPieces(new Pieces { PiecesType = PiecesType_A, Column = i, Row = 0 });
        // The fired effect sits on the second piece and the newly made one on the first, so that
        // neither overwrites the other.
        chain.getPiecesList()[1].effectType = fired;
        if (made != PiecesEffect_None)
        {
            chain.CombineEffectPieces = chain.getPiecesList()[0];
            chain.CombineEffectPieces.effectType = made;
        }

        new CommonScoreControl(level).normalMatchGetScore(matchBonus, chain, []);
        Assert.Equal(expected, level.CurrentScore.Value);
        Assert.Equal(expected, Assert.Single(level.scoreRecordList).score);
    }

    /// <summary>
    /// A plain piece scores nothing here for a normal match, which normalMatchGetScore scores as a
    /// whole chain. Without a colour, the effect decides: 200 for a horizontal one, 0 for a fish.
    /// </summary>
    [Theory]
    [InlineData(PiecesType_A, PiecesEffect_None, MatchType_Color, 25)]
    [InlineData(PiecesType_A, PiecesEffect_None, MatchType_Normal, 0)]
    [InlineData(PiecesType_CollectA, PiecesEffect_None, MatchType_Bomb, 10000)]
    [InlineData(PiecesType_Liquorice, PiecesEffect_None, MatchType_Bomb, 200)]
    [InlineData(PiecesType_None, PiecesEffect_Horizontal, MatchType_Bomb, 200)]
    [InlineData(PiecesType_None, PiecesEffect_Fish, MatchType_Bomb, 0)]
    public void A_piece_cleared_by_an_explosion_scores_by_its_kind(PiecesType type, PiecesEffectType effect, MatchTypeEnum hit, int expected)
    {
        MatchDataPool level = TestBoard.Load("A");
        new CommonScoreControl(level).singlePiecesMatchGetScore(new MatchInfoDef(hit), new Pieces { PiecesType = type, effectType = effect });
        Assert.Equal(expected, level.CurrentScore.Value);
    }

    [Fact]
    public void Swapped_special_pieces_score_at_the_left_or_upper_one()
    {
        MatchDataPool level = TestBoard.Load("A");
        CommonScoreControl score = new(level);
        Pieces at(int column, int row) => new() { Column = column, Row = row };

        score.swapEffectGetScore(EffectSwap_ColorWithColor, at(4, 2), at(3, 2));
        // Rows count upwards, so (4, 3) is the upper cell.
        score.swapEffectGetScore(EffectSwap_ColorWithColor, at(4, 2), at(4, 3));
        Assert.Equal([(3, 2, 5000), (4, 3, 5000)], level.scoreRecordList.Select(record => (record.column, record.row, record.score)));
    }
}
