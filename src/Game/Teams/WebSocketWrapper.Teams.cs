namespace Hedgerow;

/// <summary>Requests about teams and leaderboards, and what to do with the replies.</summary>
public sealed partial class WebSocketWrapper
{
    /// <summary>Seconds between two updates of the leaderboards.</summary>
    const float RankRate = 600;

    /// <summary>Unanswered requests that cost something or give an award, by the type of their reply. If the connection is lost before the reply,
    /// these actions check or repeat the request after the next sign-in, when the player's team is known again.</summary>
    readonly Dictionary<Type, Action> unanswered = [];

    /// <summary>The latest request of each type that replaces earlier ones, by the type of its reply.</summary>
    readonly Dictionary<Type, object> latest = [];
    float sinceRanks;

    /// <summary>The other team that was requested last, or null until the reply has arrived.</summary>
    public Proto_TeamInfoResp? OtherTeamInfo { get; private set; }
    public Proto_UserRankResp? PlayerRankInfo { get; private set; }
    public Proto_FriendRankResp? FriendRankInfo { get; private set; }

    static TeamManager Teams => TeamManager.instance;

    public void RequestSelfTeamInfo()
    {
        if (!Teams.IsInTeam) return;
        bool isSent = SendMessage(new Proto_TeamInfoReq { team_id = Teams.MyTeamData!.TeamId }, reply =>
        {
            if (LeaveLostTeam(reply) || !reply.isok || Teams.MyTeamData is not { } team) return;
            long joined = team.TeamInfo.join_team_ts;
            Number(reply.member_info, team.MyMemberId);
            team.TeamId = reply.team_info.team_id;
            if (reply.team_info.join_team_ts == 0) reply.team_info.join_team_ts = joined;
            team.TeamInfo = reply.team_info;
            team.SetMemberDatas(reply.member_info);
            OnPlayerTeamDataChange(reply.team_info);
            MessageDispatcher.SendMessage(DispatcherName.REFRESH_TEAM_INFO);
        });
        if (!isSent) postponed.Add(RequestSelfTeamInfo);
    }

    /// <param name="onMissing">Called if the team no longer exists.</param>
    public void RequestOtherTeamInfo(string teamId, Action? onMissing = null)
    {
        OtherTeamInfo = null;
        SendLatest(new Proto_TeamInfoReq { team_id = teamId }, reply =>
        {
            if (!reply.isok)
            {
                onMissing?.Invoke();
                ReportMissingTeam();
                return;
            }
            Number(reply.member_info, Teams.MyTeamData?.MyMemberId);
            OtherTeamInfo = reply;
            OnPlayerTeamDataChange(reply.team_info);
            MessageDispatcher.SendMessage(DispatcherName.RECIEVE_OTHERTEAM_TEAM);
        });
    }

    public void RequsetCreateTeam(string name, string description, int badge, int minLevel, bool isOpen, Action<bool> callback)
    {
        var request = new Proto_CreateTeamReq { name = name, des = description, badge = badge, min_lv = minLevel, isopen = isOpen };
        bool isSent = SendMessage(request, reply =>
        {
            unanswered.Remove(typeof(Proto_CreateTeamResp));
            if (reply.error != 0)
            {
                LogUtil.LogWarning($"The server did not create the team '{name}': error {reply.error}");
                // The operator of the server can block names.
                if (reply.error == ProtoResponseBase.NotAllowed) Permanent_FloatTips.Say("team_name_tips2");
            }
            else
            {
                Teams.OnCreateTeam(reply, request);
                MessageDispatcher.SendMessage(DispatcherName.TEAM_PAGETEAM_REFERSH);
            }
            callback(reply.error == 0);
        }, Teams.IsInTeamWindow);
        if (isSent) unanswered[typeof(Proto_CreateTeamResp)] = () =>
        {
            if (Teams.MyTeamData is { AmITheCaptain: true } team && team.TeamInfo.name == PlayerText.Line(name)) callback(true);
        };
    }

    /// <param name="start">Index of the first result. <paramref name="end"/> is the index of the last one.</param>
    public void RequestSearchTeam(string word, int start, int end) => SendLatest(new Proto_SearchTeamReq { search_word = word, start = start, end = end },
        reply => MessageDispatcher.SendMessage(this, DispatcherName.RECIEVE_SEARCH_TEAM, reply), Teams.IsInTeamWindow);

    public void RequestTeamRecommend()
    {
        Teams.TeamRecommendDatas = null;
        SendMessage(new Proto_TeamRecommendReq(), reply =>
        {
            Teams.TeamRecommendDatas = reply.team_list_info;
            MessageDispatcher.SendMessage(DispatcherName.RECIEVE_RECOMMEND_TEAM);
        });
    }

    public void RequestJoinTeam(string teamId) => SendMessage(new Proto_JoinTeamReq { team_id = teamId }, reply =>
    {
        if (reply.error?.error_code == ErrorInfo.NoSuchTeam) ReportMissingTeam();
        else if (!reply.isok)
        {
            if (reply.error?.error_code == ErrorInfo.TeamFull) Permanent_FloatTips.Say("team_apply_tips1");
            MessageDispatcher.SendMessage(this, DispatcherName.TEAM_PAGETEAM_REFERSH, true);
        }
        else if (reply.is_waiting)
        {
            Teams.OnJoinTeamReqSended(teamId);
            MessageDispatcher.SendMessage(this, DispatcherName.TEAM_JOINREQ_CALLBACK, teamId);
        }
        else
        {
            Teams.OnJoinTeam(reply);
            ReportTeamChange();
        }
    }, Teams.IsInTeamWindow);

    /// <param name="callback">Called when the server has replied, whatever the reply.</param>
    public void RequestAnswerJoinTeam(string requestId, bool isWelcome, Action? callback = null) =>
        SendMessage(new Proto_JoinTeamAnswerReq { request_id = requestId, answer = isWelcome }, reply =>
        {
            LeaveLostTeam(reply);
            if (reply.error?.error_code == ErrorInfo.TeamFull) Permanent_FloatTips.Say("team_mess_text2");
            else if (reply.error?.error_code == ErrorInfo.HasTeam) Permanent_FloatTips.Say("team_mess_text1");
            Teams.MyTeamData?.RemoveRequestJoinChatData(requestId);
            callback?.Invoke();
        }, Teams.IsInTeamWindow);

    /// <param name="callback">Called when the player has left the team.</param>
    public void RequestQuitTeam(Action? callback = null) => SendMessage(new Proto_QuitTeamReq(), reply =>
    {
        if (LeaveLostTeam(reply) || !reply.isok) return;
        Teams.OnQuitTeam();
        MessageDispatcher.SendMessage(DispatcherName.TEAM_PAGETEAM_REFERSH);
        RecordManager.instance.RecordSundry(ERecordSundryType.杂项统计_团队_退出团队成功, []);
        callback?.Invoke();
    }, Teams.IsInTeamWindow);

    /// <param name="callback">Called with true if the server has accepted the change.</param>
    public void RequsetEditTeam(string description, int badge, int minLevel, bool isOpen, Action<bool> callback) =>
        SendMessage(new Proto_EditTeamInfoReq { des = description, badge = badge, min_lv = minLevel, isopen = isOpen }, reply =>
        {
            if (!LeaveLostTeam(reply) && reply.isok && Teams.MyTeamData is { } team)
            {
                if (isOpen) team.RemoveAllRequestJoinChatData();
                (team.TeamInfo.des, team.TeamInfo.badge, team.TeamInfo.min_lv, team.TeamInfo.isopen) = (description, badge, minLevel, isOpen);
            }
            callback(reply.isok);
        }, Teams.IsInTeamWindow);

    /// <param name="callback">Called with true if the server has removed the member.</param>
    public void RequsetKickMember(string memberId, Action<bool> callback) =>
        SendMessage(new Proto_KickMemberReq { member_id = memberId }, reply => callback(!LeaveLostTeam(reply) && reply.isok), Teams.IsInTeamWindow);

    /// <summary>Sends the player's name, avatar and level, so that others can see them.</summary>
    public void RequestSetMyMemberInfo()
    {
        if (!IsLogined) return;
        UserData player = UserDataManager.instance.UserData;
        bool isSent = SendMessage(new Proto_SetMemberInfoReq
        {
            user_id = player.UserId, member_name = player.UserName, avatar = player.Head.CurrentHead, lv = Teams.GetSelfLv(),
        }, _ => OnPlayerDataChange());
        if (!isSent) postponed.Add(RequestSetMyMemberInfo);
    }

    /// <param name="callback">Called with true if the team has received the message.</param>
    public void RequestSendChat(string content, Action<bool>? callback = null) =>
        SendMessage(new Proto_ChatReq { content = content }, reply =>
        {
            if (!LeaveLostTeam(reply)) callback?.Invoke(reply.isok);
        });

    /// <param name="onReceived">Called when the server has received the request. Until then, the player can ask again.</param>
    public void RequestEnergy(Action? onReceived = null) => SendMessage(new Proto_EnergyReq(), reply =>
    {
        if (!LeaveLostTeam(reply)) onReceived?.Invoke();
    });

    public void RequestSendEnergy(string memberId) => SendMessage(new Proto_EnergyHelpReq { to_help_member_id = memberId });

    /// <summary>Shares the box of the player's season pass.</summary>
    public void RequestCheckBattlePassGift() => SendMessage(new Proto_CheckBattlePassGiftReq());

    /// <param name="callback">Called with the awards from the box, which the player already owns by then.</param>
    public void RequestClaimBattlePassGift(string boxId, Action<List<Award>> callback)
    {
        bool isSent = SendMessage(new Proto_ClaimBattlePassGiftReq { box_id = boxId, confirms = true }, reply =>
        {
            unanswered.Remove(typeof(Proto_ClaimBattlePassGiftResp));
            LeaveLostTeam(reply);
            List<Award> awards = reply.isok ? HttpWrapper.instance.TakeAward(reply.ap_id, (reply.award, ERecordSundryType.来源_通行证活动_团队宝箱奖励)) : [];
            // If the server refuses, the box has expired or was opened on another machine. It counts as claimed in any case.
            if (Teams.MyTeamData?.ChatDatas.OfType<BattlePassGiftData>().FirstOrDefault(gift => gift.box_id == boxId) is { } gift)
            {
                gift.is_claimed = true;
                Teams.MyTeamData.UpdateChatData(gift);
                MessageDispatcher.SendMessage(DispatcherName.TEAM_BATTLEPASSGIFT_CLAIM);
            }
            if (reply.isok) callback(awards);
        });
        if (isSent) unanswered[typeof(Proto_ClaimBattlePassGiftResp)] = () => RequestClaimBattlePassGift(boxId, callback);
    }

    /// <summary>Called when the connection is back and the player's team is known again. Completes the unanswered requests.</summary>
    public void ResumeUnanswered()
    {
        Action[] late = [.. unanswered.Values];
        unanswered.Clear();
        foreach (Action action in late) action();
    }

    public void CheckExpiredBattlePassGift()
    {
        if (IsLogined) Teams.MyTeamData?.CheckExpiredBattlePassGiftChatData();
    }

    /// <summary>Requests all leaderboards as soon as possible. While the player signs in to an account, they have to wait.</summary>
    public void RequestLeaderboards() => sinceRanks = RankRate;

    public void RequestPlayerRank()
    {
        if (CanRank) SendMessage(new Proto_UserRankReq(), reply =>
        {
            Number(reply.rank_info, static (row, rank) => row.Rank = rank);
            PlayerRankInfo = reply;
            MessageDispatcher.SendMessage(DispatcherName.RECIVEVE_RANK_PLAYER);
        });
    }

    public void RequestTeamRank()
    {
        if (CanRank) SendMessage(new Proto_TeamRankReq(), reply =>
        {
            Number(reply.rank_info, static (row, rank) => row.Rank = rank);
            Teams.TeamRankDatas = reply.rank_info;
            MessageDispatcher.SendMessage(DispatcherName.RECIVEVE_RANK_TEAM);
        });
    }

    /// <summary>Clears the leaderboard of friends, so that it is requested again when it is needed.</summary>
    public void ForgetFriends() => FriendRankInfo = null;

    public void RequestFriendRank(Action callback, List<string> friends)
    {
        if (CanRank) SendLatest(new Proto_FriendRankReq { friends = [.. friends] }, reply =>
        {
            string self = MemoryHelper.GetSocialId();
            Number(reply.rank_info, (row, rank) => (row.Rank, row.IsSelf) = (rank, row.social_id == self));
            FriendRankInfo = reply;
            callback();
        }, Teams.IsInTeamWindow);
    }

    bool CanRank => IsLogined && HttpWrapper.instance.IsLogin && HttpWrapper.instance.HasNetwork();

    void RefreshLeaderboards()
    {
        if ((sinceRanks += World.StepTime) < RankRate || !CanRank) return;
        sinceRanks = 0;
        ForgetFriends();
        RequestPlayerRank();
        RequestTeamRank();
    }

    /// <summary>Sends a request that replaces earlier ones of the same type, for example after the player has opened another team.
    /// Ignores the replies to those.</summary>
    void SendLatest<TReply>(SocketProtoReqBase<TReply> request, Action<TReply> onReply, bool showLoading = false) where TReply : SocketProtoRespBase
    {
        latest[typeof(TReply)] = request;
        Send();

        void Send()
        {
            if (!IsLatest()) return;
            bool isSent = SendMessage(request, reply =>
            {
                if (IsLatest()) onReply(reply);
            }, showLoading);
            if (!isSent) postponed.Add(Send);
        }

        bool IsLatest() => latest[typeof(TReply)] == request;
    }

    /// <summary>Returns whether the server has refused a request because the player is no longer in a team. If the game doesn't know yet,
    /// because the operator has removed the team, it now leaves the team.</summary>
    bool LeaveLostTeam(SocketProtoRespBase reply)
    {
        if (reply.error?.error_code != ErrorInfo.NoSuchTeam) return false;
        if (Teams is { IsInTeam: true, MyTeamData: { } team }) HandleTeamChange(team, new Proto_KickRespPush());
        return true;
    }

    static void Number<T>(List<T> rows, Action<T, int> take)
    {
        for (int i = 0; i < rows.Count; i++) take(rows[i], i + 1);
    }

    static void Number(List<MemberData> members, string? self) =>
        Number(members, (member, rank) => (member.Rank, member.IsSelf) = (rank, member.member_id == self));

    void ReportMissingTeam()
    {
        Permanent_Tips.instance.Show("team_exist");
        MessageDispatcher.SendMessage(this, DispatcherName.TEAM_PAGETEAM_REFERSH, true);
    }

    static void ReportTeamChange()
    {
        MessageDispatcher.SendMessage(DispatcherName.REFRESH_TEAM_INFO);
        MessageDispatcher.SendMessage(DispatcherName.TEAM_PAGETEAM_REFERSH);
    }

    /// <summary>Moves a team to its new place on the leaderboard when its score has changed.</summary>
    static void OnPlayerTeamDataChange(TeamData team)
    {
        if (Teams.TeamRankDatas is not { } ranks || ranks.Find(row => row.team_id == team.team_id) is not { } row || row.sum_lv == team.sum_lv) return;
        (row.name, row.sum_lv, row.badge, row.member_count) = (team.name, team.sum_lv, team.badge, team.member_num);
        Replace(ranks, row, static row => row.sum_lv, static (row, rank) => row.Rank = rank);
        MessageDispatcher.SendMessage(DispatcherName.RECIVEVE_RANK_TEAM);
    }

    /// <summary>Updates the name, level and avatar in the player's own rows.</summary>
    void OnPlayerDataChange()
    {
        UserData player = UserDataManager.instance.UserData;
        if (PlayerRankInfo?.rank_info is { } ranks && ranks.Find(static row => row.is_self) is { } row)
        {
            (row.name, row.lv, row.avatar) = (player.UserName, Teams.GetSelfLv(), player.Head.CurrentHead);
            Replace(ranks, row, static row => row.lv, static (row, rank) => row.Rank = rank);
        }
        if (FriendRankInfo?.rank_info is { } friends && friends.Find(static friend => friend.IsSelf) is { } own)
        {
            (own.name, own.lv, own.avatar) = (player.UserName, Teams.GetSelfLv(), player.Head.CurrentHead);
            Replace(friends, own, static friend => friend.lv, static (friend, rank) => friend.Rank = rank);
        }
    }

    /// <summary>Moves a row behind the last one with at least the same score, and numbers all rows again.</summary>
    static void Replace<T>(List<T> ranks, T row, Func<T, int> score, Action<T, int> number) where T : class
    {
        ranks.Remove(row);
        ranks.Insert(ranks.FindLastIndex(other => score(other) >= score(row)) + 1, row);
        Number(ranks, number);
    }
}
