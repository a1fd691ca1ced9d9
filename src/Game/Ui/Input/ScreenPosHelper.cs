using System.Numerics;

namespace Hedgerow;

/// <summary>Positions on the game's portrait screen, in pixels from its lower left corner.</summary>
public static class ScreenPosHelper
{
    /// <summary>The screen's size in pixels.</summary>
    public static Vector2 Size => new(World.Current.Renderer.Viewport.Width, World.Current.Renderer.Viewport.Height);

    /// <summary>The pointer's position.</summary>
    public static Vector2 Pointer => FromWindow(World.Current.Input.Now.Pointer);

    /// <summary>Converts a position in the window, in pixels from its upper left corner.</summary>
    public static Vector2 FromWindow(Vector2 pixel)
    {
        Viewport screen = World.Current.Renderer.Viewport;
        return new Vector2(pixel.X - screen.X, screen.Y + screen.Height - pixel.Y);
    }

    /// <summary>Converts a position to fractions of the screen's width and height.</summary>
    public static Vector2 GetGenScreenPos(Vector2 position) => position / Size;

    public static Vector2 GetScreenPosFromGen(Vector2 share) => share * Size;

    /// <summary>The distance between two positions, in fractions of the screen's width and height.</summary>
    public static float GetGenScreenDis(Vector2 p1, Vector2 p2) => Vector2.Distance(GetGenScreenPos(p1), GetGenScreenPos(p2));
}
