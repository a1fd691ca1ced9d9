namespace Hedgerow;

/// <summary>Lets the player change their name.</summary>
public class Page_EditName : PopupPage
{
    [Node("SafePanel/Frame/Ipt_Name")] TextInput Ipt_CreateName = null!;
    [Node("SafePanel/Frame/Btn_Ok")] MyButton Btn_Ok = null!;

    public override void InitData(object?[]? args)
    {
        Ipt_CreateName.Placeholder!.SetSimpleStr(UserDataManager.instance.GetUserNameOrDefaultName());
        UpdateButton(Ipt_CreateName.Text);
        Ipt_CreateName.TakeFocus();
    }

    protected override void OnLoadedUIObj()
    {
        Ipt_CreateName.LimitLength(PlayerText.MaxNameLength, UpdateButton);
        Ipt_CreateName.Finished = end =>
        {
            if (end == InputEnd.Done) TakeName();
        };
        Btn_Ok.Clicked += TakeName;
    }

    /// <summary>Greys out the button while nothing is typed. It stays clickable, and then keeps the current name.</summary>
    void UpdateButton(string typed) => CommonHelper.ComponentAndChildrenToGray(Btn_Ok.Node, typed.Length == 0);

    void TakeName()
    {
        string typed = Ipt_CreateName.Text, name = PlayerText.Line(typed);
        if (typed.Length > 0 && PlayerText.Length(name) < PlayerText.MinNameLength) Refuse("team_name_tips1", PlayerText.MinNameLength);
        else if (DirtyWordsManager.instance.IsForbidden(name)) Refuse("team_name_tips2");
        else
        {
            if (name.Length > 0) UserDataManager.instance.SetUserName(name);
            ReturnBack();
        }
    }

    /// <summary>Shows why the name is not accepted, and lets the player correct it without another click.</summary>
    void Refuse(string reason, params object?[] args)
    {
        Permanent_FloatTips.SayBelow(Btn_Ok.Node, reason, args);
        Ipt_CreateName.TakeFocus();
    }
}

/// <summary>Asks for a name before the player meets others. It asks only once: players who close the page keep their current name.</summary>
public sealed class Page_TeamCreateName : Page_EditName
{
    public override void InitData(object?[]? args)
    {
        base.InitData(args);
        UserDataManager.instance.SetUserName(UserDataManager.instance.UserData.UserName ?? "");
    }
}

/// <summary>Lets the player choose one of their avatars.</summary>
public sealed class Page_Head : PopupPage
{
    readonly List<Sol_Prop_Head_Information> _headList = [];

    [Node("SafePanel/Frame/Txt_UserName")] Label Txt_UserName = null!;
    [Node("SafePanel/Frame/Btn_EditName")] MyButton Btn_EditName = null!;
    [Node("SafePanel/Frame/Scroll/Heads")] Node Tran_Head = null!;
    [Node("SafePanel/Frame/Btn_Ok")] MyButton Btn_OK = null!;

    static UserData Player => UserDataManager.instance.UserData;

    public override void InitData(object?[]? args)
    {
        ShowName();
        // Older players may have started with fewer avatars than new players get today. Add the missing ones.
        IEnumerable<string> ids =
            Player.PropData.Props.Keys.Union(CommonHelper.ConvertAwards(ConfigUtil.ConfigGlobalData["InitHeadList"].Value).Select(static head => head.Id));
        IEnumerable<ConfigItem> heads = ids.Select(static id => ConfigUtil.ConfigItemData.GetValueOrDefault(id))
            .OfType<ConfigItem>().Where(static item => item.Type == ItemType.Head);
        foreach (ConfigItem head in heads.OrderBy(static head => head.Order))
        {
            if (Sol_Prop_Head_Information.Initialization(Tran_Head) is not { } cell) continue;
            cell.InitData(head, Choose);
            _headList.Add(cell);
        }
        Choose(Player.Head.CurrentHead);
    }

    protected override void OnLoadedUIObj()
    {
        Btn_EditName.Opens(nameof(Page_EditName));
        Btn_OK.Clicked += () =>
        {
            if (_headList.Find(static cell => cell.Selected) is not { } chosen) return;
            UserDataManager.instance.ChooseHead(chosen.PropId);
            ReturnBack();
        };
    }

    protected override void OnRefocus(object?[]? args) => ShowName();

    void ShowName() => CommonHelper.SetNameText(Txt_UserName, Player.UserName);

    void Choose(string? id) => _headList.ForEach(cell => cell.SelectProp(cell.PropId == id));
}

/// <summary>An avatar to choose, or the level that unlocks it.</summary>
public sealed class Sol_Prop_Head_Information : Component, IWidget
{
    [Node("")] MyButton Btn_Head = null!;
    [Node("Head")] Sol_Prop_Head Head = null!;
    [Node("Tran_Selected")] Node Tran_Selected = null!;
    [Node("Tran_Lock")] Node Tran_Lock = null!;
    [Node("Tran_Lock/Txt_UnlockLevel")] Label Txt_UnlockLevel = null!;
    [Node("Tran_LimitTime")] Node Tran_LimitTime = null!;
    [Node("Tran_LimitTime/Txt_LimitTime")] Label Txt_LimitTime = null!;

    bool isTimed;

    public string PropId { get; private set; } = "";

    public bool Selected { get; private set; }

    public void InitData(ConfigItem head, Action<string> clicked)
    {
        PropId = head.Id;
        bool isOpen = UserDataManager.instance.CheckIsLevelPass(head.LevelLimit);
        Tran_Lock.IsActive = !isOpen;
        Txt_UnlockLevel.SetStr("prop_unlock", head.LevelLimit + 1);
        CommonHelper.ComponentAndChildrenToGray(Head.Node, !isOpen);
        isTimed = isOpen && head.IsInfiniteProp == 1;
        ShowTime();
        bool isUsedUp = UserDataManager.instance.GetProp(PropId) is { } owned && owned.Count <= 0;
        Btn_Head.IsInteractable = isOpen && !isUsedUp && !Tran_LimitTime.IsActive;
        Btn_Head.Clicked += () => clicked(PropId);
    }

    protected override void Update()
    {
        if (Tran_LimitTime.IsActive) ShowTime();
    }

    /// <summary>Shows how long the player still has an avatar that is available for a limited time. It can't be chosen while that time runs.</summary>
    void ShowTime()
    {
        int left = isTimed ? EnergyDataManager.instance.GetInfiniteItemLeftTime(PropId) : 0;
        Tran_LimitTime.IsActive = left > 0;
        if (left > 0) Txt_LimitTime.Text = CountdownText.Minutes(left);
    }

    public void SelectProp(bool isOn)
    {
        Selected = isOn;
        Tran_Selected.IsActive = isOn;
        Head.Show(PropId, isOn ? "set_face_k_1" : null);
    }
}
