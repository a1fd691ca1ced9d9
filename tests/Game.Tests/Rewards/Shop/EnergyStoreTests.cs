/*
 * Brings a player without lives to the store and gets lives there by coins or by a film. The tests
 * go through the real pages by their button names and let the game's time run to see the
 * countdowns move. One path goes on into the level, since buying lives has to lead back to where
 * the player wanted to play.
 */
namespace Hedgerow.Tests;

public sealed class EnergyStoreTests : IDisposable
{
    readonly TestGame game = new();

    static UserDataManager User => UserDataManager.instance;

    public void Dispose() => game.Dispose();

    /// <summary>Players without lives have to go through the store before they can start a level.</summary>
    [Theory]
    [InlineData(900, 0, 5)]
    [InlineData(899, 899, 0)]
    public void Coins_buy_lives_and_the_level_can_be_played(int coins, int left, int lives)
    {
        game.GoHome(passed: 11);
        while (User.HasEnergy()) User.ChangeEnergy(-1, ERecordSundryType.金手指, isBroadcastMessage: true);
        // The five lives cost 900 coins, so 900 leaves 0 and 899 is one too few and stays
        // untouched.
        User.UserData.Gold = coins;
        game.Press("Btn_Level");
        game.Press("Btn_StartGame");
        Assert.False(MemoryHelper.GetBattleEnergyFlag());
        Assert.Equal(("No lives left", "0"), (Text("Txt_Title"), Text("Txt_Energy")));
        // The next life is less than thirty minutes away. Comparing only the start of the text
        // allows for up to ten seconds spent on the way here.
        Assert.StartsWith("29:5", Text("Txt_LeftTime"));
        game.Run(60);
        Assert.StartsWith("28:5", Text("Txt_LeftTime"));

        // Mail without lives must not interrupt a press.
        Node buy = game.Part("Btn_BuyItem");
        MessageDispatcher.SendMessage(DispatcherName.GET_EMAIL_CALLBACK);
        game.Run();
        // The button must be the same object after the message. If the page were rebuilt, a press
        // that had begun on it would be lost.
        Assert.Same(buy, game.Part("Btn_BuyItem"));
        LevelGame.Click("Btn_BuyItem");
        Assert.Equal((left, lives), ((int)User.UserData.Gold, User.GetEnergyCount()));
        if (lives == 0) return;
        Assert.Equal(("Lives", "5"), (Text("Txt_Title"), Text("Txt_Energy")));
        game.Press("Btn_Close");
        game.Press("Btn_StartGame");
        game.RunUntil(() => BattleManager.instance is { BattleStatus: EBattleStatus.BattleStatus_Running });
        Assert.True(MemoryHelper.GetBattleEnergyFlag());
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_film_gives_one_life_and_the_next_film_has_to_wait()
    {
        game.GoHome(passed: 11);
        while (User.HasEnergy()) User.ChangeEnergy(-1, ERecordSundryType.金手指, isBroadcastMessage: true);
        game.Press("Btn_Energy");
        game.Press("Btn_Ads");
        // Closing the film has to lead back to the home page within the given time.
        game.RunUntil(() => GameManager.instance.Window.CurrentWindow?.WindowName == "Page_City", 20);
        Assert.Equal(1, User.GetEnergyCount());

        game.Press("Btn_Energy");
        Assert.StartsWith("09:5", Text("Txt_AdTime"));
        Assert.False(game.Part("Btn_Ads").Get<MyButton>()!.IsInteractable);
        // Ten minutes is the whole pause between two films, so the button must work again
        // afterwards.
        game.Run(600);
        Assert.True(game.Part("Btn_Ads").Get<MyButton>()!.IsInteractable);
        Assert.Empty(game.Errors);
    }

    string Text(string name) => game.Part(name).Get<Label>()!.Text;
}
