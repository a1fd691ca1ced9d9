namespace Hedgerow;

/// <summary>Confirms that the player has received the pass. Closing it returns to the home page, or continues a level that was lost.</summary>
public sealed class Page_BattlePassBuyOver : PopupPage
{
    [Node("SafePanel/Frame/Btn_Continue")] MyButton Btn_Continue = null!;

    public Page_BattlePassBuyOver() => IsHandleShadeClick = true;

    public override void OnCloseBtnClick()
    {
        if (BattleManager.instance is not { } battle) ReturnBack(nameof(Page_City));
        // The level is over: return to the page from which the player can try it again.
        else if (battle.BattleStatus == EBattleStatus.BattleStatus_GameOver) ReturnBack(1);
        else if (!BattleHelper.CanContinueLevel) ReturnBack(nameof(Page_Battle));
        else ReturnBack(nameof(Page_Battle), () =>
        {
            battle.Reborn((int)ERecordSundryType.复活类型_购买通行证, 0, changeRebornCount: true, changeAdsRebornCount: false, costGold: 0);
            UserDataManager.instance.ChangePropCount(ItemId.FiveMoves, -1, ERecordSundryType.None, isBroadcastMessage: false);
            BattlePropUseControl.instance.UsePropBeforeLevel([ItemId.FiveMoves]);
        });
    }

    protected override void HandleOnShadeClick() => OnCloseBtnClick();

    protected override void OnLoadedUIObj() => Btn_Continue.Clicked += OnCloseBtnClick;
}
