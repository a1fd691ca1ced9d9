namespace Hedgerow;

/// <summary>A window with a single instance, which is shown independently of the pages.</summary>
public interface ISingletonWindow
{
    /// <summary>Whether the window handles the back key while it is shown.</summary>
    bool IsCallSystemBack { get; }

    /// <summary>Whether the back key doesn't reach the pages while the window is shown.</summary>
    bool IsBlockSystemBack { get; }

    /// <summary>Whether pages can't open until the window is closed.</summary>
    bool IsBlockOpenWindow { get; }

    EWindowType WindowType { get; }

    bool IsCloseWhenChangeScene { get; }

    int SortingOrder { get; }

    bool IsShow();
    void Show();
    void Show(int sortingOrder);
    void Close();
    void SetSortingOrder(int sortingOrder);
    void CallSystemBack();
}
