namespace MatchThree;

/// <summary>Assigns matched pieces to items that collect their colour. Each piece goes to the first item that still needs it.</summary>
public abstract class CollectorControl(MatchDataPool pool, MyElement kind) : ObstacleControl(pool)
{
    /// <summary>Called when a single piece was matched.</summary>
    public void completePiecesCollect(Pieces pieces)
    {
        // Each piece can only be collected once: if a curtain has taken it, it no longer counts for a drill.
        if (pieces.effectType == PiecesEffect_Gift || pieces.CompleteElementCollectID != 0) return;
        foreach (BlockBase item in elements(kind))
        {
            var collector = (IPiecesCollector)item;
            if (collector.CollectCount <= 0 || collector.CollectType != pieces.PiecesType) continue;
            if (!level.isMatchZoneColumnRow(item.Column, item.Row, true)) continue;

            // The host reads these fields to show the piece flying to the item.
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
