namespace Hedgerow;

/// <summary>Lifecycle events: frames, focus, pause and the end of the game.</summary>
public sealed partial class GameManager
{
    bool _isFocus, _isPause;

    /// <summary>The number of frames since the start.</summary>
    public int Frame { get; private set; }

    /// <summary>Raised in each frame.</summary>
    public event Action? HandleUpdate;

    /// <summary>Raised in each fixed step, which here is each frame.</summary>
    public event Action? HandleFixedUpdate;

    /// <summary>Raised in each frame, after all updates.</summary>
    public event Action? HandleLatedUpdate;

    /// <summary>Raised when the player returns to the game.</summary>
    public event Action? HandleOnResume;

    public event Action? HandleOnPause;

    public event Action? HandleOnLoseFocus;

    /// <summary>Raised before the game ends: the last chance to save something.</summary>
    public event Action? HandleOnQuit;

    /// <summary>Lets all listeners save their data. The program calls it after the window has closed.</summary>
    public void OnApplicationQuit()
    {
        LogUtil.Log("The game is closing");
        MemoryHelper.SetFullScreen(Node.World.Backend.IsFullScreen);
        Raise(HandleOnQuit);
        FileHelper.FlushWrites();
        Preferences.Save();
    }

    protected override void Update()
    {
        Frame++;
        InputFrame input = Node.World.Input.Now;
        // Focus is lost before the pause and regained after it, so that HandleOnResume is raised only once.
        if (_isFocus && !input.HasFocus) OnApplicationFocus(false);
        if (_isPause != input.IsMinimized) OnApplicationPause(input.IsMinimized);
        if (!_isFocus && input.HasFocus) OnApplicationFocus(true);
        Raise(HandleFixedUpdate);
        Raise(HandleUpdate);
        if ((sincePreferences += World.StepTime) < PreferencesRate) return;
        sincePreferences = 0;
        Preferences.SaveInBackground();
    }

    protected override void LateUpdate() => Raise(HandleLatedUpdate);

    internal void OnApplicationFocus(bool focus)
    {
        _isFocus = focus;
        if (!focus) Raise(HandleOnLoseFocus);
        else if (!_isPause) Raise(HandleOnResume);
    }

    internal void OnApplicationPause(bool pause)
    {
        _isPause = pause;
        if (pause) Raise(HandleOnPause);
        else if (_isFocus) Raise(HandleOnResume);
    }

    static void Raise(Action? listeners) => World.Notify(listeners, "A subscriber of a GameManager event");
}
