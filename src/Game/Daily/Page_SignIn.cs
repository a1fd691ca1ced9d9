using System.Collections;
using System.Numerics;

namespace Hedgerow;

/// <summary>The page of the daily sign-in. The player turns one of several cards, then sees the others. It can't be closed without taking the gift.</summary>
public sealed class Page_SignIn : MyUIBase
{
    const float DealPause = 0.1f, DealTime = 0.8f, WordsTime = 0.4f;
    const float VeilTime = 0.5f, Veil = 0.4f, ButtonTime = 0.3f, TurnPause = 0.1f;
    const float LeaveTime = 0.15f, ClearTime = 0.45f, AwardSize = 1.5f, FlashTime = 1;

    /// <summary>Sorting orders relative to the page: the cards, the veil above them, and the button. The picked card is drawn between the last two.</summary>
    const int CardOrder = 2, VeilOrder = 4, ButtonOrder = 9;

    readonly List<Sol_SignCard> _signCards = [];
    Award _award = null!;

    /// <summary>Identifies the day of these cards, which may end while the page is open.</summary>
    long time;

    [Node("Img_Shade")] Node Img_Shade = null!;
    [Node("RImg_BG")] Node RImg_BG = null!;
    [Node("Img_Mask")] Node Img_Mask = null!;
    [Node("SafePanel/Tran_Cards")] Node Tran_Cards = null!;
    [Node("SafePanel/Tran_Cards/Tran_Title")] MotionPlayer Tran_Title = null!;
    [Node("SafePanel/Tran_Cards/Tran_SignItemList")] Node Tran_SignItemList = null!;
    [Node("SafePanel/Tran_Cards/Txt_Des")] MotionPlayer Txt_Des = null!;
    [Node("SafePanel/Tran_Cards/Hedgehog")] Figure Hedgehog = null!;
    [Node("SafePanel/Tran_Cards/Btn_ClaimSingle")] MyButton Btn_ClaimSingle = null!;
    [Node("SafePanel/Tran_GetAwards")] Node Tran_GetAwards = null!;
    [Node("SafePanel/Tran_GetAwards/Tran_Effect")] Node Tran_Effect = null!;
    [Node("SafePanel/Tran_GetAwards/Tran_AwardList")] Node Tran_AwardList = null!;

    public override EWindowType WindowType => EWindowType.Popup;

    public override void InitData(object?[]? args)
    {
        time = HttpWrapper.instance.SignInTime;
        List<Award> awards = [.. HttpWrapper.instance.SignInAwardList.Select(CommonHelper.ConvertAward).OfType<Award>()];
        if (awards.Count > 0) Run(Deal(Util.DisorderList(awards)));
        else
        {
            LogUtil.LogError("The server has no cards for today: closing the page");
            ReturnBack();
        }
    }

    protected override void OnLoadedUIObj() => Btn_ClaimSingle.Clicked += Claim;

    /// <summary>Drops in the title and lets the cards fly in from below the screen. They can be pressed once all are in place.</summary>
    IEnumerator Deal(List<Award> awards)
    {
        using IDisposable blocked = GameManager.instance.Window.Block(this);
        Tran_Title.Play("Page_SignIn_Tran_Title_In_Anim");
        Node[] slots = [.. awards.Select(_ => Sol_SignItem.Initialization(Tran_SignItemList)!.Node)];
        Util.RefreshImmediately(Tran_SignItemList);
        for (int i = 0; i < awards.Count; i++)
        {
            yield return Wait.Real(DealPause);
            if (Sol_SignCard.Initialization(slots[i]) is not { } card) continue;
            _signCards.Add(card);
            card.InitData(awards[i], SortingOrder + CardOrder, Pick);
            card.Node.Position = new Vector2(0, -GameManager.instance.GetRootCanvasHeight());
            card.Node.MoveTo(Vector2.Zero, DealTime).Ease(SelfAnimationCurve.Of(card.Node));
            GameManager.instance.Audio.PlayAudio("sfx_daily_bonus_card_fly");
        }
        yield return Wait.Real(WordsTime);
        Txt_Des.Node.IsActive = true;
        Txt_Des.Play("Page_SignIn_Tex_Des_In_Anim");
    }

    /// <summary>Grants the award immediately, so that players who close the game now keep it. Those who close it earlier can turn a card later.</summary>
    void Pick(Sol_SignCard card)
    {
        if (_award is not null) return;
        _award = card.Award;
        // The award appears where its card was.
        Tran_Effect.WorldPosition = Tran_AwardList.WorldPosition = card.Node.WorldPosition;
        HttpWrapper.instance.RequestSignIn(time);
        UserDataManager.instance.ChangePropCount([_award], ERecordSundryType.按钮点击_签到_领取奖励按钮, isBroadcastMessage: false);
        Txt_Des.Node.IsActive = false;
        Util.SetCanvasSortingOrder(Img_Mask, SortingOrder + VeilOrder);
        Img_Mask.IsActive = true;
        Img_Mask.FadeTo(Veil, VeilTime);
        Hedgehog.Play("cheer");
        Util.SetCanvasSortingOrder(Btn_ClaimSingle.Node, SortingOrder + ButtonOrder);
        Btn_ClaimSingle.Node.IsActive = true;
        Btn_ClaimSingle.Node.Scale = Vector2.Zero;
        Btn_ClaimSingle.Node.ScaleTo(1, ButtonTime).Ease(Eases.OutBack);
        card.SelectTurnCard(() => Run(TurnOthers()));
    }

    IEnumerator TurnOthers()
    {
        foreach (Sol_SignCard card in _signCards)
        {
            if (card.IsOpened) continue;
            yield return Wait.Real(TurnPause);
            card.OpenCard();
        }
    }

    /// <summary>Clears the page, pops up the award in a flash and sends it to the home page.</summary>
    void Claim()
    {
        Btn_ClaimSingle.IsInteractable = false;
        foreach (Node part in (Node[])[Tran_Cards, Img_Mask, RImg_BG]) part.FadeTo(0, LeaveTime).OnDone(() => part.IsActive = false);
        Tran_GetAwards.IsActive = true;
        Img_Shade.FadeTo(0, ClearTime);
        if (Sol_Award.Initialization(Tran_AwardList) is not { } widget)
        {
            ReturnBack();
            return;
        }
        widget.LoadData(_award);
        widget.Node.Scale = new Vector2(AwardSize);
        Util.SetCanvasSortingOrder(widget.Node, SortingOrder + 1);
        ResourceManager.instance.LoadEffect("fx_common_award_light_In", Tran_Effect, SortingOrder)?.Destroy(FlashTime);
        widget.PopUp()!.OnDone(() =>
        {
            new GeneralAwardData { AwardObjList = [widget], IsBlockInteract = true }.FlyHome();
            ReturnBack();
        });
    }
}

/// <summary>The place of a card. The layout of the page arranges these, and the cards fly to them.</summary>
public sealed class Sol_SignItem : Component, IWidget;
