/*
 * Checks how labels wrap, shrink, colour and style their text, and how the world manages memory
 * for glyphs. Make puts a label with a box of a given size below the root canvas. Tests of the
 * arrangement read the label directly or after Arrange, without a step; those of allocation and
 * glyph pages have to step and draw the world, as a running game does. Labels start at size 40, on
 * which the expected breaks depend.
 */
using System.Numerics;

namespace Engine.Tests;

public class TextTests
{
    readonly World world = new(new HeadlessBackend());
    readonly RootCanvas root;

    public TextTests() => root = RootCanvas.Create(world);

    [Theory]
    [InlineData("one two three", 1000, "one two three")]
    [InlineData("one two three", 190, "one two |three")]
    [InlineData("one\ntwo", 1000, "one\n|two")]
    [InlineData("a\n", 1000, "a\n|")]
    [InlineData("abcdefghijklmnop", 160, "abcdef|ghijklm|nop")]
    [InlineData("well-known -5", 160, "well-|known |-5")]
    [InlineData("un deux !", 180, "un |deux !")]
    [InlineData("un deux —", 180, "un |deux —")]
    [InlineData("one two three four five", 470, "one two three |four five")]
    [InlineData("one two three-four five", 470, "one two three-four |five")]
    [InlineData("<color=#ff0000>one</color> two <three", 190, "one two |<three")]
    public void Text_wraps_in_its_rectangle(string text, float width, string lines)
    {
        Label label = Make(text, width, 500);
        label.Arrange();
        // Tags have no glyphs, so they are removed before glyph counts are used as positions in
        // the string. "<three" is no tag and stays.
        string shown = text.Replace("<color=#ff0000>", "").Replace("</color>", "");
        var parts = new List<string>();
        int at = 0;
        // Cuts the string by the glyph count of each line. Spaces stay at the end of the line they
        // follow, and "a\n" gives a second, empty line.
        foreach (TextLine line in label.Lines)
        {
            int end = at + line.Count;
            // The line break itself has no glyph.
            if (end < shown.Length && shown[end] == '\n') end++;
            parts.Add(shown[at..end]);
            at = end;
        }
        Assert.Equal(lines, string.Join('|', parts));
    }

    /// <summary>
    /// The break comes before the last character that precedes the comma, so that both move down
    /// together.
    /// </summary>
    [ChineseFact]
    public void Chinese_text_can_break_anywhere_except_before_a_comma() => Text_wraps_in_its_rectangle("中文换行，好", 170, "中文换|行，好");

    [Fact]
    public void The_preferred_size_is_available_immediately()
    {
        Label label = Make("one two three", 190, 50);
        float line = Make("one", 160, 50).PreferredHeight;
        Assert.Equal(2 * line, label.PreferredHeight, 2);
        // The preferred width is that of the unwrapped text, so it exceeds the box, while the
        // preferred height counts the two wrapped lines.
        Assert.True(label.PreferredWidth > 190);
        label.Text = "one";
        Assert.Equal(line, label.PreferredHeight, 2);
        label.Size *= 2;
        Assert.Equal(2 * line, label.PreferredHeight, 2);
    }

    [Fact]
    public void Text_shrinks_until_it_fits()
    {
        Label label = Make("one two three four five six", 200, 60);
        label.ShrinksToFit = true;
        Assert.InRange(label.ShownSize, 15, 39);
        Assert.True(label.PreferredWidth > 200);
        // A single long word has to shrink as well, and must not be broken into two lines.
        label.Text = "Unterhaltungen";
        Assert.InRange(label.ShownSize, 15, 39);
        Assert.Equal(1, label.Lines.Length);
        label.Text = "one";
        // Shrinking is not permanent: a short text gets the full size again.
        Assert.Equal(40, label.ShownSize);
    }

    [Fact]
    public void Colour_tags_only_work_where_they_are_enabled()
    {
        Label label = Make("a<color=#00ff00>b</COLOR>c", 500, 60);
        label.Arrange();
        // The closing tag works in capitals too, and its colour ends before the "c".
        Assert.Equal([null, new Color(0, 1, 0), null], label.Letters.ToArray().Select(mark => mark.Tint));
        label.HasTags = false;
        label.Arrange();
        // Without tags all 26 characters are letters: 15 and 8 for the tags, and 3 others.
        Assert.Equal(26, label.Letters.Length);
    }

    [Fact]
    public void A_style_keeps_properties_that_were_set_manually()
    {
        TextStyles.Load("big size 90 color #ff0000 outline 0.1 #000000\nbigger like big size 120", "styles.txt");
        Label label = Make("a", 100, 100);
        label.Color = new Color(0, 0, 1);
        label.Style = TextStyles.Find("bigger")!;
        // The size comes from "bigger" itself and the outline from "big", which it is based on.
        // The colour set by hand before the style wins over the style's red.
        Assert.Equal((120, new Color(0, 0, 1), true), (label.Size, label.Color, label.HasOutline));
        var error = Assert.Throws<ContentException>(() => TextStyles.Load("\nbad size x", "styles.txt"));
        Assert.StartsWith("styles.txt(2): ", error.Message);
    }

    [Fact]
    public void A_running_counter_only_allocates_its_string()
    {
        Label label = Make("0", 500, 60);
        // The strings are made in advance, so that they don't count as allocations of the label.
        string[] numbers = [.. Enumerable.Range(0, 400).Select(number => number.ToString())];
        // Warms up caches and buffers with numbers of up to three digits, as long as the later
        // ones.
        for (int i = 0; i < 200; i++) Show(i);
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 400; i++) Show(i);
        // One small object of 24 bytes per frame would already add up to 9600, far above the
        // limit.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 200);

        void Show(int number)
        {
            label.Text = numbers[number];
            world.Step();
            world.Draw();
        }
    }

    [Fact]
    public void Glyph_pages_are_reused()
    {
        Label label = Make("The quick brown fox jumps over the lazy dog 0123456789", 1000, 1000);
        // Runs through 200 sizes, whose glyphs would pile up if pages of earlier sizes were kept.
        for (int size = 60; size < 260; size++)
        {
            label.Size = size;
            for (int frame = 0; frame < 30; frame++)
            {
                world.Step();
                world.Draw();
            }
        }
        Assert.InRange(world.Glyphs.Count, 2, 4);
    }

    /// <summary>Texts that are always shown must not keep the pages of everything that was shown with them.</summary>
    [Fact]
    public void Glyph_pages_are_freed_even_if_some_of_their_glyphs_are_still_shown()
    {
        Label[] labels = [.. Enumerable.Range(0, 60).Select(i => Make("The quick brown fox. 0123456789", 2000, 300))];
        for (int i = 0; i < labels.Length; i++) labels[i].Size = 80 + i * 2;
        Show();
        Assert.InRange(world.Glyphs.Count, 4, 20);
        // Each label still shows one glyph at its own size, so every old page could have one in
        // use.
        foreach (Label label in labels) label.Text = ".";
        Show();
        world.FreeUnused();
        Show();
        // The 60 dots, in 60 sizes, have to end up together on one page.
        Assert.Equal(1, world.Glyphs.Count);

        void Show()
        {
            for (int frame = 0; frame < 30; frame++)
            {
                world.Step();
                world.Draw();
            }
        }
    }

    Label Make(string text, float width, float height)
    {
        var node = new Node("label", root.Node);
        node.AddBox().Size = new Vector2(width, height);
        var label = node.Add<Label>();
        label.Text = text;
        return label;
    }
}

/// <summary>A test that needs Chinese glyphs. It is skipped if no installed font has them.</summary>
sealed class ChineseFactAttribute : FactAttribute
{
    public ChineseFactAttribute()
    {
        // xUnit reports a test as skipped if Skip has a text, and runs it if it is null.
        if (FallbackFonts.For('中') is null) Skip = "No font has Chinese letters: install fonts-droid-fallback";
    }
}
