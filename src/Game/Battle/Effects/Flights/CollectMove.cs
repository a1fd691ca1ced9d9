using System.Numerics;

namespace Hedgerow;

/// <summary>The way that things fly to one kind of place: through a curve, down first and then up, each part with its own pace.</summary>
public abstract class CollectMove
{
    /// <summary>Into a curtain, at an even pace.</summary>
    public static readonly CollectMove ToCurtain = new CurtainMove();

    /// <summary>Into a drill, which starts soon after the last piece.</summary>
    public static readonly CollectMove ToDrill = new DrillMove();

    /// <summary>To a counter on the page.</summary>
    public static readonly CollectMove ToPage = new PageMove(0);

    /// <summary>The same for what comes out of large things: it dips less.</summary>
    public static readonly CollectMove LargeToPage = new PageMove(3);

    /// <summary>Where the way of a thing bends that leaves as number <paramref name="index"/> of its row or column.</summary>
    public abstract Vector2 Bend(Vector2 first, Vector2 target, int index, bool isRow);

    /// <summary>Seconds for the way down and for the way up.</summary>
    public abstract (float Down, float Up) Durations(int index, float descent, float whole);

    sealed class PageMove(float lift) : CollectMove
    {
        const float DownLength = 2, DownTime = 0.24f, UpLength = 10, UpTime = 0.6f;

        /// <summary>Seconds more for each unit of the world beyond those lengths.</summary>
        const float TimeOfUnit = 0.032f;

        const float UpTimeOfNext = 0.08f;

        public override Vector2 Bend(Vector2 first, Vector2 target, int index, bool isRow) => CollectFlight.ControlPoint(first, index, isRow) + new Vector2(0, lift);

        public override (float Down, float Up) Durations(int index, float descent, float whole) =>
            (DownTime + (descent - DownLength) * TimeOfUnit, UpTimeOfNext * index + UpTime + (whole - descent - UpLength) * TimeOfUnit);
    }

    sealed class CurtainMove : CollectMove
    {
        const float Speed = 15;

        public override Vector2 Bend(Vector2 first, Vector2 target, int index, bool isRow) => CollectFlight.CurtainControlPoint(first, target, index, isRow);

        public override (float Down, float Up) Durations(int index, float descent, float whole) => (descent / Speed, (whole - descent) / Speed);
    }

    sealed class DrillMove : CollectMove
    {
        const float Seconds = 0.42f, Height = 2.2f;

        public override Vector2 Bend(Vector2 first, Vector2 target, int index, bool isRow) => new((first.X + target.X) / 2, MathF.Max(first.Y, target.Y) + Height);

        public override (float Down, float Up) Durations(int index, float descent, float whole) => (Seconds * descent / whole, Seconds * (1 - descent / whole));
    }
}
