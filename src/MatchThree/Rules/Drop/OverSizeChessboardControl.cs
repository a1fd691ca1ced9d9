namespace MatchThree;

/// <summary>
/// Plays a board that is larger than the visible area zone by zone. When the goals that can be reached in a zone are complete, the view
/// moves on to the next focus point.
/// </summary>
public sealed class OverSizeChessboardControl(MatchDataPool level) : BaseControl
{
    readonly MatchDataPool level = level;

    int focusIndex;

    /// <summary>Whether the zone is complete. Swaps are then locked until the view has moved.</summary>
    bool isWaitIntoNextZone;

    /// <summary>The target of each goal, summed over the zones entered so far.</summary>
    readonly OrderedDictionary<MissionTypeEnum, int> currentTargetList = [];

    bool isLastZone => focusIndex >= level.focusPointWithOverSizeChessboard.Count - 1;

    public bool isWillChangeFocus() => isWaitIntoNextZone && !isLastZone;

    /// <summary>Moves the view on. Returns false if the zone isn't complete or is the last one.</summary>
    public bool checkMoveChessboardFocus()
    {
        if (!isWillChangeFocus()) return false;

        focusIndex++;
        level.changeFocusPoint(focusIndex);
        CoordinateInt focus = level.focusPointWithOverSizeChessboard[focusIndex];
        post(new MsgChessboardFocusChange(focus.column, focus.row));
        level.decreaseGlobalSwapLock();
        setCurrentMissionTarget();
        isWaitIntoNextZone = false;
        return true;
    }

    public void addMissionTargetNum(MissionTypeEnum mission, int count)
    {
        if (currentTargetList.TryGetValue(mission, out int target)) currentTargetList[mission] = target + count;
    }

    public override void initData()
    {
        focusIndex = 0;
        level.changeFocusPoint(0);
        currentTargetList.Clear();
        foreach (MissionTypeEnum mission in level.missionTargetList.Keys) currentTargetList[mission] = 0;
    }

    public override void readyAfterInitChessBoard() => setCurrentMissionTarget();

    public override void update(float dt)
    {
        if (isWaitIntoNextZone || !isCurrentMissionComplete()) return;
        isWaitIntoNextZone = true;

        // After the last zone, nothing would release the lock, and goals of the whole level may still be open.
        if (!isLastZone) level.increaseGlobalSwapLock();
    }

    bool isCurrentMissionComplete()
    {
        if (!isCurrentMissionDropCollectComplete()) return false;
        for (int i = 0; i < currentTargetList.Count; i++)
        {
            (MissionTypeEnum mission, int target) = currentTargetList.GetAt(i);
            if (level.missionProgressList[mission] < target) return false;
        }

        return true;
    }

    /// <summary>Whether all collectables have reached the next zone. Otherwise they would be left behind when the view moves.</summary>
    bool isCurrentMissionDropCollectComplete() =>
        getElementCountInChessboard(Ele_CollectionCreator) == 0
        && !isCollectPiecesLeftBehind(Mission_CollectA, Ele_CollectA)
        && !isCollectPiecesLeftBehind(Mission_CollectB, Ele_CollectB);

    bool isCollectPiecesLeftBehind(MissionTypeEnum mission, MyElement element)
    {
        if (!level.missionProgressList.ContainsKey(mission)) return false;
        List<BlockBase> piecesList = level.getElementList(element)!;
        for (int i = 0; i < piecesList.Count; i++)
        {
            BlockBase pieces = piecesList[i];
            if (pieces.isMatchStateNone() && isInZone(pieces)
                && !level.isInFixedFocusZoneColumnRow(pieces.Column, pieces.Row, focusIndex + 1))
            {
                return true;
            }
        }

        return false;
    }

    void setCurrentMissionTarget()
    {
        foreach ((MissionTypeEnum mission, int levelTarget) in level.missionTargetList)
        {
            currentTargetList.TryGetValue(mission, out int target);
            currentTargetList[mission] = targetWithZone(mission, levelTarget, target);
        }
    }

    int targetWithZone(MissionTypeEnum mission, int levelTarget, int target) => mission switch
    {
        // Goals that every zone contributes to.
        >= Mission_ColorA and <= Mission_ColorF or Mission_Balloon => levelTarget,
        Mission_Liquorice when isDropped(DropElementType_Liquorice) => levelTarget,
        Mission_Walnut when isDropped(DropElementType_Walnut) => levelTarget,
        Mission_Mail => getElementCountInChessboard(Ele_MailBox) > 0 ? levelTarget : target,

        Mission_Jam => getCurrentMissionJamCount(),

        // Goals whose target grows with the elements in each zone.
        Mission_Chocolate => target + getElementCountInChessboard(Ele_Chocolate) + getElementCountInChessboard(Ele_WhiteChoc),
        Mission_SecondLevelFly => target + getElementCountInChessboard(Ele_Fly, fixedLevel: 2),
        Mission_FirstLevelFly => target + getElementCountInChessboard(Ele_Fly, fixedLevel: 1),
        not Mission_Coin when GoalElement.Of(mission) is { } goal => target + getElementCountInChessboard(goal.Element, goal.EachLevel),
        _ => target,
    };

    bool isDropped(DropElementTypeEnum kind) => level.elementDropControlInfoMap.ContainsKey(kind);

    /// <summary>Counts the elements of a kind in the zone, or adds up their levels. If a level is given, only elements of that level count.</summary>
    int getElementCountInChessboard(MyElement element, bool multiLevel = false, int fixedLevel = -1)
    {
        List<BlockBase> blocks = level.getElementList(element)!;
        int count = 0;
        for (int i = 0; i < blocks.Count; i++)
        {
            BlockBase block = blocks[i];
            if (!isInZone(block) || (fixedLevel >= 0 && block.ItemLevel != fixedLevel)) continue;
            count += multiLevel ? block.ItemLevel : 1;
        }

        return count;
    }

    /// <summary>The whole zone has to be covered with jam. Outside it, only existing jam counts.</summary>
    int getCurrentMissionJamCount()
    {
        int count = 0;
        for (int column = level.Zone.StartColumn; column <= level.Zone.EndColumn; column++)
        {
            for (int row = level.Zone.StartRow; row <= level.Zone.EndRow; row++)
            {
                if (level._tiles[column, row] != null) count++;
            }
        }

        foreach (BlockBase jam in level.getElementList(Ele_Jam)!)
        {
            if (!isInZone(jam)) count++;
        }

        return count;
    }

    bool isInZone(BlockBase block) => level.isMatchZoneColumnRow(block.Column, block.Row, true);
}
