using Engine;
using Hedgerow;
using MatchThree;
using PictureTool;

namespace Benchmarks;

/// <summary>The whole game without a screen, in a level, making the moves that it would hint at.</summary>
sealed class LevelPlayer : IDisposable
{
    readonly World world = new(new HeadlessBackend());

    public LevelPlayer(int level)
    {
        Log.Writer = (weight, text) =>
        {
            if (weight == LogLevel.Error) Console.Error.WriteLine(text);
        };
        Player.EnterLevel(world, level);
        // A game draws from its start; the first picture makes all letters.
        world.Draw();
    }

    static GameDirector Rules => GameDirector.getInstance();

    /// <summary>Whether the player may move, or the level is over.</summary>
    public static bool IsResting => Rules.MatchState == GameState_None || Rules.isWaitingForSwap();

    public void Frame(Row row)
    {
        row.Begin();
        world.Step();
        world.Draw();
        row.End();
    }

    /// <summary>Makes the hinted move. False when there is none, as at the end of a level.</summary>
    public bool PlayHint() => Rules.MatchState == GameState_WaitSwap && HintedMove.Play();

    public void Dispose()
    {
        BattleManager.instance?.QuitGame();
        world.Root.Destroy();
    }
}
