namespace MatchThree;

/// <summary>One of the two heads of a line blast, with the cells that it has locked.</summary>
public sealed class LineHalf(CoordinateInt direction, MatchInfoDef matchInfo)
{
    public readonly CoordinateInt Direction = direction;
    public readonly MatchInfoDef MatchInfo = matchInfo;

    /// <summary>The cells that the head has passed. They can't be refilled until the line unlocks them.</summary>
    public readonly List<CoordinateInt> LockDropList = [];
    public ulong UUID;
    public bool Complete;
}

/// <summary>A line blast: two heads that move from its origin to the edges of the match zone.</summary>
public abstract class LineMatchDelay : MatchEffectDelay
{
    public int MatchProcessTag;
    public int MatchTimes;
    public bool OriginalPosUnlock;
    public float GapTimeEachSpread;

    /// <summary>The half in the base direction. It shares <see cref="MatchEffectDelay.matchInfo"/>, while the other half has its own.</summary>
    protected readonly LineHalf baseHalf;
    protected readonly LineHalf otherHalf;

    protected LineMatchDelay(
        int column, int row, float time, float gapTime, DelayMatchTypeEnum type,
        MatchTypeEnum matchType, CoordinateInt baseDirection) : base(column, row, time, type)
    {
        GapTimeEachSpread = gapTime;
        matchInfo.matchType = matchType;
        baseHalf = new LineHalf(baseDirection, matchInfo);
        otherHalf = new LineHalf(-baseDirection, new MatchInfoDef(matchType) { matchUUID = matchInfo.matchUUID });
        baseHalf.UUID = MatchUUIDCreator.getInstance().getUUID();
        otherHalf.UUID = MatchUUIDCreator.getInstance().getUUID();
    }

    /// <summary>The halves in the order in which each step processes them.</summary>
    public abstract LineHalf First { get; }
    public abstract LineHalf Second { get; }

    /// <summary>The match info of the half that doesn't share <see cref="MatchEffectDelay.matchInfo"/>.</summary>
    public MatchInfoDef OtherMatchInfo => otherHalf.MatchInfo;

    /// <summary>Sets the id for the hits of both halves. The heads keep their own ids.</summary>
    public void setEliminateMatchID(ulong matchUUID)
    {
        baseHalf.MatchInfo.matchUUID = matchUUID;
        otherHalf.MatchInfo.matchUUID = matchUUID;
    }
}

public sealed class HorizontalMatchDelay(int column, int row, float time) : LineMatchDelay(
    column, row, time, Cof_HorizontalMatchGapTime, DelayMatch_Horizontal, MatchType_Horizontal, CoorDirection_Left)
{
    public override LineHalf First => baseHalf;
    public override LineHalf Second => otherHalf;

    public ulong LeftUUID { get => baseHalf.UUID; set => baseHalf.UUID = value; }
    public ulong RightUUID { get => otherHalf.UUID; set => otherHalf.UUID = value; }
    public bool LeftComplete { get => baseHalf.Complete; set => baseHalf.Complete = value; }
    public bool RightComplete { get => otherHalf.Complete; set => otherHalf.Complete = value; }

    public MatchInfoDef getLeftMatchInfo() => baseHalf.MatchInfo;
    public MatchInfoDef getRightMatchInfo() => otherHalf.MatchInfo;
    public List<CoordinateInt> getLeftLockDropList() => baseHalf.LockDropList;
    public List<CoordinateInt> getRightLockDropList() => otherHalf.LockDropList;
}

public sealed class VerticalMatchDelay(int column, int row, float time) : LineMatchDelay(
    column, row, time, Cof_VerticalMatchGapTime, DelayMatch_Vertical, MatchType_Vertical, CoorDirection_Top)
{
    /// <summary>The lower half is processed first, because the pieces above need its free cells.</summary>
    public override LineHalf First => otherHalf;
    public override LineHalf Second => baseHalf;

    public ulong TopUUID { get => baseHalf.UUID; set => baseHalf.UUID = value; }
    public ulong BottomUUID { get => otherHalf.UUID; set => otherHalf.UUID = value; }
    public bool TopComplete { get => baseHalf.Complete; set => baseHalf.Complete = value; }
    public bool BottomComplete { get => otherHalf.Complete; set => otherHalf.Complete = value; }

    public MatchInfoDef getTopMatchInfo() => baseHalf.MatchInfo;
    public MatchInfoDef getBottomMatchInfo() => otherHalf.MatchInfo;
    public List<CoordinateInt> getTopLockDropList() => baseHalf.LockDropList;
    public List<CoordinateInt> getBottomLockDropList() => otherHalf.LockDropList;
}
