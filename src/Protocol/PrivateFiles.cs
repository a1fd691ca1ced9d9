namespace Hedgerow;

/// <summary>Creates files and folders that only their owner can read, because their contents would let others sign in as a player.</summary>
public static class PrivateFiles
{
    const UnixFileMode File = UnixFileMode.UserRead | UnixFileMode.UserWrite, Folder = File | UnixFileMode.UserExecute;

    /// <summary>The options for creating or overwriting such a file.</summary>
    public static FileStreamOptions NewFile()
    {
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows()) options.UnixCreateMode = File;
        return options;
    }

    /// <summary>Creates a folder, or restricts an existing one, which may have been copied from elsewhere.</summary>
    /// <param name="secrets">Patterns of files in it to restrict too, like "players.db*". Other users may already have access to them.</param>
    public static void CreateFolder(string folder, params IEnumerable<string> secrets)
    {
        Directory.CreateDirectory(folder);
        if (OperatingSystem.IsWindows()) return;
        try
        {
            System.IO.File.SetUnixFileMode(folder, Folder);
            foreach (string file in secrets.SelectMany(name => Directory.EnumerateFiles(folder, name))) System.IO.File.SetUnixFileMode(file, File);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            ProtocolLog.Error($"Other users of this machine may be able to read '{folder}': {error.Message}");
        }
    }
}
