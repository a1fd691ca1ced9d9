using System.Text;
using Economy;
using Hedgerow;

// Lets players live for sixty days with the tables and the server's calendar. Writes what they have and finish beside the tables with --write.
const string Content = "content";
const int Players = 500, LastDay = 60, DaysOfWeek = 7;

// By this day they know the game; then it has to hold.
const int SettledDay = 22;

string balance = Path.Combine(Content, "levels", "balance.txt");
if (!File.Exists(balance))
{
    Console.Error.WriteLine($"There is no {balance}: start this where the repository lies");
    return 1;
}
Util.Random = new Random(1);
var course = new Course(balance);
var days = new Days();
var faults = new List<string>();
var text = new StringBuilder("""
    # What players have and finish in sixty days, as tools/Economy found it with the tables and the server's calendar. Nothing is bought with money.
    # Nine of ten have at least the number on the left, half of them the one in the middle, one of ten the one on the right.

    """);

Life casual = Live(new Habit("Casual", Levels: 3, DaysOff: 2, Skill: 0, TakesFilms: 0.4));
Expect(casual, "coins", 500, 4000, casual.Coins);
Expect(casual, "helpers", 5, 40, casual.Helpers);
Expect(casual, "weeks of a hundred in which something is finished", 90, 100, casual.GoodWeeks);
Expect(casual, "levels of a season", 18, 29, casual.Season);
Expect(casual, "cups of a hundred that bring a gift", 95, 100, casual.CupGifts);
Life usual = Live(new Habit("Usual", Levels: 5, DaysOff: 0, Skill: 0.35, TakesFilms: 0.5));
Expect(usual, "coins", 500, 2500, usual.Coins);
Expect(usual, "helpers", 5, 40, usual.Helpers);
Expect(usual, "weeks of a hundred in which something is finished", 95, 100, usual.GoodWeeks);
Expect(usual, "days to spare at a season's end", 1, 7, usual.DaysToSpare);
Expect(usual, "cups of a hundred that bring coins", 50, 85, usual.CupCoins);
Life eager = Live(new Habit("Eager", Levels: 12, DaysOff: 0, Skill: 0.6, TakesFilms: 0.6));
Expect(eager, "coins", 500, 4000, eager.Coins);
Expect(eager, "helpers", 5, 40, eager.Helpers);
Expect(eager, "days to spare at a season's end", 8, 18, eager.DaysToSpare);
Expect(eager, "cups of a hundred with a place among the first three", 60, 95, eager.CupPodiums);
Expect(eager, "won cups of a hundred", 15, 60, eager.CupsWon);
if (days.Unknown.Count > 0) text.AppendLine($"#\n# Not reckoned with: {string.Join(", ", days.Unknown.Order())}");

Console.Write(text);
if (args.Contains("--write")) File.WriteAllText(Path.Combine(Content, "tables", "economy.txt"), text.ToString());
foreach (string fault in faults) Console.Error.WriteLine(fault);
return faults.Count == 0 ? 0 : 1;

Life Live(Habit habit)
{
    Gardener[] players = [.. Enumerable.Range(0, Players).Select(_ => new Gardener(course, habit, Util.Random))];
    text.AppendLine($"#\n# {habit.Name}: {habit.Levels} levels a day, {(habit.DaysOff == 0 ? "every day" : $"{DaysOfWeek - habit.DaysOff} days a week")}");
    text.AppendLine("# day  level         coins            helpers");
    List<int> coinsInTheMiddle = [], helpersInTheMiddle = [];
    for (int day = 1; day <= LastDay; day++)
    {
        foreach (Gardener player in players) days.Live(player, day);
        int[] levels = Spread(player => player.Level), coins = Spread(player => player.Coins), helpers = Spread(player => player.Helpers);
        if (day >= SettledDay)
        {
            coinsInTheMiddle.Add(coins[1]);
            helpersInTheMiddle.Add(helpers[1]);
        }
        if (day is 1 or 3 || day % 6 == 0)
            text.AppendLine($"#{day,4}{levels[1],7}{coins[0],9}{coins[1],6}{coins[2],6}{helpers[0],9}{helpers[1],5}{helpers[2],5}");
    }
    text.AppendLine($"# Coins by where they came from and what they went for: {Sum(player => player.Coinbook)}");
    text.AppendLine($"# Helpers in the same way: {Sum(player => player.Helperbook)}");

    Run[] seasons = RunsOf(EActivityType.BattlePass), cups = RunsOf(EActivityType.Medal), treasures = RunsOf(EActivityType.TeamCollection),
        collections = [.. RunsOf(EActivityType.CollectionA), .. RunsOf(EActivityType.CollectionB)];
    int weeks = (LastDay - SettledDay + 1) / DaysOfWeek;
    double goodWeeks = players.Average(player => player.Runs.Values.Select(run => run.DayOfBest - SettledDay)
        .Where(day => day >= 0 && day < weeks * DaysOfWeek).Select(day => day / DaysOfWeek).Distinct().Count()) / weeks;
    var life = new Life(habit.Name, coinsInTheMiddle, helpersInTheMiddle,
        Middle(seasons, run => run.Reached - 1), Middle(seasons, run => run.DayOfBest is null ? -1 : run.DaysToSpare),
        Percent(cups, run => run.HasGift), Percent(cups, run => run.DayOfBest is not null), Percent(cups, run => run.Reached is > 0 and <= 3),
        Percent(cups, run => run.Reached == 1), (int)Math.Round(100 * goodWeeks));
    text.AppendLine($"# Season: level {life.Season} of the road in the middle; "
        + $"{Percent(seasons, run => run.DayOfBest is not null)} of 100 reach its end"
        + $"{(life.DaysToSpare < 0 ? "" : $", {life.DaysToSpare} days before it is over")}");
    text.AppendLine($"# Cup: place {Middle(cups, run => run.Reached)} in the middle; "
        + $"of 100, {life.CupGifts} bring a gift, {life.CupCoins} coins, {life.CupPodiums} a place among the first three, {life.CupsWon} are won");
    text.AppendLine($"# Team's treasure: {Middle(treasures, run => run.Reached)} chests in the middle; "
        + $"{Percent(treasures, run => run.DayOfBest is not null)} of 100 open the last");
    int whole = Percent(collections, run => run.DayOfBest is not null);
    string early = whole < 50 ? "" : $", {Middle(collections, run => run.DayOfBest is null ? -1 : run.DaysToSpare)} days before it is over";
    text.AppendLine($"# Collection: {Middle(collections, run => run.Reached)} stages in the middle; {whole} of 100 fill the last{early}");
    text.AppendLine($"# Of 100 weeks from day {SettledDay} on, {life.GoodWeeks} bring coins of the cup, a last chest or stage, or the end of a season.");
    return life;

    int[] Spread(Func<Gardener, int> number)
    {
        int[] all = [.. players.Select(number).Order()];
        return [all[Players / 10], all[Players / 2], all[Players * 9 / 10]];
    }

    string Sum(Func<Gardener, Dictionary<string, int>> book) => string.Join(", ", players.SelectMany(player => book(player)).GroupBy(entry => entry.Key)
        .Select(entries => (What: entries.Key, Mean: entries.Sum(entry => entry.Value) / Players))
        .OrderByDescending(entry => entry.Mean).Select(entry => $"{entry.What} {entry.Mean}"));

    Run[] RunsOf(EActivityType type) => [.. players.SelectMany(player => player.Runs)
        .Where(run => run.Key.Event == (int)type && run.Value is { IsWhole: true, IsOver: true }).Select(run => run.Value)];
}

void Expect(Life life, string what, int fewest, int most, params IReadOnlyList<int> found)
{
    if (found.Min() < fewest || found.Max() > most)
        faults.Add($"{life.Name} players should have {fewest} to {most} {what}, and have {string.Join(" to ", new[] { found.Min(), found.Max() }.Distinct())}");
}

static int Middle(Run[] runs, Func<Run, int> number) => runs.Length == 0 ? 0 : runs.Select(number).Order().ElementAt(runs.Length / 2);

static int Percent(Run[] runs, Predicate<Run> isMeant) => runs.Length == 0 ? 0 : 100 * runs.Count(run => isMeant(run)) / runs.Length;

/// <summary>What half of all players of a kind have and reach.</summary>
sealed record Life(string Name, List<int> Coins, List<int> Helpers, int Season, int DaysToSpare,
    int CupGifts, int CupCoins, int CupPodiums, int CupsWon, int GoodWeeks);
