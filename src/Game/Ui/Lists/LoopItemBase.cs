using System.Collections;
using System.Numerics;

namespace Hedgerow;

/// <summary>What a row may ask of its list.</summary>
public interface ILoopListBase<T>
{
    ELoopListType LoopType { get; }

    /// <summary>Makes the entry of a value larger or smaller.</summary>
    void ChangeItemSize(T data, Vector2 offset);

    /// <summary>Makes an entry larger or smaller, whichever others have the same value.</summary>
    void ChangeItemSize(LoopItemBaseData<T> entry, Vector2 offset);
}

/// <summary>A row of a long list. It shows one entry after another.</summary>
public abstract class LoopItemBase<T> : Component
{
    /// <summary>The entry that it shows; none while it waits.</summary>
    public LoopItemBaseData<T>? LoopData { get; private set; }

    /// <summary>Tells of a click, with the name of the button.</summary>
    public Action<LoopItemBase<T>, string>? HandleClick { get; set; }

    public ILoopListBase<T>? LoopList { get; private set; }

    public bool IsActive => Node.IsActive;

    /// <summary>What rests while the row's middle is above the view:
    /// a tap on the rest of it hardly means it, and a bubble would point at what nobody sees.</summary>
    protected IReadOnlyList<MyButton> WholeOnly { get; set; } = [];

    /// <summary>Shows an entry.</summary>
    public void InitData(LoopItemBaseData<T> data, ILoopListBase<T> list)
    {
        if (LoopData != data) LoopData?.SetItemBase(null);
        (LoopData, LoopList) = (data, list);
        Show(true);
        LoadPosInfo();
        LoadSizeInfo();
        OnInitData(data.Data);
        Run(DoSizeChangedCheck(data));
    }

    public void LoadPosInfo()
    {
        if (LoopData is not null) Node.Box!.Offset = LoopData.AnchorPos;
    }

    public void LoadSizeInfo()
    {
        if (LoopData is not null) Node.Box!.Size = LoopData.ItemSize;
    }

    public void Show(bool isTrue)
    {
        Node.IsActive = isTrue;
        LoopData?.SetItemBase(isTrue ? this : null);
        if (!isTrue) LoopData = null;
    }

    /// <summary>The list moved: tells how far it is scrolled.</summary>
    public void CheckItemHalfArea(Vector2 anchorPosition)
    {
        if (WholeOnly.Count == 0 || LoopData is not { } data) return;
        Vector2 middle = anchorPosition + data.AnchorPos;
        bool isSeen = middle.Y <= 0 && middle.X >= 0;
        for (int i = 0; i < WholeOnly.Count; i++)
            if (WholeOnly[i].IsInteractable != isSeen) WholeOnly[i].IsInteractable = isSeen;
    }

    /// <summary>Fills the row with a value.</summary>
    protected abstract void OnInitData(T data);

    /// <summary>The last chance to give the row its size before it is measured.</summary>
    protected virtual void SetSize() { }

    /// <summary>Tells the list when the row turned out longer or shorter than its entry.</summary>
    IEnumerator DoSizeChangedCheck(LoopItemBaseData<T> data)
    {
        yield return Wait.EndOfFrame;
        // It may show another entry by now.
        if (LoopData != data || LoopList is not { } list) yield break;
        SetSize();
        Util.RefreshImmediately(Node);
        Vector2 offset = Node.Box!.Size - data.ItemSize;
        if (Util.CheckFloatEquals(list.LoopType == ELoopListType.Vertical ? offset.Y : offset.X, 0)) yield break;
        list.ChangeItemSize(data, offset);
    }
}
