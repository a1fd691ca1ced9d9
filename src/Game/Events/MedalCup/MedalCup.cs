namespace Hedgerow;

/// <summary>How far the cup is, and the player in it.</summary>
public enum EMedalActivityTimeState
{
    None = 1,

    /// <summary>The player has no medal yet; <see cref="ShowOpenPage"/> once the cup was explained.</summary>
    NoJoin,
    ShowOpenPage,

    /// <summary>The player has medals, and the server has yet to find a room.</summary>
    ClientJoin,
    ServerJoin,

    /// <summary>It is over, and the ranking is being settled.</summary>
    Account,
    CanClaim,
    Claimed,
}

/// <summary>The medal cup: levels bring medals, and those with the most in a room win a gift.</summary>
public sealed class MedalCup : TimedEvent<Activity_Medal>
{
    public const string Medal = "Cup_icon_03", FirstAward = "InfiniteEnergy=0.5";

    const string AccountCountdown = "MEDAL_ACCOUNT_COUNTDOWN";
    const int MedalsOfHardLevel = 3;

    /// <summary>Seconds after the ranking is settled until the game asks for it.</summary>
    const int Reserve = 5;

    public override EActivityType Type => EActivityType.Medal;

    public override string Countdown => "MEDAL_END_COUNTDOWN";

    public override string Message => DispatcherName.UPDATE_MEDALACTIVITY_DATA;

    /// <summary>Whether a cup has ended that knew nothing of the player's medals, and nobody has told the player yet.</summary>
    public bool IsMissed { get; set; }

    /// <summary>The player's room; none before the first medal.</summary>
    public Proto_MedalActivityResp? Room => Info is { } info && info.IsHasRoom() ? info.new_medal_room_data : null;

    public EMedalActivityTimeState State
    {
        get
        {
            if (!IsOn) return EMedalActivityTimeState.None;
            bool isRunning = CustomTimer.instance.GetLeftTime(Countdown) > 0;
            if (Room is { } room)
                return User.IsClaimedMedalFinalAward() ? EMedalActivityTimeState.Claimed
                    : room.final_award == 0 ? EMedalActivityTimeState.CanClaim
                    : isRunning ? EMedalActivityTimeState.ServerJoin : EMedalActivityTimeState.Account;
            if (!isRunning) return EMedalActivityTimeState.None;
            return User.GetMedalCount() > 0 ? EMedalActivityTimeState.ClientJoin
                : User.IsShowedMedalOpenPage() ? EMedalActivityTimeState.ShowOpenPage : EMedalActivityTimeState.NoJoin;
        }
    }

    /// <summary>Whether its last award has waited as long as it can.</summary>
    public bool IsClaimOverdue => Info is { } info && ServerTimeManager.instance.CurrrentTimeStamp > info.end_ts + info.new_medal_award_config.max_claim_time;

    public override (string Icon, float Scale)? Multiplied => CountsLevels ? (Medal, 0.75f) : null;

    internal override int? UnsettledRun =>
        User.GetMedalActivityData() is { cycling: > 0, MedalCount: > 0, IsClaimedFinalAward: false } cup ? cup.cycling : null;

    protected override bool EndsWithAward => true;

    protected override bool IsOver => State == EMedalActivityTimeState.None;

    static UserDataManager User => UserDataManager.instance;

    protected override bool CountsLevels => State is >= EMedalActivityTimeState.NoJoin and <= EMedalActivityTimeState.ServerJoin;

    /// <summary>A level that began in time counts as long as the ranking is not settled.</summary>
    public override void LevelWon(EnterBattleData level)
    {
        if (!IsLevelInTime || State >= EMedalActivityTimeState.CanClaim) return;
        int gain = level.LevelType == ELevelType.Difficult ? MedalsOfHardLevel : 1;
        MemoryHelper.SetMedalActivityGetMedalCount(MemoryHelper.GetMedalActivityGetMedalCount() + gain);
        Add(gain);
    }

    /// <summary>The home page shows what levels have brought; a double bonus brings it once more. False if there is nothing.</summary>
    public bool TakeGain(bool isDoubled)
    {
        int gain = MemoryHelper.GetMedalActivityGetMedalCount();
        MemoryHelper.SetMedalActivityGetMedalCount(0);
        if (isDoubled) Add(gain);
        return gain > 0;
    }

    /// <summary>What a place in the ranking wins; an empty award for one that wins nothing.</summary>
    public ActivityNewMedalAwardConfigItem AwardOf(int rank)
    {
        Dictionary<string, List<ActivityNewMedalAwardConfigItem>> awards = Info?.new_medal_award_config.final_awards ?? [];
        return (awards.GetValueOrDefault($"{Info?.cycling}") ?? awards.GetValueOrDefault("default"))?.Find(award => award.rank == rank) ?? new();
    }

    /// <summary>Gives what the player's place has won, once, and makes room for the next cup.</summary>
    public ActivityNewMedalAwardConfigItem Claim()
    {
        if (State != EMedalActivityTimeState.CanClaim) return new();
        ActivityNewMedalAwardConfigItem award = AwardOf(Room!.rank);
        User.ClaimMedalFinalAward();
        MemoryHelper.SetMedalActivityGetMedalCount(0);
        if (award.award.Length > 0) User.ChangePropCount(award.award, ERecordSundryType.来源_奖牌活动_最终奖励, isBroadcastMessage: false);
        Tell();
        HttpWrapper.instance.RequestActivityList();
        return award;
    }

    /// <summary>Asks for the room as it is now.</summary>
    public void AskForRoom()
    {
        if (Info is not null) Send(new Proto_MedalActivityReq());
    }

    protected override void Began(Activity_Medal info)
    {
        if (User.GetMedalActivityData(info.cycling).cycling != info.cycling)
        {
            User.SetMedalActivityData(new UserActivityInfo_Medal { cycling = info.cycling });
            MemoryHelper.SetMedalActivityGetMedalCount(0);
        }
        Compare(info.new_medal_room_data);
        Tell();
    }

    protected override void Ended() => CustomTimer.instance.RemoveTimer(AccountCountdown);

    protected override void TimeOver()
    {
        long settled = Info!.end_ts + Info.new_medal_award_config.award_time + Reserve - ServerTimeManager.instance.CurrrentTimeStamp;
        if (Room is { final_award: not 0 }) CustomTimer.instance.SetTimerListener(AccountCountdown, Math.Max(settled, 0), AskForRoom);
        Tell();
    }

    void Add(int medals)
    {
        User.AddMedalCount(medals);
        Upload();
    }

    void Upload()
    {
        ShowOwnMedals();
        Send(new Proto_MedalActivityReq { action = Proto_MedalActivityReq.Update, medal_count = User.GetMedalCount() });
    }

    void Send(Proto_MedalActivityReq request)
    {
        request.user_data = new() { cycling = Info!.cycling };
        HttpWrapper.instance?.HttpRequest(request, reply => Take(reply, request), enqueue: true);
    }

    void Take(Proto_MedalActivityResp reply, Proto_MedalActivityReq request)
    {
        // It may be the answer for a cup that is gone.
        if (Info is not { } info || info.cycling != request.user_data.cycling) return;
        if (reply.status == Proto_MedalActivityResp.Over && Room is null)
        {
            // It was played without a server: nothing of it is left to wait for.
            IsMissed = User.GetMedalCount() > 0 && !User.IsClaimedMedalFinalAward();
            User.ClaimMedalFinalAward();
            End();
        }
        if (reply.status != 0) return;
        info.new_medal_room_data = reply;
        Compare(reply, request.medal_count);
        Tell();
        MessageDispatcher.SendMessage(DispatcherName.GET_MEDALACTIVITY_ROOM_DATA);
    }

    /// <summary>The higher count of medals holds, whoever has it.</summary>
    /// <param name="told">What the server has just heard: it is not told the same again at once.</param>
    void Compare(Proto_MedalActivityResp? room, int told = 0)
    {
        int own = User.GetMedalCount();
        if (room is not null)
        {
            User.SetMedalRank(room.rank);
            if (room.medal_count > own) User.SetMedalCount(room.medal_count);
        }
        bool isSettled = room is { id.Length: > 0, final_award: 0 } || User.IsClaimedMedalFinalAward();
        if (own > Math.Max(room?.medal_count ?? 0, told) && !isSettled) Upload();
    }

    /// <summary>The ranking need not wait for the server to know the player's own medals.</summary>
    void ShowOwnMedals()
    {
        if (Room is not { } room || room.member_list.Find(member => member.is_self) is not { } self) return;
        self.score = User.GetMedalCount();
        room.member_list = [.. room.member_list.OrderByDescending(member => member.score)];
        for (int i = 0; i < room.member_list.Count; i++) room.member_list[i].rank = i + 1;
    }
}
