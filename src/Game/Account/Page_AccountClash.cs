namespace Hedgerow;

/// <summary>Covers the game while the player is signed in on another machine, and goes by itself when that has ended.</summary>
public sealed class Page_AccountClash : PopupPage
{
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
    }
}
