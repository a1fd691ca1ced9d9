using System.Numerics;
using Engine;
using Raylib_cs;

namespace Benchmarks;

/// <summary>Thousands of moving, turning sprites: nodes of the engine beside the same quads drawn by the window library's own calls.</summary>
static class SpriteBench
{
    const int Sprites = 2000, Rounds = 12, FramesPerRound = 40;
    const float Size = 8;

    public static void Run()
    {
        using var window = new RaylibBackend("Benchmarks", 540, 960, withSound: false);
        Raylib.ClearWindowState(ConfigFlags.VSyncHint);
        Row ours = new("2,000 sprites, engine", "less than the next line"), theirs = new("2,000 sprites, one call each");
        Row oursShown = new("  drawn, engine"), theirsShown = new("  drawn, one call each");
        var timed = new TimedBackend(window, ours);
        var world = new World(timed);
        Engine.Texture texture = new(window, Dots(), 64, 64, mipmaps: false);
        var picture = new Sprite { Name = "dot", Texture = texture, Size = new Vector2(Size * 2) };
        var nodes = new Node[Sprites];
        for (int i = 0; i < Sprites; i++)
        {
            nodes[i] = new Node("Dot");
            nodes[i].Add<Picture>().Sprite = picture;
        }
        var same = new Texture2D { Id = texture.Id, Width = 64, Height = 64, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 };

        // In turns, so that a busy machine disturbs both alike. The first round only warms up.
        for (int round = 0, frame = 0; round <= Rounds; round++)
        {
            if (round == 1)
                foreach (Row row in (Row[])[ours, theirs, oursShown, theirsShown]) row.Clear();
            for (int i = 0; i < FramesPerRound; i++, frame++)
            {
                oursShown.Begin();
                ours.Begin();
                for (int n = 0; n < Sprites; n++)
                {
                    nodes[n].Position = Place(n, frame) / 50;
                    nodes[n].Rotation = n + frame;
                }
                world.Draw();
                oursShown.End();
            }
            for (int i = 0; i < FramesPerRound; i++, frame++)
            {
                theirsShown.Begin();
                theirs.Begin();
                Raylib.BeginDrawing();
                Raylib.ClearBackground(Raylib_cs.Color.Black);
                for (int n = 0; n < Sprites; n++)
                {
                    Vector2 place = Place(n, frame) + new Vector2(270, 480);
                    Raylib.DrawTexturePro(same, new Rectangle(0, 0, 64, 64), new Rectangle(place, Size, Size), new Vector2(Size / 2), n + frame, Raylib_cs.Color.White);
                }
                theirs.End();
                Raylib.EndDrawing();
                theirsShown.End();
            }
        }
        foreach (Row row in (Row[])[ours, theirs, oursShown, theirsShown]) row.Print();
        world.Root.Destroy();
    }

    static Vector2 Place(int sprite, int frame) => new((sprite * 37 + frame) % 500 - 250, (sprite * 91 + frame * 2) % 900 - 450);

    static byte[] Dots()
    {
        var pixels = new byte[64 * 64 * 4];
        Array.Fill(pixels, (byte)200);
        return pixels;
    }

    /// <summary>The window, with a look at the clock when a frame is built and only waits to be drawn.</summary>
    sealed class TimedBackend(RaylibBackend window, Row building) : IBackend
    {
        public Vector2 WindowSize => window.WindowSize;
        public IAudio Audio => window.Audio;
        public bool ShowsPixels => true;
        public string Clipboard { get => ""; set { } }
        public void ReadInput(InputFrame into) => window.ReadInput(into);
        public uint LoadTexture(ReadOnlySpan<byte> pixels, int width, int height, bool mipmaps) => window.LoadTexture(pixels, width, height, mipmaps);
        public void UpdateTexture(uint id, int x, int y, int width, int height, ReadOnlySpan<byte> pixels) => window.UpdateTexture(id, x, y, width, height, pixels);
        public void FreeTexture(uint id) => window.FreeTexture(id);

        public void Show(in FrameData frame)
        {
            building.End();
            window.Show(frame);
        }

        public void Dispose() => window.Dispose();
    }
}
