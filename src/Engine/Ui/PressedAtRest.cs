using System.Numerics;

namespace Engine;

/// <summary>Lets the player press the parts of its node at their final positions while a motion still moves them, instead of waiting for it to end.</summary>
public sealed class PressedAtRest : Component
{
    /// <summary>The distance of a node from its final position, in the world.</summary>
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
