namespace MatchThree;

/// <summary>An obstacle, cover, container or machine in a cell. Its kind defines most of its properties; subclasses add special behaviour.</summary>
public abstract class ItemBase : BlockBase
{
    readonly ItemKind kind;

    protected ItemBase(ItemTypeEnum itemType, int level)
    {
        kind = ItemKind.Of(itemType);
        BlockType = Block_Item;
        ItemType = itemType;
        ElementType = kind.Element;
        ItemLevel = level;
        MatchBaseScore = kind.Score?.Invoke() ?? 0;
    }

    protected ItemBase(ItemTypeEnum itemType, int level, int column, int row) : this(itemType, level)
    {
        Column = column;
        Row = row;
    }

    public ItemTypeEnum ItemType { get; }

    /// <summary>The points for one hit.</summary>
    public int MatchBaseScore { get; }

    /// <summary>The layer of the cell that the item occupies.</summary>
    public OrderTypeEnum OrderType => kind.Layer;

    /// <summary>Whether the item keeps anything from falling into or through its cell.</summary>
    public bool IsOccupyTerrain => kind.Has(ItemTrait.BlocksCell);

    /// <summary>Whether the item, as a cover, keeps pieces from falling through its cell and collectable pieces from leaving the board there.</summary>
    public bool IsForbidPiecesDrop => kind.Has(ItemTrait.StopsDrops);

    public bool IsMultiLinkItem => this is ItemMultiLink;

    /// <summary>Whether a special effect that reaches the item hits it.</summary>
    public bool itemNeedEffectMatch() => kind.Has(ItemTrait.HitByEffect);

    /// <summary>Whether an ordinary match of this colour next to the item hits it.</summary>
    public virtual bool itemNeedPiecesRoundMatch(PiecesType matchType) => kind.Has(ItemTrait.HitByMatch);

    /// <summary>Whether a special effect that has cleared a neighbour of this colour hits the item.</summary>
    public virtual bool itemNeedEffectRoundMatch(MatchTypeEnum matchType, PiecesType piecesType) =>
        kind.Has(ItemTrait.HitByNeighbour) || (matchType == MatchType_Color && kind.Has(ItemTrait.HitByColour));

    /// <summary>Whether the item keeps jam from spreading into its cell.</summary>
    public bool getBreakJamSpread() => kind.Has(ItemTrait.StopsJam);

    /// <summary>Whether the item is still there, but hits no longer have any effect on it.</summary>
    public virtual bool IgnoresHits => false;

    /// <summary>Whether fish currently prefer the item as a target.</summary>
    public virtual bool isFishFirstMatchTarget() => kind.Has(ItemTrait.FishTarget) && isMatchStateNone();

    /// <summary>Whether the item moves with the piece under it.</summary>
    public bool isAttachPieces() => kind.Has(ItemTrait.MovesWithPiece);

    /// <summary>Seconds from the last hit until the item disappears.</summary>
    public float itemMatchProcessTime() => kind.BreakTime?.Invoke() ?? 0;

    /// <summary>Seconds for which the item ignores further hits after one that it survived.</summary>
    public float itemMatchRecoverTime() => kind.RecoverTime?.Invoke() ?? 0;

    /// <summary>Applies one hit. Returns false if the item ignores it and nothing has changed.</summary>
    public virtual bool itemMatchDecreaseLevel(int decreaseLevel, MatchInfoDef matchInfo)
    {
        if (ItemLevel <= 0) return false;

        ItemLevel = Math.Max(ItemLevel - decreaseLevel, 0);
        if (ItemLevel == 0) intoMatching();
        itemIntoMatchRecover();
        return true;
    }

    public void itemIntoMatchRecover()
    {
        float time = itemMatchRecoverTime();
        if (!isMatchStateNone() || time <= 0.00001f) return;
        MatchRecoverState = MatchRecover_Ing;
        MatchRecoverTime = time;
    }

    protected void intoMatching()
    {
        MatchState = MatchState_Matching;
        MatchProcessTime = itemMatchProcessTime();
    }
}
