namespace SoundKit;

/// <summary>One note of a track, in seconds.</summary>
readonly record struct Note(float Time, Slide Hertz, float Length, float Strength)
{
    public int Start => (int)(Time * Instrument.Rate);

    public Stroke Stroke(int number) => new(Hertz, Length, Strength, new Random(number + 1));
}

/// <summary>All that one instrument plays in a sound or a tune. Gain says how loud it is beside the others, whatever the instrument.</summary>
sealed record Track(Instrument Instrument, List<Note> Notes, float Gain, Slide Pan, float Room)
{
    public int Start => Notes.Min(note => note.Start);

    /// <summary>Where its way from side to side ends: with the last note, or through the only one.</summary>
    public int PanEnd => Notes.Max(note => note.Start) is var last && last > Start ? last : End;

    /// <summary>The sample at which its last note has rung out.</summary>
    public int End => Notes.Max(note => note.Start + Instrument.Samples(Instrument.Ring(note.Stroke(0))));
}
