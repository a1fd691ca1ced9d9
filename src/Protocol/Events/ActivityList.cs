namespace Hedgerow;

/// <summary>Asks which events run now.</summary>
public sealed class Proto_ActivityListReq() : ProtoReqBase<Proto_ActivityListResp>("get_valid_activity");

public sealed class Proto_ActivityListResp : ProtoResponseBase
{
    public List<ActivityInfo> valid_list = [];
}
