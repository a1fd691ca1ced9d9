namespace Hedgerow;

/// <summary>Asks the player to confirm a practice purchase. Shows the goods and the price, and states clearly that no real money is charged.</summary>
public sealed class Page_PracticePurchase : PopupPage
{
    /// <summary>Seconds until the drawer of the till is open.</summary>
    const float RingTime = 0.45f;

    Action _confirm = null!;

    [Node("SafePanel/Frame/Till")] Figure till = null!;
    [Node("SafePanel/Frame/Item/Img_Icon")] Image Img_Icon = null!;
    [Node("SafePanel/Frame/Item/Txt_Title")] Label Txt_Title = null!;
    [Node("SafePanel/Frame/Item/Gold")] Node Gold = null!;
    [Node("SafePanel/Frame/Item/Gold/Txt_Num")] Label Txt_Num = null!;
    [Node("SafePanel/Frame/Item/Txt_Price")] Label Txt_Price = null!;
    [Node("SafePanel/Frame/Btn_Cancel")] MyButton Btn_Cancel = null!;
    [Node("SafePanel/Frame/Btn_Buy")] MyButton Btn_Buy = null!;

    /// <param name="args">The row to buy, and the callback for when the player confirms.</param>
    public override void InitData(object?[]? args)
    {
        ShopInfo row = GetArgument<ShopInfo>(args);
        _confirm = GetArgument<Action>(args, 1);
        Img_Icon.ShowLogo(row);
        Txt_Title.SetStr(row.title);
        Award? coins = row.Parts().Coins;
        Gold.IsActive = coins is not null;
        if (coins is null) Txt_Title.Node.SetLocalPositionY(0);
        Txt_Num.ShowCoins(coins);
        Txt_Price.Text = row.PriceText();
    }

    protected override void OnLoadedUIObj()
    {
        Btn_Cancel.Clicked += OnCloseBtnClick;
        Btn_Buy.Clicked += () =>
        {
            BlockInteract(true);
            GameManager.instance.Audio.PlayAudio("sfx_till");
            till.Play("ring", loop: false);
            Delay(RingTime, () =>
            {
                // Otherwise, the page below would light up for a moment before the player is thanked.
                Permanent_Shade.instance.KeepFor(nameof(Purchase));
                ReturnBack(1, _confirm);
            });
        };
    }
}
