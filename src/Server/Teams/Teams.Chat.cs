using System.Threading.RateLimiting;
using Microsoft.Data.Sqlite;

namespace Hedgerow.Server;

/// <summary>The chat, the requests for lives and the shared boxes of a team.</summary>
sealed partial class Teams
{
    /// <summary>In milliseconds: the time between two requests for lives by one player,
    /// how long a shared box can be opened, and how long the news of members who joined or left is kept.</summary>
    const long TimeBetweenRequests = 14_400_000, BoxTime = 86_400_000, NewsTime = 7 * BoxTime;

    /// <summary>How far a game's clock may be ahead, in milliseconds, so that a request at the first possible moment isn't refused.</summary>
    const long ClockTolerance = 10_000;

    /// <summary>How long boxes are stored, in milliseconds: longer than a season, so that each player shares only one box in it.</summary>
    const long RetentionTime = 60 * BoxTime;

    /// <summary>The maximum number of lives that one request can bring, and of team events that a game gets at once.</summary>
    const int LivesAtOnce = 5, EventsSent = 20;

    /// <summary>How often a member can write in the chat: some lines at once, then one per period.</summary>
    const int LinesAtOnce = 5, SecondsForNextLine = 2;

    /// <summary>The number of chat lines to keep.</summary>
    const int LinesKept = 100;

    const string LifeAward = "Energy=1", BoxAward = "Gold=20";

    /// <summary>Limits the chat lines, by the id of the player.</summary>
    readonly PartitionedRateLimiter<string> lines = RateLimits.PerKey(LinesAtOnce, 1, TimeSpan.FromSeconds(SecondsForNextLine));

    void AnswerChat()
    {
        channels.Answer<Proto_ChatReq, Proto_ChatResp>((context, request) =>
        {
            string words = PlayerText.Line(request.content);
            if (words.Length == 0 || PlayerText.Length(words) > PlayerText.MaxMessageLength) throw new RefusedException(RefusedException.Nonsense);
            PlayerRecord player = CallerInTeam(context);
            using RateLimitLease own = lines.AttemptAcquire(player.Id);
            if (!own.IsAcquired) throw new RefusedException(RefusedException.NotAllowed);
            Say(context.Db, context.Outbox, player, words);
            return new();
        });
        channels.Answer<Proto_EnergyReq, Proto_EnergyResp>(static (context, _) =>
        {
            PlayerRecord player = CallerInTeam(context);
            if (Now - player.Asked < TimeBetweenRequests - ClockTolerance) throw new RefusedException(RefusedException.NotAllowed);
            AskForLives(context.Db, context.Outbox, player);
            return new();
        });
        channels.Answer<Proto_EnergyHelpReq, Proto_EnergyHelpResp>((context, request) =>
        {
            PlayerRecord player = CallerInTeam(context);
            if (!Help(context.Db, context.Outbox, player, request.to_help_member_id)) throw new RefusedException(RefusedException.NotAllowed);
            return new();
        });
        channels.Answer<Proto_CheckBattlePassGiftReq, Proto_CheckBattlePassGiftResp>(static (context, _) => new()
        {
            is_ok = SeasonPass.Of(context.Db, context.Player) is { } season && ShareBox(context.Db, context.Outbox, CallerInTeam(context), $"{season}"),
        });
        channels.Answer<Proto_ClaimBattlePassGiftReq, Proto_ClaimBattlePassGiftResp>(static (context, request) =>
        {
            PlayerRecord player = CallerInTeam(context);
            if (context.Db.Read($"""
                SELECT award FROM team_boxes WHERE box_id = {request.box_id} AND team_id = {player.Team} AND expired_ts > {Now} AND ts > {player.Joined}
                """, row => row.GetString(0)) is not [var award]) throw new RefusedException(RefusedException.NotAllowed);
            bool isFirst = context.Db.Run($"INSERT OR IGNORE INTO team_box_claims VALUES ({request.box_id}, {player.Id})") > 0;
            if (!request.confirms) return isFirst ? new() : throw new RefusedException(RefusedException.NotAllowed);
            PendingAward box = PendingAwards.HandOut(context.Db, context.Player, "box", request.box_id!, award, isFirst)
                ?? throw new RefusedException(RefusedException.NotAllowed);
            return new() { award = box.Award, ap_id = box.Id };
        });
    }

    public static void Say(Database db, Outbox outbox, PlayerRecord who, string words) => Say(db, outbox, who, words, Now);

    /// <param name="now">The time of the line, in milliseconds since 1970.</param>
    public static void Say(Database db, Outbox outbox, PlayerRecord who, string words, long now)
    {
        int number = db.ReadNumber($"UPDATE teams SET last_chat = last_chat + 1 WHERE team_id = {who.Team} RETURNING last_chat");
        var line = new Proto_ChatBroadcast
        {
            content = words, from_id = who.Id, from_name = who.Name, avatar = who.Avatar, user_tag = who.Tag, ts = now, chat_index = number,
        };
        db.Run($"INSERT INTO team_chat VALUES ({who.Team}, {number}, {who.Id}, {who.Name}, {who.Avatar}, {who.Tag}, {now}, {words})");
        db.Run($"DELETE FROM team_chat WHERE team_id = {who.Team} AND chat_index <= {number - LinesKept}");
        outbox.Add(Members(db, who.Team!), line);
    }

    public static void AskForLives(Database db, Outbox outbox, PlayerRecord who)
    {
        EndLifeRequest(db, who.Id);
        // Games identify the requests of a team by their times, so these must be unique.
        long now = Now, time = now;
        while (db.Exists($"SELECT 1 FROM life_requests WHERE team_id = {who.Team} AND ts = {time}")) time++;
        db.Run($"INSERT INTO life_requests VALUES ({who.Id}, {who.Team}, {time}, {LivesAtOnce})");
        db.Run($"UPDATE gardeners SET asked_ts = {now} WHERE id = {who.Id}");
        outbox.Add(Members(db, who.Team!), new Proto_EnergyBroadcast
        {
            from_id = who.Id, from_name = who.Name, avatar = who.Avatar, user_tag = who.Tag, ts = time, max_count = LivesAtOnce,
        });
    }

    /// <summary>Gives a life to a member of the same team who has asked for some. Each helper can do this once per request.</summary>
    public static bool Help(Database db, Outbox outbox, PlayerRecord helper, string? player)
    {
        EnergyRequestData? request = LifeRequests(db, helper.Team!, player).Find(request => request.from_id == player);
        if (request is null || player == helper.Id || request.IsHelped(helper.Id)) return false;
        db.Run($"INSERT INTO life_helps VALUES ({player}, {helper.Id}, {request.count + 1}, {helper.Name})");
        db.Run($"UPDATE gardeners SET helps = CASE WHEN help_week = {Week} THEN helps ELSE 0 END + 1, help_week = {Week} WHERE id = {helper.Id}");
        if ((request.user_tag & UserTag.Simulated) == 0) Letters.Send(db, player!, EmailInfo.LifeGift, LifeAward, helper.Name);
        request = LifeRequests(db, helper.Team!, player)[0];
        if (request.count >= request.max_count) EndLifeRequest(db, player!);
        outbox.Add(Members(db, helper.Team!), new Proto_EnergyHelpBroadcast
        {
            from_id = player, from_name = request.from_name, ts = request.ts, count = request.count, max_count = request.max_count,
            helper1 = request.helper1, helper1_name = request.helper1_name, helper2 = request.helper2, helper2_name = request.helper2_name,
            helper3 = request.helper3, helper3_name = request.helper3_name, helper4 = request.helper4, helper4_name = request.helper4_name,
            helper5 = request.helper5, helper5_name = request.helper5_name, helper6 = request.helper6, helper6_name = request.helper6_name,
            helper7 = request.helper7, helper7_name = request.helper7_name, helper8 = request.helper8, helper8_name = request.helper8_name,
        });
        return true;
    }

    /// <summary>Shares a box with the team.</summary>
    /// <param name="season">The current season. Each member can share one box per season.</param>
    public static bool ShareBox(Database db, Outbox outbox, PlayerRecord who, string season)
    {
        long now = Now;
        var box = new Proto_BattlePassGiftBroadcast
        {
            from_id = who.Id, from_name = who.Name, ts = now, expired_ts = now + BoxTime, box_id = Guid.NewGuid().ToString("N"), award = BoxAward,
        };
        bool isFirst = db.Run($"""
            INSERT OR IGNORE INTO team_boxes VALUES ({box.box_id}, {who.Team}, {who.Id}, {season}, {who.Name}, {box.ts}, {box.expired_ts}, {box.award})
            """) > 0;
        if (!isFirst) return false;
        outbox.Add(Members(db, who.Team!), box);
        return true;
    }

    /// <summary>The open requests for lives in a team, or only that of one player, with their helpers.</summary>
    public static List<EnergyRequestData> LifeRequests(Database db, string team, string? player = null)
    {
        ILookup<string, (string Id, string Name)> allHelpers = db.Read($"""
            SELECT r.player, h.helper, g.name, h.name FROM life_requests r JOIN life_helps h USING (player) LEFT JOIN gardeners g ON g.id = h.helper
            WHERE r.team_id = {team} AND r.player = COALESCE({player}, r.player) ORDER BY h.number
            """, row => (Player: row.GetString(0), Id: row.GetString(1), Name: NameOf(db, row, 2)))
            .ToLookup(static help => help.Player, static help => (help.Id, help.Name));
        return db.Read($"""
            SELECT r.player, r.ts, r.max_count, g.name, g.avatar, g.tag FROM life_requests r JOIN gardeners g ON g.id = r.player
            WHERE r.team_id = {team} AND r.player = COALESCE({player}, r.player) ORDER BY r.ts
            """, row =>
        {
            List<(string Id, string Name)> helpers = [.. allHelpers[row.GetString(0)]];
            var request = new EnergyRequestData
            {
                from_id = row.GetString(0), ts = row.GetInt64(1), max_count = row.GetInt32(2), count = helpers.Count,
                from_name = row.GetString(3), avatar = row.GetString(4), user_tag = row.GetInt32(5),
            };
            helpers.AddRange(Enumerable.Repeat<(string, string)>((null!, null!), 8 - helpers.Count));
            ((request.helper1, request.helper1_name), (request.helper2, request.helper2_name)) = (helpers[0], helpers[1]);
            ((request.helper3, request.helper3_name), (request.helper4, request.helper4_name)) = (helpers[2], helpers[3]);
            ((request.helper5, request.helper5_name), (request.helper6, request.helper6_name)) = (helpers[4], helpers[5]);
            ((request.helper7, request.helper7_name), (request.helper8, request.helper8_name)) = (helpers[6], helpers[7]);
            return request;
        });
    }

    /// <summary>The chat lines of a team, newest first. They have the current names of their players, by which the operator can find them.</summary>
    public static List<ChatWordsData> Lines(Database db, string team, int most) => db.Read($"""
        SELECT chat_index, from_id, COALESCE(g.name, from_name), c.avatar, c.tag, ts, content FROM team_chat c LEFT JOIN gardeners g ON id = from_id
        WHERE c.team_id = {team} ORDER BY chat_index DESC LIMIT {most}
        """, row => new ChatWordsData
        {
            chat_index = row.GetInt32(0), from_id = row.GetString(1), from_name = row.GetString(2),
            avatar = row.GetString(3), user_tag = row.GetInt32(4), ts = row.GetInt64(5), content = row.GetString(6),
        });

    /// <summary>The latest team events. Those from a time when the clock was ahead are left out, because they would remain the last ones.</summary>
    public static List<EventTeamData> Events(Database db, string team, int most) => db.Read($"""
        SELECT ts, player, COALESCE(g.name, e.name), e.tag, type FROM team_events e LEFT JOIN gardeners g ON id = player
        WHERE e.team_id = {team} AND ts <= {Now} ORDER BY ts DESC LIMIT {most}
        """, row => new EventTeamData
        {
            ts = row.GetInt64(0), from_id = row.GetString(1), from_name = row.GetString(2), user_tag = row.GetInt32(3), type = row.GetString(4),
        });

    static List<RequestJoinTeamData> RequestsOf(Database db, string team) => db.Read($"""
        SELECT r.request_id, r.ts, g.name, g.avatar, g.tag, g.lv FROM team_requests r JOIN gardeners g ON g.id = r.player
        WHERE r.team_id = {team} LIMIT {MaxRequests}
        """, row => new RequestJoinTeamData
        {
            request_id = row.GetString(0), ts = row.GetInt64(1), name = row.GetString(2),
            avatar = row.GetString(3), user_tag = row.GetInt32(4), lv = row.GetInt32(5),
        });

    /// <summary>The chat lines of a team with times in the same order, because games sort the chat by time.
    /// Lines that were written while the clock was ahead would otherwise remain the last ones.</summary>
    static List<ChatWordsData> LinesInOrder(Database db, string team)
    {
        List<ChatWordsData> lines = Lines(db, team, LinesKept);
        long next = Now;
        foreach (ChatWordsData line in lines) next = line.ts = line.ts > next ? next - 1 : line.ts;
        return lines;
    }

    History HistoryOf(Database db, string team, string player) => new(
        LinesInOrder(db, team),
        LifeRequests(db, team),
        Events(db, team, EventsSent),
        db.Read($"""
            SELECT box_id, player, g.name, b.name, ts, expired_ts, award,
                EXISTS (SELECT 1 FROM team_box_claims c WHERE c.box_id = b.box_id AND c.player = {player})
            FROM team_boxes b LEFT JOIN gardeners g ON id = player
            WHERE b.team_id = {team} AND expired_ts BETWEEN {Now + 1} AND {Now + BoxTime} ORDER BY expired_ts DESC LIMIT {TeamData.MaxMembers}
            """, row => new BattlePassGiftData
        {
            box_id = row.GetString(0), from_id = row.GetString(1), from_name = NameOf(db, row, 2), ts = row.GetInt64(4),
            expired_ts = row.GetInt64(5), award = row.GetString(6), is_claimed = row.GetBoolean(7),
        }),
        MemberList(db, team));

    /// <summary>Reads the current name of a player, or the earlier one in the next column if the player has been deleted.</summary>
    static string NameOf(Database db, SqliteDataReader row, int column) =>
        row.IsDBNull(column) ? Moderation.Shown(db, row.GetString(column + 1)) : row.GetString(column);

    static void EndLifeRequest(Database db, string player)
    {
        db.Run($"DELETE FROM life_requests WHERE player = {player}");
        db.Run($"DELETE FROM life_helps WHERE player = {player}");
    }

    /// <summary>Adds a team event. Only the last one of each member is kept, so that joining and leaving repeatedly can't push out all others.
    /// Those that games don't get are deleted. Otherwise, everybody would wait while the team is deleted with hundreds of them.</summary>
    static void AddEvent(Database db, string team, PlayerRecord who, string what, long time)
    {
        db.Run($"""
            DELETE FROM team_events WHERE team_id = {team} AND (player = {who.Id} OR ts NOT BETWEEN {time - NewsTime} AND {time}
                OR ts <= (SELECT ts FROM team_events WHERE team_id = {team} ORDER BY ts DESC LIMIT 1 OFFSET {EventsSent}))
            """);
        db.Run($"INSERT INTO team_events VALUES ({team}, {time}, {who.Id}, {who.Name}, {who.Tag}, {what})");
    }

    static PlayerRecord CallerInTeam(MessageContext context) =>
        Caller(context) is { Team: not null } player ? player : throw new RefusedException(ErrorInfo.NoSuchTeam);

    /// <summary>Everything that a game needs to show a team's chat.</summary>
    sealed record History(List<ChatWordsData> Chat, List<EnergyRequestData> Lives,
        List<EventTeamData> Events, List<BattlePassGiftData> Boxes, List<MemberData> Members);
}
