using System.Collections;
using System.Numerics;

namespace Hedgerow;

/// <summary>The part of a list that its rows can use.</summary>
public interface ILoopListBase<T>
{
    ELoopListType LoopType { get; }

    /// <summary>Changes the size of a value's entry.</summary>
    void ChangeItemSize(T data, Vector2 offset);

    /// <summary>Changes the size of an entry. Works even if other entries have the same value.</summary>
    void ChangeItemSize(LoopItemBaseData<T> entry, Vector2 offset);
}

/// <summary>Receives a click on a row, with the name of the button.</summary>
public delegate void LoopItemClickHandler<T>(LoopItemBase<T> item, string tag);

/// <summary>A row of a virtual list. It is reused for different entries.</summary>
public abstract class LoopItemBase<T> : Component
{
    /// <summary>The entry being shown, or null while the row is unused.</summary>
    public LoopItemBaseData<T>? LoopData { get; private set; }

    public LoopItemClickHandler<T>? HandleClick { get; set; }

    public ILoopListBase<T>? LoopList { get; private set; }

    public bool IsActive => Node.IsActive;

    /// <summary>Buttons that are disabled while the middle of the row is scrolled out of view: a tap on the visible rest is rarely meant for them,
    /// and a bubble would point at something that can't be seen.</summary>
    protected IReadOnlyList<MyButton> DisabledWhileCutOff { get; set; } = [];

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

    /// <summary>Called when the list moves, with the position of its content.</summary>
    public void CheckItemHalfArea(Vector2 anchorPosition)
    {
        if (DisabledWhileCutOff.Count == 0 || LoopData is not { } data) return;
        Vector2 middle = anchorPosition + data.AnchorPos;
        for (int i = 0; i < DisabledWhileCutOff.Count; i++) DisabledWhileCutOff[i].IsCutOff = middle.Y > 0 || middle.X < 0;
    }

    /// <summary>Shows a value in the row.</summary>
    protected abstract void OnInitData(T data);

    /// <summary>Called before the row is measured, so that it can set its size.</summary>
    protected virtual void SetSize() { }

    /// <summary>Updates the list if the size of the row differs from the size of its entry.</summary>
    IEnumerator DoSizeChangedCheck(LoopItemBaseData<T> data)
    {
        yield return Wait.EndOfFrame;
        // The row may show another entry by now.
        if (LoopData != data || LoopList is not { } list) yield break;
        SetSize();
        Util.RefreshImmediately(Node);
        Vector2 offset = Node.Box!.Size - data.ItemSize;
        if (Util.CheckFloatEquals(list.LoopType == ELoopListType.Vertical ? offset.Y : offset.X, 0)) yield break;
        list.ChangeItemSize(data, offset);
    }
}
