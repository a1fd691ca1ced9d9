using System.Numerics;

namespace Engine;

/// <summary>The rectangle of a node in a canvas. Two anchors attach it to its parent's rectangle, and it rotates around its pivot.</summary>
public sealed class Box
{
    readonly Node node;
    Vector2 anchorMin = new(0.5f, 0.5f);
    Vector2 anchorMax = new(0.5f, 0.5f);
    Vector2 pivot = new(0.5f, 0.5f);
    Vector2 offset;
    Vector2 extra = new(100, 100);

    internal Box(Node node) => this.node = node;

    /// <summary>The anchor of its lower left corner: (0, 0) is the parent's lower left, (1, 1) its upper right.</summary>
    public Vector2 AnchorMin { get => anchorMin; set => Change(ref anchorMin, value); }

    /// <summary>The anchor of its upper right corner.</summary>
    public Vector2 AnchorMax { get => anchorMax; set => Change(ref anchorMax, value); }

    /// <summary>The centre of rotation and scaling, as a fraction of its size.</summary>
    public Vector2 Pivot { get => pivot; set => Change(ref pivot, value); }

    /// <summary>The distance of its pivot from the corresponding point between its anchors.</summary>
    public Vector2 Offset { get => offset; set => Change(ref offset, value); }

    /// <summary>Its size beyond the distance of its anchors. If both anchors are the same point, this is the whole size.</summary>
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

    /// <summary>Its centre in its own coordinates.</summary>
    public Vector2 Center => (new Vector2(0.5f, 0.5f) - pivot) * Size;

    /// <summary>Stretches it over its parent. The arguments are the distances from the parent's edges, positive inwards.</summary>
    public void Stretch(float left = 0, float bottom = 0, float right = 0, float top = 0)
    {
        anchorMin = Vector2.Zero;
        anchorMax = Vector2.One;
        extra = new Vector2(-left - right, -bottom - top);
        offset = new Vector2(left, bottom) + extra * pivot;
        node.Touch();
    }

    /// <summary>Anchors it to a single point of its parent, keeping its size.</summary>
    public void AnchorAt(Vector2 point)
    {
        Vector2 size = Size;
        anchorMin = anchorMax = point;
        extra = size;
        node.Touch();
    }

    /// <summary>Changes the pivot without moving the rectangle.</summary>
    public void MovePivot(Vector2 value)
    {
        Vector2 shift = (value - pivot) * Size * node.Scale;
        (float sin, float cos) = MathF.SinCos(node.Rotation * MathF.PI / 180);
        Vector2 place = LocalPosition + new Vector2(shift.X * cos - shift.Y * sin, shift.X * sin + shift.Y * cos);
        pivot = value;
        LocalPosition = place;
        node.Touch();
    }

    /// <summary>Whether a point in the world lies inside it.</summary>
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

    /// <summary>The point between the anchors from which the offset of the pivot is measured, in the parent's coordinates.</summary>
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
