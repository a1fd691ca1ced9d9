/*
 * Draws chocolate as one joined surface: its overrides give the base class the picture names, the
 * draw order and the test for covered cells, in which a chocolate machine counts as chocolate.
 * Spread and clear messages cover and uncover cells, while a new machine is announced through
 * MessageDispatcher and leads only to a redraw.
 */
using MatchThree;

namespace Hedgerow;

/// <summary>Dark chocolate.</summary>
public sealed class ElementChocolateControl : ElementSurfaceControlBase
{
    public ElementChocolateControl() => MessageDispatcher.AddListener(DispatcherName.CREATE_CHOCOLATE_MACHINE, HandleMachine);

    public override ItemTypeEnum ItemType => ItemType_Chocolate;
    protected override string Prefix => "Item_Chocolate_";
    protected override string Block => "chocolate_block";
    protected override EBattleOrderInLayer Order => EBattleOrderInLayer.Chocolate_Black;

    protected override bool IsPart(ItemBase item) => item.ItemType is ItemType_Chocolate or ItemType_ChocMachine;

    protected override bool Covers(int column, int row) => Has(Ele_Chocolate, column, row) || Has(Ele_ChocMachine, column, row);

    protected override void OnReceiveOtherMsg(MsgDispatchType type, MsgBase msg)
    {
        if (type != Msg_ChocolateSpread || msg is not MsgChocolateSpread { newChocolate.ItemType: ItemType_Chocolate } spread) return;
        // A spread that starts from a machine stays silent here, because
        // ElementChocolateMachineControl plays its press sound for the same message. A null source
        // does not count as a machine, so that spread is heard.
        if (spread.sourceItem?.ItemType != ItemType_ChocMachine) Sound("sfx_chocolate_spread");
        Spread(spread, EBattleSpineType.Spine_Chocolate_Black, EBattleOrderInLayer.Chocolate_Black_Spread);
    }

    protected override void Clear(MsgItemMatch msg)
    {
        ItemBase item = msg.matchItem!;
        Uncover(item.Column, item.Row);
        PlayOver(EBattleSpineType.Spine_Chocolate_Black, EBattleOrderInLayer.Chocolate_Black_Spread, item, "out");
        Battle.PlayParticles(BattleHelper.GetPos(item.Column, item.Row), EBattleParticleType.Effect_Chocolate_Black);
        Sound("sfx_chocolate_clear");
        CountDown();
    }

    /// <summary>
    /// Must name the same handler as the constructor, or the dispatcher would go on calling a
    /// released control.
    /// </summary>
    protected override void OnRelease() => MessageDispatcher.RemoveListener(DispatcherName.CREATE_CHOCOLATE_MACHINE, HandleMachine);

    /// <summary>Redraws the chocolate around a new machine, so that the two join.</summary>
    void HandleMachine(IMessage message)
    {
        if (message.Datas is [int column, int row]) Redraw(column, row);
    }
}
