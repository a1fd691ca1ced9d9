namespace Hedgerow;

/// <summary>Tells whoever has run out of moves that a level goes on with the pass, and with how many more. A tap makes it hop.</summary>
public sealed class SeasonStepTips : Component
{
    [Node("Tran_Ani")] MotionPlayer Tran_Ani = null!;

    protected override void Started()
    {
        Node.IsActive = BattleManager.instance is { BattleStatus: EBattleStatus.BattleStatus_WaitForReborn };
        Node.Get<MyButton>()!.Clicked += () => Tran_Ani.Play("Sol_LevelTag_Tran_Ani_In_Ani");
    }
}
