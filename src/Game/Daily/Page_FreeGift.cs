namespace Hedgerow;

/// <summary>Free lives and coins for watching films. The server counts the films, and a bonus box opens after enough of them.</summary>
public sealed class Page_FreeGift : PopupPage
{
    /// <summary>Name and duration in seconds of the pause after a film for lives.</summary>
    internal const string Pause = "FREE_GIFT_ENERGY_COLD";
    const int PauseTime = 300;

    /// <summary>Minimum visible fill of a bar that isn't empty.</summary>
    const float MinShown = 0.17f;

    [Node("SafePanel/Tran_Gold")] Node Tran_Gold = null!;
    [Node("SafePanel/Frame")] Node Frame = null!;
    [Node("SafePanel/Frame/energy")] FreeGiftRow energy = null!;
    [Node("SafePanel/Frame/gold")] FreeGiftRow gold = null!;
    [Node("SafePanel/Frame/Bonus/Sld_Progress")] ProgressBar Sld_Progress = null!;
    [Node("SafePanel/Frame/Bonus/Sld_Progress/Txt_BonusProgress")] Label Txt_BonusProgress = null!;
    [Node("SafePanel/Frame/Bonus/Img_Bonus")] MyButton Img_Bonus = null!;
    [Node("SafePanel/Frame/Bonus/Img_Bonus/Img_Box")] Image Img_Box = null!;

    public Page_FreeGift() => IsPlayLeftTopCornerInAnimation = IsPlayLeftTopCornerOutAnimation = true;

    public override Node PlayCommonAnimationObj => Frame;

    public override Node PlayLeftTopCornerAnimationObj => Tran_Gold;

    static ActivityInfo_OldInfo? Gifts => HttpWrapper.FreeAds;

    static int Films => Gifts is { } gifts ? gifts.count_video_energy + gifts.count_video_gold : 0;

    public override void InitData(object?[]? args)
    {
        Sol_CommonGold.Initialization(Tran_Gold)?.InitData();
        LoadData();
    }

    protected override void OnLoadedUIObj()
    {
        energy.Clicked = () => Watch(EAdsSundrys.激励广告_免费礼物_广告获得体力, Proto_AdsAwardReq.Energy, () => UserDataManager.instance.StartCooldown(Pause, PauseTime));
        gold.Clicked = () => Watch(EAdsSundrys.激励广告_免费礼物_广告获得金币, Proto_AdsAwardReq.Gold);
        Img_Bonus.Clicked += () =>
        {
            if (Gifts is { } gifts && Films < gifts.limit_gift_package)
                Permanent_AwardPreview.instance.Show(new PermanentAwardData
                {
                    AwardStr = gifts.gift_package_content, WorldPos = Img_Bonus.Node.WorldPosition, Dir = EAwardPreviewPos.Up,
                });
        };
        this.Subscribe(DispatcherName.PRELOAD_REWARD_ADS_SUCCESS, LoadData);
        this.Subscribe(DispatcherName.ENERGE_CHANGE, LoadData);
        this.Subscribe(DispatcherName.FREE_GIFT_COMPLETE, LoadData);
        // New films become available on a new day.
        this.Subscribe(DispatcherName.GET_ACTIVITY_LIST, LoadData);
        this.OnResume(LoadData);
        RecordManager.instance.RecordAdsBtnShow(EAdsSundrys.激励广告_免费礼物_广告获得体力);
        RecordManager.instance.RecordAdsBtnShow(EAdsSundrys.激励广告_免费礼物_广告获得金币);
    }

    void LoadData()
    {
        if (Gifts is not { } gifts) return;
        energy.Show(gifts.award_video_get_energy, Pause, UserDataManager.instance.IsEnergyFull() ? "life_shop_full" : null, LoadData);
        gold.Show(gifts.award_video_get_gold, null, HttpWrapper.HasCoinFilm ? null : "freegift_done", LoadData);
        int films = Math.Min(Films, gifts.limit_gift_package);
        Txt_BonusProgress.Text = $"{films}/{gifts.limit_gift_package}";
        Sld_Progress.Value = films == 0 ? 0 : MathF.Max((float)films / gifts.limit_gift_package, MinShown);
        SpriteLoader.instance.LoadSprite(Img_Box, films < gifts.limit_gift_package ? "sign_box_1" : "sign_box_1_2");
    }

    void Watch(EAdsSundrys film, string action, Action? onSeen = null)
    {
        long? day = Gifts?.day;
        (string Award, string Box)? gift = null;
        bool isClosed = false;
        // The gift comes from the server, so don't start a film without a connection.
        if (!HttpWrapper.instance.IsLogin) GameManager.instance.Window.ShowWindow(nameof(Page_NoNetTips));
        else AdsSDKManager.instance.PlayRewardAds(film, onClosed: _ =>
        {
            isClosed = true;
            Show();
            LoadData();
        }, onEarned: () =>
        {
            onSeen?.Invoke();
            HttpWrapper.instance.RequestAdsAwardGet(action, (award, box) =>
            {
                gift = (award, box);
                Show();
            }, day);
        });

        // The gift may arrive before or after the film is closed. Show it when both have happened.
        void Show()
        {
            if (isClosed && gift is var (award, box)) ShowGift(award, box);
        }
    }

    /// <summary>Shows the award, followed by the bonus box if this film has completed it.</summary>
    void ShowGift(string award, string box)
    {
        Page_AwardGeneral.Show(CommonHelper.ConvertAwards(award), onClosed: () =>
        {
            if (box.Length > 0) GameManager.instance.Window.ShowWindow(nameof(Page_AwardBoxOpenNew), [new FreeGiftBoxOpenData
            {
                Awards = CommonHelper.ConvertAwards(box),
                BoxFlyStartPos = Img_Bonus.Node.WorldPosition,
                IsFlyInPageCity = false,
            }]);
        });
    }
}
