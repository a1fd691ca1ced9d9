/*
 * Checks which covering nodes let a click through to a button beneath them. The constructor puts a
 * counting button on the root canvas, and each test then lays a larger cover over it, clicks one
 * fixed point and reads the counter.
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
        Assert.Equal(1, clicks);
    }

    [Theory]
    [InlineData(true, 1)]
    [InlineData(false, 0)]
    public void A_mask_passes_clicks_only_through_its_holes(bool hasHole, int expected)
    {
        EventDispatch mask = Cover("Mask", 1000).Add<EventDispatch>();
        mask.StencilNode = new Node("Holes", mask.Node);
        // The stencil node has a box in both cases, yet without a child the click is blocked. Only
        // the child box counts as a hole.
        mask.StencilNode.AddBox();
        if (hasHole) new Node("Hole", mask.StencilNode).AddBox().Size = new Vector2(150);
        Click();
        Assert.Equal(expected, clicks);
    }

    Node Cover(string name, float size)
    {
        var node = new Node(name, canvas);
        node.AddBox().Size = new Vector2(size);
        return node;
    }

    void Click()
    {
        // A run between moving and pressing lets the game take in the new pointer position first.
        game.Machine.MovePointer(new Vector2(540, 960));
        game.Run();
        game.Click();
    }
}
