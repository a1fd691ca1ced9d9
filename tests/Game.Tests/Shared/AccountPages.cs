namespace Hedgerow.Tests;

/// <summary>Actions of a player on the account pages.</summary>
static class AccountPages
{
    static string? Page => GameManager.instance.Window.CurrentWindow?.WindowName;

    public static void FillAccount(this TestGame game, string name, string password, bool isNew)
    {
        game.RunUntil(() => Page is nameof(Page_FBLoginFirst) or nameof(Page_LoginFB));
        game.Press("Btn_OK");
        game.RunUntil(() => Page == nameof(Page_GardenAccount));
        game.Part("Ipt_Name").Get<TextInput>()!.Text = name;
        game.Part("Ipt_Password").Get<TextInput>()!.Text = password;
        game.Press(isNew ? "Btn_New" : "Btn_Ok");
    }

    public static void SignIn(this TestGame game, string name, string password, bool isNew = false)
    {
        SocialInvitation.Open(static () => { });
        game.FillAccount(name, password, isNew);
        game.RunUntil(() => MemoryHelper.IsBindFB());
        game.RunUntil(() => Page is nameof(Page_FBLoginResult) or nameof(Page_ArchieveConflict));
        // Close it immediately, because the server may report two conflicting gardens at any moment.
        if (GameManager.instance.Window.GetUIBase<Page_FBLoginResult>() is { } result) result.OnCloseBtnClick();
    }

    /// <summary>Keeps one of two conflicting gardens: that of the server or that of the device.</summary>
    public static void PickGarden(this TestGame game, string garden)
    {
        game.RunUntil(() => Page == nameof(Page_ArchieveConflict));
        game.Run(1);
        game.Part(garden).FindBelow("Btn_Keep")!.Get<MyButton>()!.Click();
        if (garden != "Server") return;
        game.Part("Ipt_Confirm").Get<TextInput>()!.Text = "Confirm";
        game.Press("Btn_Ok_LoadGame");
    }

    public static void CloseTips(this TestGame game)
    {
        game.RunUntil(() => Permanent_Tips.instance.IsShow());
        game.Run(0.5);
        Permanent_Tips.instance.Node.Find("Tran_Frame/Tran_OneBtn/Btn_Center")!.Get<MyButton>()!.Click();
        game.Run(0.5);
    }
}
