/*
 * Follows one player through a day of rewards: sign-in cards, reward films and gift codes. The
 * base class has to start the server first, since the client needs its router address; the client
 * then logs in, and the tests send their requests through it. The server keeps the counts, so the
 * order of requests within a test matters.
 */
namespace Hedgerow.Tests;

public sealed class DailyTests : ServerTest
{
    TestClient home = null!;

    public override async Task InitializeAsync()
    {
        await base.InitializeAsync();
        home = new TestClient(server.RouterUrl, "home");
        await home.Login();
    }

    [Fact]
    public async Task The_cards_lie_on_the_table_once_a_day()
    {
        // Neither request carries an action, so they only look: the second still finds the same
        // next_time.
        Proto_SignInResp before = await home.Ask(new Proto_SignInReq()), again = await home.Ask(new Proto_SignInReq());
        Assert.Equal((0, 0L, before.next_time), (before.status, before.left_time, again.next_time));
        Assert.InRange(before.awards.Count, 4, 8);

        Proto_SignInResp after = await home.Ask(new Proto_SignInReq { action = Proto_SignInReq.SignIn });
        Assert.InRange(after.left_time, 1, 86_400_000);
        Assert.Equal(before.next_time + 86_400_000, after.next_time);
    }

    [Fact]
    public async Task The_film_that_fills_the_day_brings_the_box_and_coins_have_their_limit()
    {
        ActivityInfo_OldInfo gifts = await Gifts();
        var films = new List<(string Action, int Status, int Box)>();
        foreach (string action in (string[])["get_gold", "get_gold", "get_gold", "get_gold", "get_energy", "get_energy", "get_energy"])
        {
            Proto_AdsAwardResp reply = await home.Ask(new Proto_AdsAwardReq { action = action, cur_level = gifts.limit_level });
            films.Add((action, reply.status, reply.gift_package_received));
        }
        // The third coin film brings the box and the fourth is refused with status 1, yet the
        // energy films still succeed: the coin limit does not touch them, and no second box
        // arrives.
        Assert.Equal([("get_gold", 0, 0), ("get_gold", 0, 0), ("get_gold", 0, 1), ("get_gold", 1, 0),
            ("get_energy", 0, 0), ("get_energy", 0, 0), ("get_energy", 0, 0)], films);
        Assert.Equal(1, (await home.Ask(new Proto_AdsAwardReq { action = "get_energy", cur_level = gifts.limit_level - 1 })).status);
        gifts = await Gifts();
        // Refused films are not counted: four requests of each kind leave both counts at three.
        Assert.Equal((3, 3, 1), (gifts.count_video_gold, gifts.count_video_energy, gifts.gift_package_received));
    }

    /// <summary>
    /// The same code fails at level 4 and works at level 9, so the player's level decides as well.
    /// </summary>
    [Theory]
    [InlineData(" nothing", 9, 2)]
    [InlineData("hedgehog", 4, 7)]
    [InlineData("hedgehog", 9, 0)]
    public async Task A_code_says_why_it_does_not_work(string code, int level, int status) =>
        Assert.Equal(status, (await home.Ask(new Proto_ExchangeCDKeyReq { key = code, level = level })).status);

    [Fact]
    public async Task A_code_works_once_for_each_player()
    {
        Proto_ExchangeCDKeyResp gift = await home.Ask(new Proto_ExchangeCDKeyReq { key = "DAISY" });
        Assert.Equal(0, gift.status);
        Assert.NotEmpty(gift.award);
        // Letter case makes no second code out of a used one.
        Assert.Equal(Proto_ExchangeCDKeyResp.UsedByPlayer, (await home.Ask(new Proto_ExchangeCDKeyReq { key = "daisy" })).status);
        var elsewhere = new TestClient(server.RouterUrl, "elsewhere");
        await elsewhere.Login();
        Assert.Equal(0, (await elsewhere.Ask(new Proto_ExchangeCDKeyReq { key = "DAISY" })).status);
    }

    async Task<ActivityInfo_OldInfo> Gifts() =>
        (await home.Ask(new Proto_ActivityListReq())).valid_list.OfType<ActivityInfo_OldInfo>().First(entry => entry.event_id == (int)EActivityType.FreeGift);
}
