using MatchThree;

namespace Hedgerow;

/// <summary>A green shell around a rocket. Hits undo its seams; then it fires along its row or column and grows together again.</summary>
public sealed class ElementRocketShellControl : ElementFigureControlBase
{
    const int FullLevel = 3;

    public override ItemTypeEnum ItemType => ItemType_RocketShell;

    protected override EBattleOrderInLayer Order => EBattleOrderInLayer.Pieces;

    protected override EBattleSpineType FigureOf(ItemBase item) =>
        ((ItemRocketShell)item).PlaceType == Place_Vertical
            ? EBattleSpineType.Spine_Chess_RocketShell_Vertical
            : EBattleSpineType.Spine_Chess_RocketShell_Horizontal;

    protected override void Rest(Node? view, ItemBase item) => Play(view, $"{Math.Clamp(item.ItemLevel, 1, FullLevel)}", loop: true);

    protected override string ClickMotion(ItemBase item) => $"click_{item.ItemLevel}";

    protected override void Clear(MsgItemMatch msg)
    {
        var shell = (ItemRocketShell)msg.matchItem!;
        // The last hit takes no level: the rocket starts in a moment.
        if (shell.RocketShellState != RS_State_Normal) return;
        Sound("sfx_rocketshell_open");
        Burst(ViewOf(shell), EBattleParticleType.Effect_RocketShell);
        PlayAndRest(shell, $"{shell.ItemLevel + 1}_{shell.ItemLevel}");
    }

    protected override void OnReceiveOtherMsg(MsgDispatchType type, MsgBase msg)
    {
        if (type != Msg_RocketShellLuanch) return;
        ItemRocketShell shell = ((MsgStrikeLuanchRocketShell)msg).rocketShell;
        Burst(ViewOf(shell), EBattleParticleType.Effect_RocketShell);
        PlayAndRest(shell, "fire");
    }
}
