namespace SoundKit;

/// <summary>A piece of music that loops: its tracks, its length in samples and its overall loudness.</summary>
sealed record Tune(string Name, string Source, IReadOnlyList<Track> Tracks, int Length, float Level) : IRecipe
{
    /// <summary>Music is quieter than effects.</summary>
    public const float DefaultLevel = -24;

    /// <summary>Half of the headroom is reserved for effects that play over the music.</summary>
    const float Ceiling = 0.5f;

    public string File => Name + ".qoa";

    public byte[] Render() => QoaFile.Write(Play());

    /// <summary>Mixes the tune. Its parts are balanced by their loudest second.</summary>
    public Signal Play() => new Mixdown(2, Length, RoomSize: 1.7f, RoomRing: 1.1f, Window: 1, DefaultLevel + Level, Ceiling).Render(Tracks);
}
