/*
 * Shows the player's settings and profile, and leads to the pages for language, gift codes, help
 * and rating. OnLoadedUIObj connects the controls, while InitData fills in the values and fits the
 * frame to the rows. InitData runs again after LOGIN_SUCCESS, because the player may then be a
 * different one. A refocus reloads just the head, name and language, and the callbacks for signing
 * in and out reload the account button through LoadLoginInfo.
 */
namespace Hedgerow;

/// <summary>The settings: sound, hints, window, language and profile, with buttons for help, gift codes and quitting.</summary>
public sealed class Page_Settings : PopupPage
{
    /// <summary>The height of the ribbon above the rows and the border below them.</summary>
    const float FrameRoom = 200;

    static readonly Color NameColor = Color.Parse("#8a3d08");

    [Node("SafePanel/Frame")] Node Frame = null!;
    [Node("SafePanel/Frame/Rows")] Node Rows = null!;
    [Node("SafePanel/Frame/Rows/Head/Tran_Head")] Sol_Prop_Head Tran_Head = null!;
    [Node("SafePanel/Frame/Rows/Head/Txt_UserName")] Label Txt_UserName = null!;
    [Node("SafePanel/Frame/Rows/Head/Btn_EditName")] MyButton Btn_EditName = null!;
    [Node("SafePanel/Frame/Rows/Switches_1/Music")] SettingSwitch Music = null!;
    [Node("SafePanel/Frame/Rows/Switches_1/Sound")] SettingSwitch Sound = null!;
    [Node("SafePanel/Frame/Rows/Switches_2/Hint")] SettingSwitch Hint = null!;
    [Node("SafePanel/Frame/Rows/Switches_2/FullScreen")] SettingSwitch FullScreen = null!;
    [Node("SafePanel/Frame/Rows/Buttons/Btn_Language")] MyButton Btn_Language = null!;
    [Node("SafePanel/Frame/Rows/Buttons/Btn_Language/Txt_Label")] Label Txt_Language = null!;
    [Node("SafePanel/Frame/Rows/Buttons/Btn_GiftCode")] MyButton Btn_GiftCode = null!;
    [Node("SafePanel/Frame/Rows/Buttons/Btn_Service")] MyButton Btn_Service = null!;
    [Node("SafePanel/Frame/Rows/Buttons/Btn_RateUs")] MyButton Btn_RateUs = null!;
    [Node("SafePanel/Frame/Rows/Btn_FB")] MyButton Btn_FB = null!;
    [Node("SafePanel/Frame/Rows/Btn_FB/Img_Icon")] Image Img_FBIcon = null!;
    [Node("SafePanel/Frame/Rows/Btn_FB/Txt_Label")] Label Txt_FBDes = null!;
    [Node("SafePanel/Frame/Rows/Btn_FB/Img_FBAwarrd")] Node Img_FBAwarrd = null!;
    [Node("SafePanel/Frame/Rows/Buttons/Btn_Quit")] MyButton Btn_Quit = null!;
    [Node("SafePanel/Frame/Rows/Btn_CopyUserId")] Node Btn_CopyUserId = null!;
    [Node("SafePanel/Frame/Rows/Btn_CopyUserId/Txt_UserId")] Label Txt_UserId = null!;
    [Node("SafePanel/Frame/Rows/Btn_CopyUserId/Btn_Copy")] MyButton Btn_Copy = null!;
    [Node("SafePanel/Frame/Rows/Btn_CopyUserId/Btn_Copy/Txt_Copy")] Label Txt_Copy = null!;

    /// <summary>
    /// Read from the manager on each use, so that handlers see the current data even after a
    /// sign-in has changed the player.
    /// </summary>
    static UserData Player => UserDataManager.instance.UserData;

    public override void InitData(object?[]? args)
    {
        LoadHeadInfo();
        LoadUserId();
        LoadLoginInfo();
        // The methods above can hide rows, so the layout has to be refreshed before its height is
        // read. Rows with a height of 900 give a frame of 1100.
        Util.RefreshImmediately(Rows);
        Frame.Box!.Height = Rows.Box!.Height + FrameRoom;
    }

    protected override void OnLoadedUIObj()
    {
        // The switches' delegates capture these two objects and use them for as long as the page
        // exists.
        AudioHandler audio = GameManager.instance.Audio;
        IBackend screen = Node.World.Backend;
        Music.Begin("btn_music", () => audio.CanPlayBgAudio, on => audio.CanPlayBgAudio = on);
        Sound.Begin("btn_sounds", () => audio.CanPlayEffectAudio, on => audio.CanPlayEffectAudio = on);
        Hint.Begin("btn_tips", MemoryHelper.IsHintOpen, MemoryHelper.SetHintState);
        FullScreen.Begin("btn_screen", () => screen.IsFullScreen, on => screen.IsFullScreen = on);

        Btn_EditName.Opens(nameof(Page_Head));
        Btn_Language.Opens(nameof(Page_Language));
        Btn_GiftCode.Opens(nameof(Page_InputCDK));
        Btn_Service.Opens(nameof(Page_HowTo));
        Btn_RateUs.Opens(nameof(Page_Rate));
        Btn_FB.Clicked += OnFBBtnClick;
        // QuitGame is passed as a callback, so a click on the button only asks the question.
        Btn_Quit.Clicked += () => Permanent_Tips.instance.Show("setting_quit",
            "setting_quit_text", null, GameManager.instance.QuitGame, "film_stay", "common_quit");
        Btn_Copy.Clicked += () =>
        {
            // The clipboard gets an empty text if the id is null, though LoadUserId hides the
            // button in that case. The label then confirms the copy until OfferCopy resets it on
            // the next resume.
            screen.Clipboard = Player.UserId ?? "";
            Txt_Copy.SetStr("setting_userid_copyed");
        };
        // The sign-in may have changed the player.
        this.Subscribe(DispatcherName.LOGIN_SUCCESS, () => InitData(null));
        // The player may have copied something else in the meantime.
        this.OnResume(OfferCopy);
    }

    /// <summary>
    /// The language, for example, may have changed on a page opened from here. The user id and the
    /// account button have their own updates after a sign-in or sign-out.
    /// </summary>
    protected override void OnRefocus(object?[]? args) => LoadHeadInfo();

    void LoadHeadInfo()
    {
        Txt_UserName.Text = UserDataManager.instance.GetUserNameOrDefaultName();
        CommonHelper.SetUserTagTextState(Txt_UserName, TeamManager.instance.GetSelfTag(), NameColor);
        Tran_Head.ShowOwn(isVipGolden: true);
        // NameOf throws if the language has no row in the configuration, so each language that can
        // be shown needs one.
        Txt_Language.Text = Page_Language.NameOf(GameManager.instance.Localize.ShownLanguage);
    }

    void LoadUserId()
    {
        // Hides the whole row, including the copy button inside it, while the player has no id.
        Btn_CopyUserId.IsActive = !string.IsNullOrEmpty(Player.UserId);
        Txt_UserId.SetStr("setting_userid", Player.UserId);
    }

    void OfferCopy() => Txt_Copy.SetStr("setting_userid_copy");

    /// <summary>Hides buttons for services and pages that this build does not have.</summary>
    void LoadLoginInfo()
    {
        Btn_RateUs.Node.IsActive = GameConfig.Current.StoreUrl.Length > 0;
        Btn_FB.Node.IsActive = SDKManager.instance.IsFacebookEnabled;
        // One button serves both directions: blue with "icon_quit" to sign out, green with
        // "icon_save" to sign in. Icon, style and text have to change together.
        bool isSignedIn = MemoryHelper.IsBindFB();
        SpriteLoader.instance.LoadSprite(Btn_FB.Node.Get<Image>()!, isSignedIn ? "btn_blue" : "btn_green");
        SpriteLoader.instance.LoadSprite(Img_FBIcon, isSignedIn ? "icon_quit" : "icon_save");
        Txt_FBDes.Style = TextStyles.Find(isSignedIn ? "button-blue" : "button")!;
        Txt_FBDes.SetStr(isSignedIn ? "login_button_disconnect" : "login_button_saveprogress");
        // Depends on the number of sign-ins, not on the current state: after signing out, a player
        // with BindFBTimes 1 sees the green button without the award.
        Img_FBAwarrd.IsActive = Player.Record.BindFBTimes <= 0;
    }

    void OnFBBtnClick()
    {
        // The state is checked at the time of the click. Signing out needs a confirmation first,
        // while signing in goes through the invitation.
        if (MemoryHelper.IsBindFB()) Permanent_Tips.instance.Show("login_signout", "login_signout_text", null, SignOut, "film_stay", "common_ok");
        else SocialInvitation.Open(LoadLoginInfo);

        // LoadLoginInfo runs as a callback of the sign-out, because the button would otherwise
        // keep offering to disconnect.
        void SignOut() => LoginSDKManager.instance.LogoutSocial(ESocialType.facebook, _ => LoadLoginInfo(), null, "");
    }
}
