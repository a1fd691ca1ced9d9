namespace MatchThree;

/// <summary>An obstacle, cover, container or piece of machinery in a cell. Its kind tells most of it; classes add what is special.</summary>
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

    /// <summary>Points of one hit.</summary>
    public int MatchBaseScore { get; }

    /// <summary>The layer of the cell that the item takes.</summary>
    public OrderTypeEnum OrderType => kind.Layer;

    /// <summary>Nothing falls into or through the cell.</summary>
    public bool IsOccupyTerrain => kind.Has(ItemTrait.TakesCell);

    /// <summary>As a cover: pieces don't fall through the cell, and collectables don't leave from under it.</summary>
    public bool IsForbidPiecesDrop => kind.Has(ItemTrait.StopsDrops);

    public bool IsMultiLinkItem => this is ItemMultiLink;

    /// <summary>A special effect that reaches the item hits it.</summary>
    public bool itemNeedEffectMatch() => kind.Has(ItemTrait.HitByEffect);

    /// <summary>An ordinary match of that colour next to the item hits it.</summary>
    public virtual bool itemNeedPiecesRoundMatch(PiecesType matchType) => kind.Has(ItemTrait.HitByMatch);

    /// <summary>A special effect that cleared a neighbour of that colour hits it.</summary>
    public virtual bool itemNeedEffectRoundMatch(MatchTypeEnum matchType, PiecesType piecesType) =>
        kind.Has(ItemTrait.HitByNeighbour) || (matchType == MatchType_Color && kind.Has(ItemTrait.HitByColour));

    /// <summary>Jam never spreads into the cell.</summary>
    public bool getBreakJamSpread() => kind.Has(ItemTrait.StopsJam);

    /// <summary>It stands, but no hit does anything to it any more.</summary>
    public virtual bool IsSpent => false;

    /// <summary>Fish like to aim at it now.</summary>
    public virtual bool isFishFirstMatchTarget() => kind.Has(ItemTrait.FishTarget) && isMatchStateNone();

    /// <summary>The item travels with the piece under it.</summary>
    public bool isAttachPieces() => kind.Has(ItemTrait.RidesPiece);

    /// <summary>Seconds from the last hit until the item is gone.</summary>
    public float itemMatchProcessTime() => kind.BreakTime?.Invoke() ?? 0;

    /// <summary>Seconds in which it shakes off further hits after one that it survived.</summary>
    public float itemMatchRecoverTime() => kind.RecoverTime?.Invoke() ?? 0;

    /// <summary>Takes one hit; false when the item refuses it and nothing changed.</summary>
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
