namespace MatchThree;

/// <summary>Progress of one goal at one cell.</summary>
public struct MissionUnit(MissionTypeEnum missionType, int column, int row, int count)
{
    public MissionTypeEnum missionType = missionType;

    /// <summary>Where the flight to the goal's icon starts.</summary>
    public int column = column;
    public int row = row;

    public int count = count;

    // What the picture of the flight needs to know beyond the goal: the colour of a stone, the size of a bear, ...
    public int option_1;
    public int option_2;

    public void resetPos(int column, int row)
    {
        this.column = column;
        this.row = row;
    }
}

/// <summary>The goals that one event has moved on. Records are used again, so receivers copy what they keep.</summary>
public sealed class RecordMission
{
    /// <summary>The event is a chain that made a special piece; every unit flies off from there.</summary>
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
