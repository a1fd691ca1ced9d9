using System.Net;
using SkiaSharp;

namespace Hedgerow;

/// <summary>Loads the pictures of players by their ids in a social network: from memory, else from disk, else from the web.
/// A message announces each picture.</summary>
[AutoCreateOnGameStart(Priority = 110)]
public sealed class PicDownLoadManager : SingletonBehaviour<PicDownLoadManager>
{
    const string FACEBOOK_AVATAR_PATH = "Facebook_avatar";
    const int MaxBytes = 4_000_000, MaxSide = 2048;
    static readonly TimeSpan Timeout = TimeSpan.FromSeconds(20);

    readonly Dictionary<string, Sprite> _imageDic = [];

    /// <summary>Downloads a file from the web. Throws on failure.</summary>
    internal Func<Uri, Task<byte[]>> Fetch { get; set; } = FetchFromWeb;

    /// <summary>Loads a player's picture and sends it as "DOWNLOAD_PIC_OVER", immediately if it is in memory. Sends nothing on failure.</summary>
    public void LoadImage(string id)
    {
        if (_imageDic.TryGetValue(id, out Sprite? known))
        {
            SendPicture(id, known);
            return;
        }
        // The id comes from other players and is used as a file name: it must not lead out of the folder.
        if (id.Length == 0 || !id.All(letter => char.IsAsciiLetterOrDigit(letter) || letter is '_' or '-'))
        {
            LogUtil.LogWarning("A player's picture was requested with an invalid ID");
            return;
        }
        string file = Path.Combine(Device.DataFolder, FACEBOOK_AVATAR_PATH, id + ".jpg"), address = AddressOf(id);
        World world = Node.World;
        Task.Run(async () =>
        {
            if (await Find(file, address) is { } picture) world.Post(() => Show(id, picture));
        });
    }

    static string AddressOf(string id) => WebUtility.HtmlDecode(SDKManager.instance.GetFirendPictureUrl(id) is { Length: > 0 } address
        ? address
        : GameConfig.Current.PictureUrl.Replace("{0}", id, StringComparison.Ordinal));

    static void SendPicture(string id, Sprite picture) => MessageDispatcher.SendMessage(null, DispatcherName.DOWNLOAD_PIC_OVER, [id, picture]);

    void Show(string id, SKBitmap picture)
    {
        // The picture may have been requested twice at the same time.
        if (!_imageDic.TryGetValue(id, out Sprite? first)) _imageDic[id] = first = ToSprite(id, picture);
        SendPicture(id, first);
    }

    /// <summary>Reads the picture from disk, or downloads it and saves it there.</summary>
    async Task<SKBitmap?> Find(string file, string address)
    {
        try
        {
            if (File.Exists(file) && Read(await File.ReadAllBytesAsync(file)) is { } kept) return kept;
            if (!Uri.TryCreate(address, UriKind.Absolute, out Uri? page) || page.Scheme is not ("http" or "https")) return null;
            byte[] data = await Fetch(page);
            SKBitmap? picture = Read(data);
            if (picture is null) return null;
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            FileHelper.WriteBytesToFileAsync(file, data);
            return picture;
        }
        catch (Exception error)
        {
            LogUtil.Log($"A player's picture can't be loaded: {error.Message}");
            return null;
        }
    }

    /// <summary>Decodes a picture in any common format. Returns null for other data, and for pictures that would take too much memory.</summary>
    static SKBitmap? Read(byte[] data)
    {
        using var stream = new MemoryStream(data);
        using SKCodec? codec = SKCodec.Create(stream);
        if (codec is null || codec.Info.Width > MaxSide || codec.Info.Height > MaxSide) return null;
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

    static async Task<byte[]> FetchFromWeb(Uri address)
    {
        using var client = new System.Net.Http.HttpClient { Timeout = Timeout, MaxResponseContentBufferSize = MaxBytes };
        return await client.GetByteArrayAsync(address);
    }
}
