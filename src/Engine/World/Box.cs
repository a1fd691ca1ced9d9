using System.Numerics;

namespace Engine;

/// <summary>The rectangle of a node under a canvas: held to its parent's rectangle by two anchors, turned around its pivot.</summary>
public sealed class Box
{
    readonly Node node;
    Vector2 anchorMin = new(0.5f, 0.5f);
    Vector2 anchorMax = new(0.5f, 0.5f);
    Vector2 pivot = new(0.5f, 0.5f);
    Vector2 offset;
    Vector2 extra = new(100, 100);

    internal Box(Node node) => this.node = node;

    /// <summary>Where its lower left corner is held: (0, 0) is the parent's lower left, (1, 1) its upper right.</summary>
    public Vector2 AnchorMin { get => anchorMin; set => Change(ref anchorMin, value); }

    /// <summary>Where its upper right corner is held.</summary>
    public Vector2 AnchorMax { get => anchorMax; set => Change(ref anchorMax, value); }

    /// <summary>The point that it turns and grows around, as a share of its size.</summary>
    public Vector2 Pivot { get => pivot; set => Change(ref pivot, value); }

    /// <summary>From the middle of its anchors to its pivot.</summary>
    public Vector2 Offset { get => offset; set => Change(ref offset, value); }

    /// <summary>Its size beyond the distance of its anchors: the whole size where both are one point.</summary>
    public Vector2 Extra { get => extra; set => Change(ref extra, value); }

    public Vector2 Size
    {
        get => ParentSize * (anchorMax - anchorMin) + extra;
        set => Extra = value - ParentSize * (anchorMax - anchorMin);
    }

    public float Width { get => Size.X; set => Size = new Vector2(value, Size.Y); }

    public float Height { get => Size.Y; set => Size = new Vector2(Size.X, value); }

    /// <summary>Its lower left corner in its own coordinates.</summary>
    public Vector2 Min => -pivot * Size;

    /// <summary>Its upper right corner in its own coordinates.</summary>
    public Vector2 Max => (Vector2.One - pivot) * Size;

    /// <summary>Its middle in its own coordinates.</summary>
    public Vector2 Center => (new Vector2(0.5f, 0.5f) - pivot) * Size;

    /// <summary>Distances of its sides from those of its parent, positive inwards, when it is stretched.</summary>
    public void Stretch(float left = 0, float bottom = 0, float right = 0, float top = 0)
    {
        anchorMin = Vector2.Zero;
        anchorMax = Vector2.One;
        extra = new Vector2(-left - right, -bottom - top);
        offset = new Vector2(left, bottom) + extra * pivot;
        node.Touch();
    }

    /// <summary>Holds it at one point of its parent.</summary>
    public void AnchorAt(Vector2 point)
    {
        Vector2 size = Size;
        anchorMin = anchorMax = point;
        extra = size;
        node.Touch();
    }

    /// <summary>Changes the pivot and leaves the rectangle where it is.</summary>
    public void MovePivot(Vector2 value)
    {
        Vector2 shift = (value - pivot) * Size * node.Scale;
        (float sin, float cos) = MathF.SinCos(node.Rotation * MathF.PI / 180);
        Vector2 place = LocalPosition + new Vector2(shift.X * cos - shift.Y * sin, shift.X * sin + shift.Y * cos);
        pivot = value;
        LocalPosition = place;
        node.Touch();
    }

    /// <summary>Whether a point of the world lies in it.</summary>
    public bool Contains(Vector2 world)
    {
        Vector2 point = node.ToLocal(world), min = Min, max = Max;
        return point.X >= min.X && point.Y >= min.Y && point.X <= max.X && point.Y <= max.Y;
    }

    internal Vector2 LocalPosition
    {
        get => Reference + offset;
        set => offset = value - Reference;
    }

    Vector2 ParentSize => node.Parent?.Box?.Size ?? Vector2.Zero;

    /// <summary>The point between the anchors that the pivot is measured from, in the parent's coordinates.</summary>
    Vector2 Reference
    {
        get
        {
            if (node.Parent?.Box is not { } parent) return Vector2.Zero;
            Vector2 size = parent.Size;
            return size * (anchorMin + (anchorMax - anchorMin) * pivot - parent.pivot);
        }
    }

    void Change(ref Vector2 field, Vector2 value)
    {
        field = value;
        node.Touch();
    }
}
