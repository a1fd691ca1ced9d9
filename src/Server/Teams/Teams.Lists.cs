/*
 * Reads teams and players from the database and turns them into lists, search results and
 * leaderboards; nothing here writes. AnswerLists registers the handlers, and AddTo calls it while
 * it sets up the other messages. Each handler runs one or more queries through the database of its
 * message context and builds the reply straight from the rows. PlayerRecord and Team are the two
 * row types that the rest of the class works with, and both are filled by column position, so a
 * query and its reader have to change together. Players and animals share the table gardeners and
 * differ by a bit in their tag.
 */
using Microsoft.Data.Sqlite;

namespace Hedgerow.Server;

/// <summary>Lists of members, teams to join, and leaderboards.</summary>
sealed partial class Teams
{
    /// <summary>
    /// MaxListed limits a page of search results and the recommendations, MaxRanked the
    /// leaderboards of players and of teams. The list of friends is limited by the request instead,
    /// see MaxFriends.
    /// </summary>
    const int MaxListed = 30, MaxRanked = 100;

    /// <summary>The maximum number of friends in a request. The server names fewer.</summary>
    const int MaxFriends = 160;

    /// <summary>
    /// Describe is the only handler here that needs the instance, because it asks the channels who
    /// is online. The others are static and work from the message context alone.
    /// </summary>
    void AnswerLists()
    {
        channels.Answer<Proto_TeamInfoReq, Proto_TeamInfoResp>(Describe);
        channels.Answer<Proto_SearchTeamReq, Proto_SearchTeamResp>(Search);
        channels.Answer<Proto_TeamRecommendReq, Proto_TeamRecommendResp>(Recommend);
        channels.Answer<Proto_UserRankReq, Proto_UserRankResp>(static (context, _) => new() { rank_info = RanksFor(context.Db, context.Player) });
        channels.Answer<Proto_TeamRankReq, Proto_TeamRankResp>(static (context, _) => new() { rank_info = RankTeams(context.Db) });
        channels.Answer<Proto_FriendRankReq, Proto_FriendRankResp>(RankFriends);
    }

    /// <summary>
    /// The id is the primary key, so there is at most one row, and null means that nobody has this
    /// id. It finds animals as well as players.
    /// </summary>
    public static PlayerRecord? Find(Database db, string? id) => PlayerRecord.Read(db, $"SELECT * FROM gardeners WHERE id = {id}").FirstOrDefault();

    /// <summary>
    /// Among members of the same level, the one who reached it first comes first. With levels 40
    /// since 200, 40 since 100 and 35 since 50, the order is the second, the first, the third.
    /// </summary>
    public static List<PlayerRecord> MembersOf(Database db, string team) =>
        PlayerRecord.Read(db, $"SELECT * FROM gardeners WHERE team_id = {team} ORDER BY lv DESC, lv_ts");

    /// <summary>
    /// Animals count too, because they take up places. Compare this number with TeamData.MaxMembers
    /// before admitting someone.
    /// </summary>
    public static int CountOf(Database db, string team) => db.ReadNumber($"SELECT COUNT(*) FROM gardeners WHERE team_id = {team}");

    /// <summary>
    /// Counts without the animals. In SQLite, &amp; binds tighter than =, so this tests (tag &amp;
    /// Simulated) = 0 and needs no brackets, unlike in C#.
    /// </summary>
    static int PlayersOf(Database db, string team) =>
        db.ReadNumber($"SELECT COUNT(*) FROM gardeners WHERE team_id = {team} AND tag & {UserTag.Simulated} = 0");

    static string CaptainOf(Database db, string team) =>
        db.Read($"SELECT id FROM gardeners WHERE team_id = {team} AND is_captain = 1", row => row.GetString(0)).FirstOrDefault() ?? "";

    /// <summary>
    /// Gives the ids to which a message for the team is addressed, animals included. Pass an id as
    /// but to leave out the member whom the message is about.
    /// </summary>
    static List<string> Members(Database db, string team, string but = "") =>
        db.Read($"SELECT id FROM gardeners WHERE team_id = {team} AND id <> {but}", row => row.GetString(0));

    List<MemberData> MemberList(Database db, string team) => MembersOf(db, team).ConvertAll(member => new MemberData
    {
        member_id = member.Id, name = member.Name, avatar = member.Avatar, lv = member.Level, lv_update_ts = member.LevelSince, user_tag = member.Tag,
        is_mg = member.IsCaptain, help_count = member.Helps,
        is_online = IsOnline(member),
    });

    /// <summary>
    /// Animals have no channel, so whether they seem online is worked out from their id and the
    /// local time.
    /// </summary>
    bool IsOnline(PlayerRecord member) => member.IsSimulated ? SimulatedPlayers.IsOnline(member.Id, Clock.Local) : channels.IsOnline(member.Id);

    /// <summary>
    /// The totals are added up from the member list that was just read, so they always match the
    /// members in the same reply. The weekly total works because PlayerRecord.Read has already set
    /// counts of earlier weeks to 0. The joining time is only given if the caller is in this very
    /// team, otherwise it is 0.
    /// </summary>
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
        // Create stores the lowercase name in the column search, so the word has to be lowercased
        // in the same way to match.
        string word = PlayerText.Line(request.search_word).ToLowerInvariant();
        // Both start and end are included and count from 0: 0 to 9 asks for 10 teams, 0 to 99 is
        // cut to 30, and an end before the start still gives 1.
        int start = Math.Max(request.start, 0), count = Math.Clamp(request.end - start + 1, 1, MaxListed);
        // One row more than the page needs is read, to learn whether there are others. Using instr
        // instead of LIKE keeps % and _ in a name as ordinary characters. The comparison search <>
        // word is 0 for the exact name and 1 otherwise, so for "oak" the order is "oak", "big
        // oak", "oak grove". An empty word gives an empty last page without a query.
        List<SearchTeamData> found = word.Length == 0 ? [] : context.Db.Read($"""
            SELECT team_id, name, badge, (SELECT COUNT(*) FROM gardeners g WHERE g.team_id = teams.team_id),
                EXISTS (SELECT 1 FROM team_requests r WHERE r.team_id = teams.team_id AND r.player = {context.Player})
            FROM teams WHERE instr(search, {word}) > 0 ORDER BY search <> {word}, search, founded_ts LIMIT {count + 1} OFFSET {start}
            """, Card<SearchTeamData>);
        // With a count of 10, 11 rows mean that more teams follow and the last row is dropped; 10
        // or fewer mean that this is the end.
        return new() { is_end = found.Count <= count, team_list_info = [.. found.Take(count)] };
    }

    /// <summary>Finds teams that the player can join. Those with the most players come first.</summary>
    static Proto_TeamRecommendResp Recommend(MessageContext context, Proto_TeamRecommendReq request) => new()
    {
        team_list_info = context.Db.Read($"""
            SELECT t.team_id, t.name, t.badge, COUNT(*) AS members,
                EXISTS (SELECT 1 FROM team_requests r WHERE r.team_id = t.team_id AND r.player = {context.Player})
            FROM teams t JOIN gardeners g ON g.team_id = t.team_id WHERE t.min_lv <= {Caller(context).Level}
            GROUP BY t.team_id HAVING COUNT(*) < {TeamData.MaxMembers} ORDER BY SUM(g.tag & {UserTag.Simulated} = 0) DESC, members DESC LIMIT {MaxListed}
            """, Card<TeamRecommendData>),
    };

    /// <summary>
    /// Reads by position, so Search and Recommend must both select the id, name, badge, number of
    /// members and whether the player's request is waiting, in this order. EXISTS gives 0 or 1,
    /// which is read as the Boolean.
    /// </summary>
    static T Card<T>(SqliteDataReader row) where T : TeamCardData, new() =>
        new() { team_id = row.GetString(0), name = row.GetString(1), badge = row.GetInt32(2), member_num = row.GetInt32(3), is_waiting = row.GetBoolean(4) };

    /// <summary>The leaderboard as one of the players sees it.
    /// Animals that join the teams of players are left out, because they would take most places if there are many teams.</summary>
    static List<UserRankData> RanksFor(Database db, string player) => db.Read($"""
        SELECT g.id, g.lv, g.name, g.avatar, g.tag, t.team_id, t.name, t.badge FROM gardeners g LEFT JOIN teams t ON t.team_id = g.team_id
        WHERE g.id NOT GLOB {$"{SimulatedPlayers.Guest}*"} ORDER BY g.lv DESC, g.lv_ts LIMIT {MaxRanked}
        """, row => new UserRankData
    {
        member_id = row.GetString(0), lv = row.GetInt32(1), name = row.GetString(2),
        avatar = row.GetString(3), user_tag = row.GetInt32(4), is_self = row.GetString(0) == player,
        team_id = row.IsDBNull(5) ? null : row.GetString(5),
        team_name = row.IsDBNull(5) ? null : row.GetString(6), badge = row.IsDBNull(5) ? 1 : row.GetInt32(7),
    });

    /// <summary>The same leaderboard for requests without a channel.</summary>
    static Proto_RankInfoResp RankByLevel(Database db, string player) => new()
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

    /// <summary>
    /// The levels of animals count towards the sum. A team without any members doesn't appear,
    /// because the join finds no row for it.
    /// </summary>
    static List<TeamRankData> RankTeams(Database db) => db.Read($"""
        SELECT t.team_id, t.name, t.badge, SUM(g.lv) AS levels, COUNT(*) FROM teams t JOIN gardeners g ON g.team_id = t.team_id
        GROUP BY t.team_id ORDER BY levels DESC LIMIT {MaxRanked}
        """, static row => new TeamRankData
    {
        team_id = row.GetString(0), name = row.GetString(1), badge = row.GetInt32(2), sum_lv = row.GetInt32(3), member_count = row.GetInt32(4),
    });

    /// <summary>A potential team member: a player, or an animal of the garden.</summary>
    public sealed record PlayerRecord(string Id, string Name, string Avatar, int Level, long LevelSince,
        int Tag, string? Team, long Joined, bool IsCaptain, int TeamsJoined, long Asked, int Helps)
    {
        /// <summary>
        /// The tag is a set of bits, so test this one instead of comparing the whole number.
        /// </summary>
        public bool IsSimulated => (Tag & UserTag.Simulated) != 0;

        /// <summary>
        /// Expects the columns of gardeners in the order in which the table defines them, as SELECT
        /// * returns them. Column 11 holds the helps and column 12 the week they belong to: 5 helps
        /// stored for week 2900 read as 0 in week 2901. The count thus starts afresh each week
        /// without an update of the rows.
        /// </summary>
        public static List<PlayerRecord> Read(Database db, Sql sql) => db.Read(sql, row => new PlayerRecord(
            row.GetString(0), row.GetString(1), row.GetString(2), row.GetInt32(3), row.GetInt64(4), row.GetInt32(5), row.IsDBNull(6) ? null : row.GetString(6),
            StoredTime.Past(row.GetInt64(7), Now), row.GetBoolean(8), row.GetInt32(9), StoredTime.Past(row.GetInt64(10), Now),
            row.GetInt64(12) == Week ? row.GetInt32(11) : 0));
    }

    /// <summary>
    /// Holds a team as it was when it was read. Later updates of the row don't show in it, so read
    /// it again after changing the team.
    /// </summary>
    public sealed record Team(string Id, string Name, string Description, int Badge, int MinLevel, bool IsOpen)
    {
        public static Team? Find(Database db, string? id) =>
            db.Read($"SELECT team_id, name, des, badge, min_lv, is_open FROM teams WHERE team_id = {id}", Read).FirstOrDefault();

        /// <summary>
        /// Any query that uses this reader must select the same six columns as Find, in the same
        /// order.
        /// </summary>
        public static Team Read(SqliteDataReader row) =>
            new(row.GetString(0), row.GetString(1), row.GetString(2), row.GetInt32(3), row.GetInt32(4), row.GetBoolean(5));
    }
}
