namespace Engine;

/// <summary>A change over time that belongs to an owner and dies with it. Runs on real time unless told otherwise.</summary>
public class Tween
{
    /// <summary>The ease of everything that names none.</summary>
    public static readonly Ease DefaultEase = Eases.OutQuad;

    const float Tolerance = 0.0001f;

    readonly Func<Action<float>?> begin;
    Action<float>? apply;
    Ease ease = DefaultEase;
    Action? done;
    Action? stepped;
    float delay;
    int loops = 1;
    bool backAndForth;
    bool begun;

    protected Tween(Life owner, float duration, Func<Action<float>?> begin)
    {
        Owner = owner;
        Duration = MathF.Max(duration, 0);
        this.begin = begin;
        World.Current.Tweens.Add(this);
    }

    public Life Owner { get; }

    /// <summary>Seconds of one pass, without the delay.</summary>
    public float Duration { get; protected set; }

    /// <summary>How fast its own time runs; it may be changed on the way.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>Whether the tween has finished or was killed.</summary>
    public bool IsDone { get; private set; }

    internal bool OnGameTime { get; private set; }
    internal bool InSequence { get; set; }
    internal float Elapsed { get; private set; }
    internal float Length => delay + (loops < 0 ? float.PositiveInfinity : Duration * loops);

    /// <summary>Changes over time as a function says: it reads the start values when the change begins and returns what sets a share of the way.</summary>
    public static Tween Change(Life owner, float seconds, Func<Action<float>> begin) => new(owner, seconds, begin);

    /// <summary>Runs a number from one value to another.</summary>
    public static Tween Value(Life owner, float from, float to, float seconds, Action<float> set) =>
        new(owner, seconds, () => share => set(from + (to - from) * share));

    /// <summary>Calls an action after some seconds, unless the owner is gone by then.</summary>
    public static Tween Delay(Life owner, float seconds, Action action) => new Tween(owner, seconds, () => null).OnDone(action);

    public Tween Ease(Ease value)
    {
        ease = value;
        return this;
    }

    /// <summary>Waits before it begins.</summary>
    public Tween After(float seconds)
    {
        delay = seconds;
        return this;
    }

    /// <summary>Repeats; -1 is without end. Back and forth turns round after each pass.</summary>
    public Tween Loop(int times = -1, bool backAndForth = false)
    {
        loops = times;
        this.backAndForth = backAndForth;
        return this;
    }

    /// <summary>Runs on game time: it slows and stops with it.</summary>
    public Tween GameTime()
    {
        OnGameTime = true;
        return this;
    }

    public Tween OnDone(Action action)
    {
        done += action;
        return this;
    }

    /// <summary>Calls an action after each change.</summary>
    public Tween OnStep(Action action)
    {
        stepped += action;
        return this;
    }

    /// <summary>Stops it where it is; its end is not reported.</summary>
    public void Kill() => IsDone = true;

    /// <summary>Jumps to its end and reports it. Does nothing to one that is done.</summary>
    public void Complete()
    {
        if (!IsDone) Advance(float.IsInfinity(Length) ? Duration : Length - Elapsed + Tolerance);
        if (!IsDone) Kill();
    }

    internal void Advance(float seconds)
    {
        if (IsDone) return;
        if (Owner.IsGone)
        {
            Kill();
            return;
        }
        Elapsed += seconds * Speed;
        float time = Elapsed - delay;
        if (time < -Tolerance) return;
        if (!begun)
        {
            begun = true;
            apply = begin();
        }
        float passes = Duration <= 0 ? MathF.Max(loops, 1) : time / Duration;
        bool ends = loops >= 0 && passes >= loops - Tolerance;
        int pass = ends ? loops - 1 : (int)passes;
        float share = ends ? 1 : Math.Clamp(passes - pass, 0, 1);
        Show(pass, backAndForth && pass % 2 == 1 ? 1 - share : share);
        stepped?.Invoke();
        if (!ends || IsDone) return;
        IsDone = true;
        done?.Invoke();
    }

    /// <summary>Shows a share of one pass.</summary>
    protected virtual void Show(int pass, float share) => apply?.Invoke(ease(share));

    internal virtual void Rewind()
    {
        IsDone = false;
        begun = false;
        Elapsed = 0;
    }
}

/// <summary>Runs the tweens and delayed calls of a world.</summary>
public sealed class Tweens(World world)
{
    readonly List<Tween> running = [];

    /// <summary>How many are under way.</summary>
    public int Count => running.Count;

    /// <summary>Kills all tweens and delayed calls of an owner.</summary>
    public void KillAll(Life owner)
    {
        foreach (Tween tween in running)
            if (tween.Owner == owner) tween.Kill();
    }

    /// <summary>Kills all that a node and the nodes below it own.</summary>
    public void KillBelow(Node node)
    {
        foreach (Tween tween in running)
            if (tween.Owner is Node owner && owner.IsBelow(node)) tween.Kill();
    }

    internal void Add(Tween tween) => running.Add(tween);

    internal void Step()
    {
        // What starts during this loop moves from the next step on.
        int count = running.Count;
        for (int i = 0; i < count; i++)
        {
            Tween tween = running[i];
            if (tween.IsDone || tween.InSequence) continue;
            try
            {
                tween.Advance(tween.OnGameTime ? world.Delta : World.StepTime);
            }
            catch (Exception error)
            {
                Log.Error($"A tween of '{tween.Owner}' failed and ends", error);
                tween.Kill();
            }
        }
        running.RemoveAll(static tween => tween.IsDone || tween.InSequence);
    }
}
