namespace Hedgerow;

/// <summary>An award on the page that celebrates it.</summary>
public sealed class Sol_Award : AwardObjBase, IWidget;

/// <summary>An award that comes out of a reward box.</summary>
public sealed class Sol_Award_AwardBox : AwardObjBase, IWidget;

/// <summary>Something that was bought, on its way to its counter.</summary>
public sealed class Sol_Award_ShopBuy : AwardObjBase, IWidget;
