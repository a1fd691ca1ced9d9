namespace Hedgerow;

/// <summary>One award in the preview bubble.</summary>
public sealed class Sol_Award_Preview : AwardObjBase, IWidget
{
    [Node("Img_AddIcon")] Node Img_AddIcon = null!;

    public void InitData(Award award, int effectSortingOrder = -1, string effectName = UsualEffect) => LoadData(award, effectSortingOrder, effectName);

    /// <summary>The sign between two awards is never shown here.</summary>
    public void ShowAddIcon(bool isShow) => Img_AddIcon.IsActive = false;
}
