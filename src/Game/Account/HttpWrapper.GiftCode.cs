namespace Hedgerow;

/// <summary>Gift codes. The server validates them, and the player is told why a code is rejected.</summary>
public sealed partial class HttpWrapper
{
    static readonly Dictionary<int, string> Refusals = new()
    {
        [Proto_ExchangeCDKeyResp.Unknown] = "cdk_005",
        [Proto_ExchangeCDKeyResp.Expired] = "cdk_006",
        [Proto_ExchangeCDKeyResp.UsedByPlayer] = "cdk_007",
        [Proto_ExchangeCDKeyResp.UsedUp] = "cdk_009",
        [Proto_ExchangeCDKeyResp.TooEarly] = "cdk_010",
        [Proto_ExchangeCDKeyResp.LevelTooLow] = "cdk_008",
        [Proto_ExchangeCDKeyResp.HadOneOfItsKind] = "cdk_011",
    };

    /// <summary>Redeems a gift code and shows the gift.</summary>
    /// <param name="onSuccess">Called when the player has seen the gift.</param>
    /// <param name="onRefused">Called when the player has read why the code was rejected.</param>
    public void RequestExchangeCDKey(string code, Action? onSuccess, Action? onRefused = null) =>
        RequestGift(new Proto_ExchangeCDKeyReq { key = code.Trim(), level = UserDataManager.instance.UserData.MaxPassLevelId }, reply =>
        {
            List<Award> awards = TakeAward(reply.ap_id, (reply.award, ERecordSundryType.来源_CDKey_兑换CDKey));
            if (awards.Count > 0 || (reply.status == 0 && !IsTaken(reply.ap_id))) Page_AwardGeneral.Show(awards, onSuccess);
            else if (Refusals.TryGetValue(reply.status == 0 ? Proto_ExchangeCDKeyResp.UsedByPlayer : reply.status, out string? reason))
                Permanent_Tips.instance.Show(GameManager.instance.Localize.GetLocalizeValue(reason, reply.level), onRefused, isRequired: true);
        }, onTipsConfirmed: onRefused);
}
