namespace Engine;

/// <summary>A change over time that belongs to an owner and ends when the owner is destroyed. Uses real time by default.</summary>
public class Tween
{
    /// <summary>The easing that is used if none is set.</summary>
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

    protected Tween(Lifetime owner, float duration, Func<Action<float>?> begin)
    {
        Owner = owner;
        Duration = MathF.Max(duration, 0);
        this.begin = begin;
        World.Current.Tweens.Add(this);
    }

    public Lifetime Owner { get; }

    /// <summary>The duration of one pass in seconds, without the delay.</summary>
    public float Duration { get; protected set; }

    /// <summary>The playback speed. It can be changed while the tween runs.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>Whether the tween has finished or was killed.</summary>
    public bool IsDone { get; private set; }

    internal bool OnGameTime { get; private set; }
    internal bool InSequence { get; set; }
    internal float Elapsed { get; private set; }
    internal float Length => delay + (loops < 0 ? float.PositiveInfinity : Duration * loops);

    /// <summary>Creates a tween from a function. When the change starts, it reads the start values and returns an action that applies the progress.</summary>
    public static Tween Change(Lifetime owner, float seconds, Func<Action<float>> begin) => new(owner, seconds, begin);

    /// <summary>Changes a number from one value to another.</summary>
    public static Tween Value(Lifetime owner, float from, float to, float seconds, Action<float> set) =>
        new(owner, seconds, () => share => set(from + (to - from) * share));

    /// <summary>Calls an action after some seconds, unless the owner has been destroyed by then.</summary>
    public static Tween Delay(Lifetime owner, float seconds, Action action) => new Tween(owner, seconds, () => null).OnDone(action);

    public Tween Ease(Ease value)
    {
        ease = value;
        return this;
    }

    /// <summary>Delays the start.</summary>
    public Tween After(float seconds)
    {
        delay = seconds;
        return this;
    }

    /// <summary>Repeats the tween; -1 means endlessly. With <paramref name="backAndForth"/>, every second pass runs backwards.</summary>
    public Tween Loop(int times = -1, bool backAndForth = false)
    {
        loops = times;
        this.backAndForth = backAndForth;
        return this;
    }

    /// <summary>Uses game time, so that the tween slows down and stops with it.</summary>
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

    /// <summary>Stops at the current state, without calling the actions of <see cref="OnDone"/>.</summary>
    public void Kill() => IsDone = true;

    /// <summary>Jumps to the end and calls the actions of <see cref="OnDone"/>. Has no effect on a tween that is done.</summary>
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

    /// <summary>Applies the progress within one pass.</summary>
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

    /// <summary>The number of running tweens.</summary>
    public int Count => running.Count;

    /// <summary>Kills all tweens and delayed calls of an owner.</summary>
    public void KillAll(Lifetime owner)
    {
        foreach (Tween tween in running)
            if (tween.Owner == owner) tween.Kill();
    }

    /// <summary>Kills all tweens and delayed calls of a node and the nodes below it.</summary>
    public void KillBelow(Node node)
    {
        foreach (Tween tween in running)
            if (tween.Owner is Node owner && owner.IsBelow(node)) tween.Kill();
    }

    internal void Add(Tween tween) => running.Add(tween);

    internal void Step()
    {
        // Tweens that are added during this loop start with the next step.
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
                Log.Error($"A tween of '{tween.Owner}' failed and was stopped", error);
                tween.Kill();
            }
        }
        running.RemoveAll(static tween => tween.IsDone || tween.InSequence);
    }
}
