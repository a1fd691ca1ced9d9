namespace Hedgerow;

/// <summary>Tells the player that a feature needs the network, and returns to the home page.</summary>
public sealed class Page_NoNetTips : PopupPage
{
    [Node("SafePanel/Frame/Btn_Ok")] MyButton Btn_Ok = null!;

    public override void OnCloseBtnClick()
    {
        WindowHandler window = GameManager.instance.Window;
        if (window.ExistWindow(nameof(Page_City))) window.ReturnBack(nameof(Page_City));
        else ReturnBack();
    }

    protected override void OnLoadedUIObj() => Btn_Ok.Clicked += OnCloseBtnClick;
}
