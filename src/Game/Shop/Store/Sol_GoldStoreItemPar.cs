namespace Hedgerow;

/// <summary>An entry in the shop's list. It keeps one widget for each type that it has shown.</summary>
public sealed class Sol_GoldStoreItemPar : LoopItemBase<ShopItemData>, IWidget
{
    const float SlideTime = 0.4f;

    /// <summary>How much of the entry is already visible before it slides in.</summary>
    const float VisibleEdge = 50;

    readonly Dictionary<EGoldStoreItemType, GoldStoreItemBase> _solDic = [];

    [Node("Tran_Par")] Node Tran_Par = null!;

    public ShopItemData Data { get; private set; } = null!;

    /// <summary>Slides in from the right after a delay in seconds.</summary>
    public void PlayAnimation(float delay)
    {
        Tran_Par.SetLocalPositionX(GameManager.instance.RootCanvas!.Node.Box!.Width - VisibleEdge);
        Delay(delay, () => Tran_Par.MoveTo(new(0, Tran_Par.Position.Y), SlideTime).Ease(Eases.OutBack));
    }

    protected override void OnInitData(ShopItemData data)
    {
        Data = data;
        foreach (GoldStoreItemBase other in _solDic.Values) other.Node.IsActive = false;
        if (!_solDic.TryGetValue(data.GoldStoreItemType, out GoldStoreItemBase? row))
        {
            if (Make(data.GoldStoreItemType) is not { } made) return;
            _solDic[data.GoldStoreItemType] = row = made;
            row.HandleBuyBtnClick = () => HandleClick?.Invoke(this, "");
        }
        row.Node.IsActive = true;
        row.InitData(data.ShopInfo);
    }

    GoldStoreItemBase? Make(EGoldStoreItemType type) => type switch
    {
        EGoldStoreItemType.BattlePass => Sol_GoldStoreItem_BattlePass.Initialization(Tran_Par),
        EGoldStoreItemType.LimitPack => Sol_GoldStoreItem_LimitPack.Initialization(Tran_Par),
        EGoldStoreItemType.Gold => Sol_GoldStoreItem_SingleGold.Initialization(Tran_Par),
        EGoldStoreItemType.MoreChoice => Sol_GoldStoreItem_MoreChoice.Initialization(Tran_Par),
        EGoldStoreItemType.FreeGift => Sol_GoldStoreItem_Ads.Initialization(Tran_Par),
        _ => Sol_GoldStoreItem.Initialization(Tran_Par),
    };
}
