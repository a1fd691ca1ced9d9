namespace Hedgerow;

/// <summary>Short ways to the pages that many places open.</summary>
public sealed class UIController : SingletonBehaviour<UIController>
{
    static WindowHandler Window => GameManager.instance.Window;

    public void ShowAwardWindow(Award award, Action? onWindowClose = null, float multiple = 1) => ShowAwardWindow([award], onWindowClose, multiple);

    /// <param name="awards">Awards as text; without any nothing opens.</param>
    public void ShowAwardWindow(string awards, Action? onWindowClose = null, float multiple = 1)
    {
        if (awards.Length > 0) ShowAwardWindow(CommonHelper.ConvertAwards(awards), onWindowClose, multiple);
    }

    /// <summary>Shows awards that the player gets.</summary>
    /// <param name="multiple">How often; the awards themselves are multiplied.</param>
    public void ShowAwardWindow(List<Award> awards, Action? onWindowClose = null, float multiple = 1)
    {
        foreach (Award award in awards) award.Count *= multiple;
        Window.ShowWindow(nameof(Page_Award), [awards, onWindowClose]);
    }

    public void ShowArchiveConflictWindow(UserData serverData, string serverUserId) =>
        Window.ShowWindow(nameof(Page_ArchieveConflict), [serverData, serverUserId]);

    public void ShowAnnouncementWindow(AnnounceInfo info, Action? onClose = null) => Window.ShowWindow(nameof(Page_Announcement), [info], onClosed: onClose);

    /// <summary>Shows where there are more coins.</summary>
    /// <param name="isCheckLimit">Whether the pack of some days takes the shop's place while it is offered.</param>
    public void ShowGoldStoreWindow(Action? close = null, bool isCheckLimit = false)
    {
        if (!HttpWrapper.instance.IsLogin && UserDataManager.instance.IsSystemUnlock(nameof(Page_GoldStore))) ShowShopIsAway();
        else Window.ShowWindow(isCheckLimit && TimedEvents.instance.LimitPack.IsOn ? nameof(Page_LimitPack) : nameof(Page_GoldStore), onClosed: close);
    }

    /// <summary>Tells why nothing can be bought now.</summary>
    public void ShowShopIsAway() => Permanent_Tips.instance.Show("shop_disconnect_title", "shop_disconnect_text");

    /// <summary>Tells a player who has no server why something does not work; whoever has one hears nothing.</summary>
    public void ShowCommonNoNetworkTips(Action? confirm = null)
    {
        if (!HttpWrapper.instance.IsLogin) Permanent_Tips.instance.Show("common_no_network", confirm);
    }

    /// <summary>Tells with which level a page or feature opens.</summary>
    public void ShowNotUnlock(string systemName)
    {
        if (!ConfigUtil.ConfigSystemUnlockData.TryGetValue(systemName, out ConfigSystemUnlock? row))
            LogUtil.LogError($"Nothing says with which level '{systemName}' opens: add it to the table of unlocks");
        else Permanent_Tips.instance.Show("common_notice", GameManager.instance.Localize.GetLocalizeValue(row.LockTips, row.UnlockLevelId));
    }

    /// <summary>Leads from a page of the home page to the next level, as the level button does: what is new comes first.</summary>
    public void GoOn() => Window.GetUIBase<Page_City>()?.GoOn();

    /// <summary>Shows the player's next level. After the last one those of the latest gardens come again.</summary>
    public void ShowLevelDetail() => ShowLevelDetail(UserDataManager.instance.NextLevelId, isEndlessMode: UserDataManager.instance.IsPassedMaxLevel());

    /// <summary>Shows the level that was not won, for another try.</summary>
    public void ShowLevelAgain(string[]? selectedProps = null) =>
        ShowLevelDetail(BattleManager.instance.CurrentLevelId, isRetry: true, selectedProps, isEndlessMode: UserDataManager.instance.IsPassedMaxLevel());

    public void ShowLevelDetail(int levelId, bool isRetry = false, string[]? selectedProps = null, bool isEndlessMode = false)
    {
        var data = new LevelDetailData { LevelId = levelId, IsRetry = isRetry, InitSelectedProps = selectedProps };
        if (!isEndlessMode)
        {
            if (UserDataManager.instance.IsPassedMaxLevel()) return;
            bool isHard = ConfigUtil.ConfigLevelData.TryGetValue(levelId, out ConfigLevel? level) && level.LevelType == (int)ELevelType.Difficult;
            data.LevelType = isHard ? ELevelType.Difficult : ELevelType.Normal;
        }
        Window.ShowWindow(nameof(Page_LevelDetail), [data]);
    }
}
