using System.Numerics;
using Engine;

namespace PictureTool;

/// <summary>Wraps a window and simulates taps and drags in it.</summary>
sealed class ScriptedPointer(IBackend window) : IBackend
{
    /// <summary>Seconds before each touch, so that the game can react to the previous one.</summary>
    const float Pause = 0.5f;

    const int DragSteps = 8;

    Vector2 pointer;
    bool isDown, wasDown;

    public Vector2 WindowSize => window.WindowSize;
    public IAudio Audio => window.Audio;
    public bool ShowsPixels => window.ShowsPixels;
    public string GraphicsInfo => window.GraphicsInfo;
    public string Clipboard { get => window.Clipboard; set => window.Clipboard = value; }

    /// <summary>Performs touches given as "270,480 2.5 100,90-160,90", in pixels from the top left: a tap, a pause in seconds, a drag.</summary>
    public void Touch(World world, string touches)
    {
        foreach (string touch in touches.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            float[] at = [.. touch.Split(',', '-').Select(float.Parse)];
            if (at.Length == 1)
            {
                for (float left = at[0]; left > 0; left -= World.StepTime) Step(world, pointer, false);
                continue;
            }
            Vector2 from = new(at[0], at[1]), to = at.Length < 4 ? from : new Vector2(at[2], at[3]);
            for (float left = Pause; left > 0; left -= World.StepTime) Step(world, from, false);
            for (int i = 0; i <= (from == to ? 1 : DragSteps); i++) Step(world, Vector2.Lerp(from, to, i / (float)DragSteps), true);
            Step(world, to, false);
        }
    }

    public void ReadInput(InputFrame into)
    {
        into.Pointer = pointer;
        if (isDown != wasDown) into.Presses.Enqueue((pointer, isDown));
        wasDown = isDown;
    }

    public uint LoadTexture(ReadOnlySpan<byte> pixels, int width, int height, bool mipmaps) => window.LoadTexture(pixels, width, height, mipmaps);
    public void UpdateTexture(uint id, int x, int y, int width, int height, ReadOnlySpan<byte> pixels) => window.UpdateTexture(id, x, y, width, height, pixels);
    public void FreeTexture(uint id) => window.FreeTexture(id);
    public void Show(in FrameData frame) => window.Show(frame);

    /// <summary>Does nothing: the window is disposed by its owner.</summary>
    public void Dispose()
    {
    }

    void Step(World world, Vector2 place, bool presses)
    {
        (pointer, isDown) = (place, presses);
        world.Input.Gather();
        world.Step();
    }
}
