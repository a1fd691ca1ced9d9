using System.Numerics;

namespace Engine;

/// <summary>The parts that a motion of its node moves are pressed where they will stand: nobody has to wait until a button has arrived.</summary>
public sealed class PressedAtRest : Component
{
    /// <summary>How far a thing is from there now, in the world.</summary>
    internal static Vector2 WayOf(Node node)
    {
        for (; node.Parent is { } parent; node = parent)
        {
            if (node.Pose is not { } pose || pose.Position == Vector2.Zero) continue;
            if (parent.Get<PressedAtRest>() is { IsLive: true }) return parent.ToWorld(pose.Position) - parent.WorldPosition;
        }
        return Vector2.Zero;
    }
}
