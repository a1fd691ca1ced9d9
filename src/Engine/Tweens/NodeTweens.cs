using System.Numerics;

namespace Engine;

/// <summary>Common tweens for a node, each owned by that node.</summary>
public static class NodeTweens
{
    /// <summary>Moves the node to a position within its parent.</summary>
    public static Tween MoveTo(this Node node, Vector2 target, float seconds) => Tween.Change(node, seconds, () =>
    {
        Vector2 from = node.Position;
        return share => node.Position = Vector2.Lerp(from, target, share);
    });

    /// <summary>Moves the node by a distance within its parent.</summary>
    public static Tween MoveBy(this Node node, Vector2 distance, float seconds) => Tween.Change(node, seconds, () =>
    {
        Vector2 from = node.Position;
        return share => node.Position = from + distance * share;
    });

    /// <summary>Moves the node from a position within its parent to its own, which may change meanwhile.</summary>
    public static Tween MoveFrom(this Node node, Vector2 start, float seconds) => Tween.Change(node, seconds, () =>
    {
        Vector2 way = start - node.Position;
        Pose pose = node.AddPose();
        return share =>
        {
            pose.Position = way * (1 - share);
            node.Touch();
        };
    });

    /// <summary>Makes the node jump to a position within its parent. The height is measured from the straight line.</summary>
    public static Tween JumpTo(this Node node, Vector2 target, float height, float seconds) => Tween.Change(node, seconds, () =>
    {
        Vector2 from = node.Position;
        return share => node.Position = Vector2.Lerp(from, target, share) + new Vector2(0, height * 4 * share * (1 - share));
    });

    /// <summary>Moves the node to a position in the world.</summary>
    public static Tween MoveToWorld(this Node node, Vector2 target, float seconds) => Tween.Change(node, seconds, () =>
    {
        Vector2 from = node.WorldPosition;
        return share => node.WorldPosition = Vector2.Lerp(from, target, share);
    });

    /// <summary>Moves the node along a route in the world.</summary>
    public static Tween Follow(this Node node, Route route, float seconds) =>
        Tween.Change(node, seconds, () => share => node.WorldPosition = route.At(share));

    public static Tween ScaleTo(this Node node, float target, float seconds) => node.ScaleTo(new Vector2(target), seconds);

    public static Tween ScaleTo(this Node node, Vector2 target, float seconds) => Tween.Change(node, seconds, () =>
    {
        Vector2 from = node.Scale;
        return share => node.Scale = Vector2.Lerp(from, target, share);
    });

    /// <summary>Rotates the node to an angle in degrees. Differences of more than 360 are full turns.</summary>
    public static Tween RotateTo(this Node node, float target, float seconds) => Tween.Change(node, seconds, () =>
    {
        float from = node.Rotation;
        return share => node.Rotation = from + (target - from) * share;
    });

    /// <summary>Fades the node and everything below it to an opacity.</summary>
    public static Tween FadeTo(this Node node, float target, float seconds) => Tween.Change(node, seconds, () =>
    {
        float from = node.Alpha;
        return share => node.Alpha = from + (target - from) * share;
    });
}
