using System.Buffers;
using System.Text.Encodings.Web;

namespace Hedgerow;

/// <summary>Writes emoji as they are. The encoders of .NET need twelve bytes for each instead of four.</summary>
sealed unsafe class EmojiEncoder : JavaScriptEncoder
{
    public override int MaxOutputCharactersPerInputCharacter => UnsafeRelaxedJsonEscaping.MaxOutputCharactersPerInputCharacter;

    public override bool WillEncode(int unicodeScalar) => unicodeScalar <= char.MaxValue && UnsafeRelaxedJsonEscaping.WillEncode(unicodeScalar);

    public override int FindFirstCharacterToEncode(char* text, int textLength)
    {
        for (int start = 0; ; start += 2)
        {
            int next = UnsafeRelaxedJsonEscaping.FindFirstCharacterToEncode(text + start, textLength - start);
            if (next < 0) return next;
            start += next;
            if (start + 1 == textLength || !char.IsSurrogatePair(text[start], text[start + 1])) return start;
        }
    }

    /// <summary>Only uses this class for texts with emoji. It is several times slower, and a save can be long.</summary>
    public override OperationStatus Encode(
        ReadOnlySpan<char> source, Span<char> destination, out int charactersConsumed, out int charactersWritten, bool isFinalBlock = true) =>
        source.ContainsAnyInRange('\uD800', '\uDFFF')
            ? base.Encode(source, destination, out charactersConsumed, out charactersWritten, isFinalBlock)
            : UnsafeRelaxedJsonEscaping.Encode(source, destination, out charactersConsumed, out charactersWritten, isFinalBlock);

    public override bool TryEncodeUnicodeScalar(int unicodeScalar, char* buffer, int bufferLength, out int numberOfCharactersWritten) =>
        UnsafeRelaxedJsonEscaping.TryEncodeUnicodeScalar(unicodeScalar, buffer, bufferLength, out numberOfCharactersWritten);
}
