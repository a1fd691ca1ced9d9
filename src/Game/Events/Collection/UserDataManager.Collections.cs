/*
 * Stores the progress of both collections in one record type, with the event type selecting the
 * record. Reads give 0 while there is no record, and the Add methods read the present value and
 * pass the sum to the setter, which calls Change only if the value differs.
 */
namespace Hedgerow;

/// <summary>The player's progress in the two collections.</summary>
public sealed partial class UserDataManager
{
    /// <summary>
    /// The cycling argument only goes into a new record; an existing one is returned with the
    /// cycling it already has.
    /// </summary>
    public UserActivityInfo_CollectionBase GetCollectionActivityData(int cycling, EActivityType type) =>
        GetCollectionActivityData(type) ?? Begin(type, new UserActivityInfo_CollectionBase { cycling = cycling, event_id = (int)type });

    public UserActivityInfo_CollectionBase? GetCollectionActivityData(EActivityType type) => GetUserActivityInfo<UserActivityInfo_CollectionBase>(type);

    /// <summary>
    /// The record is filed under its own event_id, so that must be set beforehand.
    /// </summary>
    public void SetCollectionActivityData(UserActivityInfo_CollectionBase info) => SetUserActivityInfo((EActivityType)info.event_id, info);

    public int GetCollectionCollectionCount(EActivityType type) => GetCollectionActivityData(type)?.CollectionCount ?? 0;

    public void SetCollectionCollectionCount(int count, EActivityType type)
    {
        if (GetCollectionCollectionCount(type) != count) Change(GetCollectionActivityData(type), info => info.CollectionCount = count);
    }

    /// <summary>
    /// Adding 3 to a count of 7 sets 10; adding 0 changes nothing.
    /// </summary>
    public void AddCollectionCollectionCount(int count, EActivityType type) => SetCollectionCollectionCount(GetCollectionCollectionCount(type) + count, type);

    public int GetCollectionCollectionAdd(EActivityType type) => GetCollectionActivityData(type)?.CollectionAdd ?? 0;

    public void SetCollectionCollectionAdd(int count, EActivityType type)
    {
        if (GetCollectionCollectionAdd(type) != count) Change(GetCollectionActivityData(type), info => info.CollectionAdd = count);
    }

    public void AddCollectionCollectionAdd(int count, EActivityType type) => SetCollectionCollectionAdd(GetCollectionCollectionAdd(type) + count, type);
}
