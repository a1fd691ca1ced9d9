namespace Hedgerow;

/// <summary>Which chapter a level belongs to, and where the game ends.</summary>
public static class ChapterHelper
{
    public static int MaxChapterId => ConfigUtil.GetGlobalInt("MaxChapterId");

    public static int MaxLevelId => ConfigUtil.GetGlobalInt("MaxLevelId");

    /// <summary>The chapter of a level. Levels outside the game count to its first or last chapter.</summary>
    public static int GetChapterId(int levelId)
    {
        if (levelId < 0 || levelId > MaxLevelId)
        {
            LogUtil.LogError($"There is no level {levelId}: the nearest chapter is taken");
            return levelId < 0 ? 0 : MaxChapterId;
        }
        int found = int.MaxValue;
        foreach (ConfigChapter chapter in ConfigUtil.ConfigChapterData.Values)
            if (chapter.StartLevel <= levelId && levelId <= chapter.EndLevel) found = Math.Min(found, chapter.Id);
        if (found < int.MaxValue) return found;
        LogUtil.LogError($"No chapter of the table of chapters holds level {levelId}");
        return -1;
    }
}
