namespace Hedgerow.Server;

/// <summary>A simulated competitor: an animal of the garden that plays levels at certain hours, and wins less when it gets tired.
/// The result up to a given moment is always the same, no matter when it is calculated.</summary>
/// <param name="Pace">How many levels it plays, compared to an average animal. It plays at least one on each visit.</param>
sealed record SimulatedCompetitor(string Head, int Seed, double Pace = 1)
{
    const int MinutesOfLevel = 3, HourOfDawn = 7, HoursOfDay = 14;

    /// <summary>The maximum number of visits per day, and the range of levels per visit.</summary>
    const int MaxVisits = 3, MinLevels = 3, MaxLevels = 9;

    /// <summary>The fraction of their levels that the best and the worst animals win at the start of a visit,
    /// and how much it decreases with each further level.</summary>
    const double BestShare = 0.85, WorstShare = 0.4, Tiredness = 0.03;

    const double HardLevels = 0.2;

    static readonly string[] Heads =
        [.. "badger bear bee cat duck fox frog goldfish ladybird mole mouse owl rabbit robin snail squirrel".Split(' ').Select(animal => $"Head_{animal}")];

    /// <summary>Selects some animals, all of them different.</summary>
    public static IEnumerable<SimulatedCompetitor> Of(int seed, int count)
    {
        string[] heads = [.. Heads];
        new Random(seed).Shuffle(heads);
        return heads.Take(count).Select((head, number) => new SimulatedCompetitor(head, seed * Heads.Length + number));
    }

    /// <summary>The number of medals that it wins between two moments.</summary>
    public int Medals(DateTimeOffset start, DateTimeOffset now)
    {
        var random = new Random(Seed);
        double share = WorstShare + (BestShare - WorstShare) * random.NextDouble();
        int visits = random.Next(1, MaxVisits + 1), medals = 0;
        for (DateTimeOffset day = new(start.UtcDateTime.Date, TimeSpan.Zero); day <= now; day = day.AddDays(1))
        {
            for (int visit = 0; visit < visits; visit++)
            {
                DateTimeOffset time = day.AddHours(HourOfDawn + HoursOfDay * random.NextDouble());
                int levels = Math.Max(1, (int)Math.Round(random.Next(MinLevels, MaxLevels + 1) * Pace));
                for (int level = 0; level < levels; level++)
                {
                    time = time.AddMinutes(MinutesOfLevel * (0.5 + random.NextDouble()));
                    bool isWon = random.NextDouble() < share - level * Tiredness, isHard = random.NextDouble() < HardLevels;
                    if (isWon && time >= start && time <= now) medals += isHard ? ActivityInfo.HardLevelFactor : 1;
                }
            }
        }
        return medals;
    }
}
