using System.Numerics;

namespace Hedgerow;

/// <summary>The list of all that the shop has for this player. It follows what is offered.</summary>
public sealed class Sol_Shop : Component
{
    /// <summary>From one entry that slides in to the next.</summary>
    const float ANI_INTERVAL = 0.05f;

    /// <summary>Room behind the last entry, for the counter at the foot of the page.</summary>
    const float FootHeight = 120;

    const float Width = 1080, LeastHeight = 180;

    static readonly string[] Changes =
    [
        DispatcherName.PRODUCTION_LIST_READY, DispatcherName.GET_ACTIVITY_LIST, DispatcherName.PURCHASE_SUCCESS, DispatcherName.LIMIT_PACK_UPDATE,
        DispatcherName.UPDATE_BATTLEPASSACTIVITY_DATA, DispatcherName.BATTLEPASSACTIVITY_END,
        DispatcherName.FREE_GIFT_COMPLETE, DispatcherName.RESET_FREE_GIFT_INFO,
    ];

    bool isShort;
    List<ShopItemData>? shown;
    LoopList_GoldStore _loopList = null!;

    [Node("Scrr_StoreItemList")] Node Scrr_StoreItemList = null!;

    static bool IsInLevel => GameManager.instance.Scene.CurrentSceneType == ESceneType.BattleScene;

    /// <param name="isShort">Whether only a few things are shown, and the way to all the others.</param>
    public void InitData(bool isShort)
    {
        this.isShort = isShort;
        _loopList = Scrr_StoreItemList.Add<LoopList_GoldStore>();
        _loopList.HandleItemClick = (entry, _) => OnClick(entry.Data);
        LoadShopItemList();
        SlideIn(from: 0);
        foreach (string change in Changes) this.Hear(change, LoadShopItemList);
    }

    static float HeightOf(EGoldStoreItemType type) => type switch
    {
        EGoldStoreItemType.BattlePass or EGoldStoreItemType.LimitPack => 515,
        EGoldStoreItemType.FreeGift => 263,
        EGoldStoreItemType.Gold => 230,
        EGoldStoreItemType.MoreChoice => LeastHeight,
        _ => 500,
    };

    void LoadShopItemList()
    {
        HttpWrapper http = HttpWrapper.instance;
        LimitPack limitPack = TimedEvents.instance.LimitPack;
        var offers = new ShopOffers(http.GetBattlePassShopInfo(), limitPack.IsOn ? limitPack.Row : null,
            http.GetSpecialOffers(), !IsInLevel && http.IsFreeGiftAdsEnable());
        List<ShopItemData> entries = ShopList.Whole(http.ShopInfos, http.GetActivityShopSortingConfig(), offers);
        if (isShort) entries = ShopList.Short(entries);
        // Filled anew, the list would begin at its top again, under the player's finger.
        if (shown is not null && entries.SequenceEqual(shown)) return;
        shown = entries;
        _loopList.InitLoopList([.. entries.Select(entry => new LoopItemBaseData<ShopItemData>
        {
            Data = entry, ItemSize = new(Width, HeightOf(entry.GoldStoreItemType)),
        })],
            new Vector2(Width, LeastHeight), 0, new Vector2(0, FootHeight));
    }

    /// <summary>Lets the entries in view slide in one after the other, from one of them on.</summary>
    void SlideIn(int from)
    {
        List<Sol_GoldStoreItemPar> entries = _loopList.GetSortedActiveItemList();
        for (int i = from; i < entries.Count; i++) entries[i].PlayAnimation((i - from) * ANI_INTERVAL);
    }

    void OnClick(ShopItemData entry)
    {
        switch (entry.GoldStoreItemType)
        {
            case EGoldStoreItemType.MoreChoice:
                RecordManager.instance.RecordFuctionBtnClick(ERecordSundryType.按钮点击_金币商店_更多按钮, []);
                isShort = false;
                LoadShopItemList();
                SlideIn(from: 2);
                break;
            case EGoldStoreItemType.FreeGift: GameManager.instance.Window.ShowWindow(nameof(Page_FreeGift)); break;
            case EGoldStoreItemType.BattlePass: GameManager.instance.Window.ShowWindow(nameof(Page_BattlePassActivityBuy)); break;
            default:
                RecordManager.instance.RecordFuctionBtnClick(ERecordSundryType.按钮点击_金币商店_购买项按钮, [0, entry.ShopInfo!.identifier]);
                HttpWrapper.instance.StartPay(ERecordSundryType.来源_内购, entry.ShopInfo, Page_PurchaseScucess.Show, isBroadcastMessage: IsInLevel);
                break;
        }
    }
}

sealed class LoopList_GoldStore : LoopListBase<ShopItemData, Sol_GoldStoreItemPar>;
