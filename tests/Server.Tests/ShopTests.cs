using Hedgerow.Server;

namespace Hedgerow.Tests;

public sealed class ShopTests : ServerTest
{
    [Fact]
    public async Task An_order_buys_once_however_often_it_is_sent()
    {
        var home = new TestClient(server.RouterUrl, "home");
        await home.Login();
        ShopInfo row = (await home.Ask(new Proto_ShopReq())).info[0];
        foreach (string order in (string[])["first", "first", "second"])
            Assert.Equal(0, (await home.Ask(new Proto_ShopBuyReq { identifier = row.identifier, order = order })).status);
        Assert.Equal(Refusal.Nonsense, (await home.Ask(new Proto_ShopBuyReq { identifier = "nothing", order = "third" })).status);
        Assert.Equal(Refusal.Nonsense, (await home.Ask(new Proto_ShopBuyReq { identifier = row.identifier })).status);

        Proto_LoginResp again = await home.Login();
        Assert.Equal([row.identifier], again.paid_list);
        Assert.Equal(2 * row.price, again.total_paid, precision: 4);
        Assert.Empty((await new TestClient(server.RouterUrl, "elsewhere").Login()).paid_list);
    }

    [Fact]
    public async Task A_vip_has_one_gift_a_day_and_finds_it_again_if_the_reply_was_lost()
    {
        var home = new TestClient(server.RouterUrl, "home");
        await home.Login();
        Assert.Equal((Proto_GetSubscriptionResp.NoVip, ""), await Claim());
        await home.Ask(new Proto_ShopBuyReq { identifier = (await home.Ask(new Proto_ShopReq())).info[0].identifier, order = "first" });

        (int status, string id) = await Claim();
        Assert.Equal(0, status);
        Assert.Equal((Proto_GetSubscriptionResp.Claimed, ""), await Claim());
        // The game has asked before it could say that it has the gift.
        Assert.Empty((await home.Ask(new Proto_AwardSyncReq())).slist);

        Assert.Equal(1, (await home.Login()).user_tag);
        Assert.Equal(id, Assert.Single((await home.Ask(new Proto_AwardSyncReq())).slist).id);
        Assert.Empty((await home.Ask(new Proto_AwardSyncReq { clist = [new AwardSyncReqData { id = id }] })).slist);

        async Task<(int, string)> Claim()
        {
            Proto_GetSubscriptionResp reply = await home.Ask(new Proto_GetSubscriptionReq { action = Proto_GetSubscriptionReq.Award });
            return (reply.status, reply.ap_id);
        }
    }
}
