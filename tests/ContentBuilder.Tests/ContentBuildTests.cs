/*
 * Runs whole content builds in a temporary folder and checks what they rebuild, which messages
 * they print and what their bundles hold. xUnit creates an instance for each test case, so the
 * constructor writes a fresh minimal folder that builds without errors, and Dispose deletes it. A
 * test changes files with Write, calls Build, and then looks at the returned names and messages or
 * opens a bundle. The builds of one test share the folder but not the ContentBuild object, so the
 * tests of reuse depend on what the build before left in "out".
 */
using System.Security.Cryptography;
using System.Text;
using Engine;

namespace ContentBuilder.Tests;

/// <summary>Builds a small content folder that the tests create.</summary>
public sealed class ContentBuildTests : IDisposable
{
    /// <summary>
    /// The rectangle covers x = 5 to 15 of 20 and the full height, so there is empty space on the
    /// left and right only. The test of margins relies on these numbers.
    /// </summary>
    const string Square = """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 20 10"><rect x="5" y="0" width="10" height="10" fill="#ff0000"/></svg>""";

    readonly string folder = Directory.CreateTempSubdirectory("content").FullName;

    public ContentBuildTests()
    {
        // Each line is a bundle and the folders that go into it. "common" names none and gets what
        // no other line claims, such as art/a. That is why art/b moves there when a test removes
        // it from the line of "later".
        Write("content/bundles.txt", "builtin data\ncommon\nlater art/b templates/later");
        Write("content/texts/en.txt", "hello = Hello");
        Write("content/art/a/square.svg", Square);
        // Gives the picture a second name, "box", and a border with four different numbers, so
        // that a mix-up of the sides would show.
        Write("content/art/a/sprites.txt", "square also box border 1 2 3 4");
        Write("content/art/b/other.svg", Square);
        Write("content/templates/First.xml", """<Page name="First"><Image name="Picture" sprite="square"/><Label name="Words" text="hello"/></Page>""");
    }

    public void Dispose()
    {
        // Some tests set this static property. Without the reset, the next test would build with
        // the tables of this assembly.
        GameClasses.Game = null;
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void A_changed_picture_rebuilds_only_its_group_and_bundle()
    {
        Assert.Contains("art/a", Build().Rebuilt);
        // Nothing has changed since the build before, so a single entry here would mean that
        // something is rebuilt without need.
        Assert.Empty(Build().Rebuilt);
        Write("content/art/b/other.svg", Square.Replace("#ff0000", "#00ff00"));
        // The list has groups of pictures as well as bundles. Neither art/a nor common.ab may be
        // in it, because the changed picture belongs to "later".
        Assert.Equal(["art/b", "builtin.ab", "later.ab"], Build().Rebuilt.Order());
    }

    [Fact]
    public void Drawn_units_are_stored_once_and_move_between_bundles_with_their_group()
    {
        Build();
        // The picture stays as it is and only its bundle changes, from "later" to "common". The
        // next build must take the finished drawing along instead of drawing it again.
        Write("content/bundles.txt", "builtin data\ncommon\nlater templates/later");
        Assert.DoesNotContain("art/b", Build().Rebuilt);
        // Finished bundles are in out/AssetBundles. Files directly in "out" are drawings that wait
        // for a build to succeed, and none may remain after one has.
        Assert.Empty(Directory.GetFiles(Path.Combine(folder, "out"), "*.ab"));
        Assert.True(HasOther());
        File.Delete(Path.Combine(folder, "content/art/b/other.svg"));
        Build();
        Assert.False(HasOther());

        bool HasOther()
        {
            Bundle built = Open("common.ab");
            // The bundle is closed before it is asked, so that a failing test leaves no open file
            // behind. Has must therefore work on a closed bundle.
            built.Close();
            return built.Has(typeof(Sprite), "other");
        }
    }

    /// <summary>Finished drawings are reused, unless a power failure damaged them before they reached the disk.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Finished_drawings_are_reused_after_an_error_elsewhere(bool isLost)
    {
        // No template is called Nobody, so this build fails, but only after art/a has been drawn.
        // The drawing then waits in "out" for the next build.
        Write("content/templates/Wrong.xml", "<Page name='Wrong'><Node use='Nobody'/></Page>");
        Assert.Contains("art/a", Build().Rebuilt);
        File.Delete(Path.Combine(folder, "content/templates/Wrong.xml"));
        string[] waiting = Directory.GetFiles(Path.Combine(folder, "out"), "*.ab");
        Assert.NotEmpty(waiting);
        // Zeros of the same length stand for a file whose size reached the disk but whose content
        // didn't. A check of the length alone would accept it.
        foreach (string drawn in waiting)
            if (isLost) File.WriteAllBytes(drawn, new byte[new FileInfo(drawn).Length]);
        // Intact drawings are reused, so art/a is missing from the list. Lost ones must be drawn
        // again.
        Assert.Equal(isLost, Build().Rebuilt.Contains("art/a"));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_truncated_or_damaged_bundle_is_rebuilt(bool isShort)
    {
        Build();
        string bundle = Path.Combine(folder, "out", "AssetBundles", "common.ab");
        byte[] whole = File.ReadAllBytes(bundle);
        // Either the second half is cut off, or all bits of the last byte are flipped. The latter
        // keeps the length, so only a check of the content can notice it.
        File.WriteAllBytes(bundle, isShort ? whole[..(whole.Length / 2)] : [.. whole[..^1], (byte)~whole[^1]]);
        File.WriteAllText($"{bundle}.1.half", "of a build that was stopped");
        // The drawings of art/a are stored only in this bundle, so they are lost with it and must
        // be made again. The other bundles stay.
        Assert.Equal(["art/a", "common.ab"], Build().Rebuilt.Order());
        // The repaired bundle must equal the first one byte for byte, so a build may not write
        // anything that differs from run to run, such as a time.
        Assert.Equal(whole, File.ReadAllBytes(bundle));
        Assert.False(File.Exists($"{bundle}.1.half"));
    }

    [Fact]
    public void A_sprite_has_all_its_names_and_no_margins()
    {
        Build();
        var world = new World(new HeadlessBackend());
        world.Assets.OpenAll(Path.Combine(folder, "out", "AssetBundles"));
        Sprite sprite = world.Assets.Find<Sprite>("box")!;
        Assert.Equal(new(20, 10), sprite.Size);
        // The rectangle begins at x = 5, and the drawn part is expected from 4, one unit earlier.
        // Vertically it touches the edge, so it begins at 0. Size still counts the empty space.
        Assert.Equal(new(4 / 20f, 0), sprite.DrawnMin);
        Assert.Equal(new(1, 2, 3, 4), sprite.Border);
    }

    [Theory]
    [InlineData("templates/First.xml", "<Page name='First'>\n<Image sprite='sqare'/></Page>",
        "First.xml(2): error CONTENT: there is no sprite 'sqare' (there is square)")]
    [InlineData("templates/First.xml", "<Page name='First'>\n\n<Label text='bye'/></Page>", "First.xml(3): error CONTENT: there is no text 'bye'")]
    [InlineData("templates/First.xml", "<Page name='First'>\n<Label size='wide'/></Page>", "First.xml(2): error CONTENT: size: 'wide' is not a pair")]
    [InlineData("templates/First.xml", "<Page name='First'>\n<Label colour='#fff'/></Page>", "First.xml(2): error CONTENT: <Label> has no attribute 'colour'")]
    [InlineData("templates/First.xml", "<Page name='First'>\n<Node use='Nobody'/></Page>", "First.xml(2): error CONTENT: there is no template 'Nobody'")]
    [InlineData("templates/First.xml", "<Page name='First'>\n<Image sprite='other'/></Page>",
        "First.xml(2): error CONTENT: sprite 'other' is in bundle 'later', which 'common' may not use")]
    [InlineData("templates/First.xml", "<Page name='First' motions='First'>\n<Node name='A'/></Page>",
        "First.xml(1): error CONTENT: motion 'in' of 'First' moves 'Picture'")]
    [InlineData("particles/some.fx", "effect burst\nemit spark", "some.fx(2): error CONTENT: there is no sprite 'spark'")]
    [InlineData("levels/Level_1.level", "moves many", "Level_1.level(1): error CONTENT:")]
    [InlineData("levels/Level_1.level", "moves 9\ngoals 5 A\ncolours A\nstars 1 2 3\nboard:\n. . .",
        "Level_1.level(3): error CONTENT: a level needs at least 2")]
    [InlineData("data/zoo/words.json", "{}", "words.json(1): error CONTENT: duplicate data 'words': it is also in data/words")]
    [InlineData("levels/MatchThreeConfig.yaml", "a: [", "MatchThreeConfig.yaml(1): error CONTENT: MatchThreeConfig(")]
    [InlineData("levels/level_1.level", "", "level_1.level(1): error CONTENT: rename this file to Level_1.level")]
    [InlineData("art/a/square.svg", "<svg>\n</sgv>", "square.svg(2): error CONTENT:")]
    [InlineData("art/a/square.svg", "<svg>\n<image href='http://127.0.0.1/x.png'/></svg>", "square.svg(2): error CONTENT: a picture can't refer to")]
    [InlineData("art/a/square.svg", "<svg xmlns:x='http://www.w3.org/1999/xlink'>\n\n<use x:href='file:///etc/passwd'/></svg>",
        "square.svg(3): error CONTENT: a picture")]
    [InlineData("art/a/square.svg", "<svg>\n<g style='fill: url( \"other.svg#a\")'/></svg>", "square.svg(2): error CONTENT: a picture can't refer to")]
    [InlineData("texts/en.txt", "a = b\na\u001b[31m = b\na\u001b[31m = b", "error CONTENT: duplicate key 'a?[31m'")]
    [InlineData("bundles.txt", "common\ncommon", "bundles.txt(2): error CONTENT: duplicate bundle 'common'")]
    [InlineData("data/gameconfig.json", "{\n\"EnableUpdateCheck\": true}", "gameconfig.json(2): error CONTENT: EnableUpdateCheck needs a StoreUrl")]
    [InlineData("data/ways.json", "// Numbers.\n{\"a\": 1,\n\"b\" 2}", "ways.json(3): error CONTENT:")]
    [InlineData("art/a/sprites.txt", "circle border 1 1 1 1", "sprites.txt(1): error CONTENT: there is no circle.svg")]
    [InlineData("../code/First.cs", "class First : Component\n{\n[Node(\"Button\")] Button go;", "First.cs(3): error CONTENT: there is no node 'First/Button'")]
    [InlineData("../code/First.cs", "class First : Component\n{\n[Node(\"Picture\")] readonly Label go;",
        "First.cs(3): error CONTENT: there is no Label 'First/Picture' (it is a Image)")]
    [InlineData("../code/Any.cs", "\nclass Page_Any : MyUIBase;", "Any.cs(2): error CONTENT: there is no template 'Page_Any'")]
    [InlineData("../code/Any.cs", "Sol_Any.Initialization(parent);", "Any.cs(1): error CONTENT: there is no template 'Sol_Any'")]
    [InlineData("../code/Any.cs", "Assets.Find<Sprite>(\"round\");", "Any.cs(1): error CONTENT: there is no sprite 'round'")]
    [InlineData("../code/Any.cs", "Words.SetStr(isNew\n? \"hello\" : \"bye\");", "Any.cs(1): error CONTENT: there is no text 'bye'")]
    [InlineData("../code/Any.cs", "class A { const string Place = \"round\"; }\nclass B { void C() => Sprites.LoadSprite(image, A.Place); }",
        "Any.cs(2): error CONTENT: there is no sprite 'round'")]
    [InlineData("../code/First.cs", "class First : Component\n{\n[Node(\"Picture\")] MotionPlayer Part;\nvoid Go() => Util.PlayAnimation(Part, \"out\");",
        "First.cs(4): error CONTENT: there is no motion 'out'")]
    public void A_content_error_fails_the_build_with_its_location(string file, string text, string error)
    {
        // Two cases need this set: one has a template without the node Picture that the set moves,
        // and one plays a motion 'out' that the set lacks.
        Write("content/motions/first.motions", "set First\nmotion in\n  Picture alpha 0:0 1:1");
        Write("content/data/words.txt", "");
        // This comes last because it may replace a file from the constructor. Paths that begin
        // with "../code" lead out of the content folder to the code next to it.
        Write($"content/{file}", text);
        (_, string errors) = Build();
        Assert.Contains(error, errors);
        // The folder was empty before, so the bundle could only come from this failed build.
        Assert.False(File.Exists(Path.Combine(folder, "out", "AssetBundles", "common.ab")));
    }

    /// <summary>
    /// Other files use names that most of these files define. If one can't be read, its names are
    /// unknown, but the build must not also report each use of them. A case without a second
    /// argument gets the text "nonsense".
    /// </summary>
    [Theory]
    [InlineData("art/a/broken.svg")]
    [InlineData("texts/en.txt")]
    [InlineData("motions/any.motions")]
    [InlineData("particles/any.fx")]
    [InlineData("sounds/any.sounds")]
    [InlineData("templates/Part.xml")]
    [InlineData("figures/drawn.motions", "figure drawn\nnonsense")]
    public void An_unreadable_file_causes_only_one_error(string file, string text = "nonsense")
    {
        Write("content/art/a/drawn.svg", Square.Replace("<rect", "<g id=\"part\" data-pivot=\"0 0\"><rect").Replace("</svg>", "</g></svg>"));
        Write("content/figures/drawn.motions", "figure drawn\nmotion in\n  part alpha 0:0 1:1");
        Write("content/texts/de.txt", "hello = Hallo");
        Write("content/motions/any.motions", "set Any\nmotion in\n  alpha 0:0 1:1");
        Write("content/particles/any.fx", "effect burst\nemit square");
        Write("content/sounds/instruments.sounds", "marimba = struck decay 0.55");
        Write("content/sounds/any.sounds", "sfx_plop\n    marimba C5");
        Write("content/templates/Part.xml", "<Node name='Part'/>");
        Write("content/templates/Second.xml", """
            <Page name="Second" motions="Any"><Label text="hello"/><Particles effect="burst"/><Button sound="sfx_plop"/><Node use="Part"/></Page>
            """);
        Write("code/Any.cs", "Audio.PlayAudio(\"sfx_plop\"); Assets.Create(\"burst\"); Assets.Create(\"Part\"); Words.SetStr(\"hello\");");
        // Shows that the files fit together, so that the error below can only come from the file
        // that is replaced next.
        Assert.Empty(Build().Errors);
        Write($"content/{file}", text);
        // The nonsense is on the last line, so the number of lines is its place: 1 for "nonsense",
        // 2 for "figure drawn" and "nonsense".
        string place = $"{Path.GetFileName(file)}({text.Split('\n').Length})";
        Assert.Contains(place, Assert.Single(Build().Errors.Split('\n', StringSplitOptions.RemoveEmptyEntries)));
    }

    [Theory]
    [InlineData("table ConfigNobody", "shop.txt(1): error CONTENT: the game has no table 'ConfigNobody'")]
    [InlineData("table ConfigThing\nId Prise", "shop.txt(2): error CONTENT: ConfigThing has no column 'Prise' (it has Id, Price, Name, Award, Day, Gift)")]
    [InlineData("table ConfigThing\nId Price\na 1\nb many", "shop.txt(4): error CONTENT: Price: 'many' is not a whole number")]
    [InlineData("table ConfigThing\nId Price\na", "shop.txt(3): error CONTENT: Price is missing")]
    [InlineData("table ConfigThing\nId Price\na 1\n\na 2", "shop.txt(5): error CONTENT: duplicate row 'a' in this table")]
    [InlineData("table ConfigThing\nId Day\na Mondy", "shop.txt(3): error CONTENT: Day: 'Mondy' is not one of Sunday, Monday, ")]
    [InlineData("table ConfigThing\nId\na Name=bye", "shop.txt(3): error CONTENT: there is no text 'bye'")]
    [InlineData("table ConfigThing\nId Award\na Gold=1+Gold", "shop.txt(3): error CONTENT: 'Gold' is not an award: write ITEM=COUNT")]
    [InlineData("table ConfigGlobal\nId Value\nStart Gold=one", "shop.txt(3): error CONTENT: The award 'Gold=one' needs a count above 0")]
    [InlineData("table ConfigThing\nId Award\na Gold=1+Silver=2", "shop.txt(3): error CONTENT: there is no item 'Silver' in ConfigItem")]
    [InlineData("table ConfigThing\nId Gift\na Silver", "shop.txt(3): error CONTENT: there is no item 'Silver' in ConfigItem")]
    public void A_table_error_is_reported_with_its_location(string table, string error)
    {
        // Makes the row classes in this assembly the tables of the game. It must be set before
        // Build, which looks up table names there.
        GameClasses.Game = typeof(Hedgerow.ConfigThing).Assembly;
        Write("content/data/gameconfig.json", """{"TableKeyText":"test"}""");
        // Gold is the only item, so awards and gifts of Silver must fail, while Gold=1 is valid.
        Write("content/tables/items.txt", "table ConfigItem\nId\nGold");
        Write("content/tables/shop.txt", table);
        Assert.Contains(error, Build().Errors);
    }

    [Fact]
    public void An_error_in_the_settings_is_reported_with_its_location()
    {
        GameClasses.Game = typeof(Hedgerow.ConfigThing).Assembly;
        // The colon is missing on the second line.
        Write("content/data/gameconfig.json", "{\n\"TableKeyText\" \"test\"}");
        Assert.Contains("gameconfig.json(2): error CONTENT:", Build().Errors);
    }

    [Fact]
    public void Tables_are_encrypted_and_signed()
    {
        GameClasses.Game = typeof(Hedgerow.ConfigThing).Assembly;
        Write("content/data/gameconfig.json", """{"TableKeyText":"test"}""");
        // A dash leaves a cell empty, and quotes keep an Id with a space together.
        Write("content/tables/shop.txt", "table ConfigThing\nId Price Award\na 3 - Name=hello\n\"two words\" 4 -");
        Assert.Empty(Build().Errors);
        Assert.Empty(Build().Rebuilt);

        Bundle built = Open("common.ab");
        byte[] file = built.Load<DataAsset>("ConfigThing_TableData")!.Bytes;
        var key = new Hedgerow.RsaKey(built.Load<DataAsset>("PublicKey")!.Text);
        // The first 128 bytes are the signature, and the rest is the encrypted table. The
        // signature covers the MD5 hash of the encrypted bytes, so it is checked without
        // decrypting. The public key comes from the same bundle.
        Assert.True(Hedgerow.SignedFile.IsSigned(MD5.HashData(file.AsSpan(128)), file.AsSpan(0, 128), key));
        using Aes cipher = Hedgerow.SignedFile.CipherOf("test");
        // Empty columns are left out, so there is no Award, and the second row has no Name. Name
        // holds the key "hello", not the text "Hello".
        Assert.Equal("""{"TableName":"ConfigThing_TableData","Datas":[{"Id":"a","Price":3,"Name":"hello"},{"Id":"two words","Price":4}]}""",
            Encoding.UTF8.GetString(Hedgerow.SignedFile.Decrypt(cipher, file.AsSpan(128))));
    }

    [Fact]
    public void Files_that_the_game_never_uses_cause_a_warning()
    {
        // The last extension is .txt, so this isn't taken for a level. The copy below is one by
        // its extension, but its name doesn't fit. Both only cause warnings.
        Write("content/levels/Level_1.level.txt", "");
        Write("content/levels/Level_1 (copy).level", "");
        string errors = Build().Errors;
        Assert.Contains("Level_1.level.txt(1): warning CONTENT: this file is ignored", errors);
        Assert.Contains("Level_1 (copy).level(1): warning CONTENT: rename this file to Level_1.level", errors);
    }

    [Fact]
    public void Files_of_editors_and_systems_and_old_pictures_are_skipped()
    {
        Write("content/data/settings.json", "{}");
        // Each of these would cause a message if it were read, since a question mark is neither
        // JSON nor a level nor a picture.
        string[] files = ["data/.DS_Store", "data/more/.DS_Store", "data/settings.json~", "levels/._Level_1.level", "art/a/old/square.svg"];
        foreach (string file in files) Write($"content/{file}", "?");
        Assert.Empty(Build().Errors);
    }

    Bundle Open(string bundle) => Bundle.Open(Path.Combine(folder, "out", "AssetBundles", bundle));

    void Write(string file, string text)
    {
        string path = Path.Combine(folder, file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }

    (List<string> Rebuilt, string Errors) Build()
    {
        // The constructor only writes content, and most tests have no code, so the folder may not
        // exist yet. If it does, this changes nothing.
        Directory.CreateDirectory(Path.Combine(folder, "code"));
        // With missingIsWarning off, a name that doesn't exist is an error, as the tests expect.
        // No test writes PrivateKey.txt; its path is in the temporary folder, so Dispose removes
        // whatever is there.
        var build = new ContentBuild(Path.Combine(folder, "content"), Path.Combine(folder, "out"),
            Path.Combine(folder, "code"), missingIsWarning: false, Path.Combine(folder, "PrivateKey.txt"));
        var errors = new StringWriter();
        build.Run(errors);
        return (build.Rebuilt, errors.ToString());
    }
}
