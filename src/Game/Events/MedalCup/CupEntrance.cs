/*
 * Maps the state of the medal cup to what the home page button shows and opens. The three state
 * groups, IsNew, IsJoined and IsSettled, decide the page for a tap, the claim action and what
 * OnLoad queues. OnBegin listens for changes of the red dot and the cup's data, while OnLoad shows
 * the rank, offers the introduction and presents new medals. The first such gain leads to Welcome.
 */
namespace Hedgerow;

/// <summary>The home page button of the medal cup. Opens its introduction, the ranking or the final award.</summary>
public sealed class CupEntrance : HomeEntrance<Page_MedalActivityRank>
{
    [Node("Img_Icon/Cup/Txt_Rank")] Label Txt_Rank = null!;

    static MedalCup Cup => TimedEvents.instance.MedalCup;

    static UserDataManager User => UserDataManager.instance;

    static bool IsNew => Cup.State is EMedalActivityTimeState.NoJoin or EMedalActivityTimeState.ShowOpenPage;

    static bool IsJoined => Cup.State is EMedalActivityTimeState.ClientJoin or EMedalActivityTimeState.ServerJoin;

    static bool IsSettled => Cup.State == EMedalActivityTimeState.CanClaim;

    protected override bool IsOpen => Cup.State != EMedalActivityTimeState.None;

    /// <summary>Whether a gift is ready to claim. Not every rank wins one.</summary>
    protected override bool IsReady => IsSettled && Cup.GetMedalActivityRankAwardData(Cup.Room!.rank).award.Length > 0;

    /// <summary>
    /// Relies on the order of the enum: Account, CanClaim and Claimed count as finished. A settled
    /// cup whose rank wins nothing therefore shows the plate, while one with a gift doesn't.
    /// </summary>
    protected override string? PlateText => Cup.State >= EMedalActivityTimeState.Account && !IsReady ? "key_finished" : null;

    protected override bool HasNews => IsReady || (User.GetMedalRedDot() && !User.IsClaimedMedalFinalAward());

    protected override bool IsNewsUrgent => IsReady;

    protected override TimedEvent Event => Cup;

    /// <summary>
    /// Tests IsSettled rather than IsReady, so a rank without a gift still leads to the claim page.
    /// </summary>
    protected internal override ECityActionId ClaimAction => IsSettled ? ECityActionId.ForceClaimMedalAward : ECityActionId.None;

    protected internal override (string Page, object?[]? Args) ClaimPage => (nameof(Page_MedalActivityRankAward), null);

    protected internal override bool IsClaimOverdue => IsSettled && Cup.IsClaimOverdue;

    protected internal override void OnClick()
    {
        // Sends the message that OnBegin subscribes to, which redraws the dot. A gift that is
        // ready keeps it visible.
        Cup.MarkNewsSeen();
        GameManager.instance.Window.ShowWindow(IsNew ? nameof(Page_MedalActivityOpen) : IsSettled ? nameof(Page_MedalActivityRankAward) : Page);
    }

    protected override void OnBegin()
    {
        this.Subscribe(DispatcherName.UPDATE_MEDALACTIVITY_RED, () => ShowNews(HasNews));
        this.Watch(DispatcherName.UPDATE_MEDALACTIVITY_DATA, () =>
        {
            // It has no owner, because it comes after the end of the cup.
            if (Cup.IsMissedNoticeDue) Home.AddCityAction(ECityActionId.ShowMedalActivityClaim, ECityActionType.Normal, ShowMissedNotice);
        });
    }

    protected override void OnLoad()
    {
        Txt_Rank.Text = Cup.Room is { } room ? $"{room.rank}" : "";
        // The condition is also passed along, because the state may change before the page's turn
        // comes.
        if (IsNew && !Cup.IsExplained)
            OpenInTurn(ECityActionId.ShowMedalActivityOpen, nameof(Page_MedalActivityOpen), static () => IsNew && !Cup.IsExplained);
        if (!IsJoined) return;
        // Count only reads the pending medals; Take clears them. With 3 pending, a double bonus
        // adds 3 more. IsJoined is tested first, so medals aren't cleared in another state.
        ShowGain(new CollectedEventItems
        {
            Action = ECityActionId.ShowMedalActivityAni,
            Count = MemoryHelper.GetMedalActivityGetMedalCount(),
            Sprite = MedalCup.Medal,
            Take = static isDoubled => IsJoined && Cup.TakeGain(isDoubled),
            Then = User.IsClaimedMedalEnergyAward() ? null : Welcome,
        });
    }

    void ShowMissedNotice(CityActionData action)
    {
        // Cleared first, so that later data updates don't queue the notice again.
        Cup.IsMissedNoticeDue = false;
        Permanent_Tips.instance.Show("medalcup_title", "medalcup_nogift");
        Home.CompleteCityAction(action);
    }

    /// <summary>Grants the award for the first medals, then opens the ranking.</summary>
    void Welcome(Action done)
    {
        List<Award> awards = CommonHelper.ConvertAwards(MedalCup.JOIN_MEDALACTIVITY_AWARD);
        // From now on OnLoad passes no Welcome, so the award is granted once.
        User.ClaimMedalEnergyAward();
        User.SetMedalRedDot(true);
        User.ChangePropCount(awards, ERecordSundryType.来源_奖牌活动_体力奖励, isBroadcastMessage: false);
        // The ranking opens after the award animation, and done runs only when the ranking closes.
        new GeneralAwardData(awards)
        {
            SpecialTitle = "medalcup_title",
            Des = "medalcup_start_reward",
            HandleOnAllAniComplete = () => GameManager.instance.Window.ShowWindow(Page, onClosed: done),
        }.Show();
    }
}
