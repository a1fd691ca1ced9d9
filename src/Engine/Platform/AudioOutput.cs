using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>The sound output. Without a device, sounds run silently, and become audible as soon as there is one.</summary>
sealed unsafe class AudioOutput : IAudio, IDisposable
{
    /// <summary>The number of steps between two searches for a missing device. A search takes half a frame.</summary>
    const int StepsBetweenSearches = 600;

    /// <summary>The buffer size in samples: large enough to avoid gaps on a busy machine, small enough to make the delay inaudible.</summary>
    const string Portion = "2048";

    /// <summary>The time limit for closing a device. If the sound server ends meanwhile, it never answers, and the game would wait forever.</summary>
    static readonly TimeSpan mostTimeToClose = TimeSpan.FromSeconds(3);

    readonly List<Voice> voices = [];
    SDL_AudioDeviceID device;
    Task closing = Task.CompletedTask;
    int steps;

    /// <summary>Opens the sound device. Logs a warning if there is none.</summary>
    public AudioOutput()
    {
        LinuxSound.SilenceErrors();
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, Portion);
        if (!TryOpen()) Log.Warning("No sound card or sound server was found: the game is silent until there is one");
    }

    /// <summary>Whether closing a device hasn't returned yet. Until it does, the sound library must not be called.</summary>
    public bool IsStuck => !closing.IsCompleted;

    public IVoice Play(AudioClip clip, float volume, float pitch, bool loop)
    {
        var voice = new Voice(clip, loop) { Volume = volume, Pitch = pitch };
        voice.MoveTo(device);
        voices.Add(voice);
        return voice;
    }

    public void Step()
    {
        voices.RemoveAll(static voice => voice.Step());
        if (++steps % StepsBetweenSearches == 0 && IsMissing()) OpenAgain();
    }

    public void Dispose()
    {
        foreach (Voice voice in voices)
        {
            voice.Stop();
            voice.MoveTo(0);
        }
        Close();
    }

    bool TryOpen()
    {
        if (IsStuck || LinuxSound.IsServerWithoutOutput()) return false;
        device = SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO) ? SDL_OpenAudioDevice(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, null) : 0;
        return device != 0;
    }

    /// <summary>Whether there is no device. If one is unplugged, SDL switches to another by itself.
    /// If there is no other, or if the sound server has ended, the device stays open but silent.</summary>
    bool IsMissing()
    {
        if (device == 0) return true;
        int count;
        SDL_free(SDL_GetAudioPlaybackDevices(&count));
        return count == 0;
    }

    void OpenAgain()
    {
        foreach (Voice voice in voices) voice.MoveTo(0);
        Close();
        if (!TryOpen()) return;
        foreach (Voice voice in voices) voice.MoveTo(device);
    }

    void Close()
    {
        if (IsStuck) return;
        SDL_AudioDeviceID last = device;
        device = 0;
        closing = Task.Run(() =>
        {
            SDL_CloseAudioDevice(last);
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        });
        if (!closing.Wait(mostTimeToClose)) Log.Warning("The sound server does not respond: the game is silent until it does or until the next start");
    }
}
