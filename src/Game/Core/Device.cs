using System.ComponentModel;
using System.Diagnostics;
using System.Runtime.InteropServices;
using System.Security.Cryptography;

namespace Hedgerow;

/// <summary>The services of the machine other than window and sound: time, folders, identity. Tests can replace them.</summary>
public static class Device
{
    const string IdFile = "device.id", RunningFile = "running";
    const int WindowsSharing = 32, LinuxSharing = 11, MacSharing = 35;

    /// <summary>The maximum length of a Windows locale name (LOCALE_NAME_MAX_LENGTH).</summary>
    const int LocaleNameLength = 85;

    static string? home, id;
    static FileStream? running;
    static SteadyClock? steady;

    /// <summary>The machine's clocks, the source of all time in the game. For anything with a time limit, use a <see cref="SteadyClock"/>.</summary>
    public static TimeProvider Clock
    {
        get;
        set
        {
            field = value;
            steady = null;
        }
    } = new MachineClock();

    /// <summary>The game's folder on this machine.</summary>
    public static string HomeFolder
    {
        get => home ??= Private(Path.Combine(UserFolder(), "Hedgerow"));
        set => (home, id) = (value, null);
    }

    /// <summary>The player's files. Everything in this folder is deleted with the player's data.</summary>
    public static string DataFolder => Path.Combine(HomeFolder, "data");

    /// <summary>The player's picture folder.</summary>
    public static string PictureFolder { get; set; } =
        Environment.GetFolderPath(Environment.SpecialFolder.MyPictures, Environment.SpecialFolderOption.DoNotVerify);

    /// <summary>The content that ships with the game; read-only.</summary>
    public static string ContentFolder { get; } = Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>The current UTC time in seconds since 1970.</summary>
    public static long UnixTime => (steady ??= new SteadyClock()).Seconds;

    /// <summary>A random id that stays the same on this machine, even after the player's data is deleted.
    /// Guests sign in with it, so it must never be logged.</summary>
    public static string UniqueId => id ??= FindId(Path.Combine(HomeFolder, IdFile));

    /// <summary>The language and country from the system's settings, such as "pt" and "BR"; empty if not set.</summary>
    public static (string Language, string Country) Locale { get; set; } = FindLocale();

    /// <summary>Locks the player's files for this process. False if another instance has locked them: two would overwrite each other's progress.</summary>
    public static bool TryLockFiles()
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
                // The lock file was left by another user who once ran the game in this folder.
                File.Delete(file);
                running = Take(file);
            }
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // Only a sharing violation means another instance. Any other error, such as a read-only folder, would block the game forever.
            return (error.HResult & 0xFFFF) is not (WindowsSharing or LinuxSharing or MacSharing);
        }

        static FileStream Take(string file) => new(file, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
    }

    /// <summary>Deletes all of the player's files. Symbolic links are removed, but not their targets.</summary>
    public static void DeleteData() => FileHelper.DeleteFolder(DataFolder);

    /// <summary>Opens a web page in the default browser.</summary>
    public static void OpenPage(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out Uri? page) || (page.Scheme != Uri.UriSchemeHttp && page.Scheme != Uri.UriSchemeHttps))
        {
            LogUtil.LogWarning($"'{address}' is not a web address");
            return;
        }
        Browse(page);
    }

    /// <summary>Shows a web page in the default browser. The address is an argument of its own, so that it can't change the command.</summary>
    public static Action<Uri> Browse { get; set; } = static page =>
    {
        ProcessStartInfo start = OperatingSystem.IsWindows() ? new(page.AbsoluteUri) { UseShellExecute = true }
            : new(OperatingSystem.IsMacOS() ? "open" : "xdg-open", [page.AbsoluteUri]);
        try
        {
            Process.Start(start)?.Dispose();
        }
        catch (Win32Exception error)
        {
            LogUtil.LogError($"Can't open {page} in a browser: {error.Message}");
        }
    };

    /// <summary>Shows a desktop notification, if the system has a service for that. Returns an action that removes it again, where possible.</summary>
    public static Func<string, string, Action> Notify { get; set; } = static (title, text) =>
    {
        LogUtil.Log($"Notice: {text}");
        Task<string?> id = ShowNotice(title, text);
        return () => _ = RemoveNotice(id);
    };

    /// <summary>Creates a folder that only the player can read, and returns it. <see cref="SaveMonitor"/> tells the player if it can't be written.</summary>
    internal static string Private(string folder)
    {
        World.Guard(() => PrivateFiles.CreateFolder(folder, $"{IdFile}*", $"{Preferences.FileName}*"), $"Creating the folder '{folder}'");
        return folder;
    }

    /// <summary>Returns the ID of the notification, or null if the system does not return one.</summary>
    static async Task<string?> ShowNotice(string title, string text) =>
        // Older versions of the program can't print the ID, and then show nothing.
        await NotifySend("--print-id", "--", title, text) ?? await NotifySend("--", title, text);

    /// <summary>Replaces a notification by one that disappears at once, because there is no command to remove one.</summary>
    static async Task RemoveNotice(Task<string?> shown)
    {
        if (await shown is { Length: > 0 } id) await NotifySend("--replace-id", id, "--expire-time", "1", "--", GameConfig.Current.AppName);
    }

    /// <summary>Runs the program for desktop notifications and returns its output, or null if it has failed.</summary>
    static async Task<string?> NotifySend(params string[] arguments)
    {
        if (!OperatingSystem.IsLinux()) return null;
        try
        {
            var start = new ProcessStartInfo("notify-send", arguments) { RedirectStandardOutput = true, RedirectStandardError = true };
            using Process run = Process.Start(start)!;
            string output = await run.StandardOutput.ReadToEndAsync();
            await run.WaitForExitAsync();
            return run.ExitCode == 0 ? output.Trim() : null;
        }
        catch (Win32Exception)
        {
            // The program is not installed. The text is in the log.
            return null;
        }
    }

    static string FindId(string file)
    {
        bool isRead = ProtectedFile.TryReadText(file, out string? text);
        if (text?.Trim() is { Length: > 0 } known) return known;
        string made = Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(16));
        // If the existing id can't be read right now, keep its file.
        if (isRead) FileHelper.WriteStringToFileAsync(file, made);
        return made;
    }

    static (string Language, string Country) FindLocale()
    {
        foreach (string setting in (string[])["LC_ALL", "LC_MESSAGES", "LANG"])
            if (Environment.GetEnvironmentVariable(setting) is [char a, char b, '_', char c, char d, ..]) return ($"{a}{b}", $"{c}{d}");
        if (!OperatingSystem.IsWindows()) return ("", "");
        // "de-CH" or "zh-Hans-CN": the country comes last.
        var name = new char[LocaleNameLength];
        int length = GetUserDefaultLocaleName(name, name.Length);
        string[] parts = new string(name, 0, Math.Max(length - 1, 0)).Split('-');
        return (parts[0], parts is [_, .., { Length: 2 } country] ? country : "");
    }

    /// <summary>Windows has no environment variable for the locale, and the game runs in invariant globalisation mode, which lacks CultureInfo data.</summary>
    [DllImport("kernel32", CharSet = CharSet.Unicode)]
    static extern int GetUserDefaultLocaleName([Out] char[] name, int length);

    static string UserFolder()
    {
        string folder = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);
        return folder.Length > 0 ? folder : AppContext.BaseDirectory;
    }
}
