/*
 * Creates diverging copies of one garden and checks whether the game loads the newer one, keeps
 * its own or asks on Page_ArchieveConflict. Copies arise by changing machines, by copying the save
 * folder, by uploading through a bare TestClient or by losing the server's replies. The level
 * alone doesn't decide, since a record also lists the runs of the game that uploaded it.
 * SaveOnServer adds 7 coins, which serve as the mark of the newest record.
 */
namespace Hedgerow.Tests;

/// <summary>Which record is used when one garden is stored on two machines and on the server.</summary>
public sealed class SaveCopyTests : TwoMachinesTest
{
    [Fact]
    public void A_machine_without_new_progress_loads_the_newest_garden_without_asking()
    {
        SignInOnNewMachine();
        Choose("Server");
        // Read before SaveOnServer, so the other machine must show 7 coins more, which proves that
        // it loaded the newest record and not the one it had.
        int gold = Player.Gold;
        SaveOnServer();
        GoToOtherMachine();
        Accept();
        Assert.Equal(gold + 7, Player.Gold.Value);

        // If there are changes only on this machine, the player is asked.
        HttpWrapper.instance.Logout();
        // After the logout, these 5 coins stay on this machine and the server doesn't learn of
        // them.
        UserDataManager.instance.ChangeGold(5, ERecordSundryType.None, isBroadcastMessage: false);
        GoToOtherMachine();
        Accept();
        // Now the server has progress this machine lacks, and this machine has 5 coins the server
        // lacks. Neither record includes the other, so the player has to choose.
        SaveOnServer();
        GoToOtherMachine();
        game.RunUntil(() => Page == nameof(Page_ArchieveConflict));
    }

    [Fact]
    public void A_machine_that_was_not_used_for_months_loads_the_newest_garden_without_asking()
    {
        SignInOnNewMachine();
        Choose("Server");
        // Notes uploads from "run 0" to "run 149", none of which the other machine has seen. It
        // must still recognise its own garden as the older state of this one.
        for (int run = 0; run < 150; run++) Player.NoteUpload(new GameRun { Id = $"run {run}" });
        SaveOnServer();
        int gold = Player.Gold;
        GoToOtherMachine();
        Accept();
        Assert.Equal(gold, Player.Gold.Value);
    }

    [Fact]
    public void A_copied_save_does_not_overwrite_newer_progress_of_the_original()
    {
        Begin(12);
        SaveOnServer();
        // Written now so that the files copied below include the current preferences.
        Preferences.Save();
        string copies = Path.Combine(folder, "copies");
        // The copy is made between two uploads, so it is one SaveOnServer, or 7 coins, behind the
        // original.
        foreach (string file in Directory.GetFiles(game.Folder, "*", SearchOption.AllDirectories))
        {
            string copy = Path.Combine(copies, Path.GetRelativePath(game.Folder, file));
            // File.Copy doesn't create missing folders, and CreateDirectory does nothing if the
            // folder is there.
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
        SaveOnServer();
        int gold = Player.Gold;
        game.Quit();
        otherMachine = new TestGame();
        Preferences.Save();
        // Directory.Move fails if its target exists, so the new machine's own folder has to go
        // first.
        Directory.Delete(otherMachine.Folder, recursive: true);
        Directory.Move(copies, otherMachine.Folder);
        GoToOtherMachine();
        Accept();
        Assert.Equal(gold, Player.Gold.Value);
        // The copy must also be able to continue: its next 7 coins have to reach the original
        // without a question.
        SaveOnServer();
        GoToOtherMachine();
        Accept();
        Assert.Equal(gold + 7, Player.Gold.Value);
    }

    [Fact]
    public async Task Progress_made_with_a_copied_save_is_not_replaced_without_asking()
    {
        Begin(12);
        // Uses the game's own device name, so the server can't tell the two apart by their
        // machine.
        var copy = new TestClient(server.RouterUrl, Device.UniqueId);
        await copy.Login();
        SaveOnServer();
        // Otherwise, it might save again after the copy.
        game.Quit();
        // The level is the same as the game's, but the run "the copy's" is unknown to the game.
        // That alone must lead to the question.
        Assert.Equal(0, await copy.Upload(JsonHelper.SerializeObject(new UserData
        {
            UserId = copy.UserId, MaxPassLevelId = 12, Runs = [new() { Id = "the copy's", Uploads = 1 }],
        })));
        Restart(game);
        game.RunUntil(() => Page == nameof(Page_ArchieveConflict));
    }

    [Fact]
    public void An_unconfirmed_upload_still_counts_as_this_machine_s_record()
    {
        Begin(12);
        SaveOnServer();
        Restart(game);
        game.RunUntil(() => HttpWrapper.instance.IsLogin);
        // Here the server gets the upload and only the reply is lost, so it has a record that the
        // game doesn't know to be stored.
        var server = new LostReplies("upload_archive");
        GameManager.instance.Http.Transport = server;
        UserDataManager.instance.ChangeGold(7, ERecordSundryType.None, isBroadcastMessage: false);
        game.RunUntil(() => server.HasRequest);
        // The server's record includes the first 7 coins but not these, so the local one is 7
        // ahead of an upload that was never confirmed.
        UserDataManager.instance.ChangeGold(7, ERecordSundryType.None, isBroadcastMessage: false);
        game.Run(1);
        int gold = Player.Gold;
        Restart(game);
        // The conflict page ends the wait too, so a wrong question fails the assertion below
        // instead of running into the time limit.
        game.RunUntil(() => HttpWrapper.instance.IsLogin || Page == nameof(Page_ArchieveConflict));
        Assert.Equal((true, gold), (HttpWrapper.instance.IsLogin, Player.Gold.Value));
    }

    [Fact]
    public void An_upload_during_shutdown_causes_no_conflict()
    {
        SignInOnNewMachine();
        Choose("Server");
        SaveOnServer();
        var silent = new LostReplies("upload_archive");
        GameManager.instance.Http.Transport = silent;
        UserDataManager.instance.ChangeGold(7, ERecordSundryType.None, isBroadcastMessage: false);
        game.RunUntil(() => silent.HasRequest);
        // The game ends before it learns that its upload was stored. Its own last record must not
        // look foreign when it returns after the other machine has played.
        GoToOtherMachine();
        Accept();
        SaveOnServer();
        int gold = Player.Gold;
        GoToOtherMachine();
        Accept();
        Assert.Equal(gold, Player.Gold.Value);
    }

    /// <summary>The server sold it, but its reply and the record were both lost before the player continued on another machine.</summary>
    [Fact]
    public void A_purchase_arrives_even_if_another_machine_was_played_in_between()
    {
        SignInOnNewMachine();
        Choose("Server");
        SaveOnServer();
        ShopInfo row = HttpWrapper.instance.GetSpecialOffers()[0];
        var lost = new LostReplies("shop_buy");
        GameManager.instance.Http.Transport = lost;
        HttpWrapper.instance.StartPay(ERecordSundryType.来源_内购, row);
        game.Press("Btn_Buy");
        game.RunUntil(() => lost.HasRequest);
        // Cuts the connection completely, so this machine can't ask for the purchase again before
        // it closes.
        lost.IsOffline = true;
        GoToOtherMachine();
        Accept();
        UserDataManager.instance.UpdateLevelData(13, 1000, 3, ELevelType.Normal);
        SaveOnServer();
        // The first visit is to the machine that bought the offer, the second to the other one. A
        // count of 2 both times shows that the purchase was delivered once and not again.
        for (int visit = 0; visit < 2; visit++)
        {
            GoToOtherMachine();
            Accept();
            game.RunUntil(() => Player.OpenPurchases.Count == 0 && Player.HasCharged);
            Assert.Equal(2, UserDataManager.instance.GetItemCount("Prop_5"));
            SaveOnServer();
        }
    }
}
