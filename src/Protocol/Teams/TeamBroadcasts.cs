namespace Hedgerow;

/// <summary>Sent when a member comes online.</summary>
public sealed class Proto_LoginBroadcast() : SocketBroadcastProtoBase("login_broadcast")
{
    public string? team_id, team_name, member_id, member_name;
    public int lv;
}

/// <summary>Sent when a member goes offline.</summary>
public sealed class Proto_LogoutBroadcast() : SocketBroadcastProtoBase("logout_broadcast")
{
    public string? member_id, name;
}

public sealed class Proto_JoinTeamBroadcast() : SocketBroadcastProtoBase("join_team_broadcast")
{
    public string? member_id, name, avatar;
    public int lv, user_tag, help_count;
    public long ts, lv_update_ts;
}

public sealed class Proto_QuitTeamRequestBroadcast() : SocketBroadcastProtoBase("quit_team_broadcast")
{
    public string? member_id, name;

    /// <summary>The new captain, if the captain has left.</summary>
    public string? new_mg_member_id;
    public long ts;
    public int user_tag;
}

public sealed class Proto_KickMemberBroadcast() : SocketBroadcastProtoBase("kick_broadcast")
{
    public string? member_id, name;
}

public sealed class Proto_MemberInfoChangedBroadcast() : SocketBroadcastProtoBase("member_info_changed_broadcast")
{
    public string? member_id, member_name, avatar;
    public int lv, user_tag;
}

public sealed class Proto_EditTeamInfoBroadcast() : SocketBroadcastProtoBase("edit_team_info_broadcast")
{
    public string? des;
    public bool isopen;
    public int min_lv, badge = 1;
}

public sealed class Proto_ChatBroadcast() : SocketBroadcastProtoBase("chat_broadcast")
{
    public string? content, from_id, from_name, avatar;
    public long ts;
    public int chat_index, user_tag;
}

public sealed class Proto_EnergyBroadcast() : SocketBroadcastProtoBase("energy_request_broadcast")
{
    public string? from_id, from_name, avatar;
    public long ts;
    public int user_tag, max_count;
}

/// <summary>Sent when a member gives a life.</summary>
public sealed class Proto_EnergyHelpBroadcast() : SocketBroadcastProtoBase("energy_help_broadcast")
{
    /// <summary>The member who requested lives.</summary>
    public string? from_id, from_name;
    public int count, max_count;
    public string? helper1, helper1_name, helper2, helper2_name, helper3, helper3_name, helper4, helper4_name;
    public string? helper5, helper5_name, helper6, helper6_name, helper7, helper7_name, helper8, helper8_name;

    /// <summary>The time of the request, which identifies it.</summary>
    public long ts;
}

public sealed class Proto_BattlePassGiftBroadcast() : SocketBroadcastProtoBase("iapbox_broadcast")
{
    public string? from_id, from_name, box_id, award;
    public long ts, expired_ts;
    public bool is_claimed;
}

/// <summary>Sent to the captain: a player has requested to join.</summary>
public sealed class Proto_JoinTeamRequestPush() : SocketBroadcastProtoBase("join_team_request_push")
{
    public string? request_id, name, avatar;
    public int lv, user_tag;
    public long ts;
}

/// <summary>Sent to a player who was removed from the team.</summary>
public sealed class Proto_KickRespPush() : SocketBroadcastProtoBase("kick_push");

/// <summary>Sent to a player who requested to join: the captain has accepted them. If an error is set, the request has failed.</summary>
public sealed class Proto_JoinTeamRespPush() : SocketBroadcastProtoBase("join_team_push")
{
    public string? member_id, team_id, team_name;
    public int badge = 1;
    public long join_team_ts;
    public List<ChatWordsData> chat_history = [];
    public List<EnergyRequestData> energy_request_history = [];
    public List<MemberData> member_list = [];
    public List<BattlePassGiftData> iapbox_history = [];
}
