namespace Hedgerow;

/// <summary>The player's mail and the announcements of the game, which are requested once a minute.</summary>
public sealed partial class HttpWrapper
{
    /// <summary>The content of the mailbox, or null before the server has replied.</summary>
    public Proto_GetEmailResp? EmailData => serverState.Letters;

    /// <summary>Whether the mailbox contains lives: some that exceeded the limit, or some sent by the team.</summary>
    public bool HasLivesInMail => MemoryHelper.GetOverstepEnergy() > 0
        || EmailData?.emails.Exists(static letter => letter.type == EmailInfo.LifeGift) == true;

    /// <summary>Ids of the announcements that the player has read, and of those that have opened by themselves today.</summary>
    public List<string> OpendAnnouceEmailList => serverState.ReadNews;
    public List<string> TodayPopupedAnnouceEmailList => serverState.NewsOfToday;

    public void RequestGetEmail()
    {
        if (IsLogin) HttpRequest(new Proto_GetEmailReq { language = GameManager.instance.Localize.GetLocalizationSpritePostfix() }, OnGetEmailResp);
    }

    /// <summary>Removes letters from the mailbox and grants all their awards before the callback runs.</summary>
    public void RequestOpenEmail(List<OpenEmailInfo> letters, Action<List<Award>> callback)
    {
        var request = new Proto_OpenemailReq { open_list = letters };
        // Reading letters without awards doesn't have to wait for the server.
        if (letters.TrueForAll(letter => EmailData?.emails.Find(known => known.id == letter.id) is { awards.Length: 0 }))
            HttpRequest(request, Take, enqueue: true);
        else RequestGift(request, Take);

        void Take(Proto_OpenemailResp reply)
        {
            if (reply.status != 0) return;
            List<Award> awards =
            [
                .. reply.award_list.SelectMany(award =>
                    TakeAward(award.ap_id, (CurrentFormat(award.award, award.created_at), ERecordSundryType.来源_邮件下发))),
            ];
            foreach (OpenEmailInfo letter in letters)
            {
                serverState.OpenedLetters.Add(letter.id!);
                EmailData?.emails.RemoveAll(known => known.id == letter.id);
                MessageDispatcher.SendMessage(null, DispatcherName.DELETE_EMAIL, letter.id);
            }
            callback(awards);
        }
    }

    /// <summary>Grants an award for which the reply was lost.</summary>
    public List<Award> TakeWaitingAward(AwardSyncRespData award) => TakeAward(award.id,
        (award.created_at > 0 ? CurrentFormat(award.award, award.created_at) : award.award, ERecordSundryType.来源_邮件下发));

    /// <summary>Marks an announcement as read.</summary>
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
        reply.emails.RemoveAll(letter => serverState.OpenedLetters.Contains(letter.id));
        foreach (EmailInfo letter in reply.emails) letter.awards = CurrentFormat(letter.awards, letter.created_at);
        serverState.Letters = reply;
        serverState.ReadNews = StillThere(MemoryHelper.GetOpenedAnnounceEmailList());
        serverState.NewsOfToday = StillThere(MemoryHelper.GetTodayPopupedAnnounceEmailList());
        MessageDispatcher.SendMessage(DispatcherName.GET_EMAIL_CALLBACK);

        List<string> StillThere(string ids) =>
            [.. (JsonHelper.DeserializeObject<List<string>>(ids) ?? []).Where(id => reply.announces.Exists(news => news.id == id))];
    }

    /// <summary>Converts awards that are so old that their text has another format.</summary>
    string CurrentFormat(string? awards, long createdAt) =>
        createdAt < LoginResp?.first_ge_av_2 ? CommonHelper.ConvertPropData(awards ?? "") : awards ?? "";

    sealed partial class ServerState
    {
        public Proto_GetEmailResp? Letters;

        /// <summary>Ids of letters that the player has opened. A reply that was under way at that moment may contain them again.</summary>
        public readonly HashSet<string> OpenedLetters = [];
        public List<string> ReadNews = [], NewsOfToday = [];
    }
}
