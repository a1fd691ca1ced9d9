namespace MatchThree;

/// <summary>Hits the neighbours of all pieces that were hit by special effects in a frame, each of them once.</summary>
public sealed class EliminateEffectRoundControl(MatchDataPool level, MatchControl matchControl)
{
    readonly List<CoordinateInt> tempCoordinateList = [];
    readonly List<HandleRoundMatch> targets = [];

    /// <summary>Processes the hits of this frame and clears the list.</summary>
    public void handleEffectRoundEliminate(List<EffectRoundRecord> recordList)
    {
        if (recordList.Count == 0) return;

        targets.Clear();
        foreach (EffectRoundRecord record in recordList) collectNeighbours(record);
        recordList.Clear();

        foreach (HandleRoundMatch target in targets)
        {
            fixedPosHappenEffectRoundEliminate(
                target.coordinate.column, target.coordinate.row,
                Cof_EnhanceColourEffectRoundMatch ? target.matchType : MatchType_None, target.piecesType);
        }
    }

    /// <summary>Hits one neighbour. Returns the item or piece that was hit, if any.</summary>
    public BlockBase? fixedPosHappenEffectRoundEliminate(int column, int row, MatchTypeEnum matchType, PiecesType piecesType)
    {
        if (!isInPlay(column, row)) return null;

        MatchInfoDef matchInfo = new(MatchType_EffectRound) { matchPiecesType = piecesType };
        MatchItem items = level._items[column, row];

        if (items.topOrderItem is { } cover)
        {
            if (cover.itemNeedEffectRoundMatch(matchType, piecesType)) return hit(cover, matchInfo);
            if (!EliminateChainRoundControl.isThinCover(cover)) return null;
        }

        if (items.piecesOrderItem is { } item)
        {
            return item.itemNeedEffectRoundMatch(matchType, piecesType) ? hit(items.topOrderItem ?? item, matchInfo) : null;
        }

        if (level._chessBoard[column, row] is not { } pieces || !pieces.needEffectRoundMatch(matchType)) return null;
        matchControl.tryMakePiecesMatch(pieces, matchInfo);
        return pieces;
    }

    void collectNeighbours(EffectRoundRecord record)
    {
        tempCoordinateList.Clear();
        CoordinateInt cell = new(record.column, record.row);

        // A line has already hit the cells in its own direction.
        if (record.matchType == MatchType_Vertical) level.getSingleLeftRightPos(cell, tempCoordinateList, level.ExistFenceThisRound);
        else if (record.matchType == MatchType_Horizontal) level.getSingleTopDownPos(cell, tempCoordinateList, level.ExistFenceThisRound);
        else level.getSingleRoundPos(cell, tempCoordinateList, level.ExistFenceThisRound);

        foreach (CoordinateInt neighbour in tempCoordinateList)
        {
            if (!isInPlay(neighbour.column, neighbour.row) || !level.isExistTileMatchZone(neighbour.column, neighbour.row)) continue;
            if (matchControl.getCBMatchTagExist(neighbour.column, neighbour.row, CBMatchTag_HadEffectMatch)) continue;
            addTarget(neighbour, record);
        }
    }

    /// <summary>Adds a cell to the targets. If it is already there, a colour effect replaces the previous effect.</summary>
    void addTarget(CoordinateInt cell, EffectRoundRecord record)
    {
        foreach (HandleRoundMatch target in targets)
        {
            if (target.coordinate != cell) continue;
            if (record.matchType != MatchType_Color) return;
            target.matchType = record.matchType;
            target.piecesType = record.piecesType;
            return;
        }

        targets.Add(new HandleRoundMatch(cell, record.matchType, record.piecesType));
    }

    bool isInPlay(int column, int row) =>
        level.isMatchZoneColumnRow(column, row, true) && level.isMatchValidAtColumnRow(column, row);

    ItemBase hit(ItemBase item, MatchInfoDef matchInfo)
    {
        matchControl.itemIntoMatchStart(item, matchInfo);
        return item;
    }
}
