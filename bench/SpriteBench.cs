/*
 * Moves and rotates the same nodes in each frame and times two overlapping spans. Both rows begin
 * together; drawing then reaches TimedBackend.Show, which ends the build row before it passes the
 * frame on, and the other row ends when Draw returns. The second row therefore includes the build
 * time. Warm-up frames have negative numbers, and their results are dropped at frame 0.
 */
using System.Numerics;
using Engine;

namespace Benchmarks;

/// <summary>Measures thousands of moving, rotating sprites: the time to build a frame, and the time to draw it.</summary>
static class SpriteBench
{
    const int Sprites = 2000, Warmup = 40, Frames = 500;
    const float Size = 8;

    public static void Run()
    {
        using var window = new GameWindow("Benchmarks", (540, 960), withSound: false);
        Row built = new("2,000 sprites, frame built", "0.4"), drawn = new("  and drawn");
        var world = new World(new TimedBackend(window, built));
        var picture = new Sprite { Name = "dot", Texture = new Texture(window, Dots(), 64, 64, mipmaps: false), Size = new Vector2(Size * 2) };
        var nodes = new Node[Sprites];
        for (int i = 0; i < Sprites; i++)
        {
            nodes[i] = new Node("Dot");
            nodes[i].Add<Picture>().Sprite = picture;
        }
        for (int frame = -Warmup; frame < Frames; frame++)
        {
            if (frame == 0)
                foreach (Row row in (Row[])[built, drawn]) row.Clear();
            drawn.Begin();
            built.Begin();
            for (int i = 0; i < Sprites; i++)
            {
                nodes[i].Position = Place(i, frame) / 50;
                nodes[i].Rotation = i + frame;
            }
            world.Draw();
            drawn.End();
        }
        foreach (Row row in (Row[])[built, drawn]) row.Print();
        world.Root.Destroy();
    }

    /// <summary>
    /// Spreads the sprites with wrapping offsets: sprite 10 in frame 5 gives (125, -430), which the
    /// caller divides by 50. The remainder keeps its sign, so warm-up frames can go slightly below
    /// -250 and -450.
    /// </summary>
    static Vector2 Place(int sprite, int frame) => new((sprite * 37 + frame) % 500 - 250, (sprite * 91 + frame * 2) % 900 - 450);

    static byte[] Dots()
    {
        // Four bytes per pixel, matching the 64 by 64 size given to the texture.
        var pixels = new byte[64 * 64 * 4];
        Array.Fill(pixels, (byte)200);
        return pixels;
    }

    /// <summary>Ends the measurement of the build time when a frame is ready to be drawn.</summary>
    sealed class TimedBackend(GameWindow window, Row building) : WindowBackend(window)
    {
        public override void Show(in FrameData frame)
        {
            building.End();
            base.Show(frame);
        }
    }
}
