using System.Text.Json.Serialization;

namespace Hedgerow;

/// <summary>The team treasure event: all members of a team collect for the same boxes.</summary>
public sealed class Activity_TeamCollection : ActivityInfo
{
    /// <summary>The number of boxes of each team.</summary>
    public const int BoxCount = 3;

    /// <summary>The number of members for each level of the boxes. Larger teams have to fill larger boxes.</summary>
    const int MembersOfLevel = 5;

    public ActivityTeamCollectionConfig config = new();

    /// <summary>The team's room, as stored on the server. It always exists for a player with a team.</summary>
    public ActivityTeamCollectionRoomData? room;
    public int final_award;

    /// <summary>The level of a team's boxes.</summary>
    public static int LevelOf(int members) => (members + MembersOfLevel - 1) / MembersOfLevel;

    /// <summary>Opened boxes are stored by their scores, so a team's boxes must not have equal ones.</summary>
    public override string? FindError()
    {
        if (config.level.Count == 0) return "config.level is empty";
        foreach ((string level, List<ActivityTeamCollectionRoomLevel> boxes) in config.level)
        {
            if (boxes.Count != BoxCount) return $"level {level} has {boxes.Count} boxes instead of {BoxCount}";
            if (!IsRising(boxes.Select(static box => box.score))) return $"the scores of level {level} don't rise";
        }
        return null;
    }

    /// <summary>Teams of a missing level get the boxes of the first one.</summary>
    public override string? FindWarning()
    {
        int level = 1;
        while (config.level.ContainsKey($"{level}")) level++;
        return level <= LevelOf(TeamData.MaxMembers) ? $"config.level has no level {level}" : null;
    }
}

public sealed class ActivityTeamCollectionConfig
{
    /// <summary>Seconds after the end of the event until awards can no longer be claimed.</summary>
    public int max_claim_time;

    /// <summary>The scores that open the boxes, by the level of the room.</summary>
    public Dictionary<string, List<ActivityTeamCollectionRoomLevel>> level = [];

    /// <summary>Awards by rank, under the key "default".</summary>
    public Dictionary<string, List<ActivityTeamCollectionAwardConfigItem>> final_awards = [];

    /// <summary>Returns the boxes of a room level, or those of the first level if this one is not configured.</summary>
    public List<ActivityTeamCollectionRoomLevel> GetRoomLevel(string roomLevel) => level.GetValueOrDefault(roomLevel) ?? level.Values.FirstOrDefault() ?? [];
}

public sealed class ActivityTeamCollectionRoomLevel
{
    public int score;
    public string award = "";
}

public sealed class ActivityTeamCollectionAwardConfigItem : AwardBoxBaseData
{
    public int rank;
}

/// <summary>The list of the room that contains the player.</summary>
public enum ETeamCollectionJoinState { None, Join, NoJoin, Black }

public sealed class ActivityTeamCollectionRoomData
{
    public string room_id = "", team_id = "", team_name = "";
    public int badge, level, score;

    /// <summary>Members with points, members without points, and members whose points don't count because they opened boxes with another team.</summary>
    public List<ActivityTeamCollectionRoomMemberData> member_list = [], unranklist = [], blacklist = [];

    /// <summary>The number of rows when all lists are shown as one. The second and the third list have a heading.</summary>
    public int GetListCount() => member_list.Count + WithHeading(unranklist) + WithHeading(blacklist);

    public ETeamCollectionJoinState GetCurTeamCollectionJoinState() =>
        member_list.Exists(member => member.is_self) ? ETeamCollectionJoinState.Join
        : unranklist.Exists(member => member.is_self) ? ETeamCollectionJoinState.NoJoin
        : blacklist.Exists(member => member.is_self) ? ETeamCollectionJoinState.Black
        : ETeamCollectionJoinState.None;

    static int WithHeading(List<ActivityTeamCollectionRoomMemberData> members) => members.Count > 0 ? members.Count + 1 : 0;
}

public sealed class ActivityTeamCollectionRoomMemberData
{
    public int score;
    public string name = "", avatar = "", head_frame = "";
    public int user_tag, rank;
    public bool is_self;

    /// <summary>For the list that is shown: the type of row (0 is a member, 1 and 2 are the headings), its number, and the rank to display.</summary>
    [JsonIgnore] public int state, index, PlayerRank;
}

/// <summary>Requests the team's room, or reports how many points the player has won for the team.</summary>
public sealed class Proto_TeamCollectionActivityReq() : ProtoReqBase<Proto_TeamCollectionActivityResp>("new_collection")
{
    public const string Status = "status", Update = "update";

    public string action = Status;

    /// <summary>The player's points since joining the team, and the number of boxes opened.</summary>
    public int score, award_progress;

    /// <summary>Whether the player has opened boxes with another team, so that their points don't count.</summary>
    public bool is_blacklist;

    /// <summary>The team that the points are for.</summary>
    public string? team_id;
    public int cycling;
    public TeamCollectionActivityUserData user_data = new();
}

public sealed class Proto_TeamCollectionActivityResp : ProtoResponseBase
{
    public const int OutOfTime = 1, NoTeam = 2, OtherTeam = 3, OtherRun = 4;

    public string action = "";

    /// <summary>0 once the event is over.</summary>
    public int final_award;
    public ActivityTeamCollectionRoomData? room;

    /// <summary>The player's team.</summary>
    public string? team_id;

    /// <summary>The number of boxes that the player has opened, as stored on the server.</summary>
    public int award_progress;

    /// <summary>A message that explains a refusal.</summary>
    public string? error;
}
