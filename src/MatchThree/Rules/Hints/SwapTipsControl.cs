namespace MatchThree;

/// <summary>
/// Chooses the move to show as a hint: one that creates the best special piece, or fires two of them. Ties are decided by the number of hits
/// that help the goals. When few moves are left, only those hits count.
/// </summary>
public sealed class SwapTipsControl(MatchDataPool level, MatchControl matchControl)
{
    /// <summary>With this many moves left or fewer, creating a special piece for later is no longer useful.</summary>
    const int LastMoves = 5;

    /// <summary>The value of the special piece that a match creates.</summary>
    static readonly Dictionary<PiecesEffectType, int> combineEffectPriority = new()
    {
        [PiecesEffect_None] = 0,
        [PiecesEffect_Fish] = 1,
        [PiecesEffect_Vertical] = 2,
        [PiecesEffect_Horizontal] = 2,
        [PiecesEffect_Bomb] = 3,
        [PiecesEffect_Color] = 4,
    };

    /// <summary>The offsets of the other three cells in each square that a cell can belong to.</summary>
    static readonly CoordinateInt[][] checkSquareMatchOffsetList =
    [
        [CoorDirection_Right, CoorDirection_BottomRight, CoorDirection_Bottom],
        [CoorDirection_Bottom, CoorDirection_BottomLeft, CoorDirection_Left],
        [CoorDirection_Left, CoorDirection_TopLeft, CoorDirection_Top],
        [CoorDirection_Top, CoorDirection_TopRight, CoorDirection_Right],
    ];

    readonly GoalHitEstimator goalHitEstimator = new(level, matchControl);
    readonly List<Pieces> piecesRecordInChainHorizontal = [];
    readonly List<Pieces> piecesRecordInChainVertical = [];
    readonly List<Pieces> piecesRecordInChainSquare = [];
    MatchSwap? recordMatchSwap;
    MatchChain? recordMatchChain;

    /// <summary>Posts the hint. It stays the same until the board matches again.</summary>
    public void handleMatchChainTips()
    {
        if (recordMatchSwap == null) chooseHint();
        if (recordMatchSwap != null)
        {
            MsgDispatch.getInstance().postMsg(Msg_SwapTipsInfo, new MsgSwapTipsInfo(recordMatchSwap, recordMatchChain));
        }
    }

    public void clearDataIntoMatch()
    {
        recordMatchSwap = null;
        recordMatchChain = null;
    }

    /// <summary>Finds the chain that the piece in the cell is part of, and the special piece that it would create.</summary>
    public MatchChain? getMatchChainAtColumnRow(int column, int row)
    {
        Pieces? pieces = level._chessBoard[column, row];
        if (!matchControl.piecesCouldMatchByNormal(pieces, false)) return null;

        collectRun(piecesRecordInChainHorizontal, pieces!, CoorDirection_Left, CoorDirection_Right);
        collectRun(piecesRecordInChainVertical, pieces!, CoorDirection_Bottom, CoorDirection_Top);
        piecesRecordInChainSquare.Clear();
        (int across, int up) = (piecesRecordInChainHorizontal.Count, piecesRecordInChainVertical.Count);
        if (Cof_MatchSquare == 2 && across + up <= 3) collectSquare(pieces!);
        if (across + up + piecesRecordInChainSquare.Count == 0) return null;

        MatchChain chain = new() { ChainPiecesType = pieces!.PiecesType };
        chain.addPieces(pieces);
        addMissing(chain, piecesRecordInChainHorizontal);
        addMissing(chain, piecesRecordInChainVertical);
        addMissing(chain, piecesRecordInChainSquare);
        chain.CreateEffectType = piecesRecordInChainSquare.Count > 0 ? PiecesEffect_Fish : effectOfRuns(across, up);
        return chain;
    }

    static PiecesEffectType effectOfRuns(int across, int up)
    {
        if (across >= 5 || up >= 5) return PiecesEffect_Color;
        if (across >= 3 && up >= 3) return PiecesEffect_Bomb;
        if (across == 4) return PiecesEffect_Vertical;
        return up == 4 ? PiecesEffect_Horizontal : PiecesEffect_None;
    }

    void chooseHint()
    {
        goalHitEstimator.findExitPaths();
        List<Trial> trials = [.. matchControl.getAllSwapEnableData().Select(trySwapGetMatchChain)];
        if (trials.Count == 0) return;

        // MaxBy returns the first of several equal moves, so the same board always gives the same hint.
        Trial chosen = trials.MaxBy(static trial => (getMatchSwapPriority(trial.Swap), trial.GoalHits))!;
        if (trials.Where(static trial => trial.Chain != null).MaxBy(static trial => (rank(trial.Chain), trial.GoalHits)) is { } chain)
        {
            bool isPairBetter = chain.Chain!.CreateEffectType == PiecesEffect_None && chosen.Swap.isBothEffectPiecesSwapMatch();
            if (!isPairBetter) chosen = chain;
        }

        if (level.MissionLimitType == MissionLimit_Step && level.RemainStep.Value <= LastMoves)
        {
            Trial last = trials.MaxBy(static trial => (trial.GoalHits, rank(trial.Chain)))!;
            if (last.GoalHits > chosen.GoalHits) chosen = last;
        }

        (recordMatchSwap, recordMatchChain) = (chosen.Swap, chosen.Chain);
    }

    static int getMatchSwapPriority(MatchSwap swap)
    {
        if (swap.isBothEffectPiecesSwapMatch()) return 100;
        if (swap.isContainColorPieces()) return 99;
        return swap.clickMatch ? 0 : 98;
    }

    /// <summary>Swaps the pair, evaluates the result, and swaps it back.</summary>
    Trial trySwapGetMatchChain(MatchSwap swap)
    {
        if (swap.clickMatch) return new Trial(swap, null, goalHitEstimator.countHits(swap, null, null));

        level.performSwap(swap);
        MatchChain? chain = getMatchChainAtColumnRow(swap.PiecesA!.Column, swap.PiecesA.Row);
        MatchChain? other = getMatchChainAtColumnRow(swap.PiecesB!.Column, swap.PiecesB.Row);
        int goalHits = goalHitEstimator.countHits(swap, chain, other);
        level.performSwap(swap);
        return new Trial(swap, rank(other).CompareTo(rank(chain)) > 0 ? other : chain, goalHits);
    }

    static (int, int) rank(MatchChain? chain) => chain == null ? default : (combineEffectPriority[chain.CreateEffectType], chain.getPiecesList().Count);

    /// <summary>Collects the pieces in line with this one, including itself. Empty if there are fewer than three.</summary>
    void collectRun(List<Pieces> run, Pieces pieces, CoordinateInt oneWay, CoordinateInt otherWay)
    {
        run.Clear();
        run.Add(pieces);
        collectWay(run, pieces, oneWay);
        collectWay(run, pieces, otherWay);
        if (run.Count < 3) run.Clear();
    }

    void collectWay(List<Pieces> run, Pieces pieces, CoordinateInt step)
    {
        for ((int c, int r) = (pieces.Column + step.column, pieces.Row + step.row);
            matchControl.isCouldIntoChain(c, r, pieces.PiecesType);
            (c, r) = (c + step.column, r + step.row))
        {
            run.Add(level._chessBoard[c, r]!);
        }
    }

    void collectSquare(Pieces pieces)
    {
        foreach (CoordinateInt[] offsets in checkSquareMatchOffsetList)
        {
            foreach (CoordinateInt offset in offsets)
            {
                (int c, int r) = (pieces.Column + offset.column, pieces.Row + offset.row);
                if (matchControl.isCouldIntoChain(c, r, pieces.PiecesType)) piecesRecordInChainSquare.Add(level._chessBoard[c, r]!);
            }

            if (piecesRecordInChainSquare.Count == offsets.Length) return;
            piecesRecordInChainSquare.Clear();
        }
    }

    static void addMissing(MatchChain chain, List<Pieces> piecesList)
    {
        foreach (Pieces pieces in piecesList)
        {
            if (!chain.isPiecesExist(pieces)) chain.addPieces(pieces);
        }
    }

    /// <summary>A possible move, the best chain that it makes, and the number of hits that help the goals.</summary>
    sealed record Trial(MatchSwap Swap, MatchChain? Chain, int GoalHits);
}
