/*
 * Fills two lists of teams the player can join. The recommend tab shows the teams already known at
 * once and asks the server for current ones, whose arrival refreshes the list. The search tab
 * starts with the same recommendations and replaces them by results once a word has been searched.
 * _lastInputValue tells these two states apart, and _searchStartIndex remembers where the next
 * block of results starts. Both tabs end in Fill, which also sets the loading notice and the
 * footer.
 */
namespace Hedgerow;

/// <summary>The lists of recommended teams and of search results.</summary>
public sealed partial class Page_Team
{
    /// <summary>
    /// Number of results requested at a time.
    /// </summary>
    const int SearchCount = 30;

    [Node("SafePanel/Tran_Online/Tran_RecommendTeam/Scroll")] Node Tran_TeamOutScroll = null!;
    [Node("SafePanel/Tran_Online/Tran_RecommendTeam/Tran_NoTeam")] Node Tran_NoTeamTeamOut = null!;
    [Node("SafePanel/Tran_Online/Tran_RecommendTeam/Banner/Txt_Banner")] Label Txt_Banner = null!;
    [Node("SafePanel/Tran_Online/Tran_RecommendTeam/Banner/Img_Coins")] Node Img_Coins = null!;
    [Node("SafePanel/Tran_Online/Tran_RecommendTeam/Banner/Img_Heart")] Node Img_Heart = null!;
    [Node("SafePanel/Tran_Online/Tran_SearchTeam/Scroll")] Node Tran_SearchTeamScroll = null!;
    [Node("SafePanel/Tran_Online/Tran_SearchTeam/Tran_SearchNoTeam")] Node Tran_SearchNoTeam = null!;
    [Node("SafePanel/Tran_Online/Tran_SearchTeam/Mascot")] Node Tran_SearchMascot = null!;
    [Node("SafePanel/Tran_Online/Tran_SearchTeam/Ipt_SearchTeam")] TextInput Ipt_SearchTeam = null!;
    [Node("SafePanel/Tran_Online/Tran_SearchTeam/Btn_SearchTeam")] MyButton Btn_SearchTeam = null!;

    LoopList_Team_RecommendTeams _recommendTeamsLoopList = null!;
    LoopList_Team_SearchTeam _searchTeamLoopList = null!;
    /// <summary>
    /// The word searched last. Empty means that the search tab still shows recommendations.
    /// </summary>
    string _lastInputValue = "";
    /// <summary>
    /// Index of the first result to request. It moves on with each reply and returns to 0 for a new
    /// word or after the last block.
    /// </summary>
    int _searchStartIndex;

    void InitRecommend()
    {
        _recommendTeamsLoopList = Tran_TeamOutScroll.Add<LoopList_Team_RecommendTeams>();
        this.Subscribe(DispatcherName.RECIEVE_RECOMMEND_TEAM, () =>
        {
            // If the loading notice is still up, the player has seen no teams yet, so the list
            // opens as new. Otherwise, it is updated in place.
            if (_labelType == PageTeamLabelType.Recommend) ShowRecommended(isNew: Tran_Loading.IsActive);
        });
    }

    void ShowRecommendPage()
    {
        bool isFirst = Teams.JoinTeamCount == 0;
        (Img_Coins.IsActive, Img_Heart.IsActive) = (isFirst, !isFirst);
        if (isFirst) Txt_Banner.SetStr("team_join_firsttime", ConfigUtil.ConfigGlobalData["FirstJoinTeamAward"].Value);
        else Txt_Banner.SetStr("team_banner");
        ShowRecommended(isNew: true);
        Channel.RequestTeamRecommend();
    }

    /// <summary>Shows the recommended teams that are known, until the server has sent the current ones.</summary>
    void ShowRecommended(bool isNew)
    {
        List<TeamRecommendData>? teams = Teams.TeamRecommendDatas;
        // Only an empty list means that there are no teams. Null means that they are unknown, for
        // which Fill shows the loading notice.
        Tran_NoTeamTeamOut.IsActive = teams is { Count: 0 };
        Fill(_recommendTeamsLoopList, teams, isNew);
    }

    /// <summary>Fills a list of teams, or shows that it is being loaded.</summary>
    /// <param name="teams">Null while they are unknown.</param>
    /// <param name="isNew">Whether the player has just opened the list. Otherwise, it keeps its position.</param>
    void Fill<TData, TRow>(LoopListBase<TData, TRow> list, List<TData>? teams, bool isNew) where TRow : LoopItemBase<TData>, IWidget, new()
    {
        Tran_Loading.IsActive = teams is null;
        if (teams is { Count: > 0 }) ShowFooter("team_foot_join", teams.Count);
        if (isNew)
        {
            // Unknown teams count as no rows here, which clears what the list showed before.
            list.InitLoopList(teams ?? [], RowSize, RowSpacing, RoomBelow);
            list.PopUp();
        }
        else if (teams is not null) list.UpdateLoopList(teams);
    }

    void InitSearch()
    {
        _searchTeamLoopList = Tran_SearchTeamScroll.Add<LoopList_Team_SearchTeam>();
        Ipt_SearchTeam.LimitLength(PlayerText.MaxNameLength);
        Ipt_SearchTeam.Finished = end =>
        {
            if (end == InputEnd.Done) OnSearchTeamBtnClick();
        };
        Btn_SearchTeam.Clicked += OnSearchTeamBtnClick;
        this.Subscribe<Proto_SearchTeamResp>(DispatcherName.RECIEVE_SEARCH_TEAM, reply =>
        {
            // The player may have left the search tab before the reply arrived.
            if (!Tran_SearchTeam.IsActive) return;
            Tran_SearchNoTeam.IsActive = reply.team_list_info.Count == 0;
            // Each block replaces the one before it, so the list starts anew.
            ShowFound(reply.team_list_info, isNew: true);
            // Counts the results up to the end of this block. With a start of 30 and 12 teams in
            // the reply, it is 42.
            int found = _searchStartIndex + reply.team_list_info.Count;
            // Has to follow ShowFound, because Fill sets the footer to the text for joining.
            ShowFooter(reply.is_end ? "team_foot_found" : "team_foot_more", found);
            Txt_Foot.Node.IsActive = found > 0;
            // After the last block, the same word starts again from the first result.
            _searchStartIndex = reply.is_end ? 0 : _searchStartIndex + SearchCount;
        });
        this.Subscribe(DispatcherName.RECIEVE_RECOMMEND_TEAM, () =>
        {
            // Recommendations that arrive after a search has begun must not replace its results.
            if (Tran_SearchTeam.IsActive && _lastInputValue.Length == 0) ShowTeamsBeforeSearch(isNew: Tran_Loading.IsActive);
        });
    }

    /// <summary>Shows recommended teams until the player searches for a name.</summary>
    void ShowSearchTeamPage()
    {
        (_searchStartIndex, _lastInputValue, Ipt_SearchTeam.Text) = (0, "", "");
        Tran_SearchNoTeam.IsActive = false;
        ShowTeamsBeforeSearch(isNew: true);
        Channel.RequestTeamRecommend();
    }

    /// <summary>
    /// Converts the recommendations to search results, so that one list can show both. Unknown
    /// teams stay null, which keeps the loading notice up.
    /// </summary>
    void ShowTeamsBeforeSearch(bool isNew) => ShowFound(Teams.TeamRecommendDatas?.ConvertAll(static team => new SearchTeamData
    {
        team_id = team.team_id, name = team.name, badge = team.badge, member_num = team.member_num, is_waiting = team.is_waiting,
    }), isNew);

    /// <summary>
    /// While the teams are null, both the list and the mascot are hidden. The mascot appears only
    /// for an empty result.
    /// </summary>
    void ShowFound(List<SearchTeamData>? teams, bool isNew)
    {
        (Tran_SearchTeamScroll.IsActive, Tran_SearchMascot.IsActive) = (teams is { Count: > 0 }, teams is { Count: 0 });
        Fill(_searchTeamLoopList, teams, isNew);
    }

    /// <summary>Searches for teams. Searching for the same word again shows the next results.</summary>
    void OnSearchTeamBtnClick()
    {
        string word = Ipt_SearchTeam.Text;
        // The player can change the word without another click.
        Ipt_SearchTeam.TakeFocus();
        // A word that fails a check leaves the results and the position of the last search as they
        // are.
        if (PlayerText.Length(word) < PlayerText.MinTeamNameLength) Permanent_FloatTips.Say("team_find_tips2");
        else if (DirtyWordsManager.instance.IsForbidden(word)) Permanent_FloatTips.Say("team_name_tips2");
        else
        {
            if (word != _lastInputValue) _searchStartIndex = 0;
            // Set before the request, so that recommendations arriving in the meantime are
            // ignored.
            _lastInputValue = word;
            Tran_Loading.IsActive = true;
            // Both ends are inclusive: the first request covers 0 to 29, the next one for the same
            // word 30 to 59.
            Channel.RequestSearchTeam(word, _searchStartIndex, _searchStartIndex + SearchCount - 1);
        }
    }
}

sealed class LoopList_Team_RecommendTeams() : LoopListBase<TeamRecommendData, Sol_TeamRecommendTeam>(static team => team.team_id);

sealed class LoopList_Team_SearchTeam() : LoopListBase<SearchTeamData, Sol_TeamSearchTeam>(static team => team.team_id);
