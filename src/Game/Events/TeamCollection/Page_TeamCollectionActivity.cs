namespace Hedgerow;

/// <summary>The page of the team treasure: the team's total, the boxes that it fills, and each member's contribution.
/// If the page was opened for overdue awards, the only way to leave it is to claim them.</summary>
public sealed class Page_TeamCollectionActivity : MyUIBase
{
    readonly Sol_TeamCollection_ProgressItem[] boxes = new Sol_TeamCollection_ProgressItem[Activity_TeamCollection.BoxCount];

    LoopList_TeamCollection list = null!;
    Sol_TeamCollectionRank? self;
    bool isForced;

    /// <summary>Ends when the player claims something, so that the page doesn't change while it leaves.</summary>
    IDisposable? updates;

    [Node("SafePanel/Mask")] Clip foot = null!;
    [Node("SafePanel/Mask/Tran_Scroll")] Node Tran_Scroll = null!;
    [Node("SafePanel/Tran_SelfRanker")] Node Tran_SelfRanker = null!;
    [Node("SafePanel/Tran_Bottom")] Node Tran_Bottom = null!;
    [Node("SafePanel/Tran_Bottom/Btn_Claim")] MyButton Btn_Claim = null!;
    [Node("SafePanel/Tran_Loading")] Node Tran_Loading = null!;
    [Node("SafePanel/Tran_Top/Btn_Close")] MyButton Btn_Close = null!;
    [Node("SafePanel/Tran_Top/Btn_Question")] MyButton Btn_Question = null!;
    [Node("SafePanel/Tran_Top/Time")] Countdown Time = null!;
    [Node("SafePanel/Tran_Top/Panel/Txt_TeamName")] Label Txt_TeamName = null!;
    [Node("SafePanel/Tran_Top/Panel/Img_Badge")] Image Img_Badge = null!;
    [Node("SafePanel/Tran_Top/Panel/Txt_Score")] Label Txt_Score = null!;
    [Node("SafePanel/Tran_Top/Panel/Img_Tips")] Node Img_Tips = null!;
    [Node("SafePanel/Tran_Top/Panel/Img_Tips/Txt_ProgressTips")] Label Txt_ProgressTips = null!;
    [Node("SafePanel/Tran_Top/Panel/Tran_Progress")] Node Tran_Progress = null!;
    [Node("SafePanel/Tran_Top/Panel/Tran_Progress/Bar")] TreasureBar bar = null!;

    public Page_TeamCollectionActivity() => IsCallSystemBack = IsPlayFullScreenAudio = true;

    public override EWindowType WindowType => EWindowType.FullScreen;

    static TeamTreasure Treasure => TimedEvents.instance.TeamTreasure;

    static UserDataManager User => UserDataManager.instance;

    /// <param name="args">Contains true if the page is opened for overdue awards.</param>
    public override void InitData(object?[]? args)
    {
        isForced = args is [true];
        User.SetIsShowTeamCollectionActivityPage(true);
        Treasure.Show(this, Time, closesAtEnd: true);
        updates = this.Watch(DispatcherName.UPDATE_TEAM_COLLECT_ACTIVITY_DATA, Refresh);
        Treasure.RequestRoom();
    }

    /// <summary>Also claims the award for the player's rank, which is then shown on the home page.</summary>
    public override void OnCloseBtnClick() => Claim(canOpenBoxes: isForced);

    protected override void OnLoadedUIObj()
    {
        foot.IsEnabled = false;
        Btn_Close.Clicked += OnCloseBtnClick;
        Btn_Claim.Clicked += () => Claim(canOpenBoxes: true);
        Btn_Question.Opens(nameof(Page_TeamCollectActivityOpen));
        list = Tran_Scroll.Add<LoopList_TeamCollection>();
        self = Sol_TeamCollectionRank.Initialization(Tran_SelfRanker, active: false);
        for (int i = 0; i < boxes.Length; i++)
        {
            boxes[i] = Tran_Progress.Find($"Box_{i + 1}")!.Get<Sol_TeamCollection_ProgressItem>()!;
            boxes[i].Opened = OpenBox;
        }
    }

    /// <summary>Grants the award for the player's rank. Returns the data for its page, or null if there is no award.</summary>
    static GeneralAwardData? ClaimRank() => Treasure.ClaimRank() is { Count: > 0 } place ? new(place) { Des = "teamtreasure_10" } : null;

    void Refresh()
    {
        // The player has just been removed from the team shown here.
        if (Treasure.State == ETeamCollectionActivityTimeState.NoJoinTeam && list.ItemDatas.Count > 0)
        {
            ReturnBack(nameof(Page_City));
            return;
        }
        // If awards become overdue while the page is open, the home page would open it again as soon as it closes.
        isForced |= Treasure is { CanClaimAny: true, IsClaimOverdue: true };
        Tran_Loading.IsActive = Treasure.Room is null;
        Tran_Progress.IsActive = Treasure.Room is not null;
        Btn_Question.Node.IsActive = !Treasure.IsComplete && Treasure.State < ETeamCollectionActivityTimeState.TimeOver;
        Btn_Close.Node.IsActive = !isForced;
        Tran_Bottom.IsActive = isForced || Treasure.CanClaimRank;
        if (Treasure.IsComplete) Time.End();
        if (Treasure.Room is not { } room)
        {
            Img_Tips.IsActive = false;
            if (TeamManager.instance is { IsInTeam: true, MyTeamData.TeamInfo: var team }) ShowTeam(team.name, team.badge);
            return;
        }
        ShowTeam(room.team_name, room.badge);
        ShowProgress(room);
        bool isFirst = list.ItemDatas.Count == 0;
        list.Show(room);
        if (self is null || list.ItemDatas.FirstOrDefault(row => row.Data.is_self) is not { } own) return;
        self.Show(own.Data);
        self.ItemClickHandle = _ => list.ToTargetPos(own.Index, isAni: true);
        if (!Tran_Bottom.IsActive)
        {
            list.FloatItem(own.Data, self.Node, isPinned => foot.IsEnabled = isPinned);
            if (isFirst && self.Node.IsActive) self.ShowIntoAni(list.GetActiveItemList().Count * EventRankRow.Gap, isPinned: true);
        }
        else
        {
            list.FloatItemSetNull();
            list.ToTargetPos(own.Index);
        }
    }

    void ShowTeam(string? name, int badge)
    {
        Txt_TeamName.SetPlayerStr(name);
        CommonHelper.LoadTeamBadge(Img_Badge, badge);
    }

    /// <summary>Fills the bar from the score that the player saw last to the current one.</summary>
    void ShowProgress(ActivityTeamCollectionRoomData room)
    {
        int most = Treasure.Boxes[^1].score, now = Math.Min(room.score, most), before = Math.Min(User.GetTeamCollectionActivityLastTeamScore(), now);
        if (now < most) Txt_Score.SetSimpleStr($"{now}/{most}");
        else Txt_Score.SetStr("common_complete");
        bool isOver = Treasure.State >= ETeamCollectionActivityTimeState.TimeOver;
        Img_Tips.IsActive = !Treasure.CanOpenBox && (Treasure.HasAllBoxes || isOver);
        Txt_ProgressTips.SetStr(Treasure.HasAllBoxes ? "teamtreasure_07" : Treasure.CanClaimRank ? "teamtreasure_10" : "teamtreasure_06");
        CommonHelper.ComponentAndChildrenToGray(Tran_Progress, Treasure.Progress.IsBlack || (isOver && !Treasure.HasAllBoxes && !Treasure.CanOpenBox));
        for (int i = 0; i < boxes.Length; i++) boxes[i].Show(i);
        bar.Show(Treasure.Boxes, before, now,
            box => ResourceManager.instance.LoadEffect("fx_common_feedback_light01", boxes[box].Node, SortingOrder + 3)?.Destroy(2));
        if (before != now) User.SetTeamCollectionActivityLastTeamScore(now);
    }

    /// <summary>Closes the page and claims everything that is due: filled boxes, if they may be opened, and the award for the player's rank.</summary>
    void Claim(bool canOpenBoxes)
    {
        if (canOpenBoxes && Treasure.CanOpenBox) OpenBox(Treasure.Filled - 1);
        else
        {
            updates?.Dispose();
            GeneralAwardData? place = ClaimRank();
            ReturnBack(nameof(Page_City), place is null ? null : () => place.Show());
        }
    }

    /// <summary>Opens a box on the home page, where its contents fly to their counters.</summary>
    void OpenBox(int number)
    {
        updates?.Dispose();
        bool isLast = number == boxes.Length - 1;
        TeamCollectionAwardBoxOpenData box = isLast ? new TeamCollectionAwardBoxOpenDataBig() : new TeamCollectionAwardBoxOpenData();
        (box.BoxFlyStartPos, box.SkinName, box.FromePage) =
            (boxes[number].Node.WorldPosition, isLast ? "box_6" : $"box_{number + 1}", nameof(Page_TeamCollectionActivity));
        box.Awards = Treasure.OpenBox(number);
        // Opening the last box makes the rank award due. Grant it now, so that it isn't lost if a page gets closed.
        box.Next = ClaimRank();
        if (Treasure.CanOpenBox) box.HandleOnAllAniComplete = ComeBack;
        ReturnBack(nameof(Page_City), () => GameManager.instance.Window.ShowWindow(nameof(Page_AwardBoxOpenNew), [box]));
    }

    /// <summary>Returns to the remaining boxes, unless the player has already tapped to start the next level.</summary>
    static void ComeBack()
    {
        if (GameManager.instance.Window.GetUIBase<Page_City>() is { IsLevelAwaited: false })
            GameManager.instance.Window.ShowWindow(nameof(Page_TeamCollectionActivity));
    }
}
