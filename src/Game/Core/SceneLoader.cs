/*
 * Turns a request for the city, battle or login scene into a routine on the game's scene handler.
 * The public methods pick sound, page, overlay and time and meet in Change, which starts
 * LoadSceneAsync. The refresh methods reuse them, but only from the scene that they rebuild. No
 * state is kept here, and GameManager.instance must exist before a call.
 */
using System.Collections;

namespace Hedgerow;

/// <summary>The ways from scene to scene, each with its sound, its overlay and its page.</summary>
public sealed class SceneLoader : SingletonBehaviour<SceneLoader>
{
    /// <summary>How long the launch page covers a home page that is made anew.</summary>
    const float RefreshTime = 2.2f;

    static SceneHandler Scene => GameManager.instance.Scene;

    static MyGameInitializer Initializer => (MyGameInitializer)GameManager.instance.Initializer;

    public void ChangeScene2City(object?[]? args = null, Action? onComplete = null, ELoadingType loadingType = ELoadingType.None, float loadingTime = 0, bool isPlaySound = false)
    {
        if (isPlaySound) PlaySound("sfx_level_loading_out");
        Change(ESceneType.CityScene, "Page_City", args, onComplete, loadingType, loadingTime);
    }

    /// <param name="args">The level to enter comes first.</param>
    public void ChangeScene2Battle(object?[] args, Action? onComplete = null, ELoadingType loadingType = ELoadingType.None, float loadingTime = 0, bool isPlaySound = false)
    {
        if (isPlaySound) PlaySound("sfx_level_loading_in");
        // args[0] is read before Change runs, so an empty array or a first element of another type
        // throws in the caller and no change starts.
        Change(ESceneType.BattleScene, "Page_Battle", args, onComplete, loadingType, loadingTime, LoadLevel((EnterBattleData)args[0]!));
    }

    public void ChangeScene2Luanch(object?[]? args = null, Action? onComplete = null, ELoadingType loadingType = ELoadingType.None, float loadingTime = 0)
    {
        // Checked first, or the launch page would be drawn over the open login page. onComplete
        // isn't called in this case.
        if (Scene.CurrentSceneType == ESceneType.LoginScene)
        {
            LogUtil.LogError("The login scene is open already");
            return;
        }
        Initializer.ShowLaunchBg(true, 0, isPlaySplash: true, ELaunchWindowType.Bg);
        Change(ESceneType.LoginScene, "Page_Login", args, onComplete, loadingType, loadingTime);
    }

    /// <summary>Makes the home page anew behind the launch page.</summary>
    public void RefreshCityScene(object?[]? args = null, Action? onComplete = null)
    {
        if (!IsIn(ESceneType.CityScene)) return;
        Initializer.ShowLaunchBg(true, (int)EWindowType.Top, isPlaySplash: true, ELaunchWindowType.Bg);
        // No loading type is passed, because the launch page does the covering. It is removed
        // before onComplete runs, so an exception there can't leave it on the screen.
        ChangeScene2City(args, () =>
        {
            Initializer.ShowLaunchBg(false);
            onComplete?.Invoke();
        }, loadingTime: RefreshTime);
    }

    /// <summary>Goes from one level straight into the next.</summary>
    public void RefreshBattleScene(object?[] args, Action? onComplete = null, float loadingTime = 0)
    {
        if (IsIn(ESceneType.BattleScene)) ChangeScene2Battle(args, onComplete, ELoadingType.Battle, loadingTime, isPlaySound: true);
    }

    static bool IsIn(ESceneType scene)
    {
        if (Scene.CurrentSceneType == scene) return true;
        LogUtil.LogError($"{scene} can't be made anew from {Scene.CurrentSceneType}: change to it");
        return false;
    }

    static IEnumerator LoadLevel(EnterBattleData level) => Loom.WaitFor(done => BattleManager.CreateInstance().InitData(level, done));

    static void PlaySound(string name) => GameManager.instance.Audio.PlayAudio(name);

    /// <summary>Opens the scene's page and waits for it, but not for one that can't open: nobody shall stay behind the overlay for ever.</summary>
    static IEnumerator OpenWindow(string name, object?[]? args)
    {
        WindowHandler window = GameManager.instance.Window;
        bool isOpen = false;
        // If the callback comes during this call, the loop below is skipped. Otherwise it ends
        // when the page opens or the window handler stops waiting for it.
        window.ShowWindow(name, args, () => isOpen = true);
        while (!isOpen && window.IsWaiting(name)) yield return null;
        if (!isOpen) LogUtil.LogError($"The scene goes on without its page: {name} can't be opened");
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
        // An overlay whose template was missing at the start was never added to this list, so the
        // result is null and the change gets no overlay.
        return (ISceneLoading?)Initializer.PermanentWindows.Find(window => ((Component)window).Node.Name == name);
    }

    /// <summary>
    /// OpenWindow is an iterator: creating it here opens nothing until the routine is stepped.
    /// resources stays null for the city and login scenes.
    /// </summary>
    void Change(ESceneType scene, string window, object?[]? args, Action? onComplete, ELoadingType loadingType, float loadingTime, IEnumerator? resources = null) =>
        Run(Scene.LoadSceneAsync(scene, onComplete, resources, OpenWindow(window, args), OverlayOf(loadingType), loadingTime, isDestroyAllWindow: true));
}
