/*
 * Checks that PlayerText.Line tidies spaces and removes invisible characters but keeps joined
 * emoji whole: of five joiners between two letters, two remain.
 */
namespace Hedgerow.Tests;

public sealed class PlayerTextTests
{
    [Theory]
    [InlineData("  Hello   there \t!", "Hello there !")]
    [InlineData("\u200B\u200B\u2800\u3164\uFE00", "")]
    [InlineData("ha\u200B\u200B\u202Eha", "haha")]
    [InlineData("a\u200D\u200D\u200B\u200D\u200D\u200Db", "a\u200D\u200Db")]
    [InlineData("\u2764\uFE0F\u200D\U0001F525", "\u2764\uFE0F\u200D\U0001F525")]
    public void A_name_or_chat_message_contains_only_visible_characters(string typed, string line) => Assert.Equal(line, PlayerText.Line(typed));
}
