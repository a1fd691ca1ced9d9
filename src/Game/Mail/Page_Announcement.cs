namespace Hedgerow;

/// <summary>Some news of the garden.</summary>
public sealed class Page_Announcement : PopupPage
{
    /// <summary>Over the letter box it stands lower, so that both titles can be read.</summary>
    const float BelowTitle = 140;

    [Node("SafePanel/Frame")] LetterFrame Frame = null!;
    [Node("SafePanel/Frame/Btn_Ok")] MyButton Btn_Ok = null!;

    /// <summary>The letter box stays in sight below it.</summary>
    public Page_Announcement() => IsHideSameWindowTypeWindow = false;

    public override void InitData(object?[]? args)
    {
        AnnounceInfo news = Given<AnnounceInfo>(args);
        HttpWrapper.instance.OpenAnnounceEmail(news);
        Frame.Show(Page_Email.Say(news.title!), Page_Email.Say(news.content!));
        if (GameManager.instance.Window.ExistWindow(nameof(Page_Email))) Frame.StandLower(BelowTitle);
    }

    protected override void OnLoadedUIObj() => Btn_Ok.Clicked += OnCloseBtnClick;
}
