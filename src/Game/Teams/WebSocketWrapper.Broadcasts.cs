/*
 * Applies the messages that the server pushes to the player's team data and announces the changes
 * through MessageDispatcher. DispatchBroadcast deals with answers to join requests first, since
 * they don't need a current team. Other messages go to HandleChat, for entries in the team chat,
 * and then to HandleTeamChange, for members and settings; no message type is listed in both. Both
 * work directly on the MyTeamData object that the UI reads.
 */
namespace Hedgerow;

/// <summary>Handles the server's broadcasts about the player's team.</summary>
public sealed partial class WebSocketWrapper
{
    /// <summary>Handles a message that the server sends without a request. Ignored until the player has signed in.</summary>
    public void DispatchBroadcast(SocketBroadcastProtoBase message)
    {
        // Drops the message completely, including the general SOCKET_BROADCAST event at the end.
        if (!IsLogined) return;
        // The refusal has to be tested before the plain type test below, which would take the same
        // message for an acceptance.
        if (message is Proto_JoinTeamRespPush { error: not null, team_id: { } team_id }) Teams.OnJoinTeamReqRefused(team_id);
        else if (message is Proto_JoinTeamRespPush accepted)
        {
            // TeamManager handles the acceptance before ReportTeamChange tells the pages to
            // refresh, so they can read the result.
            Teams.OnRecieveJoinTeamPush(accepted);
            ReportTeamChange();
        }
        else if (Teams.MyTeamData is { } team)
        {
            HandleChat(team, message);
            HandleTeamChange(team, message);
        }
        // Sent last, so listeners run after the team has been updated. It also goes out if the
        // player has no team or neither switch knows the message.
        MessageDispatcher.SendMessage(this, DispatcherName.SOCKET_BROADCAST, [message.action, message]);
    }

    static void HandleChat(MyTeamData team, SocketBroadcastProtoBase message)
    {
        switch (message)
        {
            case Proto_ChatBroadcast chat:
                team.AddWordsData(new ChatWordsData
                {
                    from_id = chat.from_id, from_name = chat.from_name, avatar = chat.avatar,
                    user_tag = chat.user_tag, ts = chat.ts, chat_index = chat.chat_index, content = chat.content,
                });
                break;
            case Proto_EnergyBroadcast request:
                // The ts is the key by which HandleHelp finds this entry later. The count and the
                // helpers are not copied here; HandleHelp fills them in when help arrives.
                team.AddOrReplace(new EnergyRequestData
                {
                    from_id = request.from_id, from_name = request.from_name, avatar = request.avatar,
                    user_tag = request.user_tag, ts = request.ts, max_count = request.max_count,
                });
                break;
            case Proto_EnergyHelpBroadcast help: HandleHelp(team, help); break;
            case Proto_BattlePassGiftBroadcast gift:
                // RequestClaimBattlePassGift looks the entry up by box_id to mark it as claimed.
                team.AddOrReplace(new BattlePassGiftData
                {
                    from_id = gift.from_id, from_name = gift.from_name, ts = gift.ts, expired_ts = gift.expired_ts,
                    box_id = gift.box_id, is_claimed = gift.is_claimed, award = gift.award,
                });
                MessageDispatcher.SendMessage(DispatcherName.TEAM_BATTLEPASSGIFT_ADD);
                break;
            case Proto_JoinTeamRequestPush request:
                // RequestAnswerJoinTeam uses request_id to remove this entry once the server has
                // replied.
                team.AddChatData(new RequestJoinTeamData
                {
                    request_id = request.request_id, name = request.name, avatar = request.avatar,
                    user_tag = request.user_tag, ts = request.ts, lv = request.lv,
                });
                break;
        }
    }

    /// <summary>
    /// Credits the member who helped, then updates or removes the request in the chat. In this
    /// message, from_id is the member who asked, not the one who helped.
    /// </summary>
    static void HandleHelp(MyTeamData team, Proto_EnergyHelpBroadcast help)
    {
        // The life itself arrives by mail.
        if (help.from_id == team.MyMemberId) HttpWrapper.instance.RequestGetEmail();
        // Searches from the last slot to the first, so the highest filled slot counts as the
        // newest helper. With helper1 "a", helper2 "b" and the rest null, the result is "b". This
        // relies on the slots being filled in ascending order.
        string? helper = ((string?[])[help.helper8, help.helper7, help.helper6, help.helper5, help.helper4,
            help.helper3, help.helper2, help.helper1]).FirstOrDefault(static id => id is not null);
        // A helper who is no longer in the member list is not credited, and the team's weekly
        // count then stays the same too.
        if (team.MemberDatas.Find(member => member.member_id == helper) is { } giver)
        {
            giver.help_count++;
            team.TeamInfo.week_help_count++;
            MessageDispatcher.SendMessage(DispatcherName.REFRESH_TEAM_INFO);
        }
        // The request may already be gone from the chat. This check comes after the counting, so
        // the help is credited anyway.
        if (team.ChatDatas.OfType<EnergyRequestData>().FirstOrDefault(request => request.ts == help.ts) is not { } request) return;
        // With a max_count of 5, the fourth help updates the entry and the fifth removes it. The
        // removal goes by member, not by ts.
        if (help.count >= help.max_count)
        {
            team.RemoveEnergyRequestChatData(request.from_id);
            return;
        }
        (request.count, request.max_count) = (help.count, help.max_count);
        (request.helper1, request.helper1_name, request.helper2, request.helper2_name) = (help.helper1, help.helper1_name, help.helper2, help.helper2_name);
        (request.helper3, request.helper3_name, request.helper4, request.helper4_name) = (help.helper3, help.helper3_name, help.helper4, help.helper4_name);
        (request.helper5, request.helper5_name, request.helper6, request.helper6_name) = (help.helper5, help.helper5_name, help.helper6, help.helper6_name);
        (request.helper7, request.helper7_name, request.helper8, request.helper8_name) = (help.helper7, help.helper7_name, help.helper8, help.helper8_name);
        // The request is the object that ChatDatas already holds, so this call comes once all its
        // fields have been changed.
        team.UpdateChatData(request);
    }

    /// <summary>
    /// LeaveLostTeam also calls this, with a Proto_KickRespPush of its own, when a reply shows that
    /// the team no longer exists.
    /// </summary>
    void HandleTeamChange(MyTeamData team, SocketBroadcastProtoBase message)
    {
        switch (message)
        {
            case Proto_LoginBroadcast member: team.SetOnline(member.member_id, isOnline: true); break;
            case Proto_LogoutBroadcast member: team.SetOnline(member.member_id, isOnline: false); break;
            case Proto_MemberInfoChangedBroadcast member:
                // Comes before the event, because the member rows redraw from the stored data when
                // they receive it.
                Teams.MemberInfoChange(member);
                MessageDispatcher.SendMessage(this, DispatcherName.BROADCAST_MEMBERINFO_CHANGE, member);
                break;
            case Proto_EditTeamInfoBroadcast edit:
                (team.TeamInfo.des, team.TeamInfo.badge) = (edit.des, edit.badge);
                (team.TeamInfo.isopen, team.TeamInfo.min_lv) = (edit.isopen, edit.min_lv);
                MessageDispatcher.SendMessage(DispatcherName.BROADCAST_TEAM_INFO_UPDATE);
                break;
            // The player's own arrival is skipped, so it adds neither a chat entry nor a member
            // here.
            case Proto_JoinTeamBroadcast member when Teams.IsInTeam && member.member_id != team.MyMemberId:
                var joined = new EventTeamData
                {
                    ts = member.ts, from_id = member.member_id, from_name = member.name, type = EventTeamData.Joined, user_tag = member.user_tag,
                };
                team.AddChatData(joined);
                // The same object goes to the chat and to the listeners. AddMember runs only after
                // this, so the event's payload is the source for who joined.
                MessageDispatcher.SendMessage(this, DispatcherName.BROADCAST_JOIN_TEAM, joined);
                team.AddMember(new MemberData
                {
                    member_id = member.member_id, name = member.name, avatar = member.avatar, lv = member.lv,
                    lv_update_ts = member.lv_update_ts, is_online = true, user_tag = member.user_tag, help_count = member.help_count,
                });
                break;
            case Proto_QuitTeamRequestBroadcast member:
                // The time comes from TimeManager, multiplied by 1000, whereas a join takes the ts
                // of its message.
                var left = new EventTeamData
                {
                    ts = TimeManager.instance.NowTimestamp * 1000, from_id = member.member_id,
                    from_name = member.name, type = EventTeamData.Left, user_tag = member.user_tag,
                };
                team.AddChatData(left);
                // Removes the open request of the member who left, so that nobody is asked to help
                // someone outside the team.
                team.RemoveEnergyRequestChatData(member.member_id);
                team.RemoveMember(member.member_id);
                // Searched after the removal, so only remaining members can become captain. If no
                // member has this id, the captain's mark is left alone.
                if (team.MemberDatas.Find(other => other.member_id == member.new_mg_member_id) is { } captain)
                {
                    captain.is_mg = true;
                    team.CheckCaptain();
                    MessageDispatcher.SendMessage(DispatcherName.REFRESH_TEAM_INFO);
                }
                MessageDispatcher.SendMessage(this, DispatcherName.BROADCAST_QUIT_TEAM, left);
                break;
            // Unlike leaving, a removal adds no chat entry, and its event carries just the
            // member's id.
            case Proto_KickMemberBroadcast member:
                team.RemoveEnergyRequestChatData(member.member_id);
                team.RemoveMember(member.member_id);
                MessageDispatcher.SendMessage(this, DispatcherName.BROADCAST_MEMBER_KICK, member.member_id);
                break;
            // Here the player is the one removed. The tip takes the team's name before OnQuitTeam
            // runs.
            case Proto_KickRespPush:
                Teams.AddTips(new TipsData { type = TipsData.Removed, team_name = team.TeamInfo.name });
                Teams.OnQuitTeam();
                MessageDispatcher.SendMessage(DispatcherName.TEAM_PAGETEAM_REFERSH);
                // Without an open Page_Team, the tip has been added but is not shown from here,
                // and there are no team pages to close.
                if (GameManager.instance.Window.GetUIBase<Page_Team>() is not { } page) break;
                Teams.ShowTips();
                page.CloseTeamPages();
                break;
        }
    }
}
