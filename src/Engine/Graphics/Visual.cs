using System.Numerics;

namespace Engine;

/// <summary>Anything that is drawn.</summary>
public abstract class Visual : Component
{
    Paint paint = Paint.Plain;

    /// <summary>Its place in the one order of all that is drawn: higher is nearer. None takes that of the canvas above it.</summary>
    public int? Order { get; set; }

    /// <summary>How it is coloured.</summary>
    public ref Paint Paint => ref paint;

    public Color Color
    {
        get => paint.Tint;
        set => paint.Tint = value;
    }

    /// <summary>Whether presses on it are caught rather than passed to what lies behind.</summary>
    public bool CatchesPointer { get; set; }

    /// <summary>Whether a point of its node's coordinates lies on it.</summary>
    public virtual bool IsHit(Vector2 local)
    {
        if (Node.Box is not { } box) return false;
        Vector2 min = box.Min, max = box.Max;
        return local.X >= min.X && local.Y >= min.Y && local.X <= max.X && local.Y <= max.Y;
    }

    /// <summary>Where it stood when it was drawn last, and when that was.</summary>
    internal (Vector2 Place, double Time) Seen { get; set; }

    /// <summary>Adds its quads. The batch already stands at its node.</summary>
    protected internal abstract void Draw(Batch batch);
}

/// <summary>Gives everything below its node one sorting order.</summary>
public sealed class Canvas : Component
{
    /// <summary>The order, or none to leave it to the canvas above.</summary>
    public int? Order { get; set; }
}

/// <summary>A mask: cuts everything below its node to its rectangle, with an edge that may fade.</summary>
public sealed class Clip : Component
{
    /// <summary>How wide the edge fades out, in canvas units: sideways and upwards.</summary>
    public Vector2 Softness { get; set; }
}
