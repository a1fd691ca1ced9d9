/*
 * Decides which panel of the team page is visible, depending on connection, membership and
 * selected tab. OnLoadedUIObj wires up the tabs, sections and messages; then InitData, messages
 * and reconnects all go through UpdateUI. That picks the tabs for members or for players without a
 * team, and ChangeTeamInLabelType or ChangeLabelType opens one through ShowOnly before filling it.
 * The two label fields remember the open tab, and UpdateUI sets the one not in use to None.
 */
using System.Numerics;

namespace Hedgerow;

/// <summary>
/// The values are also tab numbers: Choose casts 1 to 3 straight to this type or to
/// PageTeamInLabelType, so the order must match the tabs in both.
/// </summary>
public enum PageTeamLabelType { None, Recommend, CreateTeam, SearchTeam }

public enum PageTeamInLabelType { None, Chat, MyTeam, SearchTeam }

/// <summary>The page for teams. Players without a team can join, create or search for one. Members see their team's chat and its members.</summary>
public sealed partial class Page_Team : MyUIBase
{
    const int RowSpacing = 20;

    static readonly Vector2 RowSize = new(1012, 206), RoomBelow = new(0, 60);

    [Node("SafePanel/Tran_Online")] Node Tran_Online = null!;
    [Node("SafePanel/Tran_NoNetWork")] Node Tran_NoNetWork = null!;
    [Node("SafePanel/Tran_Online/Tran_Loading")] Node Tran_Loading = null!;
    [Node("SafePanel/Tran_Online/Tran_RecommendTeam")] Node Tran_RecommendTeam = null!;
    [Node("SafePanel/Tran_Online/Tran_CreateTeam")] Node Tran_CreateTeam = null!;
    [Node("SafePanel/Tran_Online/Tran_SearchTeam")] Node Tran_SearchTeam = null!;
    [Node("SafePanel/Tran_Online/Tran_Chat")] Node Tran_Chat = null!;
    [Node("SafePanel/Tran_Online/Tran_MyTeam")] Node Tran_MyTeam = null!;
    [Node("SafePanel/Top/Tran_TeamOut")] Node Tran_TeamOut = null!;
    [Node("SafePanel/Top/Tran_TeamIn")] Node Tran_TeamIn = null!;
    [Node("SafePanel/Top/Tran_Tabs")] PageTabs Tabs = null!;
    [Node("SafePanel/Tran_Bottom/Btn_Back")] MyButton Btn_Back = null!;
    [Node("SafePanel/Tran_Bottom/Tran_ChatBottom")] Node Tran_ChatBottom = null!;
    [Node("SafePanel/Tran_Bottom/Txt_Foot")] Label Txt_Foot = null!;

    PageTeamLabelType _labelType;
    PageTeamInLabelType _labelTeamInType;

    public Page_Team()
    {
        IsCallSystemBack = IsPlayFullScreenAudio = true;
        LoadScene = ESceneType.CityScene;
    }

    public override EWindowType WindowType => EWindowType.FullScreen;

    static TeamManager Teams => TeamManager.instance;

    static WebSocketWrapper Channel => WebSocketWrapper.instance;

    public override void InitData(object?[]? args)
    {
        Teams.ShowTips();
        UpdateUI(forceRefresh: false);
    }

    /// <summary>Shows the player's own team or, without one, the other teams. Shows neither while there is no connection.</summary>
    public void UpdateUI(bool forceRefresh)
    {
        // Without a connection, Tran_TeamOut is shown even to a member, because the header of the
        // team needs both membership and a connection.
        bool isIn = Teams.IsInTeam;
        (Tran_Online.IsActive, Tran_NoNetWork.IsActive) = (Teams.IsOnline, !Teams.IsOnline);
        (Tran_TeamIn.IsActive, Tran_TeamOut.IsActive) = (isIn && Teams.IsOnline, !isIn || !Teams.IsOnline);
        Tabs.Node.IsActive = Teams.IsOnline;
        // Hidden for every case first. ChangeTeamInLabelType turns it on again for the chat.
        Tran_ChatBottom.IsActive = false;
        if (!Teams.IsOnline)
        {
            // Resetting both labels to None makes the next call after a reconnect open its tab
            // afresh, instead of returning early because the tab seems to be open already.
            Txt_Foot.Node.IsActive = false;
            (_labelType, _labelTeamInType) = (PageTeamLabelType.None, PageTeamInLabelType.None);
            return;
        }
        if (!UserDataManager.instance.UserData.Record.IsChangedUserName) GameManager.instance.Window.ShowWindow(nameof(Page_TeamCreateName));
        if (isIn)
        {
            _labelType = PageTeamLabelType.None;
            UpdateTeamInUI();
            // Any update brings a member back to the chat, even from the member list. If the chat
            // is open already, its data is loaded again but the panels stay as they are.
            ChangeTeamInLabelType(PageTeamInLabelType.Chat);
        }
        else
        {
            _labelTeamInType = PageTeamInLabelType.None;
            // Forgets the team and the unsent message, so that neither carries over into the next
            // team.
            shownTeam = null;
            Ipt_SendMessage.Text = "";
            ChangeLabelType(PageTeamLabelType.Recommend, forceRefresh);
        }
    }

    /// <summary>Closes the pages about a team that the player is no longer in.</summary>
    public void CloseTeamPages()
    {
        WindowHandler window = GameManager.instance.Window;
        // With this page on top, there is nothing above it to close.
        if (window.GetCurrentUIManager() is not MyUIBase top || top == this) return;
        // A page that is closing already would ignore this, and leave those below it open.
        if (top.IsClosing) window.ReturnBack(nameof(Page_Team));
        else top.ReturnBack(nameof(Page_Team));
    }

    /// <summary>
    /// The Init methods create what the tabs use later, such as the member list, so they must run
    /// before UpdateUI opens a tab.
    /// </summary>
    protected override void OnLoadedUIObj()
    {
        Btn_Back.Clicked += OnCloseBtnClick;
        Tabs.Begin(() => Choose(1), () => Choose(2), () => Choose(3));
        InitTeamIn();
        InitCreate();
        InitSearch();
        InitMembers();
        InitRecommend();
        InitChat();
        MessageDispatcher.AddListener(DispatcherName.TEAM_PAGETEAM_REFERSH, Refresh);
        this.OnDestroyed(() => MessageDispatcher.RemoveListener(DispatcherName.TEAM_PAGETEAM_REFERSH, Refresh));
        this.Subscribe(DispatcherName.SOCKET_DISCONNECT, () => UpdateUI(forceRefresh: false));
        // The check has to come before UpdateUI, which clears shownTeam for a player without a
        // team.
        this.Subscribe(DispatcherName.SOCKET_LOGIN_SUCCESS, () =>
        {
            // The player may have been removed from the team in the meantime.
            if (shownTeam is not null && !Teams.IsInTeam) CloseTeamPages();
            Teams.ShowTips();
            UpdateUI(forceRefresh: false);
        });
    }

    /// <summary>
    /// Only a boxed true forces a refresh. Null or any other data counts as false.
    /// </summary>
    void Refresh(IMessage message) => UpdateUI(message.Data is true);

    /// <summary>
    /// The same tab means different things: 2 opens the member list for a member, but team creation
    /// for others.
    /// </summary>
    void Choose(int tab)
    {
        if (Teams.IsInTeam) ChangeTeamInLabelType((PageTeamInLabelType)tab);
        else ChangeLabelType((PageTeamLabelType)tab, forceRefresh: false);
    }

    void ChangeLabelType(PageTeamLabelType labelType, bool forceRefresh)
    {
        // Tapping the open tab does nothing, whereas a forced refresh fills it again.
        if (labelType == _labelType && !forceRefresh) return;
        _labelType = labelType;
        Tabs.Show((int)labelType, "team_tab_join", "team_tab_create", "team_tab_find");
        ShowOnly(labelType switch
        {
            PageTeamLabelType.Recommend => Tran_RecommendTeam,
            PageTeamLabelType.CreateTeam => Tran_CreateTeam,
            _ => Tran_SearchTeam,
        });
        // Filling comes after ShowOnly, which hides the loading sign and the footer.
        if (labelType == PageTeamLabelType.Recommend) ShowRecommendPage();
        else if (labelType == PageTeamLabelType.CreateTeam) ShowCreateTeamPage();
        else ShowSearchTeamPage();
    }

    void ChangeTeamInLabelType(PageTeamInLabelType labelType)
    {
        bool isChat = labelType == PageTeamInLabelType.Chat;
        Tran_ChatBottom.IsActive = isChat;
        // Runs before the early return, so that choosing the chat again still reloads it and
        // restores the bottom bar that UpdateUI has hidden.
        if (isChat) LoadChatData();
        if (labelType == _labelTeamInType) return;
        _labelTeamInType = labelType;
        Tabs.Show((int)labelType, "team_tab_chat", "team_member", "team_tab_find");
        ShowOnly(labelType switch
        {
            PageTeamInLabelType.Chat => Tran_Chat,
            PageTeamInLabelType.MyTeam => Tran_MyTeam,
            _ => Tran_SearchTeam,
        });
        if (labelType == PageTeamInLabelType.MyTeam)
        {
            ShowMyTeamPage();
            // Played only when the tab opens. Later updates by ShowMembers change the list without
            // it.
            _myTeamMembersLoopList.PopUp();
        }
        else if (labelType == PageTeamInLabelType.SearchTeam) ShowSearchTeamPage();
    }

    /// <summary>Shows a line of text at the bottom of the page until the player selects another tab.</summary>
    void ShowFooter(string key, params object?[] values)
    {
        Txt_Foot.Node.IsActive = true;
        Txt_Foot.SetStr(key, values);
    }

    void ShowOnly(Node panel)
    {
        // The button lies inside Tran_MyTeam, so if left active it would reappear with that panel,
        // beside a row that may have changed.
        CloseMemberTips();
        Tran_Loading.IsActive = Txt_Foot.Node.IsActive = false;
        foreach (Node other in (Node[])[Tran_RecommendTeam, Tran_CreateTeam, Tran_SearchTeam, Tran_Chat, Tran_MyTeam]) other.IsActive = other == panel;
    }
}
