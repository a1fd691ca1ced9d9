namespace Hedgerow;

/// <summary>Files from which somebody could learn to sign in as a player: nobody but their owner may look into them.</summary>
public static class OwnerOnly
{
    const UnixFileMode File = UnixFileMode.UserRead | UnixFileMode.UserWrite, Folder = File | UnixFileMode.UserExecute;

    /// <summary>How such a file is made, in the place of the one before.</summary>
    public static FileStreamOptions NewFile()
    {
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows()) options.UnixCreateMode = File;
        return options;
    }

    /// <summary>Makes a folder, or closes the one that is there: it may have been copied from elsewhere.</summary>
    /// <param name="secrets">Names of files in it that are closed too, like "players.db*". Somebody may have found their way to them already.</param>
    public static void MakeFolder(string folder, params IEnumerable<string> secrets)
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
            ProtocolLog.Error($"Others on this machine may read '{folder}': {error.Message}");
        }
    }
}
