namespace Engine;

/// <summary>A timeline of tweens, pauses and calls.</summary>
public sealed class Sequence : Tween
{
    readonly List<(float Start, Tween Tween)> parts = [];
    float lastStart;
    int currentPass;
    float shown;

    public Sequence(Lifetime owner) : base(owner, 0, () => null)
    {
    }

    /// <summary>Adds a tween at the end.</summary>
    public Sequence Append(Tween tween) => Insert(Duration, tween);

    /// <summary>Adds a tween that starts together with the one added last.</summary>
    public Sequence Join(Tween tween) => Insert(lastStart, tween);

    /// <summary>Adds a tween that starts at the given time.</summary>
    public Sequence Insert(float start, Tween tween)
    {
        if (float.IsInfinity(tween.Length)) throw new ArgumentException("A sequence can't contain an endless tween");
        tween.InSequence = true;
        parts.Add((start, tween));
        lastStart = start;
        Duration = MathF.Max(Duration, start + tween.Length);
        return this;
    }

    /// <summary>Adds a pause at the end.</summary>
    public Sequence Wait(float seconds)
    {
        lastStart = Duration;
        Duration += seconds;
        return this;
    }

    /// <summary>Adds a call at the end.</summary>
    public Sequence Call(Action action) => Append(Delay(Owner, 0, action));

    protected override void Show(int pass, float share)
    {
        if (pass != currentPass)
        {
            Play(Duration);
            foreach ((_, Tween tween) in parts) tween.Rewind();
            currentPass = pass;
            shown = 0;
        }
        Play(Duration * share);
    }

    internal override void Rewind()
    {
        base.Rewind();
        foreach ((_, Tween tween) in parts) tween.Rewind();
        currentPass = 0;
        shown = 0;
    }

    void Play(float time)
    {
        for (int i = 0; i < parts.Count && !IsDone; i++)
        {
            (float start, Tween tween) = parts[i];
            if (tween.IsDone || time < start - 0.0001f) continue;
            tween.Advance(time - MathF.Max(shown, start));
        }
        shown = time;
    }
}
