namespace Hedgerow;

/// <summary>What a sound is; its name begins accordingly.</summary>
public enum EAudioType { Bg, Effect }

/// <summary>One voice of a sound. When it has fallen silent the next play of the sound takes it again.</summary>
public sealed class MyAudioSource(string audioName, EAudioType audioType)
{
    bool _isPause;
    float pitch = 1;

    public string AudioName => audioName;

    public EAudioType AudioType => audioType;

    /// <summary>What is played; none until it was found.</summary>
    public AudioClip? Clip { get; set; }

    /// <summary>The engine's voice since the last play.</summary>
    public IVoice? Target { get; private set; }

    /// <summary>A play that is yet to come.</summary>
    public Tween? Waiting { get; set; }

    public bool IsPlaying => Target is { IsPlaying: true };

    public bool IsReadyToRelease => !IsPlaying && !_isPause && Waiting is not { IsDone: false };

    public float Pitch
    {
        set
        {
            pitch = value;
            if (Target is not null) Target.Pitch = value;
        }
    }

    public void Play(IAudio audio, float volume, bool loop, float start)
    {
        Stop();
        Target = audio.Play(Clip!, volume, pitch, loop);
        if (start > 0) Target.Position = start;
    }

    public void Pause(bool isTrue)
    {
        if (Target is null) return;
        if (isTrue) Target.Pause();
        else Target.Resume();
        _isPause = isTrue;
    }

    public void Stop()
    {
        Waiting?.Kill();
        Target?.Stop();
        _isPause = false;
    }
}
