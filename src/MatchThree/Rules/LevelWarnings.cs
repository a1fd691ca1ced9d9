/*
 * Gathers in one set the goals that a level's pieces, drops, gifts and items can serve, then logs
 * a warning for each goal in the level's target list that is missing from it. Pieces, drops and
 * gifts go in first, and items are added during the walk over the grid, which also checks their
 * place and level. The goals therefore have to be compared last, when the set is complete. Only
 * kinds are compared, not amounts: a goal of 50 passes if a single source exists.
 */
namespace MatchThree;

/// <summary>Logs warnings for level authors about levels that load but probably contain mistakes.</summary>
static class LevelWarnings
{
    /// <summary>
    /// The level's board, items, drops and goals must be filled in before this call, because
    /// sources that are not there yet would lead to false warnings.
    /// </summary>
    public static void Check(MatchDataPool level)
    {
        HashSet<MissionTypeEnum> reachable = [];
        addPieces(level, reachable);
        // Walks the whole grid rather than only the cells with tiles, as items without a tile are
        // what the first check looks for.
        for (int c = 0; c < MatchDataPool.TotalNumColumns; c++)
        {
            for (int r = 0; r < MatchDataPool.TotalNumRows; r++)
            {
                foreach (ItemBase item in level._items[c, r].getWholeItems())
                {
                    addItem(item, reachable);

                    // Fences may stand on the edge of the board, and curtains may hang over it.
                    if (level._tiles[c, r] == null && item is not (ItemFence or ItemCurtain))
                        warn($"{item.ElementType} at ({c}, {r}) is outside the cells of the board");
                    if (item.ItemLevel <= 0 && (item is ItemFence || item.itemNeedEffectMatch()))
                        warn($"{item.ElementType} at ({c}, {r}) has level {item.ItemLevel}, so no hit can remove it");
                }
            }
        }

        foreach (MissionTypeEnum goal in level.missionTargetList.Keys)
        {
            // Undefined goals are caught first, so they get one warning, and a Mission_None that
            // got into the set can't hide anything.
            if (goal == Mission_None || !Enum.IsDefined(goal)) warn($"there is no goal with the number {(int)goal}");
            else if (!isMadeByMoves(goal) && !reachable.Contains(goal)) warn($"the goal {goal} needs items that the level neither contains nor drops");
        }

        void warn(string what) => MatchLog.warn($"{level.LevelName}: {what}");
    }

    /// <summary>Whether the goal counts special pieces, fired alone or in pairs. These can be made on any board.</summary>
    static bool isMadeByMoves(MissionTypeEnum goal) =>
        goal is (>= Mission_EffectHorVer and <= Mission_SwapColorColor) or (>= Mission_SwapFishHorVer and <= Mission_SwapColorFish);

    /// <summary>Adds the goals of the pieces on the board, of those that fall, and of those that come out of gifts.</summary>
    static void addPieces(MatchDataPool level, HashSet<MissionTypeEnum> reachable)
    {
        foreach (Pieces pieces in level.piecesNumberCache.Values) reachable.Add(MissionControl.goalOf(pieces.PiecesType));
        foreach ((PiecesType type, bool isEnabled) in level.normalPiecesTypeEnable)
        {
            if (isEnabled) reachable.Add(MissionControl.goalOf(type));
        }

        foreach (List<int> odds in level.colorProbabilityList)
        {
            // Entry i belongs to colour i - 1 of the order, so entry 0 is skipped. With odds of 0,
            // 30, 0, 70, the first and third colours are added.
            for (int i = 1; i < odds.Count; i++)
            {
                if (odds[i] > 0) reachable.Add(MissionControl.goalOf(level.NormalPiecesTypeOrder[i - 1]));
            }
        }

        foreach (DropElementTypeEnum drop in level.elementDropControlInfoMap.Keys)
        {
            reachable.Add(drop switch
            {
                DropElementType_Liquorice => Mission_Liquorice,
                DropElementType_Walnut => Mission_Walnut,
                DropElementType_Coin => Mission_Coin,
                _ => Mission_None,
            });
        }

        foreach (GiftPiecesRandomEle gift in level.giftRandomDataList)
        {
            reachable.Add(gift.type switch
            {
                Ele_Liquorice => Mission_Liquorice,
                Ele_Waltnut => Mission_Walnut,
                Ele_Coin => Mission_Coin,
                _ => MissionControl.goalOf(ItemKind.TypeOf(gift.type)),
            });
        }
    }

    static void addItem(ItemBase item, HashSet<MissionTypeEnum> reachable)
    {
        reachable.Add(MissionControl.goalOf(item.ItemType));
        // The item's own goal is already in; these kinds add further ones.
        switch (item)
        {
            case ItemFly:
                reachable.Add(Mission_SecondLevelFly);
                break;
            case ItemChocMachine:
                reachable.Add(Mission_Chocolate);
                break;
            case ItemCollectionCreator:
                reachable.Add(Mission_CollectA);
                break;
            // A spawner that can't drop collectibles matches no case and adds only its own goal.
            case ItemPiecesCreate spawner when spawner.checkDropAvailable(DropElementType_Collect):
                reachable.Add(Mission_CollectA);
                reachable.Add(Mission_CollectB);
                break;
        }
    }
}
