/*
 * Keeps the fixed properties of items in one table, with one row for each item type, so that most
 * item classes need no code of their own for them. The constructor of ItemBase fetches its row
 * through Of and keeps it; after that, its layer, trait, score and time members are answered from
 * that row. Items of one type share the same row, so anything that changes during play, such as a
 * level or a countdown, has to live in the item. Level files use the table the other way round:
 * TypeOf scans the rows for an element id and returns the key of the first match, so two rows with
 * the same id would hide the later one.
 */
using static MatchThree.ItemTrait;

namespace MatchThree;

/// <summary>The properties that all items of one kind have in common.</summary>
/// <param name="Element">Its id in level files.</param>
/// <param name="Layer">The layer of the cell that it occupies.</param>
/// <param name="Traits">What it blocks, and which hits affect it.</param>
/// <param name="Score">The points for one hit.</param>
/// <param name="BreakTime">Seconds from the last hit until it disappears.</param>
/// <param name="RecoverTime">Seconds for which it ignores further hits after one that it survived.</param>
sealed record ItemKind(
    MyElement Element,
    OrderTypeEnum Layer,
    ItemTrait Traits = None,
    Func<int>? Score = null,
    Func<float>? BreakTime = null,
    Func<float>? RecoverTime = null)
{
    /// <summary>Hit by effects in its cell, and by matches beside it. Of the effects beside it, only colour effects hit it.</summary>
    const ItemTrait Obstacle = BlocksCell | HitByEffect | HitByMatch | HitByColour;

    /// <summary>
    /// Scores and times are delegates, so a Cof_ value is read when it is asked for, not when the
    /// table is built. ItemBase invokes Score once, in its constructor, but the times on each call.
    /// The last two arguments have the same type, so swapping them still compiles. A null counts as
    /// 0: the egg has no break time but does recover, while a fly has no recovery time, so
    /// itemIntoMatchRecover returns without starting one. As for traits, snow lacks HitByNeighbour,
    /// so an effect that clears a neighbour hits it only for MatchType_Color; chocolate has it and
    /// is hit whatever the match type.
    /// </summary>
    static readonly Dictionary<ItemTypeEnum, ItemKind> Kinds = new()
    {
        // Under the piece.
        [ItemType_IceCake] = new(Ele_Ice, OrderType_Bottom, HitByEffect,
            () => Cof_Score_ItemIceCake, () => Cof_MatchTime_ItemIceCake, () => Cof_MatchTime_ItemIceCake),
        [ItemType_Marshmallow_Lump] = new(Ele_Marshmallow_Lump, OrderType_Bottom, HitByEffect | FishTarget,
            () => Cof_Score_ItemMarshmallow, null, () => Cof_MatchTime_ItemMarshmallow_Lump),

        // In place of a piece.
        [ItemType_Snow] = new(Ele_Snow, OrderType_Pieces, Obstacle | StopsJam | FishTarget,
            () => Cof_Score_ItemSnowCake, () => Cof_MatchTime_ItemSnowCake, () => Cof_MatchTime_ItemSnowCake),
        [ItemType_Chocolate] = new(Ele_Chocolate, OrderType_Pieces, Obstacle | HitByNeighbour | StopsJam | FishTarget,
            () => Cof_Score_ItemChocolate, () => Cof_MatchTime_ItemChocolate, () => Cof_MatchTime_ItemChocolate),
        [ItemType_WhiteChoc] = new(Ele_WhiteChoc, OrderType_Pieces, Obstacle | HitByNeighbour | StopsJam | FishTarget,
            () => Cof_Score_ItemChocolate, () => Cof_MatchTime_ItemChocolate, () => Cof_MatchTime_ItemChocolate),
        [ItemType_ChocMachine] = new(Ele_ChocMachine, OrderType_Pieces, BlocksCell | StopsJam),
        [ItemType_ColourStone] = new(Ele_ColourStone, OrderType_Pieces, Obstacle | StopsJam | FishTarget,
            () => Cof_Score_ItemColourStone, () => Cof_MatchTime_ItemColourStone, () => Cof_MatchTime_ItemColourStone),
        [ItemType_HardStone] = new(Ele_HardStone, OrderType_Pieces, BlocksCell | HitByEffect | StopsJam | FishTarget,
            () => Cof_Score_ItemHardStone, () => Cof_MatchTime_ItemHardStone, () => Cof_MatchTime_ItemHardStone),
        [ItemType_PoppingCandy] = new(Ele_PoppingCandy, OrderType_Pieces, Obstacle | StopsJam,
            null, null, () => Cof_MatchRecoverTime_PoppingCandy),
        [ItemType_BearInHoney] = new(Ele_BearInHoney, OrderType_Pieces, BlocksCell, () => Cof_Score_BearInHoney),
        [ItemType_CatNest] = new(Ele_CatNest, OrderType_Pieces, Obstacle | StopsJam | FishTarget,
            () => Cof_Score_ItemCatNest, () => Cof_MatchTime_ItemCatNest, () => Cof_MatchTime_ItemCatNest),
        [ItemType_Egg] = new(Ele_Egg, OrderType_Pieces, Obstacle,
            () => Cof_Score_ItemEgg, null, () => Cof_MatchRecoverTime_Egg),
        [ItemType_MagicStone] = new(Ele_MagicStone, OrderType_Pieces, BlocksCell | HitByEffect | HitByMatch,
            null, null, () => Cof_MatchRecoverTime_MagicStone),
        [ItemType_MagicBox] = new(Ele_MagicBox, OrderType_Pieces, BlocksCell | HitByEffect | HitByMatch,
            () => Cof_Score_ItemMagicBox, null, () => Cof_MatchRecoverTime_MagicBox),
        [ItemType_RocketShell] = new(Ele_RocketShell, OrderType_Pieces, BlocksCell | HitByEffect | HitByMatch,
            null, null, () => Cof_MatchRecoverTime_RocketShell),
        [ItemType_BlackCandy] = new(Ele_BlackCandy, OrderType_Pieces, Obstacle | FishTarget,
            null, () => Cof_MatchTime_ItemBlackCandy, () => Cof_MatchTime_ItemBlackCandy),
        [ItemType_Lamp] = new(Ele_Lamp, OrderType_Pieces, Obstacle | FishTarget,
            () => Cof_Score_ItemLamp, () => Cof_MatchTime_ItemLamp, () => Cof_MatchTime_ItemLamp),
        [ItemType_Mushroom] = new(Ele_Mushroom, OrderType_Pieces, Obstacle | HitByNeighbour | FishTarget,
            null, () => Cof_MatchTime_ItemMushroom, () => Cof_MatchTime_ItemMushroom),
        [ItemType_MailBox] = new(Ele_MailBox, OrderType_Pieces, Obstacle | FishTarget,
            () => Cof_Score_ItemMailBox, () => Cof_MatchTime_ItemMailBox, () => Cof_MatchTime_ItemMailBox),

        // Over the piece.
        [ItemType_Vine] = new(Ele_Vine, OrderType_Top, StopsDrops | HitByEffect | FishTarget,
            () => Cof_Score_ItemVine, () => Cof_MatchTime_ItemVine, () => Cof_MatchTime_ItemVine),
        [ItemType_IceBrick] = new(Ele_IceBrick, OrderType_Top, Obstacle | StopsDrops | StopsJam | FishTarget,
            () => Cof_Score_ItemIceBrick, () => Cof_MatchTime_ItemIceBrick, () => Cof_MatchTime_ItemIceBrick),
        [ItemType_Marshmallow_Net] = new(Ele_Marshmallow_Net, OrderType_Top, StopsDrops | HitByEffect | FishTarget,
            () => Cof_Score_ItemMarshmallow, () => Cof_MatchTime_ItemMarshmallow_Net),
        [ItemType_Honey] = new(Ele_Honey, OrderType_Top, Obstacle | HitByNeighbour | StopsDrops | StopsJam | FishTarget,
            null, () => Cof_MatchTime_ItemHoney, () => Cof_MatchTime_ItemHoney),
        [ItemType_IceBox] = new(Ele_IceBox, OrderType_Top, HitByEffect | StopsJam | FishTarget | MovesWithPiece,
            () => Cof_Score_ItemIceBox, () => Cof_MatchTime_ItemIceBox),
        [ItemType_Fly] = new(Ele_Fly, OrderType_Top, HitByEffect | HitByMatch | HitByColour | FishTarget | MovesWithPiece,
            () => Cof_Score_ItemFly, () => Cof_MatchTime_ItemFly),

        // Over several cells.
        [ItemType_JellyCake] = new(Ele_JellyCake, OrderType_Pieces, Obstacle | StopsJam | FishTarget,
            () => Cof_Score_ItemJellyCake, null, () => Cof_MatchRecoverTime_JellyCake),
        [ItemType_FruitDish] = new(Ele_FruitDish, OrderType_Pieces, Obstacle | HitByNeighbour | StopsJam,
            null, () => Cof_MatchTime_ItemFruitDish, () => Cof_MatchRecoverTime_FruitDish),
        [ItemType_JellyBomb] = new(Ele_JellyBomb, OrderType_Pieces, BlocksCell | HitByEffect | HitByMatch | StopsJam | FishTarget,
            null, null, () => Cof_MatchRecoverTime_JellyBomb),
        [ItemType_SafeBox] = new(Ele_SafeBox, OrderType_Pieces, BlocksCell | HitByEffect | StopsJam,
            () => Cof_Score_ItemSafeBox, () => Cof_MatchTime_ItemSafeBox, () => Cof_MatchTime_ItemSafeBox),
        [ItemType_Potion] = new(Ele_Potion, OrderType_Pieces, Obstacle | StopsJam,
            () => Cof_Score_ItemPotion, () => Cof_MatchTime_ItemPotion),
        [ItemType_CollectionCreator] = new(Ele_CollectionCreator, OrderType_Pieces, BlocksCell | HitByEffect | HitByMatch | StopsJam,
            () => Cof_Score_ItemCollectionCreate, () => Cof_MatchTime_ItemCollectionCreate, () => Cof_MatchTime_ItemCollectionCreate),
        [ItemType_Drill] = new(Ele_Drill, OrderType_Pieces, BlocksCell, null, () => Cof_MatchTime_ItemDrill),

        // Without a layer: machines, marks and animals that can't be hit directly.
        [ItemType_Transmit] = new(Ele_Transmit_In, OrderType_None),
        [ItemType_PiecesCreate] = new(Ele_PiecesCreate, OrderType_None),
        [ItemType_CollectionHole] = new(Ele_CollectOut, OrderType_None),
        [ItemType_RoadFinal] = new(Ele_RoadFinal, OrderType_None),
        [ItemType_DoubleBox] = new(Ele_DoubleBox, OrderType_None),
        [ItemType_TransBoard] = new(Ele_TransBoard, OrderType_None),
        [ItemType_Jam] = new(Ele_Jam, OrderType_None),
        [ItemType_Fence] = new(Ele_Fence, OrderType_None, None, null, () => Cof_MatchTime_ItemFence),
        [ItemType_Curtain] = new(Ele_Curtain, OrderType_None),
        [ItemType_BearBottomIce] = new(Ele_BearBottomIce, OrderType_None, None, () => Cof_Score_ItemBearBottomIce),
        [ItemType_Cat] = new(Ele_Cat, OrderType_None, None, () => Cof_Score_ItemCat),
    };

    /// <summary>The ids of all kinds in level files.</summary>
    public static IEnumerable<MyElement> Elements => Kinds.Values.Select(static kind => kind.Element);

    /// <summary>
    /// Throws for a type without a row instead of falling back to an empty one, because an item
    /// without traits would quietly block nothing and ignore matches and effects. The check runs
    /// when an item is constructed, so a new item type without a row fails only once the first such
    /// item is created, not at startup. ItemType_None has no row either: the result of TypeOf must
    /// be compared with it before it is passed on to here. The returned row is the shared instance
    /// from the table, not a copy.
    /// </summary>
    public static ItemKind Of(ItemTypeEnum type) => Kinds.TryGetValue(type, out ItemKind? kind)
        ? kind
        : throw new InvalidOperationException($"{type} has no row in {nameof(ItemKind)}: add what hits it");

    /// <summary>The type of item for an element of a level file. ItemType_None for elements that are not items.</summary>
    public static ItemTypeEnum TypeOf(MyElement element) => Kinds.FirstOrDefault(entry => entry.Value.Element == element).Key;

    /// <summary>
    /// True as soon as one bit is shared, so a combination asks for "any of these", not "all of
    /// these". For example, the drill has only BlocksCell, yet Has(Obstacle) would be true for it,
    /// although it lacks the three hit traits in Obstacle. That is why ItemBase passes a single
    /// trait in each call and joins the answers itself, as in itemNeedEffectRoundMatch. The hard
    /// stone shows the plain case: Has(HitByEffect) is true and Has(HitByMatch) is false, so
    /// effects that reach it count, but ordinary matches beside it don't. An argument with no bits
    /// set gives false for each row.
    /// </summary>
    public bool Has(ItemTrait trait) => (Traits & trait) != 0;
}
