namespace Hedgerow;

/// <summary>The lucky wheel. The server defines the number of turns per day and the awards.</summary>
public sealed partial class HttpWrapper
{
    /// <summary>Whether the lucky wheel has a turn left today. A new day restores all turns.</summary>
    public bool IsCanShowWheel()
    {
        if (TimedEvents.instance.Running<Activity_Wheel>() is not { } wheel || Player.MaxUnlockLevelId < wheel.limit_level) return false;
        int today = ServerTimeManager.instance.Today;
        UserDataManager.instance.ResetWheelData(today);
        return Player.WheelData.Day <= today && Player.WheelData.TurnCount < wheel.day_max_count && Player.WheelData.TotalPaid < wheel.paid_free;
    }

    /// <summary>Returns the wheel for the next turn. The last one in the list is used for all further turns of the day.</summary>
    public SpinConfig? GetCurrentTurnSpineItems() =>
        TimedEvents.instance.Running<Activity_Wheel>() is { spin_config: { Count: > 0 } turns }
            ? turns[Math.Min(Player.WheelData.TurnCount, turns.Count - 1)]
            : null;
}
