/*
 * Derives the look of the button, and the page it opens, from the state of the team treasure and
 * flags in the player's record. Loading offers the introduction and shows the gems waiting in
 * MemoryHelper, and the callbacks of that gain set and clear isFilling. While gems wait or drop,
 * the chest isn't offered for opening. A click updates the flags first and then redraws the news
 * mark from them.
 */
namespace Hedgerow;

/// <summary>The home page button of the team treasure. Opens the introduction for players who haven't seen it or aren't in a team,
/// unless they have already collected gems.</summary>
public sealed class TeamTreasureEntrance : HomeEntrance<Page_TeamCollectionActivity>
{
    /// <summary>Whether gems are dropping into the chest.</summary>
    bool isFilling;

    static TeamTreasure Treasure => TimedEvents.instance.TeamTreasure;

    static UserDataManager User => UserDataManager.instance;

    static bool IsNotExplained => Treasure.State == ETeamCollectionActivityTimeState.NoShowOpenPage;

    /// <summary>
    /// A player with 12 gems who hasn't seen the introduction isn't invited, so a click leads to
    /// the treasure's own page.
    /// </summary>
    static bool IsInvited => IsNotExplained && Treasure.Progress.Score == 0;

    static bool IsOver => Treasure.State is ETeamCollectionActivityTimeState.TimeOver or ETeamCollectionActivityTimeState.CanClaimFinalAward;

    protected override bool IsOpen => Treasure.State is not (ETeamCollectionActivityTimeState.None or ETeamCollectionActivityTimeState.CompleteOver);

    /// <summary>Whether gems that may have filled a box have yet to drop into the chest. Until then, the button doesn't offer to open it.</summary>
    bool IsNeedShowIconNormal2OpenAni => isFilling || MemoryHelper.GetTeamCollectActivityGetScore() > 0;

    protected override bool IsReady => Treasure.CanClaimAny && !IsNeedShowIconNormal2OpenAni;

    /// <summary>
    /// The first match wins: an award that can be opened hides the plate, even if the time is over
    /// or the treasure is complete.
    /// </summary>
    protected override string? PlateText => IsReady ? null : IsOver ? "key_finished" : Treasure.IsComplete ? "common_complete" : null;

    protected override bool HasNews => IsReady || IsNotExplained || (User.GetTeamCollectRedDot() && !IsNeedShowIconNormal2OpenAni)
        || (IsOver && !User.GetTeamCollectIsShowedTimeOverRedRot());

    protected override bool IsNewsUrgent => Treasure.CanClaimAny || IsNotExplained;

    protected override TimedEvent Event => Treasure;

    protected internal override ECityActionId ClaimAction => Treasure.CanClaimAny && IsOver ? ECityActionId.ForceClaimTeamCollectionAward : ECityActionId.None;

    protected internal override (string Page, object?[]? Args) ClaimPage => (Page, [true]);

    protected internal override bool IsClaimOverdue => Treasure.IsClaimOverdue;

    protected internal override void OnClick()
    {
        // Read before the flags change, because the choice of page below needs the answer from the
        // moment of the click.
        bool isInvited = IsInvited;
        if (!isInvited) User.SetIsShowTeamCollectionOpenPage(true);
        if (IsOver) User.SetTeamCollectIsShowedTimeOverRedRot(true);
        User.SetTeamCollectRedDot(false);
        // Must follow the flag changes, since HasNews reads them.
        ShowNews(HasNews);
        bool needsTeam = Treasure.State == ETeamCollectionActivityTimeState.NoJoinTeam;
        GameManager.instance.Window.ShowWindow(isInvited || needsTeam ? nameof(Page_TeamCollectActivityOpen) : Page);
    }

    protected override void OnLoad()
    {
        if (IsInvited) OpenInTurn(ECityActionId.ShowTeamCollectActivityOpen, nameof(Page_TeamCollectActivityOpen), static () => IsInvited);
        ShowGain(new CollectedEventItems
        {
            Action = ECityActionId.ShowTeamCollectActivityAdd,
            Count = MemoryHelper.GetTeamCollectActivityGetScore(),
            Sprite = TeamTreasure.Gem,
            Take = isDoubled => isFilling = Treasure.TakeGain(isDoubled),
            Then = done =>
            {
                // Must precede Load, because IsReady stays false while this is set.
                isFilling = false;
                Load();
                done();
            },
            OpensPage = false,
        });
    }
}
