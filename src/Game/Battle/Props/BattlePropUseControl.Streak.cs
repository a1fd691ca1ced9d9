using MatchThree;

namespace Hedgerow;

/// <summary>Helpers that the player has earned by winning several levels in a row.</summary>
public sealed partial class BattlePropUseControl
{
    /// <summary>The pieces that these helpers have made so far; none while others are at work.</summary>
    List<Pieces>? broughtByPlane;

    /// <summary>Whether they have come in this game.</summary>
    public bool HasUsedContinuousVictoryProp { get; private set; }

    /// <summary>Lets the hedgehog fly in the helpers of the win streak, once a game, and goes on when they have landed; at once where there are none.</summary>
    public void UseContinuousAwardProp(Action? onComplete)
    {
        IReadOnlyList<string> helpers = TimedEvents.instance.WinStreak.Helpers;
        if (HasUsedContinuousVictoryProp || helpers.Count == 0)
        {
            onComplete?.Invoke();
            return;
        }
        HasUsedContinuousVictoryProp = true;
        Battle.EnableTouch(false);
        List<Pieces> brought = broughtByPlane = [];
        UsePropBeforeLevel(helpers);
        broughtByPlane = null;
        PlaneSprite? plane = World.Current.Assets.Create("PlaneSprite", World.Current.Camera.Node)?.Get<PlaneSprite>();
        plane?.Bring(helpers.Count, brought);
        WatchHelpers(PlaneSprite.TimeFor(brought.Count), () =>
        {
            plane?.Hurry();
            Battle.EnableTouch(true);
            onComplete?.Invoke();
        });
    }
}
