namespace Hedgerow;

/// <summary>Blocks the game while the player is signed in on another machine. Closes automatically when that has ended.</summary>
public sealed class Page_AccountClash : PopupPage
{
    [Node("SafePanel/Btn_SignOut")] MyButton Btn_SignOut = null!;

    /// <summary>The player can't close this page.</summary>
    public Page_AccountClash()
    {
        IsCallSystemBack = false;
        IsBlockOpenWindow = true;
        LoadScene = ESceneType.LoginScene | ESceneType.CityScene;
    }

    public override EWindowType WindowType => EWindowType.Emergency;

    protected override void OnLoadedUIObj()
    {
        this.Subscribe(DispatcherName.SOCKET_LOGIN_SUCCESS, () => ReturnBack());
        GameManager.instance.EnableHandleServerMsg(false);
        this.OnDestroyed(() => GameManager.instance.EnableHandleServerMsg(true));
        // A guest may have signed in on this machine and now play at home. The owner can sign them out here.
        Btn_SignOut.Node.IsActive = MemoryHelper.IsBindFB();
        Btn_SignOut.Clicked += () =>
        {
            // Disconnect first: the connection keeps trying to sign in to the account.
            WebSocketWrapper.instance.ClearAllWebSocketData();
            ReturnBack();
            LoginSDKManager.instance.LogoutSocial(ESocialType.facebook, null, static _ => WebSocketWrapper.instance.Connect(), "");
        };
    }
}
