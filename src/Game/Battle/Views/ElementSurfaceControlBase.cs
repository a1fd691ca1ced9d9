using MatchThree;

namespace Hedgerow;

/// <summary>Base class of obstacles that cover their cells with one seamless surface, made of tiles on the corners between the cells.</summary>
public abstract class ElementSurfaceControlBase : ElementViewControlBase
{
    /// <summary>Seconds until the surface is drawn, below the last frames of the growth animation.</summary>
    protected const float SpreadTime = 0.4f;

    /// <summary>Cells whose part of the surface is still being moved there.</summary>
    readonly HashSet<(int Column, int Row)> awaited = [];

    public override bool IsTiledElement => true;

    protected abstract string Prefix { get; }

    /// <summary>The sprite of a single cell that is separate from the surface.</summary>
    protected abstract string Block { get; }

    protected abstract EBattleOrderInLayer Order { get; }

    protected override Node? DoCreate(ItemBase item)
    {
        Redraw(item.Column, item.Row);
        return null;
    }

    protected override void OnReceiveMsg(MsgDispatchType msgType, MsgBase msg)
    {
        base.OnReceiveMsg(msgType, msg);
        if (msgType == Msg_ItemTransBoard && msg is MsgItemTransBoard move && move.transItemList.Exists(IsPart)) Carry(move);
    }

    protected override void DoGameRestart() => awaited.Clear();

    /// <summary>Whether an item is part of the surface.</summary>
    protected virtual bool IsPart(ItemBase item) => item.ItemType == ItemType;

    /// <summary>Whether a cell is currently covered.</summary>
    protected abstract bool Covers(int column, int row);

    protected void Redraw(int column, int row) => Battle.GenerateNewBlock(column, row, IsDrawn, Prefix, (int)Order, TiledBlockArray!);

    /// <summary>Redraws the surface without a cell that is no longer covered.</summary>
    protected void Uncover(int column, int row) => Battle.RemoveBlock(column, row, IsDrawn, Prefix, (int)Order, TiledBlockArray!);

    bool IsDrawn(int column, int row) => Covers(column, row) && !awaited.Contains((column, row));

    /// <summary>Separates a cell from the surface and moves it along a conveyor. It joins the surface again when it arrives.</summary>
    void Carry(MsgItemTransBoard move)
    {
        (int Column, int Row) to = (move.toTransBoard.Column, move.toTransBoard.Row);
        awaited.Add(to);
        Redraw(move.fromTransBoard.Column, move.fromTransBoard.Row);
        Redraw(to.Column, to.Row);
        Node block = Pool.SpawnSprite();
        SpriteLoader.instance.LoadSprite(block, Block);
        BattleHelper.SetRendererSortingOrder(block, (int)Order);
        block.SetParent(Battle.ElementRootObject, keepPlace: false);
        BattleHelper.SetPos(block, move.fromTransBoard.Column, move.fromTransBoard.Row);
        ElementTransBoardControl.Carry(block, move);
        Action leave = Return(block, isElement: false);
        After(Cof_TransBoardWaitTime, () =>
        {
            leave();
            awaited.Remove(to);
            Redraw(to.Column, to.Row);
        });
    }

    protected static bool Has(MyElement element, int column, int row) =>
        column >= 0 && column < MatchDataPool.TotalNumColumns && row >= 0 && row < MatchDataPool.TotalNumRows
        && GameDirector.getInstance().isExistFixedElement(element, column, row, 1);

    /// <summary>Plays an animation of a figure over a cell once, then removes the figure.</summary>
    protected static void PlayOver(EBattleSpineType figure, EBattleOrderInLayer order, ItemBase cell, string motion)
    {
        if (SpawnFigure(figure, order) is not { } view) return;
        BattleHelper.SetPos(view, cell.Column, cell.Row);
        PlayOut(view, motion, isElement: false);
    }

    /// <summary>Gets the name of the growth animation, which tells the direction of the source. Null without a source.</summary>
    protected static string? Direction(ItemBase? source, ItemBase grown)
    {
        if (source is null) return null;
        if (grown.Column != source.Column) return grown.Column < source.Column ? "r" : "l";
        if (grown.Row != source.Row) return grown.Row > source.Row ? "down" : "up";
        return null;
    }

    /// <summary>Covers a new cell: the surface grows over its piece, then the piece is removed.</summary>
    protected void Spread(MsgChocolateSpread spread, EBattleSpineType figure, EBattleOrderInLayer order)
    {
        ItemBase grown = spread.newChocolate;
        Action swallow = Return(BattleManager.ViewOf(spread.beCoveredPieces)?.Node);
        if (Direction(spread.sourceItem, grown) is { } direction)
        {
            PlayOver(figure, order, grown, direction);
            After(SpreadTime, Settle);
        }
        else Settle();
        CountUp();

        void Settle()
        {
            swallow();
            Create(grown);
        }
    }
}
