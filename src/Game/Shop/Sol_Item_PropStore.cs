/*
 * Fills one row of the prop list and passes its own offer to the given callback on a click;
 * payment is left to that callback.
 */
namespace Hedgerow;

/// <summary>A pack of props with its price.</summary>
public sealed class Sol_Item_PropStore : Component, IWidget
{
    [Node("Img_Prop")] Image Img_Prop = null!;
    [Node("Txt_PropCount")] Label Txt_PropCount = null!;
    [Node("Btn_Buy")] MyButton Btn_Buy = null!;
    [Node("Btn_Buy/Txt_Price")] Label Txt_Price = null!;

    public void InitData(ConfigPropStore offer, Action<ConfigPropStore> handleBuyClick)
    {
        SpriteLoader.instance.LoadSprite(Img_Prop, ConfigUtil.ConfigItemData[offer.PropID].Icon);
        Txt_PropCount.Text = $"x{offer.BuyCount}";
        Txt_Price.Text = $"{offer.Price}";
        // Assigned rather than added, so a second InitData replaces the handler and one click
        // can't buy twice.
        Btn_Buy.Clicked = () => handleBuyClick(offer);
    }
}
