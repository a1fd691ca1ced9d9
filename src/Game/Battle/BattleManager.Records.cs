/*
 * Reports a level's start, revivals and end to RecordManager, reading the battle counters and the
 * rules at the moment of each call. A defeat takes two calls: CacheGameOverData keeps its stars
 * and score, then the one-argument DoGameOverRecord sends them. Without the first call, it sends
 * the zeros set by ResetData.
 */
using MatchThree;

namespace Hedgerow;

/// <summary>Analytics reports of a level.</summary>
public sealed partial class BattleManager
{
    /// <summary>Stores the result of a defeat until the player continues or gives up.</summary>
    public void CacheGameOverData(int star, int score) => (_gameOverStar, _gameOverScore) = (star, score);

    /// <summary>Reports the end of the level with the stored result.</summary>
    public void DoGameOverRecord(int endType) => DoGameOverRecord(endType, _gameOverStar, _gameOverScore);

    public void DoGameOverRecord(int endType, int star, int score)
    {
        // A win without stars is contradictory, so it is reported separately with the one-star
        // threshold; the normal record still follows.
        if (endType == (int)ERecordSundryType.关卡结束类型_胜利 && star <= 0)
            RecordManager.instance.RecordOneStarError(CurrentLevelId, GameDirector.getInstance().getOneStarScore(), score);
        RecordManager.instance.RecordLevelEnd((ERecordSundryType)endType, new LevelEndRecord
        {
            level_id = CurrentLevelId,
            star = star,
            score = score,
            use_time = (int)(World.RealTime - _gameStarTime),
            use_step = ConsumeStep,
            remain_step = RemainStep,
            used_helper_count = BattlePropUseControl.instance.PropUseCount,
            reborn_time = GoldRebornCount,
            target1 = Goal(0),
            target2 = Goal(1),
            target3 = Goal(2),
        });
    }

    /// <summary>
    /// The record has three fixed goal slots. With two goals, Goal(2) returns (0, 0).
    /// </summary>
    static (int Complete, int Total) Goal(int index)
    {
        OrderedDictionary<MissionTypeEnum, int> goals = GameDirector.getInstance().getMissionTarget();
        if (index >= goals.Count) return (0, 0);
        (MissionTypeEnum goal, int total) = goals.GetAt(index);
        // A goal without a progress entry counts as 0 complete.
        return (GameDirector.getInstance().getMissionProgress().GetValueOrDefault(goal), total);
    }

    void DoLevelStartRecord() =>
        RecordManager.instance.RecordLevelStart(CurrentLevelId, UserDataManager.instance.UserData.Energy,
            (int)UserDataManager.instance.GetInfiniteEnergyCountdown());

    /// <summary>
    /// Reborn raises GoldRebornCount beforehand, so the first counted revival is reported as 1.
    /// </summary>
    void DoRebornRecord(int rebornType, int costGold) =>
        RecordManager.instance.RecordLevelReborn((ERecordSundryType)rebornType, CurrentLevelId, GoldRebornCount, costGold);
}
