using System.Collections;

namespace Engine;

/// <summary>A condition for which a routine can wait. Yielding null waits for the next step, another routine or enumerator for its end.</summary>
public abstract class Wait
{
    /// <summary>Waits until the end of the step, just before layouts are arranged. They take sizes into account that the routine changes then.</summary>
    public static readonly Wait EndOfFrame = new FrameEnd();

    /// <summary>Waits for some seconds of game time.</summary>
    public static Wait For(float seconds) => new Seconds(seconds, real: false);

    /// <summary>Waits for some seconds of real time, regardless of the time scale.</summary>
    /// <param name="isHurried">Ends the wait early if it returns true.</param>
    public static Wait Real(float seconds, Func<bool>? isHurried = null) => new Seconds(seconds, real: true, isHurried);

    /// <summary>Waits until a condition is true. It is checked once per step.</summary>
    public static Wait Until(Func<bool> condition) => new Condition(condition);

    /// <summary>Whether the wait is over. Called once per step.</summary>
    internal abstract bool Step(World world);

    sealed class Seconds(float left, bool real, Func<bool>? isHurried = null) : Wait
    {
        internal override bool Step(World world) => (left -= real ? World.StepTime : world.Delta) <= 0.0001f || isHurried?.Invoke() == true;
    }

    sealed class Condition(Func<bool> condition) : Wait
    {
        internal override bool Step(World world) => condition();
    }

    sealed class FrameEnd : Wait
    {
        internal override bool Step(World world) => true;
    }
}

/// <summary>A coroutine: a sequence of actions and waits, written in the order in which they happen.</summary>
public sealed class Routine
{
    readonly Stack<IEnumerator> steps = new();
    bool isMoving;

    internal Routine(Lifetime owner, IEnumerator first)
    {
        Owner = owner;
        steps.Push(first);
    }

    internal Lifetime Owner { get; }
    internal Wait? Waiting { get; private set; }

    public bool IsDone { get; private set; }

    /// <summary>Whether it ended because one of its steps failed.</summary>
    public bool HasFailed { get; private set; }

    /// <summary>Stops the routine where it is. Its "using" and "finally" blocks are still executed.</summary>
    public void Stop()
    {
        IsDone = true;
        // Steps that stop their own routine are disposed once they return.
        if (isMoving) return;
        while (steps.TryPop(out IEnumerator? step))
            if (step is IDisposable held) World.Guard(held.Dispose, $"Disposing a routine of '{Owner}'");
    }

    internal void Advance(World world)
    {
        if (IsDone || Owner is Node { IsPaused: true }) return;
        if (Owner.IsGone || Owner is Node { IsActiveInTree: false })
        {
            Stop();
            return;
        }
        if (Waiting is not null && !Waiting.Step(world)) return;
        Waiting = null;
        isMoving = true;
        try
        {
            MoveOn();
        }
        catch (Exception error)
        {
            Log.Error($"A routine of '{Owner}' failed and was stopped", error);
            IsDone = HasFailed = true;
        }
        isMoving = false;
        if (IsDone) Stop();
    }

    void MoveOn()
    {
        while (!IsDone && steps.Count > 0)
        {
            IEnumerator top = steps.Peek();
            if (!top.MoveNext())
            {
                steps.Pop();
                continue;
            }
            switch (top.Current)
            {
                case null: return;
                case Wait wait:
                    Waiting = wait;
                    return;
                case IEnumerator nested:
                    steps.Push(nested);
                    break;
                case Routine other:
                    Waiting = Wait.Until(() => other.IsDone);
                    return;
                case Tween tween:
                    Waiting = Wait.Until(() => tween.IsDone);
                    return;
                default: throw new InvalidOperationException($"A routine can't wait for a {top.Current.GetType().Name}");
            }
        }
        IsDone = true;
    }
}

/// <summary>Runs the routines of a world.</summary>
public sealed class Routines(World world)
{
    readonly List<Routine> running = [];

    /// <summary>Starts a routine. Its first part runs immediately.</summary>
    public Routine Start(Lifetime owner, IEnumerator steps)
    {
        var routine = new Routine(owner, steps);
        routine.Advance(world);
        if (!routine.IsDone) running.Add(routine);
        return routine;
    }

    internal void Step()
    {
        int count = running.Count;
        for (int i = 0; i < count; i++)
            if (running[i].Waiting != Wait.EndOfFrame) running[i].Advance(world);
        running.RemoveAll(static routine => routine.IsDone);
    }

    internal void EndFrame()
    {
        int count = running.Count;
        for (int i = 0; i < count; i++)
            if (running[i].Waiting == Wait.EndOfFrame) running[i].Advance(world);
    }
}
