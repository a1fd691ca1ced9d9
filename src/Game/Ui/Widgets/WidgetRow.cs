namespace Hedgerow;

/// <summary>Widgets side by side, one for each thing that is shown. They are kept for the next time, when there may be more or fewer.</summary>
public sealed class WidgetRow<TWidget>(Node parent) where TWidget : Component, IWidget, new()
{
    readonly List<TWidget> widgets = [];

    /// <summary>The widgets in their order; what was not needed last comes at the end, hidden.</summary>
    public IReadOnlyList<TWidget> Widgets => widgets;

    /// <summary>Shows a widget for each thing, and hides the others.</summary>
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
