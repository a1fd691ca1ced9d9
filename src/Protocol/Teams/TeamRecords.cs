using System.Text.Json.Serialization;

namespace Hedgerow;

/// <summary>The details that a team's page shows.</summary>
public sealed class TeamData
{
    /// <summary>The maximum number of members of every team.</summary>
    public const int MaxMembers = 50;

    /// <summary>The number of badges to choose from. They are numbered from 1.</summary>
    public const int Badges = 20;

    public string? team_id, name, des;

    /// <summary>The sum of all members' levels.</summary>
    public int sum_lv;

    /// <summary>How many lives the members have given each other this week.</summary>
    public int week_help_count;
    public int badge = 1;

    /// <summary>The level that a player must have reached to join.</summary>
    public int min_lv;

    /// <summary>Whether players can join immediately. Otherwise the captain must accept them.</summary>
    public bool isopen;
    public int member_num;

    /// <summary>The time when the player joined, in milliseconds since 1970; 0 if unknown.</summary>
    public long join_team_ts;

    [JsonIgnore]
    public int Max = MaxMembers;
}

/// <summary>One member of a team.</summary>
public sealed class MemberData
{
    public string? member_id, name;
    public int lv;

    /// <summary>Whether the member is the captain.</summary>
    public bool is_mg;
    public int help_count;
    public bool is_online;
    public string? avatar;
    public long lv_update_ts;
    public int user_tag;

    [JsonIgnore]
    public int Rank;

    [JsonIgnore]
    public bool IsSelf;

    public override string ToString() => $"member_id = {member_id},name = {name},is_mg = {is_mg},IsSelf = {IsSelf},Rank = {Rank},avatar = {avatar}";
}

/// <summary>A team in a list of teams that can be joined.</summary>
public class TeamCardData
{
    public string? team_id, name;
    public int badge = 1, member_num;

    /// <summary>Whether the player has requested to join and the captain has not answered yet.</summary>
    public bool is_waiting;

    [JsonIgnore]
    public int Max = TeamData.MaxMembers;
}

/// <summary>A team that the server recommends.</summary>
public sealed class TeamRecommendData : TeamCardData;

/// <summary>A team in the results of a search.</summary>
public sealed class SearchTeamData : TeamCardData;

/// <summary>A change to the player's team membership while they were offline.</summary>
public sealed class TipsData
{
    public const string FirstTeam = "first_join_team", Removed = "be_kicked";

    public string? type, team_name;
}
