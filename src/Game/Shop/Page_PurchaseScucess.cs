using System.Numerics;

namespace Hedgerow;

/// <summary>The goods of a purchase, and what happens after the player has been thanked.</summary>
/// <param name="IsReturnBackToCity">Whether all pages above the home page close.</param>
/// <param name="IsPlayCityAnimation">Whether the goods fly to the counters of the home page.</param>
/// <param name="GoOn">Continues the lost level that the purchase was for, unless the player has left it.</param>
public sealed record PurchaseScucessData(List<Award> Awards, bool IsReturnBackToCity, bool IsPlayCityAnimation, Action? GoOn = null);

/// <summary>Thanks the player for a purchase. The player already owns the goods; on the home page, they now fly to their counters.</summary>
public sealed class Page_PurchaseScucess : PopupPage
{
    PurchaseScucessData _data = null!;

    [Node("SafePanel/Frame/Btn_Continue")] MyButton Btn_Continue = null!;

    /// <summary>Keeps other pages closed, so that several purchases are shown one after another.</summary>
    public Page_PurchaseScucess() => IsHandleShadeClick = IsBlockOpenWindow = true;

    public static void Show(ShopInfo row) => Show(CommonHelper.ConvertAwards(row.awards));

    /// <summary>Thanks the player for a purchase that has also restored all lives.</summary>
    public static void ShowWithLives(ShopInfo row) =>
        Show([.. CommonHelper.ConvertAwards(row.awards), new Award(ItemId.Lives, UserDataManager.instance.MaxEnergy)]);

    /// <param name="staysOnPage">Whether the player returns to the page of the offer. Otherwise, the goods fly to the home page, if that is open.</param>
    public static void Show(ShopInfo row, bool staysOnPage, Action? goOn = null) => Show(CommonHelper.ConvertAwards(row.awards), staysOnPage, goOn);

    static void Show(List<Award> goods, bool staysOnPage = false, Action? goOn = null)
    {
        bool fliesHome = !staysOnPage && !BattleHelper.IsInBattle;
        GameManager.instance.Window.ShowWindow(nameof(Page_PurchaseScucess), [new PurchaseScucessData(goods, fliesHome, fliesHome, goOn)]);
    }

    public override void InitData(object?[]? args) => _data = GetArgument<PurchaseScucessData>(args);

    public override void OnCloseBtnClick()
    {
        if (_data.IsReturnBackToCity) ReturnBack(nameof(Page_City), Deliver);
        else if (_data.GoOn is not null && BattleHelper.CanContinueLevel) ReturnBack(nameof(Page_Battle), Deliver + _data.GoOn);
        else ReturnBack(1, Deliver);
    }

    protected override void OnLoadedUIObj() => Btn_Continue.Clicked += OnCloseBtnClick;

    protected override void HandleOnShadeClick() => OnCloseBtnClick();

    void Deliver()
    {
        if (!_data.IsPlayCityAnimation)
        {
            MessageDispatcher.SendMessage(DispatcherName.GOLD_CHANGE);
            return;
        }
        Node canvas = GameManager.instance.RootCanvas!.Node;
        var goods = new GeneralAwardData { Awards = _data.Awards };
        foreach (Award award in _data.Awards)
        {
            if (Sol_Award_ShopBuy.Initialization(canvas) is not { } widget) continue;
            widget.LoadData(award);
            widget.Node.Scale = Vector2.Zero;
            Util.SetCanvasSortingOrder(widget.Node, SortingOrder - 24 + goods.AwardObjList.Count);
            goods.AwardObjList.Add(widget);
        }
        goods.FlyHome(DispatcherName.SHOP_FLY_PROPS);
    }
}
