namespace Hedgerow;

/// <summary>Shows the server's copy of the player's record beside this machine's.
/// One goes on; for the server's the player has to write a word, because what was played here is lost then.
/// An answer that can't be sent keeps nobody here: this garden goes on, and the next sign-in asks again.</summary>
public sealed class Page_ArchieveConflict : PopupPage
{
    [Node("SafePanel/Frame/Tran_Main")] Node Tran_Main = null!;
    [Node("SafePanel/Frame/Tran_Main/Server")] SavedGarden Online = null!;
    [Node("SafePanel/Frame/Tran_Main/Device")] SavedGarden Device = null!;
    [Node("SafePanel/Frame/Tran_LoadGame")] Node Tran_LoadGame = null!;
    [Node("SafePanel/Frame/Tran_LoadGame/Img_Kept")] Image Img_Kept = null!;
    [Node("SafePanel/Frame/Tran_LoadGame/Txt_Ask")] Label Txt_Ask = null!;
    [Node("SafePanel/Frame/Tran_LoadGame/Ipt_Confirm")] TextInput Ipt_Confirm = null!;
    [Node("SafePanel/Frame/Tran_LoadGame/Tran_InputFail")] Node Tran_InputFail = null!;
    [Node("SafePanel/Frame/Tran_LoadGame/Btn_Ok_LoadGame")] MyButton Btn_Ok_LoadGame = null!;
    [Node("SafePanel/Frame/Tran_LoadGame/Btn_CloseLoadGame")] MyButton Btn_CloseLoadGame = null!;

    UserData _serverUserData = null!;
    string _serverUserId = "";

    /// <summary>Nothing leads around the answer.</summary>
    public Page_ArchieveConflict()
    {
        IsCallSystemBack = false;
        IsBlockOpenWindow = true;
    }

    public override EWindowType WindowType => EWindowType.Emergency;

    static UserDataManager Player => UserDataManager.instance;

    static HttpWrapper Server => HttpWrapper.instance;

    static string Word => GameManager.instance.Localize.GetLocalizeValue("common_confirm");

    /// <param name="args">The server's copy, and the id under which the server knows the player.</param>
    public override void InitData(object?[]? args)
    {
        (_serverUserData, _serverUserId) = (Given<UserData>(args), Given<string>(args, 1));
        Online.Show(_serverUserData, isFurther: _serverUserData.MaxPassLevelId >= Player.UserData.MaxPassLevelId);
        Device.Show(Player.UserData, isFurther: Player.UserData.MaxPassLevelId >= _serverUserData.MaxPassLevelId);
        Img_Kept.Sprite = Online.Garden;
        Txt_Ask.SetStr("conflict_ask", Word);
    }

    protected override void OnLoadedUIObj()
    {
        Device.Btn_Keep.Clicked += ChooseLocalArchive;
        Online.Btn_Keep.Clicked += () => Ask(true);
        Btn_CloseLoadGame.Clicked += () => Ask(false);
        Btn_Ok_LoadGame.Clicked += ChooseServerArchive;
        Ipt_Confirm.Changed = text =>
        {
            Btn_Ok_LoadGame.Node.IsActive = text.Equals(Word, StringComparison.OrdinalIgnoreCase);
            Tran_InputFail.IsActive = !Btn_Ok_LoadGame.Node.IsActive;
        };
        Ipt_Confirm.Finished = end =>
        {
            if (end == InputEnd.Done && Btn_Ok_LoadGame.Node.IsActive) ChooseServerArchive();
        };
    }

    void Ask(bool isAsking)
    {
        Tran_Main.IsActive = !isAsking;
        Tran_LoadGame.IsActive = isAsking;
        if (isAsking) Ipt_Confirm.TakeFocus();
    }

    void ChooseLocalArchive() => Server.RequestResolveConflict(Player.UserData.UserId ?? "", isKnown =>
    {
        if (isKnown is null)
        {
            GoOnWithThisGarden();
            return;
        }
        // A record that came from another machine goes on as the player whom the server knows on this one.
        string? chosen = isKnown.Value ? null : _serverUserId;
        Server.RequestUploadArchive(upload =>
        {
            if (upload.status == ErrorInfo.Elsewhere)
            {
                // A sign-in would lead back here at once.
                ReturnBack();
                Permanent_Tips.instance.Show("clash_title", "clash_text");
                return;
            }
            // Not before the server has got it: until then it would look like an older copy of the other, also to a game that starts anew.
            if (upload.status == 0 && chosen is not null) Player.SetUserId(chosen);
            GoOnWithThisGarden();
        }, showLoading: true, showTips: true, alsoFailed: true, asPlayer: chosen);
    });

    void GoOnWithThisGarden()
    {
        ReturnBack();
        Server.RequestLogin();
    }

    void ChooseServerArchive() => Server.RequestResolveConflict(_serverUserId, isKnown =>
    {
        if (isKnown is not true)
        {
            // The server can't or won't let the player go on with it, and nothing here is given up for it.
            GoOnWithThisGarden();
            return;
        }
        // The sign-in that led here was counted in the garden that is given up.
        if (MemoryHelper.IsBindFB()) _serverUserData.Record.BindFBTimes++;
        Server.ChangePlayer(_serverUserData, _serverUserId);
    });
}

/// <summary>A record as the player knows it: a garden, a level and coins.</summary>
public sealed class SavedGarden : Component
{
    [Node("Img_Garden")] Image Img_Garden = null!;
    [Node("Txt_Level")] Label Txt_Level = null!;
    [Node("Gold/Txt_Gold")] Label Txt_Gold = null!;

    [Node("Btn_Keep/Txt_Label")] Label Txt_Keep = null!;

    [Node("Btn_Keep")] public MyButton Btn_Keep = null!;

    /// <summary>Its picture.</summary>
    public Sprite? Garden => Img_Garden.Sprite;

    public void Show(UserData data, bool isFurther)
    {
        SpriteLoader.instance.LoadSprite(Img_Garden, isFurther ? "save_garden_full" : "save_garden_young");
        SpriteLoader.instance.LoadSprite(Btn_Keep.Node.Get<Image>()!, isFurther ? "btn_green" : "btn_blue");
        Txt_Keep.Style = TextStyles.Find(isFurther ? "button" : "button-blue")!;
        Txt_Level.SetStr("level_id", data.MaxUnlockLevelId);
        Txt_Gold.SetSimpleStr($"{data.Gold}");
    }
}
