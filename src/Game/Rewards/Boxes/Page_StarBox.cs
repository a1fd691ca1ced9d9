namespace Hedgerow;

/// <summary>Explains the star box and shows how full it is, with a button that starts the next level.</summary>
public sealed class Page_StarBox : PopupPage
{
    [Node("SafePanel/Frame/Btn_GotoLevel")] MyButton Btn_GotoLevel = null!;
    [Node("SafePanel/Frame/Stars/Txt_Stars")] Label Txt_Stars = null!;

    public override void InitData(object?[]? args) => Txt_Stars.Text = StarBoxEntrance.ProgressOf(StarBoxEntrance.Box.OwnStar);

    protected override void OnLoadedUIObj() => Btn_GotoLevel.Clicked += () => ReturnBack(1, UIController.instance.GoOn);
}
