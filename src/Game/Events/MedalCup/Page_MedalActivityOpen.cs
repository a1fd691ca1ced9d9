/*
 * Opening the page is enough to count the introduction as seen: InitData records this both in the
 * cup and in the player's progress, before any button is pressed.
 */
namespace Hedgerow;

/// <summary>The introduction to the medal cup, with a button that starts the next level.</summary>
public sealed class Page_MedalActivityOpen : PopupPage
{
    [Node("SafePanel/Frame/Time")] Countdown Time = null!;
    [Node("SafePanel/Frame/Txt_Des")] Label Txt_Des = null!;
    [Node("SafePanel/Frame/Btn_Goto")] MyButton Btn_Goto = null!;

    public Page_MedalActivityOpen() => IsHandleShadeClick = true;

    public override void InitData(object?[]? args)
    {
        MedalCup cup = TimedEvents.instance.MedalCup;
        cup.MarkExplained();
        UserDataManager.instance.ShowMedalOpenPage();
        cup.Show(this, Time);
        // Without a progress record the count is 0, so that player gets the text for having no
        // medals.
        Txt_Des.SetStr(UserDataManager.instance.GetMedalCount() > 0 ? "medalcup_desc_01" : "medalcup_desc");
    }

    protected override void OnLoadedUIObj() => Btn_Goto.Clicked += () => ReturnBack(nameof(Page_City), UIController.instance.GoOn);
}
