namespace Hedgerow;

/// <summary>The invitation to the dessert kitchen, with a button that starts the next level.</summary>
public sealed class Page_DessertActivityOpen : PopupPage
{
    [Node("SafePanel/Tran_Content/Time")] Countdown Time = null!;
    [Node("SafePanel/Tran_Content/Btn_Goto")] MyButton Btn_Goto = null!;

    public Page_DessertActivityOpen() => IsHandleShadeClick = true;

    public override void InitData(object?[]? args) => TimedEvents.instance.DessertKitchen.Show(this, Time, closesAtEnd: true);

    protected override void OnLoadedUIObj()
    {
        ChristmasLook.Apply(Node);
        Btn_Goto.Clicked += () => ReturnBack(nameof(Page_City), UIController.instance.GoOn);
    }
}
