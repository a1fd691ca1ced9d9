using System.Numerics;

namespace Hedgerow;

/// <summary>A place in a garden's picture where things lean in the wind, drift or swim. Its node's rectangle says how far it reaches.</summary>
public sealed class Breeze : Component
{
    /// <summary>How far things move in its middle, sideways and upwards.</summary>
    public Vector2 Sway { get; set; } = new(6, 1.5f);

    /// <summary>How often they do so, in turns a second.</summary>
    public float Pace { get; set; } = 0.3f;

    /// <summary>Whether things are held at its lower edge, like a tall flower by its stem.</summary>
    public bool IsRooted { get; set; }

    /// <summary>How much a point of the picture's own coordinates feels of it, from 0 to 1.</summary>
    internal float ReachAt(Vector2 point)
    {
        Vector2 away = (point - Node.Position) / (Node.Box!.Size / 2);
        float left = 1 - away.Length();
        if (left <= 0) return 0;
        float reach = left * left * (3 - 2 * left);
        return IsRooted ? reach * Math.Clamp((away.Y + 1) / 2, 0, 1) : reach;
    }
}
