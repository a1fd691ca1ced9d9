using System.Security.Cryptography;

namespace Hedgerow;

/// <summary>Creates, copies, compares and deletes whole folders.</summary>
public static partial class FileHelper
{
    /// <summary>All files in a folder and its subfolders. Skips symbolic links, because their targets may not belong to the game.</summary>
    static readonly EnumerationOptions AllFiles = new() { RecurseSubdirectories = true, AttributesToSkip = FileAttributes.ReparsePoint };

    public static void DoDirectoryCreateCheck(string folder) => Directory.CreateDirectory(folder);

    /// <summary>Deletes all files in a folder and its subfolders, but not the folders.</summary>
    public static void DeleteFolderAllFiles(string folder) => DeleteFolderFiles(folder, "*");

    /// <summary>Same as above, for all files that match a pattern.</summary>
    public static void DeleteFolderFiles(string folder, string pattern)
    {
        if (!Directory.Exists(folder)) return;
        foreach (string file in Directory.GetFiles(folder, pattern, AllFiles)) File.Delete(file);
    }

    public static void DeleteFolder(string folder)
    {
        if (Directory.Exists(folder)) Directory.Delete(folder, recursive: true);
    }

    /// <summary>The MD5 hash of a file as 32 lower-case hex digits.</summary>
    public static string GetMD5HashFromFilePath(string path)
    {
        try
        {
            return Convert.ToHexStringLower(MD5.HashData(File.ReadAllBytes(path)));
        }
        catch (Exception error)
        {
            throw new IOException("Can't compute a file's MD5 hash: " + error.Message, error);
        }
    }

    /// <summary>Copies the files of a folder to another one and overwrites existing files.</summary>
    /// <param name="extensions">Copies only files with these extensions, such as ".txt"; null copies all.</param>
    public static void CopyDirectory(string from, string to, IReadOnlyCollection<string>? extensions = null,
        SearchOption option = SearchOption.AllDirectories)
    {
        if (!Directory.Exists(from)) return;
        Directory.CreateDirectory(to);
        foreach (string file in FilesOf(from, extensions, option))
        {
            string target = Path.Combine(to, file);
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            File.Copy(Path.Combine(from, file), target, overwrite: true);
        }
    }

    /// <summary>Deletes files from a copy that don't exist in the original.</summary>
    public static void DeleteDirectoryExtraFiles(string from, string to,
        IReadOnlyCollection<string>? extensions = null, SearchOption option = SearchOption.AllDirectories)
    {
        // A mistyped source path must not empty the copy.
        if (!Directory.Exists(from)) return;
        foreach (string extra in FilesOf(to, extensions, option).Except(FilesOf(from, extensions, option))) File.Delete(Path.Combine(to, extra));
    }

    /// <summary>The relative paths of the files in a folder.</summary>
    static List<string> FilesOf(string folder, IReadOnlyCollection<string>? extensions, SearchOption option) => !Directory.Exists(folder) ? [] :
        [.. Directory.GetFiles(folder, "*", option).Where(file => extensions?.Contains(Path.GetExtension(file)) ?? true)
            .Select(file => Path.GetRelativePath(folder, file))];
}
