/*
 * Works out how many objects of each kind the pools should hold before a level starts. One table
 * gives fixed counts for every level, and the other gives counts that grow with the elements on
 * the board. Of writes the fixed counts first, then those that depend on the level, into one
 * dictionary keyed by the integer value of the enum member. Kinds from several enum types share
 * these keys, so two members with the same number would overwrite each other. Besides its
 * argument, the result depends on the current state of GameDirector and MatchDataPool, so both
 * must describe the level before the call.
 */
using System.Globalization;
using MatchThree;
using static Hedgerow.EBattleAnimatorType;
using static Hedgerow.EBattleParticleType;
using static Hedgerow.EBattleSpineType;

namespace Hedgerow;

/// <summary>The number of pooled objects to create before a level starts.</summary>
static class BattlePreloads
{
    /// <summary>Objects needed by an element: as many as the level has of that element, but at least the last number.</summary>
    static readonly (MyElement Element, Enum[] Kinds, int Least)[] ByElement =
    [
        (Ele_Vine, [Spine_Chess_Vine, Effect_Vine], 10),
        (Ele_ChocMachine, [Spine_Chocolate_Machine], 1),
        (Ele_ColourStone, [Effect_Colorstone_D, Effect_Colorstone_E, Effect_Colorstone_C, Effect_Colorstone_F, Effect_Colorstone_A,
            Effect_Colorstone_B], 0),
        (Ele_Gift, [Effect_Giftbox_D, Effect_Giftbox_E, Effect_Giftbox_C, Effect_Giftbox_F, Effect_Giftbox_A, Effect_Giftbox_B, Effect_Giftbox_D_Idle,
            Effect_Giftbox_E_Idle, Effect_Giftbox_C_Idle, Effect_Giftbox_F_Idle, Effect_Giftbox_A_Idle, Effect_Giftbox_B_Idle], 0),
        (Ele_IceBrick, [Effect_Icebrick_01, Effect_Icebrick_02, Effect_Icebrick_03, Effect_Icebrick_04, Effect_Icebrick_05], 10),
        (Ele_Ice, [Effect_Icecake01, Effect_Icecake02], 5),
        (Ele_Jam, [Spine_Jam], 10),
        (Ele_Snow, [Effect_Snow_1, Effect_Snow_2, Effect_Snow_3, Effect_Snow_4, Effect_Snow_5], 10),
        (Ele_WhiteChoc, [Effect_Whitechocolate01, Effect_Whitechocolate02, Spine_Chocolate_White], 10),
        (Ele_Liquorice, [Effect_Liquorice_1, Effect_Liquorice_2, Effect_Liquorice_3], 0),
        (Ele_Chocolate, [Effect_Chocolate_Black, Spine_Chocolate_Black], 1),
        (Ele_BearBottomIce, [Ani_BearBottomIce, Effect_BearButtomIce], 0),
        (Ele_Transmit_In, [Ani_Transmit_In], 1),
        (Ele_Transmit_Out, [Ani_Transmit_Out], 1),
        (Ele_JellyBomb, [Spine_JellyBomb, Effect_JellyBombBomb, Ani_Element_JellyBomb], 0),
        (Ele_JellyCake, [Effect_JellyCakeBomb, EBattleGameObjectType.JellyCake], 0),
        (Ele_Egg, [Spine_Egg, Effect_element_egg_brood], 0),
        (Ele_Mushroom, [Effect_Mushroom_Math_1, Effect_Mushroom_Math_0, Spine_Chess_Mushroom], 0),
        (Ele_Marshmallow_Lump, [Spine_Marshmallow_Lump, Effect_Marshmallow_Lump], 0),
        (Ele_Marshmallow_Net, [Spine_Marshmallow_Net], 0),
        (Ele_BlackCandy, [Effect_BlackCandy, Effect_BlackCandy_4_1, Spine_Chess_BlackCandy], 0),
        (Ele_IceBox, [Effect_IceBox_0], 0),
        (Ele_HardStone, [Effect_HardStone_0, Effect_HardStone_1, Effect_HardStone_Last], 0),
        (Ele_Fly, [Spine_fly], 1),
        (Ele_CollectOut, [Spine_Chess_CollectionHole], 1),
        (Ele_Fence, [Effect_Fence], 1),
        (Ele_Honey, [Effect_Honey, Spine_Chess_Honey], 0),
        (Ele_MailBox, [Spine_Chess_MailBox, Ani_Mail, Effect_Mail_Trail], 0),
        (Ele_FruitDish, [EBattleGameObjectType.FruitDish], 1),
        (Ele_Curtain, [EBattleGameObjectType.Curtain], 1),
        (Ele_Lamp, [Spine_Chess_Lamp, Effect_Lamp], 0),
        (Ele_PoppingCandy, [Spine_Chess_PoppingCandy, Effect_PoppingCandy, Effect_PoppingCandy_Out, Effect_PoppingCandy_Collection], 0),
        (Ele_Shell, [Spine_Chess_Shell, Effect_Shell_3_2, Effect_Shell_Match], 0),
        (Ele_SafeBox, [Spine_Chess_SafeBox, Effect_SafeBox_5_4, Effect_SafeBox_4_3, Effect_SafeBox_3_2, Effect_SafeBox_2_1, Effect_SafeBox_1_0], 0),
        (Ele_Potion, [Effect_Potion_A, Effect_Potion_B, Effect_Potion_C, Effect_Potion_D, Effect_Potion_E, Effect_Potion_F, Effect_Potion_Break,
            EBattleGameObjectType.ElementPotion], 0),
        (Ele_Drill, [EBattleGameObjectType.Drill], 0),
        (Ele_DoubleBox, [EBattleGameObjectType.DoubleBox], 0),
        (Ele_MagicBox, [Spine_Chess_MagicBox, Effect_MagicBox], 0),
        (Ele_MagicBox, [EBattleGameObjectType.MagicStar, Effect_MagicStar_Hit], 4),
        (Ele_MagicStone, [Effect_MagicStone], 8),
        (Ele_RocketShell, [Spine_Chess_RocketShell_Vertical, Spine_Chess_RocketShell_Horizontal, Effect_RocketShell], 0),
        (Ele_Coin, [Effect_Pieces_Coin], 0),
        (Ele_CollectionCreator, [EBattleGameObjectType.CollectionCreator, Effect_CollectionCreator], 0),
    ];

    /// <summary>Objects needed by every level.</summary>
    static readonly (int Count, Enum[] Kinds)[] Always =
    [
        (100, [EBattleGameObjectType.Sprite]),
        (25, [Effect_Bomb_Small]),
        (20, [Effect_Pieces_D, Effect_Pieces_E, Effect_Pieces_B, Effect_Pieces_C, Effect_Pieces_A, Effect_Pieces_F, Effect_Color_Point_Start,
            Spine_Balloon]),
        (15, [Effect_Line_Fly, Spine_Chess_Line_Boom]),
        (10, [Effect_Step_To_Board, Effect_Notice_Board, Effect_ChameleonUpdate, Effect_Color_Line_A, Effect_Color_Line_B, Effect_Color_Line_C,
            Effect_Color_Line_D, Effect_Color_Line_E, Effect_Color_Line_F, Effect_Color_Final_A, Effect_Color_Final_B, Effect_Color_Final_C,
            Effect_Color_Final_D, Effect_Color_Final_E, Effect_Color_Final_F, Effect_Move_NoticeFrame, Effect_Balloon_Boom, Effect_Fish,
            Effect_Fish_With_Fish, Effect_Fish_Target_Hit, Effect_Fish_Trail, Effect_Fish_Trail_1, Spine_Fish_Target_Notice, Spine_Fish_Hit,
            Spine_Chess_Hit_Light, Effect_Goal_Trail]),
        (5, [Effect_Egg_PiecesUpdate, Effect_Pieces_Merge, Effect_Color_Start, Effect_PropThrow, Effect_InvalidSwap, Effect_element_egg_bullet,
            Spine_Chess_Bomb]),
        (4, [Effect_random_prop_bullet, Effect_elimate_bomb]),
        (2, [Effect_Pieces_Color, Effect_CharacterSkill_Start, Effect_CharacterSkill_Bullet, Effect_Transform_Mask_blue, Effect_Transform_Mask_green,
            Effect_Transform_Mask_purple, Effect_Skill_UpdatePieces, Effect_SwapUp, Effect_SwapDown, Effect_SwapLeft, Effect_SwapRight]),
        (1, [Effect_BombWithBomb, Effect_Hammer, Effect_ColorWithColor_Ready, Effect_ColorWithColor_Bomb, Effect_SwapNotice_Down,
            Effect_SwapNotice_Up, Spine_Hammer, Spine_Glove, Spine_Fish_Bomb, Spine_Fish_With_Fish, Spine_Chess_Color, Spine_Chess_Boosterbomb,
            EBattleGameObjectType.BattleCollectItem]),
    ];

    /// <summary>Returns the counts for a level by pool ID.</summary>
    public static Dictionary<int, int> Of(IReadOnlyDictionary<MyElement, int> elements)
    {
        // A kind that no step below sets has no key at all, which is different from a count of 0.
        var counts = new Dictionary<int, int>();
        // The fixed counts go in first, so a later step that sets the same kind replaces them. At
        // present no kind is named in both tables.
        foreach ((int count, Enum[] kinds) in Always) Set(kinds, count);
        // This comes from the director and not from the elements passed in, so a call made before
        // the level's rules are set up could miss these 30 objects.
        if (GameDirector.getInstance().isMoveWithMultiDirection()) Set([Ani_MoveLine], 30);
        // The minimum applies only if the level's dictionary contains the element; otherwise its
        // kinds are left out. With 4 vines, Math.Max(10, 4) gives 10 of each vine kind; with 14 it
        // gives 14. An element may have several rows with different minimums: 3 magic boxes give 3
        // of Effect_MagicBox but 4 of Effect_MagicStar_Hit.
        foreach ((MyElement element, Enum[] kinds, int least) in ByElement)
            if (elements.TryGetValue(element, out int count)) Set(kinds, Math.Max(least, count));
        // The board needs a view for each cell as soon as it is drawn.
        Set([EBattleGameObjectType.BattlePieces], MatchDataPool.TotalNumColumns * MatchDataPool.TotalNumRows);
        // Each call builds a new dictionary, so a caller that changes it doesn't affect the tables
        // or later calls.
        return counts;

        // Gives the full count to each kind in the row; it isn't divided among them. With 3 gifts,
        // each of the twelve gift effects gets 3. A count replaces an earlier one for the same
        // kind, without adding to it or keeping the larger: 10 followed by 4 leaves 4.
        void Set(Enum[] kinds, int count)
        {
            // A value typed as Enum can't be cast straight to int, so Convert reads its underlying
            // number. The culture has no influence on that number. The indexer accepts a key that
            // is already present, where Add would throw.
            foreach (Enum kind in kinds) counts[Convert.ToInt32(kind, CultureInfo.InvariantCulture)] = count;
        }
    }
}
