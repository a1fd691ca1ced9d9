/*
 * Shows the popups for looking at, joining, editing and leaving a team, and for removing a member
 * or picking a badge. InitData takes a page's argument and fills it, while OnLoadedUIObj wires
 * buttons and subscriptions. Requests go out through WebSocketWrapper, and pages redraw or close
 * on dispatcher messages or reply callbacks. Another team's data is read from
 * WebSocketWrapper.OtherTeamInfo, the player's own from TeamManager.MyTeamData, so the pages hold
 * little state themselves. TeamInfoPanel draws the facts for both kinds of team.
 */
namespace Hedgerow;

/// <summary>The public information about a team.</summary>
public sealed class TeamInfoPanel : Component
{
    [Node("Img_Badge")] Image Img_Badge = null!;
    [Node("Txt_TeamName")] Label Txt_TeamName = null!;
    [Node("Txt_Member")] Label Txt_Member = null!;
    [Node("Txt_TeamDesc")] Label Txt_TeamDesc = null!;
    [Node("Points")] Node Points = null!;
    [Node("Points/Score")] Sol_Team_Point Score = null!;
    [Node("Points/Level")] Sol_Team_Point Level = null!;
    [Node("Points/Help")] Sol_Team_Point Help = null!;
    [Node("Points/Type")] Sol_Team_Point Type = null!;

    public void Show(TeamData team)
    {
        CommonHelper.LoadTeamBadge(Img_Badge, team.badge);
        Txt_TeamName.SetPlayerStr(team.name);
        Txt_TeamDesc.SetPlayerStr(team.des);
        Txt_Member.Text = $"{TextColorHelper.GetColorRichText($"{team.member_num}", "d0410f")}/{team.Max}";
        // The rows get the width of their container, since each row needs a fixed total to work
        // out how many dots fit.
        float length = Points.Box!.Width;
        Score.InitData("team_score", $"{team.sum_lv}", length);
        Level.InitData("team_level", $"{team.min_lv}", length);
        Help.InitData("team_help", $"{team.week_help_count}", length);
        Type.InitData("team_type", team.isopen ? "team_open" : "team_needcheck", length);
    }
}

/// <summary>A label and its value, with a line of dots between them.</summary>
public sealed class Sol_Team_Point : Component
{
    /// <summary>Space between the dots and each text.</summary>
    const float Gap = 14;

    [Node("Txt_PreFix")] Label Txt_PreFix = null!;
    [Node("Txt_Point")] Label Txt_Point = null!;
    [Node("Txt_Suffix")] Label Txt_Suffix = null!;

    /// <param name="prefix">The localisation key of the label.</param>
    /// <param name="suffix">The value: a number or a localisation key.</param>
    /// <param name="length">The width of the line.</param>
    public void InitData(string prefix, string suffix, float length)
    {
        Node.Box!.Width = length;
        Txt_PreFix.SetStr(prefix);
        // Text that parses as an integer is shown as it is. Anything else, such as "team_open", is
        // looked up as a localisation key.
        if (int.TryParse(suffix, out _)) Txt_Suffix.SetSimpleStr(suffix);
        else Txt_Suffix.SetStr(suffix);
        // The dots get what the two texts and their gaps leave over. With a length of 400, a
        // prefix of 100 and a suffix of 60, start is 114 and room is 400 - 114 - 60 - 14 = 212.
        float start = WidthOf(Txt_PreFix) + Gap, room = length - start - WidthOf(Txt_Suffix) - Gap;
        Txt_Point.Node.Box!.Offset = Txt_Point.Node.Box.Offset with { X = start };
        // Long texts can make room negative, so the width stops at 0.
        Txt_Point.Node.Box.Width = MathF.Max(room, 0);
        // A single dot is set first so that PreferredWidth on the next line measures one dot. The
        // division rounds down: a room of 212 with dots 5 wide gives 42. The lower bound of 0
        // matters because the string constructor throws on a negative count.
        Txt_Point.Text = ".";
        Txt_Point.Text = new string('.', Math.Max((int)(room / Txt_Point.PreferredWidth), 0));
    }

    /// <summary>
    /// A text wider than its box counts only as wide as the box, so an overlong label can't push
    /// the dots further than its own box reaches.
    /// </summary>
    static float WidthOf(Label text) => MathF.Min(text.PreferredWidth, text.Node.Box!.Width);
}

/// <summary>Another team with its members and a button to join.</summary>
public sealed class Page_TeamInfo : PopupPage
{
    [Node("SafePanel/Frame/Facts")] TeamInfoPanel Facts = null!;
    [Node("SafePanel/Frame/Scroll")] Node Tran_Scroll = null!;
    [Node("SafePanel/Frame/Tran_Loading")] Node Tran_Loading = null!;
    [Node("SafePanel/Frame/Btn_Join")] MyButton Btn_Join = null!;
    [Node("SafePanel/Frame/Btn_Join/Txt_Label")] Label Txt_Join = null!;

    /// <summary>
    /// Added to Tran_Scroll in OnLoadedUIObj rather than bound by a Node attribute, so it must
    /// exist before UpDateData first sees a team.
    /// </summary>
    LoopList_Team_TeamInfo members = null!;

    /// <summary>
    /// The id of the requested team, kept so that the request can be repeated after a reconnect.
    /// </summary>
    string asked = "";

    /// <summary>Opens the page and requests the team. If the team no longer exists, the page closes again.</summary>
    public static void Open(string team) => GameManager.instance.Window.ShowWindow(nameof(Page_TeamInfo), [team]);

    public override void InitData(object?[]? args)
    {
        asked = GetArgument<string>(args);
        Ask();
        UpDateData();
    }

    protected override void OnLoadedUIObj()
    {
        members = Tran_Scroll.Add<LoopList_Team_TeamInfo>();
        Btn_Join.Clicked += Join;
        this.Subscribe(DispatcherName.RECIEVE_OTHERTEAM_TEAM, UpDateData);
        this.Subscribe(DispatcherName.SOCKET_LOGIN_SUCCESS, () =>
        {
            // A request may have been lost with the old connection. It is repeated only while
            // there is no team to show.
            if (WebSocketWrapper.instance.OtherTeamInfo is null) Ask();
        });
    }

    void Ask() => WebSocketWrapper.instance.RequestOtherTeamInfo(asked, () =>
    {
        // The callback can run after the player has closed the page, and returning then would act
        // on whatever is open instead.
        if (IsAlive) ReturnBack();
    });

    /// <summary>
    /// A null OtherTeamInfo means that the reply is still awaited: only the loading sign is shown.
    /// Hiding the join button in that state is what lets Join read the team without a null check.
    /// </summary>
    void UpDateData()
    {
        Proto_TeamInfoResp? team = WebSocketWrapper.instance.OtherTeamInfo;
        Tran_Loading.IsActive = team is null;
        Facts.Node.IsActive = Tran_Scroll.IsActive = Btn_Join.Node.IsActive = team is not null;
        if (team is null) return;
        Facts.Show(team.team_info);
        Txt_Join.SetStr(team.team_info.isopen ? "team_join" : "team_ask_join");
        members.InitLoopList(team.member_info, new(900, 206), -16, new(0, 40));
    }

    /// <summary>
    /// The first rule that fails decides the message: teams locked, team full, level too low,
    /// already in a team. GetSelfLv is the highest passed level plus one, so a player who has
    /// passed level 99 meets a minimum of 100. The checks use the team as last received, so its
    /// member count may be out of date.
    /// </summary>
    void Join()
    {
        TeamData team = WebSocketWrapper.instance.OtherTeamInfo!.team_info;
        if (!UserDataManager.instance.IsSystemUnlock(nameof(Page_Team)))
            Permanent_FloatTips.Say("team_jionlimit", ConfigUtil.ConfigSystemUnlockData[nameof(Page_Team)].UnlockLevelId);
        else if (team.member_num >= team.Max) Permanent_FloatTips.Say("team_apply_tips1");
        else if (TeamManager.instance.GetSelfLv() < team.min_lv) Permanent_FloatTips.Say("team_apply_tips2");
        else if (TeamManager.instance.IsInTeam) Permanent_FloatTips.Say("team_apply_tips3");
        else
        {
            // A team that isn't open gets the same request, but the player sees a tip because its
            // captain has to answer first. The page closes without waiting for the reply.
            if (!team.isopen) Permanent_FloatTips.Say("team_apply_tips4");
            WebSocketWrapper.instance.RequestJoinTeam(team.team_id!);
            ReturnBack();
        }
    }
}

sealed class LoopList_Team_TeamInfo() : LoopListBase<MemberData, Sol_TeamMember>(static member => member.member_id);

/// <summary>The player's own team, with buttons to leave and to edit it.</summary>
public sealed class Page_TeamInfoSelf : PopupPage
{
    [Node("SafePanel/Frame/Facts")] TeamInfoPanel Facts = null!;
    [Node("SafePanel/Frame/Btns/Btn_Leave")] MyButton Btn_Leave = null!;
    [Node("SafePanel/Frame/Btns/Btn_Edit")] MyButton Btn_Edit = null!;

    /// <summary>
    /// Draws the data already held at once. Fresher data shows up when one of the subscribed
    /// messages calls UpdateUI again.
    /// </summary>
    public override void InitData(object?[]? args)
    {
        WebSocketWrapper.instance.RequestSelfTeamInfo();
        UpdateUI();
    }

    protected override void OnLoadedUIObj()
    {
        Btn_Leave.Opens(nameof(Page_TeamLeave));
        Btn_Edit.Opens(nameof(Page_TeamSelfInfoEdit));
        foreach (string message in (string[])[DispatcherName.REFRESH_TEAM_INFO, DispatcherName.BROADCAST_TEAM_INFO_UPDATE,
            DispatcherName.TEAM_MEMBER_JOIN, DispatcherName.TEAM_MEMBER_LEAVE]) this.Subscribe(message, UpdateUI);
    }

    protected override void OnRefocus(object?[]? args) => UpdateUI();

    void UpdateUI()
    {
        // MyTeamData becomes null when the player leaves the team or logs out. The page then keeps
        // what it last showed.
        if (TeamManager.instance.MyTeamData is not { } team) return;
        Facts.Show(team.TeamInfo);
        // Decided on each redraw, so the button follows a change of captain while the page is
        // open.
        Btn_Edit.Node.IsActive = team.AmITheCaptain;
    }
}

/// <summary>Lets the captain edit the settings of the team.</summary>
public sealed class Page_TeamSelfInfoEdit : PopupPage
{
    [Node("SafePanel/Frame/Txt_TeamNameInfo")] Label Txt_TeamNameInfo = null!;
    [Node("SafePanel/Frame/Form")] TeamForm Form = null!;
    [Node("SafePanel/Frame/Btn_Save")] MyButton Btn_SaveBtn = null!;

    /// <summary>
    /// Needs a current team, as MyTeamData is used without a null check. The button that opens this
    /// page is shown only to a captain.
    /// </summary>
    public override void InitData(object?[]? args)
    {
        TeamData team = TeamManager.instance.MyTeamData!.TeamInfo;
        Txt_TeamNameInfo.SetPlayerStr(team.name);
        Form.Begin(team);
    }

    protected override void OnLoadedUIObj() => Btn_SaveBtn.Clicked += () =>
    {
        // Only the description is checked, because the name can't be edited here.
        if (DirtyWordsManager.instance.IsForbidden(Form.Description)) Permanent_FloatTips.Say("team_name_tips2");
        else WebSocketWrapper.instance.RequsetEditTeam(Form.Description, Form.Badge, Form.MinLevel, Form.IsOpen, isSaved =>
        {
            // After a failed save the page stays open with the captain's changes still in the
            // form.
            if (!isSaved || !IsAlive) return;
            ReturnBack();
            // Makes Page_TeamInfoSelf redraw, as it subscribes to this message.
            MessageDispatcher.SendMessage(DispatcherName.REFRESH_TEAM_INFO);
        });
    };
}

/// <summary>Asks the captain to confirm the removal of a member.</summary>
public sealed class Page_TeamExpelMember : PopupPage
{
    [Node("SafePanel/Frame/Txt_Tips")] Label Txt_Tips = null!;
    [Node("SafePanel/Frame/Btns/Btn_Ok")] MyButton Btn_Ok = null!;
    [Node("SafePanel/Frame/Btns/Btn_Cancel")] MyButton Btn_Cancel = null!;

    /// <summary>
    /// The member as passed in when the page opened. It stays usable after the member has gone from
    /// MemberDatas.
    /// </summary>
    MemberData member = null!;

    /// <summary>
    /// Looks up the current name on each use and falls back to the one in member, so the tip after
    /// a removal can still name the player.
    /// </summary>
    string Name => PlayerTextExtensions.Plain(TeamManager.instance.GetMemberNameById(member.member_id, member.name));

    public override void InitData(object?[]? args)
    {
        member = GetArgument<MemberData>(args);
        // The text is set only in this callback, so a rename during the popup reaches the question
        // too.
        this.Watch(DispatcherName.BROADCAST_MEMBERINFO_CHANGE, () => Txt_Tips.SetStr("team_askleave_text", TextColorHelper.GetColorRichText(Name, "b83d2b")));
    }

    protected override void OnLoadedUIObj()
    {
        Btn_Cancel.Clicked += OnCloseBtnClick;
        Btn_Ok.Clicked += () => WebSocketWrapper.instance.RequsetKickMember(member.member_id!, isGone =>
        {
            // CloseIfGone may already have closed the page when the reply arrives. In that case
            // the tip and the record are skipped as well.
            if (!isGone || !IsAlive) return;
            Permanent_FloatTips.Say("team_askleave_text2", Name);
            RecordManager.instance.RecordFuctionBtnClick(ERecordSundryType.按钮点击_团队_请离按钮, []);
            ReturnBack();
        });
        // The member may have left in the meantime, or the reply was lost with the connection.
        this.Subscribe(DispatcherName.TEAM_MEMBER_LEAVE, CloseIfGone);
        this.Subscribe(DispatcherName.SOCKET_LOGIN_SUCCESS, CloseIfGone);

        void CloseIfGone()
        {
            // Comparing with true also covers a null MyTeamData: without a team there is nobody to
            // remove, so the page closes.
            if (TeamManager.instance.MyTeamData?.MemberDatas.Exists(other => other.member_id == member.member_id) != true) ReturnBack();
        }
    }
}

/// <summary>Asks the player to confirm that they want to leave the team.</summary>
public sealed class Page_TeamLeave : PopupPage
{
    [Node("SafePanel/Frame/Btns/Btn_Ok")] MyButton Btn_Ok = null!;
    [Node("SafePanel/Frame/Btns/Btn_Cancel")] MyButton Btn_Cancel = null!;

    protected override void OnLoadedUIObj()
    {
        Btn_Cancel.Clicked += OnCloseBtnClick;
        // Closes without waiting for the server's answer. The team data isn't touched here;
        // TeamManager.OnQuitTeam clears it.
        Btn_Ok.Clicked += () =>
        {
            RecordManager.instance.RecordFuctionBtnClick(ERecordSundryType.按钮点击_团队_退出团队按钮, []);
            WebSocketWrapper.instance.RequestQuitTeam();
            ReturnBack(nameof(Page_Team));
        };
    }
}

/// <summary>Lets the captain choose a badge for the team.</summary>
public sealed class Page_TeamSelectTeamBadge : PopupPage
{
    readonly List<Sol_TeamBadge> badges = [];

    [Node("SafePanel/Frame/Scroll/Badges")] Node Tran_BadgeItemPar = null!;
    [Node("SafePanel/Frame/Btn_Ok")] MyButton Btn_OkBtn = null!;

    /// <summary>
    /// A badge id, counted from 1, not a position in the list.
    /// </summary>
    int selected;

    /// <summary>
    /// The badges must be created before Select runs, since it marks only those in the list. An id
    /// whose widget can't be created is skipped, so positions and ids may differ. The argument is
    /// the badge that TeamForm currently holds.
    /// </summary>
    public override void InitData(object?[]? args)
    {
        for (int id = 1; id <= TeamData.Badges; id++)
            if (Sol_TeamBadge.Initialization(Tran_BadgeItemPar) is { } badge)
            {
                badge.UpdateData(id, Select);
                badges.Add(badge);
            }
        Select(GetArgument<int>(args));
    }

    /// <summary>
    /// The choice goes to TeamForm as a message and reaches the server only when the captain saves
    /// there. Closing the popup any other way leaves the form's badge as it was.
    /// </summary>
    protected override void OnLoadedUIObj() => Btn_OkBtn.Clicked += () =>
    {
        MessageDispatcher.SendMessage(this, DispatcherName.TEAM_BADGE_SELECT, selected);
        ReturnBack();
    };

    void Select(int id)
    {
        selected = id;
        // Visits every badge so that the previous mark is cleared along with setting the new one.
        foreach (Sol_TeamBadge badge in badges) badge.UpdateSelectState(badge.Id == id);
    }
}

/// <summary>A badge to choose.</summary>
public sealed class Sol_TeamBadge : Component, IWidget
{
    [Node("")] MyButton Btn_Badge = null!;
    [Node("Img_Icon")] Image Img_Icon = null!;
    [Node("Tran_Select")] Node Tran_Select = null!;

    public int Id { get; private set; }

    /// <summary>
    /// Call once per widget. Each call adds another click handler, so a second call would report
    /// both the old and the new id.
    /// </summary>
    public void UpdateData(int id, Action<int> clicked)
    {
        Id = id;
        CommonHelper.LoadTeamBadge(Img_Icon, id);
        Btn_Badge.Clicked += () => clicked(id);
    }

    public void UpdateSelectState(bool isSelect) => Tran_Select.IsActive = isSelect;
}

/// <summary>Tells the player which level unlocks teams.</summary>
public sealed class Page_TeamLockTIps : PopupPage
{
    [Node("SafePanel/Frame/Txt_Tips")] Label Txt_Tips = null!;
    [Node("SafePanel/Frame/Btn_Ok")] MyButton Btn_Ok = null!;

    /// <summary>A click outside closes the page, as for all other locked features.</summary>
    public Page_TeamLockTIps() => IsHandleShadeClick = true;

    /// <summary>
    /// Reads the same unlock level that Page_TeamInfo.Join names when it turns a player away.
    /// </summary>
    public override void InitData(object?[]? args) => Txt_Tips.SetStr("team_uclock_text5", ConfigUtil.ConfigSystemUnlockData[nameof(Page_Team)].UnlockLevelId);

    protected override void OnLoadedUIObj() => Btn_Ok.Clicked += OnCloseBtnClick;
}
