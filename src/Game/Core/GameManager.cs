using System.Collections;

namespace Hedgerow;

/// <summary>The source of assets.</summary>
public enum EResourceLoadType { Resources, AssetBundle, AssetDatabase }

public enum ELanguageType { None, Zh_cn, Zh_tw, English, Es, Ja, Fr, De, It, Ko, Pt, Ru }

/// <summary>The central object of the game. Creates the handlers for windows, network, audio, scenes and texts,
/// and raises the lifecycle events.</summary>
public sealed partial class GameManager : SingletonBehaviour<GameManager>
{
    const float PreferencesRate = 1;

    readonly List<INetworkRequestHandler> _requestHandlers = [];
    float sincePreferences;

    /// <summary>The parent of all pages and overlays.</summary>
    public RootCanvas? RootCanvas { get; set; }

    public EResourceLoadType ResourceLoadType { get; set; } = EResourceLoadType.AssetBundle;

    /// <summary>Whether the start-up asks the server for a required update.</summary>
    public bool IsEnableAssetBundleUpdate { get; set; } = GameConfig.Current.EnableUpdateCheck;

    public ELanguageType LanguageType
    {
        get;
        set
        {
            field = value;
            Typeface.Language = value switch
            {
                ELanguageType.Zh_cn => "zh-Hans",
                ELanguageType.Zh_tw => "zh-Hant",
                ELanguageType.Ja => "ja",
                ELanguageType.Ko => "ko",
                _ => "en",
            };
        }
    } = ELanguageType.Zh_cn;

    /// <summary>Whether the game has been asked to quit.</summary>
    public bool IsQuitting { get; private set; }

    public WindowHandler Window { get; private set; } = null!;
    public HttpClient Http { get; private set; } = null!;
    public AudioHandler Audio { get; private set; } = null!;
    public SceneHandler Scene { get; private set; } = null!;
    public LocalizeHandler Localize { get; private set; } = null!;
    public GameInitializer Initializer { get; private set; } = null!;

    /// <summary>How the design fits the current screen size.</summary>
    public ScreenFit Fit => ScreenFit.Of(Node.World.Renderer.Viewport.Width, Node.World.Renderer.Viewport.Height);

    /// <summary>The scale at which a background fills a screen that is taller or wider than the design.</summary>
    public float GetBgScale() => Fit.Background;

    /// <summary>Pixels per unit of the design.</summary>
    public float GetRootCanvasScale() => Fit.Canvas;

    public float GetRootCanvasScaler() => RootCanvas!.PixelsPerUnit;

    public float GetRootCanvasWidth() => RootCanvas!.Size.X;

    public float GetRootCanvasHeight() => RootCanvas!.Size.Y;

    /// <summary>Registers a network client, so that its replies can be held back.</summary>
    public void AddRequestHandler(INetworkRequestHandler handler)
    {
        if (!_requestHandlers.Contains(handler)) _requestHandlers.Add(handler);
    }

    public void RemoveRequestHandler(INetworkRequestHandler handler) => _requestHandlers.Remove(handler);

    /// <summary>Delivers server replies, or holds them back.</summary>
    public void EnableHandleServerMsg(bool isTrue)
    {
        foreach (INetworkRequestHandler handler in _requestHandlers) handler.EnableHandleMsg = isTrue;
    }

    public void Logout()
    {
        Http.Logout();
        Window.Logout();
        Initializer.LogOut();
        Audio.LogOut();
        Scene.LogOut();
        Localize.LogOut();
    }

    public void QuitGame() => IsQuitting = true;

    public void PauseGame() => Node.World.TimeScale = 0;

    public void ResumeGame() => Node.World.TimeScale = 1;

    protected override void Started()
    {
        // Save while the window is minimised too, because the system may then end the game without notice.
        Node.World.Rests += Preferences.SaveInBackground;
        Run(Begin());
    }

    IEnumerator Begin()
    {
        yield return null;
        if (!InitRootCanvas()) yield break;
        if (MemoryHelper.IsFullScreen()) Node.World.Backend.IsFullScreen = true;
        StopwatchHelper.StartStopwatch("InitHandlers");
        Window = Node.Add(new MyWindowHandler());
        Http = Node.Add(new MyHttpClient());
        Audio = Node.Add(new MyAudioHandler());
        Scene = Node.Add(new MySceneHandler());
        Localize = Node.Add(new MyLocalizeHandler());
        Initializer = Node.Add(new MyGameInitializer());
        StopwatchHelper.StopStopwatch("InitHandlers");
    }

    bool InitRootCanvas()
    {
        if (!RootCanvas.Exists()) RootCanvas = Node.World.Root.FindBelow("RootCanvas")?.Get<RootCanvas>();
        if (RootCanvas is null) LogUtil.LogError("The game can't start: its world needs a node 'RootCanvas' with a RootCanvas");
        return RootCanvas is not null;
    }
}
