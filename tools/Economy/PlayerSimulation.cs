using Hedgerow;

namespace Economy;

/// <summary>The habits of a kind of player.</summary>
/// <param name="Levels">Levels tried on each day of play.</param>
/// <param name="DaysOff">Days per week without the game.</param>
/// <param name="Skill">From 0 for a careless player to 1 for one who follows the hints.</param>
/// <param name="TakesFilms">The share of offered films that the player watches, and of wheel spins that are used.</param>
sealed record Habit(string Name, int Levels, int DaysOff, double Skill, double TakesFilms);

/// <summary>Simulates a player who spends no money.</summary>
sealed class PlayerSimulation
{
    /// <summary>With this many helpers, a player uses one in every difficult moment; with half as many, in every other.</summary>
    const double Plenty = 20, MinThought = 10;

    /// <summary>The most helpers that a player uses in the last moves of a level.</summary>
    const int MaxAtOnce = 2;

    /// <summary>The chance that five more moves win a lost level, and that a helper turns a defeat into a win.</summary>
    const double WonByMoves = 0.6, WonByHelper = 0.5;

    /// <summary>Players don't spend their last coins: with this many times the price they always pay, with half as much every other time.</summary>
    const int Thrift = 5;

    /// <summary>Levels played in an hour.</summary>
    const int LevelsPerHour = 15;

    const int DaysOfSeason = 28;

    readonly Course course;
    readonly Habit habit;
    readonly Random chance;
    readonly Dictionary<string, float> items = [];

    /// <summary>The cheapest offer of each helper.</summary>
    readonly ConfigPropStore[] offers =
        [.. ConfigUtil.ConfigPropStoreData.Values.GroupBy(offer => offer.PropID).Select(each => each.MinBy(offer => offer.Price)!)];

    /// <summary>The remaining levels that count double today, and those with a free timed helper.</summary>
    double doubled, aided;

    /// <summary>Levels won in a row.</summary>
    int streak;

    bool hasTeam;

    public PlayerSimulation(Course course, Habit habit, Random chance)
    {
        (this.course, this.habit, this.chance) = (course, habit, chance);
        (FirstDay, Room) = (chance.Next(DaysOfSeason), chance.Next(1000));
        Take("the start", $"Gold={ConfigUtil.GetGlobalInt("InitGoldCount")}+{ConfigUtil.ConfigGlobalData["InitProp"].Value}");
    }

    /// <summary>The day on which this player starts, which needn't be the start of a season.</summary>
    public int FirstDay { get; }

    /// <summary>Selects the neighbours in cups and in the team.</summary>
    public int Room { get; }

    /// <summary>The number of the next level.</summary>
    public int Level { get; private set; } = 1;

    public int Coins => (int)items.GetValueOrDefault("Gold");

    public int Helpers => (int)items.Where(item => item.Key.StartsWith("Prop_")).Sum(item => item.Value);

    /// <summary>Levels won, as events count them: hard ones several times, and all of them twice during a double bonus.</summary>
    public int Points { get; private set; }

    /// <summary>Coins and helpers, by where they came from and what they were spent on.</summary>
    public Dictionary<string, int> CoinLedger { get; } = [];
    public Dictionary<string, int> HelperLedger { get; } = [];

    /// <summary>The event runs that this player has experienced, by event and run number.</summary>
    public Dictionary<(int Event, int Run), Run> Runs { get; } = [];

    public bool TakesFilm => chance.NextDouble() < habit.TakesFilms;

    /// <summary>Ends the bonuses and helpers that last for some minutes: none lasts until the next day.</summary>
    public void EndTimedItems() => aided = doubled = 0;

    public bool PlaysToday() => chance.NextDouble() * 7 >= habit.DaysOff;

    public T Pick<T>(IReadOnlyList<T> from) => from[chance.Next(from.Count)];

    /// <summary>Adds awards given as text.</summary>
    public void Take(string source, string awards)
    {
        foreach (Award award in CommonHelper.ConvertAwards(awards))
        {
            if (award.Id == "InfiniteDoubleBuff") doubled += award.Count * LevelsPerHour;
            else if (award.Id.StartsWith("InfiniteProp_")) aided += award.Count * LevelsPerHour;
            items[award.Id] = items.GetValueOrDefault(award.Id) + award.Count;
            if (award.Id == "Gold") Record(CoinLedger, source, (int)award.Count);
            else if (award.Id.StartsWith("Prop_")) Record(HelperLedger, source, (int)award.Count);
        }
    }

    /// <summary>Joins a team. The first one pays a welcome gift.</summary>
    public void JoinTeam()
    {
        if (!hasTeam) Take("the first team", $"Gold={ConfigUtil.GetGlobalInt("FirstJoinTeamAward")}");
        hasTeam = true;
    }

    /// <param name="hasStreak">Whether the win streak event gives helpers today.</param>
    /// <param name="films">How many films can replace coins for continuing a lost level.</param>
    public void PlayLevels(bool hasStreak, int films)
    {
        bool hasLost = false;
        for (int i = 0; i < habit.Levels; i++, aided--, doubled--)
        {
            (double won, bool isHard) = course.Level(Level, habit.Skill);
            // After a lost level, or before a hard one, the player starts with a helper.
            bool isHelped = aided > 0 || (hasStreak && streak > 0) || ((hasLost || isHard) && UseHelper());
            double risk = (1 - won) * (isHelped ? 1 - WonByHelper : 1);
            hasLost = chance.NextDouble() < risk && !SaveByHelpers() && !BuyMoves(ref films);
            // Equally many levels are won so narrowly that they cost a helper anyway.
            if (!hasLost && chance.NextDouble() < risk) UseHelper();
            streak = hasLost ? 0 : streak + 1;
            if (hasLost) continue;
            Level++;
            foreach (ConfigGuide lesson in ConfigUtil.ConfigGuideData.Values)
                if (lesson.TriggerLevelId == Level && lesson.AwardProp.Length > 0) Take("lessons", lesson.AwardProp);
            Points += (isHard ? ActivityInfo.HardLevelFactor : 1) * (doubled > 0 ? 2 : 1);
        }
    }

    /// <summary>Uses helpers when the moves run out, which may still win the level.</summary>
    bool SaveByHelpers()
    {
        for (int i = 0; i < MaxAtOnce && UseHelper(); i++) if (chance.NextDouble() < WonByHelper) return true;
        return false;
    }

    /// <summary>Pays for more moves until the level is won or the price is too high. Once per level, a film can replace missing coins.</summary>
    bool BuyMoves(ref int films)
    {
        foreach (ConfigReborn offer in ConfigUtil.ConfigRebornData.Values.OrderBy(offer => offer.Id))
        {
            bool isFree = offer.Id == 1 && Coins < offer.SpendGold && films > 0 && TakesFilm;
            if (isFree) films--;
            else if (!Pay("continuing", offer.SpendGold)) return false;
            if (chance.NextDouble() < WonByMoves) return true;
        }
        return false;
    }

    /// <summary>Uses a random helper. If it is missing, the player buys some or goes without.</summary>
    bool UseHelper()
    {
        if (chance.NextDouble() * Plenty > Math.Max(Helpers, MinThought)) return false;
        ConfigPropStore offer = Pick(offers);
        if (items.GetValueOrDefault(offer.PropID) < 1)
        {
            if (!Pay("helpers", offer.Price)) return false;
            Take("the shop", $"{offer.PropID}={offer.BuyCount}");
        }
        items[offer.PropID]--;
        Record(HelperLedger, "levels", -1);
        return true;
    }

    bool Pay(string what, int price)
    {
        if (Coins < price || chance.NextDouble() * Thrift * price > Coins) return false;
        items["Gold"] -= price;
        Record(CoinLedger, what, -price);
        return true;
    }

    static void Record(Dictionary<string, int> ledger, string what, int count) => ledger[what] = ledger.GetValueOrDefault(what) + count;
}
