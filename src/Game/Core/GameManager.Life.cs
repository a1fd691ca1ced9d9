namespace Hedgerow;

/// <summary>Frames, focus and the end of the game, told to everybody who asked.</summary>
public sealed partial class GameManager
{
    public delegate void LifeCircleCallback();

    bool _isFocus, _isPause;

    /// <summary>Frames since the start.</summary>
    public int Frame { get; private set; }

    /// <summary>Each frame.</summary>
    public event LifeCircleCallback? HandleUpdate;

    /// <summary>Each step of the steady clock, which here is each frame.</summary>
    public event LifeCircleCallback? HandleFixedUpdate;

    /// <summary>Each frame, after all updates.</summary>
    public event LifeCircleCallback? HandleLatedUpdate;

    /// <summary>The player is back.</summary>
    public event LifeCircleCallback? HandleOnResume;

    public event LifeCircleCallback? HandleOnPause;

    public event LifeCircleCallback? HandleOnLoseFocus;

    /// <summary>The last chance to keep something.</summary>
    public event LifeCircleCallback? HandleOnQuit;

    /// <summary>Lets everybody keep what they must. The program calls it when its window has closed.</summary>
    public void OnApplicationQuit()
    {
        LogUtil.Log("The game ends");
        HandleOnQuit?.Invoke();
        FileHelper.FinishWriting();
        Preferences.Save();
    }

    protected override void Update()
    {
        Frame++;
        InputFrame input = Node.World.Input.Now;
        // Away: focus first, then pause; back: the other way round, so that the player is welcomed once.
        if (_isFocus && !input.HasFocus) OnApplicationFocus(false);
        if (_isPause != input.IsMinimized) OnApplicationPause(input.IsMinimized);
        if (!_isFocus && input.HasFocus) OnApplicationFocus(true);
        HandleFixedUpdate?.Invoke();
        HandleUpdate?.Invoke();
        if ((sincePreferences += World.StepTime) < PreferencesRate) return;
        sincePreferences = 0;
        Preferences.SaveSoon();
    }

    protected override void LateUpdate() => HandleLatedUpdate?.Invoke();

    internal void OnApplicationFocus(bool focus)
    {
        _isFocus = focus;
        if (!focus) HandleOnLoseFocus?.Invoke();
        else if (!_isPause) HandleOnResume?.Invoke();
    }

    internal void OnApplicationPause(bool pause)
    {
        _isPause = pause;
        if (pause) HandleOnPause?.Invoke();
        else if (_isFocus) HandleOnResume?.Invoke();
    }
}
