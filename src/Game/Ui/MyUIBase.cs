namespace Hedgerow;

/// <summary>Base class of the game's pages. Plays the panel, coin bar and shade animations and the sounds that the page's flags select.</summary>
public abstract class MyUIBase : UIBase
{
    const int SORTING_ORDER_INTERVAL = WindowHandler.SORTING_ORDER_INTERVAL;

    const string COMMON_CONTROLLER = "Commonpanel_Controller";
    const string COMMON_IN_ANIMATION_NAME = "Commonpanel_in_Anim", COMMON_OUT_ANIMATION_NAME = "Commonpanel_out_Anim";
    const string COMMON_ASK_ANIMATION_NAME = "Commonpanel_ask_Anim";
    const string FULL_SCREEN_IN_ANIMATION_NAME = "Fullscreen_in_Anim", FULL_SCREEN_OUT_ANIMATION_NAME = "Fullscreen_out_Anim";
    const string LEFT_TOP_CONTROLLER = "Common_Gold_Controller";
    const string LEFT_TOP_IN_ANIMATION_NAME = "Common_Gold_in_Anim", LEFT_TOP_OUT_ANIMATION_NAME = "Common_Gold_out_Anim";
    const string POPUP_IN_AUDIO_NAME = "sfx_ShowPopup", POPUP_OUT_AUDIO_NAME = "sfx_ClosePopup";
    const string FULL_SCREEN_IN_AUDIO_NAME = "sfx_fullscreen_in", FULL_SCREEN_OUT_AUDIO_NAME = "sfx_fullscreen_out";

    /// <summary>A longer <see cref="IgnorePressTime"/> for pages with prices that open over the board, where a fast player may still be tapping.</summary>
    protected const float PricedIgnorePressTime = 0.8f;

    MotionPlayer? _commonAnim, _leftTopCornerAnim;
    bool isAway, isComing;

    /// <summary>Closes the page after its exit animation. Null unless the page is closing.</summary>
    Action? leaving;

    bool hasCallback, isUncovering;

    /// <summary>Counts entry and exit animations, so that the end of an outdated one can be ignored.</summary>
    int latestAnimation;

    double seenSince;

    /// <summary>Seconds for which a page ignores presses after it appears, since they were meant for the previous page.</summary>
    protected virtual float IgnorePressTime => 0.3f;

    public override double SeenSince => seenSince;

    /// <summary>False as soon as another page opens, even while that page is still moving in.</summary>
    public override bool AcceptsPresses => IsFocusWindow && !isAway && Node.World.RealTime - seenSince >= IgnorePressTime;

    public override bool IsClosing => leaving is not null;

    public override bool HasCloseCallback => hasCallback;

    public override bool IsMoving => isComing || IsClosing;

    public override bool IsUncovering => IsClosing && isUncovering;

    /// <summary>Places the shade between this page and the one below.</summary>
    int _shadeSortingOrder => SortingOrder - SORTING_ORDER_INTERVAL / 2;

    /// <summary>Plays the exit animations, then closes the pages.</summary>
    public override void ReturnBack(int depth = 1, Action? onComplete = null,
        bool callLifeTimeMethod = true, bool allowNoWindow = false, object?[]? args = null)
    {
        UIBase? below = GameManager.instance.Window.PageBelow(this);
        if (!Leave(() => base.ReturnBack(depth, onComplete, callLifeTimeMethod, allowNoWindow, args), onComplete is not null, below) || depth > 1) return;
        // A popup is drawn above full-screen pages, so it can't appear before such a page has moved away.
        isUncovering = below?.WindowType <= WindowType;
        // Layouts don't follow changes while their page is hidden.
        if (isUncovering && !below!.Node.IsActive) Layouts.Rebuild(below.Node);
        // Without the shade of the popup below, the screen would light up until that popup has the focus.
        if (below is MyUIBase { IsShowShade: true } popup)
            popup.ShowShade(playAnim: false, null, isUncovering || popup.Node.IsActiveInTree ? null : _shadeSortingOrder);
    }

    public override void ReturnBack(string targetWindow, Action? onComplete = null,
        bool callLifeTimeMethod = true, bool allowNoWindow = false, object?[]? args = null) =>
        Leave(() => base.ReturnBack(targetWindow, onComplete, callLifeTimeMethod, allowNoWindow, args), onComplete is not null,
            GameManager.instance.Window.GetWindow(targetWindow)?.TargetUIBase);

    public override void FinishClosing()
    {
        Action? close = leaving;
        leaving = null;
        close?.Invoke();
        // If the page could not be closed, show it again instead of leaving an empty screen.
        if (close is not null && IsAlive && isAway && Node.IsActiveInTree) DoAllAnimation(isIn: true, CameIn);
    }

    public override void Reshow(object?[]? args)
    {
        // A page that has faded in below the closing one is in place already.
        if (Node.InactiveAlpha == 0) DoAllAnimation(isIn: true, CameIn);
        else
        {
            seenSince = Node.World.RealTime;
            CameIn();
        }
        OnReshow(args);
    }

    public override void ReshowAndRefocus(object?[]? args) => OnReshowAndRefocus(args);

    public override void ReshowAndNotRefocus(object?[]? args) => OnReshowAndNotRefocus(args);

    public override void RefocusAndNotReshow(object?[]? args)
    {
        if (!isAway) CameIn();
        OnRefocusAndNotReshow(args);
    }

    public override void Refocus(object?[]? args)
    {
        if (IsShowShade) ShowShade(playAnim: false, null);
        // The home page may have kept the shade of the page that has just closed. It would cover this page and block its buttons.
        // On full-screen pages, a kept shade is meant for the next page, such as the goals of another attempt.
        else if (WindowType > EWindowType.FullScreen && Permanent_Shade.instance.Exists()) Permanent_Shade.instance.ForceClose();
        OnRefocus(args);
    }

    public override void HideAndLoseFocus() => OnHideAndLoseFocus();

    public override void LoseFocus() => OnLoseFocus();

    public override void Hide() => OnHide();

    protected override void DoLoadUIObj()
    {
        if (IsPlayLeftTopCornerInAnimation || IsPlayLeftTopCornerOutAnimation)
            _leftTopCornerAnim = PlayerOf(PlayLeftTopCornerAnimationObj, LEFT_TOP_CONTROLLER);
        if (IsPlayCommonInAnimation || IsPlayCommonOutAnimation || IsPlayFullScreenAudio) _commonAnim = PlayerOf(PlayCommonAnimationObj, COMMON_CONTROLLER);
        isComing = true;
        DoAllAnimation(isIn: true, CameIn);
        DoFullScreenAudioCheck(isIn: true);
    }

    protected override void DoRelease()
    {
        // Another page of the same name may be using the shade by now.
        if (IsShowShade && GameManager.instance.Window.CurrentWindow?.WindowName != Node.Name) CloseShade(playAnim: false, null);
        if (Permanent_AwardPreview.instance.Exists()) Permanent_AwardPreview.instance.Close();
    }

    /// <summary>Shakes the panel when the page stays open and asks another question.</summary>
    protected void ShakePanel()
    {
        // Ignore the second half of a double click: the player hasn't read the new question yet.
        seenSince = Node.World.RealTime;
        Play(_commonAnim, COMMON_ASK_ANIMATION_NAME, static () => { });
    }

    /// <summary>Called when all entry animations have ended. If there are none, that is before <see cref="UIBase.InitData"/>.</summary>
    protected virtual void OnAllComeInAnimationComplete() { }

    protected virtual void OnReshow(object?[]? args) { }

    protected virtual void OnReshowAndRefocus(object?[]? args) { }

    protected virtual void OnReshowAndNotRefocus(object?[]? args) { }

    protected virtual void OnRefocusAndNotReshow(object?[]? args) { }

    protected virtual void OnRefocus(object?[]? args) { }

    protected virtual void OnHideAndLoseFocus() { }

    protected virtual void OnLoseFocus() { }

    protected virtual void OnHide() { }

    static void PlayAudio(string name) => GameManager.instance.Audio.PlayAudio(name);

    static MotionPlayer? PlayerOf(Node? node, string controller)
    {
        if (!node.Exists()) return null;
        MotionPlayer player = node.GetOrAdd<MotionPlayer>();
        player.Set ??= ResourceManager.instance.LoadAsset<MotionSet>(controller, node);
        // Pages open and close even while the game is paused.
        player.Playback.InRealTime = true;
        return player;
    }

    /// <summary>Plays an animation, then disables its player. If it can't be played, completes at once so that no caller waits forever.</summary>
    static void Play(MotionPlayer? player, string motion, Action onComplete)
    {
        if (!player.Exists() || !player.Node.IsActiveInTree)
        {
            onComplete();
            return;
        }
        player.IsEnabled = true;
        Util.PlayAnimation(player, motion, () =>
        {
            if (!player.Playback.IsPlaying) player.IsEnabled = false;
            onComplete();
        });
    }

    /// <summary>Reports the end of the entry animations, once. If the page was covered before they ended, reports it when the page is shown again.</summary>
    void CameIn()
    {
        if (!isComing) return;
        isComing = false;
        OnAllComeInAnimationComplete();
    }

    /// <summary>Starts to close the page and return to another one. Ignored if it is closing already. Returns whether an exit animation has started.</summary>
    bool Leave(Action returnBack, bool hasCallback, UIBase? target)
    {
        if (leaving is not null)
        {
            if (hasCallback) LogUtil.Log($"{GetType().Name} is closing already, so the callback of another request to close it is ignored");
            return false;
        }
        WindowHandler window = GameManager.instance.Window;
        // If another page follows, it opens above a dark garden. Without the shade, the garden would light up until then.
        Page_City? home = target is Page_City city && !window.IsInSight(city) && (hasCallback || city.IsPageDue) ? city : null;
        if (IsAlive && target is not null)
        {
            foreach (UIWindow between in window.PagesAbove(target.Node.Name))
                if (between.TargetUIBase is MyUIBase page && page != this) page.LeaveAlong();
        }
        (leaving, this.hasCallback) = (returnBack, hasCallback);
        DoFullScreenAudioCheck(isIn: false);
        DoAllAnimation(isIn: false, FinishClosing);
        if (IsClosing) home?.ShowShade(playAnim: false, null, _shadeSortingOrder);
        return IsClosing;
    }

    /// <summary>Lets the page leave together with one above it, which closes both.</summary>
    void LeaveAlong()
    {
        // If the page still used the shade, the shade would disappear at once instead of fading out.
        Permanent_Shade.instance.ReleaseFor(Node.Name);
        // Only full-screen pages are still visible below a popup.
        if (!IsPlayFullScreenAudio || IsClosing) return;
        leaving = static () => { };
        DoCommonAnimation(isIn: false, static () => { });
    }

    void DoAllAnimation(bool isIn, Action onComplete)
    {
        int playing = 3, now = ++latestAnimation;
        isAway = !isIn;
        if (isIn) seenSince = Node.World.RealTime;
        DoLeftTopCornerAnimation(isIn, Report);
        DoCommonAnimation(isIn, Report);
        DoShadeAnimation(isIn, Report);

        void Report()
        {
            if (--playing == 0 && IsAlive && now == latestAnimation) onComplete();
        }
    }

    void DoLeftTopCornerAnimation(bool isIn, Action onComplete)
    {
        if (isIn ? IsPlayLeftTopCornerInAnimation : IsPlayLeftTopCornerOutAnimation)
            Play(_leftTopCornerAnim, isIn ? LEFT_TOP_IN_ANIMATION_NAME : LEFT_TOP_OUT_ANIMATION_NAME, onComplete);
        else onComplete();
    }

    /// <summary>Panels scale in and out with a sound. Full-screen pages have their own animation; their sounds are played separately.</summary>
    void DoCommonAnimation(bool isIn, Action onComplete)
    {
        if (IsPlayFullScreenAudio) Play(_commonAnim, isIn ? FULL_SCREEN_IN_ANIMATION_NAME : FULL_SCREEN_OUT_ANIMATION_NAME, onComplete);
        else if ((isIn ? IsPlayCommonInAnimation : IsPlayCommonOutAnimation) && _commonAnim is not null)
        {
            PlayAudio(isIn ? POPUP_IN_AUDIO_NAME : POPUP_OUT_AUDIO_NAME);
            Play(_commonAnim, isIn ? COMMON_IN_ANIMATION_NAME : COMMON_OUT_ANIMATION_NAME, onComplete);
        }
        else onComplete();
    }

    void DoShadeAnimation(bool isIn, Action onComplete)
    {
        if (isIn && IsShowShade) ShowShade(IsPlayShadeInAnimation, onComplete);
        else if (!isIn) CloseShade(IsShowShade && IsPlayShadeOutAnimation, onComplete);
        else
        {
            if (Permanent_Shade.instance.Exists())
            {
                if (IsPlayFullScreenAudio) Permanent_Shade.instance.FadeOutUnderFullScreen(_shadeSortingOrder);
                else Permanent_Shade.instance.ForceClose();
            }
            onComplete();
        }
    }

    void ShowShade(bool playAnim, Action? onComplete, int? order = null)
    {
        if (Permanent_Shade.instance.Exists())
            Permanent_Shade.instance.Show(playAnim, onComplete, Node.Name, order ?? _shadeSortingOrder, ShadeAlpha, ShadeInTime, ShadeOutTime);
        else onComplete?.Invoke();
    }

    void CloseShade(bool playAnim, Action? onComplete)
    {
        if (Permanent_Shade.instance.Exists()) Permanent_Shade.instance.Close(playAnim, onComplete, Node.Name);
        else onComplete?.Invoke();
    }

    void DoFullScreenAudioCheck(bool isIn)
    {
        if (IsPlayFullScreenAudio || (isIn ? IsPlayFullScreenInAudio : IsPlayFullScreenOutAudio))
            PlayAudio(isIn ? FULL_SCREEN_IN_AUDIO_NAME : FULL_SCREEN_OUT_AUDIO_NAME);
    }
}
