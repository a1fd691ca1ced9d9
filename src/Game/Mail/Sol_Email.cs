namespace Hedgerow;

/// <summary>The content of a row in the mailbox, and the action of its button.</summary>
/// <param name="Id">Id of the letter, announcement or award.</param>
/// <param name="Kind">Determines the card and its colours: heart, notice, letter or team.</param>
public sealed record MailRowData(string Id, string Kind, string Icon, string Title, string Words, string Button, Action Press, bool IsNew = false);

/// <summary>A row in the mailbox.</summary>
public sealed class Sol_Email : Component, IWidget
{
    /// <summary>Upper limits of the characters in two lines, and of the characters in a word.</summary>
    const int MaxLetters = 80, MaxWordLength = 20;

    [Node("")] Image Img_Card = null!;
    [Node("Img_Icon")] Image Img_Icon = null!;
    [Node("Txt_Title")] Label Txt_Title = null!;
    [Node("Txt_Words")] Label Txt_Words = null!;
    [Node("Btn_Card")] MyButton Btn_Card = null!;
    [Node("Btn_Take")] MyButton Btn_Take = null!;
    [Node("Btn_Read")] MyButton Btn_Read = null!;
    [Node("Img_New")] Node Img_New = null!;

    public string Id { get; private set; } = "";

    public void InitData(MailRowData data)
    {
        Id = data.Id;
        bool isRead = data.Button == "mail_read";
        MyButton button = isRead ? Btn_Read : Btn_Take;
        (Btn_Take.Node.IsActive, Btn_Read.Node.IsActive, Img_New.IsActive) = (!isRead, isRead, data.IsNew);
        SpriteLoader.instance.LoadSprite(Img_Card, $"mail_card_{data.Kind}");
        SpriteLoader.instance.LoadSprite(Img_Icon, data.Icon);
        Txt_Title.Style = Txt_Words.Style = TextStyles.Find($"mail-{data.Kind}")!;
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
