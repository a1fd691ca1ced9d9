namespace Hedgerow;

/// <summary>Props that the player has earned by winning several levels in a row.</summary>
public sealed partial class BattlePropUseControl
{
    /// <summary>Whether the special pieces that appear now are brought by plane.</summary>
    bool _isUsingContinuousProp;

    /// <summary>Whether these props have been used in this game.</summary>
    public bool HasUsedContinuousVictoryProp { get; private set; }

    /// <summary>Brings the props of the win streak by plane, once per game. Calls back when they have landed, or at once if there are none.</summary>
    public void UseContinuousAwardProp(Action? onComplete)
    {
        IReadOnlyList<string> props = TimedEvents.instance.WinStreak.GetContinuousVictoryAwardProp();
        if (HasUsedContinuousVictoryProp || props.Count == 0)
        {
            onComplete?.Invoke();
            return;
        }
        HasUsedContinuousVictoryProp = true;
        Battle.EnableTouch(false);
        PlaneSprite plane = Battle.PlayContinuousPlaneIntoAni(props);
        _isUsingContinuousProp = true;
        UsePropBeforeLevel(props);
        _isUsingContinuousProp = false;
        ContinueAfterProps(plane.Duration, () =>
        {
            plane.Hurry();
            Battle.EnableTouch(true);
            onComplete?.Invoke();
        });
    }
}
