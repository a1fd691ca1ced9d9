namespace Hedgerow;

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

/// <summary>The cursors at the start and end of one page of a long list.</summary>
public sealed class CursorsData
{
    public string? before;
    public string? after;
}
