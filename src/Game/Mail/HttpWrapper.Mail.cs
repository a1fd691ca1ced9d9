namespace Hedgerow;

/// <summary>The player's letters and the news of the garden, which are asked for once a minute.</summary>
public sealed partial class HttpWrapper
{
    /// <summary>What waits; none before the server has answered.</summary>
    public Proto_GetEmailResp? EmailData => told.Letters;

    /// <summary>Whether lives wait among the letters: some that did not fit, or some that the team has sent.</summary>
    public bool HasLivesInMail => MemoryHelper.GetOverstepEnergy() > 0 || EmailData?.emails.Exists(static letter => letter.type == EmailInfo.LifeGift) == true;

    /// <summary>Ids of the news that the player has read, and of those that have come by themselves today.</summary>
    public List<string> OpendAnnouceEmailList => told.ReadNews;
    public List<string> TodayPopupedAnnouceEmailList => told.NewsOfToday;

    public void RequestGetEmail()
    {
        if (IsLogin) HttpRequest(new Proto_GetEmailReq { language = $"{GameManager.instance.Localize.ShownLanguage}" }, OnGetEmailResp);
    }

    /// <summary>Takes letters out of the box and gives what they bring, before anybody is told.</summary>
    public void RequestOpenEmail(EmailInfo letter, Action<List<Award>> callback)
    {
        var request = new Proto_OpenemailReq { open_list = [new OpenEmailInfo { id = letter.id }] };
        if (letter.awards.Length > 0) RequestGift(request, Take);
        // Who only reads does not wait for the server.
        else HttpRequest(request, Take, enqueue: true);

        void Take(Proto_OpenemailResp reply)
        {
            if (reply.status != 0) return;
            List<Award> awards = [.. reply.award_list.SelectMany(award => TakeAward(award.ap_id!, (award.award, ERecordSundryType.来源_邮件下发)))];
            EmailData?.emails.RemoveAll(known => known.id == letter.id);
            MessageDispatcher.SendMessage(null, DispatcherName.DELETE_EMAIL, letter.id);
            callback(awards);
        }
    }

    /// <summary>Gives an award whose answer got lost.</summary>
    public List<Award> TakeWaitingAward(AwardSyncRespData award) => TakeAward(award.id!, (award.award, ERecordSundryType.来源_邮件下发));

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
        told.Letters = reply;
        told.ReadNews = StillThere(MemoryHelper.GetOpenedAnnounceEmailList());
        told.NewsOfToday = StillThere(MemoryHelper.GetTodayPopupedAnnounceEmailList());
        MessageDispatcher.SendMessage(DispatcherName.GET_EMAIL_CALLBACK);

        List<string> StillThere(string ids) =>
            [.. (JsonHelper.DeserializeObject<List<string>>(ids) ?? []).Where(id => reply.announces.Exists(news => news.id == id))];
    }

    sealed partial class Told
    {
        public Proto_GetEmailResp? Letters;
        public List<string> ReadNews = [], NewsOfToday = [];
    }
}
