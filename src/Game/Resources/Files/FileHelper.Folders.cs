using System.Security.Cryptography;

namespace Hedgerow;

/// <summary>Whole folders: made, copied, compared and deleted.</summary>
public static partial class FileHelper
{
    /// <summary>All that lies in a folder itself; links may lead to what belongs to others.</summary>
    static readonly EnumerationOptions Everywhere = new() { RecurseSubdirectories = true, AttributesToSkip = FileAttributes.ReparsePoint };

    public static void DoDirectoryCreateCheck(string folder) => Directory.CreateDirectory(folder);

    /// <summary>Deletes every file in a folder and below it. The folders stay.</summary>
    public static void DeleteFolderAllFiles(string folder) => DeleteFolderFiles(folder, "*");

    /// <summary>The same for files whose names fit a pattern.</summary>
    public static void DeleteFolderFiles(string folder, string pattern)
    {
        if (!Directory.Exists(folder)) return;
        foreach (string file in Directory.GetFiles(folder, pattern, Everywhere)) File.Delete(file);
    }

    public static void DeleteFolder(string folder)
    {
        if (Directory.Exists(folder)) Directory.Delete(folder, recursive: true);
    }

    /// <summary>The digest of a file's content as 32 small digits.</summary>
    public static string GetMD5HashFromFilePath(string path)
    {
        try
        {
            return Convert.ToHexStringLower(MD5.HashData(File.ReadAllBytes(path)));
        }
        catch (Exception error)
        {
            throw new IOException("GetMD5HashFromFile() fail, error:" + error.Message, error);
        }
    }

    /// <summary>Copies the files of a folder over those of another.</summary>
    /// <param name="extensions">Only files that end so, like ".txt"; none copies all.</param>
    /// <param name="goOn">Whether a file that can't be copied is only logged, and costs no other.</param>
    public static void CopyDirectory(string from, string to, IReadOnlyCollection<string>? extensions = null,
        SearchOption option = SearchOption.AllDirectories, bool goOn = false)
    {
        if (!Directory.Exists(from)) return;
        Directory.CreateDirectory(to);
        foreach (string file in FilesOf(from, extensions, option))
        {
            string target = Path.Combine(to, file);
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            try
            {
                File.Copy(Path.Combine(from, file), target, overwrite: true);
            }
            catch (Exception error) when (goOn && error is IOException or UnauthorizedAccessException)
            {
                LogUtil.LogError($"'{file}' in {from} can't be copied: {error.Message}");
            }
        }
    }

    /// <summary>Deletes from a copy what its original does not have.</summary>
    public static void DeleteDirectoryExtraFiles(string from, string to,
        IReadOnlyCollection<string>? extensions = null, SearchOption option = SearchOption.AllDirectories)
    {
        // A mistyped original must not empty the copy.
        if (!Directory.Exists(from)) return;
        foreach (string extra in FilesOf(to, extensions, option).Except(FilesOf(from, extensions, option))) File.Delete(Path.Combine(to, extra));
    }

    /// <summary>The files of a folder by their places in it.</summary>
    static List<string> FilesOf(string folder, IReadOnlyCollection<string>? extensions, SearchOption option) => !Directory.Exists(folder) ? [] :
        [.. Directory.GetFiles(folder, "*", option).Where(file => extensions?.Contains(Path.GetExtension(file)) ?? true)
            .Select(file => Path.GetRelativePath(folder, file))];
}
