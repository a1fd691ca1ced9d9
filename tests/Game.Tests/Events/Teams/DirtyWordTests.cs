/*
 * Checks the swearword filter: each case pairs a text with what players see of it, and whether the
 * two differ decides if the text must count as forbidden.
 */
namespace Hedgerow.Tests;

public sealed class DirtyWordTests
{
    [Theory]
    [InlineData("so bad!", "so *!")]
    [InlineData("b.a.d day", "* day")]
    [InlineData("web ads", "web ads")]
    [InlineData("xabz", "x*z")]
    [InlineData("abcd", "**")]
    [InlineData("xbcd", "xb*")]
    [InlineData("mad m-a-d", "mad m-a-d")]
    [InlineData("BAD", "BAD")]
    [InlineData("ba\u3002d", "ba\u3002d")]
    [InlineData("   ", "   ")]
    [InlineData("", "")]
    public void Swearwords_become_asterisks_even_with_symbols_between_their_letters(string text, string shown)
    {
        using var game = new TestGame();
        game.BootResources();
        DirtyWordsManager words = new Node("Words").Add<DirtyWordsManager>();
        // The words overlap on purpose: "abcd" gives two asterisks because "ab" and then "cd" are
        // replaced, one asterisk for each.
        foreach (string word in (string[])["bad", "ab", "abcd", "bcde", "cd", "mad "]) words.AddWord(word);
        Assert.Equal(shown, words.Filter(text));
        Assert.Equal(shown != text, words.IsForbidden(text));
    }
}
