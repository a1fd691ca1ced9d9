using System.Collections;
using System.Numerics;

namespace Hedgerow;

/// <summary>The level button, and what the last level has changed: the next number, a new chapter, the end of the game.</summary>
public sealed partial class Page_City
{
    const string LevelChangeMotion = "Btn_Level_Change_Anim", EndPage = nameof(Page_AllLevelPassed), DetailPage = nameof(Page_LevelDetail);

    /// <summary>Seconds until the changing button sparks, from there to its new number, and until it has come to rest.</summary>
    const float SparkTime = 0.608f, NumberTime = 0.032f, RestTime = 0.36f;

    const float LevelSparkLife = 2;

    static readonly Vector2 LevelSparkScale = new(1.1f, 1);

    MotionPlayer _levelBtnAnimator = null!;
    Routine? levelChange;

    [Node("SafePanel/Tran_Hide/Tran_BtnLevelPos/Btn_Level")] MyButton Btn_Level = null!;
    [Node("SafePanel/Tran_Hide/Tran_BtnLevelPos/Btn_Level/Txt_LevelId")] Label Txt_LevelId = null!;
    [Node("SafePanel/Tran_Hide/Tran_BtnLevelPos/Btn_Level/Img_HardBtn")] Node Img_HardBtn = null!;

    /// <summary>Whether the level button changes to the next number right now.</summary>
    bool IsLevelChanging => levelChange is { IsDone: false };

    static UserData Player => UserDataManager.instance.UserData;

    void InitLevelPanel()
    {
        Btn_Level.Clicked += OnLevelBtnClick;
        Btn_Level.Touched += () => ResourceManager.instance.Prepare(DetailPage);
        _levelBtnAnimator = Btn_Level.Node.Get<MotionPlayer>()!;
        _levelBtnAnimator.IsEnabled = false;
    }

    /// <summary>Turns what the last level left behind into actions.</summary>
    void LoadLevelInfo()
    {
        LoadLevelBtnInfo();
        LoadCityBgInfo();
        DoAllLevelCompleteCheck();
        DoNewChapterUnlockCheck();
        DoAutoOpenLevelDetailWindowCheck();
    }

    /// <summary>Shows the next level.</summary>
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

    /// <summary>Shows the next level; right after a win the one that was won, which then gives way to the next.</summary>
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

    /// <summary>The button springs, sparks and then shows its new number.</summary>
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
        // An update may have brought more levels since the last one was passed.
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

    /// <summary>The button invites to the latest gardens when there is no further level.</summary>
    void LoadNoMoreInfo()
    {
        if (UserDataManager.instance.IsPassedMaxLevel()) Txt_LevelId.SetStr("level_challenge_completed01");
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

    /// <summary>The player wants to go on: the level opens as soon as what is new has been seen.</summary>
    public void GoOn()
    {
        if (IsLevelAwaited) return;
        quietUntil = 0;
        if (!ExistAction(ECityActionId.OpenLevelDetailWindow)) LoadNews();
        bool isAllDone = UserDataManager.instance.IsPassedMaxLevel();
        if (!isAllDone) EndLevelChange();
        FreeTurn();
        // What does not hold the player has no claim to the turn either.
        if (_currentCityAction is { } current && GameManager.instance.Window.IsInteractEnable()) CompleteCityActionImmediately(current);
        // Whoever has played today is on the way from level to level, and not thanked again.
        bool isEnd = isAllDone && MemoryHelper.GetEnterBattleTimes() == 0;
        AddCityAction(ECityActionId.OpenPressedLevel, ECityActionType.OpenWindow, data =>
        {
            if (isEnd) GameManager.instance.Window.ShowWindow(EndPage, onClosed: UIController.instance.ShowLevelDetail);
            else UIController.instance.ShowLevelDetail();
            CompleteCityAction(data);
        }, startDelay: 0, openWindowName: isEnd ? EndPage : DetailPage, isRemoveWhenOpenSameWindow: true);
    }

    /// <summary>The button shows the next level at once.</summary>
    void EndLevelChange()
    {
        levelChange?.Stop();
        RemoveCityAction(ECityActionId.DoLevelBtnAnim);
        UpdateLevelBtnInfo();
    }
}
