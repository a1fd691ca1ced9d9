using System.Collections;

namespace Hedgerow.Tests;

public sealed class SceneTests : IDisposable
{
    readonly TestGame game = new();
    readonly List<string> heard = [];

    public SceneTests()
    {
        GameManager.Boot(game.World);
        game.RunUntil(() => GameManager.instance.Initializer is not null);
        // The start-up would change scenes itself.
        GameManager.instance.Initializer.IsEnabled = false;
        GameManager.instance.Audio.CanPlayBgAudio = false;
        MessageDispatcher.AddListener(DispatcherName.SCENE_LOAD_COMPLETE, _ => heard.Add("message"));
    }

    static SceneHandler Scene => GameManager.instance.Scene;

    public void Dispose() => game.Dispose();

    [Fact]
    public void Behind_an_overlay_the_scene_is_made_at_once_and_shown_when_the_overlay_is_gone()
    {
        var overlay = new Overlay(game.World, heard);
        Change(ESceneType.BattleScene, overlay, 1.5f);
        Assert.True(Scene.IsLoadingScene);
        game.Run(1);
        Assert.Equal(["show 1.5", "resources", "window"], heard);
        Assert.Equal(ESceneLoadingState.HideLoading, Scene.LoadingState);
        Assert.NotNull(TouchManager.instance);

        game.Run(1);
        Assert.Equal(["show 1.5", "resources", "window", "close", "done", "message"], heard);
        Assert.Equal((false, ESceneLoadingState.Complete, 1), (Scene.IsLoadingScene, Scene.LoadingState, Scene.SceneTimes[ESceneType.BattleScene]));
    }

    [Fact]
    public void Without_an_overlay_the_change_waits_first_and_the_old_scene_goes()
    {
        Change(ESceneType.BattleScene, null, 0);
        game.Run(0.2);
        Node battle = Scene.Root!;
        heard.Clear();

        Change(ESceneType.CityScene, null, 1);
        game.Run(0.9);
        Assert.Empty(heard);
        game.Run(0.3);
        Assert.Equal(["resources", "window", "done", "message"], heard);
        Assert.True(battle.IsGone);
        Assert.Null(TouchManager.instance);
    }

    [Fact]
    public void An_overlay_without_a_time_is_never_shown_and_holds_nothing_up()
    {
        Change(ESceneType.CityScene, new Overlay(game.World, heard), 0);
        game.Run(0.2);
        Assert.Equal(["resources", "window", "done", "message"], heard);
    }

    [Fact]
    public void A_scene_that_nobody_knows_changes_nothing()
    {
        Change(ESceneType.All, null, 1);
        game.Run(0.2);
        Assert.Equal((false, ESceneType.Start), (Scene.IsLoadingScene, Scene.CurrentSceneType));
        Assert.Contains("All is no scene that the game can change to", game.Errors);
        new Node("SceneLoader").Add<SceneLoader>().RefreshCityScene();
        Assert.Contains("CityScene can't be made anew from Start: change to it", game.Errors);
    }

    [Fact]
    public void A_scene_that_fails_leads_to_its_refuge_and_locks_nothing()
    {
        var overlay = new Overlay(game.World, heard);
        game.World.TimeScale = 0;
        Scene.Run(Scene.LoadSceneAsync(new SceneChange(ESceneType.BattleScene)
        {
            Cover = overlay,
            Seconds = 0.5f,
            Resources = Fail(),
            Window = Step("never"),
            Done = () => heard.Add("done"),
            Refuge = new SceneChange(ESceneType.CityScene) { Window = Step("home"), Done = () => heard.Add("sorry") },
        }));
        Change(ESceneType.BattleScene, null, 0);
        game.Run(1);
        Assert.Equal(["show 0.5", "home", "close", "done", "sorry", "message"], heard);
        Assert.Equal((false, ESceneType.CityScene), (Scene.IsLoadingScene, Scene.CurrentSceneType));
        Assert.Contains("The change to BattleScene is refused: the one to BattleScene is still under way", game.Errors);

        static IEnumerator Fail()
        {
            yield return null;
            throw new InvalidDataException("The level is damaged");
        }
    }

    void Change(ESceneType scene, ISceneLoading? overlay, float seconds) => Scene.Run(Scene.LoadSceneAsync(new SceneChange(scene)
    {
        Cover = overlay,
        Seconds = seconds,
        Resources = Step("resources"),
        Window = Step("window"),
        Done = () => heard.Add("done"),
    }));

    IEnumerator Step(string name)
    {
        heard.Add(name);
        yield return null;
    }

    /// <summary>An overlay that only keeps time.</summary>
    sealed class Overlay(World world, List<string> heard) : ISceneLoading
    {
        double end;

        public bool CheckIsLoadingComplete() => world.RealTime >= end;

        public void Show(float loadingTime)
        {
            heard.Add($"show {loadingTime}");
            end = world.RealTime + loadingTime;
        }

        public void Close(Action? onComplete)
        {
            heard.Add("close");
            onComplete?.Invoke();
        }
    }
}
