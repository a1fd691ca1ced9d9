/*
 * Lists the contents of the pass and its price on top of the purchase flow inherited from the base
 * page. InitData takes the awards from the season's configuration, Prizes merges and sorts them,
 * and each result fills one Sol_BattlePassItemPush. That widget draws the award and opens a
 * preview only for boxes.
 */
namespace Hedgerow;

/// <summary>Offers the season pass for its price, with everything that its side of the road contains.</summary>
public sealed class Page_BattlePassActivityPush : Page_BattlePassActivityBuy
{
    [Node("SafePanel/Tran_Content/Tran_Items/Tran_StoreItem")] Node Tran_StoreItem = null!;
    [Node("SafePanel/Tran_Content/Btn_Activate/Txt_Label")] Label Txt_Price = null!;

    /// <summary>
    /// The base constructor runs first and sets this to true, so it has to be turned off here.
    /// </summary>
    public Page_BattlePassActivityPush() => IsHandleShadeClick = false;

    public override void InitData(object?[]? args)
    {
        base.InitData(args);
        ActivityBattlePassAwardConfig? config = TimedEvents.instance.SeasonPass.Info?.battlepass_config;
        // The shop's row sets the price. Without one, the configured price is used, or 0 if there
        // is no configuration either.
        Txt_Price.SetSimpleStr((HttpWrapper.instance.RowOf(ShopType.SeasonPass) ?? new ShopInfo { price = config?.price ?? 0 }).PriceText());
        foreach (ActivityBattlePassAwardConfigData prize in Prizes(config?.battlepass_award_battlepass ?? []))
            Sol_BattlePassItemPush.Initialization(Tran_StoreItem)?.InitData(prize);
    }

    /// <summary>Merges awards of the same item, unless they come in boxes. Props, which every player knows, are listed after the boxes.</summary>
    internal static IEnumerable<ActivityBattlePassAwardConfigData> Prizes(IReadOnlyList<ActivityBattlePassAwardConfigData> levels)
    {
        // Non-props share the lowest key and so come first, by descending type but with
        // DoubleBonus last. Props follow by descending subtype: subtypes 1, 2 and 3 get the keys
        // -1, -2 and -3, so 3 leads. The array is filled once because it is read twice below.
        AwardConfig[] items = [.. CommonHelper.AwardToAwardConfig(CommonHelper.MergeAwards(
                levels.Where(static level => level.award_type.Length == 0).SelectMany(static level => CommonHelper.ConvertAwards(level.award))))
            .OrderBy(static item => IsProp(item) ? -item.Config.SubType : int.MinValue)
            .ThenBy(static item => item.Config.Type == ItemType.DoubleBonus)
            .ThenByDescending(static item => item.Config.Type)];
        // The filters keep the order from above, so boxes can be put between the two groups, in
        // the order of their levels.
        return
        [
            .. items.Where(static item => !IsProp(item)).Select(Unboxed),
            .. levels.Where(static level => level.award_type.Length > 0),
            .. items.Where(IsProp).Select(Unboxed),
        ];

        static bool IsProp(AwardConfig item) => item.Config.Type <= ItemType.InLevel;

        static ActivityBattlePassAwardConfigData Unboxed(AwardConfig item) => new() { award = CommonHelper.ConvertAwardStr([item.Award]) };
    }
}

/// <summary>An award on the page that offers the pass. Tapping a box shows what it contains.</summary>
public sealed class Sol_BattlePassItemPush : Component, IWidget
{
    const float BubbleArea = 465;

    ActivityBattlePassAwardConfigData _data = new();

    [Node("Btn_BattlePassClick")] MyButton Btn_BattlePassClick = null!;
    [Node("Btn_BattlePassClick/Tran_BattlePassAward")] Node Tran_BattlePassAward = null!;

    public Sol_Award_BattlePass PassSolAward { get; private set; } = null!;

    public void OnLoadedUIObj()
    {
        // InitData uses this award, so it must be set before the first call.
        PassSolAward = Sol_Award_BattlePass.Initialization(Tran_BattlePassAward)!;
        // The handler reads _data when tapped, so it previews the prize from the latest InitData.
        Btn_BattlePassClick.Clicked += () => Permanent_AwardPreview.instance.Show(new PermanentAwardData
        {
            AwardStr = _data.award, Dir = PermanentAwardData.SideOf(Node), WorldPos = Node.WorldPosition, WidthArea = BubbleArea,
        });
    }

    public void InitData(ActivityBattlePassAwardConfigData prize)
    {
        _data = prize;
        PassSolAward.UpdateData(prize);
        // Only boxes have an award_type; a merged item shows everything already, so it can't be
        // tapped.
        Btn_BattlePassClick.IsInteractable = prize.award_type.Length > 0;
    }
}
