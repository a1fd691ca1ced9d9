using System.Numerics;
using MatchThree;

namespace Hedgerow.Tests;

/// <summary>The whole game without a screen, in a level, played by the hints that players get.</summary>
sealed class LevelGame : IDisposable, MsgDispatchDelegate
{
    /// <summary>Everything that a move sets off has come to rest some time after the rules have.</summary>
    public const double AfterGlow = 3.2;

    const int OwnLevel = 2;

    readonly TestGame game = new();

    public LevelGame(int level, ulong seed = 1) => Enter(level, seed);

    /// <summary>Enters a level that is drawn in a file of its own, or in the test.</summary>
    public LevelGame(string level, ulong seed = 1) =>
        Enter(OwnLevel, seed, Levels.Text.LevelText.ToJson("test", level.Contains('\n') ? level : File.ReadAllText(level)));

    public static BattleManager Battle => BattleManager.instance;
    public static GameDirector Rules => GameDirector.getInstance();

    /// <summary>Lines that reported errors since the level began.</summary>
    public List<string> Errors => game.Errors;

    public bool IsOver { get; private set; }

    public void Run(double seconds) => game.Run(seconds);

    public void RunUntil(Func<bool> condition) => game.RunUntil(condition);

    /// <summary>Runs until the player may move again and all effects have faded, or the level is over.</summary>
    public void Settle()
    {
        game.RunUntil(() => IsOver || Rules.isWaitingForSwap(), 120);
        game.Run(AfterGlow);
    }

    /// <summary>Presses the button of a name that can be pressed now.</summary>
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

    /// <summary>Clicks a place of the board with the pointer.</summary>
    public void Click(Vector2 place)
    {
        game.Machine.MovePointer(game.World.Renderer.ToPixel(place));
        game.Click();
    }

    /// <summary>Hits a key, and lets the game run for one step.</summary>
    public void Hit(Key key)
    {
        game.Machine.Hit(key);
        game.Run();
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
