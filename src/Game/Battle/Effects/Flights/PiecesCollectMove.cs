using System.Numerics;

namespace Hedgerow;

/// <summary>The shape and duration of flights to one kind of target. Each flight is a single curve.</summary>
public abstract class PiecesCollectMove
{
    /// <summary>Flights into a curtain.</summary>
    public static readonly PiecesCollectMove ToCurtain = new PiecesCollectMove_Curtain();

    /// <summary>Flights into a drill. They are short, because a full drill starts soon after its last piece was matched.</summary>
    public static readonly PiecesCollectMove ToDrill = new DrillMove();

    /// <summary>Flights to a counter on the page.</summary>
    public static readonly PiecesCollectMove ToPage = new PageMove(0);

    /// <summary>Flights to a counter for items that come out of large elements: they dip less.</summary>
    public static readonly PiecesCollectMove LargeToPage = new PageMove(3);

    /// <summary>Gets the control point of an item's curve. <paramref name="index"/> is its number in its row or column.</summary>
    public abstract Vector2 Bend(Vector2 first, Vector2 target, int index, bool isRow);

    /// <summary>Gets the duration of a flight over a distance, in seconds.</summary>
    public virtual float Duration(int index, float distance) => 0.38f + distance * 0.0125f + index * 0.03f;

    sealed class PageMove(float lift) : PiecesCollectMove
    {
        public override Vector2 Bend(Vector2 first, Vector2 target, int index, bool isRow) =>
            CollectFlight.ControlPoint(first, index, isRow) + new Vector2(0, lift);
    }

    sealed class PiecesCollectMove_Curtain : PiecesCollectMove
    {
        public override Vector2 Bend(Vector2 first, Vector2 target, int index, bool isRow) => CollectFlight.CurtainControlPoint(first, target, index, isRow);
    }

    sealed class DrillMove : PiecesCollectMove
    {
        const float Seconds = 0.42f, Height = 2.2f;

        public override Vector2 Bend(Vector2 first, Vector2 target, int index, bool isRow) =>
            new((first.X + target.X) / 2, MathF.Max(first.Y, target.Y) + Height);

        public override float Duration(int index, float distance) => Seconds;
    }
}
