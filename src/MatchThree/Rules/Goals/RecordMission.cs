namespace MatchThree;

/// <summary>Progress of one goal at one cell.</summary>
public struct MissionUnit(MissionTypeEnum missionType, int column, int row, int count)
{
    public MissionTypeEnum missionType = missionType;

    /// <summary>The cell where the flight to the goal's icon starts.</summary>
    public int column = column;
    public int row = row;

    public int count = count;

    // Details that are needed to draw the flying element, such as the colour of a stone or the size of a bear.
    public int option_1;
    public int option_2;

    public void resetPos(int column, int row)
    {
        this.column = column;
        this.row = row;
    }
}

/// <summary>The goal progress caused by one event. Records are reused, so receivers must copy what they keep.</summary>
public sealed class RecordMission
{
    /// <summary>Whether the event is a chain that created a special piece. All units then start their flight there.</summary>
    public bool isPiecesCombine;

    public readonly List<MissionUnit> missionUnitList = [];

    public void increaseMissionUnit(MissionUnit unit) => missionUnitList.Add(unit);

    public void unifyMissionPos(int column, int row)
    {
        for (int i = 0; i < missionUnitList.Count; i++)
        {
            MissionUnit unit = missionUnitList[i];
            unit.resetPos(column, row);
            missionUnitList[i] = unit;
        }
    }

    public bool isEmpty() => missionUnitList.Count == 0;

    public void reset()
    {
        missionUnitList.Clear();
        isPiecesCombine = false;
    }
}
