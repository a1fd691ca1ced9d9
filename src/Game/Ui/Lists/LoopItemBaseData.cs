using System.Numerics;

namespace Hedgerow;

public enum ELoopListType { Vertical, Horizontal }

/// <summary>One entry of a long list: the caller's value, and the size and place that a row for it has.</summary>
public sealed class LoopItemBaseData<T>
{
    /// <summary>As given at first; afterwards as the row measures.</summary>
    public Vector2 ItemSize;

    /// <summary>Its place among the entries.</summary>
    public int Index;

    /// <summary>For the rows; the list leaves it alone.</summary>
    public float CurValue;

    /// <summary>Where the middle of its row stands in the content.</summary>
    public Vector2 AnchorPos;
    public ELoopListType Type;
    public T Data = default!;

    /// <summary>The row that shows it now.</summary>
    public LoopItemBase<T>? ItemBase { get; private set; }

    public bool IsActive => ItemBase is not null;

    public void SetItemBase(LoopItemBase<T>? itemBase) => ItemBase = itemBase;
}
