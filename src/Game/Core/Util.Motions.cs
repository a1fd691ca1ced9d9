namespace Hedgerow;

/// <summary>Motions of nodes, and figures, which are the same on a page and on the board. Whatever plays a motion begins it anew.</summary>
public static partial class Util
{
    /// <summary>Plays a motion of a node from its start.
    /// Its end is reported, or that another motion has taken over, unless the node is switched off or gone by then.</summary>
    public static void PlayAnimation(Node? node, string state, Action? onComplete = null)
    {
        if (!node.Exists()) LogUtil.LogError($"Motion '{state}' has no node to play on");
        else if (node.Get<MotionPlayer>() is { } player) PlayAnimation(player, state, onComplete);
        else LogUtil.LogError($"'{node.Path}' has no motions to play '{state}': name a set in its template");
    }

    public static void PlayAnimation(MotionPlayer? player, string state, Action? onComplete = null)
    {
        if (!player.Exists()) LogUtil.LogError($"Motion '{state}' has no player");
        else if (!player.Node.IsActiveInTree) LogUtil.LogWarning($"'{player.Node.Path}' is hidden and does not play '{state}'");
        else
        {
            Playback playback = player.Playback;
            Action? earlier = playback.Done;
            // Begun anew, it ends later for those who wait for it already.
            bool goesOn = playback.Current?.Name == state;
            player.Play(state, goesOn ? earlier + onComplete : onComplete);
            if (!goesOn) earlier?.Invoke();
            if (playback.Loops && onComplete is not null) LogUtil.LogError($"Motion '{state}' of '{player.Node.Path}' loops: its end is never reported");
        }
    }

    /// <summary>Lets all that moves on a node and below it go on while the game is paused: windows must be able to come and go then.</summary>
    public static void MoveInRealTime(Node node)
    {
        foreach (Playback playback in Playbacks(node)) playback.InRealTime = true;
    }

    /// <summary>Lets all that moves on a node and below it go slower or faster; 0 holds it where it is.</summary>
    public static void SetMotionSpeed(Node node, float speed)
    {
        foreach (Playback playback in Playbacks(node)) playback.Speed = speed;
    }

    static IEnumerable<Playback> Playbacks(Node node) =>
        [.. node.GetAll<MotionPlayer>().Select(static player => player.Playback), .. node.GetAll<Figure>().Select(static figure => figure.Playback)];

    /// <summary>Plays a motion of the figure on a node.</summary>
    public static void PlaySpine(Node? node, string action, bool loop = false,
        Action? onComplete = null, bool skipIfSame = false, string? eventName = null, Action? onEvent = null)
    {
        if (!node.Exists()) LogUtil.LogError($"Motion '{action}' has no node to play on");
        else if (node.Get<Figure>() is { } figure) PlaySpine(figure, action, loop, onComplete, skipIfSame, eventName, onEvent);
        else LogUtil.LogError($"'{node.Path}' has no figure to play '{action}'");
    }

    /// <summary>Plays a motion of a figure from its start. Only the end of the latest one that does not loop is reported.</summary>
    /// <param name="skipIfSame">Whether to let the same motion go on when it is still playing.</param>
    /// <param name="eventName">An event of the motion to report once.</param>
    public static void PlaySpine(Figure? figure, string action, bool loop = false,
        Action? onComplete = null, bool skipIfSame = false, string? eventName = null, Action? onEvent = null)
    {
        if (!figure.Exists())
        {
            LogUtil.LogError($"Motion '{action}' has no figure");
            return;
        }
        if (skipIfSame && figure.Playback is { IsPlaying: true, Current: { } current } && current.Name == action) return;
        if (loop && onComplete is not null) LogUtil.LogError($"Motion '{action}' of '{figure.Node.Path}' loops: its end is never reported");
        if (!loop && !string.IsNullOrEmpty(eventName) && onEvent is not null) SetSkeletonAnimationEvent(figure, eventName, onEvent, autoRemove: true);
        figure.Play(action, loop ? null : onComplete, loop);
    }

    /// <summary>Plays a motion of a figure on a page; one that is hidden stays as it is.</summary>
    public static void PlayGraphicSpine(Node? node, string action, bool loop = false,
        Action? onComplete = null, bool skipIfSame = false, string? eventName = null, Action? onEvent = null)
    {
        if (node.Exists() && !node.IsActiveInTree) LogUtil.LogError($"'{node.Path}' is hidden and does not play '{action}'");
        else PlaySpine(node, action, loop, onComplete, skipIfSame, eventName, onEvent);
    }

    /// <summary>Reports an event whenever a motion of a figure passes it, or only the first time.</summary>
    public static void SetSkeletonAnimationEvent(Figure? figure, string eventName, Action callback, bool autoRemove)
    {
        if (!figure.Exists())
        {
            LogUtil.LogError($"Event '{eventName}' has no figure to come from");
            return;
        }
        if (figure.Data is not { } data || !data.Motions.Motions.Values.Any(motion => motion.Events.Any(item => item.Name == eventName)))
        {
            LogUtil.LogError($"No motion of the figure on '{figure.Node.Path}' has an event '{eventName}'");
            return;
        }
        figure.Playback.Happened += Hear;

        void Hear(string name)
        {
            if (name != eventName) return;
            if (autoRemove) figure.Playback.Happened -= Hear;
            callback();
        }
    }

    public static void SetSkeletonAnimationSkin(Figure? figure, string skinName)
    {
        if (!figure.Exists()) LogUtil.LogError($"Skin '{skinName}' has no figure to be put on");
        else if (string.IsNullOrEmpty(skinName)) LogUtil.LogError($"The figure on '{figure.Node.Path}' is given a skin without a name");
        else figure.Skin = skinName;
    }

    /// <summary>Sets in how many seconds a figure goes over from one motion to the next.</summary>
    public static void SetDefaultMix(Figure? figure, float seconds)
    {
        if (figure.Exists()) figure.Playback.Mix = seconds;
    }

    /// <summary>Keeps a node at a part of a figure; without a figure it is let go.</summary>
    public static void SetBoneFollower(Node? target, Figure? figure, string part, bool followRotation = true, bool followScale = false)
    {
        if (!target.Exists()) return;
        PartFollower follower = target.GetOrAdd<PartFollower>();
        (follower.Figure, follower.Part, follower.FollowsRotation, follower.FollowsScale) = (figure, part, followRotation, followScale);
    }

    /// <summary>Lets a node go that was kept at a part of a figure.</summary>
    public static void ResetBoneFlower(PartFollower? follower)
    {
        if (follower.Exists()) follower.Figure = null;
    }

    public static void SetTextOutLineColor(Label text, Color color) => text.OutlineColor = color;

    public static void EnableOutLine(Label text, bool isOn) => text.HasOutline = isOn;
}
