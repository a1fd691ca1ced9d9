/*
 * Breaks fences in two stages that meet only in the state fields of each fence. tryMatchItemFence
 * applies a hit and posts a message, while update counts down the timers and takes broken fences
 * off the board. handleComplete returns false until no fence is matching or recovering.
 */
namespace MatchThree;

/// <summary>Lets blasts break the fences between cells.</summary>
public sealed class ItemFenceControl(MatchDataPool pool) : ObstacleControl(pool)
{
    /// <summary>Hits the fence on one side of a cell, no matter which of the two adjacent cells it belongs to.</summary>
    public void tryMatchItemFence(MatchInfoDef matchInfo, int column, int row, CoordinateInt direction)
    {
        if (!level.FenceMatchEnable || !level.isMatchValidAtColumnRow(column, row)) return;
        if (level.getItemFence(column, row, direction) is not { } fence) return;
        // itemMatchDecreaseLevel changes the fence, so it comes last: a fence that is still
        // breaking or recovering ignores further hits.
        if (!fence.isMatchStateNone() || !fence.isMatchRecoverStateNone() || !fence.itemMatchDecreaseLevel(1, matchInfo)) return;

        MsgItemMatch message = ObjectCache.INS()._MsgItemMatch;
        message.matchItem = fence;
        message.matchType = matchInfo.matchType;
        post(message);
        message.Reset();
    }

    public void tryMatchItemFence(MatchInfoDef matchInfo, int column, int row, List<CoordinateInt> directions)
    {
        foreach (CoordinateInt direction in directions) tryMatchItemFence(matchInfo, column, row, direction);
    }

    public override void update(float dt)
    {
        List<BlockBase> fences = elements(Ele_Fence);
        for (int i = 0; i < fences.Count;)
        {
            var fence = (ItemFence)fences[i];
            if (fence.MatchRecoverState == MatchRecover_Ing)
            {
                fence.MatchRecoverTime -= dt;
                if (fence.MatchRecoverTime <= 0) fence.MatchRecoverState = MatchRecover_None;
            }

            // Tested before Matching, so a fence whose time runs out in this call keeps the
            // MatchOver state until the next call removes it.
            if (fence.MatchState == MatchState_MatchOver)
            {
                itemsAt(fence).removeItem(fence);
                // The list is the board's own, so this removes the fence from the board's records
                // too. The next fence moves to index i, which therefore isn't advanced.
                fences.RemoveAt(i);
                continue;
            }

            if (fence.MatchState == MatchState_Matching)
            {
                fence.MatchProcessTime -= dt;
                if (fence.MatchProcessTime <= 0) fence.MatchState = MatchState_MatchOver;
            }

            i++;
        }
    }

    public override bool handleComplete()
    {
        foreach (BlockBase fence in elements(Ele_Fence))
        {
            if (!fence.isMatchStateNone() || !fence.isMatchRecoverStateNone()) return false;
        }

        return true;
    }
}
