namespace Hedgerow;

/// <summary>Each server knows its own players.
/// When a build talks to another one, who is known to the old server waits aside, with all progress, until that server is back.</summary>
static class ServerPlayers
{
    const string Settings = "settings.json";

    /// <summary>Sees to it that the player's files are those that belong to this build's server.</summary>
    public static void Choose(GameConfig config)
    {
        string now = NameOf(config.RouterUrl), before = NameOf(MemoryHelper.GetServerURL());
        if (!config.EnableNetwork || now.Length == 0 || now == before) return;
        if (!SavedRecord.TryRead(PathTool.UserDataPath, out UserData? player)) return;
        try
        {
            bool isKnown = before.Length > 0 && !string.IsNullOrEmpty(player?.UserId);
            if (isKnown || Directory.Exists(PlaceOf(now))) Exchange(PlaceOf(before), PlaceOf(now));
            MemoryHelper.SetServerURL(now);
            Preferences.Save();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            LogUtil.LogError($"The player of the server '{before}' can't be put aside, and goes on with '{now}': {error.Message}");
        }
    }

    static void Exchange(string aside, string back)
    {
        if (Directory.Exists(Device.DataFolder))
        {
            Directory.CreateDirectory(Path.GetDirectoryName(aside)!);
            Directory.Move(Device.DataFolder, aside);
            FileHelper.WriteStringToFile(Path.Combine(aside, Settings), JsonHelper.SerializeObject(MemoryHelper.TakePlayer()));
        }
        if (!Directory.Exists(back)) return;
        Directory.Move(back, Device.DataFolder);
        if (SavedRecord.TryRead(Path.Combine(Device.DataFolder, Settings), out Dictionary<string, string>? settings))
            MemoryHelper.BringPlayer(settings ?? []);
    }

    /// <summary>A server on this very machine is none of its own: it changes its address with every start.</summary>
    static string NameOf(string address) => Uri.TryCreate(address, UriKind.Absolute, out Uri? place) && !place.IsLoopback ? address : "";

    static string PlaceOf(string server) => Path.Combine(Device.HomeFolder, "players", Util.GetMd5EncryptStr(server));
}
