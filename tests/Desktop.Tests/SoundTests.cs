using System.Runtime.InteropServices;
using Engine;

namespace Desktop.Tests;

public class SoundTests
{
    /// <summary>Plays a tune over its end, as a long level does. A file stands in for the loudspeaker, and takes the tune ten times as fast.</summary>
    [Fact]
    public void A_tune_is_heard_as_it_was_written_and_goes_on_after_its_end()
    {
        AudioClip tune = LoadTune();
        int second = tune.Rate * tune.Channels;
        string record = Path.GetTempFileName();
        AudioServer.Choose("SDL_AUDIO_DRIVER", "disk");
        AudioServer.Choose("SDL_AUDIO_DISK_OUTPUT_FILE", record);
        AudioServer.Choose("SDL_AUDIO_DISK_TIMESCALE", "0.1");
        // A record is an error to it.
        AudioServer.Choose("SDL_LOGGING", "audio=quiet");
        using (var speaker = new Speaker())
        {
            IVoice voice = speaker.Play(tune, volume: 1, pitch: 1, loop: true);
            voice.Position = tune.Seconds - 2;
            Play(speaker, until: () => voice.Position is > 3 and < 10);
        }
        short[] heard = WithoutSilence(MemoryMarshal.Cast<byte, short>(File.ReadAllBytes(record)).ToArray()), written = Read(tune);
        File.Delete(record);

        short[] aroundEnd = WithoutSilence([.. written[^(second * 2)..], .. written[..(second * 10)]]);
        Assert.InRange(heard.Length, second * 4, aroundEnd.Length);
        Assert.Equal(aroundEnd[..heard.Length], heard);
    }

    /// <summary>The system's sound server ends and starts anew, as it does after an update.</summary>
    [LinuxFact("pulseaudio")]
    public async Task Music_goes_on_with_the_next_sound_server()
    {
        var first = new AudioServer();
        using var speaker = new Speaker();
        IVoice voice = speaker.Play(LoadTune(), volume: 1, pitch: 1, loop: true);
        await AssertHeard(speaker, first);
        first.Crash();
        // The game plays on without any server.
        Play(speaker, until: () => voice.Position > 15);

        using var second = new AudioServer();
        await AssertHeard(speaker, second);
        speaker.Dispose();
    }

    [LinuxFact("pulseaudio")]
    public async Task Who_has_no_loudspeaker_plays_in_silence_until_one_is_plugged_in()
    {
        using var server = new AudioServer(withOutput: false);
        using var speaker = new Speaker();
        speaker.Play(LoadTune(), volume: 1, pitch: 1, loop: true);
        for (int step = 0; step < 700; step++) speaker.Step();
        server.AddOutput();
        await AssertHeard(speaker, server);
    }

    static AudioClip LoadTune() => Bundle.Open(Path.Combine(AppContext.BaseDirectory, "content", "AssetBundles", "common.ab")).Load<AudioClip>("bgm_battle")!;

    /// <summary>A busy machine may take its time for it.</summary>
    static void Play(Speaker speaker, Func<bool> until) => Assert.True(SpinWait.SpinUntil(() =>
    {
        speaker.Step();
        return until();
    }, TimeSpan.FromMinutes(1)));

    static async Task AssertHeard(Speaker speaker, AudioServer server)
    {
        Task loud = server.Hear(louderThan: 3000);
        Play(speaker, until: () => loud.IsCompleted);
        await loud;
    }

    /// <summary>Where a busy machine had nothing ready there is silence.</summary>
    static short[] WithoutSilence(short[] samples) => Array.FindAll(samples, static sample => sample != 0);

    static short[] Read(AudioClip clip)
    {
        var all = new List<short>();
        var buffer = new short[AudioClip.PieceLength * clip.Channels];
        for (int piece = 0; all.Count < clip.Length * clip.Channels; piece++) all.AddRange(clip.Read(piece, buffer));
        return [.. all];
    }
}
