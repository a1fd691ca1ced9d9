namespace MatchThree;

/// <summary>Pieces of one colour that match together.</summary>
public sealed class MatchChain
{
    readonly List<Pieces> _piecesList = [];
    CoordinateInt showScorePos = CoordinateInt.None;

    public ChainType ChainType;
    public PiecesType ChainPiecesType;

    /// <summary>The special piece that the chain would create. Only set by the search for hints.</summary>
    public PiecesEffectType CreateEffectType;

    /// <summary>The piece that turns into a special piece.</summary>
    public Pieces? CombineEffectPieces;

    /// <summary>The position of this chain in the turn's combo, starting at 1.</summary>
    public int MatchBouns = 1;

    public List<Pieces> getPiecesList() => _piecesList;

    /// <summary>Clears the chain for reuse.</summary>
    public void reset(ChainType chainType, PiecesType piecesType)
    {
        _piecesList.Clear();
        showScorePos = CoordinateInt.None;
        ChainType = chainType;
        ChainPiecesType = piecesType;
        CreateEffectType = PiecesEffect_None;
        CombineEffectPieces = null;
        MatchBouns = 1;
    }

    public void addPieces(Pieces pieces) => _piecesList.Add(pieces);

    public bool isPiecesExist(Pieces pieces) => _piecesList.Contains(pieces);

    /// <summary>Finds the cell where the score is shown: the highest, and leftmost if there are several. Cached after the first call.</summary>
    public CoordinateInt getShowScorePos()
    {
        if (showScorePos.column != -1 && showScorePos.row != -1) return showScorePos;

        foreach (Pieces pieces in _piecesList)
        {
            if (pieces.Row > showScorePos.row || (pieces.Row == showScorePos.row && pieces.Column < showScorePos.column))
            {
                showScorePos = new CoordinateInt(pieces.Column, pieces.Row);
            }
        }

        return showScorePos;
    }

    /// <summary>Finds the balloon that bursts, or null if this isn't a chain of balloons.</summary>
    public Pieces? getTargetBalloonPieces()
    {
        if (ChainPiecesType != PiecesType_Balloon) return null;
        if (CombineEffectPieces != null) return CombineEffectPieces;

        Pieces? target = null;
        foreach (Pieces pieces in _piecesList)
        {
            if (pieces.MatchState == MatchState_None) continue;
            if (pieces.CombineFirst) return pieces;
            if (target == null || pieces.Column + pieces.Row < target.Column + target.Row) target = pieces;
        }

        return target;
    }

    public bool existMovingPieces()
    {
        foreach (Pieces pieces in _piecesList)
        {
            if (pieces.DropState == DropState_Dropping) return true;
        }

        return false;
    }

    /// <summary>Resets the match flags of the chain's pieces and removes them from the chain.</summary>
    public void clearPiecesStatus()
    {
        foreach (Pieces pieces in _piecesList)
        {
            pieces.MatchCompleteMission = false;
            pieces.MatchCompleteSkillCollect = false;
            pieces.CompleteElementCollectType = Ele_None;
            pieces.CompleteElementCollectID = 0;
            pieces.ChainMatchBeResist = false;
        }

        _piecesList.Clear();
    }
}
