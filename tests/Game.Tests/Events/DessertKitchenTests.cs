/*
 * Tests the dessert kitchen from its recipe book up to its pages. Pieces matched in a won level
 * are counted by colour, making a dessert spends them and adds a plate, and the third and sixth
 * plates lead to a box of awards. The first two tests need just a cookbook from Book; the others
 * play a whole game, in which Win brings pieces, Enter opens a page and Cook presses the button.
 * They enable the kitchen in GameConfig while going home, and StartAlone replaces the game with
 * one that has no server.
 */
using MatchThree;

namespace Hedgerow.Tests;

public sealed class DessertKitchenTests : EventTest
{
    static DessertKitchen Kitchen => TimedEvents.instance.DessertKitchen;

    /// <summary>
    /// The skin of the pot on the home page's button. It is null for the normal look.
    /// </summary>
    string? Cake => game.Part("Btn_DessertActivity").Find("Img_Icon/Pot")!.Get<Figure>()!.Skin;

    /// <summary>
    /// The amounts follow from the table in Book: Jam=2+Tart=3 needs 2 * 10 + 3 * 7 = 41 red
    /// pieces. A food with a missing, unreadable or negative amount is skipped and the rest of the
    /// recipe stays. A food that the table lacks, such as Cream, empties the whole recipe, even
    /// though its Jam is known.
    /// </summary>
    [Theory]
    [InlineData("Jam=2+Milk=1", "Blue 5, Red 20")]
    [InlineData("Jam=2+Tart=3", "Red 41")]
    [InlineData("Jam=1+Milk+Tart=x+Milk=-2", "Red 10")]
    [InlineData("Jam=1+Cream=1", "")]
    [InlineData("", "")]
    public void Ingredients_of_one_colour_share_its_pieces(string foods, string needs)
    {
        DessertRecipe recipe = Book(foods).Recipes[0];
        Assert.Equal(needs, string.Join(", ", recipe.Needs.OrderBy(need => need.Key).Select(need => $"{need.Key} {need.Value}")));
    }

    /// <summary>
    /// An order that is no recipe's id is replaced according to its place: place i gets the recipe
    /// at index first + i, starting over after the last. With first = 3, the empty places get index
    /// 3, 0 and 1, which are the ids 4, 1 and 2. Valid orders stay, even if a replacement repeats
    /// one, as in "3 2 3", and orders beyond the three places are dropped.
    /// </summary>
    [Theory]
    [InlineData("", 3, "4 1 2")]
    [InlineData("-1 -1 -1", 1, "2 3 4")]
    [InlineData("3 -1 9", 0, "3 2 3")]
    [InlineData("1 2 3 4", 2, "1 2 3")]
    public void Every_plate_has_a_valid_order(string orders, int first, string filled)
    {
        DessertCookbook book = Book("Jam=1", "Jam=1", "Jam=1", "Jam=1");
        Assert.Equal(filled, string.Join(' ', book.Fill([.. orders.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(int.Parse)], 3, first)));
        // The recipe after the last one is the first again.
        Assert.Equal([2, 1], [book.After(book.Recipes[0]).Id, book.After(book.Recipes[3]).Id]);
    }

    [Fact]
    public void Pieces_become_desserts_that_fill_boxes_and_nothing_is_lost_at_the_end()
    {
        game.GoHome(passed: 20, static () => GameConfig.Current.EnableKitchen = true);
        Enter(nameof(Page_DessertActivityOpen));
        // A level won without pieces doesn't start the round, so the state remains Wait.
        Win(pieces: 0);
        Assert.Equal(EDessertActivityTimeState.Wait, Kitchen.State);
        Win(pieces: 1500);

        Restart();
        Enter(nameof(Page_DessertActivityCook));
        Assert.Equal((1500, 1500, 1500), (Kitchen.CountOf("Red"), Kitchen.CountOf("Yellow"), Kitchen.CountOf("Blue")));
        for (int plate = 1; plate <= 3; plate++)
        {
            // The button is hidden for a while after a dessert, so each round of the loop waits
            // for it. Cook checks the running total of plates.
            game.RunUntil(() => game.Part("Btn_Make").IsActiveInTree);
            Cook(plate);
        }
        game.RunUntil(() => Page == nameof(Page_AwardBoxOpenNew));
        TakeAwardsUntil(() => Page == nameof(Page_DessertActivityCook));

        // Another machine gets this progress from the server.
        User.UserData.ActivityInfos.ActivityInfoDic.Remove((int)EActivityType.Dessert);
        // The request is repeated because its answer only arrives while the game runs. Three
        // plates can only come from the server here, since the local record has just been removed.
        game.RunUntil(() =>
        {
            HttpWrapper.instance.RequestActivityList();
            return Kitchen.Plates == 3;
        });

        // These are plates 4 and 5, made without the page, so that the next press makes the sixth
        // and earns a box.
        Kitchen.Make(0);
        Kitchen.Make(0);
        game.RunUntil(() => game.Part("Btn_Make").IsActiveInTree);
        int helpers = User.GetItemCount("Prop_5");
        Cook(plate: 6);
        game.Run(1);
        // Input is off while the dessert is on its way to the box. The round ends at this very
        // moment, and the box must still open, give its award and turn input on again.
        Assert.False(game.World.Ui.IsOn);
        game.Clock.Now = DateTimeOffset.FromUnixTimeSeconds(Kitchen.Info!.end_ts);
        game.RunUntil(() => Page == nameof(Page_AwardBoxOpenNew));
        Assert.True(game.World.Ui.IsOn);
        Assert.Equal(helpers + 1, User.GetItemCount("Prop_5"));
        Assert.Empty(game.Errors);
    }

    [Theory]
    [InlineData("2026-11-27", EDessertActivityTheme.Normal, "bql_cailiao_qiaokeli tp_icon_03qq")]
    [InlineData("2026-12-20", EDessertActivityTheme.Christmas, "ct_bg_9 ct_gift_3")]
    [InlineData("2027-01-05", EDessertActivityTheme.Normal, "bql_cailiao_qiaokeli tp_icon_03qq")]
    public void In_December_the_kitchen_has_its_Christmas_look_even_without_a_server(string day, EDessertActivityTheme theme, string pictures)
    {
        game.Clock.Now = DateTimeOffset.Parse($"{day}T12:00Z");
        game.GoHome(passed: 20, static () => GameConfig.Current.EnableKitchen = true);
        game.RunUntil(() => Kitchen.IsOn);
        Assert.Equal((theme, pictures), (Kitchen.Book.Theme, $"{Kitchen.Book.Foods[0].Picture} {Kitchen.Book.Find(3)!.Picture}"));
        Win(pieces: 1500);
        Enter(nameof(Page_DessertActivityCook));
        // Snow belongs to the Christmas look alone, so it must be inactive on the other two days.
        Assert.Equal(theme == EDessertActivityTheme.Christmas, game.Part("Img_Snow").IsActive);

        // The theme must be the same after a start in which no server can tell it.
        StartAlone();
        Assert.Equal(theme, Kitchen.Book.Theme);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void The_kitchen_button_loses_its_Christmas_look_in_January()
    {
        game.Clock.Now = DateTimeOffset.Parse("2026-12-31T12:00Z");
        game.GoHome(passed: 20, static () => GameConfig.Current.EnableKitchen = true);
        game.RunUntil(() => Kitchen.IsOn);
        Assert.Equal("christmas", Cake);
        int round = Kitchen.Info!.cycling;
        // One second after the end of the December round, which makes it January.
        game.Clock.Now = DateTimeOffset.FromUnixTimeSeconds(Kitchen.Info.end_ts + 1);
        // On the new day, the game discards the events of the old one.
        game.Run(2);
        HttpWrapper.instance.RequestActivityList();
        game.Run(1);
        Assert.Equal(round + 1, Kitchen.Info?.cycling);
        Assert.Null(Cake);
    }

    [Fact]
    public void A_level_counts_for_the_round_in_which_it_started()
    {
        game.GoHome(passed: 20, static () => GameConfig.Current.EnableKitchen = true);
        game.RunUntil(() => Kitchen.IsOn);
        int round = Kitchen.Info!.cycling;
        Win(pieces: 1500);
        Kitchen.Make(0);
        // This level starts and matches its pieces in the old round but is won in the next one.
        // Its 30 pieces must not count there, so the new round still waits with no red pieces and
        // no plates.
        TimedEvents.instance.LevelStarted(new());
        TimedEvents.instance.PiecesMatched(PiecesType_A, 30);
        game.Clock.Now = DateTimeOffset.FromUnixTimeSeconds(Kitchen.Info.end_ts + 1);
        game.RunUntil(() =>
        {
            HttpWrapper.instance.RequestActivityList();
            return Kitchen.Info?.cycling == round + 1;
        });
        TimedEvents.instance.LevelWon(new());
        Assert.Equal((EDessertActivityTimeState.Wait, 0, 0), (Kitchen.State, Kitchen.CountOf("Red"), Kitchen.Plates));
        // The new round has an order at each of its three places before anything has been won.
        Assert.All([0, 1, 2], place => Assert.NotNull(Kitchen.OrderAt(place)));
        Win(pieces: 1500);

        StartAlone();
        // Progress made without a server has to be saved too: the plate made here is counted after
        // another start.
        Assert.NotNull(Kitchen.Make(2));
        StartAlone();
        Assert.Equal((EDessertActivityTimeState.Play, 1, true), (Kitchen.State, Kitchen.Plates, game.Part("Btn_DessertActivity").IsActive));

        // Switching the kitchen off hides its button and makes Make return null, although the
        // round had progress.
        GameConfig.Current.EnableKitchen = false;
        StartAlone();
        Assert.Equal((EDessertActivityTimeState.None, false), (Kitchen.State, game.Part("Btn_DessertActivity").IsActive));
        Assert.Null(Kitchen.Make(0));
    }

    [Fact]
    public void An_open_box_can_still_be_claimed_after_the_end()
    {
        game.GoHome(passed: 20, static () => GameConfig.Current.EnableKitchen = true);
        game.RunUntil(() => Kitchen.IsOn);
        Win(pieces: 1500);
        // Two plates in advance, so that the one made on the page is the third and opens the box.
        Kitchen.Make(0);
        Kitchen.Make(0);
        Enter(nameof(Page_DessertActivityCook));
        game.RunUntil(() => game.Part("Btn_Make").IsActiveInTree);
        Cook(plate: 3);
        game.RunUntil(() => Page == nameof(Page_AwardBoxOpenNew));
        game.Clock.Now = DateTimeOffset.FromUnixTimeSeconds(Kitchen.Info!.end_ts + 1);
        game.RunUntil(() => Kitchen.State != EDessertActivityTimeState.Play);
        game.Run(2);
        // The end of the round must not close the box over the kitchen page. That page goes only
        // once the awards have been taken.
        Assert.Equal(nameof(Page_AwardBoxOpenNew), Page);
        TakeAwardsUntil(() => GameManager.instance.Window.GetUIBase<Page_DessertActivityCook>() is null);
        Assert.Empty(game.Errors);
    }

    /// <summary>Restarts the game on a machine whose server doesn't start.</summary>
    void StartAlone()
    {
        HttpWrapper.StartOwnServer = null;
        // The old game must quit before the new one takes over from it.
        game.Quit();
        game = new TestGame(game);
        game.GoHome();
        // Once the season pass has its info, the events have been loaded, and a test can look at
        // the kitchen.
        game.RunUntil(() => TimedEvents.instance.SeasonPass.Info is not null);
    }

    /// <summary>Opens a page with the button on the home page, closing others that open by themselves.</summary>
    void Enter(string page) => game.RunUntil(() =>
    {
        // Nothing is pressed while a window is loading. The condition runs again and again, so
        // each pass does at most one thing: press the button or close a page that is in the way.
        if (GameManager.instance.Window.IsLoadingWindow()) return false;
        if (Page == nameof(Page_City)) game.Part("Btn_DessertActivity").Get<MyButton>()!.Click();
        else if (Page != page) GameManager.instance.Window.CurrentWindow?.TargetUIBase?.OnCloseBtnClick();
        return Page == page;
    });

    /// <summary>Makes the chosen dessert, like an impatient player.</summary>
    void Cook(int plate)
    {
        DessertRecipe recipe = Kitchen.OrderAt(0)!;
        // Read before the press, as the check below compares the change with exactly one recipe.
        int red = Kitchen.CountOf("Red"), gold = User.UserData.Gold.Value;
        MyButton button = game.Part("Btn_Make").Get<MyButton>()!;
        button.Click();
        // The second press must have no effect. If it did, plates, pieces and coins would be off
        // by another dessert.
        button.Click();
        Assert.Equal((plate, red - recipe.Needs.GetValueOrDefault("Red"), gold + recipe.Coins),
            (Kitchen.Plates, Kitchen.CountOf("Red"), User.UserData.Gold.Value));
    }

    /// <summary>
    /// Plays one level in a single step. The same data object goes to the start and the win, and
    /// each of the four types gets the full number of pieces. With 0 the level is won without any
    /// match.
    /// </summary>
    static void Win(int pieces)
    {
        var level = new EnterBattleData();
        TimedEvents.instance.LevelStarted(level);
        if (pieces > 0)
            foreach (PiecesType type in (PiecesType[])[PiecesType_A, PiecesType_B, PiecesType_D, PiecesType_F])
                TimedEvents.instance.PiecesMatched(type, pieces);
        TimedEvents.instance.LevelWon(level);
    }

    /// <summary>
    /// Builds a cookbook whose recipes have the ids 1, 2, 3 and so on. Jam and Tart both turn into
    /// red, at different rates, which lets a test check that their pieces are added up.
    /// </summary>
    static DessertCookbook Book(params string[] recipes) => new(new DessertActivityConfig
    {
        chess_change = [new() { change = "Red=10", raw = "Jam=1" }, new() { change = "Red=7", raw = "Tart=1" },
            new() { change = "Blue=5", raw = "Milk=1" }, new() { change = "Blue", raw = "Ice=1" }],
        order_config = [.. recipes.Select((foods, i) => new DessertActivityConfig_Order { order_id = i + 1, raw = foods })],
    });
}
