namespace MatchThree;

/// <summary>Stops endless cascades: new pieces match nothing, items are no longer charged, and finally chains are no longer cleared.</summary>
public sealed partial class MatchControl
{
    /// <summary>Seconds of matching since the last move. Turns rarely take this long, and no player should have to wait longer.</summary>
    const float MaxCascadeSeconds = 15;

    /// <summary>Same as above, for the show at the end of a level.</summary>
    const float MaxEndShowSeconds = 8;

    float cascadeTime;

    /// <summary>
    /// Whether new pieces must not match. In the end show this applies from the start if only the level's colours fall, because few colours
    /// keep matching by chance.
    /// </summary>
    public bool AvoidsNewMatches => IsCascadeTooLong || (IntoFinalMatching && Cof_MaxColorWhenComplete != 2);

    bool IsCascadeTooLong => cascadeTime > CascadeLimit;

    /// <summary>Whether matching stops until the next move. Pieces that slide sideways can keep matching forever, whatever their colours.</summary>
    bool IsMatchingStopped => cascadeTime > 2 * CascadeLimit;

    /// <summary>Whether the end show stops creating special pieces. Each one would fire and lead to the next.</summary>
    bool IsShowEnding => IntoFinalMatching && IsCascadeTooLong;

    float CascadeLimit => IntoFinalMatching ? MaxEndShowSeconds : MaxCascadeSeconds;

    public override void happenConsumeStep() => cascadeTime = 0;

    /// <summary>Chooses the colour of a piece that enters the board at this cell: the drawn one, unless it would match and another one wouldn't.</summary>
    /// <param name="restingPlace">Returns where a piece that is in a cell, or enters there, will come to rest.</param>
    public PiecesType chooseNonMatchingColour(PiecesType drawn, CoordinateInt entrance, Func<CoordinateInt, CoordinateInt> restingPlace)
    {
        Array.Clear(matchColours);
        isWithoutChains = false;
        foreach (Pieces pieces in level.piecesNumberCache.Values)
        {
            if (!piecesCouldMatchByNormal(pieces, true)) continue;
            CoordinateInt place = restingPlace(new CoordinateInt(pieces.Column, pieces.Row));
            matchColours[place.column, place.row] = pieces.PiecesType;
        }

        CoordinateInt rest = restingPlace(entrance);
        if (!wouldMatch(drawn)) return drawn;
        foreach (PiecesType type in level.NormalPiecesTypeOrder)
        {
            if (level.normalPiecesTypeEnable[type] && !wouldMatch(type)) return type;
        }

        return drawn;

        bool wouldMatch(PiecesType type)
        {
            matchColours[rest.column, rest.row] = type;
            return isInMatch(rest.column, rest.row);
        }
    }
}
