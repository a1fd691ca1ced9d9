namespace Hedgerow;

/// <summary>What the start-up makes, in this order. Whoever writes a service or an overlay window adds its line here.</summary>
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

    /// <summary>Services that read resources as soon as they are made.</summary>
    public static readonly Entry[] AfterResourcesInit =
    [
        Of<SpriteLoader>(),
        Of<UIController>(),
        Of<UserDataManager>(),
        Of<SaveWatch>(),
        Of<TimedEvents>(),
        Of<DirtyWordsManager>(),
        Of<TeamManager>(),
    ];

    /// <summary>Overlay windows. Each has a template of its name; the first that is shown and wants it gets the back key.</summary>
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

    /// <summary>The same for builds of developers; others never make it.</summary>
    public static readonly Entry Workshop = Of<Permanent_GoldenFinger>();

    static Entry Of<T>() where T : Component, new() => new(typeof(T).Name, static node => node.Add<T>());

    /// <summary>A component by its name, and how it is put on a node.</summary>
    internal readonly record struct Entry(string Name, Func<Node, Component> AddTo);
}
