/*
 * Turns SDL's queued events and the window's current state into an InputFrame. ReadInput polls the
 * queue and passes each event to Take, which either adds to the frame or acts on the window
 * itself: closing, raising, measuring, switching full screen. Those window effects last beyond the
 * frame, so WaitWhileMinimized can pass a frame that it throws away and still notice a request to
 * close. Pointer and touch positions reach the frame in pixels.
 */
using System.Numerics;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>Reads the player's input.</summary>
public sealed unsafe partial class GameWindow
{
    /// <summary>
    /// Take ignores a key press that isn't listed here. Both Enter keys become one Key. F11 is
    /// absent because AsksForFullScreen claims it first, and the right Alt key shows only in the
    /// modifiers.
    /// </summary>
    static readonly Dictionary<SDL_Keycode, Key> Keys = new()
    {
        [SDL_Keycode.SDLK_ESCAPE] = Key.Escape, [SDL_Keycode.SDLK_BACKSPACE] = Key.Backspace, [SDL_Keycode.SDLK_DELETE] = Key.Delete,
        [SDL_Keycode.SDLK_RETURN] = Key.Enter, [SDL_Keycode.SDLK_KP_ENTER] = Key.Enter, [SDL_Keycode.SDLK_TAB] = Key.Tab, [SDL_Keycode.SDLK_SPACE] = Key.Space,
        [SDL_Keycode.SDLK_LEFT] = Key.Left, [SDL_Keycode.SDLK_RIGHT] = Key.Right, [SDL_Keycode.SDLK_UP] = Key.Up, [SDL_Keycode.SDLK_DOWN] = Key.Down,
        [SDL_Keycode.SDLK_HOME] = Key.Home, [SDL_Keycode.SDLK_END] = Key.End, [SDL_Keycode.SDLK_LALT] = Key.Alt,
        [SDL_Keycode.SDLK_A] = Key.A, [SDL_Keycode.SDLK_C] = Key.C, [SDL_Keycode.SDLK_V] = Key.V, [SDL_Keycode.SDLK_X] = Key.X,
        [SDL_Keycode.SDLK_Q] = Key.Q, [SDL_Keycode.SDLK_W] = Key.W, [SDL_Keycode.SDLK_E] = Key.E, [SDL_Keycode.SDLK_S] = Key.S,
        [SDL_Keycode.SDLK_F1] = Key.F1, [SDL_Keycode.SDLK_F2] = Key.F2, [SDL_Keycode.SDLK_F3] = Key.F3, [SDL_Keycode.SDLK_F4] = Key.F4,
        [SDL_Keycode.SDLK_F5] = Key.F5, [SDL_Keycode.SDLK_F6] = Key.F6, [SDL_Keycode.SDLK_F7] = Key.F7, [SDL_Keycode.SDLK_F8] = Key.F8,
        [SDL_Keycode.SDLK_F9] = Key.F9, [SDL_Keycode.SDLK_F10] = Key.F10, [SDL_Keycode.SDLK_F12] = Key.F12,
    };

    public void ReadInput(InputFrame into)
    {
        // This state stands if no listed key is pressed. Otherwise Take replaces it with the
        // modifiers stored in the key event, so a quick Ctrl+C still counts if Ctrl is already up.
        TakeModifiers(SDL_GetModState(), into);
        SDL_Event happened;
        // What is typed after the tab key belongs to the next text field, so it waits for the next step.
        while (!into.Keys.Contains(Key.Tab) && SDL_PollEvent(&happened)) Take(happened, into);
        into.HasFocus = (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_INPUT_FOCUS) != 0;
        into.IsMinimized = IsMinimized;
    }

    void Take(in SDL_Event happened, InputFrame into)
    {
        switch (happened.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT:
                IsCloseRequested = true;
                break;
            case SDL_EventType.SDL_EVENT_USER:
                // Restoring a maximised window would make it small.
                if (IsMinimized) SDL_RestoreWindow(window);
                SDL_RaiseWindow(window);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
                // Updates WindowSize at once, so that touches later in the queue are scaled by the
                // new size.
                Measure();
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                into.Pointer = Pixel(happened.motion.x, happened.motion.y);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when happened.button.Button == SDLButton.SDL_BUTTON_LEFT:
                into.Pointer = Pixel(happened.button.x, happened.button.y);
                // Presses and releases are queued in order, each with its own position, so a click
                // that starts and ends between two reads isn't lost.
                into.Presses.Enqueue((into.Pointer, happened.button.down));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_DOWN or SDL_EventType.SDL_EVENT_FINGER_MOTION
                or SDL_EventType.SDL_EVENT_FINGER_UP or SDL_EventType.SDL_EVENT_FINGER_CANCELED:
                TakeTouch(happened, into);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                into.Wheel += happened.wheel.y;
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                into.Text += happened.text.GetText();
                break;
            // Must come before the general key case, or Alt+Enter would also reach the game as
            // Enter. Repeats are swallowed too, so holding the keys switches only once.
            case SDL_EventType.SDL_EVENT_KEY_DOWN when AsksForFullScreen(happened.key):
                if (!happened.key.repeat) IsFullScreen = !IsFullScreen;
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN when Keys.TryGetValue(happened.key.key, out Key key):
                TakeModifiers(happened.key.mod, into);
                into.Keys.Add(key);
                // A held key keeps arriving in Keys through its repeats, but enters NewKeys only
                // on the first press.
                if (!happened.key.repeat) into.NewKeys.Add(key);
                break;
        }
    }

    /// <summary>Takes a finger on a touchscreen. Trackpads, which report fingers too, act as a mouse.</summary>
    void TakeTouch(in SDL_Event happened, InputFrame into)
    {
        SDL_TouchFingerEvent finger = happened.tfinger;
        if (SDL_GetTouchDeviceType(finger.touchID) != SDL_TouchDeviceType.SDL_TOUCH_DEVICE_DIRECT) return;
        TouchPhase phase = happened.Type switch
        {
            SDL_EventType.SDL_EVENT_FINGER_DOWN => TouchPhase.Began,
            SDL_EventType.SDL_EVENT_FINGER_MOTION => TouchPhase.Moved,
            SDL_EventType.SDL_EVENT_FINGER_UP => TouchPhase.Ended,
            _ => TouchPhase.Canceled,
        };
        // SDL gives finger positions as fractions of the window: (0.5, 0.25) in a window of 720 by
        // 1280 pixels becomes (360, 320).
        into.TouchChanges.Enqueue(new Touch((long)finger.fingerID, new Vector2(finger.x, finger.y) * WindowSize, phase));
    }

    static bool AsksForFullScreen(in SDL_KeyboardEvent key) =>
        key.key == SDL_Keycode.SDLK_F11 || (key.key == SDL_Keycode.SDLK_RETURN && (key.mod & SDL_Keymod.SDL_KMOD_ALT) != 0);

    static void TakeModifiers(SDL_Keymod held, InputFrame into)
    {
        // The Command or Windows key counts as Control, which suits shortcuts on a Mac.
        into.Control = (held & (SDL_Keymod.SDL_KMOD_CTRL | SDL_Keymod.SDL_KMOD_GUI)) != 0;
        into.Shift = (held & SDL_Keymod.SDL_KMOD_SHIFT) != 0;
        into.Alt = (held & SDL_Keymod.SDL_KMOD_ALT) != 0;
    }

    /// <summary>Converts window coordinates of the operating system to pixels.</summary>
    Vector2 Pixel(float x, float y) => new Vector2(x, y) * SDL_GetWindowPixelDensity(window);
}
