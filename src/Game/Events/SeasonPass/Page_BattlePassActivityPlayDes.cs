/*
 * Shows one of two explanations, depending on whether the player has the season pass. InitData
 * reads that state once and sets both panels and the animation from it, so the three always agree.
 */
namespace Hedgerow;

/// <summary>Explains how a season works.</summary>
public sealed class Page_BattlePassActivityPlayDes : PopupPage
{
    [Node("SafePanel/Frame")] MotionPlayer Tran_Ani = null!;
    [Node("SafePanel/Frame/Tran_Activate")] Node Tran_Activate = null!;
    [Node("SafePanel/Frame/Tran_NoActivate")] Node Tran_NoActivate = null!;
    [Node("SafePanel/Frame/Btn_Continue")] MyButton Btn_Continue = null!;

    public Page_BattlePassActivityPlayDes() => IsHandleShadeClick = true;

    /// <summary>Explains the pass as something that the player has, or could have.</summary>
    public override void InitData(object?[]? args)
    {
        bool isActive = TimedEvents.instance.SeasonPass.IsBattlePassActivate;
        Tran_Activate.IsActive = isActive;
        Tran_NoActivate.IsActive = !isActive;
        // Each clip belongs to one panel, so the choice must use the same flag as the lines above.
        Tran_Ani.Play(isActive ? "Page_BattlePassActivityPlayDes_Tran_Active_In_Ani" : "Page_BattlePassActivityPlayDes_Tran_NoActive_In_Ani");
    }

    protected override void OnLoadedUIObj() => Btn_Continue.Clicked += OnCloseBtnClick;
}
