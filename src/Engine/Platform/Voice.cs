using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>One sound on its way to the loudspeaker.</summary>
sealed unsafe class Voice : IVoice
{
    /// <summary>Seconds that wait ready, so that a slow frame leaves no gap.</summary>
    const float Ahead = 0.5f;

    readonly AudioClip clip;
    readonly bool loop;
    readonly short[] buffer;
    SDL_AudioDeviceID device;

    /// <summary>None while there is no loudspeaker. The sound takes its time all the same.</summary>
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
        get => isOver ? 0 : Heard / (float)clip.Rate;
        set
        {
            SDL_ClearAudioStream(stream);
            next = Math.Clamp((int)(value * clip.Rate), 0, Math.Max(clip.Length - 1, 0));
            isRead = clip.Length == 0;
        }
    }

    /// <summary>Samples of each channel that were heard since the sound began, or began anew.</summary>
    int Heard
    {
        get
        {
            int heard = next - Waiting;
            // A short sound may wait there several times over.
            while (heard < 0) heard += clip.Length;
            return heard;
        }
    }

    /// <summary>Samples of each channel that were handed over and not heard yet.</summary>
    int Waiting => stream is null ? 0 : SDL_GetAudioStreamQueued(stream) / (sizeof(short) * clip.Channels);

    /// <summary>Goes on at another loudspeaker, or unheard at none.</summary>
    public void MoveTo(SDL_AudioDeviceID speaker)
    {
        if (isOver) return;
        next = Heard;
        isRead = next >= clip.Length;
        SDL_DestroyAudioStream(stream);
        stream = null;
        device = speaker;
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

    /// <summary>Hands over what is heard next. Says whether it has ended.</summary>
    public bool Step()
    {
        if (isOver) return true;
        if (stream is null) Pass();
        else while (!isRead && Waiting < Ahead * clip.Rate) Feed();
        if (isRead && (stream is null || SDL_GetAudioStreamAvailable(stream) == 0)) Stop();
        return isOver;
    }

    void Feed()
    {
        ReadOnlySpan<short> samples = clip.Read(next / AudioClip.PieceLength, buffer)[(next % AudioClip.PieceLength * clip.Channels)..];
        fixed (short* data = samples) SDL_PutAudioStreamData(stream, (nint)data, samples.Length * sizeof(short));
        GoOn(samples.Length / clip.Channels);
        if (isRead) SDL_FlushAudioStream(stream);
    }

    /// <summary>A step of the game in which nobody hears it.</summary>
    void Pass()
    {
        if (!isPaused && !isRead) GoOn((int)(World.StepTime * clip.Rate * Pitch));
    }

    void GoOn(int samples)
    {
        next += samples;
        if (next < clip.Length) return;
        isRead = !loop;
        if (loop) next = 0;
    }
}
