using MatchThree;

namespace Hedgerow;

/// <summary>Shows what the player would lose by leaving the level: first a life, then everything else that is at stake.</summary>
public sealed class Page_GiveUpConfirm : PopupPage
{
    [Node("SafePanel/Frame/Btn_Continue")] MyButton Btn_Continue = null!;
    [Node("SafePanel/Frame/Btn_Cancel")] MyButton Btn_Cancel = null!;
    [Node("SafePanel/Frame/Stakes")] StakesPanel stakes = null!;
    [Node("SafePanel/Frame/Tran_LoseLife")] Node Tran_LoseLife = null!;
    [Node("SafePanel/Frame/Tran_LoseLife/Img_Energy")] Image Img_Energy = null!;
    [Node("SafePanel/Frame/Tran_LoseLife/Txt_LoseLife")] Label Txt_LoseLife = null!;

    static BattleManager Battle => BattleManager.instance;

    public override void InitData(object?[]? args)
    {
        if (GetArgument<EnterBattleData>(args).LevelType == ELevelType.Difficult) HardLevelStyle.Apply(Node);
        // The first levels follow one another without a page in between, and cost no life.
        (string heart, string text) = UserDataManager.instance.IsDuringInfiniteEnergy() ? ("icon_physical_wuxian", "level_energy2")
            : MemoryHelper.GetBattleEnergyFlag() ? ("icon_physical_fail", "level_energy1") : ("heart", "level_energy3");
        SpriteLoader.instance.LoadSprite(Img_Energy, heart);
        Txt_LoseLife.SetStr(text);
    }

    public override void OnCloseBtnClick() => ReturnBack(nameof(Page_Battle));

    protected override void OnLoadedUIObj()
    {
        Btn_Continue.Clicked += () =>
        {
            Battle.ResumeGame();
            OnCloseBtnClick();
        };
        Btn_Cancel.Clicked += OnCancelBtnClick;
    }

    void OnCancelBtnClick()
    {
        // Pieces that were still falling may have won or lost the level behind this page. The result follows.
        if (Battle.BattleStatus == EBattleStatus.BattleStatus_GameOver || GameDirector.getInstance().checkAllMissionComplete())
        {
            OnCloseBtnClick();
            return;
        }
        if (!stakes.ShowNext())
        {
            GiveUp();
            return;
        }
        Tran_LoseLife.IsActive = false;
        ShakePanel();
    }

    /// <summary>Leaves the level. The player loses the life that is at stake, and may try again.</summary>
    static void GiveUp()
    {
        RecordManager.instance.RecordFuctionBtnClick(ERecordSundryType.按钮点击_确认退出关卡界面_确认退出游戏按钮, []);
        UserDataManager.instance.LoseLevel();
        // A cascade that is still running must not win the level behind the next page.
        Battle.SetBattleStatus(EBattleStatus.BattleStatus_GameOver);
        Battle.GameOver();
        UIController.instance.ShowLevelAgain();
        Battle.DoGameOverRecord((int)ERecordSundryType.关卡结束类型_未完成, BattleHelper.GetStar(), GameDirector.getInstance().getCurrentScore());
    }
}
