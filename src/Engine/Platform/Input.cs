using System.Numerics;

namespace Engine;

public enum Key
{
    None, Escape, Backspace, Delete, Enter, Tab, Left, Right, Up, Down, Home, End, Space,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12, A, C, V, X, Q, W, E, S, Alt,
}

/// <summary>The mouse and keyboard input between two reads.</summary>
public sealed class InputFrame
{
    /// <summary>The pointer position in pixels from the upper left of the window.</summary>
    public Vector2 Pointer;

    /// <summary>The state of the mouse button. In one step it goes either down or up, never both.
    /// When the window loses the focus, it's no longer down, but didn't go up either: the press is cancelled.</summary>
    public bool IsDown, WentDown, WentUp;

    /// <summary>Presses and releases that no step has processed yet, each with its position.</summary>
    public readonly Queue<(Vector2 Place, bool IsDown)> Presses = [];

    /// <summary>The fingers on a touchscreen, in the order in which they touched it. The first one also moves the pointer and presses its button.</summary>
    public readonly List<Touch> Touches = [];

    /// <summary>Changes of fingers that no step has processed yet.</summary>
    public readonly Queue<Touch> TouchChanges = [];

    public float Wheel;
    public bool HasFocus = true;

    /// <summary>Whether the window is minimised.</summary>
    public bool IsMinimized;

    /// <summary>Whether the control or command key is held.</summary>
    public bool Control;
    public bool Shift;
    public bool Alt;

    /// <summary>Keys that went down, including the repeats of held keys.</summary>
    public readonly List<Key> Keys = [];

    /// <summary>Keys that went down, without repeats.</summary>
    public readonly List<Key> NewKeys = [];

    /// <summary>The text that was typed.</summary>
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

/// <summary>The mouse and keyboard input for the game. It doesn't change during a step.</summary>
public sealed class Input
{
    readonly World world;
    readonly InputFrame gathered = new();
    readonly InputFrame now = new();

    internal Input(World world) => this.world = world;

    /// <summary>The input since the last step.</summary>
    public InputFrame Now => now;

    /// <summary>The time of the player's last input, as <see cref="World.RealTime"/>.</summary>
    public double LastUse { get; private set; }

    /// <summary>The pointer's position in the world.</summary>
    public Vector2 Pointer => world.Renderer.ToWorld(now.Pointer);

    /// <summary>Whether a key went down and no text field has consumed it.</summary>
    public bool WasPressed(Key key) => now.NewKeys.Contains(key);

    /// <summary>Collects the input for the next step.</summary>
    public void Gather() => world.Backend.ReadInput(gathered);

    internal void Step()
    {
        now.Forget();
        // Some systems report a moment too late that a minimised window has lost the focus.
        bool hasFocus = gathered.HasFocus && !gathered.IsMinimized, hasLostFocus = now.HasFocus && !hasFocus;
        (now.HasFocus, now.IsMinimized) = (hasFocus, gathered.IsMinimized);
        if (hasLostFocus)
        {
            // Another window may receive the release. If it arrives here after all, it must not count either.
            now.IsDown = false;
            gathered.Presses.Clear();
            gathered.TouchChanges.Clear();
        }
        // Even the shortest tap takes two steps: one for the press, the next for the release.
        if (gathered.Presses.TryDequeue(out (Vector2 Place, bool IsDown) press))
            (now.Pointer, now.IsDown, now.WentDown, now.WentUp) = (press.Place, press.IsDown, press.IsDown, now.IsDown && !press.IsDown);
        else now.Pointer = gathered.Pointer;
        TakeTouches(hasLostFocus);
        (now.Wheel, now.Text) = (gathered.Wheel, gathered.Text);
        (now.Control, now.Shift, now.Alt) = (gathered.Control, gathered.Shift, gathered.Alt);
        now.Keys.AddRange(gathered.Keys);
        now.NewKeys.AddRange(gathered.NewKeys);
        if (now.IsDown || now.WentUp || now.Wheel != 0 || now.Keys.Count > 0 || now.Text != "") LastUse = world.RealTime;
        gathered.Forget();
    }

    /// <summary>Updates the fingers. As with presses, a finger that is put down and lifted between two steps takes two steps.
    /// A finger that replaces a lifted one waits for a step too. Otherwise quick taps would count as a touch of two fingers.</summary>
    void TakeTouches(bool hasLostFocus)
    {
        List<Touch> touches = now.Touches;
        for (int i = touches.Count - 1; i >= 0; i--)
        {
            if (!touches[i].IsDown) touches.RemoveAt(i);
            else touches[i] = touches[i] with { Phase = hasLostFocus ? TouchPhase.Canceled : TouchPhase.Stationary };
        }
        while (gathered.TouchChanges.TryPeek(out Touch change))
        {
            int index = touches.Count - 1;
            while (index >= 0 && touches[index].Id != change.Id) index--;
            TouchPhase earlier = index >= 0 ? touches[index].Phase : TouchPhase.Stationary;
            if (earlier != TouchPhase.Stationary && (earlier, change.Phase) != (TouchPhase.Moved, TouchPhase.Moved)) return;
            if (change.Phase == TouchPhase.Began && touches.Exists(static touch => !touch.IsDown)) return;
            gathered.TouchChanges.Dequeue();
            if (index >= 0) touches[index] = change;
            else if (change.Phase == TouchPhase.Began) touches.Add(change);
        }
    }
}
