using Engine;

namespace Desktop.Tests;

public class SoundTests
{
    const int Second = AudioServer.Rate * AudioServer.Channels, Passage = Second / 2, Moment = Second / 20;

    /// <summary>Plays a tune over its end, as a long level does, and compares its loudness from moment to moment.</summary>
    [HeardFact]
    public async Task A_tune_is_heard_as_it_was_written_and_goes_on_after_its_end()
    {
        AudioClip tune = Bundle.Open(Path.Combine(AppContext.BaseDirectory, "content", "AssetBundles", "common.ab")).Load<AudioClip>("bgm_battle")!;
        using var server = new AudioServer();
        using Speaker speaker = Speaker.TryOpen()!;
        IVoice voice = speaker.Play(tune, volume: 1, pitch: 1, loop: true);
        voice.Position = tune.Seconds - 2;
        Task<short[]> record = server.Record(seconds: 5);
        for (int step = 0; step < 2000 && !record.IsCompleted; step++)
        {
            speaker.Step();
            await Task.Delay(15);
        }
        short[] heard = await record.WaitAsync(TimeSpan.Zero), written = Read(tune);

        // A busy machine may leave gaps, so each passage is looked for by itself. Most of them lie behind the end.
        short[] aroundEnd = [.. written[^(Second * 3)..], .. written[..(Second * 6)]];
        int known = Enumerable.Range(0, heard.Length / Passage).Count(i => Strangeness(heard.AsSpan(i * Passage, Passage), aroundEnd) < 0.15);
        Assert.InRange(known, 7, 10);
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
