namespace Hedgerow;

/// <summary>Questions about the props that a player owns.</summary>
public static partial class CommonHelper
{
    /// <summary>Props that are taken into a level, in the order in which they are offered.</summary>
    public static IReadOnlyList<string> PreLevelProps { get; } = [ItemId.Rainbow, ItemId.BombAndLine, ItemId.Goldfish];

    /// <summary>Whether a prop is the goldfish, be they counted or there for a time. They fly before the goals are shown.</summary>
    public static bool IsGoldfish(string propId) => ItemId.Counted(propId) == ItemId.Goldfish;

    /// <summary>Whether there is a counted prop to take into a level.</summary>
    public static bool HasPreLevelProp() => PreLevelProps.Any(prop => UserDataManager.instance.GetItemCount(prop) > 0);

    /// <summary>Whether the player ever had one of them that lasts for a time.</summary>
    public static bool HasInfinitePreLevelProp() => PreLevelProps.Any(prop => UserDataManager.instance.GetProp(GetNormalProp2InfiniteProp(prop)) is not null);

    /// <summary>Whether a prop is there for the first time in a level, and has not been greeted yet.</summary>
    public static bool IsPropFirstUnlockInTargetLevel(string propId, int levelId)
    {
        if (ConfigUtil.FindItem(propId) is not { } item) return false;
        bool isGreeted = IsGreeted(propId) || (item.IsInfiniteProp == 1 && IsGreeted(BattleHelper.GetPropWithInfinitePropMapValue(propId)));
        return !isGreeted && levelId == item.LevelLimit + 1;

        static bool IsGreeted(string id) => UserDataManager.instance.GetProp(id) is { IsPlayUnlockAnimation: true };
    }
}
