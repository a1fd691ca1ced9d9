/*
 * Checks the economy of the game by simulating three kinds of players and comparing their results
 * with expected ranges. Simulate takes a habit, leads its players through the days, appends a
 * report to the shared text and returns the figures, which Expect compares, collecting deviations
 * in faults. The report is printed at the end and the deviations go to the error stream. The exit
 * code is 1 if the balance table is missing or any range is missed, otherwise 0. All simulations
 * draw from one random generator, so their order affects the numbers.
 */
using System.Text;
using Economy;
using Hedgerow;

// Simulates players for sixty days with the tables and the server's calendar. With --write, stores the results beside the tables.
const string Content = "content";
const int Players = 500, LastDay = 60, DaysPerWeek = 7;

// From this day on, players know the game, and the expected ranges apply.
const int SettledDay = 22;

string balance = Path.Combine(Content, "levels", "balance.txt");
if (!File.Exists(balance))
{
    Console.Error.WriteLine($"{balance} not found: run this in the root folder of the repository");
    return 1;
}
// The fixed seed makes runs repeatable, so that a changed result points to changed tables or code.
// It must be set before Simulate, which hands this generator to the players.
Util.Random = new Random(1);
var course = new Course(balance);
var calendar = new CalendarSimulation();
var faults = new List<string>();
var text = new StringBuilder("""
    # What players own and achieve in sixty days without purchases, simulated by tools/Economy with the tables and the server's calendar.
    # The three columns for coins and for helpers are the 10th percentile, the median and the 90th percentile.

    """);

PlayerResults casual = Simulate(new Habit("Casual", Levels: 3, DaysOff: 2, Skill: 0, TakesFilms: 0.4));
// Coins and Helpers hold one median for each day from 22 to 60, and all 39 must lie within the
// range. The other figures are single numbers.
Expect(casual, "coins", 500, 4000, casual.Coins);
Expect(casual, "helpers", 5, 40, casual.Helpers);
Expect(casual, "% of weeks with a finished event", 90, 100, casual.GoodWeeks);
Expect(casual, "levels of a season", 18, 29, casual.Season);
Expect(casual, "% of cups with a gift", 95, 100, casual.CupGifts);
Expect(casual, "% of cups with coins", 60, 90, casual.CupCoins);
PlayerResults usual = Simulate(new Habit("Usual", Levels: 5, DaysOff: 0, Skill: 0.35, TakesFilms: 0.5));
Expect(usual, "coins", 500, 2500, usual.Coins);
Expect(usual, "helpers", 5, 40, usual.Helpers);
Expect(usual, "% of weeks with a finished event", 95, 100, usual.GoodWeeks);
Expect(usual, "% of seasons completed", 90, 100, usual.FullSeasons);
// A season that wasn't completed counts as -1 day, so this also fails when most players don't get
// to the end.
Expect(usual, "days left after completing a season", 1, 7, usual.DaysToSpare);
Expect(usual, "% of cups with coins", 90, 100, usual.CupCoins);
PlayerResults eager = Simulate(new Habit("Eager", Levels: 12, DaysOff: 0, Skill: 0.6, TakesFilms: 0.6));
Expect(eager, "coins", 500, 4000, eager.Coins);
Expect(eager, "helpers", 5, 40, eager.Helpers);
Expect(eager, "days left after completing a season", 8, 18, eager.DaysToSpare);
Expect(eager, "% of cups in the top three", 60, 95, eager.CupPodiums);
Expect(eager, "% of cups won", 15, 60, eager.CupsWon);
// Filled during the simulations, so it can only be read after the last of them. Sorting keeps the
// line stable.
if (calendar.Unknown.Count > 0) text.AppendLine($"#\n# Not simulated: {string.Join(", ", calendar.Unknown.Order())}");

Console.Write(text);
// The table is written even if ranges are missed; only the exit code and the error stream tell.
if (args.Contains("--write")) File.WriteAllText(Path.Combine(Content, "tables", "economy.txt"), text.ToString());
foreach (string fault in faults) Console.Error.WriteLine(fault);
return faults.Count == 0 ? 0 : 1;

PlayerResults Simulate(Habit habit)
{
    PlayerSimulation[] players = [.. Enumerable.Range(0, Players).Select(_ => new PlayerSimulation(course, habit, Util.Random))];
    text.AppendLine($"#\n# {habit.Name}: {habit.Levels} levels a day, {(habit.DaysOff == 0 ? "every day" : $"{DaysPerWeek - habit.DaysOff} days a week")}");
    text.AppendLine("# day  level         coins            helpers");
    List<int> medianCoins = [], medianHelpers = [];
    for (int day = 1; day <= LastDay; day++)
    {
        // All players finish the day before the percentiles are taken. The loop also fixes the
        // order in which they draw from the shared generator.
        foreach (PlayerSimulation player in players) calendar.SimulateDay(player, day);
        int[] levels = Spread(player => player.Level), coins = Spread(player => player.Coins), helpers = Spread(player => player.Helpers);
        if (day >= SettledDay)
        {
            medianCoins.Add(coins[1]);
            medianHelpers.Add(helpers[1]);
        }
        // Reports days 1, 3, 6, 12 and so on up to 60.
        if (day is 1 or 3 || day % 6 == 0)
            text.AppendLine($"#{day,4}{levels[1],7}{coins[0],9}{coins[1],6}{coins[2],6}{helpers[0],9}{helpers[1],5}{helpers[2],5}");
    }
    text.AppendLine($"# Coins per player by source and use: {Sum(player => player.CoinLedger)}");
    text.AppendLine($"# Helpers per player by source and use: {Sum(player => player.HelperLedger)}");

    Run[] seasons = RunsOf(EActivityType.BattlePass), cups = RunsOf(EActivityType.Medal), treasures = RunsOf(EActivityType.TeamCollection),
        collections = [.. RunsOf(EActivityType.CollectionA), .. RunsOf(EActivityType.CollectionB)];
    // Only whole weeks count: 39 days make 5 weeks, so days 57 to 60 are left out.
    int weeks = (LastDay - SettledDay + 1) / DaysPerWeek;
    // Counts the weeks in which a player reached the best of at least one run. Bests on days 23,
    // 27 and 40 give the offsets 1, 5 and 18, thus weeks 0, 0 and 2: two different weeks of five,
    // or 40 %. Runs without a best have a null day, which fails both comparisons and drops out.
    double goodWeeks = players.Average(player => player.Runs.Values.Select(run => run.DayOfBest - SettledDay)
        .Where(day => day >= 0 && day < weeks * DaysPerWeek).Select(day => day / DaysPerWeek).Distinct().Count()) / weeks;
    var results = new PlayerResults(habit.Name, medianCoins, medianHelpers,
        Median(seasons, run => run.Reached - 1), Percent(seasons, run => run.DayOfBest is not null),
        Median(seasons, run => run.DayOfBest is null ? -1 : run.DaysToSpare),
        Percent(cups, run => run.HasGift), Percent(cups, run => run.DayOfBest is not null), Percent(cups, run => run.Reached is > 0 and <= 3),
        Percent(cups, run => run.Reached == 1), (int)Math.Round(100 * goodWeeks));
    text.AppendLine($"# Season: median level {results.Season}; "
        + $"{results.FullSeasons} % complete it"
        + $"{(results.DaysToSpare < 0 ? "" : $", {results.DaysToSpare} days before it ends")}");
    text.AppendLine($"# Cup: median place {Median(cups, run => run.Reached)}; "
        + $"{results.CupGifts} % bring a gift, {results.CupCoins} % coins, {results.CupPodiums} % a place in the top three, {results.CupsWon} % are won");
    text.AppendLine($"# Team's treasure: median {Median(treasures, run => run.Reached)} chests; "
        + $"{Percent(treasures, run => run.DayOfBest is not null)} % open the last one");
    int whole = Percent(collections, run => run.DayOfBest is not null);
    // Unfinished runs count as -1 and sort first. From 50 % on, they can't reach the middle, so
    // the median is a real number of days; below that, the text is left out.
    string early = whole < 50 ? "" : $", {Median(collections, run => run.DayOfBest is null ? -1 : run.DaysToSpare)} days before it ends";
    text.AppendLine($"# Collection: median {Median(collections, run => run.Reached)} stages; {whole} % complete the last one{early}");
    text.AppendLine($"# From day {SettledDay} on, {results.GoodWeeks} % of weeks bring coins from the cup, the last chest or stage, or the end of a season.");
    return results;

    // Returns the 10th percentile, the median and the 90th percentile, in this order: the values
    // at the indexes 50, 250 and 450 of 500 sorted players.
    int[] Spread(Func<PlayerSimulation, int> number)
    {
        int[] all = [.. players.Select(number).Order()];
        return [all[Players / 10], all[Players / 2], all[Players * 9 / 10]];
    }

    // The mean is an integer division that drops the fraction, so a total below 500 either way
    // shows as 0. Income comes first and the largest expense last, as expenses are negative.
    string Sum(Func<PlayerSimulation, Dictionary<string, int>> ledger) => string.Join(", ", players.SelectMany(ledger).GroupBy(entry => entry.Key)
        .Select(entries => (What: entries.Key, Mean: entries.Sum(entry => entry.Value) / Players))
        .OrderByDescending(entry => entry.Mean).Select(entry => $"{entry.What} {entry.Mean}"));

    // Leaves out runs that a player joined late or that were still going on after the last day, as
    // they would lower the results. A player can contribute several runs of a type, or none.
    Run[] RunsOf(EActivityType type) => [.. players.SelectMany(player => player.Runs)
        .Where(run => run.Key.Event == (int)type && run.Value is { IsWhole: true, IsOver: true }).Select(run => run.Value)];
}

// Both limits are allowed values. At least one number must be given, since Min and Max throw on an
// empty list.
void Expect(PlayerResults results, string what, int fewest, int most, params IReadOnlyList<int> found)
{
    if (found.Min() < fewest || found.Max() > most)
        faults.Add($"{results.Name} players should have {fewest} to {most} {what}, "
            + $"but have {string.Join(" to ", new[] { found.Min(), found.Max() }.Distinct())}");
}

// With an even count this takes the upper of the two middle values: the third of four. No runs
// give 0.
static int Median(Run[] runs, Func<Run, int> number) => runs.Length == 0 ? 0 : runs.Select(number).Order().ElementAt(runs.Length / 2);

// Rounds down, so 2 of 3 runs are 66 %. No runs give 0, which misses any range that starts higher.
static int Percent(Run[] runs, Predicate<Run> isMeant) => runs.Length == 0 ? 0 : 100 * runs.Count(run => isMeant(run)) / runs.Length;

/// <summary>Median results of all players of a kind.</summary>
sealed record PlayerResults(string Name, List<int> Coins, List<int> Helpers, int Season, int FullSeasons, int DaysToSpare,
    int CupGifts, int CupCoins, int CupPodiums, int CupsWon, int GoodWeeks);
