using System.Numerics;

namespace Engine;

/// <summary>A skeletal figure: its movable parts, back to front, and its motions.</summary>
public sealed class FigureData
{
    public required string Name { get; init; }

    /// <summary>The size of the whole picture in canvas units.</summary>
    public required Vector2 Size { get; init; }

    public List<FigurePart> Parts { get; } = [];

    /// <summary>Other looks by name, each with the sprites of the parts that it changes.</summary>
    public Dictionary<string, Dictionary<string, string>> Skins { get; } = [];

    public required MotionSet Motions { get; init; }
}

/// <summary>One part. Its pivot is measured from the lower left corner of the picture.</summary>
public sealed record FigurePart(string Name, string Sprite, Vector2 Pivot, string? Parent, bool Hidden);
