/*
 * Lets each charged item of one kind count down in update, then either strikes and recovers it or
 * starts it over at fullLevel, while handleComplete waits until all of them are waiting for hits
 * again.
 */
namespace MatchThree;

/// <summary>Runs the countdown of charged items of one kind, then triggers their effect and lets them recover.</summary>
public abstract class ChargingControl<T>(MatchDataPool pool, MyElement kind, int fullLevel) : ObstacleControl(pool) where T : ItemCharging
{
    public override void update(float dt)
    {
        List<BlockBase> items = elements(kind);
        for (int i = 0; i < items.Count; i++)
        {
            var item = (T)items[i];
            // Items waiting for hits are skipped before decreaseCDTime, so their countdown isn't
            // touched.
            if (item.IsWaitingForHits || item.decreaseCDTime(dt)) continue;
            if (item.IsReady)
            {
                strike(item);
                item.recover();
            }
            else
            {
                item.startOver(fullLevel);
            }
        }
    }

    public override bool handleComplete()
    {
        foreach (BlockBase item in elements(kind))
        {
            if (!((T)item).IsWaitingForHits) return false;
        }

        return true;
    }

    protected abstract void strike(T item);
}
