/*
 * Reads and writes one progress record, looked up again through Medal on each access. Getters fall
 * back to 0 or false when there is no record, so callers can't tell that from a stored 0 or false.
 * Setters hand the record, which may be null, to Change together with the edit.
 */
namespace Hedgerow;

/// <summary>The player's progress in the medal cup.</summary>
public sealed partial class UserDataManager
{
    UserActivityInfo_Medal? Medal => GetUserActivityInfo<UserActivityInfo_Medal>(EActivityType.Medal);

    /// <summary>
    /// Starts a record if there is none. An existing one is returned without comparing its cycling
    /// with the argument.
    /// </summary>
    public UserActivityInfo_Medal GetMedalActivityData(int cycling) => Medal ?? Begin(EActivityType.Medal, new UserActivityInfo_Medal { cycling = cycling });

    public UserActivityInfo_Medal? GetMedalActivityData() => Medal;

    /// <summary>
    /// Looks up the record for the given run and, unlike GetMedalActivityData, doesn't start one.
    /// </summary>
    public UserActivityInfo_Medal? GetMedalActivityDataIgnoreNull(int cycling) => GetUserActivityInfo<UserActivityInfo_Medal>(EActivityType.Medal, cycling);

    public void SetMedalActivityData(UserActivityInfo_Medal info) => SetUserActivityInfo(EActivityType.Medal, info);

    public int GetMedalRank() => Medal?.Rank ?? 0;

    public void SetMedalRank(int rank) => Change(Medal, info => info.Rank = rank);

    public int GetMedalCount() => Medal?.MedalCount ?? 0;

    public void SetMedalCount(int count) => Change(Medal, info => info.MedalCount = count);

    /// <summary>
    /// Adds to the stored count, where SetMedalCount replaces it: 5 stored and 3 added give 8.
    /// </summary>
    public void AddMedalCount(int count) => Change(Medal, info => info.MedalCount += count);

    public bool IsClaimedMedalEnergyAward() => Medal?.IsClaimEnergyAward ?? false;

    public void ClaimMedalEnergyAward() => Change(Medal, static info => info.IsClaimEnergyAward = true);

    public bool IsShowedMedalOpenPage() => Medal?.IsShowOpenPage ?? false;

    public void ShowMedalOpenPage() => Change(Medal, static info => info.IsShowOpenPage = true);

    public bool GetMedalRedDot() => Medal?.IsShowRedRot ?? false;

    public void SetMedalRedDot(bool isShow) => Change(Medal, info => info.IsShowRedRot = isShow);

    public bool IsClaimedMedalFinalAward() => Medal?.IsClaimedFinalAward ?? false;

    /// <summary>
    /// Passing false clears the claimed mark again.
    /// </summary>
    public void ClaimMedalFinalAward(bool isClaimed = true) => Change(Medal, info => info.IsClaimedFinalAward = isClaimed);

    public void SetMedalRoomId(string roomId) => Change(Medal, info => info.RoomId = roomId);
}
