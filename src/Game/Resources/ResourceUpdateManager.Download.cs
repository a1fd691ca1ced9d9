using System.Collections;
using System.Security.Cryptography;

namespace Hedgerow;

/// <summary>Downloads newer bundles. The next start uses them, but only if all of them have arrived intact.
/// To offer some, serve the folder content/AssetBundles of a newer build as static files, and set <see cref="GameConfig.BundleUrl"/> to its address.</summary>
public sealed partial class ResourceUpdateManager
{
    const float Megabyte = 1_000_000;

    /// <summary>The longest time without any data before a download fails.</summary>
    static readonly TimeSpan MaxPause = TimeSpan.FromSeconds(10);

    readonly string _abServerUrl = GameConfig.Current.BundleUrl.TrimEnd('/');
    BundleSet? _localABConfig;
    int _serverResVersion;
    float _received, _expected;

    /// <summary>The result of the last download, for developers; empty if there was none.</summary>
    public string DownloadResult { get; private set; } = "";

    /// <summary>Downloads the bundles that differ from those in use, and shows the progress on the launch page.</summary>
    public IEnumerator AnalyzeABUpdate()
    {
        var launch = (MyGameInitializer)GameManager.instance.Initializer;
        if (launch.LaunchBg is not null) yield break;
        launch.ShowLaunchBg(true, (int)EWindowType.Top, launchType: ELaunchWindowType.Download);
        using IDisposable blocked = GameManager.instance.Window.Block(this);
        DownloadResult = "failed";
        (_received, _expected) = (0, 0);
        HttpTransport transport = GameManager.instance.Http.Transport;
        Task work = Task.Run(() => DownloadABUpdate(transport));
        while (!work.IsCompleted)
        {
            // The files are slightly larger than in the list, which only counts their contents.
            launch.LaunchBg?.ShowDownload(_expected > 0 ? Math.Min(_received / _expected, 1) : 0);
            yield return null;
        }
        if (File.Exists(BundleSet.NextList)) MemoryHelper.SetResVersion($"{_serverResVersion}");
        launch.ShowLaunchBg(false);
    }

    /// <summary>Downloads the list of bundles, those that have changed, and then saves the list.</summary>
    async Task DownloadABUpdate(HttpTransport transport)
    {
        try
        {
            if (_abServerUrl.Length == 0) throw new InvalidDataException("BundleUrl is not set in the configuration");
            if (!transport.HasNetwork(_abServerUrl)) throw new IOException("there is no network connection");
            LoadLocalABConfig();
            ABConfig newest = await DownloadList(transport);
            // It replaces an earlier download that no start has installed yet.
            FileHelper.DeleteFolder(BundleSet.NextFolder);
            Directory.CreateDirectory(BundleSet.NextFolder);
            if (newest.BundleInfoList.Values.ToHashSet().SetEquals(_localABConfig!.List.BundleInfoList.Values))
            {
                DownloadResult = "up to date";
                return;
            }
            // A bundle may have returned to its installed version.
            Dictionary<string, SingleBundleInfo> changed = CommonHelper.GetChangedBundleInfo(
                CommonHelper.GetChangedBundleInfo(newest.BundleInfoList, _localABConfig.Installed), _localABConfig.List.BundleInfoList);
            _expected = changed.Values.Sum(static bundle => bundle.size) * Megabyte;
            foreach (SingleBundleInfo bundle in changed.Values) await DownloadBundle(transport, bundle);
            SaveABConfig(newest);
            DownloadResult = "restart to use";
        }
        catch (Exception error)
        {
            LogUtil.LogWarning($"No newer bundles from '{_abServerUrl}': {error.Message}");
        }
    }

    void LoadLocalABConfig() => _localABConfig = BundleSet.Current ?? throw new InvalidDataException("the installed list is missing");

    async Task<ABConfig> DownloadList(HttpTransport transport)
    {
        HttpReply reply = await transport.Get($"{_abServerUrl}/{PathTool.ABConfigName}", MaxPause);
        if (reply.Result != EHttpRequestResult.Success) throw new IOException("their list can't be downloaded");
        ABConfig list = JsonHelper.DeserializeObject<ABConfig>(System.Text.Encoding.UTF8.GetString(reply.Data))
            ?? throw new InvalidDataException("their list can't be read");
        if (!list.HasValidNames) throw new InvalidDataException("their list contains invalid names");
        // Other versions of the game may have templates for classes that this one lacks.
        if (list.AppVersion != _localABConfig!.AppVersion) throw new InvalidDataException($"they are for version {list.AppVersion} of the game");
        if (_localABConfig.Installed.Keys.FirstOrDefault(name => !list.BundleInfoList.ContainsKey(name)) is { } missing)
            throw new InvalidDataException($"their list lacks {missing}");
        return list;
    }

    /// <summary>Downloads a bundle and checks it.</summary>
    async Task DownloadBundle(HttpTransport transport, SingleBundleInfo bundle)
    {
        string file = Path.Combine(BundleSet.NextFolder, bundle.bundleName);
        using (FileStream to = File.Create(file))
        {
            if (!await transport.Download($"{_abServerUrl}/{bundle.bundleName}", to, MaxPause, length => _received += length))
                throw new IOException($"{bundle.bundleName} can't be downloaded");
        }
        using (FileStream content = File.OpenRead(file))
        {
            if (Convert.ToHexStringLower(SHA256.HashData(content)) != bundle.fileHash)
                throw new InvalidDataException($"{bundle.bundleName} does not match its hash");
        }
        var opened = Bundle.Open(file);
        try
        {
            if (!ConfigUtil.CanRead(opened)) throw new InvalidDataException($"the tables in {bundle.bundleName} are signed with another key");
        }
        finally
        {
            opened.Close();
        }
    }

    /// <summary>Completes the download: from now on, the next start installs it.</summary>
    static void SaveABConfig(ABConfig list)
    {
        list.installedHash = BundleSet.InstalledHash;
        FileHelper.WriteStringToFile(BundleSet.NextList, JsonHelper.SerializeObject(list));
    }
}
