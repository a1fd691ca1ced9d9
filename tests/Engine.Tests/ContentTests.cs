/*
 * Tests how content gets from a bundle file or template text into a running world: parsing and
 * expanding templates, loading sprites, textures and sounds, and giving their memory back. Tests
 * that need a bundle call Save, which writes a small one to the temporary file, and then open it.
 * Asynchronous results arrive through Step or Complete, so tests that depend on a worker thread
 * poll in WaitUntil. HeadlessBackend takes the place of a real window; its texture count and
 * adjustable size make frees and reloads visible.
 */
using System.Numerics;
using System.Runtime.CompilerServices;

namespace Engine.Tests;

public sealed class ContentTests : IDisposable
{
    readonly HeadlessBackend backend = new();
    readonly World world;
    readonly string file = Path.GetTempFileName();
    /// <summary>
    /// A minimal sound: offsets 22 and 24, where a WAVE header keeps channels and sample rate, hold
    /// 1 and 0xAC44, which is 44100.
    /// </summary>
    readonly byte[] tone = [.. "RIFF"u8, .. new byte[18], 1, 0, 0x44, 0xac, .. new byte[100]];

    /// <summary>
    /// xUnit creates the class anew for each test, so no test sees the world or the file of
    /// another.
    /// </summary>
    public ContentTests() => world = new World(backend);

    public void Dispose() => File.Delete(file);

    [Fact]
    public void A_template_creates_its_nodes()
    {
        Elements.Use(typeof(ContentTests).Assembly);
        var canvas = new Node("canvas");
        canvas.AddBox().Size = new Vector2(1000, 2000);
        Template template = Template.Parse("""
            <Page name="Page" with="Witness">
              <Panel name="Frame" fit="stretch" margin="10 20 30 40" color="#ff0000" order="7">
                <Label name="Txt_Title" words="Hello" letters="50" align="left" at="top" pos="0 -92" size="400 80"/>
                <ProgressBar name="Volume" fill="Fill" value="0.25"><Node name="Fill" fit="stretch"/></ProgressBar>
              </Panel>
              <Node name="Hidden" active="false"/>
            </Page>
            """);
        Node page = template.Create(canvas);
        Image frame = page.Find("Frame")!.Get<Image>()!;
        // The margins take 10 + 30 from the width of 1000 and 20 + 40 from the height of 2000.
        Assert.Equal(new Vector2(960, 1940), frame.Node.Box!.Size);
        Assert.Equal((new Color(1, 0, 0), 7), (frame.Color, frame.Order));
        Label title = page.Find("Frame/Txt_Title")!.Get<Label>()!;
        Assert.Equal(("Hello", 50, new Vector2(0, 0.5f)), (title.Text, title.Size, title.Align));
        Assert.Equal(0.25f, page.Find("Frame/Volume/Fill")!.Box!.AnchorMax.X);
        Assert.False(page.Find("Hidden")!.IsActive);
        Assert.Same(title, page.Get<Witness>()!.Title);
        // Enabled may use the fields marked with Node, so they must be filled before it runs.
        Assert.True(page.Get<Witness>()!.WasBoundWhenEnabled);
    }

    [Fact]
    public void A_template_can_override_parts_of_another_one()
    {
        Element part =
            Element.Parse("""<Button name="Part" size="10 10"><Label name="Txt" words="part"/><Node name="In"><Image name="Deep"/></Node></Button>""", "part");
        Element user = Element.Parse("""
            <Page name="Page">
              <Button name="Go" use="Part" size="20 20" Txt.words="mine" Deep.alpha="0.5"><Label name="Txt" letters="12"/><Node name="New"/></Button>
            </Page>
            """, "user");
        // Attributes of the user win over those of the part. Deep is found by its name alone,
        // although it lies inside In. The child Txt is merged with its namesake, and New, which
        // has none, is appended.
        Node button = new Template("Page", user.Expand(_ => part)).Create().Find("Go")!;
        Assert.Equal(new Vector2(20), button.Box!.Size);
        Assert.Equal(("mine", 12), (button.Find("Txt")!.Get<Label>()!.Text, button.Find("Txt")!.Get<Label>()!.Size));
        Assert.Equal(0.5f, button.Find("In/Deep")!.Alpha);
        Assert.Equal(["Txt", "In", "New"], button.Children.Select(child => child.Name));
        // Expanding must leave the part as it was parsed, or its next user would inherit "mine".
        Assert.Equal("part", part.Children[0]["words"]);
    }

    [Fact]
    public void Assets_of_a_closed_bundle_stay_usable_while_they_are_referenced()
    {
        int before = backend.Textures;
        LoadAndClose(before);
        // A collection finds the unused objects, their finalizers run next, and the step lets the
        // world free the texture. Ten rounds allow for objects that take more than one collection.
        for (int i = 0; i < 10 && backend.Textures > before; i++)
        {
            GC.Collect();
            GC.WaitForPendingFinalizers();
            world.Step();
        }
        Assert.Equal(before, backend.Textures);
    }

    [Fact]
    public void An_asynchronous_load_completes_in_a_later_step_or_at_once_if_needed()
    {
        Save();
        Bundle bundle = world.Assets.Add(Bundle.Open(file));
        Loading<Sprite> later = bundle.LoadAsync<Sprite>("dot"), now = bundle.LoadAsync<Sprite>("dot"), never = bundle.LoadAsync<Sprite>("nothing");
        // Holds even if a worker has already finished, because no step has passed yet.
        Assert.False(later.IsDone);
        now.Complete();
        Assert.NotNull(now.Result);
        WaitUntil(() =>
        {
            world.Step();
            return later.IsDone && never.IsDone;
        });
        Assert.Same(now.Result, later.Result);
        // An unknown name completes with null instead of leaving the caller waiting.
        Assert.True(never.IsDone);
        Assert.Null(never.Result);
    }

    [Fact]
    public void Compressed_pixels_are_restored_exactly()
    {
        const int width = 37, height = 300;
        var pixels = new byte[width * height * 4];
        new Random(1).NextBytes(pixels);
        // The restored buffer may be longer than the pixels, so only their length is compared.
        Assert.Equal(pixels, PixelPack.Open(PixelPack.Pack(pixels, width, height), width, height)[..pixels.Length]);
    }

    [Fact]
    public void Textures_follow_the_window_size_even_if_their_bundle_is_closed()
    {
        var window = new HeadlessBackend { ShowsPixels = true, WindowSize = new Vector2(540, 960) };
        var shown = new World(window);
        Save();
        Bundle bundle = Bundle.Open(file);
        Texture texture = bundle.Load<Texture>("page")!;
        Assert.Equal((2, 1), (texture.Width, texture.Height));
        // Closed before the resize, so that the finer version has to be loaded without an open
        // bundle.
        bundle.Close();

        window.WindowSize = new Vector2(1920, 1080);
        WaitUntil(() =>
        {
            shown.Draw();
            shown.Step();
            return texture.Width != 2;
        });
        Assert.Equal((4, 2), (texture.Width, texture.Height));
    }

    [Fact]
    public void A_window_that_shrinks_back_at_once_keeps_its_small_textures()
    {
        var window = new HeadlessBackend { ShowsPixels = true, WindowSize = new Vector2(540, 960) };
        var shown = new World(window);
        using var slow = new ManualResetEventSlim();
        int made = 0;
        // The fine version waits for slow, so the small one, requested later, is finished first.
        // The outdated fine result then arrives last and must not replace it.
        Texture texture = shown.Textures.Load(new TexturePixels(new byte[8], 2, 1, false), isFine =>
        {
            if (isFine) slow.Wait();
            Interlocked.Increment(ref made);
            return isFine ? new TexturePixels(new byte[32], 4, 2, true) : new TexturePixels(new byte[8], 2, 1, false);
        });
        window.WindowSize = new Vector2(1080, 1920);
        shown.Draw();
        window.WindowSize = new Vector2(540, 960);
        shown.Draw();
        WaitUntil(() => Volatile.Read(ref made) == 1);
        slow.Set();
        WaitUntil(() => Volatile.Read(ref made) == 2);
        // Gives the late result twenty steps in which it could wrongly be applied.
        for (int i = 0; i < 20; i++)
        {
            Thread.Sleep(1);
            shown.Step();
        }
        Assert.Equal((2, 1), (texture.Width, texture.Height));
    }

    [Fact]
    public void An_unused_texture_is_freed_although_its_loader_refers_to_its_users()
    {
        WeakReference texture = Show();
        for (int i = 0; i < 10 && texture.IsAlive; i++) GC.Collect();
        Assert.False(texture.IsAlive);

        [MethodImpl(MethodImplOptions.NoInlining)]
        WeakReference Show()
        {
            var picture = new Picture();
            // The loader captures picture, whose sprite holds the texture, which closes a circle.
            // If the world kept the loader alive by itself, the texture would never be collected.
            Texture texture = world.Textures.Load(new TexturePixels(new byte[16], 2, 2, true), _ => throw new InvalidOperationException($"{picture}"));
            picture.Sprite = new Sprite { Name = "board", Texture = texture, Size = Vector2.One };
            return new WeakReference(texture);
        }
    }

    [Fact]
    public void Transparent_blocks_of_a_picture_are_not_drawn()
    {
        var pixels = new byte[96 * 64 * 4];
        foreach (int x in (int[])[40, 70]) pixels[(10 * 96 + x) * 4 + 3] = 255;
        // Alpha is set at x 40 and 70 in row 10: in the second and third of three 32-pixel
        // columns, and in the first of two block rows. Both blocks join into one rectangle, from x
        // 32/96 to 1 and, with y counted upwards, from 0.5 to 1.
        Assert.Equal([(new Vector2(32 / 96f, 0.5f), Vector2.One)], new TexturePixels(pixels, 96, 64, true).VisibleBlocks());
    }

    // In a separate method, so that no local variable keeps the objects alive.
    [MethodImpl(MethodImplOptions.NoInlining)]
    void LoadAndClose(int before)
    {
        Save();
        Bundle bundle = world.Assets.Add(Bundle.Open(file));
        Sprite sprite = world.Assets.Find<Sprite>("dot")!;
        bundle.Close();
        Assert.Null(world.Assets.Find<Sprite>("dot"));
        GC.Collect();
        GC.WaitForPendingFinalizers();
        world.Step();
        // The world no longer finds the sprite by name, yet the reference held here keeps its one
        // texture through a collection and a step.
        Assert.Equal((before + 1, new Vector2(4, 2)), (backend.Textures, sprite.Size));
        GC.KeepAlive(sprite);
    }

    /// <summary>Only pictures and sounds may be missing later, because the game can't continue without anything else.</summary>
    [Fact]
    public void A_damaged_bundle_is_rejected_when_it_is_opened()
    {
        Save();
        byte[] whole = File.ReadAllBytes(file);
        // The head holds two lengths at offsets 4 and 8. Behind the sections they measure begins
        // the data of pictures and sounds, where damage is tolerated.
        int large = Bundle.HeadSize + BitConverter.ToInt32(whole, 4) + BitConverter.ToInt32(whole, 8);
        Bundle.Check(file);
        for (int i = 0; i < large; i++)
        {
            byte[] damaged = [.. whole];
            damaged[i] ^= 1;
            Refuses(damaged);
        }
        // Cut files must fail as well: an empty one, one that ends inside the first length, and
        // even one that lacks only its last byte.
        foreach (int length in (int[])[0, 7, large / 2, whole.Length - 1]) Refuses(whole[..length]);

        void Refuses(byte[] damaged)
        {
            File.WriteAllBytes(file, damaged);
            Assert.Contains(file, Assert.ThrowsAny<Exception>(() => Bundle.Check(file)).Message);
        }
    }

    /// <summary>The window is resized in between, so that the size of the texture shows when it was decoded.</summary>
    [Theory]
    [InlineData(false, 4)]
    [InlineData(true, 2)]
    public void Prepared_pictures_are_discarded_if_their_page_is_not_opened(bool isForgotten, int width)
    {
        var window = new HeadlessBackend { ShowsPixels = true };
        var shown = new World(window);
        Save();
        Bundle bundle = shown.Assets.Add(Bundle.Open(file));
        Assert.NotNull(bundle.Load<Template>("Page"));
        Show(1080, 1920);
        bundle.Prepare(typeof(Template), "Page");
        Show(540, 960);
        // The picture is prepared for the large window and loaded in the small one. Width 4 shows
        // that the prepared copy was used, width 2 that FreeUnused dropped it and the load decoded
        // it again.
        if (isForgotten) shown.FreeUnused();
        Assert.Equal(width, bundle.Load<Texture>("page")!.Width);

        void Show(int width, int height)
        {
            window.WindowSize = new Vector2(width, height);
            shown.Draw();
        }
    }

    /// <summary>A template that uses the picture still opens. A broken disk returns zeros for whole sections of a file.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Damaged_pictures_are_skipped_and_damaged_sounds_are_silent(bool isZero)
    {
        var shown = new World(new HeadlessBackend { ShowsPixels = true });
        Save();
        byte[] damaged = File.ReadAllBytes(file);
        if (isZero) damaged.AsSpan(Bundle.HeadSize + BitConverter.ToInt32(damaged, 4) + BitConverter.ToInt32(damaged, 8)).Clear();
        else
        {
            damaged[^1] ^= 1;
            // Relies on the order in the file: the 126 bytes of the tone come last, so the last
            // byte belongs to it and the 127th from the end to the picture.
            damaged[^(tone.Length + 1)] ^= 1;
        }
        File.WriteAllBytes(file, damaged);
        Bundle bundle = shown.Assets.Add(Bundle.Open(file));
        // The sprite's own entry is intact; it is null because its texture can't be decoded.
        Assert.Null(bundle.Load<Sprite>("dot"));
        Loading<Template> later = bundle.LoadAsync<Template>("Page");
        later.Complete();
        Assert.Null(later.Result!.Create(shown.Root).Get<Image>()!.Sprite);
        Assert.Equal(0, bundle.Load<AudioClip>("tone")!.Seconds);
    }

    /// <summary>Waits for a worker thread.</summary>
    static void WaitUntil(Func<bool> condition) => Assert.True(SpinWait.SpinUntil(condition, TimeSpan.FromMinutes(1)), "A worker never ends");

    void Save()
    {
        // The entries form a chain: the template Page shows the sprite dot, which takes its pixels
        // from the texture page.
        var to = new BundleWriter();
        to.Add(AssetKind.Texture, "page", BundleWriter.TextureData(4, 2, new byte[32]));
        to.Add(AssetKind.Sound, "tone", tone);
        using var page = new MemoryStream();
        // The writer is disposed before ToArray, so that everything is flushed. A closed
        // MemoryStream still returns its bytes.
        using (var writer = new BinaryWriter(page)) Element.Parse("""<Image name="Page" sprite="dot"/>""", "page").Write(writer);
        to.Add(AssetKind.Template, "Page", page.ToArray());
        to.Add(AssetKind.Sprite, "dot",
            BundleWriter.SpriteData("page", new Vector2(4, 2), Vector2.Zero, Vector2.One, new Vector2(0, 1), new Vector2(1, 0), new Vector2(0.5f), default));
        to.Save(file);
    }

    sealed class Witness : Component
    {
        /// <summary>
        /// The path starts at the node that carries the component, here Page.
        /// </summary>
        [Node("Frame/Txt_Title")] public Label Title = null!;
        public bool WasBoundWhenEnabled;

        protected override void Enabled() => WasBoundWhenEnabled = Title is not null;
    }
}
