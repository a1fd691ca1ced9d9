using System.Numerics;

namespace Hedgerow;

/// <summary>Shows parts of the background again, over what must not be seen there.</summary>
sealed class BackgroundCover : Visual
{
    public Picture? Source { get; set; }

    /// <summary>Rectangles of the world, lower left and upper right, and how much each hides.</summary>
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
