namespace Hedgerow;

/// <summary>The content of an entry in the shop. Each has one button.</summary>
public abstract class GoldStoreItemBase : Component
{
    [Node("Tran_Content/Btn_Buy")] protected MyButton Btn_Buy = null!;

    /// <summary>Called when the button is clicked.</summary>
    public Action? HandleBuyBtnClick { get; set; }

    public void OnLoadedUIObj() => Btn_Buy.Clicked += () => HandleBuyBtnClick?.Invoke();

    /// <param name="row">The row on sale, or null for an entry that sells nothing.</param>
    public virtual void InitData(ShopInfo? row)
    {
        if (row is not null && Btn_Buy.Node.Find("Txt_Price")?.Get<Label>() is { } price) price.Text = row.PriceText();
    }
}

/// <summary>Expands the short list that is shown in a level to the whole list.</summary>
public sealed class Sol_GoldStoreItem_MoreChoice : GoldStoreItemBase, IWidget;

/// <summary>The season pass: its benefits, and the player's own avatar in the golden frame.</summary>
public sealed class Sol_GoldStoreItem_BattlePass : GoldStoreItemBase, IWidget;

/// <summary>A single award, usually coins.</summary>
public sealed class Sol_GoldStoreItem_SingleGold : GoldStoreItemBase, IWidget
{
    [Node("Tran_Content/Img_Icon")] Image Img_Icon = null!;
    [Node("Tran_Content/Txt_Num")] Label Txt_Num = null!;

    public override void InitData(ShopInfo? row)
    {
        base.InitData(row);
        Img_Icon.ShowLogo(row!);
        Txt_Num.ShowCoins(CommonHelper.ConvertAwards(row!.awards).FirstOrDefault());
    }
}

/// <summary>A pack: its title, its coins with their picture, and its other awards.</summary>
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

    /// <param name="others">The awards of the pack, except for its coins.</param>
    protected abstract void OnInitData(ShopInfo row, List<Award> others);
}

/// <summary>The entry for a <see cref="LimitPack"/>.</summary>
public sealed class Sol_GoldStoreItem_LimitPack : PackItemBase, IWidget
{
    WidgetRow<Sol_Award_LimitPack>? awards;

    protected override void OnInitData(ShopInfo row, List<Award> others) =>
        (awards ??= new(Tran_PropAward)).Show(others, static (widget, award) => widget.LoadData(award));
}
