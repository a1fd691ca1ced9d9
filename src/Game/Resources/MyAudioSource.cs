namespace Hedgerow;

/// <summary>The type of a sound, which the prefix of its name indicates.</summary>
public enum EAudioType { Bg, Effect }

/// <summary>A player of one sound. Once it has finished, it is reused the next time that the sound is played.</summary>
public sealed class MyAudioSource(string audioName, EAudioType audioType)
{
    /// <summary>Seconds without use before it may be released.</summary>
    const float EXPIRE_TIME = 30;

    double _lastAccessTime;
    bool _isPause;
    float pitch = 1;

    public string AudioName => audioName;

    public EAudioType AudioType => audioType;

    /// <summary>The audio clip; null until it is loaded.</summary>
    public AudioClip? Clip { get; set; }

    /// <summary>The engine's voice for the latest playback.</summary>
    public IVoice? Target { get; private set; }

    /// <summary>A playback that is scheduled to start later.</summary>
    public Tween? Waiting { get; set; }

    public bool IsPlaying => Target is { IsPlaying: true };

    public bool IsReadyToRelease => !IsPlaying && !_isPause && Waiting is not { IsDone: false };

    /// <summary>Whether it has been idle for so long that it may be released.</summary>
    public bool IsUnused => World.Current.RealTime - _lastAccessTime > EXPIRE_TIME && IsReadyToRelease;

    public float Pitch
    {
        set
        {
            pitch = value;
            if (Target is not null) Target.Pitch = value;
        }
    }

    public void ResetAccessTime() => _lastAccessTime = World.Current.RealTime;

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
        ResetAccessTime();
    }

    public void Stop()
    {
        Waiting?.Kill();
        Target?.Stop();
        _isPause = false;
        ResetAccessTime();
    }
}
