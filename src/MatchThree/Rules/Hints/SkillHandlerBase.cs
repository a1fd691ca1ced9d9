namespace MatchThree;

/// <summary>A skill that charges by collecting pieces of one colour, and fires when it is fully charged.</summary>
public abstract class SkillHandlerBase(
    SkillTypeEnum skillType, MatchDataPool level, PiecesType fixedCollectPiecesType, int fixedCollectPiecesCount)
{
    public readonly SkillTypeEnum SkillType = skillType;
    public readonly SkillChargeTypeEnum SkillChargeType = SkillChargeTypeEnum.SkillChargeType_CollectPieces;

    /// <summary>The number of pieces for a full charge.</summary>
    public readonly int FixedCollectPiecesCount = fixedCollectPiecesCount;
    public readonly PiecesType FixedCollectPiecesType = fixedCollectPiecesType;
    public int HadCollectPiecesCount;

    protected readonly MatchDataPool level = level;

    /// <summary>Fires the skill if it is fully charged. <paramref name="needTime"/> is the duration of its animation in seconds.</summary>
    public virtual bool skillHandle(out float needTime)
    {
        needTime = 0;
        if (HadCollectPiecesCount < FixedCollectPiecesCount) return false;
        HadCollectPiecesCount = 0;
        return true;
    }

    /// <summary>Reverts changes that the skill made for one turn.</summary>
    public virtual bool skillRestore(out float needTime)
    {
        needTime = 0;
        return false;
    }

    /// <summary>Charges the skill by one move. Returns false for skills that charge with pieces.</summary>
    public virtual bool consumeStep() => false;

    public void completeCollectWithChain(MatchChain chain)
    {
        List<Pieces> piecesList = chain.getPiecesList();
        for (int i = 0; i < piecesList.Count; i++)
        {
            if (!piecesList[i].ChainMatchBeResist) completeCollect(piecesList[i]);
        }
    }

    public void completeCollect(Pieces pieces)
    {
        if (pieces.PiecesType != FixedCollectPiecesType || pieces.effectType == PiecesEffect_Gift) return;

        // The piece flies to the skill even if that is already fully charged.
        pieces.MatchCompleteSkillCollect = true;
        if (HadCollectPiecesCount < FixedCollectPiecesCount) HadCollectPiecesCount++;
    }

    public void setCollectProgress(int count) => HadCollectPiecesCount = Math.Min(count, FixedCollectPiecesCount);

    /// <summary>The fraction of the charge that is still missing.</summary>
    public float getSkillProgress() => (float)(FixedCollectPiecesCount - HadCollectPiecesCount) / FixedCollectPiecesCount;
}
