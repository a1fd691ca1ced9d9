using System.Collections;

namespace Hedgerow;

/// <summary>A change to a scene: what it loads, the overlay that covers it, and the callback at its end.</summary>
public sealed record SceneChange(ESceneType Scene)
{
    /// <summary>The sound played when the old scene is left; empty for none.</summary>
    public string Sound { get; init; } = "";

    /// <summary>The minimum duration in seconds.</summary>
    public float Seconds { get; init; }

    /// <summary>The overlay that hides the change; always null if <see cref="Seconds"/> is 0. Without one, the old scene stays visible for that time.</summary>
    public ISceneLoading? Cover
    {
        get => Seconds > 0 ? field : null;
        init;
    }

    /// <summary>Loads what the scene needs.</summary>
    public IEnumerator? Resources { get; init; }

    /// <summary>Opens the scene's main page.</summary>
    public IEnumerator? Window { get; init; }

    /// <summary>Called when a scene is visible again, even if it is the fallback.</summary>
    public Action? Done { get; init; }

    /// <summary>The fallback if this scene can't be loaded.</summary>
    public SceneChange? Fallback { get; init; }
}
