namespace Hedgerow;

/// <summary>The films that come with the game: stories of the puppet theatre (motions in content/motions/theatre.motions), always there, for rewards only.
/// None comes by itself.</summary>
public sealed class GardenTheatre : SDKBase
{
    const string Page = nameof(Page_Film);

    public override bool ShowsFilms => true;

    protected override bool CheckIsPreloadInterstitialAds() => false;

    /// <summary>Its pictures are large and come beforehand, so that the game does not stand still.</summary>
    protected override void PlayRewardAds() => ResourceManager.instance.LoadAssetAsync(Page, _ => Open(), groupName: Page);

    void Open()
    {
        WindowHandler window = GameManager.instance.Window;
        Action seen = () => OnRewardedVideoGetReward(true), closed = OnRewardedVideoClosed;
        window.ShowWindow(Page, [seen, closed, AdsSDKManager.instance.Playing], HandleShowRewardAdsSccuess);
        if (!window.ExistWindow(Page) && !window.IsWaiting(Page)) HandleShowRewardAdsFailed("The theatre is closed");
    }
}
