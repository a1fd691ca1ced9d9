namespace Hedgerow;

/// <summary>The home page button of the season pass. After the end of a season, it hands out the remaining awards.</summary>
public sealed class SeasonEntrance : HomeEntrance<Page_BattlePassActivity>
{
    /// <summary>Delay until the first keys have dropped in, and time that the bar then takes to fill, in seconds.</summary>
    const float DropTime = 1, FillTime = 0.5f;

    /// <summary>Seconds after a press of the button until the hand that points at it disappears, even if no page has opened.</summary>
    const float HandTime = 1;

    [Node("Bar")] ProgressBar Bar = null!;

    static SeasonPass Season => TimedEvents.instance.SeasonPass;

    static bool IsFirst => Season.State == EBattlePassActivityTimeState.FirstJoin;

    static bool IsNew => IsFirst || Season.State == EBattlePassActivityTimeState.NoJoin;

    static bool IsOver => Season.State == EBattlePassActivityTimeState.CanClaim && !Season.GetBattlePassFinalAwardTotal().IsEmpty;

    static bool IsJoined => Season.State is EBattlePassActivityTimeState.Join or EBattlePassActivityTimeState.GetMax;

    /// <summary>Whether the benefits of a new pass have yet to be presented. They end with the season.</summary>
    static bool IsPassNew => (IsNew || IsJoined) && UserDataManager.instance.IsCanShowBattlePassBuyAwardAni();

    protected override bool IsOpen => IsNew || IsJoined || IsOver;

    protected override int NewsCount => IsNew ? 0 : Season.Claimable;

    protected override bool IsReady => IsOver || Season.State == EBattlePassActivityTimeState.GetMax;

    protected override TimedEvent Event => Season;

    protected override IReadOnlyList<string> UpdateMessages => [DispatcherName.BATTLEPASSACTIVITY_END];

    protected internal override void OnClick()
    {
        if (IsOver) GameManager.instance.Window.ShowWindow(nameof(Page_BattlePassActivityOpen), [false], onClosed: HandOut);
        else base.OnClick();
        Tween.Delay(Node, HandTime, static () => Permanent_CustomGuide.instance.CloseCustomGuide(nameof(ECityActionId.BattlePassActivitFirstJoinGuide)));
    }

    protected override void OnLoad()
    {
        // Announce the end of the season and hand out the remaining awards.
        if (IsOver) OpenInTurn(ECityActionId.BattlePassActivityClaimFinal, nameof(Page_BattlePassActivityOpen), static () => IsOver, HandOut, [false]);
        if (IsFirst) Home.AddCityAction(ECityActionId.BattlePassActivitFirstJoinGuide, ECityActionType.Normal, PointAtIt, owner: this);
        else if (IsNew)
            OpenInTurn(ECityActionId.BattlePassActivityGuide, nameof(Page_BattlePassActivityOpen), static () => IsNew,
                args: [true], about: Season.Info!.cycling);
        if (IsPassNew) OpenInTurn(ECityActionId.ShowBattlePassActivated, nameof(Page_BattlePassActivityActivate), static () => IsPassNew);
        if (!IsJoined) return;
        UserActivityInfo_BattlePass season = Season.Progress;
        Bar.Value = Season.Road.GetLevelDataByCount(season.HomeCount).Share;
        ShowGain(new CollectedEventItems
        {
            Action = ECityActionId.ShowBattlePassActivityAni,
            Count = season.CurCount - season.HomeCount,
            Sprite = SeasonPass.Key,
            Take = Take,
        });
    }

    /// <summary>Points a hand at the button for players who have never opened a season.
    /// The hand disappears when the player leaves the home page, usually by pressing that button.</summary>
    void PointAtIt(CityActionData action)
    {
        if (!IsFirst || !Node.IsActiveInTree)
        {
            Home.CompleteCityAction(action);
            return;
        }
        Permanent_CustomGuide.instance.ShowCustomGuide(new CustomGuideData(nameof(ECityActionId.BattlePassActivitFirstJoinGuide), Node)
        {
            Complete = () => Home.CompleteCityAction(action),
        });
    }

    /// <summary>Fills the bar with the new keys. If they reach the next level, the bar runs to its end first.</summary>
    bool Take(bool isDoubled)
    {
        SeasonStep before = Season.Road.GetLevelDataByCount(Season.Progress.HomeCount);
        if (!IsJoined || !Season.TakeGain(isDoubled)) return false;
        SeasonStep now = Season.Road.GetLevelDataByCount(Season.Progress.HomeCount);
        Tween.Delay(Node, DropTime,
            () => Bar.GlideTo(now.Level > before.Level ? 1 : now.Share, FillTime).OnDone(() => Tween.Delay(Node, FillTime, Load)));
        return true;
    }

    /// <summary>Hands out the remaining awards of the season, once.</summary>
    void HandOut()
    {
        BattlePassFinalAwardTotal rest = Season.ClaimRest();
        GeneralAwardData? awards = rest.Awards.Count > 0 ? new(rest.Awards) { Des = "seasonpass_026", SpecialTitle = "seasonpass_039" } : null;
        if (rest.GoldCount == 0) awards?.Show();
        else GameManager.instance.Window.ShowWindow(nameof(Page_AwardBoxOpenNew),
            [new BattlePassAwardBoxOpenData
            {
                Awards = [new Award(ItemId.Gold, rest.GoldCount)], FromePage = "city_BattlePass", BoxFlyStartPos = Node.WorldPosition, Next = awards,
            }]);
    }
}

/// <summary>The safe at the end of a season's road, opened as an award box.</summary>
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
