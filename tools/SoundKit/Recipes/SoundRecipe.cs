namespace SoundKit;

/// <summary>A sound effect: its layers, and its loudness relative to other effects.</summary>
sealed record SoundRecipe(string Name, string Source, IReadOnlyList<Line> Lines, int Climb, IReadOnlyList<Track> Tracks, float Level) : IRecipe
{
    /// <summary>Effects are measured by their loudest eighth of a second, about the time over which we judge the loudness of a short sound.</summary>
    public const float Window = 0.125f;

    /// <summary>The default loudness. Several effects at once must still stay below the ceiling.</summary>
    public const float DefaultLevel = -18;

    /// <summary>-4.5 dB, because several effects often start in the same frame.</summary>
    const float Ceiling = 0.6f;

    public string File => Name + ".wav";

    public byte[] Render() => WaveFile.Write(Play());

    public Signal Play()
    {
        // One channel is enough if nothing is panned.
        int channels = Tracks.Any(track => track.Pan != 0) ? 2 : 1;
        return new Mixdown(channels, 0, RoomSize: 1, RoomRing: 0.35f, Window, DefaultLevel + Level, Ceiling).Render(Tracks);
    }
}

/// <summary>A recipe that is rendered into one file.</summary>
interface IRecipe
{
    string Name { get; }

    /// <summary>All lines that affect the result.</summary>
    string Source { get; }

    string File { get; }

    byte[] Render();
}
