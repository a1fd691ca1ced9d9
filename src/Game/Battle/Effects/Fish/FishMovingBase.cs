namespace Hedgerow;

/// <summary>Moves a fish along the predefined path to its target.</summary>
public abstract class FishMovingBase : Component
{
    static readonly LaneTable<FishMovingLane> s_fishMovingDict = new("fishMovingData", static () => BattleHelper.GetFishMovingData().lanes);

    public static int GetKey(int columns, int rows) => LaneTable<FishMovingLane>.GetKey(columns, rows);

    /// <summary>Finds the path to a cell some columns and rows away.</summary>
    public static FishMovingLane? GetMovingData(int columns, int rows) => s_fishMovingDict.Find(columns, rows);

    /// <summary>Loads all paths, so that the first fish doesn't have to.</summary>
    public static void LoadFishBezierData() => s_fishMovingDict.Load();

    public abstract void PlayByLane(int fromX, int fromY, int toX, int toY, float totalTime, Action? onComplete);
}
