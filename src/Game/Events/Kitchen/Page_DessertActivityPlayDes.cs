namespace Hedgerow;

/// <summary>Explains how the dessert kitchen works.</summary>
public sealed class Page_DessertActivityPlayDes : PopupPage
{
    public Page_DessertActivityPlayDes() => IsHandleShadeClick = true;

    protected override void OnLoadedUIObj() => ChristmasLook.Apply(Node);
}
