/*
 * Checks what a player can get for free or with a code: daily cards, films, codes, letters and a
 * friend's gift. Each test starts with the client home already logged in, then sends requests and
 * compares the answers, which carry a status, the time left or the id of an award. Gifts are
 * counted by day, and an award with an id stays open until the game sends that id back. Two tests
 * also start servers with a codes.json of their own, because the codes are read at the start.
 */
using Hedgerow.Server;

namespace Hedgerow.Tests;

public sealed class DailyRewardsTests : ServerTest
{
    TestClient home = null!;

    /// <summary>
    /// The base class must start the server first, because the client needs its address.
    /// </summary>
    public override async Task InitializeAsync()
    {
        await base.InitializeAsync();
        home = new TestClient(server.RouterUrl, "home");
        await home.Login();
    }

    [Fact]
    public async Task The_cards_are_available_once_a_day()
    {
        // A left_time of 0 means that the cards can be taken now. Both answers give the same
        // next_time, so looking at the cards does not use them up.
        Proto_GetSignInInfoResp before = await home.Ask(new Proto_GetSignInInfoReq()), again = await home.Ask(new Proto_GetSignInInfoReq());
        Assert.Equal((0, 0L, before.next_time), (before.status, before.left_time, again.next_time));
        Assert.InRange(before.awards.Count, 4, 8);

        Proto_GetSignInResp after = await home.Ask(new Proto_GetSignInReq());
        // 86,400,000 milliseconds are one day. Taking the cards moves next_time on by exactly
        // that, while the wait itself can be shorter.
        Assert.InRange(after.left_time, 1, 86_400_000);
        Assert.Equal(before.next_time + 86_400_000, after.next_time);
        // checked_time is 0 before the first cards are taken, and then holds the time from which
        // they were available.
        Assert.Equal((0, before.next_time), (before.checked_time, after.checked_time));
    }

    [Fact]
    public async Task The_last_film_of_the_day_gives_the_box_and_coins_are_limited()
    {
        ActivityInfo_OldInfo gifts = await Gifts();
        var films = new List<(string Action, int Status, int Box)>();
        foreach (string action in (string[])["get_gold", "get_gold", "get_gold", "get_gold", "get_energy", "get_energy", "get_energy"])
        {
            Proto_AdsAwardResp reply = await home.Ask(new Proto_AdsAwardReq { action = action, cur_level = gifts.limit_level });
            films.Add((action, reply.status, reply.gift_package_received));
        }
        // The third film for gold is the last one allowed and brings the box as well. The fourth
        // is refused with status 1, while films for energy are counted separately and bring no
        // box.
        Assert.Equal([("get_gold", 0, 0), ("get_gold", 0, 0), ("get_gold", 0, 1), ("get_gold", 1, 0),
            ("get_energy", 0, 0), ("get_energy", 0, 0), ("get_energy", 0, 0)], films);
        // Three films for energy are far from their daily limit, so the refusal must come from the
        // level, which is one too low.
        Assert.Equal(1, (await home.Ask(new Proto_AdsAwardReq { action = "get_energy", cur_level = gifts.limit_level - 1 })).status);
        gifts = await Gifts();
        Assert.Equal((3, 3, 1), (gifts.count_video_gold, gifts.count_video_energy, gifts.gift_package_received));
    }

    /// <summary>
    /// The same code is refused with 7 at level 4 and accepted with 0 at level 9, so the level
    /// alone makes the difference.
    /// </summary>
    [Theory]
    [InlineData(" nothing", 9, 2)]
    [InlineData("hedgehog", 4, 7)]
    [InlineData("hedgehog", 9, 0)]
    public async Task A_rejected_code_returns_the_reason(string code, int level, int status) =>
        Assert.Equal(status, (await home.Ask(new Proto_ExchangeCDKeyReq { key = code, level = level })).status);

    [Fact]
    public async Task After_many_unknown_codes_a_correct_one_looks_unknown_too()
    {
        for (int i = 0; i < 50; i++) await home.Ask(new Proto_ExchangeCDKeyReq { key = $"guess {i}" });
        // Meanwhile, a small part of another attempt is added.
        await Task.Delay(300);
        // This code is accepted at level 9 in the test above, so the refusal comes from the 50
        // guesses. The answer doesn't reveal that the code exists.
        Assert.Equal(Proto_ExchangeCDKeyResp.Unknown, (await home.Ask(new Proto_ExchangeCDKeyReq { key = "hedgehog", level = 9 })).status);
    }

    [Fact]
    public async Task The_operator_s_own_codes_replace_the_public_ones()
    {
        string address = server.Address;
        await server.DisposeAsync();
        File.WriteAllText(Path.Combine(folder, "codes.json"), """[{ "code": "ROSE", "award": "Gold=5" }]""");
        // The new server gets the old address, because the client home was made for it and is used
        // again.
        server = await GameServer.Start(folder, address);
        // The list says ROSE and the request says rose, so upper and lower case count as the same.
        Assert.Equal("Gold=5", (await home.Ask(new Proto_ExchangeCDKeyReq { key = "rose" })).award);
        Assert.Equal(Proto_ExchangeCDKeyResp.Unknown, (await home.Ask(new Proto_ExchangeCDKeyReq { key = "DAISY" })).status);
    }

    [Theory]
    [InlineData("""{ "code": "rose", "award": "Gold=5" }""", "already in the list")]
    [InlineData("""{ "award": "Gold=5" }""", "\"code\"")]
    [InlineData("""{ "code": "TULIP", "award": "Goldd=5" }""", "Goldd=5")]
    [InlineData("""{ "code": "TULIP", "award": "Gold=5", "from": "tomorrow" }""", "tomorrow")]
    [InlineData("""{ "code": "TULIP", "award": "Gold=5", "use": 1 }""", "'use'")]
    [InlineData("""{ "code": "TULIP" "award": "Gold=5" }""", "invalid")]
    public async Task A_server_with_a_mistake_in_its_codes_names_the_line_and_does_not_start(string row, string reason)
    {
        // A separate folder keeps these codes away from the server that is already running.
        string own = Directory.CreateDirectory(Path.Combine(folder, "own")).FullName;
        File.WriteAllText(Path.Combine(own, "codes.json"), $$"""
            [
              { "code": "ROSE", "award": "Gold=5" },
              {{row}}
            ]
            """);
        string message = (await Assert.ThrowsAsync<InvalidDataException>(() => GameServer.Start(own))).Message;
        Assert.Contains("codes.json, line 3", message);
        Assert.Contains(reason, message);
    }

    [Fact]
    public async Task There_is_one_film_for_lives_every_five_minutes()
    {
        // One film every five minutes makes 24 * 60 / 5 = 288 a day. Writing this count into the
        // table saves 288 requests, and the next film is the first one too many.
        await server.Store.Do(db => db.Run($"INSERT INTO day_gifts VALUES ({home.UserId}, {Clock.Today}, {DailyCounts.LifeFilm}, 288)"));
        Assert.Equal(Proto_AdsAwardResp.NoGift, await Film("get_energy"));
        // Films for gold have a count of their own, so they are still available.
        Assert.Equal(0, await Film("get_gold"));

        // The new Guid makes each call a different film. A repeated name would stand for a film
        // that was already reported.
        async Task<int> Film(string action) => (await home.Ask(new Proto_AdsAwardReq { action = action, cur_level = 99, film = $"{Guid.NewGuid()}" })).status;
    }

    /// <summary>A one-time gift is given again until the game has confirmed it, and the mailbox offers it too.</summary>
    [Theory]
    [InlineData("code")]
    [InlineData("film")]
    [InlineData("friend's gift")]
    [InlineData("letter")]
    public async Task An_unconfirmed_gift_is_given_again_until_the_game_has_received_it(string gift)
    {
        string letter = (await home.Ask(new Proto_GetEmailReq())).emails.First(letter => letter.awards.Length > 0).id;
        // The purchase lets the friend's gift be taken. It is made in all four cases and must not
        // appear among the waiting awards itself.
        await home.Ask(new Proto_ShopBuyReq { identifier = (await home.Ask(new Proto_ShopReq())).info[0].identifier, order = "first" });
        string id = await Take();
        Assert.NotEmpty(id);
        Assert.Equal([id], await Waiting());
        // A second request before the confirmation returns the same id, so a lost answer costs no
        // gift and a repeated request brings no second one.
        Assert.Equal(id, await Take());
        // Sending the id back confirms the gift. After that it is neither offered in the list nor
        // given again.
        Assert.Empty(await Waiting(id));
        Assert.Equal("", await Take());
        Assert.Empty(await Waiting());

        // Returns the id of the award, or an empty string if there is nothing left to give. Each
        // call sends the same code, film or letter, so the server can recognise the repetition.
        async Task<string> Take() => gift switch
        {
            "code" => (await home.Ask(new Proto_ExchangeCDKeyReq { key = "DAISY" })).ap_id,
            "film" => (await home.Ask(new Proto_AdsAwardReq { action = "get_gold", cur_level = 99, film = "mine" })).ap_id,
            "letter" => (await home.Ask(new Proto_OpenemailReq { open_list = [new OpenEmailInfo { id = letter }] })).award_list.SingleOrDefault()?.ap_id ?? "",
            _ => (await home.Ask(new Proto_GetSubscriptionReq { action = Proto_GetSubscriptionReq.Award })).ap_id,
        };

        // Without ids this only asks what is waiting. With ids it confirms them, and the answer
        // already leaves them out.
        async Task<List<string?>> Waiting(params string[] given) =>
            (await home.Ask(new Proto_AwardSyncReq { clist = [.. given.Select(id => new AwardSyncReqData { id = id })] })).slist.ConvertAll(award => award.id);
    }

    /// <summary>Requests sent just before midnight, or while a machine's clock was wrong.</summary>
    [Theory]
    [InlineData(-1)]
    [InlineData(1)]
    public async Task A_request_for_another_day_does_not_use_up_today_s_gifts(int days)
    {
        long other = Clock.Today + days;
        await home.Ask(new Proto_GetSignInReq { day = other });
        // If the cards had been taken from today's, the time left would be above 0 here.
        Assert.Equal(0, (await home.Ask(new Proto_GetSignInInfoReq())).left_time);
        for (int film = 0; film < 3; film++) await home.Ask(new Proto_AdsAwardReq { action = "get_gold", cur_level = 99, day = other });
        // The other day has its own count, which is full after three films. Today's count must
        // still be 0.
        Assert.Equal(1, (await home.Ask(new Proto_AdsAwardReq { action = "get_gold", cur_level = 99, day = other })).status);
        Assert.Equal((0, Clock.Today), ((await Gifts()).count_video_gold, (await Gifts()).day));
    }

    /// <summary>
    /// The list can hold several entries of this type, so event_id selects the one for free gifts.
    /// </summary>
    async Task<ActivityInfo_OldInfo> Gifts() =>
        (await home.Ask(new Proto_ActivityListReq())).valid_list.OfType<ActivityInfo_OldInfo>().First(entry => entry.event_id == (int)EActivityType.FreeGift);
}
