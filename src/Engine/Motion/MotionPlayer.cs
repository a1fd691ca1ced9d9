namespace Engine;

/// <summary>The animator: plays the motions of a set on its node and the nodes below.</summary>
public sealed class MotionPlayer : Component
{
    readonly Dictionary<Pose, Node> nodes = [];
    Playback? playback;

    public MotionSet? Set { get; set; }

    /// <summary>The name of the motion to play whenever the node becomes active.</summary>
    public string? AutoPlay { get; set; }

    public Playback Playback => playback ??= new Playback(Find, pose => nodes[pose].Touch());

    /// <summary>Plays a motion from its start.
    /// If it doesn't exist, logs an error and calls <paramref name="done"/> immediately, so that the caller doesn't wait forever.</summary>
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

    /// <summary>Stops the motion and undoes its changes.</summary>
    public void Reset() => Playback.Reset();

    protected override void Enabled()
    {
        if (AutoPlay is not null && playback is not { Continues: true }) Play(AutoPlay);
    }

    protected override void Disabled() => playback?.Leave(Node);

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
