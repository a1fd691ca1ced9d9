using System.Numerics;

namespace Hedgerow;

/// <summary>A bubble beside a row that names a team: it leads to that team.</summary>
public sealed class Sol_TeamInfoTips : Component, IWidget
{
    const float Distance = 190;

    [Node("Tran_Pos")] Node Tran_Pos = null!;
    [Node("Tran_Pos/Tran_Ani")] Node Tran_Ani = null!;
    [Node("Tran_Pos/Tran_Ani/Img_UpArrow")] Node Img_UpArrow = null!;
    [Node("Tran_Pos/Tran_Ani/Img_DownArrow")] Node Img_DownArrow = null!;
    [Node("Tran_Pos/Tran_Ani/Btn_TeamInfo")] MyButton Btn_TeamInfo = null!;

    string _teamId = "";

    public void OnLoadedUIObj() => Btn_TeamInfo.Clicked += () =>
    {
        Node.IsActive = false;
        Page_TeamInfo.Open(_teamId);
    };

    /// <summary>Pops out below what stands high on the screen, and above what stands low.</summary>
    /// <param name="sortingOrder">That of the page.</param>
    /// <param name="yDis">What is higher in the world than this stands high.</param>
    public void UpdateData(Node target, int sortingOrder, string teamId, float yDis)
    {
        _teamId = teamId;
        Node.IsActive = true;
        Util.SetCanvasSortingOrder(Node, sortingOrder + 1);
        Node.WorldPosition = target.WorldPosition;
        bool isHigh = target.WorldPosition.Y > yDis;
        Tran_Pos.Position = new Vector2(0, isHigh ? -Distance : Distance);
        (Img_UpArrow.IsActive, Img_DownArrow.IsActive) = (isHigh, !isHigh);
        Util.PlayAnimation(Tran_Ani, "Permanent_AwardPreview_Tran_Tips_In_Anim");
    }
}
