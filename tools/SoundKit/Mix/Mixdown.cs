using System.Buffers;

namespace SoundKit;

/// <summary>Mixes tracks into one signal. With length 0, it lasts until the last note has faded. Window is the time over which loudness is measured.</summary>
sealed record Mixdown(int Channels, int Length, float RoomSize, float RoomRing, float Window, float Level, float Ceiling)
{
    const int NotesAtOnce = 64;

    /// <summary>The reverb is quieter than the signal sent to it.</summary>
    const float RoomLevel = 0.4f;

    public Signal Render(IReadOnlyList<Track> tracks)
    {
        bool loops = Length > 0;
        int length = loops ? Length : tracks.Max(track => track.End) + Instrument.Samples(RoomRing);
        var mix = new Signal(Channels, length, loops);
        var voice = new Signal(1, length, loops);
        var send = new float[length];
        foreach (Track track in tracks)
        {
            voice.Clear();
            Play(track, voice);
            float[] samples = voice.Channels[0];
            float level = Loudness.FromDecibels(track.Gain - Loudness.Measure(voice, Window)), toRoom = level * track.Room * RoomLevel;
            mix.Mix(samples, level, track.Pan, track.Start, track.PanEnd);
            for (int i = 0; i < samples.Length; i++) send[i] += samples[i] * toRoom;
        }
        Room.Fill(mix, send, RoomSize, RoomRing);
        if (!loops) mix.Trim(mix.Peak() * 0.002f, 0.02f);
        mix.Scale(Loudness.FromDecibels(Level - Loudness.Measure(mix, loops ? mix.Seconds : Window)));
        Limiter.Apply(mix, Ceiling);
        return mix;
    }

    /// <summary>Renders notes in parallel but adds them in order, so that every build produces the same file.</summary>
    static void Play(Track track, Signal voice)
    {
        var sounds = new float[NotesAtOnce][];
        var lengths = new int[NotesAtOnce];
        for (int first = 0; first < track.Notes.Count; first += NotesAtOnce)
        {
            int count = Math.Min(NotesAtOnce, track.Notes.Count - first);
            Parallel.For(0, count, i =>
            {
                Stroke stroke = track.Notes[first + i].Stroke(first + i);
                lengths[i] = Instrument.Samples(track.Instrument.Ring(stroke));
                sounds[i] = ArrayPool<float>.Shared.Rent(lengths[i]);
                Span<float> samples = sounds[i].AsSpan(0, lengths[i]);
                samples.Clear();
                track.Instrument.Play(samples, stroke);
                foreach (ref float sample in samples) sample *= stroke.Strength;
            });
            for (int i = 0; i < count; i++)
            {
                voice.Add(sounds[i].AsSpan(0, lengths[i]), track.Notes[first + i].Start);
                ArrayPool<float>.Shared.Return(sounds[i]);
            }
        }
    }
}
