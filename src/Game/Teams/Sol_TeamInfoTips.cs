using System.Numerics;

namespace Hedgerow;

/// <summary>A bubble beside the row of a team or player, with a button that opens the team's page. The next tap anywhere closes it.</summary>
public sealed class Sol_TeamInfoTips : Component, IWidget
{
    const float Distance = 190;

    [Node("Tran_Pos")] Node Tran_Pos = null!;
    [Node("Tran_Pos/Tran_Ani")] Node Tran_Ani = null!;
    [Node("Tran_Pos/Tran_Ani/Img_UpArrow")] Node Img_UpArrow = null!;
    [Node("Tran_Pos/Tran_Ani/Img_DownArrow")] Node Img_DownArrow = null!;
    [Node("Tran_Pos/Tran_Ani/Btn_TeamInfo")] MyButton Btn_TeamInfo = null!;

    string _teamId = "";

    /// <summary>Whether the press that opened the bubble hasn't been released yet.</summary>
    bool isOpening;

    public void OnLoadedUIObj()
    {
        Btn_TeamInfo.Clicked += () =>
        {
            Node.IsActive = false;
            Page_TeamInfo.Open(_teamId);
        };
        KeyEventManager.instance.HandleOnScreenClick += OnScreenClick;
        this.OnDestroyed(() => KeyEventManager.instance?.HandleOnScreenClick -= OnScreenClick);
    }

    /// <summary>Shows the bubble below a row in the upper part of the screen, or above a row in the lower part.</summary>
    /// <param name="sortingOrder">The sorting order of the page.</param>
    /// <param name="yDis">The world height above which a row counts as being in the upper part.</param>
    public void UpdateData(Node target, int sortingOrder, string teamId, float yDis)
    {
        _teamId = teamId;
        isOpening = Node.IsActive = true;
        Util.SetCanvasSortingOrder(Node, sortingOrder + 1);
        Node.WorldPosition = target.WorldPosition;
        bool isHigh = target.WorldPosition.Y > yDis;
        Tran_Pos.Position = new Vector2(0, isHigh ? -Distance : Distance);
        (Img_UpArrow.IsActive, Img_DownArrow.IsActive) = (isHigh, !isHigh);
        Util.PlayAnimation(Tran_Ani, "Permanent_AwardPreview_Tran_Tips_In_Anim");
    }

    void OnScreenClick()
    {
        if (!isOpening) Node.IsActive = false;
        isOpening = false;
    }
}
