using System.Numerics;

namespace Hedgerow;

/// <summary>Authored ways over the board: from one cell to those around it.</summary>
public sealed class MovingLanes
{
    public List<MovingLane> lanes = [];

    /// <summary>Reads the ways of one kind of thing.</summary>
    public static MovingLanes Load(string name) =>
        ResourceManager.instance.LoadAsset<DataAsset>(name) is { } file
            && JsonHelper.DeserializeObject<MovingLanes>(file.Text) is { } data ? data : new MovingLanes();

    /// <summary>The way to a cell some columns and rows away; without one it leads straight.</summary>
    public MovingLane? Find(int columns, int rows)
    {
        MovingLane? found = lanes.Find(lane => lane.ToX == columns && lane.ToY == rows);
        if (found is null) LogUtil.LogError($"No lane leads ({columns}, {rows}) cells away: the way is straight");
        return found;
    }
}

/// <summary>The curve to the cell that lies some columns and rows away: three points between its ends, seen from the start.</summary>
public sealed class MovingLane
{
    public int ToX;
    public int ToY;
    public Vector2 point1;
    public Vector2 point2;
    public Vector2 point3;

    /// <summary>The curve from one place to another.</summary>
    public static Vector2[] Between(Vector2 start, Vector2 end, MovingLane? lane) =>
        lane is null ? [start, end] : [start, start + lane.point1, start + lane.point2, start + lane.point3, end];
}
