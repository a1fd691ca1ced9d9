/*
 * Keeps the header and the member list of the player's own team up to date. InitTeamIn and
 * InitMembers attach the handlers and must run first, since InitMembers creates the list that the
 * other methods fill. After that, team messages redraw the header through UpdateTeamInUI and,
 * while the member tab is open, the list through ShowMembers. A captain's tap on a row stores the
 * member in _clickMyTeamMember and moves one shared button there, which passes that member to the
 * expel page.
 */
using System.Numerics;

namespace Hedgerow;

/// <summary>The player's own team: its header, its members and, for the captain, a button to remove a member.</summary>
public sealed partial class Page_Team
{
    [Node("SafePanel/Top/Tran_TeamIn/Img_TeamBadge")] Image Img_TeamBadge = null!;
    [Node("SafePanel/Top/Tran_TeamIn/Txt_TeamName")] Label Txt_TeamName = null!;
    [Node("SafePanel/Top/Tran_TeamIn/Members/Txt_TeamMemberCount")] Label Txt_TeamMemberCount = null!;
    /// <summary>
    /// Shows the number of members online, filled in by UpdateTeamInUI.
    /// </summary>
    [Node("SafePanel/Top/Tran_TeamIn/Online/Txt_Online")] Label Txt_ChatMemberSelect = null!;
    [Node("SafePanel/Top/Tran_TeamIn/Btn_TeamInfo")] MyButton Btn_TeamInfo = null!;
    [Node("SafePanel/Tran_Online/Tran_MyTeam/Scroll")] Node Scrr_MyTeamMember = null!;
    [Node("SafePanel/Tran_Online/Tran_MyTeam/Btn_TeamMemberTips")] MyButton Btn_TeamMemberTips = null!;

    LoopList_Team_MyTeamMembers _myTeamMembersLoopList = null!;
    MemberData? _clickMyTeamMember;

    void InitTeamIn()
    {
        Btn_TeamInfo.Clicked += () =>
        {
            CloseMemberTips();
            GameManager.instance.Window.ShowWindow(nameof(Page_TeamInfoSelf));
        };
        foreach (string message in (string[])[DispatcherName.BROADCAST_JOIN_TEAM, DispatcherName.BROADCAST_QUIT_TEAM,
            DispatcherName.BROADCAST_MEMBER_KICK, DispatcherName.TEAM_ONLINE_COUNT_CHANGED, DispatcherName.REFRESH_TEAM_INFO,
            DispatcherName.BROADCAST_TEAM_INFO_UPDATE])
            this.Subscribe(message, UpdateTeamInUI);
    }

    void UpdateTeamInUI()
    {
        // The messages also arrive around leaving or being removed, when there may be no team to
        // draw.
        if (!Teams.IsInTeam) return;
        MyTeamData team = Teams.MyTeamData!;
        // A member_num of 0 counts as not known: with 0 and 12 loaded members, the header shows 12
        // as the count.
        int members = team.TeamInfo.member_num > 0 ? team.TeamInfo.member_num : team.MemberDatas.Count;
        Txt_TeamName.SetPlayerStr(team.TeamInfo.name);
        Txt_TeamMemberCount.Text = $"{members}/{TeamData.MaxMembers}";
        Txt_ChatMemberSelect.SetStr("team_here", team.GetOnLineNum());
        CommonHelper.LoadTeamBadge(Img_TeamBadge, team.TeamInfo.badge);
        RefreshRequestLifeState();
    }

    void InitMembers()
    {
        _myTeamMembersLoopList = Scrr_MyTeamMember.Add<LoopList_Team_MyTeamMembers>();
        _myTeamMembersLoopList.HandleItemClick = OnMyTeamMemberClick;
        // The button is placed once, on the tap, and doesn't follow its row, so it is hidden when
        // the list reports a change.
        _myTeamMembersLoopList.OnValueChanged = _ => CloseMemberTips();
        Btn_TeamMemberTips.Clicked += () =>
        {
            // Only hides the button. _clickMyTeamMember keeps its value, so the next line can
            // still pass it on.
            CloseMemberTips();
            GameManager.instance.Window.ShowWindow(nameof(Page_TeamExpelMember), [_clickMyTeamMember]);
        };
        this.Subscribe(DispatcherName.TEAM_MEMBER_JOIN, ShowMembers);
        this.Subscribe(DispatcherName.TEAM_MEMBER_LEAVE, ShowMembers);
        this.Subscribe(DispatcherName.REFRESH_TEAM_INFO, ShowMembers);

        void ShowMembers()
        {
            // Under another tab, ShowLivesGiven would put its footer below the wrong panel.
            if (_labelTeamInType != PageTeamInLabelType.MyTeam || Teams.MyTeamData is not { } team) return;
            _myTeamMembersLoopList.UpdateLoopList(team.MemberDatas);
            ShowLivesGiven(team);
        }
    }

    /// <summary>Shows the members of the player's team.</summary>
    public void ShowMyTeamPage() => InitMyTeamMemberList();

    /// <summary>
    /// Needs a loaded team. Runs after ShowOnly, which would otherwise hide the footer again.
    /// </summary>
    void InitMyTeamMemberList()
    {
        MyTeamData team = Teams.MyTeamData!;
        _myTeamMembersLoopList.InitLoopList(team.MemberDatas, RowSize, RowSpacing, RoomBelow);
        ShowLivesGiven(team);
    }

    void ShowLivesGiven(MyTeamData team) => ShowFooter("team_foot_help", team.MemberDatas.Sum(static member => member.help_count));

    /// <summary>Shows the captain a button to remove the member.</summary>
    void OnMyTeamMemberClick(Sol_TeamMyTeamMember row, string tag)
    {
        if (row.LoopData is not { Data: { IsSelf: false } member } || Teams.MyTeamData?.AmITheCaptain != true) return;
        _clickMyTeamMember = member;
        Node tips = Btn_TeamMemberTips.Node;
        // Taking the row's world position changes both axes. Restoring the old local X afterwards
        // leaves the button in its column, moved only vertically.
        Vector2 before = tips.Position;
        tips.IsActive = true;
        tips.WorldPosition = row.Node.WorldPosition;
        tips.SetLocalPositionX(before.X);
    }

    void CloseMemberTips() => Btn_TeamMemberTips.Node.IsActive = false;
}

sealed class LoopList_Team_MyTeamMembers() : LoopListBase<MemberData, Sol_TeamMyTeamMember>(static member => member.member_id);
