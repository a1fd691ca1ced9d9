/*
 * Turns the player's swaps and clicks into board changes and match rounds. trySwapPieces checks a
 * swap, changes the board at once and puts the swap into inSwappingList, where update counts down
 * its time. When the time is up, handleSwapPieces either ends the swap and starts the matching, or
 * sends the pieces back and waits a second time. Until finish is called, a swap keeps its pieces
 * marked as swapping and both of its cells closed to filling. A click on a special piece skips all
 * of this and starts the matching directly.
 */
namespace MatchThree;

/// <summary>Handles the player's input on pieces: swaps, and double clicks on special pieces.</summary>
public sealed class PiecesOperateControl(MatchDataPool level) : BaseControl
{
    /// <summary>
    /// Values of swapStep. A swap on its way forward has neither of them.
    /// </summary>
    const int MovingBack = 1;
    const int Finished = -1;

    readonly List<MatchSwap> inSwappingList = [];

    static GameDirector Director => GameDirector.getInstance();
    static MatchControl MatchControl => Director._matchControler;

    /// <summary>
    /// Mode 1 allows one swap at a time and only while the game waits for one. Mode 2 also allows
    /// swaps during matching, several at once. Other modes do not restrict by state.
    /// </summary>
    public bool isCurrrentSwapPiecesEnable()
    {
        GameState state = Director.MatchState;
        return Cof_SwapInMatching switch
        {
            1 => state == GameState_WaitSwap && inSwappingList.Count == 0,
            2 => state is GameState_WaitSwap or GameState_Matching,
            _ => true,
        };
    }

    /// <summary>Starts a swap of two neighbouring pieces. If something blocks it, posts a message so that the view can show that.</summary>
    public bool trySwapPieces(int fromColumn, int fromRow, int toColumn, int toRow, bool forceSwap)
    {
        // These first checks fail silently. Only a swap that starts from a movable piece and is
        // blocked at its target, by a limit or by a fence is reported to the view.
        if (!isBoardOpen() || !level.checkTwoPosAdjacent(fromColumn, fromRow, toColumn, toRow)) return false;
        if (level.getPiecesWithPos(fromColumn, fromRow) is not { } piecesA || !level.isPiecesCouldSwap(piecesA)) return false;

        CoordinateInt direction = new(toColumn - fromColumn, toRow - fromRow);
        if (!isTargetOpen(toColumn, toRow, forceSwap) || !hasMovesLeft()
            || (level.MissionLimitType == MissionLimit_Time && level.RemainTime.Value <= 0)
            || (level.ExistFenceThisRound && level.checkItemFenceExist(fromColumn, fromRow, direction)))
        {
            post(new MsgBase(Msg_ChessBoardWillChange));
            post(new MsgPiecesSwapBeObstruct(piecesA, direction));
            return false;
        }

        Pieces? piecesB = level._chessBoard[toColumn, toRow];
        MatchSwap swap = new(piecesA, piecesB, fromColumn, fromRow, toColumn, toRow)
        {
            forceSwap = forceSwap,
            swapWaitTime = forceSwap ? Cof_ForceSwapTime : Cof_SwapPiecesTime,
            swapWithEmptyTile = piecesB == null,
        };
        // Marks the pieces as moving until finish. handleSwapPieces has to lift this mark while it
        // tests for a match.
        setBeInSwapping(swap, true);
        // Must come before performSwap, so that the target colour is chosen on the unchanged
        // board. Forced swaps skip it, as they never trigger a colour piece.
        if (!forceSwap) processColorMatchReady(swap);
        inSwappingList.Add(swap);

        post(new MsgBase(Msg_ChessBoardWillChange));
        level.performSwap(swap);
        // Each increase is paired with a decrease in finish, so a swap that is added to the list
        // must reach finish exactly once.
        level.increaseStateAtColumnRow(fromColumn, fromRow, ChessBoardState_ForbidFill);
        level.increaseStateAtColumnRow(toColumn, toRow, ChessBoardState_ForbidFill);
        postSwap(swap, swapBack: false);
        return true;
    }

    /// <summary>Fires a special piece without moving it. This costs a move.</summary>
    public bool tryClickEffectPiecesMatch(int column, int row)
    {
        if (!isBoardOpen() || !hasMovesLeft()) return false;
        if (!MatchControl.tryClickEffectPiecesMatch(level.getPiecesWithPos(column, row))) return false;

        post(new MsgBase(Msg_ChessBoardWillChange));
        // The player's action starts a new count, so the first chain that follows gets bonus 1.
        MatchControl.MatchBonus = 0;
        Director.operatePiecesStrikeMatch(false);
        return true;
    }

    public override void update(float dTime)
    {
        // Finished swaps are only marked in this loop and removed in the next one, which runs
        // backwards so that RemoveAt does not shift entries still to be visited. A swap of 0.1
        // seconds with steps of 0.016 is handled in the seventh update.
        for (int i = 0; i < inSwappingList.Count; i++)
        {
            MatchSwap swap = inSwappingList[i];
            swap.swapWaitTime -= dTime;
            if (swap.swapWaitTime <= 0) handleSwapPieces(swap);
        }

        for (int i = inSwappingList.Count - 1; i >= 0; i--)
        {
            if (inSwappingList[i].swapStep == Finished) inSwappingList.RemoveAt(i);
        }
    }

    /// <summary>
    /// Reports completion only when no swap is moving forward or back.
    /// </summary>
    public override bool handleComplete() => inSwappingList.Count == 0;

    bool isBoardOpen() => isCurrrentSwapPiecesEnable() && !level.isGlobalSwapLocked() && !Director.checkAllMissionComplete();

    /// <summary>Whether there is a move left, assuming that each swap in progress will cost one.</summary>
    bool hasMovesLeft() => level.MissionLimitType != MissionLimit_Step || level.RemainStep.Value > inSwappingList.Count;

    bool isTargetOpen(int column, int row, bool forceSwap)
    {
        if (!level.isMatchZoneColumnRow(column, row, true) || !level.isMatchValidAtColumnRow(column, row)) return false;
        if (level._tiles[column, row] == null) return false;
        // A piece in the cell decides alone. An empty cell is a target only if the setting allows
        // it, the swap is not forced and no item of the top or pieces order is there.
        if (level._chessBoard[column, row] is { } pieces) return level.isPiecesCouldSwap(pieces);

        MatchItem items = level._items[column, row];
        return Cof_SwapWithEmptyPosEnable && !forceSwap && !items.isHaveTopOrderItem() && !items.isHavePiecesOrderItem();
    }

    void handleSwapPieces(MatchSwap swap)
    {
        // The time has run out for the second time, so the pieces are back and only the locks
        // remain to be released.
        if (swap.swapStep == MovingBack)
        {
            finish(swap);
            return;
        }

        // The mark is lifted just for the test, so that the two pieces can count in a match, and
        // set again because the swap may still have to move back.
        setBeInSwapping(swap, false);
        bool isMatch = isSwapTriggerMatch(swap);
        setBeInSwapping(swap, true);

        if (isMatch)
        {
            // Released before the matching starts, so that the pieces and cells take part in it as
            // normal ones. Marking both pieces lets choosePiecesToCombine prefer them for a
            // special piece.
            finish(swap);
            MatchControl.setPiecesCombieFirst(swap.PiecesA);
            MatchControl.setPiecesCombieFirst(swap.PiecesB);
            if (swap.effectPiecesSwapMatch)
            {
                MatchControl.increaseEffectSwapWaitMatch(swap);
                MatchControl.MatchBonus = 0;
            }

            Director.operatePiecesStrikeMatch(swap.forceSwap);
        }
        else if (swap.forceSwap && !swap.isSamePiecesType())
        {
            finish(swap);
            Director.operatePiecesStrikeMatch(true);
        }
        else
        {
            // The same call exchanges the two again. The marks and fill locks stay on until the
            // way back has also run out of time.
            level.performSwap(swap);
            postSwap(swap, swapBack: true);
            swap.swapStep = MovingBack;
            swap.swapWaitTime = Cof_SwapBackPiecesTime;
        }
    }

    void finish(MatchSwap swap)
    {
        swap.swapStep = Finished;
        setBeInSwapping(swap, false);
        level.decreaseStateAtColumnRow(swap.posA.column, swap.posA.row, ChessBoardState_ForbidFill);
        level.decreaseStateAtColumnRow(swap.posB.column, swap.posB.row, ChessBoardState_ForbidFill);
    }

    /// <summary>Chooses the target colour of a colour piece before the board changes, and locks its pieces against other swaps.</summary>
    void processColorMatchReady(MatchSwap swap)
    {
        PiecesType aim = PiecesType_None;
        if (swap.isColorEffectWithNormalEffect() || swap.isColorEffectWithNormalPieces())
        {
            aim = MatchControl.getColorAimWithPartner(partnerOfColor(swap));
        }
        else if (swap.isColorEffectWithColorEffect())
        {
            // Two colour pieces have no single target colour, so swapping is locked for the whole
            // board instead.
            level.increaseGlobalSwapLock();
        }

        // If another swap already aims at this colour, this one records no target and locks
        // nothing, so the pieces are not locked twice.
        if (aim == PiecesType_None || level.normalPiecesTypeColorAim[aim]) return;
        swap.colorPiecesAimPiecesType = aim;
        level.normalPiecesTypeColorAim[aim] = true;
        colorPiecesLockSwap(swap);
    }

    /// <summary>
    /// Needs both pieces and a colour piece among them, which the caller has checked. If both were
    /// colour pieces, it would return the second.
    /// </summary>
    static Pieces partnerOfColor(MatchSwap swap) =>
        swap.PiecesA!.EffectType == PiecesEffect_Color ? swap.PiecesB! : swap.PiecesA;

    void colorPiecesLockSwap(MatchSwap swap)
    {
        swap.colorPiecesAimLockSwapID.Clear();
        for (int c = level.Zone.StartColumn; c <= level.Zone.EndColumn; c++)
        {
            for (int r = level.Zone.StartRow; r <= level.Zone.EndRow; r++)
            {
                Pieces? pieces = level._chessBoard[c, r];
                if (pieces?.PiecesType != swap.colorPiecesAimPiecesType) continue;
                if (!MatchControl.isPiecesCouldAimedByColorEffect(pieces)) continue;
                pieces.increaseSwapLock();
                // The IDs record which pieces were locked, so the locks can be matched to them
                // even after they have moved.
                swap.colorPiecesAimLockSwapID.Add(pieces.ObjUUID);
            }
        }
    }

    /// <summary>
    /// Besides the answer, this stores in the swap how it matched, which handleSwapPieces reads
    /// next. Forced swaps skip the effect rules and count only if one of the pieces stands in a
    /// normal run.
    /// </summary>
    bool isSwapTriggerMatch(MatchSwap swap)
    {
        if (!swap.forceSwap)
        {
            swap.effectPiecesSwapMatch = swap.isColorEffectWithNormalPieces() || swap.isBothEffectPiecesSwapMatch();
            if (swap.effectPiecesSwapMatch) return true;

            if (Cof_EffectWithColor == 2)
            {
                // In this mode a special piece fires when swapped with anything, even an empty
                // cell. If both qualify, the first piece is taken.
                Pieces? special = swap.PiecesA?.isNormalEffectPieces() == true ? swap.PiecesA
                    : swap.PiecesB?.isNormalEffectPieces() == true ? swap.PiecesB : null;
                if (special != null)
                {
                    swap.effectPiecesSwapMatch = true;
                    swap.noneColorEffectSwapWithNormal = true;
                    swap.noneColorEffectPieces = special;
                    return true;
                }
            }
        }

        // The board was already changed when the swap began, so each piece is tested at its new
        // cell. An empty partner counts as no match.
        return isExistNormalMatchThree(swap.PiecesA) || isExistNormalMatchThree(swap.PiecesB);
    }

    static bool isExistNormalMatchThree(Pieces? pieces) =>
        pieces != null && MatchControl.isMatchAtColumnRow(pieces.Column, pieces.Row);

    static void setBeInSwapping(MatchSwap swap, bool beInSwapping)
    {
        if (swap.PiecesA != null) swap.PiecesA.BeInSwapping = beInSwapping;
        if (swap.PiecesB != null) swap.PiecesB.BeInSwapping = beInSwapping;
    }

    /// <summary>
    /// On the way back the forced and same-type flags are sent as false, whatever the swap holds.
    /// </summary>
    static void postSwap(MatchSwap swap, bool swapBack) =>
        post(new MsgSwapPieces(swap.PiecesA, swap.PiecesB, swap.posA.column, swap.posA.row, swap.posB.column, swap.posB.row)
        {
            swapBack = swapBack,
            swapWithEmptyTile = swap.swapWithEmptyTile,
            forceSwap = !swapBack && swap.forceSwap,
            samePiecesType = !swapBack && swap.isSamePiecesType(),
        });
}
