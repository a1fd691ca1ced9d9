namespace Hedgerow;

/// <summary>Covers the game while the player is signed in on another machine, and goes by itself when that has ended.</summary>
public sealed class Page_AccountClash : PopupPage
{
    [Node("SafePanel/Btn_SignOut")] MyButton Btn_SignOut = null!;

    /// <summary>The player can't close it.</summary>
    public Page_AccountClash()
    {
        IsCallSystemBack = false;
        IsBlockOpenWindow = true;
        LoadScene = ESceneType.LoginScene | ESceneType.CityScene;
    }

    public override EWindowType WindowType => EWindowType.Emergency;

    protected override void OnLoadedUIObj()
    {
        this.Hear(DispatcherName.SOCKET_LOGIN_SUCCESS, () => ReturnBack());
        GameManager.instance.EnableHandleServerMsg(false);
        this.WhenGone(() => GameManager.instance.EnableHandleServerMsg(true));
        // Whoever signed in on somebody else's machine must not keep it from its owner while the game is open at home.
        Btn_SignOut.Node.IsActive = MemoryHelper.IsBindFB();
        Btn_SignOut.Clicked += () =>
        {
            // It would ask for the account again meanwhile.
            WebSocketWrapper.instance.ClearAllWebSocketData();
            ReturnBack();
            LoginSDKManager.instance.LogoutSocial(ESocialType.facebook, null, static _ => WebSocketWrapper.instance.Connect(), "");
        };
    }
}
