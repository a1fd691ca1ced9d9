using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>The machine's loudspeaker. While there is none, sounds pass unheard: it is heard as soon as one is there.</summary>
sealed unsafe class Speaker : IAudio, IDisposable
{
    /// <summary>Steps between two looks for a loudspeaker that is missing. A look takes half a frame.</summary>
    const int Patience = 600;

    /// <summary>How much the sound card is given at once: a busy machine leaves no gaps, and nobody hears that a sound waits for it.</summary>
    const string Portion = "2048";

    /// <summary>A sound server that ends while its card is closed never answers, and the game would wait for ever.</summary>
    static readonly TimeSpan mostTimeToClose = TimeSpan.FromSeconds(3);

    readonly List<Voice> voices = [];
    SDL_AudioDeviceID device;
    Task closing = Task.CompletedTask;
    int steps;

    /// <summary>Opens the sound card. Says so where there is none.</summary>
    public Speaker()
    {
        LinuxSound.SilenceErrors();
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, Portion);
        if (!TryOpen()) Log.Warning("No sound card or sound server was found: the game plays without sound until there is one");
    }

    /// <summary>Whether a card has not come back from being closed. Until it does, nothing of the sound library may be asked.</summary>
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
        if (++steps % Patience == 0 && IsMissing()) OpenAgain();
    }

    public void Dispose()
    {
        foreach (Voice voice in voices) voice.Stop();
        Close();
    }

    bool TryOpen()
    {
        if (IsStuck || LinuxSound.IsServerWithoutOutput()) return false;
        device = SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO) ? SDL_OpenAudioDevice(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, null) : 0;
        return device != 0;
    }

    /// <summary>A card that is pulled out hands over to another by itself.
    /// Without any, or when the system's sound server has ended, the device stays and is mute.</summary>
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
        if (!closing.Wait(mostTimeToClose)) Log.Warning("The sound server does not answer: there is sound again when it does, or at the next start");
    }
}
