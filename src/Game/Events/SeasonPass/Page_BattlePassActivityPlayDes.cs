namespace Hedgerow;

/// <summary>Tells how a season works.</summary>
public sealed class Page_BattlePassActivityPlayDes : PopupPage
{
    [Node("SafePanel/Frame/Btn_Continue")] MyButton Btn_Continue = null!;

    public Page_BattlePassActivityPlayDes() => IsHandleShadeClick = true;

    protected override void OnLoadedUIObj() => Btn_Continue.Clicked += OnCloseBtnClick;
}
