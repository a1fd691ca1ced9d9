namespace Hedgerow;

/// <summary>
/// Awards from the server. The server stores each award until the client confirms that it has been granted, and sends it again on request until then.
/// This way, no award is lost with a reply, and none is granted twice.
/// </summary>
public sealed partial class HttpWrapper
{
    /// <summary>The maximum number of awards that one request confirms. The server rejects long requests, and a rejected one would block the queue.</summary>
    const int MaxConfirmed = 100;

    /// <summary>Awards that the server has stored for the player.</summary>
    public List<AwardSyncRespData> NotGetSyncAwards => serverState.WaitingAwards;

    /// <summary>Confirms to the server that an award has been granted. The confirmation is repeated until the server has received it.</summary>
    /// <param name="awardId">The id under which the server issued the award.</param>
    public void RequestAwardSync(string awardId)
    {
        MemoryHelper.AddSyncAwardId(awardId);
        // The server never sends a confirmed award again, so write the record with the award and its id to disk before confirming it.
        UserDataManager.instance.SaveArchive();
        FileHelper.FlushWrites(PathTool.UserDataPath);
        DoRequestAwardSync();
    }

    /// <summary>Confirms the granted awards and receives the list of waiting ones.</summary>
    public void DoRequestAwardSync()
    {
        if (!IsLogin) return;
        List<string> given = [.. MemoryHelper.GetSyncAwardIdList().Take(MaxConfirmed)];
        HttpRequest(new Proto_AwardSyncReq { clist = [.. given.Select(id => new AwardSyncReqData { id = id })] }, reply =>
        {
            if (reply.status != 0) return;
            MemoryHelper.DeleteSyncAwardIdList(given);
            if (given.Count == MaxConfirmed) DoRequestAwardSync();
            // An award granted since the request was sent is confirmed only with the next request.
            serverState.WaitingAwards = [.. reply.slist.Where(award => award is { status: 0, id.Length: > 0 } && !IsTaken(award.id))];
            if (NotGetSyncAwards.Count > 0) MessageDispatcher.SendMessage(DispatcherName.RECIEVE_SYNC_AWARD_EMAIL);
        }, enqueue: true);
    }

    /// <summary>Requests a one-time gift from the server while the player waits.
    /// If the reply is lost, the player finds the award in the mailbox.</summary>
    void RequestGift<T>(ProtoReqBase<T> request, Action<T> onReply, Action? onTipsConfirmed = null)
        where T : ProtoResponseBase, new() => HttpRequest(request, reply =>
    {
        if (reply.RequestResult == EHttpRequestResult.Success) onReply(reply);
        else DoRequestAwardSync();
    }, showLoading: true, showTips: true, onTipsConfirmed: onTipsConfirmed, alsoFailed: true);

    /// <summary>Grants awards issued by the server. Every award from the server is granted here.</summary>
    /// <param name="id">The id under which the awards were issued. Without one, the server hasn't stored them and needs no confirmation.</param>
    /// <param name="parts">Awards as text, and the source of each.</param>
    /// <returns>The granted awards. Empty if the player has already received them, or if they contain an item that only a newer version
    /// of the game knows: they wait in the mailbox until the update, and the player is told so.</returns>
    internal List<Award> TakeAward(string? id, params (string? Awards, ERecordSundryType Source)[] parts)
    {
        if (string.IsNullOrEmpty(id)) return Grant(parts);
        if (IsTaken(id)) return [];
        if (!Array.TrueForAll(parts, static part => CommonHelper.KnowsItems(part.Awards)))
        {
            Permanent_FloatTips.Say("mail_needs_update");
            DoRequestAwardSync();
            return [];
        }
        List<Award> given = Grant(parts);
        serverState.TakenAwards.Add(id);
        if (NotGetSyncAwards.RemoveAll(waiting => waiting.id == id) > 0) MessageDispatcher.SendMessage(null, DispatcherName.DELETE_EMAIL, id);
        RequestAwardSync(id);
        return given;
    }

    static List<Award> Grant((string? Awards, ERecordSundryType Source)[] parts)
    {
        var given = new List<Award>();
        foreach ((string? text, ERecordSundryType source) in parts)
        {
            if (CommonHelper.ConvertAwards(text) is not { Count: > 0 } awards) continue;
            UserDataManager.instance.ChangePropCount(awards, source, isBroadcastMessage: true);
            given.AddRange(awards);
        }
        return given;
    }

    bool IsTaken(string id) => serverState.TakenAwards.Contains(id) || MemoryHelper.GetSyncAwardIdList().Contains(id);

    sealed partial class ServerState
    {
        public List<AwardSyncRespData> WaitingAwards = [];

        /// <summary>Ids of awards that have already been granted. A reply that was under way at that moment may contain them again.</summary>
        public readonly HashSet<string> TakenAwards = [];
    }
}
