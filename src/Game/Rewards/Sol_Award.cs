namespace Hedgerow;

/// <summary>An award at the moment when the player gets it. The more coins, the larger their heap.</summary>
public abstract class WonAward : AwardObjBase
{
    static readonly (int From, string Picture)[] Heaps = [(1000, "coins_4"), (200, "coins_3"), (30, "coins_2"), (0, "coins_1")];

    protected override string Picture => Award.Id == ItemId.Gold ? Array.Find(Heaps, heap => Award.Count >= heap.From).Picture ?? base.Picture : base.Picture;
}

/// <summary>An award on the page that celebrates it.</summary>
public sealed class Sol_Award : WonAward, IWidget;

/// <summary>An award that comes out of a reward box.</summary>
public sealed class Sol_Award_AwardBox : WonAward, IWidget;

/// <summary>Something that was bought, on its way to its counter.</summary>
public sealed class Sol_Award_ShopBuy : WonAward, IWidget;

/// <summary>Something in a pack of the coin store. There is no room for how long it lasts.</summary>
public sealed class Sol_Award_GoldStore : AwardObjBase, IWidget;

/// <summary>Something in the pack for newcomers.</summary>
public sealed class Sol_Award_Polling_NoobLimitPack : AwardObjBase, IWidget;

/// <summary>Something in a pack that is sold for a time.</summary>
public sealed class Sol_Award_LimitPack : AwardObjBase, IWidget;

/// <summary>Something in the pack that brings a lost level back.</summary>
public sealed class Sol_Award_Reborn : AwardObjBase, IWidget;

/// <summary>A daily gift for friends of the garden.</summary>
public sealed class Sol_Award_VIP : AwardObjBase, IWidget;

/// <summary>What a place in the team's treasure wins.</summary>
public sealed class Sol_Award_TeamCollection : AwardObjBase, IWidget;
