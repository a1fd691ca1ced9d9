using System.Numerics;

namespace Hedgerow;

/// <summary>Fits a frame around another node, with a margin on each side and an optional minimum size. Both nodes need their pivots in the middle.</summary>
public sealed class MyAnchor : Component
{
    public Node? Target { get; set; }
    public float Left { get; set; }
    public float Right { get; set; }
    public float Top { get; set; }
    public float Bottom { get; set; }
    public bool UseMinSize { get; set; }
    public float MinWidth { get; set; }
    public float MinHight { get; set; }

    /// <summary>Fits the frame immediately.</summary>
    public void Calculate()
    {
        if (Node.Box is not { } frame || Node.Parent is null || Target is not { IsGone: false, Parent: not null, Box: { } target }) return;
        (float width, float left, float right) = Along(target.Width, Left, Right, MinWidth);
        (float height, float bottom, float top) = Along(target.Height, Bottom, Top, MinHight);
        Vector2 place = Target.WorldPosition, size = new(width, height);
        Vector2 position = Node.Parent.ToLocal(place) + new Vector2(right - left, top - bottom) / 2;
        if (frame.Size == size && Node.Position == position) return;
        frame.Size = size;
        Node.Position = position;
        // The target may be a child of the frame and must not move with it.
        Target.WorldPosition = place;
    }

    protected override void Update() => Calculate();

    /// <summary>Returns the length of the frame and the margins before and after the target. These grow in proportion to reach the minimum.</summary>
    (float Length, float Before, float After) Along(float target, float before, float after, float least)
    {
        float length = MathF.Max(target + before + after, 0);
        if (!UseMinSize || length >= least) return (length, before, after);
        float room = least - target, share = before + after == 0 ? 0.5f : before / (before + after);
        return (least, room * share, room - room * share);
    }
}
