namespace Hedgerow;

/// <summary>A row of widgets, one for each item. Widgets are reused when the row is shown again with more or fewer items.</summary>
public sealed class WidgetRow<TWidget>(Node parent) where TWidget : Component, IWidget, new()
{
    readonly List<TWidget> widgets = [];

    /// <summary>The widgets in order, followed by hidden ones that are not needed at the moment.</summary>
    public IReadOnlyList<TWidget> Widgets => widgets;

    /// <summary>Shows one widget for each item and hides the others.</summary>
    public void Show<TItem>(IReadOnlyList<TItem> items, Action<TWidget, TItem> fill)
    {
        while (widgets.Count < items.Count && WidgetFactory.Initialization<TWidget>(parent) is { } made) widgets.Add(made);
        for (int i = 0; i < widgets.Count; i++)
        {
            widgets[i].Node.IsActive = i < items.Count;
            if (i < items.Count) fill(widgets[i], items[i]);
        }
    }
}
