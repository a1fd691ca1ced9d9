/*
 * Plays clips through raylib in two ways. Short clips are decoded once, kept in the clip and
 * played through aliases, while streamed clips are decoded bit by bit from a private copy of their
 * data. Play adds a voice to one of two lists, and Step, which must run regularly, advances the
 * voices and frees those that have ended. Callers may hold a voice longer than that, so each voice
 * has a stopped flag that keeps later calls away from freed native objects.
 */
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Engine;

/// <summary>The machine's loudspeaker.</summary>
sealed unsafe class RaylibAudio : IAudio, IDisposable
{
    readonly List<SoundVoice> sounds = [];
    readonly List<MusicVoice> streams = [];

    /// <summary>Opens the sound card. Says so and returns none where there is none.</summary>
    public static RaylibAudio? TryOpen()
    {
        SoundCardErrors.Silence();
        Raylib.InitAudioDevice();
        if (Raylib.IsAudioDeviceReady()) return new RaylibAudio();
        Log.Warning("No sound card answers: the game plays without sound.");
        return null;
    }

    public IVoice Play(AudioClip clip, float volume, float pitch, bool loop)
    {
        if (clip.IsStreamed)
        {
            var stream = new MusicVoice(clip, volume, pitch, loop);
            streams.Add(stream);
            return stream;
        }
        // The first playback decodes the clip, and later ones reuse the result. The wave can go at
        // once because the sound has its own copy of the samples.
        if (clip.Loaded is not Sound source)
        {
            Wave wave = Raylib.LoadWaveFromMemory(".wav", clip.Data);
            source = Raylib.LoadSoundFromWave(wave);
            Raylib.UnloadWave(wave);
            clip.Loaded = source;
        }
        // An alias shares the samples of its source but has its own volume, pitch and position, so
        // one clip can sound several times at once. The source must stay loaded as long as an
        // alias uses it.
        var voice = new SoundVoice(Raylib.LoadSoundAlias(source), volume, pitch, loop);
        sounds.Add(voice);
        return voice;
    }

    public void Step()
    {
        // Runs backwards, so that a removal shifts only voices that were already visited.
        for (int i = sounds.Count - 1; i >= 0; i--)
        {
            if (!sounds[i].Step()) continue;
            sounds[i].Free();
            sounds.RemoveAt(i);
        }
        for (int i = streams.Count - 1; i >= 0; i--)
        {
            if (!streams[i].Step()) continue;
            streams[i].Free();
            streams.RemoveAt(i);
        }
    }

    public void Dispose()
    {
        // Voices go before the device, since their native buffers belong to it.
        foreach (SoundVoice sound in sounds) sound.Free();
        foreach (MusicVoice stream in streams) stream.Free();
        Raylib.CloseAudioDevice();
    }

    sealed class SoundVoice : IVoice
    {
        readonly Sound sound;
        readonly bool loop;
        float volume, pitch;
        bool paused, stopped;

        public SoundVoice(Sound sound, float volume, float pitch, bool loop)
        {
            this.sound = sound;
            this.loop = loop;
            // The setters pass the values on to raylib, so they are in force before the first
            // sample is heard.
            Volume = volume;
            Pitch = pitch;
            Raylib.PlaySound(sound);
        }

        public bool IsPlaying => !stopped && !paused && Raylib.IsSoundPlaying(sound);

        public float Volume
        {
            get => volume;
            set
            {
                volume = value;
                if (!stopped) Raylib.SetSoundVolume(sound, value);
            }
        }

        public float Pitch
        {
            get => pitch;
            set
            {
                pitch = value;
                if (!stopped) Raylib.SetSoundPitch(sound, value);
            }
        }

        /// <summary>Counted in steps. Short sounds are played from their start only.</summary>
        public float Position { get; set; }

        public void Pause()
        {
            if (stopped) return;
            paused = true;
            Raylib.PauseSound(sound);
        }

        public void Resume()
        {
            if (stopped) return;
            paused = false;
            Raylib.ResumeSound(sound);
        }

        public void Stop()
        {
            if (!stopped) Raylib.StopSound(sound);
            stopped = true;
        }

        /// <summary>Whether it has ended.</summary>
        public bool Step()
        {
            if (stopped) return true;
            // Must come before the question to raylib, which reports a paused sound as not
            // playing. It would be freed as ended.
            if (paused) return false;
            // At pitch 2 the position grows by two step times per step, as the clip is used up
            // twice as fast.
            Position += World.StepTime * pitch;
            if (Raylib.IsSoundPlaying(sound)) return false;
            if (!loop) return true;
            // An alias doesn't repeat by itself. The restart happens in the first step that finds
            // it silent.
            Position = 0;
            Raylib.PlaySound(sound);
            return false;
        }

        public void Free()
        {
            // Sets the flag too, so a caller that still holds this voice can't reach the unloaded
            // alias.
            Stop();
            Raylib.UnloadSoundAlias(sound);
        }
    }

    sealed class MusicVoice : IVoice
    {
        readonly byte* data;
        readonly Music music;
        float volume, pitch;
        bool paused, stopped;

        public MusicVoice(AudioClip clip, float volume, float pitch, bool loop)
        {
            // The stream reads from this memory for as long as it plays.
            data = (byte*)NativeMemory.Alloc((nuint)clip.Data.Length);
            clip.Data.CopyTo(new Span<byte>(data, clip.Data.Length));
            // The data has no file name, so its first four bytes choose the decoder.
            using var type = (clip.Data.AsSpan().StartsWith("qoaf"u8) ? ".qoa" : ".wav").ToUtf8Buffer();
            music = Raylib.LoadMusicStreamFromMemory(type.AsPointer(), data, clip.Data.Length);
            // Raylib repeats the stream itself, so Step has no case for loops.
            music.Looping = loop;
            Volume = volume;
            Pitch = pitch;
            Raylib.PlayMusicStream(music);
        }

        public bool IsPlaying => !stopped && !paused && Raylib.IsMusicStreamPlaying(music);

        public float Volume
        {
            get => volume;
            set
            {
                volume = value;
                if (!stopped) Raylib.SetMusicVolume(music, value);
            }
        }

        public float Pitch
        {
            get => pitch;
            set
            {
                pitch = value;
                if (!stopped) Raylib.SetMusicPitch(music, value);
            }
        }

        public float Position
        {
            // After the stop the stream may be unloaded, so it isn't asked any more.
            get => stopped ? 0 : Raylib.GetMusicTimePlayed(music);
            set
            {
                if (!stopped) Raylib.SeekMusicStream(music, value);
            }
        }

        public void Pause()
        {
            if (stopped) return;
            paused = true;
            Raylib.PauseMusicStream(music);
        }

        public void Resume()
        {
            if (stopped) return;
            paused = false;
            Raylib.ResumeMusicStream(music);
        }

        public void Stop()
        {
            if (!stopped) Raylib.StopMusicStream(music);
            stopped = true;
        }

        /// <summary>Whether it has ended.</summary>
        public bool Step()
        {
            if (stopped) return true;
            if (paused) return false;
            // Decodes the next piece into the buffers that were played. If steps fail to come for
            // too long, the music breaks off.
            Raylib.UpdateMusicStream(music);
            return !Raylib.IsMusicStreamPlaying(music);
        }

        public void Free()
        {
            Stop();
            // The stream has to go first, because it reads from the memory that is freed next.
            Raylib.UnloadMusicStream(music);
            NativeMemory.Free(data);
        }
    }
}
