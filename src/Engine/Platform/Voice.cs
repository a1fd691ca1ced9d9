using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>One sound on its way to the loudspeaker.</summary>
sealed unsafe class Voice : IVoice
{
    /// <summary>Seconds that wait ready, so that a slow frame leaves no gap.</summary>
    const float Ahead = 0.5f;

    readonly SDL_AudioDeviceID device;
    readonly AudioClip clip;
    readonly bool loop;
    readonly short[] buffer;
    SDL_AudioStream* stream;
    int next;
    bool isPaused, isRead;

    public Voice(SDL_AudioDeviceID device, AudioClip clip, bool loop)
    {
        (this.device, this.clip, this.loop) = (device, clip, loop);
        buffer = new short[AudioClip.PieceLength * clip.Channels];
        isRead = clip.Length == 0;
        var format = new SDL_AudioSpec { format = SDL_AUDIO_S16, channels = clip.Channels, freq = clip.Rate };
        stream = SDL_CreateAudioStream(&format, null);
        SDL_BindAudioStream(device, stream);
    }

    public bool IsPlaying => stream is not null && !isPaused;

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
        get
        {
            int heard = next - Waiting;
            return stream is null ? 0 : (heard < 0 ? heard + clip.Length : heard) / (float)clip.Rate;
        }
        set
        {
            SDL_ClearAudioStream(stream);
            next = Math.Clamp((int)(value * clip.Rate), 0, Math.Max(clip.Length - 1, 0));
            isRead = clip.Length == 0;
        }
    }

    /// <summary>Samples of each channel that were handed over and not heard yet.</summary>
    int Waiting => SDL_GetAudioStreamQueued(stream) / (sizeof(short) * clip.Channels);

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
        SDL_DestroyAudioStream(stream);
        stream = null;
    }

    /// <summary>Hands over what is heard next. Says whether it has ended.</summary>
    public bool Step()
    {
        if (stream is null) return true;
        while (!isRead && Waiting < Ahead * clip.Rate) Feed();
        if (isRead && SDL_GetAudioStreamAvailable(stream) == 0) Stop();
        return stream is null;
    }

    void Feed()
    {
        ReadOnlySpan<short> samples = clip.Read(next / AudioClip.PieceLength, buffer)[(next % AudioClip.PieceLength * clip.Channels)..];
        fixed (short* data = samples) SDL_PutAudioStreamData(stream, (nint)data, samples.Length * sizeof(short));
        next += samples.Length / clip.Channels;
        if (next < clip.Length) return;
        isRead = !loop;
        if (isRead) SDL_FlushAudioStream(stream);
        else next = 0;
    }
}
