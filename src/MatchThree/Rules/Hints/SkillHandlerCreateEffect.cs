namespace MatchThree;

/// <summary>A skill that makes special pieces out of plain ones, of its own colour first.</summary>
public abstract class SkillHandlerCreateEffect(
    SkillTypeEnum skillType, MatchDataPool level, PiecesType fixedCollectPiecesType, int fixedCollectCount, int effectCount)
    : SkillHandlerBase(skillType, level, fixedCollectPiecesType, fixedCollectCount)
{
    readonly List<List<Pieces?>> totalEnablePiecesList = [];
    readonly List<Pieces?> sameColorNormalPiecesPosList = [];
    readonly List<Pieces?> differentColorNormalPiecesPosList = [];
    readonly List<Pieces> skillSelectedPiecesList = [];

    protected abstract float successTime { get; }

    protected abstract PiecesEffectType effectOf(int index);

    protected abstract MsgBase createMsg(List<Pieces> changed, bool success);

    public override bool skillHandle(out float needTime)
    {
        if (!base.skillHandle(out needTime)) return false;

        if (level.skillLaunchAtFixedPos.Count > 0) takeFixedCells();
        else findPlainPieces();
        changePieces();

        bool success = skillSelectedPiecesList.Count > 0;
        MsgBase msg = createMsg(skillSelectedPiecesList, success);
        MsgDispatch.getInstance().postMsg(msg.MsgType, msg);
        skillSelectedPiecesList.Clear();
        needTime = success ? successTime : Cof_Time_Skill_Failed;
        return true;
    }

    void takeFixedCells()
    {
        int count = Math.Min(effectCount, level.skillLaunchAtFixedPos.Count);
        foreach (CoordinateInt pos in level.skillLaunchAtFixedPos.GetRange(0, count))
        {
            sameColorNormalPiecesPosList.Add(level.getPiecesWithPos(pos.column, pos.row));
        }

        level.skillLaunchAtFixedPos.RemoveRange(0, count);
    }

    void findPlainPieces()
    {
        for (int column = MatchDataPool.MZ_StartColumn; column <= MatchDataPool.MZ_EndColumn; column++)
        {
            for (int row = MatchDataPool.MZ_StartRow; row <= MatchDataPool.MZ_EndRow; row++)
            {
                Pieces? pieces = level._chessBoard[column, row];
                if (pieces == null || !pieces.isBaseColorTypePieces() || !pieces.couldBeCombine()) continue;
                if (level._items[column, row].isHaveTopOrderItem() || !level.isMatchValidAtColumnRow(column, row)) continue;

                bool isOwnColor = pieces.PiecesType == FixedCollectPiecesType;
                (isOwnColor ? sameColorNormalPiecesPosList : differentColorNormalPiecesPosList).Add(pieces);
            }
        }
    }

    void changePieces()
    {
        totalEnablePiecesList.Add(sameColorNormalPiecesPosList);
        totalEnablePiecesList.Add(differentColorNormalPiecesPosList);
        while (skillSelectedPiecesList.Count < effectCount && totalEnablePiecesList.Count > 0)
        {
            if (takeRandom(totalEnablePiecesList[0]) is not { } pieces)
            {
                totalEnablePiecesList.RemoveAt(0);
                continue;
            }

            pieces.changePiecesEffect(effectOf(skillSelectedPiecesList.Count));
            skillSelectedPiecesList.Add(pieces);
        }

        totalEnablePiecesList.Clear();
        sameColorNormalPiecesPosList.Clear();
        differentColorNormalPiecesPosList.Clear();
    }

    static Pieces? takeRandom(List<Pieces?> candidates)
    {
        int start = MatchDataPool.RandomInt(0, candidates.Count - 1);
        for (int i = 0; i < candidates.Count; i++)
        {
            int index = (start + i) % candidates.Count;
            if (candidates[index] is not { } pieces) continue;
            candidates[index] = null;
            return pieces;
        }

        return null;
    }
}
