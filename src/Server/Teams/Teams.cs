/*
 * Keeps the teams and their members in the database and tells the members about changes. AddTo
 * must run before messages arrive: it defines the tables, connects the events of the channels and
 * registers the handlers. A handler first finds the caller with Caller, CallerInTeam or Captain,
 * then checks the request, changes the rows and puts messages for other players into the outbox.
 * Membership is the team_id in gardeners: players who join an existing team pass through Admit,
 * and members who leave or are kicked pass through Remove. Leave also finds a new captain, or
 * deletes the team once no players remain.
 */
namespace Hedgerow.Server;

/// <summary>Teams: their members, permissions and messages. A player is identified by the channel.</summary>
sealed partial class Teams(Channels channels)
{
    /// <summary>The maximum number of requests to join a team that its captain gets at once.</summary>
    const int MaxRequests = 50;

    /// <summary>
    /// Goes with the letter that Admit sends to a player who has never joined a team before.
    /// Animals get none.
    /// </summary>
    const string FirstTeamAward = "Gold=500";

    /// <summary>Called before a member leaves or is removed.</summary>
    public Action<Database, PlayerRecord>? Leaving { private get; set; }

    /// <summary>
    /// Times in the tables are in milliseconds since 1970 in UTC, so a limit compared with them
    /// must be in milliseconds too.
    /// </summary>
    static long Now => Clock.Now.ToUnixTimeMilliseconds();

    /// <summary>The current week, for counting the lives that members give.</summary>
    static long Week => Clock.Today / 7;

    public void AddTo(GameServer server, Store store)
    {
        // Existing tables stay as they are, so changing a column here has no effect on a database
        // that already has the table. PlayerRecord.Read depends on the order of the columns in
        // gardeners, and some INSERT statements name no columns and depend on the order in
        // team_requests and team_tips.
        store.Define("""
            CREATE TABLE IF NOT EXISTS teams (team_id TEXT PRIMARY KEY, name TEXT NOT NULL, search TEXT NOT NULL,
                des TEXT NOT NULL, badge INT NOT NULL, min_lv INT NOT NULL, is_open INT NOT NULL,
                last_chat INT NOT NULL DEFAULT 0, neighbours_to_come INT NOT NULL DEFAULT 0, founded_ts INT NOT NULL DEFAULT 0) WITHOUT ROWID;
            CREATE INDEX IF NOT EXISTS teams_by_name ON teams (search, founded_ts);
            CREATE TABLE IF NOT EXISTS gardeners (id TEXT PRIMARY KEY, name TEXT NOT NULL, avatar TEXT NOT NULL, lv INT NOT NULL, lv_ts INT NOT NULL,
                tag INT NOT NULL, team_id TEXT, joined_ts INT NOT NULL DEFAULT 0, is_captain INT NOT NULL DEFAULT 0, teams_joined INT NOT NULL DEFAULT 0,
                asked_ts INT NOT NULL DEFAULT 0, helps INT NOT NULL DEFAULT 0, help_week INT NOT NULL DEFAULT 0) WITHOUT ROWID;
            CREATE INDEX IF NOT EXISTS gardeners_of_team ON gardeners (team_id, lv, tag);
            CREATE INDEX IF NOT EXISTS gardeners_by_rank ON gardeners (lv DESC, lv_ts);
            CREATE TABLE IF NOT EXISTS team_requests (request_id TEXT NOT NULL, team_id TEXT,
                player TEXT, ts INT NOT NULL, PRIMARY KEY (player, team_id)) WITHOUT ROWID;
            CREATE INDEX IF NOT EXISTS team_requests_by_team ON team_requests (team_id);
            CREATE TABLE IF NOT EXISTS team_tips (player TEXT NOT NULL, type TEXT NOT NULL, team_name TEXT NOT NULL);
            CREATE INDEX IF NOT EXISTS team_tips_of ON team_tips (player);
            CREATE TABLE IF NOT EXISTS team_chat (team_id TEXT, chat_index INT, from_id TEXT NOT NULL, from_name TEXT NOT NULL,
                avatar TEXT NOT NULL, tag INT NOT NULL, ts INT NOT NULL, content TEXT NOT NULL,
                PRIMARY KEY (team_id, chat_index)) WITHOUT ROWID;
            CREATE INDEX IF NOT EXISTS team_chat_of ON team_chat (from_id);
            CREATE TABLE IF NOT EXISTS team_events (team_id TEXT, ts INT, player TEXT, name TEXT NOT NULL,
                tag INT NOT NULL, type TEXT NOT NULL, PRIMARY KEY (team_id, ts, player)) WITHOUT ROWID;
            CREATE INDEX IF NOT EXISTS team_events_of ON team_events (player);
            CREATE TABLE IF NOT EXISTS life_requests (player TEXT PRIMARY KEY, team_id TEXT NOT NULL, ts INT NOT NULL, max_count INT NOT NULL) WITHOUT ROWID;
            CREATE INDEX IF NOT EXISTS life_requests_by_team ON life_requests (team_id, ts);
            CREATE TABLE IF NOT EXISTS life_helps (player TEXT, helper TEXT, number INT NOT NULL,
                name TEXT NOT NULL, PRIMARY KEY (player, helper)) WITHOUT ROWID;
            CREATE TABLE IF NOT EXISTS team_boxes (box_id TEXT PRIMARY KEY, team_id TEXT NOT NULL, player TEXT NOT NULL, season TEXT NOT NULL,
                name TEXT NOT NULL, ts INT NOT NULL, expired_ts INT NOT NULL, award TEXT NOT NULL, UNIQUE (player, season)) WITHOUT ROWID;
            CREATE INDEX IF NOT EXISTS team_boxes_by_team ON team_boxes (team_id, expired_ts);
            CREATE INDEX IF NOT EXISTS team_boxes_by_time ON team_boxes (expired_ts);
            CREATE TABLE IF NOT EXISTS team_box_claims (box_id TEXT, player TEXT, PRIMARY KEY (box_id, player)) WITHOUT ROWID;
            """);
        // Deletes old boxes and their claims in small steps and returns how many rows went.
        store.CleanUps.Add(static (db, time) =>
        {
            // A box stays for RetentionTime after it has expired, and only then is it old enough
            // to delete.
            long past = time.ToUnixTimeMilliseconds() - RetentionTime;
            // The boxes are needed to find their claims. Only look for those of the boxes that come next, because reading all takes long.
            int claims = db.DeleteSome("team_box_claims",
                $"box_id IN (SELECT box_id FROM team_boxes WHERE expired_ts < {past} ORDER BY expired_ts LIMIT {Database.RowsAtOnce})");
            // Boxes are deleted only in a run that found no claims for the oldest ones. Both steps
            // begin with the box that expired first, so they work through the boxes in the same
            // order.
            return claims > 0 ? claims : db.DeleteSome("team_boxes", $"expired_ts < {past} ORDER BY expired_ts");
        });
        channels.SignedIn = Welcome;
        // There is no message to answer here, so the database and the outbox come from
        // channels.Do. NotifyTeam asks again whether the player is online, so a player who still
        // has a connection isn't reported as gone. Someone without a row in gardeners is ignored.
        channels.Disconnected = player => channels.Do((db, outbox) =>
        {
            if (Find(db, player) is { } member) NotifyTeam(db, outbox, member);
        });
        channels.Answer<Proto_SetMemberInfoReq, Proto_SetMemberInfoResp>(SetInfo);
        channels.Answer<Proto_SetMemberNameReq, Proto_SetMemberNameResp>(SetName);
        channels.Answer<Proto_CreateTeamReq, Proto_CreateTeamResp>(Create);
        channels.Answer<Proto_JoinTeamReq, Proto_JoinTeamResp>(Join);
        channels.Answer<Proto_JoinTeamAnswerReq, Proto_JoinTeamAnswerResp>(AnswerRequest);
        channels.Answer<Proto_QuitTeamReq, Proto_QuitTeamResp>(Quit);
        channels.Answer<Proto_KickMemberReq, Proto_KickMemberResp>(Kick);
        channels.Answer<Proto_EditTeamInfoReq, Proto_EditTeamResp>(Edit);
        AnswerChat();
        AnswerLists();
        // This request comes without a channel, so the player has to be found from the request
        // itself.
        server.Answer<Proto_RankInfoReq, Proto_RankInfoResp>(request => store.Do(db => RankByLevel(db, Accounts.PlayerOf(db, request))));
    }

    /// <summary>Adds a member to a team and notifies the others.</summary>
    public void Admit(Database db, Outbox outbox, PlayerRecord who, string team)
    {
        // One time is used for the row, the event and the broadcast, so that they agree.
        long now = Now;
        // Nothing is checked here. Callers must make sure beforehand that the team exists and has
        // room, and that the newcomer has no team.
        db.Run($"UPDATE gardeners SET team_id = {team}, joined_ts = {now}, is_captain = 0, teams_joined = teams_joined + 1 WHERE id = {who.Id}");
        // Deletes the requests to all teams, not just to this one, so that no other captain can
        // still accept the player.
        db.Run($"DELETE FROM team_requests WHERE player = {who.Id}");
        // The record was read before the update above, so 0 means that this is the first time the
        // player joins a team. Creating a team doesn't raise the number, so founders still get the
        // letter when they first join another team.
        if (who is { TeamsJoined: 0, IsSimulated: false }) Letters.Send(db, who.Id, EmailInfo.FirstTeam, FirstTeamAward);
        AddEvent(db, team, who, EventTeamData.Joined, now);
        // The newcomer is left out and gets the whole team another way: in the reply to Join, or
        // in the push from ApplyAnswer.
        List<string> others = Members(db, team, but: who.Id);
        outbox.Add(others, new Proto_JoinTeamBroadcast
        {
            member_id = who.Id, name = who.Name, avatar = who.Avatar, lv = who.Level, lv_update_ts = who.LevelSince, user_tag = who.Tag,
            help_count = who.Helps, ts = now,
        });
        // Games show new members as online, but a player whom the captain accepts may be offline.
        if (!IsOnline(who)) outbox.Add(others, new Proto_LogoutBroadcast { member_id = who.Id, name = who.Name });
    }

    /// <summary>Sends a request to join a team that isn't open to everyone.</summary>
    public static void AskToJoin(Database db, Outbox outbox, PlayerRecord who, string team)
    {
        // The captain's answer names this id, and AnswerRequest uses it to find the player.
        var push = new Proto_JoinTeamRequestPush
        {
            request_id = Guid.NewGuid().ToString("N"), name = who.Name, avatar = who.Avatar, lv = who.Level, user_tag = who.Tag, ts = Now,
        };
        // The primary key allows one request per player and team. Asking again while the first is
        // waiting inserts nothing, so the count is 0 and the captain isn't notified twice.
        if (db.Run($"INSERT OR IGNORE INTO team_requests VALUES ({push.request_id}, {team}, {who.Id}, {push.ts})") > 0)
            outbox.Add([CaptainOf(db, team)], push);
    }

    /// <summary>Applies the captain's answer. A player can't be accepted after joining another team meanwhile, or if the team is full.</summary>
    /// <returns>0, or an error code.</returns>
    public int ApplyAnswer(Database db, Outbox outbox, string player, string team, bool isWelcome)
    {
        // The request ends whatever the answer is, even if the player turns out to have a team or
        // the team is full.
        db.Run($"DELETE FROM team_requests WHERE player = {player} AND team_id = {team}");
        // The player may have been deleted since asking, and then there is nothing left to do.
        if (Find(db, player) is not { } who) return 0;
        if (isWelcome && who.Team is not null) return ErrorInfo.HasTeam;
        // Join checked for room when the request was made, but the team may have filled up since.
        // The player gets the same refusal in both cases, while the captain gets TeamFull only
        // after trying to accept.
        if (!isWelcome || CountOf(db, team) >= TeamData.MaxMembers)
        {
            // The row of a refused animal is deleted, while a player's row stays and can be used
            // for another team.
            if (who.IsSimulated) db.Run($"DELETE FROM gardeners WHERE id = {player}");
            NotifyRefused(outbox, [player], team);
            return isWelcome ? ErrorInfo.TeamFull : 0;
        }
        Admit(db, outbox, who, team);
        // The record who is still the one from before Admit, so TeamsJoined is 0 for a first team
        // although the row now says 1. Reading the player again before the next check would break
        // it.
        Team joined = Team.Find(db, team)!;
        // Players who are online are notified immediately.
        if (who.TeamsJoined == 0 && !channels.IsOnline(player)) db.Run($"INSERT INTO team_tips VALUES ({player}, {TipsData.FirstTeam}, {joined.Name})");
        // Read after Admit, so that what it finds about the team already includes the new member.
        History history = HistoryOf(db, team, player);
        outbox.Add([player], new Proto_JoinTeamRespPush
        {
            member_id = player, team_id = team, team_name = joined.Name, badge = joined.Badge, join_team_ts = Now,
            chat_history = history.Chat, energy_request_history = history.Lives, iapbox_history = history.Boxes, member_list = history.Members,
        });
        return 0;
    }

    /// <summary>Notifies players that their request to join has ended, so that they can send a new one.</summary>
    static void NotifyRefused(Outbox outbox, List<string> players, string team)
    {
        // The same message type tells of acceptance and of refusal; the error code makes the
        // difference. The team's id tells the game which request has ended.
        var refusal = new Proto_JoinTeamRespPush { team_id = team };
        refusal.Refuse(ErrorInfo.RequestNotAccepted);
        outbox.Add(players, refusal);
    }

    /// <summary>Stores the player's current name, avatar and level, and adds the latest events of the team to the reply.</summary>
    void Welcome(MessageContext context, Proto_LoginSocketReq login, Proto_LoginSocketResp welcome)
    {
        // This must come first. It creates the row of a player who signs in for the first time,
        // which is why the search on the next line can't fail.
        SavePlayer(context, login.member_name, login.avatar, login.lv, Accounts.TagOf(context.Db, context.Player));
        PlayerRecord player = Find(context.Db, context.Player)!;
        (welcome.member_id, welcome.member_name, welcome.joined_team_count, welcome.energy_request_cd) =
            (player.Id, player.Name, player.TeamsJoined, TimeBetweenRequests);
        welcome.tips = context.Db.Read($"SELECT type, team_name FROM team_tips WHERE player = {player.Id}",
            row => new TipsData { type = row.GetString(0), team_name = row.GetString(1) });
        // The tips are now in the reply, so they are deleted and shown only once.
        context.Db.Run($"DELETE FROM team_tips WHERE player = {player.Id}");
        // Without a team, or if its row is gone, the reply keeps its team fields unset and nobody
        // is notified.
        if (player.Team is null || Team.Find(context.Db, player.Team) is not { } team) return;
        (welcome.team_id, welcome.team_name, welcome.badge, welcome.join_team_ts) = (team.Id, team.Name, team.Badge, player.Joined);
        History history = HistoryOf(context.Db, team.Id, player.Id);
        (welcome.chat_history, welcome.energy_request_history, welcome.event_history, welcome.iapbox_history, welcome.member_list) =
            (history.Chat, history.Lives, history.Events, history.Boxes, history.Members);
        // Only the captain can answer requests, so the other members don't get them.
        if (player.IsCaptain) welcome.request_team_history = RequestsOf(context.Db, team.Id);
        NotifyTeam(context.Db, context.Outbox, player);
    }

    Proto_SetMemberInfoResp SetInfo(MessageContext context, Proto_SetMemberInfoReq request)
    {
        // Refuses a player without a row before anything is saved, and keeps the old values for
        // the comparison below.
        PlayerRecord before = Caller(context);
        PlayerRecord player = SavePlayer(context, request.member_name, request.avatar, request.lv, Accounts.TagOf(context.Db, context.Player));
        // Compares what was stored, not what was sent. If a name is too long and is cut to the one
        // already stored, nothing has changed and the team gets no message.
        if ((player.Name, player.Avatar, player.Level, player.Tag) != (before.Name, before.Avatar, before.Level, before.Tag))
            NotifyTeam(context.Db, context.Outbox, player);
        return new();
    }

    /// <summary>Sends a member's current name, avatar and level to the team, and whether the member is online.</summary>
    void NotifyTeam(Database db, Outbox outbox, PlayerRecord member)
    {
        if (member.Team is not { } team) return;
        // Goes to the others only, and tells them either that the member is online or that the
        // member has left the game.
        outbox.Add(Members(db, team, but: member.Id), channels.IsOnline(member.Id)
            ? new Proto_LoginBroadcast
            {
                team_id = team, team_name = Team.Find(db, team)!.Name, member_id = member.Id, member_name = member.Name, lv = member.Level,
            }
            : new Proto_LogoutBroadcast { member_id = member.Id, name = member.Name });
        // This one goes to the member too. The stored name and level can differ from what the game
        // sent, because SavePlayer shortens and limits them.
        outbox.Add(Members(db, team), new Proto_MemberInfoChangedBroadcast
        {
            member_id = member.Id, member_name = member.Name, avatar = member.Avatar, lv = member.Level, user_tag = member.Tag,
        });
    }

    /// <summary>
    /// Passes the stored avatar and level on unchanged, so only the name can differ, and the time
    /// at which the level was reached stays.
    /// </summary>
    Proto_SetMemberNameResp SetName(MessageContext context, Proto_SetMemberNameReq request)
    {
        PlayerRecord player = Caller(context);
        SetInfo(context, new() { member_name = request.name, avatar = player.Avatar, lv = player.Level });
        return new();
    }

    /// <summary>
    /// Creates or updates the caller's row and returns it as stored. The values come from the game,
    /// so they are brought within their limits first.
    /// </summary>
    static PlayerRecord SavePlayer(MessageContext context, string? name, string? avatar, int level, int tag)
    {
        // A level of 0 or less becomes 1, and one above the top level becomes the top level.
        level = Math.Clamp(level, 1, ReportLimits.TopLevel);
        // The order matters. Cutting can leave a space at the end, as when "Ann Lee" is cut after
        // 4 characters, so trimming follows it, and moderation sees the name in its final length.
        name = Moderation.Shown(context.Db, context.Player, Start(PlayerText.Line(name), PlayerText.MaxNameLength).TrimEnd());
        avatar = Start(PlayerText.Clean(avatar), Accounts.MaxAvatarLength);
        // An existing row keeps its team, captaincy and helps. In the update, a plain lv is the
        // old level and excluded.lv the new one, so lv_ts only moves when the level differs. With
        // level 12 since 1000, saving 12 at 5000 keeps 1000, while saving 13 stores 5000. The
        // leaderboards use this time to order players of equal level.
        context.Db.Run($"""
            INSERT INTO gardeners (id, name, avatar, lv, lv_ts, tag) VALUES ({context.Player}, {name}, {avatar}, {level}, {Now}, {tag})
            ON CONFLICT DO UPDATE SET name = excluded.name, avatar = excluded.avatar, tag = excluded.tag,
                lv_ts = CASE WHEN lv = excluded.lv THEN lv_ts ELSE excluded.lv_ts END, lv = excluded.lv
            """);
        return Find(context.Db, context.Player)!;

        static string Start(string text, int most) => text.Length > most ? text[..most] : text;
    }

    /// <summary>
    /// All checks come before the first change, so a refused request leaves no half-made team.
    /// </summary>
    Proto_CreateTeamResp Create(MessageContext context, Proto_CreateTeamReq request)
    {
        PlayerRecord player = Caller(context);
        if (player.Team is not null) throw new RefusedException(ErrorInfo.HasTeam);
        string name = PlayerText.Line(request.name), id = Guid.NewGuid().ToString("N");
        // Both limits are themselves allowed lengths.
        if (PlayerText.Length(name) is < PlayerText.MinTeamNameLength or > PlayerText.MaxNameLength) throw new RefusedException(RefusedException.Nonsense);
        if (Moderation.Shown(context.Db, name).Length == 0) throw new RefusedException(RefusedException.NotAllowed);
        string description = CheckedDescription(player, request.des, request.badge, request.min_lv);
        // The lowercase name goes into search for the handler of that name. The number of
        // neighbours to come starts at the most animals that a team can have.
        context.Db.Run($"""
            INSERT INTO teams (team_id, name, search, des, badge, min_lv, is_open, neighbours_to_come, founded_ts) VALUES (
                {id}, {name}, {name.ToLowerInvariant()}, {description}, {request.badge}, {request.min_lv}, {request.isopen}, {SimulatedPlayers.MaxInTeam},
                {Now})
            """);
        // The founder becomes captain without passing through Admit, so there is no event or
        // broadcast, and teams_joined stays the same.
        context.Db.Run($"UPDATE gardeners SET team_id = {id}, joined_ts = {Now}, is_captain = 1 WHERE id = {player.Id}");
        // Ends the founder's requests to other teams, which must not be accepted any more.
        context.Db.Run($"DELETE FROM team_requests WHERE player = {player.Id}");
        return new() { team_id = id, member_id = player.Id };
    }

    Proto_JoinTeamResp Join(MessageContext context, Proto_JoinTeamReq request)
    {
        PlayerRecord player = Caller(context);
        Team team = Team.Find(context.Db, request.team_id) ?? throw new RefusedException(ErrorInfo.NoSuchTeam);
        if (player.Team is not null) throw new RefusedException(ErrorInfo.HasTeam);
        if (player.Level < team.MinLevel) throw new RefusedException(RefusedException.NotAllowed);
        // Checked for closed teams too, so a full team gets no new requests. ApplyAnswer checks
        // again when the captain answers.
        if (CountOf(context.Db, team.Id) >= TeamData.MaxMembers) throw new RefusedException(ErrorInfo.TeamFull);
        if (!team.IsOpen)
        {
            // The reply is the same if an earlier request is still waiting, although nothing new
            // is stored then.
            AskToJoin(context.Db, context.Outbox, player, team.Id);
            return new() { is_waiting = true, team_id = team.Id };
        }
        Admit(context.Db, context.Outbox, player, team.Id);
        // Must follow Admit, so that the reply describes the team with the player in it.
        History history = HistoryOf(context.Db, team.Id, player.Id);
        return new()
        {
            member_id = player.Id, team_id = team.Id, team_name = team.Name, badge = team.Badge, join_team_ts = Now,
            chat_history = history.Chat, energy_request_history = history.Lives,
            event_history = history.Events, iapbox_history = history.Boxes, member_list = history.Members,
        };
    }

    Proto_JoinTeamAnswerResp AnswerRequest(MessageContext context, Proto_JoinTeamAnswerReq request)
    {
        string team = Captain(context).Team!;
        var reply = new Proto_JoinTeamAnswerResp();
        // The team is part of the condition, so a captain can only answer requests to their own
        // team, even with the id of another one.
        string? player = context.Db.Read($"SELECT player FROM team_requests WHERE request_id = {request.request_id} AND team_id = {team}",
            row => row.GetString(0)).FirstOrDefault();
        // Joining or creating a team deletes a player's requests, so a missing request is reported
        // as a player who has a team.
        if (player is null) reply.Refuse(ErrorInfo.HasTeam);
        else if (ApplyAnswer(context.Db, context.Outbox, player, team, request.answer) is var error and not 0) reply.Refuse(error);
        return reply;
    }

    Proto_QuitTeamResp Quit(MessageContext context, Proto_QuitTeamReq _)
    {
        Leave(context.Db, context.Outbox, CallerInTeam(context));
        return new();
    }

    /// <summary>Deletes a player. Members who are online aren't notified, and see the change when they next load the team.</summary>
    public void DeletePlayer(Database db, string id)
    {
        if (Find(db, id) is not { } player) return;
        // The messages go into an outbox that nobody sends. Leave has to run while the player's
        // row exists, because it passes on the captaincy, or deletes the team if no other player
        // is left.
        if (player.Team is not null) Leave(db, new Outbox(), player);
        db.Run($"DELETE FROM gardeners WHERE id = {id}");
        db.Run($"DELETE FROM team_requests WHERE player = {id}");
        db.Run($"DELETE FROM team_tips WHERE player = {id}");
        db.Run($"DELETE FROM team_chat WHERE from_id = {id}");
        db.Run($"DELETE FROM team_events WHERE player = {id}");
    }

    /// <summary>Deletes a team. Its players stay.</summary>
    public void Dissolve(Database db, string team)
    {
        // The players must be taken out first, because DeleteTeam deletes every row of gardeners
        // that still has this team. The animals are left in for it to delete.
        foreach (PlayerRecord member in MembersOf(db, team).Where(static member => !member.IsSimulated)) Remove(db, member);
        DeleteTeam(db, team);
    }

    void Leave(Database db, Outbox outbox, PlayerRecord player)
    {
        string team = player.Team!;
        // Comes before the count and the search for a new captain, so that neither includes the
        // player who leaves.
        Remove(db, player);
        // If the only player leaves a team with 3 animals, 0 players remain and the team goes with
        // its animals. With 2 players, 1 remains and the team stays. A team that is the home of
        // animals stays even without players.
        if (PlayersOf(db, team) == 0 && !SimulatedPlayers.IsHomeOf(team))
        {
            DeleteTeam(db, team);
            return;
        }
        // Stays null unless the captain leaves, and the broadcast below then names no new captain.
        string? next = null;
        if (player.IsCaptain)
        {
            // Players come before animals, then those who have been in the team for longest. A stranger with a high level can't take it over.
            next = db.Read($"SELECT id FROM gardeners WHERE team_id = {team} ORDER BY tag & {UserTag.Simulated}, joined_ts LIMIT 1",
                row => row.GetString(0))[0];
            db.Run($"UPDATE gardeners SET is_captain = 1 WHERE id = {next}");
            // Requests were only sent to the captain at the time, so the successor has to get
            // those still waiting, with their first ids and times.
            foreach (RequestJoinTeamData request in RequestsOf(db, team))
                outbox.Add([next], new Proto_JoinTeamRequestPush
                {
                    request_id = request.request_id, name = request.name, avatar = request.avatar,
                    lv = request.lv, user_tag = request.user_tag, ts = request.ts,
                });
        }
        long now = Now;
        AddEvent(db, team, player, EventTeamData.Left, now);
        // The player has already been removed, so only those who stay get this message.
        outbox.Add(Members(db, team), new Proto_QuitTeamRequestBroadcast
        {
            member_id = player.Id, name = player.Name, new_mg_member_id = next, user_tag = player.Tag, ts = now,
        });
    }

    Proto_KickMemberResp Kick(MessageContext context, Proto_KickMemberReq request)
    {
        PlayerRecord captain = Captain(context);
        // An unknown id, a member of another team and the captain's own id are all refused alike.
        // Captains have to use Quit, which finds a successor.
        if (request.member_id == captain.Id || Find(context.Db, request.member_id) is not { } member || member.Team != captain.Team)
            throw new RefusedException(RefusedException.NotAllowed);
        // The captain stays, so unlike in Leave the team can't become empty and needs no new
        // captain.
        Remove(context.Db, member);
        // A player who is online is told now, one who is offline finds a tip at the next sign-in,
        // and an animal gets neither.
        if (channels.IsOnline(member.Id)) context.Outbox.Add([member.Id], new Proto_KickRespPush());
        else if (!member.IsSimulated)
            context.Db.Run($"INSERT INTO team_tips VALUES ({member.Id}, {TipsData.Removed}, {Team.Find(context.Db, captain.Team)!.Name})");
        context.Outbox.Add(Members(context.Db, captain.Team!), new Proto_KickMemberBroadcast { member_id = member.Id, name = member.Name });
        return new();
    }

    Proto_EditTeamResp Edit(MessageContext context, Proto_EditTeamInfoReq request)
    {
        PlayerRecord captain = Captain(context);
        // A new captain may keep the minimum level of the previous one, even if it is above the captain's own level.
        int level = request.min_lv == Team.Find(context.Db, captain.Team)!.MinLevel ? 0 : request.min_lv;
        // The level checked here is 0 if the minimum stays the same. With a stored minimum of 50
        // and a captain at level 30, sending 50 again passes, but 40 is refused. The update below
        // stores the requested minimum, not this 0.
        string description = CheckedDescription(captain, request.des, request.badge, level);
        context.Db.Run($"""
            UPDATE teams SET des = {description}, badge = {request.badge}, min_lv = {request.min_lv}, is_open = {request.isopen}
            WHERE team_id = {captain.Team}
            """);
        // Anyone who meets the conditions can now join without asking, so the waiting requests
        // end. The players must be read before the requests are deleted, or there would be nobody
        // to notify.
        if (request.isopen)
        {
            List<string> waiting = context.Db.Read($"SELECT player FROM team_requests WHERE team_id = {captain.Team}", row => row.GetString(0));
            NotifyRefused(context.Outbox, waiting, captain.Team!);
            DeleteRequests(context.Db, captain.Team!);
        }
        NotifyOthers(context, new Proto_EditTeamInfoBroadcast { des = description, badge = request.badge, min_lv = request.min_lv, isopen = request.isopen });
        return new();
    }

    /// <summary>
    /// Used for new and edited teams. The badge must be from 1 to TeamData.Badges and the minimum
    /// level from 0 to the captain's own level; anything else throws. Returns the cleaned text,
    /// which is what callers should store.
    /// </summary>
    static string CheckedDescription(PlayerRecord captain, string? text, int badge, int minLevel)
    {
        text = PlayerText.Clean(text);
        if (PlayerText.Length(text) > PlayerText.MaxDescriptionLength || badge is < 1 or > TeamData.Badges || minLevel < 0 || minLevel > captain.Level)
            throw new RefusedException(RefusedException.Nonsense);
        return text;
    }

    void Remove(Database db, PlayerRecord member)
    {
        // Runs before the rows change, so the handler still finds the member in the team.
        Leaving?.Invoke(db, member);
        // An animal's row is deleted, while a player only loses the team. The old joining time
        // stays in the row, so check the team before using it, as Describe does.
        if (member.IsSimulated) db.Run($"DELETE FROM gardeners WHERE id = {member.Id}");
        else db.Run($"UPDATE gardeners SET team_id = NULL, is_captain = 0 WHERE id = {member.Id}");
        EndLifeRequest(db, member.Id);
    }

    /// <summary>Deletes all requests to join a team. Animals among them will come again later.</summary>
    static void DeleteRequests(Database db, string team)
    {
        // The requests show which animals are waiting, so they are deleted last. With 2 animals
        // and 3 players waiting and 1 neighbour to come, the animals' rows go, the number becomes
        // 3, and all 5 requests are deleted. The players keep their rows.
        int animals = db.Run($"DELETE FROM gardeners WHERE tag & {UserTag.Simulated} AND id IN (SELECT player FROM team_requests WHERE team_id = {team})");
        db.Run($"UPDATE teams SET neighbours_to_come = neighbours_to_come + {animals} WHERE team_id = {team}");
        db.Run($"DELETE FROM team_requests WHERE team_id = {team}");
    }

    /// <summary>Deletes a team that only has animals left.</summary>
    void DeleteTeam(Database db, string team)
    {
        // Needs the rows of team_requests, and also deletes the waiting animals, whose own rows
        // don't have this team yet.
        DeleteRequests(db, team);
        // Makes no difference between animals and players, so callers must have removed all
        // players from the team before.
        db.Run($"DELETE FROM gardeners WHERE team_id = {team}");
        db.Run($"DELETE FROM teams WHERE team_id = {team}");
        db.Run($"DELETE FROM team_chat WHERE team_id = {team}");
        db.Run($"DELETE FROM team_events WHERE team_id = {team}");
        // Must come before the next line, because the helps are found through the requests of the
        // team.
        db.Run($"DELETE FROM life_helps WHERE player IN (SELECT player FROM life_requests WHERE team_id = {team})");
        db.Run($"DELETE FROM life_requests WHERE team_id = {team}");
    }

    /// <summary>Sends a message to all members of the player's team except the player.</summary>
    static void NotifyOthers(MessageContext context, SocketBroadcastProtoBase message)
    {
        // Does nothing if the player has no team.
        if (Find(context.Db, context.Player)?.Team is { } team) context.Outbox.Add(Members(context.Db, team, but: context.Player), message);
    }

    /// <summary>
    /// Refuses anyone without a row in gardeners, which Welcome creates at sign-in.
    /// </summary>
    static PlayerRecord Caller(MessageContext context) => Find(context.Db, context.Player) ?? throw new RefusedException(RefusedException.NotAllowed);

    /// <summary>
    /// Reads the row anew for each message, so a member who has just become captain can act at once
    /// and a former captain no longer can.
    /// </summary>
    static PlayerRecord Captain(MessageContext context) =>
        CallerInTeam(context) is { IsCaptain: true } captain ? captain : throw new RefusedException(RefusedException.NotAllowed);
}
