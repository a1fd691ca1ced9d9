/*
 * Checks which nodes receive pointer events when several lie on top of each other. The constructor
 * puts a counting button in the middle of a canvas; the tests add layers with Cover and then
 * click, scroll or drag at the pointer position (540, 960), where a box without an offset has its
 * centre. Input goes through the simulated machine, and a frame has to run before the game reacts
 * to it.
 */
using System.Numerics;

namespace Hedgerow.Tests;

public sealed class PassThroughTests : IDisposable
{
    readonly TestGame game = new();
    readonly Node canvas;
    int clicks;

    public PassThroughTests()
    {
        canvas = RootCanvas.Create(game.World).Node;
        Cover("Button", 200).Add<Button>().Clicked += () => clicks++;
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void Two_layers_pass_a_click_to_the_button_below()
    {
        Cover("Upper", 1000).Add<EventThroughView>();
        Cover("Lower", 1000).Add<EventThroughView>();
        Click();
        // Exactly one: the click must get through both layers without being delivered once by each
        // of them.
        Assert.Equal(1, clicks);
    }

    [Theory]
    [InlineData(true, 1)]
    [InlineData(false, 0)]
    public void A_mask_passes_clicks_only_through_its_holes(bool hasHole, int expected)
    {
        EventDispatch mask = Cover("Mask", 1000).Add<EventDispatch>();
        mask.StencilNode = new Node("Holes", mask.Node);
        mask.StencilNode.AddBox();
        // The children of the stencil node are the holes. This one is 150 wide around the centre,
        // so it contains the click; without it the mask keeps the click.
        if (hasHole) new Node("Hole", mask.StencilNode).AddBox().Size = new Vector2(150);
        Click();
        Assert.Equal(expected, clicks);
    }

    [Fact]
    public void A_list_below_a_trigger_receives_each_event_once()
    {
        Node view = Cover("View", 800);
        var content = new Node("Content", view);
        // The content is five times as high as the view, which leaves room for both scrolls and
        // the drag.
        content.AddBox().Size = new Vector2(800, 4000);
        ScrollView list = view.Add<ScrollView>();
        list.Content = content;
        var row = new Node("Row", content);
        row.AddBox().Size = new Vector2(800, 4000);
        int presses = 0;
        row.Add<Button>().Clicked += () => presses++;
        Node trigger = Cover("Trigger", 1000);
        trigger.Add<EventTriggerHandler>();
        Click();

        float first = Scroll();
        Click();
        // The second scroll, after another click, must move the list as far as the first. Events
        // delivered twice would show here or in the count of presses.
        Assert.Equal(first, Scroll(), 0.5f);
        Assert.True(first != 0);

        // A drag moves the list and releases the button.
        float before = content.Box!.Offset.Y, size = Size();
        game.Machine.Press();
        game.Run();
        Assert.True(Size() < size);
        // The pointer moves in two steps with the button held. Once the list follows the drag, the
        // row returns to its full size, and the release no longer counts as a press: the count
        // stays at 2.
        game.Machine.MovePointer(new Vector2(540, 900));
        game.Run(0.5);
        game.Machine.MovePointer(new Vector2(540, 800));
        game.Run();
        Assert.Equal(size, Size(), 0.0004f);
        game.Machine.Release();
        game.Run(1);
        Assert.True(content.Box.Offset.Y > before);
        Assert.Equal(2, presses);

        // Measures the row's scale as the world length of one local unit, which shrinks while the
        // button is pressed.
        float Size() => Vector2.Distance(row.ToWorld(Vector2.UnitX), row.ToWorld(Vector2.Zero));

        float Scroll()
        {
            float start = content.Box!.Offset.Y;
            game.Machine.Scroll(-1);
            game.Run(2);
            return content.Box.Offset.Y - start;
        }
    }

    [Fact]
    public void A_trigger_reports_its_selection_and_what_is_dropped_on_it()
    {
        List<string> heard = [];
        Node box = Cover("Box", 300);
        EventTriggerHandler trigger = box.Add<EventTriggerHandler>();
        trigger.HandleOnSelect = () => heard.Add("select");
        trigger.HandleOnMove = way => heard.Add($"move {way.X},{way.Y}");
        trigger.HandleOnSubmit = () => heard.Add("submit");
        trigger.HandleOnDeselect = () => heard.Add("deselect");
        trigger.HandleOnDrop = _ => heard.Add("drop");
        Click();
        game.Machine.Hit(Key.Up);
        game.Machine.Hit(Key.Enter);
        game.Run();

        Node card = Cover("Card", 100);
        // The card's centre is at 540 + 400 = 940 and it reaches from 890 to 990, clear of the
        // box, which ends at 690. The press therefore hits only the card.
        card.AddBox().Offset = new Vector2(400, 0);
        card.Add<EventThroughView>();
        game.Run();
        game.Machine.MovePointer(new Vector2(940, 960));
        game.Machine.Press();
        game.Run();
        game.Machine.MovePointer(new Vector2(540, 960));
        game.Run();
        game.Machine.Release();
        game.Run();
        // The deselection comes before the drop, because the press on the card already takes the
        // selection away and the drop follows on release.
        Assert.Equal(["select", "move 0,1", "submit", "deselect", "drop"], heard);
    }

    Node Cover(string name, float size)
    {
        var node = new Node(name, canvas);
        node.AddBox().Size = new Vector2(size);
        return node;
    }

    void Click()
    {
        game.Machine.MovePointer(new Vector2(540, 960));
        // This frame lets the game notice the new pointer position before the click.
        game.Run();
        game.Click();
    }
}
