using System.Numerics;

namespace Engine;

/// <summary>The position, scale and rotation of a node. X points right and y up. In a canvas, 100 units are one world unit.</summary>
public sealed partial class Node
{
    Vector2 position;
    Vector2 scale = Vector2.One;
    float rotation;
    Matrix3x2 worldMatrix;
    bool stale = true;

    /// <summary>The position relative to its parent's pivot.</summary>
    public Vector2 Position
    {
        get => Box is null ? position : Box.LocalPosition;
        set
        {
            if (Box is not null) Box.LocalPosition = value;
            else position = value;
            Touch();
        }
    }

    /// <summary>The distance from the viewer. It only matters within the same sorting order: nodes with larger values are drawn first.</summary>
    public float Depth { get; set; }

    /// <summary>The rotation in degrees, counter-clockwise. Motions add theirs in <see cref="Pose"/>.</summary>
    public float Rotation
    {
        get => rotation;
        set
        {
            rotation = value;
            Touch();
        }
    }

    public Vector2 Scale
    {
        get => scale;
        set
        {
            scale = value;
            Touch();
        }
    }

    /// <summary>The opacity of this node and everything below it.</summary>
    public float Alpha { get; set; } = 1;

    /// <summary>The opacity at which the node is still drawn while it is inactive, so that it can fade out and in. It doesn't move or catch presses.</summary>
    public float InactiveAlpha { get; set; }

    /// <summary>The changes that motions make to the node, or null if none has ever played on it.</summary>
    public Pose? Pose { get; private set; }

    /// <summary>Its rectangle, if it is in a canvas.</summary>
    public Box? Box { get; private set; }

    /// <summary>The transform from its own coordinates to the world.</summary>
    public Matrix3x2 WorldMatrix
    {
        get
        {
            if (!stale) return worldMatrix;
            Matrix3x2 matrix = LocalMatrix;
            if (Parent is not null) matrix *= Parent.WorldMatrix;
            stale = false;
            return worldMatrix = matrix;
        }
    }

    /// <summary>The position of its pivot in the world.</summary>
    public Vector2 WorldPosition
    {
        get => WorldMatrix.Translation;
        set => Position = Parent is null ? value : Parent.ToLocal(value);
    }

    /// <summary>The total scale of the node and all its parents, averaged over both axes.</summary>
    public float WorldScale => MathF.Sqrt(MathF.Abs(WorldMatrix.GetDeterminant()));

    /// <summary>Adds a rectangle, or returns the existing one.</summary>
    public Box AddBox()
    {
        if (Box is not null) return Box;
        Box = new Box(this) { LocalPosition = position };
        Touch();
        return Box;
    }

    /// <summary>Adds a pose for motions, or returns the existing one.</summary>
    public Pose AddPose() => Pose ??= new Pose();

    /// <summary>Converts a point from its own coordinates to the world.</summary>
    public Vector2 ToWorld(Vector2 local) => Vector2.Transform(local, WorldMatrix);

    /// <summary>Converts a point in the world to its own coordinates.</summary>
    public Vector2 ToLocal(Vector2 world) =>
        Matrix3x2.Invert(WorldMatrix, out Matrix3x2 inverse) ? Vector2.Transform(world, inverse) : Vector2.Zero;

    /// <summary>Marks the world transforms of this node and everything below it as outdated.</summary>
    internal void Touch()
    {
        // Reading a matrix updates those of all parents, so everything below a stale node is already stale.
        if (stale) return;
        stale = true;
        foreach (Node child in children) child.Touch();
    }

    Matrix3x2 LocalMatrix
    {
        get
        {
            Vector2 place = Position;
            if (Pose is not null) return Pose.Matrix(place, scale, rotation);
            if (rotation == 0) return new Matrix3x2(scale.X, 0, 0, scale.Y, place.X, place.Y);
            (float sin, float cos) = MathF.SinCos(rotation * MathF.PI / 180);
            return new Matrix3x2(scale.X * cos, scale.X * sin, -scale.Y * sin, scale.Y * cos, place.X, place.Y);
        }
    }

    void SetWorldPose(Matrix3x2 world)
    {
        Matrix3x2 local = world;
        if (Parent is not null && Matrix3x2.Invert(Parent.WorldMatrix, out Matrix3x2 inverse)) local = world * inverse;
        rotation = MathF.Atan2(local.M12, local.M11) * 180 / MathF.PI;
        float width = new Vector2(local.M11, local.M12).Length();
        scale = new Vector2(width, width == 0 ? 0 : local.GetDeterminant() / width);
        Position = local.Translation;
    }
}
