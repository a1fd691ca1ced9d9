using SkiaSharp;

namespace Engine;

/// <summary>The letters of one font file. Characters that it lacks are taken from other fonts on the machine.</summary>
public sealed class Typeface
{
    /// <summary>The folder with the font files, next to the program.</summary>
    const string Folder = "fonts";

    static readonly Dictionary<string, Typeface> Loaded = [];

    readonly FontFace face;
    readonly Dictionary<int, Letter> letters = [];
    Kerning? kerning;

    Typeface(string name, FontFace face)
    {
        Name = name;
        this.face = face;
    }

    /// <summary>The name of its file without the extension, such as "OpenSans-ExtraBold".</summary>
    public string Name { get; }

    /// <summary>The height of the tallest letters above the baseline, at size 1.</summary>
    internal float Ascent => face.Ascent;

    /// <summary>The depth below the baseline, at size 1.</summary>
    internal float Descent => face.Descent;

    /// <summary>The height of a capital letter, at size 1.</summary>
    internal float CapHeight => face.CapHeight;

    /// <summary>The player's language, such as "ja" or "zh-Hans". Chinese, Japanese and Korean fonts draw the same characters differently.</summary>
    public static string Language
    {
        get => FallbackFonts.Language;
        set
        {
            if (value == FallbackFonts.Language) return;
            FallbackFonts.Use(value);
            foreach (Typeface typeface in Loaded.Values) typeface.letters.Clear();
        }
    }

    /// <summary>Loads the list of the machine's fonts. This takes a tenth of a second, and can be done on any thread while the window opens.</summary>
    internal static void Prepare() => _ = SKTypeface.Default;

    /// <summary>Finds a typeface by the name of its file. Each file is read only once.</summary>
    public static Typeface Find(string name)
    {
        if (Loaded.TryGetValue(name, out Typeface? found)) return found;
        string file = Path.Combine(AppContext.BaseDirectory, Folder, name + ".ttf");
        SKTypeface? data = File.Exists(file) ? SKTypeface.FromFile(file) : null;
        if (data is null) Log.Error($"{file}: not a readable font; texts in '{name}' use a system font");
        return Loaded[name] = new Typeface(name, new FontFace(data ?? SKTypeface.Default));
    }

    /// <summary>Whether this typeface, or any other font on the machine, can show a character.</summary>
    public bool CanShow(int character) => this[character].Glyph != 0;

    /// <summary>The kerning of two letters. There is none for digits, so that numbers don't jitter while they count.</summary>
    internal float Kern(int first, int second)
    {
        if (first <= ' ' || second <= ' ' || IsDigit(first) || IsDigit(second) || this[first].Face != face || this[second].Face != face) return 0;
        return (kerning ??= new Kerning(face.Typeface))[first, second];

        static bool IsDigit(int character) => character is >= '0' and <= '9';
    }

    /// <summary>The letter for a character of any script.</summary>
    internal Letter this[int character]
    {
        get
        {
            if (letters.TryGetValue(character, out Letter letter)) return letter;
            FontFace holder = face.Has(character) ? face : FallbackFonts.For(character) ?? face;
            return letters[character] = holder.Letter(character);
        }
    }
}

/// <summary>One letter of one font: its glyph index and its advance at size 1.</summary>
readonly record struct Letter(FontFace Face, ushort Glyph, float Advance, bool IsBlank);

/// <summary>An opened font.</summary>
sealed class FontFace
{
    readonly SKFont font;

    public FontFace(SKTypeface typeface)
    {
        Typeface = typeface;
        font = new SKFont(typeface, 1000) { Hinting = SKFontHinting.None, Subpixel = true };
        SKFontMetrics metrics = font.Metrics;
        (Ascent, Descent, CapHeight) = (-metrics.Ascent / 1000, metrics.Descent / 1000, metrics.CapHeight / 1000);
        // Old formats have no tables at all, and therefore no colours.
        IsColored = typeface.TryGetTableTags(out uint[]? tables) && tables.Any(static tag => tag is 0x434F4C52 or 0x43424454 or 0x73626978); // COLR, CBDT, sbix
    }

    public SKTypeface Typeface { get; }
    public float Ascent { get; }
    public float Descent { get; }
    public float CapHeight { get; }

    /// <summary>Whether its letters have colours of their own, like emoji.</summary>
    public bool IsColored { get; }

    /// <summary>Whether its letters must be thickened to match the game's typefaces, which are all bold.</summary>
    public bool IsThin => !IsColored && Typeface.FontWeight < (int)SKFontStyleWeight.SemiBold;

    public bool Has(int character) => font.ContainsGlyph(character);

    public Letter Letter(int character)
    {
        ushort glyph = font.GetGlyph(character);
        return new Letter(this, glyph, font.GetGlyphWidths([glyph])[0] / 1000, character is ' ' or '\u3000');
    }
}

/// <summary>Font fallback: searches the machine's fonts for characters that the game's own typefaces lack.</summary>
static class FallbackFonts
{
    static readonly List<FontFace> Known = [];
    static IEnumerator<SKTypeface>? unopened;

    public static string Language { get; private set; } = "en";

    public static void Use(string language)
    {
        Language = language;
        Known.Clear();
        unopened = null;
    }

    public static FontFace? For(int character)
    {
        foreach (FontFace face in Known)
            if (face.Has(character)) return face;
        if (SKFontManager.Default.MatchCharacter(null, SKFontStyle.Bold, [Language], character) is { } match) return Keep(match);
        // Not every system can search by character. If this one can't, open its fonts one by one.
        unopened ??= InstalledFonts.For(Language).GetEnumerator();
        while (unopened.MoveNext())
            if (Keep(unopened.Current) is var face && face.Has(character)) return face;
        return null;
    }

    static FontFace Keep(SKTypeface typeface)
    {
        var face = new FontFace(typeface);
        Known.Add(face);
        return face;
    }
}
