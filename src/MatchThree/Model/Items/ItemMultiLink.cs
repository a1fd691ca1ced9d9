namespace MatchThree;

/// <summary>
/// An item over several cells, with one object per cell. All objects are linked to the first one, the anchor. It stores the
/// level and the states for all of them, unless the kind of item has separate ones in every cell.
/// </summary>
public abstract class ItemMultiLink : ItemBase
{
    readonly List<ItemMultiLink> linkedList = [];
    readonly List<ItemMultiLink> allObjectList = [];

    protected ItemMultiLink(ItemTypeEnum itemType, int level, ItemMultiLink? realityObject, SquareCornerTypeEnum cornerType = SquareCorner_None)
        : base(itemType, level)
    {
        // Set after the base constructor has run, which must store the level in this object and not in the anchor.
        RealityObject = realityObject;
        CornerType = cornerType;
        if (realityObject == null) allObjectList.Add(this);
    }

    /// <summary>The anchor that this part belongs to; null for the anchor itself.</summary>
    public ItemMultiLink? RealityObject { get; }

    public SquareCornerTypeEnum CornerType { get; }

    public override int ItemLevel
    {
        get => StateOwner == this ? base.ItemLevel : StateOwner.ItemLevel;
        set
        {
            if (StateOwner == this) base.ItemLevel = value;
            else StateOwner.ItemLevel = value;
        }
    }

    /// <summary>Whether all cells share one level and the same states.</summary>
    protected virtual bool SharesState => true;

    ItemMultiLink StateOwner => SharesState && RealityObject != null ? RealityObject : this;

    public override bool isMatchStateNone() => StateOwner.MatchState == MatchState_None;
    public override bool isMatchRecoverStateNone() => StateOwner.MatchRecoverState == MatchRecover_None;

    public bool isReality() => RealityObject == null;

    public void addLinkedObject(ItemMultiLink obj)
    {
        linkedList.Add(obj);
        allObjectList.Add(obj);
    }

    /// <summary>The parts without the anchor.</summary>
    public List<ItemMultiLink> getLinkedObject() => RealityObject?.getLinkedObject() ?? linkedList;

    /// <summary>The anchor and its parts.</summary>
    public List<ItemMultiLink> getAllObject() => RealityObject?.getAllObject() ?? allObjectList;

    /// <summary>Makes all parts of the item start to break.</summary>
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
