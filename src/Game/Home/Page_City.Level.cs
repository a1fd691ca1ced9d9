using System.Collections;
using System.Numerics;

namespace Hedgerow;

/// <summary>The level button, and what the last level has changed: the next number, a new chapter, the end of the game.</summary>
public sealed partial class Page_City
{
    const string LevelChangeMotion = "Btn_Level_Change_Anim", EndPage = nameof(Page_AllLevelPassed), DetailPage = nameof(Page_LevelDetail);

    /// <summary>Seconds until sparks appear on the changing button, from there to its new number, and from there to the end of the animation.</summary>
    const float SparkTime = 0.608f, NumberTime = 0.032f, RestTime = 0.36f;

    const float LevelSparkLife = 2;

    static readonly Vector2 LevelSparkScale = new(1.1f, 1);

    MotionPlayer _levelBtnAnimator = null!;
    Routine? levelChange;

    [Node("SafePanel/Tran_Hide/Tran_BtnLevelPos/Btn_Level")] MyButton Btn_Level = null!;
    [Node("SafePanel/Tran_Hide/Tran_BtnLevelPos/Btn_Level/Txt_LevelId")] Label Txt_LevelId = null!;
    [Node("SafePanel/Tran_Hide/Tran_BtnLevelPos/Btn_Level/Img_HardBtn")] Node Img_HardBtn = null!;

    /// <summary>Whether the level button is changing to the next number at the moment.</summary>
    bool IsLevelChanging => levelChange is { IsDone: false };

    static UserData Player => UserDataManager.instance.UserData;

    void InitLevelPanel()
    {
        Btn_Level.Clicked += OnLevelBtnClick;
        Btn_Level.Touched += () => ResourceManager.instance.Prepare(DetailPage);
        _levelBtnAnimator = Btn_Level.Node.Get<MotionPlayer>()!;
        _levelBtnAnimator.IsEnabled = false;
    }

    /// <summary>Queues actions for everything that the last level has changed.</summary>
    void LoadLevelInfo()
    {
        LoadLevelBtnInfo();
        LoadCityBgInfo();
        DoAllLevelCompleteCheck();
        DoNewChapterUnlockCheck();
        DoAutoOpenLevelDetailWindowCheck();
    }

    /// <summary>Shows the next level on the button.</summary>
    void UpdateLevelBtnInfo() => ShowLevel(Player.MaxUnlockLevelId);

    void ResetLevelBtnState()
    {
        _levelBtnAnimator.Reset();
        _levelBtnAnimator.IsEnabled = false;
        Btn_Level.Node.Scale = Vector2.One;
    }

    bool ShowLevel(int levelId)
    {
        if (!ConfigUtil.ConfigLevelData.TryGetValue(levelId, out ConfigLevel? level))
        {
            LogUtil.LogError($"The table of levels has no level {levelId}");
            return false;
        }
        bool isHard = level.LevelType == (int)ELevelType.Difficult;
        Txt_LevelId.SetStr("level_id", levelId);
        Txt_LevelId.Style = TextStyles.Find(isHard ? "title-violet" : "title-green")!;
        Img_HardBtn.IsActive = isHard;
        return true;
    }

    /// <summary>Shows the next level on the button. Right after a win, shows the level just won and queues the change to the next one.</summary>
    void LoadLevelBtnInfo()
    {
        if (!MemoryHelper.GetCityLevelBtnAniTag())
        {
            UpdateLevelBtnInfo();
            return;
        }
        MemoryHelper.DeleteCityLevelBtnAniTag();
        if (ShowLevel(Player.MaxUnlockLevelId - 1)) AddCityAction(ECityActionId.DoLevelBtnAnim, ECityActionType.Normal, data =>
        {
            levelChange = Run(ChangeLevelButton());
            CompleteCityAction(data);
        });
    }

    /// <summary>Plays the button's animation, adds sparks and then shows the new number.</summary>
    IEnumerator ChangeLevelButton()
    {
        _levelBtnAnimator.IsEnabled = true;
        Util.PlayAnimation(_levelBtnAnimator, LevelChangeMotion, () => _levelBtnAnimator.IsEnabled = false);
        yield return Wait.Real(SparkTime);
        GameManager.instance.Audio.PlayAudio("sfx_city_levelBtn");
        if (ResourceManager.instance.LoadEffect("fx_levelbutton", Btn_Level.Node, SortingOrder + 1) is { } spark)
        {
            spark.Scale *= LevelSparkScale;
            spark.Destroy(LevelSparkLife);
        }
        yield return Wait.Real(NumberTime);
        UpdateLevelBtnInfo();
        invitesFrom = Node.World.RealTime + PressTime;
        hedgehog.Do("hop");
        yield return Wait.Real(RestTime);
    }

    void DoAllLevelCompleteCheck()
    {
        // An update may have added levels since the player passed the last one.
        if (!MemoryHelper.GetAllLevelPassedTag() || !UserDataManager.instance.IsPassedMaxLevel())
        {
            LoadNoMoreInfo();
            return;
        }
        OpenInTurn(ECityActionId.ShowAllCompleteWindow, EndPage, onClosed: () =>
        {
            MemoryHelper.SetAllLevelPassedTag(false);
            LoadNoMoreInfo();
        });
    }

    /// <summary>If there are no more levels, the button invites the player to the latest gardens instead. It still announces a hard level.</summary>
    void LoadNoMoreInfo()
    {
        if (UserDataManager.instance.IsPassedMaxLevel() && ShowLevel(UserDataManager.instance.NextLevelId)) Txt_LevelId.SetStr("level_challenge_completed01");
    }

    void DoNewChapterUnlockCheck()
    {
        if (MemoryHelper.GetUnlockNewChapterTag()) OpenInTurn(ECityActionId.ShowNewChapterUnlockWindow, nameof(Page_NewChapterUnlock),
            onClosed: () => MemoryHelper.SetUnlockNewChapterTag(false));
    }

    void DoAutoOpenLevelDetailWindowCheck()
    {
        if (!MemoryHelper.GetOpenLevelDetailTag()) return;
        MemoryHelper.SetOpenLevelDetailTag(false);
        AddCityAction(ECityActionId.OpenLevelDetailWindow, ECityActionType.OpenWindow, data =>
        {
            UIController.instance.ShowLevelDetail();
            CompleteCityAction(data);
        }, openWindowName: DetailPage, isRemoveWhenOpenSameWindow: true);
    }

    void OnLevelBtnClick()
    {
        RecordManager.instance.RecordFuctionBtnClick(ERecordSundryType.按钮点击_主界面_关卡入口按钮, []);
        GoOn();
    }

    /// <summary>Called when the player wants to continue. The level opens as soon as everything new has been shown.</summary>
    public void GoOn()
    {
        if (IsLevelAwaited) return;
        quietUntil = 0;
        if (!ExistAction(ECityActionId.OpenLevelDetailWindow)) LoadNews();
        if (!UserDataManager.instance.IsPassedMaxLevel()) EndLevelChange();
        RequeueCurrentAction();
        // An action that doesn't block input doesn't have to delay the level either.
        if (_currentCityAction is { } current && GameManager.instance.Window.IsInteractEnable()) CompleteCityActionImmediately(current);
        AddCityAction(ECityActionId.OpenPressedLevel, ECityActionType.OpenWindow, data =>
        {
            UIController.instance.ShowLevelDetail();
            CompleteCityAction(data);
        }, startDelay: 0, openWindowName: DetailPage, isRemoveWhenOpenSameWindow: true);
    }

    /// <summary>Shows the next level on the button at once, without the animation.</summary>
    void EndLevelChange()
    {
        levelChange?.Stop();
        RemoveCityAction(ECityActionId.DoLevelBtnAnim);
        UpdateLevelBtnInfo();
    }
}
