namespace Hedgerow;

/// <summary>The lucky wheel: the server says how often it turns in a day, and what it brings.</summary>
public sealed partial class HttpWrapper
{
    /// <summary>Whether the lucky wheel has a turn left. On a new day it has all of them again.</summary>
    public bool IsCanShowWheel()
    {
        if (TimedEvents.instance.Running<Activity_Wheel>() is not { } wheel || Player.MaxUnlockLevelId < wheel.limit_level) return false;
        int today = ServerTimeManager.instance.Today;
        UserDataManager.instance.ResetWheelData(today);
        return Player.WheelData.Day <= today && Player.WheelData.TurnCount < wheel.day_max_count && Player.WheelData.TotalPaid < wheel.paid_free;
    }

    /// <summary>The wheel of the next turn. The last one serves for all further turns of a day.</summary>
    public SpinConfig? GetCurrentTurnSpineItems() =>
        TimedEvents.instance.Running<Activity_Wheel>() is { spin_config: { Count: > 0 } turns }
            ? turns[Math.Min(Player.WheelData.TurnCount, turns.Count - 1)]
            : null;
}
