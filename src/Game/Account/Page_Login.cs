/*
 * Starts the game from the login scene and offers a sign-in to players who aren't signed in.
 * LoadBtn decides how much of that offer is visible, and runs on loading, on refocus and after a
 * successful sign-in. Starting the game requests a login and then changes to the city scene behind
 * the launch background.
 */
namespace Hedgerow;

/// <summary>The page of the login scene: starts the game, or signs in to an account first. Shown in front of the launch page.</summary>
public sealed class Page_Login : MyUIBase
{
    const float TimeUntilHome = 1.5f;

    [Node("SafePanel/Btn_Login")] MyButton Btn_Login = null!;
    [Node("SafePanel/Btn_FB")] MyButton Btn_FB = null!;
    [Node("SafePanel/TMP_FBTips")] Label TMP_FBTips = null!;

    public Page_Login() => LoadScene = ESceneType.LoginScene;

    public override EWindowType WindowType => EWindowType.FullScreen;

    static MyGameInitializer Initializer => (MyGameInitializer)GameManager.instance.Initializer;

    protected override void OnLoadedUIObj()
    {
        Btn_Login.Clicked += OnLoginBtnClick;
        Btn_FB.Clicked += () =>
        {
            SocialInvitation.Open(LoadBtn);
            RecordManager.instance.RecordFuctionBtnClick(ERecordSundryType.按钮点击_游戏开始_保存进度按钮, []);
        };
        TMP_FBTips.SetStr("login_feedback_cion", ConfigUtil.GetGlobalInt("FirstBindFBGoldCount"));
        LoadBtn();
    }

    protected override void OnSceneLoadComplete()
    {
        ((MyWindowHandler)GameManager.instance.Window).EnableAutoPopupWindow = true;
        if (!MemoryHelper.CheckWhetherAcceptPrivacyInfo()) GameManager.instance.Window.ShowWindow(nameof(Page_Privacy));
    }

    protected override void OnRefocus(object?[]? args) => LoadBtn();

    void LoadBtn()
    {
        // The two conditions differ: a player who signed in once and out again has BindFBTimes 1,
        // and sees the button without the promise of coins.
        Btn_FB.Node.IsActive = !MemoryHelper.IsBindFB();
        TMP_FBTips.Node.IsActive = !MemoryHelper.IsBindFB() && UserDataManager.instance.UserData.Record.BindFBTimes <= 0;
    }

    void OnLoginBtnClick()
    {
        HttpWrapper.instance.RequestLogin();
        // Covers the scene change. The onComplete callback below hides the background again.
        Initializer.ShowLaunchBg(true, (int)EWindowType.Popup, launchType: ELaunchWindowType.Bg);
        SceneLoader.instance.ChangeScene2City(onComplete: static () => Initializer.ShowLaunchBg(false), loadingTime: TimeUntilHome, isPlaySound: true);
        RecordManager.instance.RecordFuctionBtnClick(ERecordSundryType.按钮点击_游戏开始_开始游戏按钮, []);
    }
}
