namespace Hedgerow;

/// <summary>Leads to the season pass, and closes a season that is over.</summary>
public sealed class SeasonEntrance : HomeEntrance<Page_BattlePassActivity>
{
    /// <summary>The first keys have dropped in when the bar begins to fill.</summary>
    const float DropTime = 1, FillTime = 0.5f;

    [Node("Bar")] ProgressBar Bar = null!;

    static SeasonPass Season => TimedEvents.instance.SeasonPass;

    static bool IsFirst => Season.State == EBattlePassActivityTimeState.FirstJoin;

    static bool IsNew => IsFirst || Season.State == EBattlePassActivityTimeState.NoJoin;

    static bool IsOver => Season.State == EBattlePassActivityTimeState.CanClaim && !Season.Rest.IsEmpty;

    static bool IsJoined => Season.State is EBattlePassActivityTimeState.Join or EBattlePassActivityTimeState.GetMax;

    protected override bool IsOpen => IsNew || IsJoined || IsOver;

    protected override int NewsCount => IsNew ? 0 : Season.Claimable;

    protected override bool IsReady => IsOver || Season.State == EBattlePassActivityTimeState.GetMax;

    protected override TimedEvent Event => Season;

    protected override IReadOnlyList<ECityActionId> Actions =>
        [ECityActionId.BattlePassActivitFirstJoinGuide, ECityActionId.BattlePassActivityGuide,
            ECityActionId.ShowBattlePassActivityAni, ECityActionId.BattlePassActivityClaimFinal, ECityActionId.ShowBattlePassActivated];

    protected override IReadOnlyList<string> Heard => [DispatcherName.BATTLEPASSACTIVITY_END];

    protected internal override void OnClick()
    {
        if (IsOver) GameManager.instance.Window.ShowWindow(nameof(Page_BattlePassActivityOpen), [false], onClosed: HandOut);
        else base.OnClick();
    }

    protected override void OnLoad()
    {
        // Says that the season is over, and hands out what is left of it.
        if (IsOver) Home.OpenInTurn(ECityActionId.BattlePassActivityClaimFinal, nameof(Page_BattlePassActivityOpen), static () => IsOver, HandOut, [false]);
        if (IsFirst) Home.AddCityAction(ECityActionId.BattlePassActivitFirstJoinGuide, ECityActionType.Normal, PointAtIt);
        else if (IsNew)
            Home.OpenInTurn(ECityActionId.BattlePassActivityGuide, nameof(Page_BattlePassActivityOpen), static () => IsNew,
                args: [true], about: Season.Info!.cycling);
        if (UserDataManager.instance.IsCanShowBattlePassBuyAwardAni())
            Home.OpenInTurn(ECityActionId.ShowBattlePassActivated, nameof(Page_BattlePassActivityActivate),
                UserDataManager.instance.IsCanShowBattlePassBuyAwardAni);
        if (!IsJoined) return;
        UserActivityInfo_BattlePass season = Season.Progress;
        Bar.Value = Season.Road.StepAt(season.HomeCount).Share;
        ShowGain(new EntranceGain
        {
            Action = ECityActionId.ShowBattlePassActivityAni,
            Count = season.CurCount - season.HomeCount,
            Sprite = SeasonPass.Key,
            Take = Take,
        });
    }

    /// <summary>A hand shows the button to whoever has never seen a season.
    /// It goes when the player leaves the home page, most likely through that button.</summary>
    void PointAtIt(CityActionData action)
    {
        if (!IsFirst || !Node.IsActiveInTree)
        {
            Home.CompleteCityAction(action);
            return;
        }
        Permanent_CustomGuide.instance.ShowCustomGuide(new CustomGuideData(nameof(ECityActionId.BattlePassActivitFirstJoinGuide), Node));
        Permanent_CustomGuide.instance.HandleClose = () => Home.CompleteCityAction(action);
    }

    /// <summary>The bar runs to its end where the keys reach the next level.</summary>
    bool Take(bool isDoubled)
    {
        SeasonStep before = Season.Road.StepAt(Season.Progress.HomeCount);
        if (!IsJoined || !Season.TakeGain(isDoubled)) return false;
        SeasonStep now = Season.Road.StepAt(Season.Progress.HomeCount);
        Tween.Delay(Node, DropTime,
            () => Bar.GlideTo(now.Level > before.Level ? 1 : now.Share, FillTime).OnDone(() => Tween.Delay(Node, FillTime, () => Bar.Value = now.Share)));
        return true;
    }

    /// <summary>Gives what is left of the season, once.</summary>
    void HandOut()
    {
        SeasonRest rest = Season.ClaimRest();
        GeneralAwardData? awards = rest.Awards.Count > 0 ? new(rest.Awards) { Des = "seasonpass_026", SpecialTitle = "seasonpass_039" } : null;
        if (rest.Gold == 0) awards?.Show();
        else GameManager.instance.Window.ShowWindow(nameof(Page_AwardBoxOpenNew),
            [new BattlePassAwardBoxOpenData { Awards = [new Award(ItemId.Gold, rest.Gold)], BoxFlyStartPos = Node.WorldPosition, Next = awards }]);
    }
}

/// <summary>The safe at the end of a season's road.</summary>
public sealed class BattlePassAwardBoxOpenData : AwardBoxOpenDataBase
{
    public override string AwardBoxSpineName => "spine_ui_battlepass_safebox";
    public override EAwardBoxType AwardBoxType => EAwardBoxType.BattlePassAwardBox;
    public override EBoxAwardShowTimeType BoxAwardShowTimeType => EBoxAwardShowTimeType.OpenEvent;
    public override float BoxSpineStartScale => 0.3f;
    public override string JumpAudioName => "sfx_gift_jump";
    public override string OpenAudioName => "sfx_gift_open";
    public override bool IsBlockInteract => true;
}
