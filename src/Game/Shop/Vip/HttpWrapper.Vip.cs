namespace Hedgerow;

/// <summary>VIPs, called "friends of the garden" in the game: players who have bought something recently get a gift every day.
/// The server decides who is a VIP.</summary>
public sealed partial class HttpWrapper
{
    /// <summary>Whether the server has already sent the player's VIP status.</summary>
    public bool IsVipKnown => serverState.Vip is not null;

    public bool IsVip => serverState.Vip is { is_vip: true };

    /// <summary>Whether today's gift is waiting.</summary>
    public bool CanClaimedVipAward => serverState.Vip is { is_vip: true, claimed: false };

    /// <summary>Whether the player starts each level with additional moves.</summary>
    public bool HasBonusMoves => serverState.Vip is { is_vip: true, bonus_step: true };

    /// <summary>The daily gift, as the server sent it or, without a server, as the game's tables define it.</summary>
    public List<Award> GetVipAwards() =>
        CommonHelper.ConvertAwards(serverState.Vip is { awards.Length: > 0 } ? serverState.Vip.awards : ConfigUtil.ConfigGlobalData["VIPAwards"].Value);

    public void RequestVipInfo() => HttpRequest(new Proto_GetSubscriptionReq { action = Proto_GetSubscriptionReq.Status }, reply =>
    {
        if (reply.status != 0) return;
        // Show new VIPs their benefits.
        if (serverState.Vip is { is_vip: false } && reply.is_vip) MemoryHelper.SetOpenVipWindowFlag(true);
        // The gift may have been claimed while this reply was under way.
        reply.claimed |= serverState.Vip is { claimed: true } known && known.day == reply.day;
        bool isNew = serverState.Vip is not null && serverState.Vip.is_vip != reply.is_vip;
        serverState.Vip = reply;
        if (isNew) WebSocketWrapper.instance.RequestSetMyMemberInfo();
        MessageDispatcher.SendMessage(DispatcherName.VIP_INFO_UPDATE);
    });

    /// <summary>Claims the gift that is on display. After midnight, that is still the gift of the day before.</summary>
    public void RequestCliameVipAward() =>
        RequestGift(new Proto_GetSubscriptionReq { action = Proto_GetSubscriptionReq.Award, day = serverState.Vip?.day ?? 0 }, reply =>
        {
            if (reply.status is 0 or Proto_GetSubscriptionResp.Claimed)
            {
                // The gift of the next day may be available by now.
                if (serverState.Vip?.day == reply.day) serverState.Vip.claimed = true;
                List<Award> awards = reply.status == 0 ? TakeAward(reply.ap_id, (reply.awards, ERecordSundryType.来源_VIP_VIP奖励获取)) : [];
                if (awards.Count > 0) Page_AwardGeneral.Show(awards);
                else if (reply.status != 0 || IsTaken(reply.ap_id)) Permanent_Tips.instance.Show("vip_018");
            }
            MessageDispatcher.SendMessage(DispatcherName.VIP_INFO_UPDATE);
        });

    sealed partial class ServerState
    {
        public Proto_GetSubscriptionResp? Vip;
    }
}
