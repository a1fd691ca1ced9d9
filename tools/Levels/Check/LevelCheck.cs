using Levels.Balance;
using Levels.Play;
using Levels.Text;

namespace Levels.Check;

/// <summary>Checks that everything in a level can be displayed, and that it can be played and won.</summary>
public static class LevelCheck
{
    const int Games = 8;

    /// <summary>If the first games offer too few matches, this many show whether that was bad luck.</summary>
    const int GamesInDoubt = 80;

    /// <summary>The maximum share of turns that offer no more than <see cref="GameParameters.FewMatches"/>.</summary>
    const float MaxNarrowTurns = 0.2f;

    /// <summary>At most one in this many turns may be a long one.</summary>
    const int FewestTurnsToALongOne = 100;

    /// <summary>The number of cells that fit on the screen in each direction.</summary>
    const int CellsShown = 9;

    /// <summary>Elements that the rules support but that have no pictures.</summary>
    static readonly MyElement[] Undrawn = [Ele_RoadFinal];

    /// <summary>Goals that the pages can display: everything that counts for a goal, except flies and special pieces that fire.</summary>
    static readonly HashSet<MissionTypeEnum> GoalsWithPicture =
    [
        .. Enum.GetValues<PiecesType>().Select(MissionControl.goalOf),
        .. Enum.GetValues<ItemTypeEnum>().Where(type => type != ItemType_Fly).Select(MissionControl.goalOf),
    ];

    /// <summary>The highest level of each element that has its own picture.</summary>
    static readonly Dictionary<MyElement, int> HighestDrawn = new()
    {
        [Ele_Ice] = 2,
        [Ele_Snow] = 5,
        [Ele_IceBrick] = 5,
        [Ele_Chocolate] = 1,
        [Ele_Honey] = 5,
        [Ele_HardStone] = 3,
        [Ele_ColourStone] = 1,
        [Ele_BlackCandy] = 4,
        [Ele_PoppingCandy] = 5,
        [Ele_Egg] = 3,
        [Ele_Lamp] = 2,
        [Ele_Mushroom] = 4,
        [Ele_SafeBox] = 5,
        [Ele_IceBox] = 2,
        [Ele_Fly] = 2,
        [Ele_WhiteChoc] = 2,
        [Ele_CatNest] = 5,
        [Ele_Vine] = 5,
        [Ele_MagicBox] = 2,
        [Ele_RocketShell] = 3,
        [Ele_MagicStone] = 3,
    };

    /// <summary>Reads a level that can be played, or throws its first error.</summary>
    public static LevelInfo Read(string file)
    {
        ShippedTuning.Apply();
        LevelInfo info = LevelText.Read(file, File.ReadAllText(file));
        return FindBoardFaults(info).Find(static fault => !fault.IsWarning) is { } error ? throw error : info;
    }

    /// <summary>Returns all faults of a level, or an empty list if it can ship.</summary>
    public static List<LevelTextException> FindFaults(string file, string text)
    {
        try
        {
            LevelInfo info = LevelText.Read(file, text);
            List<LevelTextException> faults = FindBoardFaults(info);
            return faults.Count > 0 ? faults : Collect(info, found => CheckPlay(info, found));
        }
        catch (LevelTextException error)
        {
            return [error];
        }
    }

    /// <summary>Returns the faults that show before the first move. This takes a few milliseconds, so the game's build does it for all levels.</summary>
    public static List<LevelTextException> FindBoardFaults(LevelInfo info) => Collect(info, faults =>
    {
        using LevelGame game = new(info.Json);
        CheckContent(game, info.Json, faults);
        if (!game.RunToWait() || game.IsOver || !game.PlayHint()) faults.Add("the first board has no legal move");
    });

    /// <summary>Collects the faults that a step finds, and the errors and warnings of the rules meanwhile.</summary>
    static List<LevelTextException> Collect(LevelInfo info, Action<List<string>> step)
    {
        List<string> faults = [];
        List<string> warnings = [];
        Action<string> receiver = MatchLog.Receiver;
        MatchLog.Receiver = warnings.Add;
        try
        {
            step(faults);
        }
        catch (InvalidDataException error)
        {
            faults.Add(error.Message);
        }
        finally
        {
            MatchLog.Receiver = receiver;
        }

        // The same fault in many cells is reported once.
        return [.. faults.Select(fault => info.Locate(fault, false)).Concat(warnings.Select(fault => info.Locate(fault, true)))
            .DistinctBy(fault => fault.What)];
    }

    /// <summary>Plays some games by following the hints.</summary>
    static void CheckPlay(LevelInfo info, List<string> faults)
    {
        List<GameOutcome> games = [.. Play(1, Games)];
        faults.AddRange(games.Select(game => game.Fault).Where(fault => fault != ""));
        if (!games.Any(game => game.IsWon)) faults.Add($"no game was won in {LevelBalance.RaceMoves} moves");
        if (games.Sum(game => game.LongTurns) * FewestTurnsToALongOne > games.Sum(game => game.Moves))
            faults.Add($"too many turns take over {GameParameters.LongTurn} seconds");

        if (faults.Count > 0 || GameOutcome.NarrowShare(games) <= MaxNarrowTurns) return;
        games.AddRange(Play(Games + 1, GamesInDoubt - Games));
        float share = GameOutcome.NarrowShare(games);
        if (share > MaxNarrowTurns) faults.Add($"{share:P0} of the turns offer {GameParameters.FewMatches} matches or fewer; at most a fifth may");

        IEnumerable<GameOutcome> Play(int firstSeed, int count) => Enumerable.Range(firstSeed, count)
            .Select(seed => new GameParameters(info, LevelBalance.RaceMoves, seed, IsRace: true, IsCareless: false).Play());
    }

    static void CheckContent(LevelGame game, string json, List<string> faults)
    {
        Dictionary<MyElement, int> elements = [];
        game.Director.loadElementTypeWithData(json, elements);
        faults.AddRange(elements.Keys.Intersect(Undrawn).Select(element => $"{element} has no picture"));
        foreach (ItemBase item in game.Level._items.Cast<MatchItem>().SelectMany(cell => cell.getWholeItems()))
        {
            int highest = HighestDrawn.GetValueOrDefault(item.ElementType, int.MaxValue);
            if (item.ItemLevel > highest)
                faults.Add($"{item.ElementType} at ({item.Column}, {item.Row}) has level {item.ItemLevel}; pictures only go up to {highest}");
        }

        if (game.Level.focusPointWithOverSizeChessboard.Count == 0 && Math.Max(MatchDataPool.TotalNumColumns, MatchDataPool.TotalNumRows) > CellsShown)
            faults.Add($"\"focus\": only {CellsShown} × {CellsShown} cells fit on the screen; draw a picture 'focus:' with the centres of the parts to play");

        List<MissionTypeEnum> goals = [.. game.Director.loadMissionWithData(json).Keys];
        faults.AddRange(goals.Except(GoalsWithPicture).Select(goal => $"the goal {goal} has no picture"));
        if (goals.Count == 0) faults.Add("the level has no goals");
        if (game.Level.MissionLimitType == MissionLimit_Time) faults.Add("time limits are not supported; limit the moves");
    }
}
