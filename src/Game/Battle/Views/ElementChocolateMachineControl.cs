/*
 * Shows the chocolate machine as an animated figure and announces each new one through
 * MessageDispatcher, which ElementChocolateControl answers by redrawing the chocolate around it.
 * When a spread comes from a machine, that machine plays its press and then idles again.
 */
using MatchThree;

namespace Hedgerow;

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
        // Sent only once the figure exists. The receiver reads the two numbers by position, so
        // column must stay before row.
        MessageDispatcher.SendMessage(this, DispatcherName.CREATE_CHOCOLATE_MACHINE, [item.Column, item.Row]);
        return view;
    }

    protected override void OnReceiveOtherMsg(MsgDispatchType type, MsgBase msg)
    {
        if (type != Msg_ChocolateSpread || msg is not MsgChocolateSpread { sourceItem: { ItemType: ItemType_ChocMachine } machine }) return;
        Sound("sfx_chocolateMachine_press");
        Node? view = ViewOf(machine);
        Play(view, "start", then: () => Play(view, "breath", loop: true));
    }
}
