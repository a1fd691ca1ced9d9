namespace MatchThree;

// Obstacles of one cell that lose a level with every hit; their rows in ItemKind tell the rest.

public sealed class ItemIceCake(int level) : ItemBase(ItemType_IceCake, level);

public sealed class ItemSnowCake(int level) : ItemBase(ItemType_Snow, level);

public sealed class ItemVine(int level) : ItemBase(ItemType_Vine, level);

public sealed class ItemIceBrick(int level) : ItemBase(ItemType_IceBrick, level);

public sealed class ItemPoppingCandy(int level) : ItemBase(ItemType_PoppingCandy, level);

public sealed class ItemHoney(int level) : ItemBase(ItemType_Honey, level);

public sealed class ItemBearInHoney(int level) : ItemBase(ItemType_BearInHoney, level);

public sealed class ItemHardStone(int level) : ItemBase(ItemType_HardStone, level);

public sealed class ItemChocMachine(int column, int row) : ItemBase(ItemType_ChocMachine, 1, column, row);

/// <summary>An obstacle that spreads. A new one is growing, and locked, until it has settled.</summary>
public abstract class ItemSpreading(ItemTypeEnum itemType, int level) : ItemBase(itemType, level)
{
    public bool IsGrowing;
}

public sealed class ItemChocolate(int level) : ItemSpreading(ItemType_Chocolate, level);

public sealed class ItemWhiteChoc(int level) : ItemSpreading(ItemType_WhiteChoc, level);

public sealed class ItemMarshmallowLump(int level) : ItemSpreading(ItemType_Marshmallow_Lump, level);

public sealed class ItemMarshmallowNet(int level) : ItemSpreading(ItemType_Marshmallow_Net, level);

/// <summary>A stone that only matches of its own colour break.</summary>
public sealed class ItemColourStone(int level, PiecesType matchPiecesType) : ItemBase(ItemType_ColourStone, level)
{
    public PiecesType MatchPiecesType = matchPiecesType;

    public override bool itemNeedPiecesRoundMatch(PiecesType matchType) => matchType == MatchPiecesType;

    public override bool itemNeedEffectRoundMatch(MatchTypeEnum matchType, PiecesType piecesType) =>
        piecesType == MatchPiecesType && base.itemNeedEffectRoundMatch(matchType, piecesType);
}

/// <summary>A box wrapped around a piece; it falls with it.</summary>
public sealed class ItemIceBox(int level) : ItemBase(ItemType_IceBox, level), IPiecesRider
{
    public Pieces? AttachPieces { get; set; }
}

/// <summary>A nest, perhaps with a cat in it; the first hit makes the cat hide.</summary>
public sealed class ItemCatNest(int level, bool existCat) : ItemBase(ItemType_CatNest, level)
{
    public bool ExistCat = existCat;
}
