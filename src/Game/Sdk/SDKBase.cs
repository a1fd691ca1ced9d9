namespace Hedgerow;

/// <summary>The base class for wrappers of external services. A wrapper overrides what its service supports; everything else does nothing.</summary>
public abstract partial class SDKBase : Component
{
    /// <summary>Seconds to wait for the reward, because some services report it shortly after the film has closed.</summary>
    const float RewardWait = 0.5f;

    protected bool _isInitialized;

    readonly AdSlot rewarded = new(), inBetween = new();
    bool _hasReceivedRewardedVideoAward;

    /// <summary>Whether this service shows films.</summary>
    public virtual bool ShowsFilms => false;

    /// <summary>Whether the service's films come from the network.</summary>
    public virtual bool NeedsNetwork => true;

    /// <summary>Whether players sign in with this service.</summary>
    public virtual bool SignsIn => false;

    public virtual bool IsInitialized() => _isInitialized;

    public virtual void UpdateLanguage(ELanguageType language) { }

    public virtual bool IsLogined() => false;

    public virtual void Login(Action<SDKLoginResult>? loginSuccess, Action<SDKLoginResult>? loginFailed) { }

    public virtual void Logout(Action<string>? logoutSuccess, Action<string>? logoutFailed, string playerId) { }

    /// <summary>The name of the signed-in account, or null if unknown.</summary>
    public virtual string? Name => null;

    /// <summary>The e-mail address of the signed-in account, or null if unknown.</summary>
    public virtual string? Email => null;

    /// <summary>The gender that the signed-in account states; empty if unknown.</summary>
    public virtual string Gender => "";

    /// <summary>The age that the signed-in account states, or 0.</summary>
    public virtual int Age => 0;

    /// <summary>Passes on the friends of the signed-in player.</summary>
    public virtual void GetFriends(Action<FacebookFriendsData>? completedCallback, Action<string>? failedCallback) => failedCallback?.Invoke("");

    /// <summary>Preloads a rewarded film, unless one is ready.</summary>
    public void PreloadRewardAds(Action? success, Action<string>? failed)
    {
        if (IsPreloadRewardAds()) return;
        (rewarded.Loaded, rewarded.LoadFailed) = (success, failed);
        PreloadRewardAds();
    }

    public bool IsPreloadRewardAds() => CheckIsPreloadRewardAds();

    /// <summary>Shows a rewarded film.</summary>
    /// <param name="close">Receives whether the reward was earned.</param>
    /// <param name="earned">Called as soon as the reward is earned.</param>
    public void PlayRewardAds(Action? showSuccess, Action<string>? showFailed, Action<bool>? close, Action? onAdsClick, Action? earned = null)
    {
        if (!IsPreloadRewardAds())
        {
            LogUtil.LogError("No rewarded ad is loaded: request one first");
            close?.Invoke(false);
            return;
        }
        // A reward that was reported too late for the previous film must not count for this one.
        _hasReceivedRewardedVideoAward = false;
        rewarded.Play(showSuccess, showFailed, close, onAdsClick, earned);
        PlayRewardAds();
    }

    /// <summary>Preloads an interstitial film, unless one is ready.</summary>
    public void PreloadInterstitialAds(Action? success, Action<string>? failed)
    {
        if (IsPreloadInterstitialAds()) return;
        (inBetween.Loaded, inBetween.LoadFailed) = (success, failed);
        PreloadInterstitialAds();
    }

    public bool IsPreloadInterstitialAds() => CheckIsPreloadInterstitialAds();

    /// <summary>Shows an interstitial film.</summary>
    public void PlayInterstitialAds(Action? onShowSuccess, Action<string>? onShowFailed, Action? onClosed, Action? onClick)
    {
        if (!IsPreloadInterstitialAds())
        {
            LogUtil.LogError("No interstitial ad is loaded: request one first");
            onShowFailed?.Invoke("No ad is loaded");
            return;
        }
        inBetween.Play(onShowSuccess, onShowFailed, _ => onClosed?.Invoke(), onClick);
        PlayInterstitialAds();
    }

    protected virtual void PreloadRewardAds() { }

    protected virtual bool CheckIsPreloadRewardAds() => true;

    protected virtual void PlayRewardAds() { }

    protected virtual void PreloadInterstitialAds() { }

    protected virtual bool CheckIsPreloadInterstitialAds() => true;

    protected virtual void PlayInterstitialAds() { }

    protected void HandlePreloadRewardAdsSccuess() => rewarded.Loaded?.Invoke();

    protected void HandlePreloadRewardAdsFailed(string errorMsg) => rewarded.LoadFailed?.Invoke(errorMsg);

    protected void HandleShowRewardAdsSccuess() => rewarded.Shown?.Invoke();

    protected void HandleShowRewardAdsFailed(string errorMsg) => rewarded.ShowFailed?.Invoke(errorMsg);

    protected void HandleOnRewardAdsClick() => rewarded.Clicked?.Invoke();

    protected void HandlePreloadInterstitialAdsSccuess() => inBetween.Loaded?.Invoke();

    protected void HandlePreloadInterstitialAdsFailed(string errorMsg) => inBetween.LoadFailed?.Invoke(errorMsg);

    protected void HandleShowInterstitialAdsSccuess() => inBetween.Shown?.Invoke();

    protected void HandleShowInterstitialAdsFailed(string errorMsg) => inBetween.ShowFailed?.Invoke(errorMsg);

    protected void HandleInterstitialAdsClosed() => inBetween.Closed?.Invoke(true);

    protected void HandleOnInterstitialAdsClick() => inBetween.Clicked?.Invoke();

    protected void OnRewardedVideoGetReward(bool couldReward)
    {
        _hasReceivedRewardedVideoAward = couldReward;
        if (couldReward) rewarded.Earned?.Invoke();
    }

    protected void OnRewardedVideoClosed()
    {
        // Keep the callback, because the next film may start before the reward for this one is reported.
        Action<bool>? closed = rewarded.Closed;
        if (_hasReceivedRewardedVideoAward) InvokeRewardedVideoClose(closed);
        else Delay(RewardWait, () => InvokeRewardedVideoClose(closed));
    }

    void InvokeRewardedVideoClose(Action<bool>? closed)
    {
        bool isEarned = _hasReceivedRewardedVideoAward;
        _hasReceivedRewardedVideoAward = false;
        closed?.Invoke(isEarned);
        // Callbacks keep the page that showed the film in memory. Without a reward they stay, because it may still be reported.
        if (isEarned && rewarded.Closed == closed) rewarded.Play(null, null, null, null);
    }

    /// <summary>The callbacks for one kind of film. Each request replaces those of the previous one.</summary>
    sealed class AdSlot
    {
        public Action? Loaded;
        public Action<string>? LoadFailed;

        public Action? Shown { get; private set; }
        public Action<string>? ShowFailed { get; private set; }
        public Action<bool>? Closed { get; private set; }
        public Action? Clicked { get; private set; }
        public Action? Earned { get; private set; }

        public void Play(Action? shown, Action<string>? showFailed, Action<bool>? closed, Action? clicked, Action? earned = null) =>
            (Shown, ShowFailed, Closed, Clicked, Earned) = (shown, showFailed, closed, clicked, earned);
    }
}
