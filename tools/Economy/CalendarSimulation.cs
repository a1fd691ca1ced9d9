/*
 * Plays one calendar day for a simulated player and hands out what letters, sign-in cards, wheels,
 * films and events give. SimulateDay lets the player act first, then adds the points won that day
 * to the Run of each open event and passes it to GiveRewards, which picks the rule for the event's
 * type. Progress is kept in the player's Runs, so a player's days must be simulated in order.
 * Calendar entries and competitors' medals are cached here for all players in plain dictionaries,
 * so an instance must be used by one thread at a time.
 */
using Hedgerow;
using Hedgerow.Server;

namespace Economy;

/// <summary>Simulates what the server's calendar gives a player on each day.</summary>
sealed class CalendarSimulation
{
    /// <summary>Goldfish and strawberries that a level adds to a collection.</summary>
    const int FishPerLevel = 10, BerriesPerLevel = 70;

    /// <summary>The number of animals in a player's team: as many as join a new team, or as the largest animal team has.</summary>
    const int SmallTeam = SimulatedPlayers.MaxInTeam, LargeTeam = 12;

    /// <summary>The number of different cup rooms, and of different teams.</summary>
    const int Rooms = 50;

    static readonly DateTimeOffset First = new(2026, 3, 2, 12, 0, 0, TimeSpan.Zero);

    readonly Calendar calendar = new();
    readonly SignInPlan cards = SignInPlan.Load();
    readonly LetterPlan letters = LetterPlan.Load();
    readonly Dictionary<DateTimeOffset, List<ActivityInfo>> entries = [];
    readonly Dictionary<(ActivityInfo Run, int Room, int Count), int[]> medals = [];

    /// <summary>Events of the calendar that give something but aren't simulated here.</summary>
    public HashSet<string> Unknown { get; } = [];

    /// <summary>Simulates one day of a player.</summary>
    public void SimulateDay(PlayerSimulation player, int day)
    {
        DateTimeOffset now = First.AddDays(player.FirstDay + day);
        // Players whose FirstDay + day agree share one list and thus the same entry objects, which
        // lets MedalsOf find its cached results again.
        if (!entries.TryGetValue(now, out List<ActivityInfo>? today)) entries[now] = today = calendar.On(now);
        player.EndTimedItems();
        int before = player.Points;
        bool playsToday = player.PlaysToday();
        // Letters arrive even if the player doesn't play today. A letter of day 0 comes on day 1.
        foreach (PlannedLetter letter in letters.letters) if (letter.day == day - 1) player.Take("letters", letter.awards);
        if (playsToday)
        {
            if (player.Level >= cards.limit_level) player.Take("cards", player.Pick(cards.On(now.ToUnixTimeSeconds() / 86400)));
            foreach (Activity_Wheel wheel in Open<Activity_Wheel>()) Spin(player, wheel);
            foreach (ActivityInfo_OldInfo gifts in Open<ActivityInfo_OldInfo>()) if (gifts.event_id == (int)EActivityType.FreeGift) WatchFilms(player, gifts);
            // Both arguments are worked out before any level is played, so an event that opens at
            // a level reached today doesn't help yet.
            player.PlayLevels(Open<Activity_ContinueVictory>().Any(), Open<Activity_RebornAds>().Sum(films => films.data_split_by_level[0].max_count));
            if (player.Level > ConfigUtil.ConfigSystemUnlockData["Page_Team"].UnlockLevelId) player.JoinTeam();
        }
        int won = player.Points - before;
        foreach (ActivityInfo entry in today)
        {
            // This compares the level after today's play, so an event unlocked today is credited
            // with all of today's points.
            if (player.Level < entry.limit_level) continue;
            // The cycling is part of the key so that each round of an event starts from nothing.
            // The flag is true only after day 1 and within 24 hours of the round's start.
            if (!player.Runs.TryGetValue((entry.event_id, entry.cycling), out Run? run))
                player.Runs[(entry.event_id, entry.cycling)] = run = new Run(day > 1 && now.ToUnixTimeSeconds() - entry.start_ts < 86400);
            run.Points += won;
            // The next simulated day is 24 hours later, so with a day or less left the run is
            // settled now.
            run.IsOver = entry.left_time <= 86400;
            // GiveRewards stands first because it must run even after the best reward was reached;
            // only the first such day is kept. Spare time is cut to whole days: 200000 seconds
            // give 2.
            if (GiveRewards(entry, player, run, won, playsToday) && run.DayOfBest is null)
                (run.DayOfBest, run.DaysToSpare) = (day, (int)(entry.left_time / 86400));
        }

        IEnumerable<T> Open<T>() where T : ActivityInfo => today.OfType<T>().Where(entry => player.Level >= entry.limit_level);
    }

    /// <summary>Gives a player the rewards of an event for one day, based on the points won on it.</summary>
    /// <returns>Whether the player has the event's best reward.</returns>
    bool GiveRewards(ActivityInfo entry, PlayerSimulation player, Run run, int won, bool playsToday)
    {
        switch (entry)
        {
            case Activity_BattlePass season:
                return AdvanceSeason(season, player, run);
            case Activity_Medal cup:
                return run.IsOver && run.Points > 0 && EndCup(cup, player, run);
            case Activity_CollectionBase collection:
                return Collect(collection, player, run, won);
            case Activity_TeamCollection treasure:
                return run.IsOver && OpenChests(treasure, player, run);
            case Activity_EndlessTreasure treasure:
                if (playsToday && run.Reached == 0) TakeFreeSteps(treasure, player, run);
                return false;
            // SimulateDay has already used some of these; naming the types keeps them out of
            // Unknown.
            case Activity_ContinueVictory or Activity_ShopSorting or AdPlacement or Activity_RebornGift or ActivityInfo_OldInfo or Activity_Wheel:
                return false;
            default:
                Unknown.Add($"{(EActivityType)entry.event_id}");
                return false;
        }
    }

    static bool AdvanceSeason(Activity_BattlePass season, PlayerSimulation player, Run run)
    {
        var road = new SeasonRoad(season.battlepass_config);
        List<ActivityBattlePassAwardConfigData> reached = [.. road.ReachedBy(run.Points, isFree: true)];
        // Reached counts the levels already paid: with 3 paid and 5 reached, only the fourth and
        // fifth are given.
        foreach (ActivityBattlePassAwardConfigData level in reached.Skip(run.Reached)) player.Take("season", level.award);
        run.Reached = reached.Count;
        return run.Reached == road.Free.Count;
    }

    bool EndCup(Activity_Medal cup, PlayerSimulation player, Run run)
    {
        // The player fills the last place in the room. With 40 points against 60, 50 and 40, the
        // rank is 3.
        run.Reached = PlaceAmong(MedalsOf(cup, player.Room, Hedgerow.Server.MedalCup.Places - 1), run.Points);
        string gift = cup.new_medal_award_config.final_awards["default"].Find(award => award.rank == run.Reached)?.award ?? "";
        player.Take("cup", gift);
        run.HasGift = gift.Length > 0;
        // A gift with gold counts as the best reward, whatever the rank.
        return gift.Contains("Gold=");
    }

    static bool Collect(Activity_CollectionBase collection, PlayerSimulation player, Run run, int won)
    {
        int found = collection is Activity_CollectionA ? FishPerLevel : BerriesPerLevel;
        var ladder = new CollectionLadder(collection.collection_config.collection_targets);
        // Points already include today's, so subtracting them gives the day's start. With 8
        // points, 3 of them new, and 10 fish each, this looks at the steps from 50 to 80 fish.
        foreach (CollectionStep step in ladder.Steps((run.Points - won) * found, run.Points * found).Where(step => step.IsFull))
        {
            player.Take("collection", step.Stage.award);
            run.Reached++;
        }
        return run.Points * found >= ladder.Length;
    }

    bool OpenChests(Activity_TeamCollection treasure, PlayerSimulation player, Run run)
    {
        // The remainder varies the team size by room, from SmallTeam to 11 others plus the player.
        // SmallTeam must stay below LargeTeam, or the divisor isn't positive.
        int[] gems = MedalsOf(treasure, player.Room, SmallTeam + player.Room % (LargeTeam - SmallTeam));
        // Chests open by the sum of the whole team, so a player without points gets them too; the
        // gift for the rank needs own points.
        List<ActivityTeamCollectionRoomLevel> chests = treasure.config
            .GetRoomLevel($"{Activity_TeamCollection.LevelOf(gems.Length + 1)}").FindAll(chest => chest.score <= run.Points + gems.Sum());
        foreach (ActivityTeamCollectionRoomLevel chest in chests) player.Take("team", chest.award);
        if (run.Points > 0)
            player.Take("team", treasure.config.final_awards["default"].Find(award => award.rank == PlaceAmong(gems, run.Points))?.award ?? "");
        run.Reached = chests.Count;
        return chests.Count == treasure.config.GetRoomLevel("1").Count;
    }

    static void TakeFreeSteps(Activity_EndlessTreasure treasure, PlayerSimulation player, Run run)
    {
        // GiveRewards calls this only while Reached is 0, so this keeps the steps from being given
        // again.
        run.Reached = 1;
        // Stops at the first step that must be bought; free steps behind it aren't given.
        foreach (AwardBoxBaseData step in treasure.config.TakeWhile(step => step.iap_name.Length == 0).SelectMany(step => step.ClientAward))
            player.Take("treasure", step.award);
    }

    /// <summary>Returns the player's rank. In a tie, the player comes first.</summary>
    static int PlaceAmong(int[] others, int points) => 1 + others.Count(each => each > points);

    /// <summary>Returns the final medals of each animal in a room or team.</summary>
    int[] MedalsOf(ActivityInfo run, int room, int count)
    {
        // Players in the same room share this array, so callers must not change it.
        if (medals.TryGetValue((run, room, count), out int[]? won)) return won;
        DateTimeOffset start = DateTimeOffset.FromUnixTimeSeconds(run.start_ts), end = DateTimeOffset.FromUnixTimeSeconds(run.end_ts);
        // Rooms 3 and 53 meet the same animals. For a team in cycle 7 both give 7003; the
        // remainder stays below 1000, so cycles don't overlap.
        IEnumerable<SimulatedCompetitor> animals = run is Activity_Medal
            ? Hedgerow.Server.MedalCup.AnimalsOf(run.cycling, room % Rooms, count)
            : SimulatedCompetitor.Of(run.cycling * 1000 + room % Rooms, count);
        return medals[(run, room, count)] = [.. animals.Select(animal => animal.Medals(start, end))];
    }

    static void Spin(PlayerSimulation player, Activity_Wheel wheel)
    {
        for (int turn = 0; turn < wheel.day_max_count; turn++)
        {
            if (!player.TakesFilm) return;
            // Turns beyond the list repeat its last entry: with 3 entries, turn 5 uses index 2.
            SpinConfig places = wheel.spin_config[Math.Min(turn, wheel.spin_config.Count - 1)];
            // The index drawn from the weights selects the award, so both lists need the same
            // length and order.
            player.Take("wheel", places.award.Split('&')[Util.WeightToRandom([.. places.weight.Split('&').Select(int.Parse)])]);
        }
    }

    /// <summary>Simulates the films that give coins. Those that give lives don't count, because lives rarely run out.</summary>
    static void WatchFilms(PlayerSimulation player, ActivityInfo_OldInfo gifts)
    {
        // The gift package comes on exactly one film, so a player who stops earlier misses it.
        for (int film = 1; film <= gifts.limit_video_gold; film++)
        {
            if (!player.TakesFilm) return;
            player.Take("films", gifts.award_video_get_gold);
            if (film == gifts.limit_gift_package) player.Take("films", gifts.gift_package_content);
        }
    }
}
