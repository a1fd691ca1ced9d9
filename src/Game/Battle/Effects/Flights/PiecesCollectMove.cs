using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>Called with what has arrived.</summary>
public delegate void CollectMoveDelegate(Node node);

/// <summary>Flies things in two parts, down through a curve and up to their target, one after another.</summary>
public abstract class CollectMoveBase
{
    const int PointsOnCurve = 50;
    const float SameScale = 0.01f;

    /// <summary>How they sink, rise and shrink.</summary>
    public Ease MoveCurve_Segement_1 { get; set; } = Eases.OutQuad;
    public Ease MoveCurve_Segement_2 { get; set; } = Eases.InQuad;
    public Ease MoveCurve_Scale { get; set; } = Eases.InQuad;

    /// <summary>Starts the flights and returns where each bends. The list may be turned round: its order is that in which they leave.</summary>
    public List<Vector2> HandleCollectAnimation(MissionTypeEnum missionType, List<Node> nodes, Vector2 target, CollectMoveDelegate onArrive, float targetScale)
    {
        var bends = new List<Vector2>(nodes.Count);
        if (nodes.Count == 0) return bends;
        bool isHorizontal = IsArrangeHorizontal(nodes);
        Vector2 first = nodes[0].WorldPosition;
        for (int i = 0; i < nodes.Count; i++)
        {
            bends.Add(ControlPoint(first, target, i, isHorizontal, missionType));
            Fly(nodes[i], i, bends[i], target, onArrive, targetScale);
        }
        return bends;
    }

    /// <summary>Where the way of a thing bends.</summary>
    protected abstract Vector2 ControlPoint(Vector2 first, Vector2 target, int index, bool isHorizontal, MissionTypeEnum missionType);

    /// <summary>Seconds for the way down and for the way up.</summary>
    protected abstract (float Down, float Up) Durations(int index, float descent, float whole);

    static bool IsArrangeHorizontal(List<Node> nodes)
    {
        if (nodes.Count < 2) return false;
        (bool isHorizontal, bool isReversed) = CollectFlight.Arrange(nodes[0].WorldPosition, nodes[1].WorldPosition);
        if (isReversed) nodes.Reverse();
        return isHorizontal;
    }

    void Fly(Node node, int index, Vector2 bend, Vector2 target, CollectMoveDelegate onArrive, float targetScale)
    {
        Vector2 start = node.WorldPosition;
        Vector2[] points = BezierUtils.GetCubicBeizerList(start, bend, target, PointsOnCurve);
        (int lowest, float descent, float whole) = CollectFlight.Measure(points);
        (float down, float up) = Durations(index, descent, whole);
        float delay = CollectFlight.StartDelay(index);

        if (MathF.Abs(targetScale - 1) >= SameScale) node.ScaleTo(targetScale, up).Ease(MoveCurve_Scale).After(delay + down);
        var flight = new Sequence(node);
        flight.Append(node.Follow(Route.Straight([start, .. points[..(lowest + 1)]]), down).Ease(MoveCurve_Segement_1));
        // A target below the thing is the lowest point itself.
        if (lowest < points.Length - 1) flight.Append(node.Follow(Route.Straight(points[lowest..]), up).Ease(MoveCurve_Segement_2));
        flight.After(delay).OnDone(() => onArrive(node));
    }
}

/// <summary>Flies collected pieces to the counters of their goals.</summary>
public sealed class PiecesCollectMove : CollectMoveBase
{
    const float ExtraUpForEach = 0.08f;

    public float Segement_1_BaseLength { get; set; } = 2;
    public float Segement_1_BaseDuration { get; set; } = 0.24f;

    /// <summary>Seconds more for each unit of the world beyond the base length.</summary>
    public float Segement_1_DurationOffset { get; set; } = 0.032f;

    public float Segement_2_BaseLength { get; set; } = 10;
    public float Segement_2_BaseDuration { get; set; } = 0.6f;
    public float Segement_2_DurationOffset { get; set; } = 0.032f;

    protected override Vector2 ControlPoint(Vector2 first, Vector2 target, int index, bool isHorizontal, MissionTypeEnum missionType) =>
        CollectFlight.ControlPoint(first, index, isHorizontal, missionType);

    protected override (float Down, float Up) Durations(int index, float descent, float whole) =>
        (Segement_1_BaseDuration + (descent - Segement_1_BaseLength) * Segement_1_DurationOffset,
        ExtraUpForEach * index + Segement_2_BaseDuration + (whole - descent - Segement_2_BaseLength) * Segement_2_DurationOffset);
}

/// <summary>Flies collected pieces into a curtain, at an even pace.</summary>
public sealed class PiecesCollectMove_Curtain : CollectMoveBase
{
    const float Speed = 15;

    protected override Vector2 ControlPoint(Vector2 first, Vector2 target, int index, bool isHorizontal, MissionTypeEnum missionType) =>
        CollectFlight.CurtainControlPoint(first, target, index, isHorizontal);

    protected override (float Down, float Up) Durations(int index, float descent, float whole) => (descent / Speed, (whole - descent) / Speed);
}

/// <summary>Tosses pieces into a drill, which starts soon after the last one.</summary>
public sealed class PiecesCollectMove_Drill : CollectMoveBase
{
    const float Seconds = 0.42f, Height = 2.2f;

    protected override Vector2 ControlPoint(Vector2 first, Vector2 target, int index, bool isHorizontal, MissionTypeEnum missionType) =>
        new((first.X + target.X) / 2, MathF.Max(first.Y, target.Y) + Height);

    protected override (float Down, float Up) Durations(int index, float descent, float whole) => (Seconds * descent / whole, Seconds * (1 - descent / whole));
}
