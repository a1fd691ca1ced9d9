using System.Numerics;

namespace Hedgerow;

/// <summary>A scroll view that stores the last movement of its content and lets code shift the content during a drag.</summary>
public class CustomScrollRect : ScrollView
{
    Vector2 _lastAnchoredPosition;

    /// <summary>The content's last movement.</summary>
    public Vector2 ContentDeltaAnchoredPosition { get; set; }

    /// <summary>Shifts the content. A drag in progress continues from the new position.</summary>
    public void ManuallyChangeContentAnchoredPosition(Vector2 offset)
    {
        if (Content?.Box is not { } box) return;
        box.Offset += offset;
        DragStart -= offset;
    }

    protected override void MoveContent(Vector2 position)
    {
        if (Content?.Box is not { } box) return;
        if (Util.CheckVector2Equals(ContentDeltaAnchoredPosition, Vector2.Zero)) _lastAnchoredPosition = box.Offset;
        base.MoveContent(position);
        ContentDeltaAnchoredPosition = box.Offset - _lastAnchoredPosition;
        _lastAnchoredPosition = box.Offset;
    }
}
