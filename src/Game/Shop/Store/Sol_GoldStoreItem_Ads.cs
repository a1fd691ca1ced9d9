namespace Hedgerow;

/// <summary>Opens the page with free gifts. While there is no film to watch, it shows that one is loading, or the time until the next one.</summary>
public sealed class Sol_GoldStoreItem_Ads : GoldStoreItemBase, IWidget
{
    [Node("Tran_Content/Btn_Tips")] MyButton Btn_Tips = null!;
    [Node("Tran_Content/Btn_Ads_Loading")] Node Btn_Ads_Loading = null!;
    [Node("Tran_Content/Btn_Ads_Colding")] Countdown Btn_Ads_Colding = null!;

    protected override void Started()
    {
        Btn_Tips.Opens(nameof(Page_GoldStoreAdsDes));
        Btn_Ads_Colding.IsShort = true;
        this.Watch(DispatcherName.PRELOAD_REWARD_ADS_SUCCESS, Load);
        this.Subscribe(DispatcherName.FREE_GIFT_COMPLETE, Load);
        this.Subscribe(DispatcherName.GET_ACTIVITY_LIST, Load);
    }

    void Load()
    {
        // The pause applies only to films for lives.
        bool isPaused = !HttpWrapper.HasCoinFilm && Countdowns.Running(Page_FreeGift.Pause) is not null;
        bool isReady = AdsSDKManager.instance.IsPreloadRewardAds();
        Btn_Buy.Node.IsActive = isReady && !isPaused;
        Btn_Ads_Loading.IsActive = !isReady && !isPaused;
        Btn_Ads_Colding.Node.IsActive = isPaused;
        if (isPaused) Btn_Ads_Colding.Show(Page_FreeGift.Pause, whenOver: Load);
    }
}

/// <summary>Explains what players get for films.</summary>
public sealed class Page_GoldStoreAdsDes : PopupPage
{
    [Node("SafePanel/Frame/Btn_Ok")] MyButton Btn_Ok = null!;

    protected override void OnLoadedUIObj() => Btn_Ok.Clicked += OnCloseBtnClick;
}
