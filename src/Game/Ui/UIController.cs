namespace Hedgerow;

/// <summary>Shortcuts for opening pages that are needed in many places.</summary>
[AutoCreateAfterResourcesInit(Priority = 20)]
public sealed class UIController : SingletonBehaviour<UIController>
{
    static WindowHandler Window => GameManager.instance.Window;

    public void ShowAwardWindow(Award award, Action? onWindowClose = null, float multiple = 1) => ShowAwardWindow([award], onWindowClose, multiple);

    /// <param name="awards">Awards as text. If empty, no page opens.</param>
    public void ShowAwardWindow(string awards, Action? onWindowClose = null, float multiple = 1)
    {
        if (awards.Length > 0) ShowAwardWindow(CommonHelper.ConvertAwards(awards), onWindowClose, multiple);
    }

    /// <summary>Shows awards that the player receives.</summary>
    /// <param name="multiple">Factor for the counts. It is applied to the given awards themselves.</param>
    public void ShowAwardWindow(List<Award> awards, Action? onWindowClose = null, float multiple = 1)
    {
        foreach (Award award in awards) award.Count *= multiple;
        Window.ShowWindow(nameof(Page_Award), [awards, onWindowClose]);
    }

    public void ShowArchiveConflictWindow(UserData serverData, string serverUserId) =>
        Window.ShowWindow(nameof(Page_ArchieveConflict), [serverData, serverUserId]);

    public void ShowAnnouncementWindow(AnnounceInfo info, Action? onClose = null) => Window.ShowWindow(nameof(Page_Announcement), [info], onClosed: onClose);

    /// <summary>Opens the coin shop.</summary>
    /// <param name="isCheckLimit">Whether to open the limited-time pack instead while it is on offer.</param>
    public void ShowGoldStoreWindow(bool isCheckLimit = false, Action? close = null)
    {
        if (HttpWrapper.instance is { IsLogin: false, IsSigningIn: false } && UserDataManager.instance.IsSystemUnlock(nameof(Page_GoldStore))) ShowShopIsAway();
        else Window.ShowWindow(isCheckLimit && TimedEvents.instance.LimitPack.IsOn ? nameof(Page_LimitPack) : nameof(Page_GoldStore), onClosed: close);
    }

    /// <summary>Does nothing: the page for signing in opens from its own button on the home page.</summary>
    public void ShowDailySignWindow() { }

    /// <summary>Tells the player why nothing can be bought at the moment.</summary>
    public void ShowShopIsAway() => Permanent_Tips.instance.Show("shop_disconnect_title", "shop_disconnect_text");

    /// <summary>Tells the player that a feature needs the server. Does nothing if the player is logged in.</summary>
    public void ShowCommonNoNetworkTips(Action? confirm = null)
    {
        if (!HttpWrapper.instance.IsLogin) Permanent_Tips.instance.Show("common_no_network", confirm);
    }

    /// <summary>Tells the player which level unlocks a page or feature.</summary>
    public void ShowNotUnlock(string systemName)
    {
        if (!ConfigUtil.ConfigSystemUnlockData.TryGetValue(systemName, out ConfigSystemUnlock? row))
            LogUtil.LogError($"The unlock level of '{systemName}' is missing: add it to the table of unlocks");
        else Permanent_Tips.instance.Show("common_notice", GameManager.instance.Localize.GetLocalizeValue(row.LockTips, row.UnlockLevelId));
    }

    /// <summary>Continues with the next level, as the home page's level button does: after everything new has been shown.</summary>
    public void GoOn() => Window.GetUIBase<Page_City>()?.GoOn();

    /// <summary>Opens the page of the player's next level. After the last level, levels of the latest gardens are played again.</summary>
    public void ShowLevelDetail() => ShowLevelDetail(UserDataManager.instance.NextLevelId, isEndlessMode: UserDataManager.instance.IsPassedMaxLevel());

    /// <summary>Opens the page of the level that the player has just lost, for another try.</summary>
    public void ShowLevelAgain(string[]? selectedProps = null) =>
        ShowLevelDetail(BattleManager.instance.CurrentLevelId, isRetry: true, selectedProps, isEndlessMode: UserDataManager.instance.IsPassedMaxLevel());

    public void ShowLevelDetail(int levelId, bool isRetry = false, string[]? selectedProps = null, bool isEndlessMode = false)
    {
        if (!isEndlessMode && UserDataManager.instance.IsPassedMaxLevel()) return;
        bool isHard = ConfigUtil.ConfigLevelData.TryGetValue(levelId, out ConfigLevel? level) && level.LevelType == (int)ELevelType.Difficult;
        Window.ShowWindow(nameof(Page_LevelDetail), [new LevelDetailData
        {
            LevelId = levelId,
            LevelType = isHard ? ELevelType.Difficult : ELevelType.Normal,
            IsRetry = isRetry,
            InitSelectedProps = selectedProps,
        }]);
    }
}
