namespace Hedgerow;

/// <summary>An outside service as the game sees it. A wrapper overrides what its service can do; all else does nothing.</summary>
public abstract partial class SDKBase : Component
{
    /// <summary>Some services report the reward a little after the film has closed.</summary>
    const float RewardWait = 0.5f;

    protected bool _isInitialized;

    readonly AdSlot rewarded = new(), inBetween = new();
    bool _hasReceivedRewardedVideoAward;

    /// <summary>Whether this service is the one that shows films.</summary>
    public virtual bool ShowsFilms => false;

    /// <summary>Whether this service is the one with which players sign in.</summary>
    public virtual bool SignsIn => false;

    public virtual bool IsInitialized() => _isInitialized;

    public virtual void UpdateLanguage(ELanguageType language) { }

    public virtual bool IsLogined() => false;

    public virtual void Login(Action<SDKLoginResult>? loginSuccess, Action<SDKLoginResult>? loginFailed) { }

    public virtual void Logout(Action<string>? logoutSuccess, Action<string>? logoutFailed, string playerId) { }

    /// <summary>Hands over the friends of who is signed in.</summary>
    public virtual void GetFriends(Action<FacebookFriendsData>? completedCallback, Action<string>? failedCallback) => failedCallback?.Invoke("");

    /// <summary>Fetches a film for a reward, unless one is there.</summary>
    public void PreloadRewardAds(Action? success, Action<string>? failed)
    {
        if (IsPreloadRewardAds()) return;
        (rewarded.Loaded, rewarded.LoadFailed) = (success, failed);
        PreloadRewardAds();
    }

    public bool IsPreloadRewardAds() => CheckIsPreloadRewardAds();

    /// <summary>Shows a film for a reward.</summary>
    /// <param name="close">Hears whether the reward is earned.</param>
    /// <param name="earned">Called as soon as it is.</param>
    public void PlayRewardAds(Action? showSuccess, Action<string>? showFailed, Action<bool>? close, Action? onAdsClick, Action? earned = null)
    {
        if (!IsPreloadRewardAds())
        {
            LogUtil.LogError("There is no film for a reward to show: ask for it first");
            close?.Invoke(false);
            return;
        }
        // What came too late for the film before must not pay for this one.
        _hasReceivedRewardedVideoAward = false;
        rewarded.Play(showSuccess, showFailed, close, onAdsClick, earned);
        PlayRewardAds();
    }

    /// <summary>Fetches a film that comes in between, unless one is there.</summary>
    public void PreloadInterstitialAds(Action? success, Action<string>? failed)
    {
        if (IsPreloadInterstitialAds()) return;
        (inBetween.Loaded, inBetween.LoadFailed) = (success, failed);
        PreloadInterstitialAds();
    }

    public bool IsPreloadInterstitialAds() => CheckIsPreloadInterstitialAds();

    /// <summary>Shows a film that comes in between.</summary>
    public void PlayInterstitialAds(Action? onShowSuccess, Action<string>? onShowFailed, Action? onClosed, Action? onClick)
    {
        if (!IsPreloadInterstitialAds())
        {
            LogUtil.LogError("There is no film in between to show: ask for it first");
            onShowFailed?.Invoke("Has not prepare");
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
        // The next film may begin before this one's reward is known.
        Action<bool>? closed = rewarded.Closed;
        if (_hasReceivedRewardedVideoAward) InvokeRewardedVideoClose(closed);
        else Delay(RewardWait, () => InvokeRewardedVideoClose(closed));
    }

    void InvokeRewardedVideoClose(Action<bool>? closed)
    {
        bool isEarned = _hasReceivedRewardedVideoAward;
        _hasReceivedRewardedVideoAward = false;
        closed?.Invoke(isEarned);
    }

    /// <summary>Who waits for a film of one kind. Whoever asks for the next one takes their place.</summary>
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
