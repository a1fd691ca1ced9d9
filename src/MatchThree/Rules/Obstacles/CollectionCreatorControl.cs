/*
 * Turns board cells into collectable pieces on behalf of creators that have been hit down to level
 * 1. An update first counts down the collectables still flying, then runs one creation pass over
 * the creators. The pass picks a cell, fills or converts it, and recharges or breaks the creator.
 * A new collectable stays reserved until its delay ends and land releases it, and handleComplete
 * holds the turn open until then.
 */
namespace MatchThree;

/// <summary>Lets a creator that has taken its last hit turn a random cell of its area into a collectable piece.</summary>
public sealed class CollectionCreatorControl(MatchDataPool pool) : ObstacleControl(pool)
{
    float waitTime;

    /// <summary>Cells that already got a collectable in this frame.</summary>
    readonly List<CoordinateInt> hadSetReplaceList = [];
    readonly List<CoordinateInt> couldReplaceList = [];
    readonly DelayedItems<Pieces> beChangedPiecesList = new(land);

    public override void update(float dt)
    {
        if (waitTime > 0) waitTime -= dt;
        // Renewed while anything is in flight, so the update that lands the last collectable still
        // leaves 0.01 seconds. The turn can only end after a later update has used that up.
        if (!beChangedPiecesList.IsEmpty) waitTime = 0.01f;
        beChangedPiecesList.update(dt);
        checkCollectionCreate();
    }

    public override bool handleComplete() => beChangedPiecesList.IsEmpty && waitTime <= 0;

    /// <summary>Releases a collectable that has landed, and checks whether it has landed directly on an exit.</summary>
    static void land(Pieces collectable)
    {
        release(collectable);
        GameDirector.getInstance().updatePiecesMoveComplete();
    }

    void checkCollectionCreate()
    {
        List<BlockBase> creators = elements(Ele_CollectionCreator);
        for (int i = 0; i < creators.Count; i++)
        {
            var creator = (ItemCollectionCreator)creators[i];
            if (creator.ItemLevel != 1 || !creator.isMatchStateNone() || !creator.isMatchRecoverStateNone()) continue;
            // The candidates are gathered once per pass. A failed pick ends the loop, so the list
            // can't be filled twice while hadSetReplaceList is still empty.
            if (hadSetReplaceList.Count == 0) findPosForCollectionCreate(couldReplaceList);
            // Later creators share the same candidates, so they would fail too. The creator keeps
            // level 1 and tries again in the next update.
            if (!tryPickAtRandom(couldReplaceList, cell => !hadSetReplaceList.Contains(cell), out CoordinateInt picked)) break;

            hadSetReplaceList.Add(picked);
            Pieces collectable = createCollectable(picked, out bool isNew);
            recharge(creator);
            // A used-up creator has left the element record in recharge, so the next one now
            // stands at index i.
            if (creator.getRemainCollectionCreateNum() <= 0) i--;
            post(new MsgCollectionCreate(creator, collectable, isNew));
        }

        couldReplaceList.Clear();
        hadSetReplaceList.Clear();
    }

    void findPosForCollectionCreate(List<CoordinateInt> findPosList)
    {
        if (level.couldRandomCollectionCreatePosList == null) return;
        foreach (CoordinateInt cell in level.couldRandomCollectionCreatePosList)
        {
            if (level._tiles[cell.column, cell.row] == null || !isInPlay(cell)) continue;
            if (itemsAt(cell).isHaveTopOrderItem() || itemsAt(cell).isHavePiecesOrderItem()) continue;
            // An empty cell qualifies. An occupied one does so only with an undisturbed piece of a
            // basic colour that has no effect.
            if (level._chessBoard[cell.column, cell.row] is { } pieces
                && !(isUndisturbed(pieces) && pieces.isBaseColorTypePieces() && pieces.isEffectNone()))
            {
                continue;
            }

            findPosList.Add(cell);
        }
    }

    Pieces createCollectable(CoordinateInt cell, out bool isNew)
    {
        Pieces? pieces = level._chessBoard[cell.column, cell.row];
        isNew = pieces == null;
        if (pieces == null)
        {
            pieces = level.createPiecesAtColumnRow(cell.column, cell.row, PiecesType_CollectA, PiecesEffect_None, 0);
        }
        else
        {
            pieces.PiecesType = PiecesType_CollectA;
            level.recordElement(pieces);
        }

        // Paired with the release in land, which runs after Cof_Time_CollectionCreateFly seconds.
        reserve(pieces);
        level.collectCurrentList[Mission_CollectA] = level.collectCurrentList.GetValueOrDefault(Mission_CollectA) + 1;
        beChangedPiecesList.add(pieces, Cof_Time_CollectionCreateFly);
        return pieces;
    }

    /// <summary>Resets the creator, or breaks it after its last collectable.</summary>
    void recharge(ItemCollectionCreator creator)
    {
        creator.ItemLevel = creator.getMaxLevel();
        // With 2 left, the count drops to 1 and the creator recovers. With 1 left, it drops to 0
        // and the creator is broken.
        creator.setRemainCollectionCreateNum(creator.getRemainCollectionCreateNum() - 1);
        if (creator.getRemainCollectionCreateNum() > 0)
        {
            creator.itemIntoMatchRecover();
            return;
        }

        level.removeElementRecord(creator);
        creator.allIntoMatching();
    }
}
