namespace Hedgerow.Server;

/// <summary>What each day brings: cards for signing in, and films that bring lives and coins.</summary>
sealed class Daily(Store store, Calendar calendar)
{
    readonly SignInPlan plan = SignInPlan.Load();

    public void AddTo(GameServer server)
    {
        store.Define("""
            CREATE TABLE IF NOT EXISTS sign_ins (user_id TEXT PRIMARY KEY, day INT NOT NULL) WITHOUT ROWID;
            CREATE TABLE IF NOT EXISTS films (user_id TEXT PRIMARY KEY, day INT NOT NULL, lives INT NOT NULL, coins INT NOT NULL) WITHOUT ROWID;
            """);
        server.Answer<Proto_SignInReq, Proto_SignInResp>(SignIn);
        server.Answer<Proto_AdsAwardReq, Proto_AdsAwardResp>(GiveForFilm);
        calendar.Fill<ActivityInfo_OldInfo>(EActivityType.FreeGift, (db, player, gifts) =>
        {
            (gifts.count_video_energy, gifts.count_video_gold) = FilmsOf(db, player);
            gifts.gift_package_received = gifts.count_video_energy + gifts.count_video_gold >= gifts.limit_gift_package ? 1 : 0;
            gifts.time_to_next_reset = (long)(Clock.Tomorrow - Clock.Now).TotalSeconds;
        });
        calendar.Fill<Activity_Wheel>(EActivityType.Wheel, (db, player, wheel) => wheel.total_paid = Shop.PurchasesOf(db, player).Paid);
    }

    /// <summary>The day is noted when the player takes up the cards; which one is turned only the game knows.</summary>
    Task<Proto_SignInResp> SignIn(Proto_SignInReq request) => store.Do(db =>
    {
        string player = Accounts.PlayerOf(db, request);
        if (request.action == Proto_SignInReq.SignIn) db.Run($"INSERT OR REPLACE INTO sign_ins VALUES ({player}, {Clock.Today})");
        bool isDone = db.Read($"SELECT 1 FROM sign_ins WHERE user_id = {player} AND day = {Clock.Today}", _ => true).Count > 0;
        return new Proto_SignInResp
        {
            status = 0,
            awards = plan.On(Clock.Today),
            next_time = (isDone ? Clock.Tomorrow : Clock.Tomorrow.AddDays(-1)).ToUnixTimeMilliseconds(),
            left_time = isDone ? (long)(Clock.Tomorrow - Clock.Now).TotalMilliseconds : 0,
            limit_level = plan.limit_level,
        };
    });

    Task<Proto_AdsAwardResp> GiveForFilm(Proto_AdsAwardReq request) => store.Do(db =>
    {
        string player = Accounts.PlayerOf(db, request);
        bool isCoins = request.action == Proto_AdsAwardReq.Gold;
        if (!isCoins && request.action != Proto_AdsAwardReq.Energy) throw new Refusal(Refusal.Nonsense);
        if (calendar.On(Clock.Now).OfType<ActivityInfo_OldInfo>().FirstOrDefault(entry => entry.event_id == (int)EActivityType.FreeGift) is not { } gifts
            || request.cur_level < gifts.limit_level)
            throw new Refusal(Proto_AdsAwardResp.NoGift);
        (int lives, int coins) = FilmsOf(db, player);
        if (isCoins && coins >= gifts.limit_video_gold) throw new Refusal(Proto_AdsAwardResp.NoGift);
        (lives, coins) = isCoins ? (lives, coins + 1) : (lives + 1, coins);
        db.Run($"INSERT OR REPLACE INTO films VALUES ({player}, {Clock.Today}, {lives}, {coins})");

        bool isFull = lives + coins == gifts.limit_gift_package;
        string award = isCoins ? gifts.award_video_get_gold : gifts.award_video_get_energy;
        return new Proto_AdsAwardResp
        {
            status = 0,
            count_video_energy = lives,
            count_video_gold = coins,
            limit_gift_package = gifts.limit_gift_package,
            gift_package_received = isFull ? 1 : 0,
            gift_package_content = gifts.gift_package_content,
            award_video_get_energy = gifts.award_video_get_energy,
            award_video_get_gold = gifts.award_video_get_gold,
            cd_video_energy = gifts.cd_video_energy,
            time_to_next_reset = (long)(Clock.Tomorrow - Clock.Now).TotalSeconds,
            ap_id = Accounts.HandOut(db, player, isFull ? $"{award}+{gifts.gift_package_content}" : award, "film"),
        };
    });

    /// <summary>Films that a player has seen today, for lives and for coins.</summary>
    static (int Lives, int Coins) FilmsOf(Database db, string player) =>
        db.Read($"SELECT lives, coins FROM films WHERE user_id = {player} AND day = {Clock.Today}", row => (row.GetInt32(0), row.GetInt32(1))).FirstOrDefault();
}

/// <summary>Which cards lie on the table on which day.</summary>
/// <param name="limit_level">The level from which on there are cards.</param>
/// <param name="days">Award texts of the cards of one day, then of the next; after the last the first come again.</param>
sealed record SignInPlan(int limit_level, List<List<string>> days)
{
    static readonly string Cards = Path.Combine(AppContext.BaseDirectory, "server", "signin.json");

    public static SignInPlan Load() => JsonHelper.DeserializeObject<SignInPlan>(File.ReadAllText(Cards))
        ?? throw new InvalidDataException($"{Cards} names no cards");

    /// <summary>The cards of a day, counted from 1970.</summary>
    public List<string> On(long day) => days[(int)(day % days.Count)];
}
