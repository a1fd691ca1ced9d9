namespace SoundKit;

/// <summary>A sound effect: its layers and how loud it is beside other effects.</summary>
sealed record SoundRecipe(string Name, string Source, IReadOnlyList<Line> Lines, int Climb, IReadOnlyList<Track> Tracks, float Level) : IRecipe
{
    /// <summary>Effects are measured by their loudest eighth of a second: about the time in which ears judge a short sound.</summary>
    public const float Window = 0.125f;

    /// <summary>How loud an effect is that says nothing else. Several at once must still fit under the ceiling.</summary>
    public const float UsualLevel = -18;

    /// <summary>-1.5 dB: what lies between two samples can rise a little above them.</summary>
    const float Ceiling = 0.84f;

    public string File => Name + ".wav";

    public byte[] Render() => WaveFile.Write(Play());

    public Signal Play()
    {
        // Without anything at the sides one channel does.
        int channels = Tracks.Any(track => track.Pan != 0) ? 2 : 1;
        return new Mixdown(channels, 0, RoomSize: 1, RoomRing: 0.35f, Window, UsualLevel + Level, Ceiling).Render(Tracks);
    }
}

/// <summary>Something that becomes one file.</summary>
interface IRecipe
{
    string Name { get; }

    /// <summary>Every line that it depends on.</summary>
    string Source { get; }

    string File { get; }

    byte[] Render();
}
