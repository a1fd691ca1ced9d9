namespace Hedgerow.Tests;

public sealed class PlayerTextTests
{
    [Theory]
    [InlineData("  Hello   there \t!", "Hello there !")]
    [InlineData("\u200B\u200B\u2800\u3164\uFE0F", "")]
    [InlineData("ha\u200B\u200B\u202Eha", "haha")]
    [InlineData("B\u200DU\uFE00Y", "BUY")]
    [InlineData("\u2764\uFE0F\u200D\U0001F525", "\u2764\U0001F525")]
    public void A_chat_message_contains_only_visible_characters(string typed, string line) => Assert.Equal(line, PlayerText.Line(typed));
}
