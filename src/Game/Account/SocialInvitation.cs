namespace Hedgerow;

/// <summary>Invites the player to sign in to an account, and shows the result.</summary>
public abstract class SocialInvitation : PopupPage
{
    [Node("SafePanel/Frame/Txt_Tips")] Label Txt_Tips = null!;
    [Node("SafePanel/Frame/Btn_OK")] MyButton Btn_OK = null!;

    Action _handleSuccess = null!;

    /// <summary>Opens the invitation for new users of accounts, or the one for returning users.</summary>
    /// <param name="onSuccess">Called when the player is signed in.</param>
    public static void Open(Action onSuccess) =>
        GameManager.instance.Window.ShowWindow(UserDataManager.instance.UserData.Record.BindFBTimes <= 0 ? nameof(Page_FBLoginFirst) : nameof(Page_LoginFB),
            [onSuccess]);

    /// <param name="args">The callback for a successful sign-in.</param>
    public override void InitData(object?[]? args) => _handleSuccess = GetArgument<Action>(args);

    protected override void OnLoadedUIObj()
    {
        if (GameConfig.Current.HasServer) Txt_Tips.SetStr("login_invite_server");
        Btn_OK.Clicked += OnLoginFBBtnClick;
    }

    void OnLoginFBBtnClick()
    {
        LoginSDKManager.instance.LoginSocial(ESocialType.facebook, _ =>
        {
            OnCloseBtnClick();
            ShowResult(true, LoginSDKManager.instance.IsNewAccount && UserDataManager.instance.UserData.Record.BindFBTimes == 1);
            _handleSuccess();
        }, error =>
        {
            if (error != SDKLoginResult.Canceled) ShowResult(false);
        }, needSelfLogin: true);
        RecordManager.instance.RecordFuctionBtnClick(ERecordSundryType.按钮点击_登陆_Facebook登陆, []);
    }

    static void ShowResult(bool isSuccess, bool isFirstLoginFB = false) =>
        GameManager.instance.Window.ShowWindow(nameof(Page_FBLoginResult), [isSuccess, isFirstLoginFB]);
}

/// <summary>The invitation for players who have never signed in, with the coins that they get for it.</summary>
public sealed class Page_FBLoginFirst : SocialInvitation
{
    [Node("SafePanel/Frame/Coins/Txt_CoinNum")] Label Txt_CoinNum = null!;

    protected override void OnLoadedUIObj()
    {
        base.OnLoadedUIObj();
        Txt_CoinNum.SetStr("login_feedback_cion", ConfigUtil.GetGlobalInt("FirstBindFBGoldCount"));
    }
}

/// <summary>The invitation for players who have signed in before.</summary>
public sealed class Page_LoginFB : SocialInvitation;

/// <summary>Shows whether the sign-in was successful.</summary>
public sealed class Page_FBLoginResult : PopupPage
{
    [Node("SafePanel/Frame/Img_Tag")] Image Img_Tag = null!;
    [Node("SafePanel/Frame/Img_Tick")] Node Img_Tick = null!;
    [Node("SafePanel/Frame/Txt_Tips")] Label Txt_Tips = null!;
    [Node("SafePanel/Frame/Btn_Ok")] MyButton Btn_Ok = null!;

    /// <param name="args">Whether the sign-in was successful, and whether it was the first one, for which the server sends coins by mail.</param>
    public override void InitData(object?[]? args)
    {
        (bool isSuccess, bool isFirst) = (GetArgument<bool>(args), GetArgument<bool>(args, 1));
        SpriteLoader.instance.LoadSprite(Img_Tag, isSuccess ? "save_garden_full" : "save_garden_young");
        Img_Tick.IsActive = isSuccess;
        Txt_Tips.SetStr(!isSuccess ? "login_fb_fail" : isFirst ? "login_fb_succes_first" : "login_fb_succes");
    }

    protected override void OnLoadedUIObj() => Btn_Ok.Clicked += OnCloseBtnClick;
}
