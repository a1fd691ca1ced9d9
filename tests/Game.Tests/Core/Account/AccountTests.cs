/*
 * Takes gardens through signing in, signing out and changing machines, and checks which player,
 * level and belongings remain. A test usually begins with a garden at a given level, signs in,
 * saves on the server and then moves to another machine, where it answers the question of which
 * garden to keep. Saving has to come before the move, because the other machine learns of progress
 * through the server. Requests and scene changes take game time, so the tests wait with RunUntil
 * for a state before they check it. Some tests reach past the game, to its transport, a second
 * client or the server's store, to create situations that play alone would not.
 */
using Hedgerow.Server;

namespace Hedgerow.Tests;

/// <summary>A player signs in and out with an account, on their own machines and on those of others.</summary>
public sealed class AccountTests : TwoMachinesTest
{
    /// <summary>
    /// The account holds level 12 and the new machine level 3. The choice decides which of them
    /// goes on under the account's id, and one more level is then passed there, giving 13 or 4.
    /// </summary>
    [Theory]
    [InlineData("Server", 12)]
    [InlineData("Device", 3)]
    public void The_chosen_garden_continues_on_both_machines(string choice, int level)
    {
        Begin(12);
        SignIn(isNew: true);
        string id = Player.UserId!;
        SaveOnServer();

        GoToNewMachine(passed: 3);
        SignIn();
        Choose(choice);
        Assert.Equal((id, level), (Player.UserId, Player.MaxPassLevelId.Value));
        UserDataManager.instance.UpdateLevelData(level + 1, 1000, 3, ELevelType.Normal);
        SaveOnServer();

        GoToOtherMachine();
        // After "Server", the save at 13 continues this machine's own 12 and is just accepted.
        // After "Device", the account holds 4 against the 12 here, so the player has to choose
        // again.
        if (choice == "Server") Accept();
        else Choose("Server");
        Assert.Equal((id, level + 1), (Player.UserId, Player.MaxPassLevelId.Value));
        SaveOnServer();
        GoToOtherMachine();
        Accept();
        Assert.Equal((id, level + 1), (Player.UserId, Player.MaxPassLevelId.Value));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Signing_out_keeps_the_garden_for_the_next_sign_in()
    {
        Begin(12);
        SignIn(isNew: true);
        string id = Player.UserId!;
        for (int i = 0; i < 2; i++)
        {
            Assert.Equal(Name, SDKManager.instance.GetFacebookUserName());
            GameManager.instance.Window.ShowWindow(nameof(Page_Settings));
            // The first answer must leave the account bound, which the second round's check proves
            // after pressing the button again. The second answer signs out.
            foreach (string answer in (string[])["Btn_Left", "Btn_Right"])
            {
                game.Press("Btn_FB");
                Assert.True(MemoryHelper.IsBindFB());
                game.Press(Permanent_Tips.instance.Node.FindBelow(answer)!, 1);
            }
            game.RunUntil(() => !MemoryHelper.IsBindFB() && HttpWrapper.instance.IsLogin);
            // Signing out clears the binding and the token, but the id and the level stay with the
            // machine.
            Assert.Equal((id, 12, false, ""), (Player.UserId, Player.MaxPassLevelId.Value, MemoryHelper.IsBindFB(), MemoryHelper.GetSocialToken()));
            SignIn();
            game.RunUntil(() => HttpWrapper.instance.IsLogin);
            Assert.Equal((id, 12), (Player.UserId, Player.MaxPassLevelId.Value));
        }
        // One sign-in at the start and one in each of the two rounds.
        Assert.Equal(3, Player.Record.BindFBTimes);
    }

    [Fact]
    public void A_borrowed_machine_returns_to_its_own_garden()
    {
        Begin(12);
        SignIn(isNew: true);
        SaveOnServer();
        GoToNewMachine(passed: 20);
        string owner = Player.UserId!;
        // Gives the machine's own garden a winning streak, a running bonus and a cooldown. These
        // must vanish while the garden of the account is here and come back with the owner.
        MemoryHelper.SetContinuousVictoryTimes(2, checkTriggerCityEvent: false);
        UserDataManager.instance.SetInfiniteDoubleBuffLeftTime(86400);
        UserDataManager.instance.StartCooldown("a pause", 86400);
        SaveOnServer();
        SignIn();
        Choose("Server");
        Assert.Equal((12, 0, false, false), WhatIsHere());

        LoginSDKManager.instance.LogoutSocial(ESocialType.facebook, null, null, "");
        game.RunUntil(() => Player.UserId == owner && HttpWrapper.instance.IsLogin);
        Assert.Equal((20, 2, true, true), WhatIsHere());
        // From now on, the game switches between the two gardens without asking.
        SignIn();
        game.RunUntil(() => Player.MaxPassLevelId == 12 && HttpWrapper.instance.IsLogin);
        LoginSDKManager.instance.LogoutSocial(ESocialType.facebook, null, null, "");
        // Waits for the binding to go but not for the new login, unlike the sign-out above, so
        // that the renewed login can fall into the return to the owner's garden.
        game.RunUntil(() => !MemoryHelper.IsBindFB());
        // The server refuses an earlier request of the account.
        HttpWrapper.instance.RenewLogin();
        game.RunUntil(() => Player.MaxPassLevelId == 20 && HttpWrapper.instance.IsLogin);
        Assert.Empty(game.Errors);

        // Reads the level and the three marks at once, so that a mixture of both gardens shows up
        // in one comparison.
        static (int, int, bool, bool) WhatIsHere() => (Player.MaxPassLevelId, MemoryHelper.GetContinuousVictoryTimes(),
            UserDataManager.instance.IsDuringInfiniteDoubleBuff(), Countdowns.Running("a pause") is not null);
    }

    [Fact]
    public void Server_data_of_one_garden_is_not_used_for_another()
    {
        Begin(12);
        SignIn(isNew: true);
        SaveOnServer();
        GoToNewMachine(passed: 15);
        HttpWrapper http = HttpWrapper.instance;
        game.RunUntil(() => http.GetSpecialOffers().Count > 0);
        // Kept because the offers are tied to the garden, while the purchase has to be looked up
        // again after the change.
        string bought = http.GetSpecialOffers()[0].identifier;
        http.StartPay(ERecordSundryType.来源_内购, http.GetSpecialOffers()[0]);
        game.Press("Btn_Buy");
        game.RunUntil(() => http.HasPurchased(bought) && http.IsVip);
        // Put straight into the list, as an undelivered gift of the garden that is about to be
        // replaced.
        http.NotGetSyncAwards.Add(new AwardSyncRespData { id = "a gift", award = "Gold=500" });
        game.RunUntil(IsWheelHere);
        SignIn();
        game.RunUntil(() => Page == nameof(Page_ArchieveConflict));
        // Requested while the question about the gardens is open, so this award is waiting its
        // turn when the garden changes. It belongs to the old garden and must be dropped with it.
        Page_AwardGeneral.Show([new Award("Gold", 500)]);
        Pick("Server");
        game.RunUntil(() => Player.MaxPassLevelId == 12);
        Assert.False(GameManager.instance.Window.IsWaiting(nameof(Page_AwardGeneral)));
        // Checked as soon as the level changes, without waiting for the login, so old data must be
        // cleared by the change itself and not by the server's next answer.
        Assert.Equal((0, false, false, false), (http.NotGetSyncAwards.Count, http.IsVip, http.HasPurchased(bought), IsWheelHere()));
        game.RunUntil(() => http.IsLogin && IsWheelHere());
        // Asked again after the login, since the server's answer could have brought the purchase
        // back.
        Assert.False(http.HasPurchased(bought));
        Assert.Empty(game.Errors);

        static bool IsWheelHere() => TimedEvents.instance.Running<Activity_Wheel>() is not null;
    }

    [Fact]
    public void A_gift_that_arrives_after_signing_out_waits_for_the_garden_that_requested_it()
    {
        SignInOnNewMachine();
        Choose("Server");
        // Holds back the reply to the gift code until Arrive is called, so that the player can
        // sign out in between.
        var network = new LostReplies("cdkey");
        GameManager.instance.Http.Transport = network;
        HttpWrapper.instance.RequestExchangeCDKey("DAISY", null);
        // The request must have left in the account's name before signing out. Otherwise the test
        // would say nothing about a late reply.
        game.RunUntil(() => network.HasRequest);
        LoginSDKManager.instance.LogoutSocial(ESocialType.facebook, null, null, "");
        game.RunUntil(() => Player.MaxPassLevelId == 3 && HttpWrapper.instance.IsLogin);
        // Read after the return to the garden of level 3, as the two gardens have separate coins.
        int coins = Player.Gold;
        network.Arrive();
        // Nothing is expected to happen, so there is no state to wait for; two seconds give a
        // misdirected gift time to show itself.
        game.Run(2);
        Assert.Equal((coins, 0), (Player.Gold.Value, HttpWrapper.instance.NotGetSyncAwards.Count));
        SignIn();
        game.RunUntil(() => Player.MaxPassLevelId == 12 && HttpWrapper.instance.NotGetSyncAwards.Count == 1);
    }

    /// <summary>
    /// Choosing "Device" puts the garden of level 3 into the account, so the machine and the
    /// account hold the same garden. Signing out must then keep its level and coins, after the
    /// first sign-in and after a later one that asks nothing.
    /// </summary>
    [Fact]
    public void A_local_garden_saved_in_an_account_remains_after_signing_out()
    {
        SignInOnNewMachine();
        Choose("Device");
        PlayAndLeave();
        SaveOnServer();
        SignIn();
        PlayAndLeave();

        GoToOtherMachine();
        Choose("Server");
        SaveOnServer();
        // These are the coins of the account's garden as the other machine has them, compared
        // after returning to the first one.
        int gold = Player.Gold;
        GoToOtherMachine();
        game.RunUntil(() => HttpWrapper.instance.IsLogin);
        SignIn();
        Accept();
        Assert.Equal(gold, Player.Gold.Value);
        PlayAndLeave();

        // Saves, signs out and checks that level 3 and the coins are unchanged. The amount is read
        // after saving, just before the account is left.
        void PlayAndLeave()
        {
            SaveOnServer();
            int gold = Player.Gold;
            LoginSDKManager.instance.LogoutSocial(ESocialType.facebook, null, null, "");
            game.RunUntil(() => !MemoryHelper.IsBindFB() && HttpWrapper.instance.IsLogin);
            Assert.Equal((3, gold), (Player.MaxPassLevelId.Value, Player.Gold.Value));
        }
    }

    /// <summary>
    /// Both accounts start from the garden at level 12, and Sorrel's alone goes on to 13. The level
    /// therefore tells whose garden is here.
    /// </summary>
    [Fact]
    public void Two_players_on_one_machine_have_separate_gardens()
    {
        Begin(12);
        SignIn(isNew: true);
        SignOut();
        SignIn(isNew: true, name: "Sorrel");
        game.RunUntil(() => HttpWrapper.instance.IsLogin);
        UserDataManager.instance.UpdateLevelData(13, 1000, 3, ELevelType.Normal);
        SignOut();
        SignIn();
        SignOut();
        SignIn(name: "Sorrel");
        // Level 13 has to come back although the first account was signed in and out in the
        // meantime.
        game.RunUntil(() => Player.MaxPassLevelId == 13 && HttpWrapper.instance.IsLogin);
        Assert.Equal("Sorrel", Player.UserName);

        void SignOut()
        {
            game.RunUntil(() => HttpWrapper.instance.IsLogin);
            LoginSDKManager.instance.LogoutSocial(ESocialType.facebook, null, null, "");
            // Waiting for level 12 shows that the machine's first garden returns, even when
            // Sorrel's was the one signed out.
            game.RunUntil(() => !MemoryHelper.IsBindFB() && Player.MaxPassLevelId == 12 && HttpWrapper.instance.IsLogin);
            Assert.Equal(Name, Player.UserName);
        }
    }

    /// <summary>The server has continued with an old backup, or the operator has removed the player.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task Losing_the_second_account_of_a_machine_keeps_both_gardens(bool isRemoved)
    {
        Begin(12);
        SignIn(isNew: true);
        SaveOnServer();
        LoginSDKManager.instance.LogoutSocial(ESocialType.facebook, null, null, "");
        game.RunUntil(() => !MemoryHelper.IsBindFB() && HttpWrapper.instance.IsLogin);
        SignIn(isNew: true, name: "Sorrel");
        game.RunUntil(() => HttpWrapper.instance.IsLogin && WebSocketWrapper.instance.IsLogined);
        UserDataManager.instance.UpdateLevelData(13, 1000, 3, ELevelType.Normal);
        SaveOnServer();
        // Removing goes through the operator's command and the player's id. The other case deletes
        // just the account's row, by its name in lower case, as a server with an older backup
        // would lack it.
        if (isRemoved) Assert.StartsWith("Removed 1 ", Moderation.Run(["remove", Player.UserId!, Path.Combine(folder, "players")])[0]);
        else await server.Store.Do(static db => db.Run($"DELETE FROM garden_accounts WHERE name = 'sorrel'"));
        // Makes the game ask the server again, which is how it finds out about the loss.
        HttpWrapper.instance.RenewLogin();
        Pick("Device");
        // Either result ends the wait, because a removed player may be refused where a lost
        // account is replaced. Saving follows just for the account that wasn't removed.
        game.RunUntil(() => HttpWrapper.instance.LoginState is ELoginState.LoginFailed or ELoginState.LoginSuccess);
        if (!isRemoved) SaveOnServer();
        Assert.Equal(13, Player.MaxPassLevelId.Value);
        // The first account must be untouched by the loss of the second, so its garden is still at
        // 12.
        SignIn();
        Choose("Server");
        Assert.Equal(12, Player.MaxPassLevelId.Value);
    }

    [Fact]
    public void Losing_the_files_of_a_machine_keeps_its_player()
    {
        Begin(3);
        SignIn(isNew: true);
        string id = Player.UserId!;
        SaveOnServer();
        LoginSDKManager.instance.LogoutSocial(ESocialType.facebook, null, null, "");
        game.RunUntil(() => !MemoryHelper.IsBindFB() && HttpWrapper.instance.IsLogin);
        // The game has to stop before its data folder is deleted, or it could go on using the
        // files.
        game.Quit();
        Directory.Delete(Device.DataFolder, recursive: true);
        game = new TestGame(game);
        // Played without the server.
        game.GoHome(passed: 5);
        Choose("Device");
        // The local files are gone, so the old id shows that the server recognised the machine,
        // while level 5 comes from what was played offline.
        Assert.Equal((id, 5), (Player.UserId, Player.MaxPassLevelId.Value));
    }

    [Fact]
    public void A_removed_player_can_not_replace_the_own_player_of_another_machine()
    {
        SignInOnNewMachine();
        Choose("Server");
        SaveOnServer();
        string data = Path.Combine(folder, "players");
        Assert.StartsWith("Removed 1 ", Moderation.Run(["remove", Name, data])[0]);
        HttpWrapper.instance.RenewLogin();
        Pick("Device");
        game.RunUntil(() => HttpWrapper.instance.LoginState is ELoginState.LoginFailed or ELoginState.LoginSuccess);
        game.Run(5);
        // Single demands exactly one player under this name, and it must be the removed one.
        // Keeping the garden on the new machine must not have put that machine's own player under
        // the name.
        Assert.StartsWith("removed player", Assert.Single(Moderation.Run(["find", Name, data])));
    }

    [Fact]
    public async Task A_borrowed_machine_returns_to_its_owner_even_if_the_account_is_in_use_elsewhere()
    {
        Begin(12);
        SignIn(isNew: true);
        SaveOnServer();
        using ChannelPlayer home = new(server.RouterUrl, "home") { Machine = { Token = MemoryHelper.GetSocialToken() } };
        GoToNewMachine(passed: 20);
        string owner = Player.UserId!;
        // Saves the owner's garden, which the second choice of "Server" below brings back.
        SaveOnServer();
        // Follows the change of machine, since the account has to be free before this second
        // client can take it.
        await home.SignInWhenFree();
        SignIn();
        Choose("Server");
        game.RunUntil(() => Page == nameof(Page_AccountClash));
        // The reply has to wait, but its spinner must not cover the button.
        HttpWrapper.instance.HttpRequest(new Proto_ServerTimeReq(), showLoading: true);
        // Gives the spinner a second in which it could appear before the button is pressed.
        game.Run(1);
        game.Press("Btn_SignOut");
        Choose("Server");
        game.RunUntil(() => WebSocketWrapper.instance.IsLogined);
        Assert.Equal((owner, 20), (Player.UserId, Player.MaxPassLevelId.Value));
    }

    [Fact]
    public async Task Losing_an_account_that_is_in_use_elsewhere_lets_its_owner_continue()
    {
        Begin(12);
        SignIn(isNew: true);
        SaveOnServer();
        using ChannelPlayer thief = new(server.RouterUrl, "thief") { Machine = { Token = MemoryHelper.GetSocialToken(), UserId = Player.UserId } };
        // Leaves the account free for the other client. When the game starts again, it meets the
        // clash page instead of its city.
        game.Quit();
        await thief.SignInWhenFree();
        game = new TestGame(game);
        game.GoHome();
        game.RunUntil(() => Page == nameof(Page_AccountClash));
        // Deleting the accounts while the clash page is open takes away the reason for the clash,
        // and the game must go on by itself with its level 12.
        await server.Store.Do(static db => db.Run($"DELETE FROM garden_accounts"));
        game.RunUntil(() => WebSocketWrapper.instance.IsLogined);
        Assert.Equal((nameof(Page_City), 12), (Page, Player.MaxPassLevelId.Value));
    }

    [Fact]
    public async Task A_garden_refused_because_the_account_is_open_elsewhere_can_be_kept_later()
    {
        Begin(12);
        SignIn(isNew: true);
        SaveOnServer();
        // Disposed by hand halfway through the test, because closing this client is what frees the
        // account.
        ChannelPlayer home = new(server.RouterUrl, "home") { Machine = { Token = MemoryHelper.GetSocialToken() } };
        GoToNewMachine(passed: 20);
        await home.SignInWhenFree();
        SignIn();
        Pick("Device");
        CloseTips();
        game.RunUntil(() => Page == nameof(Page_City));
        home.Dispose();
        // The account is free by now, but time alone doesn't sign the game in. The return of the
        // focus does, and the choice is then offered again.
        game.Run(301);
        Assert.False(HttpWrapper.instance.IsLogin);
        GameManager.instance.OnApplicationFocus(true);
        Choose("Device");
        Assert.Equal(20, Player.MaxPassLevelId.Value);
    }

    [Fact]
    public void The_choice_between_two_gardens_waits_for_the_end_of_a_level()
    {
        Begin(12);
        SceneLoader.instance.ChangeScene2Battle([new EnterBattleData { LevelId = 13 }], loadingTime: 0.1f);
        game.RunUntil(() => BattleManager.instance is { BattleStatus: EBattleStatus.BattleStatus_Running });
        UIController.instance.ShowArchiveConflictWindow(new UserData(), "B");
        // A second in which the window could wrongly open over the battle. It must appear after
        // the change to the city.
        game.Run(1);
        Assert.Equal(nameof(Page_Battle), Page);
        SceneLoader.instance.ChangeScene2City();
        game.RunUntil(() => Page == nameof(Page_ArchieveConflict));
    }

    [Fact]
    public void The_login_scene_offers_an_account_until_there_is_one()
    {
        Begin(12);
        SceneLoader.instance.ChangeScene2Luanch();
        game.RunUntil(() => Page == nameof(Page_Login) && !GameManager.instance.Scene.IsLoadingScene);
        game.Press("Btn_FB");
        Fill(Password, isNew: true);
        game.RunUntil(() => Page == nameof(Page_FBLoginResult));
        // The result page mentions coins after an account is made. Back on the login page, the
        // button for accounts must be hidden.
        Assert.Contains("coins", game.Part("Txt_Tips").Get<Label>()!.Text);
        game.Press("Btn_Ok");
        game.RunUntil(() => Page == nameof(Page_Login));
        Assert.False(game.Part("Btn_FB").IsActive);
        game.Press("Btn_Login");
        game.RunUntil(() => GameManager.instance.Scene is { IsLoadingScene: false, CurrentSceneType: ESceneType.CityScene } && HttpWrapper.instance.IsLogin);
        Assert.Equal(12, Player.MaxPassLevelId.Value);
    }

    [Fact]
    public void The_leaderboards_arrive_even_if_the_player_signs_in_to_an_account_before_the_channel_is_open()
    {
        Begin(40);
        // Holds back the login reply until the channel has logged in, which fixes the order of the
        // two. The rankings of players and teams must arrive even so.
        LostReplies login = new("login");
        GameManager.instance.Http.Transport = login;
        HttpWrapper.instance.RequestLogin();
        game.RunUntil(() => login.HasRequest && WebSocketWrapper.instance.IsLogined);
        login.Arrive();
        game.RunUntil(() => WebSocketWrapper.instance.PlayerRankInfo is not null && TeamManager.instance.TeamRankDatas is not null);
    }

    [Fact]
    public void Friends_appear_after_signing_in_and_show_the_player_s_new_level()
    {
        Begin(40);
        GameManager.instance.Window.ShowWindow(nameof(Page_Rank));
        game.RunUntil(() => Page == nameof(Page_Rank));
        game.Press("Tab_2");
        game.Press("Btn_Connect");
        Fill(Password, isNew: true);
        game.RunUntil(() => Page == nameof(Page_FBLoginResult));
        game.Press("Btn_Ok");
        game.RunUntil(() => Page == nameof(Page_Rank) && game.Part("Scrr_Friends").GetAll<Sol_RankFriend>().Any());
        Assert.False(game.Part("Tran_Loading").IsActive);
        Assert.Equal(Name, WebSocketWrapper.instance.FriendRankInfo!.rank_info.Find(friend => friend.IsSelf)!.name);

        UserDataManager.instance.UpdateLevelData(41, 1000, 3, ELevelType.Normal);
        // The ranking shows the level after the last one passed: 41 passed gives 42. The friends'
        // list is checked right afterwards without another wait, so it must change together with
        // this one.
        game.RunUntil(() => WebSocketWrapper.instance.PlayerRankInfo!.rank_info.Find(static player => player.is_self)!.lv == 42);
        Assert.Equal(42, WebSocketWrapper.instance.FriendRankInfo!.rank_info.Find(static friend => friend.IsSelf)!.lv);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Credentials_are_never_logged()
    {
        Begin(12);
        SignIn(isNew: true);
        SaveOnServer();
        // Collected after signing in, when there is a token. A single log line that contains one
        // of the three is enough to fail.
        string[] secrets = [Password, MemoryHelper.GetSocialToken(), Device.UniqueId];
        Assert.DoesNotContain(game.Lines, line => secrets.Any(line.Contains));
    }
}
