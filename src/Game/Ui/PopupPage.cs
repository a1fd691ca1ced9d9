namespace Hedgerow;

/// <summary>A page that pops up over a shade and leaves with its close button or the back key.
/// What is special about one, its constructor says.</summary>
public abstract class PopupPage : MyUIBase
{
    protected PopupPage() =>
        IsCallSystemBack = IsPlayCommonInAnimation = IsPlayCommonOutAnimation = IsShowShade = IsPlayShadeInAnimation = IsPlayShadeOutAnimation = true;

    public override EWindowType WindowType => EWindowType.Popup;

    /// <summary>What stands within the edges of the screen grows in and shrinks away.</summary>
    public override Node? PlayCommonAnimationObj => Node.Find("SafePanel") ?? Node;

    protected override void OnAutoLoadedUIObj()
    {
        if (Node.FindBelow("Btn_Close")?.Get<MyButton>() is { } close) close.Clicked += OnCloseBtnClick;
    }
}
