namespace Hedgerow;

/// <summary>The shade that darkens everything below a page and blocks presses there. It stays as long as any page uses it.</summary>
public sealed class Permanent_Shade : SingletonWindow<Permanent_Shade>
{
    /// <summary>The default opacity and fade times, in seconds. The shade appears faster than its page, and disappears together with it.</summary>
    internal const float DefaultAlpha = 0.85f, DefaultInTime = 0.096f, DefaultOutTime = 0.16f;

    /// <summary>Seconds that a full-screen page takes to cover the screen.</summary>
    const float RiseTime = 0.25f;

    /// <summary>Names of the pages that use the shade.</summary>
    readonly List<string> _windowNameList = [];

    float _shadeOutTime;
    Tween? fade;

    [Node("Img_Shade")] Image Img_Shade = null!;
    [Node("Img_Shade")] MyButton button = null!;

    /// <summary>The same shade at the place that it has just left. It fades out there, so that a page between the two places doesn't change abruptly.</summary>
    [Node("Img_Former")] Image Img_Former = null!;

    /// <summary>The opacity that a single layer would need to darken the background as much as both layers do.</summary>
    public float Darkness => IsShow() ? Img_Shade.Color.A + Img_Former.Color.A - Img_Shade.Node.Alpha * Img_Shade.Color.A * Img_Former.Color.A : 0;

    /// <summary>False, because the shade has to stay until its pages are no longer visible. Otherwise they would light up for a moment.</summary>
    public override bool IsCloseWhenChangeScene => false;

    /// <summary>Shows the shade below a page, or moves it there from another page.</summary>
    public void Show(bool playAnim, Action? onComplete, string windowName, int sortingOrder, float shadeAlpha, float shadeInTime, float shadeOutTime)
    {
        _shadeOutTime = shadeOutTime;
        float darkness = Darkness;
        int former = SortingOrder;
        fade?.Complete();
        bool isFirst = !_windowNameList.Exists(name => name != windowName);
        Show();
        SetSortingOrder(sortingOrder);
        if (!_windowNameList.Contains(windowName)) _windowNameList.Add(windowName);
        if (playAnim && isFirst)
        {
            Fade(darkness, shadeAlpha, shadeInTime, onComplete);
            return;
        }
        Img_Shade.SetAlpha(shadeAlpha);
        if (darkness > 0 && former != sortingOrder) MoveFrom(former, shadeAlpha, shadeInTime);
        onComplete?.Invoke();
    }

    /// <summary>Keeps the shade for a page that opens as soon as the visible pages have closed.</summary>
    public void KeepFor(string windowName)
    {
        if (IsShow() && !_windowNameList.Contains(windowName)) _windowNameList.Add(windowName);
    }

    /// <summary>Ends <see cref="KeepFor"/>. The shade fades out unless another page uses it.</summary>
    public void ReleaseFor(string windowName)
    {
        if (_windowNameList.Contains(windowName)) Close(playAnim: true, null, windowName);
    }

    /// <summary>Releases the shade for a page. Closes it if no other page uses it, unless it is fading out already.</summary>
    public void Close(bool playAnim, Action? onComplete, string windowName)
    {
        bool wasUsed = _windowNameList.Remove(windowName);
        if (_windowNameList.Count > 0 || (!wasUsed && fade is { IsDone: false })) onComplete?.Invoke();
        else if (playAnim && IsShow()) Fade(Darkness, 0, _shadeOutTime, () => Close(onComplete));
        else Close(onComplete);
    }

    /// <summary>Fades out, whichever pages use the shade, while a full-screen page rises above it. This avoids a flash of light between two pages.</summary>
    public void FadeOutUnderFullScreen(int sortingOrder)
    {
        _windowNameList.Clear();
        if (!IsShow()) return;
        float darkness = Darkness;
        // The end of an earlier fade may close the shade.
        fade?.Complete();
        // Popups that stay visible below the page must not darken.
        Show(Math.Min(SortingOrder, sortingOrder));
        Fade(darkness, 0, RiseTime, () => Close());
    }

    /// <summary>Closes the shade, whichever pages use it.</summary>
    public void ForceClose()
    {
        _windowNameList.Clear();
        Close();
    }

    protected override void Created()
    {
        base.Created();
        button.ClickAnimationType = EClickAnimationType.None;
        button.Sound = "";
        button.Clicked += OnClick;
    }

    protected override void OnClose()
    {
        fade?.Complete();
        Img_Shade.SetAlpha(0);
    }

    static void OnClick()
    {
        if (GameManager.instance.Window.CurrentWindow?.TargetUIBase is { IsHandleShadeClick: true } page) page.OnShadeClick();
    }

    /// <summary>Lets the upper of the two layers fade in or out. The lower one compensates for it, so that the background stays equally dark.</summary>
    void MoveFrom(int former, float darkness, float seconds)
    {
        bool rises = former < SortingOrder;
        (Image upper, Image lower) = rises ? (Img_Shade, Img_Former) : (Img_Former, Img_Shade);
        Util.SetCanvasSortingOrder(Img_Former.Node, former);
        float start = rises ? 0 : darkness;
        Set(start);
        fade = Tween.Value(Node, start, darkness - start, seconds, Set);

        void Set(float alpha)
        {
            upper.SetAlpha(alpha);
            lower.SetAlpha((darkness - alpha) / (1 - Img_Shade.Node.Alpha * alpha));
        }
    }

    /// <summary>Changes the opacity. Completes an earlier fade first, which runs its callback.</summary>
    void Fade(float from, float to, float seconds, Action? onComplete)
    {
        fade?.Complete();
        Img_Shade.SetAlpha(from);
        fade = Tween.Value(Node, from, to, seconds, Img_Shade.SetAlpha).Ease(to > from ? Eases.OutQuad : Eases.InQuad);
        if (onComplete is not null) fade.OnDone(onComplete);
    }
}
