namespace Hedgerow;

/// <summary>Shows an announcement.</summary>
public sealed class Page_Announcement : PopupPage
{
    /// <summary>Distance by which the page is moved down when it is on top of the mailbox, so that both titles can be read.</summary>
    const float BelowTitle = 140;

    [Node("SafePanel/Frame")] LetterFrame Frame = null!;
    [Node("SafePanel/Frame/Btn_Ok")] MyButton Btn_Ok = null!;

    /// <summary>Keeps the mailbox visible behind the page.</summary>
    public Page_Announcement() => IsHideSameWindowTypeWindow = false;

    public override void InitData(object?[]? args)
    {
        AnnounceInfo news = GetArgument<AnnounceInfo>(args);
        HttpWrapper.instance.OpenAnnounceEmail(news);
        Frame.Show(Page_Email.TranslateKey(news.title), Page_Email.TranslateKey(news.content));
        if (GameManager.instance.Window.ExistWindow(nameof(Page_Email))) Frame.MoveDown(BelowTitle);
    }

    protected override void OnLoadedUIObj() => Btn_Ok.Clicked += OnCloseBtnClick;
}
