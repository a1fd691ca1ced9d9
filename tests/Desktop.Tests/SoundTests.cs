using Engine;

namespace Desktop.Tests;

public class SoundTests
{
    const int Second = AudioServer.Rate * AudioServer.Channels, Passage = Second / 2, Moment = Second / 20;

    /// <summary>Plays a tune over its end, as a long level does, and compares its loudness from moment to moment.</summary>
    [LinuxFact("pulseaudio")]
    public async Task A_tune_is_heard_as_it_was_written_and_goes_on_after_its_end()
    {
        AudioClip tune = LoadTune();
        using var server = new AudioServer();
        using var speaker = new Speaker();
        IVoice voice = speaker.Play(tune, volume: 1, pitch: 1, loop: true);
        voice.Position = tune.Seconds - 2;
        short[] heard = await Hear(speaker, server, seconds: 5), written = Read(tune);

        // A busy machine may leave gaps, so each passage is looked for by itself. Most of them lie behind the end.
        short[] aroundEnd = [.. written[^(Second * 3)..], .. written[..(Second * 6)]];
        int known = Enumerable.Range(0, heard.Length / Passage).Count(i => Strangeness(heard.AsSpan(i * Passage, Passage), aroundEnd) < 0.15);
        Assert.InRange(known, 7, 10);
    }

    /// <summary>The system's sound server ends and starts anew, as it does after an update.</summary>
    [LinuxFact("pulseaudio")]
    public async Task Music_goes_on_with_the_next_sound_server()
    {
        var first = new AudioServer();
        using var speaker = new Speaker();
        IVoice voice = speaker.Play(LoadTune(), volume: 1, pitch: 1, loop: true);
        await Hear(speaker, first, seconds: 1);
        first.Dispose();
        await Task.Delay(500);
        // Half a minute of play without any server.
        for (int step = 0; step < 1800; step++) speaker.Step();
        Assert.InRange(voice.Position, 15, 35);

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

    static async Task AssertHeard(Speaker speaker, AudioServer server)
    {
        for (int step = 0; step < 600; step++) speaker.Step();
        short[] heard = await Hear(speaker, server, seconds: 2);
        Assert.True(heard.Max() > 3000, "Nothing is heard");
    }

    static AudioClip LoadTune() => Bundle.Open(Path.Combine(AppContext.BaseDirectory, "content", "AssetBundles", "common.ab")).Load<AudioClip>("bgm_battle")!;

    static async Task<short[]> Hear(Speaker speaker, AudioServer server, int seconds)
    {
        Task<short[]> record = server.Record(seconds);
        for (int step = 0; step < 2000 && !record.IsCompleted; step++)
        {
            speaker.Step();
            await Task.Delay(15);
        }
        return await record.WaitAsync(TimeSpan.Zero);
    }

    static short[] Read(AudioClip clip)
    {
        var all = new List<short>();
        var buffer = new short[AudioClip.PieceLength * clip.Channels];
        for (int piece = 0; all.Count < clip.Length * clip.Channels; piece++) all.AddRange(clip.Read(piece, buffer));
        return [.. all];
    }

    /// <summary>How much the loudness of a passage differs from the place that is most like it, as a share of its own.</summary>
    static double Strangeness(ReadOnlySpan<short> passage, short[] whole)
    {
        double[] loud = Loudness(passage);
        double least = double.MaxValue;
        for (int from = 0; from <= whole.Length - Passage; from += Second / 200)
            least = Math.Min(least, Loudness(whole.AsSpan(from, Passage)).Zip(loud, (a, b) => Math.Abs(a - b)).Sum());
        return least / (loud.Sum() + 1);
    }

    static double[] Loudness(ReadOnlySpan<short> samples)
    {
        var loud = new double[samples.Length / Moment];
        for (int i = 0; i < samples.Length; i++) loud[i / Moment] += Math.Abs((int)samples[i]);
        return loud;
    }
}
