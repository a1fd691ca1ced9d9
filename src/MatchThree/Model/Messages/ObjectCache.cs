/*
 * Holds one shared instance of some messages per rules context, plus a queue of returned mission
 * records. INS creates the cache on first use and exitGame detaches it, so the next INS call
 * builds a new one.
 */
namespace MatchThree;

/// <summary>Reuses the messages and records that can be sent many times in a frame.</summary>
public sealed class ObjectCache
{
    public readonly MsgPiecesNormalMatch _MsgPiecesNormalMatch = new(null);
    public readonly MsgItemMatch _MsgItemMatch = new(null, MatchType_None);
    public readonly MsgPiecesDrop _MsgPiecesDrop = new(null);
    public readonly MsgMissionUpdate _MsgMissionUpdate = new(null);
    public readonly MsgMoveLineTipsInfo _MsgMoveLineTipsInfo = new(null, null);
    public readonly MsgMatchPosHighLight _MsgMatchPosHighLight = new(-1, -1, MatchType_None);
    public readonly MsgStepConsume _MsgStepConsume = new(0, 0, 0);

    readonly Queue<RecordMission> m_recordMissionCacheList = [];

    ObjectCache()
    {
    }

    public static ObjectCache INS() => RulesContext.Current.Cache ??= new ObjectCache();

    public RecordMission recordMissionSpawn() =>
        m_recordMissionCacheList.TryDequeue(out RecordMission? record) ? record : new RecordMission();

    /// <summary>
    /// The record is reset before it is queued, so the caller must have finished with it. Returning
    /// it twice would hand the same object to two later spawns.
    /// </summary>
    public void recordMissionDeSpawn(RecordMission record)
    {
        record.reset();
        m_recordMissionCacheList.Enqueue(record);
    }

    public void exitGame()
    {
        m_recordMissionCacheList.Clear();
        RulesContext.Current.Cache = null;
    }
}
