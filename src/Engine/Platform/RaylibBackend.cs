/*
 * Runs the game in a raylib window and draws its quads with a shader and buffers of its own. The
 * constructor opens the window, then sets up the graphics objects, which need the window's
 * context, while the sound card opens on another thread. In each frame Show draws the backdrop
 * with raylib, switches to its own state for the quads and then restores what raylib expects.
 * Without a sound card, a HeadlessBackend plays silent voices instead. Dispose releases everything
 * in the opposite order, with the window last.
 */
using System.Numerics;
using Raylib_cs;

namespace Engine;

/// <summary>A real window with its pointer, keys and loudspeaker.</summary>
public sealed unsafe class RaylibBackend : IBackend
{
    /// <summary>
    /// The most quads whose corners 16-bit indices can address here: 16383 * 4 = 65532 vertices, so
    /// the highest index is 65531. A larger number would overflow the indices in LoadIndices.
    /// </summary>
    const int MaxQuads = 16383;
    const int GlFloat = 0x1406, GlByte = 0x1401, GlOne = 1, GlOneMinusAlpha = 0x0303, GlAdd = 0x8006;

    /// <summary>
    /// Keys that aren't listed here reach the game only as typed text. Two native keys may stand
    /// for the same key, as both Enter keys do.
    /// </summary>
    static readonly (KeyboardKey Native, Key Key)[] Keys =
    [
        (KeyboardKey.Escape, Key.Escape), (KeyboardKey.Backspace, Key.Backspace), (KeyboardKey.Delete, Key.Delete),
        (KeyboardKey.Enter, Key.Enter), (KeyboardKey.KpEnter, Key.Enter), (KeyboardKey.Tab, Key.Tab), (KeyboardKey.Space, Key.Space),
        (KeyboardKey.Left, Key.Left), (KeyboardKey.Right, Key.Right), (KeyboardKey.Up, Key.Up), (KeyboardKey.Down, Key.Down),
        (KeyboardKey.Home, Key.Home), (KeyboardKey.End, Key.End), (KeyboardKey.LeftAlt, Key.Alt),
        (KeyboardKey.A, Key.A), (KeyboardKey.C, Key.C), (KeyboardKey.V, Key.V), (KeyboardKey.X, Key.X),
        (KeyboardKey.Q, Key.Q), (KeyboardKey.W, Key.W), (KeyboardKey.E, Key.E), (KeyboardKey.S, Key.S),
        (KeyboardKey.F1, Key.F1), (KeyboardKey.F2, Key.F2), (KeyboardKey.F3, Key.F3), (KeyboardKey.F4, Key.F4),
        (KeyboardKey.F5, Key.F5), (KeyboardKey.F6, Key.F6), (KeyboardKey.F7, Key.F7), (KeyboardKey.F8, Key.F8),
        (KeyboardKey.F9, Key.F9), (KeyboardKey.F10, Key.F10), (KeyboardKey.F11, Key.F11), (KeyboardKey.F12, Key.F12),
    ];

    readonly uint shader, vertexArray, vertexBuffer;
    readonly int view, clip, softness;
    readonly RaylibAudio? sound;
    /// <summary>
    /// The last size that wasn't empty. It starts at one rather than zero because other methods
    /// divide by it.
    /// </summary>
    Vector2 size = Vector2.One;

    /// <summary>Opens the window. Ends the program with a clear line when there is no screen to open it on.</summary>
    public RaylibBackend(string title, int width, int height, bool withSound = true)
    {
        // Fonts and loudspeaker get ready while the window opens.
        Task.Run(Typeface.Prepare);
        Task<RaylibAudio?> speaker = Task.Run(() => withSound ? RaylibAudio.TryOpen() : null);
        WindowErrors.Watch();
        Raylib.SetConfigFlags(ConfigFlags.ResizableWindow | ConfigFlags.VSyncHint | ConfigFlags.HighDpiWindow | ConfigFlags.AlwaysRunWindow);
        Raylib.InitWindow(width, height, title);
        // By default raylib closes the window on Escape, which the game receives as an ordinary
        // key.
        Raylib.SetExitKey(KeyboardKey.Null);
        Raylib.SetWindowMinSize(270, 480);

        // Comes before the calls of Uniform and Attribute, which look up names in this shader.
        fixed (byte* vertex = SpriteShader.Vertex, fragment = SpriteShader.Fragment) shader = Rlgl.LoadShaderCode((sbyte*)vertex, (sbyte*)fragment);
        view = Uniform("view"u8);
        clip = Uniform("clip"u8);
        softness = Uniform("softness"u8);
        vertexArray = Rlgl.LoadVertexArray();
        // While the array is bound, it records the attributes and the index buffer that follow.
        // Show then needs to bind only the array.
        Rlgl.EnableVertexArray(vertexArray);
        // Stays bound after loading, and the attributes below refer to the buffer that is bound
        // when they are set.
        vertexBuffer = Rlgl.LoadVertexBuffer(null, MaxQuads * 4 * sizeof(Vertex), true);
        Attribute("position"u8, 2, GlFloat, 0);
        Attribute("uv"u8, 2, GlFloat, 8);
        Attribute("local"u8, 2, GlFloat, 16);
        Attribute("color"u8, 4, GlByte, 24);
        Attribute("effects"u8, 4, GlByte, 28);
        LoadIndices();
        Rlgl.DisableVertexArray();

        // Waits until the sound card has answered, so the choice of the audio below is final.
        sound = speaker.Result;
        WindowErrors.EndWatch();
        Audio = sound is null ? new HeadlessBackend() : sound;
    }

    /// <summary>A window that was put away has no size on some systems: it keeps its last.</summary>
    public Vector2 WindowSize
    {
        get
        {
            var now = new Vector2(Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
            // Stores a valid size while returning it, so that it is there when the window reports
            // none.
            return now is { X: > 0, Y: > 0 } ? size = now : size;
        }
    }

    public IAudio Audio { get; }
    public bool ShowsPixels => true;

    /// <summary>Whether the player has asked to close the window.</summary>
    public bool WantsToClose => Raylib.WindowShouldClose();

    /// <summary>Called with the pixels of the next frame: width, height, four bytes a pixel from the upper left.</summary>
    public Action<int, int, byte[]>? Capture { get; set; }

    public string Clipboard
    {
        get => Raylib.GetClipboardText_();
        set => Raylib.SetClipboardText(value);
    }

    /// <summary>Waits until the player takes the window up again or closes it.</summary>
    public void WaitWhileAway()
    {
        while (Raylib.IsWindowMinimized() && !WantsToClose)
        {
            Thread.Sleep(50);
            // No frame is drawn here, so nothing else would fetch the events that tell of the
            // window's return or closing.
            Raylib.PollInputEvents();
        }
    }

    public void ReadInput(InputFrame into)
    {
        Vector2 window = new(Raylib.GetScreenWidth(), Raylib.GetScreenHeight());
        // Raylib gives the mouse in screen units, but the frame wants pixels. With a window 540
        // units and 1080 pixels wide, 100 becomes 200. The maximum avoids a division by zero for a
        // window without size.
        into.Pointer = Raylib.GetMousePosition() * WindowSize / Vector2.Max(window, Vector2.One);
        into.IsDown = Raylib.IsMouseButtonDown(MouseButton.Left);
        into.WentDown |= Raylib.IsMouseButtonPressed(MouseButton.Left);
        into.WentUp |= Raylib.IsMouseButtonReleased(MouseButton.Left);
        // Wheel, keys and text add up, because several reads may come before the step that uses
        // them. Pointer and held keys just take the latest state.
        into.Wheel += Raylib.GetMouseWheelMove();
        into.HasFocus = Raylib.IsWindowFocused();
        into.IsMinimized = Raylib.IsWindowMinimized();
        into.Control = Held(KeyboardKey.LeftControl, KeyboardKey.RightControl) || Held(KeyboardKey.LeftSuper, KeyboardKey.RightSuper);
        into.Shift = Held(KeyboardKey.LeftShift, KeyboardKey.RightShift);
        foreach ((KeyboardKey native, Key key) in Keys)
        {
            bool isNew = Raylib.IsKeyPressed(native);
            if (isNew) into.NewKeys.Add(key);
            // A new key goes into both lists, a repeat only into this one.
            if (isNew || Raylib.IsKeyPressedRepeat(native)) into.Keys.Add(key);
        }
        // Raylib queues typed characters and returns 0 when none are left. A code point beyond 16
        // bits becomes two chars.
        for (int letter = Raylib.GetCharPressed(); letter != 0; letter = Raylib.GetCharPressed()) into.Text += char.ConvertFromUtf32(letter);
    }

    public uint LoadTexture(ReadOnlySpan<byte> pixels, int width, int height, bool mipmaps)
    {
        // Textures of the content bring their smaller versions with them. For others they are made here: a driver may take a tenth of a second.
        if (mipmaps && pixels.Length == width * height * 4) pixels = SmallerVersions.Add(pixels, width, height);
        uint id;
        // The length tells whether smaller versions follow the picture. For 64 x 64 pixels, 16384
        // bytes mean a single level, and more mean the full chain. Empty pixels also give one
        // level, with a null pointer as data.
        int levels = pixels.Length > width * height * 4 ? SmallerVersions.Count(width, height) : 1;
        fixed (byte* data = pixels) id = Rlgl.LoadTexture(data, width, height, PixelFormat.UncompressedR8G8B8A8, levels);
        Raylib.SetTextureFilter(new Texture2D { Id = id, Width = width, Height = height, Mipmaps = levels, Format = PixelFormat.UncompressedR8G8B8A8 },
            mipmaps ? TextureFilter.Trilinear : TextureFilter.Bilinear);
        Raylib.SetTextureWrap(new Texture2D { Id = id, Width = width, Height = height, Mipmaps = levels }, TextureWrap.Clamp);
        return id;
    }

    public void UpdateTexture(uint id, int x, int y, int width, int height, ReadOnlySpan<byte> pixels)
    {
        fixed (byte* data = pixels) Rlgl.UpdateTexture(id, x, y, width, height, PixelFormat.UncompressedR8G8B8A8, data);
    }

    public void FreeTexture(uint id) => Rlgl.UnloadTexture(id);

    public void Show(in FrameData frame)
    {
        Raylib.BeginDrawing();
        Raylib.ClearBackground(new Raylib_cs.Color(Byte(frame.Background.R), Byte(frame.Background.G), Byte(frame.Background.B), (byte)255));
        Vector2 window = WindowSize;
        // Needed only if the viewport leaves more than a pixel of the width free. A smaller
        // difference counts as rounding.
        if (frame.Backdrop is { } backdrop && frame.Viewport.Width < window.X - 1) ShowBackdrop(backdrop, window);
        // Raylib collects its drawing and sends it later. Without this flush the backdrop would be
        // drawn after the state below has changed, and over the quads.
        Rlgl.DrawRenderBatchActive();

        Viewport port = frame.Viewport;
        // The viewport is measured from the top, but OpenGL counts from the bottom. In a window
        // 1000 pixels high, a viewport at 100 with a height of 600 starts at 1000 - 100 - 600 =
        // 300.
        Rlgl.Viewport((int)port.X, (int)(window.Y - port.Y - port.Height), (int)port.Width, (int)port.Height);
        Rlgl.EnableScissorTest();
        Rlgl.Scissor((int)port.X, (int)(window.Y - port.Y - port.Height), (int)port.Width, (int)port.Height);
        // Adds the source colour as it is and dims what lies below by the source's alpha. Colours
        // must therefore be multiplied by their alpha already.
        Rlgl.SetBlendFactors(GlOne, GlOneMinusAlpha, GlAdd);
        Rlgl.SetBlendMode(BlendMode.Custom);
        Rlgl.DisableBackfaceCulling();
        Rlgl.EnableShader(shader);
        // Hands over the reciprocals of the half size, so that the shader can multiply: a half
        // size of 8 becomes 0.125.
        var camera = new Vector4(frame.Center, 1 / frame.HalfSize.X, 1 / frame.HalfSize.Y);
        Rlgl.SetUniform(view, &camera, (int)ShaderUniformDataType.Vec4, 1);
        Rlgl.EnableVertexArray(vertexArray);
        DrawQuads(frame);
        // From here on the state is put back for raylib, which draws the next backdrop with its
        // own shader, blending and full viewport.
        Rlgl.DisableVertexArray();
        Rlgl.DisableShader();
        Rlgl.DisableScissorTest();
        Rlgl.SetBlendMode(BlendMode.Alpha);
        Rlgl.Viewport(0, 0, (int)window.X, (int)window.Y);
        if (Capture is { } capture)
        {
            // Cleared before the call, so each request yields one picture and the callback may ask
            // for another.
            Capture = null;
            // Has to happen before EndDrawing, which swaps the buffers.
            capture((int)window.X, (int)window.Y, ReadPixels((int)window.X, (int)window.Y));
        }
        Raylib.EndDrawing();
    }

    public void Dispose()
    {
        sound?.Dispose();
        Rlgl.UnloadVertexArray(vertexArray);
        Rlgl.UnloadVertexBuffer(vertexBuffer);
        Rlgl.UnloadShaderProgram(shader);
        // Closes the graphics context too, so the objects above must be unloaded before it.
        Raylib.CloseWindow();
    }

    /// <summary>
    /// Rounds to the nearest value and clamps the rest: 0.5 gives 128, and 1 gives 255 instead of
    /// 255.5.
    /// </summary>
    static byte Byte(float share) => (byte)Math.Clamp(share * 255 + 0.5f, 0, 255);

    static bool Held(KeyboardKey left, KeyboardKey right) => Raylib.IsKeyDown(left) || Raylib.IsKeyDown(right);

    /// <summary>
    /// Draws the calls in order and uploads vertices in pieces as large as the buffer. The quads of
    /// the calls must follow one another without gaps from 0, because a new piece is uploaded only
    /// when a call arrives exactly at the end of the last one. With 20000 quads, the first piece
    /// holds 16383 and the second 3617, and a call across the border is drawn in two parts.
    /// </summary>
    void DrawQuads(in FrameData frame)
    {
        // No call has this clip, so the first one sets the uniforms in any case.
        int shownClip = -1;
        for (int call = 0, uploaded = 0, offset = 0; call < frame.Calls.Length; call++)
        {
            DrawCall draw = frame.Calls[call];
            // Clip 0 means no clipping, expressed as an area too large to matter. Entry 0 of the
            // frame's clips is never read.
            if (draw.Clip != shownClip) SetClip(draw.Clip == 0 ? new ClipArea(new Vector2(-1e6f), new Vector2(1e6f), default) : frame.Clips[draw.Clip]);
            shownClip = draw.Clip;
            Rlgl.ActiveTextureSlot(0);
            Rlgl.EnableTexture(draw.Texture);
            for (int first = draw.FirstQuad, end = draw.FirstQuad + draw.Quads; first < end;)
            {
                // One upload serves all calls until the buffer's quads are used up.
                if (first == uploaded)
                {
                    offset = first;
                    int quads = Math.Min(MaxQuads, frame.Vertices.Length / 4 - first);
                    fixed (Vertex* data = frame.Vertices[(first * 4)..]) Rlgl.UpdateVertexBuffer(vertexBuffer, data, quads * 4 * sizeof(Vertex), 0);
                    uploaded += quads;
                }
                int count = Math.Min(end, uploaded) - first;
                // Indices count from the start of the buffer, so the quads of earlier pieces are
                // subtracted. Each quad takes six.
                Rlgl.DrawVertexArrayElements((first - offset) * 6, count * 6, null);
                first += count;
            }
        }
    }

    /// <summary>
    /// Writes to the shader in use, so it works only between EnableShader and DisableShader in
    /// Show.
    /// </summary>
    void SetClip(ClipArea area)
    {
        var edges = new Vector4(area.Min, area.Max.X, area.Max.Y);
        Vector2 soft = area.Softness;
        Rlgl.SetUniform(clip, &edges, (int)ShaderUniformDataType.Vec4, 1);
        Rlgl.SetUniform(softness, &soft, (int)ShaderUniformDataType.Vec2, 1);
    }

    static void ShowBackdrop(Sprite picture, Vector2 window)
    {
        // The larger ratio makes the picture cover the window, and the excess is cut off evenly.
        // For a window of 1600 x 900 and a picture of 800 x 600, the scale is 2, the size 1600 x
        // 1200 and the corner (0, -150).
        float scale = MathF.Max(window.X / picture.Size.X, window.Y / picture.Size.Y);
        Vector2 size = picture.Size * scale;
        // Converts pixels into the screen units in which raylib draws, the reverse of the
        // pointer's conversion in ReadInput.
        var screen = new Vector2(Raylib.GetScreenWidth(), Raylib.GetScreenHeight()) / window;
        Vector2 corner = (window - size) / 2 * screen;
        Texture texture = picture.Texture;
        // A texture measures from the upper left.
        Vector2 pixels = new(texture.Width, texture.Height), from = new Vector2(picture.UvMin.X, picture.UvMax.Y) * pixels, to = new Vector2(picture.UvMax.X, picture.UvMin.Y) * pixels;
        Raylib.DrawTexturePro(new Texture2D { Id = texture.Id, Width = texture.Width, Height = texture.Height, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 },
            new Rectangle(from, to - from), new Rectangle(corner, size * screen), Vector2.Zero, 0, Raylib_cs.Color.White);
    }

    static byte[] ReadPixels(int width, int height)
    {
        byte* pixels = Rlgl.ReadScreenPixels(width, height);
        byte[] copy = new ReadOnlySpan<byte>(pixels, width * height * 4).ToArray();
        // The pixels lie in raylib's memory, which the garbage collector doesn't know, so they are
        // copied and freed by hand.
        Raylib.MemFree(pixels);
        return copy;
    }

    /// <summary>
    /// The name must be a UTF-8 literal: the language puts a zero byte behind it, which the C
    /// function needs to find the end. The same holds for Attribute.
    /// </summary>
    int Uniform(ReadOnlySpan<byte> name)
    {
        fixed (byte* text = name) return Rlgl.GetLocationUniform(shader, (sbyte*)text);
    }

    void Attribute(ReadOnlySpan<byte> name, int parts, int type, int offset)
    {
        uint index;
        fixed (byte* text = name) index = (uint)Rlgl.GetLocationAttrib(shader, (sbyte*)text);
        // Bytes are normalised, so 255 arrives in the shader as 1. Floats are passed on unchanged.
        // The offset must match the place of the field in Vertex.
        Rlgl.SetVertexAttribute(index, parts, type, type == GlByte, sizeof(Vertex), offset);
        Rlgl.EnableVertexAttribute(index);
    }

    static void LoadIndices()
    {
        var indices = new ushort[MaxQuads * 6];
        ReadOnlySpan<ushort> corners = [0, 1, 2, 0, 2, 3];
        // Splits each quad into two triangles that share the diagonal from corner 0 to corner 2.
        // Quad 1 gets 4, 5, 6 and 4, 5, 7 shifted likewise: its second triangle is 4, 6, 7.
        for (int i = 0; i < indices.Length; i++) indices[i] = (ushort)(i / 6 * 4 + corners[i % 6]);
        fixed (ushort* data = indices) Rlgl.LoadVertexBufferElement(data, indices.Length * sizeof(ushort), false);
    }
}
