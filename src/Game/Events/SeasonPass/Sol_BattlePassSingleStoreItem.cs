namespace Hedgerow;

/// <summary>A benefit of the season pass: moves for a lost level, or room for more lives.</summary>
public enum EBattlePassSingleStoreItemType { None, Step, Energy }

/// <summary>A tile with a benefit of the season pass. Tapping it opens the page that sells the pass.</summary>
public sealed class Sol_BattlePassSingleStoreItem : Component, IWidget
{
    [Node("Tran_Content")] MyButton Btn_Content = null!;
    [Node("Tran_Content/Tran_SteplAward")] Node Tran_SteplAward = null!;
    [Node("Tran_Content/Tran_EnergylAward")] Node Tran_EnergylAward = null!;

    public void OnLoadedUIObj() => Btn_Content.Opens(nameof(Page_BattlePassActivityBuy));

    public void InitData(EBattlePassSingleStoreItemType type, int sortingOrder)
    {
        Util.SetCanvasSortingOrder(Node, sortingOrder);
        Tran_SteplAward.IsActive = type == EBattlePassSingleStoreItemType.Step;
        Tran_EnergylAward.IsActive = type == EBattlePassSingleStoreItemType.Energy;
    }
}
