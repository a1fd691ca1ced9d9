using System.Numerics;
using System.Runtime.InteropServices;
using System.Text.RegularExpressions;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>A real window with its pointer, keys and loudspeaker.</summary>
public sealed unsafe partial class GameWindow : IBackend
{
    /// <summary>Its height where the screen has room, and the most that it takes of a lower one: title bar and task bar need theirs.</summary>
    const float FullHeight = 960, MostOfScreen = 0.9f;
    const float Shape = 9f / 16;

    /// <summary>Letters in a line of a notice.</summary>
    const int LongestLine = 70;

    static readonly (string Name, string Value)[] Habits =
    [
        // The click that brings the window to the front is meant for what it hits.
        ("SDL_MOUSE_FOCUS_CLICKTHROUGH", "1"),
        // Asked for touches as well as presses, the X server tells of the shortest taps twice.
        ("SDL_VIDEO_X11_XINPUT2", "0"),
        // A game that waits for its player keeps no screen awake, and leaves the desktop its effects.
        ("SDL_VIDEO_ALLOW_SCREENSAVER", "1"), ("SDL_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR", "0"),
        // Windows lets nobody come to the front without it.
        ("SDL_FORCE_RAISEWINDOW", "1"),
        ("SDL_NO_SIGNAL_HANDLERS", "1"),
    ];

    readonly SDL_Window* window;
    SDL_Cursor* hand;
    readonly SDL_GLContextState* graphics;
    readonly GraphicsCard card;
    readonly Speaker? speaker;

    /// <summary>Opens it in the middle of the screen, in a size of pixels or as large as a game for upright screens should be there.
    /// Ends the program with a clear line where that can't be done.</summary>
    /// <param name="last">The size that the player gave it, or none; where the screen is smaller now, it shrinks.</param>
    public GameWindow(string title, (int Width, int Height)? size = null, bool withSound = true, (int Width, int Height) last = default)
    {
        FreedMemory.GoesBack();
        // Fonts get ready while the window opens.
        Task.Run(Typeface.Prepare);
        SDL_SetAppMetadata(title, null, title);
        foreach ((string name, string value) in Habits) SDL_SetHint(name, value);
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO)) Refuse("The game needs a screen (on Linux, DISPLAY names it)");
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
        speaker = withSound ? new Speaker() : null;
        Audio = speaker is null ? new HeadlessBackend() : speaker;
        Measure();
    }

    public Vector2 WindowSize { get; private set; } = Vector2.One;
    public IAudio Audio { get; }
    public bool ShowsPixels => true;

    /// <summary>Whether the player has asked to close the window.</summary>
    public bool WantsToClose { get; private set; }

    /// <summary>Whether the player types words now: some systems then show letters to press.</summary>
    public bool TakesText
    {
        set
        {
            if (value == SDL_TextInputActive(window)) return;
            if (value) SDL_StartTextInput(window);
            else SDL_StopTextInput(window);
        }
    }

    /// <summary>Called with the pixels of the next frame: width, height, four bytes a pixel from the upper left.</summary>
    public Action<int, int, byte[]>? Capture { get; set; }

    public string Clipboard
    {
        get => SDL_GetClipboardText() ?? "";
        set => SDL_SetClipboardText(value);
    }

    public bool HasHand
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

    /// <summary>Its size while it does not fill the screen, as the system measures windows.</summary>
    public (int Width, int Height) OwnSize { get; private set; }

    bool IsAway => (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_MINIMIZED) != 0;

    /// <summary>Tells the player something for which there is no page: before the game has a window, or when it can't go on.</summary>
    public static void Tell(string title, string words)
    {
        // Not every system breaks long lines, and the end of one would lie beside the screen.
        string lines = Regex.Replace(words, $"(.{{1,{LongestLine}}})( |$)", "$1\n").TrimEnd();
        if (LinuxLibraries.CanTell) SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_INFORMATION, title, lines, null);
    }

    /// <summary>Waits until the player takes the window up again or closes it.</summary>
    /// <param name="meanwhile">Called about once a second.</param>
    public void WaitWhileAway(Action meanwhile)
    {
        var unheard = new InputFrame();
        while (IsAway && !WantsToClose)
        {
            meanwhile();
            SDL_WaitEventTimeout(null, 1000);
            ReadInput(unheard);
        }
    }

    /// <summary>Shows the window before all others, also when it was put away. May be called from any thread.</summary>
    public void ComeToFront() => Call(SDL_EventType.SDL_EVENT_USER);

    /// <summary>Ends the game as the player does who closes the window. May be called from any thread.</summary>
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

    public void CallPlayer()
    {
        // Linux desktops show notices in words, and would tell of this as well.
        if (!OperatingSystem.IsLinux()) SDL_FlashWindow(window, SDL_FlashOperation.SDL_FLASH_UNTIL_FOCUSED);
    }

    public void Dispose()
    {
        speaker?.Dispose();
        card.Dispose();
        SDL_GL_DestroyContext(graphics);
        SDL_DestroyWindow(window);
        if (speaker is not { IsStuck: true }) SDL_Quit();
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
        // Where windows are measured in pixels, a fine screen asks for more of them.
        float height = MathF.Min(FullHeight * SDL_GetDisplayContentScale(screen), room.h * MostOfScreen);
        return ((int)(height * Shape), (int)height);
    }

    static void Refuse(string need)
    {
        string reason = $"No window can be opened: {SDL_GetError()}. {need}.{LinuxLibraries.Advice}";
        Log.Error(reason);
        Tell("Hedgerow", reason);
        Environment.Exit(1);
    }

    /// <summary>A window that was put away has no size on some systems: it keeps its last.</summary>
    void Measure()
    {
        int width, height;
        if (SDL_GetWindowSizeInPixels(window, &width, &height) && width > 0 && height > 0) WindowSize = new Vector2(width, height);
        if (!IsFullScreen && !IsAway && SDL_GetWindowSize(window, &width, &height)) OwnSize = (width, height);
    }
}
