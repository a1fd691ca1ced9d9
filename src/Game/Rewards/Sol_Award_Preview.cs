namespace Hedgerow;

/// <summary>One award in the preview bubble.</summary>
public sealed class Sol_Award_Preview : AwardObjBase, IWidget
{
    [Node("Img_AddIcon")] Node Img_AddIcon = null!;

    public void InitData(Award award, int effectSortingOrder = -1, string effectName = DefaultEffect) => LoadData(award, effectSortingOrder, effectName);

    /// <summary>Always hides the plus sign, which the preview bubble doesn't use.</summary>
    public void ShowAddIcon(bool isShow) => Img_AddIcon.IsActive = false;
}
