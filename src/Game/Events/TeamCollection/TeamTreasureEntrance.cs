namespace Hedgerow;

/// <summary>Leads to the team's treasure, or first to what it is.</summary>
public sealed class TeamTreasureEntrance : HomeEntrance<Page_TeamCollectionActivity>
{
    static TeamTreasure Treasure => TimedEvents.instance.TeamTreasure;

    static bool IsNew => Treasure.State is ETeamCollectionActivityTimeState.NoShowOpenPage or ETeamCollectionActivityTimeState.NoJoinTeam;

    static bool IsOver => Treasure.State is ETeamCollectionActivityTimeState.TimeOver or ETeamCollectionActivityTimeState.CanClaimFinalAward;

    protected override bool IsOpen => Treasure.State is not (ETeamCollectionActivityTimeState.None or ETeamCollectionActivityTimeState.CompleteOver);

    protected override bool IsReady => Treasure.CanClaimAny;

    protected override string? PlateText => IsReady ? null : IsOver ? "key_finished" : Treasure.Progress.IsClaimedPersonalAward ? "common_complete" : null;

    protected override bool HasNews => IsReady || Treasure.State == ETeamCollectionActivityTimeState.NoShowOpenPage;

    protected override TimedEvent Event => Treasure;

    protected override IReadOnlyList<ECityActionId> Actions =>
        [ECityActionId.ShowTeamCollectActivityOpen, ECityActionId.ShowTeamCollectActivityAdd, ECityActionId.ForceClaimTeamCollectionAward];

    protected internal override ECityActionId ClaimAction => IsReady && IsOver ? ECityActionId.ForceClaimTeamCollectionAward : ECityActionId.None;

    protected internal override (string Page, object?[]? Args) ClaimPage => (Page, [true]);

    protected internal override bool IsClaimOverdue => Treasure.IsClaimOverdue;

    /// <summary>Whoever joins a team, founds one or leaves it collects for others from then on.</summary>
    protected override void OnBegin() => this.Hear(DispatcherName.TEAM_PAGETEAM_REFERSH, Treasure.AskForRoom);

    protected internal override void OnClick() => GameManager.instance.Window.ShowWindow(IsNew ? nameof(Page_TeamCollectActivityOpen) : Page);

    protected override void OnLoad()
    {
        if (Treasure.State == ETeamCollectionActivityTimeState.NoShowOpenPage)
            Home.OpenInTurn(ECityActionId.ShowTeamCollectActivityOpen, nameof(Page_TeamCollectActivityOpen),
                static () => Treasure.State == ETeamCollectionActivityTimeState.NoShowOpenPage);
        ShowGain(new EntranceGain
        {
            Action = ECityActionId.ShowTeamCollectActivityAdd,
            Count = MemoryHelper.GetTeamCollectActivityGetScore(),
            Sprite = TeamTreasure.Gem,
            Take = static isDoubled => Treasure.TakeGain(isDoubled),
        });
    }
}
