namespace MatchThree;

/// <summary>Spreads jam through matches and blasts that touch it.</summary>
public sealed partial class MatchControl
{
    /// <summary>Spreads jam to all of the cells if one of them has jam. Returns whether one had.</summary>
    bool handleNormalMatchCreateJam(List<CoordinateInt> checkPosList)
    {
        foreach (CoordinateInt pos in checkPosList)
        {
            if (!isJamAt(pos.column, pos.row)) continue;
            tryCreateJamWithPos(checkPosList);
            return true;
        }

        return false;
    }

    /// <summary>Puts jam into the cell if the blast carries it. Line blasts pick up jam on their way, and lose it at obstacles.</summary>
    void handleEffectMatchCreateJam(int column, int row, MatchInfoDef matchInfo, bool ignoreObstaclePieces)
    {
        if (!isInPlay(column, row)) return;
        bool isJam = isJamAt(column, row);
        if (!isJam && !matchInfo.attackJam) return;

        bool isLine = matchInfo.matchType is MatchType_Horizontal or MatchType_Vertical;
        bool isStopped = level._items[column, row].isHaveBreakJamSpread() || level._chessBoard[column, row] switch
        {
            { PiecesType: PiecesType_Walnut or PiecesType_Shell } => true,
            { PiecesType: PiecesType_Liquorice } => !ignoreObstaclePieces,
            _ => false,
        };

        if (isStopped)
        {
            if (isLine) matchInfo.attackJam = false;
        }
        else if (isJam)
        {
            if (isLine) matchInfo.attackJam = true;
        }
        else if (level._tiles[column, row] != null)
        {
            tryCreateJamAtColumnRow(column, row, false);
        }
    }

    void tryCreateJamAtColumnRow(int column, int row, bool checkCondition)
    {
        if (checkCondition && (level._tiles[column, row] == null || isJamAt(column, row) || level._items[column, row].isHaveBreakJamSpread())) return;
        if (level.createElementAtColumnRow(column, row, Ele_Jam, 1) is not ItemJam jam) return;
        Director._missionControl.completeFixedTypeMission(Mission_Jam, column, row);
        post(new MsgCreateJam(jam));
    }
}
