namespace Hedgerow;

public enum ESolBattlePassItemDataType { First = 1, Award, Fimal }

/// <summary>Data of a row on the season's road.</summary>
/// <param name="Level">Zero-based index of the level.</param>
public sealed record SolBattlePassItemData(ESolBattlePassItemDataType Type, int Level = 0);

sealed class LoopList_BattlePass : LoopListBase<SolBattlePassItemData, Sol_BattlePassItem>
{
    /// <summary>Whether the road is shown as if no level had been reached, not even the first one.</summary>
    public bool IsUntouched { get; set; }

    protected override void OnRefreshItem(LoopItemBaseData<SolBattlePassItemData> data)
    {
        if (IsUntouched) (data.ItemBase as Sol_BattlePassItem)?.Show(-1);
    }
}

/// <summary>A row on the season's road: the headings of its two sides, a level with both awards, or the safe at its end.</summary>
public sealed class Sol_BattlePassItem : LoopItemBase<SolBattlePassItemData>, IWidget
{
    [Node("Ground")] Node Ground = null!;
    [Node("Ground/Img_Road")] Node Img_Road = null!;
    [Node("Ground/Img_RoadEnd")] Node Img_RoadEnd = null!;
    [Node("Tran_First")] Node Tran_First = null!;
    [Node("Tran_First/Right")] MyButton Btn_Pass = null!;
    [Node("Tran_AwardItem")] SeasonLevel Tran_AwardItem = null!;
    [Node("Tran_Final")] SeasonSafe Tran_Final = null!;

    public SeasonLevel? Level => LoopData?.Data.Type == ESolBattlePassItemDataType.Award ? Tran_AwardItem : null;

    public SeasonSafe? Safe => LoopData?.Data.Type == ESolBattlePassItemDataType.Fimal ? Tran_Final : null;

    static SeasonPass Season => TimedEvents.instance.SeasonPass;

    public void OnLoadedUIObj()
    {
        // Frames and lines extend into neighbouring rows. Draw them below the content of every row, regardless of the order of creation.
        Util.SetCanvasSortingOrder(Ground, Util.GetFirstCanvasParentSortingOrder(Node) - 1);
        DisabledWhileCutOff = Tran_AwardItem.Sides;
        Btn_Pass.Opens(nameof(Page_BattlePassActivityBuy));
    }

    /// <summary>Shows the row for a given number of keys.</summary>
    public void Show(int keys)
    {
        if (LoopData?.Data is not { } row) return;
        Level?.Show(row.Level, keys);
        Safe?.Show(keys);
    }

    /// <summary>Opens the box of a claimed award, if the row has one on that side.</summary>
    public void ClaimAward(bool isFree) => Level?.ClaimAward(isFree);

    protected override void OnInitData(SolBattlePassItemData data)
    {
        Img_Road.IsActive = data.Type != ESolBattlePassItemDataType.Fimal;
        Img_RoadEnd.IsActive = data.Type == ESolBattlePassItemDataType.Fimal;
        Tran_First.IsActive = data.Type == ESolBattlePassItemDataType.First;
        Tran_AwardItem.Node.IsActive = data.Type == ESolBattlePassItemDataType.Award;
        Tran_Final.Node.IsActive = data.Type == ESolBattlePassItemDataType.Fimal;
        Btn_Pass.IsInteractable = !Season.IsBattlePassActivate;
        Show(Season.Progress.LastCount);
    }
}
