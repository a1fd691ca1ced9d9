namespace Engine;

/// <summary>The animator: plays the motions of a set on its node and the nodes below.</summary>
public sealed class MotionPlayer : Component
{
    readonly Dictionary<Pose, Node> nodes = [];
    Playback? playback;

    public MotionSet? Set { get; set; }

    /// <summary>Name of the motion to play whenever the node becomes active.</summary>
    public string? AutoPlay { get; set; }

    /// <summary>What plays now.</summary>
    public Playback Playback => playback ??= new Playback(Find, pose => nodes[pose].Touch());

    /// <summary>Plays a motion from its start.
    /// Where there is none of that name it says so and reports the end at once, so that nobody waits for ever.</summary>
    public void Play(string name, Action? done = null, bool? loop = null)
    {
        if (Set?.Motions.GetValueOrDefault(name) is { } motion)
        {
            Playback.Play(motion, done, loop);
            return;
        }
        Log.Error($"'{Node.Path}' has no motion '{name}' (set {Set?.Name ?? "none"})");
        done?.Invoke();
    }

    /// <summary>Takes back all that its motion changed.</summary>
    public void Reset() => Playback.Reset();

    protected override void Enabled()
    {
        if (AutoPlay is not null) Play(AutoPlay);
    }

    /// <summary>Whoever comes back later has not come to this end: a reused thing would report that of its earlier use.</summary>
    protected override void Disabled() => playback?.ForgetEnd();

    protected override void Animate() => playback?.Step(Node.World);

    Pose? Find(string path)
    {
        Node? node = path.Length == 0 ? Node : Node.Find(path);
        if (node is null) return null;
        Pose pose = node.AddPose();
        nodes[pose] = node;
        return pose;
    }
}
