namespace MatchThree;

/// <summary>One struck piece of a chain, whose neighbours feel the match.</summary>
public readonly record struct CreateRoundMatch(CoordinateInt coordinate, PiecesType piecesType);

/// <summary>One neighbour that is hit, and what cleared the piece next to it.</summary>
public sealed class HandleRoundMatch(CoordinateInt coordinate, MatchTypeEnum matchType, PiecesType piecesType)
{
    public readonly CoordinateInt coordinate = coordinate;
    public MatchTypeEnum matchType = matchType;
    public PiecesType piecesType = piecesType;
}

/// <summary>One piece struck by a special effect in this frame.</summary>
public readonly record struct EffectRoundRecord(int column, int row, MatchTypeEnum matchType, PiecesType piecesType);
