namespace Hedgerow;

/// <summary>Asks the player to allow notifications, and rewards that once with coins.</summary>
public sealed class Page_Notification : PopupPage
{
    [Node("SafePanel/Frame/Image/Txt_Gold")] Label Txt_Gold = null!;
    [Node("SafePanel/Frame/Image/Img_Enabled")] Node Img_Enabled = null!;
    [Node("SafePanel/Frame/Btn_Ok")] MyButton Btn_Ok = null!;
    [Node("SafePanel/Frame/Btn_Cancel")] MyButton Btn_Cancel = null!;

    static int Gold => ConfigUtil.GetGlobalInt("PushAwardGold");

    static bool IsRewarded => UserDataManager.instance.UserData.Record.IsOpendNotificationPermission;

    public override void InitData(object?[]? args) => LoadData();

    protected override void OnLoadedUIObj()
    {
        Btn_Ok.Clicked += OnOKBtnClick;
        Btn_Cancel.Clicked += OnCloseBtnClick;
        this.OnResume(HandleOnResume);
    }

    void LoadData()
    {
        Txt_Gold.Text = $"x{Gold}";
        Img_Enabled.IsActive = IsRewarded;
    }

    void OnOKBtnClick()
    {
        MemoryHelper.SetGiveNotificationAwardTag(true);
        if (!PermissionManager.IsNotificationEnabled) PermissionManager.IntentToNotification();
        // Some systems ask the player in a window of their own; on others, the permission has been granted by now.
        HandleOnResume();
        if (IsRewarded && IsFocusWindow) ReturnBack();
    }

    /// <summary>Checks the permission when the player returns, possibly from the system's settings.</summary>
    void HandleOnResume()
    {
        bool wasRewarded = IsRewarded;
        UserDataManager.instance.CheckNotificationGoldGive();
        LoadData();
        if (wasRewarded || !IsRewarded) return;
        Page_AwardGeneral.Show([new Award(ItemId.Gold, Gold)], onClosed: () => ReturnBack());
    }
}
