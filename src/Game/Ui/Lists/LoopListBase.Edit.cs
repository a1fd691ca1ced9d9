/*
 * Changes the entries of a list while it is on display. A method first checks its arguments
 * through IsIn, Known, HasAny or a null test, which log the refusal, and only then touches
 * _itemDatas. Changing one value or entry rebinds its row through RefreshItem, whereas adding and
 * removing end in OnItemsChanged, which lays out the list and reassigns rows. Lookups by value
 * hand over entry.Index, which is right only after Arrange has run, so code that changes the order
 * or number of entries must arrange them before it returns.
 */
using System.Numerics;

namespace Hedgerow;

/// <summary>Adds, changes and removes entries. Invalid calls are logged and change nothing.</summary>
public abstract partial class LoopListBase<TData, TItem>
{
    const string NoValue = "no value is given";

    /// <summary>Updates the row of a value.</summary>
    public void UpdateItemData(TData data)
    {
        if (Known(data, "change a row") is { } entry) UpdateItemData(entry.Index);
    }

    /// <summary>Replaces a value.</summary>
    public void UpdateItemData(TData oldData, TData newData)
    {
        if (newData is null) Refuse("change a row", NoValue);
        else if (Known(oldData, "change a row") is { } entry) UpdateItemData(entry.Index, newData);
    }

    /// <summary>
    /// Keeps the entry object, so its size and position survive. If the new value needs another
    /// size, the rebound row measures itself at the end of the frame and calls ChangeItemSize.
    /// </summary>
    public void UpdateItemData(int index, TData data)
    {
        if (data is null) Refuse("change a row", NoValue);
        else if (IsIn(index, "change a row"))
        {
            _itemDatas[index].Data = data;
            UpdateItemData(index);
        }
    }

    public void UpdateItemData(int index, LoopItemBaseData<TData>? data)
    {
        if (data is null) Refuse("change a row", NoValue);
        else if (IsIn(index, "change a row"))
        {
            LoopItemBaseData<TData> old = _itemDatas[index];
            int shown = _activeItemDataList.IndexOf(old);
            // Keeps the list of entries in view in step, because no RefreshList follows here to
            // rebuild it.
            if (shown >= 0) _activeItemDataList[shown] = data;
            _itemDatas[index] = data;
            // Must precede RefreshItem: the row copies its position from the new entry, which gets
            // its AnchorPos and Index only here.
            Arrange();
            if (old.ItemBase is TItem row) RefreshItem(row, data);
        }
    }

    /// <summary>Updates the row of an entry, if it is in view.</summary>
    public void UpdateItemData(int index)
    {
        CheckInit();
        if (IsIn(index, "change a row") && _itemDatas[index].ItemBase is TItem row) RefreshItem(row, _itemDatas[index]);
    }

    public void ChangeItemSize(TData data, Vector2 offset)
    {
        if (Known(data, "change a row's size") is { } entry) ChangeItemSize(entry, offset);
    }

    /// <summary>
    /// The offset is the new size minus the old one. Rows call this after measuring themselves.
    /// </summary>
    public void ChangeItemSize(LoopItemBaseData<TData> entry, Vector2 offset)
    {
        if (Util.CheckVector2Equals(offset, Vector2.Zero))
        {
            Refuse("change a row's size", "the size is the same");
            return;
        }
        // A row that grows above the view must not push the visible rows away, unless the player is scrolling in that direction anyway.
        bool beginsAbove = Depth(entry) - Along(entry.ItemSize) / 2 < Scrolled(Content.Offset);
        // Example for a vertical list scrolled to 500: a row 100 high with its middle at 480
        // begins at 430, so it counts as above. If it grows by 20, the content moves to 520 and
        // the rows after it stay put on screen. Horizontal content scrolls towards negative X,
        // hence the minus sign. The test needs the old size and position, so it comes before both
        // change.
        if (beginsAbove && Scrolled(_listView.ContentDeltaAnchoredPosition) <= 0)
            _listView.ManuallyChangeContentAnchoredPosition(IsVertical ? offset with { X = 0 } : new Vector2(-offset.X, 0));
        entry.ItemSize += offset;
        Arrange();
        RefreshList(Content.Offset);
    }

    public void InsertItem(int index, TData data)
    {
        // Wrap gives the entry the minimum size, which holds until its row is measured.
        if (data is null) Refuse("add a row", NoValue);
        else InsertItem(index, Wrap([data])[0]);
    }

    /// <summary>Inserts an entry before the one at an index.</summary>
    public void InsertItem(int index, LoopItemBaseData<TData>? data)
    {
        // The index must belong to an existing entry, so an empty list refuses it; AddItem
        // appends.
        if (data is null) Refuse("add a row", NoValue);
        else if (IsIn(index, "add a row"))
        {
            _itemDatas.Insert(index, data);
            OnItemsChanged();
        }
    }

    public void AddItem(TData data)
    {
        if (data is null) Refuse("add a row", NoValue);
        else AddItems(Wrap([data]));
    }

    public void AddItem(LoopItemBaseData<TData>? data)
    {
        if (data is null) Refuse("add a row", NoValue);
        else AddItems([data]);
    }

    public void AddItems(List<TData>? datas) => AddItems(datas is null ? null : Wrap(datas));

    public void AddItems(List<LoopItemBaseData<TData>>? datas)
    {
        if (datas is not { Count: > 0 })
        {
            Refuse("add rows", NoValue);
            return;
        }
        _itemDatas.AddRange(datas);
        OnItemsChanged();
    }

    public void RemoveItem(TData data)
    {
        if (data is null) Refuse("remove a row", NoValue);
        else RemoveItems([data]);
    }

    public void RemoveItem(LoopItemBaseData<TData>? item)
    {
        if (item is null) Refuse("remove a row", NoValue);
        else RemoveItems([item]);
    }

    public void RemoveItemAt(int index)
    {
        if (IsIn(index, "remove a row")) RemoveItemsAt([index]);
    }

    /// <summary>Removes the last entry of each value. Values that are found are removed from the given list, too.</summary>
    public void RemoveItems(List<TData>? datas)
    {
        if (!HasAny(datas)) return;
        // Each match uses up one element of datas: with entries A, B, A and datas [A], only the
        // last A goes. Listing A twice removes both.
        for (int i = _itemDatas.Count - 1; i >= 0 && datas!.Count > 0; i--)
            if (datas.Remove(_itemDatas[i].Data)) _itemDatas.RemoveAt(i);
        if (datas!.Count > 0) Refuse("remove all rows", $"{datas.Count} are not in the list");
        OnItemsChanged();
    }

    public void RemoveItems(List<LoopItemBaseData<TData>>? datas)
    {
        if (!HasAny(datas)) return;
        // Entries are compared by reference, so another entry with an equal value stays.
        _itemDatas.RemoveAll(datas!.Contains);
        OnItemsChanged();
    }

    /// <summary>Removes the entries at some indexes, highest first so that the other indexes stay valid.</summary>
    public void RemoveItemsAt(List<int>? indexes)
    {
        if (!HasAny(indexes)) return;
        foreach (int index in indexes!.OrderDescending())
        {
            if (index >= 0 && index < _itemDatas.Count) _itemDatas.RemoveAt(index);
            else IsIn(index, "remove a row");
        }
        OnItemsChanged();
    }

    bool HasAny<T>(List<T>? list)
    {
        if (list is { Count: > 0 }) return true;
        Refuse("remove rows", NoValue);
        return false;
    }

    /// <summary>Updates the layout. The content keeps its position.</summary>
    void OnItemsChanged()
    {
        // Also runs CheckInit, which must have set _listView before Content is read below.
        StopMovement();
        // Frees the rows of removed entries too: IsInView finds a different entry, or none in
        // range, at their old index.
        UpdateLoopList(Content.Offset);
    }

    void Refuse(string operation, string why) => LogUtil.LogError($"The list '{Node.Path}' can't {operation}: {why}");

    bool IsIn(int index, string operation)
    {
        CheckInit();
        // ToLast on an empty list arrives here with -1 and is refused.
        if (index >= 0 && index < _itemDatas.Count) return true;
        Refuse(operation, $"it has {_itemDatas.Count} rows, but none at index {index}");
        return false;
    }

    /// <summary>Finds the first entry with a value. Logs an error if there is none.</summary>
    LoopItemBaseData<TData>? Known(TData data, string operation)
    {
        CheckInit();
        // Uses plain equality, not the list's identity function, so a new object for the same
        // record is found only if it equals the old one.
        LoopItemBaseData<TData>? found = data is null ? null : _itemDatas.Find(entry => EqualityComparer<TData>.Default.Equals(entry.Data, data));
        if (found is null) Refuse(operation, data is null ? NoValue : "the value is not in the list");
        return found;
    }
}
