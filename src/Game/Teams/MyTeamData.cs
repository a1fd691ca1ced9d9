namespace Hedgerow;

/// <summary>The client's data about the player's own team: its members, its chat, and whether the player is its captain.
/// Sends a message for each change that pages have to show.</summary>
public sealed class MyTeamData
{
    /// <summary>Shared boxes with less than this time left count as expired. In milliseconds.</summary>
    const int AlmostOver = 5000;

    /// <summary>Null while the player has no team.</summary>
    public string? TeamId;
    public string? MyMemberId;
    public bool AmITheCaptain;

    /// <summary>All entries of the chat, oldest first.</summary>
    public List<ChatDataBase> ChatDatas = [];

    /// <summary>The chat messages, newest first. They are saved on this machine.</summary>
    public List<ChatWordsData> ChatHistory = [];
    public TeamData TeamInfo = new();

    /// <summary>Sorted by rank.</summary>
    public List<MemberData> MemberDatas = [];

    /// <summary>Whether there are new messages since the history was last saved.</summary>
    public bool IsChatHistoryDirty;

    public void SetMemberDatas(List<MemberData> members)
    {
        MemberDatas = members;
        CheckCaptain();
        SortMemberData();
    }

    public void CheckCaptain() => AmITheCaptain = MemberDatas.Find(static member => member.is_mg) is { } captain && captain.member_id == MyMemberId;

    /// <summary>Ranks the members by level, then by who reached it first.</summary>
    public void SortMemberData()
    {
        MemberDatas.Sort(static (one, other) => (other.lv, one.lv_update_ts).CompareTo((one.lv, other.lv_update_ts)));
        for (int i = 0; i < MemberDatas.Count; i++) (MemberDatas[i].Rank, MemberDatas[i].IsSelf) = (i + 1, MemberDatas[i].member_id == MyMemberId);
    }

    public void AddMember(MemberData member)
    {
        MemberDatas.Add(member);
        UpdateTotals();
        MessageDispatcher.SendMessage(DispatcherName.TEAM_ONLINE_COUNT_CHANGED);
        SortMemberData();
        Send(DispatcherName.TEAM_MEMBER_JOIN, member);
    }

    public void RemoveMember(string? id)
    {
        if (MemberDatas.Find(member => member.member_id == id) is not { } member)
        {
            LogUtil.LogWarning(string.IsNullOrEmpty(id) ? "A member without an id can't be removed from the team" : $"The team has no member {id} to remove");
            return;
        }
        MemberDatas.Remove(member);
        UpdateTotals();
        SortMemberData();
        MessageDispatcher.SendMessage(DispatcherName.TEAM_ONLINE_COUNT_CHANGED);
        Send(DispatcherName.TEAM_MEMBER_LEAVE, member);
    }

    /// <summary>Updates whether a member is online.</summary>
    public void SetOnline(string? memberId, bool isOnline)
    {
        if (MemberDatas.Find(member => member.member_id == memberId) is not { } member) return;
        member.is_online = isOnline;
        MessageDispatcher.SendMessage(DispatcherName.TEAM_ONLINE_COUNT_CHANGED);
    }

    public int GetOnLineNum() => MemberDatas.Count(static member => member.is_online);

    /// <summary>Replaces the whole chat. Sends no message, because pages rebuild their lists in this case.</summary>
    public void SetChatDatas(List<ChatWordsData> words, List<EnergyRequestData> requests,
        List<RequestJoinTeamData> joins, List<EventTeamData> events, List<BattlePassGiftData> gifts)
    {
        ChatHistory = [.. words];
        if (words.Count > 0) IsChatHistoryDirty = true;
        ChatDatas = [.. words, .. requests, .. joins, .. events, .. gifts];
        ChatDatas.ForEach(FormatChatData);
        ChatDatas.Sort(static (one, other) => one.ts.CompareTo(other.ts));
    }

    public void AddWordsData(ChatWordsData words)
    {
        ChatHistory.Insert(0, words);
        IsChatHistoryDirty = true;
        AddChatData(words);
    }

    /// <summary>Adds a request for lives or a shared box. It replaces an earlier one of the same member.</summary>
    public void AddOrReplace<T>(T entry) where T : ChatDataBase
    {
        RemoveFirst(old => old is T && old.from_id == entry.from_id);
        AddChatData(entry);
    }

    public void AddChatData(ChatDataBase entry)
    {
        FormatChatData(entry);
        ChatDatas.Add(entry);
        Send(DispatcherName.CHAT_DATA_ADDED, entry);
    }

    public void RemoveEnergyRequestChatData(string? memberId) => RemoveFirst(entry => entry is EnergyRequestData && entry.from_id == memberId);

    public void RemoveRequestJoinChatData(string requestId)
    {
        if (!RemoveFirst(entry => entry is RequestJoinTeamData request && request.request_id == requestId))
            LogUtil.LogWarning($"The chat has no request {requestId} to remove");
    }

    public void RemoveAllRequestJoinChatData()
    {
        List<ChatDataBase> requests = ChatDatas.FindAll(static entry => entry is RequestJoinTeamData);
        if (requests.Count == 0) return;
        ChatDatas.RemoveAll(requests.Contains);
        Send(DispatcherName.CHAT_DATA_REMOVED, requests);
    }

    /// <summary>Replaces a shared box by a newer version of it. Sends no message.</summary>
    public void UpdateBattlePassGiftRequesttData(BattlePassGiftData gift)
    {
        int index = ChatDatas.FindIndex(entry => entry is BattlePassGiftData old && old.box_id == gift.box_id);
        if (index >= 0) ChatDatas[index] = gift;
    }

    public void RemoveChatData(ChatDataBase entry)
    {
        if (ChatDatas.Remove(entry)) Send(DispatcherName.CHAT_DATA_REMOVED, new List<ChatDataBase> { entry });
        else LogUtil.LogWarning($"The chat has no such {entry.GetType().Name} to remove");
    }

    /// <summary>Reports that an entry has changed.</summary>
    public void UpdateChatData(ChatDataBase entry) => Send(DispatcherName.CHAT_DATA_UPDATE, entry);

    /// <summary>Removes one expired shared box.</summary>
    public void CheckExpiredBattlePassGiftChatData() =>
        RemoveFirst(static entry => entry is BattlePassGiftData gift && gift.expired_ts < TimeManager.instance.NowTimestamp * 1000 + AlmostOver);

    /// <summary>Requests for lives that the player can still answer.</summary>
    public List<ChatDataBase> GetCanHelp() =>
        ChatDatas.FindAll(entry => entry is EnergyRequestData request && request.from_id != MyMemberId && !request.IsHelped(MyMemberId));

    void UpdateTotals() => (TeamInfo.member_num, TeamInfo.sum_lv, TeamInfo.week_help_count) =
        (MemberDatas.Count, MemberDatas.Sum(static member => member.lv), MemberDatas.Sum(static member => member.help_count));

    void FormatChatData(ChatDataBase entry) =>
        entry.UserType = (entry is RequestJoinTeamData request ? request.request_id : entry.from_id) == MyMemberId
            ? TeamChatDataUserType.My
            : TeamChatDataUserType.Other;

    /// <summary>Removes the first entry that matches. Returns false if there is none.</summary>
    bool RemoveFirst(Predicate<ChatDataBase> matches)
    {
        if (ChatDatas.Find(matches) is not { } entry) return false;
        RemoveChatData(entry);
        return true;
    }

    void Send(string message, object data) => MessageDispatcher.SendMessage(this, message, data);
}
