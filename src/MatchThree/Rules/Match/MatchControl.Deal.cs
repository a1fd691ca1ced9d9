/*
 * Deals a level's first board by trial and error. On each attempt initPieces empties what it dealt
 * before, fills the free cells through randomInitialChessBoard, adds the start effects and asks
 * isPlayableStart for a verdict. The dealt list links the attempts, since it says which pieces
 * must go before the next one. The last attempt is kept whatever the verdict, so the loop always
 * ends with a filled board, unless drawColour throws.
 */
namespace MatchThree;

/// <summary>Deals the starting pieces of a level, so that nothing matches yet and a move is possible.</summary>
public sealed partial class MatchControl
{
    const int MaxDeals = 200;
    const int MaxDrawsPerCell = 99;

    public void initPieces()
    {
        List<Pieces> dealt = [];
        for (int deal = 1; ; deal++)
        {
            // Collectables from placeCollectPieces are not in this list, so they stay on the board
            // from one deal to the next.
            foreach (Pieces pieces in dealt) level.deletePieces(pieces);
            dealt.Clear();
            level.expandMatchZoneToWholeChessbard();

            bool isLastDeal = deal == MaxDeals;
            // Only the last deal accepts runs. It therefore never takes this continue, which would
            // start a deal beyond MaxDeals.
            if (!randomInitialChessBoard(dealt, acceptRuns: isLastDeal)) continue;
            addStartEffects();
            level.changeFocusPoint(0);
            if (isPlayableStart()) break;
            if (!isLastDeal) continue;

            MatchLog.warn($"{level.LevelName}: the first board has a match or no legal move, however the random pieces are chosen");
            break;
        }

        // These lists are cleared only after the loop, because each new deal reads them again in
        // addStartEffects.
        level.recordEmptyList.Clear();
        level.randomAddEffectList.Clear();
        fishControl.readyAfterInitChessBoard();
    }

    /// <summary>
    /// The move check runs only if Cof_MustSolutionGameStart is 2. It needs a fresh scan, because
    /// isExistCouldSwaps only looks at the list that detectPossibleSwaps fills.
    /// </summary>
    bool isPlayableStart()
    {
        if (isExistCouldMatchs()) return false;
        if (Cof_MustSolutionGameStart != 2) return true;
        detectPossibleSwaps();
        return isExistCouldSwaps();
    }

    void addStartEffects()
    {
        foreach (RecordPiecesEffect record in level.recordAddEffectList)
        {
            level.getPiecesWithPos(record.column, record.row)?.changePiecesEffect(record.effectType);
        }

        if (level.randomAddEffectList.Count == 0) return;
        // Works on a copy, because randomAddPiecesEffect removes what it applies and a later deal
        // needs the full list again. Clearing the copy afterwards drops effects that found no
        // cell, which would otherwise be added on top in the next deal.
        level.randomAddEffectCopyList.AddRange(level.randomAddEffectList);
        randomAddPiecesEffect(level.randomAddEffectCopyList, null);
        level.randomAddEffectCopyList.Clear();
    }

    /// <summary>Fills the empty cells with random pieces. Returns false if every colour drawn for some cell formed a run.</summary>
    bool randomInitialChessBoard(List<Pieces> piecesList, bool acceptRuns)
    {
        placeCollectPieces();

        for (int r = level.Board.StartRow; r <= level.Board.EndRow; r++)
        {
            for (int c = level.Board.StartColumn; c <= level.Board.EndColumn; c++)
            {
                if (level._tiles[c, r] == null || level._chessBoard[c, r] != null) continue;
                if (level.isEmptyPiecesAtColumnRow(c, r) || level._items[c, r].isHavePiecesOrderItem()) continue;

                Pieces pieces = level.createPiecesAtColumnRow(c, r, PiecesType_None, PiecesEffect_None);
                // Listed before its colour is drawn, so that a piece for which no colour fits is
                // also removed by the next deal.
                piecesList.Add(pieces);
                if (!drawColour(pieces) && !acceptRuns) return false;
            }
        }

        return true;
    }

    /// <summary>
    /// Redraws until the piece forms no run with its surroundings. Draws can repeat a colour, so
    /// false means that MaxDrawsPerCell draws failed, not that no colour fits. The piece then keeps
    /// the last colour drawn.
    /// </summary>
    bool drawColour(Pieces pieces)
    {
        for (int draw = 0; draw < MaxDrawsPerCell; draw++)
        {
            pieces.PiecesType = level.randomGetPiecesType(true);
            if (pieces.PiecesType < PiecesType_None)
            {
                throw new InvalidDataException($"{level.LevelName}: no colour is enabled, so ({pieces.Column}, {pieces.Row}) gets no piece");
            }

            if (!hasChainAtColumnRow(pieces.Column, pieces.Row)) return true;
        }

        return false;
    }

    /// <summary>Places as many collectables as the board should always contain.</summary>
    void placeCollectPieces()
    {
        int count = level.getCollectMissionCurrentNum();
        if (!level.IsCollectMission || count >= level.CollectMinNum || level.checkElementExistInRecord(Ele_CollectionCreator)) return;

        List<CoordinateInt> spawners = [];
        for (int r = level.Board.StartRow; r <= level.Board.EndRow; r++)
        {
            for (int c = level.Board.StartColumn; c <= level.Board.EndColumn; c++)
            {
                MatchItem items = level._items[c, r];
                if (level._tiles[c, r] != null && items.getFixedTypeItem(Ele_PiecesCreate) is ItemPiecesCreate spawner
                    && !items.isHavePiecesOrderItem() && spawner.checkDropAvailable(DropElementType_Collect))
                {
                    spawners.Add(new CoordinateInt(c, r));
                }
            }
        }

        for (; count < level.CollectMinNum; count++)
        {
            // With CollectMinNum 3, one collectable present and one free spawner, the first pass
            // places one, and the second stops here and leaves 3 - 2 = 1 to fall in later. An
            // empty spawner list also ends here, so the random pick below always has a free cell
            // to find.
            if (spawners.TrueForAll(isTaken))
            {
                // All spawner cells are taken. The rest will fall in as soon as one is free.
                level.NeedCreateCollectNum = level.CollectMinNum - count;
                return;
            }

            CoordinateInt pos;
            do pos = spawners[MatchDataPool.RandomInt(0, spawners.Count - 1)];
            while (isTaken(pos));

            MissionTypeEnum mission = level.randomGetMissionCollectType();
            if (mission == Mission_None) return;
            level.createPiecesAtColumnRow(pos.column, pos.row, level.getPiecesTypeOfCollectMissionType(mission), PiecesEffect_None);
            level.collectCurrentList[mission] = level.collectCurrentList.GetValueOrDefault(mission) + 1;
        }

        bool isTaken(CoordinateInt pos) => level._chessBoard[pos.column, pos.row] != null;
    }
}
