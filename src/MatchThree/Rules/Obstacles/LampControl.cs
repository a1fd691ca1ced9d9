/*
 * Counts down the lamps in play and raises the level of those whose countdown has run out.
 * checkNeedGrowth only sets a flag, which tryGrow clears before it visits the lamps, so they count
 * down once per request. Lamps that gained a level are reported in one message.
 */
namespace MatchThree;

/// <summary>Lets lamps regain a level after each move that didn't hit them.</summary>
public sealed class LampControl(MatchDataPool pool) : GrowingControl(pool)
{
    bool lampNeedUpgrade;
    readonly List<ItemLamp> happenUpgradeList = [];

    protected override bool IsGrowthDue => lampNeedUpgrade;

    protected override void checkNeedGrowth() => lampNeedUpgrade = true;

    protected override bool tryGrow()
    {
        if (!lampNeedUpgrade) return false;
        lampNeedUpgrade = false;
        return tryLampAutoUpgrade();
    }

    bool tryLampAutoUpgrade()
    {
        foreach (ItemLamp lamp in elements(Ele_Lamp))
        {
            if (!isInPlay(lamp)) continue;
            lamp.decreaseRecoverCountDown();
            if (lamp.getRecoverCountDown() > 0) continue;

            // Restarts even if the upgrade then fails, so such a lamp waits a full countdown
            // before its next try.
            lamp.resetRecoverCountDown();
            if (!lamp.tryUpgrade()) continue;
            protectWhileGrowing(lamp, Cof_MatchTime_ItemLamp);
            happenUpgradeList.Add(lamp);
        }

        if (happenUpgradeList.Count == 0) return false;
        post(new MsgLampAutoUpgrade(happenUpgradeList));
        happenUpgradeList.Clear();
        return true;
    }
}
