using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>One sound that is being played.</summary>
sealed unsafe class Voice : IVoice
{
    /// <summary>Seconds of sound to queue in advance, so that a slow frame causes no gap.</summary>
    const float Ahead = 0.5f;

    readonly AudioClip clip;
    readonly bool loop;
    readonly short[] buffer;
    SDL_AudioDeviceID device;

    /// <summary>Null while there is no sound device. The position of the sound still advances.</summary>
    SDL_AudioStream* stream;
    int next;
    bool isPaused, isRead, isOver;

    public Voice(AudioClip clip, bool loop)
    {
        (this.clip, this.loop) = (clip, loop);
        buffer = new short[AudioClip.PieceLength * clip.Channels];
        isRead = clip.Length == 0;
    }

    public bool IsPlaying => !isOver && !isPaused;

    public float Volume
    {
        get;
        set => SDL_SetAudioStreamGain(stream, field = value);
    }

    public float Pitch
    {
        get;
        set => SDL_SetAudioStreamFrequencyRatio(stream, field = value);
    }

    public float Position
    {
        get => isOver ? 0 : PlayedSamples / (float)clip.Rate;
        set
        {
            SDL_ClearAudioStream(stream);
            next = Math.Clamp((int)(value * clip.Rate), 0, Math.Max(clip.Length - 1, 0));
            isRead = clip.Length == 0;
        }
    }

    /// <summary>The number of samples per channel that were played since the sound last started or repeated.</summary>
    int PlayedSamples
    {
        get
        {
            int played = next - QueuedSamples;
            // The queue may contain several repetitions of a short sound.
            while (played < 0) played += clip.Length;
            return played;
        }
    }

    /// <summary>The number of samples per channel that are queued but not played yet.</summary>
    int QueuedSamples => stream is null ? 0 : SDL_GetAudioStreamQueued(stream) / (sizeof(short) * clip.Channels);

    /// <summary>Continues on another sound device, or silently if it is 0.</summary>
    public void MoveTo(SDL_AudioDeviceID newDevice)
    {
        if (isOver) return;
        next = PlayedSamples;
        isRead = next >= clip.Length;
        SDL_DestroyAudioStream(stream);
        stream = null;
        device = newDevice;
        if (device == 0) return;
        var format = new SDL_AudioSpec { format = SDL_AUDIO_S16, channels = clip.Channels, freq = clip.Rate };
        stream = SDL_CreateAudioStream(&format, null);
        SDL_SetAudioStreamGain(stream, Volume);
        SDL_SetAudioStreamFrequencyRatio(stream, Pitch);
        if (!isPaused) SDL_BindAudioStream(device, stream);
    }

    public void Pause()
    {
        isPaused = true;
        SDL_UnbindAudioStream(stream);
    }

    public void Resume()
    {
        if (isPaused) SDL_BindAudioStream(device, stream);
        isPaused = false;
    }

    public void Stop()
    {
        isOver = true;
        SDL_DestroyAudioStream(stream);
        stream = null;
    }

    /// <summary>Queues the next samples. Returns whether the sound has ended.</summary>
    public bool Step()
    {
        if (isOver) return true;
        if (stream is null) AdvanceSilently();
        else while (!isRead && QueuedSamples < Ahead * clip.Rate) Feed();
        if (isRead && (stream is null || SDL_GetAudioStreamAvailable(stream) == 0)) Stop();
        return isOver;
    }

    void Feed()
    {
        ReadOnlySpan<short> samples = clip.Read(next / AudioClip.PieceLength, buffer)[(next % AudioClip.PieceLength * clip.Channels)..];
        fixed (short* data = samples) SDL_PutAudioStreamData(stream, (nint)data, samples.Length * sizeof(short));
        Advance(samples.Length / clip.Channels);
        if (isRead) SDL_FlushAudioStream(stream);
    }

    /// <summary>Advances the position of a sound without a device.</summary>
    void AdvanceSilently()
    {
        if (!isPaused && !isRead) Advance((int)(World.StepTime * clip.Rate * Pitch));
    }

    void Advance(int samples)
    {
        next += samples;
        if (next < clip.Length) return;
        isRead = !loop;
        if (loop) next = 0;
    }
}
