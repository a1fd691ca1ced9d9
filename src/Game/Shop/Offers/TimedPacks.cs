namespace Hedgerow;

/// <summary>A pack that is on offer for a limited time and can be bought once.</summary>
/// <param name="rowType">The type of its row in the catalogue, from <see cref="ShopType"/>.</param>
public abstract class TimedPack(string rowType) : TimedEvent<ActivityInfo_OldInfo>
{
    public override bool IsOn => base.IsOn && Row is { } row && !HttpWrapper.instance.HasPurchased(row.identifier);

    public override string Message => DispatcherName.LIMIT_PACK_UPDATE;

    /// <summary>The pack's row in the catalogue, or null.</summary>
    public ShopInfo? Row => HttpWrapper.instance.RowOf(rowType);

    protected override void RunUpdated(ActivityInfo_OldInfo info) { }
}

/// <summary>A pack that is on offer for some days, for players who haven't bought anything yet.</summary>
public sealed class LimitPack() : TimedPack(ShopType.LimitPack)
{
    public override EActivityType Type => EActivityType.LimitPack;

    public override string Countdown => "LIMIT_PACK_END_COUNTDOWN";

    public override bool IsOn => base.IsOn && !HttpWrapper.instance.HasPaid;
}

/// <summary>A pack for the player's first days. Its countdown starts when the player reaches a certain level.</summary>
public sealed class NewcomerPack() : TimedPack(ShopType.Newcomer)
{
    const int NotBegun = -1;

    public override EActivityType Type => EActivityType.NoobLimit;

    public override string Countdown => "NOOB_LIMIT_FLAG";

    public override bool IsOn => base.IsOn && Info!.purchase_left_time != NotBegun && !UserDataManager.instance.UserData.HasCharged;

    protected override void RunUpdated(ActivityInfo_OldInfo info)
    {
        if (info.purchase_left_time != NotBegun || UserDataManager.instance.UserData.MaxPassLevelId < info.limit_level || !HttpWrapper.instance.IsLogin) return;
        HttpWrapper.instance.HttpRequest(new Proto_FreeGiftStartReq(), reply =>
        {
            if (reply.status != 0 || Info != info) return;
            if (reply.purchase_left_time <= 0)
            {
                HttpWrapper.instance.RequestActivityList();
                return;
            }
            info.purchase_left_time = reply.purchase_left_time;
            info.end_ts = ServerTimeManager.instance.CurrrentTimeStamp + reply.purchase_left_time;
            CustomTimer.instance.SetTimerListener(Countdown, reply.purchase_left_time, TimeOver);
            TimedEvents.instance.SetActivityDirty();
            NotifyChanged();
        });
    }
}
