using MatchThree;

namespace Hedgerow;

/// <summary>A green shell around a rocket. Hits undo its seams; then it fires along its row or column and grows together again.</summary>
public sealed class ElementRocketShellControl : ElementViewControlBase
{
    const int FullLevel = 3;

    public override ItemTypeEnum ItemType => ItemType_RocketShell;

    public override void OnClick(ItemBase item)
    {
        Node? view = ViewOf(item);
        Play(view, $"click_{item.ItemLevel}", then: () => Rest(view, item.ItemLevel));
    }

    protected override Node? DoCreate(ItemBase item)
    {
        bool isUpright = ((ItemRocketShell)item).PlaceType == Place_Vertical;
        Node? view = SpawnFigure(isUpright ? EBattleSpineType.Spine_Chess_RocketShell_Vertical : EBattleSpineType.Spine_Chess_RocketShell_Horizontal, EBattleOrderInLayer.Pieces);
        Rest(view, item.ItemLevel);
        return view;
    }

    protected override void Clear(MsgItemMatch msg)
    {
        var shell = (ItemRocketShell)msg.matchItem!;
        // The last hit takes no level: the rocket starts in a moment.
        if (shell.RocketShellState != RS_State_Normal) return;
        Node? view = ViewOf(shell);
        Sound("sfx_rocketshell_open");
        Burst(view, EBattleParticleType.Effect_RocketShell);
        Play(view, $"{shell.ItemLevel + 1}_{shell.ItemLevel}", then: () => Rest(view, shell.ItemLevel));
    }

    protected override void OnReceiveOtherMsg(MsgDispatchType type, MsgBase msg)
    {
        if (type != Msg_RocketShellLuanch) return;
        Node? view = ViewOf(((MsgStrikeLuanchRocketShell)msg).rocketShell);
        Burst(view, EBattleParticleType.Effect_RocketShell);
        Play(view, "fire", then: () => Rest(view, FullLevel));
    }

    static void Rest(Node? view, int level) => Play(view, $"{Math.Clamp(level, 1, FullLevel)}", loop: true);
}
