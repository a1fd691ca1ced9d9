/*
 * Draws chocolate and jam as joined surfaces, and the machine that makes chocolate as a figure.
 * The base class asks Covers which cells belong to a surface and redraws around a changed cell, so
 * the board data has to change before Redraw is called. Growth and removal are figures played once
 * over a cell while the surface changes beneath them. A new machine announces itself through
 * MessageDispatcher, and the dark chocolate control answers by redrawing around it.
 */
using MatchThree;

namespace Hedgerow;

/// <summary>An obstacle that covers its cells with one seamless surface, made of blocks on the corners between them.</summary>
public abstract class ElementSurfaceControlBase : ElementViewControlBase
{
    /// <summary>The surface is drawn under the end of the growth.</summary>
    protected const float SpreadTime = 0.4f;

    public override bool IsTiledElement => true;

    protected abstract string Prefix { get; }
    protected abstract EBattleOrderInLayer Order { get; }

    /// <summary>
    /// Returns null because the surface lives in the shared block array, not in a view of the item.
    /// ViewOf therefore has nothing to find for a plain surface cell.
    /// </summary>
    protected override Node? DoCreate(ItemBase item)
    {
        Redraw(item.Column, item.Row);
        return null;
    }

    protected override void OnReceiveMsg(MsgDispatchType msgType, MsgBase msg)
    {
        base.OnReceiveMsg(msgType, msg);
        // The move matters only if at least one carried item is of this control's type.
        if (msgType == Msg_ItemTransBoard && msg is MsgItemTransBoard move && move.transItemList.Exists(item => item.ItemType == ItemType)) Follow(move);
    }

    /// <summary>Whether a cell is covered right now.</summary>
    protected abstract bool Covers(int column, int row);

    /// <summary>
    /// Serves for covering and uncovering alike, since the blocks follow from what Covers answers
    /// at the time of the call.
    /// </summary>
    protected void Redraw(int column, int row) => Battle.GenerateNewBlock(column, row, Covers, Prefix, (int)Order, TiledBlockArray!);

    /// <summary>A conveyor carried a part of the surface away.</summary>
    void Follow(MsgItemTransBoard move)
    {
        (int fromColumn, int fromRow) = (move.fromTransBoard.Column, move.fromTransBoard.Row);
        (int toColumn, int toRow) = (move.toTransBoard.Column, move.toTransBoard.Row);
        // Both ends are redrawn together once the conveyor's wait is over. The cells were copied
        // to locals beforehand, so the callback doesn't read the message again.
        After(Cof_TransBoardWaitTime, () =>
        {
            Redraw(fromColumn, fromRow);
            Redraw(toColumn, toRow);
        });
    }

    /// <summary>
    /// The bounds are tested first, so a cell beyond the edge counts as uncovered and the director
    /// isn't asked about it.
    /// </summary>
    protected static bool Has(MyElement element, int column, int row) =>
        column >= 0 && column < MatchDataPool.TotalNumColumns && row >= 0 && row < MatchDataPool.TotalNumRows
        && GameDirector.getInstance().isExistFixedElement(element, column, row, 1);

    /// <summary>A figure that plays one motion over a cell and goes.</summary>
    protected static void PlayOver(EBattleSpineType figure, EBattleOrderInLayer order, ItemBase cell, string motion)
    {
        if (SpawnFigure(figure, order) is not { } view) return;
        BattleHelper.SetPos(view, cell.Column, cell.Row);
        PlayOut(view, motion, isElement: false);
    }

    /// <summary>The growth into a cell is named after where it comes from; none without a source.</summary>
    protected static string? Direction(ItemBase? source, ItemBase grown)
    {
        if (source is null) return null;
        // The column decides before the row. Growth into column 2 from column 3 gives "r", as the
        // source is on the right; in the same column, growth into row 5 from row 4 gives "down".
        // The same cell gives null.
        if (grown.Column != source.Column) return grown.Column < source.Column ? "r" : "l";
        if (grown.Row != source.Row) return grown.Row > source.Row ? "down" : "up";
        return null;
    }

    /// <summary>Covers a new cell: the surface grows over its piece, then the piece goes.</summary>
    protected void Spread(MsgChocolateSpread spread, EBattleSpineType figure, EBattleOrderInLayer order)
    {
        ItemBase grown = spread.newChocolate;
        // The covered piece's view is looked up now, before the new item is created. Without a
        // piece or a view, the action does nothing, so Settle can call it in either case.
        Action swallow = spread.beCoveredPieces is { } pieces && Battle.GetElementObject(pieces.ObjUUID) is { } covered ? Return(covered) : () => { };
        if (Direction(spread.sourceItem, grown) is { } direction)
        {
            PlayOver(figure, order, grown, direction);
            // The piece stays visible under the growth for 0.4 seconds. Without a direction there
            // is no growth to wait for, and the cell settles at once.
            After(SpreadTime, Settle);
        }
        else Settle();
        // Counted when the spread is reported, not when the cell settles.
        CountUp();

        void Settle()
        {
            swallow();
            // Create leads to DoCreate, which redraws the surface with the new cell.
            Create(grown);
        }
    }
}

/// <summary>Dark chocolate.</summary>
public sealed class ElementChocolateControl : ElementSurfaceControlBase
{
    /// <summary>
    /// Listens from construction on, and OnRelease removes the same handler. The two must stay
    /// paired, or the dispatcher would keep calling a released control.
    /// </summary>
    public ElementChocolateControl() => MessageDispatcher.AddListener(DispatcherName.CREATE_CHOCOLATE_MACHINE, HandleMachine);

    public override ItemTypeEnum ItemType => ItemType_Chocolate;
    protected override string Prefix => "Item_Chocolate_";
    protected override EBattleOrderInLayer Order => EBattleOrderInLayer.Chocolate_Black;

    /// <summary>
    /// Machine cells count as covered too, so the chocolate runs on beneath a machine without a
    /// gap.
    /// </summary>
    protected override bool Covers(int column, int row) => Has(Ele_Chocolate, column, row) || Has(Ele_ChocMachine, column, row);

    protected override void OnReceiveOtherMsg(MsgDispatchType type, MsgBase msg)
    {
        // Dark and white chocolate share this message type, so the type of the new item decides
        // which control reacts.
        if (type != Msg_ChocolateSpread || msg is not MsgChocolateSpread { newChocolate.ItemType: ItemType_Chocolate } spread) return;
        // For a spread from a machine, the machine's control plays its own sound instead.
        if (spread.sourceItem?.ItemType != ItemType_ChocMachine) Sound("sfx_chocolate_spread");
        Spread(spread, EBattleSpineType.Spine_Chocolate_Black, EBattleOrderInLayer.Chocolate_Black_Spread);
    }

    protected override void Clear(MsgItemMatch msg)
    {
        ItemBase item = msg.matchItem!;
        // The surface is redrawn at once, and the "out" figure played over the cell covers the
        // change.
        Redraw(item.Column, item.Row);
        PlayOver(EBattleSpineType.Spine_Chocolate_Black, EBattleOrderInLayer.Chocolate_Black_Spread, item, "out");
        Battle.PlayParticles(BattleHelper.GetPos(item.Column, item.Row), EBattleParticleType.Effect_Chocolate_Black);
        Sound("sfx_chocolate_clear");
        CountDown();
    }

    protected override void OnRelease() => MessageDispatcher.RemoveListener(DispatcherName.CREATE_CHOCOLATE_MACHINE, HandleMachine);

    /// <summary>The surface joins on to a machine.</summary>
    void HandleMachine(IMessage message)
    {
        // Accepts exactly two integers, column then row, as the machine's DoCreate sends them;
        // other data is ignored.
        if (message.Datas is [int column, int row]) Redraw(column, row);
    }
}

/// <summary>A fountain that makes dark chocolate.</summary>
public sealed class ElementChocolateMachineControl : ElementViewControlBase
{
    public override ItemTypeEnum ItemType => ItemType_ChocMachine;

    public override void OnClick(ItemBase item)
    {
        Node? view = ViewOf(item);
        Play(view, "feedback", then: () => Play(view, "breath"));
    }

    protected override Node? DoCreate(ItemBase item)
    {
        if (SpawnFigure(EBattleSpineType.Spine_Chocolate_Machine, EBattleOrderInLayer.ChocolateMachine) is not { } view) return null;
        view.Name = "ChocolateMachine";
        Play(view, "breath");
        // Chocolate around this cell may have been drawn before the machine existed, so its
        // surface has to be redrawn now.
        MessageDispatcher.SendMessage(this, DispatcherName.CREATE_CHOCOLATE_MACHINE, [item.Column, item.Row]);
        return view;
    }

    protected override void OnReceiveOtherMsg(MsgDispatchType type, MsgBase msg)
    {
        // Reacts only as the source of a spread. The same message makes the chocolate control grow
        // the surface into the new cell.
        if (type != Msg_ChocolateSpread || msg is not MsgChocolateSpread { sourceItem: { ItemType: ItemType_ChocMachine } machine }) return;
        Sound("sfx_chocolateMachine_press");
        Node? view = ViewOf(machine);
        Play(view, "start", then: () => Play(view, "breath", loop: true));
    }
}

/// <summary>White chocolate, one layer or two thick.</summary>
public sealed class ElementWhiteChocControl : ElementSurfaceControlBase
{
    /// <summary>
    /// Seconds that the growth "1to2" plays before the picture of the second layer is created.
    /// </summary>
    const float GrowTime = 0.8f;

    public override ItemTypeEnum ItemType => ItemType_WhiteChoc;
    protected override string Prefix => "Item_WhiteChoc_";
    protected override EBattleOrderInLayer Order => EBattleOrderInLayer.Chocolate_White;

    protected override Node? DoCreate(ItemBase item)
    {
        base.DoCreate(item);
        // The surface shows the first layer. Only level 2 adds a picture, and that picture becomes
        // the item's view, so a cell at level 1 has none.
        return item.ItemLevel == 2 ? SpawnPicture(item, EBattleOrderInLayer.Chocolate_White_Up).Node : null;
    }

    protected override bool Covers(int column, int row) => Has(Ele_WhiteChoc, column, row);

    protected override void OnReceiveOtherMsg(MsgDispatchType type, MsgBase msg)
    {
        if (type == Msg_ChocolateGrow && msg is MsgChocolateGrow { itemChocolate: { ItemType: ItemType_WhiteChoc } grown })
        {
            Sound("sfx_chocolate_spread");
            PlayOver(grown, "1to2");
            // It may have been hit again by then.
            After(GrowTime, () =>
            {
                // The picture is added only if the item is still at level 2 and has no view yet;
                // otherwise a hit during the wait would leave a second layer on thinner chocolate,
                // or a second picture would be created.
                if (grown.ItemLevel == 2 && ViewOf(grown) is null) Create(grown);
            });
        }
        else if (type == Msg_ChocolateSpread && msg is MsgChocolateSpread { newChocolate.ItemType: ItemType_WhiteChoc } spread)
        {
            Sound("sfx_chocolate_spread");
            Spread(spread, EBattleSpineType.Spine_Chocolate_White, EBattleOrderInLayer.Chocolate_White_Appear);
        }
    }

    protected override void Clear(MsgItemMatch msg)
    {
        ItemBase item = msg.matchItem!;
        bool isGone = item.ItemLevel <= 0;
        // A view here is the second layer's picture, which has to go after a hit whatever level is
        // left.
        if (ViewOf(item) is { } upperLayer) Pool.DespawnGameObject(upperLayer, true);
        PlayOver(item, isGone ? "out" : "2to1");
        Battle.PlayParticles(BattleHelper.GetPos(item.Column, item.Row), isGone ? EBattleParticleType.Effect_Whitechocolate01 : EBattleParticleType.Effect_Whitechocolate02);
        Sound("sfx_whitechocolate");
        // From 2 to 1 the cell stays covered, so neither the surface nor the count changes. From 1
        // to 0 both do.
        if (!isGone) return;
        Redraw(item.Column, item.Row);
        CountDown();
    }

    static void PlayOver(ItemBase cell, string motion) =>
        PlayOver(EBattleSpineType.Spine_Chocolate_White, EBattleOrderInLayer.Chocolate_White_Appear, cell, motion);
}

/// <summary>Jam that matches smear over the board; it never leaves.</summary>
public sealed class ElementJamControl : ElementSurfaceControlBase
{
    /// <summary>
    /// Seconds from the start of the smear figure until the jam joins the surface.
    /// </summary>
    const float SmearTime = 0.33f;

    public override ItemTypeEnum ItemType => ItemType_Jam;
    protected override string Prefix => "Item_Jam_";
    protected override EBattleOrderInLayer Order => EBattleOrderInLayer.Jam;

    protected override bool Covers(int column, int row) => Has(Ele_Jam, column, row);

    protected override void OnReceiveOtherMsg(MsgDispatchType type, MsgBase msg)
    {
        if (type != Msg_CreateJam) return;
        foreach (ItemJam jam in ((MsgCreateJam)msg).newCreateJamList)
        {
            PlayOver(EBattleSpineType.Spine_Jam, EBattleOrderInLayer.Jam_Spine_Grow, jam, "in");
            // Each jam has its own callback, which creates it under its own figure. Until then the
            // surface isn't redrawn for it.
            After(SmearTime, () => Create(jam));
            // Jam counts down when it is created, whereas chocolate does so when it is cleared:
            // here covering cells is the progress.
            CountDown();
            PlayAudio();
        }
    }
}
