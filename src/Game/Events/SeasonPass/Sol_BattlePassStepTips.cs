namespace Hedgerow;

/// <summary>Tells a player who has run out of moves that the pass continues the level with extra moves. Hops when tapped.</summary>
public sealed class Sol_BattlePassStepTips : Component
{
    [Node("Tran_Ani")] MotionPlayer Tran_Ani = null!;

    protected override void Started()
    {
        Node.IsActive = BattleHelper.CanContinueLevel;
        Node.Get<MyButton>()!.Clicked += () => Tran_Ani.Play("Sol_LevelTag_Tran_Ani_In_Ani");
    }
}
