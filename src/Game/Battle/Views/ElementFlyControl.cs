using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>Ladybirds that sit on pieces and jump to others every turn. A big one withstands plain matches; a special piece or a prop splits it.</summary>
public sealed class ElementFlyControl : ElementFigureControlBase
{
    const float JumpTime = 0.433f;

    public override ItemTypeEnum ItemType => ItemType_Fly;

    protected override bool SwitchesAtOnce => true;

    protected override EBattleOrderInLayer Order => EBattleOrderInLayer.Fly;

    protected override EBattleSpineType FigureOf(ItemBase item) => EBattleSpineType.Spine_fly;

    protected override void PlayIdle(Node? view, ItemBase item) => Play(view, $"breath_0{item.ItemLevel}", loop: true);

    protected override void Clear(MsgItemMatch msg)
    {
        Node? view = ViewOf(msg.matchItem);
        if (msg.matchItem!.ItemLevel > 0)
        {
            Play(view, "breath_break", loop: true);
            return;
        }
        Sound("sfx_fly_out");
        PlayOut(view, "out_01");
    }

    protected override void OnReceiveOtherMsg(MsgDispatchType type, MsgBase msg)
    {
        if (type == Msg_ItemFlyJump) HandleFlyJump((MsgItemFlyJump)msg);
        else if (type == Msg_ItemFlyBreakDown) HandleFlyBreakDown((MsgItemFlyBreakDown)msg);
        else if (type == Msg_ItemFlyParry && msg.CommonData is ulong id) Parry(Battle.GetElementObject(id));
    }

    /// <summary>Shows that a big ladybird withstands a match next to it.</summary>
    static void Parry(Node? view)
    {
        Sound("sfx_fly_parry");
        Play(view, "parry", then: () => Play(view, "breath_02", loop: true));
    }

    void HandleFlyJump(MsgItemFlyJump jump)
    {
        Sound("sfx_fly_hop");
        foreach (ItemFly fly in jump.flyJumpList)
        {
            if (ViewOf(fly) is not { } view) continue;
            PieceViewMovement.Settle(view);
            view.MoveTo(new Vector2(fly.CurrentPos.x, fly.CurrentPos.y), JumpTime);
            PlayThenIdle(fly, $"move_0{fly.ItemLevel}");
        }
    }

    void HandleFlyBreakDown(MsgItemFlyBreakDown split)
    {
        (ItemFly fly, ItemFly? young) = (split.breakDownFly, split.newCreateFly);
        Sound("sfx_fly_split");
        PlayThenIdle(fly, Towards(fly, young));
        // In the rules, the new ladybird is already on the board, whatever happens to the old one now.
        if (young is null || Create(young) is not { } view) return;
        Vector2 home = view.Position;
        view.Position = BattleHelper.GetPos(fly.Column, fly.Row);
        view.MoveTo(home, Cof_Time_FlyBreakDown);
        PlayThenIdle(young, "born");
    }

    static string Towards(ItemFly fly, ItemFly? young)
    {
        if (young is null || (young.Column == fly.Column && young.Row == fly.Row)) return "break_self";
        if (young.Column != fly.Column) return young.Column > fly.Column ? "break_right" : "break_left";
        return young.Row > fly.Row ? "break_up" : "break_down";
    }
}
