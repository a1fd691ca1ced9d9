namespace SoundKit;

/// <summary>A piece of music that loops: its tracks, its length in samples and how loud it is on the whole.</summary>
sealed record Tune(string Name, string Source, IReadOnlyList<Track> Tracks, int Length, float Level) : IRecipe
{
    /// <summary>Music lies under the effects.</summary>
    public const float UsualLevel = -24;

    /// <summary>Half of the way up belongs to the effects that play above it.</summary>
    const float Ceiling = 0.5f;

    public string File => Name + ".qoa";

    public byte[] Render() => QoaFile.Write(Play());

    /// <summary>Parts are balanced by their loudest second.</summary>
    public Signal Play() => new Mixdown(2, Length, RoomSize: 1.7f, RoomRing: 1.1f, Window: 1, UsualLevel + Level, Ceiling).Render(Tracks);
}
