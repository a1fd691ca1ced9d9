using MatchThree;

namespace Hedgerow;

/// <summary>A green shell around a rocket. Hits open its seams; then the rocket fires along its row or column, and the shell closes again.</summary>
public sealed class ElementRocketShellControl : ElementFigureControlBase
{
    const int FullLevel = 3;

    public override ItemTypeEnum ItemType => ItemType_RocketShell;

    protected override EBattleOrderInLayer Order => EBattleOrderInLayer.Pieces;

    protected override EBattleSpineType FigureOf(ItemBase item) =>
        ((ItemRocketShell)item).PlaceType == Place_Vertical
            ? EBattleSpineType.Spine_Chess_RocketShell_Vertical
            : EBattleSpineType.Spine_Chess_RocketShell_Horizontal;

    protected override void PlayIdle(Node? view, ItemBase item) => Play(view, $"{Math.Clamp(item.ItemLevel, 1, FullLevel)}", loop: true);

    protected override string ClickMotion(ItemBase item) => $"click_{item.ItemLevel}";

    protected override void Clear(MsgItemMatch msg)
    {
        var shell = (ItemRocketShell)msg.matchItem!;
        // The last hit doesn't lower the level, because the rocket is about to start.
        if (shell.RocketShellState != RS_State_Normal) return;
        Sound("sfx_rocketshell_open");
        Burst(ViewOf(shell), EBattleParticleType.Effect_RocketShell);
        PlayThenIdle(shell, $"{shell.ItemLevel + 1}_{shell.ItemLevel}");
    }

    protected override void OnReceiveOtherMsg(MsgDispatchType type, MsgBase msg)
    {
        if (type != Msg_RocketShellLuanch) return;
        ItemRocketShell shell = ((MsgStrikeLuanchRocketShell)msg).rocketShell;
        Burst(ViewOf(shell), EBattleParticleType.Effect_RocketShell);
        PlayThenIdle(shell, "fire");
    }
}
