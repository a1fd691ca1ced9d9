namespace MatchThree;

/// <summary>Removes collectable pieces from the board when they come to rest on an exit, and requests new ones from the spawners.</summary>
public sealed class CollectPiecesControl(MatchDataPool pool) : ObstacleControl(pool)
{
    static readonly MyElement[] needBeCollectedEleList = [Ele_CollectA, Ele_CollectB];

    /// <summary>Pieces found at an exit since the last frame.</summary>
    readonly List<Pieces> willBeCollectedPiecesList = [];

    /// <summary>Pieces that will be collected in the next frame.</summary>
    readonly List<Pieces> handleCollectedPiecesList = [];

    /// <summary>Looks for collectables that have reached an exit. Called whenever pieces have moved.</summary>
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

    /// <summary>Whether the piece can be collected. If it was thrown, it must have landed. Any cover must be gone: a box or a fly left
    /// behind would stay above the exit, until the next piece's cover replaced it.</summary>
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
        requestCollectables();
    }

    /// <summary>Requests enough new collectables from the spawners to fill up the board, but no more than the goals still need.</summary>
    void requestCollectables()
    {
        int onBoard = level.getCollectMissionCurrentNum();
        if (onBoard >= level.CollectMinNum) return;
        int stillNeeded = level.getCollectMissionTotalNeedNum() - onBoard - level.getCollectMissionCollectedNum();
        level.NeedCreateCollectNum = Math.Min(level.NeedCreateCollectNum + level.CollectMinNum - onBoard, stillNeeded);
    }
}
