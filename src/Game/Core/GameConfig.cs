using System.Runtime.InteropServices;
using System.Text.Json.Serialization;

namespace Hedgerow;

[JsonConverter(typeof(JsonStringEnumConverter<EBuildPlatform>))]
public enum EBuildPlatform { apk, aab, ipa, exe, app }

[JsonConverter(typeof(JsonStringEnumConverter<EServerType>))]
public enum EServerType { debug, local, awstest, release }

/// <summary>The build configuration, read from content/data/builtin/gameconfig.json.
/// In debug builds, the values of gameconfig.debug.json, next to this file, override it.</summary>
public sealed class GameConfig
{
    static readonly Lock reading = new();
    static GameConfig? _instance;

    /// <summary>The version reported to servers.</summary>
    public string VersionName = "1.0.0";
    public string VersionCode = "100000";
    public string PackageName = "";

    /// <summary>The name of the log level, unless the player's settings name another.</summary>
    public string LogLevel = "";

    /// <summary>The address that returns the addresses of all other requests.</summary>
    public string RouterUrl = "";
    public string WebSocketUrl = "";

    /// <summary>If the server returns addresses that only work in its own network: the part to replace, like "10.0.0.5:8700",
    /// and what replaces it, like "dev.example.org:8700". Without "http://", so that the address of the WebSocket is replaced too.
    /// Empty to use all addresses as they are.</summary>
    public string InternalServer = "", InternalServerName = "";

    /// <summary>The address of the NTP server; empty to disable time requests.</summary>
    public string TimeServer = "";
    public bool EnableAds;

    /// <summary>Whether the game may use the network.</summary>
    public bool EnableNetwork;

    /// <summary>Whether the game asks its server at every start if an update is required, and stops there if so.
    /// The server's option "--oldest 1.2.0" sets the oldest version that it accepts.</summary>
    public bool EnableUpdateCheck;

    /// <summary>Whether analytics events are recorded, in the game's folder and by its server. If so, the privacy page must mention it.</summary>
    public bool EnableReports;

    /// <summary>Whether the developer panel is available.</summary>
    public bool EnableGoldenFinger;

    /// <summary>The default address from which the developer panel downloads a level.</summary>
    public string LevelUrl = "";

    /// <summary>The address from which the developer panel downloads newer bundles; empty to disable this.</summary>
    public string BundleUrl = "";

    /// <summary>Whether the dessert kitchen event is enabled, which is not released yet.
    /// A change takes effect with the server's next event list. In content/server/calendar.json, the event is marked
    /// with is_draft, and theme sets its look.</summary>
    public bool EnableKitchen;
    public string Channel = "";
    public string AppName = "";
    public EBuildPlatform Platform;
    public EServerType ServerType;

    /// <summary>The game's page in the store; empty for builds without one.</summary>
    public string StoreUrl = "";

    /// <summary>The pages with the terms of use and the privacy policy; empty for builds without them.</summary>
    public string TermsUrl = "", PrivacyUrl = "";

    /// <summary>The FAQ page, where "{0}" is the code of the player's language, such as "pt"; empty for builds without one.</summary>
    public string HelpUrl = "";

    /// <summary>The server that finds the country of the machine's network address, such as "https://example.com".
    /// If it is empty, the country comes from the system's settings.</summary>
    public string CountryServer = "";

    /// <summary>The address of a player's picture in a social network, where "{0}" is the player's id there; empty for builds without one.</summary>
    public string PictureUrl = "";

    /// <summary>The text from which the encryption key of the configuration tables is derived. The build reads the same text.</summary>
    public string TableKeyText = "";

    /// <summary>Whether this build connects to a remote server instead of starting its own.</summary>
    public bool HasServer => EnableNetwork && RouterUrl.Length > 0;

    /// <summary>The main values, one per line; empty while logging is off.</summary>
    public override string ToString()
    {
        if (!LogUtil.CanShowLog()) return "";
        (string Name, object Value)[] values =
        [
            (nameof(VersionName), VersionName), (nameof(VersionCode), VersionCode), (nameof(PackageName), PackageName), (nameof(LogLevel), LogLevel),
            (nameof(RouterUrl), RouterUrl), (nameof(WebSocketUrl), WebSocketUrl), (nameof(EnableAds), EnableAds), (nameof(EnableNetwork), EnableNetwork),
            (nameof(EnableGoldenFinger), EnableGoldenFinger), (nameof(Channel), Channel), (nameof(AppName), AppName), (nameof(Platform), Platform),
            (nameof(ServerType), ServerType),
        ];
        return string.Concat(values.Select(static item => $"{item.Name} = {item.Value} \n"));
    }

    /// <summary>The configuration of this build. Thread-safe, because the main thread and the worker that reads the tables both need it at the start.</summary>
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
        LogUtil.Log($"Running on {RuntimeInformation.OSDescription} with\n{_instance}");
        return _instance!;
    }

    /// <summary>The overrides for developers. Only debug builds contain them.</summary>
    static string? Development()
    {
        using Stream? file = typeof(GameConfig).Assembly.GetManifestResourceStream(PathTool.GameConfigNameWithoutExtension);
        return file is null ? null : new StreamReader(file).ReadToEnd();
    }

    /// <summary>Reads a configuration and applies the overrides of another.</summary>
    internal static GameConfig? Read(string shipped, string? over)
    {
        if (over is null || JsonHelper.DeserializeObject<Dictionary<string, object>>(shipped) is not { } values)
            return JsonHelper.DeserializeObject<GameConfig>(shipped);
        foreach ((string name, object value) in JsonHelper.DeserializeObject<Dictionary<string, object>>(over) ?? []) values[name] = value;
        return JsonHelper.DeserializeObject<GameConfig>(JsonHelper.SerializeObject(values));
    }
}
