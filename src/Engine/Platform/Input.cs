using System.Numerics;

namespace Engine;

public enum Key
{
    None, Escape, Backspace, Delete, Enter, Tab, Left, Right, Up, Down, Home, End, Space,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12, A, C, V, X, Q, W, E, S, Alt,
}

/// <summary>What happened at the pointer and the keys between two looks at them.</summary>
public sealed class InputFrame
{
    /// <summary>Pixels from the upper left of the window.</summary>
    public Vector2 Pointer;

    /// <summary>Whether the pointer is pressed. It goes down or up in a step, never both.</summary>
    public bool IsDown, WentDown, WentUp;

    /// <summary>Presses and releases that no step has answered yet, each with the place where it was made.</summary>
    public readonly Queue<(Vector2 Place, bool IsDown)> Presses = [];

    public float Wheel;
    public bool HasFocus = true;

    /// <summary>Whether the player has put the window away.</summary>
    public bool IsMinimized;

    /// <summary>Whether the control or command key is held.</summary>
    public bool Control;
    public bool Shift;

    /// <summary>Keys that went down, held keys repeated.</summary>
    public readonly List<Key> Keys = [];

    /// <summary>Keys that went down, each once.</summary>
    public readonly List<Key> NewKeys = [];

    /// <summary>Text that was typed.</summary>
    public string Text = "";

    internal void Forget()
    {
        WentDown = WentUp = false;
        Wheel = 0;
        ForgetKeys();
    }

    internal void ForgetKeys()
    {
        Keys.Clear();
        NewKeys.Clear();
        Text = "";
    }
}

/// <summary>Pointer and keys as the game sees them, unchanged during a step.</summary>
public sealed class Input
{
    readonly World world;
    readonly InputFrame gathered = new();
    readonly InputFrame now = new();

    internal Input(World world) => this.world = world;

    /// <summary>What happened since the last step.</summary>
    public InputFrame Now => now;

    /// <summary>When the player last did something, in real time of the world.</summary>
    public double LastUse { get; private set; }

    /// <summary>The pointer's place in the world.</summary>
    public Vector2 Pointer => world.Renderer.ToWorld(now.Pointer);

    /// <summary>Whether a key went down and no text field took it.</summary>
    public bool WasPressed(Key key) => now.NewKeys.Contains(key);

    /// <summary>Gathers input for the next step. Frames come more often than steps on a fast screen.</summary>
    public void Gather() => world.Backend.ReadInput(gathered);

    internal void Step()
    {
        now.Forget();
        // The shortest tap takes two steps: one answers the press, the next the release.
        if (gathered.Presses.TryDequeue(out (Vector2 Place, bool IsDown) press))
            (now.Pointer, now.IsDown, now.WentDown, now.WentUp) = (press.Place, press.IsDown, press.IsDown, !press.IsDown);
        else now.Pointer = gathered.Pointer;
        now.IsMinimized = gathered.IsMinimized;
        // Some systems tell a moment later that a window which was put away has no focus any more.
        now.HasFocus = gathered.HasFocus && !gathered.IsMinimized;
        (now.Wheel, now.Control, now.Shift, now.Text) = (gathered.Wheel, gathered.Control, gathered.Shift, gathered.Text);
        now.Keys.AddRange(gathered.Keys);
        now.NewKeys.AddRange(gathered.NewKeys);
        if (now.IsDown || now.WentUp || now.Wheel != 0 || now.Keys.Count > 0 || now.Text != "") LastUse = world.RealTime;
        gathered.Forget();
    }
}
