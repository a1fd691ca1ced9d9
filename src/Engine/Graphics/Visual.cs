using System.Numerics;

namespace Engine;

/// <summary>A component that is drawn.</summary>
public abstract class Visual : Component
{
    Paint paint = Paint.Plain;

    /// <summary>The sorting order among everything that is drawn: higher is nearer. Null inherits the order of the canvas above.</summary>
    public int? Order { get; set; }

    public ref Paint Paint => ref paint;

    public Color Color
    {
        get => paint.Tint;
        set => paint.Tint = value;
    }

    /// <summary>Whether it catches presses instead of passing them to whatever is behind it.</summary>
    public bool CatchesPointer { get; set; }

    /// <summary>Whether a point, in the coordinates of its node, lies on it.</summary>
    public virtual bool IsHit(Vector2 local)
    {
        if (Node.Box is not { } box) return false;
        Vector2 min = box.Min, max = box.Max;
        return local.X >= min.X && local.Y >= min.Y && local.X <= max.X && local.Y <= max.Y;
    }

    /// <summary>The position and time at which it was last drawn.</summary>
    internal (Vector2 Place, double Time) Seen { get; set; }

    /// <summary>Adds its quads to the batch, which already uses the transform of its node.</summary>
    protected internal abstract void Draw(Batch batch);
}

/// <summary>Sets the sorting order of everything below its node.</summary>
public sealed class Canvas : Component
{
    /// <summary>The sorting order. Null inherits the order of the canvas above.</summary>
    public int? Order { get; set; }
}

/// <summary>A mask: clips everything below its node to its rectangle. The edges can fade out.</summary>
public sealed class Clip : Component
{
    /// <summary>The width over which the edges fade out, in canvas units, horizontally and vertically.</summary>
    public Vector2 Softness { get; set; }
}
