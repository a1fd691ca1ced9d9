using MatchThree;
using static Hedgerow.EBattleParticleType;

namespace Hedgerow;

/// <summary>Where each particle effect lies in the order of a level, and which effect belongs to which piece.</summary>
public static partial class BattleHelper
{
    const int UsualEffectOrder = -1000;

    static readonly Dictionary<EBattleParticleType, int> effectOrders = new()
    {
        [Effect_Bomb_Small] = -24, [Effect_BombWithBomb] = -22, [Effect_Bomb_With_H_O_V] = -25, [Effect_Chocolate_Black] = -72,
        [Effect_Colorstone_D] = -63, [Effect_Colorstone_E] = -64, [Effect_Colorstone_C] = -62, [Effect_Colorstone_F] = -61,
        [Effect_Colorstone_A] = -60, [Effect_Colorstone_B] = -59, [Effect_Giftbox_D] = -58, [Effect_Giftbox_E] = -58, [Effect_Giftbox_C] = -58,
        [Effect_Giftbox_F] = -58, [Effect_Giftbox_A] = -58, [Effect_Giftbox_B] = -58, [Effect_Icebrick_01] = -56, [Effect_Icebrick_02] = -55,
        [Effect_Icebrick_03] = -54, [Effect_Icebrick_04] = -53, [Effect_Icebrick_05] = -52, [Effect_Icecake01] = -51, [Effect_Icecake02] = -51,
        [Effect_Snow_1] = -49, [Effect_Snow_2] = -48, [Effect_Snow_3] = -47, [Effect_Snow_4] = -46, [Effect_Snow_5] = -45,
        [Effect_Whitechocolate01] = -73, [Effect_Whitechocolate02] = -73, [Effect_WhiteChocolate_Grow] = -73, [Effect_Liquorice_1] = -35,
        [Effect_Liquorice_2] = -35, [Effect_Liquorice_3] = -35, [Effect_Pieces_D] = -87, [Effect_Pieces_E] = -83, [Effect_Pieces_B] = -86,
        [Effect_Pieces_C] = -84, [Effect_Pieces_A] = -88, [Effect_Pieces_F] = -85, [Effect_Pieces_Color] = -82, [Effect_Transmit_In] = -97,
        [Effect_Transmit_Out] = -97, [Effect_Egg_PiecesUpdate] = -67, [Effect_Pieces_Merge] = -32, [Effect_Hammer] = -11, [Effect_Vine] = -37,
        [Effect_ChameleonUpdate] = -36, [Effect_PoppingCandy] = -57, [Effect_PoppingCandy_Out] = -57, [Effect_Transform_Mask_blue] = -97,
        [Effect_Transform_Mask_green] = -97, [Effect_Transform_Mask_purple] = -97, [Effect_Skill_UpdatePieces] = -68, [Effect_JellyBombBomb] = -34,
        [Effect_JellyCakeBomb] = -33, [Effect_Color_Point_Start] = -14, [Effect_ColorWithColor_Ready] = -16, [Effect_ColorWithColor_Bomb] = -16,
        [Effect_Color_Line_A] = -15, [Effect_Color_Line_B] = -15, [Effect_Color_Line_C] = -15, [Effect_Color_Line_D] = -15,
        [Effect_Color_Line_E] = -15, [Effect_Color_Line_F] = -15, [Effect_Color_Final_A] = -13, [Effect_Color_Final_B] = -13,
        [Effect_Color_Final_C] = -13, [Effect_Color_Final_D] = -13, [Effect_Color_Final_E] = -13, [Effect_Color_Final_F] = -13,
        [Effect_PropThrow] = -66, [Effect_EffectPiecesSwap] = -10, [Effect_InvalidSwap] = -9, [Effect_Balloon_Boom] = -31, [Effect_Fish] = -90,
        [Effect_Fish_With_Fish] = -30, [Effect_Fish_Target_Hit] = -28, [Effect_Fish_Trail] = -27, [Effect_Fish_Trail_1] = -26, [Effect_Fence] = -76,
        [Effect_Honey] = -77, [Effect_BlackCandy] = -50, [Effect_BlackCandy_4_1] = -50, [Effect_Mushroom_Math_1] = -78,
        [Effect_Mushroom_Math_0] = -78, [Effect_Marshmallow_Lump] = -988, [Effect_IceBox_0] = -39, [Effect_HardStone_0] = -38,
        [Effect_HardStone_1] = -38, [Effect_HardStone_Last] = -38, [Effect_SwapNotice_Down] = -986, [Effect_SwapNotice_Up] = -93,
        [Effect_SwapNotice_Single_Up] = -94, [Effect_SwapNotice_Single_Down] = -985, [Effect_Walnut] = -80, [Effect_CatNest] = -79,
        [Effect_Lamp] = -65, [Effect_Shell_3_2] = -44, [Effect_Shell_Match] = -44, [Effect_Shell_Out] = -44, [Effect_Line_Fly] = -12,
        [Effect_element_egg_bullet] = -71, [Effect_element_egg_brood] = -70, [Effect_SwapUp] = -81, [Effect_SwapDown] = -81, [Effect_SwapLeft] = -81,
        [Effect_SwapRight] = -81, [Effect_SafeBox_5_4] = -43, [Effect_SafeBox_4_3] = -43, [Effect_SafeBox_3_2] = -43, [Effect_SafeBox_2_1] = -43,
        [Effect_SafeBox_1_0] = -43, [Effect_Curtain_Score] = -40, [Effect_Curtain_Clear_Score] = -40, [Effect_Curtain_Clear_Top] = -40,
        [Effect_Curtain_Clear_Chain_2] = -40, [Effect_Curtain_Clear_Chain_3] = -40, [Effect_Curtain_Clear_Chain_4] = -40,
        [Effect_Curtain_Clear_Chain_5] = -40, [Effect_Curtain_Clear_Chain_6] = -40, [Effect_Curtain_Clear_Chain_7] = -40,
        [Effect_Curtain_Clear_Chain_8] = -40, [Effect_Curtain_Clear_Chain_9] = -40, [Effect_Potion_A] = -42, [Effect_Potion_B] = -42,
        [Effect_Potion_C] = -42, [Effect_Potion_D] = -42, [Effect_Potion_E] = -42, [Effect_Potion_F] = -42, [Effect_Potion_Break] = -41,
    };

    /// <summary>Order of an effect before it is taken tenfold. Some lie just over the page of the level.</summary>
    public static int GetOrderInLayer(EBattleParticleType type) => type switch
    {
        Effect_CharacterSkill_Start => OverPage(2),
        Effect_CharacterSkill_Bullet => OverPage(1),
        Effect_random_prop_bullet => OverPage(10),
        Effect_elimate_bomb => OverPage(9),
        _ => effectOrders.GetValueOrDefault(type, UsualEffectOrder),
    };

    public static EBattleParticleType GetGiftBoxParticleType(PiecesType pieces) => pieces switch
    {
        PiecesType_A => Effect_Giftbox_A,
        PiecesType_B => Effect_Giftbox_B,
        PiecesType_C => Effect_Giftbox_C,
        PiecesType_D => Effect_Giftbox_D,
        PiecesType_E => Effect_Giftbox_E,
        PiecesType_F => Effect_Giftbox_F,
        _ => EBattleParticleType.None,
    };

    /// <summary>Burst of a piece that is matched.</summary>
    public static EBattleParticleType GetPiecesMatchParticleType(PiecesType pieces, PiecesEffectType effect, int level)
    {
        if (effect == PiecesEffect_Color) return Effect_Pieces_Color;
        return pieces switch
        {
            PiecesType_A => Effect_Pieces_A,
            PiecesType_B => Effect_Pieces_B,
            PiecesType_C => Effect_Pieces_C,
            PiecesType_D => Effect_Pieces_D,
            PiecesType_E => Effect_Pieces_E,
            PiecesType_F => Effect_Pieces_F,
            PiecesType_Liquorice => level switch { 2 => Effect_Liquorice_3, 1 => Effect_Liquorice_2, _ => Effect_Liquorice_1 },
            PiecesType_Walnut => Effect_Walnut,
            PiecesType_Shell => level switch { 0 => Effect_Shell_Out, 1 => Effect_Shell_Match, 2 => Effect_Shell_3_2, _ => EBattleParticleType.None },
            _ => EBattleParticleType.None,
        };
    }

    static int OverPage(int offset) => IsInBattle ? BattleManager.instance.CurrentBattleUIData.SortingOrder + offset : UsualEffectOrder;
}
