/*
 * Checks who may reach a garden: accounts join several machines to one player, and other players
 * must stay out. The usual path is to log in as the machine's own player, call SignIn with a name
 * and password, put the returned social_token on the TestClient and log in again as the account's
 * player. SignIn clears the token but does not store the new one, so a test decides itself when a
 * machine changes its player. The tests with ChannelPlayer add a live connection, because being
 * online affects who may save. The last two tests check whom the friends list contains.
 */
using Hedgerow.Server;

namespace Hedgerow.Tests;

public sealed class GardenAccountTests : ServerTest
{
    const string Password = "twelve snails";

    [Fact]
    public async Task Only_the_token_of_an_account_gives_access_to_its_player()
    {
        TestClient home = Machine("home"), laptop = Machine("laptop"), thief = Machine("thief");
        string player = (await home.Login()).user_id!, guest = (await laptop.Login()).user_id!;
        await thief.Login();
        // The account is created after home has logged in, so it takes over the player that home
        // already has.
        Proto_GardenAccountResp account = await SignIn(home, "Clover", isNew: true);
        home.Token = account.social_token;
        await home.Login();
        await home.Upload("""{"Gold":7}""");

        // The space and the small letter are deliberate: this name has to find the account
        // "Clover".
        laptop.Token = (await SignIn(laptop, " clover")).social_token;
        Proto_LoginResp there = await laptop.Login();
        // The openudid is empty here, as the garden was last saved at home. After the laptop's own
        // upload, the same field names the laptop.
        Assert.Equal((0, player, """{"Gold":7}""", ""), (there.status, there.user_id, there.archive, there.openudid));
        await laptop.Upload("""{"Gold":8}""");
        Assert.Equal("laptop", (await laptop.Login()).openudid);
        // Without a token the laptop is its own guest again, so signing in has not replaced that
        // player.
        laptop.Token = null;
        Assert.Equal(guest, (await laptop.Login()).user_id);
        // Knowing a player's id is not enough: without the token, the upload is refused.
        laptop.UserId = player;
        Assert.Equal(RefusedException.NotAllowed, await laptop.Upload("""{"Gold":0}"""));

        // Neither the public parts of an account nor anything forged from them gives access.
        Proto_GardenAccountResp own = await SignIn(thief, "Thief", isNew: true);
        // A token has three parts with dots between them. The forgeries join the account's first
        // parts to the last part of the thief's valid token, add a 9 to the middle part, cut off
        // the last character, or leave parts out or empty.
        string[] parts = account.social_token!.Split('.'), ownParts = own.social_token!.Split('.');
        string[] forgeries = [account.social_id!, $"{account.social_id}.{parts[1]}.{ownParts[2]}",
            $"{account.social_id}.{parts[1]}9.{parts[2]}", account.social_token[..^1], ".", "..", $"{parts[0]}.{parts[1]}."];
        foreach (string forgery in forgeries)
        {
            (thief.Token, thief.UserId) = (forgery, player);
            Assert.Equal(RefusedException.NotAllowed, (await thief.Ask(new Proto_LoginReq())).status);
            Assert.Equal(RefusedException.NotAllowed, await thief.Upload("""{"Gold":0}"""));
            Assert.Equal(RefusedException.NotAllowed, (await thief.Ask(new Proto_ResolveConflictReq { select_user_id = player })).status);
        }
        // The garden still holds the laptop's last save, so no forged request has changed it on
        // its way to being refused.
        Assert.Equal("""{"Gold":8}""", (await home.Login()).archive);
    }

    [Fact]
    public async Task A_name_belongs_to_its_first_user_and_passwords_can_not_be_guessed()
    {
        TestClient home = Machine("home"), other = Machine("other");
        await home.Login();
        // Creating the same account twice from its own machine succeeds and returns the same
        // social_id, so repeating the request does no harm.
        Proto_GardenAccountResp made = await SignIn(home, "Clover", isNew: true), again = await SignIn(home, "Clover", isNew: true);
        Assert.Equal((0, made.social_id), (again.status, again.social_id));
        // Even with the same password, a new player must not continue in the garden of somebody else.
        foreach (string password in (string[])["other snails", Password])
            Assert.Equal(Proto_GardenAccountResp.NameTaken, (await SignIn(other, "CLOVER", password, isNew: true)).status);
        // An unknown name gets the same reply as a wrong password.
        Assert.Equal(Proto_GardenAccountResp.WrongPassword, (await SignIn(other, "Nobody")).status);
        Assert.Equal(RefusedException.Nonsense, (await SignIn(other, "Short", "snail", isNew: true)).status);
        // Correct passwords aren't guesses: a whole class may sign in.
        Proto_GardenAccountResp[] lesson = await Task.WhenAll(Enumerable.Range(0, 30).Select(i => SignIn(Machine($"laptop {i}"), "Clover")));
        Assert.All(lesson, static reply => Assert.Equal(0, reply.status));
        // Even turns guess at "Clover", odd ones at names without an account. The 17th guess
        // (index 16) is still judged as a password, but indexes 23 ("Clover23") and 24 ("Clover")
        // are both turned away, so changing the name does not get round the limit.
        int[] answers = new int[25];
        for (int i = 0; i < answers.Length; i++) answers[i] = (await SignIn(other, i % 2 == 0 ? "Clover" : $"Clover{i}", $"guess number {i}")).status;
        Assert.Equal((Proto_GardenAccountResp.WrongPassword, Proto_GardenAccountResp.TooManyTries, Proto_GardenAccountResp.TooManyTries),
            (answers[16], answers[^2], answers[^1]));
        // The owner can still sign in.
        Assert.Equal(0, (await SignIn(home, "Clover")).status);
    }

    [Fact]
    public async Task The_second_account_of_a_machine_has_its_own_player_and_only_the_first_gives_coins()
    {
        TestClient home = Machine("home");
        string player = (await home.Login()).user_id!;
        foreach (string name in (string[])["Clover", "Sorrel"])
        {
            home.Token = (await SignIn(home, name, isNew: true)).social_token;
            // SignIn drops Clover's token before it asks for Sorrel. The first account keeps the
            // machine's player, the second gets another one, and the letter with the gift comes
            // only to the first.
            Assert.Equal(name == "Clover", (await home.Login()).user_id == player);
            Assert.Equal(name == "Clover" ? 1 : 0, (await home.Ask(new Proto_GetEmailReq())).emails.Count(letter => letter.title == "letter_account"));
        }
    }

    [Fact]
    public async Task While_a_player_is_online_another_machine_of_theirs_can_not_overwrite_the_garden()
    {
        TestClient laptop = Machine("laptop");
        using (ChannelPlayer home = new(server.RouterUrl, "home"))
        {
            await home.SignIn();
            await SignIn(home.Machine, "Clover", isNew: true);
            laptop.Token = (await SignIn(laptop, "Clover")).social_token;
            await laptop.Login();
            // The laptop has a valid token and is refused only because home is connected; home
            // itself can save meanwhile.
            Assert.Equal(ErrorInfo.SignedInElsewhere, await laptop.Upload("{}"));
            Assert.Equal(0, await home.Machine.Upload("""{"Gold":7}"""));
        }
        // The server may notice the closed connection a little later, so the upload is repeated
        // until the reply changes.
        int status = await TestClient.Until(() => laptop.Upload("""{"Gold":8}"""), static status => status != ErrorInfo.SignedInElsewhere);
        // The laptop hasn't loaded yet what was played at home.
        Assert.Equal(RefusedException.NotAllowed, status);
        // This login loads the garden that was saved at home, and only then is the laptop's upload
        // accepted.
        Assert.Equal("""{"Gold":7}""", (await laptop.Login()).archive);
        Assert.Equal(0, await laptop.Upload("""{"Gold":8}"""));
    }

    /// <summary>The operator does this if a player has forgotten the password, or another person knows it.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_new_password_signs_out_a_machine_that_is_online(bool isActive)
    {
        using ChannelPlayer home = new(server.RouterUrl, "home"), thief = new(server.RouterUrl, "thief");
        await home.Machine.Login();
        await SignIn(home.Machine, "Clover", isNew: true);
        thief.Machine.Token = (await SignIn(thief.Machine, "Clover")).social_token;
        await thief.SignIn();
        await home.SignIn();
        // The thief is online as the same player, which keeps the owner out.
        Assert.Equal(ErrorInfo.SignedInElsewhere, home.Welcome.error?.error_code);
        await SignIn(home.Machine, "Clover2", "thirteen snails", isNew: true);
        // The operator copies the password of a second account which the owner has just made, and
        // so need not learn it.
        Assert.Equal("'clover' has the password of 'clover2' now", Assert.Single(Moderation.Run(["password", "Clover", "clover2", folder])));
        if (isActive)
        {
            // The reply is not awaited, as the server is expected to end this connection instead.
            // In the other case the thief sends nothing, and the owner must get in all the same.
            _ = thief.Ask(new Proto_CreateTeamReq { name = "Thieves", badge = 1 });
            await TestClient.Until(() => Task.FromResult(server.Channels.IsOnline(home.Id)), static isOnline => !isOnline);
        }
        // The machine on which the account was created is signed out, too.
        Assert.NotEqual(thief.Id, (await home.Machine.Login()).user_id);
        home.Machine.Token = (await SignIn(home.Machine, "Clover", "thirteen snails")).social_token;
        await home.Machine.Login();
        Assert.Equal(0, await home.Machine.Upload("{}"));
        await home.SignIn();
        // The owner has the old player back, and team_id is null: the team "Thieves" was not
        // created with the outdated token.
        Assert.Equal((true, null, thief.Id), (home.Welcome.isok, home.Welcome.team_id, home.Id));
    }

    [Fact]
    public async Task Friends_are_all_players_with_an_account_and_some_animals()
    {
        using ChannelPlayer fern = new(server.RouterUrl, "Fern"), moss = new(server.RouterUrl, "Moss"), stranger = new(server.RouterUrl, "Stranger");
        // At level 99 the stranger would be ahead of Fern in the ranking if players without an
        // account were let in.
        await stranger.SignIn(level: 99);
        foreach (ChannelPlayer friend in (ChannelPlayer[])[fern, moss])
        {
            await friend.SignIn(level: friend == fern ? 90 : 80);
            friend.Machine.Token = (await SignIn(friend.Machine, friend == fern ? "Fern" : "Moss", isNew: true)).social_token;
        }
        List<string> friends = (await moss.Machine.Ask(new Proto_GardenFriendsReq())).friends;
        // The stranger's id and the lone quote must be ignored: the ranking below has exactly the
        // ids from the friends list, and the quote must not break the query.
        List<FriendRankData> ranks = (await moss.Ask(new Proto_FriendRankReq { friends = [.. friends, stranger.Id, "'"] })).rank_info;
        Assert.Equal("Fern", ranks[0].name);
        Assert.Equal(friends.Order(), ranks.Select(friend => friend.social_id!).Order());
        Assert.True(ranks.Count > 5);
        Assert.DoesNotContain(ranks, friend => friend.name is "Moss" or "Stranger");
    }

    [Fact]
    public async Task With_many_accounts_only_the_members_of_the_team_are_friends()
    {
        using ChannelPlayer fern = new(server.RouterUrl, "Fern"), moss = new(server.RouterUrl, "Moss");
        // Level 1 puts Fern behind the 101 players of level 99 added below, so she can be found
        // only through the team, not through her level.
        await fern.SignIn(level: 1);
        await moss.SignIn();
        string? team = (await fern.Ask(new Proto_CreateTeamReq { name = "Gardeners", badge = 1, isopen = true })).team_id;
        await moss.Ask(new Proto_JoinTeamReq { team_id = team });
        string friend = (await SignIn(fern.Machine, "Fern", isNew: true)).social_id!;
        await server.Store.Do(static db =>
        {
            for (int i = 0; i < 101; i++)
            {
                string id = $"{i:0000}";
                db.Run($"INSERT INTO garden_accounts VALUES ({id}, {id}, {id}, x'', x'')");
                db.Run($"INSERT INTO gardeners (id, name, avatar, lv, lv_ts, tag) VALUES ({id}, '', '', 99, 0, 0)");
            }
            return 0;
        });
        List<string> all = (await moss.Machine.Ask(new Proto_GardenFriendsReq())).friends;
        // The simulated friends are taken out, which must leave Fern alone. Moss needs no account
        // to see her.
        string[] found = [.. (await moss.Ask(new Proto_FriendRankReq { friends = all })).rank_info.Select(static row => row.social_id!)
            .Except(SimulatedPlayers.Friends)];
        Assert.Equal([friend], found);
    }

    /// <summary>
    /// Clears the token first, so that the request comes from the machine's own player and not from
    /// the account used last. The caller must store the returned social_token, or the next login is
    /// that of the guest.
    /// </summary>
    static Task<Proto_GardenAccountResp> SignIn(TestClient machine, string name, string password = Password, bool isNew = false)
    {
        machine.Token = null;
        return machine.Ask(new Proto_GardenAccountReq { name = name, password = password, is_new = isNew });
    }

    TestClient Machine(string device) => new(server.RouterUrl, device);
}
