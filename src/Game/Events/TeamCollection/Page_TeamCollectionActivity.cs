namespace Hedgerow;

/// <summary>The team's treasure: what all have collected, the boxes that it fills, and who has collected how much.</summary>
public sealed class Page_TeamCollectionActivity : MyUIBase
{
    readonly Sol_TeamCollection_ProgressItem[] boxes = new Sol_TeamCollection_ProgressItem[3];

    LoopList_TeamCollection list = null!;
    Sol_TeamCollectionRank? self;

    [Node("SafePanel/Mask/Tran_Scroll")] Node Tran_Scroll = null!;
    [Node("SafePanel/Tran_SelfRanker")] Node Tran_SelfRanker = null!;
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

    public override void InitData(object?[]? args)
    {
        User.SetIsShowTeamCollectionActivityPage(true);
        Time.Show(Treasure.Countdown);
        this.Watch(DispatcherName.UPDATE_TEAM_COLLECT_ACTIVITY_DATA, Refresh);
        Treasure.AskForRoom();
    }

    /// <summary>What the player's place has won comes at home.</summary>
    public override void OnCloseBtnClick() => ReturnBack(nameof(Page_City), ShowRankAward);

    protected override void OnLoadedUIObj()
    {
        Btn_Close.Clicked += OnCloseBtnClick;
        Btn_Question.Clicked += static () => GameManager.instance.Window.ShowWindow(nameof(Page_TeamCollectActivityOpen));
        list = Tran_Scroll.Add<LoopList_TeamCollection>();
        self = Sol_TeamCollectionRank.Initialization("Sol_TeamCollectionRank", Tran_SelfRanker, active: false);
        for (int i = 0; i < boxes.Length; i++)
        {
            boxes[i] = Tran_Progress.Find($"Box_{i + 1}")!.Get<Sol_TeamCollection_ProgressItem>()!;
            boxes[i].Opened = OpenBox;
        }
    }

    static void ShowRankAward()
    {
        if (Treasure.ClaimRank() is { Count: > 0 } awards) new GeneralAwardData(awards) { Des = "teamtreasure_10" }.Show();
    }

    void Refresh()
    {
        Tran_Loading.IsActive = Treasure.Room is null;
        Tran_Progress.IsActive = Treasure.Room is not null;
        Btn_Question.Node.IsActive = Treasure.State < ETeamCollectionActivityTimeState.TimeOver;
        if (Treasure.Room is not { } room) return;
        Txt_TeamName.SetPlayerStr(room.team_name);
        CommonHelper.LoadTeamBadge(Img_Badge, room.badge);
        ShowProgress(room);
        list.Show(room);
        if (self is null || list.ItemDatas.FirstOrDefault(row => row.Data.is_self) is not { } own) return;
        self.Show(own.Data);
        self.Clicked = () => list.ToTargetPos(own.Index, isAni: true);
        list.FloatItem(own.Data, self.Node);
    }

    /// <summary>What has come since the player looked last fills the bar before their eyes.</summary>
    void ShowProgress(ActivityTeamCollectionRoomData room)
    {
        int most = Treasure.Boxes[^1].score, now = Math.Min(room.score, most), before = Math.Min(User.GetTeamCollectionActivityLastTeamScore(), now);
        if (now < most) Txt_Score.SetSimpleStr($"{now}/{most}");
        else Txt_Score.SetStr("common_complete");
        bool isOver = Treasure.State >= ETeamCollectionActivityTimeState.TimeOver, hasAll = Treasure.Progress.TeamAwards.Count >= Treasure.Boxes.Count;
        Img_Tips.IsActive = !Treasure.CanOpenBox && (hasAll || isOver);
        Txt_ProgressTips.SetStr(hasAll ? "teamtreasure_07" : "teamtreasure_06");
        CommonHelper.ComponentAndChildrenToGray(Tran_Progress, Treasure.Progress.IsBlack);
        for (int i = 0; i < boxes.Length; i++) boxes[i].Show(i);
        bar.Show(Treasure.Boxes, before, now,
            box => ResourceManager.instance.LoadEffect("fx_common_feedback_light02", boxes[box].Node, SortingOrder + 3)?.Destroy(2));
        if (before != now) User.SetTeamCollectionActivityLastTeamScore(now);
    }

    /// <summary>The box jumps to the middle of the home page, and what is in it flies to its counters.</summary>
    void OpenBox(int number)
    {
        bool isLast = number == boxes.Length - 1;
        TeamCollectionAwardBoxOpenData box = isLast ? new TeamCollectionAwardBoxOpenDataBig() : new TeamCollectionAwardBoxOpenData();
        (box.BoxFlyStartPos, box.SkinName, box.FromePage) =
            (boxes[number].Node.WorldPosition, isLast ? "box_6" : $"box_{number + 1}", nameof(Page_TeamCollectionActivity));
        box.Awards = Treasure.OpenBox(number);
        box.HandleOnAllAniComplete = ShowRankAward;
        ReturnBack(nameof(Page_City), () => GameManager.instance.Window.ShowWindow(nameof(Page_AwardBoxOpenNew), [box]));
    }
}
