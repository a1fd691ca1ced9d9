namespace MatchThree;

/// <summary>
/// The complete state of the level being played: the grids of the board, the registry of its elements, the level's tables, goals
/// and limits. The level loader fills it, and all rules read and change the board through it.
/// </summary>
public sealed partial class MatchDataPool
{
    /// <summary>All cells of the board.</summary>
    public readonly BoardRange Board = RulesContext.Current.Board;

    /// <summary>The part of the board that is in play.</summary>
    public readonly BoardRange Zone = RulesContext.Current.Zone;

    /// <summary>The kinds of elements that the registry has lists for:
    /// all items except a few that are never looked up, the exits of portals, and pieces that are elements.</summary>
    static readonly MyElement[] TrackedElements =
    [
        .. ItemKind.Elements.Except([Ele_MagicStone, Ele_CollectOut, Ele_DoubleBox]),
        Ele_Transmit_Out, Ele_CollectA, Ele_CollectB, Ele_Liquorice, Ele_Waltnut, Ele_Shell, Ele_Coin,
    ];

    /// <summary>The prefix of all error messages about the level.</summary>
    public string LevelName = "Level";

    public readonly List<PiecesType> NormalPiecesTypeOrder =
    [
        PiecesType_A, PiecesType_B, PiecesType_C, PiecesType_D, PiecesType_E, PiecesType_F, PiecesType_Balloon,
    ];

    public MatchVec2 CenterPos;

    // The board. Grids are indexed [column, row]; a cell without a tile is a hole.
    public Pieces?[,] _chessBoard = new Pieces?[0, 0];
    public MatchTile?[,] _tiles = new MatchTile?[0, 0];
    public MatchItem[,] _items = new MatchItem[0, 0];

    /// <summary>How often each state is set in each cell; null if it was never set.</summary>
    int?[,,] _stateInChessBoard = new int?[0, 0, 0];

    /// <summary>While this is above 0, no swap can start.</summary>
    public int globalLockSwapTimes;

    /// <summary>While this is above 0, pieces count as falling and the turn doesn't end.</summary>
    public int globalLockDropTimes;

    public readonly OrderedDictionary<MyElement, List<BlockBase>> recordElementMap = [];
    public readonly Dictionary<ulong, Pieces> piecesNumberCache = [];

    /// <summary>Copies of pieces that are passing through a portal.</summary>
    public readonly List<BlockBase> transmitCopyList = [];

    public readonly List<Pieces> giftPiecesMatchNoneHandleList = [];

    /// <summary>The elements that fish can target in addition to pieces.</summary>
    public readonly List<MyElement> findTargetFixedOtherElementList = [];

    // The level's settings for the starting board.
    public readonly OrderedDictionary<PiecesType, bool> normalPiecesTypeEnable = [];
    public readonly List<RecordPiecesEffect> recordAddEffectList = [];
    public readonly List<(PiecesEffectType effect, int count)> randomAddEffectList = [];
    public readonly List<(PiecesEffectType effect, int count)> randomAddEffectCopyList = [];
    public readonly List<CoordinateInt> recordEmptyList = [];
    public readonly List<CoordinateInt> recordWellSetPiecesPosList = [];
    public readonly List<(int count, int rotate)> randomBearDataList = [];
    public readonly List<CoordinateInt> couldRandomBearPosList = [];
    public List<CoordinateInt>? couldRandomCollectionCreatePosList;
    public readonly List<FenceRecord> fenceRecordList = [];

    // The level's settings for new pieces. Spawners are identified by the encoded number of their cell.
    public readonly List<List<int>> colorProbabilityList = [];
    public readonly OrderedDictionary<int, List<(int colorIndex, PiecesEffectType effect)>> fixedDropOutDataList = [];
    public readonly OrderedDictionary<DropElementTypeEnum, ElementDropControlData> elementDropControlInfoMap = [];
    public readonly List<GiftPiecesRandomEle> giftRandomDataList = [];
    public readonly List<(int fishKey, int targetKey)> fishFixedTargetConfigList = [];

    /// <summary>The colours that colour pieces are currently targeting.</summary>
    public readonly OrderedDictionary<PiecesType, bool> normalPiecesTypeColorAim = [];

    // Boards that are larger than the part in play.
    public readonly List<CoordinateInt> focusPointWithOverSizeChessboard = [];
    public readonly List<List<MultiCBRandomEle>> multiCBRandomElementConfigList = [];
    public int currentFocusIndex;

    public int skillStartCollectedPieces;
    public readonly List<CoordinateInt> skillLaunchAtFixedPos = [];

    readonly List<PiecesType> randomPiecesEnableType = [];

    /// <summary>Whether the level text is still being read.</summary>
    bool isLoading;

    /// <summary>The list of curtains in <see cref="recordElementMap"/>.</summary>
    List<BlockBase> curtains = [];

    public static int TotalNumColumns
    {
        get => RulesContext.Current.Columns;
        set => RulesContext.Current.Columns = value;
    }

    public static int TotalNumRows
    {
        get => RulesContext.Current.Rows;
        set => RulesContext.Current.Rows = value;
    }

    // For hosts, which have no reference to the data pool.
    public static int S_StartColumn => RulesContext.Current.Board.StartColumn;
    public static int S_EndColumn => RulesContext.Current.Board.EndColumn;
    public static int S_StartRow => RulesContext.Current.Board.StartRow;
    public static int S_EndRow => RulesContext.Current.Board.EndRow;
    public static int MZ_StartColumn => RulesContext.Current.Zone.StartColumn;
    public static int MZ_EndColumn => RulesContext.Current.Zone.EndColumn;
    public static int MZ_StartRow => RulesContext.Current.Zone.StartRow;
    public static int MZ_EndRow => RulesContext.Current.Zone.EndRow;

    public MatchDataPool()
    {
        TotalNumColumns = TotalNumRows = 9;
        setValidRange();
    }

    /// <summary>Creates an empty board of the current size and resets all values that belong to a level.</summary>
    public void initData()
    {
        setValidRange();
        isLoading = true;
        currentFocusIndex = 0;

        _chessBoard = new Pieces?[TotalNumColumns, TotalNumRows];
        _tiles = new MatchTile?[TotalNumColumns, TotalNumRows];
        _items = new MatchItem[TotalNumColumns, TotalNumRows];
        _stateInChessBoard = new int?[TotalNumColumns, TotalNumRows, Enum.GetValues<ChessBoardStateEnum>().Length];
        for (int c = 0; c < TotalNumColumns; c++)
        {
            for (int r = 0; r < TotalNumRows; r++)
            {
                _tiles[c, r] = new MatchTile(c, r);
                _items[c, r] = new MatchItem();
            }
        }

        initGoalData();
        clearTables();

        foreach (MyElement kind in TrackedElements) recordElementMap.Add(kind, []);
        curtains = recordElementMap[Ele_Curtain];
        findTargetFixedOtherElementList.AddRange(
        [
            Ele_Snow, Ele_Vine, Ele_Liquorice, Ele_Coin, Ele_Waltnut, Ele_Chocolate, Ele_WhiteChoc, Ele_Fly, Ele_ColourStone,
            Ele_JellyCake, Ele_JellyBomb, Ele_IceBrick, Ele_Honey, Ele_BlackCandy, Ele_HardStone, Ele_Mushroom, Ele_IceBox,
        ]);

        foreach (PiecesType color in NormalPiecesTypeOrder)
        {
            normalPiecesTypeEnable[color] = false;
            normalPiecesTypeColorAim[color] = false;
        }
    }

    public void deleteData()
    {
        for (int c = 0; c < _items.GetLength(0); c++)
        {
            for (int r = 0; r < _items.GetLength(1); r++)
            {
                _chessBoard[c, r]?.onDelete();
                _chessBoard[c, r] = null;
                _tiles[c, r] = null;
                _items[c, r].onDelete();
            }
        }
    }

    /// <summary>Creates the error for unplayable level data, with the name of the level.</summary>
    public InvalidDataException levelError(string what) => new($"{LevelName}: {what}");

    void setValidRange()
    {
        Board.Set(0, TotalNumColumns - 1, 0, TotalNumRows - 1);
        expandMatchZoneToWholeChessbard();
    }

    void clearTables()
    {
        recordElementMap.Clear();
        piecesNumberCache.Clear();
        transmitCopyList.Clear();
        giftPiecesMatchNoneHandleList.Clear();
        findTargetFixedOtherElementList.Clear();
        recordAddEffectList.Clear();
        randomAddEffectList.Clear();
        randomAddEffectCopyList.Clear();
        recordEmptyList.Clear();
        recordWellSetPiecesPosList.Clear();
        randomBearDataList.Clear();
        couldRandomBearPosList.Clear();
        couldRandomCollectionCreatePosList = null;
        fenceRecordList.Clear();
        colorProbabilityList.Clear();
        fixedDropOutDataList.Clear();
        elementDropControlInfoMap.Clear();
        giftRandomDataList.Clear();
        fishFixedTargetConfigList.Clear();
    }
}
