namespace MatchThree;

/// <summary>Hands matched pieces to items that ask for a colour. Each piece goes to the first that still needs it.</summary>
public abstract class CollectorControl(MatchDataPool pool, MyElement kind) : ObstacleControl(pool)
{
    /// <summary>A piece was matched on its own.</summary>
    public void completePiecesCollect(Pieces pieces)
    {
        // It can fly to one place only: what a curtain has taken feeds no drill.
        if (pieces.effectType == PiecesEffect_Gift || pieces.CompleteElementCollectID != 0) return;
        foreach (BlockBase item in elements(kind))
        {
            var collector = (IPiecesCollector)item;
            if (collector.CollectCount <= 0 || collector.CollectType != pieces.PiecesType) continue;
            if (!level.isMatchZoneColumnRow(item.Column, item.Row, true)) continue;

            // The host reads these marks and lets the piece fly there.
            pieces.CompleteElementCollectType = kind;
            pieces.CompleteElementCollectID = item.ObjUUID;
            collector.CollectCount--;
            if (collector.CollectCount == 0) becomeFull(item);
            return;
        }
    }

    public void completePiecesCollectWithChain(MatchChain chain)
    {
        if (elements(kind).Count == 0) return;
        foreach (Pieces pieces in chain.getPiecesList())
        {
            if (!pieces.ChainMatchBeResist) completePiecesCollect(pieces);
        }
    }

    protected virtual void becomeFull(BlockBase item)
    {
    }
}
