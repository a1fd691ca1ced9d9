/*
 * Draws the room's ranking twice over: InitData calls Refresh to show whatever room is already
 * known and then requests the room, and the room data event runs Refresh again. OnLoadedUIObj must
 * have built the list and the own row by then, because Refresh fills both.
 */
namespace Hedgerow;

/// <summary>The ranking of the player's room in the medal cup.</summary>
public sealed class Page_MedalActivityRank : MyUIBase
{
    LoopList_MedalRank list = null!;
    Sol_MedalActivityRank? self;

    [Node("SafePanel/Mask")] Clip foot = null!;
    [Node("SafePanel/Mask/Tran_Scroll")] Node Tran_Scroll = null!;
    [Node("SafePanel/Tran_SelfRanker")] Node Tran_SelfRanker = null!;
    [Node("SafePanel/Tran_Top/Btn_Close")] MyButton Btn_Close = null!;
    [Node("SafePanel/Tran_Top/Btn_Question")] MyButton Btn_Question = null!;
    [Node("SafePanel/Tran_Top/Time")] Countdown Time = null!;
    [Node("SafePanel/Tran_Loading")] Node Tran_Loading = null!;
    [Node("SafePanel/Tran_NoNetWork")] Node Tran_NoNetWork = null!;

    public Page_MedalActivityRank() => IsCallSystemBack = IsPlayFullScreenAudio = true;

    public override EWindowType WindowType => EWindowType.FullScreen;

    static MedalCup Cup => TimedEvents.instance.MedalCup;

    public override void InitData(object?[]? args)
    {
        Cup.MarkNewsSeen();
        Cup.Show(this, Time, closesAtEnd: true);
        Btn_Question.Node.IsActive = Cup.State is EMedalActivityTimeState.ClientJoin or EMedalActivityTimeState.ServerJoin;
        Refresh();
        Cup.RequestRoom();
    }

    protected override void OnLoadedUIObj()
    {
        foot.IsEnabled = false;
        Btn_Close.Clicked += OnCloseBtnClick;
        Btn_Question.Opens(nameof(Page_MedalActivityOpen));
        list = Tran_Scroll.Add<LoopList_MedalRank>();
        list.ShowTeams(this);
        self = Sol_MedalActivityRank.Initialization(Tran_SelfRanker, active: false);
        this.Subscribe(DispatcherName.GET_MEDALACTIVITY_ROOM_DATA, Refresh);
    }

    /// <summary>Shows the latest known ranking. The player's own row stays pinned until the list scrolls to it.</summary>
    void Refresh()
    {
        // A known room hides both notices, so an earlier ranking stays visible even when offline.
        bool isWaiting = Cup.Room is null, isOnline = HttpWrapper.instance.IsLogin;
        (Tran_Loading.IsActive, Tran_NoNetWork.IsActive) = (isWaiting && isOnline, isWaiting && !isOnline);
        if (Cup.Room is not { } room) return;
        // Must be read before the list is filled. Only the first fill goes through Show, which
        // scrolls to the top and drops the rows in; later data leaves both alone.
        bool isFirst = list.ItemDatas.Count == 0;
        if (isFirst) list.Show(room.member_list);
        else list.UpdateLoopList(room.member_list);
        if (self is null || room.member_list.Find(member => member.IsSelf) is not { } own) return;
        self.Show(own);
        // Ranks start at 1 and list positions at 0, so rank 5 scrolls to position 4.
        self.ItemClickHandle = _ => list.ToTargetPos(own.rank - 1, isAni: true);
        list.FloatItem(own, self.Node, isPinned => foot.IsEnabled = isPinned);
        // Row i drops in after i gaps. With 7 active rows the last starts at 6 gaps, and the
        // pinned row follows at 7.
        if (isFirst && self.Node.IsActive) self.ShowIntoAni(list.GetActiveItemList().Count * EventRankRow.Gap, isPinned: true);
    }
}
