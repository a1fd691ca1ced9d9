/*
 * Moves its node along a Bezier curve in a given time and turns it to face each step. PlayByLane
 * turns two cells into control points and hands them to Play, which only stores them. Update then
 * advances the timer each frame until its share of the total time reaches 1.
 */
using System.Numerics;

namespace Hedgerow;

/// <summary>Moves a fish along a curve, nose first.</summary>
public sealed class FishMovingBezier : FishMovingBase
{
    const float DefaultTime = 1.5f;

    /// <summary>Direction in which the fish points in its picture, in degrees.</summary>
    public const float PictureAngle = 50;

    Vector2[] m_points = [];
    float _bezierTimer;
    float _totalBezierTime = DefaultTime;
    bool _isBezierActive;
    Action? _handleOnComplete;

    public override void PlayByLane(int fromX, int fromY, int toX, int toY, float totalTime, Action? onComplete) =>
        Play(LanePoints(fromX, fromY, toX, toY), totalTime, onComplete);

    /// <summary>
    /// Replaces a running flight, whose callback is then dropped uncalled. Empty points leave the
    /// fish idle.
    /// </summary>
    public void Play(Vector2[] points, float totalTime, Action? onComplete)
    {
        ResetData();
        if (points.Length == 0) return;
        (m_points, _totalBezierTime, _handleOnComplete, _isBezierActive) = (points, totalTime, onComplete, true);
    }

    /// <summary>Gets the position of a fish at a fraction of its path.</summary>
    public static Vector2 GetPosByTime(int fromX, int fromY, int toX, int toY, float share) =>
        BezierHelper.GetBezierPoint(LanePoints(fromX, fromY, toX, toY), share);

    public void ResetData()
    {
        _bezierTimer = 0;
        _isBezierActive = false;
        m_points = [];
        _totalBezierTime = DefaultTime;
        _handleOnComplete = null;
    }

    protected override void Disabled() => ResetData();

    protected override void Update()
    {
        if (!_isBezierActive) return;
        _bezierTimer += Node.World.Delta;
        float share = _bezierTimer / _totalBezierTime;
        if (share >= 1)
        {
            Node.WorldPosition = m_points[^1];
            // Kept in a local because the reset clears the field. Calling it after the reset lets
            // the callback start a new flight.
            Action? report = _handleOnComplete;
            ResetData();
            report?.Invoke();
            return;
        }
        Vector2 next = BezierHelper.GetBezierPoint(m_points, share), way = next - Node.WorldPosition;
        // Must run before the node moves, since the way starts at its old position. A way at 90
        // degrees gives rotation 40; a zero way has no direction, so the rotation stays.
        if (way != Vector2.Zero) Node.Rotation = Util.AngleOf(way) - PictureAngle;
        Node.WorldPosition = next;
    }

    /// <summary>Gets the control points of the path between two cells.</summary>
    static Vector2[] LanePoints(int fromX, int fromY, int toX, int toY)
    {
        Vector2 start = BattleHelper.GetPos(fromX, fromY), end = BattleHelper.GetPos(toX, toY);
        // Lanes are found by offset: from (2, 3) to (4, 3) looks up (2, 0). Without a lane, the
        // two ends give a straight line.
        return GetMovingData(toX - fromX, toY - fromY)?.Between(start, end, start) ?? [start, end];
    }
}
