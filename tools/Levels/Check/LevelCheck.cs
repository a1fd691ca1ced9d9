using Levels.Balance;
using Levels.Play;
using Levels.Text;

namespace Levels.Check;

/// <summary>What every level that ships has to keep, so that all of it can be seen, played and won.</summary>
public static class LevelCheck
{
    const int Games = 8;

    /// <summary>Where the first games find too few matches, so many tell whether that was bad luck.</summary>
    const int GamesInDoubt = 80;

    /// <summary>The share of turns that may offer no more than <see cref="GameOrder.FewMatches"/>.</summary>
    const float MostNarrowTurns = 0.2f;

    /// <summary>One long turn in so many moves is bearable.</summary>
    const int FewestTurnsToALongOne = 100;

    /// <summary>These have rules, but no pictures.</summary>
    static readonly MyElement[] Undrawn = [Ele_RoadFinal];

    /// <summary>Whatever counts for a goal is seen on the pages too, except flies and special pieces that fire.</summary>
    static readonly HashSet<MissionTypeEnum> GoalsWithPicture =
    [
        .. Enum.GetValues<PiecesType>().Select(MissionControl.goalOf),
        .. Enum.GetValues<ItemTypeEnum>().Where(type => type != ItemType_Fly).Select(MissionControl.goalOf),
    ];

    /// <summary>The highest level of each element that has a picture of its own.</summary>
    static readonly Dictionary<MyElement, int> HighestDrawn = new()
    {
        [Ele_Ice] = 2,
        [Ele_Snow] = 5,
        [Ele_IceBrick] = 5,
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

    /// <summary>Everything that is wrong with a level; nothing when it can ship.</summary>
    public static List<string> FindFaults(string file, string text)
    {
        List<string> faults = [];
        Action<string> receiver = MatchLog.Receiver;
        MatchLog.Receiver = faults.Add;
        try
        {
            LevelCard card = LevelText.Read(file, text);
            using (LevelGame game = new(card.Json))
            {
                CheckContent(game, card.Json, faults);
                if (!game.RunToWait() || game.IsOver || !game.PlayHint()) faults.Add("the first board offers no move");
            }

            if (faults.Count == 0) CheckPlay(card, faults);
        }
        catch (Exception error) when (error is LevelTextException or InvalidDataException)
        {
            faults.Add(error.Message);
        }
        finally
        {
            MatchLog.Receiver = receiver;
        }

        return [.. faults.Distinct()];
    }

    /// <summary>Plays some games with the hinted moves.</summary>
    static void CheckPlay(LevelCard card, List<string> faults)
    {
        List<GameOutcome> games = [.. Play(1, Games)];
        faults.AddRange(games.Select(game => game.Fault).Where(fault => fault != ""));
        if (!games.Any(game => game.IsWon)) faults.Add($"nobody wins it in {LevelBalance.RaceMoves} moves");
        if (games.Sum(game => game.LongTurns) * FewestTurnsToALongOne > games.Sum(game => game.Moves))
            faults.Add($"too many turns take over {GameOrder.LongTurn} seconds");

        if (faults.Count > 0 || GameOutcome.NarrowShare(games) <= MostNarrowTurns) return;
        games.AddRange(Play(Games + 1, GamesInDoubt - Games));
        float share = GameOutcome.NarrowShare(games);
        if (share > MostNarrowTurns) faults.Add($"{share:P0} of the turns offer {GameOrder.FewMatches} matches or fewer; a fifth may");

        IEnumerable<GameOutcome> Play(int firstSeed, int count) => Enumerable.Range(firstSeed, count)
            .Select(seed => new GameOrder(card, LevelBalance.RaceMoves, seed, IsRace: true, IsCareless: false).Play());
    }

    static void CheckContent(LevelGame game, string json, List<string> faults)
    {
        Dictionary<MyElement, int> elements = [];
        game.Director.loadElementTypeWithData(json, elements);
        faults.AddRange(elements.Keys.Intersect(Undrawn).Select(element => $"{element} has no picture"));
        foreach (ItemBase item in game.Level._items.Cast<MatchItem>().SelectMany(cell => cell.getWholeItems()))
        {
            if (item.ItemLevel > HighestDrawn.GetValueOrDefault(item.ElementType, int.MaxValue))
            {
                faults.Add($"{item.ElementType} has no picture for level {item.ItemLevel}");
            }
        }

        List<MissionTypeEnum> goals = [.. game.Director.loadMissionWithData(json).Keys];
        faults.AddRange(goals.Except(GoalsWithPicture).Select(goal => $"the goal {goal} has no picture"));
        if (goals.Count == 0) faults.Add("there is nothing to reach");
        if (game.Level.MissionLimitType == MissionLimit_Time) faults.Add("no page shows a clock; limit the moves");
    }
}
