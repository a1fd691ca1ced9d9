/*
 * Numbers the pooled objects of a level in four enums that share one range of integers.
 * BattlePoolManager casts a member to int and uses it as the key of both the pool and its template
 * in BattlePoolHelper.BattlePrefabs, so the enum that a value came from is lost. Two objects with
 * the same number would therefore share one pool and one template, and the compiler doesn't report
 * such a clash. The main blocks follow one another, and later additions sit above them, from 225
 * on.
 */
namespace Hedgerow;

/// <summary>Particle effects of a level. The values are pool IDs.</summary>
public enum EBattleParticleType
{
    /// <summary>
    /// Zero is the default of the enum and names no effect. Real effects of this block begin after
    /// Start, at 2.
    /// </summary>
    None = 0, Start = 1, Effect_Bomb_Small = 2, Effect_BombWithBomb = 3, Effect_Bomb_With_H_O_V = 4, Effect_Chocolate_Black = 5,
    /// <summary>
    /// The letters run D, E, C, F, A, B here and in both Giftbox series. An idle gift box is 6
    /// above its plain one: D is 12 and 18.
    /// </summary>
    Effect_Colorstone_D = 6, Effect_Colorstone_E = 7, Effect_Colorstone_C = 8, Effect_Colorstone_F = 9, Effect_Colorstone_A = 10,
    Effect_Colorstone_B = 11, Effect_Giftbox_D = 12, Effect_Giftbox_E = 13, Effect_Giftbox_C = 14, Effect_Giftbox_F = 15, Effect_Giftbox_A = 16,
    Effect_Giftbox_B = 17, Effect_Giftbox_D_Idle = 18, Effect_Giftbox_E_Idle = 19, Effect_Giftbox_C_Idle = 20, Effect_Giftbox_F_Idle = 21,
    Effect_Giftbox_A_Idle = 22, Effect_Giftbox_B_Idle = 23, Effect_Icebrick_01 = 24, Effect_Icebrick_02 = 25, Effect_Icebrick_03 = 26,
    Effect_Icebrick_04 = 27, Effect_Icebrick_05 = 28, Effect_Icecake01 = 29, Effect_Icecake02 = 30, Effect_Snow_1 = 31, Effect_Snow_2 = 32,
    Effect_Snow_3 = 33, Effect_Snow_4 = 34, Effect_Snow_5 = 35, Effect_Whitechocolate01 = 36, Effect_Whitechocolate02 = 37,
    /// <summary>
    /// The letters of Effect_Pieces run D, E, B, C, A, F, unlike those of Effect_Colorstone. A
    /// fixed offset of 36 would fit D (6 to 42) but turn C (8) into B (44), so choose these by
    /// name.
    /// </summary>
    Effect_WhiteChocolate_Grow = 38, Effect_Liquorice_1 = 39, Effect_Liquorice_2 = 40, Effect_Liquorice_3 = 41, Effect_Pieces_D = 42,
    Effect_Pieces_E = 43, Effect_Pieces_B = 44, Effect_Pieces_C = 45, Effect_Pieces_A = 46, Effect_Pieces_F = 47, Effect_Pieces_Color = 48,
    Effect_Transmit_In = 49, Effect_Transmit_Out = 50, Effect_Step_To_Board = 51, Effect_CharacterSkill_Start = 52, Effect_CharacterSkill_Bullet = 53,
    Effect_Egg_PiecesUpdate = 54, Effect_Pieces_Merge = 55, Effect_Hammer = 56, Effect_Vine = 57, Effect_Notice_Board = 58,
    Effect_ChameleonUpdate = 59, Effect_PoppingCandy = 60, Effect_PoppingCandy_Out = 61, Effect_PoppingCandy_Collection = 62,
    Effect_Transform_Mask_blue = 63, Effect_Transform_Mask_green = 64, Effect_Transform_Mask_purple = 65, Effect_Skill_UpdatePieces = 66,
    Effect_JellyBombBomb = 67, Effect_JellyCakeBomb = 68, Effect_Color_Start = 69, Effect_Color_Point_Start = 70, Effect_ColorWithColor_Ready = 71,
    /// <summary>
    /// These two series are alphabetical, and a Final effect is 6 above the Line effect of its
    /// letter: A is 73 and 79.
    /// </summary>
    Effect_ColorWithColor_Bomb = 72, Effect_Color_Line_A = 73, Effect_Color_Line_B = 74, Effect_Color_Line_C = 75, Effect_Color_Line_D = 76,
    Effect_Color_Line_E = 77, Effect_Color_Line_F = 78, Effect_Color_Final_A = 79, Effect_Color_Final_B = 80, Effect_Color_Final_C = 81,
    Effect_Color_Final_D = 82, Effect_Color_Final_E = 83, Effect_Color_Final_F = 84, Effect_Move_NoticeFrame = 85, Effect_PropThrow = 86,
    Effect_BearButtomIce = 87, Effect_EffectPiecesSwap = 88, Effect_Outline_HV = 89, Effect_Outline_Bomb = 90, Effect_Outline_Fish = 91,
    Effect_Outline_Balloon = 92, Effect_Outline_GiftBox = 93, Effect_InvalidSwap = 94, Effect_Balloon_Boom = 95, Effect_Fish = 96,
    Effect_Fish_With_Fish = 97, Effect_Fish_Target_Hit = 98, Effect_Fish_Trail = 99, Effect_Fish_Trail_1 = 100, Effect_Fence = 101,
    Effect_Honey = 102, Effect_BlackCandy = 103, Effect_BlackCandy_4_1 = 104, Effect_Mushroom_Math_1 = 105, Effect_Mushroom_Math_0 = 106,
    Effect_Marshmallow_Lump = 107, Effect_IceBox_0 = 108, Effect_HardStone_0 = 109, Effect_HardStone_1 = 110, Effect_HardStone_Last = 111,
    Effect_SwapNotice_Down = 112, Effect_SwapNotice_Up = 113, Effect_SwapNotice_Single_Up = 114, Effect_SwapNotice_Single_Down = 115,
    Effect_Walnut = 116, Effect_CatNest = 117, Effect_Mail_Trail = 118, Effect_Lamp = 119, Effect_Shell_3_2 = 120, Effect_Shell_Match = 121,
    Effect_Shell_Out = 122, Effect_random_prop_bullet = 123, Effect_elimate_bomb = 124, Effect_Line_Fly = 125, Effect_element_egg_bullet = 126,
    Effect_element_egg_brood = 127, Effect_SwapUp = 128, Effect_SwapDown = 129, Effect_SwapLeft = 130, Effect_SwapRight = 131,
    Effect_SafeBox_5_4 = 132, Effect_SafeBox_4_3 = 133, Effect_SafeBox_3_2 = 134, Effect_SafeBox_2_1 = 135, Effect_SafeBox_1_0 = 136,
    Effect_Curtain_Score = 137, Effect_Curtain_Clear_Score = 138, Effect_Curtain_Clear_Top = 139, Effect_Curtain_Clear_Chain_2 = 140,
    Effect_Curtain_Clear_Chain_3 = 141, Effect_Curtain_Clear_Chain_4 = 142, Effect_Curtain_Clear_Chain_5 = 143, Effect_Curtain_Clear_Chain_6 = 144,
    Effect_Curtain_Clear_Chain_7 = 145, Effect_Curtain_Clear_Chain_8 = 146, Effect_Curtain_Clear_Chain_9 = 147, Effect_Potion_A = 148,
    Effect_Potion_B = 149, Effect_Potion_C = 150, Effect_Potion_D = 151, Effect_Potion_E = 152, Effect_Potion_F = 153, Effect_Potion_Break = 154,
    /// <summary>
    /// End of the first block, not an effect. The number equals EBattleAnimatorType.Start, so a new
    /// effect can't be added by moving this up without running into the animators.
    /// </summary>
    Count = 155,
    /// <summary>
    /// Effects outside the block: a loop from Start to Count misses them. 238 is the first number
    /// above all four enums.
    /// </summary>
    Effect_MagicBox = 230, Effect_MagicStar_Hit = 231, Effect_MagicStone = 232, Effect_RocketShell = 233, Effect_Pieces_Coin = 234,
    Effect_CollectionCreator = 235, Effect_Rake_Fly = 236, Effect_Goal_Trail = 237,
}

/// <summary>Animated pictures of a level. The values are pool IDs.</summary>
public enum EBattleAnimatorType
{
    /// <summary>
    /// Start repeats the Count of the particles and is only a boundary, so the first animated
    /// picture is 156.
    /// </summary>
    Start = 155, Ani_BearBottomIce = 156, Ani_Element_JellyBomb = 157, Ani_pieces_outline = 158, Ani_collectionhole = 159, Ani_Mail = 160,
    /// <summary>
    /// Count is an upper bound in the shared range, not a quantity: the block holds 164 - 155 - 1 =
    /// 8 pictures.
    /// </summary>
    Ani_Transmit_In = 161, Ani_Transmit_Out = 162, Ani_MoveLine = 163, Count = 164,
}

/// <summary>Figures of a level. The values are pool IDs.</summary>
public enum EBattleSpineType
{
    /// <summary>
    /// The boundary 164 is shared with EBattleAnimatorType.Count; figures begin at 165.
    /// </summary>
    Start = 164, Spine_Chocolate_Black = 165, Spine_Chocolate_White = 166, Spine_Egg = 167, Spine_Jam = 168, Spine_Chocolate_Machine = 169,
    Spine_Chess_Vine = 170, Spine_Hammer = 171, Spine_Glove = 172, Spine_shizixiao = 173, Spine_fly = 174, Spine_JellyBomb = 175, Spine_Balloon = 176,
    Spine_Fish_Target_Notice = 177, Spine_Fish_Hit = 178, Spine_Fish_Bomb = 179, Spine_Fish_With_Fish = 180, Spine_Chess_ColorStone = 181,
    Spine_Chess_Hit_Light = 182, Spine_Chess_Line_Boom = 183, Spine_Chess_Line_Fly = 184, Spine_Chess_IceBox = 185, Spine_Marshmallow_Net = 186,
    Spine_Marshmallow_Lump = 187, Spine_Chess_BlackCandy = 188, Spine_Chess_Mushroom = 189, Spine_Chess_HardStone = 190, Spine_Chess_Cat = 191,
    Spine_Chess_MailBox = 192, Spine_Chess_Honey = 193, Spine_Chess_Lamp = 194, Spine_Chess_Color = 195, Spine_Chess_CollectionHole = 196,
    Spine_Chess_Boosterbomb = 197, Spine_Chess_Bomb = 198, Spine_Chess_PoppingCandy = 199, Spine_Chess_Shell = 200, Spine_Chess_SafeBox = 201,
    /// <summary>
    /// The number in a curtain's name plus 200 is its ID, from 202 for 2 to 209 for 9.
    /// </summary>
    Spine_Chess_Curtain_2 = 202, Spine_Chess_Curtain_3 = 203, Spine_Chess_Curtain_4 = 204, Spine_Chess_Curtain_5 = 205, Spine_Chess_Curtain_6 = 206,
    Spine_Chess_Curtain_7 = 207, Spine_Chess_Curtain_8 = 208, Spine_Chess_Curtain_9 = 209, Count = 210,
    /// <summary>
    /// These lie beyond Count because 210 to 222 belong to EBattleGameObjectType.
    /// </summary>
    Spine_Chess_MagicBox = 225, Spine_Chess_RocketShell_Vertical = 226, Spine_Chess_RocketShell_Horizontal = 227,
}

/// <summary>Other pooled objects of a level. The values are pool IDs.</summary>
public enum EBattleGameObjectType
{
    /// <summary>
    /// SpawnBattlePieces reads a BattlePieces component from the object with ID 212 and resets it
    /// at once, so that template must exist and carry the component.
    /// </summary>
    Start = 210, SmallScore = 211, BattlePieces = 212, FruitDish = 213, Curtain = 214, JellyCake = 215, Sprite = 216, ElementPotion = 217,
    /// <summary>
    /// The template of 218 must likewise carry a BattleCollectItem. After 222, the numbers 223 and
    /// 224 are unused in all four enums, while 225 is already a figure.
    /// </summary>
    BattleCollectItem = 218, Drill = 219, DoubleBox = 220, MagicStar = 221, CollectionCreator = 222,
}
