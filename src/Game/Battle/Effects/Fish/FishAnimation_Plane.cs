using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>Flies a fish from its cell to its target. One or two fish follow predefined paths; a swarm first circles in a ring.</summary>
public sealed class FishAnimation_Plane : Component
{
    /// <summary>Smallest number of fish that fly as a swarm.</summary>
    public const int SwarmSize = 3;

    /// <summary>Fish land shortly before the rules hit the target.</summary>
    const float LandBefore = 0.032f, ArrivalStep = 0.016f;

    const float LaneTurn = 30, RingTurnStart = 15, RingTurnEnd = 45, RingTurnTime = 0.15f;
    const float MinStep = 0.0001f;

    /// <summary>Rotation that makes the fish point upwards in its node, in degrees. In a swarm, the node turns in the direction of flight.</summary>
    internal const float UprightPicture = 45;

    /// <summary>Easing of a swarm's flight.</summary>
    public Ease animationEase { get; set; } = Eases.InQuad;

    /// <summary>Whether a swarm uses <see cref="multiFishCustomAnimationEase"/> instead.</summary>
    public bool useCustomAnimationEase { get; set; }

    public Ease multiFishCustomAnimationEase { get; set; } = Eases.InQuad;

    /// <summary>Largest turn per frame, in degrees.</summary>
    public float rotateSpeed { get; private set; } = LaneTurn;

    bool m_autoMove;
    Vector2 m_lastPosition;

    /// <summary>Starts the flight of a fish. <paramref name="index"/> is its number among those that take off together.</summary>
    public void Move(FishFlyInfo fish, int index, int count, Action onArrive, float prepareTime)
    {
        if (count < SwarmSize) BaseMove(fish, onArrive, prepareTime);
        else StartPrepareAnim(fish, index, count, onArrive, prepareTime);
    }

    /// <summary>Keeps the fish turned in the direction in which it moves, from now on.</summary>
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
        if (way.LengthSquared() <= MinStep) return;
        float turn = MathF.IEEERemainder(Util.AngleOf(way) - 90 - Node.Rotation, 360);
        Node.Rotation += Math.Clamp(turn, -rotateSpeed, rotateSpeed);
        m_lastPosition = Node.WorldPosition;
    }

    void BaseMove(FishFlyInfo fish, Action onArrive, float prepareTime)
    {
        float seconds = Cof_FishFlyWaitTime - prepareTime - LandBefore;
        rotateSpeed = LaneTurn;
        FishMovingBezier lane = Node.GetOrAdd<FishMovingBezier>();
        Vector2 aim = FishMovingBezier.GetPosByTime(fish.startColumn, fish.startRow, fish.targetColumn, fish.targetRow, ArrivalStep) - Node.WorldPosition;
        float angle = Util.AngleOf(aim) - FishMovingBezier.PictureAngle;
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
        Ease ease = useCustomAnimationEase ? multiFishCustomAnimationEase : animationEase;
        float flown = 0;
        rotateSpeed = RingTurnStart;
        Node.Follow(Route.Smooth(FishRing.Path(start, target, index, count)), seconds).Ease(ease).OnStep(() =>
        {
            flown += Node.World.Delta;
            rotateSpeed = RingTurnStart + MathF.Min(flown / RingTurnTime, 1) * (RingTurnEnd - RingTurnStart);
        });
        Node.Get<BattlePieces>()?.FishSprite.Node.RotateTo(UprightPicture, seconds / 2);
    }
}
