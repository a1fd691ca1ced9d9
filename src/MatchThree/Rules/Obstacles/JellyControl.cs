namespace MatchThree;

/// <summary>Triggers the blast of a 2×2 jelly when it is used up, and locks all swaps until the blast is over.</summary>
public abstract class JellyControl<T>(MatchDataPool pool, MyElement kind) : ObstacleControl(pool) where T : ItemMultiLink
{
    /// <summary>Longer than any blast: the jelly stays until <see cref="blastOver"/> is called.</summary>
    const float UntilOver = 99999;

    public override void update(float dt)
    {
        if (Cof_JellyBombTriggerImmediately) checkTrigger();
    }

    protected abstract bool isReady(T jelly);
    protected abstract MatchEffectDelay makeBlast(T jelly, float delay);
    protected abstract MsgBase makeMessage(T jelly, List<T> parts);

    /// <summary>Starts the blast of a used-up jelly. In the end show, or if jellies don't wait for the end of the turn, starts all of them.</summary>
    protected bool checkTrigger()
    {
        bool allAtOnce = Cof_JellyBombTriggerImmediately || GameDirector.getInstance()._matchControler.IntoFinalMatching;
        bool started = false;
        while (findReady() is { } jelly)
        {
            start(jelly);
            started = true;
            if (!allAtOnce) break;
        }

        return started;
    }

    protected void blastOver(T jelly)
    {
        foreach (ItemMultiLink part in jelly.getAllObject()) part.MatchState = MatchState_MatchOver;
        level.decreaseGlobalSwapLock();
    }

    T? findReady()
    {
        foreach (BlockBase block in elements(kind))
        {
            if (block is T jelly && jelly.isReality() && jelly.ItemLevel <= 0 && jelly.isMatchRecoverStateNone() && isReady(jelly)) return jelly;
        }

        return null;
    }

    void start(T jelly)
    {
        bool coveredWithJam = true;
        foreach (ItemMultiLink part in jelly.getAllObject())
        {
            part.MatchState = MatchState_Matching;
            part.MatchProcessTime = UntilOver;
            coveredWithJam &= itemsAt(part).isHaveFixedItem(Ele_Jam);
        }

        level.removeElementRecord(jelly);

        MatchEffectDelay blast = makeBlast(jelly, Cof_JellyCakeBombMatchWaitTime);
        blast.matchInfo.attackJam = coveredWithJam;
        GameDirector.getInstance()._matchControler.increaseDelayMatch(blast);
        level.increaseGlobalSwapLock();
        post(makeMessage(jelly, jelly.getLinkedObject().ConvertAll(static part => (T)part)));
    }
}
