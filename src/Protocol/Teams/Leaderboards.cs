using System.Text.Json.Serialization;

namespace Hedgerow;

public sealed class Proto_UserRankReq() : SocketProtoReqBase<Proto_UserRankResp>("user_rank_req");

public sealed class Proto_UserRankResp() : SocketProtoRespBase("user_rank_resp")
{
    public List<UserRankData> rank_info = [];
}

public sealed class Proto_TeamRankReq() : SocketProtoReqBase<Proto_TeamRankResp>("team_rank_req");

public sealed class Proto_TeamRankResp() : SocketProtoRespBase("team_rank_resp")
{
    public List<TeamRankData> rank_info = [];
}

/// <summary>Requests the levels of the player's friends in a social network.</summary>
public sealed class Proto_FriendRankReq() : SocketProtoReqBase<Proto_FriendRankResp>("friends_rank_req")
{
    public string social_type = "facebook";
    public List<string> friends = [];
}

public sealed class Proto_FriendRankResp() : SocketProtoRespBase("friends_rank_resp")
{
    public List<FriendRankData> rank_info = [];
}

/// <summary>A row in the leaderboard of all players.</summary>
public sealed class UserRankData
{
    public string? member_id;
    public int lv;
    public string? name, team_id, team_name;
    public int badge = 1;
    public bool is_self;
    public string? avatar;
    public int user_tag;

    [JsonIgnore]
    public int Rank;
}

/// <summary>A row in the leaderboard of all teams.</summary>
public sealed class TeamRankData
{
    public string? team_id;

    /// <summary>The sum of all members' levels.</summary>
    public int sum_lv;
    public string? name;
    public int badge = 1, member_count;

    [JsonIgnore]
    public int Rank, MemeberTotal = TeamData.MaxMembers;
}

/// <summary>A row in the leaderboard of the player's friends.</summary>
public sealed class FriendRankData
{
    public int lv;
    public string? name, avatar, social_id;
    public int user_tag;
    public long lv_update_ts;
    public int badge = 1;
    public string? team_id, team_name;

    [JsonIgnore]
    public int Rank;

    [JsonIgnore]
    public bool IsSelf;
}
