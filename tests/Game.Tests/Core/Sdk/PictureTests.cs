/*
 * Checks how players' pictures are fetched, cached and announced, and how photos are saved. Fetch
 * is replaced by a function that notes the address and returns prepared bytes, so no network is
 * needed. Results arrive as DOWNLOAD_PIC_OVER messages, which the tests keep as the id and the
 * picture's width.
 */
using SkiaSharp;

namespace Hedgerow.Tests;

public sealed class PictureTests : IDisposable
{
    readonly TestGame game = new();
    readonly List<string> heard = [];
    readonly List<Uri> asked = [];
    readonly PicDownLoadManager pictures;
    byte[] answer = [];

    public PictureTests()
    {
        game.StartPlayer();
        GameConfig.Current.PictureUrl = "https://people.example/{0}/picture?a&amp;b";
        pictures = new Node("Pictures").Add<PicDownLoadManager>();
        pictures.Fetch = address =>
        {
            // Downloads may be started on worker threads, hence the lock.
            lock (asked) asked.Add(address);
            return Task.FromResult(answer);
        };
        pictures.Subscribe<object?[]>(DispatcherName.DOWNLOAD_PIC_OVER, datas => heard.Add($"{datas[0]} {((Sprite)datas[1]!).Size.X}"));
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_picture_is_downloaded_once_and_then_cached()
    {
        using var picture = new SKBitmap(40, 30);
        answer = picture.Encode(SKEncodedImageFormat.Jpeg, 90).ToArray();
        pictures.LoadImage("12");
        game.RunUntil(() => heard.Count > 0);
        pictures.LoadImage("12");
        // The second request is answered from memory before LoadImage returns, without running the
        // game in between.
        Assert.Equal(["12 40", "12 40"], heard);

        // The picture must be on disk before a second manager, which has nothing in memory, looks
        // for it there.
        FileHelper.FlushWrites();
        PicDownLoadManager later = new Node("Later").Add<PicDownLoadManager>();
        later.Fetch = pictures.Fetch;
        later.LoadImage("12");
        game.RunUntil(() => heard.Count > 2);
        // One address for three requests proves both caches. It also shows that the id is filled
        // in and "&amp;" is turned into "&".
        Assert.Equal("https://people.example/12/picture?a&b", Assert.Single(asked).AbsoluteUri);
    }

    [Fact]
    public void Slow_downloads_keep_no_worker_busy()
    {
        var late = new TaskCompletionSource<byte[]>();
        pictures.Fetch = address =>
        {
            lock (asked) asked.Add(address);
            return late.Task;
        };
        for (int friend = 0; friend < 20; friend++) pictures.LoadImage($"{friend}");
        game.RunUntil(() => asked.Count == 20);
        // All 20 downloads are still open here, so they must be waiting without occupying a
        // thread.
        Assert.False(Loom.IsBusy);
        late.SetCanceled();
    }

    [Theory]
    [InlineData("../UserData", "an id that leads elsewhere")]
    [InlineData("", "no id")]
    [InlineData("13", "an answer that is no picture")]
    public void Invalid_pictures_are_neither_shown_nor_stored(string id, string rule)
    {
        answer = "<html>not found</html>"u8.ToArray();
        pictures.LoadImage(id);
        // Only "13" is a usable id and leads to a request; the other two must be refused without
        // one, so there is nothing to wait for.
        game.RunUntil(() => id != "13" || asked.Count > 0);
        game.Run(0.5);
        // Writes still pending would otherwise escape the check for the folder.
        FileHelper.FlushWrites();
        Assert.True(heard.Count == 0 && !Directory.Exists(Path.Combine(Device.DataFolder, "Facebook_avatar")), rule);
    }

    [Fact]
    public void A_photo_is_stored_in_the_game_s_album_whatever_its_name()
    {
        PhotoManager.SavePhoto([1, 2, 3], "../../garden.png");
        Assert.Equal([1, 2, 3], File.ReadAllBytes(Path.Combine(game.Folder, "Hedgerow", "garden.png")));
    }
}
