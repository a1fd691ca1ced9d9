namespace Hedgerow;

/// <summary>The ways to get lives. Friends send theirs by mail, so that asking them has no row of its own.</summary>
public enum EEnergyStoreItemType { FreeEnergy, RequestFriendEnergy, Ads, Buy }

/// <summary>A way to get lives: from the mail, by watching a film, or for coins.</summary>
public sealed class Sol_EnergyStoreItem : Component, IWidget
{
    /// <summary>The name of the countdown until the next film.</summary>
    public const string FilmCountdown = "ENERGY_STORE_ADS_COOL";

    [Node("Tran_FreeEnergy")] Node Tran_FreeEnergy = null!;
    [Node("Tran_FreeEnergy/Btn_FreeEnergy")] MyButton Btn_FreeEnergy = null!;
    [Node("Tran_Ads")] Node Tran_Ads = null!;
    [Node("Tran_Ads/Img_Icon")] Image Img_Icon = null!;
    [Node("Tran_Ads/Btn_Ads")] MyButton Btn_Ads = null!;
    [Node("Tran_Ads/Txt_AdTime")] Label Txt_AdTime = null!;
    [Node("Tran_Item")] Node Tran_Item = null!;
    [Node("Tran_Item/Txt_ItemCount")] Label Txt_ItemCount = null!;
    [Node("Tran_Item/Btn_BuyItem")] MyButton Btn_BuyItem = null!;
    [Node("Tran_Item/Btn_BuyItem/Txt_Price")] Label Txt_ItemPrice = null!;

    public EEnergyStoreItemType EnergyStoreItemType { get; private set; }

    public void LoadFreeEnergyInfo()
    {
        EnergyStoreItemType = EEnergyStoreItemType.FreeEnergy;
        Tran_FreeEnergy.IsActive = true;
        Btn_FreeEnergy.Opens(nameof(Page_Email));
    }

    /// <summary>Offers a life for a film. Disabled for some time after each film, and while all lives are full.</summary>
    public void LoadAdvertisingInfo(Action handleOnPlayAds)
    {
        EnergyStoreItemType = EEnergyStoreItemType.Ads;
        Tran_Ads.IsActive = true;
        Btn_Ads.Clicked += handleOnPlayAds;
        bool isCooling = this.Follow(FilmCountdown, left => Txt_AdTime.Text = CountdownText.Minutes(left), whenOver: Show);
        if (!isCooling) Show();
        else ShowFilm(canPlay: false, hasTime: true);

        void Show() => ShowFilm(!UserDataManager.instance.IsEnergyFull(), hasTime: false);
    }

    public void LoadBuyEnergyInfo()
    {
        EnergyStoreItemType = EEnergyStoreItemType.Buy;
        int price = ConfigUtil.GetGlobalInt("EnergyStoreEnergyPrice"), lives = ConfigUtil.GetGlobalInt("EnergyStoreEnergyCount");
        Tran_Item.IsActive = true;
        Txt_ItemCount.SetStr("life_many", lives);
        Txt_ItemPrice.Text = $"{price}";
        Btn_BuyItem.Clicked += () =>
        {
            if (CoinPayment.Pay(price, ERecordSundryType.金币消耗_体力商店_购买体力))
                UserDataManager.instance.ChangeEnergy(lives, ERecordSundryType.体力获得_体力商店_金币购买, isBroadcastMessage: true);
        };
    }

    void ShowFilm(bool canPlay, bool hasTime)
    {
        Btn_Ads.IsInteractable = canPlay;
        CommonHelper.ComponentAndChildrenToGray(Btn_Ads.Node, !canPlay);
        Img_Icon.Paint.Grey = hasTime ? 1 : 0;
        Txt_AdTime.Node.IsActive = hasTime;
    }
}
