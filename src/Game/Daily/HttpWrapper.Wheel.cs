namespace Hedgerow;

/// <summary>The lucky wheel. The server defines the number of turns per day and the awards.</summary>
public sealed partial class HttpWrapper
{
    /// <summary>Whether the lucky wheel has a turn left today. A new day restores all turns.</summary>
    public bool IsCanShowWheel()
    {
        int today = ServerTimeManager.instance.Today;
        Activity_Wheel? wheel = TimedEvents.instance.Running<Activity_Wheel>();
        bool isOpen = wheel is not null && Player.MaxUnlockLevelId >= wheel.limit_level;
        if (isOpen) UserDataManager.instance.ResetWheelData(today);
        WheelData turns = Player.WheelData;
        return IsOffered("lucky wheel", wheel is null ? "the server offers none"
            : !isOpen ? $"it opens at level {wheel.limit_level}"
            : turns.Day > today ? "the clock was set back"
            : turns.TurnCount >= wheel.day_max_count ? $"all {turns.TurnCount} turns of the day are used up"
            : turns.TotalPaid >= wheel.paid_free ? $"the player has paid {turns.TotalPaid}, and {wheel.paid_free} is enough"
            : null);
    }

    /// <summary>Returns the wheel for the next turn. The last one in the list is used for all further turns of the day.</summary>
    public SpinConfig? GetCurrentTurnSpineItems()
    {
        if (TimedEvents.instance.Running<Activity_Wheel>() is not { spin_config: var turns }) return null;
        if (turns.Count > 0) return turns[Math.Min(Player.WheelData.TurnCount, turns.Count - 1)];
        LogUtil.LogWarning("The lucky wheel can't turn: the server's spin_config is empty");
        return null;
    }
}
