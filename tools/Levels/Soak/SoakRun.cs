using Levels.Play;

namespace Levels.Soak;

/// <summary>
/// Plays a level to its end with hinted and random moves, some props and occasional rapid input, and checks the board before every
/// move.
/// </summary>
public sealed class SoakRun(string levelJson, int seed)
{
    /// <summary>One turn in this many uses a prop.</summary>
    const int PropRarity = 6;

    /// <summary>One turn in this many continues with more input before the board has come to rest.</summary>
    const int HurryRarity = 3;

    /// <summary>A level that doesn't end within this many turns is faulty.</summary>
    const int MaxTurns = 500;

    const int MovesToContinue = 5;

    readonly Random chance = new(seed);
    bool hasContinued;

    public int Turns { get; private set; }
    public bool Won { get; private set; }

    /// <summary>Plays the game. Returns the first fault and its turn, or null if there was none.</summary>
    public string? Play()
    {
        try
        {
            using LevelGame game = new(levelJson, (ulong)seed + 1);
            return PlayTurns(game) is { } fault ? $"turn {Turns}, after {game.LastMove}: {fault}\n{BoardText.Everything(game.Level)}" : null;
        }
        catch (Exception error) when (error is not OutOfMemoryException)
        {
            return $"turn {Turns}: {error}";
        }
    }

    string? PlayTurns(LevelGame game)
    {
        for (Turns = 0; Turns < MaxTurns; Turns++)
        {
            if (!game.RunToWait()) return $"the board does not stop moving; busy: {FindBusy(game.Director)}";
            if (game.IsOver && !TryContinue(game))
            {
                Won = game.Result!.victory;
                return null;
            }

            if (BoardCheck.FindFault(game.Level) is { } fault) return fault;
            if (chance.Next(PropRarity) == 0) UseProp(game.Director);
            else if (!game.PlayCarelessly(chance)) return "the move was rejected";
            if (chance.Next(HurryRarity) == 0) Hurry(game);
        }

        return "the game does not end";
    }

    /// <summary>Continues a lost game once, as if the player had bought more moves.</summary>
    bool TryContinue(LevelGame game)
    {
        if (hasContinued || game.Result!.victory || !game.Director.checkHaveRebornCondition()) return false;
        hasContinued = true;
        game.Director.increaseStepToContinue(MovesToContinue);
        return true;
    }

    /// <summary>Tries swaps, double clicks and props while the board is still busy. Most are rejected, and none may do any harm.</summary>
    void Hurry(LevelGame game)
    {
        for (int i = chance.Next(120); i > 0 && !game.IsOver; i--)
        {
            game.Frame();
            (int column, int row) = PickCell();
            switch (chance.Next(10))
            {
                case 0: game.Director.tryClickEffectPiecesMatch(column, row); break;
                case 1: UseProp(game.Director); break;
                default: game.Director.trySwapPieces(column, row, column + chance.Next(2), row + chance.Next(2)); break;
            }
        }
    }

    void UseProp(GameDirector director)
    {
        (int column, int row) = PickCell();
        switch (chance.Next(6))
        {
            case 0: director.useHammerItem(column, row); break;
            case 1: director.useCrossMatchItem(column, row); break;
            case 2: director.useBombPropAtColumnRow(column, row); break;
            case 3: director.useRandomMatchProp(); break;
            case 4: director.useShuffleItem(); break;
            case 5: director.useForceSwapItem(column, row, column + 1, row); break;
        }
    }

    (int, int) PickCell() => (
        chance.Next(MatchDataPool.MZ_StartColumn, MatchDataPool.MZ_EndColumn + 1),
        chance.Next(MatchDataPool.MZ_StartRow, MatchDataPool.MZ_EndRow + 1));

    static string FindBusy(GameDirector director) => string.Join(", ", director.controlerList
        .Where(control => !control.handleComplete())
        .Select(control => control.GetType().Name)
        .Prepend(director.MatchState.ToString()));
}
