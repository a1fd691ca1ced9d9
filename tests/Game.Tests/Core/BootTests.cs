namespace Hedgerow.Tests;

public sealed class BootTests : IDisposable
{
    readonly TestGame game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void What_developers_have_lies_over_what_players_get()
    {
        GameConfig config = GameConfig.Read("""{"AppName":"Hedgerow","EnableGoldenFinger":false,"ServerType":"release"}""",
            """{"EnableGoldenFinger":true,"ServerType":1}""")!;
        Assert.Equal(("Hedgerow", true, EServerType.local), (config.AppName, config.EnableGoldenFinger, config.ServerType));
    }

    [Fact]
    public void Threads_that_ask_at_once_share_one_configuration()
    {
        GameConfig own = GameConfig.Current;
        var read = new GameConfig[8];
        using Barrier start = new(read.Length);
        try
        {
            GameConfig.Current = null!;
            Thread[] asking = [.. read.Select((_, i) => new Thread(() =>
            {
                start.SignalAndWait();
                read[i] = GameConfig.Current;
            }))];
            foreach (Thread thread in asking) thread.Start();
            foreach (Thread thread in asking) thread.Join();
        }
        finally
        {
            GameConfig.Current = own;
        }
        Assert.Single(read.Distinct());
    }

    [Fact]
    public void The_game_comes_up_in_its_order()
    {
        GameManager.Boot(game.World);
        game.RunUntil(() => GameManager.instance.Scene?.IsLoadingScene == true);

        string[] steps = ["InitHandlers", "GameInitializer--CreateComponentOnGameStart", "GameInitializer--InitResource",
            "GameInitializer--CreateComponentAfterResourceInit", "GameInitializer--CreateSingletonWindow"];
        Assert.Equal(steps, game.Lines.Select(line => line.Split(' ')[0]).Where(steps.Contains));
    }

    [Fact]
    public void A_start_that_finds_no_page_ends_instead_of_loading_for_ever()
    {
        FileHelper.WriteStringToFile(PathTool.ABConfigPath_Persistent, """{"BundleInfoList":{}}""");
        Boot();
        game.RunUntil(() => GameManager.instance.Initializer.HasFailed);
    }

    [Theory]
    [InlineData(0, ESceneType.BattleScene)]
    [InlineData(1, ESceneType.BattleScene)]
    [InlineData(2, ESceneType.CityScene)]
    public void New_players_go_straight_into_their_level_and_others_home(int passed, ESceneType expected)
    {
        FileHelper.WriteStringToFile(PathTool.UserDataPath, JsonHelper.SerializeObject(new UserData { MaxPassLevelId = passed }));
        Boot();
        game.RunUntil(() => GameManager.instance.Scene.IsLoadingScene);
        Assert.Equal(expected, GameManager.instance.Scene.CurrentSceneType);
    }

    [Theory]
    [InlineData("", "", "DE", "De")]
    [InlineData("", "", "CN", "English")]
    [InlineData("", "de", "AT", "De")]
    [InlineData("", "en", "DE", "English")]
    [InlineData("", "zh", "CN", "Zh_cn")]
    [InlineData("", "zh", "TW", "Zh_tw")]
    [InlineData("", "nl", "NL", "English")]
    [InlineData("Ja", "de", "DE", "Ja")]
    public void The_language_is_the_player_s_choice_or_that_of_the_machine_or_the_country(string stored, string language, string country, string expected)
    {
        if (stored.Length > 0) Preferences.SetString("LanguageType", stored);
        Device.Locale = (language, country);
        Boot();
        Assert.Equal(expected, GameManager.instance.LanguageType.ToString());
        Assert.Equal(expected, MemoryHelper.GetString("LanguageType"));
    }

    [Theory]
    [InlineData("1.0.0", true)]
    [InlineData("0.9.0", false)]
    public void An_updated_game_is_free_of_the_demand_to_update(string demandedOf, bool stays)
    {
        MemoryHelper.SetForceUpdate(true);
        MemoryHelper.SetForceUpdateAppVersion(demandedOf);
        Boot();
        Assert.Equal(stays, MemoryHelper.GetForceUpdate());
    }

    [Fact]
    public void Who_must_update_is_asked_again_and_never_left_before_an_empty_page()
    {
        GameManager.Boot(game.World).IsEnableAssetBundleUpdate = true;
        MemoryHelper.SetForceUpdate(true);
        MemoryHelper.SetForceUpdateAppVersion(GameConfig.Current.VersionName);
        game.RunUntil(() => Permanent_Tips.instance is { } box && box.IsShow());
        game.Run(1);
        Permanent_Tips.instance.Node.Find("Tran_Frame/Tran_OneBtn/Btn_Center")!.Get<MyButton>()!.Click();
        game.Run(1);
        Assert.Contains(game.Lines, line => line.Contains("is no page of the web"));
        Assert.True(Permanent_Tips.instance.IsShow());
        GameManager.instance.Initializer.HandleSystemBack();
        Assert.True(Permanent_Tips.instance.IsShow());
    }

    void Boot()
    {
        GameManager.Boot(game.World);
        game.RunUntil(() => GameManager.instance.Initializer is not null);
    }
}
