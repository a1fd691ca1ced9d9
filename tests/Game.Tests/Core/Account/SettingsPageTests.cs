/*
 * Operates the settings page and the offer to allow notifications as a player would, by pressing
 * buttons, and checks the resulting state, labels and coins. Every test gets its own game. To
 * restart, a test quits that game and builds a new one from it, which takes over its saved state.
 */
namespace Hedgerow.Tests;

public sealed class SettingsPageTests : IDisposable
{
    TestGame game = new();

    static WindowHandler Window => GameManager.instance.Window;

    static UserData Player => UserDataManager.instance.UserData;

    public void Dispose() => game.Dispose();

    [Fact]
    public void Settings_are_kept_after_a_restart()
    {
        game.GoHome(passed: 11);
        game.Press("Btn_Settings");
        // One press turns each switch over: music, sound and hints go from on to off, and full
        // screen from off to on.
        foreach (string name in (string[])["Music", "Sound", "Hint", "FullScreen"]) Press($"{name}/Btn_Switch");
        Assert.True(game.Machine.IsFullScreen);
        game.Press("Btn_Language");
        Press("Tran_List", "Deutsch");
        Assert.Equal("Einstellungen", Text("Txt_Title"));
        Assert.Equal("Deutsch", game.Part("Btn_Language").Find("Txt_Label")!.Get<Label>()!.Text);

        // The old game is disposed at the end of this method and the new one by Dispose, so the
        // field must be replaced before it ends.
        game.Quit();
        using TestGame before = game;
        game = new TestGame(before);
        game.GoHome();
        Assert.Equal((false, false, false, true),
            (GameManager.instance.Audio.CanPlayBgAudio, GameManager.instance.Audio.CanPlayEffectAudio, MemoryHelper.IsHintOpen(), game.Machine.IsFullScreen));
        // A German label outside the settings page shows that the language itself was kept.
        Assert.Equal("Kapitel", game.Part("Btn_Chapter").Find("Txt_Name")!.Get<Label>()!.Text);
    }

    [Fact]
    public void The_golden_name_of_a_pass_owner_has_an_outline()
    {
        game.GoHome(passed: 19, () => UserDataManager.instance.GetBattlePassActivityData(0).is_pass = true);
        game.Press("Btn_Settings");
        Label name = game.Part("Txt_UserName").Get<Label>()!;
        Assert.Equal((true, true), (name.HasOutline, name.Style.Outline > 0));
    }

    [Fact]
    public void Allowing_notifications_gives_coins_once()
    {
        // The offer appears only while notifications are off, and this static flag may have been
        // changed before.
        PermissionManager.IsNotificationEnabled = false;
        game.GoHome(passed: 19, () => UserDataManager.instance.UpdateLevelData(20, 1000, 3, ELevelType.Normal));
        game.RunUntil(() => Window.ExistWindow("Page_Notification"));
        int gold = Player.Gold;
        game.Press("Btn_Ok");
        game.RunUntil(() => Window.CurrentWindow!.WindowName == "Page_AwardGeneral");
        Assert.Equal(gold + 200, Player.Gold.Value);
        game.Run(3);
        // Clicks the award away, after which the offer must not be waiting behind it.
        game.Machine.MovePointer(new(540, 1500));
        game.Click(3);
        Assert.False(Window.ExistWindow("Page_Notification"));

        // Turned off again to make a second offer possible. Accepting it closes the page but must
        // not add another 200 coins.
        PermissionManager.IsNotificationEnabled = false;
        Window.ShowWindow("Page_Notification");
        game.Press("Btn_Ok");
        game.Run(1);
        Assert.Equal(gold + 200, Player.Gold.Value);
        Assert.False(Window.ExistWindow("Page_Notification"));
        Assert.Empty(game.Errors);
    }

    string Text(string name) => game.Part(name).Get<Label>()!.Text;

    /// <summary>Presses a button by its path, or the one below that path with the given text.</summary>
    void Press(string path, string? words = null)
    {
        // The waits before and after the click give pages time to open and to react.
        game.Run(0.5);
        string[] parts = path.Split('/');
        // For "Music/Btn_Switch", this finds "Music" and then "Btn_Switch" below it, which is
        // needed because the switches share one name. Further parts of a path are ignored.
        Node node = game.Part(parts[0]);
        if (parts.Length > 1) node = node.Find(parts[1])!;
        // The label lies inside its button, so the parent of the label with exactly this text is
        // pressed. Without such a label, First throws.
        if (words is not null) node = node.GetAll<Label>().First(label => label.Text == words).Node.Parent!;
        node.Get<MyButton>()!.Click();
        game.Run(0.8);
    }
}
