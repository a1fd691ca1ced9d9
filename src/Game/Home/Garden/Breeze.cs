using System.Numerics;

namespace Hedgerow;

/// <summary>An area of a garden's picture that sways, drifts or floats. The rectangle of its node defines how far it reaches.</summary>
public sealed class Breeze : Component
{
    /// <summary>How far the picture moves in the middle of the area, sideways and upwards.</summary>
    public Vector2 Sway { get; set; } = new(6, 1.5f);

    /// <summary>Oscillations per second.</summary>
    public float Pace { get; set; } = 0.3f;

    /// <summary>Whether the lower edge of the area stays in place, like the stem of a tall flower.</summary>
    public bool IsRooted { get; set; }

    /// <summary>Returns how strongly a point moves, from 0 to 1. The point is in the picture's own coordinates.</summary>
    internal float ReachAt(Vector2 point)
    {
        Vector2 away = (point - Node.Position) / (Node.Box!.Size / 2);
        float left = 1 - away.Length();
        if (left <= 0) return 0;
        float reach = left * left * (3 - 2 * left);
        return IsRooted ? reach * Math.Clamp((away.Y + 1) / 2, 0, 1) : reach;
    }
}
