namespace Hedgerow;

/// <summary>Creates a team.</summary>
public sealed class Proto_CreateTeamReq() : SocketProtoReqBase<Proto_CreateTeamResp>("create_team_req")
{
    public string? name, des;
    public int badge, min_lv;
    public bool isopen;
}

public sealed class Proto_CreateTeamResp() : SocketProtoRespBase("create_team_resp")
{
    public string? team_id, member_id;

    /// <summary>0 if the team was created. Unlike in other replies, the error is a plain number.</summary>
    public new int error;

    public override void Refuse(int code) => error = code;
}

/// <summary>Requests the details of a team, which need not be the player's own.</summary>
public sealed class Proto_TeamInfoReq() : SocketProtoReqBase<Proto_TeamInfoResp>("team_info_req")
{
    public string? team_id;
}

public sealed class Proto_TeamInfoResp() : SocketProtoRespBase("team_info_resp")
{
    public TeamData team_info = new();
    public List<MemberData> member_info = [];
}

/// <summary>Searches for teams by part of their name.</summary>
public sealed class Proto_SearchTeamReq() : SocketProtoReqBase<Proto_SearchTeamResp>("search_team_req")
{
    public string? search_word;

    /// <summary>The indices of the first and the last result to return, counted from 0.</summary>
    public int start, end;
}

public sealed class Proto_SearchTeamResp() : SocketProtoRespBase("search_team_resp")
{
    public List<SearchTeamData> team_list_info = [];

    /// <summary>Whether there are no further results.</summary>
    public bool is_end;
}

/// <summary>Requests a list of teams that the player could join.</summary>
public sealed class Proto_TeamRecommendReq() : SocketProtoReqBase<Proto_TeamRecommendResp>("recommend_team_req");

public sealed class Proto_TeamRecommendResp() : SocketProtoRespBase("recommend_team_resp")
{
    public List<TeamRecommendData>? team_list_info;
}

public sealed class Proto_JoinTeamReq() : SocketProtoReqBase<Proto_JoinTeamResp>("join_team_req")
{
    public string? team_id;
}

public sealed class Proto_JoinTeamResp() : SocketProtoRespBase("join_team_resp")
{
    /// <summary>Whether the captain must accept the player first. The other values are then not set.</summary>
    public bool is_waiting;
    public string? member_id, team_id, team_name;
    public int badge = 1;
    public long join_team_ts;
    public List<ChatWordsData> chat_history = [];
    public List<EnergyRequestData> energy_request_history = [];
    public List<EventTeamData> event_history = [];
    public List<MemberData> member_list = [];
    public List<BattlePassGiftData> iapbox_history = [];
}

/// <summary>The captain's answer to a player's request to join.</summary>
public sealed class Proto_JoinTeamAnswerReq() : SocketProtoReqBase<Proto_JoinTeamAnswerResp>("join_team_answer_req")
{
    public bool answer;
    public string? request_id;
}

public sealed class Proto_JoinTeamAnswerResp() : SocketProtoRespBase("join_team_answer_resp");

public sealed class Proto_QuitTeamReq() : SocketProtoReqBase<Proto_QuitTeamResp>("quit_team_req");

public sealed class Proto_QuitTeamResp() : SocketProtoRespBase("quit_team_resp");

public sealed class Proto_EditTeamInfoReq() : SocketProtoReqBase<Proto_EditTeamResp>("edit_team_info_req")
{
    public string? des;
    public bool isopen;
    public int min_lv, badge;
}

public sealed class Proto_EditTeamResp() : SocketProtoRespBase("edit_team_info_resp");

/// <summary>Removes a member from the team.</summary>
public sealed class Proto_KickMemberReq() : SocketProtoReqBase<Proto_KickMemberResp>("kick_req")
{
    public string? member_id;
}

public sealed class Proto_KickMemberResp() : SocketProtoRespBase("kick_resp");

/// <summary>Updates the player's name, avatar and level.</summary>
public sealed class Proto_SetMemberInfoReq() : SocketProtoReqBase<Proto_SetMemberInfoResp>("update_member_info_req")
{
    public string? user_id, member_name, avatar;
    public int lv;
}

public sealed class Proto_SetMemberInfoResp() : SocketProtoRespBase("update_member_info_resp");

/// <summary>Changes only the player's name.</summary>
public sealed class Proto_SetMemberNameReq() : SocketProtoReqBase<Proto_SetMemberNameResp>("set_member_name_req")
{
    public string? name;
}

public sealed class Proto_SetMemberNameResp() : SocketProtoRespBase("set_member_name_resp");

public sealed class Proto_ChatReq() : SocketProtoReqBase<Proto_ChatResp>("chat_req")
{
    public string? content;
}

public sealed class Proto_ChatResp() : SocketProtoRespBase("chat_resp");

/// <summary>Asks the team for lives.</summary>
public sealed class Proto_EnergyReq() : SocketProtoReqBase<Proto_EnergyResp>("energy_request_req");

public sealed class Proto_EnergyResp() : SocketProtoRespBase("energy_request_resp");

/// <summary>Gives a life to a member who has requested some.</summary>
public sealed class Proto_EnergyHelpReq() : SocketProtoReqBase<Proto_EnergyHelpResp>("energy_help_req")
{
    public string? to_help_member_id;
}

public sealed class Proto_EnergyHelpResp() : SocketProtoRespBase("energy_help_resp");

/// <summary>Shares the box of the player's season pass with the team.</summary>
public sealed class Proto_CheckBattlePassGiftReq() : SocketProtoReqBase<Proto_CheckBattlePassGiftResp>("check_iap_box_req");

public sealed class Proto_CheckBattlePassGiftResp() : SocketProtoRespBase("check_iap_box_resp")
{
    public bool is_ok;
}

/// <summary>Claims the awards of a shared box.</summary>
public sealed class Proto_ClaimBattlePassGiftReq() : SocketProtoReqBase<Proto_ClaimBattlePassGiftResp>("claim_iap_box_req")
{
    public string? box_id;

    /// <summary>Whether the game will confirm that it has given the awards. The server returns awards again until they are confirmed.</summary>
    public bool confirms;
}

public sealed class Proto_ClaimBattlePassGiftResp() : SocketProtoRespBase("claim_iap_box_resp")
{
    /// <summary>Awards in the format of <see cref="AwardText"/>, and the id with which the game confirms that they were given.</summary>
    public string award = "", ap_id = "";
}
