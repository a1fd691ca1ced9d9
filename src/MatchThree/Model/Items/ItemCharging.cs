namespace MatchThree;

/// <summary>An item that hits charge instead of breaking: at the last level it gets ready, acts, and starts again.</summary>
public abstract class ItemCharging(ItemTypeEnum itemType, int level) : ItemBase(itemType, level)
{
    /// <summary>Seconds until the item's next step.</summary>
    public float CutDownTime;

    /// <summary>The item takes hits.</summary>
    protected abstract bool IsWaitingForHits { get; }

    /// <summary>Lets time pass; false when the step is due.</summary>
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
            getReady();
        }

        return true;
    }

    protected abstract void getReady();
}

/// <summary>A box that strikes other cells.</summary>
public sealed class ItemMagicBox(int level) : ItemCharging(ItemType_MagicBox, level)
{
    public EleMBState MagicBoxState = MB_State_Normal;

    protected override bool IsWaitingForHits => MagicBoxState == MB_State_Normal;

    protected override void getReady()
    {
        MagicBoxState = MB_State_WaitStrike;
        CutDownTime = Cof_MagicBoxWaitStrikeTime;
    }
}

/// <summary>A shell that fires a line along a row or a column.</summary>
public sealed class ItemRocketShell(int level, PlaceTypeEnum placeType) : ItemCharging(ItemType_RocketShell, level)
{
    public PlaceTypeEnum PlaceType = placeType;
    public EleRSState RocketShellState = RS_State_Normal;

    protected override bool IsWaitingForHits => RocketShellState == RS_State_Normal;

    protected override void getReady()
    {
        RocketShellState = RS_State_WaitLaunch;
        CutDownTime = Cof_RocketShellWaitLuanchTime;
    }
}
