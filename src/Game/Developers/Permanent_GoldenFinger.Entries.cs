using MatchThree;

namespace Hedgerow;

/// <summary>What the panel does, a row each.</summary>
public sealed partial class Permanent_GoldenFinger
{
    const float SlowestTime = 0.5f, FastestTime = 3;
    const int ShortestRecovery = 5;

    /// <summary>What brings back the machine's own id.</summary>
    const string OwnDevice = "-1";

    static readonly int[] NoticeSeconds = [5, 10, 13, 15];

    readonly LaterClock clock = new(Device.Clock);

    static UserDataManager User => UserDataManager.instance;

    /// <summary>Two stand side by side.</summary>
    internal DeveloperEntry[] Normal => field ??=
    [
        DeveloperEntry.Number("Ipt_MaxPassedLevel", "Levels passed",
            () => User.UserData.MaxPassLevelId, SetPassed),
        DeveloperEntry.Number("Ipt_GoldCount", "Coins", () => User.UserData.Gold,
            coins => User.ChangeGold(Math.Max(coins, 0) - User.UserData.Gold, ERecordSundryType.金手指, isBroadcastMessage: true)),
        new("Ipt_PropCount", "Item", SetItem, () => "Prop_5=3"),
        DeveloperEntry.Number("Ipt_ChangeEnergyRecoverCd", "Seconds for a life", () => User.EnergyRecoverCd, SetRecovery),
        new("Btn_DecreaseEnergy", "One life less",
            _ => User.ChangeEnergy(-1, ERecordSundryType.金手指, isBroadcastMessage: true), () => $"{User.GetEnergyCount()}"),
        new("Btn_IncreaseEnergy", "One life more",
            _ => User.ChangeEnergy(1, ERecordSundryType.金手指, isBroadcastMessage: true), () => $"{User.GetEnergyCount()}"),
        DeveloperEntry.Switch("Btn_InfiniteEnergy", "Unlimited lives, 30 s", User.IsDuringInfiniteEnergy, SetInfiniteEnergy),
        DeveloperEntry.Press("Btn_DeletePropGuide", "Guides begin anew", ForgetGuides),

        DeveloperEntry.Press("Btn_GameOver_Success", "Win this level",
            () => EndLevel(new MsgGameOver(victory: true, getStar: 3, finalScore: 1_000_000, useStep: 0, notGetOneStarScore: 0))),
        DeveloperEntry.Press("Btn_GameOver_Failed", "Lose this level",
            () => EndLevel(new MsgGameOver(victory: false, getStar: 0, finalScore: 10, useStep: 0, notGetOneStarScore: 0))),
        DeveloperEntry.Switch("Btn_DontChangeLevel", "Wins don't count", MemoryHelper.GetDontChangeLevelState, MemoryHelper.SetDontChangeLevelState),
        DeveloperEntry.Switch("Btn_ResurgenceProp", "Going on brings helpers", MemoryHelper.GetResurgencePropState, MemoryHelper.SetResurgencePropState),
        DeveloperEntry.Press("Btn_PassedLevelStarMax", "All stars", User.SetAllLevelStarMax),
        DeveloperEntry.Press("Btn_RandomPassedLevelStar", "Stars at random", User.SetAllLevelStarRandom),

        new("Btn_NextDay", "A day later", _ => AtHome(() => clock.Ahead += TimeSpan.FromDays(1)), () => $"+{clock.Ahead.Days}"),
        new("Ipt_TimeScale", "Speed", SetSpeed, () => $"{Node.World.TimeScale}"),
        DeveloperEntry.Switch("Btn_Offline", "Offline", () => Http.Transport is NoNetwork, SetOffline),
        DeveloperEntry.Switch("Btn_Ads", "Films", MemoryHelper.GetAdsState, MemoryHelper.SetAdsState),
        DeveloperEntry.Press("Btn_PlayRewardAds", "Film for a gift", () => InSight(() => AdsSDKManager.instance.PlayRewardAds(EAdsSundrys.激励广告))),
        DeveloperEntry.Press("Btn_PlayInterstitialAds", "Film in between", () => InSight(() => AdsSDKManager.instance.PlayInterstitialAds(EAdsSundrys.激励广告))),
        DeveloperEntry.Switch("Btn_OpenSystemNotificationSettings", "Notices allowed",
            () => PermissionManager.IsNotificationEnabled, isOn => PermissionManager.IsNotificationEnabled = isOn),
        DeveloperEntry.Press("Btn_TestNotification", "Four notices", SendNotices),
        DeveloperEntry.Press("Btn_ResetTeamRequestLife", "Ask the team again", () => MemoryHelper.SetRequestLifeTime(0)),
        DeveloperEntry.Press("Btn_GoToApplicationStore", "Page in the store", CommonHelper.JumpToApplicationStore),

        new("Ipt_LevelConfigUrl", "Level from", address => levelUrl = address, () => levelUrl),
        DeveloperEntry.Press("Btn_LoadRemoteLevelConfig", "Fetch that level", () => Run(LoadRemoteLevel(levelUrl))),
        new("Btn_RemoteConfigState", "Play it everywhere", _ => IsRemoteLevelConfigOpen = !IsRemoteLevelConfigOpen,
            () => fetched is null ? "none" : IsRemoteLevelConfigOpen ? "on" : "off"),
        new("Btn_LogLevel", "Log", _ => SetNextLogLevel(), () => $"{LogUtil.LogLevel}"),
        DeveloperEntry.Switch("Btn_Machine", "Frames and memory", () => Tran_Machine.IsActive, isOn => Tran_Machine.IsActive = isOn),
        DeveloperEntry.Press("Btn_DeviceInfo", "Machine into the log", DeviceInfo.ConsoleDeviceInfo),

        new("Ipt_ChangeTempDeviceId", "Machine, quits", ChangeDevice, () => $"name, or {OwnDevice}"),
        DeveloperEntry.Press("Btn_DeleteArchive", "New garden, quits", BeginAnew),
        DeveloperEntry.Press("Btn_DeleteArchiveAndUserId", "Forget and sign in again",
            () => HttpWrapper.instance.Run(HttpWrapper.instance.DeleteArchiveAndRelogin())),
    ];

    static HttpClient Http => GameManager.instance.Http;

    /// <summary>Does what can be seen at once: the panel makes room for it.</summary>
    static void InSight(Action change)
    {
        instance.Open(false);
        change();
    }

    /// <summary>Changes something that the home page looks at when it is made. It is made anew then, if the player is there.</summary>
    static void AtHome(Action change)
    {
        change();
        if (GameManager.instance.Scene.CurrentSceneType == ESceneType.CityScene) InSight(() => SceneLoader.instance.RefreshCityScene());
    }

    /// <summary>The next level is there at once. From a level it begins right away: the first ones have no way home.</summary>
    static void SetPassed(int level)
    {
        AtHome(() => User.SetMaxPassedLevelId(level));
        if (GameManager.instance.Scene is not { IsLoadingScene: false, CurrentSceneType: ESceneType.BattleScene }) return;
        var next = new EnterBattleData { LevelId = User.NextLevelId };
        InSight(() => SceneLoader.instance.RefreshBattleScene([next], loadingTime: Permanent_BattleLoading.ArrivalTime));
    }

    /// <summary>Gives the player as many of an item as an award's text says. For one that lasts for a time these are hours.</summary>
    static void SetItem(string text)
    {
        string[] words = text.Split('=');
        if (words.Length != 2 || !Util.FloatTryParse(words[1], out float count)) LogUtil.LogWarning($"'{text}' says no item and its count, like Prop_5=3");
        else if (!ConfigUtil.ConfigItemData.ContainsKey(words[0])) LogUtil.LogWarning($"There is no item '{words[0]}'");
        else
        {
            float now = words[0] == ItemId.Gold ? User.UserData.Gold : words[0] == ItemId.Lives ? User.GetEnergyCount()
                : words[0] == ItemId.UnlimitedLives || User.IsInfiniteProp(words[0])
                    ? EnergyDataManager.instance.GetInfiniteItemLeftTime(words[0]) / (float)TimeSpan.SecondsPerHour
                : User.GetItemCount(words[0]);
            float change = Math.Max(count, 0) - now;
            if (Util.CheckFloatEquals(change, 0)) return;
            User.ChangePropCount(words[0], change, ERecordSundryType.金手指, isBroadcastMessage: true);
            InSight(() => UIController.instance.ShowAwardWindow(new Award(words[0], change)));
        }
    }

    /// <summary>Ends the level in play as the rules would, when they wait for a move.</summary>
    static void EndLevel(MsgGameOver result)
    {
        if (BattleHelper.IsInBattle && GameDirector.getInstance().isWaitingForSwap()) InSight(() => GameDirector.getInstance().endLevel(result));
    }

    static void SetInfiniteEnergy(bool isOn)
    {
        if (isOn) User.StartInfiniteEnergy();
        else User.StopInfiniteEnergy();
    }

    static void SetRecovery(int seconds)
    {
        seconds = Math.Max(seconds, ShortestRecovery);
        MemoryHelper.SetEnergyCD(seconds);
        User.SetEnergyRecoverCd(seconds);
    }

    void SetSpeed(string typed)
    {
        if (!Util.FloatTryParse(typed, out float speed)) return;
        speed = Math.Clamp(speed, SlowestTime, FastestTime);
        MemoryHelper.SetTimeScale(speed);
        Node.World.TimeScale = speed;
    }

    /// <summary>Without a network the game is as it is without a server. Back in it, the player signs in again.</summary>
    static void SetOffline(bool isOffline)
    {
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
        for (int i = 0; i < NoticeSeconds.Length; i++)
            NotificationManager.instance.SetNotification(ENotificationType.test1 + i,
                $"Notice {i + 1} after {NoticeSeconds[i]} s", TimeSpan.FromSeconds(NoticeSeconds[i]));
    }

    static void ForgetGuides()
    {
        GuideInfo guide = User.UserData.Guide;
        foreach (List<int> seen in (List<int>[])[guide.Guides, guide.RealTimeGuides, guide.NewbieGuides, guide.Sotries]) seen.Clear();
        User.SetUserDataDirty();
    }

    static void SetNextLogLevel()
    {
        E_LogLevel next = LogUtil.LogLevel == E_LogLevel.Info ? E_LogLevel.None : LogUtil.LogLevel + 1;
        MemoryHelper.SetLogLevel(next.ToString());
        LogUtil.SetLogLevel(next);
    }

    /// <summary>Lets the game be played as on another machine, by a player of its own. It has to start again for that.</summary>
    static void ChangeDevice(string id)
    {
        CommonHelper.DeleteUserData(isQuit: true);
        if (id == OwnDevice) MemoryHelper.DeleteTempDeviceId();
        else MemoryHelper.SetTempDeviceId(id);
    }

    /// <summary>The server must have the new garden first: it would give the old one back.</summary>
    static void BeginAnew()
    {
        User.DeleteArchiveRetainUserId();
        if (HttpWrapper.instance.IsLogin)
            HttpWrapper.instance.RequestUploadArchive(static _ => CommonHelper.DeleteUserData(isQuit: true), showLoading: true, alsoFailed: true);
        else CommonHelper.DeleteUserData(isQuit: true);
    }

    /// <summary>A machine that reaches nobody.</summary>
    sealed class NoNetwork : HttpTransport
    {
        public override bool HasNetwork(string url) => false;

        public override Task<HttpReply> Post(string url, byte[] data) => Get(url);
    }
}
