namespace MatchThree;

/// <summary>A spawner, where new pieces enter the board. Its level is a bit mask of the elements that it may drop.</summary>
public sealed class ItemPiecesCreate(int column, int row) : ItemBase(ItemType_PiecesCreate, 0, column, row)
{
    public static readonly DropElementTypeEnum[] TotalDropAvailableList =
    [
        DropElementType_Pieces, DropElementType_Collect, DropElementType_Liquorice, DropElementType_ChameleonPieces,
        DropElementType_Walnut, DropElementType_IceBox, DropElementType_Coin, DropElementType_Booster,
    ];

    readonly Dictionary<DropElementTypeEnum, DropHistory> histories = [];
    int totalDropCount;

    public void setItemLevel(int level)
    {
        ItemLevel = level;
        histories.Clear();
        foreach (DropElementTypeEnum kind in TotalDropAvailableList)
        {
            if (checkDropAvailable(kind)) histories[kind] = new DropHistory();
        }
    }

    public bool checkDropAvailable(DropElementTypeEnum dropElementType) => (ItemLevel & (int)dropElementType) != 0;

    /// <summary>Whether the spawner drops only this element.</summary>
    public bool checkDropElementOnly(DropElementTypeEnum dropElementType) => ItemLevel == (int)dropElementType;

    /// <summary>The number of pieces dropped so far.</summary>
    public int getTotalDropCount() => totalDropCount;
    public void increaseCreateEleCount(int count) => totalDropCount += count;

    // The methods below only accept kinds that the spawner may drop.

    /// <summary>The total number of pieces dropped when the last one of this kind was dropped.</summary>
    public int getTotalDropWhenLastDrop(DropElementTypeEnum kind) => histories[kind].TotalWhenLastDrop;
    public void setTotalDropWhenLastDrop(DropElementTypeEnum kind, int num) => histories[kind].TotalWhenLastDrop = num;

    /// <summary>The number of pieces to drop between two of this kind; -1 if not determined yet.</summary>
    public int getIntervalWithElementDrop(DropElementTypeEnum kind) => histories[kind].Interval;
    public void setIntervalWithElementDrop(DropElementTypeEnum kind, int interval) => histories[kind].Interval = interval;

    /// <summary>How many of this kind the spawner has dropped.</summary>
    public int getSumElementDrop(DropElementTypeEnum kind) => histories[kind].Sum;
    public void increaseSumElementDrop(DropElementTypeEnum kind) => histories[kind].Sum++;

    /// <summary>The history of one kind that the spawner drops.</summary>
    sealed class DropHistory
    {
        public int TotalWhenLastDrop;
        public int Interval = -1;
        public int Sum;
    }
}
