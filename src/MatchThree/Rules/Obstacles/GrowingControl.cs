namespace MatchThree;

/// <summary>The life of an obstacle that grows when the player leaves it alone: once for every move.</summary>
public abstract class GrowingControl(MatchDataPool pool) : ObstacleControl(pool)
{
    readonly WaitingList<ItemBase> settlingList = new(settle);
    int usedStep;
    float waitTime;

    /// <summary>The obstacle will grow.</summary>
    protected abstract bool IsGrowthDue { get; }

    /// <summary>Looks whether the turn has left the obstacle alone.</summary>
    protected abstract void checkNeedGrowth();

    /// <summary>Lets the obstacle grow if it is due; true when something on the board changed.</summary>
    protected abstract bool tryGrow();

    /// <summary>A further move made before the board came to rest does not wait for the end of the turn.</summary>
    public override void happenConsumeStep()
    {
        usedStep++;
        if (usedStep > 1) checkNeedGrowth();
    }

    public override void update(float dt)
    {
        if (waitTime > 0) waitTime -= dt;
        settlingList.update(dt);
        tryGrow();
    }

    public override bool handleComplete() => !IsGrowthDue && waitTime <= 0;

    public override bool afterHandleComplete()
    {
        if (usedStep == 0) return false;
        usedStep = 0;
        checkNeedGrowth();
        return tryGrow();
    }

    /// <summary>No hit reaches the item until the picture of its growth is complete.</summary>
    protected void letSettle(ItemBase item, float seconds)
    {
        item.increaseBeMatchLock();
        if (item is ItemSpreading spreading) spreading.IsGrowing = true;
        settlingList.add(item, seconds);
        waitTime = MathF.Max(waitTime, seconds);
    }

    static void settle(ItemBase item)
    {
        item.decreaseBeMatchLock();
        if (item is ItemSpreading spreading) spreading.IsGrowing = false;
    }
}
