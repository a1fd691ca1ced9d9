using System.Numerics;

namespace Hedgerow;

/// <summary>Hides everything outside the visible part of a large board, behind a soft edge. For developers, the keys Q, W and E show smaller parts.</summary>
sealed class MatchBGMask : Component
{
    const int EdgeSteps = 10;

    /// <summary>Width of the opaque area beyond the edge.</summary>
    const float FarAway = 100;

    static readonly (Key Key, Vector2 Center, Vector2 Size)[] testParts =
        [(Key.Q, Vector2.Zero, new Vector2(2)), (Key.W, Vector2.Zero, new Vector2(4)), (Key.E, new Vector2(2), new Vector2(4))];

    BackgroundCover m_render = null!;
    bool m_isDirty;

    /// <summary>Width of the soft edge, as a fraction of the visible part.</summary>
    public Vector2 clipSoftness { get; set; } = new(0.036f);

    /// <summary>Centre of the visible part.</summary>
    public Vector2 Center
    {
        get;
        set
        {
            field = value;
            m_isDirty = true;
        }
    }

    /// <summary>Size of the visible part. If it is zero, nothing is hidden.</summary>
    public Vector2 Size
    {
        get;
        set
        {
            field = value;
            m_isDirty = true;
        }
    }

    protected override void Created() => m_render = Node.Get<BackgroundCover>()!;

    protected override void LateUpdate()
    {
        if (GameConfig.Current.EnableGoldenFinger && Size != Vector2.Zero)
            foreach ((Key key, Vector2 center, Vector2 size) in testParts)
                if (Node.World.Input.WasPressed(key)) (Center, Size) = (center, size);
        if (!m_isDirty) return;
        m_isDirty = false;
        m_render.Areas.Clear();
        if (Size == Vector2.Zero) return;
        Vector2 half = Size / 2;
        for (int i = 1; i <= EdgeSteps; i++)
        {
            Vector2 outer = i < EdgeSteps ? clipSoftness * Size / EdgeSteps : new Vector2(FarAway);
            AddFrame(half, outer, i / (float)EdgeSteps);
            half += outer;
        }
    }

    /// <summary>Adds a cover in the shape of a frame around the centre.</summary>
    void AddFrame(Vector2 half, Vector2 width, float alpha)
    {
        Vector2 min = Center - half, max = Center + half, low = min - width, high = max + width;
        m_render.Areas.Add((low, new Vector2(high.X, min.Y), alpha));
        m_render.Areas.Add((new Vector2(low.X, max.Y), high, alpha));
        m_render.Areas.Add((new Vector2(low.X, min.Y), new Vector2(min.X, max.Y), alpha));
        m_render.Areas.Add((new Vector2(max.X, min.Y), new Vector2(high.X, max.Y), alpha));
    }
}
