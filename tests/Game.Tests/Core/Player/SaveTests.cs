/*
 * Checks the player's save over its whole life: its format and size, when it is written, how
 * damage and failed writes are handled, how it is merged with the server's copy, and how it is
 * deleted. Save puts one change on disk, and Restart quits the game and opens a new one on the
 * same files. A test therefore has to go on with the player that Restart returns. Changes are
 * written later than they are made, so tests run the game and call FlushWrites before they look at
 * the file.
 */
using System.Text.Json.Nodes;

namespace Hedgerow.Tests;

public sealed class SaveTests : IDisposable
{
    /// <summary>
    /// Not readonly, because a restart replaces it. Dispose then ends the latest game.
    /// </summary>
    TestGame game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_new_player_gets_the_initial_items_and_keeps_them()
    {
        UserDataManager player = game.StartPlayer();
        Assert.Equal((1000, 5, 1, 1), (player.UserData.Gold.Value, player.GetEnergyCount(), player.GetItemCount("Prop_5"), player.UserData.MaxUnlockLevelId));
        Assert.Equal("Head_hedgehog", player.GetUserHead());

        player.ChangeGold(-300, ERecordSundryType.None, isBroadcastMessage: false);
        player.ChangePropCount("Prop_5=1+Prop_10=2", ERecordSundryType.None, isBroadcastMessage: false);
        player.UpdateLevelData(1, score: 4200, star: 2, ELevelType.Normal);
        player.ChooseHead("Head_cat");
        player = Restart();

        // 1000 - 300 coins, 1 + 1 of Prop_5 and 0 + 2 of Prop_10. Passing level 1 unlocks level 2.
        Assert.Equal((700, 2, 2, 2),
            (player.UserData.Gold.Value, player.GetItemCount("Prop_5"), player.GetItemCount("Prop_10"), player.UserData.MaxUnlockLevelId));
        Assert.Equal((2, 4200, "Head_cat"), (player.GetStarCount(1), player.GetLevelData(1)!.Score, player.GetUserHead()));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void The_save_has_the_format_that_servers_expect()
    {
        JsonObject save = JsonNode.Parse(JsonHelper.SerializeObject(new UserData
        {
            MaxPassLevelId = ChapterHelper.MaxLevelId,
            LevelDatas = { [12] = new LevelData { Id = 12, StarCount = 3 } },
            ActivityInfos = { ActivityInfoDic = { [28] = new UserActivityInfo_BattlePass { CurCount = 7 } } },
        }))!.AsObject();

        Assert.Equal("""{"Value":0}""", save["Gold"]!.ToJsonString());
        Assert.Equal("""{"Id":1,"OwnStar":{"Value":0}}""", save["StarBox"]!.ToJsonString());
        Assert.Equal("""{"Id":12,"StarCount":3,"Score":0}""", save["LevelDatas"]!["12"]!.ToJsonString());
        Assert.Equal(7, (int)save["ActivityInfos"]!["ActivityInfoDic"]!["28"]!["CurCount"]!);
        // With the last level passed, the value stays at that level instead of going one beyond
        // it.
        Assert.Equal(ChapterHelper.MaxLevelId, (int)save["MaxUnlockLevelId"]!);
        Assert.False(save.ContainsKey("UserId"));
        // No other calculated values.
        Assert.Equal(["MaxUnlockLevelId"], save.Select(member => member.Key).Except(typeof(UserData).GetFields().Select(field => field.Name)));
    }

    [Fact]
    public void With_every_level_passed_the_save_is_not_large_for_the_server()
    {
        UserData save = game.StartPlayer().UserData;
        save.MaxPassLevelId = ChapterHelper.MaxLevelId;
        // Scores of six digits and the 200 runs below make the save about as long as it can be
        // expected to get.
        foreach (int id in Enumerable.Range(1, ChapterHelper.MaxLevelId)) save.LevelDatas[id] = new LevelData { Id = id, StarCount = 3, Score = 100_000 + id };
        for (int run = 0; run < 200; run++) save.NoteUpload(new GameRun { Id = $"{Guid.NewGuid():N}", Uploads = 1000 });
        // The archive is a text within the request, so its quotation marks are escaped and add to
        // the length, as in a real upload.
        string request = JsonHelper.SerializeObject(new Proto_UploadArchiveReq { archive = JsonHelper.SerializeObject(save) });
        // The lower limit makes sure that the save was really filled. The upper one leaves three
        // quarters of the server's limit free.
        Assert.InRange(request.Length, 10_000, Server.GameServer.MaxTextSize / 4);
    }

    [Fact]
    public void Changes_in_one_frame_are_saved_together_including_the_last_one()
    {
        UserDataManager player = game.StartPlayer();
        // All ten changes happen before the game runs again, so the file must go straight to 1010.
        for (int i = 0; i < 10; i++) player.ChangeGold(1, ERecordSundryType.None, isBroadcastMessage: false);
        game.Run();
        FileHelper.FlushWrites();
        Assert.Contains("\"Gold\":{\"Value\":1010}", File.ReadAllText(PathTool.UserDataPath));
        DateTime written = File.GetLastWriteTimeUtc(PathTool.UserDataPath);
        game.Run(1);
        FileHelper.FlushWrites();
        // An unchanged time shows that no second write followed.
        Assert.Equal(written, File.GetLastWriteTimeUtc(PathTool.UserDataPath));
    }

    [Fact]
    public void Changes_during_shutdown_are_saved()
    {
        game.BootResources();
        game.StartPlayer().ChangeGold(5, ERecordSundryType.None, isBroadcastMessage: false);
        // The game doesn't run between the change and Quit, so the shutdown itself has to write
        // the coins.
        game.Quit();
        game = new TestGame(game);
        Assert.Equal(1005, game.StartPlayer().UserData.Gold.Value);
    }

    [Fact]
    public void A_damaged_save_is_set_aside_and_replaced_by_the_previous_one()
    {
        UserDataManager player = game.StartPlayer();
        // Two saves are needed: the second one writes 1002 and leaves 1001 as the previous save.
        Save(player, 1);
        Save(player, 1);
        // A text that breaks off in the middle, as after an interrupted write.
        File.WriteAllText(PathTool.UserDataPath, "{\"Gold\":{\"Value\":10");
        player = Restart();
        Assert.Equal(1001, player.UserData.Gold.Value);
        Assert.Equal("{\"Gold\":{\"Value\":10", File.ReadAllText(Assert.Single(Directory.GetFiles(Device.DataFolder, "*.damaged-*"))));

        // The good save is kept when the next one is damaged too. Without any good save, the player starts from scratch.
        Save(player, 1);
        File.WriteAllText(PathTool.UserDataPath, "");
        // The coins were 1002 in the file that is now empty. The previous save still holds 1001,
        // so the damaged file has not taken its place.
        Assert.Equal(1001, Restart().UserData.Gold.Value);
        // An empty array is valid JSON but not a save, so it must be refused as well.
        File.WriteAllText(FileHelper.PreviousPath(PathTool.UserDataPath), "[]");
        player = Restart();
        Assert.Equal((1000, 5, "Head_hedgehog"), (player.UserData.Gold.Value, player.GetEnergyCount(), player.GetUserHead()));
    }

    [Fact]
    public void A_save_without_its_highest_level_is_only_used_if_there_is_no_intact_one()
    {
        UserDataManager player = game.StartPlayer();
        player.UserData.MaxPassLevelId = 70;
        Save(player, 1);
        Save(player, 1);
        // Only the highest level becomes unreadable. The rest of the file, with 1002 coins, stays
        // intact.
        string damaged = File.ReadAllText(PathTool.UserDataPath).Replace("\"MaxPassLevelId\":{\"Value\":70}", "\"MaxPassLevelId\":{\"Value\":\"7@\"}");
        File.WriteAllText(PathTool.UserDataPath, damaged);
        player = Restart();
        // The previous save has one coin less but is complete, so it is preferred.
        Assert.Equal((70, 1001), (player.UserData.MaxPassLevelId.Value, player.UserData.Gold.Value));
        // A write that is still under way could replace the damaged files made below.
        FileHelper.FlushWrites();

        foreach (string file in (string[])[PathTool.UserDataPath, FileHelper.PreviousPath(PathTool.UserDataPath)])
            File.WriteAllText(file, damaged);
        player = Restart();
        // Now both files lack the level. What can be read is used: the 1002 coins stay and the
        // level falls back to 0.
        Assert.Equal((0, 1002), (player.UserData.MaxPassLevelId.Value, player.UserData.Gold.Value));
    }

    [Fact]
    public void A_failed_save_is_repeated_later()
    {
        UserDataManager player = game.StartPlayer();
        Save(player, 1);
        // The folder takes the name of the half-written file, so the next save fails.
        Directory.CreateDirectory(PathTool.UserDataPath + ".half");
        player.ChangeGold(1, ERecordSundryType.None, isBroadcastMessage: false);
        game.RunUntil(() => game.Errors.Count > 0);
        Directory.Delete(PathTool.UserDataPath + ".half");
        // Nothing changes after the folder is gone. The restart has to write the coin that the
        // failed save left out.
        Assert.Equal(1002, Restart().UserData.Gold.Value);
    }

    /// <summary>
    /// A row names one part of the save, what the server has there and what must be uploaded.
    /// Objects are merged member by member and the player's values win, so score 10 replaces 9
    /// while the unknown Note stays. Level 2 goes because the player has no such entry. Lists are
    /// replaced as a whole: [1] wins over [1,2,3].
    /// </summary>
    [Theory]
    [InlineData("what only the server knows stays", """{"Extra":{"a":1}}""", """{"Extra":{"a":1}}""")]
    [InlineData("a lost entry goes, what the server added to another stays", """{"LevelDatas":{"1":{"Score":9,"Note":"kept"},"2":{"Score":5}}}""",
        """{"LevelDatas":{"1":{"Id":1,"StarCount":2,"Score":10,"Note":"kept"}}}""")]
    [InlineData("lists are the player's", """{"Guide":{"Guides":[1,2,3]}}""",
        """{"Guide":{"Guides":[1],"RealTimeGuides":[],"NewbieGuides":[],"Sotries":[]}}""")]
    [InlineData("what the player lacks is the server's", """{"Head":{"CurrentHeadFrame":"gold"}}""",
        """{"Head":{"CurrentHead":"Head_hedgehog","CurrentHeadFrame":"gold"}}""")]
    [InlineData("activities nobody knows keep all they have", """{"ActivityInfos":{"ActivityInfoDic":{"99":{"Score":4}}}}""",
        """{"ActivityInfos":{"ActivityInfoDic":{"99":{"cycling":3,"event_id":99,"Score":4}}}}""")]
    public void The_local_save_overrides_the_server_s_copy(string rule, string server, string expected)
    {
        UserDataManager player = game.StartPlayer();
        player.UserData.LevelDatas[1] = new LevelData { Id = 1, StarCount = 2, Score = 10 };
        player.UserData.Guide.Guides.Add(1);
        player.SetUserActivityInfo((EActivityType)99, new UserActivityInfo { cycling = 3, event_id = 99 });

        player.SetServerUserDataJsonObject(server);
        string archive = "";
        // The second round shows that merging again gives the same result.
        for (int i = 0; i < 2; i++) player.GetArchiveRealTime(text => archive = text);

        (string name, JsonNode? part) = JsonNode.Parse(expected)!.AsObject().Single();
        JsonNode merged = JsonNode.Parse(archive)!;
        Assert.True(JsonNode.DeepEquals(part, merged[name]), $"{rule}: {merged[name]}");
        Assert.Equal(1000, (int)merged["Gold"]!["Value"]!);

        // An empty text makes the game forget the server's copy, so nothing of it is uploaded any
        // more.
        player.SetServerUserDataJsonObject("");
        player.GetArchiveRealTime(text => archive = text);
        Assert.DoesNotContain("Extra", archive);
    }

    [Fact]
    public void No_credentials_are_logged()
    {
        UserDataManager player = game.StartPlayer();
        // The spaces around the colon and the escaped quotation marks are there to trip up a
        // simple search for the values to hide.
        player.SetServerUserDataJsonObject("""{"device_id":"secret","social_id" : "a \"secret\" too","fb_email":"secret@home"}""");
        MemoryHelper.BindFB("secret");
        MemoryHelper.SetTempDeviceId("secret");
        player = Restart();
        Assert.DoesNotContain(game.Lines, line => line.Contains("secret"));
        // The value was really stored, so its absence from the log means something.
        Assert.Equal("secret", MemoryHelper.GetSocialId());
    }

    [Fact]
    public void Deleted_data_does_not_come_back()
    {
        UserDataManager player = game.StartPlayer();
        Save(player, 500);
        // This change is not on disk yet when the data is deleted, and it must not be written
        // afterwards.
        player.ChangeGold(1, ERecordSundryType.None, isBroadcastMessage: false);
        player.SetServerUserDataJsonObject("""{"Extra":1}""");
        CommonHelper.DeleteUserData(isQuit: false);
        // The running game starts over at once, with the same manager and without a restart.
        Assert.Equal(1000, player.UserData.Gold.Value);
        player.GetArchiveRealTime(static archive => Assert.DoesNotContain("Extra", archive));
        Assert.Equal(1000, Restart().UserData.Gold.Value);
    }

    [Fact]
    public void Only_one_game_at_a_time_can_use_the_player_s_files()
    {
        // Windows wouldn't let this test delete the game's files.
        if (OperatingSystem.IsWindows()) return;
        Assert.True(Device.TryLockFiles());
        // The lock holds even against a second attempt by the same process.
        Assert.False(Device.TryLockFiles());
        File.Delete(Path.Combine(game.Folder, "running"));
        // A folder can't serve as the lock file. The answer is still true, so that such a problem
        // doesn't keep the player out of the game.
        Directory.CreateDirectory(Path.Combine(game.Folder, "running"));
        Assert.True(Device.TryLockFiles());
    }

    /// <summary>
    /// Changes the coins and returns when the change is on disk. Calling it twice leaves the state
    /// after the first call in the previous file.
    /// </summary>
    void Save(UserDataManager player, int coins)
    {
        player.ChangeGold(coins, ERecordSundryType.None, isBroadcastMessage: false);
        game.Run();
        FileHelper.FlushWrites();
    }

    /// <summary>
    /// Lets the game run and quit, so that pending changes are written, then starts a player from
    /// the files of the old game.
    /// </summary>
    UserDataManager Restart()
    {
        game.Run();
        game.Quit();
        game = new TestGame(game);
        return game.StartPlayer();
    }
}
