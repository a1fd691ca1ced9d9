namespace Hedgerow;

/// <summary>The state of the lucky wheel on one day.</summary>
public sealed class WheelData
{
    /// <summary>Days since 1970.</summary>
    public int Day;
    public int TurnCount;

    /// <summary>The player's total payments at the start of the day.</summary>
    public float TotalPaid;

    /// <summary>Whether the home page has shown that no turns are left.</summary>
    public bool isOpenLast;
}

/// <summary>The turns of the lucky wheel.</summary>
public sealed partial class UserDataManager
{
    const int MaxWheelDays = 10;

    public void SetWheelTurnCount()
    {
        UserData.WheelData.TurnCount++;
        SetUserDataDirty();
    }

    public void SetWheelOpenLast()
    {
        UserData.WheelData.isOpenLast = true;
        SetUserDataDirty();
    }

    /// <summary>Switches the lucky wheel to another day and restores its turns. If the player has used turns on that day already,
    /// which happens after a wrong clock, only the remaining ones are available. Does nothing while only the local clock is known.</summary>
    /// <param name="day">Days since 1970.</param>
    public void ResetWheelData(int day)
    {
        WheelData last = UserData.WheelData;
        if (!ServerTimeManager.instance.IsConfirmed || day == last.Day) return;
        List<WheelData> others = UserData.OtherWheelDays;
        UserData.WheelData = others.Find(other => other.Day == day) ?? new WheelData { Day = day, TotalPaid = UserData.Total_Paid };
        others.Remove(UserData.WheelData);
        others.Add(last);
        if (others.Count > MaxWheelDays) others.RemoveAt(0);
        SetUserDataDirty();
        MessageDispatcher.SendMessage(DispatcherName.RESET_WHEEL_INFO);
    }
}
