namespace Hedgerow;

/// <summary>What is reported of a level.</summary>
public sealed partial class BattleManager
{
    /// <summary>Keeps the result of a defeat until it is known whether the player goes on.</summary>
    public void CacheGameOverData(int star, int score)
    {
        LogUtil.LogFormat("star = {0},score = {1}", star, score);
        (_gameOverStar, _gameOverScore) = (star, score);
    }

    /// <summary>Reports the end with the result that was kept.</summary>
    public void DoGameOverRecord(int endType) => DoGameOverRecord(endType, _gameOverStar, _gameOverScore);

    public void DoGameOverRecord(int endType, int star, int score) =>
        LogUtil.LogFormat("Level {0} ends: {1}, {2} stars, {3} points after {4} moves", CurrentLevelId, endType, star, score, ConsumeStep);

    void DoLevelStartRecord() => LogUtil.LogFormat("Level {0} starts", CurrentLevelId);

    void DoRebornRecord(int rebornType, int costGold) =>
        LogUtil.LogFormat("Level {0} goes on: {1} for {2} coins", CurrentLevelId, rebornType, costGold);
}
