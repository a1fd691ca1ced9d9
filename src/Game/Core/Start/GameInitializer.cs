using System.Collections;
using System.Numerics;

namespace Hedgerow;

/// <summary>Starts the game's services and overlays in a fixed order, a few per frame, and handles the back key.</summary>
public class GameInitializer : Component
{
    const int MaxPerFrame = 5;

    int createdThisFrame;
    Routine? start;

    /// <summary>Whether the start failed because a required file was missing or damaged.</summary>
    public bool HasFailed => start is { HasFailed: true };

    /// <summary>The overlay windows, in order of creation.</summary>
    public List<ISingletonWindow> PermanentWindows { get; } = [];

    public virtual void LogOut() { }

    /// <summary>Handles the back key: the first visible overlay that handles it gets it, else the current page, unless a visible overlay blocks it.</summary>
    public void HandleSystemBack()
    {
        if (PermanentWindows.Find(window => window.IsCallSystemBack && window.IsShow()) is { } overlay)
        {
            overlay.CallSystemBack();
            return;
        }
        if (PermanentWindows.Exists(window => window.IsBlockSystemBack && window.IsShow())) return;
        // During a scene change no page is open, so there is nothing to go back to.
        GameManager.instance.Window.CurrentWindow?.TargetUIBase?.HandleSystemBack();
    }

    protected override void Started() => start = Run(DoStart());

    /// <summary>Steps to run before resources are available.</summary>
    protected virtual IEnumerator BeforeInitResource()
    {
        yield break;
    }

    protected virtual IEnumerator InitResource() => StopwatchHelper.Timed("GameInitializer--InitResource", ResourceManager.instance.Init());

    /// <summary>Reads the configuration tables.</summary>
    protected virtual IEnumerator InitTable() => StopwatchHelper.Timed("GameInitializer--InitTable", Loom.WaitFor(ConfigUtil.Init));

    /// <summary>Called when all services and overlays exist and the game can begin.</summary>
    protected virtual void OnStartGame() { }

    /// <summary>Called after each step of the start-up, with the share that is done.</summary>
    protected virtual void OnProgress(float share) { }

    IEnumerator DoStart()
    {
        StopwatchHelper.StartStopwatch("GameInitializer--DoStart");
        Func<IEnumerator>[] steps =
        [
            () => Create("CreateComponentOnGameStart", StartUpList.OnGameStart, CreateService),
            BeforeInitResource,
            InitResource,
            () => Create("CreateComponentAfterResourceInit", StartUpList.AfterResourcesInit, CreateService),
            CreateOverlays,
            StartGame,
            InitTable,
            FillPools,
        ];
        for (int i = 0; i < steps.Length; i++)
        {
            yield return steps[i]();
            OnProgress((i + 1f) / steps.Length);
        }
    }

    IEnumerator CreateOverlays()
    {
        Dictionary<string, object?> overlays = [];
        StartUpList.Entry[] wanted = GameConfig.Current.EnableGoldenFinger ? [.. StartUpList.Overlays, StartUpList.DeveloperOverlay] : StartUpList.Overlays;
        yield return ResourceManager.instance.ILoadAssetListAsync([.. wanted.Select(entry => entry.Name)],
            loaded => overlays = loaded ?? overlays, "SingletonWindow", isPermanent: true);
        yield return Create("CreateSingletonWindow", wanted, entry => CreateOverlay(entry, overlays[entry.Name] as Template));
    }

    IEnumerator StartGame()
    {
        GameManager.instance.Localize.InitCustomTimerLocalization();
        KeyEventManager.instance.HandleSystemBack += HandleSystemBack;
        OnStartGame();
        StopwatchHelper.StopStopwatch("GameInitializer--DoStart");
        yield return Create("CreateComponentAfterGameStart", StartUpList.AfterGameStart, CreateService);
    }

    static IEnumerator FillPools()
    {
        ResourceManager.instance.LoadPrefabPool();
        yield break;
    }

    /// <summary>Creates all entries of a list, at most five per frame.</summary>
    IEnumerator Create(string step, StartUpList.Entry[] entries, Func<StartUpList.Entry, Component?> create)
    {
        StopwatchHelper.StartStopwatch($"GameInitializer--{step}");
        createdThisFrame = 0;
        foreach (StartUpList.Entry entry in entries)
        {
            Component? made = create(entry);
            if (made is IAsyncInitHandler slow)
            {
                yield return slow.AsyncInit();
                createdThisFrame = 0;
            }
            else if (made is ISyncInitHandler quick) quick.SyncInit();
            if (made is ISingletonWindow) made.Node.IsActive = false;
            if (made is null || ++createdThisFrame < MaxPerFrame) continue;
            yield return null;
            createdThisFrame = 0;
        }
        StopwatchHelper.StopStopwatch($"GameInitializer--{step}");
    }

    static Component CreateService(StartUpList.Entry entry) => entry.AddTo(new Node(entry.Name));

    /// <summary>Creates an overlay from its template. If the template is missing, the game runs without the overlay.</summary>
    Component? CreateOverlay(StartUpList.Entry entry, Template? template)
    {
        Node? node = template?.Create(GameManager.instance.RootCanvas!.Node);
        if (node is null)
        {
            LogUtil.LogWarning($"The game continues without {entry.Name}: its template is missing");
            return null;
        }
        if (!node.IsActiveInTree)
        {
            LogUtil.LogError($"{entry.Name} must be active in its template");
            node.IsActive = true;
        }
        node.Name = entry.Name;
        node.Scale = Vector2.One;
        node.AddBox().Stretch();
        Component overlay = entry.AddTo(node);
        PermanentWindows.Add((ISingletonWindow)overlay);
        return overlay;
    }
}
