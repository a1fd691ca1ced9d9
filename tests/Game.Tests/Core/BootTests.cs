/*
 * Checks how the game starts: which settings win, in which order services are created, which scene
 * and language come first, and what happens if an update is demanded or no page can be loaded.
 * State that startup reads, such as files, preferences and the device's locale, is put in place
 * before the frames that read it. Boot returns once the initializer exists, so tests of later
 * steps run frames until their own condition holds.
 */
namespace Hedgerow.Tests;

public sealed class BootTests : IDisposable
{
    readonly TestGame game = new();

    public void Dispose() => game.Dispose();

    /// <summary>
    /// The second text wins field by field: AppName is missing there and stays "Hedgerow", while
    /// the other two change. An enum may be given by name ("release") or by number (1 is read as
    /// `local`).
    /// </summary>
    [Fact]
    public void Developer_settings_override_the_shipped_ones()
    {
        GameConfig config = GameConfig.Read("""{"AppName":"Hedgerow","EnableGoldenFinger":false,"ServerType":"release"}""",
            """{"EnableGoldenFinger":true,"ServerType":1}""")!;
        Assert.Equal(("Hedgerow", true, EServerType.local), (config.AppName, config.EnableGoldenFinger, config.ServerType));
    }

    /// <summary>Services use those before them when they are created.</summary>
    [Fact]
    public void Services_are_created_in_a_fixed_order()
    {
        // The list is compared as a whole, so adding, removing or moving a service means changing
        // it here too. The line break within it becomes a space.
        Assert.Equal("""
            SDKManager RecordManager LoginSDKManager AdsSDKManager TimeManager SceneLoader ResourceUpdateManager ResourceManager
            KeyEventManager NotificationManager PicDownLoadManager WebSocketWrapper HttpWrapper
            """.ReplaceLineEndings(" "), string.Join(' ', StartUpList.OnGameStart.Select(service => service.Name)));
        Assert.Equal("SpriteLoader UIController UserDataManager SaveMonitor TimedEvents DirtyWordsManager TeamManager",
            string.Join(' ', StartUpList.AfterResourcesInit.Select(service => service.Name)));
    }

    [Fact]
    public void Concurrent_threads_share_one_configuration()
    {
        // The configuration is static, so it is put back in the `finally` block for the tests that
        // follow.
        GameConfig own = GameConfig.Current;
        var read = new GameConfig[8];
        using Barrier start = new(read.Length);
        try
        {
            // Without a stored configuration, the next read has to create one.
            GameConfig.Current = null!;
            Thread[] asking = [.. read.Select((_, i) => new Thread(() =>
            {
                // The barrier releases the eight threads together, so that their first reads
                // compete to create the configuration.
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
    public void The_game_starts_up_in_order()
    {
        GameManager.Boot(game.World);
        game.RunUntil(() => GameManager.instance.Scene?.IsLoadingScene == true);

        string[] steps = ["InitHandlers", "GameInitializer--CreateComponentOnGameStart", "GameInitializer--InitResource",
            "GameInitializer--CreateComponentAfterResourceInit", "GameInitializer--CreateSingletonWindow"];
        // Compares the first word of the log lines that name a step. Other lines don't matter, but
        // a step that is missing, repeated or out of place fails the test.
        Assert.Equal(steps, game.Lines.Select(line => line.Split(' ')[0]).Where(steps.Contains));
    }

    [Fact]
    public void A_start_without_a_page_ends_instead_of_loading_forever()
    {
        // An empty bundle list leaves the start with no page to load. It has to report failure, or
        // RunUntil would not see its condition met.
        FileHelper.WriteStringToFile(PathTool.ABConfigPath_Persistent, """{"BundleInfoList":{}}""");
        Boot();
        game.RunUntil(() => GameManager.instance.Initializer.HasFailed);
    }

    [Theory]
    [InlineData(0, ESceneType.BattleScene)]
    [InlineData(1, ESceneType.BattleScene)]
    [InlineData(2, ESceneType.CityScene)]
    public void New_players_start_in_their_level_and_others_on_the_home_page(int passed, ESceneType expected)
    {
        // The saved record decides the scene: with 0 or 1 passed levels the player goes straight
        // into a level, from 2 on to the home page.
        FileHelper.WriteStringToFile(PathTool.UserDataPath, JsonHelper.SerializeObject(new UserData { MaxPassLevelId = passed }));
        Boot();
        game.RunUntil(() => GameManager.instance.Scene.IsLoadingScene);
        Assert.Equal(expected, GameManager.instance.Scene.CurrentSceneType);
    }

    /// <summary>
    /// A stored choice wins ("Ja" on a German machine), then the machine's language. The country
    /// counts where the language is empty ("DE" gives De) and where it tells the two kinds of
    /// Chinese apart ("zh" with CN or TW). What has no match, such as "nl", becomes English.
    /// </summary>
    [Theory]
    [InlineData("", "", "DE", "De")]
    [InlineData("", "", "CN", "English")]
    [InlineData("", "de", "AT", "De")]
    [InlineData("", "en", "DE", "English")]
    [InlineData("", "zh", "CN", "Zh_cn")]
    [InlineData("", "zh", "TW", "Zh_tw")]
    [InlineData("", "nl", "NL", "English")]
    [InlineData("Ja", "de", "DE", "Ja")]
    public void The_language_is_chosen_by_the_player_or_by_the_machine_or_by_the_country(string stored, string language, string country, string expected)
    {
        if (stored.Length > 0) Preferences.SetString("LanguageType", stored);
        Device.Locale = (language, country);
        Boot();
        Assert.Equal(expected, GameManager.instance.LanguageType.ToString());
        // The result is stored as well, even if it came from the machine and not from the player.
        Assert.Equal(expected, MemoryHelper.GetString("LanguageType"));
    }

    /// <summary>
    /// The demand is stored with a version. Booting keeps the one for 1.0.0 and drops the one for
    /// 0.9.0, so both rows depend on the version in the settings.
    /// </summary>
    [Theory]
    [InlineData("1.0.0", true)]
    [InlineData("0.9.0", false)]
    public void An_updated_game_does_not_ask_for_an_update_again(string demandedOf, bool stays)
    {
        MemoryHelper.SetForceUpdate(true);
        MemoryHelper.SetForceUpdateAppVersion(demandedOf);
        Boot();
        Assert.Equal(stays, MemoryHelper.GetForceUpdate());
    }

    [Fact]
    public void A_required_update_is_requested_again_and_never_leaves_an_empty_page()
    {
        GameManager.Boot(game.World).IsEnableAssetBundleUpdate = true;
        MemoryHelper.SetForceUpdate(true);
        // With the version that is running, the demand still counts as unmet and startup has to
        // ask.
        MemoryHelper.SetForceUpdateAppVersion(GameConfig.Current.VersionName);
        game.RunUntil(() => Permanent_Tips.instance is { } box && box.IsShow());
        game.Run(1);
        Permanent_Tips.instance.Node.Find("Tran_Frame/Tran_OneBtn/Btn_Center")!.Get<MyButton>()!.Click();
        game.Run(1);
        Assert.Contains(game.Lines, line => line.Contains("is not a web address"));
        // The button led to no valid address. The box must stay open, since nothing lies behind it
        // that the player could use. The same goes for the back key below.
        Assert.True(Permanent_Tips.instance.IsShow());
        GameManager.instance.Initializer.HandleSystemBack();
        Assert.True(Permanent_Tips.instance.IsShow());
    }

    /// <summary>
    /// Returns before startup has finished. Callers that need a scene or a failure have to run more
    /// frames themselves.
    /// </summary>
    void Boot()
    {
        GameManager.Boot(game.World);
        game.RunUntil(() => GameManager.instance.Initializer is not null);
    }
}
