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
        vipInfo = reply;
        MessageDispatcher.SendMessage(DispatcherName.VIP_INFO_UPDATE);
    });

    /// <summary>Takes today's gift, and shows it.</summary>
    public void RequestCliameVipAward() => HttpRequest(new Proto_GetSubscriptionReq { action = Proto_GetSubscriptionReq.Award }, reply =>
    {
        if (reply.status is 0 or Proto_GetSubscriptionResp.Claimed && vipInfo is not null) vipInfo.claimed = true;
        if (reply.status == Proto_GetSubscriptionResp.Claimed) Permanent_Tips.instance.Show("vip_018");
        if (reply.status == 0)
        {
            List<Award> awards = CommonHelper.ConvertAwards(reply.awards);
            UserDataManager.instance.ChangePropCount(awards, ERecordSundryType.来源_VIP_VIP奖励获取, isBroadcastMessage: true);
            RequestAwardSync(reply.ap_id);
            GameManager.instance.Window.ShowWindow("Page_AwardGeneral",
                [new GeneralAwardData { Awards = awards, ShowType = EGeneralAwardShowType.InPlace, IsBlockInteract = true, IsFlyInPageCity = false }]);
        }
        MessageDispatcher.SendMessage(DispatcherName.VIP_INFO_UPDATE);
    }, showLoading: true);
}
