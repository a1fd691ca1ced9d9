/*
 * Lets the player pick an order and turns the result of Kitchen.Make into one long animation.
 * OnLoadedUIObj collects the widgets and wires the buttons, and has to run before InitData, which
 * otherwise finds empty arrays. Refresh and Choose draw the current state of the kitchen; Make
 * changes that state first, and then FillPot, Cook, TakeToPlates and FlyCoins show the change step
 * by step. They share chosen, which must keep its value through a run, and filled, which holds an
 * award box until its page has closed.
 */
using System.Collections;
using System.Numerics;

namespace Hedgerow;

/// <summary>The page of the dessert kitchen: the player chooses an order, and the gardener and the hedgehog make it.</summary>
public sealed class Page_DessertActivityCook : MyUIBase
{
    /// <summary>Delay in seconds between two ingredients that jump into the pot.</summary>
    const float FoodGap = 0.14f;

    const float LidTime = 0.25f, CookTime = 1.1f, RiseTime = 1.1f, GlowTime = 0.2f;
    /// <summary>
    /// PlateTime drives both the shrinking and the jump, so the dessert reaches PlateSize just as
    /// it lands.
    /// </summary>
    const float PlateTime = 0.5f, PlateHeight = 120, PlateSize = 0.2f, FillTime = 0.5f;
    const float CoinGap = 0.1f, CoinTime = 1, CoinSwing = 1.5f, CoinDepth = 1;

    /// <summary>Sorting order, relative to the page, that draws flying items in front of the pot.</summary>
    const int Above = 20;

    Sol_DessertCook_Food[] foods = [];
    Sol_DessertCook_Dessert[] orders = [];
    Sol_DessertAwardBox[] boxes = [];
    /// <summary>
    /// Index of the selected card in orders, and also the place passed to the kitchen's OrderAt,
    /// CanMake and Make.
    /// </summary>
    int chosen;

    /// <summary>The award box filled by the last plate, until its opening has been shown. Its awards have already been granted.</summary>
    DessertAwardBoxOpenData? filled;

    [Node("Tran_Ani/Top/Btn_Close")] MyButton Btn_Close = null!;
    [Node("Tran_Ani/Top/Btn_Question")] MyButton Btn_Question = null!;
    [Node("Tran_Ani/Top/Time")] Countdown Time = null!;
    [Node("Tran_Ani/Top/Tran_Gold")] MotionPlayer Tran_Gold = null!;
    [Node("Tran_Ani/Top/Tran_Gold/Icon")] Node Img_Gold = null!;
    [Node("Tran_Ani/Top/Tran_Gold/Txt_CoinNum")] Label Txt_CoinNum = null!;
    [Node("Tran_Ani/Bar/Tran_Progress")] ProgressBar Tran_Progress = null!;
    [Node("Tran_Ani/Bar/Tran_AwardBoxPar")] Node Tran_AwardBoxPar = null!;
    [Node("Tran_Ani/Bar/Tran_Pieces")] MotionPlayer Tran_Pieces = null!;
    [Node("Tran_Ani/Bar/Tran_Pieces/Txt_Progress")] Label Txt_Progress = null!;
    [Node("Tran_Ani/Tran_Foods")] Node Tran_Foods = null!;
    [Node("Tran_Ani/Tran_Desserts")] Node Tran_Desserts = null!;
    [Node("Tran_Ani/Gardener")] Figure Gardener = null!;
    [Node("Tran_Ani/Hedgehog")] Figure Hedgehog = null!;
    [Node("Tran_Ani/Pot")] Figure Pot = null!;
    [Node("Tran_Ani/Tran_SmokeFx")] Node Tran_SmokeFx = null!;
    [Node("Tran_Ani/Tran_newfood_fly")] Image Tran_newfood_fly = null!;
    [Node("Tran_Ani/Btn_Make")] MyButton Btn_Make = null!;
    [Node("Tran_Ani/Btn_GrayMake")] MyButton Btn_GrayMake = null!;
    [Node("Tran_Ani/MakeOver")] MotionPlayer MakeOver = null!;
    [Node("Tran_Ani/Img_Dusk")] Node Img_Dusk = null!;
    [Node("Tran_Ani/Img_Light")] Node Img_Light = null!;
    [Node("Tran_Ani/Img_Dim")] Node Img_Dim = null!;

    public Page_DessertActivityCook() => IsCallSystemBack = IsPlayFullScreenAudio = true;

    public override EWindowType WindowType => EWindowType.FullScreen;

    static DessertKitchen Kitchen => TimedEvents.instance.DessertKitchen;

    static int Gold => UserDataManager.instance.UserData.Gold;

    /// <summary>The page closes when the event ends, even while a dessert is being made, but not while an award box is being opened.</summary>
    public override void InitData(object?[]? args)
    {
        Kitchen.Show(this, Time, closesAtEnd: true, leave: () =>
        {
            // With the award page open, leaving is left to Make, which checks the state once that
            // page closes. Otherwise ShowBox goes along, so that a box filled by an unfinished
            // animation still gets opened.
            if (GameManager.instance.Window.GetUIBase<Page_AwardBoxOpenNew>() is null) ReturnBack(1, ShowBox);
        });
        for (int i = 0; i < foods.Length; i++)
        {
            foods[i].Node.IsActive = i < Kitchen.Book.Foods.Count;
            // Slots without an ingredient keep a null Food, which is why later loops skip inactive
            // ones.
            if (foods[i].Node.IsActive) foods[i].SetFood(Kitchen.Book.Foods[i]);
        }
        for (int i = 0; i < boxes.Length; i++)
        {
            boxes[i].Node.IsActive = i < Kitchen.Book.Boxes.Count;
            if (!boxes[i].Node.IsActive) continue;
            boxes[i].SetBox(Kitchen.Book.Boxes[i]);
            // Turns the box's share of the bar into an offset from the middle. If the last box
            // needs 40 plates and the bar is 600 wide, a box at 10 gets (0.25 - 0.5) * 600 = -150,
            // and the last one gets 300.
            boxes[i].Node.SetLocalPositionX((ShareOf(Kitchen.Book.Boxes[i].count) - 0.5f) * Tran_AwardBoxPar.Box!.Size.X);
        }
        // Comes after SetBox, because each box compares the plates with the count set there.
        Refresh();
    }

    protected override void OnLoadedUIObj()
    {
        ChristmasLook.Apply(Node);
        (foods, orders, boxes) = ([.. Tran_Foods.GetAll<Sol_DessertCook_Food>()],
            [.. Tran_Desserts.GetAll<Sol_DessertCook_Dessert>()], [.. Tran_AwardBoxPar.GetAll<Sol_DessertAwardBox>()]);
        for (int i = 0; i < orders.Length; i++)
        {
            // The loop variable is shared by the lambdas and would equal orders.Length by the time
            // of a tap, so each card captures its own copy.
            int place = i;
            orders[i].Chosen = () => Choose(place);
        }
        Btn_Close.Clicked += OnCloseBtnClick;
        Btn_Question.Opens(nameof(Page_DessertActivityPlayDes));
        Btn_Make.Clicked += () => Run(Make());
        Btn_GrayMake.Clicked += static () => Permanent_FloatTips.Say("kitchen_rule_1");
    }

    /// <summary>
    /// The last box defines the full bar: with a count of 40, 15 plates give 0.375 and 50 are
    /// capped at 1. No boxes, or a last count of 0, gives 0 instead of a division by zero.
    /// </summary>
    static float ShareOf(int plates) => Kitchen.Book.Boxes is [.., { count: > 0 } last] ? Math.Min((float)plates / last.count, 1) : 0;

    void Refresh()
    {
        Txt_CoinNum.Text = $"{Gold}";
        Txt_Progress.Text = $"{Kitchen.Plates}";
        Tran_Progress.Value = ShareOf(Kitchen.Plates);
        foreach (Sol_DessertAwardBox box in boxes) box.Show(Kitchen.Plates);
        for (int i = 0; i < orders.Length; i++) orders[i].Show(Kitchen.OrderAt(i), Kitchen.CanMake(i));
        // Selects the same place again, because the ingredient counts and the two buttons depend
        // on the new state too.
        Choose(chosen);
    }

    void Choose(int place)
    {
        chosen = place;
        for (int i = 0; i < orders.Length; i++) orders[i].Select(i == place);
        foreach (Sol_DessertCook_Food food in foods.Where(food => food.Node.IsActive)) food.Show(Kitchen.OrderAt(place));
        Btn_Make.Node.IsActive = Kitchen.CanMake(place);
        Btn_GrayMake.Node.IsActive = !Btn_Make.Node.IsActive;
    }

    /// <summary>Makes the chosen dessert and plays the animation. The awards are granted before it starts.</summary>
    IEnumerator Make()
    {
        // Read before the awards are granted, so that FlyCoins can count up from the old amount.
        int gold = Gold;
        if (Kitchen.Make(chosen) is not { } made) yield break;
        // If there are more boxes than widgets, the last widget lends its skin and position, while
        // the reward still comes from the box's own entry. Setting filled before the animation
        // lets the leave callback find it.
        if (made.Box is { } box) filled = boxes[Math.Min(box, boxes.Length - 1)].Open(Kitchen.Book.Boxes[box].reward);
        using (GameManager.instance.Window.Block(this))
        {
            Btn_Make.Node.IsActive = false;
            // The chosen card is left out, so it keeps showing the finished dessert until it has
            // been folded.
            for (int i = 0; i < orders.Length; i++)
                if (i != chosen) orders[i].Show(Kitchen.OrderAt(i), Kitchen.CanMake(i));
            yield return FillPot(made.Recipe);
            yield return Cook(made.Recipe);
            yield return orders[chosen].Fold();
            // Runs alongside the coins without being awaited. The plate lands after 0.5 seconds,
            // while FlyCoins takes at least CoinTime, 1 second, even without coins.
            Run(TakeToPlates(made.Recipe));
            yield return FlyCoins(gold, made.Recipe.Coins);
            Glow(isOn: false);
            yield return Wait.Real(GlowTime);
        }
        ShowBox();
        // Ends at once if no box was filled; otherwise the award page's onClosed clears the field.
        yield return Wait.Until(() => filled is null);
        // The event may have ended while the box was open. Refresh has to precede Unfold, so that
        // the card gets its next order while it is still flat.
        if (Kitchen.State == EDessertActivityTimeState.Play)
        {
            Refresh();
            orders[chosen].Unfold();
        }
        else ReturnBack(nameof(Page_City));
    }

    /// <summary>Opens the lid and lets the ingredients jump in.</summary>
    IEnumerator FillPot(DessertRecipe dessert)
    {
        Play("sfx_mail_exit");
        Pot.Play("open");
        yield return Wait.Real(LidTime);
        foreach (Sol_DessertCook_Food food in foods.Where(food => food.Node.IsActive && dessert.Foods.Contains(food.Food.Id)))
        {
            Play("sfx_peice_fly");
            food.Show(dessert);
            // Not awaited, so the jumps overlap: each starts FoodGap after the one before.
            Run(food.JumpInto(Tran_SmokeFx, SortingOrder + Above));
            yield return Wait.Real(FoodGap);
        }
        // Gives the last ingredient time to land. Three ingredients take 3 * 0.14 + 0.5 = 0.92
        // seconds after the lid has opened.
        yield return Wait.Real(Sol_DessertCook_Food.JumpTime);
    }

    /// <summary>Plays the cooking animation, then opens the pot and presents the dessert.</summary>
    IEnumerator Cook(DessertRecipe dessert)
    {
        Play("sfx_mailbox_close");
        // The picture name doubles as the skin name, so the pot figure needs a skin for each
        // recipe's picture.
        Pot.Skin = dessert.Picture;
        Pot.Play("cook");
        yield return Wait.Real(LidTime);
        Play("sfx_magicstone_charge");
        yield return Wait.Real(CookTime);
        Play("sfx_gift_open");
        Pot.Play("serve");
        Glow(isOn: true);
        yield return Wait.Real(RiseTime);
    }

    /// <summary>Moves the dessert to the plate counter.</summary>
    IEnumerator TakeToPlates(DessertRecipe dessert)
    {
        Node flying = Tran_newfood_fly.Node;
        // The same node flies for every dessert, so its position and scale are restored after
        // landing.
        Vector2 start = flying.Position;
        SpriteLoader.instance.LoadSprite(Tran_newfood_fly, dessert.Picture);
        flying.IsActive = true;
        Pot.Play("empty");
        Play("sfx_peice_fly");
        flying.ScaleTo(PlateSize, PlateTime);
        // The counter has a different parent, so its world position is converted to the space in
        // which the node moves.
        yield return flying.JumpTo(flying.Parent!.ToLocal(Tran_Pieces.Node.WorldPosition), PlateHeight, PlateTime);
        (flying.IsActive, flying.Position, flying.Scale) = (false, start, Vector2.One);
        Play("sfx_cup_collect");
        Tran_Pieces.Play("hop");
        // Updated only on landing, although the kitchen's state changed before the animation
        // began.
        Txt_Progress.Text = $"{Kitchen.Plates}";
        Tran_Progress.GlideTo(ShareOf(Kitchen.Plates), FillTime);
    }

    /// <summary>Lets the coins fly one by one from the emptied place to the counter, which goes up with each.</summary>
    IEnumerator FlyCoins(int gold, int won)
    {
        foreach (int worth in won > 0 ? Page_City.CoinsFor(won) : [])
        {
            Play("sfx_coin_appear");
            CommonHelper.GoldFly(new GoldFlyData
            {
                Par = Img_Gold, GoldTran = Img_Gold, StartPos = Img_Gold.ToLocal(orders[chosen].Node.WorldPosition),
                YDeep = CoinDepth, FlyTime = CoinTime, SortingOrder = SortingOrder + Above, CallBack = () => Land(worth),
            }, CoinSwing);
            yield return Wait.Real(CoinGap);
        }
        // The last coin is still in the air when the loop ends.
        yield return Wait.Real(CoinTime);

        // Adds to the captured parameter, which the callbacks share: from 100, two coins worth 20
        // each show 120 and then 140.
        void Land(int worth)
        {
            Play("sfx_coin_collect");
            Tran_Gold.Play("change");
            Txt_CoinNum.Text = $"{gold += worth}";
        }
    }

    /// <summary>Opens the award box filled by the last plate, if any, on top of the page.</summary>
    void ShowBox()
    {
        // Clearing filled on closing is what lets Make continue.
        if (filled is { } box) GameManager.instance.Window.ShowWindow(nameof(Page_AwardBoxOpenNew), [box], onClosed: () => filled = null);
    }

    /// <summary>Turns the presentation of a finished dessert on or off: everything but the pot is dimmed, and the cooks cheer.</summary>
    void Glow(bool isOn)
    {
        foreach (Node light in (Node[])[Img_Dusk, Img_Light, Img_Dim]) light.FadeTo(isOn ? 1 : 0, GlowTime);
        foreach (Figure cook in (Figure[])[Gardener, Hedgehog]) cook.Play(isOn ? "cheer" : "breathe");
        // Turning the glow off leaves MakeOver at scale 0, so its scale has to be reset before it
        // can be seen again.
        if (isOn)
        {
            (MakeOver.Node.IsActive, MakeOver.Node.Scale) = (true, Vector2.One);
            MakeOver.Play("in");
        }
        else
        {
            // Hidden only when the shrinking is done; hiding it at once would cut the animation
            // off.
            MakeOver.Node.ScaleTo(0, GlowTime).OnDone(() => MakeOver.Node.IsActive = false);
            Pot.Play("close", () => Pot.Play("breath"));
        }
    }

    static void Play(string sound) => GameManager.instance.Audio.PlayAudio(sound);
}
