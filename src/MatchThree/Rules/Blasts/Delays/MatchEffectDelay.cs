namespace MatchThree;

/// <summary>A blast that unfolds over several frames: it acts whenever its countdown runs out.</summary>
public abstract class MatchEffectDelay
{
    /// <summary>Describes every hit of the blast to whatever takes it.</summary>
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

    /// <summary>The cell where the blast began, or -1.</summary>
    public int OriginalColumn { get; set; }
    public int OriginalRow { get; set; }
    public DelayMatchTypeEnum DelayMatchType { get; set; }

    /// <summary>Seconds to the next step.</summary>
    public float DelayTime { get; set; }
    public bool MatchComplete { get; set; }

    /// <summary>Some blocks take one hit an id, so unrelated targets of one blast need an id each.</summary>
    public void refreshMatchUUID() => matchInfo.matchUUID = MatchUUIDCreator.getInstance().getUUID();

    public ulong getMatchUUID() => matchInfo.matchUUID;
    public void setMatchUUID(ulong matchUUID) => matchInfo.matchUUID = matchUUID;

    public List<CoordinateInt> getNeedSkipPosList() => needSkipPosList;
    public void addNeedSkipPos(CoordinateInt pos) => needSkipPosList.Add(pos);

    /// <summary>Runs the countdown; true in the frame in which the next step is due.</summary>
    public bool countDown(float dt)
    {
        DelayTime -= dt;
        return DelayTime <= 0;
    }
}
