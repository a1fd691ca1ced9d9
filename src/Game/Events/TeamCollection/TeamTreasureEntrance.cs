namespace Hedgerow;

/// <summary>The home page button of the team treasure. Opens the introduction until the player has seen it and is in a team.</summary>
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

    /// <summary>Players who join, create or leave a team collect for a different one from then on, so the team data is requested again.</summary>
    protected override void OnBegin() => this.Subscribe(DispatcherName.TEAM_PAGETEAM_REFERSH, Treasure.RequestRoom);

    protected internal override void OnClick() => GameManager.instance.Window.ShowWindow(IsNew ? nameof(Page_TeamCollectActivityOpen) : Page);

    protected override void OnLoad()
    {
        if (Treasure.State == ETeamCollectionActivityTimeState.NoShowOpenPage)
            Home.OpenInTurn(ECityActionId.ShowTeamCollectActivityOpen, nameof(Page_TeamCollectActivityOpen),
                static () => Treasure.State == ETeamCollectionActivityTimeState.NoShowOpenPage);
        ShowGain(new CollectedEventItems
        {
            Action = ECityActionId.ShowTeamCollectActivityAdd,
            Count = MemoryHelper.GetTeamCollectActivityGetScore(),
            Sprite = TeamTreasure.Gem,
            Take = static isDoubled => Treasure.TakeGain(isDoubled),
        });
    }
}
