using System.Numerics;

namespace Engine;

/// <summary>A skeletal figure: a thing drawn in movable parts, back to front, with the motions that it knows.</summary>
public sealed class FigureData
{
    public required string Name { get; init; }

    /// <summary>Size of the whole picture in canvas units.</summary>
    public required Vector2 Size { get; init; }

    public List<FigurePart> Parts { get; } = [];

    /// <summary>Other looks: by name, which parts show which sprites.</summary>
    public Dictionary<string, Dictionary<string, string>> Skins { get; } = [];

    public required MotionSet Motions { get; init; }
}

/// <summary>One part: its pivot is measured from the picture's lower left corner.</summary>
public sealed record FigurePart(string Name, string Sprite, Vector2 Pivot, string? Parent, bool Hidden);
