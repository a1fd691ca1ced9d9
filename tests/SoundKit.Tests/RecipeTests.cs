/*
 * Runs SoundBuilder on small recipes in a temporary folder. One test gives it invalid recipes and
 * checks that the error names the file, the line and the reason. The other builds twice and checks
 * which sound files were written again, kept or deleted. xUnit creates an instance for each case,
 * so each has a folder of its own, which Dispose removes.
 */
namespace SoundKit.Tests;

public sealed class RecipeTests : IDisposable
{
    const string Instruments = "wood = struck decay 0.1\nair = noise hertz 800\n";

    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("sounds");

    string Output => Path.Combine(folder.FullName, "out");

    public void Dispose() => folder.Delete(recursive: true);

    [Theory]
    [InlineData("a.sounds", "sfx_a\n    wood C5 gian 3", 4, "Unknown option 'gian'")]
    [InlineData("a.sounds", "sfx_a\n    wood F5", 4, "not in the game's scale")]
    [InlineData("a.sounds", "sfx_a\n    wood", 4, "needs a note")]
    [InlineData("a.sounds", "sfx_a\n    lute C5", 4, "no instrument 'lute'")]
    [InlineData("a.sounds", "sfx_a\n    air gain loud", 4, "'gain' needs one number")]
    [InlineData("a.sounds", "sfx_a", 3, "has no layers")]
    [InlineData("a.sounds", "sfx_a\n    air\nsfx_a\n    air", 5, "Duplicate sound")]
    [InlineData("a.sounds", "sfx_a like sfx_b", 3, "There is no sound 'sfx_b'")]
    [InlineData("a.music", "lead = wood\nsection A\n  chords C | H7\n  lead C5\nplay A", 3, "'H7' is not a chord")]
    [InlineData("a.music", "lead = wood\nsection A\n  chords C\n  lead C5 F#5\nplay A", 4, "not in C major")]
    [InlineData("a.music", "lead = wood\nsection A\n  chords C\n  lead C5\nplay A B", 5, "There is no section 'B'")]
    [InlineData("a.music", "lead = wood\nsection A\n  chords C\n  bass C5\nplay A", 4, "no part 'bass'")]
    public void An_invalid_recipe_is_rejected_with_its_file_and_line(string file, string text, int line, string message)
    {
        // A tune needs the instruments too, but they go into a file of their own, so the lines of
        // a.music count from 1.
        if (file == "a.sounds") text = Instruments + text;
        else Write("instruments.sounds", Instruments);
        Write(file, text);

        var error = Assert.Throws<RecipeException>(() => SoundBuilder.Build(folder.FullName, Output));

        Assert.StartsWith($"{Path.Combine(folder.FullName, file)}:{line}: ", error.Message);
        Assert.Contains(message, error.Message);
    }

    [Fact]
    public void A_build_renders_changed_recipes_and_deletes_removed_ones()
    {
        Write("a.sounds", Instruments + "sfx_stays\n  wood C5\nsfx_changes\n  wood C5\nsfx_goes\n  wood C5");
        SoundBuilder.Build(folder.FullName, Output);
        var past = new DateTime(2020, 1, 1);
        // An old date shows which files the second build writes, without waiting for the clock to
        // move on.
        foreach (string file in Directory.GetFiles(Output, "*.wav")) File.SetLastWriteTime(file, past);

        // One sound stays the same, one gets another note and one is gone.
        Write("a.sounds", Instruments + "sfx_stays\n  wood C5\nsfx_changes\n  wood D5");
        var built = SoundBuilder.Build(folder.FullName, Output);

        Assert.Equal(["sfx_changes", "sfx_stays"], built.Select(sound => sound.Name));
        // The folder must hold just the files that the build returned, so that of sfx_goes has
        // been deleted.
        Assert.Equal(built.Select(sound => sound.File), Directory.GetFiles(Output, "*.wav").Order(StringComparer.Ordinal));
        // In the order of the names, sfx_changes has a new date and sfx_stays still has that of
        // 2020.
        Assert.Equal([true, false], built.Select(sound => File.GetLastWriteTime(sound.File).Year > past.Year));
    }

    void Write(string file, string text) => File.WriteAllText(Path.Combine(folder.FullName, file), text);
}
