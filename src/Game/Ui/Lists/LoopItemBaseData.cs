using System.Numerics;

namespace Hedgerow;

public enum ELoopListType { Vertical, Horizontal }

/// <summary>An entry of a virtual list: the caller's value, and the size and position of its row.</summary>
public sealed class LoopItemBaseData<T>
{
    /// <summary>The given size at first, later the measured size of the row.</summary>
    public Vector2 ItemSize;

    public int Index;

    /// <summary>Free for use by the rows. The list ignores it.</summary>
    public float CurValue;

    /// <summary>Position of the row's centre in the content.</summary>
    public Vector2 AnchorPos;
    public ELoopListType Type;
    public T Data = default!;

    /// <summary>The row that shows the entry at the moment, or null.</summary>
    public LoopItemBase<T>? ItemBase { get; private set; }

    public bool IsActive => ItemBase is not null;

    public void SetItemBase(LoopItemBase<T>? itemBase) => ItemBase = itemBase;
}
