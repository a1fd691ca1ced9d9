using System.Numerics;
using MatchThree;

namespace Hedgerow.Tests;

/// <summary>The whole game in a level, running headlessly and played by the game's hints.</summary>
sealed class LevelGame : IDisposable, MsgDispatchDelegate
{
    /// <summary>Seconds from the end of a turn in the rules until all its animations have ended.</summary>
    public const double AfterGlow = 3.2;

    const int OwnLevel = 2;

    readonly TestGame game = new();

    public LevelGame(int level, ulong seed = 1) => Enter(level, seed);

    /// <summary>Enters a level from a file, or from a text in the test.</summary>
    public LevelGame(string level, ulong seed = 1) =>
        Enter(OwnLevel, seed, Levels.Text.LevelText.ToJson("test", level.Contains('\n') ? level : File.ReadAllText(level)));

    public static BattleManager Battle => BattleManager.instance;
    public static GameDirector Rules => GameDirector.getInstance();

    /// <summary>Errors logged since the level started.</summary>
    public List<string> Errors => game.Errors;

    public bool IsOver { get; private set; }

    public void Run(double seconds) => game.Run(seconds);

    public void RunUntil(Func<bool> condition) => game.RunUntil(condition);

    /// <summary>Runs until the player can move again and all effects have ended, or the level is over.</summary>
    public void Settle()
    {
        game.RunUntil(() => IsOver || Rules.isWaitingForSwap(), 120);
        game.Run(AfterGlow);
    }

    /// <summary>Completes the tutorial, if one is running.</summary>
    public void FollowGuide() => GuidedPlayer.Follow(game);

    /// <summary>Clicks the only button with this name that currently accepts input.</summary>
    public static void Click(string name) =>
        GameManager.instance.RootCanvas!.Node.GetAll<MyButton>().Single(button => button.Node.Name == name && button.IsLive).Click();

    /// <summary>Clicks a button twice, as fast as an impatient player does.</summary>
    public void DoubleClick(string name)
    {
        Node button = game.Part(name);
        game.Machine.MovePointer(game.World.Renderer.ToPixel(button.WorldPosition));
        game.Click(0.1);
        game.Click();
    }

    /// <summary>Clicks a position on the board with the pointer.</summary>
    public void Click(Vector2 place)
    {
        game.Machine.MovePointer(game.World.Renderer.ToPixel(place));
        game.Click();
    }

    /// <summary>Presses a key and runs the game for one step.</summary>
    public void Hit(Key key)
    {
        game.Machine.Hit(key);
        game.Run();
    }

    /// <summary>Ends the level at once, as the rules do after the last move.</summary>
    public static void End(bool isWon = true, int stars = 3, int score = 9000) => Rules.endLevel(new MsgGameOver(isWon, isWon ? stars : 0, score, 10, 0));

    /// <summary>Counts all pieces for the goals but one of each, so that the next moves win the level.</summary>
    public static void AlmostMeetGoals()
    {
        foreach (MissionTypeEnum goal in Rules.getMissionTarget().Keys.ToArray()) Rules.getMissionProgress()[goal] = Rules.getMissionTarget()[goal] - 1;
    }

    /// <summary>Makes the move that the game would hint at.</summary>
    public bool PlayHint() => PictureTool.HintedMove.Play();

    public void receiveMsg(MsgDispatchType type, MsgBase msg)
    {
        if (msg is MsgGameOver) IsOver = true;
    }

    void Enter(int level, ulong seed, string? json = null)
    {
        GameManager.Boot(game.World);
        game.RunUntil(() => GameManager.instance.Scene is { IsLoadingScene: false, LoadingState: ESceneLoadingState.Complete });
        BattleManager.instance?.QuitGame();
        if (json is not null) BattleHelper.SetLevelText(level, json);
        UserDataManager.instance.UserData.MaxPassLevelId = level - 1;
        UserDataManager.instance.UserData.Guide.Guides = [.. ConfigUtil.ConfigGuideData.Keys];
        MatchDataPool.ResetRandom(seed);
        SceneLoader.instance.ChangeScene2Battle([new EnterBattleData { LevelId = level }], loadingTime: 0.1f);
        game.RunUntil(() => BattleManager.instance is { BattleStatus: EBattleStatus.BattleStatus_Running } battle && battle.CurrentLevelId == level);
        MsgDispatch.getInstance().registMsgReceive(this);
        game.Errors.Clear();
        Settle();
    }

    public void Dispose() => game.Dispose();
}
