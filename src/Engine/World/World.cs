using System.Collections.Concurrent;

namespace Engine;

/// <summary>Everything that exists in a running game, and the step that updates it.</summary>
public sealed class World
{
    /// <summary>The fixed duration of a step in seconds. It doesn't depend on the refresh rate, because the game's rules count in frames.</summary>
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

    /// <summary>The current world, to which new nodes without a parent are added.</summary>
    public static World Current { get; private set; } = null!;

    public IBackend Backend { get; }
    public Node Root { get; } = null!;
    public Camera Camera { get; }
    public Input Input { get; }
    public Tweens Tweens { get; }
    public Routines Routines { get; }
    public Renderer Renderer { get; }

    /// <summary>The game's content, which is loaded by name.</summary>
    public Assets Assets { get; }

    /// <summary>Adapts the size of textures to the window.</summary>
    public TextureSizes Textures { get; }

    /// <summary>The rendered glyphs of all texts.</summary>
    public GlyphPages Glyphs { get; }

    /// <summary>Sends presses, drags and keys to the user interface.</summary>
    public UiEvents Ui { get; }

    /// <summary>The pending layouts.</summary>
    public Layouts Layouts { get; } = new();

    /// <summary>Finds a sprite by name, for motions, figures and particles.</summary>
    public Func<string, Sprite?> FindSprite { get; set; }

    /// <summary>The number of steps since the start.</summary>
    public long Frame { get; private set; }

    /// <summary>Seconds of game time since the start.</summary>
    public double Time { get; private set; }

    /// <summary>Seconds of real time since the start, counted in steps.</summary>
    public double RealTime { get; private set; }

    /// <summary>The speed of game time. 0 means that it is paused.</summary>
    public float TimeScale { get; set; } = 1;

    /// <summary>The game time of one step in seconds.</summary>
    public float Delta => StepTime * TimeScale;

    /// <summary>Whether worker threads are loading anything.</summary>
    public bool IsLoading => Volatile.Read(ref loads) > 0;

    /// <summary>Raised about once per second while the window is minimised and the world is paused.</summary>
    public event Action? Rests;

    /// <summary>Queues an action from any thread. It runs on the main thread at the start of the next step.</summary>
    public void Post(Action action) => posted.Enqueue(action);

    /// <summary>Advances everything by one step, always in the same order.</summary>
    public void Step()
    {
        Frame++;
        Time += Delta;
        RealTime += StepTime;

        Input.Step();
        Ui.Step();
        for (int left = posted.Count; left > 0 && posted.TryDequeue(out Action? action); left--) Guard(action, "A posted action");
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

    /// <summary>Called instead of <see cref="Step"/> while the window is minimised.</summary>
    public void Rest() => Notify(Rests, "A callback for the minimised window");

    /// <summary>Draws the current state of the world.</summary>
    public void Draw()
    {
        Textures.Update();
        Renderer.Draw();
    }

    /// <summary>Frees all unused memory. This pauses the game for some milliseconds, so call it when the player won't notice.</summary>
    public void FreeUnused()
    {
        Ui.ForgetDestroyed();
        Glyphs.FreePages();
        Assets.ForgetPrepared();
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        HeapTrimming.Trim();
    }

    /// <summary>Runs an action and logs any exception. Returns whether it succeeded.</summary>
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

    /// <summary>Calls all event handlers. If one fails, the error is logged and the others are still called.</summary>
    public static void Notify(Action? listeners, string what)
    {
        foreach (Action listener in Delegate.EnumerateInvocationList(listeners)) Guard(listener, what);
    }

    public static void Notify<T>(Action<T>? listeners, T value, string what)
    {
        foreach (Action<T> listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                listener(value);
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
        // Components that are added during this loop are first updated in the next step.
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
