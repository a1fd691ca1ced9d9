namespace MatchThree;

/// <summary>Finds runs and squares of one colour, and joins those that overlap.</summary>
public sealed partial class MatchControl
{
    const int MinRunLength = 3;

    readonly List<MatchChain> enableMatchChainList = [];
    readonly List<MatchChain> threeMatchChainList = [];
    readonly List<MatchChain> createEffectMatchChainList = [];
    readonly List<MatchChain> rows = [];
    readonly List<MatchChain> columns = [];
    readonly List<MatchChain> squares = [];

    /// <summary>Reused, because waiting chains are searched for again in every frame until all their pieces have landed.</summary>
    readonly List<MatchChain> chainPool = [];
    int chainsInUse;

    /// <summary>What happened to each cell in this frame, as flags of <see cref="CBMatchTagEnum"/>.</summary>
    int[,] chessBoardMatchTag = new int[0, 0];

    /// <summary>The colour with which each cell can match, as of the last <see cref="readMatchColours"/>; none if it can't match.</summary>
    PiecesType[,] matchColours = new PiecesType[0, 0];

    /// <summary>Whether <see cref="matchColours"/> is known to contain no chain. Code that changes a colour without checking for new chains
    /// must reset this.</summary>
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

    /// <summary>Whether there is any match on the board.</summary>
    public bool isExistCouldMatchs()
    {
        readMatchColours(Cof_NormalMatchWaitDrop);
        if (isWithoutChains) return false;
        for (int c = level.Zone.StartColumn; c <= level.Zone.EndColumn; c++)
        {
            for (int r = level.Zone.StartRow; r <= level.Zone.EndRow; r++)
            {
                if (runLength(c, r, CoorDirection_Right) >= MinRunLength || runLength(c, r, CoorDirection_Top) >= MinRunLength) return true;
                if (Cof_MatchSquare == 2 && isSquare(c, r)) return true;
            }
        }

        return false;
    }

    /// <summary>Whether the cell is part of a run of at least three.</summary>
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

    /// <summary>Returns the chains to match in this frame, sorted from the top left. The list is reused in the next frame.</summary>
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

    /// <summary>Finds all runs along the rows or the columns. A new run starts wherever the colour changes.</summary>
    void detectRuns(List<MatchChain> chains, CoordinateInt step, ChainType chainType)
    {
        chains.Clear();
        bool isRow = chainType == ChainType_Horizontal;
        int lines = isRow ? level.Zone.EndRow - level.Zone.StartRow : level.Zone.EndColumn - level.Zone.StartColumn;
        int last = isRow ? level.Zone.EndColumn - level.Zone.StartColumn : level.Zone.EndRow - level.Zone.StartRow;
        for (int line = 0; line <= lines; line++)
        {
            for (int i = 0; i <= last - (MinRunLength - 1);)
            {
                int column = level.Zone.StartColumn + (isRow ? i : line);
                int row = level.Zone.StartRow + (isRow ? line : i);
                int length = runLength(column, row, step);
                if (length >= MinRunLength) chains.Add(makeChain(column, row, step, length, chainType));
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

    /// <summary>Joins runs that share a piece, and collects all runs in <see cref="rows"/>.</summary>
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

        // Join rows that were crossed by the same column.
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

    /// <summary>Joins each square with a run of three that overlaps it. Squares that overlap a larger match are dropped.</summary>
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
            // Skip chains with pieces that are still falling; they will be found again later.
            if (!Cof_NormalMatchWaitDrop || !chain.existMovingPieces()) enableMatchChainList.Add(chain);
        }

        chains.Clear();
    }

    /// <summary>Merges the second chain into the first if they share a piece.</summary>
    static bool combineChain(MatchChain chainA, MatchChain chainB)
    {
        int countA = chainA.getPiecesList().Count;
        int countB = chainB.getPiecesList().Count;
        foreach (Pieces pieces in chainA.getPiecesList()) chainB.getPiecesList().Remove(pieces);
        if (chainB.getPiecesList().Count == countB) return false;

        if (chainB.ChainType == ChainType_Square)
        {
            if (chainA.ChainType is not (ChainType_Horizontal or ChainType_Vertical) || countA > MinRunLength) return true;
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

    /// <summary>Updates <see cref="matchColours"/>. Few cells change between frames, and new chains can only appear there. Cells that come
    /// into play count as changed, because they had no colour before.</summary>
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

    /// <summary>Counts the cells of the same colour from this one on; 0 if this one can't match.</summary>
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

    /// <summary>Whether the cell is the lower left corner of a square.</summary>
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
        return right - left + 1 >= MinRunLength || top - bottom + 1 >= MinRunLength;
    }
}
