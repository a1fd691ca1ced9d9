using System.Numerics;

namespace Engine;

/// <summary>An animation clip: keyframe tracks for one or more nodes or parts of a figure, and named events.</summary>
public sealed class Motion
{
    public required string Name { get; init; }

    /// <summary>The duration of one pass in seconds.</summary>
    public required float Length { get; init; }

    /// <summary>Whether the motion repeats. The caller that plays it can override this.</summary>
    public bool Loops { get; init; }

    public required Track[] Tracks { get; init; }

    /// <summary>The events, sorted by time.</summary>
    public MotionEvent[] Events { get; init; } = [];
}

public readonly record struct MotionEvent(float Time, string Name);

/// <summary>A group of motions by name.</summary>
public sealed class MotionSet(string name)
{
    public string Name => name;
    public Dictionary<string, Motion> Motions { get; } = [];
}

/// <summary>The property that a track changes.</summary>
public enum TrackKind { Position, X, Y, Scale, Rotation, Alpha, Color, Show, Sprite, Grey, Glow, Flash, Shine }

/// <summary>The values of one property of one node or part over time.</summary>
public sealed class Track
{
    /// <summary>The path from the node that plays the motion to the one that changes. Empty for the same node.</summary>
    public required string Path { get; init; }

    public required TrackKind Kind { get; init; }
    public required Key[] Keys { get; init; }

    /// <summary>A keyframe: a value at a time, and the easing that leads to it.</summary>
    public readonly record struct Key(float Time, Vector4 Value, Ease Ease, string? Name = null);

    /// <summary>Applies the value at the given time to a pose.</summary>
    public void Apply(Pose pose, float time)
    {
        int next = 0;
        while (next < Keys.Length && Keys[next].Time <= time) next++;
        Vector4 value;
        if (next == 0) value = Keys[0].Value;
        else if (next == Keys.Length) value = Keys[^1].Value;
        else
        {
            Key from = Keys[next - 1], to = Keys[next];
            value = Vector4.Lerp(from.Value, to.Value, to.Ease((time - from.Time) / (to.Time - from.Time)));
        }
        switch (Kind)
        {
            case TrackKind.Position: pose.Position = new Vector2(value.X, value.Y); break;
            case TrackKind.X: pose.Position.X = value.X; break;
            case TrackKind.Y: pose.Position.Y = value.X; break;
            case TrackKind.Scale: pose.Scale = new Vector2(value.X, value.Y); break;
            case TrackKind.Rotation: pose.Rotation = value.X; break;
            case TrackKind.Alpha: pose.Paint.Tint = pose.Paint.Tint with { A = value.X }; break;
            case TrackKind.Color: pose.Paint.Tint = new Color(value.X, value.Y, value.Z, pose.Paint.Tint.A); break;
            case TrackKind.Grey: pose.Paint.Grey = value.X; break;
            case TrackKind.Glow: pose.Paint.Glow = value.X; break;
            case TrackKind.Flash: pose.Paint.Flash = value.X; break;
            case TrackKind.Shine: pose.Paint.Shine = value.X; break;
            case TrackKind.Show: pose.Shown = Keys[Math.Max(next - 1, 0)].Value.X > 0.5f; break;
            case TrackKind.Sprite: pose.Sprite = Keys[Math.Max(next - 1, 0)].Name; break;
        }
    }
}
