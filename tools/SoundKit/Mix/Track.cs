namespace SoundKit;

/// <summary>One note of a track. Times are in seconds.</summary>
readonly record struct Note(float Time, Slide Hertz, float Length, float Strength)
{
    public int Start => (int)(Time * Instrument.Rate);

    public Stroke Stroke(int number) => new(Hertz, Length, Strength, new Random(number + 1));
}

/// <summary>Everything that one instrument plays in a sound or tune. Gain is its loudness relative to the other tracks, whatever the instrument.</summary>
sealed record Track(Instrument Instrument, List<Note> Notes, float Gain, Slide Pan, float Room)
{
    public int Start => Notes.Min(note => note.Start);

    /// <summary>The sample at which panning ends: that of the last note, or the end of the only one.</summary>
    public int PanEnd => Notes.Max(note => note.Start) is var last && last > Start ? last : End;

    /// <summary>The sample at which the last note has faded.</summary>
    public int End => Notes.Max(note => note.Start + Instrument.Samples(Instrument.Ring(note.Stroke(0))));
}
