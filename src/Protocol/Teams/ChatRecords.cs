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

    /// <summary>Whether the player or another member sent it. Set by the game.</summary>
    public TeamChatDataUserType UserType;

    public abstract TeamChatDataInfoType InfoType { get; }

    public override string ToString() => $"InfoType = {InfoType},UserType = {UserType},ts = {ts},from_id = {from_id},from_name = {from_name},avatar = {avatar}";
}

/// <summary>A chat message.</summary>
public sealed class ChatWordsData : ChatDataBase
{
    public string? content;

    /// <summary>The consecutive number of the message within the team.</summary>
    public int chat_index;

    public override TeamChatDataInfoType InfoType => TeamChatDataInfoType.ChatWords;
}

/// <summary>A member's request for lives.</summary>
public sealed class EnergyRequestData : ChatDataBase
{
    /// <summary>Lives received so far.</summary>
    public int count;

    /// <summary>The members who gave the lives, in order.</summary>
    public string? helper1, helper1_name, helper2, helper2_name, helper3, helper3_name, helper4, helper4_name;
    public string? helper5, helper5_name, helper6, helper6_name, helper7, helper7_name, helper8, helper8_name;

    /// <summary>Lives requested.</summary>
    public int max_count;

    public override TeamChatDataInfoType InfoType => TeamChatDataInfoType.Life;

    public bool IsHelped(string? memberId) =>
        memberId is not null && (memberId == helper1 || memberId == helper2 || memberId == helper3 || memberId == helper4
            || memberId == helper5 || memberId == helper6 || memberId == helper7 || memberId == helper8);
}

/// <summary>A player's request to join the team.</summary>
public sealed class RequestJoinTeamData : ChatDataBase
{
    public string? request_id, name;
    public int lv;

    public override TeamChatDataInfoType InfoType => TeamChatDataInfoType.RequestJoin;
}

/// <summary>A notice that a member has joined or left.</summary>
public sealed class EventTeamData : ChatDataBase
{
    public const string Joined = "team_join", Left = "team_quit";

    public int event_index;
    public string? type;

    public override TeamChatDataInfoType InfoType => TeamChatDataInfoType.JoinOrLeaveTeam;
}

/// <summary>A box of awards that a member shares. Each member can claim it once.</summary>
public sealed class BattlePassGiftData : ChatDataBase
{
    /// <summary>The time when the box expires, in milliseconds since 1970.</summary>
    public long expired_ts;
    public string? box_id;

    /// <summary>Whether the player has claimed the box.</summary>
    public bool is_claimed;

    /// <summary>Awards in the format of <see cref="AwardText"/>.</summary>
    public string? award;

    public override TeamChatDataInfoType InfoType => TeamChatDataInfoType.BattlePassGift;
}
