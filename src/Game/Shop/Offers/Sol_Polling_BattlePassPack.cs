namespace Hedgerow;

/// <summary>The season pass, with the benefit that matches what the player has run out of.</summary>
public sealed class Sol_Polling_BattlePassPack : GoldStoreItemBase, IWidget, IPollingPack
{
    [Node("Tran_Content/Tran_EnergylAward")] Node Tran_EnergylAward = null!;
    [Node("Tran_Content/Tran_SteplAward")] Node Tran_SteplAward = null!;

    public void Load(PollingPackItemData pack)
    {
        InitData(pack.ShopInfo);
        Tran_EnergylAward.IsActive = pack.PollingPos == EPollingPos.EnergyStore_Energy;
        Tran_SteplAward.IsActive = !Tran_EnergylAward.IsActive;
        HandleBuyBtnClick = static () => GameManager.instance.Window.ShowWindow(nameof(Page_BattlePassActivityBuy));
    }
}
