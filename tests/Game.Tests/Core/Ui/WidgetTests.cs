/*
 * Exercises the notices, flying awards, award bubble, counters and layout components by driving a
 * simulated game and comparing positions, alpha values, sizes and texts. Tests that need the
 * running game first call TestPage.Start or GoHome, because widgets such as Permanent_FloatTips
 * are reached through static instances. They then hand data to the widget, let game.Run pass a
 * number of seconds and look at the result. The layout tests build a canvas of their own in
 * game.World instead, and the rules for rows and colours are called as plain static functions.
 */
using System.Numerics;

namespace Hedgerow.Tests;

/// <summary>Notices, awards and other widgets.</summary>
public sealed class WidgetTests : IDisposable
{
    /// <summary>
    /// xUnit creates a new instance of the class for each case, so every case gets its own game,
    /// which Dispose ends.
    /// </summary>
    readonly TestGame game = new();

    /// <summary>
    /// Looked up again on each use, so a test has to start its game before it touches the bubble.
    /// </summary>
    static Permanent_AwardPreview Bubble => Permanent_AwardPreview.instance;

    static Node Canvas => GameManager.instance.RootCanvas!.Node;

    public void Dispose() => game.Dispose();

    /// <summary>
    /// The target stands at world (4, 3) in all cases. A world unit counts as 100 canvas units,
    /// hence the height of 300; Up adds 200 to it and Left moves the notice 200 to the left. The
    /// target's own x of 4 has no influence on the expected x.
    /// </summary>
    [Theory]
    [InlineData(EFloatTipsDirType.Center, 0, 300)]
    [InlineData(EFloatTipsDirType.Up, 0, 500)]
    [InlineData(EFloatTipsDirType.Left, -200, 300)]
    public void A_notice_appears_at_the_given_height_and_disappears_by_itself(EFloatTipsDirType side, float x, float y)
    {
        TestPage.Start(game);
        var place = new Node("Place");
        place.WorldPosition = new Vector2(4, 3);
        Permanent_FloatTips tips = Permanent_FloatTips.instance;
        tips.ShowFloatTips(new FloatTipsData { Content = "full", TargetTran = place, Dir = side });
        Vector2 at = tips.Node.Find("Tran_TipsPar")!.Position;
        Assert.Equal((x, y), (MathF.Round(at.X), MathF.Round(at.Y)));
        game.Run(3);
        Assert.False(tips.IsShow());
    }

    [Fact]
    public void Long_texts_stay_long_enough_for_slow_readers()
    {
        // The localized text must still be visible after 3.5 seconds and be gone after 5.5, while
        // the notice "full" in the test above is gone after 3.
        TestPage.Start(game);
        Permanent_FloatTips tips = Permanent_FloatTips.instance;
        string greeting = GameManager.instance.Localize.GetLocalizeValue("push_missed");
        tips.AddFloatTips("", greeting);
        game.Run(3.5);
        Assert.True(tips.IsShow());
        game.Run(2);
        Assert.False(tips.IsShow());

        // A short text that replaces a long one disappears as early as usual.
        tips.AddFloatTips("", greeting);
        game.Run(1);
        tips.AddFloatTips("", "full");
        // These 3 seconds count from the replacement. A long text would still be visible then, as
        // shown above, so the short one must have brought its own duration.
        game.Run(3);
        Assert.False(tips.IsShow());
    }

    /// <summary>The player closes the page after a while, or the page closes by itself right after the notice.</summary>
    [Theory]
    [InlineData(1, false)]
    [InlineData(0, true)]
    public void A_notice_leaves_with_the_page_that_it_is_about(double pause, bool stays)
    {
        // The notice is raised while the settings page is open. If the page closes a second later,
        // the notice is gone within 0.7 seconds; if it closes in the same moment, the notice
        // outlives it, so that the player can still read it.
        game.GoHome(passed: 11);
        GameManager.instance.Window.ShowWindow("Page_Settings");
        game.Run(1);
        Permanent_FloatTips.Say("push_missed");
        game.Run(pause);
        GameManager.instance.Window.ReturnBack();
        game.Run(0.7);
        Assert.Equal(stays, Permanent_FloatTips.instance.IsShow());
    }

    [Fact]
    public void A_part_fades_when_it_changes_but_not_when_its_page_does()
    {
        TestPage.Start(game);
        Node page = new("Page", Canvas), part = new("Part", page);
        part.Add<Fading>();
        // Lets the first fade-in finish, so that the steps below start from a fully visible part.
        game.Run(0.3);

        part.IsActive = false;
        // InactiveAlpha holds what is still seen of a part that is already inactive: it starts at
        // 1 and falls to 0 within 0.3 seconds.
        Assert.Equal(1, part.InactiveAlpha);
        game.Run(0.3);
        Assert.Equal(0, part.InactiveAlpha);
        part.IsActive = true;
        // Without a frame in between, the part has to start at 0, or it would flash before it
        // fades in.
        Assert.Equal(0, part.Alpha);
        game.Run(0.3);

        // A page can be visible before it is active. A part that has been added meanwhile must not be seen until it fades in.
        part.IsActive = false;
        game.Run(0.3);
        page.IsActive = false;
        part.IsActive = true;
        Assert.Equal(0, part.Alpha);
        page.IsActive = true;
        game.Run(0.3);

        // Only the page changes here while the part stays active, so the part is back at full
        // alpha at once, with no frame run after the page returns.
        page.IsActive = false;
        game.Run(0.3);
        page.IsActive = true;
        Assert.Equal(1, part.Alpha);

        // A part that has gone meanwhile doesn't come back with its page.
        page.IsActive = false;
        part.IsActive = false;
        page.IsActive = true;
        Assert.Equal(0, part.InactiveAlpha);

        // Nor is a part seen that the page hides as soon as it appears.
        page.IsActive = false;
        part.IsActive = true;
        page.IsActive = true;
        part.IsActive = false;
        Assert.Equal(0, part.InactiveAlpha);
    }

    /// <summary>
    /// The indicator is still invisible after 0.25 seconds and fully visible after 0.5, so a quick
    /// reply causes no flicker.
    /// </summary>
    [Fact]
    public void The_busy_indicator_of_a_list_appears_only_if_the_reply_takes_a_while()
    {
        TestPage.Start(game);
        Node busy = ResourceManager.instance.LoadGameObject("Sol_LoadingAni", Canvas)!;
        game.Run(0.25);
        Assert.Equal(0, busy.Alpha);
        game.Run(0.25);
        Assert.Equal(1, busy.Alpha);
    }

    [Fact]
    public void Awards_appear_one_after_the_other_and_reuse_their_widgets()
    {
        TestPage.Start(game);
        Permanent_FloatAwards floating = Permanent_FloatAwards.instance;
        Node shown = floating.Node.Find("Tran_AwardShow")!, pool = floating.Node.Find("Tran_AwardPool")!;
        // The id "nobody" has no item, yet it takes a place and a widget like the others.
        FloatAwardData[] awards = [.. "Gold Prop_5 nobody Gold".Split(' ').Select(id => new FloatAwardData { Award = new Award(id, 2) })];
        floating.ShowFloatAwards([.. awards], new Vector2(1, 0), 0.2f);
        // ShowFloatAwards writes the positions into the passed objects, which is why they can be
        // read from the test's own array. Three awards fill a row centred on 0, and the fourth
        // starts the next row at the left, at -1 again.
        Assert.Equal([-1, 0, 1, -1], awards.Select(award => award.Pos.X));
        Assert.Single(shown.Children);
        game.Run(0.5);
        // With an interval of 0.2 seconds, awards appear at 0, 0.2 and 0.4, so three are there
        // after 0.5 seconds and the fourth is still due.
        Assert.Equal(3, shown.Children.Count);
        game.Run(3);
        Assert.False(floating.IsShow());
        Assert.Equal(4, pool.Children.Count);

        FloatAwardData[] pair = [new() { Award = new Award("Gold", 2) }, new() { Award = new Award("Prop_5", 2) }];
        floating.ShowFloatAwards([.. pair], new Vector2(1, 0), 0.2f);
        // An incomplete first row is centred as well: two awards that are 1 apart stand at -0.5
        // and 0.5.
        Assert.Equal([-0.5f, 0.5f], pair.Select(award => award.Pos.X));
        game.Run(3);

        // If closed early, it returns all rows to the pool and can be shown again.
        floating.ShowFloatAward(awards[0]);
        floating.Close();
        floating.ShowFloatAward(awards[0]);
        game.Run(3);
        // Still four widgets after all the later calls: the pool supplied them again and no new
        // ones were made.
        Assert.Equal((false, 4), (floating.IsShow(), pool.Children.Count));
    }

    [Fact]
    public void A_reused_award_widget_restores_the_size_of_its_icon()
    {
        TestPage.Start(game);
        Sol_ClaimAward_Float award = Sol_ClaimAward_Float.Initialization(Canvas)!;
        Box icon = award.Node.FindBelow("Img_Icon")!.Box!;
        Vector2 size = icon.Size;
        ConfigItem hammer = ConfigUtil.FindItem("Prop_5")!;
        hammer.FloatSpriteName = "shop_row";
        award.InitData(new FloatAwardData { Award = new Award(hammer.Id, 1) });
        // The name matters only while InitData runs. It is cleared before the asserts, so a
        // failing assert can't leave the changed item behind.
        hammer.FloatSpriteName = "";
        Assert.NotEqual(size, icon.Size);
        award.InitData(new FloatAwardData { Award = new Award("Gold", 1) });
        Assert.Equal(size, icon.Size);
    }

    [Fact]
    public void The_bubble_opens_and_closes_with_presses()
    {
        TestPage.Start(game);
        var data = new PermanentAwardData { AwardStr = "Gold=10", WorldPos = new Vector2(1, 1) };
        // Show counts as happening during a press, so the first click afterwards is taken as the
        // end of that press and only the second one closes the bubble.
        Bubble.Show(data);
        game.Click();
        Assert.True(Bubble.IsShow(), "the release of the press that opened it");
        game.Click();
        Assert.False(Bubble.IsShow());
        Bubble.Show(data);
        // Showing the bubble while it is open closes it, so pressing the same target twice works
        // as a switch.
        Bubble.Show(data);
        Assert.False(Bubble.IsShow());
        Bubble.Show(data);
        // Uses up the ignored release, so that the closing below is due to the scrolling alone.
        game.Click();
        game.Machine.Scroll(1);
        game.Run();
        Assert.False(Bubble.IsShow());
        // Data without any award opens nothing.
        Bubble.Show(new PermanentAwardData());
        Assert.False(Bubble.IsShow());
    }

    [Theory]
    [InlineData(EAwardPreviewPos.Up, 4, 240, 400)]
    [InlineData(EAwardPreviewPos.Up, -5.2f, -240, -480)]
    [InlineData(EAwardPreviewPos.Down, 0, 0, 0)]
    public void The_bubble_stays_on_the_screen_and_its_arrow_points_at_the_target(EAwardPreviewPos side, float x, float bubble, float arrow)
    {
        TestPage.Start(game);
        Bubble.Show(new PermanentAwardData { AwardStr = "Gold=10", WorldPos = new Vector2(x, 0), Dir = side, Width = 600 });
        Node tips = Bubble.Node.Find("Tran_Tips")!, tip = tips.Find("Img_Direction")!;
        // A bubble 600 wide whose centre is at 240 ends at 540, the edge of a canvas 1080 wide.
        // For the target at 400 only the bubble is held back; for the one at -520 the arrow stops
        // too, at -480, which is 240 from the bubble's centre.
        Assert.Equal(bubble, tips.Position.X, 0.1f);
        // The arrow stays clear of the frame's rounded corners.
        Assert.Equal(arrow, tips.Position.X + tip.Position.X, 0.1f);
        Assert.Equal(side == EAwardPreviewPos.Up, tips.Position.Y > 0);
    }

    /// <summary>
    /// Each text gives the total and then the size of each row. RowOf maps one index to its row,
    /// and GroupBy keeps the rows in the order in which they first occur, so the line can be
    /// rebuilt and compared: eight medals give indexes 0 to 3 and 4 to 7, "8: 4 4".
    /// </summary>
    [Theory]
    [InlineData(EAwardPreviewType.MedalActivity, "4: 4", "6: 3 3", "8: 4 4", "9: 3 3 3", "11: 3 3 5")]
    [InlineData(EAwardPreviewType.CollecteActivity, "5: 5", "6: 3 3", "7: 4 3", "9: 5 4")]
    [InlineData(EAwardPreviewType.PassActivity, "3: 3", "4: 2 2", "5: 3 2", "8: 3 3 2")]
    public void Awards_are_split_into_rows(EAwardPreviewType type, params string[] expected)
    {
        foreach (string line in expected)
        {
            int total = int.Parse(line.Split(':')[0]);
            IEnumerable<int> rows = Enumerable.Range(0, total).GroupBy(index => Permanent_AwardPreview.RowOf(type, index, total)).Select(row => row.Count());
            Assert.Equal(line, $"{total}: {string.Join(' ', rows)}");
        }
    }

    [Theory]
    [InlineData("Gold", 200, "Tran_NormalAward", "x200")]
    [InlineData("InfiniteEnergy", 1.5f, "Tran_InifiniteEnergy", "1.5 h")]
    [InlineData("InfiniteProp_1", 0.5f, "Tran_Infinite", "30 min")]
    public void An_award_is_displayed_according_to_its_kind(string id, float count, string part, string words)
    {
        TestPage.Start(game);
        Sol_Award_Preview award = Sol_Award_Preview.Initialization(Canvas)!;
        award.InitData(new Award(id, count));
        // An unknown id must leave the previous award on display, so the asserts below still
        // expect the first one.
        award.InitData(new Award("nobody", 1));
        Node shown = Assert.Single(award.Node.Children, child => child.IsActive);
        // Only one of the alternative parts may be active. Counts of infinite awards are hours:
        // 1.5 stays "1.5 h", but 0.5 turns into "30 min".
        Assert.Equal(part, shown.Name);
        Assert.Equal(words, shown.GetAll<Label>().Single().Text);
    }

    [Fact]
    public void A_coin_lands_in_its_counter_which_follows_the_player_s_coins()
    {
        TestPage.Start(game);
        Sol_CommonGold counter = Sol_CommonGold.Initialization(Canvas)!;
        UserDataManager.instance.UserData.Gold = 30;
        // The counter reads the player's coins when this message arrives, so the new value has to
        // be set first.
        MessageDispatcher.SendMessage(DispatcherName.GOLD_CHANGE);
        Assert.Equal("30", counter.Node.Find("Txt_OwnGoldCount")!.Get<Label>()!.Text);

        bool hasLanded = false;
        Sol_FlyGold coin = CommonHelper.GoldFly(new GoldFlyData
        {
            Par = counter.Node, GoldTran = counter.Node, StartPos = new Vector2(100, -300), CallBack = () => hasLanded = true,
        }, 2)!;
        // StartPos is relative to Par, so it is converted to world space before it is compared,
        // with a small tolerance for rounding.
        Assert.True(Vector2.Distance(counter.Node.ToWorld(new Vector2(100, -300)), coin.Node.WorldPosition) < 0.001f);
        // The flight ends between 0.9 and 1.1 seconds. On landing the callback runs and the coin's
        // node is removed.
        game.Run(0.9);
        Assert.False(hasLanded);
        game.Run(0.2);
        Assert.True(hasLanded && coin.Node.IsGone);
    }

    [Theory]
    [InlineData(40, 2.5f)]
    [InlineData(120, 6)]
    [InlineData(200, 6)]
    public void An_outline_grows_with_the_letters_up_to_a_limit_and_is_three_times_as_thick_below(float size, float width)
    {
        Label text = new Node("Text").Add<Label>();
        text.Size = size;
        text.Node.Add<CustomOutline>();
        game.Run();
        Assert.True(text.HasOutline);
        // The style stores shares of the letter size, so they are multiplied by it again. Size 40
        // gives 2.5, a sixteenth; at that rate 120 would give 7.5, but the limit is 6. Below the
        // letters the depth is added to the outline: 2.5 + 5 = 7.5.
        Assert.Equal((width, width * 3), (text.Style.Outline * size, (text.Style.Outline + text.Style.Depth) * size));
    }

    /// <summary>
    /// Numbers that have no colour of their own, such as 23, 170 or a negative one, give opaque
    /// white instead of failing.
    /// </summary>
    [Theory]
    [InlineData(0, "FFFFFFFF")]
    [InlineData(11, "FE2F2FFF")]
    [InlineData(22, "FFD700FF")]
    [InlineData(23, "FFFFFFFF")]
    [InlineData(-5, "FFFFFFFF")]
    [InlineData(111, "888789FF")]
    [InlineData(121, "868BB6FF")]
    [InlineData(161, "412202FF")]
    [InlineData(170, "FFFFFFFF")]
    public void Colours_can_be_chosen_by_number(int index, string expected)
    {
        Assert.Equal(expected, TextColorHelper.GetHtmlColorString(TextColorHelper.GetColorByIndex(index)));
        Assert.Equal($"<color=#{expected}>abc</color>", TextColorHelper.GetHtmlColorStringByIndex(index, "abc"));
    }

    /// <summary>
    /// The target is 100 wide. Margins of 10 and 30 give 140, and the middle moves by half their
    /// difference, 10. If the minimum of 200 applies, the spare 100 is divided in the ratio of the
    /// margins, 25 and 75, which moves the middle by 25. Without margins it is divided evenly.
    /// </summary>
    [Theory]
    [InlineData(10, 30, 0, 140, 10)]
    [InlineData(10, 30, 200, 200, 25)]
    [InlineData(0, 0, 200, 200, 0)]
    public void A_frame_adapts_to_its_target(float left, float right, float least, float width, float place)
    {
        Node canvas = RootCanvas.Create(game.World).Node, frame = new("Frame", canvas), target = new("Target", canvas);
        frame.AddBox();
        target.AddBox().Size = new Vector2(100, 50);
        MyAnchor anchor = frame.Add<MyAnchor>();
        (anchor.Target, anchor.Left, anchor.Right, anchor.UseMinSize, anchor.MinWidth) = (target, left, right, least > 0, least);
        game.Run();
        Assert.Equal((width, place), (frame.Box!.Width, frame.Position.X));
    }

    [Theory]
    [InlineData(1080, 1920, 0)]
    [InlineData(1080, 2160, 30)]
    [InlineData(540, 1170, 60)]
    public void Very_tall_screens_move_a_page_up_slightly(int width, int height, float expected)
    {
        // The size is set before the canvas exists, since the panel must take its place as soon as
        // it is added; no frame runs here.
        game.Machine.WindowSize = new Vector2(width, height);
        Node canvas = RootCanvas.Create(game.World).Node, panel = new("SafePanel", canvas);
        panel.Add<SafeAreaPanel>();
        // Only the panel's lower edge rises by the expected amount, while its upper edge stays at
        // the top of the canvas. The last case is half as wide, so its height corresponds to 2340
        // on a screen 1080 wide.
        Assert.Equal(expected, panel.Position.Y + panel.Box!.Min.Y - canvas.Box!.Min.Y, 0.1f);
        Assert.Equal(canvas.Box.Max.Y, panel.Position.Y + panel.Box.Max.Y, 0.1f);
    }

    [Theory]
    [InlineData(2400, 1920, 1.25f)]
    [InlineData(1920, 2400, 1)]
    public void A_background_grows_until_it_covers_the_screen(int screen, int height, float expected)
    {
        game.Machine.WindowSize = new Vector2(1080, screen);
        Node background = new("Background", RootCanvas.Create(game.World).Node);
        background.AddBox().Size = new Vector2(1080, height);
        background.Add<UIFullScreen>();
        game.Run();
        // The scale is the screen's height divided by the picture's, 2400 / 1920 = 1.25, but never
        // less than 1: a picture that is too tall is not shrunk.
        Assert.Equal(new Vector2(expected), background.Scale);
        // The component has to follow a later change of the window, also back down to 1.
        game.Machine.WindowSize = new Vector2(1080, 1920);
        game.Run();
        Assert.Equal(Vector2.One, background.Scale);
    }
}
