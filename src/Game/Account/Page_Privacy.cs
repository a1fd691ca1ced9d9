namespace Hedgerow;

/// <summary>Greets a new player and tells what the game keeps, and where. The game begins when it has been accepted.</summary>
public sealed class Page_Privacy : PopupPage
{
    /// <summary>Size of all words where the first of them tell of a server.</summary>
    const float SmallLetters = 34;

    [Node("SafePanel/Frame/Line_1/Txt_Words")] Label Txt_WhereItLives = null!;
    [Node("SafePanel/Frame/Line_2/Txt_Words")] Label Txt_NoAccount = null!;
    [Node("SafePanel/Frame/Line_3/Txt_Words")] Label Txt_HaveFun = null!;
    [Node("SafePanel/Btn_Accept")] MyButton Btn_Accept = null!;
    [Node("SafePanel/Btn_ServiceClause")] MyButton Btn_ServiceClause = null!;
    [Node("SafePanel/Btn_PrivacyPolicy")] MyButton Btn_PrivacyPolicy = null!;

    /// <summary>Nothing leads around the answer.</summary>
    public Page_Privacy() => IsCallSystemBack = false;

    protected override void OnLoadedUIObj()
    {
        if (GameConfig.Current.HasServer)
        {
            Txt_WhereItLives.SetStr(GameConfig.Current.EnableReports ? "privacy_reports" : "privacy_server");
            Txt_WhereItLives.Size = Txt_NoAccount.Size = Txt_HaveFun.Size = SmallLetters;
        }
        Btn_Accept.Clicked += OnAcceptBtnClick;
        OpensPage(Btn_ServiceClause, GameConfig.Current.TermsUrl);
        OpensPage(Btn_PrivacyPolicy, GameConfig.Current.PrivacyUrl);
    }

    void OnAcceptBtnClick()
    {
        MemoryHelper.SetAcceptPrivacyInfo();
        // At the start there is no page below this one.
        ReturnBack(1, allowNoWindow: true);
        RecordManager.instance.RecordFuctionBtnClick(ERecordSundryType.按钮点击_隐私条款_确定按钮, []);
    }

    /// <summary>Lets a button open a page of the web. A build without such a page has no use for the button.</summary>
    static void OpensPage(MyButton button, string address)
    {
        button.Node.IsActive = address.Length > 0;
        button.Clicked += () => Device.OpenPage(address);
    }
}
