namespace Hedgerow;

/// <summary>Queries about the props that a player owns.</summary>
public static partial class CommonHelper
{
    /// <summary>Props that can be taken into a level, in the order in which they are shown.</summary>
    public static IReadOnlyList<string> PreLevelProps { get; } = [ItemId.Rainbow, ItemId.BombAndLine, ItemId.Goldfish];

    /// <summary>Whether a prop is the goldfish, counted or timed. Its animation plays before the goals are shown.</summary>
    public static bool IsGoldfish(string propId) => ItemId.Counted(propId) == ItemId.Goldfish;

    /// <summary>Counted props that the player can take into a level now. Players own some before the level that unlocks them.</summary>
    public static IEnumerable<string> UsablePreLevelProps =>
        PreLevelProps.Where(prop => UserDataManager.instance.IsPropUnlock(prop) && UserDataManager.instance.GetItemCount(prop) > 0);

    /// <summary>Whether the player has a counted prop that can be taken into a level.</summary>
    public static bool HasPreLevelProp() => UsablePreLevelProps.Any();

    /// <summary>Whether the player has ever had the timed variant of such a prop.</summary>
    public static bool HasInfinitePreLevelProp() => PreLevelProps.Any(prop => UserDataManager.instance.GetProp(GetNormalProp2InfiniteProp(prop)) is not null);

    /// <summary>Whether a prop becomes available with a level, and neither its counted nor its timed variant has played the unlock animation yet.</summary>
    public static bool IsPropFirstUnlockInTargetLevel(string propId, int levelId)
    {
        if (ConfigUtil.FindItem(propId) is not { } item) return false;
        return levelId == item.LevelLimit + 1 && !IsGreeted(propId) && !IsGreeted(BattleHelper.GetPropWithInfinitePropMapValue(propId));

        static bool IsGreeted(string id) => UserDataManager.instance.GetProp(id) is { IsPlayUnlockAnimation: true };
    }
}
