namespace Hedgerow;

/// <summary>Requests the leaderboards by level and by stars.</summary>
public sealed class Proto_RankInfoReq() : ProtoReqBase<Proto_RankInfoResp>("get_lv_rank")
{
    public string? rank_type;

    /// <summary>The account ids of the player's friends.</summary>
    public List<string>? friends;
}

public sealed class Proto_RankInfoResp : ProtoResponseBase
{
    public TotalRankListData? ranklist;
}

/// <summary>The two leaderboards of a reply.</summary>
public sealed class TotalRankListData
{
    public List<RankListData>? level;
    public List<RankListData>? star;
}

/// <summary>One player on a leaderboard.</summary>
public sealed class RankListData
{
    public int level;
    public int star;
    public string? nickname;
    public string? avatar;
    public string? avatar_url;
    public bool self;
    public int badge = 1;
    public string? team_name;
    public string? social_id;
    public int Rank;
}

/// <summary>The position of one page in a long list.</summary>
public sealed class PagingData
{
    public CursorsData? cursors;
}

/// <summary>The cursors at the start and end of one page of a long list.</summary>
public sealed class CursorsData
{
    public string? before;
    public string? after;
}
