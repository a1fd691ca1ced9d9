namespace Hedgerow;

/// <summary>A pack that also includes what the player has run out of: more moves for the lost level, or all lives.
/// The pack for players who have already bought something is larger, and its card is golden.</summary>
public sealed class Sol_Polling_RebornPack : PackItemBase, IWidget, IPollingPack
{
    const int BonusMoves = 5;

    /// <summary>The outline of texts on the card of each tier.</summary>
    static readonly Color FirstOutline = Color.Parse("#491e91"), SecondOutline = Color.Parse("#6b3208");

    [Node("Tran_Content/Img_Bottom/Img_Decorative")] Node Img_Decorative = null!;
    [Node("Tran_Content/Tran_PropAward/Tran_Resurgence1")] GridLayout Tran_Resurgence1 = null!;
    [Node("Tran_Content/Tran_PropAward/Tran_Resurgence2")] GridLayout Tran_Resurgence2 = null!;
    [Node("Tran_Content/Tran_Other/Img_Add5Step")] Node Img_Add5Step = null!;
    [Node("Tran_Content/Tran_Other/Img_Energy")] Node Img_Energy = null!;
    [Node("Tran_Content/Tran_Other/Txt_Des")] Label Txt_Des = null!;
    [Node("Tran_Content/Tran_ValueOff")] Node Tran_ValueOff = null!;
    [Node("Tran_Content/Tran_ValueOff/Txt_ValueOff")] Label Txt_ValueOff = null!;

    public void Load(PollingPackItemData pack)
    {
        InitData(pack.ShopInfo);
        bool isForMoves = pack.PollingPos == EPollingPos.BattleReborn_Step;
        Img_Add5Step.IsActive = isForMoves;
        Img_Energy.IsActive = !isForMoves;
        Txt_Des.SetStr(isForMoves ? "rise_text01" : "rise_text02");
        HandleBuyBtnClick = () => HttpWrapper.instance.StartPay(ERecordSundryType.来源_内购, pack.ShopInfo,
            isForMoves ? GoOn : Page_PurchaseScucess.ShowWithLives, isBroadcastMessage: pack.IsInBattle, ranOut: pack.PollingPos);
    }

    protected override void OnInitData(ShopInfo row, List<Award> others)
    {
        bool isFirst = HttpWrapper.instance.GetRebornShopInfoLevel() == 1;
        Tran_Resurgence1.Node.IsActive = isFirst;
        Tran_Resurgence2.Node.IsActive = Img_Decorative.IsActive = !isFirst;
        Txt_Title.OutlineColor = Txt_Num.OutlineColor = isFirst ? FirstOutline : SecondOutline;
        GridLayout awards = isFirst ? Tran_Resurgence1 : Tran_Resurgence2;
        awards.Columns = (others.Count + 1) / 2;
        new WidgetRow<Sol_Award_Reborn>(awards.Node).Show(others, static (widget, award) => widget.LoadData(award));
        string discount = HttpWrapper.instance.GetRebornDiscountStr();
        Tran_ValueOff.IsActive = discount.Length > 0;
        Txt_ValueOff.SetStr("shop_new_discount", discount);
    }

    /// <summary>Continues the level. If the player has left it before the purchase was complete, the moves are kept for the next one.</summary>
    static void GoOn(ShopInfo row) => Page_PurchaseScucess.Show(row, staysOnPage: true, goOn: static () =>
    {
        UserDataManager.instance.ChangePropCount(ItemId.FiveMoves, -1, ERecordSundryType.None, isBroadcastMessage: false);
        BattleManager.instance.Reborn((int)ERecordSundryType.复活类型_购买复活礼包, BonusMoves, changeRebornCount: false, changeAdsRebornCount: false, costGold: 0);
    });
}
