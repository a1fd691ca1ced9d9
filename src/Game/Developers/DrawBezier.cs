using System.Numerics;

namespace Hedgerow;

/// <summary>Draws the curve defined by four nodes of a template, to help find the right positions for them.
/// Put <c>&lt;DrawBezier from="A" pos1="B" pos2="C" to="D"&gt;</c> around them.</summary>
public sealed class DrawBezier : Visual
{
    const int Parts = 60;

    public Node? From { get; set; }
    public Node? Pos1 { get; set; }
    public Node? Pos2 { get; set; }
    public Node? To { get; set; }

    protected override void Draw(Batch batch)
    {
        if (From is null || Pos1 is null || Pos2 is null || To is null) return;
        ReadOnlySpan<Node> places = [From, Pos1, Pos2, To];
        Vector2 last = From.WorldPosition;
        for (int i = 1; i <= Parts; i++)
        {
            Vector2 next = BezierHelper.GetBezierPoint(places, i / (float)Parts);
            DrawStep.Line(batch, last, next);
            last = next;
        }
    }
}
