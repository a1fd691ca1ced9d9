namespace Hedgerow;

/// <summary>The lucky wheel on one day.</summary>
public sealed class WheelData
{
    /// <summary>Days since 1970.</summary>
    public int Day;
    public int TurnCount;

    /// <summary>What the player had paid when the day began.</summary>
    public float TotalPaid;

    /// <summary>Whether the home page has shown that no turns are left.</summary>
    public bool isOpenLast;
}

/// <summary>The turns of the lucky wheel.</summary>
public sealed partial class UserDataManager
{
    const int MostWheelDays = 10;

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

    /// <summary>Gives the lucky wheel its turns of a day, or what is left of them: a clock that was wrong may bring a day again.
    /// The machine's own does not count.</summary>
    /// <param name="day">Days since 1970.</param>
    public void ResetWheelData(int day)
    {
        WheelData last = UserData.WheelData;
        if (!ServerTimeManager.instance.IsVouchedFor || day == last.Day) return;
        List<WheelData> others = UserData.OtherWheelDays;
        UserData.WheelData = others.Find(other => other.Day == day) ?? new WheelData { Day = day, TotalPaid = UserData.Total_Paid };
        others.Remove(UserData.WheelData);
        others.Add(last);
        if (others.Count > MostWheelDays) others.RemoveAt(0);
        SetUserDataDirty();
        MessageDispatcher.SendMessage(DispatcherName.RESET_WHEEL_INFO);
    }
}
