using System.Text;

namespace Engine;

/// <summary>A letter's place in its line, for a size of 1.</summary>
struct Mark
{
    public Letter Letter;
    public float X;

    /// <summary>Where its character stands in the string.</summary>
    public int Index;

    /// <summary>Colour that a tag gives it.</summary>
    public Color? Tint;
}

/// <summary>A line of letters, for a size of 1. Blanks at its end don't count.</summary>
record struct TextLine(int First, int Count, float Width);

/// <summary>Breaks a text into lines and gives every letter its place. Its memory is used again for the next text.</summary>
sealed class TextBlock
{
    const string NeverFirst = ",.!?;:)]}%、。，．！？；：）」』】〉》ーぁぃぅぇぉっゃゅょァィゥェォッャュョ";
    const string TagStart = "<color=", TagEnd = "</color>";

    readonly Stack<Color> tints = new();
    Mark[] marks = new Mark[16];
    TextLine[] lines = new TextLine[1];
    int count, lineCount;

    public ReadOnlySpan<Mark> Marks => marks.AsSpan(0, count);
    public ReadOnlySpan<TextLine> Lines => lines.AsSpan(0, lineCount);

    /// <summary>Width of its widest line.</summary>
    public float Width { get; private set; }

    /// <summary>Whether a line ended for want of room.</summary>
    public bool IsBroken { get; private set; }

    /// <summary>Whether a word was wider than the room and was cut.</summary>
    public bool CutsWord { get; private set; }

    /// <summary>How many words go on in the next line after a dash of their own.</summary>
    public int PartedWords { get; private set; }

    /// <summary>Arranges a text in lines no wider than the room.</summary>
    /// <param name="outline">How far the words reach into the blanks between them, which are as much wider.</param>
    public void Arrange(string text, Typeface face, float room, bool hasTags, float outline = 0)
    {
        count = lineCount = 0;
        Width = 0;
        IsBroken = CutsWord = false;
        PartedWords = 0;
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
            if (IsUnseen(character))
            {
                if (character == '\u200b') breakAt = count;
                continue;
            }
            if (CanBreakBefore(character) && count > first) breakAt = count;
            Letter letter = face[character == '\t' ? ' ' : character];
            pen += face.Kern(before, character);
            before = character;
            Add(new Mark { Letter = letter, X = pen, Index = at, Tint = tints.Count > 0 ? tints.Peek() : null });
            pen += letter.Advance + (letter.IsBlank ? outline : 0);
            if (letter.IsBlank && !JoinsWords(text, at)) breakAt = count;
            else if (!letter.IsBlank && pen > room + 0.001f && count - 1 > first)
            {
                // A word that is wider than the room breaks between its letters.
                int next = breakAt > first ? breakAt : count - 1;
                EndLine(first, next);
                IsBroken = true;
                CutsWord |= breakAt <= first;
                if (text[marks[next - 1].Index] == '-') PartedWords++;
                float shift = next < count ? marks[next].X : pen;
                for (int j = next; j < count; j++) marks[j].X -= shift;
                pen -= shift;
                first = breakAt = next;
            }
            // A dash ends a part of a word, but not when it is the minus of a number.
            if (character == '-' && count - 2 >= first && !marks[count - 2].Letter.IsBlank) breakAt = count;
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

    /// <summary>Joiners, selectors and the like that only tell about their neighbours.</summary>
    static bool IsUnseen(int character) => character is '\r' or (>= 0x200b and <= 0x200f) or (>= 0xfe00 and <= 0xfe0f);

    /// <summary>French has blanks before some marks, which stay with their words.</summary>
    static bool JoinsWords(string text, int blank) => (blank + 1 < text.Length && "!?:;»%".Contains(text[blank + 1])) || (blank > 0 && text[blank - 1] == '«');

    /// <summary>Scripts without blanks may break before any letter but closing marks.</summary>
    static bool CanBreakBefore(int character) =>
        character is (>= 0x2e80 and <= 0xa4cf) or (>= 0xf900 and <= 0xfaff) or (>= 0xff00 and <= 0xff60) or >= 0x20000
            && (character > char.MaxValue || !NeverFirst.Contains((char)character));

    /// <summary>Reads a colour tag and returns its length; 0 when the text is none.</summary>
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

    void Add(in Mark mark)
    {
        if (count == marks.Length) Array.Resize(ref marks, count * 2);
        marks[count++] = mark;
    }

    void EndLine(int first, int end)
    {
        int last = end;
        while (last > first && marks[last - 1].Letter.IsBlank) last--;
        float width = last == first ? 0 : marks[last - 1].X + marks[last - 1].Letter.Advance;
        if (lineCount == lines.Length) Array.Resize(ref lines, lineCount * 2);
        lines[lineCount++] = new TextLine(first, end - first, width);
        Width = MathF.Max(Width, width);
    }
}
