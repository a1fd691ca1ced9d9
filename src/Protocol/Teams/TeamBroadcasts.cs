namespace Hedgerow;

/// <summary>A member has come.</summary>
public sealed class Proto_LoginBroadcast() : SocketBroadcastProtoBase("login_broadcast")
{
    public string? team_id, team_name, member_id, member_name;
    public int lv;
}

/// <summary>A member has gone.</summary>
public sealed class Proto_LogoutBroadcast() : SocketBroadcastProtoBase("logout_broadcast")
{
    public string? member_id, name;
}

public sealed class Proto_JoinTeamBroadcast() : SocketBroadcastProtoBase("join_team_broadcast")
{
    public string? member_id, name, avatar;
    public int lv, user_tag;
    public long ts, lv_update_ts;
}

public sealed class Proto_QuitTeamRequestBroadcast() : SocketBroadcastProtoBase("quit_team_broadcast")
{
    public string? member_id, name;

    /// <summary>The new captain, when the captain has left.</summary>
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

/// <summary>A member has given a life.</summary>
public sealed class Proto_EnergyHelpBroadcast() : SocketBroadcastProtoBase("energy_help_broadcast")
{
    /// <summary>Who had asked.</summary>
    public string? from_id, from_name;
    public int count, max_count;
    public string? helper1, helper1_name, helper2, helper2_name, helper3, helper3_name, helper4, helper4_name;
    public string? helper5, helper5_name, helper6, helper6_name, helper7, helper7_name, helper8, helper8_name;

    /// <summary>When it was asked: that tells which request is meant.</summary>
    public long ts;
}

public sealed class Proto_BattlePassGiftBroadcast() : SocketBroadcastProtoBase("iapbox_broadcast")
{
    public string? from_id, from_name, box_id, award;
    public long ts, expired_ts;
    public bool is_claimed;
}

/// <summary>To the captain: somebody asks to join.</summary>
public sealed class Proto_JoinTeamRequestPush() : SocketBroadcastProtoBase("join_team_request_push")
{
    public string? request_id, name, avatar;
    public int lv, user_tag;
    public long ts;
}

/// <summary>To whoever was taken off the team.</summary>
public sealed class Proto_KickRespPush() : SocketBroadcastProtoBase("kick_push");

/// <summary>To whoever had asked to join: the captain has agreed, or with an error it has come to nothing.</summary>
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
