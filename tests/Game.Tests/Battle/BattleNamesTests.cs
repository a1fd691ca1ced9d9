/*
 * Checks three lookups that turn the contents of a board into a goal, a picture name or a tile
 * index, without starting a level. The index of a corner adds up the filled cells that meet there:
 * 1 for (column - 1, row), 2 for (column, row), 4 for (column - 1, row - 1) and 8 for (column, row
 * - 1). With the hole at (1,1), corner (1,1) lacks the 2 and gives 13, and corner (2,2) lacks the
 * 4 and gives 11.
 */
using MatchThree;

namespace Hedgerow.Tests;

/// <summary>The goals, pictures and corner tiles that belong to the contents of a board.</summary>
public sealed class BattleNamesTests
{
    /// <summary>
    /// The same piece counts as a colour, then as a bomb, then as a ColourStone as more is added to
    /// it.
    /// </summary>
    [Theory]
    [InlineData(PiecesType_A, PiecesEffect_None, ItemType_None, Mission_ColorA)]
    [InlineData(PiecesType_A, PiecesEffect_Bomb, ItemType_None, Mission_EffectBomb)]
    [InlineData(PiecesType_A, PiecesEffect_Horizontal, ItemType_None, Mission_EffectHorVer)]
    [InlineData(PiecesType_A, PiecesEffect_Bomb, ItemType_ColourStone, Mission_ColourStone)]
    [InlineData(PiecesType_None, PiecesEffect_None, ItemType_Vine, Mission_None)]
    [InlineData(PiecesType_None, PiecesEffect_None, ItemType_Fly, Mission_None)]
    public void Obstacles_take_precedence_over_effects_and_effects_over_colours(PiecesType pieces,
        PiecesEffectType effect, ItemTypeEnum item, MissionTypeEnum goal) =>
        Assert.Equal(goal, BattleHelper.GetPiecesMissionType(pieces, effect, item));

    /// <summary>
    /// Unlike for goals, a bomb hides the ColourStone here. The level becomes a suffix, but for
    /// WhiteChoc level 2 becomes the letter B.
    /// </summary>
    [Theory]
    [InlineData(PiecesType_A, PiecesEffect_None, ItemType_None, 0, "Pieces_A")]
    [InlineData(PiecesType_A, PiecesEffect_None, ItemType_ColourStone, 0, "Item_ColourStone_A")]
    [InlineData(PiecesType_A, PiecesEffect_Bomb, ItemType_ColourStone, 0, "Effect_Bomb")]
    [InlineData(PiecesType_F, PiecesEffect_Gift, ItemType_None, 0, "Effect_Gift_F")]
    [InlineData(PiecesType_Walnut, PiecesEffect_None, ItemType_None, 2, "Pieces_Walnut_2")]
    [InlineData(PiecesType_None, PiecesEffect_None, ItemType_Snow, 4, "Item_Snow_4")]
    [InlineData(PiecesType_None, PiecesEffect_None, ItemType_WhiteChoc, 2, "Item_WhiteChoc_B")]
    public void Everything_on_the_board_has_a_picture(PiecesType pieces, PiecesEffectType effect, ItemTypeEnum item, int level, string name) =>
        Assert.Equal(name, BattleHelper.GetPiecesSpriteName(pieces, effect, item, level));

    /// <summary>Corners of a full 3 × 3 area, and of one with a hole in the middle.</summary>
    [Theory]
    [InlineData(false, 0, 0, 2)]
    [InlineData(false, 3, 0, 1)]
    [InlineData(false, 0, 3, 8)]
    [InlineData(false, 3, 3, 4)]
    [InlineData(false, 1, 0, 3)]
    [InlineData(false, 0, 1, 10)]
    [InlineData(false, 1, 1, 15)]
    [InlineData(true, 1, 1, 13)]
    [InlineData(true, 2, 2, 11)]
    public void Corner_tiles_match_their_surroundings(bool hasHole, int column, int row, int index) =>
        Assert.Equal(index, BattleManager.GetBlockIndex(column, row, (c, r) => c is >= 0 and < 3 && r is >= 0 and < 3 && !(hasHole && c == 1 && r == 1)));
}
