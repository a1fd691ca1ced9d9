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

    /// <summary>Gives the lucky wheel its turns of a new day. The machine's own clock does not count for that.</summary>
    /// <param name="day">Days since 1970.</param>
    public void ResetWheelData(int day)
    {
        if (!ServerTimeManager.instance.IsVouchedFor || day == UserData.WheelData.Day) return;
        UserData.WheelData = new WheelData { Day = day, TotalPaid = UserData.Total_Paid };
        SetUserDataDirty();
        MessageDispatcher.SendMessage(DispatcherName.RESET_WHEEL_INFO);
    }
}
