using System.Numerics;

namespace Engine;

/// <summary>A machine without screen and loudspeaker, with a pointer and keys that a test moves.</summary>
public sealed class HeadlessBackend : IBackend, IAudio
{
    readonly InputFrame script = new();
    uint lastTexture;

    public Vector2 WindowSize { get; set; } = Camera.DesignSize;
    public IAudio Audio => this;
    public bool ShowsPixels => false;
    public string Clipboard { get; set; } = "";

    /// <summary>Names of all sounds that were started.</summary>
    public List<string> Heard { get; } = [];

    /// <summary>Textures that are held now.</summary>
    public int Textures { get; private set; }

    public void MovePointer(Vector2 pixel) => script.Pointer = pixel;

    public void Press()
    {
        script.IsDown = script.WentDown = true;
    }

    public void Release()
    {
        script.IsDown = false;
        script.WentUp = true;
    }

    public void Scroll(float wheel) => script.Wheel += wheel;

    public void Type(string text) => script.Text += text;

    public void Hit(Key key, bool control = false)
    {
        script.Keys.Add(key);
        script.NewKeys.Add(key);
        script.Control = control;
    }

    public void SetFocus(bool focus) => script.HasFocus = focus;

    public void Minimize(bool isAway) => script.IsMinimized = isAway;

    public void ReadInput(InputFrame into)
    {
        into.Pointer = script.Pointer;
        into.IsDown = script.IsDown;
        into.WentDown |= script.WentDown;
        into.WentUp |= script.WentUp;
        into.Wheel += script.Wheel;
        into.HasFocus = script.HasFocus;
        into.IsMinimized = script.IsMinimized;
        into.Control = script.Control;
        into.Shift = script.Shift;
        into.Keys.AddRange(script.Keys);
        into.NewKeys.AddRange(script.NewKeys);
        into.Text += script.Text;
        script.Forget();
        script.Control = false;
    }

    public uint LoadTexture(ReadOnlySpan<byte> pixels, int width, int height, bool mipmaps)
    {
        Textures++;
        return ++lastTexture;
    }

    public void UpdateTexture(uint id, int x, int y, int width, int height, ReadOnlySpan<byte> pixels)
    {
    }

    public void FreeTexture(uint id) => Textures--;

    public void Show(in FrameData frame)
    {
    }

    public IVoice Play(AudioClip clip, float volume, float pitch, bool loop)
    {
        Heard.Add(clip.Name);
        return new SilentVoice { IsPlaying = loop, Volume = volume, Pitch = pitch };
    }

    void IAudio.Step()
    {
    }

    public void Dispose()
    {
    }
}

/// <summary>A voice that nobody hears, for machines without a loudspeaker.</summary>
sealed class SilentVoice : IVoice
{
    public bool IsPlaying { get; set; }
    public float Volume { get; set; }
    public float Pitch { get; set; }
    public float Position { get; set; }
    public void Pause() => IsPlaying = false;
    public void Resume() => IsPlaying = true;
    public void Stop() => IsPlaying = false;
}
