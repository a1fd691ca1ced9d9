/*
 * Decides whether a level without moves goes on or is lost. InitData picks the price row and fills
 * the page. The coin buttons and the film both end in GoOn, which revives the battle and returns
 * to Page_Battle, while closing leads through the stakes to LoseLevel. The label, the awards, the
 * payment and the props all read the same _rebornConfig, so the player pays the price that was
 * shown.
 */
using MatchThree;

namespace Hedgerow;

/// <summary>Offers more moves for sale when they have run out. Before the page closes and the level is lost, it shows what the player would lose.</summary>
public sealed class Page_BattleResurgence : PopupPage
{
    /// <summary>Number of extra moves if continuing brings no props.</summary>
    const int DefaultMoves = 5;

    /// <summary>Scale of the awards if there are two or three of them, and if there are more.</summary>
    const float Pair = 0.7f, Crowd = 0.6f;

    /// <summary>Vertical position of the frame, without and with offers below it.</summary>
    const float YWithoutOffers = 20, YWithOffers = 160;

    /// <summary>
    /// Set once in InitData, before the price and the awards are shown. The handlers of the buttons
    /// rely on it.
    /// </summary>
    ConfigReborn _rebornConfig = null!;

    [Node("SafePanel/Tran_Gold")] Node Tran_Gold = null!;
    [Node("SafePanel/Tran_Up")] Node Tran_Up = null!;
    [Node("SafePanel/Tran_Up/Tran_RebornAwardList")] Node Tran_RebornAwardList = null!;
    [Node("SafePanel/Tran_Up/Missing")] Node missing = null!;
    [Node("SafePanel/Tran_Up/Missing/Txt_RebornAwardDes")] Label Txt_RebornAwardDes = null!;
    [Node("SafePanel/Tran_Up/Missing/Tran_TargetList")] Node Tran_TargetList = null!;
    [Node("SafePanel/Tran_Up/Stakes")] StakesPanel stakes = null!;
    [Node("SafePanel/Tran_Up/Tran_SingleBtn")] Node Tran_SingleBtn = null!;
    [Node("SafePanel/Tran_Up/Tran_SingleBtn/Btn_Resurgence")] MyButton Btn_Resurgence = null!;
    [Node("SafePanel/Tran_Up/Tran_SingleBtn/Btn_Resurgence/Txt_Price")] Label Txt_CostGold = null!;
    [Node("SafePanel/Tran_Up/Tran_DoubleBtn")] Node Tran_DoubleBtn = null!;
    [Node("SafePanel/Tran_Up/Tran_DoubleBtn/Btn_ResurgenceDouble")] MyButton Btn_ResurgenceDouble = null!;
    [Node("SafePanel/Tran_Up/Tran_DoubleBtn/Btn_ResurgenceDouble/Txt_Price")] Label Txt_CostGoldDouble = null!;
    [Node("SafePanel/Tran_Up/Tran_DoubleBtn/Btn_Ads")] MyButton Btn_Ads = null!;
    [Node("SafePanel/Tran_Up/Tran_Down")] Sol_Polling Tran_Down = null!;
    [Node("SafePanel/Tran_Up/Mascot")] Node mascot = null!;

    public Page_BattleResurgence()
    {
        IsPlayLeftTopCornerInAnimation = IsPlayLeftTopCornerOutAnimation = true;
        LoadScene = ESceneType.BattleScene;
        CacheAssets = [nameof(Sol_Target_Resurgence), nameof(Sol_Award_RebornConfirm)];
    }

    protected override float IgnorePressTime => PricedIgnorePressTime;

    public override Node PlayCommonAnimationObj => Tran_Up;

    public override Node PlayLeftTopCornerAnimationObj => Tran_Gold;

    static BattleManager Battle => BattleManager.instance;

    public override void InitData(object?[]? args)
    {
        if (GetArgument<EnterBattleData>(args).LevelType == ELevelType.Difficult) HardLevelStyle.Apply(Node);
        // The table is looked up by the number of the coming purchase: after 2 paid continuations,
        // row 3, or the row with the highest Id if there is no row 3.
        _rebornConfig = PriceOf(Battle.GoldRebornCount + 1);
        Sol_CommonGold.Initialization(Tran_Gold)?.InitData();
        Txt_CostGold.Text = Txt_CostGoldDouble.Text = $"{_rebornConfig.SpendGold}";
        LoadAdsInfo();
        LoadAwardInfo();
        LoadTargets();
        // Starts with the layout without offers. Tran_Down gets the same method as its callback
        // and switches the layout if it has something to offer.
        ShowOffers(false);
        // The pack that continues the level is offered whenever the player needs it, the others only once a day.
        Tran_Down.InitData(new(EPollingPos.BattleReborn_Step, SortingOrder, HasOnlyNeeded: MemoryHelper.GetResurgenceOffersFlag()), ShowOffers);
    }

    /// <summary>Leaves the level, after showing every reason to stay.</summary>
    public override void OnCloseBtnClick()
    {
        // ShowNext returns false when no stake is left to show, so the level is lost on the first
        // close press after the last stake.
        if (!stakes.ShowNext())
        {
            LoseLevel();
            return;
        }
        // The missing goals make way for the stakes and don't come back while the page is open.
        missing.IsActive = false;
        ShakePanel();
    }

    protected override void OnLoadedUIObj()
    {
        Btn_Resurgence.Clicked += OnResurgenceBtnClick;
        Btn_ResurgenceDouble.Clicked += OnResurgenceBtnClick;
        Btn_Ads.Clicked += OnAdsClick;
    }

    /// <summary>Gets the price of continuing. It rises each time, up to the last row of the table.</summary>
    static ConfigReborn PriceOf(int time) =>
        ConfigUtil.ConfigRebornData.GetValueOrDefault(time) ?? ConfigUtil.ConfigRebornData.Values.MaxBy(row => row.Id)
            ?? throw new InvalidDataException("The table ConfigReborn has no rows: lost levels can't be continued");

    /// <summary>
    /// The flag is set but never cleared here, so the call with false from InitData doesn't touch
    /// it, and an opening without offers doesn't use up the day's turn.
    /// </summary>
    void ShowOffers(bool hasAny)
    {
        if (hasAny) MemoryHelper.SetResurgenceOffersFlag(true);
        Tran_Down.Node.IsActive = hasAny;
        Tran_Up.SetLocalPositionY(hasAny ? YWithOffers : YWithoutOffers);
        mascot.IsActive = !hasAny;
    }

    void LoadAdsInfo()
    {
        // A film is possible for the first continuation only: one earlier continuation, by coins
        // or by film, rules it out before the server's settings for the level are asked.
        bool hasFilm = Battle is { GoldRebornCount: 0, AdsRebornCount: 0 } && HttpWrapper.instance.IsShowRebornAds(Battle.CurrentLevelId);
        Tran_SingleBtn.IsActive = !hasFilm;
        Tran_DoubleBtn.IsActive = hasFilm;
    }

    void LoadAwardInfo()
    {
        List<Award> awards = CommonHelper.ConvertAwards(_rebornConfig.AwardItem);
        // No award or a single one keeps the full size. The last case is left with 2 and 3,
        // because the cases before it take the rest.
        Tran_RebornAwardList.Scale = new(awards.Count switch { < 2 => 1, > 3 => Crowd, _ => Pair });
        foreach (Award award in awards) Sol_Award_RebornConfirm.Initialization(Tran_RebornAwardList)?.InitData(award);
    }

    void LoadTargets()
    {
        Txt_RebornAwardDes.SetStr(MissingGoals.AreFew ? "reborn_few" : "reborn_missing");
        foreach ((MissionTypeEnum goal, int count) in MissingGoals.All)
            Sol_Target_Resurgence.Initialization(Tran_TargetList)?.InitData(goal, count);
    }

    void OnResurgenceBtnClick()
    {
        // If the payment fails, nothing has changed yet and the page stays open for another
        // choice.
        if (!CoinPayment.Pay(_rebornConfig.SpendGold, ERecordSundryType.金币消耗_复活)) return;
        // Repeats an award's id as often as its count, since GoOn takes one id per prop: 2 of one
        // prop and 1 of another become three ids.
        GoOn(ERecordSundryType.复活类型_金币复活, _rebornConfig.SpendGold,
            CommonHelper.ConvertAwards(_rebornConfig.AwardItem).SelectMany(award => Enumerable.Repeat(award.Id, (int)award.Count)));
    }

    /// <summary>
    /// The film may fail to show or be closed before it is earned. Both cases reload the buttons,
    /// because films may no longer be available, and leave the level waiting for a decision.
    /// </summary>
    void OnAdsClick() => AdsSDKManager.instance.PlayRewardAds(EAdsSundrys.激励广告_复活广告, onShowFailed: _ => LoadAdsInfo(), onClosed: isEarned =>
    {
        if (!isEarned)
        {
            LoadAdsInfo();
            return;
        }
        MemoryHelper.SetRebornAdsPlayTimes(MemoryHelper.GetRebornAdsPlayTimes() + 1);
        Battle.HasPlayRebornRewardAds = true;
        GoOn(ERecordSundryType.复活类型_广告复活, 0, CommonHelper.ConvertAwards(_rebornConfig.AdAwardItem).Select(award => award.Id));
    });

    /// <summary>Continues the level, with props or only with extra moves.</summary>
    void GoOn(ERecordSundryType type, int cost, IEnumerable<string> props)
    {
        bool isPaid = type == ERecordSundryType.复活类型_金币复活, bringsProps = MemoryHelper.GetResurgencePropState();
        List<string> ids = bringsProps ? [.. props] : [];
        // The player gets either props or moves: with props the battle adds 0 moves and the ids
        // are used later, otherwise it adds 5 and the list of ids is empty.
        Battle.Reborn((int)type, bringsProps ? 0 : DefaultMoves, isPaid, !isPaid, cost);
        // After a purchase, the page stays until the coin counter is done. A film costs no coins,
        // so the page returns at once.
        if (isPaid) CoinPayment.WaitForCounter(this, ReturnToLevel);
        else ReturnToLevel();

        // The props are used in the callback of the return, when the battle page is in front
        // again, and not while this page still covers the board.
        void ReturnToLevel() => ReturnBack(nameof(Page_Battle), () => BattlePropUseControl.instance.UsePropBeforeLevel(ids));
    }

    static void LoseLevel()
    {
        Battle.DoGameOverRecord((int)ERecordSundryType.关卡结束类型_失败);
        UserDataManager.instance.LoseLevel();
        Battle.SetBattleStatus(EBattleStatus.BattleStatus_GameOver);
        // The energy is read after LoseLevel, so it is the count that remains after the loss. The
        // special page needs exactly 1 left and a pre-level prop that isn't infinite. With 0 or 2
        // left, the usual page to try again appears.
        if (UserDataManager.instance.GetEnergyCount() == 1 && CommonHelper.HasPreLevelProp() && !CommonHelper.HasInfinitePreLevelProp())
            GameManager.instance.Window.ShowWindow(nameof(Page_ContinuousFailure));
        else UIController.instance.ShowLevelAgain();
    }
}
