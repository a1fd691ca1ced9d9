using System.Numerics;

namespace Hedgerow;

/// <summary>Draws parts of the background again, on top of what must stay hidden there.</summary>
sealed class BackgroundCover : Visual
{
    public Picture? Source { get; set; }

    /// <summary>Rectangles to cover, in world coordinates (lower left and upper right corner), each with its opacity.</summary>
    public List<(Vector2 Min, Vector2 Max, float Alpha)> Areas { get; } = [];

    protected override void Draw(Batch batch)
    {
        if (Source?.Sprite is not { } sprite) return;
        Vector2 size = sprite.Size * 0.01f * Source.Node.WorldScale;
        Vector2 corner = Source.Node.WorldPosition - sprite.Pivot * size;
        batch.Transform = Matrix3x2.Identity;
        foreach ((Vector2 min, Vector2 max, float alpha) in Areas)
            batch.Part(sprite, corner, corner + size, (min - corner) / size, (max - corner) / size, Paint with { Tint = Paint.Tint.Faded(alpha) });
    }
}
