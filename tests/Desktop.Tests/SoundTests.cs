using System.Runtime.InteropServices;
using Engine;

namespace Desktop.Tests;

public class SoundTests
{
    /// <summary>Plays a tune past its end, as in a long level.</summary>
    [Fact]
    public void A_tune_is_played_unchanged_and_loops()
    {
        AudioClip tune = LoadTune();
        int second = tune.Rate * tune.Channels;
        short[] written = Read(tune), heard = Record(speaker =>
        {
            IVoice voice = speaker.Play(tune, volume: 1, pitch: 1, loop: true);
            voice.Position = tune.Seconds - 2;
            Play(speaker, until: () => voice.Position is > 3 and < 10);
            // Unlike a playing sound, a paused one isn't faded out when the output is closed.
            voice.Pause();
        });

        short[] aroundEnd = WithoutSilence([.. written[^(second * 2)..], .. written[..(second * 10)]]);
        Assert.InRange(heard.Length, second * 4, aroundEnd.Length);
        Assert.Equal(aroundEnd[..heard.Length], heard);
    }

    [Fact]
    public void A_stopped_sound_fades_out_without_a_click()
    {
        short[] heard = Record(speaker =>
        {
            IVoice voice = speaker.Play(LoadTune(), volume: 1, pitch: 1, loop: true);
            Play(speaker, until: () => voice.Position > 3);
            voice.Stop();
            Thread.Sleep(200);
        });
        Assert.InRange(heard[^1], -100, 100);
    }

    /// <summary>The system's sound server stops and restarts, as it does after an update.</summary>
    [LinuxFact("pulseaudio")]
    public async Task Music_continues_after_the_sound_server_restarts()
    {
        var first = new AudioServer();
        using var speaker = new AudioOutput();
        IVoice voice = speaker.Play(LoadTune(), volume: 1, pitch: 1, loop: true);
        await AssertHeard(speaker, first);
        first.Crash();
        // Playback continues without a server.
        Play(speaker, until: () => voice.Position > 15);

        using var second = new AudioServer();
        await AssertHeard(speaker, second);
        speaker.Dispose();
    }

    [LinuxFact("pulseaudio")]
    public async Task Playback_is_silent_until_an_output_device_is_connected()
    {
        using var server = new AudioServer(withOutput: false);
        using var speaker = new AudioOutput();
        speaker.Play(LoadTune(), volume: 1, pitch: 1, loop: true);
        for (int step = 0; step < 700; step++) speaker.Step();
        server.AddOutput();
        await AssertHeard(speaker, server);
    }

    static AudioClip LoadTune() => Bundle.Open(Path.Combine(AppContext.BaseDirectory, "content", "AssetBundles", "common.ab")).Load<AudioClip>("bgm_battle")!;

    /// <summary>Returns what is heard. The sound goes to a file instead of a speaker, at ten times the speed.</summary>
    static short[] Record(Action<AudioOutput> play)
    {
        string record = Path.GetTempFileName();
        AudioServer.Choose("SDL_AUDIO_DRIVER", "disk");
        AudioServer.Choose("SDL_AUDIO_DISK_OUTPUT_FILE", record);
        AudioServer.Choose("SDL_AUDIO_DISK_TIMESCALE", "0.1");
        // SDL logs recording to a file as an error.
        AudioServer.Choose("SDL_LOGGING", "audio=quiet");
        using (var speaker = new AudioOutput()) play(speaker);
        short[] heard = WithoutSilence(MemoryMarshal.Cast<byte, short>(File.ReadAllBytes(record)).ToArray());
        File.Delete(record);
        return heard;
    }

    /// <summary>Plays until a condition is met, which may take a while on a busy machine.</summary>
    static void Play(AudioOutput speaker, Func<bool> until) => Assert.True(SpinWait.SpinUntil(() =>
    {
        speaker.Step();
        return until();
    }, TimeSpan.FromMinutes(1)));

    static async Task AssertHeard(AudioOutput speaker, AudioServer server)
    {
        Task loud = server.Hear(louderThan: 3000);
        Play(speaker, until: () => loud.IsCompleted);
        await loud;
    }

    /// <summary>Removes the silence that occurs when a busy machine doesn't deliver samples in time.</summary>
    static short[] WithoutSilence(short[] samples) => Array.FindAll(samples, static sample => sample != 0);

    static short[] Read(AudioClip clip)
    {
        var all = new List<short>();
        var buffer = new short[AudioClip.PieceLength * clip.Channels];
        for (int piece = 0; all.Count < clip.Length * clip.Channels; piece++) all.AddRange(clip.Read(piece, buffer));
        return [.. all];
    }
}
