using System.Numerics;

namespace Hedgerow;

/// <summary>Plays the motions of nodes and figures, both on pages and on the board. Playing a motion always restarts it.</summary>
public static partial class Util
{
    /// <summary>Plays a motion of a node from its start. Calls <paramref name="onComplete"/> when it ends or another motion replaces it,
    /// but not if the node is inactive or destroyed by then.</summary>
    /// <param name="isPlayDuplicate">Whether to restart the motion if it is already playing. If not, that is an error.</param>
    public static void PlayAnimation(Node? node, string state, Action? onComplete = null, bool isPlayDuplicate = true)
    {
        if (!node.Exists()) LogUtil.LogError($"Motion '{state}' has no node to play on");
        else if (node.Get<MotionPlayer>() is { } player) PlayAnimation(player, state, onComplete, isPlayDuplicate);
        else LogUtil.LogError($"'{node.Path}' has no motions to play '{state}': name a set in its template");
    }

    public static void PlayAnimation(MotionPlayer? player, string state, Action? onComplete = null, bool isPlayDuplicate = true)
    {
        if (!player.Exists()) LogUtil.LogError($"Motion '{state}' has no player");
        else if (!player.Node.IsActiveInTree) LogUtil.LogWarning($"'{player.Node.Path}' is hidden and can't play '{state}'");
        else if (!isPlayDuplicate && player.Playback is { IsPlaying: true, Current: { } current } && current.Name == state)
            LogUtil.LogError($"'{player.Node.Path}' is already playing '{state}'");
        else
        {
            Playback playback = player.Playback;
            Action? earlier = playback.Done;
            // If the same motion restarts, those who already wait for its end keep waiting.
            bool goesOn = playback.Current?.Name == state;
            player.Play(state, goesOn ? earlier + onComplete : onComplete);
            if (!goesOn) earlier?.Invoke();
            if (playback.Loops && onComplete is not null) LogUtil.LogError($"Motion '{state}' of '{player.Node.Path}' loops: its end is never reported");
        }
    }

    /// <summary>The length of a motion in seconds, or 0 if the player doesn't have it.</summary>
    public static float GetAnimationLengthByName(MotionPlayer player, string name) => player.Set?.Motions.GetValueOrDefault(name)?.Length ?? 0;

    /// <summary>Lets all motions at and below a node continue while the game is paused, so that windows can still open and close.</summary>
    public static void UseRealTime(Node node)
    {
        foreach (Playback playback in Playbacks(node)) playback.InRealTime = true;
    }

    /// <summary>Sets the playback speed of all motions at and below a node; 0 freezes them.</summary>
    public static void SetMotionSpeed(Node node, float speed)
    {
        foreach (Playback playback in Playbacks(node)) playback.Speed = speed;
    }

    static IEnumerable<Playback> Playbacks(Node node) =>
        [.. node.GetAll<MotionPlayer>().Select(static player => player.Playback), .. node.GetAll<Figure>().Select(static figure => figure.Playback)];

    /// <summary>Plays a motion of the figure on a node.</summary>
    public static void PlaySpine(Node? node, string action, bool loop = false,
        Action? onComplete = null, bool skipIfSame = false, bool isSetupPose = false, string? eventName = null, Action? onEvent = null)
    {
        if (!node.Exists()) LogUtil.LogError($"Motion '{action}' has no node to play on");
        else if (node.Get<Figure>() is { } figure) PlaySpine(figure, action, loop, onComplete, skipIfSame, isSetupPose, eventName, onEvent);
        else LogUtil.LogError($"'{node.Path}' has no figure to play '{action}'");
    }

    /// <summary>Plays a motion of a figure from its start. Only reports the end of the latest motion, and only if it does not loop.</summary>
    /// <param name="skipIfSame">Whether to let the motion continue if it is already playing.</param>
    /// <param name="isSetupPose">Whether to start from the setup pose at once, instead of blending from the current pose.</param>
    /// <param name="eventName">An event of the motion to report once through <paramref name="onEvent"/>.</param>
    public static void PlaySpine(Figure? figure, string action, bool loop = false,
        Action? onComplete = null, bool skipIfSame = false, bool isSetupPose = false, string? eventName = null, Action? onEvent = null)
    {
        if (!figure.Exists())
        {
            LogUtil.LogError($"Motion '{action}' has no figure");
            return;
        }
        if (skipIfSame && figure.Playback is { IsPlaying: true, Current: { } current } && current.Name == action) return;
        if (loop && onComplete is not null) LogUtil.LogError($"Motion '{action}' of '{figure.Node.Path}' loops: its end is never reported");
        if (!loop && !string.IsNullOrEmpty(eventName) && onEvent is not null) SetSkeletonAnimationEvent(figure, eventName, onEvent, autoRemove: true);
        if (isSetupPose) figure.Playback.Cut();
        figure.Play(action, loop ? null : onComplete, loop);
    }

    /// <summary>Plays a motion of a figure on a page. Logs an error and does nothing if the figure is hidden.</summary>
    public static void PlayGraphicSpine(Node? node, string action, bool loop = false,
        Action? onComplete = null, bool skipIfSame = false, bool isSetupPose = false, string? eventName = null, Action? onEvent = null)
    {
        if (node.Exists() && !node.IsActiveInTree) LogUtil.LogError($"'{node.Path}' is hidden and can't play '{action}'");
        else PlaySpine(node, action, loop, onComplete, skipIfSame, isSetupPose, eventName, onEvent);
    }

    public static void PlayGraphicSpine(Figure? figure, string action, bool loop = false,
        Action? onComplete = null, bool skipIfSame = false, bool isSetupPose = false, string? eventName = null, Action? onEvent = null) =>
        PlayGraphicSpine(figure?.Node, action, loop, onComplete, skipIfSame, isSetupPose, eventName, onEvent);

    /// <summary>Calls back whenever a motion of a figure reaches an event, or only the first time.</summary>
    public static void SetSkeletonAnimationEvent(Figure? figure, string eventName, Action callback, bool autoRemove)
    {
        if (!figure.Exists())
        {
            LogUtil.LogError($"There is no figure for the event '{eventName}'");
            return;
        }
        if (figure.Data is not { } data || !data.Motions.Motions.Values.Any(motion => motion.Events.Any(item => item.Name == eventName)))
        {
            LogUtil.LogError($"No motion of the figure on '{figure.Node.Path}' has an event '{eventName}'");
            return;
        }
        figure.Playback.Happened += Handle;

        void Handle(string name)
        {
            if (name != eventName) return;
            if (autoRemove) figure.Playback.Happened -= Handle;
            callback();
        }
    }

    /// <summary>Calls back whenever a motion of a figure starts, or only the first time.</summary>
    public static void SetSkeletonAnimationStart(Figure? figure, Action callback, bool autoRemove)
    {
        if (figure.Exists()) Listen(handler => figure.Playback.Started += handler, handler => figure.Playback.Started -= handler, callback, autoRemove);
        else LogUtil.LogError("There is no figure whose motions could start");
    }

    /// <summary>Calls back whenever a motion of a figure ends, or only the first time. A looping motion ends with each pass.</summary>
    public static void SetSkeletonAnimationComplete(Figure? figure, Action callback, bool autoRemove)
    {
        if (figure.Exists()) Listen(handler => figure.Playback.Ended += handler, handler => figure.Playback.Ended -= handler, callback, autoRemove);
        else LogUtil.LogError("There is no figure whose motions could end");
    }

    /// <inheritdoc cref="SetSkeletonAnimationStart"/>
    public static void SetSkeletonGraphicStart(Figure? figure, Action callback, bool autoRemove) => SetSkeletonAnimationStart(figure, callback, autoRemove);

    /// <inheritdoc cref="SetSkeletonAnimationComplete"/>
    public static void SetSkeletonGraphicComplete(Figure? figure, Action callback, bool autoRemove) =>
        SetSkeletonAnimationComplete(figure, callback, autoRemove);

    public static void SetSkeletonAnimationSkin(Figure? figure, string skinName)
    {
        if (!figure.Exists()) LogUtil.LogError($"There is no figure for the skin '{skinName}'");
        else if (string.IsNullOrEmpty(skinName)) LogUtil.LogError($"The skin for the figure on '{figure.Node.Path}' has no name");
        else figure.Skin = skinName;
    }

    /// <summary>Sets the seconds in which a figure blends from one motion into the next.</summary>
    public static void SetDefaultMix(Figure? figure, float seconds)
    {
        if (figure.Exists()) figure.Playback.Mix = seconds;
    }

    /// <summary>Attaches a node to a part of a figure, or detaches it if the figure is null.</summary>
    /// <param name="followFlip">Whether the node is mirrored together with the figure.</param>
    public static void SetBoneFollower(Node? target, Figure? figure, string part,
        bool followPosition = true, bool followRotation = true, bool followScale = false, bool followFlip = false)
    {
        if (!target.Exists()) return;
        PartFollower follower = target.GetOrAdd<PartFollower>();
        (follower.Figure, follower.Part) = (figure, part);
        (follower.FollowsPosition, follower.FollowsRotation) = (followPosition, followRotation);
        (follower.FollowsScale, follower.FollowsFlip) = (followScale, followFlip);
    }

    /// <summary>Detaches a node from its figure.</summary>
    public static void ResetBoneFlower(PartFollower? follower)
    {
        if (follower.Exists()) follower.Figure = null;
    }

    public static void ResetSetBoneFlower(Node? target) => ResetBoneFlower(target?.Get<PartFollower>());

    public static void SetTextOutLineColor(Label text, Color color) => text.OutlineColor = color;

    /// <param name="color">The colour in hexadecimal digits, such as "#614b28".</param>
    public static void SetTextOutLineColor(Label text, string color) => SetTextOutLineColor(text, TextColorHelper.GetColorByHtml(color));

    public static void EnableOutLine(Label text, bool isOn) => text.HasOutline = isOn;

    /// <summary>The size that a text needs, in canvas units.</summary>
    /// <param name="room">The width at which lines are wrapped.</param>
    public static Vector2 GetTextPreferredWidthAndHeight(string text, TextStyle settings, float room = float.PositiveInfinity) =>
        Label.Measure(text, settings, room);

    static void Listen(Action<Action> subscribe, Action<Action> unsubscribe, Action callback, bool autoRemove)
    {
        subscribe(Handle);

        void Handle()
        {
            if (autoRemove) unsubscribe(Handle);
            callback();
        }
    }
}
