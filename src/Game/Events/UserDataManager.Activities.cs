namespace Hedgerow;

/// <summary>What the player's record holds of each activity. Without a record of it nothing is set, and what is asked for has a default.</summary>
public sealed partial class UserDataManager
{
    public UserActivityInfo? GetUserActivityInfo(EActivityType type) => UserData.ActivityInfos.ActivityInfoDic.GetValueOrDefault((int)type);

    /// <summary>The record of one run of an activity; none if there is only that of another run.</summary>
    public UserActivityInfo? GetUserActivityInfo(EActivityType type, int cycling) => GetUserActivityInfo<UserActivityInfo>(type, cycling);

    /// <summary>Sets the record of an activity.
    /// That of another run is put aside: when its run comes back, as after a time with a wrong clock, it goes on where it stood.</summary>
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
