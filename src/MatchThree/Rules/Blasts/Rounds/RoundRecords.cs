namespace MatchThree;

/// <summary>A piece of a matched chain whose neighbours will be hit.</summary>
public readonly record struct CreateRoundMatch(CoordinateInt coordinate, PiecesType piecesType);

/// <summary>A neighbour to hit, with the type and colour of the match next to it.</summary>
public sealed class HandleRoundMatch(
    CoordinateInt coordinate, MatchTypeEnum matchType = MatchType_None, PiecesType piecesType = PiecesType_None)
{
    public HandleRoundMatch() : this(CoordinateInt.None)
    {
    }

    public readonly CoordinateInt coordinate = coordinate;
    public MatchTypeEnum matchType = matchType;
    public PiecesType piecesType = piecesType;
}

/// <summary>A piece that was hit by a special effect in this frame.</summary>
public readonly record struct EffectRoundRecord(int column, int row, MatchTypeEnum matchType, PiecesType piecesType);
