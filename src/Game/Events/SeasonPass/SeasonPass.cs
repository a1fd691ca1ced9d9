namespace Hedgerow;

/// <summary>The state of the season and of the player's participation.</summary>
public enum EBattlePassActivityTimeState
{
    None = 1,

    /// <summary>The season is running, but the player hasn't opened it yet. <see cref="FirstJoin"/> if the player has never opened a season.</summary>
    NoJoin,
    FirstJoin,
    Join,

    /// <summary>The season has ended, and the remaining awards can still be claimed.</summary>
    CanClaim,
    Claimed,

    /// <summary>There is nothing left to reach.</summary>
    GetMax,

    /// <summary>The season has ended according to the local clock, which the server hasn't confirmed yet.</summary>
    ClientCanClaim,
}

/// <summary>The remaining awards at the end of a season: all that were reached but not claimed, and the coins in the safe.</summary>
public sealed record BattlePassFinalAwardTotal(List<Award> Awards, int GoldCount)
{
    public bool IsEmpty => Awards.Count == 0 && GoldCount == 0;
}

/// <summary>The season pass event. Won levels earn keys, and keys lead along a road of awards.
/// Players with the pass also get the awards of the second row, and the coins in the safe at the end of the road.</summary>
public sealed class SeasonPass : TimedEvent<Activity_BattlePass>
{
    public const string Key = "seasonpass_icon_hat";

    const int MaxTestKeys = 6;

    int keysOfLevel;

    public override EActivityType Type => EActivityType.BattlePass;

    public override string Countdown => "BATTLEPASS_END_COUNTDOWN";

    public override string Message => DispatcherName.UPDATE_BATTLEPASSACTIVITY_DATA;

    public SeasonRoad Road { get; private set; } = new(new());

    /// <summary>Whether the second row is unlocked.</summary>
    public bool IsBattlePassActivate => User.IsBattlePassActivate;

    /// <inheritdoc cref="UserActivityInfo_BattlePass.IsNeedShowBattlePassUnlockAni"/>
    public bool IsNeedShowBattlePassUnlockAni => Progress.IsNeedShowBattlePassUnlockAni;

    /// <summary>The number of keys that each level earns during a test, or 0.</summary>
    public int TestKeys { get; private set; }

    /// <summary>The player's progress in the current season.</summary>
    public UserActivityInfo_BattlePass Progress => User.GetBattlePassActivityData(Info?.cycling ?? 0);

    public EBattlePassActivityTimeState State
    {
        get
        {
            if (!IsOn) return EBattlePassActivityTimeState.None;
            if (Progress.IsClaimedFinalAward) return EBattlePassActivityTimeState.Claimed;
            if (CustomTimer.instance.GetLeftTime(Countdown) <= 0)
                return ServerTimeManager.instance.IsConfirmed ? EBattlePassActivityTimeState.CanClaim : EBattlePassActivityTimeState.ClientCanClaim;
            if (!User.UserData.IsJoinedBattlePassActivity) return EBattlePassActivityTimeState.FirstJoin;
            if (!Progress.IsShowedBattlePassGuide) return EBattlePassActivityTimeState.NoJoin;
            return Progress.LastCount < Road.Most ? EBattlePassActivityTimeState.Join : EBattlePassActivityTimeState.GetMax;
        }
    }

    /// <summary>The number of awards on the road that can be claimed now.</summary>
    public int Claimable => Waiting.Count();

    /// <summary>The first level with an award that can be claimed now, or null.</summary>
    public int? FirstClaimable => Waiting.Min(static level => (int?)level.level);

    public override ReachableAward? WithinReach
    {
        get
        {
            if (!CountsLevels) return null;
            SeasonStep now = Road.GetLevelDataByCount(Progress.CurCount), then = Road.GetLevelDataByCount(Progress.CurCount + keysOfLevel);
            // The safe stays locked without the pass.
            bool isNear = now.Level < then.Level && (!now.IsSafe || IsBattlePassActivate);
            return isNear ? new ReachableAward(Key, now.Needed, PrizeOf(now), "seasonpass_027") : null;
        }
    }

    public override (string Icon, float Scale)? MultipliedItemIcon => CountsLevels ? (Key, 0.5f) : null;

    internal override int? UnclaimedRun =>
        User.GetBattlePassActivityData() is { cycling: > 0, IsClaimedFinalAward: false } season && HasPlayed(season) ? season.cycling : null;

    internal override BattlePassActivityUserData CreateRunData(int cycling) => new() { cycling = cycling };

    protected override bool EndsWithAward => true;

    static UserDataManager User => UserDataManager.instance;

    static bool HasPass => User.GetBattlePassActivityPassState();

    /// <summary>Players who have opened an earlier season collect keys even before they open the new one.</summary>
    protected override bool CountsLevels => State is EBattlePassActivityTimeState.NoJoin or EBattlePassActivityTimeState.Join;

    public override void LevelStarted(EnterBattleData level)
    {
        base.LevelStarted(level);
        keysOfLevel = TestKeys > 0 ? TestKeys : level.EventFactor;
    }

    /// <summary>A level started during the season counts, even if the season has ended in the meantime.</summary>
    public override void LevelWon(EnterBattleData level)
    {
        if (IsLevelInTime && !Progress.IsClaimedFinalAward) User.AddBattlePassActivityCount(keysOfLevel);
    }

    public override void LevelEnded()
    {
        base.LevelEnded();
        EndIfSettled();
    }

    /// <summary>Marks new keys as shown by the home page. A double bonus adds them once more. Returns false if there are none.</summary>
    public bool TakeGain(bool isDoubled)
    {
        int gain = Progress.CurCount - Progress.HomeCount;
        if (isDoubled) Progress.CurCount += gain;
        Progress.HomeCount = Progress.CurCount;
        User.SetUserDataDirty();
        return gain > 0;
    }

    /// <summary>Marks the season as opened by the player.</summary>
    public void Join()
    {
        User.SetIsShowedBattlePassGuide(true);
        User.JoinBattlePassActivity();
        NotifyChanged();
    }

    /// <summary>Gives the player the pass and reports it to the server, no matter how the player got it.</summary>
    public void Activate()
    {
        if (!IsOn || HasPass) return;
        User.SetBattlePassActivityPassState(true);
        User.SetShowBattlePassBuyAwardAni(true);
        User.SetNeedShowBattlePassUnlockAni(true);
        ReportPass();
        NotifyChanged();
    }

    /// <summary>Grants the award of a level. Returns false if it can't be claimed or has already been claimed.</summary>
    public bool Claim(ActivityBattlePassAwardConfigData prize, bool isFree)
    {
        if (!IsOn || prize.count_total > Progress.CurCount || (!isFree && !IsBattlePassActivate) || !User.ClaimBattlePassProgressAward(prize.level, isFree))
            return false;
        User.ChangePropCount(prize.award, ERecordSundryType.来源_通行证活动_进度奖励, isBroadcastMessage: true);
        EndIfSettled();
        NotifyChanged();
        return true;
    }

    /// <summary>Returns the awards that would remain for the player if the season ended now.</summary>
    public BattlePassFinalAwardTotal GetBattlePassFinalAwardTotal() => !HasPlayed(Progress) ? new([], 0)
        : new(CommonHelper.MergeAwards([.. Waiting.SelectMany(level => CommonHelper.ConvertAwards(level.award))]),
            IsBattlePassActivate ? Road.GoldAt(Progress.CurCount) : 0);

    /// <summary>Grants the remaining awards and closes the season.
    /// Does nothing while the season is running, such as after a wrong clock has been corrected.</summary>
    public BattlePassFinalAwardTotal ClaimRest()
    {
        if (State != EBattlePassActivityTimeState.CanClaim) return new([], 0);
        BattlePassFinalAwardTotal rest = GetBattlePassFinalAwardTotal();
        List<string> awards = [.. Waiting.Select(static level => level.award).Where(static award => award.Length > 0)];
        if (rest.GoldCount > 0) awards.Add($"{ItemId.Gold}={rest.GoldCount}");
        if (HasPlayed(Progress) && awards.Count > 0)
        {
            User.ChangePropCount(string.Join('+', awards), ERecordSundryType.来源_通行证活动_最终奖励, isBroadcastMessage: false);
            // The season may continue if a wrong clock has ended it, so none of these awards may stay claimable.
            foreach (bool isFree in IsBattlePassActivate ? [true, false] : (bool[])[true])
                foreach (ActivityBattlePassAwardConfigData level in Left(isFree).ToArray()) User.ClaimBattlePassProgressAward(level.level, isFree);
        }
        Close();
        return rest;
    }

    /// <summary>Asks the server whether the player has the pass, because another device may have bought it.</summary>
    /// <param name="onReply">Called when the server has replied.</param>
    public void ReqBattlePassState(Action? onReply = null)
    {
        if (Info is not { } info || HttpWrapper.instance is not { IsLogin: true } server) return;
        server.HttpRequest(new Proto_BattlePassActivityReq { cycling = info.cycling, user_data = CreateRunData(info.cycling) }, reply =>
        {
            if (Info?.cycling != info.cycling) return;
            if (reply.status == 0)
            {
                Info.final_award = reply.final_award;
                // The server may not know about the pass yet. It never revokes one.
                if (reply.is_pass) User.SetBattlePassActivityPassState(true);
                NotifyChanged();
            }
            onReply?.Invoke();
        });
    }

    /// <summary>Sets the number of keys that each level earns, for developers. 0 restores the normal number.</summary>
    public void ChangeBattlePassAddCount(int count) => TestKeys = Math.Clamp(count, 0, MaxTestKeys);

    /// <summary>Adds the keys of <see cref="ChangeBattlePassAddCount"/> once.</summary>
    public void TestBattlePassAddCount()
    {
        if (TestKeys > 0) User.AddBattlePassActivityCount(TestKeys);
    }

    /// <summary>Moves the player to a level of the road or a step of the safe, for developers.
    /// The first level without keys also returns the claimed awards.</summary>
    /// <param name="lv">The level. A negative one keeps the keys, and makes the player new to seasons.</param>
    /// <param name="count">The number of keys collected for that level.</param>
    public void ChangeBattlePassData(int lv, int count)
    {
        if (State is EBattlePassActivityTimeState.None or EBattlePassActivityTimeState.Claimed or EBattlePassActivityTimeState.ClientCanClaim)
        {
            LogUtil.LogWarning($"The season can't be changed in the state {State}");
            return;
        }
        int end = Road.Safe.FinalAwardStartLevel + Road.Safe.max_time;
        if (lv >= end)
        {
            LogUtil.LogWarning($"The season has no level {lv}: the last one is {end - 1}");
            return;
        }
        if (lv < 0 || (lv, count) == (0, 0))
        {
            Progress.IsShowedBattlePassGuide = false;
            Progress.ClaimedFreeAward.Clear();
            Progress.ClaimedBattlePassAward.Clear();
        }
        if (lv < 0) User.UserData.IsJoinedBattlePassActivity = false;
        else
        {
            int keys = lv < Road.Free.Count
                ? Road.Free[lv].count_total - Road.Free[lv].count + Math.Min(count, Road.Free[lv].count)
                : Road.Length + (lv - Road.Safe.FinalAwardStartLevel) * Road.Safe.cost_key + count;
            User.SetBattlePassActivityCount(keys);
            Progress.HomeCount = keys;
        }
        User.SetUserDataDirty();
        NotifyChanged();
    }

    protected override void RunUpdated(Activity_BattlePass info)
    {
        Road = new SeasonRoad(info.battlepass_config);
        if (Progress.cycling != info.cycling) User.SetBattlePassActivityData(new UserActivityInfo_BattlePass { cycling = info.cycling });
        // If a wrong clock has ended the season too early, it continues, unless the safe has been paid out.
        if (Progress.IsClaimedFinalAward && IsRunning
            && !(info.is_pass && Road.GoldAt(Progress.CurCount) > 0)) User.ClaimBattlePassFinalAward(isClaimed: false);
        // The server may not know about the pass yet. It never revokes one.
        if (info.is_pass) User.SetBattlePassActivityPassState(true);
        else if (HasPass) ReportPass();
        NotifyChanged();
    }

    protected override void Ended()
    {
        if (HasPass) User.SetBattlePassActivityPassState(false);
    }

    /// <summary>Awards of a pass that was bought on another device are due, too, so the season only closes after the server's reply.
    /// Without a reply, the next list of events repeats this call.</summary>
    protected override void TimeOver()
    {
        WebSocketWrapper.instance.CheckExpiredBattlePassGift();
        NotifyChanged();
        ReqBattlePassState(() =>
        {
            CheckNoLimitLevelClaimFinalAward();
            EndIfSettled();
        });
    }

    /// <summary>Closes a season that has ended for a player who never reached the level at which it opens.</summary>
    void CheckNoLimitLevelClaimFinalAward()
    {
        if (Info is { } info && User.UserData.MaxUnlockLevelId < info.limit_level && !Progress.IsClaimedFinalAward
            && CustomTimer.instance.GetLeftTime(Countdown) <= 0 && ServerTimeManager.instance.IsConfirmed) Close();
    }

    /// <summary>Marks the season as finished for the player, so that the next one can start.</summary>
    void Close()
    {
        CheckBattlePassEndRecord();
        User.ClaimBattlePassFinalAward();
        End();
        MessageDispatcher.SendMessage(DispatcherName.BATTLEPASSACTIVITY_END);
        // The next season may have started already.
        HttpWrapper.instance?.RequestActivityList();
    }

    /// <summary>Reports how far the player has come: each level of the road, but only every tenth step of the safe.</summary>
    void CheckBattlePassEndRecord()
    {
        int progress = Road.GetLevelDataByCount(Progress.CurCount).Level switch
        {
            <= 31 and var level => level - 1,
            41 => 50,
            51 => 100,
            61 => 150,
            _ => -1,
        };
        if (progress >= 0) RecordManager.instance.RecordSundry(ERecordSundryType.杂项统计_通行证_完成进度, [progress]);
    }

    /// <summary>Closes a season without an announcement if no awards remain, so that the next one can start.
    /// Waits until the player has signed in, because they may have bought the pass on another device.</summary>
    void EndIfSettled()
    {
        if (RunOfLevel < 0 && HttpWrapper.instance is { IsLogin: true }
            && State == EBattlePassActivityTimeState.CanClaim && GetBattlePassFinalAwardTotal().IsEmpty) ClaimRest();
    }

    /// <summary>Returns the award for reaching the end of a step. Players with the pass look forward to that of the second row.</summary>
    AwardBoxBaseData PrizeOf(SeasonStep step) =>
        (IsBattlePassActivate ? Road.Pass.Find(level => level.level == step.Level && level.award.Length > 0) : null)
        ?? (AwardBoxBaseData?)step.Prize ?? new AwardBoxBaseData { award = $"Gold={Road.Safe.get_gold}" };

    /// <summary>Whether the player has opened the season or earned a key. Otherwise there is nothing to claim.</summary>
    static bool HasPlayed(UserActivityInfo_BattlePass season) => season.IsShowedBattlePassGuide || season.CurCount > 0;

    /// <summary>Reports the pass to the server, which must know about it before the team can get its gift.</summary>
    void ReportPass() => HttpWrapper.instance?.HttpRequest(new Proto_BattlePassActivityReq
    {
        action = Proto_BattlePassActivityReq.Update,
        cycling = Info!.cycling,
        user_data = CreateRunData(Info.cycling),
        player_data = new() { cycling = Info.cycling, is_pass = true },
    }, static reply =>
    {
        if (!reply.is_pass) return;
        WebSocketWrapper.instance.RequestSetMyMemberInfo();
        TeamManager.instance.ShareSeasonBox();
    }, enqueue: true);

    IEnumerable<ActivityBattlePassAwardConfigData> Waiting => Left(isFree: true).Concat(IsBattlePassActivate ? Left(isFree: false) : []);

    /// <summary>Returns the reached levels whose award hasn't been claimed. Skips the first level of the second row, whose award is the pass itself.</summary>
    IEnumerable<ActivityBattlePassAwardConfigData> Left(bool isFree) =>
        Road.ReachedBy(Progress.CurCount, isFree)
            .Where(level => !(isFree ? Progress.ClaimedFreeAward : Progress.ClaimedBattlePassAward).Contains(level.level) && level.award.Length > 0);
}
