/*
 * Resolves the chains found on the board and queues the delayed blasts of balloons and magic
 * stones. handleNormalMatches drives a round: it sends each chain through processMatchChain,
 * starts the balloon blasts, posts one message for all chains and then resets the pieces' status.
 * processMatchChain spreads jam, picks a piece to become special, matches the pieces and finally
 * reports to missions, score and the neighbouring cells. MatchBonus runs on across chains and
 * rounds until other code, such as the input control, sets it back to 0.
 */
namespace MatchThree;

/// <summary>Clears matched chains and turns larger ones into special pieces.</summary>
public sealed partial class MatchControl
{
    /// <summary>
    /// This list and the next two are refilled for each chain, so their contents hold only within
    /// one processMatchChain call, and such calls must not be nested.
    /// </summary>
    readonly List<CoordinateInt> chainCells = [];
    readonly List<CreateRoundMatch> chainRound = [];
    readonly List<ItemBase> chainItems = [];

    /// <summary>Magic stones that have fired in this turn.</summary>
    readonly List<ItemMagicStone> firedMagicStones = [];

    void handleNormalMatches()
    {
        if (IsMatchingStopped) return;
        List<MatchChain> chains = checkEnableMatchChain();
        if (chains.Count == 0) return;

        processMatchChains(chains);
        processBalloonBombInMatchChains(chains);

        MsgPiecesNormalMatch msg = ObjectCache.INS()._MsgPiecesNormalMatch;
        // The message carries the same list that is cleared below, so a receiver that needs the
        // chains after this method has returned must copy them.
        msg.normalMatchList = chains;
        post(msg);
        msg.Reset();

        foreach (MatchChain chain in chains) chain.clearPiecesStatus();
        chains.Clear();
    }

    void processMatchChains(List<MatchChain> chains)
    {
        // Checked before the loop, because each chain raises MatchBonus. Several chains in the
        // first round thus still count as first.
        if (MatchBonus != 0) isFirstNormalMatch = false;
        foreach (MatchChain chain in chains) processMatchChain(chain);
    }

    void processMatchChain(MatchChain chain)
    {
        List<Pieces> piecesList = chain.getPiecesList();
        chainCells.Clear();
        // The cells are noted and the jam is spread before any piece is matched.
        foreach (Pieces pieces in piecesList) chainCells.Add(new CoordinateInt(pieces.Column, pieces.Row));
        handleNormalMatchCreateJam(chainCells);

        PiecesEffectType effect = IsShowEnding ? PiecesEffect_None : effectOfChain(chain);
        Pieces? special = effect == PiecesEffect_None ? null : choosePiecesToCombine(piecesList);
        if (special != null)
        {
            startCombining(special);
            // Also set this if there is no combining animation: the new special piece must not be cleared by its own chain.
            special.BeInCombining = true;
        }

        chain.CombineEffectPieces = special;
        // Each chain gets its own number: starting from 0, two chains in one round get 1 and 2.
        chain.MatchBouns = ++MatchBonus;

        chainRound.Clear();
        chainItems.Clear();
        foreach (Pieces pieces in piecesList)
        {
            ItemBase? item = tryMakePiecesMatch(pieces, new MatchInfoDef(MatchType_Normal));
            if (item != null) chainItems.Add(item);
            // If the item returned for this piece has the top order, the piece is marked as
            // resisted and its cell is left out of chainRound, so it sends no hit to its
            // neighbours.
            if (item?.OrderType == OrderType_Top) pieces.ChainMatchBeResist = true;
            else chainRound.Add(new CreateRoundMatch(new CoordinateInt(pieces.Column, pieces.Row), pieces.PiecesType));
        }

        Director._missionControl.completeNormalPiecesCollectMissionWithChain(chain);
        Director.completeMatchCollectPiecesWithChain(chain);

        if (special != null)
        {
            // The matching loop is over, so the protection set above is no longer needed and the
            // flag now only says whether a combining step is wanted. The effect also changes only
            // here, so the loop and the mission calls still see the piece without it.
            special.BeInCombining = Cof_NeedCombineProcess;
            special.changePiecesEffect(effect);
            increaseCombineStatistic(effect, 1);
            if (IntoFinalMatching) piecesIntoAutoMatch(special);
        }

        Director._scoreControler.normalMatchGetScore(MatchBonus, chain, chainItems);
        eliminateChainRoundControl.handleChainRoundEliminate(chainRound);
    }

    /// <summary>
    /// The special line piece lies across its chain: four in a row horizontally give a vertical
    /// one. Five or more in a line give a colour piece, and three give none. For squares and both T
    /// shapes the count does not matter.
    /// </summary>
    static PiecesEffectType effectOfChain(MatchChain chain) => (chain.ChainType, chain.getPiecesList().Count) switch
    {
        (ChainType_Square, _) => PiecesEffect_Fish,
        (ChainType_T, _) => PiecesEffect_Bomb,
        (ChainType_TLine, _) => PiecesEffect_Color,
        (ChainType_Horizontal or ChainType_Vertical, >= 5) => PiecesEffect_Color,
        (ChainType_Horizontal, 4) => PiecesEffect_Vertical,
        (ChainType_Vertical, 4) => PiecesEffect_Horizontal,
        _ => PiecesEffect_None,
    };

    /// <summary>Chooses the piece that becomes special: preferably one that was swapped, then one that has just landed, then any.</summary>
    static Pieces? choosePiecesToCombine(List<Pieces> piecesList)
    {
        Pieces? chosen = piecesList.Find(static pieces => pieces.CombineFirst && pieces.couldBeCombine())
            ?? piecesList.Find(static pieces => pieces.MovedOverJust && pieces.couldBeCombine());
        if (chosen != null) return chosen;

        int start = MatchDataPool.RandomInt(0, piecesList.Count - 1);
        // Starts at a random piece and wraps around, so each piece is tried once: with four pieces
        // and start 2 the order is 2, 3, 0, 1. Null means that none can be combined, and the chain
        // then clears without a special piece.
        for (int i = 0; i < piecesList.Count; i++)
        {
            Pieces pieces = piecesList[(start + i) % piecesList.Count];
            if (pieces.couldBeCombine()) return pieces;
        }

        return null;
    }

    void processBalloonBombInMatchChains(List<MatchChain> chains)
    {
        foreach (MatchChain chain in chains)
        {
            if (chain.getTargetBalloonPieces() is { } balloon) createBalloonBombMatch(balloon, Cof_BalloonCombineToStartTime);
        }
    }

    void increaseCombineStatistic(PiecesEffectType effectType, int number) =>
        Director._missionControl.increaseFixedTypeStatistic(effectType switch
        {
            PiecesEffect_Fish => Statistic_CombieFish,
            PiecesEffect_Vertical or PiecesEffect_Horizontal => Statistic_CombieLine,
            PiecesEffect_Bomb => Statistic_CombieWrap,
            PiecesEffect_Color => Statistic_CombieColor,
            _ => Statistic_None,
        }, number);

    BalloonMatchDelay createBalloonBombMatch(Pieces balloonPieces, float delayTime)
    {
        (int column, int row) = (balloonPieces.Column, balloonPieces.Row);
        BalloonMatchDelay blast = new(column, row, balloonPieces.CurrentPos.x, balloonPieces.CurrentPos.y, delayTime);
        increaseDelayMatch(blast);
        lockFill(column, row);

        // Only a balloon with an effect gets a drop lock. The blast keeps its ID, which tells
        // whose lock it holds.
        if (!balloonPieces.isEffectNone())
        {
            balloonPieces.increaseDropLock(1);
            blast.lockDropPiecesID = balloonPieces.ObjUUID;
        }

        // Jam is read when the blast is queued, so jam that reaches the cell during the delay does
        // not change this flag.
        blast.matchInfo.attackJam = isJamAt(column, row);
        return blast;
    }

    /// <summary>Starts the blast of a magic stone that has taken its last hit. It hits an arrow of cells on the side that the stone faces.</summary>
    void checkMagicStoneShowMagic(ItemMagicStone magicStone)
    {
        if (!magicStone.NeedShowMagic) return;

        MagicStoneMatchDelay blast = new(
            magicStone.Column, magicStone.Row, magicStone, Cof_MagicStoneBombGapTime, Cof_MagicStoneMatchWaitTime);
        increaseDelayMatch(blast);
        firedMagicStones.Add(magicStone);

        foreach (CoordinateInt cell in magicStone.Arrow())
        {
            if (!isBlastCell(cell)) continue;
            MatchItem items = level._items[cell.column, cell.row];
            // Cells occupied by terrain are left out, unless they hold an item that has to be hit
            // by an effect.
            if (!items.isHaveOccupyTerrain() || items.isHaveNeedEffectMatchItem()) blast.willMatchList.Add(cell);
        }

        post(new MsgMagicStoneBombStart(magicStone, blast.willMatchList));
    }
}
