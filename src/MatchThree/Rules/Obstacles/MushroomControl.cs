/*
 * Starts picking the mushrooms in the active zone together once each is at level 1 or lower and
 * not recovering. The check runs in afterHandleComplete, and also on each update if
 * Cof_MushroomCollectImmediately is set. After a pick, waitTime makes handleComplete return false
 * until the picking time is over.
 */
namespace MatchThree;

/// <summary>Picks all mushrooms at once when all of them are fully grown.</summary>
public sealed class MushroomControl(MatchDataPool pool) : ObstacleControl(pool)
{
    float waitTime;
    readonly List<ItemMushroom> wholeMatchList = [];

    public override void update(float dt)
    {
        if (waitTime > 0) waitTime -= dt;
        if (Cof_MushroomCollectImmediately) checkMushroomWholeMatch();
    }

    public override bool handleComplete() => waitTime <= 0;

    public override bool afterHandleComplete() => checkMushroomWholeMatch();

    bool checkMushroomWholeMatch()
    {
        wholeMatchList.Clear();
        foreach (ItemMushroom mushroom in elements(Ele_Mushroom))
        {
            // Mushrooms outside the active zone are neither picked nor hold back the others.
            if (!level.isMatchZoneColumnRow(mushroom.Column, mushroom.Row, true)) continue;
            // With levels 1, 1 and 2, nothing is picked; no mushroom has been changed at this
            // point.
            if (mushroom.ItemLevel > 1 || !mushroom.isMatchRecoverStateNone()) return false;
            wholeMatchList.Add(mushroom);
        }

        if (wholeMatchList.Count == 0) return false;
        foreach (ItemMushroom mushroom in wholeMatchList)
        {
            mushroom.MatchState = MatchState_Matching;
            mushroom.MatchProcessTime = Cof_MatchTime_ItemMushroom;
            level.removeElementRecord(mushroom);
        }

        post(new MsgMushroomWholeMatch(wholeMatchList));
        wholeMatchList.Clear();
        waitTime = Cof_MatchTime_ItemMushroom;
        return true;
    }
}
