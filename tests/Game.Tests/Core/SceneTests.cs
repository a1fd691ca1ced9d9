/*
 * Checks the order of events when the game changes scenes. The steps of a change, the overlay and
 * a listener for the final message all write to heard, so a test can compare the whole sequence at
 * once. Changes are routines on the scene handler and advance only while the game runs. The
 * constructor boots the game just far enough to turn off its own startup, which leaves the choice
 * of scenes to the tests.
 */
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
        // Otherwise, the startup sequence would change scenes itself.
        GameManager.instance.Initializer.IsEnabled = false;
        GameManager.instance.Audio.CanPlayBgAudio = false;
        // Sent after the Done callback of a change, so it is the last entry of each sequence.
        MessageDispatcher.AddListener(DispatcherName.SCENE_LOAD_COMPLETE, _ => heard.Add("message"));
    }

    static SceneHandler Scene => GameManager.instance.Scene;

    public void Dispose() => game.Dispose();

    [Fact]
    public void With_an_overlay_the_scene_is_created_at_once_and_shown_after_the_overlay()
    {
        var overlay = new Overlay(heard);
        Change(ESceneType.BattleScene, overlay, 1.5f);
        Assert.True(Scene.IsLoadingScene);
        // One of the 1.5 seconds has passed: the scene is complete behind the overlay and the
        // change waits for the overlay to finish.
        game.Run(1);
        Assert.Equal(["show 1.5", "resources", "window"], heard);
        Assert.Equal(ESceneLoadingState.HideLoading, Scene.LoadingState);
        Assert.NotNull(TouchManager.instance);

        // Now 2 seconds have passed in all, so the overlay has closed and only then have Done and
        // the message followed.
        game.Run(1);
        Assert.Equal(["show 1.5", "resources", "window", "close", "done", "message"], heard);
        Assert.Equal((false, ESceneLoadingState.Complete, 1), (Scene.IsLoadingScene, Scene.LoadingState, Scene.SceneTimes[ESceneType.BattleScene]));
    }

    [Fact]
    public void Without_an_overlay_the_change_waits_first_and_the_old_scene_disappears()
    {
        Change(ESceneType.BattleScene, null, 0);
        game.Run(0.2);
        Node battle = Scene.Root!;
        // Drops the entries of the first change, so that only those of the second are compared.
        heard.Clear();

        Change(ESceneType.CityScene, null, 1);
        // Without an overlay the second passes before any step begins: nothing at 0.9 seconds,
        // everything by 1.2.
        game.Run(0.9);
        Assert.Empty(heard);
        game.Run(0.3);
        Assert.Equal(["resources", "window", "done", "message"], heard);
        Assert.True(battle.IsGone);
        // The touch manager came with the battle scene and goes with it.
        Assert.Null(TouchManager.instance);
    }

    [Fact]
    public void An_overlay_without_a_duration_is_never_shown_and_causes_no_delay()
    {
        Change(ESceneType.CityScene, new Overlay(heard), 0);
        game.Run(0.2);
        // Neither "show" nor "close" is in the list, although an overlay was given.
        Assert.Equal(["resources", "window", "done", "message"], heard);
    }

    [Fact]
    public void An_unknown_scene_changes_nothing()
    {
        // This value is no scene of its own, so the change is refused before the state or the
        // current scene is touched.
        Change(ESceneType.All, null, 1);
        game.Run(0.2);
        Assert.Equal((false, ESceneType.Start), (Scene.IsLoadingScene, Scene.CurrentSceneType));
        Assert.Contains("All is not a scene that can be loaded", game.Errors);
        new Node("SceneLoader").Add<SceneLoader>().RefreshCityScene();
        Assert.Contains("CityScene can't be reloaded from Start: change to it instead", game.Errors);
    }

    [Fact]
    public void A_failing_scene_leads_to_its_fallback_and_does_not_block_input()
    {
        var overlay = new Overlay(heard);
        // With game time standing still, the change can finish only if its waits use real time.
        game.World.TimeScale = 0;
        Scene.Run(Scene.LoadSceneAsync(new SceneChange(ESceneType.BattleScene)
        {
            Cover = overlay,
            Seconds = 0.5f,
            Resources = Fail(),
            Window = Step("never"),
            Done = () => heard.Add("done"),
            Fallback = new SceneChange(ESceneType.CityScene) { Window = Step("home"), Done = () => heard.Add("sorry") },
        }));
        // Requested while the first change is still running: it is refused with an error and none
        // of its steps appear in heard.
        Change(ESceneType.BattleScene, null, 0);
        game.Run(1);
        // The failed step skips "never" and leads to the fallback under the same overlay, which is
        // shown and closed once. The callbacks of both changes run, the failed one first, but the
        // message is sent a single time.
        Assert.Equal(["show 0.5", "home", "close", "done", "sorry", "message"], heard);
        Assert.Equal((false, ESceneType.CityScene), (Scene.IsLoadingScene, Scene.CurrentSceneType));
        Assert.Contains("Can't change to BattleScene: the change to BattleScene is still in progress", game.Errors);

        static IEnumerator Fail()
        {
            // Fails one step later, so the error occurs in the middle of the change and not when
            // it begins.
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
        // The body of an iterator runs only when the routine is first advanced, so the name is
        // noted when the step really starts and not when the change is put together.
        heard.Add(name);
        yield return null;
    }

    /// <summary>A loading overlay that only waits for its time to pass.</summary>
    sealed class Overlay(List<string> heard) : ISceneLoading
    {
        bool isComplete;

        public event Action? HandleLoadingComplete;

        public bool CheckIsLoadingComplete() => isComplete;

        public void Show() => Show(0);

        public void Show(float loadingTime)
        {
            heard.Add($"show {loadingTime}");
            // The time passes in a routine of the scene handler, beside the change that waits for
            // it.
            Scene.Run(Complete(loadingTime));
        }

        public void Close() => Close(null);

        public void Close(Action? onComplete)
        {
            heard.Add("close");
            onComplete?.Invoke();
        }

        IEnumerator Complete(float seconds)
        {
            // Real time, so the overlay also finishes while the game is paused.
            yield return Wait.Real(seconds);
            // Set before the event, so that a listener that asks at once already gets true.
            isComplete = true;
            HandleLoadingComplete?.Invoke();
        }
    }
}
