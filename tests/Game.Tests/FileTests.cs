/*
 * Checks how FileHelper saves and reads text and how Device.Writable settles on a folder to write
 * in. Each test has a TestGame of its own, whose folder holds the save under test, and disposes it
 * at the end. The tests of asynchronous writes step the game until the callbacks or an error have
 * arrived, and then compare what is on disk.
 */
namespace Hedgerow.Tests;

public sealed class FileTests : IDisposable
{
    readonly TestGame game = new();
    readonly string file;

    public FileTests() => file = Path.Combine(game.Folder, "save");

    public void Dispose() => game.Dispose();

    [Fact]
    public void Of_many_writes_the_last_wins_and_all_callers_hear_of_it()
    {
        int done = 0;
        // The loop runs from 0 to 50, so 51 callbacks are due, although just one text can remain.
        for (int i = 0; i <= 50; i++) FileHelper.WriteStringToFileAsync(file, $"content {i}", () => done++);
        game.RunUntil(() => done == 51);
        Assert.Equal("content 50", FileHelper.ReadStringFromFile(file));
        Assert.Equal([file], Directory.GetFiles(game.Folder));

        FileHelper.WriteStringToFileAsync(file, "late");
        // The game takes no step between these calls, so FinishWriting itself has to see to it
        // that the text is on disk.
        FileHelper.FinishWriting();
        Assert.Equal("late", FileHelper.ReadStringFromFile(file));
    }

    [Fact]
    public void A_write_that_fails_leaves_the_file_as_it_was()
    {
        FileHelper.WriteStringToFile(file, "old");
        // A folder that already has the name of the half-written file makes the write fail before
        // the save is touched.
        Directory.CreateDirectory(file + ".half");
        FileHelper.WriteStringToFileAsync(file, "new", () => Assert.Fail("nothing was written"));
        game.RunUntil(() => game.Errors.Count > 0);
        game.Run();
        Assert.Equal("old", FileHelper.ReadStringFromFile(file));
    }

    [Fact]
    public void A_machine_that_keeps_no_files_still_runs_the_game_and_is_told_once()
    {
        // No folder can be created below a path that is a file, so Writable has to return another
        // one.
        File.WriteAllText(file, "in the way");
        string other = Device.Writable(Path.Combine(file, "Hedgerow"));
        File.WriteAllText(Path.Combine(other, "probe"), "");
        Directory.Delete(other, recursive: true);
        Assert.Contains(file, Assert.Single(game.Errors));

        Assert.Equal(game.Folder, Device.Writable(game.Folder));
        Assert.Equal([file], Directory.GetFiles(game.Folder));
    }

    [Fact]
    public void Nothing_is_read_from_an_empty_file_and_an_empty_text_is_not_written()
    {
        Assert.Null(FileHelper.ReadStringFromFile(file));
        File.WriteAllText(file, "");
        Assert.Null(FileHelper.ReadStringFromFile(file));
        FileHelper.WriteStringToFile(file, "kept");
        FileHelper.WriteStringToFile(file, "");
        Assert.Equal("kept", FileHelper.ReadStringFromFile(file));
    }
}
