namespace Engine;

/// <summary>Plays one motion at a time on the poses that its tracks name.</summary>
public sealed class Playback(Func<string, Pose?> find, Action<Pose>? changed = null)
{
    readonly List<(Track Track, Pose Pose)> bound = [];
    readonly HashSet<Pose> touched = [];

    /// <summary>What fades into the current motion, and how it looked before.</summary>
    readonly List<(Pose Pose, Pose Before)> fading = [];

    float fadeTime;
    bool isSeen;
    int nextEvent;

    /// <summary>What plays, or was played last.</summary>
    public Motion? Current { get; private set; }

    public bool IsPlaying { get; private set; }

    /// <summary>Whether the current motion begins anew at its end.</summary>
    public bool Loops { get; private set; }

    /// <summary>Who is told when the current motion ends.</summary>
    public Action? Done { get; private set; }

    /// <summary>Seconds since the start of this pass.</summary>
    public float Time { get; private set; }

    public float Speed { get; set; } = 1;

    /// <summary>Seconds in which what is shown fades into the next motion; 0 jumps. A short motion takes half its length at most.</summary>
    public float Mix { get; set; }

    /// <summary>Whether motions go on while game time stands still.</summary>
    public bool InRealTime { get; set; }

    /// <summary>Told of each event's name as the motion passes it.</summary>
    public event Action<string>? Happened;

    /// <summary>Starts a motion from the set-up pose.
    /// The end is reported once, and only for one that does not loop; what waited for an earlier end is forgotten.</summary>
    public void Play(Motion motion, Action? done = null, bool? loop = null)
    {
        fadeTime = isSeen && touched.Count > 0 ? MathF.Min(Mix, motion.Length / 2) : 0;
        (Pose, Pose)[] before = fadeTime > 0 ? [.. touched.Select(static pose => (pose, pose.Copy()))] : [];
        Reset();
        fading.AddRange(before);
        foreach ((Pose pose, _) in fading) touched.Add(pose);
        Current = motion;
        Loops = loop ?? motion.Loops;
        Done = Loops ? null : done;
        IsPlaying = true;
        foreach (Track track in motion.Tracks)
        {
            if (find(track.Path) is not { } pose)
            {
                Log.Warning($"Motion '{motion.Name}' moves '{track.Path}', which is not there");
                continue;
            }
            bound.Add((track, pose));
            if (touched.Add(pose) && fadeTime > 0) fading.Add((pose, new Pose()));
        }
        Show();
    }

    /// <summary>Stops where it stands; the end is not reported.</summary>
    public void Stop()
    {
        IsPlaying = false;
        Done = null;
    }

    /// <summary>Stops and takes back all that it changed.</summary>
    public void Reset()
    {
        Stop();
        Time = 0;
        nextEvent = 0;
        bound.Clear();
        foreach (Pose pose in touched)
        {
            pose.Reset();
            changed?.Invoke(pose);
        }
        touched.Clear();
        fading.Clear();
    }

    /// <summary>Nobody sees it now: the next motion has nothing to fade from.</summary>
    public void Cut() => isSeen = false;

    /// <summary>Forgets who waits for the end.</summary>
    public void ForgetEnd() => Done = null;

    /// <summary>Forgets who listens to events.</summary>
    public void ClearListeners() => Happened = null;

    internal void Step(World world) => Advance(InRealTime ? World.StepTime : world.Delta);

    public void Advance(float seconds)
    {
        isSeen = true;
        if (!IsPlaying || Current is not { } motion) return;
        Time += seconds * Speed;
        bool ends = Time >= motion.Length;
        Raise(motion, ends ? motion.Length : Time);
        // A listener may have started something else.
        if (Current != motion || !IsPlaying) return;
        if (ends && Loops)
        {
            Time = motion.Length <= 0 ? 0 : Time % motion.Length;
            nextEvent = 0;
        }
        else if (ends) Time = motion.Length;
        Show();
        if (!ends || Loops) return;
        IsPlaying = false;
        Action? report = Done;
        Done = null;
        report?.Invoke();
    }

    void Raise(Motion motion, float until)
    {
        while (IsPlaying && Current == motion && nextEvent < motion.Events.Length && motion.Events[nextEvent].Time <= until)
        {
            string name = motion.Events[nextEvent++].Name;
            Happened?.Invoke(name);
        }
    }

    void Show()
    {
        // What the new motion leaves alone goes back to the set-up pose.
        foreach ((Pose pose, _) in fading) pose.Reset();
        foreach ((Track track, Pose pose) in bound) track.Apply(pose, Time);
        foreach ((Pose pose, Pose before) in fading) pose.Blend(before, MathF.Min(Time / fadeTime, 1));
        if (Time >= fadeTime) fading.Clear();
        if (changed is null) return;
        foreach (Pose pose in touched) changed(pose);
    }
}
