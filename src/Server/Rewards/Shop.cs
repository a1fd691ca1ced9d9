namespace Hedgerow.Server;

/// <summary>The shop: its products, the purchases of all players, and the daily gift for those who have bought something recently.</summary>
sealed class Shop(Store store, Calendar calendar)
{
    /// <summary>The number of days for which a purchase makes a player a VIP.</summary>
    const int VipDays = 30;

    const int MaxOrderLength = 64;

    /// <summary>How long the newcomers' pack is offered.</summary>
    static readonly TimeSpan NewcomerTime = TimeSpan.FromDays(1);

    /// <summary>The products with the daily gift for VIPs, and the order of the products.</summary>
    readonly ShopPlan plan = Load<ShopPlan>("ShopInfo.json");
    readonly Proto_ShopClientInfoResp sorting = Load<Proto_ShopClientInfoResp>("ShopLocalConfig.json");

    public void AddTo(GameServer server)
    {
        store.Define("""
            CREATE TABLE IF NOT EXISTS purchases (user_id TEXT, order_id TEXT, identifier TEXT NOT NULL,
                price REAL NOT NULL, day INT NOT NULL, PRIMARY KEY (user_id, order_id)) WITHOUT ROWID;
            CREATE INDEX IF NOT EXISTS purchases_by_product ON purchases (user_id, identifier, price);
            CREATE INDEX IF NOT EXISTS purchases_by_day ON purchases (user_id, day);
            CREATE TABLE IF NOT EXISTS newcomers (user_id TEXT PRIMARY KEY, ends INT NOT NULL) WITHOUT ROWID;
            """);
        server.Answer<Proto_ShopReq, Proto_ShopResp>(_ => Task.FromResult(new Proto_ShopResp { status = 0, info = plan.info }));
        server.Answer<Proto_ShopClientInfoReq, Proto_ShopClientInfoResp>(_ => Task.FromResult(new Proto_ShopClientInfoResp
        {
            status = 0, config = calendar.On(Clock.Now).OfType<Activity_ShopSorting>().FirstOrDefault()?.config ?? sorting.config,
        }));
        server.Answer<Proto_ShopBuyReq, Proto_ShopBuyResp>(Buy);
        server.Answer<Proto_GetSubscriptionReq, Proto_GetSubscriptionResp>(GiveToVip);
        server.Answer<Proto_FreeGiftStartReq, Proto_FreeGiftStartResp>(request => store.Do(db =>
        {
            string player = Accounts.PlayerOf(db, request);
            db.Run($"INSERT OR IGNORE INTO newcomers VALUES ({player}, {(Clock.Now + NewcomerTime).ToUnixTimeSeconds()})");
            return new Proto_FreeGiftStartResp { status = 0, purchase_left_time = LeftTime(EndOfNewcomerPack(db, player)!.Value) };
        }));
        calendar.Fill<ActivityInfo_OldInfo>(EActivityType.NoobLimit, static (db, player, pack) =>
        {
            long? end = EndOfNewcomerPack(db, player);
            pack.purchase_left_time = end is { } started ? LeftTime(started) : -1;
            pack.end_ts = end ?? pack.end_ts;
            // The offer runs once per player. With the calendar's daily run, the game would close its page at midnight.
            pack.cycling = 1;
        });

        static long? EndOfNewcomerPack(Database db, string player) =>
            db.Read($"SELECT ends FROM newcomers WHERE user_id = {player}", row => (long?)row.GetInt64(0)).FirstOrDefault();

        static long LeftTime(long end) => Math.Max(end - Clock.Now.ToUnixTimeSeconds(), 0);
    }

    /// <summary>The identifiers of everything that a player has bought, without duplicates, and the total price.</summary>
    public static (List<string> Identifiers, float Paid) PurchasesOf(Database db, string player)
    {
        List<(string Identifier, double Paid)> all = db.Read(
            $"SELECT identifier, SUM(price) FROM purchases WHERE user_id = {player} GROUP BY identifier", static row => (row.GetString(0), row.GetDouble(1)));
        return (all.ConvertAll(static product => product.Identifier), (float)all.Sum(static product => product.Paid));
    }

    public static bool IsVip(Database db, string player) =>
        db.Exists($"SELECT 1 FROM purchases WHERE user_id = {player} AND day > {Clock.Today - VipDays} LIMIT 1");

    /// <summary>Loads a file that the game has too.</summary>
    static T Load<T>(string name)
    {
        string file = Path.Combine(AppContext.BaseDirectory, "server", name);
        return JsonHelper.DeserializeObject<T>(File.ReadAllText(file)) ?? throw new InvalidDataException($"{file} contains no data of the shop");
    }

    /// <summary>Records a purchase. There is no real payment, so every valid request succeeds.</summary>
    Task<Proto_ShopBuyResp> Buy(Proto_ShopBuyReq request) => store.Do(db =>
    {
        string player = Accounts.PlayerOf(db, request);
        // A repeated request succeeds even if the product is no longer sold.
        if (!db.Exists($"SELECT 1 FROM purchases WHERE user_id = {player} AND order_id = {request.order}"))
        {
            if (request.order is not { Length: > 0 and <= MaxOrderLength } || plan.info.Find(row => row.identifier == request.identifier) is not { } bought)
                throw new RefusedException(RefusedException.Nonsense);
            db.Run($"INSERT INTO purchases VALUES ({player}, {request.order}, {bought.identifier}, {bought.price}, {Clock.Today})");
        }
        return new Proto_ShopBuyResp { status = 0, total_paid = PurchasesOf(db, player).Paid };
    });

    Task<Proto_GetSubscriptionResp> GiveToVip(Proto_GetSubscriptionReq request) => store.Do(db =>
    {
        string player = Accounts.PlayerOf(db, request);
        bool isVip = IsVip(db, player);
        long day = DailyCounts.DayOf(request.day);
        var reply = new Proto_GetSubscriptionResp
        {
            status = 0, is_vip = isVip, day = day,
            claimed = DailyCounts.Taken(db, player, day, DailyCounts.FriendsGift) > 0,
            awards = plan.vip_awards, bonus_step = isVip,
        };
        if (request.action != Proto_GetSubscriptionReq.Award) return reply;
        if (!isVip) reply.status = Proto_GetSubscriptionResp.NoVip;
        else if (PendingAwards.HandOut(db, player, "vip", $"{day}", plan.vip_awards,
            isFirst: DailyCounts.Take(db, player, day, DailyCounts.FriendsGift) == 1) is { } gift)
            (reply.claimed, reply.awards, reply.ap_id) = (true, gift.Award, gift.Id);
        else reply.status = Proto_GetSubscriptionResp.Claimed;
        return reply;
    });

    sealed record ShopPlan(List<ShopInfo> info, string vip_awards);
}
