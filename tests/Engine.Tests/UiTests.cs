/*
 * Drives buttons, scroll views and text fields through a headless backend, as mouse and keyboard
 * would. The helpers queue input in the backend and then call Step, which gathers it and advances
 * the world, so a click takes two steps. Place, List and Field build widgets at pixels of the
 * screen, counted from its top left. Sounds, missed clicks and handlers write to one shared log,
 * so tests can check their order as well as their number. Many tests depend on the number of steps
 * between clicks, since the interface ignores some clicks that come too soon.
 */
using System.Numerics;
using System.Runtime.CompilerServices;

namespace Engine.Tests;

/// <summary>One page with every kind of widget, used as a player would.</summary>
public class UiTests
{
    readonly HeadlessBackend backend = new();
    readonly World world;
    readonly Node page;
    readonly List<string> log = [];

    public UiTests()
    {
        world = new World(backend);
        page = RootCanvas.Create(world).Node;
        // The sound comes with the press, before it is known whether the press becomes a click.
        world.Ui.PlaySound = sound => log.Add($"sound {sound}");
        // Raised for a click that hits no widget, which would go to the game board.
        world.Ui.Missed += _ => log.Add("board");
    }

    [Fact]
    public void A_button_reacts_in_the_same_step_and_clicks_on_release()
    {
        Button button = Place("button", 540, 960, 400, 160).Add<Button>();
        button.Clicked += () => log.Add("one");
        button.Clicked += () => log.Add("two");
        float rest = button.Node.WorldMatrix.M22;
        Press(540, 960);
        // The press is visible after the single step within Press.
        Assert.True(button.Node.WorldMatrix.M22 < rest);
        // The pointer may move between press and release, as long as it stays on the button.
        Release(560, 970);
        Assert.Equal(["sound click", "one", "two"], log);
        Steps(30);
        // The pointer has to leave the button before its scale is compared with that at rest.
        MoveTo(10, 10);
        Steps(30);
        Assert.Equal(rest, button.Node.WorldMatrix.M22, 4);

        log.Clear();
        Press(540, 960);
        // The button reaches from 880 to 1040, so a release at 300 is outside and cancels the
        // click. Only the sound of the press is logged.
        Release(540, 300);
        button.IsInteractable = false;
        // A disabled button makes no sound, but it still stops the click: "board" isn't logged
        // either.
        Click(540, 960);
        world.Ui.IsOn = false;
        button.IsInteractable = true;
        // While the whole interface is off, clicks are neither handled nor reported as missed.
        Click(540, 960);
        world.Ui.IsOn = true;
        Assert.Equal(["sound click"], log);
        Click(20, 20);
        Assert.Equal("board", log[^1]);
    }

    [Fact]
    public void A_button_that_fades_out_is_still_drawn_but_lets_clicks_through()
    {
        Place("below", 540, 960, 400, 160).Add<Button>().Clicked += () => log.Add("below");
        Node above = Place("above", 540, 960, 400, 160);
        above.Add<Button>().Clicked += () => log.Add("above");
        above.Add<Image>();
        (above.IsActive, above.InactiveAlpha) = (false, 0.5f);
        Click(540, 960);
        // The single quad is the image of the inactive node, since buttons draw nothing by
        // themselves. The click goes to the button below.
        Assert.Equal(("below", 1), (log[^1], Drawn()));
        above.InactiveAlpha = 0;
        // At alpha 0 the node is left out of drawing altogether, and not drawn transparently.
        Assert.Equal(0, Drawn());

        int Drawn()
        {
            world.Draw();
            return world.Renderer.Load.Quads;
        }
    }

    /// <summary>Touchpads, remote desktops and slow frames can report press and release together, when the pointer has already moved on.</summary>
    [Theory]
    [InlineData(342, 882)]
    [InlineData(738, 1038)]
    public void A_pressed_button_shrinks_but_can_be_clicked_at_its_edges(int x, int y)
    {
        Place("button", 540, 960, 400, 160).Add<Button>().Clicked += () => log.Add("clicked");
        // The button covers 340 to 740 and 880 to 1040, so these points are 2 pixels inside its
        // corners. The release has to count although the button has shrunk away from the pointer.
        Press(x, y);
        Release(x, y);
        Assert.Equal(["sound click", "clicked"], log);
    }

    [Fact]
    public void Very_short_taps_count_at_the_position_where_they_were_made()
    {
        Place("button", 540, 960, 400, 160).Add<Button>().Clicked += () => log.Add("clicked");
        // Both taps are queued before any step runs, so reading only the latest state of the
        // pointer would lose them.
        for (int tap = 0; tap < 2; tap++)
        {
            backend.MovePointer(new Vector2(540, 960));
            backend.Press();
            backend.Release();
        }
        // Moves away before the taps are handled: each must use the position at which it was
        // queued.
        backend.MovePointer(new Vector2(20, 20));
        Steps(5);
        Assert.Equal(["sound click", "clicked", "sound click", "clicked"], log);
    }

    /// <summary>For example, "Buy" opens a page with a button in the same place, which the player hasn't seen yet.</summary>
    [Fact]
    public void A_double_click_does_not_press_a_button_that_its_first_click_has_opened()
    {
        TextInput field = Field();
        Place("old", 540, 960, 400, 160).Add<Button>().Clicked += () =>
        {
            // The new button will cover this field, so the ignored click could wrongly take the
            // focus from it.
            field.TakeFocus();
            Place("new", 540, 960, 400, 160).Add<Button>().Clicked += () => log.Add("pressed");
        };
        Click(540, 960);
        Steps(10);
        // The press comes 11 steps after the new button appeared and is swallowed: it neither
        // presses the button nor counts as a click beside the field.
        Click(540, 960);
        Assert.DoesNotContain("pressed", log);
        Assert.True(field.HasFocus);
        // By the next press the button has been there for 23 steps, which is enough.
        Steps(10);
        Click(540, 960);
        Assert.Contains("pressed", log);
    }

    /// <summary>The user clicks once too often, at a pace at which other buttons accept every click.</summary>
    [Theory]
    [InlineData(false, 40, true)]
    [InlineData(true, 80, false)]
    [InlineData(true, 100, true)]
    public void A_costly_button_ignores_clicks_meant_for_what_was_in_its_place(bool isCostly, int steps, bool isPressed)
    {
        Place("old", 540, 960, 400, 160).Add<Button>().Clicked += () =>
        {
            Button button = Place("new", 540, 960, 400, 160).Add<Button>();
            (button.IsCostly, button.Clicked) = (isCostly, () => log.Add("pressed"));
        };
        Click(540, 960);
        // An ordinary button accepts a click after 40 steps. A costly one still refuses after 80
        // and accepts after 100.
        Steps(steps);
        Click(540, 960);
        Assert.Equal(isPressed, log.Contains("pressed"));
    }

    [Fact]
    public void A_double_click_toggles_a_switch_once()
    {
        int turns = 0;
        Button button = Place("switch", 540, 960, 400, 160).Add<Button>();
        (button.IsSwitch, button.Clicked) = (true, () => turns++);
        Click(540, 960);
        // The second click is within the pause of a switch, so it doesn't turn it back. After the
        // 30 steps below, a click counts again.
        Steps(10);
        Click(540, 960);
        Assert.Equal(1, turns);
        Steps(30);
        Click(540, 960);
        Assert.Equal(2, turns);
    }

    /// <summary>A close button disappears after the first click, but the player keeps clicking in the same place.</summary>
    [Theory]
    [InlineData(true, 5)]
    [InlineData(false, 2)]
    public void A_button_uncovered_by_a_click_ignores_input_for_a_moment(bool wasThere, int first)
    {
        // Replaces the answer to when a node was first seen, so that the test decides: 0 for a
        // button that was there all along, the largest number for one that was not.
        world.Ui.SeenSince = _ => wasThere ? 0 : double.MaxValue;
        int clicks = 0, heard = 0;
        // Keeps the number of the first click that gets through and ignores later ones. Click 0 is
        // the one that closes the cross.
        Place("below", 540, 960, 400, 160).Add<Button>().Clicked += () => heard = heard == 0 ? clicks : heard;
        Node cross = Place("cross", 540, 960, 400, 160);
        cross.Add<Button>().Clicked += () => cross.IsActive = false;
        for (; clicks < 8; clicks++)
        {
            Click(540, 960);
            // With its own two steps, each click comes 17 steps after the last. A button that was
            // there before ignores clicks 1 to 4, any other only click 1.
            Steps(15);
        }
        Assert.Equal(first, heard);
    }

    [Fact]
    public void Dragging_a_button_in_a_scroll_view_scrolls_and_does_not_click()
    {
        (ScrollView view, Node content) = List();
        Button button = Place("row", 540, 900, 400, 160, content).Add<Button>();
        button.Clicked += () => log.Add("clicked");
        int changes = 0;
        view.Changed += () => changes++;
        Step();
        // The first step reports the initial position once. Later steps without movement must stay
        // silent.
        Assert.Equal(1, changes);
        Steps(5);
        Assert.Equal(1, changes);

        Press(540, 900);
        // Dragging up by 200 pixels, 20 per step, scrolls down the list.
        for (int y = 900; y >= 700; y -= 20) MoveTo(540, y);
        // Less than the full 200 is allowed, because a drag may need some distance before it
        // starts to scroll.
        Assert.InRange(view.Position.Y, 150, 200);
        float held = view.Position.Y;
        Release(540, 700);
        Assert.DoesNotContain("clicked", log);
        Steps(10);
        Assert.True(view.Position.Y > held + 20, "it rolls on");
        // Ends the roll and returns to the start, so that the button is under the pointer again
        // and a plain click can be told from a drag.
        view.Stop();
        view.Position = Vector2.Zero;
        Click(540, 900);
        Assert.Contains("clicked", log);
    }

    /// <summary>The release may arrive late, or in another window.</summary>
    [Fact]
    public void A_press_ends_without_a_click_when_the_window_loses_the_focus()
    {
        (ScrollView view, Node content) = List();
        Button button = Place("row", 540, 900, 400, 160, content).Add<Button>();
        button.Clicked += () => log.Add("clicked");
        world.Ui.ScreenReleased += _ => log.Add("released");
        Press(540, 900);
        LoseFocus();
        Assert.Equal(["sound click", "released"], log);
        // The press has already ended, so the late release is neither reported again nor taken as
        // a click.
        Release(540, 900);
        Assert.Equal(["sound click", "released"], log);

        Press(540, 900);
        MoveTo(540, 800);
        // A drag has to end with the focus as well, or the list would go on following the pointer.
        Assert.True(view.IsDragged);
        LoseFocus();
        Assert.False(view.IsDragged);

        void LoseFocus()
        {
            backend.SetFocus(false);
            // A step between losing and regaining the focus lets the interface notice the loss.
            Step();
            backend.SetFocus(true);
            Step();
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_list_springs_back_from_beyond_its_end(bool elastic)
    {
        (ScrollView view, _) = List();
        view.IsElastic = elastic;
        Press(540, 900);
        // Pulls the list down by 400 pixels from its start, where there is nothing more to show.
        for (int y = 900; y <= 1300; y += 40) MoveTo(540, y);
        // Only an elastic list gives way, and by less than the pointer moves.
        Assert.Equal(elastic, view.Position.Y < -20);
        Assert.True(view.Position.Y > -300, "it resists");
        Release(540, 1300);
        Steps(90);
        Assert.Equal(0, view.Position.Y, 1);

        backend.Scroll(-100);
        Steps(200);
        // Scrolling far too much stops at the end: 2000 of content less the 800 of the window.
        Assert.Equal(1200, view.Position.Y, 0);
    }

    [Fact]
    public void A_focused_text_field_receives_all_keys()
    {
        TextInput input = Field();
        input.Changed += text => log.Add(text);
        input.Finished += end => log.Add(end.ToString());
        Assert.True(input.Placeholder!.IsEnabled);
        Click(540, 960);
        Type("Hi");
        Type("👩‍🚀é");
        Assert.False(input.Placeholder.IsEnabled);
        Hit(Key.Left);
        // Removes the whole emoji, which consists of several chars, and not just its last part.
        Hit(Key.Backspace);
        Assert.Equal("Hié", input.Text);
        Hit(Key.A, control: true);
        Hit(Key.X, control: true);
        Assert.Equal(("", "Hié"), (input.Text, backend.Clipboard));
        backend.Clipboard = "two\nlines";
        // The field has one line, so the line break in the clipboard becomes a space.
        Hit(Key.V, control: true);
        backend.Hit(Key.Escape);
        Step();
        // The field uses up Escape to end the input, so the same key can't also close a page.
        Assert.False(world.Input.WasPressed(Key.Escape));
        // Each change is reported once with the full text. Moving the caret and copying to the
        // clipboard report nothing.
        Assert.Equal(["Hi", "Hi👩‍🚀é", "Hié", "", "two lines", "Escape"], log);
        // The field has lost the focus, so the key now reaches the rest of the game.
        Hit(Key.Escape, expected: true);

        log.Clear();
        Click(540, 960);
        Hit(Key.Enter);
        Click(540, 960);
        Click(540, 100);
        input.TakeFocus();
        // Hiding the field ends its input at once, without a step.
        input.Node.IsActive = false;
        // Enter gives "Done". A click elsewhere gives "Left" before the click itself is reported
        // as missed.
        Assert.Equal(["Done", "Left", "board", "Left"], log);
    }

    [Fact]
    public void A_text_field_can_change_its_text_in_its_own_change_handler()
    {
        TextInput input = Field();
        input.Limit = 5;
        int calls = 0;
        input.Changed += text =>
        {
            calls++;
            // Raises Changed again from within its own handler. This ends because setting an equal
            // text raises nothing: "hedge" calls it once, "HEDGE" a second time, and then it
            // stops.
            input.Text = text.ToUpperInvariant();
        };
        input.TakeFocus();
        Type("hedgerow");
        Assert.Equal(("HEDGE", 2), (input.Text, calls));
        Type("x");
        // The text is at its limit of 5, so the extra letter changes nothing and isn't reported.
        Assert.Equal(2, calls);
        Hit(Key.Backspace);
        // The caret must have stayed at the end when the handler replaced the text, or Backspace
        // would remove another letter.
        Assert.Equal("HEDG", input.Text);
    }

    [Fact]
    public void The_last_letter_counts_if_it_arrives_together_with_Enter()
    {
        TextInput input = Field();
        input.Finished += _ => log.Add(input.Text);
        input.TakeFocus();
        Type("1");
        // Queued without a step, so this letter and Enter arrive in the same one. The letter has
        // to be added before Enter finishes the input.
        backend.Type("9");
        Hit(Key.Enter);
        Assert.Equal(["19"], log);
    }

    [Fact]
    public void Long_text_scrolls_to_keep_the_caret_visible()
    {
        TextInput input = Field();
        input.TakeFocus();
        Type(new string('m', 60));
        Label label = input.Label!;
        Box box = label.Node.Box!;
        // The text is far wider than its box, so it has to be shifted left. The small tolerance
        // allows for rounding.
        Assert.InRange(label.CaretAt(60).X, box.Min.X, box.Max.X + 0.1f);
        Hit(Key.Home);
        Assert.InRange(label.CaretAt(0).X, box.Min.X - 0.1f, box.Max.X);
    }

    [Fact]
    public void The_root_canvas_and_the_camera_follow_the_window_size()
    {
        // 100 units of the canvas are one unit of the world, so a height of 1920 gives half of
        // 19.2.
        Assert.Equal(9.6f, world.Camera.HalfHeight, 3);
        backend.WindowSize = new Vector2(540, 1170);
        Step();
        // The width stays at 1080 and the height follows the shape of the window: 1080 * 1170 /
        // 540 = 2340.
        Assert.Equal(new Vector2(1080, 2340), page.Box!.Size);
        Assert.Equal(11.7f, world.Camera.HalfHeight, 3);
        Assert.Equal(new Vector2(5.4f, 11.7f), page.ToWorld(page.Box.Max));
    }

    /// <summary>The pointer stays where the button was, as it does while a player waits for the next page.</summary>
    [Fact]
    public void A_clicked_button_is_released_from_memory_with_its_page()
    {
        WeakReference button = ClickAndClose();
        // The interface needs a step and a draw to let go of the destroyed button under the
        // pointer.
        Step();
        world.Draw();
        // The test doesn't start a garbage collection itself, so it relies on this call to free
        // the button.
        world.FreeUnused();
        Assert.False(button.IsAlive);

        // In a separate method, so that no local variable keeps the button alive.
        [MethodImpl(MethodImplOptions.NoInlining)]
        WeakReference ClickAndClose()
        {
            Button button = Place("button", 540, 960, 400, 160).Add<Button>();
            Click(540, 960);
            button.Node.Destroy();
            return new WeakReference(button);
        }
    }

    [Fact]
    public void An_idle_page_allocates_nothing()
    {
        List();
        Field().Text = "text";
        Place("button", 540, 300, 400, 160).Add<Button>();
        page.Add<ColumnLayout>();
        // Lets layouts, glyphs and buffers settle first, because the first frames may allocate.
        for (int i = 0; i < 60; i++) Frame();
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 60; i++) Frame();
        // The limit is for all 60 frames together: a single object of 24 bytes in each would take
        // 1440.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 200);

        void Frame()
        {
            Step();
            world.Draw();
        }
    }

    (ScrollView View, Node Content) List()
    {
        // The window covers 560 to 1360 on the screen, and the content hangs from its top edge
        // with its full width and a height of 2000. That leaves 1200 to scroll.
        Node window = Place("list", 540, 960, 800, 800);
        var content = new Node("content", window);
        Box box = content.AddBox();
        (box.AnchorMin, box.AnchorMax, box.Pivot) = (new Vector2(0, 1), Vector2.One, new Vector2(0.5f, 1));
        (box.Extra, box.Offset) = (new Vector2(0, 2000), Vector2.Zero);
        var view = window.Add<ScrollView>();
        view.Content = content;
        return (view, content);
    }

    TextInput Field()
    {
        Node node = Place("field", 540, 960, 400, 100);
        TextInput input = node.Add<TextInput>();
        input.Placeholder = Inner("hint");
        input.Label = Inner("text");
        return input;

        Label Inner(string name)
        {
            var inner = new Node(name, node);
            inner.AddBox().Stretch(20, 0, 20, 0);
            return inner.Add<Label>();
        }
    }

    /// <summary>Creates a rectangle centred on a pixel of the screen.</summary>
    Node Place(string name, float x, float y, float width, float height, Node? parent = null)
    {
        var node = new Node(name, parent ?? page);
        node.AddBox().Size = new Vector2(width, height);
        // Set in world space, so the pixel is right whatever the parent's own position is.
        node.WorldPosition = world.Renderer.ToWorld(new Vector2(x, y));
        return node;
    }

    void Step()
    {
        // Input has to be gathered before the world steps, so that widgets react to it in the same
        // step.
        world.Input.Gather();
        world.Step();
    }

    void Steps(int count)
    {
        for (int i = 0; i < count; i++) Step();
    }

    void MoveTo(float x, float y)
    {
        backend.MovePointer(new Vector2(x, y));
        Step();
    }

    void Press(float x, float y)
    {
        // Movement and press share one step, so the pointer doesn't rest on the target beforehand.
        backend.MovePointer(new Vector2(x, y));
        backend.Press();
        Step();
    }

    void Release(float x, float y)
    {
        backend.MovePointer(new Vector2(x, y));
        backend.Release();
        Step();
    }

    void Click(float x, float y)
    {
        Press(x, y);
        Release(x, y);
    }

    void Type(string text)
    {
        backend.Type(text);
        Step();
    }

    void Hit(Key key, bool control = false, bool expected = false)
    {
        backend.Hit(key, control);
        Step();
        // By default this also checks that a field used up the key and hid it from the rest of the
        // game.
        Assert.Equal(expected, world.Input.WasPressed(key));
    }
}
