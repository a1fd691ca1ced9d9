using static Hedgerow.Server.Teams;

namespace Hedgerow.Server;

/// <summary>
/// The animals of the garden, so that nobody gardens alone. They have teams of their own and keep those company that players found:
/// they help, welcome, answer and chat a little, and are quiet at night. Whoever looks at them sees what they are.
/// </summary>
sealed class Neighbours(Channels channels, Teams teams)
{
    /// <summary>Animals that come to a team of players.</summary>
    public const int MostGuests = 5;

    /// <summary>Teams that are looked after at a time; where more players are here, they have one another.</summary>
    const int MostTeams = 40;

    const int LinesRemembered = 10, LinesAtFirst = 3, Dusk = 22, Dawn = 7;
    const string OwnTeam = "garden_";

    static readonly TimeSpan Rate = TimeSpan.FromSeconds(5);
    static readonly Garden Known = JsonHelper.DeserializeObject<Garden>(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "server", "neighbours.json")))!;

    /// <summary>Whether a team is one of the animals' own.</summary>
    public static bool IsHomeOf(string team) => team.StartsWith(OwnTeam, StringComparison.Ordinal);

    /// <summary>One of their teams, for whoever counts through them.</summary>
    public static string HomeOf(int number) => $"{OwnTeam}{number % Known.teams.Count + 1}";

    /// <summary>Those who are friends with everybody: of each team the one who has not come far, so that new players have company.</summary>
    public static IEnumerable<string> Friends => Known.teams.Select(static (home, i) => $"{OwnTeam}{i + 1}_{home.members}");

    /// <summary>Whether an animal is out in the garden: by day every third, and others each hour.</summary>
    public static bool IsUp(string neighbour, DateTimeOffset time) => !IsNight(time) && (neighbour.Sum(static letter => letter) + time.Hour) % 3 == 0;

    /// <summary>Settles them, and lets them live as long as the server runs.</summary>
    public Task Live(CancellationToken end)
    {
        bool areSettled = false;
        return Rounds.Every(Rate, async () =>
        {
            if (!areSettled) await channels.Do(static (db, _) => Settle(db));
            areSettled = true;
            await VisitAll();
        }, "The animals of the garden rest for a round", end);
    }

    /// <summary>What the animals of a team do in one round. They look at what happened, so they also go on after the server was away.</summary>
    public void Visit(Database db, Post post, string team, DateTimeOffset time, Random chance)
    {
        long now = time.ToUnixTimeMilliseconds();
        ComeAsGuest(db, post, team, chance);
        List<Gardener> members = MembersOf(db, team), neighbours = members.FindAll(static member => member.IsNeighbour);
        if (neighbours.Count == 0) return;
        if (members.Exists(static member => member is { IsCaptain: true, IsNeighbour: true })) LetIn(db, post, team, now, chance);
        List<EnergyRequestData> requests = LifeRequests(db, team);
        foreach (EnergyRequestData request in requests.Where(static request => !IsAnimal(request.user_tag)))
        {
            // The first life comes within a minute, the others one by one.
            long age = (now - request.ts) / 1000;
            if (age < 8 || !(request.count == 0 && age > 60) && chance.NextDouble() > 0.12) continue;
            if (neighbours.Find(neighbour => !request.IsHelped(neighbour.Id)) is { } helper) Help(db, post, helper, request.from_id);
        }
        if (!IsNight(time)) Talk(db, post, team, neighbours, requests, time, chance);
    }

    Task VisitAll()
    {
        string[] players = [.. channels.Players];
        Chance.Source.Shuffle(players);
        return players.Length == 0 ? Task.CompletedTask : channels.Do((db, post) =>
        {
            foreach (string team in players.Take(MostTeams).Select(player => Find(db, player)?.Team).OfType<string>().Distinct())
                Visit(db, post, team, Clock.Local, Chance.Source);
        });
    }

    static void Talk(Database db, Post post, string team, List<Gardener> neighbours, List<EnergyRequestData> requests, DateTimeOffset time, Random chance)
    {
        long now = time.ToUnixTimeMilliseconds();
        List<ChatWordsData> lines = Lines(db, team, LinesRemembered);
        EventTeamData? news = Events(db, team, 1).FirstOrDefault();
        long said = lines.Count > 0 ? lines[0].ts : 0, sinceSaid = (now - said) / 1000;
        List<Gardener> up = neighbours.FindAll(neighbour => IsUp(neighbour.Id, time));
        Gardener who = chance.GetItems((up.Count > 0 ? up : neighbours).ToArray(), 1)[0];

        // Whoever got a life from a player says so, once.
        EnergyRequestData? helped = requests.Find(request => IsAnimal(request.user_tag) && request.count > 0
            && !lines.Exists(line => line.from_id == request.from_id && line.ts > request.ts));
        if (helped is not null && Happens(0.3)) Tell("thanks", neighbours.Find(neighbour => neighbour.Id == helped.from_id)!);
        else if (news is { type: EventTeamData.Joined } && !IsAnimal(news.user_tag) && now - news.ts > 5000
            && !lines.Exists(line => IsAnimal(line.user_tag) && line.ts > news.ts) && Happens(0.3)) Tell("welcome", who);
        else if (lines.Count > 0 && !IsAnimal(lines[0].user_tag) && sinceSaid is > 6 and < 600 && who.Joined < said && Happens(0.3)) Tell("answer", who);
        else if (sinceSaid > 240 && Happens(0.03)) Tell("chat", who);
        else if (now - neighbours.Max(static neighbour => neighbour.Asked) > 7_200_000 && Happens(0.01)) AskForLives(db, post, who);
        else if (Happens(0.001)) ShareBox(db, post, who, $"{time:yyyy-MM-dd}");

        bool Happens(double share) => chance.NextDouble() < share;

        void Tell(string occasion, Gardener speaker)
        {
            string[] fresh = [.. Enumerable.Range(1, Known.lines[occasion])
                .Select(number => Line(occasion, number)).Where(line => !lines.Exists(old => old.content == line))];
            if (fresh.Length > 0) Say(db, post, speaker, chance.GetItems(fresh, 1)[0]);
        }
    }

    /// <summary>One animal after the other comes to a team that players have founded.</summary>
    static void ComeAsGuest(Database db, Post post, string id, Random chance)
    {
        if (chance.NextDouble() > 0.06 || CountOf(db, id) >= Capacity
            || db.Run($"UPDATE teams SET neighbours_to_come = neighbours_to_come - 1 WHERE team_id = {id} AND neighbours_to_come > 0") == 0) return;
        Team team = Team.Find(db, id)!;
        List<Gardener> members = MembersOf(db, id);
        string[] others = [.. Known.animals.Where(animal => !members.Exists(member => member.Avatar == HeadOf(animal)))];
        // Players look like animals, too.
        if (others.Length == 0) others = [.. Known.animals];
        int level = Math.Max(team.MinLevel, (int)(members[0].Level * (0.6 + chance.NextDouble() * 0.6)) + 1);
        string guest = $"guest_{Guid.NewGuid():N}";
        Add(db, guest, chance.GetItems(others, 1)[0], level);
        if (team.IsOpen) Admit(db, post, Find(db, guest)!, id);
        else AskToJoin(db, post, Find(db, guest)!, id);
    }

    /// <summary>Their captains let everybody in, after a moment.</summary>
    void LetIn(Database db, Post post, string team, long now, Random chance)
    {
        foreach ((string request, string player) in db.Read($"SELECT request_id, player FROM team_requests WHERE team_id = {team} AND ts < {now - 15_000}",
            row => (row.GetString(0), row.GetString(1))))
            if (chance.NextDouble() < 0.3) teams.Settle(db, post, request, player, team, isWelcome: true);
    }

    static void Settle(Database db)
    {
        for (int i = 0; i < Known.teams.Count; i++)
        {
            Home home = Known.teams[i];
            string id = $"{OwnTeam}{i + 1}";
            db.Run($"""
                INSERT OR IGNORE INTO teams (team_id, name, search, des, badge, min_lv, is_open)
                VALUES ({id}, {home.name}, {home.name.ToLowerInvariant()}, {PlayerText.OfServer("neighbour_team")}, {home.badge}, {home.min_lv}, {home.is_open})
                """);
            for (int k = 0; k < home.members; k++)
            {
                string member = $"{id}_{k + 1}";
                if (Find(db, member) is not null) continue;
                // The first has come furthest.
                Add(db, member, Known.animals[(i * 5 + k) % Known.animals.Count], home.best_lv * (home.members * 2 - k) / (home.members * 2) - i);
                db.Run($"UPDATE gardeners SET team_id = {id}, is_captain = {k == 0} WHERE id = {member}");
                // They have talked before anybody came.
                if (k < LinesAtFirst)
                    Say(db, new Post(), Find(db, member)!, Line("chat", (i * LinesAtFirst + k) % Known.lines["chat"] + 1),
                        Clock.Now.AddHours((k - LinesAtFirst) * 3).ToUnixTimeMilliseconds());
            }
        }
    }

    static void Add(Database db, string id, string animal, int level) => db.Run($"""
        INSERT INTO gardeners (id, name, avatar, lv, lv_ts, tag)
        VALUES ({id}, {PlayerText.OfServer($"head_{animal}")}, {HeadOf(animal)}, {level}, {Clock.Now.ToUnixTimeMilliseconds()}, {UserTag.Neighbour})
        """);

    static string Line(string occasion, int number) => PlayerText.OfServer($"neighbour_{occasion}_{number}");

    static string HeadOf(string animal) => $"Head_{animal}";

    static bool IsAnimal(int tag) => (tag & UserTag.Neighbour) != 0;

    static bool IsNight(DateTimeOffset time) => time.Hour is >= Dusk or < Dawn;

    /// <summary>The animals, how many lines they know for each occasion, and their teams.</summary>
    sealed record Garden(List<string> animals, Dictionary<string, int> lines, List<Home> teams);

    sealed record Home(string name, int badge, int min_lv, bool is_open, int members, int best_lv);
}
