namespace MatchThree;

/// <summary>A blast that runs over several frames. Each step is due when the countdown ends.</summary>
public abstract class MatchEffectDelay
{
    /// <summary>Describes the hits of the blast to the pieces and items that receive them.</summary>
    public readonly MatchInfoDef matchInfo = new(MatchType_None);

    /// <summary>Cells that the blast passes without hitting them.</summary>
    readonly List<CoordinateInt> needSkipPosList = [];

    protected MatchEffectDelay(int column, int row, float timeSet, DelayMatchTypeEnum type)
    {
        OriginalColumn = column;
        OriginalRow = row;
        DelayTime = timeSet;
        DelayMatchType = type;
        refreshMatchUUID();
    }

    /// <summary>The cell where the blast started, or -1 if there is none.</summary>
    public int OriginalColumn { get; set; }
    public int OriginalRow { get; set; }
    public DelayMatchTypeEnum DelayMatchType { get; set; }

    /// <summary>Seconds until the next step.</summary>
    public float DelayTime { get; set; }
    public bool MatchComplete { get; set; }

    /// <summary>Creates a new id for the next hits. Some blocks accept only one hit per id, so unrelated targets need different ids.</summary>
    public void refreshMatchUUID() => matchInfo.matchUUID = MatchUUIDCreator.getInstance().getUUID();

    public ulong getMatchUUID() => matchInfo.matchUUID;
    public void setMatchUUID(ulong matchUUID) => matchInfo.matchUUID = matchUUID;

    public List<CoordinateInt> getNeedSkipPosList() => needSkipPosList;
    public void addNeedSkipPos(CoordinateInt pos) => needSkipPosList.Add(pos);

    /// <summary>Advances the countdown. Returns true in the frame in which the next step is due.</summary>
    public bool countDown(float dt)
    {
        DelayTime -= dt;
        return DelayTime <= 0;
    }
}
