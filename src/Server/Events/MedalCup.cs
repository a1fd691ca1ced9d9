namespace Hedgerow.Server;

/// <summary>The rooms of the medal cup, in which players compete. Animals of the garden take the free places.</summary>
sealed class MedalCup(Store store, Calendar calendar)
{
    /// <summary>The number of players and animals in a room.</summary>
    public const int Places = 15;

    /// <summary>The maximum number of players among them.</summary>
    const int Players = 6;

    const int Open = 1, Settled = 0;

    /// <summary>The pace of each animal in a room. Some play a single level per visit and others a lot, so that every player can overtake somebody.
    /// The order is mixed, because players take the places of the last ones.</summary>
    static readonly double[] Paces = [0.1, 0.2, 1, 0.1, 0.3, 1.4, 0.1, 0.4, 1.9, 0.1, 0.6, 2.5, 0.1, 0.8];

    public void AddTo(GameServer server)
    {
        store.Define("""
            CREATE TABLE IF NOT EXISTS cup_players (run INT, user_id TEXT, room INT NOT NULL, medals INT NOT NULL,
                PRIMARY KEY (run, user_id)) WITHOUT ROWID;
            CREATE INDEX IF NOT EXISTS cup_players_of ON cup_players (user_id);
            CREATE INDEX IF NOT EXISTS cup_players_by_room ON cup_players (run, room);
            """);
        store.CleanUps.Add((db, time) => db.DeleteSome("cup_players", $"run < {calendar.OldestRun(EActivityType.Medal, time)}"));
        calendar.Fill<Activity_Medal>(EActivityType.Medal, static (db, player, cup) =>
        {
            // Players with medals take part to the end, even if a new calendar requires a higher level.
            if (RoomOf(db, cup, player) is { } room) (cup.new_medal_room_data, cup.limit_level) = (room, 0);
        });
        server.Answer<Proto_MedalActivityReq, Proto_MedalActivityResp>(Answer);
    }

    Task<Proto_MedalActivityResp> Answer(Proto_MedalActivityReq request) => store.Do(db =>
    {
        string player = Accounts.PlayerOf(db, request);
        if (calendar.Run<Activity_Medal>(EActivityType.Medal, request.user_data.cycling) is not { } cup)
            throw new RefusedException(Proto_MedalActivityResp.Over);
        if (request.action == Proto_MedalActivityReq.Update && request.medal_count > 0)
        {
            if (IsSettled(cup) && RoomOf(db, cup, player) is null) throw new RefusedException(Proto_MedalActivityResp.Over);
            if (!IsSettled(cup)) db.Run($"""
                INSERT INTO cup_players VALUES ({cup.cycling}, {player}, {FreeRoom(db, cup.cycling)}, {ReportLimits.Prizes(cup, request.medal_count)})
                ON CONFLICT DO UPDATE SET medals = max(medals, excluded.medals)
                """);
        }
        Proto_MedalActivityResp room = RoomOf(db, cup, player) ?? new() { status = 0 };
        room.action = request.action;
        return room;
    });

    /// <summary>Selects the animals that take the free places of a room.</summary>
    internal static IEnumerable<SimulatedCompetitor> AnimalsOf(int run, int room, int count) =>
        SimulatedCompetitor.Of(run * 1000 + room, count).Select(static (animal, number) => animal with { Pace = Paces[number] });

    static bool IsSettled(Activity_Medal cup) => Clock.Now.ToUnixTimeSeconds() >= cup.end_ts + cup.new_medal_award_config.award_time;

    /// <summary>The newest room, or the next one if it already has all its players.</summary>
    static int FreeRoom(Database db, int run)
    {
        (int room, int players) = db.Read($"SELECT room, count(*) FROM cup_players WHERE run = {run} GROUP BY room ORDER BY room DESC LIMIT 1",
            static row => (row.GetInt32(0), row.GetInt32(1))).FirstOrDefault();
        return players is > 0 and < Players ? room : room + 1;
    }

    /// <summary>The room of a player with its ranking. Null before the player's first medal.</summary>
    internal static Proto_MedalActivityResp? RoomOf(Database db, Activity_Medal cup, string player)
    {
        if (db.Read($"SELECT room FROM cup_players WHERE run = {cup.cycling} AND user_id = {player}", row => row.GetInt32(0)) is not [int room, ..])
            return null;
        // Others only appear once they have been online: before that, they have no name, and the operator can't find them.
        List<NewMedalActivityPlayerData> members =
            db.Read($"""
                SELECT user_id, name, avatar, medals, team_id FROM cup_players INDEXED BY cup_players_by_room
                    LEFT JOIN gardeners ON id = user_id WHERE run = {cup.cycling} AND room = {room} AND (id IS NOT NULL OR user_id = {player})
                """, row => new NewMedalActivityPlayerData
                {
                    is_self = row.GetString(0) == player,
                    user_tag = Accounts.TagOf(db, row.GetString(0)),
                    name = row.IsDBNull(1) ? "" : row.GetString(1),
                    avatar = row.IsDBNull(2) ? "" : row.GetString(2),
                    team_id = row.IsDBNull(4) ? "" : row.GetString(4),
                    score = row.GetInt32(3),
                });
        DateTimeOffset start = DateTimeOffset.FromUnixTimeSeconds(cup.start_ts), end = DateTimeOffset.FromUnixTimeSeconds(cup.end_ts);
        members.AddRange(AnimalsOf(cup.cycling, room, Places - members.Count).Select(animal => new NewMedalActivityPlayerData
        {
            name = PlayerText.CreateServerText(animal.Head.ToLowerInvariant()),
            avatar = animal.Head,
            user_tag = UserTag.Simulated,
            team_id = SimulatedPlayers.HomeOf(animal.Seed),
            score = animal.Medals(start, Clock.Now < end ? Clock.Now : end),
        }));
        // With equal scores, the player who asks comes first, and animals come last.
        members = [.. members.OrderByDescending(member => member.score).ThenBy(member => member.is_self ? 0 : member.user_tag)];
        for (int i = 0; i < members.Count; i++)
        {
            members[i].rank = i + 1;
            if (Teams.Team.Find(db, members[i].team_id) is { } team) (members[i].team, members[i].badge) = (team.Name, team.Badge);
        }
        NewMedalActivityPlayerData self = members.Find(member => member.is_self)!;
        return new()
        {
            status = 0, room_cycling = cup.cycling, id = $"{cup.cycling}-{room}", medal_count = self.score,
            rank = self.rank, final_award = IsSettled(cup) ? Settled : Open, member_list = members,
        };
    }
}
