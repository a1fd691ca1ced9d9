namespace MatchThree;

/// <summary>An item that is charged by hits instead of broken. After the last hit, it gets ready, strikes, recovers and starts again.</summary>
public abstract class ItemCharging(ItemTypeEnum itemType, int level) : ItemBase(itemType, level)
{
    /// <summary>Seconds until the item's next step.</summary>
    public float CutDownTime;

    /// <summary>The values of the steps must match those of <see cref="EleMBState"/> and <see cref="EleRSState"/>.</summary>
    protected Step step = Step.WaitingForHits;

    protected enum Step
    {
        WaitingForHits = 1,
        Ready = 2,
        Recovering = 3,
    }

    public bool IsWaitingForHits => step == Step.WaitingForHits;
    public bool IsReady => step == Step.Ready;

    protected abstract float ReadyTime { get; }
    protected abstract float RecoveryTime { get; }

    /// <summary>Counts down the time until the next step. Returns false when the step is due.</summary>
    public bool decreaseCDTime(float dTime)
    {
        if (CutDownTime <= 0) return false;
        CutDownTime -= dTime;
        return true;
    }

    public override bool itemMatchDecreaseLevel(int decreaseLevel, MatchInfoDef matchInfo)
    {
        if (!IsWaitingForHits) return false;

        if (ItemLevel > 1)
        {
            ItemLevel--;
            itemIntoMatchRecover();
        }
        else
        {
            step = Step.Ready;
            CutDownTime = ReadyTime;
        }

        return true;
    }

    public void recover()
    {
        step = Step.Recovering;
        CutDownTime = RecoveryTime;
    }

    public void startOver(int fullLevel)
    {
        ItemLevel = fullLevel;
        step = Step.WaitingForHits;
    }
}

/// <summary>A box that strikes other cells.</summary>
public sealed class ItemMagicBox(int level) : ItemCharging(ItemType_MagicBox, level)
{
    public EleMBState MagicBoxState => (EleMBState)step;

    protected override float ReadyTime => Cof_MagicBoxWaitStrikeTime;
    protected override float RecoveryTime => Cof_MagicBoxRecoverTime;
}

/// <summary>A shell that fires a line along a row or a column.</summary>
public sealed class ItemRocketShell(int level, PlaceTypeEnum placeType) : ItemCharging(ItemType_RocketShell, level)
{
    public PlaceTypeEnum PlaceType = placeType;
    public EleRSState RocketShellState => (EleRSState)step;

    protected override float ReadyTime => Cof_RocketShellWaitLuanchTime;
    protected override float RecoveryTime => Cof_RocketShellRecoverTime;
}
