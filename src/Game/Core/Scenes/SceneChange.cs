using System.Collections;

namespace Hedgerow;

/// <summary>A way to a scene: what it needs, what covers it, who waits for its end.</summary>
public sealed record SceneChange(ESceneType Scene)
{
    /// <summary>Heard as the player leaves; empty for a silent change.</summary>
    public string Sound { get; init; } = "";

    /// <summary>Seconds that the change takes at least.</summary>
    public float Seconds { get; init; }

    /// <summary>Hides the change for its time: there is none without a time. Without a cover the old scene stays in sight until the time is over.</summary>
    public ISceneLoading? Cover
    {
        get => Seconds > 0 ? field : null;
        init;
    }

    /// <summary>Loads what the scene needs.</summary>
    public IEnumerator? Resources { get; init; }

    /// <summary>Opens the scene's page.</summary>
    public IEnumerator? Window { get; init; }

    /// <summary>Called when the player sees a scene again, be it the refuge.</summary>
    public Action? Done { get; init; }

    /// <summary>Where the player is led when this scene can't be loaded.</summary>
    public SceneChange? Refuge { get; init; }
}
