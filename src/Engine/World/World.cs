using System.Collections.Concurrent;

namespace Engine;

/// <summary>All that exists in a running game, and the frame that drives it.</summary>
public sealed class World
{
    /// <summary>The simulation runs at this pace whatever the screen does, because the rules of a game count in frames.</summary>
    public const float StepTime = 1f / 60;

    readonly List<Component> live = [];
    readonly ConcurrentQueue<Action> posted = new();
    int loads;

    public World(IBackend backend)
    {
        Backend = backend;
        Current = this;
        Root = new Node("World");
        Camera = new Camera();
        Input = new Input(this);
        Tweens = new Tweens(this);
        Routines = new Routines(this);
        Assets = new Assets();
        FindSprite = Assets.Find<Sprite>;
        Renderer = new Renderer(this);
        Textures = new TextureSizes(this);
        Glyphs = new GlyphPages(this);
        Ui = new UiEvents(this);
    }

    /// <summary>The world that runs now: new nodes without a parent stand in it.</summary>
    public static World Current { get; private set; } = null!;

    public IBackend Backend { get; }
    public Node Root { get; } = null!;
    public Camera Camera { get; }
    public Input Input { get; }
    public Tweens Tweens { get; }
    public Routines Routines { get; }
    public Renderer Renderer { get; }

    /// <summary>All that was authored and is loaded by name.</summary>
    public Assets Assets { get; }

    /// <summary>Textures that change their size with the window.</summary>
    public TextureSizes Textures { get; }

    /// <summary>Letters as they were drawn, for all texts.</summary>
    public GlyphPages Glyphs { get; }

    /// <summary>Presses, drags and keys on their way to what is shown.</summary>
    public UiEvents Ui { get; }

    /// <summary>Layouts that wait for their turn.</summary>
    public Layouts Layouts { get; } = new();

    /// <summary>Finds a sprite by its name, for motions, figures and particles.</summary>
    public Func<string, Sprite?> FindSprite { get; set; }

    /// <summary>Steps since the start.</summary>
    public long Frame { get; private set; }

    /// <summary>Seconds of game time since the start.</summary>
    public double Time { get; private set; }

    /// <summary>Seconds of real time since the start, in steps.</summary>
    public double RealTime { get; private set; }

    /// <summary>How fast game time runs; 0 is a pause.</summary>
    public float TimeScale { get; set; } = 1;

    /// <summary>Game time of one step.</summary>
    public float Delta => StepTime * TimeScale;

    /// <summary>Whether workers read something for it.</summary>
    public bool IsLoading => Volatile.Read(ref loads) > 0;

    /// <summary>Heard about once a second while the window is put away and the world stands still.</summary>
    public event Action? Rests;

    /// <summary>Hands an action from any thread to the main thread, where it runs at the start of the next step.</summary>
    public void Post(Action action) => posted.Enqueue(action);

    /// <summary>Advances everything by one step, always in the same order.</summary>
    public void Step()
    {
        Frame++;
        Time += Delta;
        RealTime += StepTime;

        Input.Step();
        Ui.Step();
        for (int left = posted.Count; left > 0 && posted.TryDequeue(out Action? action); left--) Guard(action, "Handed-over work");
        Updates();
        Routines.Step();
        Tweens.Step();
        Each(Component.Hooks.Animate);
        Each(Component.Hooks.LateUpdate);
        Routines.EndFrame();
        Layouts.Flush();
        Clear();
        Backend.Audio.Step();
    }

    /// <summary>Lets time pass while the window is put away.</summary>
    public void Rest() => Tell(Rests, "What goes on while the game stands still");

    /// <summary>Draws what stands in the world now.</summary>
    public void Draw()
    {
        Textures.Follow();
        Renderer.Draw();
    }

    /// <summary>Runs an action so that its failure is logged and goes no further.</summary>
    public static bool Guard(Action action, string what)
    {
        try
        {
            action();
            return true;
        }
        catch (Exception error)
        {
            Log.Error($"{what} failed", error);
            return false;
        }
    }

    /// <summary>Calls all who listen. The failure of one is logged and keeps nothing from the others.</summary>
    public static void Tell(Action? listeners, string what)
    {
        foreach (Action listener in Delegate.EnumerateInvocationList(listeners)) Guard(listener, what);
    }

    public static void Tell<T>(Action<T>? listeners, T heard, string what)
    {
        foreach (Action<T> listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                listener(heard);
            }
            catch (Exception error)
            {
                Log.Error($"{what} failed", error);
            }
        }
    }

    internal void LoadBegins() => Interlocked.Increment(ref loads);

    internal void LoadEnds(Action finish)
    {
        Post(finish);
        Interlocked.Decrement(ref loads);
    }

    internal void Register(Component component)
    {
        if (component.Listed) return;
        component.Listed = true;
        live.Add(component);
    }

    void Updates()
    {
        // Components that hooks add during this loop have their turn in the next step.
        int count = live.Count;
        for (int i = 0; i < count; i++)
            if (live[i].Listening) live[i].RunUpdate();
    }

    void Each(Component.Hooks hook)
    {
        int count = live.Count;
        for (int i = 0; i < count; i++)
            if (live[i].Listening) live[i].Call(hook);
    }

    void Clear()
    {
        int kept = 0;
        for (int i = 0; i < live.Count; i++)
        {
            Component component = live[i];
            if (component.Listening) live[kept++] = component;
            else component.Listed = false;
        }
        live.RemoveRange(kept, live.Count - kept);
    }
}
