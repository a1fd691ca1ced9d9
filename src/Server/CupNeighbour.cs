namespace Hedgerow.Server;

/// <summary>An animal of the garden that plays levels, too: at its own hours, and worse when it gets tired.
/// What it has done until some moment is the same whenever somebody asks.</summary>
sealed record CupNeighbour(string Head, int Seed)
{
    const int MinutesOfLevel = 3, HourOfDawn = 7, HoursOfDay = 14;

    /// <summary>How often it plays on a day at most, and how many levels each time.</summary>
    const int MostVisits = 3, FewestLevels = 2, MostLevels = 9;

    /// <summary>Of the levels that it plays: how many the best and the worst of them
    /// win when they are fresh, and how much less with each further level.</summary>
    const double BestShare = 0.85, WorstShare = 0.4, Tiredness = 0.03;

    const double HardLevels = 0.1;
    const int MedalsOfHardLevel = 3;

    static readonly string[] Heads =
        [.. "badger bear bee cat duck fox frog goldfish ladybird mole mouse owl rabbit robin snail squirrel".Split(' ').Select(animal => $"Head_{animal}")];

    /// <summary>Some animals, all of them different.</summary>
    public static IEnumerable<CupNeighbour> Of(int seed, int count)
    {
        string[] heads = [.. Heads];
        new Random(seed).Shuffle(heads);
        return heads.Take(count).Select((head, number) => new CupNeighbour(head, seed * Heads.Length + number));
    }

    /// <summary>The medals that it has won from one moment to another.</summary>
    public int Medals(DateTimeOffset start, DateTimeOffset now)
    {
        var chance = new Random(Seed);
        double share = WorstShare + (BestShare - WorstShare) * chance.NextDouble();
        int visits = chance.Next(1, MostVisits + 1), medals = 0;
        for (DateTimeOffset day = new(start.UtcDateTime.Date, TimeSpan.Zero); day <= now; day = day.AddDays(1))
        {
            for (int visit = 0; visit < visits; visit++)
            {
                DateTimeOffset time = day.AddHours(HourOfDawn + HoursOfDay * chance.NextDouble());
                int levels = chance.Next(FewestLevels, MostLevels + 1);
                for (int level = 0; level < levels; level++)
                {
                    time = time.AddMinutes(MinutesOfLevel * (0.5 + chance.NextDouble()));
                    bool isWon = chance.NextDouble() < share - level * Tiredness, isHard = chance.NextDouble() < HardLevels;
                    if (isWon && time >= start && time <= now) medals += isHard ? MedalsOfHardLevel : 1;
                }
            }
        }
        return medals;
    }
}
