namespace Hedgerow;

/// <summary>An award that the player has just received. The more coins it has, the larger the heap in its image.</summary>
public abstract class WonAward : AwardObjBase
{
    static readonly (int From, string Picture)[] Heaps = [(1000, "coins_4"), (200, "coins_3"), (30, "coins_2"), (0, "coins_1")];

    protected override string Picture => Award.Id == ItemId.Gold ? Array.Find(Heaps, heap => Award.Count >= heap.From).Picture ?? base.Picture : base.Picture;
}

/// <summary>An award on the page that presents it.</summary>
public sealed class Sol_Award : WonAward, IWidget;

/// <summary>An award that comes out of an award box.</summary>
public sealed class Sol_Award_AwardBox : WonAward, IWidget;

/// <summary>A purchased item on its way to its counter.</summary>
public sealed class Sol_Award_ShopBuy : WonAward, IWidget;

/// <summary>An item in a pack of the coin store. There is no space to show its duration.</summary>
public sealed class Sol_Award_GoldStore : AwardObjBase, IWidget;

/// <summary>An item in the pack for newcomers.</summary>
public sealed class Sol_Award_Polling_NoobLimitPack : AwardObjBase, IWidget;

/// <summary>An item in a pack that is sold for a limited time.</summary>
public sealed class Sol_Award_LimitPack : AwardObjBase, IWidget;

/// <summary>An item in the pack that lets the player continue a lost level.</summary>
public sealed class Sol_Award_Reborn : AwardObjBase, IWidget;

/// <summary>A daily gift for friends of the garden.</summary>
public sealed class Sol_Award_VIP : AwardObjBase, IWidget;

/// <summary>The award for a rank in the team treasure.</summary>
public sealed class Sol_Award_TeamCollection : AwardObjBase, IWidget;

/// <summary>An award in a letter.</summary>
public sealed class Sol_Award_Email : WonAward, IWidget;
