/*
 * Lets the player name and describe a new team and pay for it in coins. ShowCreateTeamPage resets
 * the inputs each time, and OnCreateTeamBtnClick checks them before it sends the request. The
 * coins are taken only once the reply confirms the team.
 */
namespace Hedgerow;

/// <summary>The tab for creating a team.</summary>
public sealed partial class Page_Team
{
    /// <summary>Price of a new team in coins.</summary>
    const int Price = 50;

    [Node("SafePanel/Tran_Online/Tran_CreateTeam/Card/TeamName/Ipt_Name")] TextInput Ipt_CreateTeamName = null!;
    [Node("SafePanel/Tran_Online/Tran_CreateTeam/Card/Form")] TeamForm Form = null!;
    [Node("SafePanel/Tran_Online/Tran_CreateTeam/Card/Btn_Create")] MyButton Btn_CreateBtn = null!;
    [Node("SafePanel/Tran_Online/Tran_CreateTeam/Card/Btn_Create/Txt_Price")] Label Txt_Price = null!;

    void InitCreate()
    {
        Ipt_CreateTeamName.LimitLength(PlayerText.MaxNameLength, _ => UpdateCreateButton());
        Btn_CreateBtn.Clicked += OnCreateTeamBtnClick;
        Txt_Price.Text = $"{Price}";
    }

    void ShowCreateTeamPage()
    {
        Ipt_CreateTeamName.Text = "";
        // A new team starts out open to join.
        Form.Begin(new TeamData { isopen = true });
        ShowFooter("team_foot_create", TeamData.MaxMembers);
        UpdateCreateButton();
    }

    /// <summary>Greys out the button while something is missing. It stays clickable, because a click tells the player what that is.</summary>
    void UpdateCreateButton() =>
        CommonHelper.ComponentAndChildrenToGray(Btn_CreateBtn.Node, UserDataManager.instance.UserData.Gold < Price || Ipt_CreateTeamName.Text.Length == 0);

    /// <summary>
    /// Reports only the first check that fails, with the price last: with 49 coins and a valid
    /// name, the store opens, while 50 are enough.
    /// </summary>
    void OnCreateTeamBtnClick()
    {
        string name = PlayerText.Line(Ipt_CreateTeamName.Text);
        if (PlayerText.Length(name) < PlayerText.MinTeamNameLength) Permanent_FloatTips.Say("team_build_tips2");
        else if (DirtyWordsManager.instance.IsForbidden(name) || DirtyWordsManager.instance.IsForbidden(Form.Description))
            Permanent_FloatTips.Say("team_name_tips2");
        else if (UserDataManager.instance.UserData.Gold < Price) UIController.instance.ShowGoldStoreWindow();
        else Channel.RequsetCreateTeam(name, Form.Description, Form.Badge, Form.MinLevel, Form.IsOpen, isFounded =>
        {
            if (!isFounded) return;
            // Comes before the IsAlive check, because the team has to be paid for even if the page
            // was closed in the meantime.
            UserDataManager.instance.ChangeGold(-Price, ERecordSundryType.金币消耗_创建团队, isBroadcastMessage: true);
            if (IsAlive) UpdateUI(forceRefresh: false);
        });
    }
}
