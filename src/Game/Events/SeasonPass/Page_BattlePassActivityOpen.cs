namespace Hedgerow;

/// <summary>Announces a new season and opens it, or announces that a season has ended.</summary>
public sealed class Page_BattlePassActivityOpen : PopupPage
{
    bool isOpen;

    [Node("SafePanel/Frame/Picture/Tran_Open")] Node Tran_Open = null!;
    [Node("SafePanel/Frame/Txt_Tips")] Label Txt_Tips = null!;
    [Node("SafePanel/Frame/Time")] Countdown Time = null!;
    [Node("SafePanel/Frame/Btn_Goto")] MyButton Btn_Goto = null!;
    [Node("SafePanel/Frame/Btn_Goto/Txt_Label")] Label Txt_Goto = null!;

    public Page_BattlePassActivityOpen() => IsHandleShadeClick = true;

    /// <param name="args">Contains true if a season has started, or false if one has ended.</param>
    public override void InitData(object?[]? args)
    {
        isOpen = GetArgument<bool>(args);
        Tran_Open.IsActive = isOpen;
        Txt_Tips.SetStr(isOpen ? "seasonpass_033" : "seasonpass_032");
        Txt_Goto.SetStr(isOpen ? "common_play" : "common_claim");
        // Close the invitation if the season ends while it is open.
        TimedEvents.instance.SeasonPass.Show(this, Time, closesAtEnd: isOpen);
    }

    public override void OnCloseBtnClick() => ReturnBack(1, () =>
    {
        if (isOpen) GameManager.instance.Window.ShowWindow(nameof(Page_BattlePassActivity));
    });

    protected override void HandleOnShadeClick() => OnCloseBtnClick();

    protected override void OnLoadedUIObj() => Btn_Goto.Clicked += OnCloseBtnClick;
}
