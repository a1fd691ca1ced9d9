/*
 * Stands in for a window and a sound card, so that the engine runs without either. Test calls such
 * as Touch or Hit collect input in one script frame, and ReadInput moves it into the caller's
 * frame and forgets what lasts for one read only. Textures are merely counted. Sounds become
 * silent voices that age with each audio step, which also makes this class the audio of a real
 * window that has no sound card.
 */
using System.Numerics;

namespace Engine;

/// <summary>A backend without screen and sound, whose mouse and keyboard are controlled by tests.</summary>
public sealed class HeadlessBackend : IBackend, IAudio
{
    readonly InputFrame script = new();
    readonly List<SilentVoice> voices = [];
    uint lastTexture;
    long? leadingFinger;

    public Vector2 WindowSize { get; set; } = Camera.DesignSize;
    public IAudio Audio => this;
    public bool ShowsPixels { get; init; }
    public string Clipboard { get; set; } = "";
    public bool IsFullScreen { get; set; }

    /// <summary>The names of all sounds that were started.</summary>
    public List<string> PlayedSounds { get; } = [];

    /// <summary>The number of textures that exist at the moment.</summary>
    public int Textures { get; private set; }

    public void MovePointer(Vector2 pixel) => script.Pointer = pixel;

    /// <summary>
    /// Records the place along with the press, so the pointer must be moved first.
    /// </summary>
    public void Press() => script.Presses.Enqueue((script.Pointer, true));

    public void Release() => script.Presses.Enqueue((script.Pointer, false));

    /// <summary>Moves a finger on a touchscreen. As in a real window, the first one also acts as the mouse.</summary>
    public void Touch(long finger, Vector2 pixel, TouchPhase phase)
    {
        script.TouchChanges.Enqueue(new Touch(finger, pixel, phase));
        // Only a finger that begins while none leads becomes the leader. If finger 1 and then
        // finger 2 go down, only finger 1 moves the mouse. After it lifts, finger 2 still doesn't:
        // the next new finger leads.
        if (phase == TouchPhase.Began) leadingFinger ??= finger;
        if (finger != leadingFinger) return;
        MovePointer(pixel);
        if (phase == TouchPhase.Began) Press();
        if (phase is not (TouchPhase.Ended or TouchPhase.Canceled)) return;
        Release();
        leadingFinger = null;
    }

    public void Scroll(float wheel) => script.Wheel += wheel;

    public void Type(string text) => script.Text += text;

    public void Hit(Key key, bool control = false)
    {
        script.Keys.Add(key);
        script.NewKeys.Add(key);
        // The last hit before a read decides this for all keys of that read.
        script.Control = control;
    }

    public void SetFocus(bool focus) => script.HasFocus = focus;

    public void Minimize(bool isAway) => script.IsMinimized = isAway;

    public void ReadInput(InputFrame into)
    {
        into.Pointer = script.Pointer;
        while (script.Presses.TryDequeue(out (Vector2 Place, bool IsDown) press)) into.Presses.Enqueue(press);
        while (script.TouchChanges.TryDequeue(out Touch change)) into.TouchChanges.Enqueue(change);
        into.Wheel += script.Wheel;
        into.HasFocus = script.HasFocus;
        into.IsMinimized = script.IsMinimized;
        into.Control = script.Control;
        into.Shift = script.Shift;
        into.Keys.AddRange(script.Keys);
        into.NewKeys.AddRange(script.NewKeys);
        into.Text += script.Text;
        script.Forget();
        // Forget leaves this flag alone, so without this line it would stick to later keys.
        script.Control = false;
    }

    public uint LoadTexture(ReadOnlySpan<byte> pixels, int width, int height, bool mipmaps)
    {
        Textures++;
        // Ids start at 1 and aren't reused after a texture is freed.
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
        PlayedSounds.Add(clip.Name);
        var voice = new SilentVoice(clip.Seconds, loop) { Volume = volume, Pitch = pitch };
        voices.Add(voice);
        return voice;
    }

    /// <summary>
    /// The predicate does the work as well: it advances each voice and drops those that have ended.
    /// </summary>
    void IAudio.Step() => voices.RemoveAll(static voice => voice.Step());

    public void Dispose()
    {
    }
}

/// <summary>A voice without sound output. It lasts as long as its clip.</summary>
sealed class SilentVoice(float seconds, bool loop) : IVoice
{
    bool paused, ended;

    public bool IsPlaying => !paused && !ended;
    public float Volume { get; set; }
    public float Pitch { get; set; }
    public float Position { get; set; }
    public void Pause() => paused = true;
    public void Resume() => paused = false;
    public void Stop() => ended = true;

    /// <summary>Advances the position. Returns whether the sound has ended.</summary>
    public bool Step()
    {
        if (IsPlaying) Position += World.StepTime * Pitch;
        // A stopped voice leaves here with true, wherever its position is.
        if (Position < seconds) return ended;
        Position = 0;
        // A loop starts over and goes on, unless it was already stopped.
        return ended |= !loop;
    }
}
