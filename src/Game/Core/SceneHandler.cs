using System.Collections;

namespace Hedgerow;

/// <summary>Changes from one scene to another, behind an overlay.</summary>
public class SceneHandler : Component
{
    public ESceneType CurrentSceneType { get; private set; } = ESceneType.Start;

    public ESceneLoadingState LoadingState { get; private set; }

    /// <summary>Whether a change is under way.</summary>
    public bool IsLoadingScene { get; private set; }

    /// <summary>How often the game has changed to each scene.</summary>
    public Dictionary<ESceneType, int> SceneTimes { get; } = [];

    /// <summary>What belongs to the current scene stands below this and goes with it.</summary>
    public Node? Root { get; private set; }

    public virtual void LogOut() { }

    /// <summary>Changes to a scene: loads it, then what it needs, then its page, and reports when the overlay is gone.</summary>
    /// <param name="resources">Loads what the scene needs.</param>
    /// <param name="window">Opens the scene's page.</param>
    /// <param name="loading">The overlay; without one the change waits out the loading time.</param>
    public IEnumerator LoadSceneAsync(ESceneType sceneType, Action? onComplete, IEnumerator? resources, IEnumerator? window, ISceneLoading? loading, float loadingTime, bool isDestroyAllWindow)
    {
        string name = GetSceneName(sceneType), timer = $"ChangeScene2{sceneType}";
        // Asked before anything is changed: a game that waits for a scene nobody knows would stay locked.
        if (name.Length == 0)
        {
            LogUtil.LogError($"{sceneType} is no scene that the game can change to");
            yield break;
        }
        StopwatchHelper.StartStopwatch(timer + "Total");
        LoadingState = ESceneLoadingState.None;
        IsLoadingScene = true;
        GameManager game = GameManager.instance;
        game.Audio.StopAllAudio();
        foreach (ISingletonWindow overlay in game.Initializer.PermanentWindows)
            if (overlay.IsCloseWhenChangeScene) overlay.Close();
        game.EnableHandleServerMsg(false);
        CurrentSceneType = sceneType;
        SceneTimes[sceneType] = SceneTimes.GetValueOrDefault(sceneType) + 1;

        // An overlay that is never shown would never report that its time is over.
        if (loadingTime <= 0) loading = null;
        else if (loading is not null) loading.Show(loadingTime);
        else yield return Wait.For(loadingTime);
        if (isDestroyAllWindow && game.Window.CurrentWindow is not null) game.Window.ReturnBack(int.MaxValue, allowNoWindow: true);

        LoadingState = ESceneLoadingState.LoadScene;
        yield return StopwatchHelper.Timed(timer + " LoadScene", LoadScene(name, sceneType));
        if (resources is not null)
        {
            LoadingState = ESceneLoadingState.LoadResources;
            yield return StopwatchHelper.Timed(timer + " LoadResources", resources);
        }
        if (window is not null)
        {
            LoadingState = ESceneLoadingState.LoadSceneWindow;
            yield return StopwatchHelper.Timed(timer + " LoadSceneWindow", window);
        }
        // All stands and an overlay may still hide it: the moment for what would stop a frame of play.
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        Warmup.Start(typeof(MatchThree.GameDirector).Assembly, typeof(GameManager).Assembly, typeof(World).Assembly);
        if (loading is null)
        {
            Complete();
            yield break;
        }
        StopwatchHelper.StartStopwatch(timer + " loading");
        LoadingState = ESceneLoadingState.HideLoading;
        if (loading.CheckIsLoadingComplete()) loading.Close(Complete);
        else loading.HandleLoadingComplete += () => loading.Close(Complete);

        void Complete()
        {
            StopwatchHelper.StopStopwatch(timer + " loading");
            StopwatchHelper.StopStopwatch(timer + "Total");
            IsLoadingScene = false;
            LoadingState = ESceneLoadingState.Complete;
            game.EnableHandleServerMsg(true);
            game.Audio.PlayCurrentSceneBgMusic();
            game.Window.OnSceneLoadComplete();
            onComplete?.Invoke();
            OnSceneLoadComplete(sceneType);
        }
    }

    /// <summary>The name of a scene; empty for those that nothing changes to.</summary>
    protected virtual string GetSceneName(ESceneType sceneType) => sceneType switch
    {
        ESceneType.LoginScene => "login",
        ESceneType.CityScene => "city",
        ESceneType.BattleScene => "battle",
        _ => "",
    };

    /// <summary>Puts into a new scene what it always has.</summary>
    protected virtual void OnSceneCreated(ESceneType sceneType, Node root) { }

    protected virtual void OnSceneLoadComplete(ESceneType sceneType) { }

    IEnumerator LoadScene(string name, ESceneType sceneType)
    {
        Root?.Destroy();
        // The old scene leaves the world at the end of this step.
        yield return null;
        Root = new Node(name);
        OnSceneCreated(sceneType, Root);
    }
}

/// <summary>The scenes of this game.</summary>
public sealed class MySceneHandler : SceneHandler
{
    protected override void OnSceneCreated(ESceneType sceneType, Node root)
    {
        if (sceneType == ESceneType.BattleScene) root.Add<TouchManager>();
    }

    protected override void OnSceneLoadComplete(ESceneType sceneType) => MessageDispatcher.SendMessage(DispatcherName.SCENE_LOAD_COMPLETE);
}
