namespace Hedgerow;

/// <summary>A window that exists once for the whole game and is shown beside the pages.</summary>
public interface ISingletonWindow
{
    /// <summary>Whether the back key belongs to it while it is shown.</summary>
    bool IsCallSystemBack { get; }

    /// <summary>Whether the back key does nothing while it is shown.</summary>
    bool IsBlockSystemBack { get; }

    /// <summary>Whether pages wait until it is closed.</summary>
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
