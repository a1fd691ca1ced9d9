using System.Security.Cryptography;
using System.Text;

namespace Hedgerow;

/// <summary>A server as this machine knows it. Each has players of its own: when the game talks to another one,
/// who is known to the old server waits aside, with all progress, until that server is back.</summary>
/// <param name="address">Where it was asked.</param>
/// <param name="name">What it is called wherever it moves; none for one that can't prove it.</param>
/// <param name="isOwn">Whether the game has started it itself. It belongs to the game, and has whoever plays.</param>
sealed class KnownServer(string address, string? name, bool isOwn)
{
    const string Settings = "settings.json";

    /// <summary>Whether the server may know the machine by the id that was once told to all servers.</summary>
    readonly bool knowsMachine = !isOwn && !MemoryHelper.HasServerName() && !string.IsNullOrEmpty(UserDataManager.instance.UserData.UserId)
        && (MemoryHelper.GetServerURL() == address || Uri.TryCreate(address, UriKind.Absolute, out Uri? place) && place.IsLoopback);

    /// <summary>The game's own is somewhere else at each start, so its address names it for no longer than that.</summary>
    public string Name => name ?? (isOwn ? "" : address);

    /// <summary>The machine's id for this server alone: it is as good as a password, and whoever runs one server must not sign in at others.</summary>
    public string DeviceId => isOwn || (knowsMachine && name is null) ? CommonHelper.GetDeviceId() : IdFor(Name);

    /// <summary>The id by which it may know the machine from a time when it had no name; none otherwise.</summary>
    public string? FormerDeviceId =>
        name is null ? null : knowsMachine ? CommonHelper.GetDeviceId() : MemoryHelper.GetServerName() == address ? IdFor(address) : null;

    /// <summary>Whether the server has made the proof of the player's account. It opens nothing elsewhere, and nobody else may see it.</summary>
    public bool HasAccount => MemoryHelper.GetSocialServer() is { Length: > 0 } giver ? giver == Name || giver == address : isOwn || knowsMachine;

    /// <summary>Whether the player here belongs to another server. One that has only moved, or has lost its memory, is the same.</summary>
    public bool IsAnother
    {
        get
        {
            string before = MemoryHelper.GetServerName();
            if (isOwn || before == Name || MemoryHelper.GetServerURL() == address) return false;
            return Waiting is not null || before.Length > 0 && !string.IsNullOrEmpty(UserDataManager.instance.UserData.UserId);
        }
    }

    /// <summary>Where the player waits who belongs to this server. Earlier builds knew servers by their addresses.</summary>
    string? Waiting => new[] { Name, address }.Select(PlaceOf).FirstOrDefault(Directory.Exists);

    /// <summary>Whether a server may have requests sent to an address:
    /// to no other machine, which may stand in the player's home, and not past its own TLS.</summary>
    public static bool MaySend(string routerUrl, string address) =>
        !Uri.TryCreate(routerUrl, UriKind.Absolute, out Uri? router) || !Uri.TryCreate(address, UriKind.Absolute, out Uri? place)
        || place.Host == router.Host && (router.Scheme != Uri.UriSchemeHttps || place.Scheme is "https" or "wss");

    /// <summary>Puts the player's files aside, and takes those that belong to this server.</summary>
    public void TakeTurn()
    {
        try
        {
            string? back = Waiting;
            string aside = PlaceOf(MemoryHelper.GetServerName() is { Length: > 0 } before ? before : MemoryHelper.GetServerURL());
            if (Directory.Exists(Device.DataFolder))
            {
                Directory.CreateDirectory(Path.GetDirectoryName(aside)!);
                Directory.Move(Device.DataFolder, aside);
                FileHelper.WriteStringToFile(Path.Combine(aside, Settings), JsonHelper.SerializeObject(MemoryHelper.TakePlayer()));
            }
            if (back is not null)
            {
                Directory.Move(back, Device.DataFolder);
                if (SavedRecord.TryRead(Path.Combine(Device.DataFolder, Settings), out Dictionary<string, string>? settings))
                    MemoryHelper.BringPlayer(settings ?? []);
            }
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            LogUtil.LogError($"The player of another server can't be put aside, and goes on with that at {address}: {error.Message}");
        }
        Remember();
        Preferences.Save();
    }

    /// <summary>The player is known here from now on.</summary>
    public void Remember()
    {
        // Another server may still have to learn the machine's new id.
        if (isOwn && MemoryHelper.GetServerURL().Length > 0) return;
        if (!isOwn) MemoryHelper.SetServerURL(address);
        if (name is not null || !knowsMachine) MemoryHelper.SetServerName(isOwn ? "" : Name);
    }

    static string IdFor(string server) =>
        Convert.ToHexStringLower(HMACSHA256.HashData(Encoding.UTF8.GetBytes(CommonHelper.GetDeviceId()), Encoding.UTF8.GetBytes(server)));

    static string PlaceOf(string server) => Path.Combine(Device.HomeFolder, "players", Util.GetMd5EncryptStr(server));
}
