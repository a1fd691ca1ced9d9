using System.Numerics;

namespace Hedgerow;

/// <summary>Darkens the screen except for some rectangles, given in world coordinates.</summary>
sealed class BoardShade : Visual
{
    /// <summary>Extra width on each side, for when the camera shakes.</summary>
    const float Margin = 1;

    readonly List<float> levels = [];
    readonly List<(float From, float To)> gaps = [];

    public BoardShade() => Color = Color.Parse("#120a249e");

    public List<(Vector2 Min, Vector2 Max)> Holes { get; } = [];

    protected override void Draw(Batch batch)
    {
        Vector2 middle = Node.World.Camera.Node.WorldPosition, half = Node.World.Renderer.HalfSize + new Vector2(Margin);
        (Vector2 min, Vector2 max) = (middle - half, middle + half);
        batch.Transform = Matrix3x2.Identity;

        // Divides the screen into horizontal bands at the edges of all holes. Within a band, the gaps are the same at every height.
        levels.Clear();
        levels.Add(min.Y);
        levels.Add(max.Y);
        foreach ((Vector2 low, Vector2 high) in Holes)
        {
            levels.Add(Math.Clamp(low.Y, min.Y, max.Y));
            levels.Add(Math.Clamp(high.Y, min.Y, max.Y));
        }
        levels.Sort();
        for (int i = 1; i < levels.Count; i++)
            if (levels[i] > levels[i - 1]) DrawBand(batch, new Vector2(min.X, levels[i - 1]), new Vector2(max.X, levels[i]));
    }

    void DrawBand(Batch batch, Vector2 min, Vector2 max)
    {
        float centre = (min.Y + max.Y) / 2, drawn = min.X;
        gaps.Clear();
        foreach ((Vector2 low, Vector2 high) in Holes)
            if (low.Y < centre && high.Y > centre) gaps.Add((low.X, high.X));
        gaps.Sort();
        foreach ((float from, float to) in gaps)
        {
            if (from > drawn) batch.Fill(new Vector2(drawn, min.Y), new Vector2(from, max.Y), Paint);
            drawn = MathF.Max(drawn, to);
        }
        if (drawn < max.X) batch.Fill(new Vector2(drawn, min.Y), max, Paint);
    }
}
