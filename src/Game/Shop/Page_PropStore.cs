/*
 * Lists the packs of the prop whose id is the first page argument, and carries out the purchase
 * when a row hands its offer back. A purchase runs in a fixed order: payment, granting the props,
 * the shop report, the sound, then a wait before the page closes. BUY_PROP_COMPLETE is sent from
 * the callback given to ReturnBack and carries the offer, so a listener can read which prop was
 * bought and how many.
 */
namespace Hedgerow;

/// <summary>Sells one prop for coins, in packs of different sizes. A message reports the purchase to the page that needs the prop.</summary>
public sealed class Page_PropStore : PopupPage
{
    [Node("SafePanel/Frame")] Node Frame = null!;
    [Node("SafePanel/Frame/Txt_Title")] Label Txt_Title = null!;
    [Node("SafePanel/Frame/Img_PropIcon")] Image Img_PropIcon = null!;
    [Node("SafePanel/Frame/Txt_PropDes")] Label Txt_PropDes = null!;
    [Node("SafePanel/Frame/Tran_PropList")] Node Tran_PropList = null!;
    [Node("SafePanel/Tran_Gold")] Node Tran_Gold = null!;

    public Page_PropStore() => IsPlayLeftTopCornerInAnimation = IsPlayLeftTopCornerOutAnimation = true;

    protected override float IgnorePressTime => PricedIgnorePressTime;

    public override Node PlayCommonAnimationObj => Frame;

    public override Node PlayLeftTopCornerAnimationObj => Tran_Gold;

    public override void InitData(object?[]? args)
    {
        string id = GetArgument<string>(args);
        Sol_CommonGold.Initialization(Tran_Gold)?.InitData();
        if (ConfigUtil.ConfigItemData.TryGetValue(id, out ConfigItem? prop))
        {
            Txt_Title.SetStr(prop.Name);
            Txt_PropDes.SetStr(prop.Desc);
            SpriteLoader.instance.LoadSprite(Img_PropIcon, prop.Icon);
        }
        // Rows are created from cheapest to dearest: prices 900, 300 and 600 give 300, 600, 900.
        // An id without offers leaves the list empty.
        foreach (ConfigPropStore offer in ConfigUtil.ConfigPropStoreData.Values.Where(offer => offer.PropID == id).OrderBy(offer => offer.Price))
            Sol_Item_PropStore.Initialization(Tran_PropList)?.InitData(offer, OnBuyPropBtnClick);
    }

    void OnBuyPropBtnClick(ConfigPropStore offer)
    {
        // A refused payment ends the method here, so no props are granted or reported and this
        // page isn't closed.
        if (!CoinPayment.Pay(offer.Price, ERecordSundryType.金币消耗_道具商店, offer.PropID, offer.BuyCount)) return;
        UserDataManager.instance.ChangePropCount(offer.PropID, offer.BuyCount, ERecordSundryType.来源_道具金币购买, isBroadcastMessage: true);
        RecordManager.instance.RecordShopTrade(ERecordSundryType.商店类型_道具商店, ERecordSundryType.货币类型_金币,
            offer.PropID, CommonHelper.GetPropName(offer.PropID), offer.BuyCount, offer.Price, offer.Id);
        GameManager.instance.Audio.PlayAudio("sfx_booster_collect");
        CoinPayment.WaitForCounter(this, () =>
        {
            // During a level, the prop is selected next, which darkens the screen again. Without this, there would be a flash of light.
            if (GameManager.instance.Window.PageBelow(this) is Page_Battle) Permanent_Shade.instance.KeepFor(nameof(Page_Battle));
            ReturnBack(1, () => MessageDispatcher.SendMessage(this, DispatcherName.BUY_PROP_COMPLETE, offer));
        });
    }
}
