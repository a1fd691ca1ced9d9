namespace Hedgerow;

/// <summary>Explains the star box, with a button that starts the next level.</summary>
public sealed class Page_StarBox : PopupPage
{
    [Node("SafePanel/Frame/Btn_GotoLevel")] MyButton Btn_GotoLevel = null!;

    protected override void OnLoadedUIObj() => Btn_GotoLevel.Clicked += () => ReturnBack(1, UIController.instance.GoOn);
}
