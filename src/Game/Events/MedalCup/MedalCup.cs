namespace Hedgerow;

/// <summary>The state of the cup and of the player's participation.</summary>
public enum EMedalActivityTimeState
{
    None = 1,

    /// <summary>The player has no medals yet. The state is <see cref="ShowOpenPage"/> instead once the introduction has been shown.</summary>
    NoJoin,
    ShowOpenPage,

    /// <summary>The player has medals, but the server hasn't assigned a room yet.</summary>
    ClientJoin,
    ServerJoin,

    /// <summary>The cup has ended, and the server is still finalising the ranking.</summary>
    Account,
    CanClaim,
    Claimed,
}

/// <summary>The medal cup event. Won levels earn medals, and the players with the most medals in a room win a gift.</summary>
public sealed class MedalCup : TimedEvent<Activity_Medal>
{
    public const string Medal = "Cup_icon_03", JOIN_MEDALACTIVITY_AWARD = "InfiniteEnergy=0.5";

    const string AccountCountdown = "MEDAL_ACCOUNT_COUNTDOWN";

    /// <summary>Seconds before the end in which players aren't invited to their first cup.</summary>
    const int LastDay = 86400;

    /// <summary>Seconds to wait after the ranking should be final before requesting it.</summary>
    const int MEDAL_CLAIM_LOCAL_DELAY = 5;

    public override EActivityType Type => EActivityType.Medal;

    public override string Countdown => "MEDAL_END_COUNTDOWN";

    public override string Message => DispatcherName.UPDATE_MEDALACTIVITY_DATA;

    /// <summary>Whether a cup has ended without the server receiving the player's medals, and the player hasn't been told yet.</summary>
    public bool IsMissedNoticeDue
    {
        get => MemoryHelper.GetMissedMedalNotice();
        set => MemoryHelper.SetMissedMedalNotice(value);
    }

    /// <summary>The server may start the cup for players whose game still keeps its page closed. They don't win medals yet.</summary>
    public override bool IsOn => base.IsOn && User.IsSystemUnlock(nameof(Page_MedalActivityRank));

    /// <summary>The player's room, or null before the first medal.</summary>
    public Proto_MedalActivityResp? Room => Info is { } info && info.IsHasRoom() ? info.new_medal_room_data : null;

    public EMedalActivityTimeState State
    {
        get
        {
            if (!IsOn) return EMedalActivityTimeState.None;
            bool hasTimeLeft = CustomTimer.instance.GetLeftTime(Countdown) > 0;
            if (Room is { } room)
                return User.IsClaimedMedalFinalAward() ? EMedalActivityTimeState.Claimed
                    : room.final_award == 0 ? EMedalActivityTimeState.CanClaim
                    : hasTimeLeft ? EMedalActivityTimeState.ServerJoin : EMedalActivityTimeState.Account;
            if (!hasTimeLeft) return EMedalActivityTimeState.None;
            return User.GetMedalCount() > 0 ? EMedalActivityTimeState.ClientJoin
                : IsTooLateForNewcomer ? EMedalActivityTimeState.None
                : User.IsShowedMedalOpenPage() ? EMedalActivityTimeState.ShowOpenPage : EMedalActivityTimeState.NoJoin;
        }
    }

    /// <summary>Whether the final award has been waiting for too long. The home page then opens the claim page itself.</summary>
    public bool IsClaimOverdue => Info is { } info && ServerTimeManager.instance.CurrrentTimeStamp >= info.end_ts + info.new_medal_award_config.max_claim_time;

    public override (string Icon, float Scale)? MultipliedItemIcon => CountsLevels ? (Medal, 0.75f) : null;

    internal override int? UnclaimedRun =>
        User.GetMedalActivityData() is { cycling: > 0, MedalCount: > 0, IsClaimedFinalAward: false } cup ? cup.cycling : null;

    internal override MedalActivityUserData CreateRunData(int cycling) =>
        new() { cycling = cycling, room_id = User.GetMedalActivityDataIgnoreNull(cycling)?.RoomId };

    protected override bool EndsWithAward => true;

    protected override bool IsOver => State == EMedalActivityTimeState.None;

    /// <summary>Whether this would be the player's first cup, and only its last day is left.
    /// Everybody else would be far ahead, so the player starts with the next one, even on its last day.</summary>
    bool IsTooLateForNewcomer => MemoryHelper.GetExplainedRun(Type) < 0 && CustomTimer.instance.GetLeftTime(Countdown) <= LastDay
        && MemoryHelper.GetFirstMedalCup() >= Info!.cycling;

    static UserDataManager User => UserDataManager.instance;

    protected override bool CountsLevels => State is >= EMedalActivityTimeState.NoJoin and <= EMedalActivityTimeState.ServerJoin;

    /// <summary>A level started during the cup counts until the ranking is final.</summary>
    public override void LevelWon(EnterBattleData level)
    {
        if (!IsLevelInTime || State >= EMedalActivityTimeState.CanClaim) return;
        MemoryHelper.SetMedalActivityGetMedalCount(MemoryHelper.GetMedalActivityGetMedalCount() + level.EventFactor);
        Add(level.EventFactor);
    }

    /// <summary>Marks new medals as shown by the home page. A double bonus adds them once more. Returns false if there are none.</summary>
    public bool TakeGain(bool isDoubled)
    {
        int gain = MemoryHelper.GetMedalActivityGetMedalCount();
        MemoryHelper.SetMedalActivityGetMedalCount(0);
        if (isDoubled) Add(gain);
        return gain > 0;
    }

    /// <summary>Returns the award for a rank, or an empty one if that rank wins nothing.</summary>
    public ActivityNewMedalAwardConfigItem GetMedalActivityRankAwardData(int rank)
    {
        Dictionary<string, List<ActivityNewMedalAwardConfigItem>> awards = Info?.new_medal_award_config.final_awards ?? [];
        return (awards.GetValueOrDefault($"{Info?.cycling}") ?? awards.GetValueOrDefault("default"))?.Find(award => award.rank == rank) ?? new();
    }

    /// <summary>Grants the award for the player's rank, once, and requests the event list so that the next cup can start.</summary>
    public ActivityNewMedalAwardConfigItem Claim()
    {
        if (State != EMedalActivityTimeState.CanClaim) return new();
        ActivityNewMedalAwardConfigItem award = GetMedalActivityRankAwardData(Room!.rank);
        User.ClaimMedalFinalAward();
        MemoryHelper.SetMedalActivityGetMedalCount(0);
        if (award.award.Length > 0) User.ChangePropCount(award.award, ERecordSundryType.来源_奖牌活动_最终奖励, isBroadcastMessage: false);
        NotifyChanged();
        HttpWrapper.instance.RequestActivityList();
        return award;
    }

    /// <summary>Removes the red dot of the home page's button, except for a gift that is ready to claim.</summary>
    public void MarkNewsSeen()
    {
        if (User.GetMedalRedDot()) User.SetMedalRedDot(false);
        MessageDispatcher.SendMessage(DispatcherName.UPDATE_MEDALACTIVITY_RED);
    }

    /// <summary>Requests the current state of the room.</summary>
    public void RequestRoom()
    {
        if (Info is not null) Send(new Proto_MedalActivityReq());
    }

    protected override void RunUpdated(Activity_Medal info)
    {
        if (User.GetMedalActivityData(info.cycling).cycling != info.cycling)
        {
            User.SetMedalActivityData(new UserActivityInfo_Medal { cycling = info.cycling });
            MemoryHelper.SetMedalActivityGetMedalCount(0);
        }
        if (IsOn && MemoryHelper.GetFirstMedalCup() > info.cycling) MemoryHelper.SetFirstMedalCup(info.cycling);
        // If a wrong clock has ended the cup before the player had a room, it continues.
        if (Room is null && User.IsClaimedMedalFinalAward() && IsRunning)
        {
            User.ClaimMedalFinalAward(isClaimed: false);
            IsMissedNoticeDue = false;
        }
        SyncMedals(info.new_medal_room_data);
        NotifyChanged();
    }

    protected override void Ended() => CustomTimer.instance.RemoveTimer(AccountCountdown);

    protected override void TimeOver()
    {
        long settled = Info!.end_ts + Info.new_medal_award_config.award_time + MEDAL_CLAIM_LOCAL_DELAY - ServerTimeManager.instance.CurrrentTimeStamp;
        if (Room is { final_award: not 0 })
        {
            CustomTimer.instance.SetTimerListener(AccountCountdown, Math.Max(settled, 0), RequestRoom);
            User.SetMedalRedDot(true);
        }
        NotifyChanged();
    }

    void Add(int medals)
    {
        User.AddMedalCount(medals);
        Upload();
    }

    void Upload()
    {
        ShowOwnMedals();
        Send(new Proto_MedalActivityReq
        {
            action = Proto_MedalActivityReq.Update,
            cycling = Info!.cycling,
            medal_count = User.GetMedalCount(),
            level = User.UserData.MaxUnlockLevelId,
        });
    }

    void Send(Proto_MedalActivityReq request)
    {
        request.user_data = CreateRunData(Info!.cycling);
        HttpWrapper.instance?.HttpRequest(request, reply => Take(reply, request), enqueue: true);
    }

    void Take(Proto_MedalActivityResp reply, Proto_MedalActivityReq request)
    {
        // The reply may belong to an earlier cup.
        if (Info is not { } info || info.cycling != request.user_data.cycling) return;
        if (reply.status == Proto_MedalActivityResp.Over && Room is null)
        {
            // The medals never reached the server, so there is no result to wait for.
            IsMissedNoticeDue = User.GetMedalCount() > 0 && !User.IsClaimedMedalFinalAward();
            User.ClaimMedalFinalAward();
            End();
            // The next cup may have started already.
            HttpWrapper.instance.RequestActivityList();
        }
        if (reply.status != 0) return;
        info.new_medal_room_data = reply;
        TimedEvents.instance.SetActivityDirty();
        SyncMedals(reply, request.medal_count);
        NotifyChanged();
        MessageDispatcher.SendMessage(DispatcherName.GET_MEDALACTIVITY_ROOM_DATA);
    }

    /// <summary>Synchronises the player's medal count with the server. The higher count wins.</summary>
    /// <param name="reported">The count that the server has just received, which isn't sent again.</param>
    void SyncMedals(Proto_MedalActivityResp? room, int reported = 0)
    {
        int own = User.GetMedalCount();
        if (room is not null)
        {
            User.SetMedalRank(room.rank);
            User.SetMedalRoomId(room.id);
            if (room.medal_count > own) User.SetMedalCount(room.medal_count);
        }
        bool isSettled = room is { id.Length: > 0, final_award: 0 } || User.IsClaimedMedalFinalAward();
        if (own > Math.Max(room?.medal_count ?? 0, reported) && !isSettled) Upload();
    }

    /// <summary>Updates the player's own medals in the ranking without waiting for the server.</summary>
    void ShowOwnMedals()
    {
        if (Room is not { } room || room.member_list.Find(member => member.IsSelf) is not { } self) return;
        self.score = User.GetMedalCount();
        room.member_list = [.. room.member_list.OrderByDescending(member => member.score)];
        for (int i = 0; i < room.member_list.Count; i++) room.member_list[i].rank = i + 1;
    }
}
