using System.Collections;

namespace Hedgerow;

/// <summary>Changes from one scene to another behind an overlay. Whether or not a change succeeds, the player can continue.</summary>
public class SceneHandler : Component
{
    /// <summary>Seconds until an overlay has fully covered the scene below it.</summary>
    public const float CoverTime = 0.17f;

    /// <summary>The number of components that keep the new scene covered.</summary>
    int covering;

    public ESceneType CurrentSceneType { get; private set; } = ESceneType.Start;

    public ESceneLoadingState LoadingState { get; private set; }

    /// <summary>Whether a scene change is in progress.</summary>
    public bool IsLoadingScene { get; private set; }

    /// <summary>How many times the game has changed to each scene.</summary>
    public Dictionary<ESceneType, int> SceneTimes { get; } = [];

    /// <summary>The root node of the current scene, destroyed with it.</summary>
    public Node? Root { get; private set; }

    static GameManager Game => GameManager.instance;

    /// <summary>Called when the handler is created.</summary>
    public virtual void Init() { }

    public virtual void LogOut() { }

    /// <summary>Whether the game can change to a scene now. If not, logs the reason.</summary>
    public bool CanChangeTo(ESceneType scene)
    {
        if (GetSceneName(scene).Length == 0) LogUtil.LogError($"{scene} is not a scene that can be loaded");
        else if (IsLoadingScene) LogUtil.LogError($"Can't change to {scene}: the change to {CurrentSceneType} is still in progress");
        else return true;
        return false;
    }

    /// <summary>Keeps a new scene behind its loading screen until a component is destroyed, because the component covers the screen.</summary>
    public void KeepCovered(Component owner)
    {
        covering++;
        owner.OnDestroyed(() => covering--);
    }

    /// <summary>Changes to a scene, or to its fallback if that fails.</summary>
    public IEnumerator LoadSceneAsync(SceneChange change)
    {
        if (!CanChangeTo(change.Scene)) yield break;
        string timer = $"The change to {change.Scene}";
        StopwatchHelper.StartStopwatch(timer);
        Leave(change.Sound);
        SceneChange arrived = change;
        // Block input on the page that is about to close.
        using (Game.Window.Block(this))
        {
            // Each attempt runs as a routine of its own, so that its failure doesn't end this one.
            for (SceneChange? attempt = change; attempt is not null;)
            {
                arrived = attempt;
                Routine loading = Run(Load(attempt));
                yield return loading;
                if (!loading.HasFailed) break;
                LoadingState = ESceneLoadingState.None;
                attempt = attempt.Fallback;
            }
        }
        if (change.Cover is { } cover) yield return Uncover(cover);
        StopwatchHelper.StopStopwatch(timer);
        Arrive();
        Call(change.Done);
        if (arrived != change) Call(arrived.Done);
        OnSceneLoadComplete(arrived.Scene);
    }

    protected override void Created() => Init();

    /// <summary>The node name of a scene; empty for scenes that the game can't change to.</summary>
    protected virtual string GetSceneName(ESceneType sceneType) => sceneType switch
    {
        ESceneType.LoginScene => "login",
        ESceneType.CityScene => "city",
        ESceneType.BattleScene => "battle",
        _ => "",
    };

    /// <summary>Stops everything that is still running in the old scene.</summary>
    protected virtual void OnSceneLeft() { }

    /// <summary>Adds the components that every scene of a type needs.</summary>
    protected virtual void OnSceneCreated(ESceneType sceneType, Node root) { }

    protected virtual void OnSceneLoadComplete(ESceneType sceneType) { }

    static void Call(Action? done)
    {
        if (done is not null) World.Guard(done, "The callback of a change of scenes");
    }

    void Leave(string sound)
    {
        IsLoadingScene = true;
        LoadingState = ESceneLoadingState.None;
        Game.EnableHandleServerMsg(false);
        Game.Audio.StopAllAudio();
        if (sound.Length > 0) Game.Audio.PlayAudio(sound);
        foreach (ISingletonWindow overlay in Game.Initializer.PermanentWindows)
            if (overlay.IsCloseWhenChangeScene) World.Guard(overlay.Close, overlay.GetType().Name);
    }

    IEnumerator Load(SceneChange change)
    {
        CurrentSceneType = change.Scene;
        SceneTimes[change.Scene] = SceneTimes.GetValueOrDefault(change.Scene) + 1;
        change.Cover?.Show(change.Seconds);
        yield return Wait.Real(change.Cover is null ? change.Seconds : CoverTime);

        LoadingState = ESceneLoadingState.LoadScene;
        OnSceneLeft();
        if (Game.Window.CurrentWindow is not null) Game.Window.ReturnBack(int.MaxValue, allowNoWindow: true);
        Root?.Destroy();
        // Destroyed nodes are removed at the end of this step.
        yield return null;
        Root = new Node(GetSceneName(change.Scene));
        OnSceneCreated(change.Scene, Root);

        LoadingState = ESceneLoadingState.LoadResources;
        if (change.Resources is not null) yield return StopwatchHelper.Timed($"Loading assets for {change.Scene}", change.Resources);
        LoadingState = ESceneLoadingState.LoadSceneWindow;
        if (change.Window is not null) yield return StopwatchHelper.Timed($"Opening the page of {change.Scene}", change.Window);
        // The pages of the old scene are destroyed one step after they have closed. Until then, their memory can't be freed.
        yield return null;
        // The scene is loaded and may still be hidden by an overlay: do the work now that would cause a stutter during play.
        Node.World.FreeUnused();
        Warmup.Start(typeof(MatchThree.GameDirector).Assembly, typeof(GameManager).Assembly, typeof(World).Assembly);
    }

    IEnumerator Uncover(ISceneLoading cover)
    {
        LoadingState = ESceneLoadingState.HideLoading;
        if (!cover.CheckIsLoadingComplete()) yield return Loom.WaitFor(complete => cover.HandleLoadingComplete += complete);
        while (covering > 0) yield return null;
        yield return Loom.WaitFor(cover.Close);
    }

    void Arrive()
    {
        IsLoadingScene = false;
        LoadingState = ESceneLoadingState.Complete;
        Game.EnableHandleServerMsg(true);
        Game.Audio.PlayCurrentSceneBgMusic();
        World.Guard(Game.Window.OnSceneLoadComplete, "Notifying the page of the loaded scene");
    }
}

/// <summary>The scene changes of this game.</summary>
public sealed class MySceneHandler : SceneHandler
{
    protected override void OnSceneLeft()
    {
        BattleManager.instance?.QuitGame();
        Permanent_Shade.instance?.ForceClose();
    }

    protected override void OnSceneCreated(ESceneType sceneType, Node root)
    {
        if (sceneType == ESceneType.BattleScene) root.Add<TouchManager>();
    }

    protected override void OnSceneLoadComplete(ESceneType sceneType) => MessageDispatcher.SendMessage(DispatcherName.SCENE_LOAD_COMPLETE);
}
