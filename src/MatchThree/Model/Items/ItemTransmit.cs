namespace MatchThree;

/// <summary>One end of a portal.</summary>
public sealed class ItemTransmit : ItemBase
{
    readonly List<ItemBase> transmitingItemList = [];

    public ItemTransmit(int _column, int _row, int _partnerColumn, int _partnerRow, ItemTransmitTypeEnum type)
        : base(ItemType_Transmit, 0, _column, _row)
    {
        ElementType = type == TransmitType_In ? Ele_Transmit_In : Ele_Transmit_Out;
        TransmitType = type;
        PartnerColumn = _partnerColumn;
        PartnerRow = _partnerRow;
    }

    public ItemTransmitTypeEnum TransmitType { get; }

    /// <summary>The cell with the other end.</summary>
    public int PartnerColumn { get; }
    public int PartnerRow { get; }

    public Pieces? TransmitingPieces;
    public bool IsTransmiting;

    /// <summary>Whether the player can see the portal.</summary>
    public bool IsShowOnChessboard = true;

    /// <summary>The covers that move with the piece.</summary>
    public List<ItemBase> getAllTransmitingItem() => transmitingItemList;
    public void addTransmitingItem(ItemBase item) => transmitingItemList.Add(item);
    public void clearTransmitingItems() => transmitingItemList.Clear();
}
