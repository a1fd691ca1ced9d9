using System.Numerics;

namespace Hedgerow;

/// <summary>The way that things fly to one kind of place: in one swing through a curve.</summary>
public abstract class CollectMove
{
    /// <summary>Into a curtain.</summary>
    public static readonly CollectMove ToCurtain = new CurtainMove();

    /// <summary>Into a drill, which starts soon after the last piece.</summary>
    public static readonly CollectMove ToDrill = new DrillMove();

    /// <summary>To a counter on the page.</summary>
    public static readonly CollectMove ToPage = new PageMove(0);

    /// <summary>The same for what comes out of large things: it dips less.</summary>
    public static readonly CollectMove LargeToPage = new PageMove(3);

    /// <summary>Where the way of a thing bends that leaves as number <paramref name="index"/> of its row or column.</summary>
    public abstract Vector2 Bend(Vector2 first, Vector2 target, int index, bool isRow);

    /// <summary>Seconds for the way to a place so far away.</summary>
    public virtual float Duration(int index, float distance) => 0.38f + distance * 0.0125f + index * 0.03f;

    sealed class PageMove(float lift) : CollectMove
    {
        public override Vector2 Bend(Vector2 first, Vector2 target, int index, bool isRow) =>
            CollectFlight.ControlPoint(first, index, isRow) + new Vector2(0, lift);
    }

    sealed class CurtainMove : CollectMove
    {
        public override Vector2 Bend(Vector2 first, Vector2 target, int index, bool isRow) => CollectFlight.CurtainControlPoint(first, target, index, isRow);
    }

    sealed class DrillMove : CollectMove
    {
        const float Seconds = 0.42f, Height = 2.2f;

        public override Vector2 Bend(Vector2 first, Vector2 target, int index, bool isRow) =>
            new((first.X + target.X) / 2, MathF.Max(first.Y, target.Y) + Height);

        public override float Duration(int index, float distance) => Seconds;
    }
}
