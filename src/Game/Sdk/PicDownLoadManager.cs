using System.Net;
using SkiaSharp;

namespace Hedgerow;

/// <summary>Pictures of players, by their ids in a social network: remembered, else from the disk, else fetched.
/// Each is told to everybody when it is there.</summary>
public sealed class PicDownLoadManager : SingletonBehaviour<PicDownLoadManager>
{
    const string FACEBOOK_AVATAR_PATH = "Facebook_avatar";
    const int MostBytes = 4_000_000, MostSide = 2048;
    static readonly TimeSpan Timeout = TimeSpan.FromSeconds(20);

    readonly Dictionary<string, Sprite> _imageDic = [];

    /// <summary>Fetches a file of the web, for workers. Throws what goes wrong.</summary>
    internal Func<Uri, byte[]> Fetch { get; set; } = FetchFromWeb;

    /// <summary>Has a player's picture told as "DOWNLOAD_PIC_OVER", at once if it is known. What can't be had is not told.</summary>
    public void LoadImage(string id)
    {
        if (_imageDic.TryGetValue(id, out Sprite? known))
        {
            Tell(id, known);
            return;
        }
        // The id comes from others: it must not lead out of the folder.
        if (id.Length == 0 || !id.All(letter => char.IsAsciiLetterOrDigit(letter) || letter is '_' or '-'))
        {
            LogUtil.LogWarning("A player's picture is asked for by something that is no id");
            return;
        }
        string file = Path.Combine(Device.DataFolder, FACEBOOK_AVATAR_PATH, id + ".jpg"), address = AddressOf(id);
        SKBitmap? picture = null;
        Loom.RunWorkThreadThenMainThread(() => picture = Find(file, address), () =>
        {
            if (picture is null) return;
            // Somebody else may have asked for it at the same time.
            if (!_imageDic.TryGetValue(id, out Sprite? first)) _imageDic[id] = first = ToSprite(id, picture);
            Tell(id, first);
        });
    }

    static string AddressOf(string id) => WebUtility.HtmlDecode(SDKManager.instance.GetFirendPictureUrl(id) is { Length: > 0 } told
        ? told
        : GameConfig.Current.PictureUrl.Replace("{0}", id, StringComparison.Ordinal));

    static void Tell(string id, Sprite picture) => MessageDispatcher.SendMessage(null, DispatcherName.DOWNLOAD_PIC_OVER, [id, picture]);

    /// <summary>The picture of the disk, or that of the web, which then stays on the disk.</summary>
    SKBitmap? Find(string file, string address)
    {
        if (File.Exists(file) && Read(File.ReadAllBytes(file)) is { } kept) return kept;
        if (!Uri.TryCreate(address, UriKind.Absolute, out Uri? page) || (page.Scheme != Uri.UriSchemeHttp && page.Scheme != Uri.UriSchemeHttps)) return null;
        try
        {
            byte[] data = Fetch(page);
            SKBitmap? picture = Read(data);
            if (picture is null) return null;
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            FileHelper.WriteBytesToFileAsync(file, data);
            return picture;
        }
        catch (Exception error) when (error is HttpRequestException or IOException or TaskCanceledException)
        {
            LogUtil.Log($"A player's picture can't be fetched: {error.Message}");
            return null;
        }
    }

    /// <summary>Reads a picture of any common kind; none for anything else, and for what would fill the memory.</summary>
    static SKBitmap? Read(byte[] data)
    {
        using var stream = new MemoryStream(data);
        using SKCodec? codec = SKCodec.Create(stream);
        if (codec is null || codec.Info.Width > MostSide || codec.Info.Height > MostSide) return null;
        return SKBitmap.Decode(codec, new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
    }

    Sprite ToSprite(string id, SKBitmap picture)
    {
        using (picture)
            return new Sprite
            {
                Name = id, Size = new(picture.Width, picture.Height),
                Texture = new Texture(Node.World.Backend, picture.GetPixelSpan(), picture.Width, picture.Height),
            };
    }

    static byte[] FetchFromWeb(Uri address)
    {
        using var client = new System.Net.Http.HttpClient { Timeout = Timeout, MaxResponseContentBufferSize = MostBytes };
        return client.GetByteArrayAsync(address).GetAwaiter().GetResult();
    }
}
