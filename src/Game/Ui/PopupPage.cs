namespace Hedgerow;

/// <summary>Base class of popups: pages over a shade that close with their close button or the back key.
/// Derived classes change flags in their constructors.</summary>
public abstract class PopupPage : MyUIBase
{
    protected PopupPage() =>
        IsCallSystemBack = IsPlayCommonInAnimation = IsPlayCommonOutAnimation = IsShowShade = IsPlayShadeInAnimation = IsPlayShadeOutAnimation = true;

    public override EWindowType WindowType => EWindowType.Popup;

    /// <summary>Animates the content of the safe area, or the whole page if it has none.</summary>
    public override Node? PlayCommonAnimationObj => Node.Find("SafePanel") ?? Node;

    /// <summary>Closes the page, as its close button does.</summary>
    public void ReturnBackAni() => OnCloseBtnClick();

    protected override void OnAutoLoadedUIObj()
    {
        if (Node.FindBelow("Btn_Close")?.Get<MyButton>() is { } close) close.Clicked += OnCloseBtnClick;
    }
}
