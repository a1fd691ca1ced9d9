namespace Engine;

/// <summary>Plays one motion at a time on the poses that its tracks refer to.</summary>
public sealed class Playback(Func<string, Pose?> find, Action<Pose>? changed = null)
{
    readonly List<(Track Track, Pose Pose)> bound = [];
    readonly HashSet<Pose> touched = [];

    /// <summary>The poses that fade into the current motion, each with its state before.</summary>
    readonly List<(Pose Pose, Pose Before)> fading = [];

    float fadeTime;
    bool isSeen, isPaused;
    int nextEvent;

    /// <summary>The current motion, or the one that was played last.</summary>
    public Motion? Current { get; private set; }

    public bool IsPlaying { get; private set; }

    /// <summary>Whether the current motion repeats.</summary>
    public bool Loops { get; private set; }

    /// <summary>Called when the current motion ends.</summary>
    public Action? Done { get; private set; }

    /// <summary>Whether the motion must continue when the node becomes active: the node was only paused, or a caller is waiting for the end.</summary>
    internal bool Continues => isPaused || Done is not null;

    /// <summary>Seconds since the start of the current pass.</summary>
    public float Time { get; private set; }

    public float Speed { get; set; } = 1;

    /// <summary>The duration of the cross-fade into the next motion in seconds, at most half the length of that motion. 0 means none.</summary>
    public float Mix { get; set; }

    /// <summary>Whether motions continue while game time is paused.</summary>
    public bool InRealTime { get; set; }

    /// <summary>Raised with the name of each event that the motion passes.</summary>
    public event Action<string>? Happened;

    /// <summary>Raised when a motion starts.</summary>
    public event Action? Started;

    /// <summary>Raised when a motion reaches its end, and at the end of each pass of a looping one.</summary>
    public event Action? Ended;

    /// <summary>Starts a motion from the setup pose. The callback is called once at the end, but never for a looping motion.
    /// The callback of the previous motion is dropped.</summary>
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
                Log.Warning($"Motion '{motion.Name}' moves '{track.Path}', which does not exist");
                continue;
            }
            bound.Add((track, pose));
            if (touched.Add(pose) && fadeTime > 0) fading.Add((pose, new Pose()));
        }
        Show();
        Started?.Invoke();
    }

    /// <summary>Stops at the current pose without calling <see cref="Done"/>.</summary>
    public void Stop()
    {
        IsPlaying = false;
        Done = null;
    }

    /// <summary>Stops the motion and undoes its changes.</summary>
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

    /// <summary>Makes the next motion start without a cross-fade, because nothing is visible now.</summary>
    public void Cut() => isSeen = false;

    /// <summary>Called when the node becomes inactive. Drops the callback for the end of the motion, unless the node is only paused:
    /// a reused node would otherwise call the one from its previous use.</summary>
    internal void Leave(Node node)
    {
        isPaused = node.IsPaused;
        if (!isPaused) Done = null;
    }

    /// <summary>Removes all subscribers of all events.</summary>
    public void ClearListeners()
    {
        Happened = null;
        Started = Ended = null;
    }

    internal void Step(World world) => Advance(InRealTime ? World.StepTime : world.Delta);

    public void Advance(float seconds)
    {
        isSeen = true;
        if (!IsPlaying || Current is not { } motion) return;
        Time += seconds * Speed;
        bool ends = Time >= motion.Length;
        Raise(motion, ends ? motion.Length : Time);
        // An event handler may have started another motion.
        if (Current != motion || !IsPlaying) return;
        if (ends && Loops)
        {
            Time = motion.Length <= 0 ? 0 : Time % motion.Length;
            nextEvent = 0;
        }
        else if (ends) Time = motion.Length;
        Show();
        if (!ends) return;
        if (Loops)
        {
            Ended?.Invoke();
            return;
        }
        IsPlaying = false;
        Action? report = Done;
        Done = null;
        Ended?.Invoke();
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
        // Poses that the new motion doesn't change return to the setup pose.
        foreach ((Pose pose, _) in fading) pose.Reset();
        foreach ((Track track, Pose pose) in bound) track.Apply(pose, Time);
        foreach ((Pose pose, Pose before) in fading) pose.Blend(before, MathF.Min(Time / fadeTime, 1));
        if (Time >= fadeTime) fading.Clear();
        if (changed is null) return;
        foreach (Pose pose in touched) changed(pose);
    }
}
