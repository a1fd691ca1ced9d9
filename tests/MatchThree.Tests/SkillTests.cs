/*
 * Tests the skill that charges as pieces of one colour are collected and then turns plain pieces
 * into special ones. increaseSkill sets the kind of skill, the colour and the number of pieces for
 * a full charge; running the board lets a full skill take effect. Spawners are off, so no new
 * pieces blur the result.
 */
namespace MatchThree.Tests;

public class SkillTests
{
    /// <summary>The swap clears three A. Two more are in the lower corners.</summary>
    const string Board = """
        spawners none
        board:
        B C A D
        A A D B
        C D B C
        A B C A
        """;

    [Theory]
    [InlineData(SkillType_Create_HorVerEffect, "PiecesEffect_Vertical PiecesEffect_Horizontal")]
    [InlineData(SkillType_Create_BombEffect, "PiecesEffect_Bomb")]
    [InlineData(SkillType_Create_ColorEffect, "PiecesEffect_Color")]
    [InlineData(SkillType_Create_FishEffect, "PiecesEffect_Fish PiecesEffect_Fish")]
    public void A_charged_skill_changes_pieces_of_its_colour_at_the_end_of_the_turn(SkillTypeEnum skill, string effects)
    {
        using TestBoard board = new(Board);
        board.Director.increaseSkill(skill, PiecesType_A, 3);
        // The corners are remembered before the swap, as they are the two A that survive it and
        // the only ones the skill may change.
        List<Pieces> corners = [board.Run().PieceAt(0, 0), board.PieceAt(3, 0)];
        board.Swap(2, 3, 2, 2).Run();

        string[] made = effects.Split(' ');
        List<Pieces> special = [.. board.Level.piecesNumberCache.Values.Where(pieces => !pieces.isEffectNone())];
        // Sorted by enum value, not by name, so the expected names must be listed in that order.
        Assert.Equal(made, special.Select(pieces => pieces.EffectType).OrderBy(effect => effect).Select(effect => $"{effect}"));
        Assert.All(special, pieces => Assert.Contains(pieces, corners));
        // Using the skill empties its charge.
        Assert.Equal(0, board.Director.getSkillPiecesCollectedCount());
        Assert.Equal(1, Assert.Single(board.Sent<MsgUpdateSKillProgress>()).progress);
    }

    [Fact]
    public void A_level_can_define_the_first_cells_and_the_initial_charge()
    {
        using TestBoard board = new(Board + "\njson \"skillStartCollectedPieces\": 9\njson \"skillFixedPos\": [1, 0]");
        board.Director.increaseSkill(SkillType_Create_BombEffect, PiecesType_D, 5);
        // The initial charge of 9 is cut to the 5 pieces that the skill needs. It is thus full,
        // and works without any swap.
        Assert.Equal(5, board.Director.getSkillPiecesCollectedCount());
        board.Run().Shows(". . . .\n. . . .\n. . . .\n. * . .");
    }

    [Fact]
    public void If_a_defined_cell_has_no_plain_piece_the_skill_chooses_at_random()
    {
        using TestBoard board = new("json \"skillStartCollectedPieces\": 1\njson \"skillFixedPos\": [1, 0]\nspawners none\nboard:\nB l\nl @\nl: liquorice 1");
        // The defined cell (1, 0) holds a special piece. B is the one plain piece left, so the
        // random choice must fall on it, although the skill collects A.
        board.Director.increaseSkill(SkillType_Create_BombEffect, PiecesType_A, 1);
        board.Run().Shows("* l\nl @");
    }

    [Fact]
    public void A_skill_without_a_plain_piece_has_no_effect()
    {
        using TestBoard board = new("json \"skillStartCollectedPieces\": 1\nspawners none\nboard:\n* l\nl *\nl: liquorice 1");
        board.Director.increaseSkill(SkillType_Create_FishEffect, PiecesType_A, 1);
        board.Run();
        // The message is still sent, once, and reports the failure.
        Assert.False(Assert.Single(board.Sent<MsgSkillCreateFishEffect>()).success);
    }
}
