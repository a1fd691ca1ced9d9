/*
 * Builds the main list of the developer panel and holds the actions behind it, which change the
 * player's data, the current level, the clock, the network and settings. Normal is created on
 * first read and then kept; a label's value is a function that is called again, not a stored text.
 * CloseAndRun serves actions whose effect is seen outside the panel, and RunAndRefreshHome builds
 * on it for changes that the home page must be rebuilt to show. Speed, music, log level and
 * recovery time are stored in MemoryHelper and also applied to the running game. Changing the
 * device or the garden ends in CommonHelper.DeleteUserData, which is told to quit.
 */
using MatchThree;

namespace Hedgerow;

/// <summary>The general entries of the panel.</summary>
public sealed partial class Permanent_GoldenFinger
{
    const float SlowestTime = 0.5f, FastestTime = 3;
    const int MinRecovery = 5;

    /// <summary>The input that restores the machine's own id.</summary>
    const string OwnDevice = "-1";

    /// <summary>
    /// Seconds counted from the press, not gaps between notices: the last one is due after 15 s,
    /// not after 43.
    /// </summary>
    static readonly int[] NoticeSeconds = [5, 10, 13, 15];

    /// <summary>
    /// Wraps the clock that Device holds when this object is created. Ahead begins at zero and
    /// grows by a day with each press of Btn_NextDay, whose label shows it in whole days.
    /// </summary>
    readonly OffsetClock clock = new(Device.Clock);

    /// <summary>
    /// Must be available when Normal is first read, because method groups in that list, such as
    /// User.SetAllLevelStarMax, are bound to the manager at that moment. The lambdas look it up
    /// each time they run.
    /// </summary>
    static UserDataManager User => UserDataManager.instance;

    /// <summary>The general entries, shown in two columns.</summary>
    internal DeveloperEntry[] Normal => field ??=
    [
        DeveloperEntry.Number("Ipt_MaxPassedLevel", "Levels passed",
            () => User.UserData.MaxPassLevelId, SetPassed),
        DeveloperEntry.Number("Ipt_GoldCount", "Coins", () => User.UserData.Gold,
            coins => User.ChangeGold(Math.Max(coins, 0) - User.UserData.Gold, ERecordSundryType.金手指, isBroadcastMessage: true)),
        new("Ipt_PropCount", "Item", SetItem, () => "Prop_5=3"),
        DeveloperEntry.Number("Ipt_ChangeEnergyRecoverCd", "Seconds per life", () => User.EnergyRecoverCd, SetRecovery),
        new("Btn_DecreaseEnergy", "Remove a life",
            _ => User.ChangeEnergy(-1, ERecordSundryType.金手指, isBroadcastMessage: true), () => $"{User.GetEnergyCount()}"),
        new("Btn_IncreaseEnergy", "Add a life", _ => AddLife(), () => $"{User.GetEnergyCount()}"),
        DeveloperEntry.Switch("Btn_InfiniteEnergy", "Unlimited lives, 30 s", User.IsDuringInfiniteEnergy, SetInfiniteEnergy),
        DeveloperEntry.Press("Btn_DeletePropGuide", "Restart guides", ForgetGuides),
        DeveloperEntry.Number("Ipt_OwnStarCount", "Star box", () => User.UserData.StarBox.OwnStar,
            stars => RunAndRefreshHome(() => User.SetOwnStarCount(Math.Max(stars, 0)))),
        DeveloperEntry.Switch("Btn_OpenMissionCompleteScoreState", "Score when goals are met",
            MemoryHelper.GetMissionCompleteScoreInfoState, SetScoreBox),

        DeveloperEntry.Press("Btn_GameOver_Success", "Win this level",
            () => EndLevel(new MsgGameOver(victory: true, getStar: 3, finalScore: 1_000_000, useStep: 0, notGetOneStarScore: 0))),
        DeveloperEntry.Press("Btn_GameOver_Failed", "Lose this level",
            () => EndLevel(new MsgGameOver(victory: false, getStar: 0, finalScore: 10, useStep: 0, notGetOneStarScore: 0))),
        DeveloperEntry.Switch("Btn_DontChangeLevel", "Wins don't count", MemoryHelper.GetDontChangeLevelState, MemoryHelper.SetDontChangeLevelState),
        DeveloperEntry.Switch("Btn_ResurgenceProp", "Continuing adds helpers", MemoryHelper.GetResurgencePropState, MemoryHelper.SetResurgencePropState),
        DeveloperEntry.Press("Btn_PassedLevelStarMax", "All stars", User.SetAllLevelStarMax),
        DeveloperEntry.Press("Btn_RandomPassedLevelStar", "Random stars", User.SetAllLevelStarRandom),

        new("Btn_NextDay", "Skip a day", _ => RunAndRefreshHome(() => clock.Ahead += TimeSpan.FromDays(1)), () => $"+{clock.Ahead.Days}"),
        new("Ipt_BattleBgm", "Music in levels", SetBattleMusic, MemoryHelper.GetBattleBgm),
        new("Ipt_TimeScale", "Speed", SetSpeed, () => $"{Node.World.TimeScale}"),
        DeveloperEntry.Switch("Btn_Offline", "Offline", () => Http.Transport is NoNetwork, SetOffline),
        DeveloperEntry.Switch("Btn_Ads", "Ads", MemoryHelper.GetAdsState, MemoryHelper.SetAdsState),
        DeveloperEntry.Press("Btn_PlayRewardAds", "Rewarded ad", () => CloseAndRun(() => AdsSDKManager.instance.PlayRewardAds(EAdsSundrys.激励广告))),
        DeveloperEntry.Press("Btn_PlayInterstitialAds", "Interstitial ad",
            () => CloseAndRun(() => AdsSDKManager.instance.PlayInterstitialAds(EAdsSundrys.激励广告))),
        DeveloperEntry.Switch("Btn_OpenSystemNotificationSettings", "Allow notifications",
            () => PermissionManager.IsNotificationEnabled, isOn => PermissionManager.IsNotificationEnabled = isOn),
        DeveloperEntry.Press("Btn_TestNotification", "Test notifications", SendNotices),
        DeveloperEntry.Press("Btn_LoadFaceBookFriends", "Request friends", () => SDKManager.instance.GetFriends(null, null)),
        DeveloperEntry.Press("Btn_ResetTeamRequestLife", "Reset life request", () => MemoryHelper.SetRequestLifeTime(0)),
        DeveloperEntry.Press("Btn_GoToApplicationStore", "Open store page", CommonHelper.JumpToApplicationStore),

        new("Ipt_LevelConfigUrl", "Level address", address => levelUrl = address, () => levelUrl),
        DeveloperEntry.Press("Btn_LoadRemoteLevelConfig", "Load that level", () => Run(LoadRemoteLevel(levelUrl))),
        new("Btn_RemoteConfigState", "Use it for all levels", _ => IsRemoteLevelConfigOpen = !IsRemoteLevelConfigOpen,
            () => fetched is null ? "none" : IsRemoteLevelConfigOpen ? "on" : "off"),
        new("Btn_DownloadBundles", "Download bundles",
            _ => CloseAndRun(() => ResourceUpdateManager.instance.Run(ResourceUpdateManager.instance.AnalyzeABUpdate())),
            () => ResourceUpdateManager.instance.DownloadResult),
        new("Btn_LogLevel", "Log", _ => SetNextLogLevel(), () => $"{LogUtil.LogLevel}"),
        DeveloperEntry.Switch("Btn_Machine", "Frames and memory", () => Tran_Machine.IsActive, isOn => Tran_Machine.IsActive = isOn),
        DeveloperEntry.Press("Btn_ChangePageBattleActiveState", "Hide level bars",
            () => CloseAndRun(static () => MessageDispatcher.SendMessage(DispatcherName.CHANGE_PAGE_BATTLE_ACTIVE_STATE))),
        DeveloperEntry.Press("Btn_DeviceInfo", "Log device info", DeviceInfo.ConsoleDeviceInfo),
        DeveloperEntry.Press("Btn_BezierSave", "Draw fish paths", () => CloseAndRun(() => Node.World.Assets.Create(nameof(BezierSave), Tran_Hide))),

        new("Ipt_ChangeTempDeviceId", "Device ID, quits", ChangeDevice, () => $"name, or {OwnDevice}"),
        DeveloperEntry.Press("Btn_DeleteArchive", "New garden, quits", () => StartOver(User.DeleteArchiveRetainUserId)),
        DeveloperEntry.Press("Btn_DeleteArchiveAndUseServerUserName", "New garden, server's ID",
            () => StartOver(User.DeleteArchiveAndUseServerUserId)),
        DeveloperEntry.Press("Btn_DeleteArchiveAndUserId", "Delete and sign in again",
            () => HttpWrapper.instance.Run(HttpWrapper.instance.DeleteArchiveAndRelogin())),
    ];

    /// <summary>
    /// The client whose Transport SetOffline swaps. Btn_Offline derives its state from the type of
    /// that transport, so there is no separate flag to keep in step.
    /// </summary>
    static HttpClient Http => GameManager.instance.Http;

    /// <summary>Closes the panel and makes a change, so that the effect is visible.</summary>
    static void CloseAndRun(Action change)
    {
        instance.Open(false);
        change();
    }

    /// <summary>Makes a change that the home page only reads when it is created. If the player is there, the page is rebuilt.</summary>
    static void RunAndRefreshHome(Action change)
    {
        // Runs before the scene is checked, so a rebuilt page reads the new values. In a level, or
        // while a scene is loading, nothing more happens and the panel stays open.
        change();
        if (GameManager.instance.Scene is { IsLoadingScene: false, CurrentSceneType: ESceneType.CityScene })
            CloseAndRun(() => SceneLoader.instance.RefreshCityScene());
    }

    /// <summary>Sets the number of passed levels. During a level, the next one starts at once, because the first levels have no way to the home page.</summary>
    static void SetPassed(int level)
    {
        // On the home page, this call also rebuilds the page, and the check below then returns. In
        // a level it only changes the number, and the restart follows further down.
        RunAndRefreshHome(() => User.SetMaxPassedLevelId(level));
        if (GameManager.instance.Scene is not { IsLoadingScene: false, CurrentSceneType: ESceneType.BattleScene }) return;
        // NextLevelId is read only after SetMaxPassedLevelId has run, so that it can reflect the
        // new number.
        var next = new EnterBattleData { LevelId = User.NextLevelId };
        CloseAndRun(() => SceneLoader.instance.RefreshBattleScene([next], loadingTime: Permanent_BattleLoading.ArrivalTime));
    }

    /// <summary>Sets how many of an item the player has, from a text like "Prop_5=3". For items with a time limit, the number is in hours.</summary>
    static void SetItem(string text)
    {
        // "Prop_5=3" gives two words. "Prop_5" gives one and "Prop_5=3=1" gives three; both end in
        // the first warning.
        string[] words = text.Split('=');
        // The number of words is tested first, so words[1] is only read if it exists. Nothing is
        // changed until the count and the item's name have both been accepted.
        if (words.Length != 2 || !Util.FloatTryParse(words[1], out float count)) LogUtil.LogWarning($"'{text}' is not an item and its count, like Prop_5=3");
        else if (!ConfigUtil.ConfigItemData.ContainsKey(words[0])) LogUtil.LogWarning($"There is no item '{words[0]}'");
        else
        {
            // Finds what the player has now, in the same unit as the typed number: coins, lives,
            // hours or pieces. The time left of a timed item is divided by 3600, so 5400 counts as
            // 1.5 hours.
            float now = words[0] == ItemId.Gold ? User.UserData.Gold : words[0] == ItemId.Lives ? User.GetEnergyCount()
                : words[0] == ItemId.UnlimitedLives || User.IsInfiniteProp(words[0])
                    ? EnergyDataManager.instance.GetInfiniteItemLeftTime(words[0]) / (float)TimeSpan.SecondsPerHour
                : User.GetItemCount(words[0]);
            // ChangePropCount takes a difference, not a total. With 5 pieces, "Prop_5=3" gives 3 -
            // 5 = -2. A negative total counts as 0, so "Prop_5=-4" gives -5 and takes all of them.
            float change = Math.Max(count, 0) - now;
            // The difference is a float, hence the comparison through a helper. If there is
            // nothing to change, no change is recorded, no window opens and the panel stays open.
            if (Util.CheckFloatEquals(change, 0)) return;
            User.ChangePropCount(words[0], change, ERecordSundryType.金手指, isBroadcastMessage: true);
            CloseAndRun(() => UIController.instance.ShowAwardWindow(new Award(words[0], change)));
        }
    }

    /// <summary>Ends the current level as the rules would, if they are waiting for a move.</summary>
    static void EndLevel(MsgGameOver result)
    {
        // IsInBattle comes first, so the director is only asked for during a level. If either test
        // fails, the press does nothing and the panel stays open.
        if (BattleHelper.IsInBattle && GameDirector.getInstance().isWaitingForSwap()) CloseAndRun(() => GameDirector.getInstance().endLevel(result));
    }

    /// <summary>Adds a life if there is room for it. Otherwise, it would go into the mailbox.</summary>
    static void AddLife()
    {
        if (!User.IsEnergyFull()) User.ChangeEnergy(1, ERecordSundryType.金手指, isBroadcastMessage: true);
    }

    /// <summary>
    /// Receives the wanted state: DeveloperEntry.Switch passes the opposite of what
    /// IsDuringInfiniteEnergy returns at the press.
    /// </summary>
    static void SetInfiniteEnergy(bool isOn)
    {
        if (isOn) User.StartInfiniteEnergy();
        else User.StopInfiniteEnergy();
    }

    static void SetRecovery(int seconds)
    {
        // The entry accepts any integer, so 2, 0 and -10 all become 5 here.
        seconds = Math.Max(seconds, MinRecovery);
        // MemoryHelper and User get the same limited number, so the stored value and the one in
        // use agree.
        MemoryHelper.SetEnergyCD(seconds);
        User.SetEnergyRecoverCd(seconds);
    }

    void SetScoreBox(bool isOn)
    {
        // The switch reads its state back from MemoryHelper, while the box on the screen has to be
        // shown or hidden separately. Both must change together.
        MemoryHelper.SetMissionCompleteScoreInfoState(isOn);
        Tran_MissionCompleteScore.IsActive = isOn;
    }

    void SetSpeed(string typed)
    {
        // Takes fractions, unlike the entries made with DeveloperEntry.Number. Text that does not
        // parse leaves the speed as it is.
        if (!Util.FloatTryParse(typed, out float speed)) return;
        // A typed 0.1 becomes 0.5 and a typed 10 becomes 3, so time can be slowed but not stopped
        // or reversed.
        speed = Math.Clamp(speed, SlowestTime, FastestTime);
        MemoryHelper.SetTimeScale(speed);
        Node.World.TimeScale = speed;
    }

    /// <summary>Replaces the music of all levels, and plays it at once in the current one.</summary>
    static void SetBattleMusic(string name)
    {
        List<string> music = ResourceManager.instance.GetAssetNameList(static name => name.StartsWith("bgm_", StringComparison.Ordinal));
        // An empty name skips this lookup and is stored. An unknown one only logs the names that
        // can be used, and the earlier choice stays.
        if (name.Length > 0 && !music.Contains(name))
        {
            LogUtil.LogWarning($"There is no music '{name}': use one of {string.Join(", ", music)}");
            return;
        }
        MemoryHelper.SetBattleBgm(name);
        // Outside a level the choice is just stored. In a level, the old track is stopped and the
        // scene's music started again, after the name was stored above.
        if (GameManager.instance.Scene.CurrentSceneType != ESceneType.BattleScene) return;
        GameManager.instance.Audio.StopAudio(EAudioType.Bg);
        GameManager.instance.Audio.PlayCurrentSceneBgMusic();
    }

    /// <summary>Simulates a missing network connection. When it is restored, the player signs in again.</summary>
    static void SetOffline(bool isOffline)
    {
        // The transport is swapped before anything else, so that RequestLogin already goes through
        // the web again, and whatever Logout may send meets the missing network.
        Http.Transport = isOffline ? new NoNetwork() : HttpTransport.Web;
        if (isOffline)
        {
            HttpWrapper.instance.Logout();
            WebSocketWrapper.instance.ClearAllWebSocketData();
        }
        else HttpWrapper.instance.RequestLogin();
    }

    static void SendNotices()
    {
        // Requests all notices at once. Each gets its own type, counted up from test1, so
        // ENotificationType needs a value from there on for every entry of NoticeSeconds.
        for (int i = 0; i < NoticeSeconds.Length; i++)
            NotificationManager.instance.Notification.SetNotification(ENotificationType.test1 + i,
                $"Notice {i + 1}", $"After {NoticeSeconds[i]} s", Device.UnixTime + NoticeSeconds[i]);
    }

    static void ForgetGuides()
    {
        GuideInfo guide = User.UserData.Guide;
        // Empties the lists in place, so the guide data keeps the same list objects.
        foreach (List<int> seen in (List<int>[])[guide.Guides, guide.RealTimeGuides, guide.NewbieGuides, guide.Sotries]) seen.Clear();
        // The lists were changed directly and not through a method of User, so the data has to be
        // marked as changed here.
        User.SetUserDataDirty();
    }

    static void SetNextLogLevel()
    {
        // Goes one level up with each press, and from Info back to None. This relies on the values
        // of E_LogLevel being consecutive, with Info as the highest one reached.
        E_LogLevel next = LogUtil.LogLevel == E_LogLevel.Info ? E_LogLevel.None : LogUtil.LogLevel + 1;
        // Stored by name, not by number; the next call applies the level to the running game.
        MemoryHelper.SetLogLevel(next.ToString());
        LogUtil.SetLogLevel(next);
    }

    /// <summary>Uses another device id, and with it another player, as if the game ran on another machine. The game must restart for that.</summary>
    static void ChangeDevice(string id)
    {
        // Comes before the id is written, so that the deletion cannot take the new id with it. It
        // has to return despite isQuit, or the id would not be stored.
        CommonHelper.DeleteUserData(isQuit: true);
        if (id == OwnDevice) MemoryHelper.DeleteTempDeviceId();
        else MemoryHelper.SetTempDeviceId(id);
    }

    /// <summary>Starts over. Uploads the new save data before quitting, because the server would restore the old data otherwise.</summary>
    static void StartOver(Action deleteArchive)
    {
        // Must run before the upload, so that the request carries the new garden and not the old
        // one.
        deleteArchive();
        // When signed in, the game quits from the callback, because the request finishes later
        // than this method. Without a login there is no upload to wait for.
        if (HttpWrapper.instance.IsLogin)
            HttpWrapper.instance.RequestUploadArchive(static _ => CommonHelper.DeleteUserData(isQuit: true), showLoading: true, alsoFailed: true);
        else CommonHelper.DeleteUserData(isQuit: true);
    }

    /// <summary>A transport without a network connection.</summary>
    sealed class NoNetwork : HttpTransport
    {
        public override bool HasNetwork(string url) => false;

        /// <summary>
        /// Drops the data and answers with the inherited Get, for which HasNetwork is false at
        /// every address.
        /// </summary>
        public override Task<HttpReply> Post(string url, byte[] data) => Get(url, default);
    }
}
