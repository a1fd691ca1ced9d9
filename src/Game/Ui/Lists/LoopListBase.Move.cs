using System.Numerics;

namespace Hedgerow;

/// <summary>Scrolls to entries, and keeps the player's own row visible.</summary>
public abstract partial class LoopListBase<TData, TItem>
{
    const float DefaultMoveTime = 0.2f;

    /// <summary>The pop-up animation of rows: initial scale, duration, and delay from one row to the next.</summary>
    const float PopUpFrom = 0.86f, PopUpTime = 0.28f, PopUpInterval = 0.035f;

    Node? _floatObj;
    Action<bool>? _handleOnFloatObjActiveChange;
    LoopItemBaseData<TData>? floating;

    public void ToFirst() => ToTargetPos(0);

    public void ToLast() => ToTargetPos(_itemDatas.Count - 1);

    public void ToTargetPos(TData data)
    {
        if (Known(data, "scroll to a row") is { } entry) ToTargetPos(entry.Index);
    }

    /// <summary>Scrolls an entry to the middle of the view, or as close to it as the list allows.</summary>
    /// <param name="complete">Called when the animation has ended, or when the player interrupts it by touching the list.</param>
    public void ToTargetPos(int index, bool isAni = false, float moveTime = DefaultMoveTime, Action? complete = null)
    {
        if (!IsIn(index, "scroll to a row")) return;
        float target = Depth(_itemDatas[index]) - Along(_showSize) / 2;
        Vector2 position = GetContentFormatAnchorPos(IsVertical ? new Vector2(0, target) : new Vector2(-target, 0));
        if (isAni)
        {
            _listView.Glide(position, moveTime, complete);
            return;
        }
        GoTo(position);
        RefreshList(position);
    }

    /// <summary>Plays the pop-up animation on the visible rows, one after another. For lists that the player has just opened.</summary>
    public void PopUp()
    {
        List<TItem> rows = GetSortedActiveItemList();
        for (int i = 0; i < rows.Count; i++)
        {
            rows[i].Node.Scale = new Vector2(PopUpFrom);
            rows[i].Node.ScaleTo(1, PopUpTime).Ease(Eases.OutBack).After(i * PopUpInterval);
        }
    }

    /// <summary>Clamps a position of the content to the scrollable range.</summary>
    public Vector2 GetContentFormatAnchorPos(Vector2 anchorPosition)
    {
        float at = Math.Clamp(Scrolled(anchorPosition), 0, MathF.Max(Along(Content.Size) - Along(_showSize), 0));
        return IsVertical ? anchorPosition with { Y = at } : anchorPosition with { X = -at };
    }

    /// <summary>The rows in use, in the order of their creation.</summary>
    public List<TItem> GetActiveItemList()
    {
        CheckInit();
        return _itemList.FindAll(item => item.IsActive);
    }

    /// <summary>The rows in use, in the order of their entries.</summary>
    public List<TItem> GetSortedActiveItemList() => [.. GetActiveItemList().OrderBy(item => item.LoopData?.Index)];

    /// <summary>Shows a copy of a row until the list is scrolled as far as the row itself.</summary>
    /// <param name="floatObj">The copy, which has a fixed position.</param>
    /// <param name="onFloatObjActiveChange">Called when the copy is shown or hidden.</param>
    public void FloatItem(TData data, Node? floatObj, Action<bool>? onFloatObjActiveChange = null)
    {
        if (floatObj is null)
        {
            Refuse("float a row", NoValue);
            return;
        }
        if (Known(data, "float a row") is not { } entry) return;
        (floating, _floatObj, _handleOnFloatObjActiveChange) = (entry, floatObj, onFloatObjActiveChange);
        DoFloatItemCheck(forceRefresh: true);
    }

    /// <summary>Hides the copy and stops tracking its row, for example because the row is no longer in the list.</summary>
    public void FloatItemSetNull()
    {
        if (_floatObj.Exists() && _floatObj.IsActive)
        {
            _floatObj.IsActive = false;
            _handleOnFloatObjActiveChange?.Invoke(false);
        }
        _floatObj = null;
    }

    /// <summary>Stops all movement and sets the position of the content. A drag in progress continues from there.</summary>
    void GoTo(Vector2 position)
    {
        StopMovement();
        _listView.ManuallyChangeContentAnchoredPosition(position - Content.Offset);
    }

    void DoFloatItemCheck(bool forceRefresh)
    {
        if (!_floatObj.Exists() || floating is null) return;
        // The scroll position at which the row lies exactly below its copy. It depends on the size of the window.
        Vector2 copy = Node.ToLocal(_floatObj.WorldPosition);
        float trigger = Depth(floating) - (IsVertical ? Node.Box!.Max.Y - copy.Y : copy.X - Node.Box!.Min.X);
        bool isShown = Scrolled(Content.Offset) < trigger;
        if (_floatObj.IsActive == isShown && !forceRefresh) return;
        _floatObj.IsActive = isShown;
        _handleOnFloatObjActiveChange?.Invoke(isShown);
    }
}
