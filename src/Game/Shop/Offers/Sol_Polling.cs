namespace Hedgerow;

/// <summary>The resource that the player has run out of when offers are shown.</summary>
public enum EPollingPos { BattleReborn_Step, EnergyStore_Energy }

/// <summary>A carousel of offers below a page that asks for coins. It moves on by itself or by swiping, and dots show which offer is in the middle.</summary>
public sealed class Sol_Polling : Component
{
    static readonly string[] Changes = [DispatcherName.GET_ACTIVITY_LIST, DispatcherName.PRODUCTION_LIST_READY,
        DispatcherName.PURCHASE_SUCCESS, DispatcherName.UPDATE_BATTLEPASSACTIVITY_DATA];

    /// <summary>Space between two cards, large enough to keep the next one outside the screen.</summary>
    const float Gap = 130;

    readonly List<Node> cards = [];
    EPollingPos place;
    Action<bool> handleChange = null!;
    MyScrollRect_Polling strip = null!;

    [Node("ScrollPage")] Node ScrollPage = null!;
    [Node("Tran_Tab")] Node Tran_Tab = null!;

    /// <param name="handleChange">Called now and whenever the offers may have changed, with true if there are any.</param>
    public void InitData(EPollingPos place, Action<bool> handleChange)
    {
        (this.place, this.handleChange) = (place, handleChange);
        strip = ScrollPage.Add<MyScrollRect_Polling>();
        strip.ChildItemSpace = new(Gap, 0);
        strip.HandleOnItemFocus = ShowTab;
        Load();
        foreach (string change in Changes) this.Subscribe(change, Load);
    }

    void Load()
    {
        foreach (Node card in cards) card.Destroy();
        cards.Clear();
        HttpWrapper http = HttpWrapper.instance;
        if (http.GetRebornShopInfo(place) is { } comeback && Sol_Polling_RebornPack.Initialization(ScrollPage) is { } pack)
        {
            pack.ShowBonus(place);
            Add(pack, comeback, () => pack.Buy(comeback, place));
        }
        if (http.GetBattlePassShopInfo() is { } season && Sol_GoldStoreItem_BattlePass.Initialization(ScrollPage) is { } pass)
            Add(pass, season, () => GameManager.instance.Window.ShowWindow(nameof(Page_BattlePassActivityBuy)));
        strip.ResetItemPos();
        LoadTabs();
        Node.IsActive = cards.Count > 0;
        handleChange(cards.Count > 0);
    }

    void Add(GoldStoreItemBase card, ShopInfo row, Action handleClick)
    {
        card.InitData(row);
        card.HandleBuyBtnClick = handleClick;
        strip.AddItem(card.Node);
        cards.Add(card.Node);
    }

    /// <summary>Creates a dot for each offer, unless there is only one.</summary>
    void LoadTabs()
    {
        Tran_Tab.DestroyChildren();
        if (cards.Count < 2) return;
        foreach (Node _ in cards) Sol_PollingTab.Initialization(Tran_Tab);
        ShowTab(cards[0]);
    }

    void ShowTab(Node card)
    {
        for (int i = 0; i < Tran_Tab.Children.Count; i++) Tran_Tab.Children[i].Find("Img_Tab")!.IsActive = cards[i] == card;
    }
}

/// <summary>The dot of an offer in the carousel. It is lit while the offer is in the middle.</summary>
public sealed class Sol_PollingTab : Component, IWidget;
