using static Hedgerow.Server.Teams;

namespace Hedgerow.Server;

/// <summary>The treasure for which the members of a team collect gems. The animals in the team help.</summary>
sealed class TeamTreasure(Store store, Calendar calendar)
{
    const int Running = 1, Over = 0, ClockTolerance = 5;

    public void AddTo(GameServer server, Teams teams)
    {
        store.Define("""
            CREATE TABLE IF NOT EXISTS treasures (run INT, team_id TEXT, level INT NOT NULL, PRIMARY KEY (run, team_id)) WITHOUT ROWID;
            CREATE TABLE IF NOT EXISTS treasure_points (run INT, team_id TEXT, user_id TEXT, score INT NOT NULL,
                boxes INT NOT NULL, is_out INT NOT NULL, PRIMARY KEY (run, team_id, user_id)) WITHOUT ROWID;
            CREATE TABLE IF NOT EXISTS treasure_rests (run INT, user_id TEXT, team_id TEXT NOT NULL, room TEXT NOT NULL,
                PRIMARY KEY (run, user_id)) WITHOUT ROWID;
            CREATE INDEX IF NOT EXISTS treasure_rests_of ON treasure_rests (user_id);
            CREATE INDEX IF NOT EXISTS treasure_rests_by_team ON treasure_rests (run, team_id);
            CREATE INDEX IF NOT EXISTS treasure_points_of ON treasure_points (user_id, run);
            """);
        store.CleanUps.Add((db, time) =>
        {
            int oldest = calendar.OldestRun(EActivityType.TeamCollection, time);
            return db.DeleteSome("treasures", $"run < {oldest}") + db.DeleteSome("treasure_points", $"run < {oldest}")
                + db.DeleteSome("treasure_rests", $"run < {oldest}");
        });
        calendar.Fill<Activity_TeamCollection>(EActivityType.TeamCollection, static (db, player, treasure) =>
        {
            treasure.final_award = StateOf(treasure);
            treasure.room = RoomOf(db, treasure, player);
        });
        server.Answer<Proto_TeamCollectionActivityReq, Proto_TeamCollectionActivityResp>(Answer);
        KeepResultsOf(teams);
    }

    /// <summary>Keeps what members have collected when they lose their team.</summary>
    public void KeepResultsOf(Teams teams) => teams.Leaving = KeepResults;

    /// <summary>Keeps the gems of an animal for its team, and the team for a player who has collected in it and was a member at the end.</summary>
    void KeepResults(Database db, PlayerRecord member)
    {
        foreach (Activity_TeamCollection treasure in Claimable())
        {
            if (member.IsSimulated)
                db.Run($"INSERT OR IGNORE INTO treasure_points VALUES ({treasure.cycling}, {member.Team}, {member.Id}, {GemsOf(member, treasure)}, 0, 0)");
            else if (StateOf(treasure) == Over && member.Joined < treasure.end_ts * 1000
                && ReadRoom(db, treasure, Team.Find(db, member.Team)!, member.Id) is var room
                && room.GetCurTeamCollectionJoinState() == ETeamCollectionJoinState.Join)
                db.Run($"INSERT OR IGNORE INTO treasure_rests VALUES ({treasure.cycling}, {member.Id}, {member.Team}, {JsonHelper.SerializeObject(room)})");
        }
    }

    /// <summary>The treasure that started last, and earlier ones whose awards can still be claimed.</summary>
    IEnumerable<Activity_TeamCollection> Claimable()
    {
        const EActivityType type = EActivityType.TeamCollection;
        for (int run = calendar.OldestRun(type, Clock.Now); calendar.Run<Activity_TeamCollection>(type, run) is { } treasure; run++) yield return treasure;
    }

    Task<Proto_TeamCollectionActivityResp> Answer(Proto_TeamCollectionActivityReq request) => store.Do(db =>
    {
        string player = Accounts.PlayerOf(db, request);
        string? team = Find(db, player)?.Team;
        if (calendar.Run<Activity_TeamCollection>(EActivityType.TeamCollection, request.user_data.cycling) is not { } treasure)
            return Refuse(Proto_TeamCollectionActivityResp.OtherRun);
        if (request.action == Proto_TeamCollectionActivityReq.Update)
        {
            if (StateOf(treasure) == Over) return Refuse(Proto_TeamCollectionActivityResp.OutOfTime);
            if (team is null) return Refuse(Proto_TeamCollectionActivityResp.NoTeam);
            if (request.team_id != team) return Refuse(Proto_TeamCollectionActivityResp.OtherTeam);
            // A player who has opened boxes with another team can't collect any more.
            // Without the name of the index, SQLite would read the points of all players.
            bool isOut = request.is_blacklist || db.Exists($"""
                SELECT 1 FROM treasure_points INDEXED BY treasure_points_of
                WHERE user_id = {player} AND run = {treasure.cycling} AND team_id <> {team} AND boxes > 0
                """);
            db.Run($"""
                INSERT INTO treasure_points VALUES ({treasure.cycling}, {team}, {player},
                    {(isOut ? 0 : ReportLimits.Prizes(treasure, request.score))}, {request.award_progress}, {isOut})
                ON CONFLICT DO UPDATE SET score = max(score, excluded.score), boxes = max(boxes, excluded.boxes), is_out = max(is_out, excluded.is_out)
                """);
        }
        return new()
        {
            status = 0, action = request.action, final_award = StateOf(treasure), team_id = team, room = RoomOf(db, treasure, player),
            award_progress = db.Read($"SELECT boxes FROM treasure_points WHERE run = {treasure.cycling} AND team_id = {team} AND user_id = {player}",
                row => row.GetInt32(0)).FirstOrDefault(),
        };

        Proto_TeamCollectionActivityResp Refuse(int status) => new() { status = status, action = request.action, team_id = team };
    });

    /// <summary>Ends a treasure slightly early, so that a game with a different clock doesn't have to ask again at the end.</summary>
    static int StateOf(Activity_TeamCollection treasure) => Clock.Now.ToUnixTimeSeconds() < treasure.end_ts - ClockTolerance ? Running : Over;

    /// <summary>The player's team with all its members, or null. After the end, this stays the team for which the player has collected.</summary>
    static ActivityTeamCollectionRoomData? RoomOf(Database db, Activity_TeamCollection treasure, string player)
    {
        if (db.Read($"SELECT room FROM treasure_rests WHERE run = {treasure.cycling} AND user_id = {player}",
            row => JsonHelper.DeserializeObject<ActivityTeamCollectionRoomData>(row.GetString(0))) is [var rest])
            return rest;
        return Find(db, player)?.Team is { } id && Team.Find(db, id) is { } team ? ReadRoom(db, treasure, team, player) : null;
    }

    /// <summary>Reads a team as one of its players sees it, with all its members and those who have left since the end.</summary>
    static ActivityTeamCollectionRoomData ReadRoom(Database db, Activity_TeamCollection treasure, Team team, string player)
    {
        List<PlayerRecord> members = PlayerRecord.Read(db, $"""
            SELECT * FROM gardeners WHERE team_id = {team.Id}
                OR id IN (SELECT user_id FROM treasure_rests WHERE run = {treasure.cycling} AND team_id = {team.Id})
            ORDER BY lv DESC, lv_ts
            """);
        if (db.Read($"SELECT level FROM treasures WHERE run = {treasure.cycling} AND team_id = {team.Id}", row => row.GetInt32(0)) is not [var level])
        {
            // The chests stay the same if members join or leave later.
            level = Activity_TeamCollection.LevelOf(members.Count);
            db.Run($"INSERT INTO treasures VALUES ({treasure.cycling}, {team.Id}, {level})");
        }
        Dictionary<string, (int Score, bool IsOut)> points =
            db.Read($"SELECT user_id, score, is_out FROM treasure_points WHERE run = {treasure.cycling} AND team_id = {team.Id}",
                row => (row.GetString(0), (row.GetInt32(1), row.GetBoolean(2)))).ToDictionary(row => row.Item1, row => row.Item2);
        foreach (PlayerRecord animal in members.Where(member => member.IsSimulated)) points[animal.Id] = (GemsOf(animal, treasure), false);
        // This includes members who have left.
        int total = points.Values.Sum(member => member.Score);
        var room = new ActivityTeamCollectionRoomData
        {
            room_id = $"{treasure.cycling}-{team.Id}", team_id = team.Id, team_name = team.Name, badge = team.Badge, level = level, score = total,
        };
        foreach (PlayerRecord member in
            members.OrderByDescending(member => points.GetValueOrDefault(member.Id).Score).ThenBy(member => member.Id != player))
        {
            (int score, bool isOut) = points.GetValueOrDefault(member.Id);
            List<ActivityTeamCollectionRoomMemberData> list = isOut ? room.blacklist : score > 0 ? room.member_list : room.unranklist;
            list.Add(new()
            {
                score = score, name = member.Name, avatar = member.Avatar, user_tag = member.Tag,
                is_self = member.Id == player, rank = list == room.member_list ? list.Count + 1 : 0,
            });
        }
        return room;
    }

    /// <summary>The number of gems that an animal has collected since it joined.</summary>
    static int GemsOf(PlayerRecord animal, Activity_TeamCollection treasure)
    {
        DateTimeOffset start = DateTimeOffset.FromUnixTimeSeconds(treasure.start_ts), end = DateTimeOffset.FromUnixTimeSeconds(treasure.end_ts);
        DateTimeOffset came = DateTimeOffset.FromUnixTimeMilliseconds(animal.Joined), now = Clock.Now < end ? Clock.Now : end;
        return new SimulatedCompetitor(animal.Avatar, animal.Id.Sum(letter => letter) + treasure.cycling * 1000).Medals(came > start ? came : start, now);
    }
}
