/*
 * Checks how labels and pictures follow the language of the game. The constructor boots the
 * resources, selects English and adds two rows of its own to the language table, so the expected
 * words don't depend on the real content. Tests then assign a key to a label and change the
 * language through the handler, which must rewrite the label without a second assignment.
 */
namespace Hedgerow.Tests;

public sealed class LanguageTests : IDisposable
{
    readonly TestGame game = new();
    readonly Label text;

    public LanguageTests()
    {
        game.BootResources();
        GameManager.instance.LanguageType = ELanguageType.English;
        ConfigUtil.ConfigLanguageData.Source["test"] = new() { en = "{0} of {1}", de = "{0} von {1}" };
        // A verbatim string: the row holds a backslash and the letter n, which the label has to
        // show as a line break.
        ConfigUtil.ConfigLanguageData.Source["test_en"] = new() { en = @"one\ntwo" };
        text = new Node("Txt").Add<Label>();
    }

    static LocalizeHandler Words => GameManager.instance.Localize;

    public void Dispose() => game.Dispose();

    /// <summary>
    /// A text that lacks an argument is shown with its placeholders, and an unknown key is shown
    /// itself. Both report one error per language, so 2 in all. The row test_en has no German words
    /// and shows the English ones without an error.
    /// </summary>
    [Theory]
    [InlineData("test", new object[] { 1, 2 }, "1 of 2", "1 von 2", 0)]
    [InlineData("test", new object[] { 1 }, "{0} of {1}", "{0} von {1}", 2)]
    [InlineData("test", new object[] { @"a\nb", 2 }, "a\nb of 2", "a\nb von 2", 0)]
    [InlineData("test_en", new object[0], "one\ntwo", "one\ntwo", 0)]
    [InlineData("nobody", new object[0], "nobody", "nobody", 2)]
    public void Texts_follow_the_language(string key, object[] args, string english, string german, int errors)
    {
        text.SetStr(key, args);
        Assert.Equal(english, text.Text);
        Words.SetCurrentLanguage(ELanguageType.De);
        Assert.Equal(german, text.Text);
        Assert.Equal(errors, game.Errors.Count);
        Assert.Equal("De", MemoryHelper.GetString("LanguageType"));
    }

    [Fact]
    public void Only_the_latest_assignment_of_a_text_counts_even_if_it_came_from_markup()
    {
        text.SetStr("test", 1, 2);
        // A plain text must also end the link to the key, or the change of language would bring "1
        // von 2" back.
        text.SetSimpleStr("plain");
        Label written = Template.Parse("""<Label text="test"/>""").Create().Get<Label>()!;
        Words.SetCurrentLanguage(ELanguageType.De);
        Assert.Equal("plain", text.Text);
        Assert.Equal("{0} von {1}", written.Text);
    }

    [Fact]
    public void A_language_without_an_installed_font_falls_back_to_English()
    {
        // The Korean words swap the values, so "2 중 1" would appear if they were shown. CanShow
        // then denies one Korean letter, which makes the result independent of the fonts on the
        // machine.
        ConfigUtil.ConfigLanguageData.Source["test"].ko = "{1} 중 {0}";
        ((MyLocalizeHandler)Words).CanShow = letter => letter != '한';
        Words.SetCurrentLanguage(ELanguageType.Ko);
        text.SetStr("test", 1, 2);
        Assert.Equal("1 of 2", text.Text);
        // The choice of the player is kept; only the language that is shown differs.
        Assert.Equal((ELanguageType.Ko, ELanguageType.English), (GameManager.instance.LanguageType, Words.ShownLanguage));
        Assert.Single(game.Lines, static line => line.Contains("language Ko"));
    }

    [Theory]
    [InlineData(ELanguageType.Zh_cn)]
    [InlineData(ELanguageType.English)]
    public void A_picture_without_text_is_the_same_in_every_language(ELanguageType language)
    {
        Image image = new Node("Img").Add<Image>();
        GameManager.instance.LanguageType = language;
        image.SetLocalizeImg("icon_coin");
        // This picture has no version per language, so the plain one is used and the lack of
        // others isn't an error.
        Assert.Equal("icon_coin", image.Sprite?.Name);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void No_translation_mentions_other_values_than_the_English_text()
    {
        foreach ((string key, ConfigLanguage row) in ConfigUtil.ConfigLanguageData)
        {
            // Empty words are skipped as not translated. For {0} to {3}, a placeholder must occur
            // in both texts or in neither; its position and how often it occurs are free.
            foreach (string words in (string[])[row.zhcn, row.es, row.ja, row.fr, row.de, row.it, row.ko, row.pt, row.ru, row.zhtw])
                if (words.Length > 0)
                    for (int i = 0; i < 4; i++) Assert.True(words.Contains($"{{{i}}}") == row.en.Contains($"{{{i}}}"), $"{key}: '{words}' for '{row.en}'");
        }
    }
}
