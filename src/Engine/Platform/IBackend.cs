using System.Numerics;

namespace Engine;

/// <summary>Everything that the engine needs from the platform: a window, input and sound.</summary>
public interface IBackend : IDisposable
{
    /// <summary>The size of the drawing area in pixels.</summary>
    Vector2 WindowSize { get; }

    IAudio Audio { get; }

    /// <summary>Whether frames are visible. If not, textures need no pixels.</summary>
    bool ShowsPixels { get; }

    /// <summary>Reads the mouse and keyboard input since the last call.</summary>
    void ReadInput(InputFrame into);

    /// <summary>Creates a texture from pixels of four bytes each. Without pixels it is transparent at first.</summary>
    uint LoadTexture(ReadOnlySpan<byte> pixels, int width, int height, bool mipmaps);
    void UpdateTexture(uint id, int x, int y, int width, int height, ReadOnlySpan<byte> pixels);
    void FreeTexture(uint id);

    /// <summary>Shows a frame on the screen.</summary>
    void Show(in FrameData frame);

    string Clipboard { get; set; }

    /// <summary>Whether the window fills the whole screen.</summary>
    bool IsFullScreen
    {
        get => false;
        set { }
    }

    /// <summary>Whether the mouse pointer is a hand, as over a button.</summary>
    bool HasHandCursor
    {
        set { }
    }

    /// <summary>The graphics card and its driver, for reports about problems.</summary>
    string GraphicsInfo => "none";

    /// <summary>Sets the icon of the window.</summary>
    void ShowIcon(Sprite picture)
    {
    }

    /// <summary>Requests the player's attention, for example by flashing the taskbar button, until the window is active again.</summary>
    void RequestAttention()
    {
    }
}

/// <summary>The sound output of a machine.</summary>
public interface IAudio
{
    /// <summary>Starts a sound and returns its voice.</summary>
    IVoice Play(AudioClip clip, float volume, float pitch, bool loop);

    /// <summary>Keeps the sound buffers filled. Called once per step.</summary>
    void Step();
}

/// <summary>One sound that is being played.</summary>
public interface IVoice
{
    bool IsPlaying { get; }
    float Volume { get; set; }
    float Pitch { get; set; }

    /// <summary>The playback position in seconds.</summary>
    float Position { get; set; }

    void Pause();
    void Resume();
    void Stop();
}
