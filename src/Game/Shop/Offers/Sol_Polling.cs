using System.Numerics;

namespace Hedgerow;

/// <summary>A carousel of offers below a page that asks for coins. It moves on by itself or by swiping, and dots show which offer is in the middle.</summary>
public sealed class Sol_Polling : Component
{
    static readonly string[] Changes = [DispatcherName.GET_ACTIVITY_LIST, DispatcherName.PRODUCTION_LIST_READY,
        DispatcherName.PURCHASE_SUCCESS, DispatcherName.UPDATE_BATTLEPASSACTIVITY_DATA, DispatcherName.ENERGE_CHANGE,
        DispatcherName.GET_EMAIL_CALLBACK, DispatcherName.DELETE_EMAIL];

    /// <summary>Space between two cards, large enough to keep the next one outside the screen.</summary>
    const float Gap = 130;

    /// <summary>Seconds until the thanks for a purchase have covered the page. The offers change only then, because the page moves with them.</summary>
    const float CoverTime = 0.2f;

    /// <summary>Seconds in which the page moves if the first offers arrive, or the last one ends, while it is open.</summary>
    const float MoveTime = 0.2f;

    readonly List<Node> cards = [];
    List<PollingPackItemData>? shown;
    PackPollingData page = null!;
    Action<bool> handleChange = null!;
    MyScrollRect_Polling strip = null!;

    [Node("ScrollPage")] Node ScrollPage = null!;
    [Node("Tran_Tab")] Node Tran_Tab = null!;

    /// <param name="handleChange">Called now and whenever the offers have changed, with true if there are any.</param>
    public void InitData(PackPollingData page, Action<bool> handleChange)
    {
        (this.page, this.handleChange) = (page, handleChange);
        strip = ScrollPage.Add<MyScrollRect_Polling>();
        strip.ChildItemSpace = new(Gap, 0);
        strip.HandleOnItemFocus = ShowTab;
        Load();
        foreach (string change in Changes) this.Subscribe(change, () => Delay(CoverTime, Load));
    }

    void Load()
    {
        List<PollingPackItemData> packs = [.. Packs()];
        // Keep the cards while the offers stay the same: new ones would start with the first again, and interrupt a swipe or a press.
        if (shown is not null && packs.SequenceEqual(shown)) return;
        bool isOpen = shown is not null;
        shown = packs;
        foreach (Node card in cards) card.Destroy();
        cards.Clear();
        foreach (PollingPackItemData pack in packs)
        {
            if (Make(pack.PollingPackType) is not { } card) continue;
            card.Load(pack);
            strip.AddItem(card.Node);
            cards.Add(card.Node);
        }
        strip.ResetItemPos();
        LoadTabs();
        Node.IsActive = cards.Count > 0;
        Node panel = Node.GetAbove<UIBase>()!.PlayCommonAnimationObj!;
        Vector2 before = panel.Position;
        handleChange(cards.Count > 0);
        if (!isOpen) return;
        Vector2 target = panel.Position;
        panel.Position = before;
        panel.MoveTo(target, MoveTime);
    }

    /// <summary>Returns the offers for this player. The one that includes what the player has run out of comes first.</summary>
    IEnumerable<PollingPackItemData> Packs()
    {
        HttpWrapper http = HttpWrapper.instance;
        // Don't sell lives while free ones are waiting in the mail. Without the packs, the coins also stay visible above the additional row.
        if (page.PollingPos == EPollingPos.EnergyStore_Energy && http.HasLivesInMail) return [];
        NewcomerPack newcomer = TimedEvents.instance.NewcomerPack;
        (EPollingPackType Type, ShopInfo? Row)[] offers =
        [
            (EPollingPackType.RebornPack, http.GetRebornShopInfo(page.PollingPos)),
            (EPollingPackType.NoobLimitPack, newcomer.IsOn ? newcomer.Row : null),
            (EPollingPackType.BattlePass, http.GetBattlePassShopInfo()),
        ];
        return offers.Where(offer => offer.Row is not null && (!page.HasOnlyNeeded || offer.Type == EPollingPackType.RebornPack))
            .Select((offer, index) => new PollingPackItemData(offer.Type, offer.Row!, page) { Index = index });
    }

    IPollingPack? Make(EPollingPackType type) => type switch
    {
        EPollingPackType.NoobLimitPack => Sol_Polling_NoobLimitPack.Initialization(ScrollPage),
        EPollingPackType.RebornPack => Sol_Polling_RebornPack.Initialization(ScrollPage),
        _ => Sol_Polling_BattlePassPack.Initialization(ScrollPage),
    };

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
