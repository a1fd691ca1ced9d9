namespace Hedgerow;

/// <summary>The services and overlay windows that the start-up creates. Mark a service with an <see cref="AutoCreateAttribute"/> to add it.</summary>
static class StartUpList
{
    public static readonly Entry[] OnGameStart = ServicesWith<AutoCreateOnGameStartAttribute>();
    public static readonly Entry[] AfterResourcesInit = ServicesWith<AutoCreateAfterResourcesInitAttribute>();
    public static readonly Entry[] AfterGameStart = ServicesWith<AutoCreateAfterGameStartAttribute>();

    /// <summary>Overlay windows. Add a line here for each new one. Each has a template with its name.
    /// The back key goes to the first one that is visible and handles it.</summary>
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

    /// <summary>All services with an attribute, by priority. Written without LINQ over structs, whose compilation would delay the start.</summary>
    static Entry[] ServicesWith<T>() where T : AutoCreateAttribute
    {
        List<Type> services = Util.GetAttributeList(typeof(T))!.FindAll(IsComponent);
        services.Sort(static (a, b) => Priority(a).CompareTo(Priority(b)));
        return services.ConvertAll(static type => new Entry(type.Name, node => node.Add((Component)Activator.CreateInstance(type)!))).ToArray();

        static int Priority(Type service) => ((T)Attribute.GetCustomAttribute(service, typeof(T))!).Priority;
    }

    static bool IsComponent(Type type)
    {
        if (type.IsSubclassOf(typeof(Component))) return true;
        LogUtil.LogError($"{type.Name} is not created at the start: it must derive from {nameof(Component)}");
        return false;
    }

    static Entry Of<T>() where T : Component, new() => new(typeof(T).Name, static node => node.Add<T>());

    /// <summary>A component's name and the function that adds it to a node.</summary>
    internal readonly record struct Entry(string Name, Func<Node, Component> AddTo);
}
