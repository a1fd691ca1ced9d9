using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>A behaviour of a node. Override the hooks it needs; hooks that are not overridden cost nothing.</summary>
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

    /// <summary>Whether the component was removed or its node is gone.</summary>
    public bool IsGone { get; internal set; }

    /// <summary>The enabled flag of this component alone; it works only while its node is active too.</summary>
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

    /// <summary>Whether the component works right now: enabled, on a node that is active in the tree.</summary>
    public bool IsLive => enabled && !IsGone && Node.IsActiveInTree;

    /// <summary>Starts a routine that ends with this component's node, or when the node is switched off.</summary>
    public Routine Run(IEnumerator steps) => Node.World.Routines.Start(Node, steps);

    /// <summary>Calls an action after some seconds of real time, unless the node is gone by then.</summary>
    public Tween Delay(float seconds, Action action) => Tween.Delay(Node, seconds, action);

    /// <summary>Has something undone when the component is gone: what it follows elsewhere ends with it. Disposing the answer undoes it earlier.</summary>
    public IDisposable WhenGone(Action undo)
    {
        var undoer = new Undoing(this, undo);
        (undoing ??= []).Add(undoer);
        if (IsGone) undoer.Dispose();
        return undoer;
    }

    /// <summary>Takes the component off its node at once.</summary>
    public void Remove() => Node.Remove(this);

    /// <summary>Runs at once when the component is added.</summary>
    protected virtual void Created() { }

    /// <summary>Runs once, before the first update in which the component is live.</summary>
    protected virtual void Started() { }

    /// <summary>Runs whenever it becomes live.</summary>
    protected virtual void Enabled() { }

    /// <summary>Runs whenever it stops being live.</summary>
    protected virtual void Disabled() { }

    /// <summary>Runs sixty times a second: game logic.</summary>
    protected virtual void Update() { }

    /// <summary>Runs after logic and tweens: motions, figures and particles.</summary>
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

    /// <summary>Compares what it should be with what it was told last, and calls the hook for the difference.</summary>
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

    /// <summary>Calls a hook if the class has it. One broken behaviour must not stop the frame for all others.</summary>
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
            if (owner.undoing!.Remove(this)) World.Guard(undo, $"Ending what {owner.GetType().Name} followed");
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
