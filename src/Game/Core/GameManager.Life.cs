namespace Hedgerow;

/// <summary>Frames, focus and the end of the game, told to everybody who asked.</summary>
public sealed partial class GameManager
{
    bool _isFocus, _isPause;

    /// <summary>Frames since the start.</summary>
    public int Frame { get; private set; }

    /// <summary>Each frame.</summary>
    public event Action? HandleUpdate;

    /// <summary>Each step of the steady clock, which here is each frame.</summary>
    public event Action? HandleFixedUpdate;

    /// <summary>Each frame, after all updates.</summary>
    public event Action? HandleLatedUpdate;

    /// <summary>The player is back.</summary>
    public event Action? HandleOnResume;

    public event Action? HandleOnPause;

    public event Action? HandleOnLoseFocus;

    /// <summary>The last chance to keep something.</summary>
    public event Action? HandleOnQuit;

    /// <summary>Lets everybody keep what they must. The program calls it when its window has closed.</summary>
    public void OnApplicationQuit()
    {
        LogUtil.Log("The game ends");
        MemoryHelper.SetFullScreen(Node.World.Backend.IsFullScreen);
        Raise(HandleOnQuit);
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
        Raise(HandleFixedUpdate);
        Raise(HandleUpdate);
        if ((sincePreferences += World.StepTime) < PreferencesRate) return;
        sincePreferences = 0;
        Preferences.SaveSoon();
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

    static void Raise(Action? listeners) => World.Tell(listeners, "A listener of the game's life");
}
