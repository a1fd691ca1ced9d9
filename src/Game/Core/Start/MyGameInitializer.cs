using System.Collections;

namespace Hedgerow;

/// <summary>This game's own start-up steps: settings, language and launch page first, the first scene last.</summary>
public sealed class MyGameInitializer : GameInitializer
{
    /// <summary>Players below this level go straight into their level; others start on the home page.</summary>
    const int FirstLevelWithHome = 3;
    const float FirstBattleTime = 1.5f, FirstHomeTime = 1;

    /// <summary>Seconds in which the launch page's bar grows after a step. The steps are faster, so the bar is full when the home page is ready.</summary>
    const float ProgressTime = 1.2f;

    /// <summary>Languages by two-letter code. Six of the codes also stand for a country, which is used if the language itself is unknown.</summary>
    static readonly Dictionary<string, ELanguageType> Languages = new(StringComparer.OrdinalIgnoreCase)
    {
        ["en"] = ELanguageType.English,
        ["ru"] = ELanguageType.Ru,
        ["fr"] = ELanguageType.Fr,
        ["de"] = ELanguageType.De,
        ["it"] = ELanguageType.It,
        ["pt"] = ELanguageType.Pt,
        ["es"] = ELanguageType.Es,
        ["ja"] = ELanguageType.Ja,
        ["ko"] = ELanguageType.Ko,
        ["zh"] = ELanguageType.Zh_cn,
    };

    /// <summary>The launch page; null while it is not shown.</summary>
    public Page_Launch? LaunchBg { get; private set; }

    /// <summary>Shows the launch page above everything with a lower sorting order, or removes it.</summary>
    public void ShowLaunchBg(bool isShow, int sortingOrder = 0, bool isPlaySplash = false, ELaunchWindowType launchType = ELaunchWindowType.None)
    {
        if (!isShow)
        {
            LaunchBg?.Leave();
            LaunchBg = null;
            return;
        }
        LaunchBg ??= Node.World.Assets.Create(nameof(Page_Launch), GameManager.instance.RootCanvas!.Node)?.Get<Page_Launch>();
        if (LaunchBg is null) return;
        LaunchBg.Node.IsActive = true;
        Util.SetCanvasSortingOrder(LaunchBg.Node, sortingOrder);
        if (isPlaySplash) LaunchBg.PlaySplashSpine();
    }

    public override void LogOut()
    {
        HttpWrapper.instance.Logout();
        WebSocketWrapper.instance.ClearAllWebSocketData();
        TeamManager.instance.Logout();
        TimedEvents.instance.Logout();
        NotificationManager.instance.Logout();
    }

    protected override void Created()
    {
        base.Created();
        LogUtil.SetLogLevel(GameConfig.Current.LogLevel);
        ChooseLanguage();
        Node.World.Renderer.Letterbox.Show(GameManager.BuiltIn.Load<Sprite>("home_1_Calm"));
        ShowLaunchBg(true, launchType: ELaunchWindowType.ResourcesLoading);
        DoForceUpdateInfoClearCheck();
    }

    protected override IEnumerator BeforeInitResource()
    {
        if (GameManager.instance.IsEnableAssetBundleUpdate && HttpWrapper.instance.FindServer())
            yield return Loom.WaitFor(ResourceUpdateManager.instance.RequestABUpdateCheck);
    }

    protected override void OnProgress(float share) => LaunchBg?.ShowProgress(share, ProgressTime);

    protected override void OnStartGame()
    {
        StopwatchHelper.StartStopwatch("MyGameInitializer--OnStartGame");
        ResourceManager.instance.LoadAssetListAsync(["Commonpanel_Controller", "Common_Gold_Controller", "bgm_main", "bgm_battle", "sfx_click"],
            null, "permanentRes", isPermanent: true);
        if (ResourceManager.instance.LoadAsset<Sprite>("hedgehog_icon", this) is { } icon) Node.World.Backend.ShowIcon(icon);
        BattleHelper.PreloadMatchThreeConfig();
        if (DoForceUpdateCheck()) LaunchBg?.ShowLoading(false);
        else UserDataManager.instance.WhenFilesRead(Begin);
        StopwatchHelper.StopStopwatch("MyGameInitializer--OnStartGame");
    }

    void Begin()
    {
        HttpWrapper.instance.LoadActivityFromCache();
        SetServerTimestamp();
        if (MemoryHelper.CheckWhetherAcceptPrivacyInfo()) ChangeScene();
        else
        {
            LaunchBg?.ShowLoading(false);
            GameManager.instance.Window.ShowWindow(nameof(Page_Privacy), onClosed: () =>
            {
                LaunchBg?.ShowLoading(true);
                ChangeScene();
            });
        }
        UserDataManager.instance.OnLaunchGame();
        UserDataManager.instance.SetUserLoginDayData();
        RecordManager.instance.RecordLaunchGame(UserDataManager.instance.UserData.Record.FirstLaunchedGameTime, TimeManager.instance.NowTimestamp);
    }

    /// <summary>The current time of the server, in seconds since 1970.</summary>
    static long GetServerTimestamp() => ServerTimeManager.instance.CurrrentTimeStamp;

    /// <summary>Switches the named countdowns to network time as soon as it is available.</summary>
    static void SetServerTimestamp()
    {
        ServerTimeManager time = ServerTimeManager.instance;
        static void UseServerTime() => CustomTimer.instance.SetServerTimestamp(GetServerTimestamp);
        if (time.IsTimeAvailable) UseServerTime();
        else time.HandleOnServerRequestSuccess = UseServerTime;
    }

    /// <summary>Whether the player must update the game first. If so, shows a message to that effect and the start-up stops there.</summary>
    static bool DoForceUpdateCheck()
    {
        if (!GameManager.instance.IsEnableAssetBundleUpdate || !MemoryHelper.GetForceUpdate() || !Permanent_Tips.instance.Exists()) return false;
        AskForUpdate();
        return true;

        // Shown again after each click, because there is only the empty launch page behind it.
        static void AskForUpdate()
        {
            Permanent_Tips.instance.Show("update_title", "update_text", () =>
            {
                CommonHelper.JumpToApplicationStore();
                AskForUpdate();
            }, "update_button");
            Permanent_Tips.instance.ShowCloseBtn(false);
        }
    }

    void ChangeScene()
    {
        HttpWrapper.instance.SignIn();
        Permanent_GoldenFinger.instance?.Show();
        int level = UserDataManager.instance.UserData.MaxUnlockLevelId;
        void Uncover() => ShowLaunchBg(false);

        if (level >= FirstLevelWithHome)
        {
            // Otherwise the home page would be visible for a moment before its counters and buttons move in.
            ShowLaunchBg(true, (int)EWindowType.Popup);
            SceneLoader.instance.ChangeScene2City(onComplete: Uncover, loadingTime: FirstHomeTime);
            return;
        }
        SceneLoader.instance.ChangeScene2Battle([new EnterBattleData { LevelId = level }], Uncover, ELoadingType.Battle, FirstBattleTime, isPlaySound: true);
        // The overlay takes over from the launch page. Without an overlay, the launch page stays until the level is ready.
        if (PermanentWindows.Exists(window => window is ISceneLoading && window.IsShow())) Delay(SceneHandler.CoverTime, Uncover);
    }

    /// <summary>Uses the language that the player chose, else the system's language, else that of the system's country.</summary>
    static void ChooseLanguage()
    {
        if (!MemoryHelper.IsSetLanguageType())
        {
            (string language, string country) = (Device.Locale.Language, CountryCodeHandler.instance.GetCountryCode());
            if (!Languages.TryGetValue(language, out ELanguageType chosen)) chosen = Languages.GetValueOrDefault(country, ELanguageType.English);
            if (chosen == ELanguageType.Zh_cn && country is "TW" or "HK" or "MO") chosen = ELanguageType.Zh_tw;
            MemoryHelper.SetLanguageType(chosen);
        }
        GameManager.instance.LanguageType = MemoryHelper.GetLanguageType();
    }

    /// <summary>Clears the server's demand for an update if the game has been updated since.</summary>
    static void DoForceUpdateInfoClearCheck()
    {
        bool isForced = MemoryHelper.GetForceUpdate();
        string version = MemoryHelper.GetForceUpdateAppVersion();
        if (!isForced || version == GameConfig.Current.VersionName) return;
        MemoryHelper.SetForceUpdate(false);
        MemoryHelper.SetForceUpdateAppVersion("");
    }
}
