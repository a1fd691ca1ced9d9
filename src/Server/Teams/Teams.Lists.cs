using Microsoft.Data.Sqlite;

namespace Hedgerow.Server;

/// <summary>Lists of members, teams to join, and leaderboards.</summary>
sealed partial class Teams
{
    const int MaxListed = 30, MaxRanked = 100;

    /// <summary>The maximum number of friends in a request. The server names fewer.</summary>
    const int MaxFriends = 160;

    /// <summary>The maximum number of teams that players can find with a word, page by page. All others wait while earlier pages are skipped.</summary>
    const int MaxFound = 300;

    /// <summary>The maximum number of players or teams that are read to find the best ones of different addresses.
    /// One client needs about a year to invent so many players. A search reads fewer, because all others wait for it.</summary>
    const int MaxCompared = 500_000, MaxSearched = 10_000;

    /// <summary>The maximum number of players or teams from one address that others find in a leaderboard or among the first results of a search,
    /// and of teams among the first recommendations. Otherwise, one client with many invented players could fill them.
    /// A team counts for the address of its captain. The first number also limits how many teams
    /// of other addresses the players of an address can help to get into the leaderboard.</summary>
    const int MaxRankedOfAddress = 10, MaxListedOfAddress = 3;

    readonly CostlyList<Listed<UserRankData>> playerRanks = new(RankPlayers);
    readonly CostlyList<Listed<TeamRankData>> teamRanks = new(RankTeams);
    readonly CostlyList<Team> teamsWithSpace = new(FindTeamsWithSpace);

    void AnswerLists(Store store)
    {
        playerRanks.Prepare(store);
        teamRanks.Prepare(store);
        teamsWithSpace.Prepare(store);
        channels.Answer<Proto_TeamInfoReq, Proto_TeamInfoResp>(Describe);
        channels.Answer<Proto_SearchTeamReq, Proto_SearchTeamResp>(Search);
        channels.Answer<Proto_TeamRecommendReq, Proto_TeamRecommendResp>(Recommend);
        channels.Answer<Proto_UserRankReq, Proto_UserRankResp>((context, _) => new() { rank_info = RanksFor(context.Db, context.Player) });
        channels.Answer<Proto_TeamRankReq, Proto_TeamRankResp>((context, _) => new()
        {
            rank_info = [.. RanksFor(context.Db, context.Player, teamRanks.Get(context.Db)).OrderByDescending(static team => team.sum_lv)],
        });
        channels.Answer<Proto_FriendRankReq, Proto_FriendRankResp>(RankFriends);
    }

    public static PlayerRecord? Find(Database db, string? id) => PlayerRecord.Read(db, $"SELECT * FROM gardeners WHERE id = {id}").FirstOrDefault();

    public static List<PlayerRecord> MembersOf(Database db, string team) =>
        PlayerRecord.Read(db, $"SELECT * FROM gardeners WHERE team_id = {team} ORDER BY lv DESC, lv_ts");

    public static int CountOf(Database db, string team) => db.ReadNumber($"SELECT COUNT(*) FROM gardeners WHERE team_id = {team}");

    /// <summary>The number of members who joined before a time, or of all if the team is newer.
    /// Those from one address count as one, because anyone can invent players and send them to open teams.
    /// Only those from the captain's address are all counted, such as the pupils of a school.</summary>
    public static int CountWithoutCrowds(Database db, string team, long time) => db.ReadNumber($"""
        SELECT COUNT(DISTINCT COALESCE(NULLIF(o.address, t.address), g.id))
        FROM teams t JOIN gardeners g ON g.team_id = t.team_id LEFT JOIN origins o ON o.user_id = g.id
        WHERE t.team_id = {team} AND (g.joined_ts < {time} OR t.founded_ts >= {time})
        """);

    static int PlayersOf(Database db, string team) =>
        db.ReadNumber($"SELECT COUNT(*) FROM gardeners WHERE team_id = {team} AND tag & {UserTag.Simulated} = 0");

    static string CaptainOf(Database db, string team) =>
        db.Read($"SELECT id FROM gardeners WHERE team_id = {team} AND is_captain = 1", row => row.GetString(0)).FirstOrDefault() ?? "";

    static List<string> Members(Database db, string team, string but = "") =>
        db.Read($"SELECT id FROM gardeners WHERE team_id = {team} AND id <> {but}", row => row.GetString(0));

    List<MemberData> MemberList(Database db, string team) => MembersOf(db, team).ConvertAll(member => new MemberData
    {
        member_id = member.Id, name = member.Name, avatar = member.Avatar, lv = member.Level, lv_update_ts = member.LevelSince, user_tag = member.Tag,
        is_mg = member.IsCaptain, help_count = member.Helps,
        is_online = IsOnline(member),
    });

    bool IsOnline(PlayerRecord member) => member.IsSimulated ? SimulatedPlayers.IsOnline(member.Id, Clock.Local) : channels.IsOnline(member.Id);

    Proto_TeamInfoResp Describe(MessageContext context, Proto_TeamInfoReq request)
    {
        Team team = Team.Find(context.Db, request.team_id) ?? throw new RefusedException(ErrorInfo.NoSuchTeam);
        List<MemberData> members = MemberList(context.Db, team.Id);
        return new()
        {
            member_info = members,
            team_info = new TeamData
            {
                team_id = team.Id, name = team.Name, des = team.Description, badge = team.Badge, min_lv = team.MinLevel, isopen = team.IsOpen,
                member_num = members.Count, sum_lv = members.Sum(member => member.lv), week_help_count = members.Sum(member => member.help_count),
                join_team_ts = Find(context.Db, context.Player) is { } player && player.Team == team.Id ? player.Joined : 0,
            },
        };
    }

    /// <summary>Finds teams by a part of their names. Those with exactly this name come first, beginning with the oldest team.</summary>
    static Proto_SearchTeamResp Search(MessageContext context, Proto_SearchTeamReq request)
    {
        string word = PlayerText.Line(request.search_word).ToLowerInvariant();
        int start = Math.Clamp(request.start, 0, MaxFound), count = Math.Clamp(request.end - start + 1, 1, MaxListed);
        List<Listed<string>> teams = word.Length == 0 ? [] : OfDifferentAddresses(
            Read(word, word, except: null).Concat(Read("", "\U0010FFFF", except: word)).Take(MaxSearched), start + count + 1);
        // Those of an address that already has some come last.
        string[] found = [.. teams.OrderBy(static team => team.IsSurplus).Select(static team => team.Entry)];
        List<string> asked = TeamsAsked(context);
        return new()
        {
            is_end = found.Length <= start + count || start + count >= MaxFound,
            team_list_info = [.. found.Skip(start).Take(count).Select(id => Team.Find(context.Db, id)!).Select(team => new SearchTeamData
            {
                team_id = team.Id, name = team.Name, badge = team.Badge, member_num = CountOf(context.Db, team.Id), is_waiting = asked.Contains(team.Id),
            })],
        };

        // All these columns are in the index on the names. Otherwise, a rare word would take ten times as long.
        IEnumerable<(string Address, string Team)> Read(string first, string last, string? except) => context.Db.ReadEach($"""
            SELECT COALESCE(address, team_id), team_id FROM teams
            WHERE instr(search, {word}) > 0 AND search BETWEEN {first} AND {last} AND search IS NOT {except} ORDER BY search, founded_ts
            """, static row => (row.GetString(0), row.GetString(1)));
    }

    /// <summary>Finds teams that the player can join. Those with the most players come first.</summary>
    Proto_TeamRecommendResp Recommend(MessageContext context, Proto_TeamRecommendReq request)
    {
        int level = Caller(context).Level;
        List<string> asked = TeamsAsked(context);
        IEnumerable<TeamRecommendData> teams = teamsWithSpace.Get(context.Db)
            .Where(team => team.MinLevel <= level && !IsCrowded(context.Db, context.Player, team.Id))
            .Select(team => new TeamRecommendData
            {
                team_id = team.Id, name = team.Name, badge = team.Badge, member_num = CountOf(context.Db, team.Id), is_waiting = asked.Contains(team.Id),
            });
        // Since the list was stored, some of these teams may have become full or empty.
        return new() { team_list_info = [.. teams.Where(static team => team.member_num is > 0 and < TeamData.MaxMembers).Take(MaxListed)] };
    }

    /// <summary>The teams that the player has asked to join.</summary>
    static List<string> TeamsAsked(MessageContext context) =>
        context.Db.Read($"SELECT team_id FROM team_requests WHERE player = {context.Player}", static row => row.GetString(0));

    /// <summary>The best teams for players of any level: ten times as many as are listed, for each minimum level.
    /// Most have one place left, and on a large server, many become full before the list is updated.
    /// Players from one address count as one, as in <see cref="CountWithoutCrowds"/>.</summary>
    static List<Team> FindTeamsWithSpace(Database db) => db.Read($"""
        SELECT team_id, name, des, badge, min_lv, is_open FROM (
            SELECT *, ROW_NUMBER() OVER (PARTITION BY min_lv ORDER BY is_late, players DESC, members DESC) AS place FROM (
                SELECT *, ROW_NUMBER() OVER (PARTITION BY COALESCE(address, team_id) ORDER BY players DESC) > {MaxListedOfAddress} AS is_late FROM (
                    SELECT t.*, COUNT(*) AS members,
                        COUNT(DISTINCT COALESCE(NULLIF(o.address, t.address), g.id)) FILTER (WHERE g.tag & {UserTag.Simulated} = 0) AS players
                    FROM teams t JOIN gardeners g ON g.team_id = t.team_id LEFT JOIN origins o ON o.user_id = g.id
                    GROUP BY t.team_id HAVING COUNT(*) < {TeamData.MaxMembers})))
        WHERE place <= {MaxListed * 10} ORDER BY is_late, players DESC, members DESC
        """, Team.Read);

    /// <summary>The leaderboard as one of the players sees it.</summary>
    List<UserRankData> RanksFor(Database db, string player) => [.. RanksFor(db, player, playerRanks.Get(db)).Select(row => new UserRankData
    {
        member_id = row.member_id, lv = row.lv, name = row.name, avatar = row.avatar, user_tag = row.user_tag, is_self = row.member_id == player,
        team_id = row.team_id, team_name = row.team_name, badge = row.badge,
    })];

    /// <summary>Reads the players from the best one on until the leaderboard is full.
    /// Animals that join or want to join the teams of players are left out: a client could found many teams to attract them.</summary>
    static List<Listed<UserRankData>> RankPlayers(Database db) => OfDifferentAddresses(db.ReadEach($"""
        SELECT g.id, g.lv, g.name, g.avatar, g.tag, t.team_id, t.name, t.badge, COALESCE(o.address, g.id)
        FROM gardeners g LEFT JOIN origins o ON o.user_id = g.id LEFT JOIN teams t ON t.team_id = g.team_id
        WHERE g.id NOT GLOB {$"{SimulatedPlayers.Guest}*"} ORDER BY g.lv DESC, g.lv_ts LIMIT {MaxCompared}
        """, static row => (row.GetString(8), new UserRankData
    {
        member_id = row.GetString(0), lv = row.GetInt32(1), name = row.GetString(2),
        avatar = row.GetString(3), user_tag = row.GetInt32(4),
        team_id = row.IsDBNull(5) ? null : row.GetString(5),
        team_name = row.IsDBNull(5) ? null : row.GetString(6), badge = row.IsDBNull(5) ? 1 : row.GetInt32(7),
    })), MaxRanked);

    /// <summary>Takes the first entries until there are enough of different addresses.</summary>
    static List<Listed<T>> OfDifferentAddresses<T>(IEnumerable<(string Address, T Entry)> all, int most)
    {
        var countOfAddress = new Dictionary<string, int>();
        List<Listed<T>> found = [];
        int first = 0;
        foreach ((string address, T entry) in all)
        {
            int count = countOfAddress[address] = countOfAddress.GetValueOrDefault(address) + 1;
            if (count <= most) found.Add(new(entry, address, count > MaxRankedOfAddress));
            if (count <= MaxRankedOfAddress && ++first == most) break;
        }
        return found;
    }

    /// <summary>A leaderboard as one of the players sees it: only with some entries of each address, but with all of the player's own,
    /// so that a school finds all its players and teams. The address of the team counts too, because some pupils have first played at home.</summary>
    static IEnumerable<T> RanksFor<T>(Database db, string player, List<Listed<T>> ranks)
    {
        List<string> own = ranks.Exists(static row => row.IsSurplus) ? db.Read($"""
            SELECT address FROM origins WHERE user_id = {player}
            UNION SELECT address FROM gardeners JOIN teams USING (team_id) WHERE id = {player} AND address IS NOT NULL
            """, static row => row.GetString(0)) : [];
        return ranks.Where(row => !row.IsSurplus || own.Contains(row.Address)).Take(MaxRanked).Select(static row => row.Entry);
    }

    /// <summary>The same leaderboard for requests without a channel.</summary>
    Proto_RankInfoResp RankByLevel(Database db, string player) => new()
    {
        status = 0,
        ranklist = new()
        {
            level = RanksFor(db, player).ConvertAll(static row => new RankListData
            {
                level = row.lv, nickname = row.name, avatar = row.avatar, self = row.is_self, badge = row.badge, team_name = row.team_name,
            }),
        },
    };

    /// <summary>Players are identified by their accounts here, animals by their own ids.</summary>
    static Proto_FriendRankResp RankFriends(MessageContext context, Proto_FriendRankReq request) => new()
    {
        rank_info = context.Db.Read($"""
            WITH friends AS (SELECT value AS id FROM json_each({JsonHelper.SerializeObject(request.friends.Take(MaxFriends))}))
            SELECT COALESCE(a.social_id, g.id), g.lv, g.lv_ts, g.name, g.avatar, g.tag, t.team_id, t.name, t.badge
            FROM gardeners g LEFT JOIN garden_accounts a ON a.user_id = g.id LEFT JOIN teams t ON t.team_id = g.team_id
            WHERE g.id IN (SELECT user_id FROM garden_accounts WHERE social_id IN friends UNION SELECT id FROM friends)
                AND (a.social_id IN friends OR g.tag & {UserTag.Simulated})
            ORDER BY g.lv DESC, g.lv_ts
            """, row => new FriendRankData
        {
            social_id = row.GetString(0), lv = row.GetInt32(1), lv_update_ts = row.GetInt64(2),
            name = row.GetString(3), avatar = row.GetString(4), user_tag = row.GetInt32(5),
            team_id = row.IsDBNull(6) ? null : row.GetString(6),
            team_name = row.IsDBNull(6) ? null : row.GetString(7), badge = row.IsDBNull(6) ? 0 : row.GetInt32(8),
        }),
    };

    /// <summary>Reads the teams from the best one on until the leaderboard is full. Of the teams of other addresses,
    /// the players of one address only help some to get there. All levels count for the order of those that are listed.</summary>
    static List<Listed<TeamRankData>> RankTeams(Database db) => OfDifferentAddresses(db.ReadEach($"""
        SELECT team_id, name, badge, levels, members, COALESCE(address, team_id) FROM teams JOIN (
            SELECT team_id, SUM(lv) AS levels, COUNT(*) AS members FROM gardeners WHERE team_id IS NOT NULL GROUP BY team_id) USING (team_id)
        LEFT JOIN (
            SELECT team_id, SUM(levels) AS excess FROM (
                SELECT team_id, levels, ROW_NUMBER() OVER (PARTITION BY origin ORDER BY levels DESC) AS place FROM (
                    SELECT team_id, address AS origin, SUM(lv) AS levels
                    -- Looking up the addresses instead of the players would take twice as long.
                    FROM origins CROSS JOIN gardeners ON id = user_id WHERE team_id IS NOT NULL GROUP BY address, team_id)
                JOIN teams USING (team_id) WHERE origin IS NOT address)
            WHERE place > {MaxRankedOfAddress} GROUP BY team_id) USING (team_id)
        ORDER BY levels - COALESCE(excess, 0) DESC LIMIT {MaxCompared}
        """, static row => (row.GetString(5), new TeamRankData
    {
        team_id = row.GetString(0), name = row.GetString(1), badge = row.GetInt32(2), sum_lv = row.GetInt32(3), member_count = row.GetInt32(4),
    })), MaxRanked);

    /// <summary>An entry of a list in which each address only gets some places.</summary>
    /// <param name="IsSurplus">Whether its address already has enough others.</param>
    sealed record Listed<T>(T Entry, string Address, bool IsSurplus);

    /// <summary>A potential team member: a player, or an animal of the garden.</summary>
    public sealed record PlayerRecord(string Id, string Name, string Avatar, int Level, long LevelSince,
        int Tag, string? Team, long Joined, bool IsCaptain, int TeamsJoined, long Asked, int Helps)
    {
        public bool IsSimulated => (Tag & UserTag.Simulated) != 0;

        public static List<PlayerRecord> Read(Database db, Sql sql) => db.Read(sql, row => new PlayerRecord(
            row.GetString(0), row.GetString(1), row.GetString(2), row.GetInt32(3), row.GetInt64(4), row.GetInt32(5), row.IsDBNull(6) ? null : row.GetString(6),
            StoredTime.Past(row.GetInt64(7), Now), row.GetBoolean(8), row.GetInt32(9), StoredTime.Past(row.GetInt64(10), Now),
            row.GetInt64(12) == Week ? row.GetInt32(11) : 0));
    }

    public sealed record Team(string Id, string Name, string Description, int Badge, int MinLevel, bool IsOpen)
    {
        public static Team? Find(Database db, string? id) =>
            db.Read($"SELECT team_id, name, des, badge, min_lv, is_open FROM teams WHERE team_id = {id}", Read).FirstOrDefault();

        public static Team Read(SqliteDataReader row) =>
            new(row.GetString(0), row.GetString(1), row.GetString(2), row.GetInt32(3), row.GetInt32(4), row.GetBoolean(5));
    }
}
