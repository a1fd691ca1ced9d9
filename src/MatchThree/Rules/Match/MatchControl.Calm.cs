namespace MatchThree;

/// <summary>Brings a turn to rest that goes on by itself: new pieces match with nothing, nothing is charged, and at last chains are left standing.</summary>
public sealed partial class MatchControl
{
    /// <summary>Seconds of matching without a new move. Hardly a turn takes as long, and no player should wait for it longer.</summary>
    const float LongestCascade = 15;

    /// <summary>The same for the show at the end of a level.</summary>
    const float LongestShow = 8;

    float cascadeTime;

    /// <summary>The show at the end of a level is calm too, where it keeps to the colours of the level: few colours match by chance for long.</summary>
    public bool IsCalming => IsTooLong || (IntoFinalMatching && Cof_MaxColorWhenComplete != 2);

    bool IsTooLong => cascadeTime > Patience;

    /// <summary>What still stands in a row waits for the next move: pieces that slide aside can match for ever, whatever colour they get.</summary>
    bool IsCut => cascadeTime > 2 * Patience;

    /// <summary>Every special piece of the show fires and brings the next, so at last it makes no more.</summary>
    bool IsShowEnding => IntoFinalMatching && IsTooLong;

    float Patience => IntoFinalMatching ? LongestShow : LongestCascade;

    public override void happenConsumeStep() => cascadeTime = 0;

    /// <summary>A colour for a piece that enters the board at this cell: the drawn one, or the first that matches with nothing.</summary>
    /// <param name="restingPlace">Where pieces that stand in a cell, or enter there, come to rest.</param>
    public PiecesType chooseCalmColour(PiecesType drawn, CoordinateInt entrance, Func<CoordinateInt, CoordinateInt> restingPlace)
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
