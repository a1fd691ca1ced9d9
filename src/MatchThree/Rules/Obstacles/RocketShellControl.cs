/*
 * Supplies the strike of a rocket shell, whose full level is 3: the match control gets the hit
 * before the launch is announced.
 */
namespace MatchThree;

/// <summary>Fires charged rocket shells.</summary>
public sealed class RocketShellControl(MatchDataPool pool) : ChargingControl<ItemRocketShell>(pool, Ele_RocketShell, fullLevel: 3)
{
    protected override void strike(ItemRocketShell item)
    {
        GameDirector.getInstance()._matchControler.eleStrikeMatch_RocketShell(item);
        post(new MsgStrikeLuanchRocketShell(item));
    }
}
