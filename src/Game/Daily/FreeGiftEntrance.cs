/*
 * The button has news until its first click of the day, but only while a film is loaded and one
 * for coins is left.
 */
namespace Hedgerow;

/// <summary>The home page button of the free gifts.</summary>
public sealed class FreeGiftEntrance : DailyEntrance<Page_FreeGift>
{
    protected override bool IsOpen => IsUnlocked && HttpWrapper.instance.IsFreeGiftAdsEnable();

    protected override bool HasNews => !HttpWrapper.instance.HasShownFreeGiftWindow && AdsSDKManager.instance.IsPreloadRewardAds() && HttpWrapper.HasCoinFilm;

    protected override IReadOnlyList<string> UpdateMessages => [DispatcherName.ENERGE_CHANGE, DispatcherName.PRELOAD_REWARD_ADS_SUCCESS];

    protected internal override void OnClick()
    {
        // Set this first, so that HasNews is already false while the base handles the click.
        HttpWrapper.instance.HasShownFreeGiftWindow = true;
        base.OnClick();
    }
}
