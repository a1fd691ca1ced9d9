namespace Hedgerow;

/// <summary>The films that come with the game: stories of the puppet theatre (motions in content/motions/theatre.motions). They are always available.</summary>
public sealed class GardenTheatre : SDKBase
{
    const string Page = nameof(Page_Film), Interstitial = nameof(InterstitialFilm);

    public override bool ShowsFilms => true;

    public override bool NeedsNetwork => false;

    /// <summary>Loads the page's large images in the background first, so that the game does not freeze.</summary>
    protected override void PlayRewardAds() => ResourceManager.instance.LoadAssetAsync(Page, _ => Open(), groupName: Page);

    /// <summary>Whether no other interstitial film is open: there can only be one.</summary>
    protected override bool CheckIsPreloadInterstitialAds() => !InterstitialFilm.instance.Exists();

    protected override void PlayInterstitialAds()
    {
        // Otherwise a double click would open two films.
        IDisposable blocked = GameManager.instance.Window.Block(this);
        ResourceManager.instance.LoadAssetAsync(Interstitial, _ =>
        {
            blocked.Dispose();
            OpenInterstitial();
        }, groupName: Interstitial);
    }

    void Open()
    {
        WindowHandler window = GameManager.instance.Window;
        Action seen = () => OnRewardedVideoGetReward(true), closed = OnRewardedVideoClosed;
        window.ShowWindow(Page, [seen, closed, AdsSDKManager.instance.Playing], HandleShowRewardAdsSccuess);
        if (window.ExistWindow(Page)) return;
        // The page is locked, or something that the player has to answer first has opened meanwhile. The loading spinner would cover it.
        window.RemoveWillOpenWindow(Page);
        HandleShowRewardAdsFailed("The theatre is closed");
    }

    void OpenInterstitial()
    {
        if (ResourceManager.instance.LoadGameObject(Interstitial, GameManager.instance.RootCanvas!.Node, groupName: Interstitial) is not { } node)
        {
            HandleShowInterstitialAdsFailed("The theatre is closed");
            return;
        }
        node.AddBox().Stretch();
        InterstitialFilm film = node.Add<InterstitialFilm>();
        film.HandleClose = HandleInterstitialAdsClosed;
        film.OnDestroyed(static () => ResourceManager.instance.ReleaseAssetWithGroupName(Interstitial));
        film.Show();
        HandleShowInterstitialAdsSccuess();
    }
}
