using System.Collections;

namespace Hedgerow;

/// <summary>Plays sounds by name. Music and effects can be muted separately.</summary>
public class AudioHandler : Component
{
    const string BG_PREFIX = "bgm_", EFFECT_PREFIX = "sfx_";
    const int MAX_DESTROY_PER_FRAME = 5;
    const float FadeInTime = 0.5f, FadeOutTime = 1.5f;
    const float LoweredVolume = 0.25f, LowerTime = 0.15f, RiseTime = 0.7f;

    /// <summary>The minimum number of seconds between two starts of the same effect while it is playing.</summary>
    protected const float DefaultLimit = 0.1f;

    readonly Dictionary<string, List<MyAudioSource>> _audioClips = [];

    /// <summary>The positions in seconds at which music has stopped, by its name.</summary>
    readonly Dictionary<string, float> stopped = [];

    /// <summary>The routines that lower the music and raise it again.</summary>
    readonly List<Routine> lowered = [];

    bool _canPlayBgAudio = true, _canPlayEffectAudio = true;

    public bool CanPlayBgAudio
    {
        get => _canPlayBgAudio;
        set
        {
            if (value == _canPlayBgAudio) return;
            _canPlayBgAudio = value;
            if (value) PlayCurrentSceneBgMusic();
            else StopAudio(EAudioType.Bg);
            OnBgMusicStateChanged(value);
        }
    }

    public bool CanPlayEffectAudio
    {
        get => _canPlayEffectAudio;
        set
        {
            if (value == _canPlayEffectAudio) return;
            _canPlayEffectAudio = value;
            if (!value) StopAudio(EAudioType.Effect);
            OnEffectMusicStateChanged(value);
        }
    }

    /// <summary>Plays a sound. An effect that started less than <paramref name="limit"/> seconds ago is not started again; music restarts.</summary>
    /// <param name="fadeDelay">Seconds after which the sound fades out; with 0 it plays to its end.</param>
    /// <param name="limit">The minimum number of seconds between two starts of an effect while it is playing.</param>
    /// <returns>The audio source, or null if the sound is muted or missing.</returns>
    public virtual MyAudioSource? PlayAudio(string audioName, float delay = 0, bool loop = false,
        float volume = 1, float fadeDelay = 0, float limit = DefaultLimit, float start = 0)
    {
        if (string.IsNullOrEmpty(audioName))
        {
            LogUtil.LogError("A sound needs a name");
            return null;
        }
        EAudioType type = GetAudioType(audioName);
        if (!CheckIsAudioOpen(type)) return null;
        if (!_audioClips.TryGetValue(audioName, out List<MyAudioSource>? sources)) _audioClips[audioName] = sources = [];
        if (type == EAudioType.Effect && sources.Find(source => source.IsPlaying && source.Target!.Position < limit) is { } justBegun) return justBegun;
        MyAudioSource? source = type == EAudioType.Bg ? sources.FirstOrDefault() : sources.Find(static source => source.IsReadyToRelease);
        if (source is null) sources.Add(source = new MyAudioSource(audioName, type));
        source.Clip ??= ResourceManager.instance.LoadAsset<AudioClip>(audioName, source);
        if (source.Clip is null)
        {
            LogUtil.LogError($"There is no sound '{audioName}'");
            return null;
        }
        source.Stop();
        if (delay > 0) source.Waiting = Delay(delay, () => source.Play(Node.World.Backend.Audio, volume, loop, start));
        else source.Play(Node.World.Backend.Audio, volume, loop, start);
        if (fadeDelay > 0) Run(Fade(source, 0, FadeOutTime, Math.Max(delay, 0) + fadeDelay, isStop: true));
        return source;
    }

    /// <summary>Plays the music of the current scene. In levels, it continues where it stopped, because a short level would only play its start.</summary>
    public void PlayCurrentSceneBgMusic()
    {
        ESceneType scene = GameManager.instance.Scene.CurrentSceneType;
        string name = GetSceneBgMusicName(scene);
        float start = scene == ESceneType.BattleScene ? stopped.GetValueOrDefault(name) : 0;
        MyAudioSource? music = PlayAudio(name, loop: true, volume: start > 0 ? 0 : 1, start: start);
        if (music is not null && start > 0) FadeAudio(music, 1, FadeInTime);
    }

    public void StopAllAudio() => Each(source =>
    {
        if (source is { AudioType: EAudioType.Bg, IsPlaying: true, Target: { } voice }) stopped[source.AudioName] = voice.Position;
        source.Stop();
    });

    public void StopAudio(EAudioType type) => Each(source => source.Stop(), type);

    public void StopAudio(string audioName) => GetAudio(audioName).ForEach(static source => source.Stop());

    /// <summary>Pauses or resumes a sound.</summary>
    public void PauseAudio(string audioName, bool isTrue) => GetAudio(audioName).ForEach(source => PauseAudio(source, isTrue));

    public void PauseAudio(MyAudioSource? source, bool isTrue)
    {
        if (source is not null && CheckIsAudioOpen(source.AudioType)) source.Pause(isTrue);
    }

    /// <summary>Fades a sound to a volume, and optionally stops it there.</summary>
    public void FadeAudio(string audioName, float volume, float seconds, float delay = 0, bool isStop = false) =>
        GetAudio(audioName).ForEach(source => FadeAudio(source, volume, seconds, delay, isStop));

    public void FadeAudio(MyAudioSource? source, float volume, float seconds, float delay = 0, bool isStop = false)
    {
        if (source is { IsPlaying: true }) Run(Fade(source, volume, seconds, delay, isStop));
        else LogUtil.LogError($"'{source?.AudioName}' can't fade: it is not playing");
    }

    public void ChangeVolume(string audioName, float volume) => GetAudio(audioName).ForEach(source => SetVolume(source, volume));

    public void ChangeAllAudioVolume(float volume, EAudioType? type = null) => Each(source => SetVolume(source, volume), type);

    public void SetAllAudioPitch(float pitch) => Each(source => SetAudioPitch(source, pitch));

    public void SetAudioPitch(string audioName, float pitch) => GetAudio(audioName).ForEach(source => SetAudioPitch(source, pitch));

    public void SetAudioPitch(MyAudioSource? source, float pitch) => source?.Pitch = pitch;

    /// <summary>Releases audio sources that have been idle for a while: a few now, and the others later.</summary>
    public void DoReleaseAudioCheck()
    {
        int released = 0;
        foreach (List<MyAudioSource> sources in _audioClips.Values)
        {
            for (int i = sources.Count - 1; i >= 0; i--)
            {
                if (!sources[i].IsUnused) continue;
                sources.RemoveAt(i);
                if (++released < MAX_DESTROY_PER_FRAME) continue;
                Delay(1, DoReleaseAudioCheck);
                return;
            }
        }
    }

    /// <summary>Lowers the music until a condition is met. Replaces the previous call, whose condition no longer raises the music.</summary>
    protected void LowerMusic(Func<bool> isOver)
    {
        lowered.ForEach(static routine => routine.Stop());
        lowered.Clear();
        Each(music => lowered.Add(Run(Lower(music, isOver))), EAudioType.Bg);
    }

    /// <summary>All audio sources of a sound.</summary>
    public List<MyAudioSource> GetAudio(string audioName) => _audioClips.GetValueOrDefault(audioName, []);

    public List<MyAudioSource> GetPlayingAudio() => [.. _audioClips.Values.SelectMany(static sources => sources).Where(static source => source.IsPlaying)];

    /// <summary>Determines the type of a sound from the prefix of its name.</summary>
    public static EAudioType GetAudioType(string audioName)
    {
        if (audioName.StartsWith(BG_PREFIX, StringComparison.Ordinal)) return EAudioType.Bg;
        if (!audioName.StartsWith(EFFECT_PREFIX, StringComparison.Ordinal))
            LogUtil.LogWarning($"The sound '{audioName}' is treated as an effect: rename it to {EFFECT_PREFIX}… or {BG_PREFIX}…");
        return EAudioType.Effect;
    }

    /// <summary>Whether a sound is not muted.</summary>
    public bool CheckIsAudioOpen(string audioName) => CheckIsAudioOpen(GetAudioType(audioName));

    public bool CheckIsAudioOpen(EAudioType type) => type == EAudioType.Bg ? _canPlayBgAudio : _canPlayEffectAudio;

    public virtual void LogOut() { }

    /// <summary>The name of a scene's music; empty if it has none.</summary>
    protected virtual string GetSceneBgMusicName(ESceneType sceneType) => "";

    /// <summary>Stores the setting.</summary>
    protected virtual void OnBgMusicStateChanged(bool isOn) => MemoryHelper.SetBgMusicState(isOn);

    protected virtual void OnEffectMusicStateChanged(bool isOn) => MemoryHelper.SetEffectMusicState(isOn);

    protected override void Created()
    {
        _canPlayBgAudio = MemoryHelper.GetBgMusicState();
        _canPlayEffectAudio = MemoryHelper.GetEffectMusicState();
    }

    IEnumerator Lower(MyAudioSource music, Func<bool> isOver)
    {
        yield return Fade(music, LoweredVolume, LowerTime, delay: 0, isStop: false);
        yield return Wait.Until(isOver);
        yield return Fade(music, 1, RiseTime, delay: 0, isStop: false);
    }

    IEnumerator Fade(MyAudioSource source, float volume, float seconds, float delay, bool isStop)
    {
        if (delay > 0) yield return Wait.For(delay);
        IVoice? voice = source.Target;
        float from = voice?.Volume ?? 0;
        for (float time = 0; time <= seconds;)
        {
            // The sound has ended or the source plays something else.
            if (voice is not { IsPlaying: true } || voice != source.Target) yield break;
            time += Node.World.Delta;
            voice.Volume = seconds > 0 ? float.Lerp(from, volume, Math.Min(1, time / seconds)) : volume;
            yield return null;
        }
        if (isStop && voice == source.Target) source.Stop();
    }

    void Each(Action<MyAudioSource> action, EAudioType? type = null)
    {
        foreach (List<MyAudioSource> sources in _audioClips.Values)
            foreach (MyAudioSource source in sources)
                if (type is null || source.AudioType == type) action(source);
    }

    static void SetVolume(MyAudioSource source, float volume)
    {
        if (source.Target is { } voice) voice.Volume = volume;
    }
}

/// <summary>This game's audio settings: the music of its scenes, and how soon each effect may start again.</summary>
public sealed class MyAudioHandler : AudioHandler
{
    /// <summary>Effects with a melody. The music is lowered while they play, since its beat and chords rarely match theirs.</summary>
    static readonly HashSet<string> Fanfares = ["sfx_LevelComplete_Music", "sfx_battleFailed", "sfx_ClaimAward_Appear", "sfx_Chapter_Unlock"];

    public override MyAudioSource? PlayAudio(string audioName, float delay = 0, bool loop = false,
        float volume = 1, float fadeDelay = 0, float limit = DefaultLimit, float start = 0)
    {
        if (string.IsNullOrEmpty(audioName)) return null;
        if (!ConfigUtil.ConfigAudioData.TryGetValue(audioName, out ConfigAudio? row) || !Util.FloatTryParse(row.Value, out limit)) limit = DefaultLimit;
        MyAudioSource? source = base.PlayAudio(audioName, delay, loop, volume, fadeDelay, limit, start);
        if (source is not null && Fanfares.Contains(audioName)) LowerMusic(AreFanfaresOver);
        return source;
    }

    bool AreFanfaresOver() => Fanfares.All(name => GetAudio(name).TrueForAll(static source => source.IsReadyToRelease));

    protected override string GetSceneBgMusicName(ESceneType sceneType) => sceneType switch
    {
        ESceneType.CityScene => "bgm_main",
        ESceneType.BattleScene => MemoryHelper.GetBattleBgm(),
        _ => "",
    };
}
