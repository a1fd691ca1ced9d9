using System.Security.Cryptography;
using System.Text;

namespace Hedgerow;

/// <summary>The identity of a server, and of the player there. Each server has its own players: when the game connects to another server,
/// the current player's files are set aside, with all progress, until the game returns to the old one.</summary>
/// <param name="address">The address at which the server was found.</param>
/// <param name="name">The server's name, which stays the same if its address changes; null if the server can't prove it.</param>
/// <param name="isOwn">Whether the game has started this server itself. It then accepts whichever player is using the game.</param>
sealed class KnownServer(string address, string? name, bool isOwn)
{
    const string Settings = "settings.json";

    /// <summary>The server's name, or its address if it has none. Empty for the game's own server, whose address changes at each start.</summary>
    public string Name => name ?? (isOwn ? "" : address);

    /// <summary>The device id for this server only. It works like a password, so each server gets another one.
    /// A malicious server can still obtain it by relaying this server's proof of identity.</summary>
    public string DeviceId => isOwn ? CommonHelper.GetDeviceId()
        : Convert.ToHexStringLower(HMACSHA256.HashData(Encoding.UTF8.GetBytes(CommonHelper.GetDeviceId()), Encoding.UTF8.GetBytes(Name)));

    /// <summary>Whether this server has issued the token of the player's account. The token is useless elsewhere, and no other server may see it.</summary>
    public bool HasAccount => MemoryHelper.GetSocialServer() == Name;

    /// <summary>Whether the current player belongs to another server. A server that has moved or lost its data still counts as the same.</summary>
    public bool IsAnother
    {
        get
        {
            string before = MemoryHelper.GetServerName();
            if (isOwn || before == Name || MemoryHelper.GetServerURL() == address) return false;
            return Directory.Exists(FolderOf(Name)) || before.Length > 0 && !string.IsNullOrEmpty(UserDataManager.instance.UserData.UserId);
        }
    }

    /// <summary>Whether a server may direct requests to an address. The host must be the same, because other machines may be in the player's
    /// home network, and a server that uses TLS can't direct requests to an address without it.</summary>
    public static bool IsAllowedAddress(string routerUrl, string address) =>
        !Uri.TryCreate(routerUrl, UriKind.Absolute, out Uri? router) || !Uri.TryCreate(address, UriKind.Absolute, out Uri? place)
        || place.Host == router.Host && (router.Scheme != Uri.UriSchemeHttps || place.Scheme is "https" or "wss");

    /// <summary>Sets the current player's files aside and restores those of this server's player.</summary>
    public void SwitchPlayerFiles()
    {
        try
        {
            string aside = FolderOf(MemoryHelper.GetServerName()), back = FolderOf(Name);
            if (Directory.Exists(Device.DataFolder))
            {
                Directory.CreateDirectory(Path.GetDirectoryName(aside)!);
                Directory.Move(Device.DataFolder, aside);
                FileHelper.WriteStringToFile(Path.Combine(aside, Settings), JsonHelper.SerializeObject(MemoryHelper.RemovePlayerSettings()));
            }
            if (Directory.Exists(back))
            {
                Directory.Move(back, Device.DataFolder);
                if (ProtectedFile.TryRead(Path.Combine(Device.DataFolder, Settings), out Dictionary<string, string>? settings))
                    MemoryHelper.RestorePlayerSettings(settings ?? []);
            }
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            LogUtil.LogError($"Can't store the player of the previous server separately, so {address} gets the same player: {error.Message}");
        }
        Remember();
        Preferences.Save();
    }

    /// <summary>Stores this server as the one that the current player belongs to, unless it is the game's own.</summary>
    public void Remember()
    {
        if (isOwn) return;
        MemoryHelper.SetServerURL(address);
        MemoryHelper.SetServerName(Name);
    }

    static string FolderOf(string server) => Path.Combine(Device.HomeFolder, "players", Util.GetMd5EncryptStr(server));
}
