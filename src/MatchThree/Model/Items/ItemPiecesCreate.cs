namespace MatchThree;

/// <summary>A spawner: new pieces enter the board here. Its level is a mask of what it may drop.</summary>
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

    /// <summary>The spawner drops nothing else.</summary>
    public bool checkDropElementOnly(DropElementTypeEnum dropElementType) => ItemLevel == (int)dropElementType;

    /// <summary>Pieces dropped so far.</summary>
    public int getTotalDropCount() => totalDropCount;
    public void increaseCreateEleCount(int count) => totalDropCount += count;

    // The kinds asked for below are those that the spawner may drop.

    /// <summary>The count of dropped pieces when one of this kind came last.</summary>
    public int getTotalDropWhenLastDrop(DropElementTypeEnum kind) => histories[kind].TotalWhenLastDrop;
    public void setTotalDropWhenLastDrop(DropElementTypeEnum kind, int num) => histories[kind].TotalWhenLastDrop = num;

    /// <summary>Pieces to drop between two of this kind; -1 before it is known.</summary>
    public int getIntervalWithElementDrop(DropElementTypeEnum kind) => histories[kind].Interval;
    public void setIntervalWithElementDrop(DropElementTypeEnum kind, int interval) => histories[kind].Interval = interval;

    /// <summary>How many of this kind the spawner has dropped.</summary>
    public int getSumElementDrop(DropElementTypeEnum kind) => histories[kind].Sum;
    public void increaseSumElementDrop(DropElementTypeEnum kind) => histories[kind].Sum++;

    /// <summary>What this spawner remembers of one kind that it drops.</summary>
    sealed class DropHistory
    {
        public int TotalWhenLastDrop;
        public int Interval = -1;
        public int Sum;
    }
}
