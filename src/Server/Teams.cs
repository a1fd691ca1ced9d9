/*
 * Sets up the tables, clean-up and request handlers of the teams, and carries out joining, leaving
 * and leading. A handler reads the caller's row from gardeners afresh and turns down what is not
 * allowed with a thrown Refusal or an error in the reply. The way in leads from Join or Settle to
 * Admit; leaving and being sent away lead through Remove, and a team without players ends in
 * Dissolve. Lasting state is kept in the database, while news for those who are connected is
 * handed to the call's Post. AddTo has to run first, since it creates the tables and registers the
 * handlers.
 */
namespace Hedgerow.Server;

/// <summary>Teams: who belongs to them, who may do what there, and all that is told in them. A player is known by their channel.</summary>
sealed partial class Teams(Channels channels)
{
    /// <summary>
    /// Join and Settle turn newcomers away once CountOf reaches this. Admit does not count, so
    /// whoever calls it directly has to see to the room first.
    /// </summary>
    public const int Capacity = 50;
    /// <summary>
    /// Badge numbers run from 1 up to and including this one; CheckedDescription refuses others.
    /// </summary>
    const int Badges = 20;
    /// <summary>
    /// Sent by letter from Admit. Founding a team does not raise teams_joined, so a founder still
    /// gets it when first joining somebody else's.
    /// </summary>
    const string FirstTeamAward = "Gold=500";

    /// <summary>Called before a team is forgotten, with its number.</summary>
    public Action<Database, string>? Ending { private get; set; }

    /// <summary>Called before the captain sends an animal away.</summary>
    public Action<Database, Gardener>? SendingAway { private get; set; }

    /// <summary>
    /// Each use reads the clock again. Where a row and a message must carry the same time, take it
    /// once into a local, as Admit and Leave do.
    /// </summary>
    static long Now => Clock.Now.ToUnixTimeMilliseconds();

    /// <summary>Lives given are counted by the week.</summary>
    static long Week => Clock.Today / 7;

    public void AddTo(Store store)
    {
        // An existing table is left as it is, so a column that is only added to this text does not
        // reach a database that already has the table. The UNIQUE pairs are rules that code relies
        // on: INSERT OR IGNORE into team_requests and team_boxes reports 0 rows for a second
        // request to one team or a second box in one season.
        store.Define("""
            CREATE TABLE IF NOT EXISTS teams (team_id TEXT PRIMARY KEY, name TEXT NOT NULL, search TEXT NOT NULL,
                des TEXT NOT NULL, badge INT NOT NULL, min_lv INT NOT NULL, is_open INT NOT NULL,
                last_chat INT NOT NULL DEFAULT 0, neighbours_to_come INT NOT NULL DEFAULT 0) WITHOUT ROWID;
            CREATE TABLE IF NOT EXISTS gardeners (id TEXT PRIMARY KEY, name TEXT NOT NULL, avatar TEXT NOT NULL, lv INT NOT NULL, lv_ts INT NOT NULL,
                tag INT NOT NULL, team_id TEXT, joined_ts INT NOT NULL DEFAULT 0, is_captain INT NOT NULL DEFAULT 0, teams_joined INT NOT NULL DEFAULT 0,
                asked_ts INT NOT NULL DEFAULT 0, helps INT NOT NULL DEFAULT 0, help_week INT NOT NULL DEFAULT 0) WITHOUT ROWID;
            DROP INDEX IF EXISTS gardeners_by_team;
            CREATE INDEX IF NOT EXISTS gardeners_of_team ON gardeners (team_id, lv, tag);
            DROP INDEX IF EXISTS gardeners_by_level;
            CREATE INDEX IF NOT EXISTS gardeners_by_rank ON gardeners (lv DESC, lv_ts);
            CREATE TABLE IF NOT EXISTS team_requests (request_id TEXT PRIMARY KEY, team_id TEXT NOT NULL,
                player TEXT NOT NULL, ts INT NOT NULL, UNIQUE (team_id, player)) WITHOUT ROWID;
            CREATE INDEX IF NOT EXISTS team_requests_of ON team_requests (player);
            CREATE TABLE IF NOT EXISTS team_tips (player TEXT NOT NULL, type TEXT NOT NULL, team_name TEXT NOT NULL);
            CREATE INDEX IF NOT EXISTS team_tips_of ON team_tips (player);
            CREATE TABLE IF NOT EXISTS team_chat (team_id TEXT, chat_index INT, from_id TEXT NOT NULL, from_name TEXT NOT NULL,
                avatar TEXT NOT NULL, tag INT NOT NULL, ts INT NOT NULL, content TEXT NOT NULL, PRIMARY KEY (team_id, chat_index)) WITHOUT ROWID;
            CREATE TABLE IF NOT EXISTS team_events (team_id TEXT, ts INT, player TEXT, name TEXT NOT NULL,
                tag INT NOT NULL, type TEXT NOT NULL, PRIMARY KEY (team_id, ts, player)) WITHOUT ROWID;
            CREATE TABLE IF NOT EXISTS team_leavers (player TEXT, team_id TEXT, ts INT NOT NULL, PRIMARY KEY (player, team_id)) WITHOUT ROWID;
            CREATE INDEX IF NOT EXISTS team_leavers_by_time ON team_leavers (ts);
            CREATE INDEX IF NOT EXISTS team_leavers_by_team ON team_leavers (team_id);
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
        store.Clearings.Add(static db =>
        {
            // Counted from the end of a box, not from when it was shared: with one day to open it
            // and 60 days of memory, its row goes 61 days after sharing.
            long past = Now - Memory;
            // Claims go before their boxes, because they are found through the boxes' expiry. The
            // other way round they would stay for good.
            db.Run($"DELETE FROM team_box_claims WHERE box_id IN (SELECT box_id FROM team_boxes WHERE expired_ts < {past})");
            return db.Run($"DELETE FROM team_boxes WHERE expired_ts < {past}") + db.Run($"DELETE FROM team_leavers WHERE ts < {past}");
        });
        channels.Came = Welcome;
        // Without a row in gardeners the name is null, but then TellOthers finds no team either
        // and nothing is sent.
        channels.Left = call => TellOthers(call, new Proto_LogoutBroadcast { member_id = call.Player, name = Find(call.Db, call.Player)?.Name });
        channels.Answer<Proto_SetMemberInfoReq, Proto_SetMemberInfoResp>(SetInfo);
        channels.Answer<Proto_CreateTeamReq, Proto_CreateTeamResp>(Found);
        channels.Answer<Proto_JoinTeamReq, Proto_JoinTeamResp>(Join);
        channels.Answer<Proto_JoinTeamAnswerReq, Proto_JoinTeamAnswerResp>(AnswerRequest);
        channels.Answer<Proto_QuitTeamReq, Proto_QuitTeamResp>(Quit);
        channels.Answer<Proto_KickMemberReq, Proto_KickMemberResp>(Kick);
        channels.Answer<Proto_EditTeamInfoReq, Proto_EditTeamResp>(Edit);
        AnswerChat();
        AnswerLists();
    }

    /// <summary>Takes somebody into a team and tells it.</summary>
    public static void Admit(Database db, Post post, Gardener who, string team)
    {
        // One time for the row, the event and the message. It also decides which boxes the
        // newcomer may open: only those shared after joined_ts.
        long now = Now;
        db.Run($"UPDATE gardeners SET team_id = {team}, joined_ts = {now}, is_captain = 0, teams_joined = teams_joined + 1 WHERE id = {who.Id}");
        // Requests to all teams are dropped, not just to this one, so no other captain can still
        // accept somebody who has found a place.
        db.Run($"DELETE FROM team_requests WHERE player = {who.Id}");
        // The record was read before the update above, so TeamsJoined is still the count without
        // this team: 0 means that it is the first.
        if (who is { TeamsJoined: 0, IsNeighbour: false }) Letters.Send(db, who.Id, EmailInfo.FirstTeam, FirstTeamAward);
        Note(db, team, who, EventTeamData.Joined, now);
        // The newcomer is left out, being sent the whole state of the team by Join or Settle
        // instead.
        post.Tell(Members(db, team, but: who.Id), new Proto_JoinTeamBroadcast
        {
            member_id = who.Id, name = who.Name, avatar = who.Avatar, lv = who.Level, lv_update_ts = who.LevelSince, user_tag = who.Tag, ts = now,
        });
    }

    /// <summary>Somebody asks to join a team that chooses its members.</summary>
    public static void AskToJoin(Database db, Post post, Gardener who, string team)
    {
        var push = new Proto_JoinTeamRequestPush
        {
            request_id = Guid.NewGuid().ToString("N"), name = who.Name, avatar = who.Avatar, lv = who.Level, user_tag = who.Tag, ts = Now,
        };
        // Asking again while a request is open inserts nothing: the first request keeps its id,
        // and the captain is not told twice.
        if (db.Run($"INSERT OR IGNORE INTO team_requests VALUES ({push.request_id}, {team}, {who.Id}, {push.ts})") > 0) post.Tell([CaptainOf(db, team)], push);
    }

    /// <summary>The captain's answer. Who has found another team meanwhile, or finds no room, can't be taken.</summary>
    /// <returns>0, or why not.</returns>
    public int Settle(Database db, Post post, string request, string player, string team, bool isWelcome)
    {
        // Deleted whatever the outcome, so a request is settled once. After a refusal, or when the
        // team is full, the player has to ask anew.
        db.Run($"DELETE FROM team_requests WHERE request_id = {request}");
        if (Find(db, player) is not { } who) return 0;
        if (!isWelcome)
        {
            // A refused animal has its row deleted altogether, whereas a person keeps theirs and
            // is only told.
            if (who.IsNeighbour) Remove(db, who);
            TellRefused(post, [player], team);
            return 0;
        }
        if (who.Team is not null) return ErrorInfo.HasTeam;
        // Checked now and not only when the player asked, as the team may have filled up while the
        // request waited.
        if (CountOf(db, team) >= Capacity)
        {
            TellRefused(post, [player], team);
            return ErrorInfo.TeamFull;
        }
        Admit(db, post, who, team);
        Team joined = Team.Find(db, team)!;
        // Who is here hears of it at once.
        if (who.TeamsJoined == 0 && !channels.IsHere(player)) db.Run($"INSERT INTO team_tips VALUES ({player}, {TipsData.FirstTeam}, {joined.Name})");
        // Read after Admit, so that it shows the team as it is with the newcomer in it.
        History history = HistoryOf(db, team, player);
        post.Tell([player], new Proto_JoinTeamRespPush
        {
            member_id = player, team_id = team, team_name = joined.Name, badge = joined.Badge, join_team_ts = Now,
            chat_history = history.Chat, energy_request_history = history.Lives, iapbox_history = history.Boxes, member_list = history.Members,
        });
        return 0;
    }

    /// <summary>Whoever had asked to join may do so again.</summary>
    static void TellRefused(Post post, List<string> players, string team)
    {
        // The same message as for a welcome, but with only the team and an error code in it.
        var refusal = new Proto_JoinTeamRespPush { team_id = team };
        refusal.Refuse(ErrorInfo.RequestIsOver);
        post.Tell(players, refusal);
    }

    /// <summary>Keeps how the player looks now, and tells what happened in their team.</summary>
    void Welcome(Call call, Proto_LoginSocketReq login, Proto_LoginSocketResp welcome)
    {
        // Comes before all else here: it creates the row of a player who is new, which is why the
        // next Find can't come back empty, and why Caller finds one in later requests.
        Keep(call, login.member_name, login.avatar, login.lv, Accounts.TagOf(call.Db, call.Player));
        Gardener player = Find(call.Db, call.Player)!;
        (welcome.member_id, welcome.member_name, welcome.joined_team_count, welcome.energy_request_cd) =
            (player.Id, player.Name, player.TeamsJoined, TimeBetweenRequests);
        // Tips are what happened while the player was away. They are read and then deleted, so
        // each is told at one login only.
        welcome.tips = call.Db.Read($"SELECT type, team_name FROM team_tips WHERE player = {player.Id}",
            row => new TipsData { type = row.GetString(0), team_name = row.GetString(1) });
        call.Db.Run($"DELETE FROM team_tips WHERE player = {player.Id}");
        // Without a team the reply keeps just the player's own data and tips, and nobody else is
        // told of the login.
        if (player.Team is null || Team.Find(call.Db, player.Team) is not { } team) return;
        (welcome.team_id, welcome.team_name, welcome.badge, welcome.join_team_ts) = (team.Id, team.Name, team.Badge, player.Joined);
        History history = HistoryOf(call.Db, team.Id, player.Id);
        (welcome.chat_history, welcome.energy_request_history, welcome.event_history, welcome.iapbox_history, welcome.member_list) =
            (history.Chat, history.Lives, history.Events, history.Boxes, history.Members);
        // Only the captain can answer requests, so other members are not shown them.
        if (player.IsCaptain) welcome.request_team_history = RequestsOf(call.Db, team.Id);
        TellOthers(call, new Proto_LoginBroadcast
        {
            team_id = team.Id, team_name = team.Name, member_id = player.Id, member_name = player.Name, lv = player.Level,
        });
    }

    Proto_SetMemberInfoResp SetInfo(Call call, Proto_SetMemberInfoReq request)
    {
        // The order counts: Caller reads the old row before Keep overwrites it. Caller also
        // refuses somebody who has no row yet, which Keep alone would create.
        Gardener before = Caller(call), player = Keep(call, request.member_name, request.avatar, request.lv, Accounts.TagOf(call.Db, call.Player));
        // Both sides are values as stored, after cleaning and shortening, so a game that sends the
        // same overlong name again does not cause a message to the team.
        if (player.Team is not null && (player.Name, player.Avatar, player.Level, player.Tag) != (before.Name, before.Avatar, before.Level, before.Tag))
            call.Post.Tell(Members(call.Db, player.Team), new Proto_MemberInfoChangedBroadcast
            {
                member_id = player.Id, member_name = player.Name, avatar = player.Avatar, lv = player.Level, user_tag = player.Tag,
            });
        return new();
    }

    /// <summary>
    /// Stores what a game says of its player, within limits. A claimed level 12 means 11 levels
    /// passed; Believable.Passed decides how many of those count, and one is added again. A level
    /// of 0 or less is taken as 1, that is none passed.
    /// </summary>
    static Gardener Keep(Call call, string? name, string? avatar, int level, int tag)
    {
        // The level that the player has reached is the next after those that were passed.
        level = Believable.Passed(call.Db, call.Player, Math.Max(level, 1) - 1) + 1;
        (name, avatar) = (Start(PlayerText.Line(name), PlayerText.LongestName), Start(PlayerText.Clean(avatar), Accounts.LongestId));
        // For a player already known, team, captaincy and counters are left alone. lv_ts moves
        // only when the level changes, so that among equals whoever got there first stays ahead.
        // The CASE sees the old lv although lv is set in the same statement, since SQLite works
        // out the right-hand sides from the row as it was.
        call.Db.Run($"""
            INSERT INTO gardeners (id, name, avatar, lv, lv_ts, tag) VALUES ({call.Player}, {name}, {avatar}, {level}, {Now}, {tag})
            ON CONFLICT DO UPDATE SET name = excluded.name, avatar = excluded.avatar, tag = excluded.tag,
                lv_ts = CASE WHEN lv = excluded.lv THEN lv_ts ELSE excluded.lv_ts END, lv = excluded.lv
            """);
        // Read back instead of built from the arguments, to bring along the team and the columns
        // that were not written.
        return Find(call.Db, call.Player)!;

        // Counts UTF-16 units, so this is a bound on what is stored, whereas team names and
        // descriptions are measured with PlayerText.Length.
        static string Start(string text, int most) => text.Length > most ? text[..most] : text;
    }

    Proto_CreateTeamResp Found(Call call, Proto_CreateTeamReq request)
    {
        Gardener player = Caller(call);
        if (player.Team is not null) throw new Refusal(ErrorInfo.HasTeam);
        // The name is stored a second time in lower case, in the search column.
        string name = PlayerText.Line(request.name), id = Guid.NewGuid().ToString("N");
        // Both bounds are allowed lengths themselves.
        if (PlayerText.Length(name) is < PlayerText.ShortestTeamName or > PlayerText.LongestName) throw new Refusal(Refusal.Nonsense);
        string description = CheckedDescription(player, request.des, request.badge, request.min_lv);
        // neighbours_to_come begins at Neighbours.MostGuests, and ForgetRequests gives back to it
        // the animals whose requests were dropped.
        call.Db.Run($"""
            INSERT INTO teams (team_id, name, search, des, badge, min_lv, is_open, neighbours_to_come) VALUES ({id}, {name}, {name.ToLowerInvariant()},
                {description}, {request.badge}, {request.min_lv}, {request.isopen}, {Neighbours.MostGuests})
            """);
        call.Db.Run($"UPDATE gardeners SET team_id = {id}, joined_ts = {Now}, is_captain = 1 WHERE id = {player.Id}");
        // A founder's open requests elsewhere are withdrawn, as Admit does for somebody who joins.
        call.Db.Run($"DELETE FROM team_requests WHERE player = {player.Id}");
        return new() { team_id = id, member_id = player.Id };
    }

    Proto_JoinTeamResp Join(Call call, Proto_JoinTeamReq request)
    {
        Gardener player = Caller(call);
        Team team = Team.Find(call.Db, request.team_id) ?? throw new Refusal(ErrorInfo.NoSuchTeam);
        if (player.Team is not null) throw new Refusal(ErrorInfo.HasTeam);
        // Reaching the team's level exactly is enough.
        if (player.Level < team.MinLevel) throw new Refusal(Refusal.NotAllowed);
        if (CountOf(call.Db, team.Id) >= Capacity) throw new Refusal(ErrorInfo.TeamFull);
        // Somebody who has to wait gets no history: that comes with the captain's answer, pushed
        // by Settle.
        if (!team.IsOpen)
        {
            AskToJoin(call.Db, call.Post, player, team.Id);
            return new() { is_waiting = true, team_id = team.Id };
        }
        Admit(call.Db, call.Post, player, team.Id);
        History history = HistoryOf(call.Db, team.Id, player.Id);
        return new()
        {
            member_id = player.Id, team_id = team.Id, team_name = team.Name, badge = team.Badge, join_team_ts = Now,
            chat_history = history.Chat, energy_request_history = history.Lives,
            event_history = history.Events, iapbox_history = history.Boxes, member_list = history.Members,
        };
    }

    Proto_JoinTeamAnswerResp AnswerRequest(Call call, Proto_JoinTeamAnswerReq request)
    {
        // The team is taken from the captain's own row, not from the request.
        string team = Captain(call).Team!;
        var reply = new Proto_JoinTeamAnswerResp();
        // Looked up by request and team together, so a captain can answer only requests made to
        // their own team.
        string? player = call.Db.Read($"SELECT player FROM team_requests WHERE request_id = {request.request_id} AND team_id = {team}",
            row => row.GetString(0)).FirstOrDefault();
        // A request also vanishes when its player joins or founds another team, so a missing one
        // is reported in that way.
        if (player is null) reply.Refuse(ErrorInfo.HasTeam);
        else if (Settle(call.Db, call.Post, request.request_id!, player, team, request.answer) is var error and not 0) reply.Refuse(error);
        return reply;
    }

    Proto_QuitTeamResp Quit(Call call, Proto_QuitTeamReq _)
    {
        Leave(call.Db, call.Post, InTeam(call));
        return new();
    }

    /// <summary>Forgets a player, whose team is told the next time that somebody looks.</summary>
    public void Forget(Database db, string id)
    {
        if (Find(db, id) is not { } player) return;
        // The row must still be there, because Leave passes on the captaincy or ends the team. The
        // Post made here is not handed on; what remains for the team is the event that Leave
        // notes.
        if (player.Team is not null) Leave(db, new Post(), player);
        db.Run($"DELETE FROM gardeners WHERE id = {id}");
        db.Run($"DELETE FROM team_requests WHERE player = {id}");
        db.Run($"DELETE FROM team_tips WHERE player = {id}");
        // Has to follow Leave, which writes a row into this table by way of Remove.
        db.Run($"DELETE FROM team_leavers WHERE player = {id}");
    }

    void Leave(Database db, Post post, Gardener player)
    {
        // The record still shows the player as they were before Remove, and the name, team and
        // captaincy are taken from it below.
        string team = player.Team!;
        // First, so that the count, the choice of a captain and the list of those who are told no
        // longer include whoever leaves.
        Remove(db, player);
        if (PlayersOf(db, team) == 0 && !Neighbours.IsHomeOf(team))
        {
            // Before Dissolve, while the handler can still find the team's rows.
            Ending?.Invoke(db, team);
            Dissolve(db, team);
            return;
        }
        // Stays null unless the captain leaves, and members then hear of no new one. With people
        // at levels 40 and 55 and an animal at 90, the person at 55 takes over; between equal
        // levels, the one who reached it earlier. The query takes its first row, so somebody must
        // be left in the team.
        string? next = null;
        if (player.IsCaptain)
        {
            // People before animals, then whoever has come furthest.
            next = db.Read($"SELECT id FROM gardeners WHERE team_id = {team} ORDER BY tag & {UserTag.Neighbour}, lv DESC, lv_ts LIMIT 1",
                row => row.GetString(0))[0];
            db.Run($"UPDATE gardeners SET is_captain = 1 WHERE id = {next}");
            // Open requests had been pushed to the captain of the time, so the new one is sent
            // them all again.
            foreach (RequestJoinTeamData request in RequestsOf(db, team))
                post.Tell([next], new Proto_JoinTeamRequestPush
                {
                    request_id = request.request_id, name = request.name, avatar = request.avatar,
                    lv = request.lv, user_tag = request.user_tag, ts = request.ts,
                });
        }
        long now = Now;
        // The event is for members who are away now and read the history later; the message below
        // is for those who are here.
        Note(db, team, player, EventTeamData.Left, now);
        post.Tell(Members(db, team), new Proto_QuitTeamRequestBroadcast
        {
            member_id = player.Id, name = player.Name, new_mg_member_id = next, user_tag = player.Tag, ts = now,
        });
    }

    Proto_KickMemberResp Kick(Call call, Proto_KickMemberReq request)
    {
        Gardener captain = Captain(call);
        // Captains can't remove themselves this way: Remove does not choose a successor, whereas
        // quitting goes through Leave, which does.
        if (request.member_id == captain.Id || Find(call.Db, request.member_id) is not { } member || member.Team != captain.Team)
            throw new Refusal(Refusal.NotAllowed);
        // Before Remove, which deletes an animal's row.
        if (member.IsNeighbour) SendingAway?.Invoke(call.Db, member);
        Remove(call.Db, member);
        // Whoever is connected is told at once. A person who is not finds a tip at the next login,
        // and an animal gets neither.
        if (channels.IsHere(member.Id)) call.Post.Tell([member.Id], new Proto_KickRespPush());
        else if (!member.IsNeighbour) call.Db.Run($"INSERT INTO team_tips VALUES ({member.Id}, {TipsData.Removed}, {Team.Find(call.Db, captain.Team)!.Name})");
        call.Post.Tell(Members(call.Db, captain.Team!), new Proto_KickMemberBroadcast { member_id = member.Id, name = member.Name });
        return new();
    }

    Proto_EditTeamResp Edit(Call call, Proto_EditTeamInfoReq request)
    {
        Gardener captain = Captain(call);
        // Whoever leads the team now may leave it at a level that only the captain before had reached.
        int level = request.min_lv == Team.Find(call.Db, captain.Team)!.MinLevel ? 0 : request.min_lv;
        // If the captain before set level 40 and the present one is at 25, sending 40 unchanged is
        // checked as 0 and passes, while 30 is refused. The update below stores the level that was
        // sent, not the 0.
        string description = CheckedDescription(captain, request.des, request.badge, level);
        call.Db.Run($"""
            UPDATE teams SET des = {description}, badge = {request.badge}, min_lv = {request.min_lv}, is_open = {request.isopen}
            WHERE team_id = {captain.Team}
            """);
        // An open team takes people without asking, so nobody needs to wait any longer. Those
        // waiting are read and told before their requests are deleted; they can then join
        // directly.
        if (request.isopen)
        {
            TellRefused(call.Post, call.Db.Read($"SELECT player FROM team_requests WHERE team_id = {captain.Team}", row => row.GetString(0)), captain.Team!);
            ForgetRequests(call.Db, captain.Team!);
        }
        // Sends the cleaned description, the one that was stored, and leaves out the captain, who
        // gets the reply.
        TellOthers(call, new Proto_EditTeamInfoBroadcast { des = description, badge = request.badge, min_lv = request.min_lv, isopen = request.isopen });
        return new();
    }

    /// <summary>
    /// Returns the cleaned text or throws before anything is written. A team may ask for level 0 up
    /// to the captain's own.
    /// </summary>
    static string CheckedDescription(Gardener captain, string? text, int badge, int minLevel)
    {
        text = PlayerText.Clean(text);
        if (PlayerText.Length(text) > PlayerText.LongestDescription || badge is < 1 or > Badges || minLevel < 0 || minLevel > captain.Level)
            throw new Refusal(Refusal.Nonsense);
        return text;
    }

    /// <summary>
    /// Takes a member out without choosing a captain, telling the team or noting an event; callers
    /// do that as they need. A person keeps their row with its counters, an animal's is deleted.
    /// </summary>
    static void Remove(Database db, Gardener member)
    {
        if (member.IsNeighbour) db.Run($"DELETE FROM gardeners WHERE id = {member.Id}");
        else
        {
            db.Run($"UPDATE gardeners SET team_id = NULL, is_captain = 0 WHERE id = {member.Id}");
            // One row for each player and team: leaving the same team again only renews the time,
            // from which the 60 days are counted.
            db.Run($"INSERT OR REPLACE INTO team_leavers VALUES ({member.Id}, {member.Team}, {Now})");
        }
        // An open request for lives belongs to the team that was left, so it ends with the
        // membership, along with the record of who helped.
        EndLifeRequest(db, member.Id);
    }

    /// <summary>Nobody waits for the captain's answer any more. Animals who did will come again by themselves.</summary>
    static void ForgetRequests(Database db, string team)
    {
        // Goes first, because the waiting animals are found through their requests. With 2 still
        // to come and 1 waiting, the team has 3 to come afterwards.
        int animals = db.Run($"DELETE FROM gardeners WHERE tag & {UserTag.Neighbour} AND id IN (SELECT player FROM team_requests WHERE team_id = {team})");
        db.Run($"UPDATE teams SET neighbours_to_come = neighbours_to_come + {animals} WHERE team_id = {team}");
        db.Run($"DELETE FROM team_requests WHERE team_id = {team}");
    }

    /// <summary>Nobody is left but animals that had come for company.</summary>
    static void Dissolve(Database db, string team)
    {
        // Animals that were still waiting have no team_id of this team, so the next statement
        // would miss them.
        ForgetRequests(db, team);
        // The last player keeps their row, as Remove has already set its team_id to NULL. Calling
        // this with people still in the team would delete them.
        db.Run($"DELETE FROM gardeners WHERE team_id = {team}");
        db.Run($"DELETE FROM teams WHERE team_id = {team}");
        db.Run($"DELETE FROM team_chat WHERE team_id = {team}");
        db.Run($"DELETE FROM team_events WHERE team_id = {team}");
        db.Run($"DELETE FROM team_leavers WHERE team_id = {team}");
        // Boxes are left to the clearing in AddTo, since their rows still hold each player to one
        // in a season.
        db.Run($"DELETE FROM life_requests WHERE team_id = {team}");
    }

    /// <summary>Tells all in the player's team but the player.</summary>
    static void TellOthers(Call call, SocketBroadcastProtoBase message)
    {
        // Looks the team up at the time of the call, after any change made before. Somebody
        // without a row or a team causes no message.
        if (Find(call.Db, call.Player)?.Team is { } team) call.Post.Tell(Members(call.Db, team, but: call.Player), message);
    }

    static Gardener Caller(Call call) => Find(call.Db, call.Player) ?? throw new Refusal(Refusal.NotAllowed);

    /// <summary>
    /// Asks for a team as well as the captaincy, so callers may use Team without checking it for
    /// null.
    /// </summary>
    static Gardener Captain(Call call) => Caller(call) is { IsCaptain: true, Team: not null } captain ? captain : throw new Refusal(Refusal.NotAllowed);
}
