namespace Hedgerow;

/// <summary>Leads to the shop. Who has bought nothing yet is told now and then, after a won level, what friends of the garden have.</summary>
public sealed class ShopEntrance : HomeEntrance<Page_GoldStore>
{
    static bool IsHintDue => !MemoryHelper.GetNoAdsFlag() && UserDataManager.instance.IsSystemUnlock(nameof(Page_NoAds))
        && HttpWrapper.instance.IsLogin && !UserDataManager.instance.UserData.HasCharged;

    protected internal override void OnClick() => UIController.instance.ShowGoldStoreWindow();

    protected override void OnLoad()
    {
        if (IsHintDue && Home.ExistAction(ECityActionId.OpenLevelDetailWindow))
            Home.OpenInTurn(ECityActionId.ShowNoAds, nameof(Page_NoAds), isWanted: static () => IsHintDue);
    }
}

/// <summary>Leads to a pack while it is offered.</summary>
public abstract class TimedPackEntrance : HomeEntrance<Page_LimitPack>
{
    protected abstract TimedPack Offer { get; }

    protected override bool IsOpen => Offer.IsOn;

    protected override string Countdown => Offer.Countdown;

    protected override IReadOnlyList<string> Heard => [DispatcherName.PURCHASE_SUCCESS, DispatcherName.PRODUCTION_LIST_READY];

    protected internal override void OnClick() => GameManager.instance.Window.ShowWindow(Page, [Offer]);
}

public sealed class LimitPackEntrance : TimedPackEntrance
{
    protected override TimedPack Offer => TimedEvents.instance.LimitPack;
}

public sealed class NoobLimitEntrance : TimedPackEntrance
{
    protected override TimedPack Offer => TimedEvents.instance.NewcomerPack;
}

/// <summary>Leads to what friends of the garden have. Its dot is there while today's gift waits.</summary>
public sealed class VipEntrance : HomeEntrance<Page_VIP>
{
    protected override bool HasNews => HttpWrapper.instance.CanClaimedVipAward;

    protected override IReadOnlyList<string> Heard => [DispatcherName.VIP_INFO_UPDATE];

    protected internal override void OnClick()
    {
        RecordManager.instance.RecordFuctionBtnClick(ERecordSundryType.按钮点击_主界面_VIP按钮, []);
        base.OnClick();
    }

    protected override void OnLoad()
    {
        if (MemoryHelper.GetOpenVipWindowFlag()) Home.OpenInTurn(ECityActionId.ShowVIPWindow, Page, onClosed: () => MemoryHelper.SetOpenVipWindowFlag(false));
    }
}
