/*
 * Shows one of three leaderboards at a time and refills it when its data arrives or the connection
 * changes. A click on a tab goes through ChangeLabelType, which stores the choice in _labelType
 * and calls Reload. Messages call Reload too, and it drops a call for a tab that isn't chosen.
 * Player and team rows are read from data that is already held, while friends may first have to be
 * requested. The rows of each list pass through Fill, which also switches the waiting notices.
 * OnLoadedUIObj has to run before InitData, because switching tabs uses the lists created there.
 */
using System.Numerics;

namespace Hedgerow;

/// <summary>
/// The values from Player on are also the tab numbers, counted from 1, that PageTabs.Show expects.
/// None is the default of _labelType and differs from each tab, so the first switch isn't skipped
/// as a repetition.
/// </summary>
public enum PageRankLabelType { None, Player, Friend, Team }

/// <summary>The leaderboards of players, friends and teams.</summary>
public sealed class Page_Rank : MyUIBase
{
    const int RowSpacing = 20;

    static readonly Vector2 RowSize = new(1012, 206), RoomBelow = new(0, 60);

    [Node("SafePanel/Tran_Players")] Node Tran_Players = null!;
    /// <summary>
    /// Enabled only while the list reports that the player's own row is pinned, see LoadPlayers.
    /// </summary>
    [Node("SafePanel/Tran_Players/Mask")] Clip foot = null!;
    [Node("SafePanel/Tran_Players/Mask/Scrr_Players")] Node Scrr_Players = null!;
    [Node("SafePanel/Scrr_Friends")] Node Scrr_Friends = null!;
    [Node("SafePanel/Scrr_Teams")] Node Scrr_Teams = null!;
    [Node("SafePanel/Tran_NoConnect")] Node Tran_NoConnect = null!;
    [Node("SafePanel/Tran_NoConnect/Btn_Connect")] MyButton Btn_Connect = null!;
    [Node("SafePanel/Tran_TeamMemberTips")] Node Tran_TeamMemberTips = null!;
    [Node("SafePanel/Tran_Loading")] Node Tran_Loading = null!;
    [Node("SafePanel/Tran_NoNetWork")] Node Tran_NoNetWork = null!;
    [Node("SafePanel/Top/Tran_Tabs")] PageTabs Tabs = null!;
    [Node("SafePanel/Tran_Bottom/Btn_Back")] MyButton Btn_Back = null!;
    [Node("SafePanel/Tran_Bottom/Btn_Foot")] MyButton Btn_Foot = null!;
    [Node("SafePanel/Tran_Bottom/Btn_Foot/Txt_Foot")] Label Txt_Foot = null!;
    [Node("SafePanel/Tran_Players/Btn_Self")] MyButton Btn_Self = null!;

    LoopList_Rank_Players _playersRankList = null!;
    LoopList_Rank_Friends _friendsRankList = null!;
    LoopList_Rank_Teams _teamsRankList = null!;
    Sol_RankPlayer? self;
    /// <summary>
    /// The tab on show. It is None until InitData picks the first one.
    /// </summary>
    PageRankLabelType _labelType;

    public Page_Rank()
    {
        IsCallSystemBack = IsPlayFullScreenAudio = true;
        LoadScene = ESceneType.CityScene;
    }

    public override EWindowType WindowType => EWindowType.FullScreen;

    static WebSocketWrapper Channel => WebSocketWrapper.instance;

    public override void InitData(object?[]? args) => ChangeLabelType(PageRankLabelType.Player);

    protected override void OnLoadedUIObj()
    {
        _playersRankList = Scrr_Players.Add<LoopList_Rank_Players>();
        _friendsRankList = Scrr_Friends.Add<LoopList_Rank_Friends>();
        _teamsRankList = Scrr_Teams.Add<LoopList_Rank_Teams>();
        Sol_TeamInfoTips? tips = Sol_TeamInfoTips.Initialization(Tran_TeamMemberTips, active: false);
        // The tips belong to a clicked row, so they are hidden as soon as the list reports a
        // change of its value.
        _teamsRankList.OnValueChanged = _ => tips?.Node.IsActive = false;
        _teamsRankList.HandleItemClick = (row, _) => tips?.UpdateData(row.Node, SortingOrder, row.LoopData!.Data.team_id!, Node.WorldPosition.Y);
        // The order has to match the enum: the first action goes to tab 1, which Show highlights
        // for Player = 1.
        Tabs.Begin(() => ChangeLabelType(PageRankLabelType.Player),
            () => ChangeLabelType(PageRankLabelType.Friend), () => ChangeLabelType(PageRankLabelType.Team));
        self = Sol_RankPlayer.Initialization(Btn_Self.Node);
        // Both stay off until LoadPlayers has found an entry of the player to show in this row.
        foot.IsEnabled = Btn_Self.Node.IsActive = false;
        Btn_Self.Clicked += GoToSelf;
        Btn_Foot.Clicked += GoToSelf;
        Btn_Back.Clicked += OnCloseBtnClick;
        Btn_Connect.Node.IsActive = SDKManager.instance.IsFacebookEnabled;
        Btn_Connect.Clicked += () => SocialInvitation.Open(LoadFriends);
        // A reply for a tab in the background is dropped by Reload. Nothing is lost, because
        // opening that tab reads the stored data.
        this.Subscribe(DispatcherName.RECIVEVE_RANK_PLAYER, () => Reload(PageRankLabelType.Player));
        this.Subscribe(DispatcherName.RECIVEVE_RANK_TEAM, () => Reload(PageRankLabelType.Team));
        // The lists can't be requested before both messages, not even right after the player has signed in on this page.
        this.Subscribe(DispatcherName.LOGIN_SUCCESS, () => Reload(_labelType));
        this.Subscribe(DispatcherName.SOCKET_LOGIN_SUCCESS, () => Reload(_labelType));
        // Without rows, reloading swaps the loading notice for the one about the missing network.
        // A list that has rows keeps them.
        this.Subscribe(DispatcherName.SOCKET_DISCONNECT, () => Reload(_labelType));
    }

    void ChangeLabelType(PageRankLabelType labelType)
    {
        if (labelType == _labelType) return;
        _labelType = labelType;
        Tabs.Show((int)labelType, "rank_players", "rank_friends", "team_title");
        // Has to come before Reload: LoadPlayers and LoadFriends turn these on again if their tab
        // needs them.
        Tran_NoConnect.IsActive = Btn_Foot.Node.IsActive = false;
        Tran_TeamMemberTips.IsActive = labelType == PageRankLabelType.Team;
        (Tran_Players.IsActive, Scrr_Friends.IsActive, Scrr_Teams.IsActive) =
            (labelType == PageRankLabelType.Player, labelType == PageRankLabelType.Friend, labelType == PageRankLabelType.Team);
        Reload(labelType);
        if (labelType == PageRankLabelType.Player) _playersRankList.PopUp();
        else if (labelType == PageRankLabelType.Friend) _friendsRankList.PopUp();
        else _teamsRankList.PopUp();
    }

    /// <summary>
    /// Fills the list of the given tab, but only if that tab is on show. Otherwise, a late reply
    /// would change the waiting notices and buttons that the tabs share.
    /// </summary>
    void Reload(PageRankLabelType labelType)
    {
        if (labelType != _labelType) return;
        if (labelType == PageRankLabelType.Player) LoadPlayers();
        else if (labelType == PageRankLabelType.Team) Fill(_teamsRankList, TeamManager.instance.TeamRankDatas);
        else LoadFriends();
    }

    /// <summary>
    /// Fills the list, then looks for the player's own entry. There is none while the ranking is
    /// unknown or if the player isn't in it; then the button at the bottom is hidden and the
    /// floating row is cleared.
    /// </summary>
    void LoadPlayers()
    {
        List<UserRankData>? players = Channel.PlayerRankInfo?.rank_info;
        Fill(_playersRankList, players);
        UserRankData? own = players?.Find(static player => player.is_self);
        Btn_Foot.Node.IsActive = own is not null;
        Txt_Foot.SetStr("rank_you", own?.Rank);
        if (own is null)
        {
            // An earlier load may have set a floating row, which would no longer match the data.
            _playersRankList.FloatItemSetNull();
            return;
        }
        // Keep the player's own row visible until the list is scrolled as far as that row.
        self?.Show(own);
        // The callback keeps the clipping in step with the row: it is on while the row is pinned
        // and off once the row has its place in the list.
        _playersRankList.FloatItem(own, Btn_Self.Node, isPinned => foot.IsEnabled = isPinned);
    }

    void GoToSelf()
    {
        // The index in rank_info serves as the row number, because LoadPlayers fills the list from
        // the same data in the same order. It is -1 without data or without an own entry, and then
        // nothing scrolls.
        int row = Channel.PlayerRankInfo?.rank_info.FindIndex(static player => player.is_self) ?? -1;
        if (row >= 0) _playersRankList.ToTargetPos(row, isAni: true);
    }

    /// <summary>
    /// Ends in one of three ways: an account that isn't bound gets the connect panel and no waiting
    /// notice, a known ranking fills the list, and an unknown one is requested. The reply leads
    /// back here through Reload.
    /// </summary>
    void LoadFriends()
    {
        Tran_NoConnect.IsActive = !MemoryHelper.IsBindFB();
        ShowWaiting(MemoryHelper.IsBindFB());
        if (!MemoryHelper.IsBindFB()) return;
        if (Channel.FriendRankInfo is { } known)
        {
            Fill(_friendsRankList, known.rank_info);
            return;
        }
        // The player's own id is added to those of the friends, so that the request covers the
        // player as well. By the time of the reply, the page may be closed, which IsAlive checks,
        // or another tab may be open, which Reload checks.
        SDKManager.instance.GetFriends(friends => Channel.RequestFriendRank(() =>
        {
            if (IsAlive) Reload(PageRankLabelType.Friend);
        }, [.. friends.data.Select(static friend => friend.id!), MemoryHelper.GetSocialId()]), null);
    }

    /// <summary>Fills a list. Without any rows, shows that they are loading or that there is no connection.</summary>
    void Fill<TData, TRow>(LoopListBase<TData, TRow> list, List<TData>? rows) where TRow : LoopItemBase<TData>, IWidget, new()
    {
        ShowWaiting(rows is not { Count: > 0 });
        // Returns without touching the list, so rows from an earlier load stay in it.
        if (rows is not { Count: > 0 }) return;
        // Only a list that is still empty is set up and popped up. Later data updates the existing
        // rows, so a refresh doesn't start the list anew.
        if (list.ItemDatas.Count == 0)
        {
            list.InitLoopList(rows, RowSize, RowSpacing, RoomBelow);
            list.PopUp();
        }
        else list.UpdateLoopList(rows);
    }

    /// <summary>
    /// At most one of the two notices is active: loading while online, no network while offline.
    /// Both are off when nothing is awaited.
    /// </summary>
    void ShowWaiting(bool isWaiting) =>
        (Tran_Loading.IsActive, Tran_NoNetWork.IsActive) = (isWaiting && TeamManager.instance.IsOnline, isWaiting && !TeamManager.instance.IsOnline);
}

sealed class LoopList_Rank_Players() : LoopListBase<UserRankData, Sol_RankPlayer>(static player => player.member_id);

sealed class LoopList_Rank_Friends() : LoopListBase<FriendRankData, Sol_RankFriend>(static friend => friend.social_id);

sealed class LoopList_Rank_Teams() : LoopListBase<TeamRankData, Sol_TeamBestTeam>(static team => team.team_id);
