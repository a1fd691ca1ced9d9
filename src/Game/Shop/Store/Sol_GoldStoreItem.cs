namespace Hedgerow;

/// <summary>A pack: coins on the left, and beside them boxes with props, with time-limited props and with unlimited lives.
/// Special offers are purple.</summary>
public sealed class Sol_GoldStoreItem : PackItemBase, IWidget
{
    /// <summary>Centre and width of each box, for one, two and three boxes.</summary>
    static readonly (float X, float Width)[][] Places = [[(-20, 660)], [(-180, 340), (160, 290)], [(-190, 290), (80, 220), (260, 120)]];

    /// <summary>Tags in the shop's configuration that mark packs with their own ribbon.</summary>
    const string Best = "Best value", Favourite = "purple";

    WidgetRow<Sol_GoldStoreItemAward>? groups;

    [Node("Tran_Content/Img_Bottom")] Image Img_Bottom = null!;
    [Node("Tran_Content/Tran_Valueable")] Node Tran_Valueable = null!;
    [Node("Tran_Content/Tran_Popular")] Node Tran_Popular = null!;
    [Node("Tran_Content/Tran_ValueOff")] Node Tran_ValueOff = null!;
    [Node("Tran_Content/Tran_ValueOff/Txt_ValueOff")] Label Txt_ValueOff = null!;

    protected override void OnInitData(ShopInfo row, List<Award> others)
    {
        bool isSpecial = row.type == ShopType.SpecialOffer;
        SpriteLoader.instance.LoadSprite(Img_Bottom, isSpecial ? "shop_bg_purple" : "shop_bg_yellow");
        Txt_Title.OutlineColor = Txt_Num.OutlineColor = TextColorHelper.GetColorByHtml(isSpecial ? "#491e91" : "#614b28");
        LoadTag(HttpWrapper.instance.GetActivityShopSortingConfig().tag.GetValueOrDefault(row.name, ""));
        IGrouping<EGoldStoreItemAwardType, Award>[] boxes = [.. others.GroupBy(Sol_GoldStoreItemAward.TypeOf).OrderBy(box => box.Key)];
        (groups ??= new(Tran_PropAward)).Show(boxes, (widget, box) =>
        {
            int index = Array.IndexOf(boxes, box);
            widget.InitData(box.Key, [.. box], Places[boxes.Length - 1][index], isNarrow: index == 2);
        });
    }

    void LoadTag(string tag)
    {
        Tran_Valueable.IsActive = tag == Best;
        Tran_Popular.IsActive = tag == Favourite;
        Tran_ValueOff.IsActive = tag is not (Best or Favourite or "");
        Txt_ValueOff.Text = tag;
    }
}
