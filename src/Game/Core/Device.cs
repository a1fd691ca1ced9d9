using System.ComponentModel;
using System.Diagnostics;
using System.Runtime.InteropServices;
using System.Security.Cryptography;

namespace Hedgerow;

/// <summary>What the game asks of the machine beyond window and sound: time, folders, an identity. Tests choose their own.</summary>
public static class Device
{
    const string IdFile = "device.id", RunningFile = "running";
    const int WindowsSharing = 32, LinuxSharing = 11, MacSharing = 35;

    /// <summary>The longest name that Windows gives to a language and country.</summary>
    const int LocaleNameLength = 85;

    static string? home, id;
    static FileStream? running;
    static SteadyClock? steady;

    /// <summary>The machine's own clocks. All of the game's time comes from here; what lasts for a time goes by a <see cref="SteadyClock"/>.</summary>
    public static TimeProvider Clock
    {
        get;
        set
        {
            field = value;
            steady = null;
        }
#pragma warning disable RS0030 // Here everybody gets it.
    } = TimeProvider.System;
#pragma warning restore RS0030

    /// <summary>The game's own folder on this machine.</summary>
    public static string HomeFolder
    {
        get => home ??= Writable(Path.Combine(UserFolder(), "Hedgerow"));
        set => (home, id, IsKept) = (value, null, true);
    }

    /// <summary>Whether what is written there is still there when the game starts again.</summary>
    public static bool IsKept { get; private set; } = true;

    /// <summary>The player's files: everything in it goes when the player's data are deleted.</summary>
    public static string DataFolder => Path.Combine(HomeFolder, "data");

    /// <summary>Where the player keeps pictures.</summary>
    public static string PictureFolder { get; set; } =
        Environment.GetFolderPath(Environment.SpecialFolder.MyPictures, Environment.SpecialFolderOption.DoNotVerify);

    /// <summary>What was shipped with the game and is only read.</summary>
    public static string ContentFolder { get; } = Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>Seconds since 1970 in UTC.</summary>
    public static long UnixTime => (steady ??= new SteadyClock()).Seconds;

    /// <summary>A random text that stays the same on this machine, also when the player's data are deleted.
    /// Guests sign in with it: it must never be logged.</summary>
    public static string UniqueId => id ??= FindId(Path.Combine(HomeFolder, IdFile));

    /// <summary>The player's language and country, like "pt" and "BR", as the machine's settings name them; empty where they don't.</summary>
    public static (string Language, string Country) Locale { get; set; } = FindLocale();

    /// <summary>Takes the player's files for this game until it ends; false while another one has them. Two would write over each other's progress.</summary>
    public static bool TakeFiles()
    {
        string file = Path.Combine(HomeFolder, RunningFile);
        try
        {
            Directory.CreateDirectory(HomeFolder);
            try
            {
                running = Take(file);
            }
            catch (UnauthorizedAccessException)
            {
                // Another user has left it, who was lent this folder once.
                File.Delete(file);
                running = Take(file);
            }
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // Anything else, like a folder that nobody may write, would be in the way for ever.
            return (error.HResult & 0xFFFF) is not (WindowsSharing or LinuxSharing or MacSharing);
        }

        static FileStream Take(string file) => new(file, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
    }

    /// <summary>Deletes all files of the player. Links in the folder go, not what they lead to.</summary>
    public static void DeleteData() => FileHelper.DeleteFolder(DataFolder);

    /// <summary>Shows a page of the web in the player's browser.</summary>
    public static void OpenPage(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out Uri? page) || (page.Scheme != Uri.UriSchemeHttp && page.Scheme != Uri.UriSchemeHttps))
        {
            LogUtil.LogWarning($"'{address}' is no page of the web");
            return;
        }
        ProcessStartInfo start = OperatingSystem.IsWindows() ? new(page.AbsoluteUri) { UseShellExecute = true }
            : new(OperatingSystem.IsMacOS() ? "open" : "xdg-open", [page.AbsoluteUri]);
        try
        {
            Process.Start(start)?.Dispose();
        }
        catch (Win32Exception error)
        {
            LogUtil.LogError($"No browser opens {page}: {error.Message}");
        }
    }

    /// <summary>Shows a notice on the desktop, where there is a service for that.</summary>
    public static Action<string, string> Notify { get; set; } = static (title, text) =>
    {
        LogUtil.Log($"Notice: {text}");
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            Process.Start(new ProcessStartInfo("notify-send", ["--", title, text]) { RedirectStandardError = true })?.Dispose();
        }
        catch (Win32Exception)
        {
            // No such program: the log has it.
        }
    };

    /// <summary>The folder itself, or where it can't be written a copy of it, for this run only: the game goes on.</summary>
    internal static string Writable(string folder)
    {
        try
        {
            OwnerOnly.MakeFolder(folder, $"{IdFile}*", $"{Preferences.FileName}*");
            using FileStream probe = File.Create(Path.Combine(folder, Path.GetRandomFileName()), 1, FileOptions.DeleteOnClose);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // The player can make room. Until then everything waits to be written.
            if (FileHelper.IsDiskFull(error)) return folder;
            LogUtil.LogError($"Progress and settings will be lost when the game ends: {folder} can't be written ({error.Message})");
            IsKept = false;
            string copy = Directory.CreateTempSubdirectory("hedgerow").FullName;
            World.Guard(() => FileHelper.CopyDirectory(folder, copy, goOn: true), "Copying the player's files");
            return copy;
        }
        return folder;
    }

    static string FindId(string file)
    {
        bool isRead = SavedRecord.TryReadText(file, out string? text);
        if (text?.Trim() is { Length: > 0 } known) return known;
        string made = Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(16));
        // One that can't be read now is not lost.
        if (isRead) FileHelper.WriteStringToFileAsync(file, made);
        return made;
    }

    static (string Language, string Country) FindLocale()
    {
        foreach (string setting in (string[])["LC_ALL", "LC_MESSAGES", "LANG"])
            if (Environment.GetEnvironmentVariable(setting) is [char a, char b, '_', char c, char d, ..]) return ($"{a}{b}", $"{c}{d}");
        if (!OperatingSystem.IsWindows()) return ("", "");
        // "de-CH", or "zh-Hans-CN": the country stands last.
        var name = new char[LocaleNameLength];
        int length = GetUserDefaultLocaleName(name, name.Length);
        string[] parts = new string(name, 0, Math.Max(length - 1, 0)).Split('-');
        return (parts[0], parts is [_, .., { Length: 2 } country] ? country : "");
    }

    /// <summary>Windows keeps the player's language and country in no variable, and the game's own texts need none of the system's cultures.</summary>
    [DllImport("kernel32", CharSet = CharSet.Unicode)]
    static extern int GetUserDefaultLocaleName([Out] char[] name, int length);

    static string UserFolder()
    {
        string folder = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);
        return folder.Length > 0 ? folder : AppContext.BaseDirectory;
    }
}
