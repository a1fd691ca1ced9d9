namespace Hedgerow;

/// <summary>The types of rows in the mailbox. Letters from the server are sorted by this value.</summary>
public enum EEmailType
{
    SystemEmail = 0,

    /// <summary>A life sent by a member of the team.</summary>
    FriendEnergyEmail = 1,

    /// <summary>A letter to all players.</summary>
    Operation = 2,

    /// <summary>The award for the first team.</summary>
    JoinTeam = 5,

    /// <summary>Lives that exceeded the limit.</summary>
    FreeEnergy = 101,
    Announcement = 102,

    /// <summary>An award from the server that the game hasn't received yet.</summary>
    AwardSync = 103,

    /// <summary>An award that the game itself has put into the mailbox.</summary>
    ClientAwardEmail = 104,
}

/// <summary>The content of a row in the mailbox, and the action of its button.</summary>
/// <param name="Id">Id of the letter, announcement or award.</param>
/// <param name="Icon">The sprite of the icon. For gifts from the team, it is shown in front of the team's badge.</param>
public sealed record MailRowData(
    EEmailType Type, string Id, string Icon, string Title, string Words, string Button, Action Press, bool IsNew = false)
{
    /// <summary>Whether the gift comes from the player's team.</summary>
    public bool IsFromTeam => Type is EEmailType.FriendEnergyEmail or EEmailType.JoinTeam;

    /// <summary>The name of the row's card and text style.</summary>
    public string Card => Type switch
    {
        EEmailType.FreeEnergy or EEmailType.FriendEnergyEmail => "heart",
        EEmailType.Announcement => "notice",
        EEmailType.JoinTeam => "team",
        _ => "letter",
    };
}

/// <summary>A row in the mailbox.</summary>
public sealed class Sol_Email : Component, IWidget
{
    /// <summary>Upper limits of the characters in two lines, and of the characters in a word.</summary>
    const int MaxLetters = 80, MaxWordLength = 20;

    [Node("")] Image Img_Card = null!;
    [Node("Img_Icon")] Image Img_Icon = null!;
    [Node("Tran_Team")] Node Tran_Team = null!;
    [Node("Tran_Team/Img_Badge")] Image Img_Badge = null!;
    [Node("Tran_Team/Img_Gift")] Image Img_Gift = null!;
    [Node("Txt_Title")] Label Txt_Title = null!;
    [Node("Txt_Words")] Label Txt_Words = null!;
    [Node("Btn_Card")] MyButton Btn_Card = null!;
    [Node("Btn_Take")] MyButton Btn_Take = null!;
    [Node("Btn_Read")] MyButton Btn_Read = null!;
    [Node("Img_New")] Node Img_New = null!;

    public string Id { get; private set; } = "";
    public EEmailType EmailType { get; private set; }

    public void InitData(MailRowData data)
    {
        (Id, EmailType) = (data.Id, data.Type);
        bool isRead = data.Button == "mail_read";
        MyButton button = isRead ? Btn_Read : Btn_Take;
        (Btn_Take.Node.IsActive, Btn_Read.Node.IsActive, Img_New.IsActive) = (!isRead, isRead, data.IsNew);
        SpriteLoader.instance.LoadSprite(Img_Card, $"mail_card_{data.Card}");
        (Tran_Team.IsActive, Img_Icon.Node.IsActive) = (data.IsFromTeam, !data.IsFromTeam);
        SpriteLoader.instance.LoadSprite(data.IsFromTeam ? Img_Gift : Img_Icon, data.Icon);
        if (data.IsFromTeam) CommonHelper.LoadTeamBadge(Img_Badge, TeamManager.instance.MyTeamData?.TeamInfo.badge ?? 1);
        Txt_Title.Style = Txt_Words.Style = TextStyles.Find($"mail-{data.Card}")!;
        Txt_Title.Text = data.Title;
        ShowTruncated(data.Words.ReplaceLineEndings(" "));
        button.Node.Find("Txt_Label")!.Get<Label>()!.SetStr(data.Button);
        button.Clicked += data.Press;
        Btn_Card.Clicked += button.Click;
    }

    /// <summary>Changes the title, and greys out the button if there is nothing to take now.</summary>
    public void Refresh(string title, bool isOpen)
    {
        Txt_Title.Text = title;
        CommonHelper.ComponentAndChildrenToGray(Btn_Take.Node, !isOpen);
    }

    /// <summary>Removes the mark for new items.</summary>
    public void HideNewMark() => Img_New.IsActive = false;

    /// <summary>Shows as much of a text as fits, cut at the end of a word if possible.</summary>
    void ShowTruncated(string words)
    {
        Txt_Words.Text = words;
        for (int end = Math.Min(words.Length, MaxLetters); Txt_Words.PreferredHeight > Txt_Words.Node.Box!.Height && end > 1;)
        {
            int word = words.LastIndexOf(' ', end - 1, Math.Min(end, MaxWordLength));
            end = word > 0 ? word : end - 1;
            Txt_Words.Text = $"{words[..end].TrimEnd(',', '.')}...";
        }
    }
}
