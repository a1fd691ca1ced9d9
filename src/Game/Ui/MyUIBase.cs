namespace Hedgerow;

/// <summary>A page of this game: comes and goes with its panel's motion, its coin bar, its shade and its sounds, as its flags say.</summary>
public abstract class MyUIBase : UIBase
{
    const int SORTING_ORDER_INTERVAL = 50;

    const string COMMON_CONTROLLER = "Commonpanel_Controller";
    const string COMMON_IN_ANIMATION_NAME = "Commonpanel_in_Anim", COMMON_OUT_ANIMATION_NAME = "Commonpanel_out_Anim";
    const string COMMON_ASK_ANIMATION_NAME = "Commonpanel_ask_Anim";
    const string FULL_SCREEN_IN_ANIMATION_NAME = "Fullscreen_in_Anim", FULL_SCREEN_OUT_ANIMATION_NAME = "Fullscreen_out_Anim";
    const string LEFT_TOP_CONTROLLER = "Common_Gold_Controller";
    const string LEFT_TOP_IN_ANIMATION_NAME = "Common_Gold_in_Anim", LEFT_TOP_OUT_ANIMATION_NAME = "Common_Gold_out_Anim";
    const string POPUP_IN_AUDIO_NAME = "sfx_ShowPopup", POPUP_OUT_AUDIO_NAME = "sfx_ClosePopup";
    const string FULL_SCREEN_IN_AUDIO_NAME = "sfx_fullscreen_in", FULL_SCREEN_OUT_AUDIO_NAME = "sfx_fullscreen_out";

    /// <summary>For a page with prices that comes up over the board: whoever plays fast may be aiming at what it covers.</summary>
    protected const float PricedDeafTime = 0.8f;

    MotionPlayer? _commonAnim, _leftTopCornerAnim;
    bool isAway, isComing;

    /// <summary>Closes what is to be closed, once the page has left.</summary>
    Action? leaving;

    bool leadsOn;

    /// <summary>Which of its comings and goings is the latest; the end of an earlier one means nothing.</summary>
    int way;

    double seenSince;

    /// <summary>A press in the first moment after it came into sight was meant for the page before.</summary>
    protected virtual float DeafTime => 0.3f;

    public override double SeenSince => seenSince;

    public override bool TakesPresses => !isAway && Node.World.RealTime - seenSince >= DeafTime;

    public override bool IsLeaving => leaving is not null;

    public override bool LeadsOn => leadsOn;

    /// <summary>The shade lies between its page and the one below.</summary>
    int _shadeSortingOrder => SortingOrder - SORTING_ORDER_INTERVAL / 2;

    /// <summary>Leaves with its motions first; then the pages close.</summary>
    public override void ReturnBack(int depth = 1, Action? onComplete = null,
        bool callLifeTimeMethod = true, bool allowNoWindow = false, object?[]? args = null) =>
        Leave(() => base.ReturnBack(depth, onComplete, callLifeTimeMethod, allowNoWindow, args), onComplete is not null);

    public override void ReturnBack(string targetWindow, Action? onComplete = null,
        bool callLifeTimeMethod = true, bool allowNoWindow = false, object?[]? args = null) =>
        Leave(() => base.ReturnBack(targetWindow, onComplete, callLifeTimeMethod, allowNoWindow, args), onComplete is not null);

    public override void EndLeaving()
    {
        Action? close = leaving;
        leaving = null;
        close?.Invoke();
        // What can't be closed comes back, rather than leave an empty screen.
        if (close is not null && IsAlive && isAway && Node.IsActiveInTree) DoAllAnimation(isIn: true, CameIn);
    }

    public override void Reshow(object?[]? args)
    {
        DoAllAnimation(isIn: true, CameIn);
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
        // Another page of the same name may hold the shade by now.
        if (IsShowShade && GameManager.instance.Window.CurrentWindow?.WindowName != Node.Name) CloseShade(playAnim: false, null);
        if (Permanent_AwardPreview.instance.Exists()) Permanent_AwardPreview.instance.Close();
    }

    /// <summary>Shakes its panel: it stays, and asks something else now.</summary>
    protected void ShakeHead()
    {
        // The second half of a double click answers no question that nobody has read.
        seenSince = Node.World.RealTime;
        Play(_commonAnim, COMMON_ASK_ANIMATION_NAME, static () => { });
    }

    /// <summary>All motions of its coming have ended. Without any it runs before the page is initialised.</summary>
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
        // Pages come and go while the game is paused, too.
        player.Playback.InRealTime = true;
        return player;
    }

    /// <summary>Plays a motion and switches its player off again. What can't play has ended already: nobody may wait for it.</summary>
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

    /// <summary>Reports the end of its coming once. A page that was covered meanwhile has not come before it is seen again.</summary>
    void CameIn()
    {
        if (!isComing) return;
        isComing = false;
        OnAllComeInAnimationComplete();
    }

    /// <summary>Only the first way out counts.</summary>
    void Leave(Action returnBack, bool leadsOn)
    {
        if (leaving is not null) return;
        (leaving, this.leadsOn) = (returnBack, leadsOn);
        DoFullScreenAudioCheck(isIn: false);
        DoAllAnimation(isIn: false, EndLeaving);
    }

    void DoAllAnimation(bool isIn, Action onComplete)
    {
        int playing = 3, now = ++way;
        isAway = !isIn;
        if (isIn) seenSince = Node.World.RealTime;
        DoLeftTopCornerAnimation(isIn, Report);
        DoCommonAnimation(isIn, Report);
        DoShadeAnimation(isIn, Report);

        void Report()
        {
            if (--playing == 0 && IsAlive && now == way) onComplete();
        }
    }

    void DoLeftTopCornerAnimation(bool isIn, Action onComplete)
    {
        if (isIn ? IsPlayLeftTopCornerInAnimation : IsPlayLeftTopCornerOutAnimation)
            Play(_leftTopCornerAnim, isIn ? LEFT_TOP_IN_ANIMATION_NAME : LEFT_TOP_OUT_ANIMATION_NAME, onComplete);
        else onComplete();
    }

    /// <summary>Panels grow in and shrink away. What fills the screen has its own motion, with the sounds that it makes anyway.</summary>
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
                if (IsPlayFullScreenAudio) Permanent_Shade.instance.GiveWay(_shadeSortingOrder);
                else Permanent_Shade.instance.ForceClose();
            }
            onComplete();
        }
    }

    void ShowShade(bool playAnim, Action? onComplete)
    {
        if (Permanent_Shade.instance.Exists())
            Permanent_Shade.instance.Show(playAnim, onComplete, Node.Name, _shadeSortingOrder, ShadeAlpha, ShadeInTime, ShadeOutTime);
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
