namespace Hedgerow;

/// <summary>The films that come with the game: stories of the puppet theatre (motions in content/motions/theatre.motions).
/// They are always available, but only as rewarded films, never as interstitials.</summary>
public sealed class GardenTheatre : SDKBase
{
    const string Page = nameof(Page_Film);

    public override bool ShowsFilms => true;

    protected override bool CheckIsPreloadInterstitialAds() => false;

    /// <summary>Loads the page's large images in the background first, so that the game does not freeze.</summary>
    protected override void PlayRewardAds() => ResourceManager.instance.LoadAssetAsync(Page, _ => Open(), groupName: Page);

    void Open()
    {
        WindowHandler window = GameManager.instance.Window;
        Action seen = () => OnRewardedVideoGetReward(true), closed = OnRewardedVideoClosed;
        window.ShowWindow(Page, [seen, closed, AdsSDKManager.instance.Playing], HandleShowRewardAdsSccuess);
        if (!window.ExistWindow(Page) && !window.IsWaiting(Page)) HandleShowRewardAdsFailed("The theatre is closed");
    }
}
