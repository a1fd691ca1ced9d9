namespace MatchThree;

/// <summary>Finds runs and squares of one colour, and joins those that cross.</summary>
public sealed partial class MatchControl
{
    const int ShortestRun = 3;

    readonly List<MatchChain> enableMatchChainList = [];
    readonly List<MatchChain> threeMatchChainList = [];
    readonly List<MatchChain> createEffectMatchChainList = [];
    readonly List<MatchChain> rows = [];
    readonly List<MatchChain> columns = [];
    readonly List<MatchChain> squares = [];

    /// <summary>Chains are found anew in every frame in which pieces still fall towards them, so they are used again.</summary>
    readonly List<MatchChain> chainPool = [];
    int chainsInUse;

    /// <summary>What happened to each cell in this frame, as flags of <see cref="CBMatchTagEnum"/>.</summary>
    int[,] chessBoardMatchTag = new int[0, 0];

    /// <summary>The colour with which each cell can match, as it was read last; none where it cannot.</summary>
    PiecesType[,] matchColours = new PiecesType[0, 0];

    /// <summary>No chain stands among these colours. Whoever changes one without a look at what it brings takes the mark off.</summary>
    bool isWithoutChains;

    readonly List<CoordinateInt> changedColours = [];

    /// <summary>Whether the piece may take part in a run.</summary>
    public bool piecesCouldMatchByNormal(Pieces? pieces, bool ignoreMove)
    {
        if (pieces == null || !pieces.isMatchStateNone() || pieces.BeInCombining || pieces.BeInSwapping) return false;
        if (!pieces.NormalMatchEnable || !pieces.isCouldNormalMatchType()) return false;
        if (!ignoreMove && !pieces.isDropStateNone()) return false;
        return !level._items[pieces.Column, pieces.Row].isHaveForbidPiecesNormalMatch()
            && level.isMatchValidAtColumnRow(pieces.Column, pieces.Row);
    }

    public bool isCouldIntoChain(int column, int row, PiecesType piecesType) =>
        isInPlay(column, row) && level._chessBoard[column, row] is { } pieces && pieces.PiecesType == piecesType
        && piecesCouldMatchByNormal(pieces, false);

    /// <summary>Whether any run stands on the board.</summary>
    public bool isExistCouldMatchs()
    {
        readMatchColours(Cof_NormalMatchWaitDrop);
        if (isWithoutChains) return false;
        for (int c = level.Zone.StartColumn; c <= level.Zone.EndColumn; c++)
        {
            for (int r = level.Zone.StartRow; r <= level.Zone.EndRow; r++)
            {
                if (runLength(c, r, CoorDirection_Right) >= ShortestRun || runLength(c, r, CoorDirection_Top) >= ShortestRun) return true;
                if (Cof_MatchSquare == 2 && isSquare(c, r)) return true;
            }
        }

        return false;
    }

    /// <summary>Whether a run of three passes through the cell.</summary>
    public bool hasChainAtColumnRow(int column, int row)
    {
        readMatchColours(false);
        return isInRun(column, row);
    }

    /// <summary>Whether the piece in the cell matches with its neighbours.</summary>
    public bool isMatchAtColumnRow(int column, int row)
    {
        readMatchColours(false);
        return isInMatch(column, row);
    }

    public void setCBMatchTag(int column, int row, CBMatchTagEnum state) => chessBoardMatchTag[column, row] |= (int)state;

    public bool getCBMatchTagExist(int column, int row, CBMatchTagEnum state) => (chessBoardMatchTag[column, row] & (int)state) != 0;

    public void clearCurrentCBMatchState() => Array.Clear(chessBoardMatchTag);

    void resetMatchTags()
    {
        chessBoardMatchTag = new int[MatchDataPool.TotalNumColumns, MatchDataPool.TotalNumRows];
        matchColours = new PiecesType[MatchDataPool.TotalNumColumns, MatchDataPool.TotalNumRows];
        isWithoutChains = false;
    }

    /// <summary>The chains to match in this frame, from the top left. The list is used again in the next frame.</summary>
    List<MatchChain> checkEnableMatchChain()
    {
        enableMatchChainList.Clear();
        chainsInUse = 0;
        readMatchColours(Cof_NormalMatchWaitDrop);
        if (isWithoutChains) return enableMatchChainList;

        detectRuns(rows, CoorDirection_Right, ChainType_Horizontal);
        detectRuns(columns, CoorDirection_Top, ChainType_Vertical);
        squares.Clear();
        if (Cof_MatchSquare == 2) detectSquareMatches();
        isWithoutChains = rows.Count + columns.Count + squares.Count == 0;
        if (isWithoutChains) return enableMatchChainList;

        joinCrossingRuns();
        foreach (MatchChain chain in rows)
        {
            (chain.getPiecesList().Count < 4 ? threeMatchChainList : createEffectMatchChainList).Add(chain);
        }

        joinSquares();
        addEnabled(threeMatchChainList);
        addEnabled(createEffectMatchChainList);
        enableMatchChainList.Sort(static (a, b) =>
        {
            (CoordinateInt posA, CoordinateInt posB) = (a.getShowScorePos(), b.getShowScorePos());
            return posA.row != posB.row ? posB.row.CompareTo(posA.row) : posA.column.CompareTo(posB.column);
        });
        return enableMatchChainList;
    }

    /// <summary>Every run starts where the cell before it has another colour.</summary>
    void detectRuns(List<MatchChain> chains, CoordinateInt step, ChainType chainType)
    {
        chains.Clear();
        bool isRow = chainType == ChainType_Horizontal;
        int lines = isRow ? level.Zone.EndRow - level.Zone.StartRow : level.Zone.EndColumn - level.Zone.StartColumn;
        int last = isRow ? level.Zone.EndColumn - level.Zone.StartColumn : level.Zone.EndRow - level.Zone.StartRow;
        for (int line = 0; line <= lines; line++)
        {
            for (int i = 0; i <= last - (ShortestRun - 1);)
            {
                int column = level.Zone.StartColumn + (isRow ? i : line);
                int row = level.Zone.StartRow + (isRow ? line : i);
                int length = runLength(column, row, step);
                if (length >= ShortestRun) chains.Add(makeChain(column, row, step, length, chainType));
                i += Math.Max(length, 1);
            }
        }
    }

    MatchChain makeChain(int column, int row, CoordinateInt step, int length, ChainType chainType)
    {
        if (chainsInUse == chainPool.Count) chainPool.Add(new MatchChain());
        MatchChain chain = chainPool[chainsInUse++];
        chain.reset(chainType, matchColours[column, row]);
        for (int i = 0; i < length; i++) chain.addPieces(level._chessBoard[column + step.column * i, row + step.row * i]!);
        return chain;
    }

    void detectSquareMatches()
    {
        for (int r = level.Zone.StartRow; r < level.Zone.EndRow; r++)
        {
            for (int c = level.Zone.StartColumn; c < level.Zone.EndColumn; c++)
            {
                if (!isSquare(c, r)) continue;
                MatchChain chain = makeChain(c, r, CoorDirection_Right, 2, ChainType_Square);
                chain.addPieces(level._chessBoard[c, r + 1]!);
                chain.addPieces(level._chessBoard[c + 1, r + 1]!);
                squares.Add(chain);
            }
        }
    }

    /// <summary>Leaves all runs in one list, joined where they share a piece.</summary>
    void joinCrossingRuns()
    {
        foreach (MatchChain row in rows)
        {
            for (int j = 0; j < columns.Count;)
            {
                if (combineChain(row, columns[j])) columns.RemoveAt(j);
                else j++;
            }
        }

        // Two rows that one column crossed.
        for (int i = 0; i < rows.Count; i++)
        {
            for (int j = 0; j < rows.Count && i < rows.Count;)
            {
                if (i != j && combineChain(rows[i], rows[j])) rows.RemoveAt(j);
                else j++;
            }
        }

        rows.AddRange(columns);
    }

    /// <summary>A square grows with the run of three that touches it; longer runs take its pieces away.</summary>
    void joinSquares()
    {
        foreach (MatchChain chain in createEffectMatchChainList) removeTouching(squares, chain);
        while (squares.Count > 0)
        {
            MatchChain square = squares[0];
            squares.RemoveAt(0);

            int run = 0;
            while (run < threeMatchChainList.Count && !combineChain(threeMatchChainList[run], square)) run++;
            MatchChain grown = square;
            if (run < threeMatchChainList.Count)
            {
                grown = threeMatchChainList[run];
                threeMatchChainList.RemoveAt(run);
            }

            createEffectMatchChainList.Add(grown);
            removeTouching(squares, grown);
            removeTouching(threeMatchChainList, grown);
        }
    }

    static void removeTouching(List<MatchChain> chains, MatchChain chain)
    {
        for (int i = chains.Count - 1; i >= 0; i--)
        {
            if (checkSamePiecesWithChain(chain, chains[i])) chains.RemoveAt(i);
        }
    }

    void addEnabled(List<MatchChain> chains)
    {
        foreach (MatchChain chain in chains)
        {
            // A chain waits for its pieces that still fall; it is found again then.
            if (!Cof_NormalMatchWaitDrop || !chain.existMovingPieces()) enableMatchChainList.Add(chain);
        }

        chains.Clear();
    }

    /// <summary>Takes the second chain into the first when they share a piece.</summary>
    static bool combineChain(MatchChain chainA, MatchChain chainB)
    {
        int countA = chainA.getPiecesList().Count;
        int countB = chainB.getPiecesList().Count;
        foreach (Pieces pieces in chainA.getPiecesList()) chainB.getPiecesList().Remove(pieces);
        if (chainB.getPiecesList().Count == countB) return false;

        if (chainB.ChainType == ChainType_Square)
        {
            if (chainA.ChainType is not (ChainType_Horizontal or ChainType_Vertical) || countA > ShortestRun) return true;
            chainA.ChainType = ChainType_Square;
        }
        else
        {
            bool isLong = (countA >= 5 && chainA.ChainType != ChainType_T) || (countB >= 5 && chainB.ChainType != ChainType_T);
            chainA.ChainType = isLong ? ChainType_TLine : ChainType_T;
        }

        chainA.getPiecesList().AddRange(chainB.getPiecesList());
        return true;
    }

    static bool checkSamePiecesWithChain(MatchChain chainA, MatchChain chainB)
    {
        foreach (Pieces pieces in chainA.getPiecesList())
        {
            if (chainB.isPiecesExist(pieces)) return true;
        }

        return false;
    }

    /// <summary>From frame to frame few cells change, and only there a new chain can stand. Whatever comes into play changes, too:
    /// before, it has no colour.</summary>
    void readMatchColours(bool ignoreMove)
    {
        changedColours.Clear();
        for (int c = level.Board.StartColumn; c <= level.Board.EndColumn; c++)
        {
            for (int r = level.Board.StartRow; r <= level.Board.EndRow; r++)
            {
                Pieces? pieces = level._chessBoard[c, r];
                bool couldMatch = level.Zone.Contains(c, r) && piecesCouldMatchByNormal(pieces, ignoreMove);
                PiecesType colour = couldMatch ? pieces!.PiecesType : PiecesType_None;
                if (matchColours[c, r] == colour) continue;
                matchColours[c, r] = colour;
                changedColours.Add(new CoordinateInt(c, r));
            }
        }

        for (int i = 0; i < changedColours.Count && isWithoutChains; i++)
            isWithoutChains = !isInMatch(changedColours[i].column, changedColours[i].row);
    }

    /// <summary>How many cells from here on have the same colour; 0 where nothing can match.</summary>
    int runLength(int column, int row, CoordinateInt step)
    {
        PiecesType colour = matchColours[column, row];
        if (colour == PiecesType_None) return 0;

        int length = 1;
        while (true)
        {
            column += step.column;
            row += step.row;
            if (column > level.Zone.EndColumn || row > level.Zone.EndRow || matchColours[column, row] != colour) return length;
            length++;
        }
    }

    /// <summary>Whether the cell is the lower left one of a square.</summary>
    bool isSquare(int column, int row)
    {
        if (column < level.Zone.StartColumn || column >= level.Zone.EndColumn) return false;
        if (row < level.Zone.StartRow || row >= level.Zone.EndRow) return false;
        PiecesType colour = matchColours[column, row];
        return colour != PiecesType_None && matchColours[column + 1, row] == colour
            && matchColours[column, row + 1] == colour && matchColours[column + 1, row + 1] == colour;
    }

    bool isInMatch(int column, int row) => isInRun(column, row)
        || (Cof_MatchSquare == 2
            && (isSquare(column, row) || isSquare(column - 1, row) || isSquare(column, row - 1) || isSquare(column - 1, row - 1)));

    bool isInRun(int column, int row)
    {
        PiecesType colour = matchColours[column, row];
        if (colour == PiecesType_None) return false;

        int left = column, right = column, bottom = row, top = row;
        while (left > level.Zone.StartColumn && matchColours[left - 1, row] == colour) left--;
        while (right < level.Zone.EndColumn && matchColours[right + 1, row] == colour) right++;
        while (bottom > level.Zone.StartRow && matchColours[column, bottom - 1] == colour) bottom--;
        while (top < level.Zone.EndRow && matchColours[column, top + 1] == colour) top++;
        return right - left + 1 >= ShortestRun || top - bottom + 1 >= ShortestRun;
    }
}
