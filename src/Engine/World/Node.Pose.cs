using System.Numerics;

namespace Engine;

/// <summary>Where a node is. x runs right, y up; under a canvas 100 units are one unit of the world.</summary>
public sealed partial class Node
{
    Vector2 position;
    Vector2 scale = Vector2.One;
    float rotation;
    Matrix3x2 worldMatrix;
    bool stale = true;

    /// <summary>Its place relative to its parent's pivot.</summary>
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

    /// <summary>Distance from the viewer, only for the order among things of one sorting order: larger is drawn first.</summary>
    public float Depth { get; set; }

    /// <summary>Degrees, counter-clockwise. What a motion adds stands in <see cref="Pose"/>.</summary>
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

    /// <summary>Opacity of this node and all below it.</summary>
    public float Alpha { get; set; } = 1;

    /// <summary>What a motion adds to its own pose, if one ever played on it.</summary>
    public Pose? Pose { get; private set; }

    /// <summary>Its rectangle, where it stands under a canvas.</summary>
    public Box? Box { get; private set; }

    /// <summary>From its own coordinates to those of the world.</summary>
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

    /// <summary>Its pivot in the world.</summary>
    public Vector2 WorldPosition
    {
        get => WorldMatrix.Translation;
        set => Position = Parent is null ? value : Parent.ToLocal(value);
    }

    /// <summary>How much larger it is drawn than authored, averaged over both axes.</summary>
    public float WorldScale => MathF.Sqrt(MathF.Abs(WorldMatrix.GetDeterminant()));

    /// <summary>Gives it a rectangle, or returns the one it has.</summary>
    public Box AddBox()
    {
        if (Box is not null) return Box;
        Box = new Box(this) { LocalPosition = position };
        Touch();
        return Box;
    }

    /// <summary>Gives it a pose for motions, or returns the one it has.</summary>
    public Pose AddPose() => Pose ??= new Pose();

    /// <summary>A point of its own coordinates in the world.</summary>
    public Vector2 ToWorld(Vector2 local) => Vector2.Transform(local, WorldMatrix);

    /// <summary>A point of the world in its own coordinates.</summary>
    public Vector2 ToLocal(Vector2 world) =>
        Matrix3x2.Invert(WorldMatrix, out Matrix3x2 inverse) ? Vector2.Transform(world, inverse) : Vector2.Zero;

    /// <summary>Notes that its place changed, and with it that of all below.</summary>
    internal void Touch()
    {
        // Reading a matrix freshens all above it, so below a stale node everything is stale already.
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
