using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>One sound that is being played.</summary>
sealed unsafe class Voice : IVoice
{
    /// <summary>Seconds of sound to queue in advance, so that a slow frame causes no gap.</summary>
    const float Ahead = 0.5f;

    /// <summary>The length of the fade-out of a stopped sound, in samples per channel. Without it, the sound would end with a click.</summary>
    const int FadeLength = 660;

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
        if (isOver)
        {
            Free();
            return;
        }
        next = PlayedSamples;
        isRead = next >= clip.Length;
        Free();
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
        if (isOver) return;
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
        if (isOver) return;
        isOver = true;
        if (isPaused) Free();
        else if (stream is not null) FadeOut();
    }

    /// <summary>Queues the next samples. Returns whether the sound has ended and nothing is left in the queue.</summary>
    public bool Step()
    {
        if (!isOver)
        {
            if (stream is null) AdvanceSilently();
            else while (!isRead && QueuedSamples < Ahead * clip.Rate) Feed();
        }
        if (!isOver && !isRead || stream is not null && SDL_GetAudioStreamAvailable(stream) > 0) return false;
        isOver = true;
        Free();
        return true;
    }

    void Free()
    {
        SDL_DestroyAudioStream(stream);
        stream = null;
    }

    /// <summary>Replaces the queue by its first samples, faded out.</summary>
    void FadeOut()
    {
        SDL_LockAudioStream(stream);
        int from = PlayedSamples, end = Math.Min(from + FadeLength, clip.Length);
        SDL_ClearAudioStream(stream);
        for (int at = from; at < end;)
        {
            ReadOnlySpan<short> samples = clip.Read(at / AudioClip.PieceLength, buffer)[(at % AudioClip.PieceLength * clip.Channels)..];
            var faded = new short[Math.Min(samples.Length, (end - at) * clip.Channels)];
            for (int i = 0; i < faded.Length; i++) faded[i] = (short)(samples[i] * (end - at - i / clip.Channels) / (end - from));
            fixed (short* data = faded) SDL_PutAudioStreamData(stream, (nint)data, faded.Length * sizeof(short));
            at += faded.Length / clip.Channels;
        }
        SDL_FlushAudioStream(stream);
        SDL_UnlockAudioStream(stream);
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
