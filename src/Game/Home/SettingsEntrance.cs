namespace Hedgerow;

/// <summary>The button for the settings. It also queues the pages that ask for a rating and for permission to send notifications.</summary>
public sealed class SettingsEntrance : HomeEntrance<Page_Settings>
{
    protected override void OnLoad()
    {
        if (MemoryHelper.GetShowRateUs() && !MemoryHelper.GetRateUsInfo() && GameConfig.Current.StoreUrl.Length > 0)
            OpenInTurn(ECityActionId.ShowRate, nameof(Page_Rate), onClosed: () => MemoryHelper.SetShowRateUs(false));
        if (MemoryHelper.GetShowNotificationWindow())
            OpenInTurn(ECityActionId.ShowNotificationWindow, nameof(Page_Notification), onClosed: () => MemoryHelper.SetShowNotificationWindow(false));
    }

    protected internal override void OnClick()
    {
        RecordManager.instance.RecordFuctionBtnClick(ERecordSundryType.按钮点击_主界面_设置按钮, []);
        base.OnClick();
    }
}
