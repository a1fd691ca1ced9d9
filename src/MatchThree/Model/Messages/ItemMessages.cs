namespace MatchThree;

/// <summary>Sent when an item is hit, or collected if there is no match type.</summary>
public sealed class MsgItemMatch(ItemBase? matchItem, MatchTypeEnum matchType) : MsgBase(Msg_ItemMatch)
{
    public ItemBase? matchItem = matchItem;
    public MatchTypeEnum matchType = matchType;

    public override void Reset()
    {
        matchItem = null;
        matchType = MatchType_None;
    }
}

/// <summary>Sent when flies and ice boxes have followed the pieces that they are attached to.</summary>
public sealed class MsgItemMove(List<ItemBase> needMoveItemList) : MsgBase(Msg_ItemMove)
{
    public List<ItemBase> needMoveItemList = needMoveItemList;
}

/// <summary>Sent when flies have jumped to other cells.</summary>
public sealed class MsgItemFlyJump(List<ItemFly> flyJumpList) : MsgBase(Msg_ItemFlyJump)
{
    public List<ItemFly> flyJumpList = flyJumpList;
}

/// <summary>Sent when a big fly has split.</summary>
public sealed class MsgItemFlyBreakDown(ItemFly breakDownFly, ItemFly? newCreateFly) : MsgBase(Msg_ItemFlyBreakDown)
{
    public ItemFly breakDownFly = breakDownFly;

    /// <summary>Null if there was no free cell beside the fly.</summary>
    public ItemFly? newCreateFly = newCreateFly;
}

/// <summary>Sent when a conveyor has moved the contents of one cell to the next.</summary>
public sealed class MsgItemTransBoard(
    ItemTransBoard fromTransBoard,
    ItemTransBoard toTransBoard,
    Pieces? transPieces,
    List<ItemBase> transItemList) : MsgBase(Msg_ItemTransBoard)
{
    public ItemTransBoard fromTransBoard = fromTransBoard;
    public ItemTransBoard toTransBoard = toTransBoard;
    public Pieces? transPieces = transPieces;
    public List<ItemBase> transItemList = transItemList;
}

/// <summary>Sent when chocolate spreads over a piece.</summary>
public sealed class MsgChocolateSpread(
    ItemBase? sourceItem,
    Pieces? beCoveredPieces,
    ItemBase newChocolate) : MsgBase(Msg_ChocolateSpread)
{
    public ItemBase? sourceItem = sourceItem;

    /// <summary>The piece that is removed from the board right after this message.</summary>
    public Pieces? beCoveredPieces = beCoveredPieces;
    public ItemBase newChocolate = newChocolate;
}

/// <summary>Sent when white chocolate has grown.</summary>
public sealed class MsgChocolateGrow(ItemBase itemChocolate) : MsgBase(Msg_ChocolateGrow)
{
    public ItemBase itemChocolate = itemChocolate;
}

/// <summary>Sent when marshmallow has spread to another cell.</summary>
public sealed class MsgMarshmallowSpread(ItemBase? sourceItem, ItemBase newMarshmallow) : MsgBase(Msg_MarshmallowSpread)
{
    public ItemBase? sourceItem = sourceItem;
    public ItemBase newMarshmallow = newMarshmallow;
}

/// <summary>Sent when marshmallow has thrown a net.</summary>
public sealed class MsgMarshmallowGrow(ItemBase marshmallow) : MsgBase(Msg_MarshmallowGrow)
{
    public ItemBase marshmallow = marshmallow;
}

/// <summary>Sent when an egg has hatched and coloured some pieces.</summary>
public sealed class MsgItemEggBrood(ItemEgg itemEgg, List<Pieces> replaceList) : MsgBase(Msg_ItemEggBrood)
{
    public ItemEgg itemEgg = itemEgg;
    public List<Pieces> replaceList = replaceList;
}

/// <summary>Sent when a creator has made a collectable piece.</summary>
public sealed class MsgCollectionCreate(
    ItemCollectionCreator itemCC,
    Pieces targetPieces,
    bool isPiecesNewCreate) : MsgBase(Msg_ItemCollectionCreate)
{
    public ItemCollectionCreator itemCC = itemCC;
    public Pieces targetPieces = targetPieces;
    public bool isPiecesNewCreate = isPiecesNewCreate;
}

/// <summary>Sent when a jelly cake explodes.</summary>
public sealed class MsgJellyCakeBombStart(
    ItemJellyCake realityJellyCake,
    List<ItemJellyCake> otherJellyCakeList) : MsgBase(Msg_JellyCakeBombStart)
{
    public ItemJellyCake realityJellyCake = realityJellyCake;
    public List<ItemJellyCake> otherJellyCakeList = otherJellyCakeList;
}

/// <summary>Sent when a jelly bomb explodes.</summary>
public sealed class MsgJellyBombBombStart(
    ItemJellyBomb realityJellyBomb,
    List<ItemJellyBomb> otherJellyBombList) : MsgBase(Msg_JellyBombBombStart)
{
    public ItemJellyBomb realityJellyBomb = realityJellyBomb;
    public List<ItemJellyBomb> otherJellyBombList = otherJellyBombList;
}

/// <summary>Sent when a magic stone explodes.</summary>
public sealed class MsgMagicStoneBombStart(
    ItemMagicStone magicStone,
    List<CoordinateInt> willMatchList) : MsgBase(Msg_MagicStoneBombStart)
{
    public ItemMagicStone magicStone = magicStone;
    public List<CoordinateInt> willMatchList = willMatchList;
}

/// <summary>Sent when a magic box strikes.</summary>
public sealed class MsgStrikeMatchMagicBox(
    ItemMagicBox magicBox,
    List<(CoordinateInt pos, ulong id)> targetPosList) : MsgBase(Msg_MagicBoxStrikeMatch)
{
    public ItemMagicBox magicBox = magicBox;

    /// <summary>The targeted cells, each with the id of the block to hit there, or 0 if the cell itself is the target.</summary>
    public List<(CoordinateInt pos, ulong id)> targetPosList = targetPosList;
}

/// <summary>Sent when a rocket leaves its shell.</summary>
public sealed class MsgStrikeLuanchRocketShell(ItemRocketShell rocketShell) : MsgBase(Msg_RocketShellLuanch)
{
    public ItemRocketShell rocketShell = rocketShell;
}

/// <summary>Sent when black candies start to break.</summary>
public sealed class MsgBlackCandyMatch(List<ItemBlackCandy> blackCandyMatchList) : MsgBase(Msg_BlackCandyMatch)
{
    public List<ItemBlackCandy> blackCandyMatchList = blackCandyMatchList;
}

/// <summary>Sent when lamps have regained a level.</summary>
public sealed class MsgLampAutoUpgrade(List<ItemLamp> itemLampUpgradeList) : MsgBase(Msg_LampAutoUpgrade)
{
    public List<ItemLamp> itemLampUpgradeList = itemLampUpgradeList;
}

/// <summary>Sent when all mushrooms are picked together.</summary>
public sealed class MsgMushroomWholeMatch(List<ItemMushroom> itemMushroomList) : MsgBase(Msg_MushroomWholeMatch)
{
    public List<ItemMushroom> itemMushroomList = itemMushroomList;
}

/// <summary>Sent when a cat comes out of a nest.</summary>
public sealed class MsgCatAppear(ItemCat itemCat, ItemCatNest itemCatNest) : MsgBase(Msg_CatAppear)
{
    public ItemCat itemCat = itemCat;
    public ItemCatNest itemCatNest = itemCatNest;
}

/// <summary>Sent when the mail boxes close.</summary>
public sealed class MsgMailBoxClose(List<ItemMailBox> mailBoxList) : MsgBase(Msg_MailBoxClose)
{
    public List<ItemMailBox> mailBoxList = mailBoxList;
}

/// <summary>Sent when jam has spread over new cells.</summary>
public sealed class MsgCreateJam(List<ItemJam> newCreateJamList) : MsgBase(Msg_CreateJam)
{
    public List<ItemJam> newCreateJamList = newCreateJamList;

    public MsgCreateJam(ItemJam jam) : this([jam])
    {
    }
}
