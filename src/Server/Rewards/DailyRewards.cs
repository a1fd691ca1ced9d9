namespace Hedgerow.Server;

/// <summary>The daily rewards: cards for signing in, and films that bring lives and coins.</summary>
sealed class DailyRewards(Store store, Calendar calendar)
{
    /// <summary>The maximum length of the id that a game gives to a film.</summary>
    const int MaxNumberLength = 64;

    readonly SignInPlan plan = SignInPlan.Load();

    public void AddTo(GameServer server)
    {
        server.Answer<Proto_GetSignInReq, Proto_GetSignInResp>(SignIn);
        server.Answer<Proto_AdsAwardReq, Proto_AdsAwardResp>(GiveForFilm);
        calendar.Fill<ActivityInfo_OldInfo>(EActivityType.FreeGift, (db, player, gifts) =>
        {
            gifts.day = Clock.Today;
            (gifts.count_video_energy, gifts.count_video_gold) = FilmsOf(db, player, gifts.day);
            gifts.gift_package_received = gifts.count_video_energy + gifts.count_video_gold >= gifts.limit_gift_package ? 1 : 0;
            gifts.time_to_next_reset = (long)(Clock.Tomorrow - Clock.Now).TotalSeconds;
        });
        calendar.Fill<Activity_Wheel>(EActivityType.Wheel, (db, player, wheel) => wheel.total_paid = Shop.PurchasesOf(db, player).Paid);
    }

    /// <summary>Returns the cards and records the day on which the player takes them. Only the game knows which one is turned over.</summary>
    Task<Proto_GetSignInResp> SignIn(Proto_GetSignInReq request) => store.Do<Proto_GetSignInResp>(db =>
    {
        string player = Accounts.PlayerOf(db, request);
        if (request.action == Proto_GetSignInReq.SignIn) DailyCounts.Take(db, player, DailyCounts.DayOf(request.day), DailyCounts.Card);
        bool isDone = DailyCounts.Taken(db, player, Clock.Today, DailyCounts.Card) > 0;
        return new Proto_GetSignInInfoResp
        {
            status = 0,
            cd = (long)TimeSpan.FromDays(1).TotalMilliseconds,
            current_time = Clock.Now.ToUnixTimeMilliseconds(),
            checked_time = DailyCounts.LastDay(db, player, DailyCounts.Card) * (long)TimeSpan.FromDays(1).TotalMilliseconds,
            awards = plan.On(Clock.Today),
            next_time = (isDone ? Clock.Tomorrow : Clock.Tomorrow.AddDays(-1)).ToUnixTimeMilliseconds(),
            left_time = isDone ? (long)(Clock.Tomorrow - Clock.Now).TotalMilliseconds : 0,
            limit_level = plan.limit_level,
        };
    });

    /// <summary>Gives the reward for a film, only once, even if the game repeats the request.</summary>
    Task<Proto_AdsAwardResp> GiveForFilm(Proto_AdsAwardReq request) => store.Do(db =>
    {
        string player = Accounts.PlayerOf(db, request);
        string film = request.film is { Length: > 0 and <= MaxNumberLength } ? request.film : Guid.NewGuid().ToString("N");
        bool isCoins = request.action == Proto_AdsAwardReq.Gold;
        if (!isCoins && request.action != Proto_AdsAwardReq.Energy) throw new RefusedException(RefusedException.Nonsense);
        if (calendar.On(Clock.Now).OfType<ActivityInfo_OldInfo>().FirstOrDefault(entry => entry.event_id == (int)EActivityType.FreeGift) is not { } gifts)
            throw new RefusedException(Proto_AdsAwardResp.NoGift);

        string award = isCoins ? gifts.award_video_get_gold : gifts.award_video_get_energy;
        long day = DailyCounts.DayOf(request.day);
        bool isFirst = DailyCounts.Take(db, player, day, $"film {film}") == 1;
        PendingAward gift = PendingAwards.HandOut(db, player, "film", film, isFirst ? Count() : "", isFirst)
            ?? throw new RefusedException(Proto_AdsAwardResp.NoGift);
        (int lives, int coins) = FilmsOf(db, player, Clock.Today);
        return new Proto_AdsAwardResp
        {
            status = 0,
            day = Clock.Today,
            limit_level = gifts.limit_level,
            count_video_energy = lives,
            count_video_gold = coins,
            limit_gift_package = gifts.limit_gift_package,
            gift_package_received = gift.Award.EndsWith($"+{gifts.gift_package_content}", StringComparison.Ordinal) ? 1 : 0,
            gift_package_content = gifts.gift_package_content,
            award_video_get_energy = gifts.award_video_get_energy,
            award_video_get_gold = gifts.award_video_get_gold,
            cd_video_energy = gifts.cd_video_energy,
            time_to_next_reset = (long)(Clock.Tomorrow - Clock.Now).TotalSeconds,
            ap_id = gift.Id,
        };

        // The film that completes the day's limit also brings the gift package.
        string Count()
        {
            string kind = isCoins ? DailyCounts.CoinFilm : DailyCounts.LifeFilm;
            // Between two films for lives, there is a pause.
            long most = isCoins ? gifts.limit_video_gold : TimeSpan.SecondsPerDay / Math.Max(gifts.cd_video_energy, 1);
            if (request.cur_level < gifts.limit_level || DailyCounts.Take(db, player, day, kind) > most)
                throw new RefusedException(Proto_AdsAwardResp.NoGift);
            (int lives, int coins) = FilmsOf(db, player, day);
            return lives + coins == gifts.limit_gift_package ? $"{award}+{gifts.gift_package_content}" : award;
        }
    });

    /// <summary>The number of films that a player has seen on a day, for lives and for coins.</summary>
    static (int Lives, int Coins) FilmsOf(Database db, string player, long day) =>
        (DailyCounts.Taken(db, player, day, DailyCounts.LifeFilm), DailyCounts.Taken(db, player, day, DailyCounts.CoinFilm));
}

/// <summary>The sign-in cards of each day.</summary>
/// <param name="limit_level">The level from which cards are available.</param>
/// <param name="days">The award texts of the cards, one list per day. After the last day, the first one follows again.</param>
sealed record SignInPlan(int limit_level, List<List<string>> days)
{
    static readonly string Cards = Path.Combine(AppContext.BaseDirectory, "server", "signin.json");

    public static SignInPlan Load() => JsonHelper.DeserializeObject<SignInPlan>(File.ReadAllText(Cards))
        ?? throw new InvalidDataException($"{Cards} contains no cards");

    /// <summary>The cards of a day, which is given in days since 1970.</summary>
    public List<string> On(long day) => days[(int)(day % days.Count)];
}
