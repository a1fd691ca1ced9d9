using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>The machine's loudspeaker.</summary>
sealed class Speaker : IAudio, IDisposable
{
    readonly SDL_AudioDeviceID device;
    readonly List<Voice> voices = [];

    Speaker(SDL_AudioDeviceID device) => this.device = device;

    /// <summary>Opens the sound card. Says so and returns none where there is none.</summary>
    public static unsafe Speaker? TryOpen()
    {
        SoundCardErrors.Silence();
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO) && SDL_OpenAudioDevice(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, null) is var device && device != 0) return new Speaker(device);
        Log.Warning($"The game plays without sound: {SDL_GetError()}.");
        return null;
    }

    public IVoice Play(AudioClip clip, float volume, float pitch, bool loop)
    {
        var voice = new Voice(device, clip, loop) { Volume = volume, Pitch = pitch };
        voices.Add(voice);
        return voice;
    }

    public void Step() => voices.RemoveAll(static voice => voice.Step());

    public void Dispose()
    {
        foreach (Voice voice in voices) voice.Stop();
        SDL_CloseAudioDevice(device);
    }
}
