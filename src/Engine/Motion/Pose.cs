using System.Numerics;

namespace Engine;

/// <summary>What a motion adds to a thing's own place and look. A fresh pose changes nothing.</summary>
public sealed class Pose
{
    /// <summary>Further than any part of a figure moves in place.</summary>
    const float Afar = 300;

    public Vector2 Position;
    public Vector2 Scale = Vector2.One;
    public float Rotation;
    /// <summary>Whether the thing is seen; none leaves it as it was made.</summary>
    public bool? Shown;

    /// <summary>Name of another sprite to show.</summary>
    public string? Sprite;

    public Paint Paint = Paint.Plain;

    /// <summary>How a button gives way under the pointer: its size and how far it sinks. Motions leave this alone.</summary>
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

    /// <summary>Goes back towards an earlier pose: by nothing at a share of 1, all the way at 0. What can't be half is left alone.</summary>
    public void Blend(Pose before, float share)
    {
        // Who enters from afar is not dragged there first.
        if (Vector2.Distance(before.Position, Position) < Afar) Position = Vector2.Lerp(before.Position, Position, share);
        Scale = Vector2.Lerp(before.Scale, Scale, share);
        // The short way round.
        Rotation -= MathF.IEEERemainder(Rotation - before.Rotation, 360) * (1 - share);
        Paint = Paint with
        {
            Tint = Color.Lerp(before.Paint.Tint, Paint.Tint, share),
            Grey = float.Lerp(before.Paint.Grey, Paint.Grey, share),
            Glow = float.Lerp(before.Paint.Glow, Paint.Glow, share),
            Flash = float.Lerp(before.Paint.Flash, Paint.Flash, share),
        };
    }

    /// <summary>The change of place, size and angle as a matrix.</summary>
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
