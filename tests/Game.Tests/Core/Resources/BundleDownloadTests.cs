/*
 * Offers bundles on an HTTP listener of this machine, lets the update manager of the game fetch
 * them and checks from which folder the game reads afterwards. Offer enters a file and its hash
 * into the dictionary and the list that Serve answers from, Download runs one update to its end,
 * and Restart starts the game that may use the result. Serve runs in a task of its own, so each
 * test changes files, list and cutOff before it calls Download.
 */
using System.Net;
using System.Security.Cryptography;

namespace Hedgerow.Tests;

/// <summary>Downloads bundles from a local web server, and restarts the game.</summary>
public sealed class BundleDownloadTests : IDisposable
{
    const string Mail = "mail.ab", BuiltIn = "builtin.ab";

    readonly LocalListener listener = new();
    readonly Dictionary<string, byte[]> files = [];
    /// <summary>
    /// The list that the server sends. It starts as a copy of the shipped one, so bundles that
    /// weren't offered anew count as unchanged.
    /// </summary>
    readonly ABConfig list;
    /// <summary>
    /// Not readonly, because Restart replaces it with the game that follows.
    /// </summary>
    TestGame game = new();

    /// <summary>The file during which the connection breaks.</summary>
    string? cutOff;

    public BundleDownloadTests()
    {
        GameConfig.Current.BundleUrl = $"http://{listener.Address}";
        listener.Http.Start();
        Task.Run(Serve);
        list = JsonHelper.DeserializeObject<ABConfig>(File.ReadAllText(Path.Combine(PathTool.AssetBundlePath, PathTool.ABConfigName)))!;
        // The bytes are those of the shipped bundles; only the version in the list differs, which
        // is enough for the game to download them.
        foreach (string bundle in (string[])[Mail, BuiltIn]) Offer(bundle, File.ReadAllBytes(Path.Combine(PathTool.AssetBundlePath, bundle)));
        game.GoHome(passed: 20);
    }

    public void Dispose()
    {
        listener.Dispose();
        game.Dispose();
    }

    [Fact]
    public void Newer_bundles_are_used_from_the_next_start_on_until_the_game_is_updated()
    {
        Assert.Equal("restart to use", Download());
        // The running game keeps the bundles it has opened, so a finished download shows only
        // after a restart.
        Assert.False(IsDownloaded(Mail));
        Restart();
        Assert.True(IsDownloaded(Mail));
        Assert.True(IsDownloaded(BuiltIn));
        // The asset bundle that GameManager holds itself comes from the shipped folder even though
        // a newer builtin.ab is open as well.
        Assert.Equal(PathTool.AssetBundlePath, Path.GetDirectoryName(GameManager.BuiltIn.Path));
        Assert.Equal("up to date", Download());

        // Another installation has another list.
        ABConfig stored = JsonHelper.DeserializeObject<ABConfig>(File.ReadAllText(PathTool.ABConfigPath_Persistent))!;
        // A stored list that belongs to another installation makes the next start drop the
        // downloads and delete their folder.
        stored.installedHash = "older";
        File.WriteAllText(PathTool.ABConfigPath_Persistent, JsonHelper.SerializeObject(stored));
        Restart();
        Assert.False(IsDownloaded(Mail));
        Assert.False(Directory.Exists(PathTool.DownloadAssetBundlePath_Save));
    }

    [Fact]
    public void Bundles_that_depend_on_a_missing_one_are_never_used()
    {
        string file = Path.GetTempFileName();
        var bundle = new BundleWriter();
        // The new manifest names evil.ab, which this test doesn't offer. The download still
        // succeeds; it is the next start that turns down the whole set, including a mail.ab that
        // is intact.
        bundle.Add(AssetKind.Manifest, AssetBundleLoader.ASSETBUNDLEMANIFEST_NAME, "common.ab\nevil.ab\n"u8.ToArray());
        bundle.Save(file);
        Offer(PathTool.BundleSaveDirName, File.ReadAllBytes(file));
        File.Delete(file);
        Assert.Equal("restart to use", Download());
        Restart();
        Assert.False(IsDownloaded(Mail));
    }

    [Theory]
    [InlineData("hash", "mail.ab does not match its hash")]
    [InlineData("connection", "mail.ab can't be downloaded")]
    [InlineData("name", "their list contains invalid names")]
    [InlineData("version", "they are for version 9.0 of the game")]
    [InlineData("missing", "their list lacks home.ab")]
    [InlineData("format", "mail.ab is not a bundle of this version: build the content again")]
    [InlineData("key", "the tables in mail.ab are signed with another key")]
    public void A_failed_download_changes_nothing(string fault, string reason)
    {
        switch (fault)
        {
            // Flipping one bit keeps the length but changes the SHA-256, while the list still has
            // the hash of the original bytes.
            case "hash": files[Mail][^1] ^= 1; break;
            case "connection": cutOff = Mail; break;
            // The file is stored under both names because a URL with "../evil.ab" is shortened to
            // "/evil.ab". The server could therefore deliver it, and only the check of names keeps
            // it out.
            case "name": Offer("../evil.ab", files["evil.ab"] = files[Mail]); break;
            case "version": list.AppVersion = "9.0"; break;
            case "missing": list.BundleInfoList.Remove("home.ab"); break;
            // Offer enters the matching hash for these bytes, so the check of hashes passes and
            // the check of the format has to catch them. The same holds for the foreign table
            // below.
            case "format": Offer(Mail, new byte[100]); break;
            default: Offer(Mail, WithForeignTable()); break;
        }
        Assert.Equal("failed", Download());
        Assert.Contains(game.Lines, line => line.EndsWith(reason));
        // Searches the whole folder of the game, since "../" would place the file outside the
        // folder of downloads.
        Assert.Empty(Directory.GetFiles(game.Folder, "evil.ab", SearchOption.AllDirectories));
        Restart();
        Assert.False(IsDownloaded(Mail));
        // An update counts as a whole: builtin.ab is not used either, although the fault may lie
        // in mail.ab alone.
        Assert.False(IsDownloaded(BuiltIn));
    }

    static byte[] WithForeignTable()
    {
        // The table is encrypted with the game's own cipher but signed with a new key, so the
        // signature is the only thing wrong with it.
        using var rsa = RSA.Create(1024);
        using Aes cipher = SignedFile.CipherOf(GameConfig.Current.TableKeyText);
        string file = Path.GetTempFileName();
        var bundle = new BundleWriter();
        FileEncoder.Use(new RsaKey(rsa.ToXmlString(true)), cipher);
        bundle.Add(AssetKind.Data, "ConfigGlobal_TableData", FileEncoder.Encode([1])!);
        // The encoder keeps its keys in shared state, so they are removed as soon as the table is
        // encoded.
        FileEncoder.Use(null, null);
        bundle.Save(file);
        byte[] data = File.ReadAllBytes(file);
        File.Delete(file);
        return data;
    }

    /// <summary>Adds a new version of a bundle to the server.</summary>
    void Offer(string bundle, byte[] data)
    {
        files[bundle] = data;
        // The hash is computed from the data given here. A test that wants a mismatch has to
        // change the entry in files afterwards.
        list.BundleInfoList[bundle] = new SingleBundleInfo
        {
            bundleName = bundle, bundleHash128 = "newer", fileHash = Convert.ToHexStringLower(SHA256.HashData(data)),
        };
    }

    string Download()
    {
        // The routine advances only while the game runs, so the game is stepped until it is done.
        // The result is a text such as "restart to use", "up to date" or "failed".
        ResourceUpdateManager updates = ResourceUpdateManager.instance;
        Routine download = updates.Run(updates.AnalyzeABUpdate());
        game.RunUntil(() => download.IsDone);
        return updates.DownloadResult;
    }

    void Restart()
    {
        // The new game is created from the old one, so downloads and stored lists carry over;
        // quitting first ends the old game's use of them.
        game.Quit();
        game = new TestGame(game);
        game.GoHome(passed: 20);
    }

    /// <summary>Whether the game reads a bundle from the folder of downloads.</summary>
    bool IsDownloaded(string bundle)
    {
        // The page is loaded first so that mail.ab is among the open bundles. Single then fails if
        // the bundle isn't open or is open twice.
        Assert.NotNull(ResourceManager.instance.LoadAsset<Template>("Page_Email"));
        string path = game.World.Assets.Open.Single(open => Path.GetFileName(open.Path) == bundle).Path;
        return path == Path.Combine(PathTool.DownloadAssetBundlePath_Save, bundle);
    }

    async Task Serve()
    {
        while (listener.Http.IsListening)
        {
            HttpListenerContext context = await listener.Http.GetContextAsync();
            // Drops the leading slash: "/mail.ab" becomes the key "mail.ab".
            string name = context.Request.Url!.AbsolutePath[1..];
            // The list is serialised for each request, so direct changes to it, such as another
            // AppVersion, reach the game without a call of Offer.
            byte[]? data = name == PathTool.ABConfigName ? System.Text.Encoding.UTF8.GetBytes(JsonHelper.SerializeObject(list)) : files.GetValueOrDefault(name);
            context.Response.StatusCode = data is null ? 404 : 200;
            // The full length is announced even for the file that is cut off. Half of it followed
            // by an abort is then a broken connection for the client, not a shorter file.
            context.Response.ContentLength64 = data?.Length ?? 0;
            if (data is not null) await context.Response.OutputStream.WriteAsync(name == cutOff ? data.AsMemory(0, data.Length / 2) : data);
            if (name == cutOff) context.Response.Abort();
            else context.Response.Close();
        }
    }
}
