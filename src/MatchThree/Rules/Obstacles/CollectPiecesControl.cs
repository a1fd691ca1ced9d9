namespace MatchThree;

/// <summary>Lets collectable pieces leave the board where they come to rest on an exit, and orders the next ones.</summary>
public sealed class CollectPiecesControl(MatchDataPool pool) : ObstacleControl(pool)
{
    static readonly MyElement[] needBeCollectedEleList = [Ele_CollectA, Ele_CollectB];

    /// <summary>Found at an exit since the last frame.</summary>
    readonly List<Pieces> willBeCollectedPiecesList = [];

    /// <summary>Leave in the next frame.</summary>
    readonly List<Pieces> handleCollectedPiecesList = [];

    /// <summary>Looks for collectables at the exits, whenever pieces have come to rest.</summary>
    public void checkCollect()
    {
        foreach (MyElement kind in needBeCollectedEleList)
        {
            List<BlockBase> collectables = elements(kind);
            for (int i = 0; i < collectables.Count; i++)
            {
                var pieces = (Pieces)collectables[i];
                if (!couldLeave(pieces)) continue;
                pieces.WillBeCollect = true;
                pieces.increaseDropLock(1);
                pieces.increaseSwapLock();
                willBeCollectedPiecesList.Add(pieces);
            }
        }
    }

    public override void update(float dt)
    {
        foreach (Pieces pieces in handleCollectedPiecesList) handleCollect(pieces);
        handleCollectedPiecesList.Clear();
        handleCollectedPiecesList.AddRange(willBeCollectedPiecesList);
        willBeCollectedPiecesList.Clear();
    }

    public override bool handleComplete() => willBeCollectedPiecesList.Count == 0 && handleCollectedPiecesList.Count == 0;

    /// <summary>Whatever covers a collectable has to go first: left behind, a box or a fly would hang over the exit and vanish under the next.
    /// One that was thrown has to land.</summary>
    bool couldLeave(Pieces pieces)
    {
        if (!isInPlay(pieces)) return false;
        if (pieces.BeInSwapping || !pieces.isMatchStateNone() || pieces.WillBeCollect || !pieces.NormalMatchEnable) return false;
        if (!pieces.ArriveTargetPos && !pieces.isDropStateNone()) return false;

        MatchItem items = itemsAt(pieces);
        return items.isHaveCollectionHole() && !items.isHaveTopOrderItem()
            && !level.checkItemFenceExist(pieces.Column, pieces.Row, level.getMoveDirection(pieces.Column, pieces.Row));
    }

    void handleCollect(Pieces pieces)
    {
        pieces.WillBeCollect = false;
        var exit = (ItemCollectionHole)itemsAt(pieces).getFixedTypeItem(Ele_CollectOut)!;
        GameDirector.getInstance()._matchControler.piecesIntoMatchStart(pieces, new MatchInfoDef(MatchType_None, MatchWay_Collection));
        post(new MsgDropCollectOccur(exit));

        level.collectCurrentList[level.getCollectMissionTypeOfPiecesType(pieces.PiecesType)]--;
        orderMore();
    }

    /// <summary>The spawners owe as many collectables as the board should hold, but never more than the goals still need.</summary>
    void orderMore()
    {
        int onBoard = level.getCollectMissionCurrentNum();
        if (onBoard >= level.CollectMinNum) return;
        int stillNeeded = level.getCollectMissionTotalNeedNum() - onBoard - level.getCollectMissionCollectedNum();
        level.NeedCreateCollectNum = Math.Min(level.NeedCreateCollectNum + level.CollectMinNum - onBoard, stillNeeded);
    }
}
