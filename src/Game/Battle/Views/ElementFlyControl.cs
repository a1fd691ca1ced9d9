using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>Ladybirds that sit on pieces, hop on every turn, and split when they are big and hit.</summary>
public sealed class ElementFlyControl : ElementFigureControlBase
{
    const float JumpTime = 0.433f;

    public override ItemTypeEnum ItemType => ItemType_Fly;

    protected override bool SwitchesAtOnce => true;

    protected override EBattleOrderInLayer Order => EBattleOrderInLayer.Fly;

    protected override EBattleSpineType FigureOf(ItemBase item) => EBattleSpineType.Spine_fly;

    protected override void Rest(Node? view, ItemBase item) => Play(view, $"breath_0{item.ItemLevel}", loop: true);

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

    /// <summary>A big one stays when pieces match beside it, and shows that it noticed.</summary>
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
            PiecesMoving.Settle(view);
            view.MoveTo(new Vector2(fly.CurrentPos.x, fly.CurrentPos.y), JumpTime);
            PlayAndRest(fly, $"move_0{fly.ItemLevel}");
        }
    }

    void HandleFlyBreakDown(MsgItemFlyBreakDown split)
    {
        (ItemFly fly, ItemFly? young) = (split.breakDownFly, split.newCreateFly);
        Sound("sfx_fly_split");
        PlayAndRest(fly, Towards(fly, young));
        // The young one is on the board already, whatever befalls the old one now.
        if (young is null || Create(young) is not { } view) return;
        Vector2 home = view.Position;
        view.Position = BattleHelper.GetPos(fly.Column, fly.Row);
        view.MoveTo(home, Cof_Time_FlyBreakDown);
        PlayAndRest(young, "born");
    }

    static string Towards(ItemFly fly, ItemFly? young)
    {
        if (young is null || (young.Column == fly.Column && young.Row == fly.Row)) return "break_self";
        if (young.Column != fly.Column) return young.Column > fly.Column ? "break_right" : "break_left";
        return young.Row > fly.Row ? "break_up" : "break_down";
    }
}
