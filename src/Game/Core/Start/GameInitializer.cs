using System.Collections;
using System.Numerics;

namespace Hedgerow;

/// <summary>Brings the game up in a fixed order, a few things a frame, and answers the back key.</summary>
public class GameInitializer : Component
{
    const int MostPerFrame = 5;

    int madeThisFrame;
    Routine? start;

    /// <summary>Whether something that the game can't be without was missing or damaged.</summary>
    public bool HasFailed => start is { HasFailed: true };

    /// <summary>The overlay windows, in the order in which they were made.</summary>
    public List<ISingletonWindow> PermanentWindows { get; } = [];

    public virtual void LogOut() { }

    /// <summary>Leads back: from the first overlay that wants it, else from the current page unless an overlay forbids it.</summary>
    public void HandleSystemBack()
    {
        if (PermanentWindows.Find(window => window.IsCallSystemBack && window.IsShow()) is { } overlay)
        {
            overlay.CallSystemBack();
            return;
        }
        if (PermanentWindows.Exists(window => window.IsBlockSystemBack && window.IsShow())) return;
        // Between two scenes no page is open, and there is nowhere to go back to.
        GameManager.instance.Window.CurrentWindow?.TargetUIBase?.HandleSystemBack();
    }

    protected override void Started() => start = Run(DoStart());

    /// <summary>What must happen before resources are ready.</summary>
    protected virtual IEnumerator BeforeInitResource()
    {
        yield break;
    }

    /// <summary>Everything is there: the game begins.</summary>
    protected virtual void OnStartGame() { }

    IEnumerator DoStart()
    {
        StopwatchHelper.StartStopwatch("GameInitializer--DoStart");
        yield return Create("CreateComponentOnGameStart", StartUpList.OnGameStart, CreateService);
        yield return BeforeInitResource();
        yield return StopwatchHelper.Timed("GameInitializer--InitResource", ResourceManager.instance.Init());
        yield return Create("CreateComponentAfterResourceInit", StartUpList.AfterResourcesInit, CreateService);
        Dictionary<string, object?> overlays = [];
        StartUpList.Entry[] wanted = GameConfig.Current.EnableGoldenFinger ? [.. StartUpList.Overlays, StartUpList.Workshop] : StartUpList.Overlays;
        yield return ResourceManager.instance.ILoadAssetListAsync([.. wanted.Select(entry => entry.Name)],
            loaded => overlays = loaded ?? overlays, "SingletonWindow", isPermanent: true);
        yield return Create("CreateSingletonWindow", wanted, entry => CreateOverlay(entry, overlays[entry.Name] as Template));
        StartGame();
        StopwatchHelper.StopStopwatch("GameInitializer--DoStart");
        yield return StopwatchHelper.Timed("GameInitializer--InitTable", Loom.WaitFor(ConfigUtil.Init));
        ResourceManager.instance.LoadPrefabPool();
    }

    void StartGame()
    {
        KeyEventManager.instance.HandleSystemBack += HandleSystemBack;
        OnStartGame();
    }

    /// <summary>Makes what a list names, at most five a frame.</summary>
    IEnumerator Create(string step, StartUpList.Entry[] entries, Func<StartUpList.Entry, Component?> create)
    {
        StopwatchHelper.StartStopwatch($"GameInitializer--{step}");
        madeThisFrame = 0;
        foreach (StartUpList.Entry entry in entries)
        {
            Component? made = create(entry);
            if (made is IAsyncInitHandler slow)
            {
                yield return slow.AsyncInit();
                madeThisFrame = 0;
            }
            else if (made is ISyncInitHandler quick) quick.SyncInit();
            if (made is ISingletonWindow) made.Node.IsActive = false;
            if (made is null || ++madeThisFrame < MostPerFrame) continue;
            yield return null;
            madeThisFrame = 0;
        }
        StopwatchHelper.StopStopwatch($"GameInitializer--{step}");
    }

    static Component CreateService(StartUpList.Entry entry) => entry.AddTo(new Node(entry.Name));

    /// <summary>Makes an overlay from its template. Without one the game goes on without it.</summary>
    Component? CreateOverlay(StartUpList.Entry entry, Template? template)
    {
        Node? node = template?.Create(GameManager.instance.RootCanvas!.Node);
        if (node is null)
        {
            LogUtil.LogWarning($"The game goes on without {entry.Name}: it has no template");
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
