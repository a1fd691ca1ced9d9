namespace Hedgerow;

public enum TeamChatDataInfoType { None, ChatWords, Life, RequestJoin, JoinOrLeaveTeam, BattlePassGift }

public enum TeamChatDataUserType { None, Other, My }

/// <summary>One entry of a team's chat.</summary>
public abstract class ChatDataBase
{
    /// <summary>Milliseconds since 1970.</summary>
    public long ts;
    public string? avatar, from_id, from_name, head_frame;
    public int user_tag;

    /// <summary>Whether the player sent it. The game fills this in.</summary>
    public TeamChatDataUserType UserType;

    public abstract TeamChatDataInfoType InfoType { get; }

    public override string ToString() => $"InfoType = {InfoType},UserType = {UserType},ts = {ts},from_id = {from_id},from_name = {from_name},avatar = {avatar}";
}

/// <summary>What somebody said.</summary>
public sealed class ChatWordsData : ChatDataBase
{
    public string? content;

    /// <summary>The team's running number of what was said.</summary>
    public int chat_index;

    public override TeamChatDataInfoType InfoType => TeamChatDataInfoType.ChatWords;
}

/// <summary>Somebody asks for lives.</summary>
public sealed class EnergyRequestData : ChatDataBase
{
    /// <summary>Lives that came so far.</summary>
    public int count;

    /// <summary>Who gave them, in the order in which they did.</summary>
    public string? helper1, helper1_name, helper2, helper2_name, helper3, helper3_name, helper4, helper4_name;
    public string? helper5, helper5_name, helper6, helper6_name, helper7, helper7_name, helper8, helper8_name;

    /// <summary>Lives that are asked for.</summary>
    public int max_count;

    public override TeamChatDataInfoType InfoType => TeamChatDataInfoType.Life;

    public bool IsHelped(string? memberId) =>
        memberId is not null && (memberId == helper1 || memberId == helper2 || memberId == helper3 || memberId == helper4
            || memberId == helper5 || memberId == helper6 || memberId == helper7 || memberId == helper8);
}

/// <summary>Somebody asks to join.</summary>
public sealed class RequestJoinTeamData : ChatDataBase
{
    public string? request_id, name;
    public int lv;

    public override TeamChatDataInfoType InfoType => TeamChatDataInfoType.RequestJoin;
}

/// <summary>Somebody has joined or left.</summary>
public sealed class EventTeamData : ChatDataBase
{
    public const string Joined = "team_join", Left = "team_quit";

    public int event_index;
    public string? type;

    public override TeamChatDataInfoType InfoType => TeamChatDataInfoType.JoinOrLeaveTeam;
}

/// <summary>A box that somebody shares: each member may take its awards once.</summary>
public sealed class BattlePassGiftData : ChatDataBase
{
    /// <summary>From then on nobody can take them, in milliseconds since 1970.</summary>
    public long expired_ts;
    public string? box_id;

    /// <summary>Whether the player has taken them.</summary>
    public bool is_claimed;

    /// <summary>Awards as text.</summary>
    public string? award;

    public override TeamChatDataInfoType InfoType => TeamChatDataInfoType.BattlePassGift;
}
