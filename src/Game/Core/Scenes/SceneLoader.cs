/*
 * Describes each move between scenes as a SceneChange and hands it to the scene handler. Change
 * runs it as a routine, so the public methods return before the scene has changed. City changes
 * build on ChangeToHome, which a battle also uses as its fallback. The iterators in a SceneChange
 * can run only once, so each request builds a new one.
 */
using System.Collections;

namespace Hedgerow;

/// <summary>Starts the changes between scenes, each with its sound, overlay and page.</summary>
[AutoCreateOnGameStart(Priority = 60)]
public sealed class SceneLoader : SingletonBehaviour<SceneLoader>
{
    /// <summary>How many seconds the launch page covers the home page while it is rebuilt.</summary>
    const float RefreshTime = 2.2f;

    static SceneHandler Scene => GameManager.instance.Scene;

    static MyGameInitializer Initializer => (MyGameInitializer)GameManager.instance.Initializer;

    public void ChangeScene2City(object?[]? args = null, Action? onComplete = null,
        ELoadingType loadingType = ELoadingType.None, float loadingTime = 0, bool isPlaySound = false) =>
        Change(ChangeToHome(args) with
        {
            Sound = isPlaySound ? "sfx_level_loading_out" : "",
            Cover = OverlayOf(loadingType),
            Seconds = loadingTime,
            Done = onComplete,
        });

    /// <param name="args">The arguments of the battle page. The first is the <see cref="EnterBattleData"/> of the level.</param>
    public void ChangeScene2Battle(object?[] args, Action? onComplete = null,
        ELoadingType loadingType = ELoadingType.None, float loadingTime = 0, bool isPlaySound = false)
    {
        // If the level or its page fails, the home page is loaded, and if that fails too, the bare
        // city scene with its retry message. onComplete still runs, before the callback of the
        // scene reached. The fallback has no overlay of its own: the battle's stays until the
        // handler is done.
        Change(new SceneChange(ESceneType.BattleScene)
        {
            Sound = isPlaySound ? "sfx_level_loading_in" : "",
            Cover = OverlayOf(loadingType),
            Seconds = loadingTime,
            Resources = LoadLevel((EnterBattleData)args[0]!),
            Window = OpenWindow(nameof(Page_Battle), args),
            Done = onComplete,
            Fallback = ChangeToHome(null) with { Done = static () => Permanent_Tips.instance.Show("scene_failed") },
        });
    }

    public void ChangeScene2Luanch(object?[]? args = null, Action? onComplete = null, ELoadingType loadingType = ELoadingType.None, float loadingTime = 0)
    {
        if (Scene.CurrentSceneType == ESceneType.LoginScene)
        {
            LogUtil.LogError("The login scene is already open");
            return;
        }
        // The handler would refuse anyway, but only after the launch page had gone up.
        if (!Scene.CanChangeTo(ESceneType.LoginScene)) return;
        Initializer.ShowLaunchBg(true, 0, isPlaySplash: true, ELaunchWindowType.Bg);
        Change(new SceneChange(ESceneType.LoginScene)
        {
            Cover = OverlayOf(loadingType), Seconds = loadingTime, Window = OpenWindow(nameof(Page_Login), args), Done = onComplete,
        });
    }

    /// <summary>Rebuilds the home page behind the launch page.</summary>
    public void RefreshCityScene(object?[]? args = null, Action? onComplete = null)
    {
        // Both checks come before the launch page is shown: a refused change never runs the
        // callback below, and the page would stay up.
        if (!IsIn(ESceneType.CityScene) || !Scene.CanChangeTo(ESceneType.CityScene)) return;
        Initializer.ShowLaunchBg(true, (int)EWindowType.Top, isPlaySplash: true, ELaunchWindowType.Bg);
        Initializer.LaunchBg?.Arrive();
        // The bar fills in 2.2 seconds, the time the handler waits before it leaves the old scene,
        // as this change has no overlay.
        Initializer.LaunchBg?.ShowProgress(1, RefreshTime);
        ChangeScene2City(args, () =>
        {
            // Runs even if only the fallback could be loaded, so the launch page is removed in
            // either case.
            Initializer.ShowLaunchBg(false);
            onComplete?.Invoke();
        }, loadingTime: RefreshTime);
    }

    /// <summary>Goes straight from one level to the next.</summary>
    public void RefreshBattleScene(object?[] args, Action? onComplete = null, float loadingTime = 0)
    {
        // With the default loadingTime of 0, SceneChange gives no overlay even though Battle is
        // asked for.
        if (IsIn(ESceneType.BattleScene)) ChangeScene2Battle(args, onComplete, ELoadingType.Battle, loadingTime, isPlaySound: true);
    }

    static bool IsIn(ESceneType scene)
    {
        if (Scene.CurrentSceneType == scene) return true;
        LogUtil.LogError($"{scene} can't be reloaded from {Scene.CurrentSceneType}: change to it instead");
        return false;
    }

    /// <summary>Opens the scene's page, which never has to wait.</summary>
    static IEnumerator OpenWindow(string name, object?[]? args)
    {
        GameManager.instance.Window.ShowWindow(name, args);
        // The exception ends this attempt and makes the handler try the change's Fallback. The
        // login scene has none and goes on without its page.
        if (!GameManager.instance.Window.ExistWindow(name)) throw new InvalidOperationException($"{name} can't be opened");
        yield break;
    }

    /// <summary>
    /// An iterator, so CreateInstance waits until the handler loads resources. By then OnSceneLeft
    /// has quit the previous battle.
    /// </summary>
    static IEnumerator LoadLevel(EnterBattleData level)
    {
        yield return BattleManager.CreateInstance().InitData(level);
    }

    static ISceneLoading? OverlayOf(ELoadingType type)
    {
        string name = type switch
        {
            ELoadingType.Slider => "Permanent_SliderLoading",
            ELoadingType.Battle => "Permanent_BattleLoading",
            ELoadingType.Kite => "Permanent_Loading_Kite",
            _ => "",
        };
        // Null if no overlay has that node name, for example because its template was missing at
        // the start.
        return (ISceneLoading?)Initializer.PermanentWindows.Find(window => ((Component)window).Node.Name == name);
    }

    /// <summary>The change to the home page. It has no other fallback: if it fails, a message lets the player retry.</summary>
    SceneChange ChangeToHome(object?[]? args) => new(ESceneType.CityScene)
    {
        Window = OpenWindow(nameof(Page_City), args),
        Fallback = new SceneChange(ESceneType.CityScene)
        {
            Done = () => Permanent_Tips.instance.Show("common_notice", "scene_failed", () => ChangeScene2City(), "level_fail02", isRequired: true),
        },
    };

    void Change(SceneChange change) => Run(Scene.LoadSceneAsync(change));
}
