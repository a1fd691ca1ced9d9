/*
 * Reads and changes the endless treasure record through the shared event storage. Getters look the
 * record up on each call and fall back to 0 or false without one. Setters pass it to Change, which
 * marks the user data dirty, or does nothing without a record, so a record must be begun first.
 */
namespace Hedgerow;

/// <summary>The player's progress in the endless treasure.</summary>
public sealed partial class UserDataManager
{
    UserActivityInfo_EndlessTreasure? Treasure => GetUserActivityInfo<UserActivityInfo_EndlessTreasure>(EActivityType.EndlessTreasure);

    /// <summary>
    /// The run number only matters when no record exists. An existing record is returned whatever
    /// its run.
    /// </summary>
    public UserActivityInfo_EndlessTreasure GetEndlessTreasureActivityData(int cycling) =>
        Treasure ?? Begin(EActivityType.EndlessTreasure, new UserActivityInfo_EndlessTreasure { cycling = cycling });

    public UserActivityInfo_EndlessTreasure? GetEndlessTreasureActivityData() => Treasure;

    public UserActivityInfo_EndlessTreasure? GetEndlessTreasureActivityDataIgnoreNull(int cycling) =>
        GetUserActivityInfo<UserActivityInfo_EndlessTreasure>(EActivityType.EndlessTreasure, cycling);

    /// <summary>
    /// If an earlier record of the same run was set aside, that one is stored instead of the
    /// argument.
    /// </summary>
    public void SetEndlessTreasureActivityData(UserActivityInfo_EndlessTreasure info) => SetUserActivityInfo(EActivityType.EndlessTreasure, info);

    public bool GetEndlessTreasureRedDot() => Treasure?.IsShowRedRot ?? false;

    public void SetEndlessTreasureRedDot(bool isShow)
    {
        if (GetEndlessTreasureRedDot() != isShow) Change(Treasure, info => info.IsShowRedRot = isShow);
    }

    public int GetEndlessTreasureProgress() => Treasure?.Progress ?? 0;

    public void SetEndlessTreasureProgress(int progress) => Change(Treasure, info => info.Progress = progress);

    public void AddEndlessTreasureProgress(int steps) => Change(Treasure, info => info.Progress += steps);

    public bool GetEndlessTreasureIsOpenedPage() => Treasure?.IsOpenedPage ?? false;

    public void SetEndlessTreasureIsOpenedPage(bool isOpened) => Change(Treasure, info => info.IsOpenedPage = isOpened);
}
