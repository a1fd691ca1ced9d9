/*
 * Checks that text packed by PayloadText comes back unchanged, and that unpacking returns an empty
 * string for whatever it rejects.
 */
namespace Hedgerow.Tests;

public sealed class PayloadTests
{
    [Theory]
    [InlineData("""{"name":"Игёлка 刺猬","n":1}""")]
    [InlineData("x")]
    [InlineData("")]
    public void A_compressed_text_is_restored_and_needs_no_escaping(string text)
    {
        string packed = PayloadText.GZipCompressString(text);
        Assert.All(packed, letter => Assert.True(char.IsAsciiLetterOrDigit(letter) || letter is '-' or '_' or '.'));
        Assert.Equal(text, PayloadText.GZipDecompressString(packed));
    }

    [Fact]
    public void Invalid_or_excessively_large_payloads_are_rejected()
    {
        ProtocolLog.Receiver = static _ => { };
        // Five million equal letters pack into less than 100,000, so their size only shows while
        // unpacking.
        string whole = PayloadText.GZipCompressString(new string('a', 5 << 20));
        Assert.True(whole.Length < 100_000);
        foreach (string text in (string[])["?", "abcd", whole]) Assert.Equal("", PayloadText.GZipDecompressString(text));
    }
}
