namespace Hedgerow;

/// <summary>The client's data about teams: the player's own team, the lists of other teams, and the chat history saved on this machine.</summary>
[AutoCreateAfterResourcesInit(Priority = 70)]
public sealed class TeamManager : SingletonBehaviour<TeamManager>
{
    const float SaveRate = 5;
    const int MaxSavedMessages = 1000, RepeatTime = 6;

    readonly List<TipsData> _tips = [];
    readonly List<string> _sendMessageContent = [];
    long _lastSendmessageTime;
    float sinceSave;

    /// <summary>Null before the player has signed in, and after leaving a team.</summary>
    public MyTeamData? MyTeamData { get; private set; }

    /// <summary>The leaderboard of teams, or null until the server has sent it.</summary>
    public List<TeamRankData>? TeamRankDatas { get; set; }

    /// <summary>Teams that the player might join, or null while they are being requested.</summary>
    public List<TeamRecommendData>? TeamRecommendDatas { get; set; }

    /// <summary>How often the player has joined a team.</summary>
    public int JoinTeamCount { get; private set; }

    /// <summary>Seconds between two requests for lives.</summary>
    public long RequestEnergyCDTime { get; private set; } = 14400;

    /// <summary>Seconds until the player can ask for lives again, or 0.</summary>
    public long WaitForLives => Math.Max(StoredTime.Past(MemoryHelper.GetRequestLifeTime(), Now) + RequestEnergyCDTime + 1 - Now, 0);

    public bool IsOnline => WebSocketWrapper.instance.IsLogined;

    public bool IsInTeam => !string.IsNullOrEmpty(MyTeamData?.TeamId);

    public bool IsInTeamWindow => GameManager.instance.Window.ExistWindow(nameof(Page_Team));

    static WebSocketWrapper Channel => WebSocketWrapper.instance;

    static long Now => TimeManager.instance.NowTimestamp;

    /// <summary>The player's level as other players see it.</summary>
    public int GetSelfLv() => UserDataManager.instance.UserData.MaxPassLevelId + 1;

    /// <summary>The player's status as others see it, in bits of <see cref="UserTag"/>. They see changes as soon as the server has received them.</summary>
    public int GetSelfTag()
    {
        int tag = TimedEvents.instance.SeasonPass.IsBattlePassActivate ? CommonHelper.GetPassUserTag() : 0;
        return HttpWrapper.instance.IsVip ? CommonHelper.AddVipUserTag(tag) : tag;
    }

    /// <summary>Returns a member's current name. For players who have left, returns the given name.</summary>
    public string? GetMemberNameById(string? id, string? name) => MyTeamData?.MemberDatas.Find(member => member.member_id == id)?.name ?? name;

    /// <summary>Whether a message can be sent. The same text can be sent twice in a row, then only after a delay.</summary>
    public bool IsCanSendMessage(string msg)
    {
        if (!_sendMessageContent.Contains(msg))
        {
            _sendMessageContent.Clear();
            _lastSendmessageTime = Now;
        }
        if (_sendMessageContent.Count >= 2) return Now - _lastSendmessageTime >= RepeatTime;
        _sendMessageContent.Add(msg);
        return true;
    }

    /// <summary>Connects to the channel for teams after a sign-in, unless the player is already connected.</summary>
    public void DoConnectServerCheck()
    {
        if (Channel.IsNeedConnect) Channel.Connect();
    }

    /// <summary>Called when the player has signed in on the WebSocket.</summary>
    public void OnLoginSuccess(Proto_LoginSocketResp resp)
    {
        RequestEnergyCDTime = resp.energy_request_cd / 1000;
        MyTeamData = new MyTeamData();
        // If the player was removed from the team while the game was offline, delete the chat.
        if (string.IsNullOrEmpty(resp.team_id)) ForgetChat();
        else
        {
            Enter(resp.member_id, resp.team_id, resp.member_list, resp.join_team_ts);
            MyTeamData.SetChatDatas(Merge(resp.chat_history, StoredHistory(resp.team_id)),
                resp.energy_request_history, resp.request_team_history, resp.event_history, resp.iapbox_history);
            (MyTeamData.TeamInfo.name, MyTeamData.TeamInfo.badge) = (resp.team_name, resp.badge);
            Channel.RequestSelfTeamInfo();
            SaveChatHistoryData();
        }
        _tips.AddRange(resp.tips);
        ShareSeasonBox();
        TeamRankDatas = null;
        JoinTeamCount = resp.joined_team_count;
        Channel.RequestLeaderboards();
        Channel.ResumeUnanswered();
    }

    /// <summary>Called when the player has joined an open team.</summary>
    public void OnJoinTeam(Proto_JoinTeamResp resp) =>
        Join(resp.member_id, resp.team_id!, resp.team_name, resp.badge, resp.join_team_ts, resp.member_list,
            resp.chat_history, resp.energy_request_history, resp.event_history, resp.iapbox_history);

    /// <summary>Called when a captain has accepted the player's request to join.</summary>
    public void OnRecieveJoinTeamPush(Proto_JoinTeamRespPush resp) =>
        Join(resp.member_id, resp.team_id!, resp.team_name, resp.badge, resp.join_team_ts,
            resp.member_list, resp.chat_history, resp.energy_request_history, [], resp.iapbox_history);

    /// <summary>Called when the player has created a team and become its captain.</summary>
    public void OnCreateTeam(Proto_CreateTeamResp resp, Proto_CreateTeamReq req)
    {
        UserData player = UserDataManager.instance.UserData;
        MyTeamData = new MyTeamData
        {
            TeamId = resp.team_id, MyMemberId = resp.member_id, AmITheCaptain = true,
            TeamInfo = new TeamData
            {
                team_id = resp.team_id, name = req.name, des = req.des, badge = req.badge, min_lv = req.min_lv, isopen = req.isopen,
            },
        };
        MyTeamData.AddMember(new MemberData
        {
            member_id = resp.member_id, name = player.UserName, avatar = player.Head.CurrentHead, lv = GetSelfLv(), is_online = true, is_mg = true,
        });
        ForgetChat();
        Channel.RequestTeamRank();
        RecordManager.instance.RecordSundry(ERecordSundryType.杂项统计_团队_创建团队成功, []);
    }

    /// <summary>Called when the player has left the team or was removed from it.</summary>
    public void OnQuitTeam()
    {
        MyTeamData = null;
        ForgetChat();
        Channel.RequestTeamRank();
    }

    /// <summary>Clears the teams, since the next player may have a different one.</summary>
    public void Logout() => (MyTeamData, TeamRankDatas, TeamRecommendDatas) = (null, null, null);

    /// <summary>Saves the latest messages, if there are any new ones.</summary>
    public void SaveChatHistoryData()
    {
        if (!IsInTeam || !MyTeamData!.IsChatHistoryDirty) return;
        MyTeamData.IsChatHistoryDirty = false;
        List<ChatWordsData> kept = [.. MyTeamData.ChatHistory.OrderByDescending(static line => line.chat_index).Take(MaxSavedMessages)];
        if (kept.Count > 0) MemoryHelper.SetChatIndex(kept[0].chat_index);
        MemoryHelper.SetChatTeam(MyTeamData.TeamId!);
        MemoryHelper.SetChatInfo(JsonHelper.SerializeObject(kept));
    }

    /// <summary>Shares the box of the player's season pass if the team has other members. The server accepts one box per season.</summary>
    public void ShareSeasonBox()
    {
        if (TimedEvents.instance.SeasonPass.IsBattlePassActivate && MyTeamData is { MemberDatas.Count: > 1 }) Channel.RequestCheckBattlePassGift();
    }

    public void AddTips(TipsData tip) => _tips.Add(tip);

    /// <summary>Tells the player how their membership has changed in the meantime.</summary>
    public void ShowTips()
    {
        foreach (TipsData tip in _tips)
        {
            if (tip.type == TipsData.FirstTeam) ShowFirstTeamTip();
            else if (tip.type == TipsData.Removed) Permanent_FloatTips.Say("team_askleave_text3", PlayerTextExtensions.Plain(tip.team_name));
        }
        _tips.Clear();
    }

    /// <summary>Updates a member's name, level and avatar.</summary>
    public void MemberInfoChange(Proto_MemberInfoChangedBroadcast data)
    {
        if (MyTeamData?.MemberDatas.Find(member => member.member_id == data.member_id) is { } member)
            (member.name, member.lv, member.avatar, member.user_tag) = (data.member_name, data.lv, data.avatar, data.user_tag);
    }

    /// <summary>Called when the captain of a team has to answer the player's request to join.</summary>
    public void OnJoinTeamReqSended(string teamId) => SetWaiting(teamId, isWaiting: true);

    /// <summary>Called when the player's request to join was unsuccessful. They can ask again.</summary>
    public void OnJoinTeamReqRefused(string teamId)
    {
        SetWaiting(teamId, isWaiting: false);
        MessageDispatcher.SendMessage(this, DispatcherName.TEAM_JOINREQ_REFUSED, teamId);
    }

    protected override void Update()
    {
        if ((sinceSave += World.StepTime) < SaveRate) return;
        sinceSave = 0;
        SaveChatHistoryData();
    }

    /// <summary>Merges the messages from the server with saved ones that it no longer has. These may be older or lie in between.</summary>
    static List<ChatWordsData> Merge(List<ChatWordsData> sent, List<ChatWordsData> stored)
    {
        int newest = sent.Count > 0 ? sent[0].chat_index : int.MaxValue;
        return [.. sent.Concat(stored.Where(line => line.chat_index < newest))
            .DistinctBy(static line => line.chat_index).OrderByDescending(static line => line.chat_index)];
    }

    /// <summary>Loads the saved chat of a team. Empty if the saved chat belongs to another team.</summary>
    static List<ChatWordsData> StoredHistory(string team) =>
        MemoryHelper.GetChatTeam() == team ? JsonHelper.DeserializeObject<List<ChatWordsData>>(MemoryHelper.GetChatInfo()) ?? [] : [];

    static void ForgetChat()
    {
        MemoryHelper.SetChatIndex(0);
        MemoryHelper.SetChatInfo("");
    }

    static void ShowFirstTeamTip() => Permanent_FloatTips.Say("team_tips_gold", ConfigUtil.ConfigGlobalData["FirstJoinTeamAward"].Value);

    void SetWaiting(string teamId, bool isWaiting)
    {
        if (TeamRecommendDatas?.Find(team => team.team_id == teamId) is { } team) team.is_waiting = isWaiting;
    }

    void Enter(string? memberId, string teamId, List<MemberData> members, long joined)
    {
        (MyTeamData!.MyMemberId, MyTeamData.TeamId) = (memberId, teamId);
        MyTeamData.SetMemberDatas(members);
        (MyTeamData.TeamInfo.team_id, MyTeamData.TeamInfo.member_num, MyTeamData.TeamInfo.join_team_ts) = (teamId, members.Count, joined);
    }

    void Join(string? memberId, string teamId, string? name, int badge, long joined, List<MemberData> members,
        List<ChatWordsData> words, List<EnergyRequestData> requests, List<EventTeamData> events, List<BattlePassGiftData> gifts)
    {
        ForgetChat();
        MyTeamData = new MyTeamData();
        Enter(memberId, teamId, members, joined);
        (MyTeamData.TeamInfo.badge, MyTeamData.TeamInfo.name) = (badge, name);
        MyTeamData.SetChatDatas(words, requests, [], events, gifts);
        if (JoinTeamCount++ == 0)
        {
            ShowFirstTeamTip();
            HttpWrapper.instance.RequestGetEmail();
        }
        SaveChatHistoryData();
        ShareSeasonBox();
        Channel.RequestSelfTeamInfo();
        Channel.RequestTeamRank();
        RecordManager.instance.RecordGroup(GASDK.JoinedTeam, teamId, name ?? "");
    }
}
