namespace MatchThree;

/// <summary>Fires queued special pieces automatically, one after the other.</summary>
public sealed partial class MatchControl
{
    /// <summary>Added to the priority of fish, so that they fire before all other pieces.</summary>
    const int FishFirst = 100_000;

    readonly List<Pieces> _autoMatchList = [];
    readonly List<Pieces> couldIntoAutoMatchList = [];
    float _autoMatchTimeGap;

    /// <summary>Seconds until the next queued piece fires.</summary>
    public float AutoMatchTimeGap
    {
        set => _autoMatchTimeGap = value;
    }

    /// <summary>Queues a piece to fire. Returns false if it is already queued.</summary>
    public bool piecesIntoAutoMatch(Pieces pieces)
    {
        if (pieces.Tag == 1) return false;
        pieces.Tag = 1;
        _autoMatchList.Add(pieces);
        return true;
    }

    /// <summary>Finds the special pieces that can fire in the end show.</summary>
    public void checkCouldAutoMatchPiecesIntoWait()
    {
        couldIntoAutoMatchList.Clear();
        for (int r = level.Zone.EndRow; r >= level.Zone.StartRow; r--)
        {
            for (int c = level.Zone.StartColumn; c <= level.Zone.EndColumn; c++)
            {
                if (level._chessBoard[c, r] is not { Tag: not 1 } pieces) continue;
                if (!pieces.isMatchStateNone() || !pieces.couldSwapMatchDirectly()) continue;
                if (level._items[c, r].isHaveForbidPiecesNormalMatch() || !level.isMatchValidAtColumnRow(c, r)) continue;
                couldIntoAutoMatchList.Add(pieces);
            }
        }
    }

    /// <summary>Queues the pieces found by <see cref="checkCouldAutoMatchPiecesIntoWait"/>. Returns false if there were none.</summary>
    public bool startMatchCouldAutoMatchPieces(bool resetDelayTime)
    {
        if (couldIntoAutoMatchList.Count == 0) return false;
        foreach (Pieces pieces in couldIntoAutoMatchList) piecesIntoAutoMatch(pieces);
        couldIntoAutoMatchList.Clear();
        if (resetDelayTime) _autoMatchTimeGap = 0;
        return true;
    }

    /// <summary>Whether the level ends with a show: there are special pieces to fire, or moves to spend.</summary>
    public bool checkNeedIntoShowTime()
    {
        if (level.MissionLimitType == MissionLimit_Time) return false;
        checkCouldAutoMatchPiecesIntoWait();
        return couldIntoAutoMatchList.Count > 0
            || (level.MissionLimitType == MissionLimit_Step && level.RemainStep.Value > 0);
    }

    void updateWaitMatchPieces(float dTime)
    {
        if (_autoMatchTimeGap > 0)
        {
            _autoMatchTimeGap -= dTime;
            if (_autoMatchTimeGap > 0) return;
            _autoMatchTimeGap = 0;
        }

        if (takeNextAutoMatch() is not { } next) return;
        tryMakePiecesMatch(next, new MatchInfoDef(next.getMatchTypeWhenStriked(), MatchWay_Auto));
        _autoMatchTimeGap = Cof_AutoMatchTimeGap;
    }

    /// <summary>Finds the next piece to fire: fish first, then the piece in the highest row, then the leftmost one.</summary>
    Pieces? takeNextAutoMatch()
    {
        Pieces? next = null;
        int nextKey = int.MinValue;
        for (int i = 0; i < _autoMatchList.Count; i++)
        {
            Pieces pieces = _autoMatchList[i];
            if (level.getPiecesWithID(pieces.ObjUUID) == null)
            {
                // Another rule has removed the piece from the board. Left in the queue, it would block the end of the turn.
                pieces.Tag = 0;
                _autoMatchList.RemoveAt(i--);
                continue;
            }

            if (!pieces.isMatchStateNone() || !pieces.isDropStateNone() || pieces.BeInCombining) continue;

            int key = pieces.Row * 100 - pieces.Column + (pieces.EffectType == PiecesEffect_Fish ? FishFirst : 0);
            if (key <= nextKey) continue;
            next = pieces;
            nextKey = key;
        }

        return next;
    }
}
