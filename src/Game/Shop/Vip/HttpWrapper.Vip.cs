namespace Hedgerow;

/// <summary>Friends of the garden: who has bought something lately is one, and finds a gift each day. The server says who is.</summary>
public sealed partial class HttpWrapper
{
    /// <summary>Whether the server has said if the player is one.</summary>
    public bool IsVipKnown => told.Vip is not null;

    public bool IsVip => told.Vip is { is_vip: true };

    /// <summary>Whether today's gift waits.</summary>
    public bool CanClaimedVipAward => told.Vip is { is_vip: true, claimed: false };

    /// <summary>Whether each level begins with more moves.</summary>
    public bool HasBonusMoves => told.Vip is { is_vip: true, bonus_step: true };

    /// <summary>The daily gift: the server's, or as the game itself knows it.</summary>
    public List<Award> GetVipAwards() =>
        CommonHelper.ConvertAwards(told.Vip is { awards.Length: > 0 } ? told.Vip.awards : ConfigUtil.ConfigGlobalData["VIPAwards"].Value);

    public void RequestVipInfo() => HttpRequest(new Proto_GetSubscriptionReq { action = Proto_GetSubscriptionReq.Status }, reply =>
    {
        if (reply.status != 0) return;
        // Whoever becomes a friend is shown what that means.
        if (told.Vip is { is_vip: false } && reply.is_vip) MemoryHelper.SetOpenVipWindowFlag(true);
        bool isNew = told.Vip is not null && told.Vip.is_vip != reply.is_vip;
        told.Vip = reply;
        if (isNew) WebSocketWrapper.instance.RequestSetMyMemberInfo();
        MessageDispatcher.SendMessage(DispatcherName.VIP_INFO_UPDATE);
    });

    /// <summary>Takes the gift that is shown, which is that of its day also after midnight.</summary>
    public void RequestCliameVipAward() =>
        RequestGift(new Proto_GetSubscriptionReq { action = Proto_GetSubscriptionReq.Award, day = told.Vip?.day ?? 0 }, reply =>
        {
            if (reply.status is 0 or Proto_GetSubscriptionResp.Claimed)
            {
                // The next day's may wait by now.
                if (told.Vip?.day == reply.day) told.Vip.claimed = true;
                List<Award> awards = reply.status == 0 ? TakeAward(reply.ap_id, (reply.awards, ERecordSundryType.来源_VIP_VIP奖励获取)) : [];
                if (awards.Count > 0) Page_AwardGeneral.Show(awards);
                else Permanent_Tips.instance.Show("vip_018");
            }
            MessageDispatcher.SendMessage(DispatcherName.VIP_INFO_UPDATE);
        });

    sealed partial class Told
    {
        public Proto_GetSubscriptionResp? Vip;
    }
}
