/*
 * Gets in the way of the save file on disk, boots the game and watches the message boxes. One test
 * locks the file so that it can't be read, the other blocks the writing with a folder. Both remove
 * the obstacle later and check that the game recovers with the right values.
 */
namespace Hedgerow.Tests;

/// <summary>What the player is told about a save that can't be read or written, and what happens to that save.</summary>
public sealed class SaveMonitorTests : IDisposable
{
    readonly TestGame game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void While_another_program_locks_the_save_the_player_is_asked_and_loses_nothing()
    {
        FileHelper.WriteStringToFile(PathTool.UserDataPath, JsonHelper.SerializeObject(new UserData { MaxPassLevelId = 12, Gold = 1010 }));
        // FileShare.None makes other attempts to open the file fail until the end of this block.
        using (File.Open(PathTool.UserDataPath, FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        {
            GameManager.Boot(game.World);
            WaitForMessage("save_unread");
            game.Run(5);
        }
        // The click comes after the lock is gone, so the save can now be read.
        Permanent_Tips.instance.Node.Find("Tran_Frame/Tran_TwoBtn/Btn_Left")!.Get<MyButton>()!.Click();
        game.WaitForHome();
        Assert.Equal((1010, 12), (UserDataManager.instance.UserData.Gold.Value, UserDataManager.instance.UserData.MaxPassLevelId.Value));
        // A locked save is not a damaged one and must not be set aside.
        Assert.Empty(Directory.GetFiles(Device.DataFolder, "*.damaged*"));
    }

    [Fact]
    public void A_failed_save_is_reported_once_and_repeated_as_soon_as_possible()
    {
        FileHelper.WriteStringToFile(PathTool.UserDataPath, JsonHelper.SerializeObject(new UserData { MaxPassLevelId = 12 }));
        game.GoHome();
        // Earlier writes have to be finished, or the folder below would block them instead of the
        // change of coins.
        FileHelper.FlushWrites();
        // A folder with the name of the half-written file makes writing the save fail.
        string inTheWay = Directory.CreateDirectory(PathTool.UserDataPath + ".half").FullName;
        UserDataManager.instance.ChangeGold(77, ERecordSundryType.None, isBroadcastMessage: false);
        WaitForMessage("save_refused");
        Permanent_Tips.instance.Close();
        game.Run(10);
        // The save still can't be written, but a closed message must not come back.
        Assert.False(Permanent_Tips.instance.IsShow());

        Directory.Delete(inTheWay);
        game.RunUntil(() => Permanent_FloatTips.instance.IsShow());
        Assert.Contains("{\"Value\":77}", File.ReadAllText(PathTool.UserDataPath));
        Assert.Single(game.Errors, line => line.Contains("can't be written"));
    }

    void WaitForMessage(string key)
    {
        // The box may not exist yet while the game boots.
        game.RunUntil(() => Permanent_Tips.instance is { } box && box.IsShow());
        Assert.Equal(GameManager.instance.Localize.GetLocalizeValue(key), Permanent_Tips.instance.Node.Find("Tran_Frame/Txt_TipsContent")!.Get<Label>()!.Text);
    }
}
