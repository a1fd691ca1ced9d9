namespace MatchThree;

/// <summary>
/// An item over several cells: one object a cell, all linked to the first, the anchor. The anchor keeps the level and
/// the states for all of them, unless the kind keeps them in every cell.
/// </summary>
public abstract class ItemMultiLink : ItemBase
{
    readonly List<ItemMultiLink> linkedList = [];
    readonly List<ItemMultiLink> allObjectList = [];

    protected ItemMultiLink(ItemTypeEnum itemType, int level, ItemMultiLink? realityObject, SquareCornerTypeEnum cornerType = SquareCorner_None)
        : base(itemType, level)
    {
        // Only now: until here the object keeps its own level.
        RealityObject = realityObject;
        CornerType = cornerType;
        if (realityObject == null) allObjectList.Add(this);
    }

    /// <summary>The anchor that this part belongs to; none on the anchor itself.</summary>
    public ItemMultiLink? RealityObject { get; }

    public SquareCornerTypeEnum CornerType { get; }

    public override int ItemLevel
    {
        get => Keeper == this ? base.ItemLevel : Keeper.ItemLevel;
        set
        {
            if (Keeper == this) base.ItemLevel = value;
            else Keeper.ItemLevel = value;
        }
    }

    /// <summary>The level and the states are one for all cells.</summary>
    protected virtual bool IsOneBlock => true;

    ItemMultiLink Keeper => IsOneBlock && RealityObject != null ? RealityObject : this;

    public override bool isMatchStateNone() => Keeper.MatchState == MatchState_None;
    public override bool isMatchRecoverStateNone() => Keeper.MatchRecoverState == MatchRecover_None;

    public bool isReality() => RealityObject == null;

    public void addLinkedObject(ItemMultiLink obj)
    {
        linkedList.Add(obj);
        allObjectList.Add(obj);
    }

    /// <summary>The parts, without the anchor.</summary>
    public List<ItemMultiLink> getLinkedObject() => RealityObject?.getLinkedObject() ?? linkedList;

    /// <summary>The anchor and its parts.</summary>
    public List<ItemMultiLink> getAllObject() => RealityObject?.getAllObject() ?? allObjectList;

    /// <summary>The whole item starts to break.</summary>
    public void allIntoMatching()
    {
        foreach (ItemMultiLink obj in getAllObject()) obj.intoMatching();
    }

    public override void onDelete()
    {
        linkedList.Clear();
        allObjectList.Clear();
    }
}
