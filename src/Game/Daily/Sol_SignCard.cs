namespace Hedgerow;

/// <summary>A card of the daily sign-in, with an award on its hidden side.</summary>
public sealed class Sol_SignCard : AwardObjBase, IWidget
{
    const int Idles = 3;
    const float LandTime = 0.6f;

    int order;

    [Node("Tran_Card")] MotionPlayer Tran_Card = null!;
    [Node("Tran_Card/Btn_SignItem")] MyButton Btn_SignItem = null!;
    [Node("Tran_Card/Tran_Front")] Node Tran_Front = null!;
    [Node("Tran_Card/Tran_Front/Img_Front")] Image Img_Front = null!;

    public bool IsOpened { get; private set; }

    protected override string Picture => CoinImages.PictureOf(Award, Config);

    /// <param name="onPick">Called when the player picks this card.</param>
    public void InitData(Award award, int sortingOrder, Action<Sol_SignCard> onPick)
    {
        order = sortingOrder;
        LoadData(award);
        Tran_Front.IsActive = false;
        Util.SetCanvasSortingOrder(Node, order);
        Tran_Card.Play($"breath_close{Util.Random.Next(Idles) + 1}");
        Btn_SignItem.Clicked += () => onPick(this);
    }

    /// <summary>Turns the card over as the picked one, in front of all others.</summary>
    public void SelectTurnCard(Action onComplete)
    {
        SpriteLoader.instance.LoadSprite(Img_Front, "card_front_chosen");
        Util.SetCanvasSortingOrder(Node, order + 4);
        GameManager.instance.Audio.PlayAudio("sfx_daily_bonus_card_turn");
        Turn("open_choosen", () =>
        {
            Tran_Card.Play("breath_open_choosen");
            onComplete();
        });
        Delay(LandTime, () =>
        {
            GameManager.instance.Audio.PlayAudio("sfx_daily_bonus_card_land");
            ResourceManager.instance.LoadEffect("fx_meiriqiandao_blast", Node, order + 5);
        });
    }

    /// <summary>Turns the card over to show what the player has missed.</summary>
    public void OpenCard() => Turn("open_other", null);

    void Turn(string motion, Action? onComplete)
    {
        IsOpened = Tran_Front.IsActive = true;
        Btn_SignItem.IsInteractable = false;
        Tran_Card.Play(motion, onComplete);
    }
}
