using System.Collections;
using System.Numerics;

namespace Hedgerow;

/// <summary>The page of the endless treasure, which shows three steps of the chain at a time.</summary>
public sealed class Page_EndlessTreasure : MyUIBase
{
    const float CheckTime = 0.4f, UnlockTime = 1, ShrinkTime = 0.4f, SlideTime = 0.5f;

    /// <summary>Time that a padlock takes to open, in seconds.</summary>
    const float OpenTime = 0.55f;

    /// <summary>Distance below its place from which a new card rises.</summary>
    const float RiseHeight = 230;

    /// <summary>The cards from top to bottom.</summary>
    readonly List<Sol_EndlessTreasureItem> cards = [];
    Vector2[] places = [];

    /// <summary>The chain as it was when the page was opened, because the event may end while a card is still moving.</summary>
    IReadOnlyList<EndlessTreasureData> steps = [];

    /// <summary>The subscription that closes the page when the event ends.</summary>
    IDisposable? ending;

    bool isMoving;

    [Node("SafePanel/Tran_Ani/Btn_Close")] MyButton Btn_Close = null!;
    [Node("SafePanel/Tran_Ani/Time")] Countdown Time = null!;
    [Node("SafePanel/Tran_Ani/Tran_Center")] Node Tran_Center = null!;
    [Node("SafePanel/Tran_Ani/Tran_Center/Links")] Node Links = null!;
    [Node("SafePanel/Tran_Ani/Tran_Center/Txt_Des")] Label Txt_Des = null!;

    public Page_EndlessTreasure() => IsCallSystemBack = IsPlayFullScreenAudio = true;

    public override EWindowType WindowType => EWindowType.FullScreen;

    static EndlessTreasure Treasure => TimedEvents.instance.EndlessTreasure;

    public override void InitData(object?[]? args)
    {
        UserDataManager.instance.SetEndlessTreasureIsOpenedPage(true);
        steps = Treasure.Steps;
        ending = Treasure.Show(this, Time, closesAtEnd: true);
        Show();
        if (EndlessTreasure.Progress >= steps.Count) Finish();
    }

    protected override void OnLoadedUIObj()
    {
        Btn_Close.Clicked += OnCloseBtnClick;
        foreach (string name in (string[])["Tran_Item1", "Tran_Item2", "Tran_Item3"])
        {
            var card = Tran_Center.Find(name)!.Get<Sol_EndlessTreasureItem>()!;
            card.Claimed = () => Run(Claim(card));
            cards.Add(card);
        }
        places = [.. cards.Select(card => card.Node.Position)];
    }

    /// <summary>Shows that the player has claimed every step. The page stays open, even if the server ends the event.</summary>
    void Finish()
    {
        ending?.Dispose();
        Time.End();
        Txt_Des.SetStr("common_complete");
    }

    void Show()
    {
        for (int place = 0; place < cards.Count; place++) Show(place);
    }

    void Show(int place)
    {
        int step = EndlessTreasure.FirstShown(steps.Count, EndlessTreasure.Progress) + place;
        cards[place].Node.IsActive = step < steps.Count;
        if (step < steps.Count) cards[place].Show(steps[step], step - EndlessTreasure.Progress, place);
    }

    IEnumerator Claim(Sol_EndlessTreasureItem card)
    {
        if (isMoving || Treasure.TakeStep() is null) yield break;
        card.CheckOff();
        int progress = EndlessTreasure.Progress;
        if (progress >= steps.Count)
        {
            Finish();
            yield break;
        }
        isMoving = true;
        yield return Wait.Real(CheckTime);
        bool slides = EndlessTreasure.FirstShown(steps.Count, progress) > EndlessTreasure.FirstShown(steps.Count, progress - 1);
        Sol_EndlessTreasureItem next = cards[cards.IndexOf(card) + 1];
        if (slides) yield return Slide(card, next);
        else
        {
            yield return Wait.Real(UnlockTime);
            next.Unlock();
        }
        yield return Wait.Real(OpenTime);
        Links.FadeTo(1, ShrinkTime / 2);
        isMoving = false;
        Show();
    }

    /// <summary>Removes the top card, moves the others up, and brings in the next step below them.</summary>
    IEnumerator Slide(Sol_EndlessTreasureItem gone, Sol_EndlessTreasureItem next)
    {
        yield return Wait.Real(UnlockTime - ShrinkTime);
        Links.FadeTo(0, ShrinkTime / 2);
        gone.Node.ScaleTo(0, ShrinkTime);
        yield return Wait.Real(ShrinkTime);
        next.Unlock();
        cards.Remove(gone);
        cards.Add(gone);
        Show(cards.Count - 1);
        gone.Node.Position = places[^1] - new Vector2(0, RiseHeight);
        gone.Node.ScaleTo(1, SlideTime);
        for (int place = 0; place < cards.Count; place++)
        {
            cards[place].Node.MoveTo(places[place], SlideTime);
            if (cards[place] != gone) cards[place].FadeInLook(place);
        }
    }
}
