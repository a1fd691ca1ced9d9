namespace Hedgerow;

/// <summary>Welcomes new players and explains which data the game stores, and where. The game starts once they have accepted.</summary>
public sealed class Page_Privacy : PopupPage
{
    /// <summary>The font size for the longer text of builds that use a server.</summary>
    const float SmallLetters = 34;

    [Node("SafePanel/Frame/Line_1/Txt_Words")] Label Txt_WhereItLives = null!;
    [Node("SafePanel/Frame/Line_2/Txt_Words")] Label Txt_NoAccount = null!;
    [Node("SafePanel/Frame/Line_3/Txt_Words")] Label Txt_HaveFun = null!;
    [Node("SafePanel/Btn_Accept")] MyButton Btn_Accept = null!;
    [Node("SafePanel/Btn_ServiceClause")] MyButton Btn_ServiceClause = null!;
    [Node("SafePanel/Btn_PrivacyPolicy")] MyButton Btn_PrivacyPolicy = null!;

    /// <summary>The player has to accept and can't close this page.</summary>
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
        MemoryHelper.SetAcceptPrivacyInfo(GameConfig.Current.HasServer);
        // During start-up there is no page below this one.
        ReturnBack(1, allowNoWindow: true);
        RecordManager.instance.RecordFuctionBtnClick(ERecordSundryType.按钮点击_隐私条款_确定按钮, []);
    }

    /// <summary>Makes a button open a web page, or hides it if this build has no such page.</summary>
    static void OpensPage(MyButton button, string address)
    {
        button.Node.IsActive = address.Length > 0;
        button.Clicked += () => Device.OpenPage(address);
    }
}
