namespace MatchThree;

/// <summary>Base class for obstacles that grow once after each move that didn't hit them.</summary>
public abstract class GrowingControl(MatchDataPool pool) : ObstacleControl(pool)
{
    readonly DelayedItems<ItemBase> growingItems = new(endGrowth);
    int usedStep;
    float waitTime;

    /// <summary>Whether the obstacle is about to grow.</summary>
    protected abstract bool IsGrowthDue { get; }

    /// <summary>Makes growth due if the last move didn't hit the obstacle.</summary>
    protected abstract void checkNeedGrowth();

    /// <summary>Lets the obstacle grow if it is due. Returns whether the board has changed.</summary>
    protected abstract bool tryGrow();

    /// <summary>If the player moves again before the board has come to rest, checks for growth immediately instead of at the end of the turn.</summary>
    public override void happenConsumeStep()
    {
        usedStep++;
        if (usedStep > 1) checkNeedGrowth();
    }

    public override void update(float dt)
    {
        if (waitTime > 0) waitTime -= dt;
        growingItems.update(dt);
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

    /// <summary>Protects the item from hits until its growth animation has finished.</summary>
    protected void protectWhileGrowing(ItemBase item, float seconds)
    {
        item.increaseBeMatchLock();
        if (item is ItemSpreading spreading) spreading.IsGrowing = true;
        growingItems.add(item, seconds);
        waitTime = MathF.Max(waitTime, seconds);
    }

    static void endGrowth(ItemBase item)
    {
        item.decreaseBeMatchLock();
        if (item is ItemSpreading spreading) spreading.IsGrowing = false;
    }
}
