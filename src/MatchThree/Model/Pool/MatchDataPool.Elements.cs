namespace MatchThree;

// The elements of the board: the registry that lists them by kind, and the factory that creates them from the ids in a level file.
public sealed partial class MatchDataPool
{
    /// <summary>Adds a block to the list of its kind, if that kind is tracked.</summary>
    public void recordElement(BlockBase block) => getElementList(block.ElementType)?.Add(block);

    public void removeElementRecord(BlockBase block) => getElementList(block.ElementType)?.Remove(block);

    /// <summary>All blocks of a kind on the board; null if the kind is not tracked.</summary>
    public List<BlockBase>? getElementList(MyElement kind) => recordElementMap.GetValueOrDefault(kind);

    public int getElementCount(MyElement kind) => getElementList(kind)?.Count ?? 0;

    public int getElementCountInMatchZone(MyElement kind)
    {
        if (Cof_ColumnNum == TotalNumColumns && Cof_RowNum == TotalNumRows) return getElementCount(kind);
        if (getElementList(kind) is not { } list) return 0;

        int count = 0;
        foreach (BlockBase block in list)
        {
            if (isMatchZoneColumnRow(block.Column, block.Row)) count++;
        }

        return count;
    }

    public bool checkElementExistInRecord(MyElement kind) => getElementCount(kind) > 0;

    public bool getCreateElementPossibleInGiftPieces(MyElement kind)
    {
        foreach (GiftPiecesRandomEle gift in giftRandomDataList)
        {
            if (gift.type == kind && gift.probability > 0) return true;
        }

        return false;
    }

    /// <summary>The layer that an element of a level file occupies. OrderType_None for pieces and for items without a layer.</summary>
    public static OrderTypeEnum layerOf(MyElement kind) =>
        ItemKind.TypeOf(kind) is not ItemType_None and var itemType ? ItemKind.Of(itemType).Layer : OrderType_None;

    /// <summary>Creates the element that an id in a level file stands for. Returns null if it is not an item.</summary>
    public ItemBase? createElementAtColumnRow(int c, int r, MyElement kind, int level, int o1 = 0, int o2 = 0, int o3 = 0, int o4 = 0)
    {
        if (!isValidColumnRow(c, r)) throw outsideError(c, r, $"element {(int)kind}");
        switch (kind)
        {
            case Ele_PiecesCreate when _items[c, r].isHavePiecesCreate():
                // Both would create a piece at the same time, and one of the two would be lost.
                MatchLog.warn($"{LevelName}: there are two spawners at ({c}, {r}); the second one is ignored");
                return null;
            case Ele_Hole:
                if (removePiecesAt(c, r)) warnOfLoss(kind, c, r);
                _tiles[c, r] = null;
                return null;
            case Ele_Empty:
                recordEmptyList.Add(new CoordinateInt(c, r));
                return null;
            case Ele_RandomBearPos:
                couldRandomBearPosList.Add(new CoordinateInt(c, r));
                return null;
            case Ele_CollectionCreatePos:
                (couldRandomCollectionCreatePosList ??= []).Add(new CoordinateInt(c, r));
                return null;
            case Ele_RoadLine:
                if (roadDirection(o1) is { } direction && _tiles[c, r] is { } tile) tile.TileDirection = direction;
                return null;
        }

        ItemBase? item = createItem(c, r, kind, level, o1, o2, o3, o4);
        if (item == null) return null;

        placeNewItem(item, c, r);
        getElementList(kind)?.Add(item);
        finishItem(item, c, r, level, o1, o2, o3, o4);
        return item;
    }

    static ItemBase? createItem(int c, int r, MyElement kind, int level, int o1, int o2, int o3, int o4) => kind switch
    {
        Ele_PiecesCreate => new ItemPiecesCreate(c, r),
        Ele_Ice => new ItemIceCake(level),
        Ele_Snow => new ItemSnowCake(level),
        Ele_Chocolate => new ItemChocolate(level),
        Ele_WhiteChoc => new ItemWhiteChoc(level),
        Ele_IceBrick => new ItemIceBrick(level),
        Ele_MagicBox => new ItemMagicBox(level),
        Ele_PoppingCandy => new ItemPoppingCandy(level),
        Ele_Honey => new ItemHoney(level),
        Ele_BearInHoney => new ItemBearInHoney(level),
        Ele_BlackCandy => new ItemBlackCandy(level),
        Ele_HardStone => new ItemHardStone(level),
        Ele_Lamp => new ItemLamp(level),
        Ele_Mushroom => new ItemMushroom(level),
        Ele_MailBox => new ItemMailBox(level),
        Ele_Vine => new ItemVine(level),
        Ele_CollectOut => new ItemCollectionHole(c, r),
        Ele_DoubleBox => new ItemDoubleBox(c, r),
        Ele_Fly => new ItemFly(level),
        Ele_IceBox => new ItemIceBox(level),
        Ele_Egg => new ItemEgg(c, r, level),
        Ele_ChocMachine => new ItemChocMachine(c, r),
        Ele_ColourStone => new ItemColourStone(level, (PiecesType)o1),
        Ele_MagicStone => new ItemMagicStone(level, (DirectionTypeEnum)o1),
        Ele_RocketShell => new ItemRocketShell(level, (PlaceTypeEnum)o1),
        Ele_BearBottomIce => new ItemBearBottomIce(level),
        Ele_TransBoard => new ItemTransBoard(c, r, (DirectionTypeEnum)level, o1, o2),
        Ele_Jam => new ItemJam(c, r),
        Ele_Marshmallow_Lump => new ItemMarshmallowLump(1),
        Ele_Marshmallow_Net => new ItemMarshmallowNet(1),
        Ele_RoadFinal => new ItemRoadFinal(c, r),
        Ele_Fence => fenceSide(o1) is { } side ? new ItemFence(c, r, level, side) : null,
        Ele_CatNest => new ItemCatNest(level, existCat: o1 == 1),
        Ele_Cat => new ItemCat(),
        Ele_JellyCake => new ItemJellyCake(null, SquareCorner_LeftTop),
        Ele_FruitDish => new ItemFruitDish(null, SquareCorner_LeftTop),
        Ele_JellyBomb => new ItemJellyBomb(null, SquareCorner_LeftTop),
        Ele_SafeBox => new ItemSafeBox(null, level, SquareCorner_LeftTop),
        Ele_Potion => new ItemPotion(null, SquareCorner_LeftTop),
        Ele_CollectionCreator => new ItemCollectionCreator(null, level),
        Ele_Drill => new ItemDrill(null, (DirectionTypeEnum)o1, (PiecesType)o2, o3, o4),
        _ when ItemKind.TypeOf(kind) is not ItemType_None =>
            throw new InvalidOperationException($"{kind} has a row in {nameof(ItemKind)}, but is missing in {nameof(createItem)}"),
        _ => null,
    };

    /// <summary>Sets up what some items need once they are in their cell: the attached piece, the cat in a nest, or the parts in other cells.</summary>
    void finishItem(ItemBase item, int c, int r, int level, int o1, int o2, int o3, int o4)
    {
        switch (item)
        {
            case ItemPiecesCreate spawner:
                spawner.setItemLevel(level);
                break;
            case ItemFly fly:
                fly.AttachPieces = _chessBoard[c, r];
                break;
            case ItemIceBox box:
                box.AttachPieces = _chessBoard[c, r];
                break;
            case ItemBearBottomIce bear:
                bear.setPositionAndRotate(c, r, rotate: o1 != 1);
                foreach (CoordinateInt pos in bear.getHoldPositionList())
                {
                    if (!isValidColumnRow(pos.column, pos.row)) throw outsideError(pos.column, pos.row, "a part of a bear");
                }

                break;
            case ItemJam:
                ExistJamNum++;
                break;
            case ItemFence fence when o2 == 0:
                fenceRecordList.Add(new FenceRecord(c, r, fence.DirectionType));
                break;
            case ItemCatNest { ExistCat: true }:
                createElementAtColumnRow(c, r, Ele_Cat, 1);
                break;
            case ItemJellyCake cake:
                addSquareParts(cake, c, r, corner => new ItemJellyCake(cake, corner));
                break;
            case ItemFruitDish dish:
                addSquareParts(dish, c, r, corner => new ItemFruitDish(dish, corner));
                break;
            case ItemJellyBomb bomb:
                addSquareParts(bomb, c, r, corner => new ItemJellyBomb(bomb, corner));
                break;
            case ItemSafeBox box:
                addSquareParts(box, c, r, corner => new ItemSafeBox(box, 1, corner));
                break;
            case ItemPotion potion:
                potion.setPotionType((PiecesType)o1, (PiecesType)o2, (PiecesType)o3, (PiecesType)o4);
                addSquareParts(potion, c, r, corner => new ItemPotion(potion, corner));
                break;
            case ItemCollectionCreator creator:
                addSquareParts(creator, c, r, _ => new ItemCollectionCreator(creator, level));
                break;
            case ItemDrill drill:
                addPart(drill, new ItemDrill(drill, drill.DirectionType, drill.CollectType, o3, o4),
                    c + drill.Direction.column, r + drill.Direction.row);
                break;
        }
    }

    /// <summary>Adds the other parts of an item over two by two cells. The anchor is at the top left, and the parts follow clockwise.</summary>
    void addSquareParts(ItemMultiLink anchor, int c, int r, Func<SquareCornerTypeEnum, ItemMultiLink> make)
    {
        addPart(anchor, make(SquareCorner_RightTop), c + 1, r);
        addPart(anchor, make(SquareCorner_RightBottom), c + 1, r - 1);
        addPart(anchor, make(SquareCorner_LeftBottom), c, r - 1);
    }

    void addPart(ItemMultiLink anchor, ItemMultiLink part, int c, int r)
    {
        if (!isValidColumnRow(c, r)) throw levelError($"{anchor.ElementType} at ({anchor.Column}, {anchor.Row}) extends beyond the board");
        placeNewItem(part, c, r);
        anchor.addLinkedObject(part);
    }

    /// <summary>Puts an item into its cell. If a level has two in the same place, the first one is removed from the cell, but goals still count it.</summary>
    void placeNewItem(ItemBase item, int c, int r)
    {
        if (isLoading && isValidColumnRow(c, r))
        {
            bool isTaken = _items[c, r].isHaveFixedOrderTypeItem(item.OrderType);
            if (item.OrderType == OrderType_Pieces) isTaken |= removePiecesAt(c, r);
            if (isTaken) warnOfLoss(item.ElementType, c, r);
        }

        addItemAtColumnRow(item, c, r);
    }

    bool removePiecesAt(int c, int r)
    {
        if (_chessBoard[c, r] is not { } pieces) return false;
        deletePieces(pieces);
        return true;
    }

    void warnOfLoss(MyElement kind, int c, int r) => MatchLog.warn($"{LevelName}: {kind} at ({c}, {r}) replaces what is already there");

    // Road lines and fences number the sides of a cell in different orders.
    static CoordinateInt? roadDirection(int option) => option switch
    {
        1 => CoorDirection_Top,
        2 => CoorDirection_Right,
        3 => CoorDirection_Bottom,
        4 => CoorDirection_Left,
        _ => null,
    };

    static CoordinateInt? fenceSide(int option) => option switch
    {
        1 => CoorDirection_Right,
        2 => CoorDirection_Bottom,
        3 => CoorDirection_Left,
        4 => CoorDirection_Top,
        _ => null,
    };
}
