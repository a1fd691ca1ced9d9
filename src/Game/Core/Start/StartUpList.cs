namespace Hedgerow;

/// <summary>The services and overlay windows that the start-up creates, in this order. Add a line here for each new one.</summary>
static class StartUpList
{
    /// <summary>Services that need no resources.</summary>
    public static readonly Entry[] OnGameStart =
    [
        Of<SDKManager>(),
        Of<RecordManager>(),
        Of<LoginSDKManager>(),
        Of<AdsSDKManager>(),
        Of<TimeManager>(),
        Of<SceneLoader>(),
        Of<ResourceUpdateManager>(),
        Of<ResourceManager>(),
        Of<KeyEventManager>(),
        Of<NotificationManager>(),
        Of<PicDownLoadManager>(),
        Of<WebSocketWrapper>(),
        Of<HttpWrapper>(),
    ];

    /// <summary>Services that read resources on creation.</summary>
    public static readonly Entry[] AfterResourcesInit =
    [
        Of<SpriteLoader>(),
        Of<UIController>(),
        Of<UserDataManager>(),
        Of<SaveMonitor>(),
        Of<TimedEvents>(),
        Of<DirtyWordsManager>(),
        Of<TeamManager>(),
    ];

    /// <summary>Overlay windows. Each has a template with its name. The back key goes to the first one that is visible and handles it.</summary>
    public static readonly Entry[] Overlays =
    [
        Of<Permanent_AwardPreview>(),
        Of<Permanent_BattleLoading>(),
        Of<Permanent_CircleLoading>(),
        Of<Permanent_CustomGuide>(),
        Of<Permanent_FloatTips>(),
        Of<Permanent_Loading_Kite>(),
        Of<Permanent_Shade>(),
        Of<Permanent_SliderLoading>(),
        Of<Permanent_Tips>(),
        Of<Permanent_FloatAwards>(),
        Of<Permanent_Guide>(),
    ];

    /// <summary>The developers' overlay, only created in developer builds.</summary>
    public static readonly Entry DeveloperOverlay = Of<Permanent_GoldenFinger>();

    static Entry Of<T>() where T : Component, new() => new(typeof(T).Name, static node => node.Add<T>());

    /// <summary>A component's name and the function that adds it to a node.</summary>
    internal readonly record struct Entry(string Name, Func<Node, Component> AddTo);
}
