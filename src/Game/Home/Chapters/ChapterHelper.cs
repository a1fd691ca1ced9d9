namespace Hedgerow;

/// <summary>Finds the chapter of a level, and the last chapter and level of the game.</summary>
public static class ChapterHelper
{
    public static int MaxChapterId => ConfigUtil.GetGlobalInt("MaxChapterId");

    public static int MaxLevelId => ConfigUtil.GetGlobalInt("MaxLevelId");

    /// <summary>Returns the chapter of a level. For levels that don't exist, that is the first or the last chapter.</summary>
    public static int GetChapterId(int levelId)
    {
        if (levelId < 0 || levelId > MaxLevelId)
        {
            LogUtil.LogError($"There is no level {levelId}: using the nearest chapter");
            return levelId < 0 ? 0 : MaxChapterId;
        }
        int found = int.MaxValue;
        foreach (ConfigChapter chapter in ConfigUtil.ConfigChapterData.Values)
            if (chapter.StartLevel <= levelId && levelId <= chapter.EndLevel) found = Math.Min(found, chapter.Id);
        if (found < int.MaxValue) return found;
        LogUtil.LogError($"The table of chapters has no chapter with level {levelId}");
        return -1;
    }
}
