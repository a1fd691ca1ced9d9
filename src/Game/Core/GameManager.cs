using System.Collections;

namespace Hedgerow;

/// <summary>Where assets come from.</summary>
public enum EResourceLoadType { Resources, AssetBundle, AssetDatabase }

public enum ELanguageType { None, Zh_cn, Zh_tw, English, Es, Ja, Fr, De, It, Ko, Pt, Ru }

/// <summary>The centre of the game: makes the handlers through which everything is reached,
/// and tells everybody about frames and about the player coming and going.</summary>
public sealed partial class GameManager : SingletonBehaviour<GameManager>
{
    const float PreferencesRate = 1;

    readonly List<INetworkRequestHandler> _requestHandlers = [];
    float sincePreferences;

    /// <summary>What all pages and overlays stand under.</summary>
    public RootCanvas? RootCanvas { get; set; }

    public EResourceLoadType ResourceLoadType { get; set; } = EResourceLoadType.AssetBundle;

    /// <summary>Whether the start-up asks for newer resources and obeys a demand to update the game.</summary>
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

    /// <summary>Whether the game has asked to end.</summary>
    public bool IsQuitting { get; private set; }

    public WindowHandler Window { get; private set; } = null!;
    public HttpClient Http { get; private set; } = null!;
    public AudioHandler Audio { get; private set; } = null!;
    public SceneHandler Scene { get; private set; } = null!;
    public LocalizeHandler Localize { get; private set; } = null!;
    public GameInitializer Initializer { get; private set; } = null!;

    /// <summary>How the screen and the design fit together now.</summary>
    public ScreenFit Fit => ScreenFit.Of(Node.World.Renderer.Viewport.Width, Node.World.Renderer.Viewport.Height);

    /// <summary>How much a background grows to fill a screen that is taller or wider than the design.</summary>
    public float GetBgScale() => Fit.Background;

    /// <summary>Pixels that a unit of the design takes.</summary>
    public float GetRootCanvasScale() => Fit.Canvas;

    public float GetRootCanvasScaler() => RootCanvas!.PixelsPerUnit;

    public float GetRootCanvasWidth() => RootCanvas!.Size.X;

    public float GetRootCanvasHeight() => RootCanvas!.Size.Y;

    /// <summary>Makes a network client known, so that its replies can be held back.</summary>
    public void AddRequestHandler(INetworkRequestHandler handler)
    {
        if (!_requestHandlers.Contains(handler)) _requestHandlers.Add(handler);
    }

    public void RemoveRequestHandler(INetworkRequestHandler handler) => _requestHandlers.Remove(handler);

    /// <summary>Lets server replies through or holds them back.</summary>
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
        // Whoever is ended while the window is put away has kept all.
        Node.World.Rests += Preferences.SaveSoon;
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
        if (RootCanvas is null) LogUtil.LogError("The game can't begin: its world needs a node 'RootCanvas' with a RootCanvas");
        return RootCanvas is not null;
    }
}
