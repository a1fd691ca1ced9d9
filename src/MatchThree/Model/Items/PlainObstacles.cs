namespace MatchThree;

// Obstacles of one cell that lose a level with every hit. ItemKind defines their other properties.

public sealed class ItemIceCake(int level) : ItemBase(ItemType_IceCake, level);

public sealed class ItemSnowCake(int level) : ItemBase(ItemType_Snow, level);

public sealed class ItemVine(int level) : ItemBase(ItemType_Vine, level);

public sealed class ItemIceBrick(int level) : ItemBase(ItemType_IceBrick, level);

public sealed class ItemPoppingCandy(int level) : ItemBase(ItemType_PoppingCandy, level);

public sealed class ItemHoney(int level) : ItemBase(ItemType_Honey, level);

public sealed class ItemBearInHoney(int level) : ItemBase(ItemType_BearInHoney, level);

public sealed class ItemHardStone(int level) : ItemBase(ItemType_HardStone, level);

public sealed class ItemChocMachine(int column, int row) : ItemBase(ItemType_ChocMachine, 1, column, row);

/// <summary>An obstacle that spreads. New ones are locked while they grow.</summary>
public abstract class ItemSpreading(ItemTypeEnum itemType, int level) : ItemBase(itemType, level)
{
    public bool IsGrowing;
}

public sealed class ItemChocolate(int level) : ItemSpreading(ItemType_Chocolate, level);

public sealed class ItemWhiteChoc(int level) : ItemSpreading(ItemType_WhiteChoc, level);

public sealed class ItemMarshmallowLump(int level) : ItemSpreading(ItemType_Marshmallow_Lump, level);

public sealed class ItemMarshmallowNet(int level) : ItemSpreading(ItemType_Marshmallow_Net, level);

/// <summary>A stone that is only hit from a neighbouring cell if a piece of its own colour is cleared there.</summary>
public sealed class ItemColourStone(int level, PiecesType matchPiecesType) : ItemBase(ItemType_ColourStone, level)
{
    public PiecesType MatchPiecesType = matchPiecesType;

    public override bool itemNeedPiecesRoundMatch(PiecesType matchType) => matchType == MatchPiecesType;

    public override bool itemNeedEffectRoundMatch(MatchTypeEnum matchType, PiecesType piecesType) =>
        piecesType == MatchPiecesType && base.itemNeedEffectRoundMatch(matchType, piecesType);
}

/// <summary>A box around a piece, which falls with it.</summary>
public sealed class ItemIceBox(int level) : ItemBase(ItemType_IceBox, level), IAttachedToPiece
{
    public Pieces? AttachPieces { get; set; }
}

/// <summary>A nest that may contain a cat. The first hit makes the cat hide.</summary>
public sealed class ItemCatNest(int level, bool existCat) : ItemBase(ItemType_CatNest, level)
{
    public bool ExistCat = existCat;
}
