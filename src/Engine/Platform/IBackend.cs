using System.Numerics;

namespace Engine;

/// <summary>All that the engine needs of a machine: a window to draw in, a pointer and keys, sound.</summary>
public interface IBackend : IDisposable
{
    /// <summary>Size of the drawn area in pixels.</summary>
    Vector2 WindowSize { get; }

    IAudio Audio { get; }

    /// <summary>Whether anybody sees what is drawn; without, textures need no pixels.</summary>
    bool ShowsPixels { get; }

    /// <summary>Reads what happened at the pointer and the keys since the last call.</summary>
    void ReadInput(InputFrame into);

    /// <summary>Holds pixels of four bytes. Without any the texture is clear at first.</summary>
    uint LoadTexture(ReadOnlySpan<byte> pixels, int width, int height, bool mipmaps);
    void UpdateTexture(uint id, int x, int y, int width, int height, ReadOnlySpan<byte> pixels);
    void FreeTexture(uint id);

    /// <summary>Puts a frame on the screen.</summary>
    void Show(in FrameData frame);

    string Clipboard { get; set; }

    /// <summary>Whether the window fills the whole screen.</summary>
    bool IsFullScreen
    {
        get => false;
        set { }
    }

    /// <summary>Whether the pointer is a hand, as over something to press.</summary>
    bool HasHand
    {
        set { }
    }

    /// <summary>Shows a picture wherever the system lists the window.</summary>
    void ShowIcon(Sprite picture)
    {
    }

    /// <summary>Asks for the player there until they come.</summary>
    void CallPlayer()
    {
    }
}

/// <summary>The sound output of a machine.</summary>
public interface IAudio
{
    /// <summary>Starts a sound and returns its voice.</summary>
    IVoice Play(AudioClip clip, float volume, float pitch, bool loop);

    /// <summary>Keeps voices filled; called once a step.</summary>
    void Step();
}

/// <summary>One sound that is being played.</summary>
public interface IVoice
{
    bool IsPlaying { get; }
    float Volume { get; set; }
    float Pitch { get; set; }

    /// <summary>Seconds from its start.</summary>
    float Position { get; set; }

    void Pause();
    void Resume();
    void Stop();
}
