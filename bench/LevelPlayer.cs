using Engine;
using Hedgerow;
using MatchThree;
using PictureTool;

namespace Benchmarks;

/// <summary>Runs the whole game headlessly in a level, and plays by its hints.</summary>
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
        // The real game draws from the start, and its first frame renders all glyphs.
        world.Draw();
    }

    static GameDirector Rules => GameDirector.getInstance();

    /// <summary>Whether the player can move or the level is over.</summary>
    public static bool IsResting => Rules.MatchState == GameState_None || Rules.isWaitingForSwap();

    public void Frame(Row row)
    {
        row.Begin();
        world.Step();
        world.Draw();
        row.End();
    }

    /// <summary>Makes the hinted move. Returns false if there is none, as at the end of a level.</summary>
    public bool PlayHint() => Rules.MatchState == GameState_WaitSwap && HintedMove.Play();

    public void Dispose()
    {
        BattleManager.instance?.QuitGame();
        world.Root.Destroy();
    }
}
