using System.Numerics;

namespace Hedgerow;

/// <summary>How the list goes to an entry, and how the player's own row stays in sight.</summary>
public abstract partial class LoopListBase<TData, TItem>
{
    const float UsualMoveTime = 0.2f;

    /// <summary>How a row pops up: from which size, how long it takes, and how much later the next one begins.</summary>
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

    /// <summary>Brings an entry to the middle of the view, as far as the list reaches.</summary>
    /// <param name="complete">Called when it has glided there, or the player has taken hold of the list.</param>
    public void ToTargetPos(int index, bool isAni = false, float moveTime = UsualMoveTime, Action? complete = null)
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

    /// <summary>Lets the rows in view pop up one after the other, for a list that the player has just opened.</summary>
    public void PopUp()
    {
        List<TItem> rows = GetSortedActiveItemList();
        for (int i = 0; i < rows.Count; i++)
        {
            rows[i].Node.Scale = new Vector2(PopUpFrom);
            rows[i].Node.ScaleTo(1, PopUpTime).Ease(Eases.OutBack).After(i * PopUpInterval);
        }
    }

    /// <summary>A position of the content, brought into the range that can be scrolled.</summary>
    public Vector2 GetContentFormatAnchorPos(Vector2 anchorPosition)
    {
        float at = Math.Clamp(Scrolled(anchorPosition), 0, MathF.Max(Along(Content.Size) - Along(_showSize), 0));
        return IsVertical ? anchorPosition with { Y = at } : anchorPosition with { X = -at };
    }

    /// <summary>The rows in use, in the order in which they were made.</summary>
    public List<TItem> GetActiveItemList()
    {
        CheckInit();
        return _itemList.FindAll(item => item.IsActive);
    }

    /// <summary>The rows in use, from the first entry to the last.</summary>
    public List<TItem> GetSortedActiveItemList() => [.. GetActiveItemList().OrderBy(item => item.LoopData?.Index)];

    /// <summary>Shows a copy of one row as long as the list is not scrolled as far as that row.</summary>
    /// <param name="floatObj">The copy, where it stays.</param>
    /// <param name="onFloatObjActiveChange">Told when it is shown or hidden.</param>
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

    public void FloatItemSetNull() => _floatObj = null;

    /// <summary>Brings the content to a place where it stays. A player who drags it goes on from there.</summary>
    void GoTo(Vector2 position)
    {
        StopMovement();
        _listView.ManuallyChangeContentAnchoredPosition(position - Content.Offset);
    }

    void DoFloatItemCheck(bool forceRefresh)
    {
        if (!_floatObj.Exists() || floating is null) return;
        // Where the row lies under its copy, in a window of this size.
        Vector2 copy = Node.ToLocal(_floatObj.WorldPosition);
        float trigger = Depth(floating) - (IsVertical ? Node.Box!.Max.Y - copy.Y : copy.X - Node.Box!.Min.X);
        bool isShown = Scrolled(Content.Offset) < trigger;
        if (_floatObj.IsActive == isShown && !forceRefresh) return;
        _floatObj.IsActive = isShown;
        _handleOnFloatObjActiveChange?.Invoke(isShown);
    }
}
