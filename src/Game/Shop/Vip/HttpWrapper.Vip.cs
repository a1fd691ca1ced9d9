namespace Hedgerow;

/// <summary>Friends of the garden: who has bought something lately is one, and finds a gift each day. The server says who is.</summary>
public sealed partial class HttpWrapper
{
    /// <summary>The server's last word about it.</summary>
    Proto_GetSubscriptionResp? vipInfo;

    public bool IsVip => vipInfo is { is_vip: true };

    /// <summary>Whether today's gift waits.</summary>
    public bool CanClaimedVipAward => vipInfo is { is_vip: true, claimed: false };

    /// <summary>Whether each level begins with more moves.</summary>
    public bool HasBonusMoves => vipInfo is { is_vip: true, bonus_step: true };

    /// <summary>The daily gift: the server's, or as the game itself knows it.</summary>
    public List<Award> GetVipAwards() =>
        CommonHelper.ConvertAwards(vipInfo is { awards.Length: > 0 } ? vipInfo.awards : ConfigUtil.ConfigGlobalData["VIPAwards"].Value);

    public void RequestVipInfo() => HttpRequest(new Proto_GetSubscriptionReq { action = Proto_GetSubscriptionReq.Status }, reply =>
    {
        if (reply.status != 0) return;
        // Whoever becomes a friend is shown what that means.
        if (vipInfo is { is_vip: false } && reply.is_vip) MemoryHelper.SetOpenVipWindowFlag(true);
        bool isNew = vipInfo is not null && vipInfo.is_vip != reply.is_vip;
        vipInfo = reply;
        if (isNew) WebSocketWrapper.instance.RequestSetMyMemberInfo();
        MessageDispatcher.SendMessage(DispatcherName.VIP_INFO_UPDATE);
    });

    /// <summary>Takes the gift that is shown, which is that of its day also after midnight.</summary>
    public void RequestCliameVipAward() =>
        RequestGift(new Proto_GetSubscriptionReq { action = Proto_GetSubscriptionReq.Award, day = vipInfo?.day ?? 0 }, reply =>
        {
            if (reply.status is 0 or Proto_GetSubscriptionResp.Claimed)
            {
                // The next day's may wait by now.
                if (vipInfo?.day == reply.day) vipInfo.claimed = true;
                List<Award> awards = reply.status == 0 ? TakeAward(reply.ap_id, (reply.awards, ERecordSundryType.来源_VIP_VIP奖励获取)) : [];
                if (awards.Count > 0) Page_AwardGeneral.Show(awards);
                else Permanent_Tips.instance.Show("vip_018");
            }
            MessageDispatcher.SendMessage(DispatcherName.VIP_INFO_UPDATE);
        });
}
