/*
 * Keeps a list of skill handlers and passes game events on to them. The increase methods have to
 * register the skills before pieces are collected, because a new handler doesn't learn of earlier
 * ones. Collected pieces and used moves raise the charge, skillHandle fires what is full, and
 * skillRestore gives handlers a chance to undo changes. Progress messages are sent from here, once
 * for all handlers together.
 */
namespace MatchThree;

/// <summary>Manages the skills that the player has brought along: charges them, and fires them at the end of a turn.</summary>
public sealed class SkillManager(MatchDataPool level) : BaseControl
{
    readonly MatchDataPool level = level;
    /// <summary>
    /// In the order of registration, which is also the order of firing. Earlier skills therefore
    /// get the first of the fixed cells set by the level.
    /// </summary>
    readonly List<SkillHandlerBase> skillHandlerList = [];

    public SkillHandlerBase increaseSkillHandlerCreateHorVerEffect(PiecesType collectPiecesType, int collectPiecesCount) =>
        add(new SkillHandlerCreateHorVerEffect(level, collectPiecesType, collectPiecesCount));

    public SkillHandlerBase increaseSkillHandlerCreateBombEffect(PiecesType collectPiecesType, int collectPiecesCount) =>
        add(new SkillHandlerCreateBombEffect(level, collectPiecesType, collectPiecesCount));

    public SkillHandlerBase increaseSkillHandlerCreateColorEffect(PiecesType collectPiecesType, int collectPiecesCount) =>
        add(new SkillHandlerCreateColorEffect(level, collectPiecesType, collectPiecesCount));

    public SkillHandlerBase increaseSkillHandlerCreateBombLineEffect(PiecesType collectPiecesType, int collectPiecesCount) =>
        add(new SkillHandlerCreateBombLineEffect(level, collectPiecesType, collectPiecesCount));

    public SkillHandlerBase increaseSkillHandlerCreateFishEffect(PiecesType collectPiecesType, int collectPiecesCount) =>
        add(new SkillHandlerCreateFishEffect(level, collectPiecesType, collectPiecesCount));

    /// <summary>Sets how many pieces have already been collected for the skills.</summary>
    public void setCollectProgress(int count)
    {
        // Each handler limits the count to its own full charge: 12 becomes 10 for a skill that
        // needs 10.
        foreach (SkillHandlerBase handler in skillHandlerList) handler.setCollectProgress(count);
    }

    /// <summary>
    /// Speaks for the first skill only, and is 0 without any skills.
    /// </summary>
    public int getPiecesCollectCount() => skillHandlerList.Count > 0 ? skillHandlerList[0].HadCollectPiecesCount : 0;

    /// <summary>The missing fraction of the charge, for the skill that is charged least.</summary>
    public float getSkillProgress()
    {
        float progress = 0;
        // With 3 of 10 and 8 of 10 pieces collected, the missing parts are 0.7 and 0.2, so the
        // result is 0.7. Without skills it is 0, the same as for a full charge.
        foreach (SkillHandlerBase handler in skillHandlerList) progress = MathF.Max(progress, handler.getSkillProgress());
        return progress;
    }

    public void completePiecesCollectWithChain(MatchChain chain)
    {
        for (int i = 0; i < skillHandlerList.Count; i++) skillHandlerList[i].completeCollectWithChain(chain);
    }

    public void completePiecesCollect(Pieces pieces)
    {
        // Each handler checks the colour itself, so one piece can charge several skills.
        for (int i = 0; i < skillHandlerList.Count; i++) skillHandlerList[i].completeCollect(pieces);
    }

    /// <summary>Fires all charged skills. Returns whether there were any, and the duration of the longest animation in seconds.</summary>
    public bool skillHandle(out float needTime)
    {
        needTime = 0;
        bool anyFired = false;
        foreach (SkillHandlerBase handler in skillHandlerList)
        {
            if (!handler.skillHandle(out float time)) continue;
            level.SkillStrikedThisRound = true;
            // Takes the longest duration rather than the sum.
            needTime = MathF.Max(needTime, time);
            anyFired = true;
        }

        // Sent after the loop, when the fired skills have already lost their charge, so the
        // message shows the new state.
        if (anyFired) post(new MsgUpdateSKillProgress(getSkillProgress()));
        return anyFired;
    }

    public bool skillRestore(out float needTime)
    {
        needTime = 0;
        bool anyRestored = false;
        foreach (SkillHandlerBase handler in skillHandlerList)
        {
            // Handlers that don't override skillRestore return false and add no waiting time.
            if (!handler.skillRestore(out float time)) continue;
            needTime = MathF.Max(needTime, time);
            anyRestored = true;
        }

        return anyRestored;
    }

    public override void happenConsumeStep()
    {
        bool anyCharged = false;
        // The operator doesn't short-circuit, so the remaining handlers are still charged after
        // one has returned true.
        foreach (SkillHandlerBase handler in skillHandlerList) anyCharged |= handler.consumeStep();
        if (anyCharged) post(new MsgUpdateSKillProgress(getSkillProgress()));
    }

    public override void deleteData() => skillHandlerList.Clear();

    SkillHandlerBase add(SkillHandlerBase handler)
    {
        skillHandlerList.Add(handler);
        return handler;
    }
}
