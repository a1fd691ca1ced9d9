using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>A behaviour of a node. Override only the hooks that are needed: the others cost nothing.</summary>
public abstract class Component
{
    static readonly ConcurrentDictionary<Type, Hooks> HooksOfType = new();

    bool enabled = true;
    bool started;
    List<Undoing>? undoing;
    internal bool Listening;
    internal bool Listed;

    protected Component() => Hooked = HooksOfType.GetOrAdd(GetType(), FindHooks);

    internal Hooks Hooked { get; }

    /// <summary>The node that it belongs to.</summary>
    public Node Node { get; internal set; } = null!;

    /// <summary>Whether the component was removed or its node was destroyed.</summary>
    public bool IsGone { get; internal set; }

    /// <summary>The enabled flag of this component alone. It only runs if its node is active too.</summary>
    public bool IsEnabled
    {
        get => enabled;
        set
        {
            if (enabled == value) return;
            enabled = value;
            Refresh();
        }
    }

    /// <summary>Whether the component runs right now: it is enabled, and its node is active in the tree.</summary>
    public bool IsLive => enabled && !IsGone && Node.IsActiveInTree;

    /// <summary>Starts a routine that ends when this component's node is destroyed or becomes inactive.
    /// On a page, it pauses while another page hides that page, see <see cref="Node.PausesWhenInactive"/>.</summary>
    public Routine Run(IEnumerator steps) => Node.World.Routines.Start(Node, steps);

    /// <summary>Calls an action after some seconds of real time, unless the node has been destroyed by then.</summary>
    public Tween Delay(float seconds, Action action) => Tween.Delay(Node, seconds, action);

    /// <summary>Runs an action when the component is destroyed, such as unsubscribing from an event. Dispose the result to run it sooner.</summary>
    public IDisposable OnDestroyed(Action undo)
    {
        var undoer = new Undoing(this, undo);
        (undoing ??= []).Add(undoer);
        if (IsGone) undoer.Dispose();
        return undoer;
    }

    /// <summary>Removes the component from its node immediately.</summary>
    public void Remove() => Node.Remove(this);

    /// <summary>Runs immediately when the component is added.</summary>
    protected virtual void Created() { }

    /// <summary>Runs once, before the first update in which the component is live.</summary>
    protected virtual void Started() { }

    /// <summary>Runs whenever it becomes live.</summary>
    protected virtual void Enabled() { }

    /// <summary>Runs whenever it stops being live.</summary>
    protected virtual void Disabled() { }

    /// <summary>Runs sixty times per second, for game logic.</summary>
    protected virtual void Update() { }

    /// <summary>Runs after game logic and tweens, for motions, figures and particles.</summary>
    protected virtual void Animate() { }

    /// <summary>Runs last in the frame, before layout and drawing.</summary>
    protected virtual void LateUpdate() { }

    /// <summary>Runs when it is removed or its node is destroyed.</summary>
    protected virtual void Destroyed() { }

    internal void Create()
    {
        Call(Hooks.Created);
        Refresh();
    }

    /// <summary>Calls <see cref="Enabled"/> or <see cref="Disabled"/> if <see cref="IsLive"/> has changed since the last call.</summary>
    internal void Refresh()
    {
        bool live = IsLive;
        if (live == Listening) return;
        Listening = live;
        if (live)
        {
            if ((Hooked & Hooks.EachFrame) != 0 || (!started && (Hooked & Hooks.Started) != 0)) Node.World.Register(this);
            Call(Hooks.Enabled);
        }
        else Call(Hooks.Disabled);
    }

    internal void RunUpdate()
    {
        if (!started)
        {
            started = true;
            Call(Hooks.Started);
            if (!Listening) return;
        }
        Call(Hooks.Update);
    }

    internal void End()
    {
        if (IsGone) return;
        IsGone = true;
        Refresh();
        Call(Hooks.Destroyed);
        while (undoing is [.., Undoing last]) last.Dispose();
    }

    /// <summary>Calls a hook if the class overrides it. Errors are logged, so that one broken component doesn't stop the frame for all others.</summary>
    internal void Call(Hooks hook)
    {
        if ((Hooked & hook) == 0) return;
        try
        {
            switch (hook)
            {
                case Hooks.Created: Created(); break;
                case Hooks.Started: Started(); break;
                case Hooks.Enabled: Enabled(); break;
                case Hooks.Disabled: Disabled(); break;
                case Hooks.Update: Update(); break;
                case Hooks.Animate: Animate(); break;
                case Hooks.LateUpdate: LateUpdate(); break;
                case Hooks.Destroyed: Destroyed(); break;
            }
        }
        catch (Exception error)
        {
            Log.Error($"{GetType().Name}.{hook} on '{Node.Path}' failed", error);
        }
    }

    static Hooks FindHooks(Type type)
    {
        Hooks hooks = 0;
        foreach (Hooks hook in Enum.GetValues<Hooks>())
        {
            if (hook == Hooks.EachFrame) continue;
            MethodInfo method = type.GetMethod(hook.ToString(), BindingFlags.Instance | BindingFlags.NonPublic, Type.EmptyTypes)!;
            if (method.DeclaringType != typeof(Component)) hooks |= hook;
        }
        return hooks;
    }

    sealed class Undoing(Component owner, Action undo) : IDisposable
    {
        public void Dispose()
        {
            if (owner.undoing!.Remove(this)) World.Guard(undo, $"A cleanup action of {owner.GetType().Name}");
        }
    }

    [Flags]
    internal enum Hooks
    {
        Created = 1,
        Started = 2,
        Enabled = 4,
        Disabled = 8,
        Update = 16,
        Animate = 32,
        LateUpdate = 64,
        Destroyed = 128,
        EachFrame = Update | Animate | LateUpdate,
    }
}
