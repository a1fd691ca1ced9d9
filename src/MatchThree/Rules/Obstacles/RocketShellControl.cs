namespace MatchThree;

/// <summary>Counts charged rocket shells down, fires them and lets them recover.</summary>
public sealed class RocketShellControl(MatchDataPool pool) : ObstacleControl(pool)
{
    const int FullLevel = 3;

    public override void update(float dt)
    {
        List<BlockBase> shells = elements(Ele_RocketShell);
        for (int i = 0; i < shells.Count; i++)
        {
            var shell = (ItemRocketShell)shells[i];
            if (shell.RocketShellState == RS_State_Normal || shell.decreaseCDTime(dt)) continue;
            if (shell.RocketShellState == RS_State_WaitLaunch)
            {
                strikeLuanch(shell);
                shell.RocketShellState = Rs_State_Recovering;
                shell.CutDownTime = Cof_RocketShellRecoverTime;
            }
            else
            {
                shell.ItemLevel = FullLevel;
                shell.RocketShellState = RS_State_Normal;
            }
        }
    }

    public override bool handleComplete()
    {
        foreach (ItemRocketShell shell in elements(Ele_RocketShell))
        {
            if (shell.RocketShellState != RS_State_Normal) return false;
        }

        return true;
    }

    static void strikeLuanch(ItemRocketShell shell)
    {
        GameDirector.getInstance()._matchControler.eleStrikeMatch_RocketShell(shell);
        post(new MsgStrikeLuanchRocketShell(shell));
    }
}
