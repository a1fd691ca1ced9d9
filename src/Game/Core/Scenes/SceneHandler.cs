using System.Collections;

namespace Hedgerow;

/// <summary>Changes from one scene to another, behind an overlay. However a change ends, the player can go on.</summary>
public class SceneHandler : Component
{
    /// <summary>Seconds until an overlay hides what lies below it.</summary>
    public const float CoverTime = 0.17f;

    public ESceneType CurrentSceneType { get; private set; } = ESceneType.Start;

    public ESceneLoadingState LoadingState { get; private set; }

    /// <summary>Whether a change is under way.</summary>
    public bool IsLoadingScene { get; private set; }

    /// <summary>How often the game has changed to each scene.</summary>
    public Dictionary<ESceneType, int> SceneTimes { get; } = [];

    /// <summary>What belongs to the current scene stands below this and goes with it.</summary>
    public Node? Root { get; private set; }

    static GameManager Game => GameManager.instance;

    public virtual void LogOut() { }

    /// <summary>Whether the game can change to a scene now; if not, says why in the log.</summary>
    public bool CanChangeTo(ESceneType scene)
    {
        if (GetSceneName(scene).Length == 0) LogUtil.LogError($"{scene} is no scene that the game can change to");
        else if (IsLoadingScene) LogUtil.LogError($"The change to {scene} is refused: the one to {CurrentSceneType} is still under way");
        else return true;
        return false;
    }

    /// <summary>Changes to a scene, or to its refuge if that fails.</summary>
    public IEnumerator LoadSceneAsync(SceneChange change)
    {
        if (!CanChangeTo(change.Scene)) yield break;
        string timer = $"The change to {change.Scene}";
        StopwatchHelper.StartStopwatch(timer);
        Leave(change.Sound);
        SceneChange arrived = change;
        // Nobody presses anything on a page that is about to go.
        using (Game.Window.Block(this))
        {
            // Each way runs on its own, so that its failure ends there.
            for (SceneChange? way = change; way is not null;)
            {
                arrived = way;
                Routine loading = Run(Load(way));
                yield return loading;
                way = loading.HasFailed ? way.Refuge : null;
            }
        }
        if (change.Cover is { } cover) yield return Uncover(cover);
        StopwatchHelper.StopStopwatch(timer);
        Arrive();
        Tell(change.Done);
        if (arrived != change) Tell(arrived.Done);
        OnSceneLoadComplete(arrived.Scene);
    }

    /// <summary>The name of a scene; empty for those that nothing changes to.</summary>
    protected virtual string GetSceneName(ESceneType sceneType) => sceneType switch
    {
        ESceneType.LoginScene => "login",
        ESceneType.CityScene => "city",
        ESceneType.BattleScene => "battle",
        _ => "",
    };

    /// <summary>Ends what still goes on in the old scene.</summary>
    protected virtual void OnSceneLeft() { }

    /// <summary>Puts into a new scene what it always has.</summary>
    protected virtual void OnSceneCreated(ESceneType sceneType, Node root) { }

    protected virtual void OnSceneLoadComplete(ESceneType sceneType) { }

    static void Tell(Action? done)
    {
        if (done is not null) World.Guard(done, "What follows the change of scenes");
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

    IEnumerator Load(SceneChange way)
    {
        CurrentSceneType = way.Scene;
        SceneTimes[way.Scene] = SceneTimes.GetValueOrDefault(way.Scene) + 1;
        way.Cover?.Show(way.Seconds);
        yield return Wait.Real(way.Cover is null ? way.Seconds : CoverTime);

        LoadingState = ESceneLoadingState.LoadScene;
        OnSceneLeft();
        if (Game.Window.CurrentWindow is not null) Game.Window.ReturnBack(int.MaxValue, allowNoWindow: true);
        Root?.Destroy();
        // The old scene leaves the world at the end of this step.
        yield return null;
        Root = new Node(GetSceneName(way.Scene));
        OnSceneCreated(way.Scene, Root);

        LoadingState = ESceneLoadingState.LoadResources;
        if (way.Resources is not null) yield return StopwatchHelper.Timed($"Loading what {way.Scene} needs", way.Resources);
        LoadingState = ESceneLoadingState.LoadSceneWindow;
        if (way.Window is not null) yield return StopwatchHelper.Timed($"Opening the page of {way.Scene}", way.Window);
        // All stands and an overlay may still hide it: the moment for what would stop a frame of play.
        Node.World.Assets.FreeUnused();
        Warmup.Start(typeof(MatchThree.GameDirector).Assembly, typeof(GameManager).Assembly, typeof(World).Assembly);
    }

    IEnumerator Uncover(ISceneLoading cover)
    {
        LoadingState = ESceneLoadingState.HideLoading;
        while (!cover.CheckIsLoadingComplete()) yield return null;
        yield return Loom.WaitFor(cover.Close);
    }

    void Arrive()
    {
        IsLoadingScene = false;
        LoadingState = ESceneLoadingState.Complete;
        Game.EnableHandleServerMsg(true);
        Game.Audio.PlayCurrentSceneBgMusic();
        World.Guard(Game.Window.OnSceneLoadComplete, "The page's answer to its scene");
    }
}

/// <summary>The scenes of this game.</summary>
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
