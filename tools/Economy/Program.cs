using System.Text;
using Economy;
using Hedgerow;

// Lets players live for thirty days with the tables and the server's calendar. Writes what they have beside the tables with --write.
const string Content = "content";
const int Players = 1000, LastDay = 30;

// Half of the players have at least the first on every day, and nine of ten no more than the second.
(int Fewest, int Most) coinsWanted = (400, 11000), helpersWanted = (5, 60);

string balance = Path.Combine(Content, "levels", "balance.txt");
if (!File.Exists(balance))
{
    Console.Error.WriteLine($"There is no {balance}: start this where the repository lies");
    return 1;
}
Util.Random = new Random(1);
var course = new Course(balance);
var days = new Days();
bool isWithin = true;
var text = new StringBuilder("""
    # What players have, as tools/Economy found it with the tables and the server's calendar: ten levels a day, nothing bought with money.
    # Nine of ten have at least the number on the left, half of them the one in the middle, one of ten the one on the right.
    # Levels that are still to come are as hard as the last forty.

    """);
Simulate(new Habit("Most players: half of all gifts and films are taken, and half of the offers to go on or to buy helpers", 0.5, 0.5));
Simulate(new Habit("Careful players: they take every gift, and one offer of ten", 1, 0.1));
if (days.Unknown.Count > 0) text.AppendLine($"#\n# Not reckoned with: {string.Join(", ", days.Unknown.Order())}");

Console.Write(text);
if (args.Contains("--write")) File.WriteAllText(Path.Combine(Content, "tables", "economy.txt"), text.ToString());
if (!isWithin) Console.Error.WriteLine($"Players run dry or drown: they should have {coinsWanted} coins and {helpersWanted} helpers");
return isWithin ? 0 : 1;

void Simulate(Habit habit)
{
    (Gardener Player, Dictionary<(int, int), int> Progress)[] players = [.. Enumerable.Range(0, Players).Select(_ => (new Gardener(course, habit, Util.Random), new Dictionary<(int, int), int>()))];
    text.AppendLine($"#\n# {habit.Name}\n# day  level         coins            helpers");
    for (int day = 1; day <= LastDay; day++)
    {
        foreach ((Gardener player, Dictionary<(int, int), int> progress) in players) days.Live(player, day, progress);
        int[] levels = Spread(player => player.Level), coins = Spread(player => player.Coins), helpers = Spread(player => player.Helpers);
        isWithin &= IsWithin(coins, coinsWanted) && IsWithin(helpers, helpersWanted);
        if (day < 3 || day % 3 == 0) text.AppendLine($"#{day,4}{levels[1],7}{coins[0],9}{coins[1],6}{coins[2],6}{helpers[0],9}{helpers[1],5}{helpers[2],5}");
    }
    IEnumerable<string> book = players.SelectMany(each => each.Player.Coinbook.Keys).Distinct().OrderByDescending(Mean).Select(what => $"{what} {Mean(what)}");
    text.AppendLine($"# Coins by where they came from and what they went for: {string.Join(", ", book)}");
    text.AppendLine($"# Of a hundred things that they wanted to pay for they had the coins for {100 * players.Sum(each => each.Player.Bought) / players.Sum(each => each.Player.Wishes)}.");

    int[] Spread(Func<Gardener, int> number)
    {
        int[] all = [.. players.Select(each => number(each.Player)).Order()];
        return [all[Players / 10], all[Players / 2], all[Players * 9 / 10]];
    }

    int Mean(string what) => (int)players.Average(each => each.Player.Coinbook.GetValueOrDefault(what));
}

static bool IsWithin(int[] spread, (int Fewest, int Most) wanted) => spread[1] >= wanted.Fewest && spread[2] <= wanted.Most;
