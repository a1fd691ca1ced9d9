using System.Collections;
using System.Numerics;

namespace Hedgerow;

/// <summary>The list of everything that the shop offers this player. It is updated when the offers change.</summary>
public sealed class Sol_Shop : Component
{
    /// <summary>Seconds between two entries sliding in.</summary>
    const float ANI_INTERVAL = 0.05f;

    /// <summary>Seconds to wait for the list of events after the sign-in. The connection may be lost before it arrives.</summary>
    const float MaxWaitForEvents = 3;

    /// <summary>Space after the last entry, so that the wooden counter at the bottom of the page doesn't cover it.</summary>
    const float FootHeight = 120;

    const float Width = 1080, MinHeight = 180;

    /// <summary>Doesn't contain the sign-in, because the list of events, which follows it, completes the offers.</summary>
    static readonly string[] Changes =
    [
        DispatcherName.PRODUCTION_LIST_READY, DispatcherName.GET_ACTIVITY_LIST,
        DispatcherName.PURCHASE_SUCCESS, DispatcherName.LIMIT_PACK_UPDATE,
        DispatcherName.UPDATE_BATTLEPASSACTIVITY_DATA, DispatcherName.BATTLEPASSACTIVITY_END,
        DispatcherName.FREE_GIFT_COMPLETE, DispatcherName.RESET_FREE_GIFT_INFO,
    ];

    bool isShort;
    List<ShopItemData>? shown;
    LoopList_GoldStore _loopList = null!;

    [Node("Scrr_StoreItemList")] Node Scrr_StoreItemList = null!;
    [Node("Tran_CircleLoading")] Node Tran_CircleLoading = null!;

    /// <summary>The number of rows for a list as high as the screen.</summary>
    public static int MaxRows => LoopList_GoldStore.CountRows(GameManager.instance.GetRootCanvasHeight(), MinHeight);

    /// <param name="isShort">Whether to show only a few entries and a button for the whole list.</param>
    public void InitData(bool isShort)
    {
        this.isShort = isShort;
        _loopList = Scrr_StoreItemList.Add<LoopList_GoldStore>();
        _loopList.HandleItemClick = (entry, _) => OnClick(entry.Data);
        LoadShopItemList();
        if (isShort) SlideIn(from: 0);
        foreach (string change in Changes) this.Subscribe(change, LoadShopItemList);
        Run(WaitForSignIn());
    }

    static float HeightOf(EGoldStoreItemType type) => type switch
    {
        EGoldStoreItemType.BattlePass or EGoldStoreItemType.LimitPack => 515,
        EGoldStoreItemType.FreeGift => 263,
        EGoldStoreItemType.Gold => 230,
        EGoldStoreItemType.MoreChoice => MinHeight,
        _ => 500,
    };

    /// <summary>Waits for the sign-in. If it fails, tells the player; the list still appears as soon as one succeeds.
    /// If it succeeds, the list appears after some seconds at the latest, even without events.</summary>
    IEnumerator WaitForSignIn()
    {
        yield return Wait.Until(static () => !HttpWrapper.instance.IsSigningIn);
        // In any other state, the server has replied, but the player may have to choose between two copies of the save data first.
        if (HttpWrapper.instance.LoginState is ELoginState.Loging or ELoginState.LoginFailed) UIController.instance.ShowShopIsAway();
        else
        {
            yield return Wait.Real(MaxWaitForEvents);
            LoadShopItemList();
        }
    }

    void LoadShopItemList()
    {
        HttpWrapper http = HttpWrapper.instance;
        bool hasWaited = Tran_CircleLoading.IsActive;
        // Nothing can be bought before the player is signed in.
        Scrr_StoreItemList.IsActive = http.IsShopItemEnable() && !http.IsSigningIn;
        Tran_CircleLoading.IsActive = !Scrr_StoreItemList.IsActive;
        if (!Scrr_StoreItemList.IsActive) return;
        LimitPack limitPack = TimedEvents.instance.LimitPack;
        var offers = new ShopOffers(http.GetBattlePassShopInfo(), limitPack.IsOn ? limitPack.Row : null,
            http.GetSpecialOffers(), !BattleHelper.IsInBattle && http.IsFreeGiftAdsEnable());
        List<ShopItemData> entries = ShopList.Whole(http.ShopInfos, http.GetActivityShopSortingConfig(), offers);
        if (isShort) entries = ShopList.Short(entries);
        if (shown is not null && entries.SequenceEqual(shown)) return;
        bool isFirst = shown is null;
        shown = entries;
        List<LoopItemBaseData<ShopItemData>> rows =
            [.. entries.Select(entry => new LoopItemBaseData<ShopItemData> { Data = entry, ItemSize = new(Width, HeightOf(entry.GoldStoreItemType)) })];
        // Later, the list keeps its scroll position: it must not jump back to its start while the player is using it.
        if (isFirst) _loopList.InitLoopList(rows, new Vector2(Width, MinHeight), 0, new Vector2(0, FootHeight));
        else _loopList.UpdateLoopList(rows);
        // The list of events changes the entries several times at once.
        if (hasWaited) Delay(0, () => SlideIn(from: 0));
    }

    /// <summary>Makes the visible entries slide in one after another, starting with the given one.</summary>
    void SlideIn(int from)
    {
        float delay = 0;
        foreach (Sol_GoldStoreItemPar entry in _loopList.GetSortedActiveItemList().Where(entry => entry.LoopData!.Index >= from))
        {
            entry.PlayAnimation(delay);
            delay += ANI_INTERVAL;
        }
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
            default:
                ShopInfo row = entry.ShopInfo!;
                RecordManager.instance.RecordFuctionBtnClick(ERecordSundryType.按钮点击_金币商店_购买项按钮, [0, row.identifier]);
                if (row.type == ShopType.SeasonPass) GameManager.instance.Window.ShowWindow(nameof(Page_BattlePassActivityBuy));
                else HttpWrapper.instance.StartPay(ERecordSundryType.来源_内购, row, Page_PurchaseScucess.Show, isBroadcastMessage: BattleHelper.IsInBattle);
                break;
        }
    }
}

sealed class LoopList_GoldStore() : LoopListBase<ShopItemData, Sol_GoldStoreItemPar>(static entry => (entry.GoldStoreItemType, entry.ShopInfo?.identifier));
