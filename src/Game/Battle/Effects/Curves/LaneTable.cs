using System.Numerics;

namespace Hedgerow;

/// <summary>A predefined flight path to a cell: three control points between its ends.</summary>
public abstract class MovingLane
{
    /// <summary>The cell that the path leads to, counted from where its points are measured.</summary>
    public int ToX, ToY;

    public Vector2 point1, point2, point3;

    /// <summary>Gets all control points of the path, including both ends.</summary>
    /// <param name="origin">The centre of the cell from which the three points are measured.</param>
    public Vector2[] Between(Vector2 start, Vector2 end, Vector2 origin) => [start, origin + point1, origin + point2, origin + point3, end];
}

/// <summary>Flight paths by their target, loaded on first use.</summary>
/// <param name="content">The name of the paths in error messages.</param>
public sealed class LaneTable<TLane>(string content, Func<IEnumerable<TLane>> read) where TLane : MovingLane
{
    Dictionary<int, TLane>? lanes;

    /// <summary>Gets the key of a target, which can have negative coordinates.</summary>
    public static int GetKey(int x, int y) => y + x * 10000 + 1000100;

    public void Load() => lanes ??= read().ToDictionary(static lane => GetKey(lane.ToX, lane.ToY));

    /// <summary>Finds the path to a target. Without one, the flight is straight.</summary>
    public TLane? Find(int x, int y)
    {
        if (lanes is null) Load();
        if (lanes!.TryGetValue(GetKey(x, y), out TLane? lane)) return lane;
        LogUtil.LogError($"{content} has no path to ({x}, {y}): using a straight line");
        return null;
    }
}
