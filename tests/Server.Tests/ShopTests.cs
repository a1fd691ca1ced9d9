/*
 * Buys from the shop over HTTP and checks what the server remembers: a repeated order costs
 * nothing more, and a purchase makes the player a VIP with one gift a day. The lasting effects are
 * read from the reply to a new login.
 */
using Hedgerow.Server;

namespace Hedgerow.Tests;

public sealed class ShopTests : ServerTest
{
    [Fact]
    public async Task A_repeated_order_is_charged_once()
    {
        var home = new TestClient(server.RouterUrl, "home");
        await home.Login();
        ShopInfo row = (await home.Ask(new Proto_ShopReq())).info[0];
        Assert.Contains(row.name, (await home.Ask(new Proto_ShopClientInfoReq())).config!.shop_list["default"]);
        // The order id tells a repeated request from a new purchase. Both "first" requests
        // succeed, but only "first" and "second" are charged, hence twice the price below.
        foreach (string order in (string[])["first", "first", "second"])
            Assert.Equal(0, (await home.Ask(new Proto_ShopBuyReq { identifier = row.identifier, order = order })).status);
        Assert.Equal(RefusedException.Nonsense, (await home.Ask(new Proto_ShopBuyReq { identifier = "nothing", order = "third" })).status);
        // Without an order id a repetition couldn't be recognised, so the purchase is refused.
        Assert.Equal(RefusedException.Nonsense, (await home.Ask(new Proto_ShopBuyReq { identifier = row.identifier })).status);

        Proto_LoginResp again = await home.Login();
        // The list names an item once, even though it was bought twice.
        Assert.Equal([row.identifier], again.paid_list);
        Assert.Equal(2 * row.price, again.total_paid, precision: 4);
        Assert.Empty((await new TestClient(server.RouterUrl, "elsewhere").Login()).paid_list);
    }

    [Fact]
    public async Task A_vip_has_one_gift_a_day()
    {
        var home = new TestClient(server.RouterUrl, "home");
        await home.Login();
        // Before the first purchase there is no gift to claim.
        Assert.Equal(Proto_GetSubscriptionResp.NoVip, (await Claim()).status);
        await home.Ask(new Proto_ShopBuyReq { identifier = (await home.Ask(new Proto_ShopReq())).info[0].identifier, order = "first" });
        Assert.Equal(1, (await home.Login()).user_tag);
        // A request from before midnight doesn't use up the gift of the new day.
        foreach (long day in (long[])[Clock.Today - 1, Clock.Today])
        {
            Proto_GetSubscriptionResp gift = await Claim(day);
            Assert.Equal((0, day), (gift.status, gift.day));
            await home.Ask(new Proto_AwardSyncReq { clist = [new AwardSyncReqData { id = gift.ap_id }] });
            // A second claim for the same day is refused. Yesterday's claim comes first in the
            // loop, and today's must still succeed after it.
            Assert.Equal(Proto_GetSubscriptionResp.Claimed, (await Claim(day)).status);
        }

        Task<Proto_GetSubscriptionResp> Claim(long day = 0) => home.Ask(new Proto_GetSubscriptionReq { action = Proto_GetSubscriptionReq.Award, day = day });
    }
}
