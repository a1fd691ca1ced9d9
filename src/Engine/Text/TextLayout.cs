using System.Text;

namespace Engine;

/// <summary>A letter and its position in the line, at font size 1.</summary>
struct PositionedLetter
{
    public Letter Letter;
    public float X;

    /// <summary>The index of its character in the string.</summary>
    public int Index;

    /// <summary>The colour from a tag, if any.</summary>
    public Color? Tint;
}

/// <summary>A line of letters, at font size 1. The width doesn't include trailing spaces.</summary>
record struct TextLine(int First, int Count, float Width);

/// <summary>Breaks a text into lines and positions every letter. Its buffers are reused for the next text.</summary>
sealed class TextLayout
{
    const string NeverFirst = ",.!?;:)]}%、。，．！？；：）」』】〉》ーぁぃぅぇぉっゃゅょァィゥェォッャュョ";
    const string TagStart = "<color=", TagEnd = "</color>";

    readonly Stack<Color> tints = new();
    PositionedLetter[] letters = new PositionedLetter[16];
    TextLine[] lines = new TextLine[1];
    int count, lineCount;

    public ReadOnlySpan<PositionedLetter> Letters => letters.AsSpan(0, count);
    public ReadOnlySpan<TextLine> Lines => lines.AsSpan(0, lineCount);

    /// <summary>The width of the widest line.</summary>
    public float Width { get; private set; }

    /// <summary>Whether any line was wrapped for lack of space.</summary>
    public bool IsBroken { get; private set; }

    /// <summary>Whether a word was broken because it was wider than a line.</summary>
    public bool CutsWord { get; private set; }

    /// <summary>The number of words that were wrapped after their own hyphen.</summary>
    public int HyphenBreaks { get; private set; }

    /// <summary>Lays out a text in lines that aren't wider than the room.</summary>
    /// <param name="outline">The width of the outline. Spaces are widened by it, because the outlines of the words extend into them.</param>
    public void Arrange(string text, Typeface face, float room, bool hasTags, float outline = 0)
    {
        count = lineCount = 0;
        Width = 0;
        IsBroken = CutsWord = false;
        HyphenBreaks = 0;
        tints.Clear();
        int first = 0, breakAt = 0;
        float pen = 0;
        int before = 0;
        for (int i = 0; i < text.Length;)
        {
            if (hasTags && text[i] == '<' && Tag(text.AsSpan(i)) is var tag and > 0)
            {
                i += tag;
                continue;
            }
            int at = i;
            int character = Next(text, ref i);
            if (character == '\n')
            {
                EndLine(first, count);
                first = breakAt = count;
                pen = before = 0;
                continue;
            }
            if (IsInvisible(character))
            {
                if (character == '\u200b') breakAt = count;
                continue;
            }
            if (CanBreakBefore(character) && count > first) breakAt = count;
            Letter letter = face[character == '\t' ? ' ' : character];
            pen += face.Kern(before, character);
            before = character;
            Add(new PositionedLetter { Letter = letter, X = pen, Index = at, Tint = tints.Count > 0 ? tints.Peek() : null });
            pen += letter.Advance + (letter.IsBlank ? outline : 0);
            if (letter.IsBlank && !IsNonBreaking(text, at)) breakAt = count;
            else if (!letter.IsBlank && pen > room + 0.001f && count - 1 > first)
            {
                // A word that is wider than the room is broken between two letters.
                int next = breakAt > first ? breakAt : count - 1;
                EndLine(first, next);
                IsBroken = true;
                CutsWord |= breakAt <= first;
                if (text[letters[next - 1].Index] == '-') HyphenBreaks++;
                float shift = next < count ? letters[next].X : pen;
                for (int j = next; j < count; j++) letters[j].X -= shift;
                pen -= shift;
                first = breakAt = next;
            }
            // A line can be broken after a hyphen within a word, but not after a minus sign.
            if (character == '-' && count - 2 >= first && !letters[count - 2].Letter.IsBlank) breakAt = count;
        }
        EndLine(first, count);
    }

    static int Next(string text, ref int i)
    {
        if (Rune.TryGetRuneAt(text, i, out Rune rune))
        {
            i += rune.Utf16SequenceLength;
            return rune.Value;
        }
        i++;
        return Rune.ReplacementChar.Value;
    }

    /// <summary>Whether a character is invisible, like joiners and variation selectors, which only affect their neighbours.</summary>
    static bool IsInvisible(int character) => character is '\r' or (>= 0x200b and <= 0x200f) or (>= 0xfe00 and <= 0xfe0f);

    /// <summary>Whether a line can't be broken at a space. French has such spaces between words and some punctuation marks, Russian before dashes.</summary>
    static bool IsNonBreaking(string text, int blank) =>
        (blank + 1 < text.Length && "!?:;»%—".Contains(text[blank + 1])) || (blank > 0 && text[blank - 1] == '«');

    /// <summary>Whether a line can be broken before a character. Scripts without spaces allow this except before closing punctuation marks.</summary>
    static bool CanBreakBefore(int character) =>
        character is (>= 0x2e80 and <= 0xa4cf) or (>= 0xf900 and <= 0xfaff) or (>= 0xff00 and <= 0xff60) or >= 0x20000
            && (character > char.MaxValue || !NeverFirst.Contains((char)character));

    /// <summary>Parses a colour tag and returns its length, or 0 if the text doesn't begin with one.</summary>
    int Tag(ReadOnlySpan<char> text)
    {
        if (text.StartsWith(TagEnd, StringComparison.OrdinalIgnoreCase))
        {
            tints.TryPop(out _);
            return TagEnd.Length;
        }
        if (!text.StartsWith(TagStart, StringComparison.OrdinalIgnoreCase)) return 0;
        int end = text.IndexOf('>');
        if (end < 0 || !Color.TryParse(text[TagStart.Length..end].Trim('"'), out Color color)) return 0;
        tints.Push(color);
        return end + 1;
    }

    void Add(in PositionedLetter positioned)
    {
        if (count == letters.Length) Array.Resize(ref letters, count * 2);
        letters[count++] = positioned;
    }

    void EndLine(int first, int end)
    {
        int last = end;
        while (last > first && letters[last - 1].Letter.IsBlank) last--;
        float width = last == first ? 0 : letters[last - 1].X + letters[last - 1].Letter.Advance;
        if (lineCount == lines.Length) Array.Resize(ref lines, lineCount * 2);
        lines[lineCount++] = new TextLine(first, end - first, width);
        Width = MathF.Max(Width, width);
    }
}
