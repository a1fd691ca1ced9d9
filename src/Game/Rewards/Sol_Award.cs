namespace Hedgerow;

/// <summary>An award on the page that celebrates it.</summary>
public sealed class Sol_Award : AwardObjBase, IWidget;

/// <summary>An award that comes out of a reward box.</summary>
public sealed class Sol_Award_AwardBox : AwardObjBase, IWidget;

/// <summary>Something that was bought, on its way to its counter.</summary>
public sealed class Sol_Award_ShopBuy : AwardObjBase, IWidget;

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
