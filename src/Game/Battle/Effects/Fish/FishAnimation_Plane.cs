using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>Flies a fish from its cell to its target: one or two along lanes, a swarm out of a ring.</summary>
public sealed class FishAnimation_Plane : Component
{
    /// <summary>From this number on they are a swarm.</summary>
    const int SwarmSize = 3;

    /// <summary>The rules strike a little after the fish has landed.</summary>
    const float LandBefore = 0.032f, ArrivalStep = 0.016f;

    const float LaneTurn = 30, RingTurnStart = 15, RingTurnEnd = 45, RingTurnTime = 0.15f;
    const float SmallestStep = 0.0001f;

    /// <summary>A fish in a swarm swims upright in its node, which turns where it goes.</summary>
    internal const float UprightPicture = 45;

    /// <summary>How a swarm gathers speed.</summary>
    public Ease animationEase { get; set; } = Eases.InQuad;

    /// <summary>Most degrees that it turns in a frame.</summary>
    public float rotateSpeed { get; private set; } = LaneTurn;

    bool m_autoMove;
    Vector2 m_lastPosition;

    /// <summary>Starts the flight of a fish that is number <paramref name="index"/> of those that take off together.</summary>
    public void Move(FishFlyInfo fish, int index, int count, Action onArrive, float prepareTime)
    {
        if (count < SwarmSize) BaseMove(fish, onArrive, prepareTime);
        else StartPrepareAnim(fish, index, count, onArrive, prepareTime);
    }

    /// <summary>Turns it to where it moves from now on.</summary>
    public void StartAutoMove()
    {
        m_autoMove = true;
        m_lastPosition = Node.WorldPosition;
    }

    public void StartAutoMoveForSingleFly()
    {
        StartAutoMove();
        rotateSpeed = LaneTurn;
    }

    protected override void Enabled() => m_autoMove = false;

    protected override void Disabled() => m_autoMove = false;

    protected override void LateUpdate()
    {
        if (!m_autoMove) return;
        Vector2 way = Node.WorldPosition - m_lastPosition;
        if (way.LengthSquared() <= SmallestStep) return;
        float turn = MathF.IEEERemainder(MathF.Atan2(way.Y, way.X) * 180 / MathF.PI - 90 - Node.Rotation, 360);
        Node.Rotation += Math.Clamp(turn, -rotateSpeed, rotateSpeed);
        m_lastPosition = Node.WorldPosition;
    }

    void BaseMove(FishFlyInfo fish, Action onArrive, float prepareTime)
    {
        float seconds = Cof_FishFlyWaitTime - prepareTime - LandBefore;
        rotateSpeed = LaneTurn;
        FishMovingBezier lane = Node.GetOrAdd<FishMovingBezier>();
        Vector2 aim = FishMovingBezier.GetPosByTime(fish.startColumn, fish.startRow, fish.targetColumn, fish.targetRow, ArrivalStep) - Node.WorldPosition;
        float angle = MathF.Atan2(aim.Y, aim.X) * 180 / MathF.PI - FishMovingBezier.PictureAngle;
        Node.RotateTo(Node.Rotation + MathF.IEEERemainder(angle - Node.Rotation, 360), prepareTime);
        Delay(prepareTime, () => lane.PlayByLane(fish.startColumn, fish.startRow, fish.targetColumn, fish.targetRow, seconds, null));
        Delay(prepareTime + seconds + ArrivalStep, onArrive);
    }

    void StartPrepareAnim(FishFlyInfo fish, int index, int count, Action onArrive, float prepareTime)
    {
        float seconds = Cof_FishWithFishFlyTime - prepareTime - LandBefore;
        Delay(prepareTime, () =>
        {
            RocketFly(fish, index, count, seconds);
            StartAutoMove();
        });
        Delay(prepareTime + seconds + ArrivalStep, onArrive);
    }

    void RocketFly(FishFlyInfo fish, int index, int count, float seconds)
    {
        Vector2 start = BattleHelper.GetPos(fish.startColumn, fish.startRow), target = BattleHelper.GetPos(fish.targetColumn, fish.targetRow);
        float flown = 0;
        rotateSpeed = RingTurnStart;
        Node.Follow(Route.Smooth(FishRing.Path(start, target, index, count)), seconds).Ease(animationEase).OnStep(() =>
        {
            flown += Node.World.Delta;
            rotateSpeed = RingTurnStart + MathF.Min(flown / RingTurnTime, 1) * (RingTurnEnd - RingTurnStart);
        });
        Node.Get<BattlePieces>()?.FishSprite.Node.RotateTo(UprightPicture, seconds / 2);
    }
}
