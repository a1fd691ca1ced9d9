using System.Numerics;

namespace Engine;

/// <summary>The change of a finger in a step.</summary>
public enum TouchPhase { Began, Moved, Stationary, Ended, Canceled }

/// <summary>A finger on a touchscreen.</summary>
/// <param name="Place">The position in pixels from the upper left of the window.</param>
public readonly record struct Touch(long Id, Vector2 Place, TouchPhase Phase)
{
    /// <summary>Whether the finger is on the screen. A lifted finger is listed for one more step.</summary>
    public bool IsDown => Phase is not (TouchPhase.Ended or TouchPhase.Canceled);
}
