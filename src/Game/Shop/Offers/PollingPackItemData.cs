namespace Hedgerow;

/// <summary>The resource that the player has run out of when offers are shown.</summary>
public enum EPollingPos { BattleReborn_Step, EnergyStore_Energy }

/// <summary>The types of offers in the carousel.</summary>
public enum EPollingPackType { None, NoobLimitPack, RebornPack, BattlePass }

/// <summary>Describes the page below which the carousel appears.</summary>
/// <param name="HasOnlyNeeded">Whether to show only the pack that includes what the player has run out of.</param>
public sealed record PackPollingData(EPollingPos PollingPos, int SortingOrder, bool IsHardLevel = false, bool HasOnlyNeeded = false);

/// <summary>An offer in the carousel, and where it appears.</summary>
public sealed record PollingPackItemData(EPollingPackType PollingPackType, ShopInfo ShopInfo, PackPollingData Page)
{
    /// <summary>Position in the carousel.</summary>
    public int Index { get; init; }

    public EPollingPos PollingPos => Page.PollingPos;
    public int SortingOrder => Page.SortingOrder;
    public bool IsHardLevel => Page.IsHardLevel;

    public bool IsInBattle { get; } = BattleHelper.IsInBattle;
}

/// <summary>The card of an offer in the carousel.</summary>
public interface IPollingPack
{
    Node Node { get; }

    /// <summary>Shows an offer, and lets the player buy it.</summary>
    void Load(PollingPackItemData pack);
}
