namespace Hedgerow;

/// <summary>Shows the server's copy of the save data next to the local one, and lets the player choose.
/// To choose the server's copy, the player has to type a word, because the local progress is then lost.
/// If the choice can't be sent, the game continues with the local copy, and the next sign-in asks again.</summary>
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

    /// <summary>The player has to choose and can't close this page.</summary>
    public Page_ArchieveConflict()
    {
        IsCallSystemBack = false;
        IsBlockOpenWindow = true;
        LoadScene = ESceneType.LoginScene | ESceneType.CityScene;
    }

    public override EWindowType WindowType => EWindowType.Emergency;

    static UserDataManager User => UserDataManager.instance;

    static HttpWrapper Server => HttpWrapper.instance;

    static string Word => GameManager.instance.Localize.GetLocalizeValue("common_confirm");

    /// <param name="args">The server's copy, and the player's id on the server.</param>
    public override void InitData(object?[]? args)
    {
        (_serverUserData, _serverUserId) = (GetArgument<UserData>(args), GetArgument<string>(args, 1));
        Online.Show(_serverUserData, isFurther: _serverUserData.MaxPassLevelId >= User.UserData.MaxPassLevelId);
        Device.Show(User.UserData, isFurther: User.UserData.MaxPassLevelId >= _serverUserData.MaxPassLevelId);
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
        ShakePanel();
        if (isAsking) Ipt_Confirm.TakeFocus();
    }

    void ChooseLocalArchive() => Server.RequestResolveConflict(User.UserData.UserId ?? "", isKnown =>
    {
        if (isKnown is null)
        {
            KeepLocalCopy();
            return;
        }
        // Save data from another machine is stored for the player whom the server knows on this one.
        string? chosen = isKnown.Value ? null : _serverUserId;
        Server.RequestUploadArchive(upload =>
        {
            if (upload.status == ErrorInfo.SignedInElsewhere)
            {
                // Another sign-in right away would lead straight back to this page.
                ReturnBack();
                Server.RequestLoginAfterClash();
                Permanent_Tips.instance.Show("clash_title", "clash_text");
                return;
            }
            // Change the id only after the upload. Before that, the data would look like an older copy of the other player's, even after a restart.
            if (upload.status == 0 && chosen is not null) User.SetUserId(chosen);
            KeepLocalCopy();
        }, showLoading: true, showTips: true, alsoFailed: true, asPlayer: chosen);
    });

    void KeepLocalCopy()
    {
        ReturnBack();
        Server.RequestLogin();
    }

    void ChooseServerArchive() => Server.RequestResolveConflict(_serverUserId, isKnown =>
    {
        if (isKnown is not true)
        {
            // The server can't or won't switch to this player, so keep the local copy.
            KeepLocalCopy();
            return;
        }
        // The sign-in that opened this page was counted in the local copy, which is discarded now.
        if (MemoryHelper.IsBindFB()) _serverUserData.Record.BindFBTimes++;
        Server.ChangePlayer(_serverUserData, _serverUserId);
    });
}

/// <summary>A summary of save data: garden, level and coins.</summary>
public sealed class SavedGarden : Component
{
    [Node("Img_Garden")] Image Img_Garden = null!;
    [Node("Txt_Level")] Label Txt_Level = null!;
    [Node("Gold/Txt_Gold")] Label Txt_Gold = null!;

    [Node("Btn_Keep/Txt_Label")] Label Txt_Keep = null!;

    [Node("Btn_Keep")] public MyButton Btn_Keep = null!;

    /// <summary>The image of the garden.</summary>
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
