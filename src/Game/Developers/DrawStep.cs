using System.Numerics;

namespace Hedgerow;

/// <summary>Draws a red line along the path that its node has taken. Add it to a node of a template with <c>with="DrawStep"</c>.</summary>
public sealed class DrawStep : Visual
{
    const int MaxPoints = 100;
    const float Width = 0.1f;

    static readonly Paint Red = new(new Color(1, 0, 0));

    readonly List<Vector2> points = new(MaxPoints);

    /// <summary>Draws a line between two points in world coordinates.</summary>
    internal static void Line(Batch batch, Vector2 from, Vector2 to)
    {
        if (from == to) return;
        Matrix3x2 place = batch.Transform;
        batch.Transform = Matrix3x2.CreateRotation(MathF.Atan2(to.Y - from.Y, to.X - from.X)) * Matrix3x2.CreateTranslation(from);
        batch.Fill(new Vector2(0, -Width / 2), new Vector2(Vector2.Distance(from, to), Width / 2), Red);
        batch.Transform = place;
    }

    protected override void Update()
    {
        if (points.Count > 0 && points[^1] == Node.WorldPosition) return;
        if (points.Count == MaxPoints) points.RemoveAt(0);
        points.Add(Node.WorldPosition);
    }

    protected override void Draw(Batch batch)
    {
        for (int i = 1; i < points.Count; i++) Line(batch, points[i - 1], points[i]);
    }
}
