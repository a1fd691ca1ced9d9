namespace Hedgerow;

/// <summary>The mailbox: spare lives, announcements, letters and unclaimed awards. Letters and awards disappear when they are taken.</summary>
public sealed class Page_Email : PopupPage
{
    /// <summary>The frame grows with its rows, up to a limit. Beyond this, the rows scroll.</summary>
    const float MaxHeight = 1640, RowHeight = 254, RoomAround = 390;

    /// <summary>Height per second by which the frame grows for letters that arrive while the page is open.</summary>
    const float GrowthSpeed = 1300;

    readonly List<Sol_Email> rows = [];

    /// <summary>Whether the server has sent the content of the mailbox.</summary>
    bool isKnown;

    [Node("SafePanel/Frame")] Node Frame = null!;
    [Node("SafePanel/Frame/Tran_NoEmail")] Node Tran_NoEmail = null!;
    [Node("SafePanel/Frame/Tran_NoEmail/Txt_Empty")] Label Txt_Empty = null!;
    [Node("SafePanel/Frame/Tran_HaveEmail")] Node Tran_HaveEmail = null!;
    [Node("SafePanel/Frame/Tran_HaveEmail/EmailList/Tran_EmailList")] Node Tran_EmailList = null!;

    static HttpWrapper Mail => HttpWrapper.instance;

    static UserDataManager User => UserDataManager.instance;

    public override void InitData(object?[]? args)
    {
        Fill();
        Grow(MaxHeight);
    }

    /// <summary>Translates a text if it is one of the game's localisation keys. Otherwise, returns it unchanged.</summary>
    public static string TranslateKey(string? text) => string.IsNullOrEmpty(text) ? ""
        : GameManager.instance.Localize.ExistKey(text) ? GameManager.instance.Localize.GetLocalizeValue(text) : text;

    protected override void Update() => Grow(GrowthSpeed * World.StepTime);

    protected override void OnLoadedUIObj()
    {
        this.Subscribe(DispatcherName.GET_EMAIL_CALLBACK, () =>
        {
            if (isKnown) AddNewLetters();
            else Fill();
        });
        this.Subscribe(DispatcherName.RECIEVE_SYNC_AWARD_EMAIL, AddNewLetters);
        this.Subscribe<string>(DispatcherName.DELETE_EMAIL, RemoveRow);
        this.Subscribe(DispatcherName.ENERGE_CHANGE, ShowSpareLives);
        this.Subscribe<string>(DispatcherName.OPEN_ANNOUNCE_EMAIL, id => rows.Find(row => row.Id == id)?.HideNewMark());
    }

    /// <summary>Returns the localisation key for an award that the player hasn't received yet.</summary>
    static string TitleOf(string? source) => source switch
    {
        "spin" => "rotary_mail",
        "daily" => "dailyrewards_mail",
        "everyday_task" => "quest_mail_text",
        "noob_awards" => "newbox_mail",
        "film" => "mail_from_film",
        "code" => "mail_from_code",
        "letter" => "mail_from_letter",
        "vip" => "mail_from_club",
        "box" => "mail_from_team",
        _ => "battle_mail_gift",
    };

    /// <summary>Returns the type of row for a letter from the server. Unknown letters are shown as ordinary ones.</summary>
    static EEmailType GetEmailType(int type) => type switch
    {
        EmailInfo.LifeGift => EEmailType.FriendEnergyEmail,
        EmailInfo.News => EEmailType.Operation,
        EmailInfo.FirstTeam => EEmailType.JoinTeam,
        _ => EEmailType.SystemEmail,
    };

    void Fill()
    {
        foreach (Sol_Email row in rows) row.Node.Destroy();
        rows.Clear();
        isKnown = Mail.EmailData is not null;
        ShowSpareLives();
        if (Mail.EmailData is { } box)
            foreach (AnnounceInfo news in box.announces.OrderBy(news => Mail.OpendAnnouceEmailList.Contains(news.id!))) AddNews(news);
        AddNewLetters();
        for (int i = 0; i < Mail.ClientAwardEmails.Count; i++) AddClientAward($"client_{i}", Mail.ClientAwardEmails[i]);
        UpdateEmptyNotice();
    }

    /// <summary>Adds the letters and awards that aren't listed yet. Those that arrive while the page is open come last.</summary>
    void AddNewLetters()
    {
        foreach (EmailInfo letter in (Mail.EmailData?.emails ?? []).OrderBy(letter => GetEmailType(letter.type)).ThenBy(letter => letter.awards.Length == 0))
            if (!IsListed(letter.id)) AddLetter(letter);
        foreach (AwardSyncRespData award in Mail.NotGetSyncAwards)
            if (!IsListed(award.id!)) AddAward(EEmailType.AwardSync, award.id!, TitleOf(award.from), () => Mail.TakeWaitingAward(award));

        bool IsListed(string id) => rows.Exists(row => row.Id == id);
    }

    /// <summary>Updates the row of spare lives, which wait until there is room for them. They may also come from a letter of this page.</summary>
    void ShowSpareLives()
    {
        int lives = MemoryHelper.GetOverstepEnergy();
        if (lives > 0 && !rows.Exists(static row => row.EmailType == EEmailType.FreeEnergy))
            Add(new MailRowData(EEmailType.FreeEnergy, "", "mail_heart", "", TranslateKey("mail_waited"), "mail_take", TakeSpareLives));
        if (rows.Find(static row => row.EmailType == EEmailType.FreeEnergy) is not { } row) return;
        if (lives == 0) RemoveRow(row.Id);
        else row.Refresh(GameManager.instance.Localize.GetLocalizeValue("mail_text_leftlife", lives), !User.IsEnergyFull());
    }

    /// <summary>Adds a row for awards that are granted as soon as the player presses its button.</summary>
    void AddAward(EEmailType type, string id, string title, Func<List<Award>> take) => Add(new MailRowData(type, id, "icon_mail_envelope",
        TranslateKey(title), TranslateKey("mail_waited"), "mail_take", () => Page_AwardGeneral.Show(take())));

    void AddClientAward(string id, ClientAwardEmail letter) => AddAward(EEmailType.ClientAwardEmail, id, letter.From, () =>
    {
        List<Award> awards = Mail.TakeClientAward(letter);
        if (!Mail.ClientAwardEmails.Contains(letter)) MessageDispatcher.SendMessage(null, DispatcherName.DELETE_EMAIL, id);
        return awards;
    });

    void AddNews(AnnounceInfo news) => Add(new MailRowData(EEmailType.Announcement, news.id!, "mail_notice",
        TranslateKey(news.title), TranslateKey(news.content), "mail_read",
        () => UIController.instance.ShowAnnouncementWindow(news), IsNew: !news.is_auto_popup && !Mail.OpendAnnouceEmailList.Contains(news.id!)));

    void AddLetter(EmailInfo letter) => Add(GetEmailType(letter.type) switch
    {
        EEmailType.FriendEnergyEmail and var type => new(type, letter.id, "icon_heart", PlayerTextExtensions.Plain(letter.from_name),
            TranslateKey("mail_sent_life"), "mail_take", () => TakeLife(letter)),
        EEmailType.JoinTeam and var type => new(type, letter.id, "icon_coin", TranslateKey("mail_first_team"),
            GameManager.instance.Localize.GetLocalizeValue("mail_first_team_text", ConfigUtil.GetGlobalInt("FirstJoinTeamAward")),
            "mail_take", () => Take(letter)),
        var type => new(type, letter.id, letter.awards.Length > 0 ? "icon_mail_envelope" : "icon_mail_gift",
            TranslateKey(letter.title), TranslateKey(letter.content),
            letter.awards.Length > 0 ? "common_open" : "mail_read", () => GameManager.instance.Window.ShowWindow(nameof(Page_EmailContent), [letter])),
    });

    void Add(MailRowData data)
    {
        if (Sol_Email.Initialization(Tran_EmailList) is not { } row) return;
        row.InitData(data);
        rows.Add(row);
        UpdateEmptyNotice();
    }

    /// <summary>Lets the frame grow towards the height of its rows. It never shrinks, so that the buttons stay where the player presses them.</summary>
    void Grow(float most)
    {
        float height = Frame.Box!.Height, needed = Math.Min(rows.Count * RowHeight + RoomAround, MaxHeight);
        if (needed > height) Frame.Box.Height = Math.Min(needed, height + most);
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

    static void Take(EmailInfo letter, Action? onTaken = null) => Mail.RequestOpenEmail([new OpenEmailInfo { id = letter.id }], awards =>
    {
        Page_AwardGeneral.Show(awards);
        onTaken?.Invoke();
    });

    /// <summary>Takes a life sent by the team, if there is room for it.</summary>
    void TakeLife(EmailInfo letter)
    {
        if (User.IsEnergyFull() || User.IsDuringInfiniteEnergy())
        {
            Permanent_FloatTips.Say("mail_life_full");
            return;
        }
        Take(letter, static () => RecordManager.instance.RecordSundry(ERecordSundryType.杂项统计_邮件_获得团队赠送的体力, []));
    }

    void TakeSpareLives()
    {
        int lives = Math.Min(MemoryHelper.GetOverstepEnergy(), User.MaxEnergy - User.GetEnergyCount());
        if (lives <= 0)
        {
            Permanent_FloatTips.Say("life_shop_full");
            return;
        }
        MemoryHelper.ChangeOverstepEnergy(-lives);
        User.ChangeEnergy(lives, ERecordSundryType.体力消耗_战斗消耗体力, isBroadcastMessage: true);
    }
}
