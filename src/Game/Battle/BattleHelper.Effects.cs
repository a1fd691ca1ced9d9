/*
 * Decides in which layer a particle effect is drawn, which effect belongs to a piece, and how a
 * piece is outlined. The table of orders is built once, when the class is first used, by matching
 * effect names with layer names and then applying the two lists of exceptions. Lookups read that
 * table, except for effects drawn above the level page, whose order is worked out at each call.
 * Outlines take a pooled particle effect or a pooled animated sprite, get their order from the
 * code that spawns them, and are then moved to the cell of the piece.
 */
using MatchThree;
using static Hedgerow.EBattleParticleType;

namespace Hedgerow;

/// <summary>Sorting orders of particle effects, and the effects that belong to each piece.</summary>
public static partial class BattleHelper
{
    /// <summary>
    /// The order of effects that have no layer, and of page effects outside a level. Multiplied by
    /// ten like the orders of the board, it becomes -10000.
    /// </summary>
    const int DefaultEffectOrder = -1000;

    /// <summary>Effects whose layer has a different name. All others use the layer of the same name.</summary>
    static readonly (EBattleOrderInLayer Layer, EBattleParticleType[] Effects)[] sharedLayers =
    [
        (EBattleOrderInLayer.Effect_Colorstone_blue, [Effect_Colorstone_D]),
        (EBattleOrderInLayer.Effect_Colorstone_green, [Effect_Colorstone_E]),
        (EBattleOrderInLayer.Effect_Colorstone_white, [Effect_Colorstone_C]),
        (EBattleOrderInLayer.Effect_Colorstone_purple, [Effect_Colorstone_F]),
        (EBattleOrderInLayer.Effect_Colorstone_red, [Effect_Colorstone_A]),
        (EBattleOrderInLayer.Effect_Colorstone_yellow, [Effect_Colorstone_B]),
        (EBattleOrderInLayer.Effect_Giftbox, [Effect_Giftbox_D, Effect_Giftbox_E, Effect_Giftbox_C, Effect_Giftbox_F, Effect_Giftbox_A,
            Effect_Giftbox_B]),
        (EBattleOrderInLayer.Effect_Icecake, [Effect_Icecake01, Effect_Icecake02]),
        (EBattleOrderInLayer.Effect_Chocolate_White, [Effect_Whitechocolate01, Effect_Whitechocolate02, Effect_WhiteChocolate_Grow]),
        (EBattleOrderInLayer.Effect_Obstacle, [Effect_Liquorice_1, Effect_Liquorice_2, Effect_Liquorice_3, Effect_MagicBox, Effect_MagicStar_Hit,
            Effect_MagicStone, Effect_RocketShell, Effect_CollectionCreator]),
        (EBattleOrderInLayer.Effect_Pieces_blue, [Effect_Pieces_D]),
        (EBattleOrderInLayer.Effect_Pieces_green, [Effect_Pieces_E]),
        (EBattleOrderInLayer.Effect_Pieces_white, [Effect_Pieces_B]),
        (EBattleOrderInLayer.Effect_Pieces_purple, [Effect_Pieces_C]),
        (EBattleOrderInLayer.Effect_Pieces_red, [Effect_Pieces_A]),
        (EBattleOrderInLayer.Effect_Pieces_yellow, [Effect_Pieces_F]),
        (EBattleOrderInLayer.Door, [Effect_Transmit_In, Effect_Transmit_Out, Effect_Transform_Mask_blue, Effect_Transform_Mask_green,
            Effect_Transform_Mask_purple]),
        (EBattleOrderInLayer.Effect_UpdatePieces, [Effect_Egg_PiecesUpdate]),
        (EBattleOrderInLayer.Effect_PoppingCandy, [Effect_PoppingCandy_Out]),
        (EBattleOrderInLayer.Effect_SkillPiecesUpdate, [Effect_Skill_UpdatePieces]),
        (EBattleOrderInLayer.Effect_ColorWithColor_Ready, [Effect_ColorWithColor_Bomb]),
        (EBattleOrderInLayer.Effect_Color_Start, [Effect_Color_Line_A, Effect_Color_Line_B, Effect_Color_Line_C, Effect_Color_Line_D,
            Effect_Color_Line_E, Effect_Color_Line_F]),
        (EBattleOrderInLayer.Effect_Color_Point_Final, [Effect_Color_Final_A, Effect_Color_Final_B, Effect_Color_Final_C, Effect_Color_Final_D,
            Effect_Color_Final_E, Effect_Color_Final_F]),
        (EBattleOrderInLayer.Effect_BlackCandy, [Effect_BlackCandy_4_1]),
        (EBattleOrderInLayer.Effect_Mushroom, [Effect_Mushroom_Math_1, Effect_Mushroom_Math_0]),
        (EBattleOrderInLayer.Effect_IceBox, [Effect_IceBox_0]),
        (EBattleOrderInLayer.Effect_HardStone, [Effect_HardStone_0, Effect_HardStone_1, Effect_HardStone_Last]),
        (EBattleOrderInLayer.Effect_Shell, [Effect_Shell_3_2, Effect_Shell_Match, Effect_Shell_Out]),
        (EBattleOrderInLayer.Effect_Swap, [Effect_SwapUp, Effect_SwapDown, Effect_SwapLeft, Effect_SwapRight]),
        (EBattleOrderInLayer.Effect_SafeBox, [Effect_SafeBox_5_4, Effect_SafeBox_4_3, Effect_SafeBox_3_2, Effect_SafeBox_2_1, Effect_SafeBox_1_0]),
        (EBattleOrderInLayer.Effect_Curtain, [Effect_Curtain_Score, Effect_Curtain_Clear_Score, Effect_Curtain_Clear_Top,
            Effect_Curtain_Clear_Chain_2, Effect_Curtain_Clear_Chain_3, Effect_Curtain_Clear_Chain_4, Effect_Curtain_Clear_Chain_5,
            Effect_Curtain_Clear_Chain_6, Effect_Curtain_Clear_Chain_7, Effect_Curtain_Clear_Chain_8, Effect_Curtain_Clear_Chain_9]),
        (EBattleOrderInLayer.Effect_Potion, [Effect_Potion_A, Effect_Potion_B, Effect_Potion_C, Effect_Potion_D, Effect_Potion_E, Effect_Potion_F]),
        (EBattleOrderInLayer.Effect_Potion_Bg_Break, [Effect_Potion_Break]),
        (EBattleOrderInLayer.Effect_Walnut, [Effect_Pieces_Coin]),
        (EBattleOrderInLayer.Effect_Line_Fly, [Effect_Rake_Fly]),
    ];

    /// <summary>Effects whose order is set by their caller, although a layer has the same name.</summary>
    static readonly EBattleParticleType[] orderedByCaller =
        [Effect_Notice_Board, Effect_Color_Start, Effect_Outline_HV, Effect_Outline_Bomb, Effect_Outline_Fish, Effect_Outline_Balloon, Effect_Outline_GiftBox];

    /// <summary>
    /// Must stay below sharedLayers and orderedByCaller. Static fields are initialized from top to
    /// bottom, so further up FindEffectOrders would loop over lists that are still null, and the
    /// class could not be used at all.
    /// </summary>
    static readonly Dictionary<EBattleParticleType, int> effectOrders = FindEffectOrders();

    /// <summary>Gets the sorting order of an effect, before it is multiplied by ten. Some effects are drawn just above the level page.</summary>
    public static int GetOrderInLayer(EBattleParticleType type) => type switch
    {
        Effect_CharacterSkill_Start => OverPage(2),
        Effect_CharacterSkill_Bullet => OverPage(1),
        Effect_random_prop_bullet => OverPage(10),
        Effect_elimate_bomb => OverPage(9),
        _ => effectOrders.GetValueOrDefault(type, DefaultEffectOrder),
    };

    /// <summary>
    /// Covers just the six colours. Other pieces, such as a walnut or a balloon, give None instead
    /// of some default colour.
    /// </summary>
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

    /// <summary>Gets the burst effect of a matched piece.</summary>
    public static EBattleParticleType GetPiecesMatchParticleType(PiecesType pieces, PiecesEffectType effect, int level)
    {
        // Checked before the type of the piece, so that this effect wins whatever the piece is.
        // With PiecesType_A, for example, the result is Effect_Pieces_Color and not
        // Effect_Pieces_A.
        if (effect == PiecesEffect_Color) return Effect_Pieces_Color;
        // For liquorice, the number in the effect's name is one higher than the level: level 2
        // gives Effect_Liquorice_3 and level 1 gives Effect_Liquorice_2. Other levels, including 0
        // and 3, give Effect_Liquorice_1. A shell has effects for levels 0 to 2 and gives None for
        // the rest.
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
            PiecesType_Coin => Effect_Pieces_Coin,
            PiecesType_Shell => level switch { 0 => Effect_Shell_Out, 1 => Effect_Shell_Match, 2 => Effect_Shell_3_2, _ => EBattleParticleType.None },
            _ => EBattleParticleType.None,
        };
    }

    /// <summary>Creates a glowing outline that draws attention to a piece, in its cell. The caller returns it to the pool.</summary>
    /// <returns>Null if this kind of piece has no outline.</returns>
    public static Node? GetEffectPiecesOutline(Pieces? pieces)
    {
        // A missing piece is logged, but the caller gets the same null as for a piece without an
        // outline, so one check covers both.
        if (pieces is null)
        {
            LogUtil.LogError("Can't outline a piece that is null");
            return null;
        }
        // The effect decides first, and the type of the piece counts only if no effect above
        // matched. The particle outlines bring their own layer, because orderedByCaller keeps them
        // out of the table. The last case, which also takes chameleons, uses a sprite; its name is
        // empty for pieces without a colour, which leads to null.
        Node? outline = pieces.EffectType switch
        {
            PiecesEffect_Fish => SpawnOutline(Effect_Outline_Fish, EBattleOrderInLayer.Effect_Outline_Fish),
            PiecesEffect_Vertical or PiecesEffect_Horizontal => SpawnOutline(Effect_Outline_HV, EBattleOrderInLayer.Effect_Outline_HV),
            PiecesEffect_Bomb => SpawnOutline(Effect_Outline_Bomb, EBattleOrderInLayer.Effect_Outline_Bomb),
            PiecesEffect_Gift => SpawnOutline(Effect_Outline_GiftBox, EBattleOrderInLayer.Effect_Outline_GiftBox),
            PiecesEffect_Color => null,
            _ when pieces.PiecesType == PiecesType_Balloon => SpawnOutline(Effect_Outline_Balloon, EBattleOrderInLayer.Effect_Outline_Balloon),
            _ => SpawnOutline(GetPiecesOutlineSpriteName(pieces)),
        };
        // Null here means that the piece has no outline or that the pool supplied no node.
        if (outline is null) return null;
        // Sets the world position, so the result doesn't depend on the node under which the pool
        // keeps the outline.
        outline.WorldPosition = GetPos(pieces.Column, pieces.Row);
        // Vertical and horizontal pieces share Effect_Outline_HV, so the vertical one needs a
        // quarter turn.
        if (pieces.EffectType == PiecesEffect_Vertical) outline.Rotation = 90;
        return outline;
    }

    /// <summary>
    /// Builds the table in three passes whose order matters, because later passes correct earlier
    /// ones: equal names, then sharedLayers, then orderedByCaller.
    /// </summary>
    static Dictionary<EBattleParticleType, int> FindEffectOrders()
    {
        var orders = new Dictionary<EBattleParticleType, int>();
        // The match is case-sensitive and needs the whole name. Effect_Colorstone_D, for example,
        // gets its order only in the next pass, from the layer Effect_Colorstone_blue. Renaming a
        // member of either enum can therefore silently move an effect to DefaultEffectOrder.
        foreach (EBattleParticleType type in Enum.GetValues<EBattleParticleType>())
            if (Enum.TryParse(type.ToString(), out EBattleOrderInLayer layer)) orders[type] = (int)layer;
        // Assigns instead of adding, so an entry here replaces a layer found by name. If an effect
        // were listed twice, the later entry would count.
        foreach ((EBattleOrderInLayer layer, EBattleParticleType[] effects) in sharedLayers)
            foreach (EBattleParticleType type in effects) orders[type] = (int)layer;
        // Has to come last, or the passes above would put these effects back. Effect_Color_Start,
        // for example, has a layer of the same name, but after this GetOrderInLayer returns
        // DefaultEffectOrder for it.
        foreach (EBattleParticleType type in orderedByCaller) orders.Remove(type);
        return orders;
    }

    /// <summary>
    /// Spawns a particle outline and starts it. The order is the plain value of the layer;
    /// SetParticleSortingOrder multiplies it by ten.
    /// </summary>
    static Node? SpawnOutline(EBattleParticleType type, EBattleOrderInLayer order)
    {
        if (BattlePoolManager.instance.SpawnParticle(type) is not { } outline) return null;
        SetParticleSortingOrder(outline, (int)order);
        Util.PlayParticleSystem(outline);
        return outline;
    }

    /// <summary>Creates a pulsing outline in the shape of a plain piece.</summary>
    static Node? SpawnOutline(string sprite)
    {
        // The name is tested before the pool is asked, so no node is taken that nobody would
        // return.
        if (sprite.Length == 0 || BattlePoolManager.instance.SpawnAnimator(EBattleAnimatorType.Ani_pieces_outline) is not { } outline) return null;
        SpriteLoader.instance.LoadSprite(outline, sprite);
        // Uses the layer of the pieces themselves, unlike the particle outlines, which have layers
        // of their own.
        SetRendererSortingOrder(outline, (int)EBattleOrderInLayer.Pieces);
        Util.PlayAnimation(outline, "Piecesalpha_Ani");
        return outline;
    }

    /// <summary>
    /// Reads the page's order at each call, because it is known only while a level runs and so
    /// can't be stored in effectOrders. If the page has order 50, an offset of 9 gives 59. Outside
    /// a level there is no BattleManager to ask, so the default is returned.
    /// </summary>
    static int OverPage(int offset) => IsInBattle ? BattleManager.instance.CurrentBattleUIData.SortingOrder + offset : DefaultEffectOrder;
}
