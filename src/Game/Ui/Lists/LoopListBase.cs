using System.Numerics;

namespace Hedgerow;

/// <summary>
/// A virtual list. It creates only as many rows as are visible at once, and a few more, and reuses those that leave the view.
/// An entry that stays in view keeps its row, even if entries above it change: otherwise a button could change its meaning under the pointer.
/// Add the list to the node of a scroll view. A new type of list takes one line:
/// <c>sealed class LoopList_X() : LoopListBase&lt;XData, Sol_X&gt;(static x => x.id);</c>
/// </summary>
/// <param name="identity">Returns what identifies a value, if the server sends new objects for it. Without it, values are compared for equality.</param>
public abstract partial class LoopListBase<TData, TItem>(Func<TData, object?>? identity = null)
    : Component, ILoopListBase<TData> where TItem : LoopItemBase<TData>, IWidget, new()
{
    /// <summary>Number of rows in addition to those that are visible at once.</summary>
    const int SpareRows = 4;

    readonly List<LoopItemBaseData<TData>> _itemDatas = [];
    readonly List<TItem> _itemList = [];

    /// <summary>Unused rows. A row that has just been hidden is reused last, so that it doesn't reappear in its old place.</summary>
    readonly Queue<TItem> _inactiveItems = [];
    readonly List<LoopItemBaseData<TData>> _activeItemDataList = [];

    MyScrollRect _listView = null!;
    Vector2 _loopListSize, _minItemSize, _extraArea, _dragBeginAnchorPos;
    float _spacing;
    bool _isInit;

    /// <summary>Called for every click on a row, with the name of the button.</summary>
    public Action<TItem, string>? HandleItemClick { get; set; }

    /// <summary>Called when the content moves, with the distance since the last call.</summary>
    public Action<Vector2>? OnValueChanged { get; set; }

    /// <summary>Called when the content moves, with the distance since the last drag started.</summary>
    public Action<Vector2>? OnDragDistance { get; set; }

    public Action<PointerEvent>? OnBeginDrag { get; set; }
    public Action<PointerEvent>? OnDrag { get; set; }
    public Action<PointerEvent>? OnEndDrag { get; set; }

    public virtual ELoopListType LoopType => ELoopListType.Vertical;

    public Vector2 LoopListSize => _loopListSize;

    public IReadOnlyList<LoopItemBaseData<TData>> ItemDatas => _itemDatas;

    /// <summary>The entries in view.</summary>
    public IReadOnlyList<LoopItemBaseData<TData>> ActiveItemDataList => _activeItemDataList;

    /// <summary>Not cached, because the player can resize the window at any time.</summary>
    Vector2 _showSize => Node.Box!.Size;

    bool IsVertical => LoopType == ELoopListType.Vertical;

    Box Content => _listView.Content!.Box!;

    /// <summary>The number of rows that a list creates.</summary>
    public static int CountRows(float viewLength, float minItemLength, float spacing = 0) => (int)(viewLength / (spacing + minItemLength)) + SpareRows;

    /// <summary>Fills the list and scrolls to its start.</summary>
    /// <param name="minItemSize">The smallest size of a row.</param>
    /// <param name="extraArea">Extra space after the last row.</param>
    public void InitLoopList(List<LoopItemBaseData<TData>>? datas, Vector2 minItemSize, float spacing, Vector2 extraArea)
    {
        CheckInit();
        if (datas is null)
        {
            Refuse("begin", NoValue);
            return;
        }
        (_minItemSize, _spacing, _extraArea) = (minItemSize, spacing, extraArea);
        GoTo(Vector2.Zero);
        UpdateLoopList(datas, Vector2.Zero);
    }

    /// <summary>Fills the list with values whose rows all have the same size.</summary>
    public void InitLoopList(IEnumerable<TData>? datas, Vector2 itemSize, float spacing, Vector2 extraArea)
    {
        _minItemSize = itemSize;
        InitLoopList(datas is null ? null : Wrap(datas), itemSize, spacing, extraArea);
    }

    /// <summary>Replaces the entries. The list keeps its scroll position.</summary>
    public void UpdateLoopList(IReadOnlyList<LoopItemBaseData<TData>>? itemDatas) => UpdateLoopList(itemDatas, Content.Offset);

    public void UpdateLoopList(IEnumerable<TData> datas) => UpdateLoopList(Wrap(datas));

    public void UpdateLoopList(IReadOnlyList<LoopItemBaseData<TData>>? itemDatas, Vector2 anchorPosition)
    {
        CheckInit();
        if (itemDatas is null)
        {
            Refuse("change", NoValue);
            return;
        }
        if (itemDatas != _itemDatas)
        {
            _itemDatas.Clear();
            _itemDatas.AddRange(itemDatas);
            Arrange();
            ReuseRows(anchorPosition);
        }
        UpdateLoopList(anchorPosition);
    }

    /// <summary>Updates the layout and the visible rows for a position of the content.</summary>
    public void UpdateLoopList(Vector2 anchorPosition)
    {
        CheckInit();
        Arrange();
        InitItemList();
        RefreshList(anchorPosition);
    }

    /// <summary>Assigns rows to the entries that come into view, and frees the rows of those that have left it.</summary>
    public void RefreshList(Vector2 anchorPosition)
    {
        CalculateActiveItems(anchorPosition);
        foreach (TItem item in _itemList)
            if (item.IsActive && (item.LoopData is not { } data || !IsInView(data))) HideItemObj(item);
        // Binding a row may change its size, and with it the entries in view. That would break a foreach loop.
        for (int i = 0; i < _activeItemDataList.Count; i++)
            if (!_activeItemDataList[i].IsActive && FreeItem() is { } item) RefreshItem(item, _activeItemDataList[i]);
        for (int i = 0; i < _activeItemDataList.Count; i++) _activeItemDataList[i].ItemBase?.CheckItemHalfArea(anchorPosition);
        DoFloatItemCheck(forceRefresh: false);
    }

    public void RefreshItem(TItem? item, LoopItemBaseData<TData>? data)
    {
        if (item is null || data is null) Refuse("show a row", NoValue);
        else
        {
            item.InitData(data, this);
            OnRefreshItem(data);
        }
    }

    public void StopMovement()
    {
        CheckInit();
        _listView.Stop();
    }

    protected override void Created() => CheckInit();

    protected virtual void OnInit() { }

    /// <summary>Creates a row below the content, from the template of the same name.</summary>
    protected virtual TItem? CreateItem(Node parent) => WidgetFactory.Initialization<TItem>(parent);

    protected virtual void OnRefreshItem(LoopItemBaseData<TData> data) { }

    protected virtual void HandleOnBeginDrag(PointerEvent e)
    {
        _dragBeginAnchorPos = Content.Offset;
        OnBeginDrag?.Invoke(e);
    }

    protected virtual void HandleOnDrag(PointerEvent e) => OnDrag?.Invoke(e);

    protected virtual void HandleOnEndDrag(PointerEvent e) => OnEndDrag?.Invoke(e);

    void CheckInit()
    {
        if (_isInit) return;
        _isInit = true;
        _listView = Node.Get<MyScrollRect>() ?? throw new InvalidOperationException($"'{Node.Path}' needs a MyScrollRect with a content for its list");
        _listView.Changed += HandleOnValueChanged;
        _listView.OnBeginDragEvent += HandleOnBeginDrag;
        _listView.OnDragEvent += HandleOnDrag;
        _listView.OnEndDragEvent += HandleOnEndDrag;
        Content.Pivot = Content.AnchorMin = Content.AnchorMax = Start;
        OnInit();
    }

    /// <summary>Anchor of the first row, as a fraction of the content's size.</summary>
    Vector2 Start => IsVertical ? new Vector2(0.5f, 1) : new Vector2(0, 0.5f);

    /// <summary>Calculates the index and position of each entry and the size of the content.</summary>
    void Arrange()
    {
        float length = _listView.SpaceBefore;
        for (int i = 0; i < _itemDatas.Count; i++)
        {
            LoopItemBaseData<TData> data = _itemDatas[i];
            data.Index = i;
            float size = Along(data.ItemSize), middle = length + size / 2;
            data.AnchorPos = IsVertical ? new Vector2(0, -middle) : new Vector2(middle, 0);
            data.ItemBase?.LoadPosInfo();
            length += size + _spacing;
        }
        length = MathF.Max(length - _spacing, 0);
        _loopListSize = IsVertical ? new Vector2(_showSize.X, length) : new Vector2(length, _showSize.Y);
        Content.Size = _loopListSize + _extraArea;
    }

    void InitItemList()
    {
        int count = CountRows(Along(_showSize), Along(_minItemSize), _spacing);
        while (_itemList.Count < count && MakeItem() is { } item) HideItemObj(item);
    }

    /// <summary>Keeps rows in place when values are replaced: each row gets the new entry that means the same as its old one.</summary>
    void ReuseRows(Vector2 anchorPosition)
    {
        CalculateActiveItems(anchorPosition);
        foreach (TItem item in _itemList)
            if (item.LoopData is { } old && _activeItemDataList.Find(entry => (entry == old || !entry.IsActive) && IsSame(entry.Data, old.Data)) is { } same)
                RefreshItem(item, same);
    }

    bool IsSame(TData one, TData other) =>
        identity is null ? EqualityComparer<TData>.Default.Equals(one, other) : Equals(identity(one), identity(other));

    TItem? MakeItem()
    {
        if (CreateItem(_listView.Content!) is not { } item) return null;
        Box box = item.Node.Box!;
        box.AnchorMin = box.AnchorMax = Start;
        item.HandleClick = (row, tag) => HandleItemClick?.Invoke((TItem)row, tag);
        _itemList.Add(item);
        return item;
    }

    /// <summary>Returns an unused row. Creates one if there is none, which happens if rows are smaller than the given minimum size.</summary>
    TItem? FreeItem() => _inactiveItems.TryDequeue(out TItem? item) ? item : MakeItem();

    void HideItemObj(TItem item)
    {
        item.Show(false);
        _inactiveItems.Enqueue(item);
    }

    void CalculateActiveItems(Vector2 anchorPosition)
    {
        _activeItemDataList.Clear();
        float start = Scrolled(anchorPosition), end = start + Along(_showSize);
        foreach (LoopItemBaseData<TData> data in _itemDatas)
        {
            // Each row includes half of the gap on both sides.
            float depth = Depth(data), half = (Along(data.ItemSize) + _spacing) / 2;
            if (depth - half > end) return;
            if (depth + half >= start) _activeItemDataList.Add(data);
        }
    }

    /// <summary>The entries in view are consecutive, so comparing with the first and the last is enough.</summary>
    bool IsInView(LoopItemBaseData<TData> data) =>
        _activeItemDataList.Count > 0 && data.Index >= _activeItemDataList[0].Index
            && data.Index <= _activeItemDataList[^1].Index && _itemDatas[data.Index] == data;

    void HandleOnValueChanged()
    {
        RefreshList(Content.Offset);
        OnValueChanged?.Invoke(_listView.ContentDeltaAnchoredPosition);
        OnDragDistance?.Invoke(Content.Offset - _dragBeginAnchorPos);
    }

    /// <summary>Distance from the start of the content to the middle of an entry.</summary>
    float Depth(LoopItemBaseData<TData> data) => IsVertical ? -data.AnchorPos.Y : data.AnchorPos.X;

    /// <summary>The scroll distance at a position of the content.</summary>
    float Scrolled(Vector2 anchorPosition) => IsVertical ? anchorPosition.Y : -anchorPosition.X;

    float Along(Vector2 size) => IsVertical ? size.Y : size.X;

    List<LoopItemBaseData<TData>> Wrap(IEnumerable<TData> datas) =>
        [.. datas.Select((data, index) => new LoopItemBaseData<TData> { Data = data, ItemSize = _minItemSize, Index = index })];
}
