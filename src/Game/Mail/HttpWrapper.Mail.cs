namespace Hedgerow;

/// <summary>The player's letters and the news of the garden, which are asked for once a minute.</summary>
public sealed partial class HttpWrapper
{
    /// <summary>What waits; none before the server has answered.</summary>
    public Proto_GetEmailResp? EmailData { get; private set; }

    /// <summary>Ids of the news that the player has read, and of those that have come by themselves today.</summary>
    public List<string> OpendAnnouceEmailList { get; private set; } = [];
    public List<string> TodayPopupedAnnouceEmailList { get; private set; } = [];

    public void RequestGetEmail()
    {
        if (IsLogin) HttpRequest(new Proto_GetEmailReq { language = $"{GameManager.instance.LanguageType}" }, OnGetEmailResp);
    }

    /// <summary>Takes letters out of the box and gives what they bring, before anybody is told.</summary>
    public void RequestOpenEmail(EmailInfo letter, Action<List<Award>> callback) =>
        HttpRequest(new Proto_OpenemailReq { open_list = [new OpenEmailInfo { id = letter.id }] }, reply =>
        {
            if (reply.status != 0) return;
            List<Award> awards = [.. reply.award_list.SelectMany(award => CommonHelper.ConvertAwards(award.award))];
            if (awards.Count > 0) UserDataManager.instance.ChangePropCount(awards, ERecordSundryType.来源_邮件下发, isBroadcastMessage: true);
            foreach (AwardInfo award in reply.award_list) RequestAwardSync(award.ap_id!);
            EmailData?.emails.RemoveAll(known => known.id == letter.id);
            MessageDispatcher.SendMessage(null, DispatcherName.DELETE_EMAIL, letter.id);
            callback(awards);
        }, showLoading: true, showTips: true);

    /// <summary>Gives an award that was on its way when the game ended. One that the server offers again by mistake is not given twice.</summary>
    public List<Award> TakeWaitingAward(AwardSyncRespData award)
    {
        if (NotGetSyncAwards.RemoveAll(waiting => waiting.id == award.id) == 0) return [];
        List<Award> awards = CommonHelper.ConvertAwards(award.award!);
        UserDataManager.instance.ChangePropCount(awards, ERecordSundryType.来源_邮件下发, isBroadcastMessage: true);
        RequestAwardSync(award.id!);
        MessageDispatcher.SendMessage(null, DispatcherName.DELETE_EMAIL, award.id);
        return awards;
    }

    /// <summary>The player reads some news.</summary>
    public void OpenAnnounceEmail(AnnounceInfo news)
    {
        if (!OpendAnnouceEmailList.Contains(news.id!))
        {
            OpendAnnouceEmailList.Add(news.id!);
            MemoryHelper.SetOpenedAnnounceEmailList(JsonHelper.SerializeObject(OpendAnnouceEmailList));
            MessageDispatcher.SendMessage(null, DispatcherName.OPEN_ANNOUNCE_EMAIL, news.id);
        }
        if (!news.is_auto_popup || TodayPopupedAnnouceEmailList.Contains(news.id!)) return;
        TodayPopupedAnnouceEmailList.Add(news.id!);
        MemoryHelper.SetTodayPopupedAnnounceEmailList(JsonHelper.SerializeObject(TodayPopupedAnnouceEmailList));
    }

    void OnGetEmailResp(Proto_GetEmailResp reply)
    {
        if (reply.status != 0) return;
        EmailData = reply;
        OpendAnnouceEmailList = StillThere(MemoryHelper.GetOpenedAnnounceEmailList());
        TodayPopupedAnnouceEmailList = StillThere(MemoryHelper.GetTodayPopupedAnnounceEmailList());
        MessageDispatcher.SendMessage(DispatcherName.GET_EMAIL_CALLBACK);

        List<string> StillThere(string ids) =>
            [.. (JsonHelper.DeserializeObject<List<string>>(ids) ?? []).Where(id => reply.announces.Exists(news => news.id == id))];
    }
}
