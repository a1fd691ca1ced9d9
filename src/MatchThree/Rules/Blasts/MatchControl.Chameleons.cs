/*
 * Recolours the chameleon pieces on the board in one of two ways, chosen by Cof_ChameleonType, and
 * posts the changed pieces in a single message. picesChameleon passes an empty list to the chosen
 * method, which takes its pieces from findChameleons, changes them in place and adds them to the
 * list. The alternating way keeps its state in the chameleonTypeList of the piece; the random way
 * looks at the board around the piece instead.
 */
namespace MatchThree;

/// <summary>Changes the colours of chameleon pieces at the end of a turn.</summary>
public sealed partial class MatchControl
{
    /// <summary>Gives chameleons their next colour. Returns whether there were any.</summary>
    public bool picesChameleon()
    {
        List<Pieces> chameleons = [];
        bool isAlternating = Cof_ChameleonType == 1;
        if (isAlternating) piecesChameleonType_1(chameleons);
        else piecesChameleonType_2(chameleons);
        if (chameleons.Count == 0) return false;

        // Reached only if a chameleon has changed; the random way leaves the bonus alone.
        if (isAlternating) MatchBonus = 0;
        post(new MsgChameleonEffect(chameleons));
        return true;
    }

    /// <summary>Lets each chameleon alternate between its first colour and another one that is drawn once.</summary>
    void piecesChameleonType_1(List<Pieces> changed)
    {
        foreach (Pieces pieces in findChameleons())
        {
            List<PiecesType> history = pieces.chameleonTypeList;
            // The first change records the starting colour, so that the piece can return to it.
            if (history.Count == 0) history.Add(pieces.PiecesType);

            // The entry before the last is the colour to go back to: red, blue gives red, and then
            // red, blue, red gives blue. With a single entry a colour is drawn, but only after
            // checking that another is enabled, because the draw repeats until the colour differs.
            if (history.Count > 1) pieces.PiecesType = history[^2];
            else if (hasOtherColor(pieces.PiecesType)) pieces.PiecesType = drawOtherColor(pieces.PiecesType);
            else continue;

            history.Add(pieces.PiecesType);
            changed.Add(pieces);
        }
    }

    /// <summary>Gives each chameleon a random other colour, if possible one that doesn't form a chain.</summary>
    void piecesChameleonType_2(List<Pieces> changed)
    {
        List<PiecesType> candidates = [];
        foreach (Pieces pieces in findChameleons())
        {
            candidates.Clear();
            foreach (PiecesType type in level.NormalPiecesTypeOrder)
            {
                if (type != PiecesType_Balloon && type != pieces.PiecesType && level.normalPiecesTypeEnable[type]) candidates.Add(type);
            }

            // The colour is set on the piece before the chain check, and a colour that forms a
            // chain is struck off. If all of them do, the last one tried stays; without candidates
            // the piece keeps its colour but is still reported.
            while (candidates.Count > 0)
            {
                int index = MatchDataPool.RandomInt(0, candidates.Count - 1);
                pieces.PiecesType = candidates[index];
                if (!hasChainAtColumnRow(pieces.Column, pieces.Row)) break;
                candidates.RemoveAt(index);
            }

            changed.Add(pieces);
        }
    }

    List<Pieces> findChameleons()
    {
        List<Pieces> chameleons = [];
        for (int r = level.Zone.EndRow; r >= level.Zone.StartRow; r--)
        {
            for (int c = level.Zone.StartColumn; c <= level.Zone.EndColumn; c++)
            {
                if (level._chessBoard[c, r] is { EffectType: PiecesEffect_Chameleon } pieces && level.isMatchValidAtColumnRow(c, r))
                {
                    chameleons.Add(pieces);
                }
            }
        }

        return chameleons;
    }

    bool hasOtherColor(PiecesType current)
    {
        foreach (PiecesType type in level.NormalPiecesTypeOrder)
        {
            if (type != current && level.normalPiecesTypeEnable[type]) return true;
        }

        return false;
    }

    /// <summary>
    /// Needs a colour other than the current one to be drawable, or the loop doesn't end.
    /// </summary>
    PiecesType drawOtherColor(PiecesType current)
    {
        PiecesType type;
        do type = level.randomGetPiecesType(false);
        while (type == current);
        return type;
    }
}
