using Engine;
using Hedgerow;

namespace PictureTool;

/// <summary>Plays the game up to the moment that is wanted.</summary>
static class Player
{
    const int Patience = 1200;

    public static ELanguageType Language { get; set; } = ELanguageType.English;

    /// <summary>Starts the game of a new player, whatever this machine's own player has done.</summary>
    public static void Boot(World world)
    {
        Device.HomeFolder = Path.Combine(Path.GetTempPath(), $"hedgerow-pictures-{Environment.ProcessId}");
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Directory.Delete(Device.HomeFolder, recursive: true);
        MemoryHelper.SetLanguageType(Language);
        GameManager.Boot(world);
    }

    /// <summary>Starts the game of somebody who has reached a level, and waits at home.</summary>
    public static void GoHome(World world, int level)
    {
        Boot(world);
        MemoryHelper.SetAcceptPrivacyInfo();
        FileHelper.WriteStringToFile(PathTool.UserDataPath, JsonHelper.SerializeObject(new UserData { MaxPassLevelId = level - 1, Gold = 2450, Energy = 5 }));
        WaitForScene(world);
    }

    /// <summary>Starts the game and goes into a level, to where the player may move. Another level's text may take its place.</summary>
    public static void EnterLevel(World world, int level, int? seed = null, string? text = null)
    {
        Boot(world);
        MemoryHelper.SetAcceptPrivacyInfo();
        WaitForScene(world);
        if (text is not null) BattleHelper.SetLevelText(level, text);
        if (seed is not null || BattleManager.instance?.CurrentLevelId != level)
        {
            BattleManager.instance?.QuitGame();
            if (seed is not null) MatchThree.MatchDataPool.ResetRandom((ulong)seed);
            SceneLoader.instance.ChangeScene2Battle([new EnterBattleData { LevelId = level }], loadingTime: 0.1f);
        }
        WaitFor(world, () => BattleManager.instance is { BattleStatus: EBattleStatus.BattleStatus_Running } battle && battle.CurrentLevelId == level, $"level {level}");
    }

    /// <summary>Makes moves written "4,4-4,3 2,1-2,2", each as soon as the board rests, until the level is over; "4,4" alone fires a special piece, "Prop_5:4,4" uses a helper there, "hint" makes the move that the game would hint at.</summary>
    public static void Move(World world, string moves)
    {
        foreach (string move in moves.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            MatchThree.GameDirector director = MatchThree.GameDirector.getInstance();
            WaitFor(world, () => IsOver() || director.isWaitingForSwap(), $"the board before {move}");
            if (IsOver()) return;
            if (!Make(director, move)) Console.Error.WriteLine($"The board refuses {move}");
        }
    }

    static bool IsOver() => BattleManager.instance is not { IsMissionComplete: false, BattleStatus: EBattleStatus.BattleStatus_Running };

    static bool Make(MatchThree.GameDirector director, string move)
    {
        if (move == "hint") return HintedMove.Play();
        string[] words = move.Split(':');
        int[] cells = [.. words[^1].Split(',', '-').Select(int.Parse)];
        if (words.Length > 1)
        {
            BattlePropUseControl props = BattlePropUseControl.instance;
            return props.ClickUseProp(words[0], null, showMask: true)
                && (!props.IsUsingProp || props.TryUsePropAtColumnRow(cells[0], cells[1], cells.ElementAtOrDefault(2), cells.ElementAtOrDefault(3)));
        }
        return cells.Length == 2
            ? director.tryClickEffectPiecesMatch(cells[0], cells[1])
            : BattleManager.instance.TrySwapPieces(cells[0], cells[1], cells[2], cells[3]);
    }

    static void WaitForScene(World world) =>
        WaitFor(world, () => GameManager.instance.Scene is { IsLoadingScene: false, LoadingState: ESceneLoadingState.Complete }, "the first scene");

    /// <summary>Steps the world at its real pace, since much is loaded on other threads.</summary>
    static void WaitFor(World world, Func<bool> condition, string what)
    {
        for (int step = 0; step < Patience && !condition(); step++)
        {
            world.Step();
            Thread.Sleep(4);
        }
        if (!condition()) throw new TimeoutException($"The game does not come to {what}");
    }
}
