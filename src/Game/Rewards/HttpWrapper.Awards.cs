namespace Hedgerow;

/// <summary>
/// What the server gives. It keeps each award until the game has said that the player has it, and until then gives it again to whoever asks:
/// so no award is lost with its answer, and none comes twice.
/// </summary>
public sealed partial class HttpWrapper
{
    /// <summary>Awards that the server keeps for the player.</summary>
    public List<AwardSyncRespData> NotGetSyncAwards => told.WaitingAwards;

    /// <summary>An award of the server was given: it is told so until it has heard.</summary>
    /// <param name="awardId">The number under which the server handed it out.</param>
    public void RequestAwardSync(string awardId)
    {
        MemoryHelper.AddSyncAwardId(awardId);
        // What the server believes to be given never comes again: the record lies on the disk, with the award and its number, before anybody hears of it.
        UserDataManager.instance.SaveArchive();
        FileHelper.FinishWriting(PathTool.UserDataPath);
        DoRequestAwardSync();
    }

    /// <summary>Tells which awards were given, and hears of those that wait.</summary>
    public void DoRequestAwardSync()
    {
        if (!IsLogin) return;
        List<string> given = MemoryHelper.GetSyncAwardIdList();
        HttpRequest(new Proto_AwardSyncReq { clist = [.. given.Select(id => new AwardSyncReqData { id = id })] }, reply =>
        {
            if (reply.status != 0) return;
            MemoryHelper.DeleteSyncAwardIdList(given);
            // One that was given meanwhile is known to the server with the next request only.
            told.WaitingAwards = [.. reply.slist.Where(award => award.status == 0 && !IsTaken(award.id!))];
            if (NotGetSyncAwards.Count > 0) MessageDispatcher.SendMessage(DispatcherName.RECIEVE_SYNC_AWARD_EMAIL);
        }, enqueue: true);
    }

    /// <summary>Asks for something that the server gives once, while the player waits.
    /// If the answer gets lost, what it brought is found in the letter box.</summary>
    void RequestGift<T>(ProtoReqBase<T> request, Action<T> onReply, Action? onTipsConfirmed = null)
        where T : ProtoResponseBase, new() => HttpRequest(request, reply =>
    {
        if (reply.RequestResult == EHttpRequestResult.Success) onReply(reply);
        else DoRequestAwardSync();
    }, showLoading: true, showTips: true, onTipsConfirmed: onTipsConfirmed, alsoFailed: true);

    /// <summary>Gives the player what the server has handed out. All that it gives comes through here.</summary>
    /// <param name="id">The number under which it was handed out; empty where nothing was.</param>
    /// <param name="parts">Awards as text, and where each comes from.</param>
    /// <returns>What was given; nothing of what the player has already.</returns>
    internal List<Award> TakeAward(string id, params (string? Awards, ERecordSundryType Source)[] parts)
    {
        var given = new List<Award>();
        if (id.Length == 0 || IsTaken(id)) return given;
        foreach ((string? text, ERecordSundryType source) in parts)
        {
            if (CommonHelper.ConvertAwards(text) is not { Count: > 0 } awards) continue;
            UserDataManager.instance.ChangePropCount(awards, source, isBroadcastMessage: true);
            given.AddRange(awards);
        }
        told.TakenAwards.Add(id);
        if (NotGetSyncAwards.RemoveAll(waiting => waiting.id == id) > 0) MessageDispatcher.SendMessage(null, DispatcherName.DELETE_EMAIL, id);
        RequestAwardSync(id);
        return given;
    }

    bool IsTaken(string id) => told.TakenAwards.Contains(id) || MemoryHelper.GetSyncAwardIdList().Contains(id);

    sealed partial class Told
    {
        public List<AwardSyncRespData> WaitingAwards = [];

        /// <summary>Awards that were given since. An answer that was on its way meanwhile may bring them again.</summary>
        public readonly HashSet<string> TakenAwards = [];
    }
}
