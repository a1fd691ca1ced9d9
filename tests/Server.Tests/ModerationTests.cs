/*
 * Exercises the operator's commands against a running server. Each test fills the database, either
 * through clients that play like the game or by SQL in server.Store, then calls Moderation.Run
 * with a command, its arguments and the data folder that the server uses as well. The returned
 * lines are checked first, then what players still see. The welcome message is only a snapshot
 * from the moment of signing in, so tests sign in again after a command before they look at
 * histories.
 */
using Hedgerow.Server;

namespace Hedgerow.Tests;

public sealed class ModerationTests : ServerTest
{
    [Fact]
    public async Task The_operator_can_remove_the_players_of_an_address()
    {
        await server.Store.Do(static db =>
        {
            // Rows 0 to 119 share the address "one" and have level 101. Rows 120 to 199 are all
            // called Clover, but have level 99 and an address each, such as "150".
            for (int i = 0; i < 200; i++)
            {
                string id = $"{(i < 120 ? "bought" : "honest")} {i}", name = i < 120 ? "BUY COINS" : "Clover";
                db.Run($"INSERT INTO gardeners (id, name, avatar, lv, lv_ts, tag) VALUES ({id}, {name}, '', {(i < 120 ? 101 : 99)}, 0, 0)");
                db.Run($"INSERT INTO origins VALUES ({id}, {(i < 120 ? "one" : $"{i}")})");
            }
            return 0;
        });
        using var player = new ChannelPlayer(server.RouterUrl, "player");
        await player.SignIn(level: 100);
        // The player's level 100 lies between the two groups, so the bought players fill the
        // visible ranks as long as they exist.
        Assert.All(await Ranks(), static row => Assert.Equal("BUY COINS", row.name));
        // A part of the name in any case is enough to find players: "buy" matches all 120.
        Assert.Equal(120, Moderation.Run(["find", "buy", folder]).Count);
        // Anyone can call themselves Clover, too.
        Assert.StartsWith("Nothing was removed", Moderation.Run(["remove", "Clover", folder])[0]);
        // The 80 players called Clover come from different addresses, so their name alone removes
        // nobody. Adding an id selects exactly one of them.
        Assert.Equal("Removed 1 players and 0 teams", Assert.Single(Moderation.Run(["remove", "Clover", "honest 150", folder])));
        // These 120 also share a name, but they have a single address too, so the name is enough.
        Assert.Equal("Removed 120 players and 0 teams", Assert.Single(Moderation.Run(["remove", "BUY COINS", folder])));
        Assert.DoesNotContain(await Ranks(), static row => row.name == "BUY COINS");

        async Task<List<UserRankData>> Ranks() => (await player.Ask(new Proto_UserRankReq())).rank_info;
    }

    [Fact]
    public async Task A_player_removed_with_a_second_account_can_not_return_with_a_third()
    {
        var home = new TestClient(server.RouterUrl, "home");
        await home.Login();
        // Both accounts are made on one device, which is what ties the two players together later.
        Assert.Equal((0, 0), (await Create("Clover"), await Create("Sorrel")));
        // The accounts have never been online on the channel, so their rows in gardeners are added
        // here. Account names are stored in lower case, hence 'clover' and 'sorrel'.
        await server.Store.Do(static db => db.Run($"""
            INSERT INTO gardeners (id, name, avatar, lv, lv_ts, tag) SELECT user_id, name, '', 5, 0, 0 FROM garden_accounts WHERE name IN ('clover', 'sorrel')
            """));
        // A blank name would remove everybody without a name.
        Assert.Throws<FormatException>(() => Moderation.Run(["remove", " ", folder]));
        Assert.Equal("Removed 1 players and 0 teams", Assert.Single(Moderation.Run(["remove", "Sorrel", folder])));
        // Clover still exists at this point, yet one removed player is enough to keep the device
        // from making a third account.
        Assert.Equal(RefusedException.NotAllowed, await Create("Parsley"));

        // The operator can remove both players of the device, and allow each of them again.
        Assert.Equal("Removed 1 players and 0 teams", Assert.Single(Moderation.Run(["remove", "Clover", folder])));
        // Allowing Sorrel frees no device, because the removed Clover still bars the same one. The
        // second line names that remaining obstacle, and the login below is still refused.
        List<string> allowed = Moderation.Run(["allow", "Sorrel", folder]);
        Assert.EndsWith("0 devices can return", allowed[0]);
        Assert.EndsWith(": clover", allowed[1]);
        Assert.Equal(RefusedException.NotAllowed, (await home.Login()).status);
        // With the last removed player of the device allowed, the count rises from 0 to 1 and the
        // login works.
        Assert.EndsWith("1 devices can return", Assert.Single(Moderation.Run(["allow", "Clover", folder])));
        Assert.Equal(0, (await home.Login()).status);

        async Task<int> Create(string name) => (await home.Ask(new Proto_GardenAccountReq { name = name, password = "twelve snails", is_new = true })).status;
    }

    [Fact]
    public async Task The_chat_lines_and_news_of_a_removed_player_disappear_even_after_a_kick()
    {
        // The server only keeps 16 characters of a name.
        using ChannelPlayer captain = new(server.RouterUrl, "captain"), pest = new(server.RouterUrl, "BUY COINS XY.ZZ now");
        await Task.WhenAll(captain.SignIn(), pest.SignIn());
        string? team = (await captain.Ask(new Proto_CreateTeamReq { name = "Gardeners", badge = 1, isopen = true })).team_id;
        await pest.Ask(new Proto_JoinTeamReq { team_id = team });
        await pest.Ask(new Proto_ChatReq { content = "BUY COINS" });
        await captain.Ask(new Proto_ChatReq { content = "Water the roses" });
        // After the kick the team no longer leads to the player, so lines and news have to be
        // found without the membership.
        await captain.Ask(new Proto_KickMemberReq { member_id = pest.Id });
        Moderation.Run(["block", "BUY COINS XY.ZZ", folder]);
        await captain.SignIn();
        // Blocking keeps the line and only empties its sender. The pest wrote first and is
        // expected last, so the history starts with the newest line.
        Assert.Equal("", captain.Welcome.chat_history[^1].from_name);
        Moderation.Run(["remove", "BUY COINS XY.ZZ", folder]);
        await captain.SignIn();
        // Removing goes further than blocking: the pest's line is gone, and only the captain's is
        // left.
        Assert.Equal("Water the roses", Assert.Single(captain.Welcome.chat_history).content);
        Assert.Empty(captain.Welcome.event_history);
    }

    [Fact]
    public async Task A_blocked_name_also_disappears_from_presents()
    {
        using ChannelPlayer captain = new(server.RouterUrl, "captain"), pest = new(server.RouterUrl, "BUY COINS");
        await Task.WhenAll(captain.SignIn(), pest.SignIn());
        string? team = (await captain.Ask(new Proto_CreateTeamReq { name = "Gardeners", badge = 1, isopen = true })).team_id;
        await pest.Ask(new Proto_JoinTeamReq { team_id = team });
        await captain.Ask(new Proto_EnergyReq());
        await pest.Ask(new Proto_EnergyHelpReq { to_help_member_id = captain.Id });
        // Shares a box in the pest's name directly in the store. The test drops the Outbox, as it
        // reads the result from the next welcome message.
        await server.Store.Do(db => Teams.ShareBox(db, new Outbox(), Teams.Find(db, pest.Id)!, "a season"));
        // The case differs from the player's "BUY COINS" on purpose, since a block applies to
        // every spelling in capitals or small letters.
        Moderation.Run(["block", "Buy coins", folder]);
        await captain.SignIn();
        Assert.Equal("", Assert.Single(captain.Welcome.energy_request_history).helper1_name);
        Assert.Equal("", Assert.Single(captain.Welcome.iapbox_history).from_name);
        // Letters come from a request of the machine, not from the channel, so they need a check
        // of their own.
        Assert.Equal("", (await captain.Machine.Ask(new Proto_GetEmailReq())).emails.Find(letter => letter.type == EmailInfo.LifeGift)!.from_name);
        Assert.Equal(["Removed 1 players and 0 teams"], Moderation.Run(["remove", "Buy coins", folder]));
        await captain.SignIn();
        // Unlike chat lines, the energy request and the box outlive the removal of the player, and
        // their names must stay empty.
        Assert.Equal(("", ""), (Assert.Single(captain.Welcome.energy_request_history).helper1_name, Assert.Single(captain.Welcome.iapbox_history).from_name));
    }

    [Fact]
    public async Task A_team_that_its_founder_has_left_is_not_removed_with_the_next_one()
    {
        using ChannelPlayer captain = new(server.RouterUrl, "captain"), pest = new(server.RouterUrl, "pest");
        await Task.WhenAll(captain.SignIn(), pest.SignIn());
        // All test clients connect from the same machine. Without a different address for the
        // captain, both teams would seem to belong to one origin.
        await server.Store.Do(db => db.Run($"UPDATE origins SET address = 'elsewhere' WHERE user_id = {captain.Id}"));
        var found = new Proto_CreateTeamReq { name = "Gardeners", badge = 1, isopen = true };
        // The argument is evaluated first, so the pest founds the team before the captain joins
        // it. The captain then keeps it alive when the pest quits.
        await captain.Ask(new Proto_JoinTeamReq { team_id = (await pest.Ask(found)).team_id });
        await pest.Ask(new Proto_QuitTeamReq());
        await pest.Ask(found);
        // A successful removal returns a single line in the other tests. Three lines show that the
        // two teams called Gardeners were not removed together.
        Assert.Equal(3, Moderation.Run(["remove", "Gardeners", folder]).Count);
    }

    [Fact]
    public async Task A_removed_player_can_not_return_and_a_blocked_name_is_hidden()
    {
        // Cyrillic letters matter here, because SQLite's own lower() and LIKE only ignore the case
        // of ASCII letters.
        const string name = "Ёлка";
        using var player = new ChannelPlayer(server.RouterUrl, name);
        await player.SignIn();
        string team = (await player.Ask(new Proto_CreateTeamReq { name = "Gardeners", badge = 1, isopen = true })).team_id!;
        Assert.EndsWith("1 players have this name", Assert.Single(Moderation.Run(["block", "ЁЛКА", folder])));
        Assert.Equal("", await ShownName());
        Moderation.Run(["allow", name, folder]);
        Assert.Equal(name, await ShownName());

        // The operator still finds a hidden name, whether the player had it before or signs in with it.
        Moderation.Run(["block", name, folder]);
        // Level 50 is the default of SignIn. The operator sees the real name, while players get an
        // empty one.
        string found = $"player {player.Id}, level 50: {name} (hidden)";
        Assert.Equal(found, Assert.Single(Moderation.Run(["find", "ёл", folder])));
        await player.SignIn();
        Assert.Equal("", player.Welcome.member_name);
        Assert.Equal(found, Assert.Single(Moderation.Run(["find", "ёл", folder])));

        Assert.Equal("Removed 1 players and 0 teams", Assert.Single(Moderation.Run(["remove", name, folder])));
        // The team disappears with its only member, although the reply above counts 0 teams.
        Assert.Null(await server.Store.Do(db => Teams.Team.Find(db, team)));
        // A new client with the same device name has no player id yet, so it is the device that is
        // recognised and refused.
        Assert.Equal(RefusedException.NotAllowed, (await new TestClient(server.RouterUrl, name).Login()).status);
        var account = new Proto_GardenAccountReq { name = "Sorrel", password = "twelve snails", is_new = true };
        Assert.Equal(RefusedException.NotAllowed, (await new TestClient(server.RouterUrl, name).Ask(account)).status);

        // The operator can undo it.
        Assert.Equal($"removed player {player.Id}: {name}", Assert.Single(Moderation.Run(["find", player.Id, folder])));
        Assert.EndsWith("1 devices can return", Assert.Single(Moderation.Run(["allow", player.Id, folder])));
        Assert.Equal(0, (await new TestClient(server.RouterUrl, name).Login()).status);
        // Allowing lifts the ban but doesn't bring the player back, and a login sends no name, so
        // the search finds nothing.
        Assert.Equal("Nothing found", Assert.Single(Moderation.Run(["find", name, folder])));

        Task<string> ShownName() => server.Store.Do(db => Teams.Find(db, player.Id)!.Name);
    }

    [Fact]
    public async Task The_medal_cup_only_shows_names_that_the_operator_can_find()
    {
        using var player = new ChannelPlayer(server.RouterUrl, "Clover");
        await player.SignIn();
        // This request changes the name outside the channel, where the player is known as Clover.
        // The cup must go on showing the channel's name.
        Assert.Equal(0, (await player.Machine.Ask(new Proto_UpdateUserInfoReq { name = "BUY  COINS" })).status);
        var cup = new Activity_Medal { cycling = 1 };
        List<NewMedalActivityPlayerData> members = await server.Store.Do(db =>
        {
            // The second id has no player behind it. It must not show up as a real member, so
            // Single below also fails if it does.
            foreach (string id in (string[])[player.Id, "never online"]) db.Run($"INSERT INTO cup_players VALUES (1, {id}, 1, 5)");
            return MedalCup.RoomOf(db, cup, player.Id)!.member_list;
        });
        Assert.Equal("Clover", Assert.Single(members, static member => member.user_tag != UserTag.Simulated).name);
    }
}
