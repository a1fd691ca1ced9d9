namespace Hedgerow;

/// <summary>How far the season is, and the player in it.</summary>
public enum EBattlePassActivityTimeState
{
    None = 1,

    /// <summary>It runs, and the player has not looked at it yet; <see cref="FirstJoin"/> if at none before either.</summary>
    NoJoin,
    FirstJoin,
    Join,

    /// <summary>It is over, and what was not taken on the way is still to be claimed.</summary>
    CanClaim,
    Claimed,

    /// <summary>Nothing is left to reach.</summary>
    GetMax,

    /// <summary>It is over by the machine's clock alone.</summary>
    ClientCanClaim,
}

/// <summary>What is left when a season ends: all awards that were reached and not taken, and the coins of the safe.</summary>
public sealed record SeasonRest(List<Award> Awards, int Gold)
{
    public bool IsEmpty => Awards.Count == 0 && Gold == 0;
}

/// <summary>The season pass: levels bring keys, and keys lead along a road of awards.
/// Who has the pass gets those of the second row too, and the coins of the safe at the road's end.</summary>
public sealed class SeasonPass : TimedEvent<Activity_BattlePass>
{
    public const string Key = "seasonpass_icon_hat";

    const int KeysOfHardLevel = 3;

    int keysOfLevel;

    public override EActivityType Type => EActivityType.BattlePass;

    public override string Countdown => "BATTLEPASS_END_COUNTDOWN";

    public override string Message => DispatcherName.UPDATE_BATTLEPASSACTIVITY_DATA;

    public override bool IsOn => base.IsOn && Road.IsWhole;

    public SeasonRoad Road { get; private set; } = new(new());

    /// <summary>Whether the second row is open.</summary>
    public bool IsActivated => User.GetBattlePassActivityPassState();

    /// <summary>Whether the locks of the second row are still to spring open before the player's eyes.</summary>
    public bool IsUnlockPending { get; set; }

    /// <summary>The player's record of this season.</summary>
    public UserActivityInfo_BattlePass Progress => User.GetBattlePassActivityData(Info?.cycling ?? 0);

    public EBattlePassActivityTimeState State
    {
        get
        {
            if (!IsOn) return EBattlePassActivityTimeState.None;
            if (Progress.IsClaimedFinalAward) return EBattlePassActivityTimeState.Claimed;
            if (CustomTimer.instance.GetLeftTime(Countdown) <= 0)
                return ServerTimeManager.instance.IsVouchedFor ? EBattlePassActivityTimeState.CanClaim : EBattlePassActivityTimeState.ClientCanClaim;
            if (!User.UserData.IsJoinedBattlePassActivity) return EBattlePassActivityTimeState.FirstJoin;
            if (!Progress.IsShowedBattlePassGuide) return EBattlePassActivityTimeState.NoJoin;
            return Progress.LastCount < Road.Most ? EBattlePassActivityTimeState.Join : EBattlePassActivityTimeState.GetMax;
        }
    }

    public override NearAward? WithinReach
    {
        get
        {
            if (!CountsLevels) return null;
            SeasonStep now = Road.StepAt(Progress.CurCount), then = Road.StepAt(Progress.CurCount + keysOfLevel);
            // Without the pass the safe stays shut.
            bool isNear = now.Level < then.Level && (!now.IsSafe || IsActivated);
            return isNear ? new NearAward(Key, now.Needed, now.Prize?.award ?? $"Gold={Road.Safe.get_gold}", "seasonpass_027") : null;
        }
    }

    public override (string Icon, float Scale)? Multiplied => CountsLevels ? (Key, 0.5f) : null;

    internal override int? UnsettledRun =>
        User.GetBattlePassActivityData() is { cycling: > 0, IsClaimedFinalAward: false } season && HasPlayed(season) ? season.cycling : null;

    protected override bool EndsWithAward => true;

    static UserDataManager User => UserDataManager.instance;

    /// <summary>Who knows seasons collects before looking at the new one.</summary>
    protected override bool CountsLevels => State is EBattlePassActivityTimeState.NoJoin or EBattlePassActivityTimeState.Join;

    /// <summary>Awards that wait for the player on the road.</summary>
    public int Claimable => Waiting.Count();

    /// <summary>The first level of the road where one waits; none if all are taken.</summary>
    public int? FirstClaimable => Waiting.Min(static level => (int?)level.level);

    public override void LevelStarted(EnterBattleData level)
    {
        base.LevelStarted(level);
        keysOfLevel = level.LevelType == ELevelType.Difficult ? KeysOfHardLevel : 1;
    }

    /// <summary>A level that began in the season counts, even if the season has ended meanwhile.</summary>
    public override void LevelWon(EnterBattleData level)
    {
        if (IsLevelInTime && !Progress.IsClaimedFinalAward) User.AddBattlePassActivityCount(keysOfLevel);
        LevelLost();
    }

    public override void LevelLost()
    {
        base.LevelLost();
        EndIfSettled();
    }

    /// <summary>The home page shows what levels have brought; a double bonus brings it once more. False if there is nothing.</summary>
    public bool TakeGain(bool isDoubled)
    {
        int gain = Progress.CurCount - Progress.HomeCount;
        if (isDoubled) Progress.CurCount += gain;
        Progress.HomeCount = Progress.CurCount;
        User.SetUserDataDirty();
        return gain > 0;
    }

    /// <summary>The player looks at the road for the first time in this season.</summary>
    public void Join()
    {
        User.SetIsShowedBattlePassGuide(true);
        User.JoinBattlePassActivity();
        Tell();
    }

    /// <summary>Gives the player the pass. However it was come by, the server hears of it.</summary>
    public void Activate()
    {
        if (!IsOn || IsActivated) return;
        User.SetBattlePassActivityPassState(true);
        User.SetShowBattlePassBuyAwardAni(true);
        IsUnlockPending = true;
        TellServer();
        Tell();
    }

    /// <summary>Gives the award of a level; false if it was taken before.</summary>
    public bool Claim(ActivityBattlePassAwardConfigData prize, bool isFree)
    {
        if (!IsOn || prize.count_total > Progress.CurCount || (!isFree && !IsActivated) || !User.ClaimBattlePassProgressAward(prize.level, isFree))
            return false;
        User.ChangePropCount(CommonHelper.ConvertAwards(prize.award), ERecordSundryType.来源_通行证活动_进度奖励, isBroadcastMessage: true);
        EndIfSettled();
        Tell();
        return true;
    }

    /// <summary>What would be left for the player if the season ended now.</summary>
    public SeasonRest Rest
    {
        get
        {
            if (!HasPlayed(Progress)) return new([], 0);
            return new(CommonHelper.MergeAwards([.. Waiting.SelectMany(level => CommonHelper.ConvertAwards(level.award))]),
                IsActivated ? Road.GoldAt(Progress.CurCount) : 0);
        }
    }

    /// <summary>Gives the player what is left and closes the season; nothing while it runs, as when a clock was set right meanwhile.</summary>
    public SeasonRest ClaimRest()
    {
        if (State != EBattlePassActivityTimeState.CanClaim) return new([], 0);
        SeasonRest rest = Rest;
        RecordManager.instance.RecordSundry(ERecordSundryType.杂项统计_通行证_完成进度, [Road.StepAt(Progress.CurCount).Level]);
        User.ClaimBattlePassFinalAward();
        List<Award> awards = rest.Gold > 0 ? [.. rest.Awards, new Award(ItemId.Gold, rest.Gold)] : rest.Awards;
        if (awards.Count > 0) User.ChangePropCount(awards, ERecordSundryType.来源_通行证活动_最终奖励, isBroadcastMessage: false);
        End();
        MessageDispatcher.SendMessage(DispatcherName.BATTLEPASSACTIVITY_END);
        // The next season may have begun already.
        HttpWrapper.instance?.RequestActivityList();
        return rest;
    }

    protected override void Began(Activity_BattlePass info)
    {
        Road = new SeasonRoad(info.battlepass_config);
        if (Progress.cycling != info.cycling)
        {
            User.SetBattlePassActivityData(new UserActivityInfo_BattlePass { cycling = info.cycling });
            IsUnlockPending = false;
        }
        // The server may not have heard of a pass yet; it never takes one away.
        if (info.is_pass) User.SetBattlePassActivityPassState(true);
        else if (IsActivated) TellServer();
        Tell();
    }

    protected override void Ended()
    {
        if (IsActivated) User.SetBattlePassActivityPassState(false);
    }

    protected override void TimeOver()
    {
        EndIfSettled();
        Tell();
    }

    /// <summary>A season that leaves nothing to hand out says no goodbye: the next one begins in its place.</summary>
    void EndIfSettled()
    {
        if (RunOfLevel < 0 && State == EBattlePassActivityTimeState.CanClaim && Rest.IsEmpty) ClaimRest();
    }

    /// <summary>Whether the player has seen the road or found a key. Nobody else has anything to claim.</summary>
    static bool HasPlayed(UserActivityInfo_BattlePass season) => season.IsShowedBattlePassGuide || season.CurCount > 0;

    /// <summary>Only when the server knows of the pass can the team get its gift.</summary>
    void TellServer() => HttpWrapper.instance?.HttpRequest(new Proto_BattlePassActivityReq
    {
        action = Proto_BattlePassActivityReq.Update,
        user_data = new() { cycling = Info!.cycling },
        player_data = new() { cycling = Info.cycling, is_pass = true },
    }, static reply =>
    {
        if (!reply.is_pass) return;
        WebSocketWrapper.instance.RequestSetMyMemberInfo();
        TeamManager.instance.ShareSeasonBox();
    }, enqueue: true);

    IEnumerable<ActivityBattlePassAwardConfigData> Waiting => Left(isFree: true).Concat(IsActivated ? Left(isFree: false) : []);

    /// <summary>Levels whose award is still there. The pass itself is that of the second row's first level.</summary>
    IEnumerable<ActivityBattlePassAwardConfigData> Left(bool isFree) =>
        Road.ReachedBy(Progress.CurCount, isFree)
            .Where(level => !(isFree ? Progress.ClaimedFreeAward : Progress.ClaimedBattlePassAward).Contains(level.level) && level.award.Length > 0);
}
