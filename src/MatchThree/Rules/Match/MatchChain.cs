namespace MatchThree;

/// <summary>Pieces of one colour that match together.</summary>
public sealed class MatchChain
{
    readonly List<Pieces> _piecesList = [];
    CoordinateInt showScorePos = CoordinateInt.None;

    public ChainType ChainType;
    public PiecesType ChainPiecesType;

    /// <summary>The special piece that the chain would make; only the hint looks ahead like this.</summary>
    public PiecesEffectType CreateEffectType;

    /// <summary>The piece that becomes special.</summary>
    public Pieces? CombineEffectPieces;

    /// <summary>The number of the chain within the turn.</summary>
    public int MatchBouns = 1;

    public List<Pieces> getPiecesList() => _piecesList;

    /// <summary>Makes the chain as good as new, for the next pieces.</summary>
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

    /// <summary>The highest cell of the chain, the leftmost of equals. It stays where it was first asked for.</summary>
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

    /// <summary>The balloon that bursts in a chain of balloons.</summary>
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

    /// <summary>Takes the marks of this chain off its pieces and lets them go.</summary>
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
