namespace Hedgerow;

/// <summary>The letter box: lives, news, letters and presents that wait. Each goes when it is taken.</summary>
public sealed class Page_Email : PopupPage
{
    /// <summary>The row of lives that did not fit.</summary>
    const string SpareLives = "spare";

    /// <summary>The frame is as high as its rows, within limits; beyond them the rows scroll.</summary>
    const float LeastHeight = 1000, MostHeight = 1640, RowHeight = 254, RoomAround = 390;

    readonly List<Sol_Email> rows = [];

    /// <summary>Whether the server has said which letters there are.</summary>
    bool isKnown;

    [Node("SafePanel/Frame")] Node Frame = null!;
    [Node("SafePanel/Frame/Tran_NoEmail")] Node Tran_NoEmail = null!;
    [Node("SafePanel/Frame/Tran_NoEmail/Txt_Empty")] Label Txt_Empty = null!;
    [Node("SafePanel/Frame/Tran_HaveEmail")] Node Tran_HaveEmail = null!;
    [Node("SafePanel/Frame/Tran_HaveEmail/EmailList/Tran_EmailList")] Node Tran_EmailList = null!;

    /// <summary>Kinds of letters in the order in which they lie in the box. Any other is an ordinary letter.</summary>
    static readonly int[] Kinds = [EmailInfo.Letter, EmailInfo.LifeGift, EmailInfo.News, EmailInfo.FirstTeam];

    static HttpWrapper Mail => HttpWrapper.instance;

    static UserDataManager Player => UserDataManager.instance;

    public override void InitData(object?[]? args) => Fill();

    /// <summary>A line in the player's language where it is one of the game's, else as it was written.</summary>
    public static string Say(string text) => GameManager.instance.Localize.ExistKey(text) ? GameManager.instance.Localize.GetLocalizeValue(text) : text;

    protected override void OnLoadedUIObj()
    {
        this.Hear(DispatcherName.GET_EMAIL_CALLBACK, () =>
        {
            if (!isKnown) Fill();
        });
        this.Hear<string>(DispatcherName.DELETE_EMAIL, RemoveRow);
        this.Hear(DispatcherName.ENERGE_CHANGE, ShowSpareLives);
        this.Hear<string>(DispatcherName.OPEN_ANNOUNCE_EMAIL, id => rows.Find(row => row.Id == id)?.TakeMark());
    }

    static string TitleOf(string? source) => source switch
    {
        "spin" => "rotary_mail",
        "daily" => "dailyrewards_mail",
        _ => "battle_mail_gift",
    };

    void Fill()
    {
        foreach (Sol_Email row in rows) row.Node.Destroy();
        rows.Clear();
        isKnown = Mail.EmailData is not null;
        if (MemoryHelper.GetOverstepEnergy() > 0)
            Add(new MailRowData(SpareLives, "heart", "mail_heart", "", Say("mail_waited"), "mail_take", TakeSpareLives));
        if (Mail.EmailData is { } box)
        {
            foreach (AnnounceInfo news in box.announces.OrderBy(news => Mail.OpendAnnouceEmailList.Contains(news.id!))) AddNews(news);
            foreach (EmailInfo letter in box.emails.OrderBy(letter => Math.Max(Array.IndexOf(Kinds, letter.type), 0))
                .ThenBy(letter => letter.awards.Length == 0))
                AddLetter(letter);
        }
        foreach (AwardSyncRespData award in Mail.NotGetSyncAwards)
            Add(new MailRowData(award.id!, "letter", "icon_mail_envelope", Say(TitleOf(award.from)),
                Say("mail_waited"), "mail_take", () => Page_AwardGeneral.Show(Mail.TakeWaitingAward(award))));
        ShowSpareLives();
        Frame.Box!.Height = Math.Clamp(rows.Count * RowHeight + RoomAround, LeastHeight, MostHeight);
        ShowWhetherEmpty();
    }

    /// <summary>Lives that did not fit wait until there is room for them.</summary>
    void ShowSpareLives()
    {
        if (rows.Find(static row => row.Id == SpareLives) is not { } row) return;
        if (MemoryHelper.GetOverstepEnergy() <= 0) RemoveRow(SpareLives);
        else row.Refresh(GameManager.instance.Localize.GetLocalizeValue("mail_text_leftlife", MemoryHelper.GetOverstepEnergy()), !Player.IsEnergyFull());
    }

    void AddNews(AnnounceInfo news) => Add(new MailRowData(news.id!, "notice", "mail_notice", Say(news.title!), Say(news.content!), "mail_read",
        () => UIController.instance.ShowAnnouncementWindow(news), IsNew: !news.is_auto_popup && !Mail.OpendAnnouceEmailList.Contains(news.id!)));

    void AddLetter(EmailInfo letter) => Add(letter.type switch
    {
        EmailInfo.LifeGift => new(letter.id, "heart", "mail_heart", PlayerWords.Plain(letter.from_name),
            Say("mail_sent_life"), "mail_take", () => TakeLife(letter)),
        EmailInfo.FirstTeam => new(letter.id, "team", "icon_mail_envelope",
            Say("mail_first_team"), Say("mail_first_team_text"), "mail_take", () => Take(letter)),
        _ => new(letter.id, "letter", letter.awards.Length > 0 ? "icon_mail_envelope" : "icon_mail_gift", Say(letter.title), Say(letter.content),
            letter.awards.Length > 0 ? "common_open" : "mail_read", () => GameManager.instance.Window.ShowWindow(nameof(Page_EmailContent), [letter])),
    });

    void Add(MailRowData data)
    {
        if (Sol_Email.Initialization(Tran_EmailList) is not { } row) return;
        row.InitData(data);
        rows.Add(row);
    }

    void RemoveRow(string id)
    {
        if (rows.Find(row => row.Id == id) is not { } row) return;
        rows.Remove(row);
        row.Node.Destroy();
        ShowWhetherEmpty();
    }

    void ShowWhetherEmpty()
    {
        (Tran_NoEmail.IsActive, Tran_HaveEmail.IsActive) = (rows.Count == 0, rows.Count > 0);
        Txt_Empty.SetStr(isKnown ? "mail_empty_text" : "mail_offline");
    }

    void Take(EmailInfo letter) => Mail.RequestOpenEmail(letter, static awards => Page_AwardGeneral.Show(awards));

    /// <summary>A life waits until there is room for it.</summary>
    void TakeLife(EmailInfo letter)
    {
        if (Player.IsEnergyFull() || Player.IsDuringInfiniteEnergy())
        {
            Permanent_FloatTips.Say("mail_life_full");
            return;
        }
        Take(letter);
        RecordManager.instance.RecordSundry(ERecordSundryType.杂项统计_邮件_获得团队赠送的体力, []);
    }

    void TakeSpareLives()
    {
        int lives = Math.Min(MemoryHelper.GetOverstepEnergy(), Player.MaxEnergy - Player.GetEnergyCount());
        if (lives <= 0)
        {
            Permanent_FloatTips.Say("life_shop_full");
            return;
        }
        MemoryHelper.ChangeOverstepEnergy(-lives);
        Player.ChangeEnergy(lives, ERecordSundryType.体力消耗_战斗消耗体力, isBroadcastMessage: true);
    }
}
