using System.Runtime.InteropServices;
using System.Text.Json.Serialization;

namespace Hedgerow;

[JsonConverter(typeof(JsonStringEnumConverter<EBuildPlatform>))]
public enum EBuildPlatform { apk, aab, ipa, exe, app }

[JsonConverter(typeof(JsonStringEnumConverter<EServerType>))]
public enum EServerType { debug, local, awstest, release }

/// <summary>What differs between builds of the game, read from content/data/builtin/gameconfig.json.
/// Debug builds lay gameconfig.debug.json, beside this file, over it.</summary>
public sealed class GameConfig
{
    static readonly Lock reading = new();
    static GameConfig? _instance;

    /// <summary>The version that servers are told.</summary>
    public string VersionName = "1.0.0";
    public string VersionCode = "100000";
    public string PackageName = "";

    /// <summary>Name of the log's level while the player's settings name none.</summary>
    public string LogLevel = "";

    /// <summary>Where the game asks for the addresses of all requests.</summary>
    public string RouterUrl = "";
    public string WebSocketUrl = "";

    /// <summary>Who is asked for the time; nobody while it is empty.</summary>
    public string TimeServer = "";
    public bool EnableAds;

    /// <summary>Whether the game may use the network at all.</summary>
    public bool EnableNetwork;

    /// <summary>Whether the game asks its server at every start if it must be updated, and goes no further then.
    /// A server that was started with "--oldest 1.2.0" says who is too old.</summary>
    public bool EnableUpdateCheck;

    /// <summary>Analytics: whether the game notes what players do, in the game's folder, and by its server. The page about data must say so then.</summary>
    public bool EnableReports;

    /// <summary>Whether the panel for developers opens.</summary>
    public bool EnableGoldenFinger;

    /// <summary>Where that panel fetches a level from unless it is told another address.</summary>
    public string LevelUrl = "";

    /// <summary>Whether the dessert kitchen is open, which players do not see yet.
    /// The server's next list of events brings it or takes it away: its row in content/server/calendar.json says is_draft,
    /// and with theme how it is dressed.</summary>
    public bool EnableKitchen;
    public string Channel = "";
    public string AppName = "";
    public EBuildPlatform Platform;
    public EServerType ServerType;

    /// <summary>The page where the game can be had; none for builds without one.</summary>
    public string StoreUrl = "";

    /// <summary>The pages with the terms of use and with what the game does with data; none for builds without them.</summary>
    public string TermsUrl = "", PrivacyUrl = "";

    /// <summary>The page with answers to common questions; none for builds without one.</summary>
    public string HelpUrl = "";

    /// <summary>Where the picture of a player of a social network is found, with "{0}" for the player's id there; none for builds without one.</summary>
    public string PictureUrl = "";

    /// <summary>What the key of the configuration tables is made of. The build reads it from the same text.</summary>
    public string TableKeyText = "";

    /// <summary>Whether this build talks to a server elsewhere, and not to one of its own.</summary>
    public bool HasServer => EnableNetwork && RouterUrl.Length > 0;

    /// <summary>The configuration of this build. At the start the main thread and the worker that opens the tables ask for it at once.</summary>
    public static GameConfig Current
    {
        get
        {
            if (_instance is not null) return _instance;
            lock (reading) return _instance ?? Load();
        }
        internal set => _instance = value;
    }

    static GameConfig Load()
    {
        if (GameManager.BuiltIn.Load<DataAsset>(PathTool.GameConfigNameWithoutExtension) is not { } text)
        {
            LogUtil.LogError($"There is no '{PathTool.GameConfigNameWithoutExtension}' among the built-in data. Build the content again.");
            return null!;
        }
        _instance = Read(text.Text, Development());
        LogUtil.Log($"Version {_instance?.VersionName} for {_instance?.Platform} on {RuntimeInformation.OSDescription}");
        return _instance!;
    }

    /// <summary>What developers have otherwise than players. Only debug builds carry it.</summary>
    static string? Development()
    {
        using Stream? file = typeof(GameConfig).Assembly.GetManifestResourceStream(PathTool.GameConfigNameWithoutExtension);
        return file is null ? null : new StreamReader(file).ReadToEnd();
    }

    /// <summary>Reads a configuration and lays the values of another over it.</summary>
    internal static GameConfig? Read(string shipped, string? over)
    {
        if (over is null || JsonHelper.DeserializeObject<Dictionary<string, object>>(shipped) is not { } values)
            return JsonHelper.DeserializeObject<GameConfig>(shipped);
        foreach ((string name, object value) in JsonHelper.DeserializeObject<Dictionary<string, object>>(over) ?? []) values[name] = value;
        return JsonHelper.DeserializeObject<GameConfig>(JsonHelper.SerializeObject(values));
    }
}
