namespace Hedgerow;

/// <summary>The button for the shop. After winning a level, players who haven't bought anything yet are sometimes told about the benefits of VIPs.</summary>
public sealed class ShopEntrance : HomeEntrance<Page_GoldStore>
{
    static bool IsHintDue => !MemoryHelper.GetNoAdsFlag() && UserDataManager.instance.IsSystemUnlock(nameof(Page_NoAds))
        && HttpWrapper.instance.IsLogin && !UserDataManager.instance.UserData.HasCharged;

    protected internal override void OnClick() => UIController.instance.ShowGoldStoreWindow();

    protected override void OnLoad()
    {
        if (IsHintDue && Home.ExistAction(ECityActionId.OpenLevelDetailWindow))
            OpenInTurn(ECityActionId.ShowNoAds, nameof(Page_NoAds), isWanted: static () => IsHintDue);
    }
}

/// <summary>The button for a limited-time pack. It is visible while the pack is on offer.</summary>
public abstract class TimedPackEntrance : HomeEntrance<Page_LimitPack>
{
    protected abstract override TimedPack Event { get; }

    protected override bool IsOpen => Event.IsOn;

    protected override IReadOnlyList<string> UpdateMessages => [DispatcherName.PURCHASE_SUCCESS, DispatcherName.PRODUCTION_LIST_READY];

    protected internal override void OnClick() => GameManager.instance.Window.ShowWindow(Page, [Event]);
}

public sealed class LimitPackEntrance : TimedPackEntrance
{
    protected override TimedPack Event => TimedEvents.instance.LimitPack;
}

public sealed class NoobLimitEntrance : TimedPackEntrance
{
    protected override TimedPack Event => TimedEvents.instance.NewcomerPack;
}

/// <summary>The button for the VIP page. It shows a red dot while today's gift is waiting.</summary>
public sealed class VipEntrance : HomeEntrance<Page_VIP>
{
    protected override bool HasNews => HttpWrapper.instance.CanClaimedVipAward;

    protected override IReadOnlyList<string> UpdateMessages => [DispatcherName.VIP_INFO_UPDATE];

    protected internal override void OnClick()
    {
        RecordManager.instance.RecordFuctionBtnClick(ERecordSundryType.按钮点击_主界面_VIP按钮, []);
        base.OnClick();
    }

    protected override void OnLoad()
    {
        if (MemoryHelper.GetOpenVipWindowFlag()) OpenInTurn(ECityActionId.ShowVIPWindow, Page, onClosed: () => MemoryHelper.SetOpenVipWindowFlag(false));
    }
}
