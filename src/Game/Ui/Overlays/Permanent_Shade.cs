namespace Hedgerow;

/// <summary>Darkens what lies below a page and keeps presses from it. It stays as long as any page holds it.</summary>
public sealed class Permanent_Shade : SingletonWindow<Permanent_Shade>
{
    /// <summary>It comes before its page and goes along with it.</summary>
    internal const float UsualAlpha = 0.85f, UsualInTime = 0.096f, UsualOutTime = 0.16f;

    /// <summary>As long as a large page takes to cover the screen.</summary>
    const float RiseTime = 0.25f;

    /// <summary>The pages that hold it.</summary>
    readonly List<string> _windowNameList = [];

    float _shadeOutTime;
    Tween? fade;

    [Node("Img_Shade")] Image Img_Shade = null!;
    [Node("Img_Shade")] MyButton button = null!;

    /// <summary>It goes when nobody sees its pages any more: before that they would stand in a flash of light.</summary>
    public override bool IsCloseWhenChangeScene => false;

    /// <summary>Shows it for a page, or moves it there from another.</summary>
    public void Show(bool playAnim, Action? onComplete, string windowName, int sortingOrder, float shadeAlpha, float shadeInTime, float shadeOutTime)
    {
        _shadeOutTime = shadeOutTime;
        float darkness = IsShow() ? Img_Shade.Color.A : 0;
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
        onComplete?.Invoke();
    }

    /// <summary>Stays dark for a page that opens as soon as those in sight have closed.</summary>
    public void KeepFor(string windowName)
    {
        if (IsShow() && !_windowNameList.Contains(windowName)) _windowNameList.Add(windowName);
    }

    /// <summary>Ends <see cref="KeepFor"/>. The light comes back unless another page holds the shade.</summary>
    public void LetGo(string windowName)
    {
        if (_windowNameList.Contains(windowName)) Close(playAnim: true, null, windowName);
    }

    /// <summary>Lets a page's hold go. Without any other it closes.</summary>
    public void Close(bool playAnim, Action? onComplete, string windowName)
    {
        _windowNameList.Remove(windowName);
        if (_windowNameList.Count > 0) onComplete?.Invoke();
        else if (playAnim && IsShow()) Fade(Img_Shade.Color.A, 0, _shadeOutTime, () => Close(onComplete));
        else Close(onComplete);
    }

    /// <summary>Whoever holds it, it goes while a page rises over it that fills the screen: no light between two pages.</summary>
    public void GiveWay(int sortingOrder)
    {
        _windowNameList.Clear();
        if (!IsShow()) return;
        SetSortingOrder(sortingOrder);
        Fade(Img_Shade.Color.A, 0, RiseTime, () => Close());
    }

    /// <summary>Takes it away whoever holds it.</summary>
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

    /// <summary>Changes how dark it is. Who waits for an earlier change hears its end now.</summary>
    void Fade(float from, float to, float seconds, Action? onComplete)
    {
        fade?.Complete();
        Img_Shade.SetAlpha(from);
        fade = Tween.Value(Node, from, to, seconds, Img_Shade.SetAlpha).Ease(to > from ? Eases.OutQuad : Eases.InQuad);
        if (onComplete is not null) fade.OnDone(onComplete);
    }
}
