using MatchThree;

namespace Hedgerow;

/// <summary>Props that the player has earned by winning several levels in a row.</summary>
public sealed partial class BattlePropUseControl
{
    /// <summary>Special pieces that these props have created so far. Null while other props are used.</summary>
    List<Pieces>? broughtByPlane;

    /// <summary>Whether these props have been used in this game.</summary>
    public bool HasUsedContinuousVictoryProp { get; private set; }

    /// <summary>Brings the props of the win streak by plane, once per game. Calls back when they have landed, or at once if there are none.</summary>
    public void UseContinuousAwardProp(Action? onComplete)
    {
        IReadOnlyList<string> props = TimedEvents.instance.WinStreak.Props;
        if (HasUsedContinuousVictoryProp || props.Count == 0)
        {
            onComplete?.Invoke();
            return;
        }
        HasUsedContinuousVictoryProp = true;
        Battle.EnableTouch(false);
        List<Pieces> brought = broughtByPlane = [];
        UsePropBeforeLevel(props);
        broughtByPlane = null;
        PlaneSprite? plane = World.Current.Assets.Create("PlaneSprite", World.Current.Camera.Node)?.Get<PlaneSprite>();
        plane?.Bring(props.Count, brought);
        ContinueAfterProps(PlaneSprite.TimeFor(brought.Count), () =>
        {
            plane?.Hurry();
            Battle.EnableTouch(true);
            onComplete?.Invoke();
        });
    }
}
