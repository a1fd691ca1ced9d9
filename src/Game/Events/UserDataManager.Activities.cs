namespace Hedgerow;

/// <summary>Access to the player's progress in each event. If an event has no record, getters return a default and setters do nothing.</summary>
public sealed partial class UserDataManager
{
    public UserActivityInfo? GetUserActivityInfo(EActivityType type) => UserData.ActivityInfos.ActivityInfoDic.GetValueOrDefault((int)type);

    /// <summary>Finds the record of one run of an event. Returns null if the current record belongs to another run.</summary>
    public UserActivityInfo? GetUserActivityInfo(EActivityType type, int cycling) => GetUserActivityInfo<UserActivityInfo>(type, cycling);

    /// <summary>Sets the record of an event.
    /// The record of another run is set aside: if that run comes back, such as after a period with a wrong clock, it continues where it stopped.</summary>
    public void SetUserActivityInfo(EActivityType type, UserActivityInfo info)
    {
        Dictionary<int, UserActivityInfo> all = UserData.ActivityInfos.ActivityInfoDic;
        int now = (int)type, aside = -now;
        if (all.GetValueOrDefault(now) is { } last && last.cycling != info.cycling)
        {
            if (all.GetValueOrDefault(aside) is { } earlier && earlier.cycling == info.cycling) info = earlier;
            all[aside] = last;
        }
        all[now] = info;
        SetUserDataDirty();
    }

    /// <summary>Called when a list of running events has been applied.</summary>
    public void OnActivityListLoaded() => LogUtil.Log("The list of events has been loaded");

    T? GetUserActivityInfo<T>(EActivityType type) where T : UserActivityInfo => GetUserActivityInfo(type) as T;

    T? GetUserActivityInfo<T>(EActivityType type, int cycling) where T : UserActivityInfo =>
        GetUserActivityInfo<T>(type) is { } info && info.cycling == cycling ? info : null;

    T Begin<T>(EActivityType type, T info) where T : UserActivityInfo
    {
        SetUserActivityInfo(type, info);
        return info;
    }

    void Change<T>(T? info, Action<T> change) where T : UserActivityInfo
    {
        if (info is null) return;
        change(info);
        SetUserDataDirty();
    }
}
