namespace Hedgerow;

/// <summary>A pack that is offered for a time only, and can be had once.</summary>
/// <param name="rowType">The kind of its row in the shop's list.</param>
public abstract class TimedPack(string rowType) : TimedEvent<ActivityInfo_OldInfo>
{
    public override bool IsOn => base.IsOn && Row is { } row && !HttpWrapper.instance.HasPurchased(row.identifier);

    public override string Message => DispatcherName.LIMIT_PACK_UPDATE;

    /// <summary>What is in it.</summary>
    public ShopInfo? Row => HttpWrapper.instance.RowOf(rowType);

    protected override void Began(ActivityInfo_OldInfo info) { }
}

/// <summary>The pack of some days, for players who have bought nothing yet.</summary>
public sealed class LimitPack() : TimedPack(ShopType.LimitPack)
{
    public override EActivityType Type => EActivityType.LimitPack;

    public override string Countdown => "LIMIT_PACK_END_COUNTDOWN";

    public override bool IsOn => base.IsOn && !HttpWrapper.instance.HasPaid;
}

/// <summary>The pack of a player's first days. Its time begins when the player has come far enough.</summary>
public sealed class NewcomerPack() : TimedPack(ShopType.Newcomer)
{
    const int NotBegun = -1;

    public override EActivityType Type => EActivityType.NoobLimit;

    public override string Countdown => "NOOB_LIMIT_FLAG";

    public override bool IsOn => base.IsOn && Info!.purchase_left_time != NotBegun && !UserDataManager.instance.UserData.HasCharged;

    protected override void Began(ActivityInfo_OldInfo info)
    {
        if (info.purchase_left_time != NotBegun || UserDataManager.instance.UserData.MaxPassLevelId < info.limit_level || !HttpWrapper.instance.IsLogin) return;
        HttpWrapper.instance.HttpRequest(new Proto_FreeGiftStartReq(), static reply =>
        {
            if (reply.status == 0) HttpWrapper.instance.RequestActivityList();
        });
    }
}
