using Hedgerow;
using Hedgerow.Server;

namespace Economy;

/// <summary>What the server's calendar brings a player on each day.</summary>
sealed class Days
{
    /// <summary>Places among the ten of a cup that such a player reaches.</summary>
    const int BestRank = 3, WorstRank = 10;

    /// <summary>Goldfish and strawberries for a collection that a level brings.</summary>
    const int FishEachLevel = 9, BerriesEachLevel = 70;

    /// <summary>How much of a team's score comes from the others, beside one that the player brings.</summary>
    const int OthersInTeam = 2;

    static readonly DateTimeOffset First = new(2026, 3, 2, 12, 0, 0, TimeSpan.Zero);

    readonly Calendar calendar = new();
    readonly SignInPlan cards = SignInPlan.Load();
    readonly LetterPlan post = LetterPlan.Load();

    /// <summary>Events of the calendar that bring something, but are not reckoned with here.</summary>
    public HashSet<string> Unknown { get; } = [];

    /// <summary>Lets a player live through a day.</summary>
    /// <param name="progress">What the player has reached in each run of an event.</param>
    public void Live(Gardener player, int day, Dictionary<(int Event, int Run), int> progress)
    {
        DateTimeOffset now = First.AddDays(day);
        int before = player.Points;
        player.PlayLevels();
        foreach (PlannedLetter letter in post.letters) if (letter.day == day - 1) player.Take("letters", letter.awards);
        if (player.Level >= cards.limit_level && player.TakesGift) player.Take("cards", player.Pick(cards.On(now.ToUnixTimeSeconds() / 86400)));
        foreach (ActivityInfo entry in calendar.On(now))
        {
            if (player.Level < entry.limit_level) continue;
            (int, int) run = (entry.event_id, entry.cycling);
            int reached = progress.GetValueOrDefault(run), points = reached + player.Points - before;
            progress[run] = points;
            switch (entry)
            {
                case Activity_Wheel wheel:
                    Spin(player, wheel);
                    break;
                case ActivityInfo_OldInfo { event_id: (int)EActivityType.FreeGift } gifts:
                    WatchFilms(player, gifts);
                    break;
                case Activity_BattlePass season:
                    var road = new SeasonRoad(season.battlepass_config);
                    foreach (ActivityBattlePassAwardConfigData level in road.ReachedBy(points, isFree: true).Skip(reached == 0 ? 0 : road.ReachedBy(reached, isFree: true).Count())) player.Take("season", level.award);
                    break;
                case Activity_Medal cup when entry.left_time <= 86400:
                    int rank = player.Pick(Enumerable.Range(BestRank, WorstRank - BestRank + 1).ToArray());
                    player.Take("cup", cup.new_medal_award_config.final_awards["default"].Find(award => award.rank == rank)?.award ?? "");
                    break;
                case Activity_CollectionBase collection:
                    int found = collection is Activity_CollectionA ? FishEachLevel : BerriesEachLevel;
                    foreach (CollectionStep step in new CollectionLadder(collection.collection_config.collection_targets).Steps(reached * found, points * found))
                        if (step.IsFull) player.Take("collection", step.Stage.award);
                    break;
                case Activity_TeamCollection treasure when entry.left_time <= 86400 && player.TakesGift:
                    foreach (ActivityTeamCollectionRoomLevel box in treasure.config.GetRoomLevel("1"))
                        if (box.score <= points * (1 + OthersInTeam)) player.Take("team", box.award);
                    player.Take("team", player.Pick(treasure.config.final_awards["default"]).award);
                    break;
                case Activity_EndlessTreasure treasure when reached == 0:
                    foreach (AwardBoxBaseData gift in treasure.config.TakeWhile(step => step.iap_name.Length == 0).SelectMany(step => step.ClientAward)) player.Take("treasure", gift.award);
                    break;
                case Activity_Medal or Activity_TeamCollection or Activity_EndlessTreasure or Activity_ContinueVictory or Activity_ShopSorting or AdPlacement or Activity_RebornGift or ActivityInfo_OldInfo:
                    break;
                default:
                    Unknown.Add($"{(EActivityType)entry.event_id}");
                    break;
            }
        }
    }

    static void Spin(Gardener player, Activity_Wheel wheel)
    {
        for (int turn = 0; turn < wheel.day_max_count; turn++)
        {
            if (!player.TakesGift) continue;
            SpinConfig places = wheel.spin_config[Math.Min(turn, wheel.spin_config.Count - 1)];
            player.Take("wheel", places.award.Split('&')[Util.WeightToRandom([.. places.weight.Split('&').Select(int.Parse)])]);
        }
    }

    static void WatchFilms(Gardener player, ActivityInfo_OldInfo gifts)
    {
        int films = 0;
        for (int i = 0; i < gifts.limit_video_gold; i++)
        {
            if (!player.TakesGift) continue;
            player.Take("films", gifts.award_video_get_gold);
            films++;
        }
        // Lives are rarely missing: one film a day brings some.
        if (player.TakesGift && ++films >= gifts.limit_gift_package) player.Take("films", gifts.gift_package_content);
    }
}
