/*
 * Frames the shop list with the coin balance and a figure that reacts to purchases. Whether a
 * level is running decides two things: which of the two close buttons is visible, and whether the
 * list starts short. After InitData the page is driven by messages: GOLD_CHANGE rewrites the
 * balance, and PURCHASE_SUCCESS makes the figure cheer.
 */
namespace Hedgerow;

/// <summary>The shop. In a level it shows a short list at first, so that the player can return quickly.</summary>
public sealed class Page_GoldStore : MyUIBase
{
    [Node("SafePanel/Mask/Tran_StoreItemList")] Sol_Shop shop = null!;
    [Node("SafePanel/Ribbon/Tran_Gold/Txt_Gold")] Label Txt_Gold = null!;
    [Node("SafePanel/Ribbon/Btn_TopClose")] MyButton Btn_TopClose = null!;
    [Node("SafePanel/Stall/Gardener")] Figure gardener = null!;
    [Node("SafePanel/Tran_Bottom/Btn_Close")] MyButton Btn_Close = null!;

    public Page_GoldStore() => IsCallSystemBack = IsPlayFullScreenAudio = true;

    /// <summary>
    /// The number for Sol_GoldStoreItemPar follows Sol_Shop.MaxRows; the others are fixed here and
    /// don't adapt when the catalogue grows.
    /// </summary>
    public static List<UIPrefabPoolEntity> PoolAssets =>
    [
        new(nameof(Page_GoldStore), 1), new(nameof(Sol_GoldStoreItemPar), Sol_Shop.MaxRows), new(nameof(Sol_GoldStoreItem_BattlePass), 1),
        new(nameof(Sol_GoldStoreItem_MoreChoice), 1), new(nameof(Sol_GoldStoreItem), 5), new(nameof(Sol_GoldStoreItem_LimitPack), 1),
        new(nameof(Sol_GoldStoreItem_SingleGold), 6), new(nameof(Sol_Clock_Yellow), 10),
    ];

    public override EWindowType WindowType => EWindowType.FullScreen;

    public override void InitData(object?[]? args)
    {
        Btn_Close.Node.IsActive = !BattleHelper.IsInBattle;
        Btn_TopClose.Node.IsActive = BattleHelper.IsInBattle;
        this.Watch(DispatcherName.GOLD_CHANGE, () => Txt_Gold.SetShopGoldStr(new Award(ItemId.Gold, UserDataManager.instance.UserData.Gold)));
        this.Subscribe(DispatcherName.PURCHASE_SUCCESS, () => gardener.Play("cheer"));
        shop.InitData(isShort: BattleHelper.IsInBattle);
        // Waves once, then the callback switches to breathing.
        gardener.Play("wave", () => gardener.Play("breathe"), loop: false);
    }

    protected override void OnLoadedUIObj() => Btn_TopClose.Clicked = Btn_Close.Clicked = OnCloseBtnClick;
}
