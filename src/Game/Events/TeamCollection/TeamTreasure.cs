namespace Hedgerow;

/// <summary>How far the team's treasure is, and the player in it.</summary>
public enum ETeamCollectionActivityTimeState
{
    None = 1,

    /// <summary>Points need a team.</summary>
    NoJoinTeam,

    /// <summary>It has not been explained yet.</summary>
    NoShowOpenPage,

    /// <summary>The player has won no points for this team, or collects for none any more.</summary>
    NoScore,
    HaveScore,

    /// <summary>It is over, and the points are being counted.</summary>
    TimeOver,
    CanClaimFinalAward,
    CompleteOver,
}

/// <summary>The team's treasure: levels bring gems, and the gems of all members open three boxes for everybody who has collected.
/// The best of the team get something besides.</summary>
public sealed class TeamTreasure : TimedEvent<Activity_TeamCollection>
{
    public const string Gem = "team2_icon_gem";

    const int GemsOfHardLevel = 3;

    public override EActivityType Type => EActivityType.TeamCollection;

    public override string Countdown => "TEAM_COLLECT_END_COUNTDOWN";

    public override string Message => DispatcherName.UPDATE_TEAM_COLLECT_ACTIVITY_DATA;

    /// <summary>The player's team as the server knows it; none without a team.</summary>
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

    /// <summary>In which list of the team the player stands.</summary>
    public ETeamCollectionJoinState Place => Room?.GetCurTeamCollectionJoinState() ?? ETeamCollectionJoinState.None;

    /// <summary>How many boxes the team has filled.</summary>
    public int Filled => Boxes.Count(box => box.score <= Room!.score);

    /// <summary>Whether the player may open the next box. Only those who have collected may.</summary>
    public bool CanOpenBox => Self is { score: > 0 } && Progress.TeamAwards.Count < Filled;

    /// <summary>Whether the award for the player's place is due: at the end, or as soon as every box is open.</summary>
    public bool CanClaimRank => Self is { score: > 0, rank: var rank } && AwardOf(rank).Count > 0 && !Progress.IsClaimedPersonalAward
        && !CanOpenBox && (Progress.TeamAwards.Count >= Boxes.Count || State == ETeamCollectionActivityTimeState.CanClaimFinalAward);

    public bool CanClaimAny => CanOpenBox || CanClaimRank;

    /// <summary>Whether awards have waited as long as they can.</summary>
    public bool IsClaimOverdue => Info is { } info && ServerTimeManager.instance.CurrrentTimeStamp > info.end_ts + info.config.max_claim_time;

    /// <summary>The player's record of this treasure.</summary>
    public UserActivityInfo_TeamCollection Progress => User.GetTeamCollectionActivityData(Info?.cycling ?? 0);

    public override (string Icon, float Scale)? Multiplied => CountsLevels ? (Gem, 0.75f) : null;

    internal override int? UnsettledRun =>
        User.GetTeamCollectionActivityData() is { cycling: > 0, Score: > 0, IsCompleteOver: false } treasure ? treasure.cycling : null;

    protected override bool EndsWithAward => true;

    protected override bool IsOver => !IsOn;

    static UserDataManager User => UserDataManager.instance;

    bool IsRunning => ServerTimeManager.instance.CurrrentTimeStamp < Info?.end_ts;

    ActivityTeamCollectionRoomMemberData? Self => Room?.member_list.Find(member => member.is_self);

    /// <summary>A chest that is full takes no more, but from those who have brought nothing yet: nobody else may open its boxes.</summary>
    public override void LevelWon(EnterBattleData level)
    {
        if (!CountsLevels || !IsLevelInTime || (Boxes.Count > 0 && Filled == Boxes.Count && Progress.Score > 0)) return;
        Find(level.LevelType == ELevelType.Difficult ? GemsOfHardLevel : 1);
    }

    /// <summary>Adds gems to the chest. The home page has yet to show them.</summary>
    public void Find(int gems)
    {
        MemoryHelper.SetTeamCollectActivityGetScore(MemoryHelper.GetTeamCollectActivityGetScore() + gems);
        Add(gems);
    }

    /// <summary>The home page shows what levels have brought; a double bonus brings it once more. False if there is nothing.</summary>
    public bool TakeGain(bool isDoubled)
    {
        int gain = MemoryHelper.GetTeamCollectActivityGetScore();
        MemoryHelper.SetTeamCollectActivityGetScore(0);
        if (isDoubled && IsRunning) Add(gain);
        return gain > 0;
    }

    /// <summary>What a place in the team wins besides; nothing for most.</summary>
    public List<Award> AwardOf(int rank) =>
        CommonHelper.ConvertAwards(Info?.config.final_awards.GetValueOrDefault("default")?.FindLast(award => award.rank == rank)?.award);

    /// <summary>Whether the player has opened a box.</summary>
    public bool IsOpen(ActivityTeamCollectionRoomLevel box) => Progress.TeamAwards.Contains(box.score);

    /// <summary>Opens a filled box, or at the end all of them: gives what is in them, once.</summary>
    /// <param name="number">Which one; the smallest if none is named.</param>
    public List<Award> OpenBox(int number = 0)
    {
        if (!CanOpenBox) return [];
        List<ActivityTeamCollectionRoomLevel> filled = [.. Boxes.Take(Filled).Where(box => !IsOpen(box))];
        if (IsRunning) filled = [filled.Find(box => box == Boxes[number]) ?? filled[0]];
        List<Award> awards = [.. filled.SelectMany(box => CommonHelper.ConvertAwards(box.award))];
        foreach (ActivityTeamCollectionRoomLevel box in filled) User.SetTeamCollectBoxAwardProgress(box.score);
        awards = CommonHelper.MergeAwards(awards);
        User.ChangePropCount(awards, ERecordSundryType.来源_团队收集活动_团队进度宝箱奖励, isBroadcastMessage: false);
        Upload();
        Settle();
        Tell();
        return awards;
    }

    /// <summary>Gives what the player's place has won, once.</summary>
    public List<Award> ClaimRank()
    {
        if (!CanClaimRank) return [];
        List<Award> awards = AwardOf(Self!.rank);
        User.SetTeamCollectIsCliamedFinalAwards(true);
        User.ChangePropCount(awards, ERecordSundryType.来源_团队收集活动_个人排名奖励, isBroadcastMessage: false);
        Settle();
        Tell();
        return awards;
    }

    /// <summary>Asks how the team stands now.</summary>
    public void AskForRoom()
    {
        if (Info is not null) Send(new Proto_TeamCollectionActivityReq());
    }

    internal override void Take(ActivityInfo? entry, bool fromServer)
    {
        if (entry is Activity_TeamCollection treasure && treasure.cycling == Info?.cycling) treasure.room = Latest(treasure.room);
        base.Take(entry, fromServer);
    }

    protected override void Began(Activity_TeamCollection info)
    {
        if (Progress.cycling != info.cycling)
        {
            User.SetTeamCollectionActivityData(new UserActivityInfo_TeamCollection { cycling = info.cycling, TeamID = info.room?.team_id ?? "" });
            MemoryHelper.SetTeamCollectActivityGetScore(0);
        }
        Look();
    }

    protected override void TimeOver()
    {
        AskForRoom();
        Tell();
    }

    protected override bool CountsLevels => Room is not null && !Progress.IsBlack
        && State is >= ETeamCollectionActivityTimeState.NoShowOpenPage and <= ETeamCollectionActivityTimeState.HaveScore;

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
        request.cycling = request.user_data.cycling = Info!.cycling;
        HttpWrapper.instance?.HttpRequest(request, reply => Take(reply, request), enqueue: true);
    }

    void Take(Proto_TeamCollectionActivityResp reply, Proto_TeamCollectionActivityReq request)
    {
        // It may be the answer for a treasure that is gone.
        if (Info is not { } info || info.cycling != request.cycling) return;
        if (reply.status == Proto_TeamCollectionActivityResp.OtherTeam) AskForRoom();
        if (reply.status != 0) return;
        (info.room, info.final_award) = (Latest(reply.room), reply.final_award);
        Look(request);
    }

    /// <summary>The team as the server tells of it.
    /// After the end it stays the one that the player has collected with: who leaves it then keeps what they have won.</summary>
    ActivityTeamCollectionRoomData? Latest(ActivityTeamCollectionRoomData? told) =>
        !IsRunning && Self is { score: > 0 } && told?.team_id != Room!.team_id ? Room : told;

    /// <summary>Looks at the team that the server has just told of.
    /// Points stay with the team for which they were won, and who has opened boxes of one collects for no other.</summary>
    /// <param name="told">What the server has just heard: it is not told the same again at once.</param>
    void Look(Proto_TeamCollectionActivityReq? told = null)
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
            // A save from another machine may not know of it.
            User.SetTeamCollectIsBlack(true);
            if (progress.Score > 0) User.SetTeamCollectionActivityScore(0);
        }
        int known = Self?.score ?? 0;
        if (known > progress.Score) User.SetTeamCollectionActivityScore(known);
        else if ((known < progress.Score || (progress.IsBlack && Place == ETeamCollectionJoinState.NoJoin))
            && (told?.score, told?.is_blacklist) != (progress.Score, progress.IsBlack)) Upload();
        Settle();
        Tell();
    }

    /// <summary>Once all is counted and nothing is left to claim, it is over for the player, and the next treasure may begin.</summary>
    void Settle()
    {
        if (State != ETeamCollectionActivityTimeState.CanClaimFinalAward || CanClaimAny) return;
        User.SetTeamCollectIsCompleteOver(true);
        HttpWrapper.instance?.RequestActivityList();
    }
}
