using System.Numerics;

namespace Engine;

/// <summary>The changes that a motion makes to the position and look of a node or part. A new pose changes nothing.</summary>
public sealed class Pose
{
    /// <summary>A distance larger than any movement within a figure, which only occurs if a motion starts outside the screen.</summary>
    const float Afar = 300;

    public Vector2 Position;
    public Vector2 Scale = Vector2.One;
    public float Rotation;
    /// <summary>Whether it is visible. Null leaves this unchanged.</summary>
    public bool? Shown;

    /// <summary>The name of another sprite to show.</summary>
    public string? Sprite;

    public Paint Paint = Paint.Plain;

    /// <summary>The reaction of a pressed button: its scale and how far it sinks. Motions don't change these.</summary>
    internal Vector2 Press = Vector2.One;
    internal float Sink;

    public void Reset()
    {
        Position = Vector2.Zero;
        Scale = Vector2.One;
        Rotation = 0;
        Shown = null;
        Sprite = null;
        Paint = Paint.Plain;
    }

    public Pose Copy() => (Pose)MemberwiseClone();

    /// <summary>Interpolates from an earlier pose (0) to this one (1). Values that can't be interpolated stay as they are.</summary>
    public void Blend(Pose before, float share)
    {
        // If the new motion starts far away, don't begin it at the earlier position.
        if (Vector2.Distance(before.Position, Position) < Afar) Position = Vector2.Lerp(before.Position, Position, share);
        Scale = Vector2.Lerp(before.Scale, Scale, share);
        // Rotate the shorter way.
        Rotation -= MathF.IEEERemainder(Rotation - before.Rotation, 360) * (1 - share);
        Paint = Paint with
        {
            Tint = Color.Lerp(before.Paint.Tint, Paint.Tint, share),
            Grey = float.Lerp(before.Paint.Grey, Paint.Grey, share),
            Glow = float.Lerp(before.Paint.Glow, Paint.Glow, share),
            Flash = float.Lerp(before.Paint.Flash, Paint.Flash, share),
        };
    }

    /// <summary>Combines a position, scale and rotation with the changes of this pose into a matrix.</summary>
    public Matrix3x2 Matrix(Vector2 place, Vector2 scale, float rotation)
    {
        place += new Vector2(Position.X, Position.Y + Sink);
        scale *= Scale * Press;
        rotation += Rotation;
        if (rotation == 0) return new Matrix3x2(scale.X, 0, 0, scale.Y, place.X, place.Y);
        (float sin, float cos) = MathF.SinCos(rotation * MathF.PI / 180);
        return new Matrix3x2(scale.X * cos, scale.X * sin, -scale.Y * sin, scale.Y * cos, place.X, place.Y);
    }
}
