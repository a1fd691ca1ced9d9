using System.Collections;
using System.Numerics;

namespace Hedgerow;

/// <summary>Offers a film before a level. Watching it brings a prop for this level only. The level starts no matter how the page is closed.</summary>
public sealed class Page_LevelDetailAds : PopupPage
{
    const float AwardSize = 0.7f, RiseHeight = 200, RiseTime = 0.2f;

    /// <summary>Seconds that the gift is shown.</summary>
    const float StayTime = 2;

    bool hasGoldfish, hasStarted;
    string _adsAwardPropId = "";

    [Node("SafePanel/Tran_Ani")] Node Tran_Ani = null!;
    [Node("SafePanel/Tran_Ani/Tran_Box")] Figure Tran_Box = null!;
    [Node("SafePanel/Tran_Ani/Img_AdsAward")] Image Img_AdsAward = null!;
    [Node("SafePanel/Tran_Ani/Img_AdsAward/Light")] Particles light = null!;
    [Node("SafePanel/Tran_Ani/Txt_Des")] Label Txt_Des = null!;
    [Node("SafePanel/Tran_Ani/Tran_Btns")] Node Tran_Btns = null!;
    [Node("SafePanel/Tran_Ani/Tran_Btns/Btn_StartGame")] MyButton Btn_StartGame = null!;
    [Node("SafePanel/Tran_Ani/Tran_Btns/Btn_Play")] MyButton Btn_Play = null!;
    [Node("SafePanel/Tran_Ani/Tran_Btns/Btn_StartGame_Loading")] Node Btn_StartGame_Loading = null!;

    public Page_LevelDetailAds() => IsCallSystemBack = false;

    public override Node PlayCommonAnimationObj => Tran_Ani;

    public override void InitData(object?[]? args)
    {
        if (GetArgument<LevelDetailData>(args).LevelType == ELevelType.Difficult) HardLevelStyle.Apply(Node);
        hasGoldfish = args is [_, true];
        this.Watch(DispatcherName.PRELOAD_REWARD_ADS_SUCCESS, UpdateState);
    }

    /// <summary>Starts the level, which also closes this page. If it closed first, the level's page would appear again for a moment.</summary>
    public override void OnCloseBtnClick()
    {
        if (hasStarted) return;
        hasStarted = true;
        MessageDispatcher.SendMessage(this, DispatcherName.PREBATTLE_ADS_2_BATTLE, _adsAwardPropId);
    }

    protected override void OnLoadedUIObj()
    {
        Btn_StartGame.Clicked += OnAdsClick;
        Btn_Play.Clicked += OnCloseBtnClick;
    }

    void UpdateState() => ShowButton(AdsSDKManager.instance.IsPreloadRewardAds());

    void ShowButton(bool isReady)
    {
        Btn_StartGame.Node.IsActive = isReady;
        Btn_StartGame_Loading.IsActive = !isReady;
    }

    void OnAdsClick()
    {
        ShowButton(isReady: false);
        MemoryHelper.SetPreLevelAdsPlayTimes(MemoryHelper.GetPreLevelAdsPlayTimes() + 1);
        AdsSDKManager.instance.PlayRewardAds(EAdsSundrys.激励广告_关前广告, onShowFailed: _ => UpdateState(), onClosed: isEarned =>
        {
            if (isEarned) OpenBox();
            else UpdateState();
        });
    }

    void OpenBox()
    {
        Tran_Btns.IsActive = Txt_Des.Node.IsActive = false;
        _adsAwardPropId = HttpWrapper.GetPreAdsAward(hasGoldfish);
        GameManager.instance.Audio.PlayAudio("sfx_PrebattleAdsAwardGet");
        // Without a gift, the player closes the page and plays.
        if (!ConfigUtil.ConfigItemData.TryGetValue(_adsAwardPropId, out ConfigItem? prop)) return;
        SpriteLoader.instance.LoadSprite(Img_AdsAward, prop.Icon);
        BlockInteract(true);
        Util.PlaySpine(Tran_Box.Node, "open", onComplete: () => Run(StartLevel()), eventName: "start", onEvent: ShowAward);
    }

    /// <summary>Starts the level when the player has seen the gift, and has closed everything that has appeared in front of it.</summary>
    IEnumerator StartLevel()
    {
        BlockInteract(false);
        yield return Wait.Real(StayTime);
        yield return Wait.Until(() => IsInFront);
        OnCloseBtnClick();
    }

    /// <summary>Raises the prop out of the box and shows its name below.</summary>
    void ShowAward()
    {
        Txt_Des.SetStr(ConfigUtil.ConfigItemData[_adsAwardPropId].Name);
        Txt_Des.Node.IsActive = true;
        Node award = Img_AdsAward.Node;
        award.IsActive = true;
        award.Scale = Vector2.Zero;
        award.ScaleTo(AwardSize, RiseTime);
        award.MoveBy(new Vector2(0, RiseHeight), RiseTime);
        light.Play();
    }
}
