namespace MatchThree;

/// <summary>Brings a turn to rest that goes on by itself: new pieces match with nothing, nothing is charged, and at last chains are left standing.</summary>
public sealed partial class MatchControl
{
    /// <summary>Seconds of matching without a new move. Hardly a turn takes as long, and no player should wait for it longer.</summary>
    const float LongestCascade = 15;

    /// <summary>By then the board rests. Pieces that slide aside can match for ever, whatever colour they get.</summary>
    const float LastChain = 2 * LongestCascade;

    /// <summary>Seconds of matching in the show at the end of a level. Most shows are over by then.</summary>
    const float LongestShow = 8;

    float cascadeTime;

    /// <summary>The show at the end of a level is calm too, where it keeps to the colours of the level: few colours match by chance for long.</summary>
    public bool IsCalming => IsTooLong || (IntoFinalMatching && Cof_MaxColorWhenComplete != 2);

    bool IsTooLong => cascadeTime > LongestCascade;

    /// <summary>What still stands in a row waits for the next move.</summary>
    bool IsCut => IntoFinalMatching ? IsTooLong : cascadeTime > LastChain;

    /// <summary>A show that still goes on makes no more special pieces: each would fire and bring the next.</summary>
    bool IsShowEnding => IntoFinalMatching && cascadeTime > LongestShow;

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
