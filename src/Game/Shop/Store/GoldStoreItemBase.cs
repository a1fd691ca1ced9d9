namespace Hedgerow;

/// <summary>What an entry of the shop looks like. Each has one button.</summary>
public abstract class GoldStoreItemBase : Component
{
    [Node("Tran_Content/Btn_Buy")] protected MyButton Btn_Buy = null!;

    /// <summary>The button was pressed.</summary>
    public Action? HandleClick { get; set; }

    public void OnLoadedUIObj() => Btn_Buy.Clicked += () => HandleClick?.Invoke();

    /// <param name="row">What is sold; none for an entry that sells nothing.</param>
    public virtual void InitData(ShopInfo? row)
    {
        if (row is not null && Btn_Buy.Node.Find("Txt_Price")?.Get<Label>() is { } price) price.Text = row.PriceText();
    }
}

/// <summary>Leads from the few things that a player sees in a level to all the others.</summary>
public sealed class Sol_GoldStoreItem_MoreChoice : GoldStoreItemBase, IWidget;

/// <summary>Leads to the free gifts.</summary>
public sealed class Sol_GoldStoreItem_Ads : GoldStoreItemBase, IWidget;

/// <summary>The season pass: what its owners have, with the player's own head in the golden frame.</summary>
public sealed class Sol_GoldStoreItem_BattlePass : GoldStoreItemBase, IWidget;

/// <summary>Coins and nothing else.</summary>
public sealed class Sol_GoldStoreItem_SingleGold : GoldStoreItemBase, IWidget
{
    [Node("Tran_Content/Img_Icon")] Image Img_Icon = null!;
    [Node("Tran_Content/Txt_Num")] Label Txt_Num = null!;

    public override void InitData(ShopInfo? row)
    {
        base.InitData(row);
        Img_Icon.ShowLogo(row!);
        Txt_Num.ShowCoins(row!.Parts().Coins);
    }
}

/// <summary>A pack: its title, its coins with their picture, and what comes with them.</summary>
public abstract class PackItemBase : GoldStoreItemBase
{
    [Node("Tran_Content/Txt_Title")] protected Label Txt_Title = null!;
    [Node("Tran_Content/Gold/Img_GoldIcon")] Image Img_GoldIcon = null!;
    [Node("Tran_Content/Gold/Txt_Num")] protected Label Txt_Num = null!;
    [Node("Tran_Content/Tran_PropAward")] protected Node Tran_PropAward = null!;

    public sealed override void InitData(ShopInfo? row)
    {
        base.InitData(row);
        Txt_Title.SetStr(row!.title);
        Img_GoldIcon.ShowLogo(row);
        (Award? coins, List<Award> others) = row.Parts();
        Txt_Num.ShowCoins(coins);
        OnInitData(row, others);
    }

    /// <param name="others">What it holds besides coins.</param>
    protected abstract void OnInitData(ShopInfo row, List<Award> others);
}

/// <summary>The pack of some days.</summary>
public sealed class Sol_GoldStoreItem_LimitPack : PackItemBase, IWidget
{
    WidgetRow<Sol_Award_LimitPack>? awards;

    protected override void OnInitData(ShopInfo row, List<Award> others) =>
        (awards ??= new(Tran_PropAward)).Show(others, static (widget, award) => widget.LoadData(award));
}
