namespace Hedgerow;

/// <summary>All that the game knows about teams: the player's own, the others as the server listed them, and the chat that is kept on this machine.</summary>
public sealed class TeamManager : SingletonBehaviour<TeamManager>
{
    const float SaveRate = 5;
    const int LinesKept = 1000, RepeatTime = 6;

    readonly List<TipsData> _tips = [];
    readonly List<string> _sendMessageContent = [];
    long _lastSendmessageTime;
    float sinceSave;

    /// <summary>None before the player has signed in, and after leaving a team.</summary>
    public MyTeamData? MyTeamData { get; private set; }

    /// <summary>The leaderboard of teams; none until the server has sent it.</summary>
    public List<TeamRankData>? TeamRankDatas { get; set; }

    /// <summary>Teams that the player might join; none while they are asked for.</summary>
    public List<TeamRecommendData>? TeamRecommendDatas { get; set; }

    /// <summary>How often the player has joined a team.</summary>
    public int JoinTeamCount { get; private set; }

    /// <summary>Seconds between two requests for lives.</summary>
    public long RequestEnergyCDTime { get; private set; } = 14400;

    public bool IsOnline => WebSocketWrapper.instance.IsLogined;

    public bool IsInTeam => !string.IsNullOrEmpty(MyTeamData?.TeamId);

    public bool IsInTeamWindow => GameManager.instance.Window.ExistWindow(nameof(Page_Team));

    static WebSocketWrapper Channel => WebSocketWrapper.instance;

    /// <summary>The level that counts among others.</summary>
    public int GetSelfLv() => UserDataManager.instance.UserData.MaxPassLevelId + 1;

    /// <summary>What everybody shall see of the player, as bits of <see cref="UserTag"/>. Others see it as soon as the server knows.</summary>
    public int GetSelfTag() => (TimedEvents.instance.SeasonPass.IsActivated ? UserTag.Pass : 0) | (HttpWrapper.instance.IsVip ? UserTag.Vip : 0);

    /// <summary>How a member is called now; who has left keeps the name that was given.</summary>
    public string? GetMemberNameById(string? id, string? name) => MyTeamData?.MemberDatas.Find(member => member.member_id == id)?.name ?? name;

    /// <summary>The same text may go twice at once; then it has to wait.</summary>
    public bool IsCanSendMessage(string msg)
    {
        long now = TimeManager.instance.NowTimestamp;
        if (!_sendMessageContent.Contains(msg))
        {
            _sendMessageContent.Clear();
            _lastSendmessageTime = now;
        }
        if (_sendMessageContent.Count >= 2) return now - _lastSendmessageTime >= RepeatTime;
        _sendMessageContent.Add(msg);
        return true;
    }

    /// <summary>The player has signed in on the channel.</summary>
    public void OnLoginSuccess(Proto_LoginSocketResp resp)
    {
        RequestEnergyCDTime = resp.energy_request_cd / 1000;
        MyTeamData = new MyTeamData();
        // Whoever was taken off their team while the game was away has none of it left.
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
        Channel.RequestPlayerRank();
        Channel.RequestTeamRank();
        Channel.MakeUpForAnswers();
    }

    /// <summary>The player has joined a team that is open to everybody.</summary>
    public void OnJoinTeam(Proto_JoinTeamResp resp) =>
        Join(resp.member_id, resp.team_id!, resp.team_name, resp.badge, resp.join_team_ts, resp.member_list,
            resp.chat_history, resp.energy_request_history, resp.event_history, resp.iapbox_history);

    /// <summary>A captain has let the player in.</summary>
    public void OnRecieveJoinTeamPush(Proto_JoinTeamRespPush resp) =>
        Join(resp.member_id, resp.team_id!, resp.team_name, resp.badge, resp.join_team_ts,
            resp.member_list, resp.chat_history, resp.energy_request_history, [], resp.iapbox_history);

    /// <summary>The player has founded a team, and leads it.</summary>
    public void OnCreateTeam(Proto_CreateTeamResp resp, Proto_CreateTeamReq req)
    {
        UserData player = UserDataManager.instance.UserData;
        MyTeamData = new MyTeamData
        {
            TeamId = resp.team_id, MyMemberId = resp.member_id, AmITheCaptain = true,
            TeamInfo = new TeamData
            {
                team_id = resp.team_id, name = req.name, des = req.des, badge = req.badge,
                min_lv = req.min_lv, isopen = req.isopen, sum_lv = GetSelfLv(),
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

    /// <summary>The player has left the team, or was taken off it.</summary>
    public void OnQuitTeam()
    {
        MyTeamData = null;
        ForgetChat();
        Channel.RequestTeamRank();
    }

    /// <summary>Another player has another team.</summary>
    public void Logout() => (MyTeamData, TeamRankDatas, TeamRecommendDatas) = (null, null, null);

    /// <summary>Keeps the newest of what was said, if there is anything new.</summary>
    public void SaveChatHistoryData()
    {
        if (!IsInTeam || !MyTeamData!.IsChatHistoryDirty) return;
        MyTeamData.IsChatHistoryDirty = false;
        List<ChatWordsData> kept = [.. MyTeamData.ChatHistory.OrderByDescending(static line => line.chat_index).Take(LinesKept)];
        if (kept.Count > 0) MemoryHelper.SetChatIndex(kept[0].chat_index);
        MemoryHelper.SetChatTeam(MyTeamData.TeamId!);
        MemoryHelper.SetChatInfo(JsonHelper.SerializeObject(kept));
    }

    /// <summary>Shares the box of the player's season pass, once there is somebody to share it with. The server takes one in each season.</summary>
    public void ShareSeasonBox()
    {
        if (TimedEvents.instance.SeasonPass.IsActivated && MyTeamData is { MemberDatas.Count: > 1 }) Channel.RequestCheckBattlePassGift();
    }

    public void AddTips(TipsData tip) => _tips.Add(tip);

    /// <summary>Tells what happened to the player's membership meanwhile.</summary>
    public void ShowTips()
    {
        foreach (TipsData tip in _tips)
        {
            if (tip.type == TipsData.FirstTeam) ShowFirstTeamTip();
            else if (tip.type == TipsData.Removed) Permanent_FloatTips.Say("team_askleave_text3", PlayerWords.Plain(tip.team_name));
        }
        _tips.Clear();
    }

    /// <summary>A member has another name, level or head.</summary>
    public void MemberInfoChange(Proto_MemberInfoChangedBroadcast data)
    {
        if (MyTeamData?.MemberDatas.Find(member => member.member_id == data.member_id) is { } member)
            (member.name, member.lv, member.avatar, member.user_tag) = (data.member_name, data.lv, data.avatar, data.user_tag);
    }

    /// <summary>A team's captain has to answer the player's request.</summary>
    public void OnJoinTeamReqSended(string teamId) => SetWaiting(teamId, isWaiting: true);

    /// <summary>Nothing has come of the player's request: they may ask again.</summary>
    public void OnJoinTeamReqRefused(string teamId)
    {
        SetWaiting(teamId, isWaiting: false);
        MessageDispatcher.SendMessage(this, DispatcherName.TEAM_JOINREQ_REFUSED, teamId);
    }

    protected override void Created()
    {
        base.Created();
        this.Hear(DispatcherName.BATTLEPASSACTIVITY_END, Channel.CheckExpiredBattlePassGift);
    }

    protected override void Update()
    {
        if ((sinceSave += World.StepTime) < SaveRate) return;
        sinceSave = 0;
        SaveChatHistoryData();
    }

    /// <summary>What the server sent, and what it no longer keeps: that may lie behind its lines or between them.</summary>
    static List<ChatWordsData> Merge(List<ChatWordsData> sent, List<ChatWordsData> stored)
    {
        int newest = sent.Count > 0 ? sent[0].chat_index : int.MaxValue;
        return [.. sent.Concat(stored.Where(line => line.chat_index < newest))
            .DistinctBy(static line => line.chat_index).OrderByDescending(static line => line.chat_index)];
    }

    /// <summary>What was kept of this team's chat; that of another team means nothing here.</summary>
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
        RecordManager.instance.RecordGroup("team", teamId, name ?? "");
    }
}
