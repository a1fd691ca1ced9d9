namespace Hedgerow;

/// <summary>The introduction to the team treasure. Players without a team are sent to the team page.</summary>
public sealed class Page_TeamCollectActivityOpen : PopupPage
{
    [Node("SafePanel/Frame/Time")] Countdown Time = null!;
    [Node("SafePanel/Frame/Txt_Des")] Label Txt_Des = null!;
    [Node("SafePanel/Frame/Btn_Play")] MyButton Btn_Play = null!;
    [Node("SafePanel/Frame/Btn_Play/Txt_Label")] Label Txt_Play = null!;

    public Page_TeamCollectActivityOpen() => IsHandleShadeClick = true;

    static TeamTreasure Treasure => TimedEvents.instance.TeamTreasure;

    static bool HasTeam => Treasure.Room is not null;

    public override void InitData(object?[]? args)
    {
        UserDataManager.instance.SetIsShowTeamCollectionOpenPage(true);
        Treasure.Show(this, Time);
        Txt_Des.SetStr(HasTeam ? "teamtreasure_01" : "teamtreasure_02");
        Txt_Play.SetStr(HasTeam ? "common_play" : "common_continue");
    }

    protected override void OnLoadedUIObj() => Btn_Play.Clicked += GoOn;

    void GoOn()
    {
        string? next = HasTeam switch
        {
            true when !UserDataManager.instance.GetIsShowTeamCollectionActivityPage() => nameof(Page_TeamCollectionActivity),
            false when Treasure.IsOn => nameof(Page_Team),
            _ => null,
        };
        // The treasure's question button opens this page again, so it must not stay open below.
        ReturnBack(nameof(Page_City), next is null ? UIController.instance.GoOn : () => GameManager.instance.Window.ShowWindow(next));
    }
}
