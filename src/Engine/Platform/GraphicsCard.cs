using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Engine;

/// <summary>Stores the textures and draws the quads of a frame, using the current OpenGL context.</summary>
sealed unsafe class GraphicsCard : IDisposable
{
    const int MaxQuads = 16383;

    /// <summary>The brightness of the letterbox picture, which is darker than the game in front of it.</summary>
    const float LetterboxBrightness = 0.62f;

    /// <summary>The game's shadow on the letterbox: its opacity at the edge, up to 255, and its width as a fraction of half the game's height.</summary>
    const uint ShadowDepth = 150;
    const float ShadowWidth = 0.09f;

    readonly SpriteProgram plain, effects;
    readonly uint vertexBuffer;

    /// <summary>Textures in which every pixel is opaque.</summary>
    readonly HashSet<uint> solid = [];

    /// <param name="driver">The OpenGL loader function, which finds other functions by name.</param>
    public GraphicsCard(nint driver)
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.Error);
        Rlgl.LoadExtensions((void*)driver);
        Rlgl.GlInit(1, 1);
        Rlgl.DisableBackfaceCulling();
        // Colours are already premultiplied by alpha.
        Rlgl.SetBlendFactors(Rlgl.ONE, Rlgl.ONE_MINUS_SRC_ALPHA, Rlgl.FUNC_ADD);
        Rlgl.SetBlendMode(BlendMode.Custom);
        vertexBuffer = Rlgl.LoadVertexBuffer(null, MaxQuads * 4 * sizeof(Vertex), true);
        plain = new SpriteProgram(SpriteShader.Plain, vertexBuffer, MaxQuads);
        effects = new SpriteProgram(SpriteShader.Effects, vertexBuffer, MaxQuads);
    }

    public uint LoadTexture(ReadOnlySpan<byte> pixels, int width, int height, bool mipmaps)
    {
        if (pixels.IsEmpty) return LoadClear(width, height);
        // Textures from the content already have mipmaps. For others they are created here, because a driver may need a tenth of a second for it.
        if (mipmaps && pixels.Length == width * height * 4) pixels = Mipmaps.Add(pixels, width, height);
        int levels = pixels.Length > width * height * 4 ? Mipmaps.Count(width, height) : 1;
        uint id;
        fixed (byte* data = pixels) id = Rlgl.LoadTexture(data, width, height, PixelFormat.UncompressedR8G8B8A8, levels);
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_MIN_FILTER, mipmaps ? Rlgl.TEXTURE_FILTER_LINEAR_MIP_NEAREST : Rlgl.TEXTURE_FILTER_LINEAR);
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_MAG_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        SetWrapMode(id, Rlgl.TEXTURE_WRAP_CLAMP);
        if (IsSolid(pixels)) solid.Add(id);
        if (levels > 1) Complete(id);
        return id;
    }

    public void UpdateTexture(uint id, int x, int y, int width, int height, ReadOnlySpan<byte> pixels)
    {
        fixed (byte* data = pixels) Rlgl.UpdateTexture(id, x, y, width, height, PixelFormat.UncompressedR8G8B8A8, data);
    }

    public void FreeTexture(uint id)
    {
        Rlgl.UnloadTexture(id);
        solid.Remove(id);
    }

    /// <summary>Draws a frame and the letterbox around it into a window of the given size in pixels.</summary>
    public void Draw(in FrameData frame, Vector2 window)
    {
        var all = new Viewport(0, 0, window.X, window.Y);
        SetViewport(all, window);
        Rlgl.ClearColor(Byte(frame.Background.R), Byte(frame.Background.G), Byte(frame.Background.B), 255);
        Rlgl.ClearScreenBuffers();
        if (frame.Viewport.Width < window.X - 1 || frame.Viewport.Height < window.Y - 1) DrawLetterbox(frame.Viewport, frame.Letterbox, window);
        SetViewport(frame.Viewport, window);
        DrawQuads(frame.Vertices, frame.Calls[FirstSeen(frame)..], frame.Clips, frame.Center, frame.HalfSize);
    }

    /// <summary>Reads the pixels of a sprite, with colours that aren't premultiplied by alpha.</summary>
    public static (byte[] Pixels, int Width, int Height) Cut(Sprite sprite)
    {
        Texture page = sprite.Texture;
        Vector2 all = new(page.Width, page.Height), from = new Vector2(sprite.UvMin.X, sprite.UvMax.Y) * all,
            to = new Vector2(sprite.UvMax.X, sprite.UvMin.Y) * all;
        (int x, int y, int width, int height) = ((int)from.X, (int)from.Y, (int)(to.X - from.X), (int)(to.Y - from.Y));
        var pixels = new byte[width * height * 4];
        byte* read = (byte*)Rlgl.ReadTexturePixels(page.Id, page.Width, page.Height, PixelFormat.UncompressedR8G8B8A8);
        for (int i = 0; i < pixels.Length; i += 4)
        {
            byte* pixel = read + (((y + i / 4 / width) * page.Width) + x + (i / 4 % width)) * 4;
            for (int part = 0; part < 3; part++) pixels[i + part] = (byte)(pixel[part] * 255 / Math.Max(pixel[3], (byte)1));
            pixels[i + 3] = pixel[3];
        }
        Raylib.MemFree(read);
        return (pixels, width, height);
    }

    /// <summary>Reads the pixels of the last frame from the upper left, four bytes each.</summary>
    public byte[] ReadPixels(int width, int height)
    {
        byte* pixels = Rlgl.ReadScreenPixels(width, height);
        byte[] copy = new ReadOnlySpan<byte>(pixels, width * height * 4).ToArray();
        Raylib.MemFree(pixels);
        return copy;
    }

    public void Dispose()
    {
        plain.Dispose();
        effects.Dispose();
        Rlgl.UnloadVertexBuffer(vertexBuffer);
        Rlgl.GlClose();
    }

    /// <summary>Sets the wrap mode of a texture. A driver without a graphics card samples mirrored textures much more slowly than others.</summary>
    static void SetWrapMode(uint texture, int how)
    {
        Rlgl.TextureParameters(texture, Rlgl.TEXTURE_WRAP_S, how);
        Rlgl.TextureParameters(texture, Rlgl.TEXTURE_WRAP_T, how);
    }

    /// <summary>Draws a texture into a single pixel, which the next frame clears. Until a texture with mipmaps is drawn for the first time,
    /// some drivers keep a second copy of its full size.</summary>
    void Complete(uint texture)
    {
        SetViewport(new Viewport(0, 0, 1, 1), Vector2.One);
        plain.Use();
        Rlgl.ActiveTextureSlot(0);
        Rlgl.EnableTexture(texture);
        Rlgl.DrawVertexArrayElements(0, 6, null);
    }

    static byte Byte(float share) => (byte)Math.Clamp(share * 255 + 0.5f, 0, 255);

    /// <summary>Sets the viewport. Nothing is drawn outside it.</summary>
    static void SetViewport(Viewport port, Vector2 window)
    {
        (int x, int y, int width, int height) = ((int)port.X, (int)(window.Y - port.Y - port.Height), (int)port.Width, (int)port.Height);
        Rlgl.Viewport(x, y, width, height);
        Rlgl.EnableScissorTest();
        Rlgl.Scissor(x, y, width, height);
    }

    /// <summary>Draws the letterbox: the game's background continues beside the game, or above and below, and the game casts a shadow on it.</summary>
    void DrawLetterbox(Viewport game, Letterbox letterbox, Vector2 window)
    {
        if (letterbox.Picture is not { } picture) return;
        Span<Vertex> corners = stackalloc Vertex[8];
        if (letterbox.Share < 1 && letterbox.Former is { } former) Cover(former, 1, corners);
        Cover(picture, letterbox.Share, corners);

        bool isBeside = game.Width < window.X - 1;
        (float edge, float side) = isBeside ? (game.Width / 2, game.Height / 2) : (game.Height / 2, game.Width / 2);
        float end = edge + game.Height / 2 * ShadowWidth;
        for (int i = 0; i < 8; i++)
        {
            bool isEdge = i % 4 is 1 or 2;
            var place = new Vector2((isEdge ? edge : end) * (i < 4 ? -1 : 1), i % 4 < 2 ? -side : side);
            corners[i] = new() { Position = isBeside ? place : new Vector2(place.Y, place.X), Uv = new Vector2(0.5f), Color = isEdge ? ShadowDepth << 24 : 0 };
        }
        DrawQuads(corners, [new DrawCall { Texture = picture.Texture.Id, Quads = 2 }], [], Vector2.Zero, window / 2);

        void Cover(Sprite picture, float share, Span<Vertex> corners)
        {
            // Use the same size as behind the game, which enlarges the picture for a tall screen.
            Vector2 size = picture.Size * (game.Width / Camera.DesignSize.X) * MathF.Max(1, game.CanvasHeight / picture.Size.Y);
            uint light = (uint)(share * LetterboxBrightness * (1 - letterbox.Shade) * 255);
            uint color = (uint)(share * 255) << 24 | light << 16 | light << 8 | light;
            for (int i = 0; i < 4; i++)
            {
                Vector2 place = new Vector2(i is 1 or 2 ? 1 : -1, i < 2 ? -1 : 1) * window / 2;
                corners[i] = new() { Position = place, Uv = new Vector2(0.5f) + place * new Vector2(1, -1) / size, Color = color };
            }
            SetWrapMode(picture.Texture.Id, Rlgl.TEXTURE_WRAP_MIRROR_REPEAT);
            DrawQuads(corners[..4], [new DrawCall { Texture = picture.Texture.Id, Quads = 1 }], [], Vector2.Zero, window / 2);
        }
    }

    uint LoadClear(int width, int height)
    {
        void* clear = NativeMemory.AllocZeroed((nuint)(width * height * 4));
        uint id = LoadTexture(new ReadOnlySpan<byte>(clear, width * height * 4), width, height, mipmaps: false);
        NativeMemory.Free(clear);
        return id;
    }

    static bool IsSolid(ReadOnlySpan<byte> pixels)
    {
        for (int i = 3; i < pixels.Length; i += 4)
            if (pixels[i] < 255) return false;
        return pixels.Length > 0;
    }

    /// <summary>Finds the last draw call that hides everything before it, such as the background of a page that covers the whole home page.</summary>
    int FirstSeen(in FrameData frame)
    {
        // Due to rounding, a picture as large as the view may not quite reach its edges.
        Vector2 half = frame.HalfSize * 0.9999f, low = frame.Center - half, high = frame.Center + half;
        for (int call = frame.Calls.Length - 1; call > 0; call--)
        {
            DrawCall draw = frame.Calls[call];
            ReadOnlySpan<Vertex> corners = frame.Vertices.Slice(draw.FirstQuad * 4, 4);
            (Vector2 from, Vector2 to) = (corners[0].Position, corners[2].Position);
            bool fills = Vector2.Min(from, low) == from && Vector2.Max(to, high) == to && corners[1].Position == new Vector2(to.X, from.Y);
            if (fills && draw.Clip == 0 && PathOf(frame.Vertices, draw, draw.FirstQuad, default, low, high) == RenderPath.Covering) return call;
        }
        return 0;
    }

    void DrawQuads(ReadOnlySpan<Vertex> vertices, ReadOnlySpan<DrawCall> calls, ReadOnlySpan<ClipArea> clips, Vector2 center, Vector2 halfSize)
    {
        Vector2 low = center - halfSize, high = center + halfSize;
        plain.SetView(center, halfSize);
        effects.SetView(center, halfSize);
        int shownClip = -1, uploaded = calls.IsEmpty ? 0 : calls[0].FirstQuad, offset = 0;
        foreach (DrawCall draw in calls)
        {
            ClipArea clip = draw.Clip == 0 ? new ClipArea(new Vector2(-1e6f), new Vector2(1e6f), default) : clips[draw.Clip];
            if (draw.Clip != shownClip) effects.SetClip(clip);
            shownClip = draw.Clip;
            Rlgl.ActiveTextureSlot(0);
            Rlgl.EnableTexture(draw.Texture);
            for (int first = draw.FirstQuad, end = draw.FirstQuad + draw.Quads; first < end;)
            {
                // One upload is enough for several calls, until all quads in the buffer are used.
                if (first == uploaded)
                {
                    offset = first;
                    int quads = Math.Min(MaxQuads, vertices.Length / 4 - first);
                    fixed (Vertex* data = vertices[(first * 4)..]) Rlgl.UpdateVertexBuffer(vertexBuffer, data, quads * 4 * sizeof(Vertex), 0);
                    uploaded += quads;
                }
                RenderPath path = PathOf(vertices, draw, first, clip, low, high);
                int next = first + 1;
                while (next < Math.Min(end, uploaded) && PathOf(vertices, draw, next, clip, low, high) == path) next++;
                (path == RenderPath.Effects ? effects : plain).Use();
                if (path == RenderPath.Covering) Rlgl.DisableColorBlend();
                Rlgl.DrawVertexArrayElements((first - offset) * 6, (next - first) * 6, null);
                if (path == RenderPath.Covering) Rlgl.EnableColorBlend();
                first = next;
            }
        }
    }

    /// <summary>Finds the cheapest path to draw a quad.</summary>
    RenderPath PathOf(ReadOnlySpan<Vertex> vertices, in DrawCall draw, int quad, in ClipArea clip, Vector2 low, Vector2 high)
    {
        ReadOnlySpan<Vertex> corners = vertices.Slice(quad * 4, 4);
        if (corners[0].Effects != 0 || (draw.Clip != 0 && IsCut(corners, clip, low, high))) return RenderPath.Effects;
        uint common = corners[0].Color & corners[1].Color & corners[2].Color & corners[3].Color;
        return common >> 24 == 255 && solid.Contains(draw.Texture) ? RenderPath.Covering : RenderPath.Plain;
    }

    /// <summary>Whether a clip area cuts anything off the visible part of a quad.</summary>
    static bool IsCut(ReadOnlySpan<Vertex> corners, in ClipArea clip, Vector2 low, Vector2 high)
    {
        Vector2 min = clip.Min + clip.Softness, max = clip.Max - clip.Softness;
        foreach (Vertex corner in corners)
        {
            Vector2 seen = Vector2.Clamp(corner.Position, low, high);
            if (Vector2.Clamp(seen, min, max) != seen) return true;
        }
        return false;
    }

    enum RenderPath { Plain, Covering, Effects }
}
