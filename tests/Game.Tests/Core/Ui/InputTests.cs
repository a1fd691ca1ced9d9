/*
 * Feeds pointer, key and touch events into a simulated machine and checks what KeyEventManager and
 * TouchManager make of them. The constructor connects each KeyEventManager event to the list
 * heard, while the tests of the board create a TouchManager of their own. Events are queued on
 * game.Machine and handled when game.Run takes a step, so it matters which events share a step and
 * which are separated by one. Pixels count from the top, but positions on the board count from the
 * bottom: pixel row 1900 arrives as 20.
 */
using System.Numerics;

namespace Hedgerow.Tests;

public sealed class InputTests : IDisposable
{
    readonly TestGame game = new();
    readonly List<string> heard = [];

    public InputTests()
    {
        KeyEventManager keys = new Node("Keys").Add<KeyEventManager>();
        keys.HandleOnScreenClick += () => heard.Add("click");
        keys.HandleOnDoubleClick += () => heard.Add("double");
        keys.HandleOnQuadraClick += () => heard.Add("quadra");
        keys.HandleSystemBack += () => heard.Add("back");
        // The node is null when the drag begins over nothing, which makes the entry "begin " with
        // a trailing space.
        keys.HandleOnBeginDrag += node => heard.Add($"begin {node?.Name}");
        keys.HandleOnDrag += offset => heard.Add($"drag {offset.X},{offset.Y}");
        keys.HandleOnEndDrag += _ => heard.Add("end");
    }

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(0.15, 2, "click double click")]
    [InlineData(0.25, 2, "click click")]
    [InlineData(0.1, 6, "click double click click quadra click click click")]
    public void Quick_clicks_form_a_series(double gap, int clicks, string expected)
    {
        // Clicks 0.15 seconds apart belong together, and clicks 0.25 seconds apart don't. In a
        // series of six, the second click adds "double" and the fourth adds "quadra" without
        // another "double". The fifth and sixth start no new pair.
        for (int i = 0; i < clicks; i++) game.Click(gap - 1 / 60d);
        Assert.Equal(expected, string.Join(' ', heard));
    }

    [Fact]
    public void A_drag_is_reported_from_its_first_movement_to_its_end()
    {
        game.Machine.MovePointer(new Vector2(100, 500));
        game.Machine.Press();
        game.Run(0.1);
        // A hand never holds the mouse completely still.
        game.Machine.MovePointer(new Vector2(101, 499));
        game.Run(0.1);
        // A movement of one pixel must stay without effect, or hardly any press could become a
        // plain click.
        Assert.Empty(heard);
        game.Machine.MovePointer(new Vector2(110, 480));
        game.Run(0.1);
        game.Machine.Release();
        game.Run();
        // The offset is measured from the press at 100,500, not from the small movement, which
        // would give 9 and 19. It points from the pointer back to the press, with Y upwards, so
        // both parts are negative. A click still follows the end of the drag.
        Assert.Equal(["begin ", "drag -10,-20", "end", "click"], heard);
    }

    [Fact]
    public void A_drag_ends_without_a_click_when_the_window_loses_the_focus()
    {
        game.Machine.Press();
        game.Run();
        game.Machine.MovePointer(new Vector2(100, 500));
        game.Run();
        // Drops the entries for the beginning and the movement, so that what remains comes from
        // the loss of focus and the release after it.
        heard.Clear();
        game.Machine.SetFocus(false);
        game.Run();
        game.Machine.Release();
        game.Run();
        Assert.Equal(["end"], heard);
    }

    [Fact]
    public void The_back_key_belongs_to_the_focused_text_field()
    {
        game.Machine.Hit(Key.Escape);
        game.Run();
        game.Machine.Hit(Key.Backspace);
        game.Run();
        // Both keys mean "back" as long as no text field has the focus. A focused field needs
        // Backspace for deleting, and the key must then not leave the page too.
        Assert.Equal(["back", "back"], heard);

        heard.Clear();
        TextInput input = new Node("Name").Add<TextInput>();
        input.TakeFocus();
        game.Machine.Hit(Key.Backspace);
        game.Run();
        Assert.Empty(heard);
    }

    [Fact]
    public void The_board_receives_input_only_while_it_is_enabled()
    {
        List<string> calls = [];
        TouchManager touch = new Node("battle").Add<TouchManager>();
        touch.OneTouchBeginHandler += (place, _) => calls.Add($"begin {place.X},{place.Y}");
        touch.OneTouchMovedHandler += (_, _) => calls.Add("move");
        touch.OneTouchEndedHandler += (_, _) => calls.Add("end");
        game.Machine.MovePointer(new Vector2(10, 1900));
        game.Machine.Press();
        game.Run();
        // Switched off while the pointer is down, so the release is never reported to the board.
        touch.EnableTouch = false;
        game.Machine.Release();
        game.Run();
        // A press on a page must not count as the end of the previous press on the board.
        game.Machine.Press();
        game.Run();
        // Switched on again in the middle of a press that began while the board was off. Neither
        // the movement nor the release may reach it, since it never received a beginning for them.
        touch.EnableTouch = true;
        game.Machine.MovePointer(new Vector2(300, 1900));
        game.Run();
        game.Machine.Release();
        game.Run();
        Assert.Equal(["begin 10,20"], calls);
    }

    [Fact]
    public void The_board_receives_the_path_of_even_the_fastest_swipe()
    {
        TouchManager touch = new Node("battle").Add<TouchManager>();
        touch.OneTouchMovedHandler += (place, _) => heard.Add($"move {place.X},{place.Y}");
        touch.OneTouchEndedHandler += (_, _) => heard.Add("end");
        game.Machine.MovePointer(new Vector2(10, 1900));
        // The whole swipe takes place between two steps. If only the final state of the pointer
        // were read, the board would see no press at all. "click" is in the result because the
        // KeyEventManager from the constructor writes to the same list.
        game.Machine.Press();
        game.Machine.MovePointer(new Vector2(300, 1900));
        game.Machine.Release();
        game.Run(0.1);
        Assert.Equal(["click", "move 300,20", "end"], heard);
    }

    /// <summary>Each word is a finger with "+" when it touches the screen, "&gt;" when it moves and "-" when it is lifted, or "." for a step at rest.</summary>
    [Theory]
    [InlineData("1+ 1> 1-", "OneTouchBegin OneTouchMove OneTouchEnd")]
    // A second finger ends the first one's touch. The finger that stays may continue it, but one that is put down again may not.
    [InlineData("1+ 2+ 1> 1- . 2> 2-", "OneTouchBegin MultiTouchBegin TwoTouchBegin MultiTouchBegin TwoTouchMoved MultiTouchBegin TwoTouchEnd")]
    [InlineData("1+ 2+ 2- . 1> 1-", "OneTouchBegin MultiTouchBegin TwoTouchBegin MultiTouchBegin TwoTouchEnd OneTouchMove OneTouchEnd")]
    [InlineData("1+ 2+ 3+", "OneTouchBegin MultiTouchBegin TwoTouchBegin MultiTouchBegin")]
    // Everything between two steps.
    [InlineData("1+1>1- . .", "OneTouchBegin OneTouchMove OneTouchEnd")]
    // Taps with two thumbs in turn.
    [InlineData("1+ 1-2+ 2- .", "OneTouchBegin OneTouchEnd OneTouchBegin OneTouchEnd")]
    // The window loses the focus, and never receives the end of the touch.
    [InlineData("1+ away 1+ 1-", "OneTouchBegin OneTouchEnd OneTouchBegin OneTouchEnd")]
    public void The_board_receives_the_touches_of_several_fingers(string steps, string expected)
    {
        TouchManager touch = new Node("battle").Add<TouchManager>();
        List<TouchType> calls = [];
        touch.OneTouchBeginHandler += (_, _) => calls.Add(TouchType.OneTouchBegin);
        touch.OneTouchMovedHandler += (_, _) => calls.Add(TouchType.OneTouchMove);
        touch.OneTouchEndedHandler += (_, _) => calls.Add(TouchType.OneTouchEnd);
        touch.TwoTouchBeginHandler += (_, _) => calls.Add(TouchType.TwoTouchBegin);
        touch.TwoTouchMovedHandler += (_, _) => calls.Add(TouchType.TwoTouchMoved);
        touch.TwoTouchEndHandler += (_, _) => calls.Add(TouchType.TwoTouchEnd);
        // Whenever several fingers take part in a step, MultiTouchBegin is reported first and the
        // two-finger call follows it, even for a movement or an end. A third finger gets
        // MultiTouchBegin alone.
        touch.MultiTouchBeginHandler += (_, _) => calls.Add(TouchType.MultiTouchBegin);
        // Grows with each movement, so that every ">" leads to a new position and is a real
        // movement.
        float shift = 0;
        foreach (string step in steps.Split(' '))
        {
            if (step == "away") game.Machine.SetFocus(false);
            // Reads a word as pairs of finger and sign. "1-2+" thus puts two events into the same
            // step, and "." is too short for a pair, so the step passes without any.
            for (int i = 0; step != "away" && i + 1 < step.Length; i += 2)
            {
                TouchPhase phase = step[i + 1] switch { '+' => TouchPhase.Began, '>' => TouchPhase.Moved, _ => TouchPhase.Ended };
                if (phase == TouchPhase.Moved) shift += 50;
                int finger = step[i] - '0';
                game.Machine.Touch(finger, new Vector2(200 * finger + shift, 900), phase);
            }
            game.Run();
            // Gives the focus back after each word, so that "away" costs the window its focus for
            // exactly one step.
            game.Machine.SetFocus(true);
        }
        Assert.Equal(expected, string.Join(' ', calls));
    }
}
