using System.Numerics;

namespace Hedgerow;

/// <summary>Predefined flight paths from one cell to those around it.</summary>
public sealed class FishMovingData
{
    public List<FishMovingLane> lanes = [];

    /// <summary>Loads flight paths from a data file.</summary>
    public static FishMovingData Load(string name) =>
        ResourceManager.instance.LoadAsset<DataAsset>(name) is { } file
            && JsonHelper.DeserializeObject<FishMovingData>(file.Text) is { } data ? data : new FishMovingData();

    /// <summary>Finds the path to a cell some columns and rows away. Without one, the flight is straight.</summary>
    public FishMovingLane? Find(int columns, int rows)
    {
        FishMovingLane? found = lanes.Find(lane => lane.ToX == columns && lane.ToY == rows);
        if (found is null) LogUtil.LogError($"There is no fish path for a distance of ({columns}, {rows}) cells: using a straight line");
        return found;
    }
}

/// <summary>The flight path to a cell some columns and rows away: three control points, relative to the start.</summary>
public sealed class FishMovingLane
{
    public int ToX;
    public int ToY;
    public Vector2 point1;
    public Vector2 point2;
    public Vector2 point3;

    /// <summary>Gets the control points of a path, including both ends.</summary>
    public static Vector2[] Between(Vector2 start, Vector2 end, FishMovingLane? lane) =>
        lane is null ? [start, end] : [start, start + lane.point1, start + lane.point2, start + lane.point3, end];
}
