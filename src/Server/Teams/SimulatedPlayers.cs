using System.Text.Json.Serialization;
using static Hedgerow.Server.ReportLimits;
using static Hedgerow.Server.Teams;

namespace Hedgerow.Server;

/// <summary>
/// Simulated team members: the animals of the garden, so that no player is alone. They have their own teams and also join those of players.
/// They win levels, give lives, welcome new members, answer and chat a little, and are quiet at night. Players can see that they are animals.
/// </summary>
sealed class SimulatedPlayers(Channels channels, Teams teams)
{
    /// <summary>The number of animals that join a team that players have founded.</summary>
    public const int MaxInTeam = 5;

    /// <summary>The maximum number of teams that are visited per round. If more players are online, they have each other.</summary>
    const int MaxTeams = 40;

    const int LinesRemembered = 10, LinesAtFirst = 3, Dusk = 22, Dawn = 7;

    /// <summary>The number of levels that the slowest and the fastest animals win per week. Players who win one or two a day overtake most of them.</summary>
    const double MinPace = 1, MaxPace = 12;

    const double MillisecondsPerWeek = 7 * 86_400_000;

    const string OwnTeam = "garden_";

    /// <summary>The prefix of the ids of animals that join the teams of players.</summary>
    public const string Guest = "guest_";

    static readonly TimeSpan Rate = TimeSpan.FromSeconds(5);
    static readonly string Animals = Path.Combine(AppContext.BaseDirectory, "server", "neighbours.json");
    static readonly Garden Known =
        JsonHelper.DeserializeObject(File.ReadAllText(Animals), typeof(Garden), maxInvalidValues: 0)
            is Garden { animals: not null, lines: not null, teams: not null } garden
            ? garden : throw new InvalidDataException($"{Animals} must contain valid animals, lines and teams");

    /// <summary>Whether a team is one of the animals' own.</summary>
    public static bool IsHomeOf(string team) => team.StartsWith(OwnTeam, StringComparison.Ordinal);

    /// <summary>The id of one of their teams, or empty if the operator has removed them. The number can be larger than the number of teams.</summary>
    public static string HomeOf(int number) => Known.teams.Count > 0 ? $"{OwnTeam}{number % Known.teams.Count + 1}" : "";

    /// <summary>The animals that are friends with every player: the last one of each team. At first, these have the lowest levels,
    /// so that new players have company.</summary>
    public static IEnumerable<string> Friends => Known.teams.Select(static (home, i) => $"{OwnTeam}{i + 1}_{home.members}");

    /// <summary>Whether an animal is online. During the day a third of them are, and different ones every hour.</summary>
    public static bool IsOnline(string animal, DateTimeOffset time) => !IsNight(time) && (animal.Sum(static letter => letter) + time.Hour) % 3 == 0;

    /// <summary>Creates the animals and their teams, and runs them until the server ends.</summary>
    public Task Live(CancellationToken end)
    {
        bool areSettled = false;
        return PeriodicWork.Every(Rate, async () =>
        {
            if (!areSettled) await channels.Do(static (db, _) => CreatePlayers(db));
            areSettled = true;
            // Players also ask to join these teams while none of their members are online.
            for (int i = 0; i < Known.teams.Count; i++) await channels.Do((db, outbox) =>
            {
                long now = Clock.Now.ToUnixTimeMilliseconds();
                WinLevels(db, HomeOf(i), now);
                AcceptRequests(db, outbox, HomeOf(i), now);
            });
            await VisitAll();
        }, "The update of the simulated players failed", end);
    }

    /// <summary>Runs one round for the animals of a team. They react to stored events, so they continue after a restart of the server.</summary>
    public void Visit(Database db, Outbox outbox, string team, DateTimeOffset time, Random random)
    {
        long now = time.ToUnixTimeMilliseconds();
        JoinTeam(db, outbox, team, random);
        WinLevels(db, team, now);
        List<PlayerRecord> members = MembersOf(db, team), animals = members.FindAll(static member => member.IsSimulated);
        if (animals.Count == 0) return;
        if (members.Exists(static member => member is { IsCaptain: true, IsSimulated: true })) AcceptRequests(db, outbox, team, now);
        List<EnergyRequestData> requests = LifeRequests(db, team);
        foreach (EnergyRequestData request in requests.Where(static request => !IsSimulated(request.user_tag)))
        {
            // Give the first life within about a minute, and the others one by one.
            long age = (now - StoredTime.Past(request.ts, now)) / 1000;
            if (age < 8 || !(request.count == 0 && age > 60) && random.NextDouble() > 0.12) continue;
            if (animals.Find(animal => !request.IsHelped(animal.Id)) is { } helper) Help(db, outbox, helper, request.from_id);
        }
        if (!IsNight(time)) Talk(db, outbox, team, animals, requests, time, random);
    }

    /// <summary>Updates the levels of the animals in a team. They start again after the last level, so that every player, even after years,
    /// has some animals ahead and others behind. In a team with players, they stay there, because the score of the team would drop.</summary>
    static void WinLevels(Database db, string team, long now)
    {
        List<PlayerRecord> members = MembersOf(db, team);
        bool canStartAgain = members.TrueForAll(static member => member.IsSimulated);
        foreach (PlayerRecord animal in members.Where(static member => member.IsSimulated))
        {
            (int level, long since) = LevelAt(animal, now, canStartAgain);
            if (level != animal.Level) db.Run($"UPDATE gardeners SET lv = {level}, lv_ts = {since} WHERE id = {animal.Id}");
        }
    }

    /// <summary>The level of an animal at a given time. Each animal has its own pace.
    /// The same time always brings the same level, also if the clock goes back.</summary>
    static (int Level, long Since) LevelAt(PlayerRecord animal, long now, bool canStartAgain)
    {
        var habits = new Random(animal.Id.Aggregate(0, static (seed, letter) => seed * 31 + letter));
        double weeksPerLevel = 1 / (MinPace + (MaxPace - MinPace) * habits.NextDouble()), start = habits.NextDouble();
        int before = WonUntil(animal.LevelSince) - (animal.Level - 1);
        if (!canStartAgain) now = Math.Clamp(now, TimeOf(before), TimeOf(before + TopLevel - 1));
        int level = (WonUntil(now) - before) % TopLevel;
        return ((level + TopLevel) % TopLevel + 1, now);

        int WonUntil(long time) => (int)Math.Floor(time / MillisecondsPerWeek / weeksPerLevel + start);
        long TimeOf(int win) => (long)((win - start) * weeksPerLevel * MillisecondsPerWeek) + 1;
    }

    /// <summary>Visits the teams of some players who are online, one after another. All at once would make everybody wait.</summary>
    async Task VisitAll()
    {
        var visited = new HashSet<string>();
        foreach (string player in channels.SomePlayers(MaxTeams)) await channels.Do((db, outbox) =>
        {
            if (Find(db, player)?.Team is { } team && visited.Add(team)) Visit(db, outbox, team, Clock.Local, Chance.Source);
        });
    }

    static void Talk(Database db, Outbox outbox, string team, List<PlayerRecord> animals, List<EnergyRequestData> requests, DateTimeOffset time, Random random)
    {
        long now = time.ToUnixTimeMilliseconds();
        List<ChatWordsData> lines = Lines(db, team, LinesRemembered);
        lines.ForEach(line => line.ts = StoredTime.Past(line.ts, now));
        EventTeamData? news = Events(db, team, 1).FirstOrDefault();
        long said = lines.Count > 0 ? lines[0].ts : 0, sinceSaid = (now - said) / 1000;
        List<PlayerRecord> online = animals.FindAll(animal => IsOnline(animal.Id, time));
        PlayerRecord who = random.GetItems((online.Count > 0 ? online : animals).ToArray(), 1)[0];

        // An animal that got a life from a player says thanks, once.
        EnergyRequestData? helped = requests.Find(request => IsSimulated(request.user_tag) && request.count > 0
            && !lines.Exists(line => line.from_id == request.from_id && line.ts > StoredTime.Past(request.ts, now)));
        if (helped is not null && Happens(0.3)) Post(Occasion.thanks, animals.Find(animal => animal.Id == helped.from_id)!);
        else if (news is { type: EventTeamData.Joined } && !IsSimulated(news.user_tag) && now - news.ts > 5000
            && !lines.Exists(line => IsSimulated(line.user_tag) && line.ts > news.ts) && Happens(0.3)) Post(Occasion.welcome, who);
        else if (lines.Count > 0 && !IsSimulated(lines[0].user_tag) && sinceSaid is > 6 and < 600 && who.Joined < said && Happens(0.3))
            Post(Occasion.answer, who);
        else if (sinceSaid > 240 && Happens(0.03)) Post(Occasion.chat, who);
        else if (now - animals.Max(static animal => animal.Asked) > 7_200_000 && Happens(0.01)) AskForLives(db, outbox, who);
        else if (Happens(0.001)) ShareBox(db, outbox, who, $"{time:yyyy-MM-dd}");

        bool Happens(double share) => random.NextDouble() < share;

        void Post(Occasion occasion, PlayerRecord speaker)
        {
            string[] fresh = [.. Enumerable.Range(1, Known.lines[occasion])
                .Select(number => Line(occasion, number)).Where(line => !lines.Exists(old => old.content == line))];
            if (fresh.Length > 0) Say(db, outbox, speaker, random.GetItems(fresh, 1)[0]);
        }
    }

    /// <summary>Now and then lets another animal join a team that players have founded.</summary>
    void JoinTeam(Database db, Outbox outbox, string id, Random random)
    {
        if (Known.animals.Count == 0 || random.NextDouble() > 0.06 || CountOf(db, id) >= TeamData.MaxMembers
            || db.Run($"UPDATE teams SET neighbours_to_come = neighbours_to_come - 1 WHERE team_id = {id} AND neighbours_to_come > 0") == 0) return;
        Team team = Team.Find(db, id)!;
        List<PlayerRecord> members = MembersOf(db, id);
        string[] others = [.. Known.animals.Where(animal => !members.Exists(member => member.Avatar == HeadOf(animal)))];
        // Players can look like animals too, so all avatars may be in use.
        if (others.Length == 0) others = [.. Known.animals];
        int level = Math.Clamp((int)(members[0].Level * (0.6 + random.NextDouble() * 0.6)) + 1, Math.Min(team.MinLevel, TopLevel), TopLevel);
        string newcomer = $"{Guest}{Guid.NewGuid():N}";
        Add(db, newcomer, random.GetItems(others, 1)[0], level);
        if (team.IsOpen) teams.Admit(db, outbox, Find(db, newcomer)!, id);
        else AskToJoin(db, outbox, Find(db, newcomer)!, id);
    }

    /// <summary>Accepts the requests to join a team whose captain is an animal, after a short time.</summary>
    void AcceptRequests(Database db, Outbox outbox, string team, long now)
    {
        foreach (string player in db.Read(
            $"SELECT player FROM team_requests WHERE team_id = {team} AND ts NOT BETWEEN {now - 15_000} AND {now} ORDER BY ts",
            static row => row.GetString(0))) teams.ApplyAnswer(db, outbox, player, team, isWelcome: true);
    }

    static void CreatePlayers(Database db)
    {
        for (int i = 0; i < Known.teams.Count; i++)
        {
            Home home = Known.teams[i];
            string id = $"{OwnTeam}{i + 1}";
            db.Run($"""
                INSERT OR IGNORE INTO teams (team_id, name, search, des, badge, min_lv, is_open)
                VALUES
                    ({id}, {home.name}, {home.name.ToLowerInvariant()}, {PlayerText.CreateServerText("neighbour_team")},
                    {home.badge}, {home.min_lv}, {home.is_open})
                """);
            for (int k = 0; k < home.members; k++)
            {
                string member = $"{id}_{k + 1}";
                if (Find(db, member) is not null) continue;
                // The first animal has the highest level.
                Add(db, member, Known.animals[(i * 5 + k) % Known.animals.Count], home.best_lv * (home.members * 2 - k) / (home.members * 2) - i);
                db.Run($"UPDATE gardeners SET team_id = {id}, is_captain = {k == 0} WHERE id = {member}");
                // Create some earlier chat lines, so that new players don't find an empty chat.
                if (k < LinesAtFirst)
                    Say(db, new Outbox(), Find(db, member)!, Line(Occasion.chat, (i * LinesAtFirst + k) % Known.lines[Occasion.chat] + 1),
                        Clock.Now.AddHours((k - LinesAtFirst) * 3).ToUnixTimeMilliseconds());
            }
        }
    }

    static void Add(Database db, string id, string animal, int level) => db.Run($"""
        INSERT INTO gardeners (id, name, avatar, lv, lv_ts, tag)
        VALUES ({id}, {PlayerText.CreateServerText($"head_{animal}")}, {HeadOf(animal)}, {level}, {Clock.Now.ToUnixTimeMilliseconds()}, {UserTag.Simulated})
        """);

    static string Line(Occasion occasion, int number) => PlayerText.CreateServerText($"neighbour_{occasion}_{number}");

    static string HeadOf(string animal) => $"Head_{animal}";

    static bool IsSimulated(int tag) => (tag & UserTag.Simulated) != 0;

    static bool IsNight(DateTimeOffset time) => time.Hour is >= Dusk or < Dawn;

    /// <summary>When animals write in the chat, as named in the file and in the keys of the texts.</summary>
    enum Occasion { chat, welcome, answer, thanks }

    /// <summary>The animals, the number of their chat lines for each occasion, and their teams.</summary>
    [JsonUnmappedMemberHandling(JsonUnmappedMemberHandling.Disallow)]
    sealed record Garden(List<string> animals, Dictionary<Occasion, int> lines, List<Home> teams);

    [JsonUnmappedMemberHandling(JsonUnmappedMemberHandling.Disallow)]
    sealed record Home(string name, int badge, int min_lv, bool is_open, int members, int best_lv);
}
