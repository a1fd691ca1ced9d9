namespace Hedgerow;

/// <summary>Moves fish along the lane that leads to their target.</summary>
public abstract class FishMovingBase : Component
{
    static Dictionary<int, FishMovingLane>? s_fishMovingDict;

    /// <summary>The lane to a cell some columns and rows away; without one a fish swims straight.</summary>
    public static FishMovingLane? GetMovingData(int offsetX, int offsetY)
    {
        s_fishMovingDict ??= LoadFishBezierData();
        if (s_fishMovingDict.TryGetValue(GetKey(offsetX, offsetY), out FishMovingLane? lane)) return lane;
        LogUtil.LogError($"No lane leads ({offsetX}, {offsetY}) cells away: the fish swims straight");
        return null;
    }

    public static int GetKey(int offsetX, int offsetY) => (offsetX + 100) * 10000 + offsetY + 100;

    public abstract void PlayByLane(int fromX, int fromY, int toX, int toY, float totalTime, Action? onComplete);

    static Dictionary<int, FishMovingLane> LoadFishBezierData() =>
        BattleHelper.GetFishMovingData().lanes.ToDictionary(lane => GetKey(lane.ToX, lane.ToY));
}
