/*
 * Checks the file helpers on real files in the folder of a TestGame. Asynchronous writes report
 * back while the game runs, so tests step it until a callback or an error has arrived; FlushWrites
 * is the way to wait without stepping. The path in file doesn't exist until a test writes to it.
 */
namespace Hedgerow.Tests;

public sealed class FileTests : IDisposable
{
    readonly TestGame game = new();
    readonly string file;

    public FileTests() => file = Path.Combine(game.Folder, "save");

    public void Dispose() => game.Dispose();

    [Fact]
    public void The_last_of_many_writes_wins_and_every_callback_runs()
    {
        int done = 0;
        // From 0 to 50 there are 51 writes, hence 51 callbacks and "content 50" as the last text.
        for (int i = 0; i <= 50; i++) FileHelper.WriteStringToFileAsync(file, $"content {i}", () => done++);
        game.RunUntil(() => done == 51);
        Assert.Equal("content 50", FileHelper.ReadStringFromFile(file));
        // No temporary file may remain beside the result.
        Assert.Equal([file], Directory.GetFiles(game.Folder));

        FileHelper.WriteStringToFileAsync(file, "late");
        FileHelper.FlushWrites();
        Assert.Equal("late", FileHelper.ReadStringFromFile(file));
    }

    [Fact]
    public void A_failed_write_leaves_the_file_unchanged()
    {
        FileHelper.WriteStringToFile(file, "old");
        // A folder now has the name that the write needs for its unfinished file, so the write
        // fails before it touches the old content.
        Directory.CreateDirectory(file + ".half");
        FileHelper.WriteStringToFileAsync(file, "new", () => Assert.Fail("nothing was written"));
        game.RunUntil(() => game.Errors.Count > 0);
        // One more step gives a callback that was queued by mistake the chance to run and fail the
        // test.
        game.Run();
        Assert.Equal("old", FileHelper.ReadStringFromFile(file));
    }

    [Fact]
    public void A_copied_folder_is_made_private()
    {
        if (OperatingSystem.IsWindows()) return;
        // The six lowest bits: read, write and execute for the group and for all other users. They
        // are set first so that their removal can be seen.
        const UnixFileMode Others = (UnixFileMode)0b111_111;
        string secret = Path.Combine(game.Folder, "device.id");
        File.WriteAllText(secret, "id");
        File.SetUnixFileMode(secret, File.GetUnixFileMode(secret) | Others);
        File.SetUnixFileMode(game.Folder, File.GetUnixFileMode(game.Folder) | Others);
        Device.Private(game.Folder);
        // Written after the call, so this checks that new files are private too, not just those
        // that were already there.
        FileHelper.WriteStringToFile(file, "token");
        foreach (string path in (string[])[game.Folder, secret, file]) Assert.Equal(UnixFileMode.None, File.GetUnixFileMode(path) & Others);
    }

    [Fact]
    public void Folders_can_be_copied_synchronised_and_emptied()
    {
        string from = Path.Combine(game.Folder, "from"), to = Path.Combine(game.Folder, "to");
        foreach (string name in (string[])["a.txt", "b.png", "deep/c.txt"])
        {
            FileHelper.DoDirectoryCreateCheck(Path.GetDirectoryName(Path.Combine(from, name))!);
            File.WriteAllText(Path.Combine(from, name), "");
        }
        // The list names the extensions to copy, so b.png stays behind while subfolders are
        // included.
        FileHelper.CopyDirectory(from, to, [".txt"]);
        Assert.Equal("a.txt deep/c.txt", Files());
        Assert.Equal("d41d8cd98f00b204e9800998ecf8427e", FileHelper.GetMD5HashFromFilePath(Path.Combine(to, "a.txt")));

        File.Delete(Path.Combine(from, "a.txt"));
        // This source folder doesn't exist. Nothing may be deleted then, although every file in
        // the target lacks a counterpart.
        FileHelper.DeleteDirectoryExtraFiles(from + "?", to);
        Assert.Equal("a.txt deep/c.txt", Files());
        FileHelper.DeleteDirectoryExtraFiles(from, to);
        Assert.Equal("deep/c.txt", Files());
        FileHelper.DeleteFolderAllFiles(to);
        // Only files are deleted; the emptied subfolder stays.
        Assert.Equal(("", true), (Files(), Directory.Exists(Path.Combine(to, "deep"))));

        // Sorted and with forward slashes, so that the text is the same on every system and for
        // any order of the files.
        string Files() => string.Join(' ', Directory.GetFiles(to, "*", SearchOption.AllDirectories)
            .Select(file => Path.GetRelativePath(to, file).Replace('\\', '/')).Order());
    }

    [Fact]
    public void Nothing_is_read_from_an_empty_file_and_an_empty_text_is_not_written()
    {
        Assert.Null(FileHelper.ReadStringFromFile(file));
        File.WriteAllText(file, "");
        Assert.Null(FileHelper.ReadStringFromFile(file));
        FileHelper.WriteStringToFile(file, "kept");
        // An empty text leaves the earlier content in place instead of clearing the file.
        FileHelper.WriteStringToFile(file, "");
        Assert.Equal("kept", FileHelper.ReadStringFromFile(file));
    }
}
