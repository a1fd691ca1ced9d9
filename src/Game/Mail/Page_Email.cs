namespace Hedgerow;

/// <summary>The mailbox: spare lives, announcements, letters and unclaimed awards. Letters and awards disappear when they are taken.</summary>
public sealed class Page_Email : PopupPage
{
    /// <summary>Id of the row for lives that exceeded the limit.</summary>
    const string SpareLives = "spare";

    /// <summary>The frame adapts its height to its rows, within limits. Beyond these, the rows scroll.</summary>
    const float MinHeight = 1000, MaxHeight = 1640, RowHeight = 254, RoomAround = 390;

    readonly List<Sol_Email> rows = [];

    /// <summary>Whether the server has sent the content of the mailbox.</summary>
    bool isKnown;

    [Node("SafePanel/Frame")] Node Frame = null!;
    [Node("SafePanel/Frame/Tran_NoEmail")] Node Tran_NoEmail = null!;
    [Node("SafePanel/Frame/Tran_NoEmail/Txt_Empty")] Label Txt_Empty = null!;
    [Node("SafePanel/Frame/Tran_HaveEmail")] Node Tran_HaveEmail = null!;
    [Node("SafePanel/Frame/Tran_HaveEmail/EmailList/Tran_EmailList")] Node Tran_EmailList = null!;

    /// <summary>Types of letters in display order. Any other type is treated as an ordinary letter.</summary>
    static readonly int[] Kinds = [EmailInfo.Letter, EmailInfo.LifeGift, EmailInfo.News, EmailInfo.FirstTeam];

    static HttpWrapper Mail => HttpWrapper.instance;

    static UserDataManager Player => UserDataManager.instance;

    public override void InitData(object?[]? args) => Fill();

    /// <summary>Translates a text if it is one of the game's localisation keys. Otherwise, returns it unchanged.</summary>
    public static string TranslateKey(string? text) => string.IsNullOrEmpty(text) ? ""
        : GameManager.instance.Localize.ExistKey(text) ? GameManager.instance.Localize.GetLocalizeValue(text) : text;

    protected override void OnLoadedUIObj()
    {
        this.Subscribe(DispatcherName.GET_EMAIL_CALLBACK, () =>
        {
            if (!isKnown) Fill();
        });
        this.Subscribe<string>(DispatcherName.DELETE_EMAIL, RemoveRow);
        this.Subscribe(DispatcherName.ENERGE_CHANGE, ShowSpareLives);
        this.Subscribe<string>(DispatcherName.OPEN_ANNOUNCE_EMAIL, id => rows.Find(row => row.Id == id)?.HideNewMark());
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
            Add(new MailRowData(SpareLives, "heart", "mail_heart", "", TranslateKey("mail_waited"), "mail_take", TakeSpareLives));
        if (Mail.EmailData is { } box)
        {
            foreach (AnnounceInfo news in box.announces.OrderBy(news => Mail.OpendAnnouceEmailList.Contains(news.id!))) AddNews(news);
            foreach (EmailInfo letter in box.emails.OrderBy(letter => Math.Max(Array.IndexOf(Kinds, letter.type), 0))
                .ThenBy(letter => letter.awards.Length == 0))
                AddLetter(letter);
        }
        foreach (AwardSyncRespData award in Mail.NotGetSyncAwards)
            Add(new MailRowData(award.id!, "letter", "icon_mail_envelope", TranslateKey(TitleOf(award.from)),
                TranslateKey("mail_waited"), "mail_take", () => Page_AwardGeneral.Show(Mail.TakeWaitingAward(award))));
        ShowSpareLives();
        Frame.Box!.Height = Math.Clamp(rows.Count * RowHeight + RoomAround, MinHeight, MaxHeight);
        UpdateEmptyNotice();
    }

    /// <summary>Updates the row of spare lives, which wait until there is room for them.</summary>
    void ShowSpareLives()
    {
        if (rows.Find(static row => row.Id == SpareLives) is not { } row) return;
        if (MemoryHelper.GetOverstepEnergy() <= 0) RemoveRow(SpareLives);
        else row.Refresh(GameManager.instance.Localize.GetLocalizeValue("mail_text_leftlife", MemoryHelper.GetOverstepEnergy()), !Player.IsEnergyFull());
    }

    void AddNews(AnnounceInfo news) => Add(new MailRowData(news.id!, "notice", "mail_notice",
        TranslateKey(news.title), TranslateKey(news.content), "mail_read",
        () => UIController.instance.ShowAnnouncementWindow(news), IsNew: !news.is_auto_popup && !Mail.OpendAnnouceEmailList.Contains(news.id!)));

    void AddLetter(EmailInfo letter) => Add(letter.type switch
    {
        EmailInfo.LifeGift => new(letter.id, "heart", "mail_heart", PlayerTextExtensions.Plain(letter.from_name),
            TranslateKey("mail_sent_life"), "mail_take", () => TakeLife(letter)),
        EmailInfo.FirstTeam => new(letter.id, "team", "icon_mail_envelope",
            TranslateKey("mail_first_team"), TranslateKey("mail_first_team_text"), "mail_take", () => Take(letter)),
        _ => new(letter.id, "letter", letter.awards.Length > 0 ? "icon_mail_envelope" : "icon_mail_gift",
            TranslateKey(letter.title), TranslateKey(letter.content),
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
        UpdateEmptyNotice();
    }

    void UpdateEmptyNotice()
    {
        (Tran_NoEmail.IsActive, Tran_HaveEmail.IsActive) = (rows.Count == 0, rows.Count > 0);
        Txt_Empty.SetStr(isKnown ? "mail_empty_text" : "mail_offline");
    }

    void Take(EmailInfo letter) => Mail.RequestOpenEmail(letter, static awards => Page_AwardGeneral.Show(awards));

    /// <summary>Takes a life sent by the team, if there is room for it.</summary>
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
