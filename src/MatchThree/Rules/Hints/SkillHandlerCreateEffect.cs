/*
 * Carries out a charged skill by changing plain pieces on the board and announcing the result in a
 * message. skillHandle gathers candidates in three lists, first from the cells set by the level
 * and then, if these aren't enough, from the whole zone. changePieces draws from the lists in
 * order of preference and empties them for the next time. Subclasses decide how many pieces are
 * changed, into what, and which message is sent.
 */
namespace MatchThree;

/// <summary>A skill that turns plain pieces into special ones, preferably those of its own colour.</summary>
public abstract class SkillHandlerCreateEffect(
    SkillTypeEnum skillType, MatchDataPool level, PiecesType fixedCollectPiecesType, int fixedCollectCount, int effectCount)
    : SkillHandlerBase(skillType, level, fixedCollectPiecesType, fixedCollectCount)
{
    /// <summary>
    /// The candidate lists in order of preference. changePieces drops a list from the front once
    /// nothing is left in it.
    /// </summary>
    readonly List<List<Pieces?>> totalEnablePiecesList = [];
    readonly List<Pieces?> fixedPosPiecesList = [];
    readonly List<Pieces?> sameColorNormalPiecesPosList = [];
    readonly List<Pieces?> differentColorNormalPiecesPosList = [];
    readonly List<Pieces> skillSelectedPiecesList = [];

    protected abstract float successTime { get; }

    /// <summary>
    /// The index is the number of pieces already changed, starting at 0.
    /// </summary>
    protected abstract PiecesEffectType effectOf(int index);

    protected abstract MsgBase createMsg(List<Pieces> changed, bool success);

    public override bool skillHandle(out float needTime)
    {
        // The base method also resets the charge. It is spent even if no plain piece is found
        // below; the skill then still returns true, but with the duration for a failure.
        if (!base.skillHandle(out needTime)) return false;

        takeFixedCells();
        if (fixedPosPiecesList.Count < effectCount) findPlainPieces();
        changePieces();

        bool success = skillSelectedPiecesList.Count > 0;
        MsgBase msg = createMsg(skillSelectedPiecesList, success);
        MsgDispatch.getInstance().postMsg(msg.MsgType, msg);
        skillSelectedPiecesList.Clear();
        needTime = success ? successTime : Cof_Time_Skill_Failed;
        return true;
    }

    /// <summary>Selects the plain pieces in the cells set by the level. These are used first.</summary>
    void takeFixedCells()
    {
        // With 2 pieces to make and 5 cells set, 2 cells are used up and 3 remain for later
        // skills. A cell without a plain piece is used up too, and findPlainPieces makes up for
        // it.
        int count = Math.Min(effectCount, level.skillLaunchAtFixedPos.Count);
        foreach (CoordinateInt pos in level.skillLaunchAtFixedPos.GetRange(0, count))
        {
            if (isPlain(pos.column, pos.row)) fixedPosPiecesList.Add(level._chessBoard[pos.column, pos.row]);
        }

        level.skillLaunchAtFixedPos.RemoveRange(0, count);
    }

    void findPlainPieces()
    {
        for (int column = level.Zone.StartColumn; column <= level.Zone.EndColumn; column++)
        {
            for (int row = level.Zone.StartRow; row <= level.Zone.EndRow; row++)
            {
                Pieces? pieces = level._chessBoard[column, row];
                // Pieces from the fixed cells are left out, as they would otherwise be candidates
                // twice.
                if (!isPlain(column, row) || fixedPosPiecesList.Contains(pieces)) continue;
                bool isOwnColor = pieces!.PiecesType == FixedCollectPiecesType;
                (isOwnColor ? sameColorNormalPiecesPosList : differentColorNormalPiecesPosList).Add(pieces);
            }
        }
    }

    bool isPlain(int column, int row) =>
        level.getPiecesWithPos(column, row) is { } pieces && pieces.isBaseColorTypePieces() && pieces.couldBeCombine()
        && !level._items[column, row].isHaveTopOrderItem() && level.isMatchValidAtColumnRow(column, row);

    void changePieces()
    {
        totalEnablePiecesList.Add(fixedPosPiecesList);
        totalEnablePiecesList.Add(sameColorNormalPiecesPosList);
        totalEnablePiecesList.Add(differentColorNormalPiecesPosList);
        while (skillSelectedPiecesList.Count < effectCount && totalEnablePiecesList.Count > 0)
        {
            // An empty result means that the list is used up. If fewer plain pieces exist than
            // needed, the loop ends with what it has found.
            if (takeRandom(totalEnablePiecesList[0]) is not { } pieces)
            {
                totalEnablePiecesList.RemoveAt(0);
                continue;
            }

            pieces.changePiecesEffect(effectOf(skillSelectedPiecesList.Count));
            skillSelectedPiecesList.Add(pieces);
        }

        totalEnablePiecesList.Clear();
        fixedPosPiecesList.Clear();
        sameColorNormalPiecesPosList.Clear();
        differentColorNormalPiecesPosList.Clear();
    }

    static Pieces? takeRandom(List<Pieces?> candidates)
    {
        int start = MatchDataPool.RandomInt(0, candidates.Count - 1);
        for (int i = 0; i < candidates.Count; i++)
        {
            // Searches from a random index and wraps around the end. With 4 candidates, a start of
            // 2 and the last two already taken, it tries 2, 3 and then 0.
            int index = (start + i) % candidates.Count;
            if (candidates[index] is not { } pieces) continue;
            // Leaves a gap instead of removing the entry, so the same piece can't be drawn again.
            candidates[index] = null;
            return pieces;
        }

        return null;
    }
}
