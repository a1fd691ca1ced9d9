namespace Hedgerow;

/// <summary>The pack of some days, for players who have bought nothing yet.</summary>
public sealed class LimitPack : TimedEvent<ActivityInfo_OldInfo>
{
    public override EActivityType Type => EActivityType.LimitPack;

    public override string Countdown => "LIMIT_PACK_END_COUNTDOWN";

    public override bool IsOn => base.IsOn && !HttpWrapper.instance.HasPaid && Row is not null;

    /// <summary>What is in it.</summary>
    public ShopInfo? Row => HttpWrapper.instance.RowOf(ShopType.LimitPack);

    /// <summary>The player has bought it.</summary>
    public void Leave() => End();

    protected override void Began(ActivityInfo_OldInfo info) { }

    protected override void Ended() => MessageDispatcher.SendMessage(DispatcherName.LIMIT_PACK_UPDATE);
}
