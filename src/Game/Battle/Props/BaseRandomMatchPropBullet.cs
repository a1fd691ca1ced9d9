using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>Something that flies to a cell and hits it.</summary>
public abstract class BaseRandomMatchPropBullet : Component
{
    protected int targetCol, targetRow;

    /// <summary>Number of the bullet among those fired together, from 0.</summary>
    public int BulletIndex { get; private set; }

    public Vector2 TargetPosition { get; private set; }

    public virtual void Setup(int bulletIndex, int column, int row)
    {
        (BulletIndex, targetCol, targetRow) = (bulletIndex, column, row);
        TargetPosition = BattleHelper.GetPos(column, row);
    }

    /// <summary>Starts the flight, and calls back when the bullet arrives.</summary>
    public abstract void ShootTarget(float duration, Action<BaseRandomMatchPropBullet> onArrive);

    public abstract void OnHitTarget();

    protected void FlyStraight(float duration, Action<BaseRandomMatchPropBullet> onArrive) =>
        Node.MoveToWorld(TargetPosition, duration).Ease(Eases.Linear).OnDone(() => onArrive(this));
}

/// <summary>A bullet that flies in a straight line.</summary>
public sealed class DefaultRandomMatchPropBullet : BaseRandomMatchPropBullet
{
    public override void ShootTarget(float duration, Action<BaseRandomMatchPropBullet> onArrive) => FlyStraight(duration, onArrive);

    public override void OnHitTarget() => Node.IsActive = false;
}

/// <summary>A bullet that flies along the path to its cell, nose first.</summary>
public class BezierRandomMatchPropBullet : BaseRandomMatchPropBullet
{
    const int PathParts = 30;
    const float MinStep = 0.0001f;

    static readonly LaneTable<RandomPropMovingLane> s_randomPropMovingDict = new("RandomPropMovingData", static () =>
        ResourceManager.instance.LoadAsset<DataAsset>("RandomPropMovingData") is { } file
            && JsonHelper.DeserializeObject<RandomPropMovingData>(file.Text) is { } data ? data.lanes : []);

    Vector2 m_lastPos;

    public static int GetKey(int column, int row) => LaneTable<RandomPropMovingLane>.GetKey(column, row);

    /// <summary>Finds the path to a cell, counted from the lower left cell that is visible.</summary>
    public static RandomPropMovingLane? GetMovingData(int column, int row) => s_randomPropMovingDict.Find(column, row);

    public static void LoadRandomPropBezierData() => s_randomPropMovingDict.Load();

    public override void ShootTarget(float duration, Action<BaseRandomMatchPropBullet> onArrive)
    {
        CoordinateInt first = BattleManager.instance.FirstVisibleCell;
        if (GetMovingData(targetCol - first.column, targetRow - first.row) is not { } lane)
        {
            FlyStraight(duration, onArrive);
            return;
        }
        m_lastPos = Node.WorldPosition;
        Vector2[] curve = lane.Between(m_lastPos, TargetPosition, BattleHelper.GetPos(first.column, first.row)), path = new Vector2[PathParts + 1];
        for (int i = 0; i <= PathParts; i++) path[i] = BezierHelper.GetBezierPoint(curve, i / (float)PathParts);
        Node.Follow(Route.Smooth(path), duration).Ease(Eases.Linear).OnStep(FaceForward).OnDone(() => onArrive(this));
    }

    public override void OnHitTarget() => Node.IsActive = false;

    /// <summary>Turns the upper side of the bullet in a direction.</summary>
    protected void Face(Vector2 way)
    {
        if (way.LengthSquared() >= MinStep) Node.Rotation = Util.AngleOf(way) - 90;
    }

    void FaceForward()
    {
        Face(Node.WorldPosition - m_lastPos);
        m_lastPos = Node.WorldPosition;
    }
}
