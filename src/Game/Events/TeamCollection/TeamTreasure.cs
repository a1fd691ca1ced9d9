namespace Hedgerow;

/// <summary>The state of the team treasure and of the player's participation.</summary>
public enum ETeamCollectionActivityTimeState
{
    None = 1,

    /// <summary>The player isn't in a team, which collecting requires.</summary>
    NoJoinTeam,

    /// <summary>The player hasn't seen the introduction yet.</summary>
    NoShowOpenPage,

    /// <summary>The player has no points for this team yet, or is excluded from collecting.</summary>
    NoScore,
    HaveScore,

    /// <summary>The event has ended, and the server is still counting the points.</summary>
    TimeOver,
    CanClaimFinalAward,
    CompleteOver,
}

/// <summary>The team treasure event. Won levels earn gems, and the gems of all members open three boxes for everyone who has contributed.
/// The best members of the team get an extra award.</summary>
public sealed class TeamTreasure : TimedEvent<Activity_TeamCollection>
{
    public const string Gem = "team2_icon_gem";

    const int NoTest = -1;

    public override EActivityType Type => EActivityType.TeamCollection;

    public override string Countdown => "TEAM_COLLECT_END_COUNTDOWN";

    public override string Message => DispatcherName.UPDATE_TEAM_COLLECT_ACTIVITY_DATA;

    /// <summary>The server's data about the player's team, or null without a team.</summary>
    public ActivityTeamCollectionRoomData? Room => Info?.room;

    /// <summary>The team's boxes, the smallest first.</summary>
    public IReadOnlyList<ActivityTeamCollectionRoomLevel> Boxes => Room is { } room ? Info!.config.GetRoomLevel($"{room.level}") : [];

    public ETeamCollectionActivityTimeState State
    {
        get
        {
            if (!IsOn) return ETeamCollectionActivityTimeState.None;
            if (Progress.IsCompleteOver) return ETeamCollectionActivityTimeState.CompleteOver;
            if (!IsRunning) return Info!.final_award == 0 ? ETeamCollectionActivityTimeState.CanClaimFinalAward : ETeamCollectionActivityTimeState.TimeOver;
            if (!Progress.IsShowOpenPage) return ETeamCollectionActivityTimeState.NoShowOpenPage;
            if (Room is null && !TeamManager.instance.IsInTeam) return ETeamCollectionActivityTimeState.NoJoinTeam;
            return Place == ETeamCollectionJoinState.Join ? ETeamCollectionActivityTimeState.HaveScore : ETeamCollectionActivityTimeState.NoScore;
        }
    }

    /// <summary>The list of the team (ranked, unranked or excluded) that contains the player.</summary>
    public ETeamCollectionJoinState Place => Room?.GetCurTeamCollectionJoinState() ?? ETeamCollectionJoinState.None;

    /// <summary>The number of gems that each level earns during a test, or -1.</summary>
    public int TestGems { get; private set; } = NoTest;

    /// <summary>The number of boxes that the team has filled.</summary>
    public int Filled => Boxes.Count(box => box.score <= Room!.score);

    /// <summary>Whether the player may open the next box. Only members who have contributed may.</summary>
    public bool CanOpenBox => Self is { score: > 0 } && Progress.TeamAwards.Count < Filled;

    /// <summary>Whether the award for the player's rank is due: at the end, or as soon as every box is open.</summary>
    public bool CanClaimRank => Self is { score: > 0, rank: var rank } && RankAward(rank).Length > 0 && !Progress.IsClaimedPersonalAward
        && !CanOpenBox && (Progress.TeamAwards.Count >= Boxes.Count || State == ETeamCollectionActivityTimeState.CanClaimFinalAward);

    public bool CanClaimAny => CanOpenBox || CanClaimRank;

    /// <summary>Whether the player has opened all boxes.</summary>
    public bool HasAllBoxes => Boxes.Count > 0 && Progress.TeamAwards.Count >= Boxes.Count;

    /// <summary>Whether the player has opened all boxes and received the award for the rank, if there is one.</summary>
    public bool IsComplete => HasAllBoxes && !CanClaimAny;

    /// <summary>Whether awards have been waiting for too long. The home page then opens the claim page itself.</summary>
    public bool IsClaimOverdue => Info is { } info && ServerTimeManager.instance.CurrrentTimeStamp >= info.end_ts + info.config.max_claim_time;

    /// <summary>The player's progress in the current run.</summary>
    public UserActivityInfo_TeamCollection Progress => User.GetTeamCollectionActivityData(Info?.cycling ?? 0);

    public override (string Icon, float Scale)? MultipliedItemIcon => BringsGems ? (Gem, 0.75f) : null;

    internal override int? UnclaimedRun =>
        User.GetTeamCollectionActivityData() is { cycling: > 0, Score: > 0, IsCompleteOver: false } treasure ? treasure.cycling : null;

    internal override TeamCollectionActivityUserData CreateRunData(int cycling) =>
        new() { cycling = cycling, team_id = User.GetTeamCollectionActivityDataIgnoreNull(cycling)?.TeamID };

    protected override bool EndsWithAward => true;

    protected override bool IsOver => !IsOn;

    protected override bool CountsLevels => Room is not null && !Progress.IsBlack
        && State is >= ETeamCollectionActivityTimeState.NoShowOpenPage and <= ETeamCollectionActivityTimeState.HaveScore;

    /// <summary>Whether a win brings gems. Once all boxes are filled, gems count only for members who haven't contributed yet,
    /// because only contributors may open the boxes.</summary>
    bool BringsGems => CountsLevels && !(Boxes.Count > 0 && Filled == Boxes.Count && Progress.Score > 0);

    static UserDataManager User => UserDataManager.instance;

    ActivityTeamCollectionRoomMemberData? Self => Room?.member_list.Find(member => member.is_self);

    public override void LevelWon(EnterBattleData level)
    {
        if (!BringsGems || !IsLevelInTime) return;
        AddGems(TestGems != NoTest ? TestGems : level.EventFactor);
    }

    /// <summary>Sets the number of gems that each level earns, for developers. -1 restores the normal number.</summary>
    public void SetTeamCollectTestData(int points) => TestGems = Math.Max(points, NoTest);

    /// <summary>Adds gems. The home page shows them later.</summary>
    public void AddGems(int gems)
    {
        MemoryHelper.SetTeamCollectActivityGetScore(MemoryHelper.GetTeamCollectActivityGetScore() + gems);
        Add(gems);
    }

    /// <summary>Marks new gems as shown by the home page. A double bonus adds them once more. Returns false if there are none.</summary>
    public bool TakeGain(bool isDoubled)
    {
        int gain = MemoryHelper.GetTeamCollectActivityGetScore();
        MemoryHelper.SetTeamCollectActivityGetScore(0);
        if (isDoubled && IsRunning) Add(gain);
        return gain > 0;
    }

    /// <summary>Returns the extra award for a rank in the team, which is empty for most ranks.</summary>
    public List<Award> GetTeamCollectionRankAward(int rank) => CommonHelper.ConvertAwards(RankAward(rank));

    /// <summary>Whether the player has opened a box.</summary>
    public bool IsOpen(ActivityTeamCollectionRoomLevel box) => Progress.TeamAwards.Contains(box.score);

    /// <summary>Opens a filled box, or all filled boxes after the end of the event, and grants their contents once.</summary>
    /// <param name="number">Index of the box. If that box can't be opened, the smallest filled one is opened instead.</param>
    public List<Award> OpenBox(int number = 0)
    {
        if (!CanOpenBox) return [];
        List<ActivityTeamCollectionRoomLevel> filled = [.. Boxes.Take(Filled).Where(box => !IsOpen(box))];
        if (IsRunning) filled = [filled.Find(box => box == Boxes[number]) ?? filled[0]];
        string awards = string.Join('+', filled.Select(box => box.award));
        foreach (ActivityTeamCollectionRoomLevel box in filled) User.SetTeamCollectBoxAwardProgress(box.score);
        User.ChangePropCount(awards, ERecordSundryType.来源_团队收集活动_团队进度宝箱奖励, isBroadcastMessage: false);
        Upload();
        Settle();
        NotifyChanged();
        return CommonHelper.MergeAwards(CommonHelper.ConvertAwards(awards));
    }

    /// <summary>Grants the award for the player's rank, once.</summary>
    public List<Award> ClaimRank()
    {
        if (!CanClaimRank) return [];
        string awards = RankAward(Self!.rank);
        User.SetTeamCollectIsCliamedFinalAwards(true);
        User.ChangePropCount(awards, ERecordSundryType.来源_团队收集活动_个人排名奖励, isBroadcastMessage: false);
        Settle();
        NotifyChanged();
        return CommonHelper.ConvertAwards(awards);
    }

    /// <summary>Requests the current state of the team.</summary>
    public void RequestRoom()
    {
        if (Info is not null) Send(new Proto_TeamCollectionActivityReq());
    }

    /// <summary>Requests the data of the player's team if it is a different one now: from then on, the player collects for that team.</summary>
    public void FollowTeam()
    {
        if (Room?.team_id != TeamManager.instance.MyTeamData?.TeamId) RequestRoom();
        else NotifyChanged();
    }

    internal override void Apply(ActivityInfo? entry, bool fromServer)
    {
        if (entry is Activity_TeamCollection treasure && treasure.cycling == Info?.cycling) treasure.room = SelectTeamData(treasure.room);
        base.Apply(entry, fromServer);
    }

    protected override void RunUpdated(Activity_TeamCollection info)
    {
        if (Progress.cycling != info.cycling)
        {
            User.SetTeamCollectionActivityData(new UserActivityInfo_TeamCollection { cycling = info.cycling, TeamID = info.room?.team_id ?? "" });
            MemoryHelper.SetTeamCollectActivityGetScore(0);
            MemoryHelper.SetIsFirstUploadTeamCollectActivityScore(true);
        }
        // If a wrong clock has ended the event too early, it continues.
        if (IsRunning && Progress.IsCompleteOver) User.SetTeamCollectIsCompleteOver(false);
        SyncScore();
    }

    protected override void TimeOver()
    {
        RequestRoom();
        NotifyChanged();
    }

    /// <summary>The extra award for a rank as text; empty if there is none.</summary>
    string RankAward(int rank) => Info?.config.final_awards.GetValueOrDefault("default")?.FindLast(award => award.rank == rank)?.award ?? "";

    void Add(int gems)
    {
        User.AddTeamCollectionActivityScore(gems);
        Upload();
    }

    void Upload()
    {
        if (IsRunning && Room is not null) Send(new Proto_TeamCollectionActivityReq
        {
            action = Proto_TeamCollectionActivityReq.Update,
            score = Progress.Score,
            award_progress = Progress.TeamAwards.Count,
            is_blacklist = Progress.IsBlack,
            team_id = Progress.TeamID,
        });
    }

    void Send(Proto_TeamCollectionActivityReq request)
    {
        request.cycling = Info!.cycling;
        request.user_data = CreateRunData(request.cycling);
        HttpWrapper.instance?.HttpRequest(request, reply => Take(reply, request), enqueue: true);
    }

    void Take(Proto_TeamCollectionActivityResp reply, Proto_TeamCollectionActivityReq request)
    {
        // The reply may belong to an earlier run.
        if (Info is not { } info || info.cycling != request.cycling) return;
        if (reply.status is Proto_TeamCollectionActivityResp.OtherTeam or Proto_TeamCollectionActivityResp.NoTeam) RequestRoom();
        if (reply.status != 0)
        {
            string reason = reply.status switch
            {
                Proto_TeamCollectionActivityResp.OutOfTime => "the event is over",
                Proto_TeamCollectionActivityResp.NoTeam => "the player has no team",
                Proto_TeamCollectionActivityResp.OtherRun => "they are for another run",
                _ => reply.error ?? $"status {reply.status}",
            };
            LogUtil.LogWarning($"The server has refused the points for the team treasure: {reason}");
            return;
        }
        (info.room, info.final_award) = (SelectTeamData(reply.room), reply.final_award);
        TimedEvents.instance.SetActivityDirty();
        // The button points out the ranking when the player has entered it with their first gems.
        if (request.action == Proto_TeamCollectionActivityReq.Update && MemoryHelper.GetIsFirstUploadTeamCollectActivityScore())
        {
            MemoryHelper.SetIsFirstUploadTeamCollectActivityScore(false);
            User.SetTeamCollectRedDot(true);
        }
        SyncScore(request);
    }

    /// <summary>Returns the team data to use after a reply from the server.
    /// After the end, this stays the team that the player collected with, so that players who leave it then keep their awards.</summary>
    ActivityTeamCollectionRoomData? SelectTeamData(ActivityTeamCollectionRoomData? received) =>
        !IsRunning && Self is { score: > 0 } && received?.team_id != Room!.team_id ? Room : received;

    /// <summary>Synchronises the player's score with the team data just received.
    /// Points stay with the team for which they were won, and a player who has opened a box of one team can't collect for another.</summary>
    /// <param name="answered">The request that the server has just answered, whose data isn't sent again.</param>
    void SyncScore(Proto_TeamCollectionActivityReq? answered = null)
    {
        UserActivityInfo_TeamCollection progress = Progress;
        if (Room is { } room && room.team_id != progress.TeamID)
        {
            (progress.IsBlack, progress.Score, progress.LastTeamScore, progress.TeamID) =
                (progress.IsBlack || progress.TeamAwards.Count > 0, 0, 0, room.team_id);
            User.SetUserDataDirty();
        }
        if (Place == ETeamCollectionJoinState.Black)
        {
            // A record saved on another device may not contain the exclusion.
            User.SetTeamCollectIsBlack(true);
            if (progress.Score > 0) User.SetTeamCollectionActivityScore(0);
        }
        int known = Self?.score ?? 0;
        if (known > progress.Score) User.SetTeamCollectionActivityScore(known);
        else if ((known < progress.Score || (progress.IsBlack && Place == ETeamCollectionJoinState.NoJoin))
            && (answered?.score, answered?.is_blacklist) != (progress.Score, progress.IsBlack)) Upload();
        Settle();
        NotifyChanged();
    }

    /// <summary>Completes the event for the player when the result is final and nothing is left to claim, so that the next run can start.</summary>
    void Settle()
    {
        if (State != ETeamCollectionActivityTimeState.CanClaimFinalAward || CanClaimAny) return;
        User.SetTeamCollectIsCompleteOver(true);
        HttpWrapper.instance?.RequestActivityList();
    }
}
