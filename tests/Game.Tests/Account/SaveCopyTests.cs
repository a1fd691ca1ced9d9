/*
 * Makes the record on a machine and the one on the server differ in various ways and checks
 * whether the game takes the newer one by itself or asks. Accept stands for the first, a tip to be
 * closed, and Page_ArchieveConflict for the second. Records come to differ through play on two
 * machines, copied files, uploads whose answer is lost and a purchase whose answer is lost. Gold
 * mostly serves as the mark, as SaveOnServer adds 7.
 */
namespace Hedgerow.Tests;

/// <summary>One garden lies on two machines and on the server: which record goes on.</summary>
public sealed class SaveCopyTests : TwoMachinesTest
{
    [Fact]
    public void A_machine_with_nothing_new_of_its_own_goes_on_with_the_newest_garden_unasked()
    {
        SignInOnNewMachine();
        Choose("Server");
        int gold = Player.Gold;
        SaveOnServer();
        GoToOtherMachine();
        Accept();
        Assert.Equal(gold + 7, Player.Gold.Value);

        // What only this one has is asked about.
        HttpWrapper.instance.Logout();
        // Logged out, this machine keeps the 5 gold to itself; the other one then saves too, so
        // neither record contains the other.
        UserDataManager.instance.ChangeGold(5, ERecordSundryType.None, isBroadcastMessage: false);
        GoToOtherMachine();
        Accept();
        SaveOnServer();
        GoToOtherMachine();
        game.RunUntil(() => Page == nameof(Page_ArchieveConflict));
    }

    [Fact]
    public void A_copy_of_a_machine_s_files_writes_nothing_over_what_was_played_in_the_original_since()
    {
        Begin(12);
        SaveOnServer();
        // Has to come before copying, so that the files hold the present state.
        Preferences.Save();
        string copies = Path.Combine(folder, "copies");
        foreach (string file in Directory.GetFiles(game.Folder, "*", SearchOption.AllDirectories))
        {
            string copy = Path.Combine(copies, Path.GetRelativePath(game.Folder, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
        SaveOnServer();
        int gold = Player.Gold;
        game.Quit();
        otherMachine = new TestGame();
        Preferences.Save();
        // Directory.Move wants a target that does not exist yet.
        Directory.Delete(otherMachine.Folder, recursive: true);
        Directory.Move(copies, otherMachine.Folder);
        GoToOtherMachine();
        Accept();
        // Includes the 7 that were earned after the files were copied.
        Assert.Equal(gold, Player.Gold.Value);
        SaveOnServer();
        GoToOtherMachine();
        Accept();
        Assert.Equal(gold + 7, Player.Gold.Value);
    }

    [Fact]
    public async Task What_a_copy_of_the_files_has_written_is_replaced_by_nothing_unasked()
    {
        Begin(12);
        // Logs in with this machine's id, so to the server it is the same machine.
        var copy = new TestClient(server.RouterUrl, Device.UniqueId);
        await copy.Login();
        SaveOnServer();
        // Else it might write once more after the copy.
        game.Quit();
        // The level is no higher, but the record names a run that this machine does not know, and
        // that is enough for a question.
        Assert.Equal(0, await copy.Upload(JsonHelper.SerializeObject(new UserData
        {
            UserId = copy.UserId, MaxPassLevelId = 12, Runs = [new() { Id = "the copy's", Uploads = 1 }],
        })));
        Restart(game);
        game.RunUntil(() => Page == nameof(Page_ArchieveConflict));
    }

    [Fact]
    public void A_record_that_the_server_got_without_being_able_to_say_so_is_still_this_machine_s()
    {
        Begin(12);
        SaveOnServer();
        Restart(game);
        game.RunUntil(() => HttpWrapper.instance.IsLogin);
        // The server stores the record, but its answer never arrives.
        var server = new SilentUploads(arrive: true);
        GameManager.instance.Http.Transport = server;
        UserDataManager.instance.ChangeGold(7, ERecordSundryType.None, isBroadcastMessage: false);
        game.RunUntil(() => server.HasUpload);
        UserDataManager.instance.ChangeGold(7, ERecordSundryType.None, isBroadcastMessage: false);
        game.Run(1);
        int gold = Player.Gold;
        Restart(game);
        // Waits for either end, so that a needless question fails the assertion instead of
        // blocking the wait.
        game.RunUntil(() => HttpWrapper.instance.IsLogin || Page == nameof(Page_ArchieveConflict));
        Assert.Equal((true, gold), (HttpWrapper.instance.IsLogin, Player.Gold.Value));
    }

    [Fact]
    public void What_the_server_got_while_the_game_ended_is_no_reason_for_a_question()
    {
        SignInOnNewMachine();
        Choose("Server");
        SaveOnServer();
        var silent = new SilentUploads(arrive: true);
        GameManager.instance.Http.Transport = silent;
        UserDataManager.instance.ChangeGold(7, ERecordSundryType.None, isBroadcastMessage: false);
        game.RunUntil(() => silent.HasUpload);
        GoToOtherMachine();
        Accept();
        SaveOnServer();
        int gold = Player.Gold;
        GoToOtherMachine();
        Accept();
        // The lost answer concerns a record which the other machine has built on, so nothing here
        // is unknown to the server.
        Assert.Equal(gold, Player.Gold.Value);
    }

    /// <summary>The server sold it, and neither its answer nor the record got through before the player went on elsewhere.</summary>
    [Fact]
    public void What_was_bought_on_one_machine_comes_also_when_another_was_played_on()
    {
        SignInOnNewMachine();
        Choose("Server");
        SaveOnServer();
        ShopInfo row = HttpWrapper.instance.GetSpecialOffers()[0];
        var lost = new LostAnswers("shop_buy");
        GameManager.instance.Http.Transport = lost;
        HttpWrapper.instance.StartPay(ERecordSundryType.来源_内购, row);
        game.Press("Btn_Buy");
        // Sent is complete once the server has dealt with the purchase; only then is the network
        // cut.
        game.RunUntil(() => lost.Sent is { IsCompleted: true });
        lost.IsOffline = true;
        GoToOtherMachine();
        Accept();
        UserDataManager.instance.UpdateLevelData(13, 1000, 3, ELevelType.Normal);
        SaveOnServer();
        for (int visit = 0; visit < 2; visit++)
        {
            GoToOtherMachine();
            Accept();
            game.RunUntil(() => Player.OpenPurchases.Count == 0 && Player.HasCharged);
            // The goods arrive once: 2 on the machine that bought, and still 2, not 4, on the
            // other.
            Assert.Equal(2, UserDataManager.instance.GetItemCount("Prop_5"));
            SaveOnServer();
        }
    }
}
