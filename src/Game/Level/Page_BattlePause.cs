/*
 * Flips three settings that are kept outside the page, and leads back to the level or on to giving
 * up. After each switch, ShowStates redraws the buttons from AudioHandler and MemoryHelper, so the
 * page has no copy that could go stale. The pause button and the shade both end in
 * OnCloseBtnClick, while giving up plays the same exit animation but opens Page_GiveUpConfirm
 * instead of returning.
 */
namespace Hedgerow;

/// <summary>The pause page: switches for music, sounds and hints, and buttons to continue or to leave the level.</summary>
public sealed class Page_BattlePause : MyUIBase
{
    /// <summary>
    /// Shared by the shade's fade and the wait before the confirmation page, so both exits take
    /// equally long.
    /// </summary>
    const float LeaveTime = 0.16f;

    EnterBattleData _pageBattleData = null!;

    [Node("SafePanel/Img_Bar")] MotionPlayer Img_Bar = null!;
    [Node("SafePanel/Tran_LeftBottom")] MotionPlayer Tran_LeftBottom = null!;
    [Node("SafePanel/Tran_LeftBottom/Btn_GiveUp")] MyButton Btn_GiveUp = null!;
    [Node("SafePanel/Tran_LeftBottom/Btn_Hint")] MyButton Btn_Hint = null!;
    [Node("SafePanel/Tran_LeftBottom/Btn_Music")] MyButton Btn_Music = null!;
    [Node("SafePanel/Tran_LeftBottom/Btn_Sound")] MyButton Btn_Sound = null!;
    [Node("SafePanel/Tran_LeftBottom/Btn_Pause")] MyButton Btn_Pause = null!;

    public Page_BattlePause()
    {
        IsCallSystemBack = IsShowShade = IsHandleShadeClick = IsPlayShadeInAnimation = IsPlayShadeOutAnimation = true;
        ShadeOutTime = LeaveTime;
        LoadScene = ESceneType.BattleScene;
    }

    public override EWindowType WindowType => EWindowType.Popup;

    static AudioHandler Audio => GameManager.instance.Audio;

    public override void InitData(object?[]? args)
    {
        // Not used here, but handed on to Page_GiveUpConfirm.
        _pageBattleData = GetArgument<EnterBattleData>(args);
        ShowStates();
        MemoryHelper.AddBattlePauseTimes();
    }

    public override void OnCloseBtnClick()
    {
        PlayOut();
        ReturnBack(1);
    }

    protected override void HandleOnShadeClick() => OnCloseBtnClick();

    protected override void OnLoadedUIObj()
    {
        Btn_Pause.Clicked += OnCloseBtnClick;
        Btn_GiveUp.Clicked += OnGiveUpBtnClick;
        Btn_Music.Clicked += () =>
        {
            Audio.CanPlayBgAudio = !Audio.CanPlayBgAudio;
            ShowStates();
        };
        Btn_Sound.Clicked += () =>
        {
            Audio.CanPlayEffectAudio = !Audio.CanPlayEffectAudio;
            ShowStates();
        };
        Btn_Hint.Clicked += () =>
        {
            // The new state has to be stored before the tips control is told to load it.
            MemoryHelper.SetHintState(!MemoryHelper.IsHintOpen());
            MsgSwapTipsInfoControl.instance.LoadHintOpenState();
            ShowStates();
        };
    }

    void OnGiveUpBtnClick()
    {
        RecordManager.instance.RecordFuctionBtnClick(ERecordSundryType.按钮点击_暂停界面_退出游戏按钮, []);
        // The next page hides this one at once.
        PlayOut();
        // Without this, a second press during the wait could open the confirmation twice or close
        // the page underneath it.
        BlockInteract(true);
        Delay(LeaveTime, () =>
        {
            // Pieces that were still falling may have won the level.
            if (IsAlive) GameManager.instance.Window.ShowWindow(nameof(Page_GiveUpConfirm), [_pageBattleData]);
        });
    }

    void PlayOut()
    {
        Img_Bar.Play("out");
        Tran_LeftBottom.Play("Tran_LeftBottom_Out_Anim");
    }

    /// <summary>
    /// Sets all three pictures from the current settings, so it must run after any change as well
    /// as when the page opens.
    /// </summary>
    void ShowStates()
    {
        SpriteLoader.instance.LoadSprite(Btn_Music.Node, Audio.CanPlayBgAudio ? "btn_music" : "btn_music_off");
        SpriteLoader.instance.LoadSprite(Btn_Sound.Node, Audio.CanPlayEffectAudio ? "btn_sounds" : "btn_sounds_off");
        SpriteLoader.instance.LoadSprite(Btn_Hint.Node, MemoryHelper.IsHintOpen() ? "btn_tips" : "btn_tips_off");
    }
}
