/*
 * Works the developer panel through its entries: each has a name, an action that takes the typed
 * text and, if it shows a value, a function that returns it. GoHome turns the panel on and opens
 * the home page, Play enters a level and waits until a move is possible, and Press runs an entry
 * and some frames. Tests look up entries with Single, so a missing or doubled name fails at once.
 */
using System.Numerics;

namespace Hedgerow.Tests;

/// <summary>The developer panel: players never see it, and the game keeps working whatever a developer does with it.</summary>
public sealed class GoldenFingerTests : IDisposable
{
    readonly TestGame game = new();

    static Permanent_GoldenFinger Panel => Permanent_GoldenFinger.instance;

    static DeveloperEntry[] Entries => [.. Panel.Normal, .. Panel.Events];

    public void Dispose() => game.Dispose();

    [Fact]
    public void Players_do_not_have_the_panel()
    {
        // Reads the settings from the built-in resources with nothing laid over them, because a
        // developer's own settings could turn the panel on. They must be in place before the game
        // goes home.
        string shipped = GameManager.BuiltIn.Load<DataAsset>(PathTool.GameConfigNameWithoutExtension)!.Text;
        GameConfig.Current = GameConfig.Read(shipped, over: null)!;
        game.GoHome(passed: 12);
        Assert.Null(Panel);
        Assert.Null(game.World.Root.FindBelow("Btn_GoldenFinger"));
    }

    [Theory]
    [InlineData(ESceneType.CityScene)]
    [InlineData(ESceneType.BattleScene)]
    public void Every_entry_can_be_pressed(ESceneType scene)
    {
        GoHome();
        if (scene == ESceneType.BattleScene) Play(level: 8);
        // The array is built once, before the loop, so an entry that changes the panel doesn't
        // disturb it.
        foreach (DeveloperEntry entry in Entries)
        {
            // Most entries can do something with a plain number, but the one for items expects a
            // name and a count.
            entry.Do(entry.Name == "Ipt_PropCount" ? "Prop_5=7" : "7");
            entry.Value?.Invoke();
            game.Run(0.2);
            // Stopping at the first error lets the message name the entry that caused it.
            Assert.True(game.Errors.Count == 0, $"{entry.Words}: {string.Join('\n', game.Errors)}");
        }
        // Entries may log details of the machine, but its identifier must not end up in the log.
        Assert.DoesNotContain(game.Lines, line => line.Contains(Device.UniqueId));
    }

    [Fact]
    public void The_panel_shows_the_latest_messages_of_the_log()
    {
        File.WriteAllText(Path.Combine(game.Folder, "log.txt"), "09:00:01.000 Hello\n09:00:02.000 Error: <b>\n  at Page_Well\n");
        GameConfig.Current.ServerType = EServerType.local;
        GoHome();
        Panel.Node.FindBelow("Tran_Configs")!.IsActive = true;
        Panel.Node.FindBelow("Btn_ShowLog")!.Get<MyButton>()!.Click();
        game.Run(0.1);
        Node list = Panel.Node.FindBelow("Reporter")!;
        // The newest message comes first, but a line that continues a message stays below it: the
        // error, its " at" line, then the older "Hello". "<b>" has to appear as text and not as
        // markup.
        Assert.Equal(["09:00:02.000 Error: <b>", "  at Page_Well", "09:00:01.000 Hello"], list.GetAll<Label>().Select(label => label.Text));
    }

    /// <summary>
    /// Numbers outside the range move to its nearest end: gold to 0, the time scale to between 0.5
    /// and 3, the recovery time to at least 5, the level to between 0 and the last one. "many" is
    /// no number and leaves the gold at 2450.
    /// </summary>
    [Theory]
    [InlineData("Ipt_GoldCount", "100", "100")]
    [InlineData("Ipt_GoldCount", "-5", "0")]
    [InlineData("Ipt_GoldCount", "many", "2450")]
    [InlineData("Ipt_TimeScale", "10", "3")]
    [InlineData("Ipt_TimeScale", "0.1", "0.5")]
    [InlineData("Ipt_ChangeEnergyRecoverCd", "2", "5")]
    [InlineData("Ipt_MaxPassedLevel", "-1", "0")]
    [InlineData("Ipt_MaxPassedLevel", "1000000", "last")]
    public void Typed_values_are_limited(string name, string typed, string expected)
    {
        GoHome();
        DeveloperEntry entry = Entries.Single(entry => entry.Name == name);
        entry.Do(typed);
        // Attributes take constants only, so "last" stands for a level that is looked up while the
        // test runs.
        Assert.Equal(expected == "last" ? $"{ChapterHelper.MaxLevelId}" : expected, entry.Value!());
    }

    [Fact]
    public void Changing_the_number_of_passed_levels_in_a_level_starts_the_next_one()
    {
        GoHome();
        Play(level: 1);
        Entries.Single(entry => entry.Name == "Ipt_MaxPassedLevel").Do("30");
        // With 30 levels passed, the next one is 31. It has to start by itself although level 1
        // was still being played.
        game.RunUntil(() => BattleManager.instance is { CurrentLevelId: 31, BattleStatus: EBattleStatus.BattleStatus_Running });
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void The_score_is_shown_when_all_goals_are_met()
    {
        GoHome();
        Play(level: 8);
        Press("Btn_OpenMissionCompleteScoreState");
        // One move gives a score above 0. The goals need not really be met, because the end of the
        // level is called directly below.
        Assert.True(PictureTool.HintedMove.Play());
        game.Run(3);
        BattleManager.instance.OnMissonComplete();
        int score = MatchThree.GameDirector.getInstance().getCurrentScore();
        Label box = Panel.Node.FindBelow("Txt_MissionCompleteScore")!.Get<Label>()!;
        Assert.True(score > 0 && box.Node.IsActiveInTree);
        Assert.Equal($"{score}", box.Text);
    }

    [Fact]
    public void An_item_is_added_as_typed()
    {
        GoHome();
        DeveloperEntry item = Entries.Single(entry => entry.Name == "Ipt_PropCount");
        // The typed count replaces the old one. If it were added, 0 after 7 would leave 7.
        foreach (int count in (int[])[7, 0])
        {
            item.Do($"Prop_5={count}");
            Assert.Equal(count, UserDataManager.instance.GetItemCount("Prop_5"));
        }
    }

    [Fact]
    public void A_day_later_the_date_changes_everywhere_at_once()
    {
        GoHome();
        (long server, DateTime local) = (ServerTimeManager.instance.CurrrentTimeStamp, TimeManager.instance.Now.Date);
        Entries.Single(entry => entry.Name == "Btn_NextDay").Do("");
        Assert.Equal((server + 86400, local.AddDays(1)), (ServerTimeManager.instance.CurrrentTimeStamp, TimeManager.instance.Now.Date));
    }

    [Fact]
    public void A_fetched_level_replaces_all_others_and_invalid_data_changes_nothing()
    {
        GoHome();
        // Level 6's data is served for level 5, so that the fetched text can be told from the
        // built-in one.
        string own = BattleHelper.GetLevelRuntimeData(5)!.LevelJsonStr, other = BattleHelper.GetLevelRuntimeData(6)!.LevelJsonStr;
        var web = new TestServer(game);
        GameManager.instance.Http.Transport = web;
        Press("Btn_RemoteConfigState");
        // The steps build on each other. Until valid data arrives, level 5 keeps its own text;
        // afterwards it keeps the fetched one, whether the next answer is empty, "null", an empty
        // object or a list.
        foreach ((string? text, string expected) in ((string?, string)[])[(null, own),
            ("no level", own), (other, other), ("{}", other), ("null", other), ("[1]", other), ("", other)])
        {
            web.Stranger = text;
            Press("Btn_LoadRemoteLevelConfig");
            Assert.Equal(expected, BattleHelper.GetLevelRuntimeData(5)!.LevelJsonStr);
        }
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void The_button_moves_to_the_nearer_side_without_touching_a_piece()
    {
        GoHome();
        Play(level: 5);
        Node button = Panel.Node.FindBelow("Btn_GoldenFinger")!;
        game.Drag(button, new Vector2(200, 600), 0.5);
        game.Drag(button, new Vector2(200, 500), 0.5);
        Assert.True(button.Position.X < 0);
        // Positions count from the middle of the parent, so the left edge is minus half of the
        // free width. For example, a parent 1080 wide and a button 100 wide give -490.
        Assert.Equal(-(button.Parent!.Box!.Width - button.Box!.Width) / 2, button.Position.X, 0.5f);
        // The drags crossed the board and ended on the button, but must count neither as a move in
        // the game nor as a click that opens the panel. The press without movement below does open
        // it.
        Assert.False(BattleManager.instance.IsTagSelected);
        Assert.False(Panel.Node.FindBelow("Tran_Configs")!.IsActive);
        game.Press(button, 0.5);
        Assert.True(Panel.Node.FindBelow("Tran_Configs")!.IsActive);
    }

    void GoHome()
    {
        // Has to come before the game goes home, because the panel is missing if the setting is
        // off by then.
        GameConfig.Current.EnableGoldenFinger = true;
        game.GoHome(passed: 12);
    }

    void Play(int level)
    {
        SceneLoader.instance.ChangeScene2Battle([new EnterBattleData { LevelId = level }], loadingTime: 0.1f);
        // A running level may still be busy with its pieces, so the board must also be ready for a
        // swap.
        game.RunUntil(() => BattleManager.instance is { BattleStatus: EBattleStatus.BattleStatus_Running }
            && MatchThree.GameDirector.getInstance().isWaitingForSwap());
    }

    /// <summary>Runs an entry as its button does, and waits for the effect.</summary>
    void Press(string name)
    {
        Entries.Single(entry => entry.Name == name).Do("");
        game.Run(0.2);
    }
}
