namespace MatchThree;

/// <summary>Counts the pieces collected by each curtain, and removes the curtain when it has enough.</summary>
public sealed class ItemCurtainControl(MatchDataPool pool) : CollectorControl(pool, Ele_Curtain)
{
    /// <summary>Frames to wait before the turn can end, so that pieces can start falling into the uncovered cells.</summary>
    int delayFrame;

    /// <summary>Called by the host when it has shown the curtain rise. Ends the wait early.</summary>
    public void completeCurtainDestroy(ulong id)
    {
        foreach (BlockBase curtain in elements(Ele_Curtain))
        {
            if (curtain.ObjUUID != id || curtain.MatchState != MatchState_Matching) continue;
            curtain.MatchProcessTime = 0;
            curtain.MatchState = MatchState_MatchOver;
            return;
        }
    }

    public override void update(float dt)
    {
        if (delayFrame > 0) delayFrame--;

        List<BlockBase> curtains = elements(Ele_Curtain);
        for (int i = 0; i < curtains.Count; i++)
        {
            var curtain = (ItemCurtain)curtains[i];
            switch (curtain.MatchState)
            {
                case MatchState_None when curtain.CollectCount <= 0:
                    curtain.MatchState = MatchState_Matching;
                    curtain.MatchProcessTime = Cof_MatchTime_ItemCurtain;
                    break;
                case MatchState_Matching:
                    curtain.MatchProcessTime -= dt;
                    if (curtain.MatchProcessTime <= 0) curtain.MatchState = MatchState_MatchOver;
                    break;
                case MatchState_MatchOver:
                    itemsAt(curtain).removeItem(curtain);
                    curtains.RemoveAt(i--);
                    delayFrame = 1;
                    break;
            }
        }
    }

    public override bool handleComplete()
    {
        if (delayFrame > 0) return false;
        foreach (ItemCurtain curtain in elements(Ele_Curtain))
        {
            if (!curtain.isMatchStateNone() || curtain.CollectCount <= 0) return false;
        }

        return true;
    }
}
