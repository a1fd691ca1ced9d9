/*
 * Turns the server's calendar into gifts for simulated players, one day at a time. Live looks up
 * the day's entries, hands over letters, lets a player who is present take a card, spin, watch
 * films and play, and then credits the points won to the events open at the player's level. Bring
 * passes an event to the method that knows its rules, which pays through Gardener.Take and keeps
 * the progress in the player's Run. Call Live with ascending days, because runs build up from one
 * day to the next.
 */
using Hedgerow;
using Hedgerow.Server;

namespace Economy;

/// <summary>What the server's calendar brings a player on each day.</summary>
sealed class Days
{
    /// <summary>Goldfish and strawberries for a collection that a level brings.</summary>
    const int FishEachLevel = 10, BerriesEachLevel = 70;

    /// <summary>Animals of a player's team: as many as come to a new one, or as are in the largest of their own.</summary>
    const int SmallTeam = Neighbours.MostGuests, LargeTeam = 12;

    /// <summary>Different rooms of a cup, and different teams.</summary>
    const int Rooms = 50;

    /// <summary>
    /// A player's FirstDay, from 0 to 27, and the day number are added to this, so the calendar is
    /// always asked about noon UTC.
    /// </summary>
    static readonly DateTimeOffset First = new(2026, 3, 2, 12, 0, 0, TimeSpan.Zero);

    readonly Calendar calendar = new();
    readonly SignInPlan cards = SignInPlan.Load();
    readonly LetterPlan post = LetterPlan.Load();
    readonly Dictionary<DateTimeOffset, List<ActivityInfo>> entries = [];
    readonly Dictionary<(ActivityInfo Run, int Room, int Count), int[]> medals = [];

    /// <summary>Events of the calendar that bring something, but are not reckoned with here.</summary>
    public HashSet<string> Unknown { get; } = [];

    /// <summary>Lets a player live through a day.</summary>
    public void Live(Gardener player, int day)
    {
        DateTimeOffset now = First.AddDays(player.FirstDay + day);
        // Players who start on different days still meet on the same date, so the entries are kept
        // and shared. The medals cache relies on this too, as its key contains the entry.
        if (!entries.TryGetValue(now, out List<ActivityInfo>? today)) entries[now] = today = calendar.On(now);
        int before = player.Points;
        bool isThere = player.IsThere();
        // A letter planned for day 0 arrives on day 1. It comes even when the player stays away.
        foreach (PlannedLetter letter in post.letters) if (letter.day == day - 1) player.Take("letters", letter.awards);
        if (isThere)
        {
            if (player.Level >= cards.limit_level) player.Take("cards", player.Pick(cards.On(now.ToUnixTimeSeconds() / 86400)));
            foreach (Activity_Wheel wheel in Open<Activity_Wheel>()) Spin(player, wheel);
            foreach (ActivityInfo_OldInfo gifts in Open<ActivityInfo_OldInfo>()) if (gifts.event_id == (int)EActivityType.FreeGift) WatchFilms(player, gifts);
            // Both arguments are worked out before the first level is played. An event that
            // unlocks through today's wins therefore brings no streak or films yet, though the
            // loop below already counts today's points for it.
            player.PlayLevels(Open<Activity_ContinueVictory>().Any(), Open<Activity_RebornAds>().Sum(films => films.data_split_by_level[0].max_count));
            if (player.Level > ConfigUtil.ConfigSystemUnlockData["Page_Team"].UnlockLevelId) player.JoinTeam();
        }
        int won = player.Points - before;
        foreach (ActivityInfo entry in today)
        {
            if (player.Level < entry.limit_level) continue;
            // The flag is true only if the run began less than 86400 seconds before the player
            // first met it, and not on the player's first day. Joining later, or unlocking the
            // event halfway, leaves it false for good.
            if (!player.Runs.TryGetValue((entry.event_id, entry.cycling), out Run? run))
                player.Runs[(entry.event_id, entry.cycling)] = run = new Run(day > 1 && now.ToUnixTimeSeconds() - entry.start_ts < 86400);
            // The points and IsOver must be up to date before Bring, which reads both.
            run.Points += won;
            run.IsOver = entry.left_time <= 86400;
            // Bring comes first in the condition so that it still pays on days after the best was
            // reached. Only the first such day is kept: with 216000 seconds left, DaysToSpare
            // becomes 2.
            if (Bring(entry, player, run, won, isThere) && run.DayOfBest is null)
                (run.DayOfBest, run.DaysToSpare) = (day, (int)(entry.left_time / 86400));
        }

        IEnumerable<T> Open<T>() where T : ActivityInfo => today.OfType<T>().Where(entry => player.Level >= entry.limit_level);
    }

    /// <summary>Gives a player what a run of an event brings on this day, after as many points as were won on it.</summary>
    /// <returns>Whether the player has its best.</returns>
    bool Bring(ActivityInfo entry, Gardener player, Run run, int won, bool isThere)
    {
        switch (entry)
        {
            case Activity_BattlePass season:
                return GoAlong(season, player, run);
            case Activity_Medal cup:
                // Without a single point the cup is never ended, so Reached stays 0 and no place
                // is taken.
                return run.IsOver && run.Points > 0 && EndCup(cup, player, run);
            case Activity_CollectionBase collection:
                return Collect(collection, player, run, won);
            case Activity_TeamCollection treasure:
                return run.IsOver && OpenChests(treasure, player, run);
            case Activity_EndlessTreasure treasure:
                if (isThere && run.Reached == 0) TakeFreeSteps(treasure, player, run);
                return false;
            // These bring nothing through a run. They are listed so that they don't end up in
            // Unknown.
            case Activity_ContinueVictory or Activity_ShopSorting or AdPlacement or Activity_RebornGift or ActivityInfo_OldInfo or Activity_Wheel:
                return false;
            default:
                Unknown.Add($"{(EActivityType)entry.event_id}");
                return false;
        }
    }

    static bool GoAlong(Activity_BattlePass season, Gardener player, Run run)
    {
        var road = new SeasonRoad(season.battlepass_config);
        List<ActivityBattlePassAwardConfigData> reached = [.. road.ReachedBy(run.Points, isFree: true)];
        // Reached holds how many free levels were paid before. If it was 3 and the points now
        // reach 5, only the fourth and fifth are paid.
        foreach (ActivityBattlePassAwardConfigData level in reached.Skip(run.Reached)) player.Take("season", level.award);
        run.Reached = reached.Count;
        return run.Reached == road.Free.Count;
    }

    bool EndCup(Activity_Medal cup, Gardener player, Run run)
    {
        // The player fills the last place of the room. With 50 points against 80, 60 and 50, two
        // are ahead, so the place is 3.
        run.Reached = PlaceAmong(MedalsOf(cup, player.Room, Hedgerow.Server.MedalCup.Places - 1), run.Points);
        string gift = cup.new_medal_award_config.final_awards["default"].Find(award => award.rank == run.Reached)?.award ?? "";
        player.Take("cup", gift);
        run.HasGift = gift.Length > 0;
        // Only a gift with coins counts as the best here, while HasGift accepts any gift.
        return gift.Contains("Gold=");
    }

    static bool Collect(Activity_CollectionBase collection, Gardener player, Run run, int won)
    {
        int found = collection is Activity_CollectionA ? FishEachLevel : BerriesEachLevel;
        var ladder = new CollectionLadder(collection.collection_config.collection_targets);
        // run.Points already includes today's, so subtracting won gives yesterday's total. With 12
        // points, 3 of them new, and 10 goldfish each, the steps run from 90 to 120, and no stage
        // is paid twice.
        foreach (CollectionStep step in ladder.Steps((run.Points - won) * found, run.Points * found).Where(step => step.IsFull))
        {
            player.Take("collection", step.Stage.award);
            run.Reached++;
        }
        return run.Points * found >= ladder.Length;
    }

    bool OpenChests(Activity_TeamCollection treasure, Gardener player, Run run)
    {
        // The room number also sets the size of the team: from SmallTeam to LargeTeam - 1 others,
        // plus the player. SmallTeam must stay below LargeTeam.
        int[] gems = MedalsOf(treasure, player.Room, SmallTeam + player.Room % (LargeTeam - SmallTeam));
        List<ActivityTeamCollectionRoomLevel> chests = treasure.config
            .GetRoomLevel($"{Hedgerow.Server.TeamTreasure.LevelOf(gems.Length + 1)}").FindAll(chest => chest.score <= run.Points + gems.Sum());
        foreach (ActivityTeamCollectionRoomLevel chest in chests) player.Take("team", chest.award);
        // The chests open for the whole team's score, but a place in the team needs points of the
        // player's own.
        if (run.Points > 0)
            player.Take("team", treasure.config.final_awards["default"].Find(award => award.rank == PlaceAmong(gems, run.Points))?.award ?? "");
        run.Reached = chests.Count;
        return chests.Count == treasure.config.GetRoomLevel("1").Count;
    }

    static void TakeFreeSteps(Activity_EndlessTreasure treasure, Gardener player, Run run)
    {
        // Marks the run as done, so that the free steps are taken once and not on each day of
        // play.
        run.Reached = 1;
        // Stops at the first step that has an iap_name; free steps behind it are out of reach.
        foreach (AwardBoxBaseData step in treasure.config.TakeWhile(step => step.iap_name.Length == 0).SelectMany(step => step.ClientAward))
            player.Take("treasure", step.award);
    }

    /// <summary>Among equals the player comes first.</summary>
    static int PlaceAmong(int[] others, int points) => 1 + others.Count(each => each > points);

    /// <summary>What the animals of a room or a team win until the end.</summary>
    int[] MedalsOf(ActivityInfo run, int room, int count)
    {
        if (medals.TryGetValue((run, room, count), out int[]? won)) return won;
        DateTimeOffset start = DateTimeOffset.FromUnixTimeSeconds(run.start_ts), end = DateTimeOffset.FromUnixTimeSeconds(run.end_ts);
        // The seed depends on the run and on the room modulo 50: run 3 and room 123 give 3023. The
        // same group thus returns the same medals, and a new run brings other animals.
        return medals[(run, room, count)] = [.. CupNeighbour.Of(run.cycling * 1000 + room % Rooms, count).Select(animal => animal.Medals(start, end))];
    }

    static void Spin(Gardener player, Activity_Wheel wheel)
    {
        for (int turn = 0; turn < wheel.day_max_count; turn++)
        {
            // TakesFilm draws a new random number at each read, so every turn is a fresh decision,
            // and the first refusal ends the day's spins.
            if (!player.TakesFilm) return;
            // Turns beyond the last configuration repeat it: with three of them, the fifth turn
            // uses index 2.
            SpinConfig places = wheel.spin_config[Math.Min(turn, wheel.spin_config.Count - 1)];
            // The weights and the awards are parallel lists, as the index drawn from one picks
            // from the other.
            player.Take("wheel", places.award.Split('&')[Util.WeightToRandom([.. places.weight.Split('&').Select(int.Parse)])]);
        }
    }

    /// <summary>Lives are rarely missing: the films are those for coins.</summary>
    static void WatchFilms(Gardener player, ActivityInfo_OldInfo gifts)
    {
        for (int film = 1; film <= gifts.limit_video_gold; film++)
        {
            if (!player.TakesFilm) return;
            player.Take("films", gifts.award_video_get_gold);
            // The package comes once a day, on top of the coins, when the film with exactly this
            // number has been watched.
            if (film == gifts.limit_gift_package) player.Take("films", gifts.gift_package_content);
        }
    }
}
