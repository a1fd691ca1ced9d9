namespace Hedgerow.Server;

/// <summary>What is said, asked for and shared in a team.</summary>
sealed partial class Teams
{
    /// <summary>Milliseconds between two requests for lives of one player,
    /// how long a shared box can be opened, and how long it is told who came and went.</summary>
    const long TimeBetweenRequests = 14_400_000, BoxTime = 86_400_000, NewsTime = 7 * BoxTime;

    /// <summary>A game's clock may be that much ahead, in milliseconds: who asks again in the first moment is heard too.</summary>
    const long ClockTolerance = 10_000;

    /// <summary>Boxes are remembered longer than a season, so that each player shares one in it,
    /// and who has left longer than a treasure waits to be claimed.</summary>
    const long Memory = 60 * BoxTime;

    /// <summary>Lives that one request can bring, and the events of its team that a game gets at once.</summary>
    const int LivesAtOnce = 5, EventsSent = 20;

    /// <summary>Lines that a member says at once. In the long run there is time for one every two seconds.</summary>
    const int LinesAtOnce = 5;

    /// <summary>Lines that are kept, and those after which it is seen to that.</summary>
    const int LinesKept = 100, LinesBetweenClearings = 10;

    const string LifeAward = "Energy=1", BoxAward = "Gold=20";

    void AnswerChat()
    {
        channels.Answer<Proto_ChatReq, Proto_ChatResp>(static (call, request) =>
        {
            string words = PlayerText.Line(request.content);
            if (words.Length == 0 || PlayerText.Length(words) > PlayerText.LongestMessage) throw new Refusal(Refusal.Nonsense);
            Gardener player = InTeam(call);
            if (LinesSince(call.Db, player, Now - LinesAtOnce * 2000) >= LinesAtOnce) throw new Refusal(Refusal.NotAllowed);
            Say(call.Db, call.Post, player, words);
            return new();
        });
        channels.Answer<Proto_EnergyReq, Proto_EnergyResp>(static (call, _) =>
        {
            Gardener player = InTeam(call);
            if (Now - player.Asked < TimeBetweenRequests - ClockTolerance) throw new Refusal(Refusal.NotAllowed);
            AskForLives(call.Db, call.Post, player);
            return new();
        });
        channels.Answer<Proto_EnergyHelpReq, Proto_EnergyHelpResp>(static (call, request) =>
        {
            if (!Help(call.Db, call.Post, InTeam(call), request.to_help_member_id)) throw new Refusal(Refusal.NotAllowed);
            return new();
        });
        channels.Answer<Proto_CheckBattlePassGiftReq, Proto_CheckBattlePassGiftResp>(static (call, _) =>
            new() { is_ok = SeasonPass.Of(call.Db, call.Player) is { } season && ShareBox(call.Db, call.Post, InTeam(call), $"{season}") });
        channels.Answer<Proto_ClaimBattlePassGiftReq, Proto_ClaimBattlePassGiftResp>(static (call, request) =>
        {
            Gardener player = InTeam(call);
            if (call.Db.Read($"""
                SELECT award FROM team_boxes WHERE box_id = {request.box_id} AND team_id = {player.Team} AND expired_ts > {Now} AND ts > {player.Joined}
                """, row => row.GetString(0)) is not [var award]) throw new Refusal(Refusal.NotAllowed);
            bool isFirst = call.Db.Run($"INSERT OR IGNORE INTO team_box_claims VALUES ({request.box_id}, {player.Id})") > 0;
            if (!request.confirms) return isFirst ? new() : throw new Refusal(Refusal.NotAllowed);
            Payout box = Payouts.HandOut(call.Db, call.Player, "box", request.box_id!, award, isFirst) ?? throw new Refusal(Refusal.NotAllowed);
            return new() { award = box.Award, ap_id = box.Id };
        });
    }

    public static void Say(Database db, Post post, Gardener who, string words) => Say(db, post, who, words, Now);

    /// <param name="now">When it is said, in milliseconds since 1970.</param>
    public static void Say(Database db, Post post, Gardener who, string words, long now)
    {
        int number = db.Read($"UPDATE teams SET last_chat = last_chat + 1 WHERE team_id = {who.Team} RETURNING last_chat", row => row.GetInt32(0))[0];
        db.Run($"INSERT INTO team_chat VALUES ({who.Team}, {number}, {who.Id}, {who.Name}, {who.Avatar}, {who.Tag}, {now}, {words})");
        if (number % LinesBetweenClearings == 0) Clear(db, who.Team!);
        post.Tell(Members(db, who.Team!), new Proto_ChatBroadcast
        {
            content = words, from_id = who.Id, from_name = who.Name, avatar = who.Avatar, user_tag = who.Tag, ts = now, chat_index = number,
        });
    }

    /// <summary>Whoever has said most loses their oldest lines first: nobody pushes out what others have said.</summary>
    static void Clear(Database db, string team) => db.Run($"""
        DELETE FROM team_chat WHERE team_id = {team} AND chat_index IN (
            SELECT chat_index FROM (
                SELECT chat_index, ROW_NUMBER() OVER (PARTITION BY from_id ORDER BY chat_index DESC) AS place FROM team_chat WHERE team_id = {team})
            ORDER BY place, chat_index DESC LIMIT -1 OFFSET {LinesKept})
        """);

    static int LinesSince(Database db, Gardener who, long time) =>
        db.Read($"SELECT COUNT(*) FROM team_chat WHERE team_id = {who.Team} AND from_id = {who.Id} AND ts > {time}", row => row.GetInt32(0))[0];

    public static void AskForLives(Database db, Post post, Gardener who)
    {
        EndLifeRequest(db, who.Id);
        // Games tell the requests of a team apart by their times.
        long time = Math.Max(Now,
            db.Read($"SELECT MAX(ts) FROM life_requests WHERE team_id = {who.Team}", row => row.IsDBNull(0) ? 0 : row.GetInt64(0))[0] + 1);
        db.Run($"INSERT INTO life_requests VALUES ({who.Id}, {who.Team}, {time}, {LivesAtOnce})");
        db.Run($"UPDATE gardeners SET asked_ts = {time} WHERE id = {who.Id}");
        post.Tell(Members(db, who.Team!), new Proto_EnergyBroadcast
        {
            from_id = who.Id, from_name = who.Name, avatar = who.Avatar, user_tag = who.Tag, ts = time, max_count = LivesAtOnce,
        });
    }

    /// <summary>Gives a life to a member of the same team who asks for some. Everybody helps once.</summary>
    public static bool Help(Database db, Post post, Gardener helper, string? player)
    {
        EnergyRequestData? request = LifeRequests(db, helper.Team!).Find(request => request.from_id == player);
        if (request is null || player == helper.Id || request.IsHelped(helper.Id)) return false;
        db.Run($"INSERT INTO life_helps VALUES ({player}, {helper.Id}, {request.count + 1}, {helper.Name})");
        db.Run($"UPDATE gardeners SET helps = CASE WHEN help_week = {Week} THEN helps ELSE 0 END + 1, help_week = {Week} WHERE id = {helper.Id}");
        if ((request.user_tag & UserTag.Neighbour) == 0) Letters.Send(db, player!, EmailInfo.LifeGift, LifeAward, helper.Name);
        request = LifeRequests(db, helper.Team!).Find(request => request.from_id == player)!;
        if (request.count >= request.max_count) EndLifeRequest(db, player!);
        post.Tell(Members(db, helper.Team!), new Proto_EnergyHelpBroadcast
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
    /// <param name="season">Each shares one in a season.</param>
    public static bool ShareBox(Database db, Post post, Gardener who, string season)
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
        post.Tell(Members(db, who.Team!), box);
        return true;
    }

    /// <summary>The open requests for lives of a team, with their helpers.</summary>
    public static List<EnergyRequestData> LifeRequests(Database db, string team) =>
        db.Read($"""
            SELECT r.player, r.ts, r.max_count, g.name, g.avatar, g.tag FROM life_requests r JOIN gardeners g ON g.id = r.player
            WHERE r.team_id = {team} ORDER BY r.ts
            """, row => new EnergyRequestData
        {
            from_id = row.GetString(0), ts = row.GetInt64(1), max_count = row.GetInt32(2),
            from_name = row.GetString(3), avatar = row.GetString(4), user_tag = row.GetInt32(5),
        })
        .ConvertAll(request =>
        {
            List<(string Id, string Name)> helpers =
                db.Read($"SELECT helper, name FROM life_helps WHERE player = {request.from_id} ORDER BY number", row => (row.GetString(0), row.GetString(1)));
            request.count = helpers.Count;
            helpers.AddRange(Enumerable.Repeat<(string, string)>((null!, null!), 8 - helpers.Count));
            ((request.helper1, request.helper1_name), (request.helper2, request.helper2_name)) = (helpers[0], helpers[1]);
            ((request.helper3, request.helper3_name), (request.helper4, request.helper4_name)) = (helpers[2], helpers[3]);
            ((request.helper5, request.helper5_name), (request.helper6, request.helper6_name)) = (helpers[4], helpers[5]);
            ((request.helper7, request.helper7_name), (request.helper8, request.helper8_name)) = (helpers[6], helpers[7]);
            return request;
        });

    /// <summary>What a team has said, the newest first.</summary>
    public static List<ChatWordsData> Lines(Database db, string team, int most) => db.Read(
        $"SELECT chat_index, from_id, from_name, avatar, tag, ts, content FROM team_chat WHERE team_id = {team} ORDER BY chat_index DESC LIMIT {most}",
        row => new ChatWordsData
        {
            chat_index = row.GetInt32(0), from_id = row.GetString(1), from_name = row.GetString(2),
            avatar = row.GetString(3), user_tag = row.GetInt32(4), ts = row.GetInt64(5), content = row.GetString(6),
        });

    public static List<EventTeamData> Events(Database db, string team, int most) => db.Read(
        $"SELECT ts, player, name, tag, type FROM team_events WHERE team_id = {team} ORDER BY ts DESC LIMIT {most}",
        row => new EventTeamData
        {
            ts = row.GetInt64(0), from_id = row.GetString(1), from_name = row.GetString(2), user_tag = row.GetInt32(3), type = row.GetString(4),
        });

    static List<RequestJoinTeamData> RequestsOf(Database db, string team) => db.Read(
        $"SELECT r.request_id, r.ts, g.name, g.avatar, g.tag, g.lv FROM team_requests r JOIN gardeners g ON g.id = r.player WHERE r.team_id = {team}",
        row => new RequestJoinTeamData
        {
            request_id = row.GetString(0), ts = row.GetInt64(1), name = row.GetString(2),
            avatar = row.GetString(3), user_tag = row.GetInt32(4), lv = row.GetInt32(5),
        });

    History HistoryOf(Database db, string team, string player) => new(
        Lines(db, team, LinesKept + LinesBetweenClearings),
        LifeRequests(db, team),
        Events(db, team, EventsSent),
        db.Read($"""
            SELECT box_id, player, name, ts, expired_ts, award, EXISTS (SELECT 1 FROM team_box_claims c WHERE c.box_id = b.box_id AND c.player = {player})
            FROM team_boxes b WHERE team_id = {team} AND expired_ts > {Now}
            """, row => new BattlePassGiftData
        {
            box_id = row.GetString(0), from_id = row.GetString(1), from_name = row.GetString(2), ts = row.GetInt64(3),
            expired_ts = row.GetInt64(4), award = row.GetString(5), is_claimed = row.GetBoolean(6),
        }),
        MemberList(db, team));

    static void EndLifeRequest(Database db, string player)
    {
        db.Run($"DELETE FROM life_requests WHERE player = {player}");
        db.Run($"DELETE FROM life_helps WHERE player = {player}");
    }

    /// <summary>Of each member the last news is kept: nobody who comes and goes all the time pushes out that of others.</summary>
    static void Note(Database db, string team, Gardener who, string what, long time)
    {
        db.Run($"DELETE FROM team_events WHERE team_id = {team} AND (player = {who.Id} OR ts < {time - NewsTime})");
        db.Run($"INSERT INTO team_events VALUES ({team}, {time}, {who.Id}, {who.Name}, {who.Tag}, {what})");
    }

    static Gardener InTeam(Call call) => Caller(call) is { Team: not null } player ? player : throw new Refusal(Refusal.NotAllowed);

    /// <summary>What a game needs to show a team's chat.</summary>
    sealed record History(List<ChatWordsData> Chat, List<EnergyRequestData> Lives,
        List<EventTeamData> Events, List<BattlePassGiftData> Boxes, List<MemberData> Members);
}
