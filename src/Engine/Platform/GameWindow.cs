using System.Numerics;
using System.Runtime.InteropServices;
using System.Text.RegularExpressions;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>A real window with mouse, keyboard and sound.</summary>
public sealed unsafe partial class GameWindow : IBackend
{
    /// <summary>The default height, and its limit as a fraction of a smaller screen, which leaves space for the title bar and the taskbar.</summary>
    const float FullHeight = 960, MaxScreenShare = 0.9f;
    const float Shape = 9f / 16;

    /// <summary>The maximum number of characters per line in a message box.</summary>
    const int MaxLineLength = 70;

    static readonly (string Name, string Value)[] Habits =
    [
        // The click that activates the window also counts in the game.
        ("SDL_MOUSE_FOCUS_CLICKTHROUGH", "1"),
        // With XInput2, which reports touches as well as presses, the X server sends very short taps twice.
        ("SDL_VIDEO_X11_XINPUT2", "0"),
        // An idle game must not keep the screen on, or turn off the visual effects of the desktop.
        ("SDL_VIDEO_ALLOW_SCREENSAVER", "1"), ("SDL_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR", "0"),
        // Without this, Windows doesn't let a window come to the front.
        ("SDL_FORCE_RAISEWINDOW", "1"),
        ("SDL_NO_SIGNAL_HANDLERS", "1"),
    ];

    readonly SDL_Window* window;
    SDL_Cursor* hand;
    readonly SDL_GLContextState* graphics;
    readonly GraphicsCard card;
    readonly AudioOutput? audioOutput;

    /// <summary>Opens a window in the middle of the screen, with the given size in pixels or one that suits the screen.
    /// Ends the program with an error message if that fails.</summary>
    /// <param name="last">The size that the player gave the window before, if any. It is reduced if the screen is smaller now.</param>
    public GameWindow(string title, (int Width, int Height)? size = null, bool withSound = true, (int Width, int Height) last = default)
    {
        HeapTrimming.Enable();
        // Load the list of fonts while the window opens.
        Task.Run(Typeface.Prepare);
        SDL_SetAppMetadata(title, null, title);
        foreach ((string name, string value) in Habits) SDL_SetHint(name, value);
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO)) Refuse("The game needs a screen (on Linux, set by DISPLAY)");
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 0);
        (int width, int height) = size ?? Fitting(SDL_GetPrimaryDisplay(), last);
        window = SDL_CreateWindow(title, width, height,
            SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY);
        graphics = window is null ? null : SDL_GL_CreateContext(window);
        if (graphics is null) Refuse("The game needs a graphics driver with OpenGL 3.3");
        SDL_SetWindowMinimumSize(window, 270, 480);
        SDL_GL_SetSwapInterval(1);
        card = new GraphicsCard(NativeLibrary.GetExport(NativeLibrary.Load("SDL3", typeof(SDL3).Assembly, null), nameof(SDL_GL_GetProcAddress)));
        audioOutput = withSound ? new AudioOutput() : null;
        Audio = audioOutput is null ? new HeadlessBackend() : audioOutput;
        Measure();
    }

    public string GraphicsInfo
    {
        get
        {
            const uint vendor = 0x1F00, renderer = 0x1F01, version = 0x1F02, maxDrawBuffers = 0x8824;
            var getString = (delegate* unmanaged<uint, nint>)SDL_GL_GetProcAddress("glGetString");
            var getInteger = (delegate* unmanaged<uint, int*, void>)SDL_GL_GetProcAddress("glGetIntegerv");
            int targets = 0;
            getInteger(maxDrawBuffers, &targets);
            return $"{Text(renderer)} by {Text(vendor)}, OpenGL {Text(version)}, {targets} render targets";

            string? Text(uint name) => Marshal.PtrToStringUTF8(getString(name));
        }
    }

    public Vector2 WindowSize { get; private set; } = Vector2.One;
    public IAudio Audio { get; }
    public bool ShowsPixels => true;

    /// <summary>Whether the player has asked to close the window.</summary>
    public bool IsCloseRequested { get; private set; }

    /// <summary>Whether the player is typing text. Some systems show an on-screen keyboard then.</summary>
    public bool TakesText
    {
        set
        {
            if (value == SDL_TextInputActive(window)) return;
            if (value) SDL_StartTextInput(window);
            else SDL_StopTextInput(window);
        }
    }

    /// <summary>Called once with the next frame: width, height and the pixels from the upper left, four bytes each.</summary>
    public Action<int, int, byte[]>? Capture { get; set; }

    public string Clipboard
    {
        get => SDL_GetClipboardText() ?? "";
        set => SDL_SetClipboardText(value);
    }

    public bool HasHandCursor
    {
        set
        {
            if (hand is null) hand = SDL_CreateSystemCursor(SDL_SystemCursor.SDL_SYSTEM_CURSOR_POINTER);
            SDL_SetCursor(value ? hand : SDL_GetDefaultCursor());
        }
    }

    public bool IsFullScreen
    {
        get => (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) != 0;
        set => SDL_SetWindowFullscreen(window, value);
    }

    /// <summary>The window size while it is neither maximised nor in full-screen mode, in the window coordinates of the operating system.</summary>
    public (int Width, int Height) OwnSize { get; private set; }

    public bool IsMaximized
    {
        get => (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_MAXIMIZED) != 0;
        init
        {
            if (value) SDL_MaximizeWindow(window);
        }
    }

    bool IsMinimized => (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_MINIMIZED) != 0;

    /// <summary>Shows a message box, for when the game has no window yet or can't continue.</summary>
    public static void ShowMessageBox(string title, string words)
    {
        // Not every system wraps long lines, whose ends would then be off the screen.
        string lines = Regex.Replace(words, $"(.{{1,{MaxLineLength}}})( |$)", "$1\n").TrimEnd();
        if (LinuxLibraries.CanShowMessageBox) SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_INFORMATION, title, lines, null);
    }

    /// <summary>Waits until the player restores the minimised window or closes it.</summary>
    /// <param name="meanwhile">Called about once a second.</param>
    public void WaitWhileMinimized(Action meanwhile)
    {
        while (IsMinimized && !IsCloseRequested)
        {
            meanwhile();
            SDL_WaitEventTimeout(null, 1000);
            ReadInput(new InputFrame());
        }
    }

    /// <summary>Brings the window to the front, even if it is minimised. Can be called from any thread.</summary>
    public void BringToFront() => Call(SDL_EventType.SDL_EVENT_USER);

    /// <summary>Ends the game as if the player had closed the window. Can be called from any thread.</summary>
    public void Close() => Call(SDL_EventType.SDL_EVENT_QUIT);

    public uint LoadTexture(ReadOnlySpan<byte> pixels, int width, int height, bool mipmaps) => card.LoadTexture(pixels, width, height, mipmaps);

    public void UpdateTexture(uint id, int x, int y, int width, int height, ReadOnlySpan<byte> pixels) => card.UpdateTexture(id, x, y, width, height, pixels);

    public void FreeTexture(uint id) => card.FreeTexture(id);

    public void Show(in FrameData frame)
    {
        card.Draw(frame, WindowSize);
        if (Capture is { } capture)
        {
            Capture = null;
            capture((int)WindowSize.X, (int)WindowSize.Y, card.ReadPixels((int)WindowSize.X, (int)WindowSize.Y));
        }
        SDL_GL_SwapWindow(window);
    }

    public void ShowIcon(Sprite picture)
    {
        (byte[] pixels, int width, int height) = GraphicsCard.Cut(picture);
        fixed (byte* data = pixels)
        {
            SDL_Surface* surface = SDL_CreateSurfaceFrom(width, height, SDL_PIXELFORMAT_RGBA32, (nint)data, width * 4);
            SDL_SetWindowIcon(window, surface);
            SDL_DestroySurface(surface);
        }
    }

    public void RequestAttention()
    {
        // Linux desktops show notifications as text, and would show another one for this.
        if (!OperatingSystem.IsLinux()) SDL_FlashWindow(window, SDL_FlashOperation.SDL_FLASH_UNTIL_FOCUSED);
    }

    public void Dispose()
    {
        audioOutput?.Dispose();
        card.Dispose();
        SDL_GL_DestroyContext(graphics);
        SDL_DestroyWindow(window);
        if (audioOutput is not { IsStuck: true }) SDL_Quit();
    }

    static void Call(SDL_EventType type)
    {
        var call = new SDL_Event { type = (uint)type };
        SDL_PushEvent(&call);
    }

    static (int Width, int Height) Fitting(SDL_DisplayID screen, (int Width, int Height) last)
    {
        SDL_Rect room;
        SDL_GetDisplayUsableBounds(screen, &room);
        if (last is { Width: > 0, Height: > 0 }) return (Math.Min(last.Width, room.w), Math.Min(last.Height, room.h));
        // On systems that measure windows in pixels, a high-resolution screen needs a larger window.
        float height = MathF.Min(FullHeight * SDL_GetDisplayContentScale(screen), room.h * MaxScreenShare);
        return ((int)(height * Shape), (int)height);
    }

    static void Refuse(string need)
    {
        string reason = $"Can't open a window: {SDL_GetError()}. {need}.{LinuxLibraries.Advice}";
        Log.Error(reason);
        ShowMessageBox("Hedgerow", reason);
        Environment.Exit(1);
    }

    /// <summary>Updates the window size. On some systems a minimised window has none: it keeps its last one.</summary>
    void Measure()
    {
        int width, height;
        if (SDL_GetWindowSizeInPixels(window, &width, &height) && width > 0 && height > 0) WindowSize = new Vector2(width, height);
        if (!IsFullScreen && !IsMaximized && !IsMinimized && SDL_GetWindowSize(window, &width, &height)) OwnSize = (width, height);
    }
}
