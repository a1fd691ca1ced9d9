/*
 * Steps a World on a headless backend by hand and checks what nodes, components, tweens and
 * routines have done by then. Nodes are created without being told the world, yet land under its
 * root, so the world has to exist first. The small components at the end record their lifecycle
 * calls, fail on purpose or act during destruction. A step lasts a sixtieth of a second, which
 * turns times into step counts. Log.Writer and Console.Error are static, and the tests that
 * replace them put them back.
 */
using System.Collections;
using System.Numerics;

namespace Engine.Tests;

public class WorldTests
{
    /// <summary>
    /// xUnit builds the class anew for each test, so no nodes or tweens are left over from another
    /// one.
    /// </summary>
    readonly World world = new(new HeadlessBackend());

    [Fact]
    public void Lifecycle_methods_run_in_order()
    {
        var log = new List<string>();
        var node = new Node("a");
        node.Add(new Witness(log));
        world.Step();
        node.IsActive = false;
        world.Step();
        node.IsActive = true;
        node.Destroy();
        world.Step();
        // The second step adds nothing since the node is off, nor does the third since it is gone.
        // Destroying an active node disables it first.
        Assert.Equal(["created", "enabled", "started", "update", "late", "disabled", "enabled", "disabled", "destroyed"], log);
        Assert.DoesNotContain(world.Root.Children, child => child.Name == "a");
    }

    [Fact]
    public void Destroying_a_node_disposes_what_it_owns()
    {
        var node = new Node("a");
        int calls = 0;
        Tween.Delay(node, 0.1f, () => calls++);
        node.Add(new Witness([])).Run(Count());
        node.Destroy();
        // Twenty steps are a third of a second, longer than the tween's 0.1 and the routine's
        // 0.05.
        for (int i = 0; i < 20; i++) world.Step();
        Assert.Equal(0, calls);
        Assert.Equal(0, world.Tweens.Count);

        IEnumerator Count()
        {
            yield return Wait.For(0.05f);
            calls++;
        }
    }

    [Fact]
    public void The_letterbox_fades_even_if_the_game_darkens_or_lights_up_at_once()
    {
        Letterbox letterbox = world.Renderer.Letterbox;
        letterbox.Darken(this, 0.6f);
        world.Step();
        Assert.InRange(letterbox.Shade, 0.05f, 0.2f);
        for (int i = 0; i < 6; i++) world.Step();
        Assert.Equal(0.6f, letterbox.Shade);
        letterbox.Darken(this, 0);
        world.Step();
        Assert.InRange(letterbox.Shade, 0.5f, 0.6f);
        for (int i = 0; i < 120; i++) world.Step();
        Assert.Equal(0, letterbox.Shade);
        // After a single dark frame, it doesn't darken any more.
        letterbox.Darken(this, 0.6f);
        world.Step();
        letterbox.Darken(this, 0);
        for (int i = 0; i < 6; i++) world.Step();
        // Seven steps would have reached 0.6 had the first call still counted.
        Assert.InRange(letterbox.Shade, 0, 0.2f);
    }

    [Theory]
    [InlineData("gone")]
    [InlineData("off")]
    [InlineData("stopped")]
    [InlineData("stops itself")]
    [InlineData("fails")]
    public void A_cancelled_routine_releases_its_resources(string end)
    {
        Action<LogLevel, string> writer = Log.Writer;
        Log.Writer = (_, _) => { };
        var log = new List<string>();
        Routine? routine = null;
        Node node = new("owner");
        routine = node.Add(new Witness([])).Run(Outer());
        // Brings both iterators into their try blocks; the finally of an iterator that never
        // started would not run.
        world.Step();
        if (end == "gone") node.Destroy();
        else if (end == "off") node.IsActive = false;
        else if (end == "stopped") routine.Stop();
        for (int i = 0; i < 3; i++) world.Step();
        Log.Writer = writer;
        Assert.Equal(["inner", "outer"], log);
        Assert.True(routine.IsDone);

        IEnumerator Outer()
        {
            // Inner() only hands over an enumerator, so an exception in it does not pass through
            // here by itself: the routine has to dispose Outer too.
            try { yield return Inner(); }
            finally { log.Add("outer"); }
        }

        IEnumerator Inner()
        {
            try
            {
                yield return null;
                yield return null;
                // Two frames have passed, so routine is assigned by now. The iterator stops itself
                // while running and still gets to the long wait below.
                if (end == "stops itself") routine!.Stop();
                if (end == "fails") throw new InvalidOperationException();
                yield return Wait.For(1000);
            }
            finally { log.Add("inner"); }
        }
    }

    [Fact]
    public void Actions_on_destruction_run_once()
    {
        var log = new List<string>();
        Component owner = new Node("owner").Add(new Witness([]));
        owner.OnDestroyed(() => log.Add("first"));
        IDisposable early = owner.OnDestroyed(() => log.Add("early"));
        owner.OnDestroyed(() => log.Add("last"));
        // Disposing runs the action at once and takes it off the list; the second call does
        // nothing. The rest run last to first, and one added after destruction runs immediately.
        early.Dispose();
        early.Dispose();
        owner.Node.Destroy();
        owner.OnDestroyed(() => log.Add("late"));
        Assert.Equal(["early", "last", "first", "late"], log);
    }

    [Fact]
    public void A_node_created_below_a_destroyed_one_is_destroyed_too()
    {
        var parent = new Node("parent");
        Node? late = null;
        // The new node is added while its parent is being destroyed.
        new Node("child", parent).Add(new DestroyAction(() => late = new Node("late", parent)));
        parent.Destroy();
        Assert.True(late!.IsGone);
    }

    [Fact]
    public void A_cleared_list_can_be_filled_again_immediately()
    {
        var list = new Node("list");
        Node last = new("item", list);
        // Five items destroy the very first one from their own Destroyed, so the list changes
        // while it is being cleared.
        for (int i = 0; i < 5; i++) new Node("item", list).Add(new DestroyAction(() => last.Destroy()));
        list.DestroyChildren();
        Assert.Empty(list.Children);
        var item = new Node("item", list);
        // No step in between: a destroyed item of the same name must neither be found nor count
        // for the index.
        Assert.Equal((item, 0), (list.FindBelow("item"), item.SiblingIndex));
    }

    [Fact]
    public void A_warning_after_the_terminal_has_closed_is_ignored()
    {
        TextWriter console = Console.Error;
        Console.SetError(new ClosedTerminal());
        try
        {
            // Nothing is asserted; an IOException that escaped from here would fail the test.
            Log.Warning("nobody reads this");
        }
        finally
        {
            Console.SetError(console);
        }
    }

    [Fact]
    public void A_failing_component_does_not_stop_the_others()
    {
        LogLevel? heard = null;
        Action<LogLevel, string> writer = Log.Writer;
        Log.Writer = (level, _) => heard = level;
        var log = new List<string>();
        // Comes before the good node, so that breaking off at the exception would leave that one
        // without its update.
        new Node("bad").Add<Failing>();
        new Node("good").Add(new Witness(log));
        world.Step();
        Log.Writer = writer;
        Assert.Equal(LogLevel.Error, heard);
        Assert.Contains("update", log);
    }

    [Fact]
    public void A_sequence_keeps_its_timing()
    {
        var node = new Node("a");
        var log = new List<string>();
        new Sequence(node)
            .Append(node.MoveTo(new Vector2(1, 0), 0.2f).OnDone(() => log.Add($"moved {world.Frame}")))
            .Wait(0.1f)
            .Call(() => log.Add($"called {world.Frame}"))
            .OnDone(() => log.Add("done"));
        for (int i = 0; i < 30; i++) world.Step();
        // 0.2 s are 12 steps and 0.1 s are 6 more, so the call falls on frame 18; rounding may not
        // cost a frame.
        Assert.Equal(["moved 12", "called 18", "done"], log);
        Assert.Equal(1, node.Position.X);
    }

    [Fact]
    public void A_node_keeps_its_position_when_its_parent_changes()
    {
        var canvas = new Node("canvas") { Scale = new Vector2(0.01f) };
        canvas.AddBox().Size = new Vector2(1080, 1920);
        var corner = new Node("corner", canvas);
        corner.AddBox().AnchorAt(Vector2.One);
        // Half of 1920 times 0.01 is 9.6: the corner is measured from the middle of the canvas.
        Assert.Equal(9.6f, corner.WorldPosition.Y, 3);
        var piece = new Node("piece") { Position = new Vector2(1, 2), Rotation = 30 };
        piece.SetParent(corner);
        Assert.Equal(1, piece.WorldPosition.X, 3);
        Assert.Equal(2, piece.WorldPosition.Y, 3);
        // The scale makes up for the canvas's: 1 / 0.01 = 100.
        Assert.Equal(100, piece.Scale.X, 2);
    }

    sealed class Witness(List<string> log) : Component
    {
        protected override void Created() => log.Add("created");
        protected override void Started() => log.Add("started");
        protected override void Enabled() => log.Add("enabled");
        protected override void Disabled() => log.Add("disabled");
        protected override void Update() => log.Add("update");
        protected override void LateUpdate() => log.Add("late");
        protected override void Destroyed() => log.Add("destroyed");
    }

    sealed class Failing : Component
    {
        protected override void Update() => throw new InvalidOperationException("on purpose");
    }

    sealed class DestroyAction(Action action) : Component
    {
        protected override void Destroyed() => action();
    }

    sealed class ClosedTerminal : StringWriter
    {
        public override void WriteLine(string? value) => throw new IOException("Input/output error");
    }
}
