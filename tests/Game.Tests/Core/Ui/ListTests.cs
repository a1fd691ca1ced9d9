/*
 * Tests a scrolling list that uses few row nodes for many entries, together with the scroll views
 * and the card carousel. The constructor builds a view, adds LoopList_Test and fills it with the
 * numbers 0 to 49. A test changes view.Position, the entries or the pointer, lets the game run so
 * that the rows are laid out, and then compares Shown, which names each visible value with its
 * distance from the top. Sol_TestRow counts its bindings and can pretend to be higher than its
 * entry says. The helpers at the end supply drags, clicks and growth.
 */
using System.Numerics;

namespace Hedgerow.Tests;

/// <summary>A list of fifty rows with a height of 100 each, five of which fit into the view.</summary>
public sealed class ListTests : IDisposable
{
    readonly TestGame game = new();
    readonly MyScrollRect view;
    readonly LoopList_Test list;

    public ListTests()
    {
        view = View(RootCanvas.Create(game.World).Node, new Vector2(400, 500));
        list = view.Node.Add<LoopList_Test>();
        list.InitLoopList(Enumerable.Range(0, 50), new Vector2(400, 100), 0, Vector2.Zero);
        game.Run();
    }

    /// <summary>The values of the visible rows from top to bottom, each with its distance from the top of the view.</summary>
    string Shown => string.Join(' ',
        list.GetSortedActiveItemList().Where(row => Top(row) < 500 && Top(row) + row.Node.Box!.Height > 0).Select(row => $"{row.LoopData!.Data}@{Top(row)}"));

    public void Dispose() => game.Dispose();

    [Fact]
    public void Rows_that_scroll_out_of_view_are_reused_for_those_that_come_into_view()
    {
        Assert.Equal("0@0 1@100 2@200 3@300 4@400", Shown);
        // The counter is static and goes on from test to test, so only its increase says anything.
        int bound = Sol_TestRow.Bound;
        view.Position = new Vector2(0, 40);
        game.Run();
        Assert.Equal("0@-40 1@60 2@160 3@260 4@360 5@460", Shown);
        // Row 5 has come into view without a new binding: it was already prepared below the lower
        // edge.
        Assert.Equal(bound, Sol_TestRow.Bound);

        // Steps of 60 are shorter than a row, so no row is skipped and each must be bound on its
        // way. The last position is 2020, which puts row 20 at -20.
        for (float y = 100; y <= 2020; y += 60)
        {
            view.Position = new Vector2(0, y);
            game.Run();
        }
        Assert.Equal("20@-20 21@80 22@180 23@280 24@380 25@480", Shown);
        // Nine nodes have been enough for all fifty entries. A larger number would mean that rows
        // are created during scrolling instead of reused.
        Assert.Equal(9, view.Content!.Children.Count);
        // Rows 6 to 25 were each bound once, when they came into view.
        Assert.Equal(bound + 20, Sol_TestRow.Bound);
    }

    [Theory]
    [InlineData("add", "10@0 11@100 12@200 13@300 14@400")]
    [InlineData("remove 3", "11@0 12@100 13@200 14@300 15@400")]
    [InlineData("remove 3, add", "11@0 12@100 13@200 14@300 15@400")]
    [InlineData("insert 0", "9@0 10@100 11@200 12@300 13@400")]
    [InlineData("remove many", "0@0 1@100")]
    [InlineData("to 30", "28@0 29@100 30@200 31@300 32@400")]
    [InlineData("remove many, to 1", "0@0 1@100")]
    [InlineData("to 0", "0@0 1@100 2@200 3@300 4@400")]
    [InlineData("to 49", "45@0 46@100 47@200 48@300 49@400")]
    public void Changes_keep_the_right_rows_visible(string change, string expected)
    {
        // Puts entry 10 at the top. The position stays when entries change above it, so removing
        // one there brings 11 to the top and inserting one brings 9.
        view.Position = new Vector2(0, 1000);
        game.Run();
        foreach (string step in change.Split(", "))
        {
            string[] words = step.Split(' ');
            switch (words[0])
            {
                case "add": list.AddItem(99); break;
                case "insert": list.InsertItem(int.Parse(words[1]), 98); break;
                // The target goes to the middle of the view: "to 30" shows 28 to 32. At both ends
                // the list stops at its limit, so "to 0" and "to 49" can't be centred.
                case "to": list.ToTargetPos(int.Parse(words[1])); break;
                // Removes the entries 2 to 49 and leaves two. The old position then lies far
                // beyond the end, and the list has to come back to 0.
                case "remove" when words[1] == "many": list.RemoveItemsAt([.. Enumerable.Range(2, 48)]); break;
                default: list.RemoveItemAt(int.Parse(words[1])); break;
            }
        }
        game.Run(2);
        Assert.Equal(expected, Shown);
    }

    /// <summary>The second click of a double click must not hit another item that has moved into the same place and row.</summary>
    [Theory]
    [InlineData("remove", "11 12 13 14 15")]
    [InlineData("insert", "9 10 11 12 13")]
    [InlineData("refill", "11 12 13 14 15")]
    [InlineData("remove the last", "10 11 12 13 16")]
    public void Visible_items_keep_their_row(string change, string expected)
    {
        view.Position = new Vector2(0, 1000);
        game.Run();
        Dictionary<int, (Node Row, int Top)> before = Rows();
        // The removed entry lies above the view, so each visible value moves up by one place. It
        // must take its node along rather than be written into the neighbour's.
        if (change == "remove") list.RemoveItemAt(3);
        else if (change == "insert") list.InsertItem(0, 98);
        else if (change == "refill") list.UpdateLoopList(Enumerable.Range(0, 50).Except([3]));
        else list.RemoveItemsAt([14, 15]);
        game.Run();
        Dictionary<int, (Node Row, int Top)> after = Rows();
        Assert.Equal(expected, string.Join(' ', after.Keys.Order()));
        // A value that is visible before and after must keep its node. The next check forbids the
        // opposite: another value in the same node at the same height, which is where a second
        // click would land.
        Assert.All(before.Keys.Intersect(after.Keys), value => Assert.Equal(before[value].Row, after[value].Row));
        Assert.All(after, now => Assert.DoesNotContain(before, old => old.Value == now.Value && old.Key != now.Key));

        Dictionary<int, (Node Row, int Top)> Rows() =>
            list.GetActiveItemList().Where(row => Top(row) is >= 0 and < 500).ToDictionary(row => row.LoopData!.Data, row => (row.Node, Top(row)));
    }

    [Theory]
    [InlineData(1040, "10 11 12 13 14 15")]
    [InlineData(1060, "11 12 13 14 15")]
    public void Buttons_of_a_half_hidden_row_are_disabled(float scrolled, string answering)
    {
        view.Position = new Vector2(0, scrolled);
        game.Run();
        // At 1040 row 10 has lost 40 of its 100 at the upper edge and still answers, but at 1060
        // it has lost 60 and doesn't. The lower edge has no such effect: at 1040 just 40 of row 15
        // are visible and it answers.
        Assert.Equal(answering, Answering());
    }

    [Fact]
    public void Scrolling_does_not_enable_a_button_that_its_row_has_disabled()
    {
        // Switched off by the row itself. At 190 the list also disables the row's button, because
        // 90 of it are hidden. Back at 0 the list may undo its own part only, so 1 is missing from
        // the answers.
        list.GetSortedActiveItemList()[1].Button.IsInteractable = false;
        foreach (float scrolled in (float[])[40, 190, 0])
        {
            view.Position = new Vector2(0, scrolled);
            game.Run();
        }
        Assert.Equal("0 2 3 4 5", Answering());
    }

    [Theory]
    [InlineData(0, "0@0 1@150 2@250 3@350 4@450")]
    [InlineData(2, "0@0 1@100 2@200 3@350 4@450")]
    public void A_row_that_turns_out_higher_moves_those_below(int grown, string expected)
    {
        Grow(grown);
        // The row that grows is 150 high instead of 100. Those below move down by 50, and those
        // above stay.
        Assert.Equal(expected, Shown);
    }

    [Fact]
    public void Rows_with_equal_values_have_their_own_sizes()
    {
        // Three entries with the same value all grow. If sizes were looked up by value rather than
        // by entry, the three couldn't be told apart.
        list.InitLoopList([7, 7, 7], new Vector2(400, 100), 0, Vector2.Zero);
        Grow(7);
        Assert.Equal("7@0 7@150 7@300", Shown);
    }

    [Fact]
    public void A_row_that_grows_above_the_view_moves_nothing_visible()
    {
        view.Position = new Vector2(0, 1050);
        game.Run();
        view.ContentDeltaAnchoredPosition = Vector2.Zero;
        Grow(10);
        // Row 10 began at -50 and grew by 50. Row 11 stays at 50 and row 10 moves up to -100, so
        // the scroll position has to take up the difference or the text would jump under the
        // reader's eyes.
        Assert.Equal("10@-100 11@50 12@150 13@250 14@350 15@450", Shown);
    }

    [Fact]
    public void Additional_rows_are_reused()
    {
        List<LoopItemBaseData<int>> low =
            [.. Enumerable.Range(0, 40).Select(number => new LoopItemBaseData<int> { Data = number, ItemSize = new Vector2(400, 20) })];
        // The entries are 20 high although the list is told 100, so 25 of them fit into the view,
        // far more than the general size suggests.
        list.InitLoopList(low, new Vector2(400, 100), 0, Vector2.Zero);
        int made = view.Content!.Children.Count;
        for (int i = 0; i < 5; i++) list.AddItem(i);
        // The five new entries join the end of the list, far below the view, and must not cost any
        // new nodes.
        Assert.Equal(made, view.Content.Children.Count);
    }

    [Fact]
    public void Additional_rows_are_created_if_needed()
    {
        list.InitLoopList([.. Enumerable.Range(0, 40).Select(number => new LoopItemBaseData<int> { Data = number, ItemSize = new Vector2(400, 20) })],
            new Vector2(400, 100), 0, Vector2.Zero);
        game.Run();
        // 500 divided by 20 gives 25 rows, and one more lies ready at the edge. Too few would
        // leave a gap at the bottom.
        Assert.Equal(26, list.ActiveItemDataList.Count);
        Assert.All(list.ActiveItemDataList, data => Assert.True(data.IsActive));
    }

    [Fact]
    public void The_player_s_own_row_floats_until_the_list_reaches_it()
    {
        // A child of the view and not of its content, so the copy stays in place while the list
        // scrolls beneath it.
        var copy = new Node("Own", view.Node);
        copy.AddBox().Size = new Vector2(400, 100);
        copy.Position = new Vector2(0, -200);
        var heard = new List<bool>();
        list.FloatItem(20, copy, heard.Add);
        foreach (float y in (float[])[1500, 1590, 1610, 1700, 1500])
        {
            view.Position = new Vector2(0, y);
            game.Run();
        }
        // Row 20 begins at 2000 and reaches the copy's place, 400 below the top, at a position of
        // 1600. The copy floats at 1500 and 1590, not at 1610 and 1700, and again at 1500. The
        // callback reports changes alone, hence three values for five positions.
        Assert.Equal([true, false, true], heard);
    }

    [Fact]
    public void A_scrolling_list_stops_where_the_player_holds_it()
    {
        int arrived = 0;
        list.ToTargetPos(30, isAni: true, moveTime: 0.4f, complete: () => arrived++);
        game.Run(0.1);
        game.Machine.MovePointer(game.World.Renderer.ToPixel(view.Node.WorldPosition));
        game.Machine.Press();
        game.Run();
        // Taken one step after the press, when the animation should have stopped. Any further
        // movement in the next half second would show in the comparison.
        Vector2 held = view.Position;
        game.Run(0.5);
        Assert.Equal(held, view.Position);
        Assert.InRange(held.Y, 500, 2500);
        // An interrupted scroll still reports its completion, and does so once. A caller waiting
        // for it would otherwise wait forever.
        Assert.Equal(1, arrived);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_refilled_list_starts_at_its_top_even_while_it_is_held_or_scrolling(bool isHeld)
    {
        Vector2 start = Drag(100);
        game.Run();
        if (!isHeld) game.Machine.Release();
        game.Run();
        // Makes sure that the drag has really moved the list, as the final check would prove
        // nothing otherwise.
        Assert.InRange(view.Position.Y, 80, 500);
        list.InitLoopList(Enumerable.Range(0, 50), new Vector2(400, 100), 0, Vector2.Zero);
        // Just 2 pixels beyond the last position of the drag. If the drag still counted from its
        // old start, the refilled list would jump down by about 100. When released, the list must
        // have lost its momentum instead.
        game.Machine.MovePointer(start - new Vector2(0, 102));
        game.Run(0.5);
        Assert.InRange(view.Position.Y, 0, 10);
    }

    [Fact]
    public void A_list_that_jumps_while_it_is_dragged_does_not_fly_past_its_end()
    {
        Drag(50);
        // The jump of more than 4000 happens while the pointer is down. If it counted as movement
        // by the hand, the release would throw the list far past its end.
        list.ToLast();
        game.Run();
        game.Machine.Release();
        float furthest = 0;
        for (int i = 0; i < 60; i++)
        {
            game.Run();
            furthest = MathF.Max(furthest, view.Position.Y);
        }
        // Fifty rows of 100 less the view of 500 put the end at 4500. A small overshoot is
        // allowed.
        Assert.InRange(furthest, 4500, 4560);
    }

    [Fact]
    public void An_animated_jump_moves_evenly()
    {
        list.ToTargetPos(22, isAni: true, moveTime: 1);
        game.Run(0.25);
        float quarter = view.Position.Y;
        game.Run(0.25);
        // Entry 22 in the middle means a position of 2000. At an even speed a quarter of the
        // second gives 500 and half of it 1000; a curve that starts slowly would miss the first
        // range.
        Assert.InRange(quarter, 480, 520);
        Assert.InRange(view.Position.Y, 980, 1020);
    }

    [Theory]
    [InlineData(0, 60, "outer")]
    [InlineData(60, 0, "inner")]
    [InlineData(40, 40, "outer")]
    public void A_drag_belongs_to_the_view_that_scrolls_in_its_first_direction(float x, float y, string expected)
    {
        MyScrollRect inner = View(view.Content!, new Vector2(400, 100));
        (inner.IsHorizontal, inner.IsVertical) = (true, false);
        // Wider than the view of 400, so the inner list has something to scroll sideways.
        inner.Content!.Box!.Size = new Vector2(1000, 100);
        inner.Node.Position = new Vector2(0, -50);
        var heard = new List<string>();
        inner.OnDragEvent += _ => heard.Add("inner");
        view.OnDragEvent += _ => heard.Add("outer");

        Vector2 start = game.World.Renderer.ToPixel(inner.Node.WorldPosition);
        game.Machine.MovePointer(start);
        game.Machine.Press();
        game.Run();
        // The first movement decides which view scrolls. The next two go 80 sideways and 80 up,
        // and must not hand the drag over to the other view. Equal parts go to the outer one.
        foreach (Vector2 move in (Vector2[])[new(x, -y), new(x + 80, -y), new(x + 80, -y - 80)])
        {
            game.Machine.MovePointer(start + move);
            game.Run();
        }
        game.Machine.Release();
        game.Run();
        Assert.Equal([expected], heard.Distinct());
    }

    [Fact]
    public void Cards_rotate_by_themselves_and_by_swipes()
    {
        var node = new Node("Cards", view.Node.Parent);
        node.AddBox().Size = new Vector2(600, 300);
        MyScrollRect_Polling cards = node.Add<MyScrollRect_Polling>();
        var heard = new List<string>();
        cards.HandleOnItemFocus = card => heard.Add(card.Name);
        foreach (string name in (string[])["a", "b", "c"])
        {
            var card = new Node(name);
            card.AddBox().Size = new Vector2(500, 300);
            cards.AddItem(card);
        }
        cards.ResetItemPos();
        // The cards change about every five seconds. The first wait is a little longer, and the
        // third change leads from "c" back to "a".
        game.Run(5.6);
        game.Run(5.1);
        game.Run(5.1);
        Assert.Equal(["b", "c", "a"], heard);

        Flick(200, 0.1);
        Flick(-200, 0.1);
        Flick(-200, 0.6);
        // A swipe to the right leads from "a" backwards to "c", and one to the left returns to
        // "a". The third lasts too long to count as a swipe, so "a" springs back and is reported
        // once more.
        Assert.Equal(["b", "c", "a", "c", "a", "a"], heard);

        cards.ResetItemPos();
        // The last child in the container is the card before the first one, so a swipe to the
        // right must lead there.
        string previous = cards.Node.Children[0].Children[^1].Name;
        Flick(200, 0.1);
        Assert.Equal(previous, heard[^1]);

        // All cards but one disappear during a drag. The carousel continues with the next ones.
        Node[] removed = [.. cards.Node.Children[0].Children.Skip(1)];
        game.Machine.MovePointer(game.World.Renderer.ToPixel(node.WorldPosition));
        game.Machine.Press();
        game.Run();
        game.Machine.MovePointer(game.World.Renderer.ToPixel(node.WorldPosition) + new Vector2(100, 0));
        game.Run();
        // Moves the cards elsewhere without destroying them, since they are added again below. At
        // this moment the drag is still going on with a single card left.
        foreach (Node card in removed) card.SetParent(node.Parent!);
        game.Machine.Release();
        game.Run();
        foreach (Node card in removed) cards.AddItem(card);
        cards.ResetItemPos();
        heard.Clear();
        game.Run(5.6);
        Assert.Equal([removed[0].Name], heard);

        // Moves in two halves and waits between them, so that seconds sets how long the swipe
        // takes while its distance stays the same. The final 0.7 seconds let the cards come to
        // rest before the next one.
        void Flick(float distance, double seconds)
        {
            Vector2 middle = game.World.Renderer.ToPixel(node.WorldPosition);
            game.Machine.MovePointer(middle);
            game.Machine.Press();
            game.Run();
            game.Machine.MovePointer(middle + new Vector2(distance / 2, 0));
            game.Run(seconds);
            game.Machine.MovePointer(middle + new Vector2(distance, 0));
            game.Run();
            game.Machine.Release();
            game.Run(0.7);
        }
    }

    static MyScrollRect View(Node parent, Vector2 size)
    {
        var node = new Node("View", parent);
        node.AddBox().Size = size;
        var content = new Node("Content", node);
        content.AddBox();
        MyScrollRect view = node.Add<MyScrollRect>();
        view.Content = content;
        return view;
    }

    /// <summary>Drags the list up by some pixels without releasing it. Returns the position of the press.</summary>
    Vector2 Drag(float distance)
    {
        // The drag is divided into five movements with a step before each. The last one is still
        // waiting when the method returns, so the caller has to run a step before it reads the
        // position. A smaller pixel row is higher on the screen, which moves the list up.
        Vector2 start = game.World.Renderer.ToPixel(view.Node.WorldPosition);
        game.Machine.MovePointer(start);
        game.Machine.Press();
        for (int i = 1; i <= 5; i++)
        {
            game.Run();
            game.Machine.MovePointer(start - new Vector2(0, distance * i / 5));
        }
        return start;
    }

    /// <summary>The values of the rows whose button reacts to a click, from top to bottom.</summary>
    string Answering()
    {
        // Clicks every active row, including one prepared outside the view. A disabled button
        // ignores the click, so its value is missing from the result.
        var clicked = new List<int>();
        foreach (Sol_TestRow row in list.GetSortedActiveItemList())
        {
            row.Button.Clicked = () => clicked.Add(row.LoopData!.Data);
            row.Button.Click();
        }
        return string.Join(' ', clicked);
    }

    /// <summary>Returns the distance from the top of the view to the top of a row.</summary>
    int Top(Sol_TestRow row) => (int)MathF.Round(view.Node.Box!.Max.Y - view.Node.ToLocal(row.Node.ToWorld(row.Node.Box!.Max)).Y);

    void Grow(int value)
    {
        // Each row with this value becomes higher when UpdateItemData has it measured again. Grown
        // is static and is set back afterwards, so that rows of later tests keep the height of
        // their entries.
        Sol_TestRow.Grown = value;
        list.UpdateItemData(value);
        game.Run();
        Sol_TestRow.Grown = -1;
    }
}

sealed class Sol_TestRow : LoopItemBase<int>, IWidget
{
    public static int Bound { get; private set; }

    /// <summary>The value whose row is higher than its entry specifies, or -1.</summary>
    public static int Grown { get; set; } = -1;

    /// <summary>
    /// The same button that the list disables at the edge. It exists once Created has filled the
    /// array.
    /// </summary>
    public MyButton Button => DisabledWhileCutOff[0];

    protected override void Created() => DisabledWhileCutOff = [Node.Add<MyButton>()];

    /// <summary>
    /// Runs when a row receives an entry, so the counter tells a new binding from a mere change of
    /// place.
    /// </summary>
    protected override void OnInitData(int data) => Bound++;

    /// <summary>
    /// Raises the height after the entry's size has been specified, as a text that needs more lines
    /// would. For other values the height is left alone.
    /// </summary>
    protected override void SetSize()
    {
        if (LoopData!.Data == Grown) Node.Box!.Height = 150;
    }
}

sealed class LoopList_Test : LoopListBase<int, Sol_TestRow>
{
    protected override Sol_TestRow CreateItem(Node parent)
    {
        var node = new Node("Row", parent);
        // The box is added without a size, since the size belongs to the entry and changes when
        // the row is reused.
        node.AddBox();
        return node.Add<Sol_TestRow>();
    }
}
